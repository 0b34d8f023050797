/*
 * Asks the Lua runtime for names that scripts rely on, so that a renamed or removed member shows
 * up here and not in a running script. Each row holds a type as Lua writes it and a list of names
 * parted by blanks or line breaks. EachNameAnswers tries them on an object made for the purpose,
 * EachNameAnswersOnItsClass on the type itself. Both collect the names without an answer and
 * expect none, so a failure lists all that are missing from the row at once.
 */
using Engine.Lua;
using Zuz.Script;

namespace Tests.Interface;

/// <summary>Scripts and layouts in the field use these names: each must answer on an object of its class.</summary>
[Collection("client")]
public sealed class ControlNamesTests : IDisposable
{
    private readonly Stage stage = new();
    /// <summary>
    /// Built over the types of LuaEnvironment, so the type names in the rows are looked up among
    /// what scripts are given.
    /// </summary>
    private readonly LuaRuntime lua = new(LuaEnvironment.Types);

    public void Dispose()
    {
        stage.Dispose();
        lua.Dispose();
    }

    /// <summary>
    /// To cover another member, add its name to the row of its type. The names are put into Lua
    /// source as they stand, so each must be a plain identifier in the exact spelling that scripts
    /// use.
    /// </summary>
    [Theory]
    [InlineData("Zuz.UI.Joystick", """
        sensitive walkImage thumbImage progressImage lockTime lockSupport angleToShowLock parentTransform speed walkRadiusBase runRadiusBase m_WalkRadius m_RunRadius
        m_Radius m_WalkTransform m_ThumbTransform m_LockedTime m_Lock m_IsDrag onBeginMove onDrag onEndMove onWalk onRun onFireEvent OnBeginDragEvent OnDragEvent
        OnEndDragEvent ForceEnd ForceEndDragEvent SimulateDragBegin SimulateDrag SimulateDragEnd IsOverRectTransform
        """)]
    [InlineData("Zuz.UI.Draggable", """
        parentToReturnTo onAccept onBeginDrag onEndDrag getDragEnable getUserData siblingIndex m_bDragEnable m_CanvasGroup IsDragEnable AfterBeginDrag AfterDrag
        AfterEndDrag AfterDrop _CancelDragging
        """)]
    [InlineData("Zuz.UI.DragOnScreen", "onDrag onBeginDrag onEndDrag hideParentImage parentImage radius sensitive m_PointerID rectTransform ReturnOrignalPos")]
    [InlineData("Zuz.UI.DragInforTransmit", "onBeginDrag onDrag onEndDrag m_OnBeginDrag m_OnDrag m_OnEndDrag")]
    [InlineData("DragUIController", "targetObject parentRectTransform targetRectTransform isEnter")]
    [InlineData("Zuz.UI.ClickButton", "selectedSprite unSelectedSprite onClick m_OnClick Select UnSelect")]
    [InlineData("Zuz.UI.DoubleClickButton", "onClick onDoubleClick SingleClick DoubleClick OnFinishSubmit")]
    [InlineData("Zuz.UI.PressButton", "onPress onExit m_OnPress m_OnExit OnFinishSubmit")]
    [InlineData("Zuz.UI.SelectButton", "selectedSprite unSelectedSprite m_OnSelect m_UnSelect m_Selected onSelect onUnSelect Select UnSelect")]
    [InlineData("Zuz.UI.StateButton", "onClick curState blankOpacity pressedSize selectedSprite oldOpacity oldSprite SetState")]
    [InlineData("Zuz.UI.PreHeatToggle", "toggleTransition graphic switchImage offset onValueWillChanged m_IsOn isOn Set PlayEffect InternalToggle")]
    [InlineData("Zuz.UI.CScrollRect", "m_nBeginXPos m_itemWidth ItemWidth onBeginDrag onDrag onEndDrag SetContentAnchoredPosition")]
    [InlineData("Zuz.UI.SwipeOnScreen", "onMove onMoveEnd sensitive rangeForbidden m_FingerId m_CanMove MobileInput ProcessFingers DeskopInput")]
    [InlineData("Zuz.UI.GRaycaster", "canvas sortOrderPriority renderOrderPriority ignoreReversedGraphics blockingObjects Raycast")]
    [InlineData("Zuz.UI.Crosshair",
        "Show Hide OnWeaponAim OnWeaponFire SpreadChange CreateImgs DestroyImgs SetAlphaColor SetPosOfAllImages SetPosOfImg SetPivot isPistol")]
    [InlineData("Zuz.UI.CompassImage", "offset range GenerateFilledSprite GetDrawingDimensions")]
    [InlineData("Zuz.UI.LinkImageTextEx",
        "onHrefClick m_OnHrefClick m_OutputText m_HrefInfos m_ImagesPool UpdateQuadImage GetOutputText ReplaceRichText UpdateUnderlineQuad")]
    [InlineData("Zuz.UI.UIMakeHole", "arrow center size DoUpdate SetArrow RemoveArrow")]
    [InlineData("Zuz.UI.ImageGray",
        "grayMaterial normalMaterial SetEnable SetMeshGrayEnable SetSkinnedMeshGrayEnable SetRendererGrayEnable SetSpriteGrayEnable")]
    [InlineData("Zuz.UI.ImageSelectAnimation",
        "m_FadeDuration m_PosOffset m_ScaleFactor Select UnSelect SelectImmediately UnSelectImmediately DoStateTransition")]
    [InlineData("Zuz.UI.FlipBookController",
        "cover_material page_material mesh di_mesh minLoop di_index loopCount image onFlipEnd state Stop FlipToNext OnFlip OnFlipLast CallBack")]
    [InlineData("Zuz.Script.Radar", "_edgeColor _edgeWidth EasyRadar SetTriangles InitUV_Index GenerateQuad TestFunc TestFunc2")]
    [InlineData("Zuz.Script.UISound", "createAudioSource soundID autoPlay isLoop loadABName source MixerType Play PlayFxAudio")]
    [InlineData("Zuz.Script.CircleGroup",
        "posGroup objectList objectCount rotaAngle curIndex smoothTime GodAhead GoBack SetIndex GetCurIndex OnSiteImmejiately SetAngleMovement")]
    [InlineData("Zuz.Script.ChildrenManager", "parentTrans autoHide PageItemCount m_ChildrenList Add Remove Clear Show Hide ShowPage")]
    [InlineData("Zuz.Script.PosASyn", "updates SyncPosUI RemoveId")]
    [InlineData("Zuz.Script.SimpleMove", "heightCurve MoveTo")]
    [InlineData("Zuz.Render.FilledSprite",
        "sprite fillDirection fillAmount fillClockwise color currentVertCount currentIndexCount Init OnPopulateMesh Clear GenerateFilledSprite FillMesh")]
    [InlineData("Zuz.Render.OutlineTextMeshWrapper", "m_AllTextMesh text color SetTransformOffset ReaddMesh")]
    [InlineData("UI.UiExtend.ScrollRectItem", "names rectTransform refers InvokeFunc monos data fdata Get Deliver Length")]
    [InlineData("UI.UiExtend.ScrollRectTable", """
        direction moveContainer tileItem emptyItem onItemRender onItemDispose onPreRender onItemRenderComplete onItemRenderCS pageSize renderPerFrames recordCount columns
        padding tileSize data headIndex currFirstIndex repositionTileList repositionTileIndexList anim mStarted itemRect SetData Refresh ScrollTo InsertData
        RemoveDataAt RemoveChild GetDataFromIndex GetIndex Clear CalcBounds CalcPage SetRangeSymbol ItemsDispose ClearPreRenderList Scroll DoRefresh CheckShowEmpty
        PreRefresh GetItemAndSetPreRender PreRender ItemDispose RenderItem Render SetPosition onLocalPreRender
        """)]
    public void EachNameAnswers(string type, string names)
    {
        // The script below reads Engine.World.Current, which has to be this stage's world. It
        // stays so until the method ends, and thus also while the names are tried.
        using var _ = stage.World.Use();
        // The variable canvas is local to this piece of script, but made is global on purpose:
        // each name is tried by a later Run, which could not see a local one. The type is written
        // twice, first as the component to add and then as the one to fetch.
        lua.Run($"local canvas = Engine.World.Current:Create('Canvas', nil, Engine.Canvas) made = canvas.World:Create('Made', canvas.Transform, {type}):Get({type})");
        // What is nothing yet can at least be set to that.
        var missing = names.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries).Where(name => lua.Run(
            $"return made.{name} ~= nil or pcall(function() made.{name} = nil end)")[0] is not true);
        // Where is lazy, so the scripts run only now, while the world is still in use.
        Assert.Empty(missing);
    }

    /// <summary>
    /// These names belong to the class and need no object. Draggable and GRaycaster have a row in
    /// both tests, because scripts reach some of their members through an object and others through
    /// the type.
    /// </summary>
    [Theory]
    [InlineData("Zuz.Script.Utility", """
        SyncPositionAndRotate SetLayer SyncPos SyncPosUI SyncW2UI RectTransform2ScreenSpace SetMaterialBlockProperty ExecuteUIEvents IsObjNull TimelineAssetOutputs
        GetTemporaryRT ReleaseTemporaryRT GetTouchPosition
        """)]
    [InlineData("Zuz.Script.MusicController", """
        SetBackgroundMusic PlayMusic SetUISound PlayFxAudio PlayHeroAudio StopHeroAudio PlayBGSAudio StopBGSAudio BasePath UiPath HeroPath PlayingID autoPlay loopPlay
        uiSoundID recordeUIID recordeBGMID recordeFxID recordeHEROID recordeBGSID musicState nextMusicID
        """)]
    [InlineData("Zuz.Script.SoundEngine", "SetVolume GetVolume SetMute GetMute SetFloat volumes muted volumeProperty")]
    [InlineData("Zuz.UI.Draggable", "CancelDragging")]
    [InlineData("Zuz.UI.ClickIsOverUI", "Instance")]
    [InlineData("Zuz.UI.GRaycaster", "BlockAll Raycast kEventMaskUnset")]
    [InlineData("Zuz.UI.EventTriggerListener", "Get")]
    [InlineData("Zuz.Script.HtmlToRtf", "Instance")]
    [InlineData("EmptySprite", "Get OnePixelWhiteSprite")]
    public void EachNameAnswersOnItsClass(string type, string names)
    {
        using var _ = stage.World.Use();
        // Stricter than the test above: a member that is nil counts as missing, with no attempt to
        // set it. A false, as BlockAll may give, is still an answer.
        var missing = names.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries).Where(name => lua.Run($"return {type}.{name}")[0] is null);
        Assert.Empty(missing);
    }
}
