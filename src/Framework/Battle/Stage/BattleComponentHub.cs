using Zuz.Base;

namespace Zuz.Battle;

/// <summary>The root of a stage: knows its parts, fits them to the screen, and tells all of them how the battle goes.</summary>
[Order(-10)]
public class BattleComponentHub : Component
{
    /// <summary>Width by height of the screen that stages are made for, and half the height that its camera sees.</summary>
    private const float UsualAspect = 0.5625f, UsualHalfHeight = 6.4f;

    private const float Notch = 0.5f, UnitsPerMeter = 100;

    public Camera? battleCamera;
    public BattleInput? input;
    public BattleActorManager? actorManager;
    public BattleFloatTextManager? textManager;
    public BattleHudManager? hudManager;
    public BattleTalkingBubbleManager? bubbleManager;
    public BattleJumpoutManager? jumpoutManager;
    public BattleFxManager? fxManager;
    public BattleWeaponManager? weaponManager;
    [NotStored] public BattlePlayer? player;

    /// <summary>In the order in which they came to life.</summary>
    [NotStored] public List<BattleComponent> components = [];

    [NotStored] public List<CanvasScaler> scalers = [];
    [NotStored] public ScreenMatch screenMatchMode = ScreenMatch.WidthOrHeight;

    private float Aspect => World.Device.ScreenSize.X / World.Device.ScreenSize.Y;

    public void UpdateScaler()
    {
        screenMatchMode = Aspect > UsualAspect ? ScreenMatch.Expand : ScreenMatch.WidthOrHeight;
        foreach (var scaler in scalers) scaler.Mode = screenMatchMode;
    }

    public void MaskMatchingScreen(float offsetY)
    {
        if (Transform.Find("Mask") is { } masks) MatchingScreen(masks, offsetY);
        else Log.Error("未能找到 Mask 节点", this);
    }

    public void ActorNodeMatchingScreen(float offsetY)
    {
        if (Transform.Find("Node") is { } nodes) MatchingScreen(nodes, offsetY);
        else Log.Error("未能找到 Node 节点", this);
    }

    /// <summary>On a taller screen the rows above the middle move up and the others down.</summary>
    public void MatchingScreen(Transform rootTransform, float offsetY)
    {
        var notch = UtilityTool.HasNotchScreen is { } hasNotch && hasNotch() ? Notch : 0;
        foreach (var child in rootTransform)
        {
            var place = child.LocalPosition;
            child.LocalPosition = place with { Y = place.Y + (place.Y > 0 ? offsetY / UnitsPerMeter - notch : -offsetY / UnitsPerMeter) };
        }
    }

    public void IniatilaizeAfterLoad()
    {
        Tell(part => part.InitializeAfterLoad());
        if (battleCamera != null) battleCamera.HalfHeight = Aspect > UsualAspect ? UsualHalfHeight : UsualAspect / Aspect * UsualHalfHeight;
    }

    public void Clear()
    {
        StopRoutines();
        Tell(part => part.Clear());
    }

    public void Reset() => Tell(part => part.Reset());

    public void LayoutLoaded() => Tell(part => part.LayoutLoaded());

    public void NotifyDead(Role role) => Tell(part => part.NotifyDead(role));

    public void NotifyRevive(Role role) => Tell(part => part.NotifyRevive(role));

    public void NotifyBattleBegin() => Tell(part => part.NotifyBattleBegin());

    public void NotifyBattleEnd() => Tell(part => part.NotifyBattleEnd());

    protected override void OnStart()
    {
        if (Transform.Find("CanvasBuff") is { } signs && signs.Get<CanvasScaler>() is { } scaler) scalers.Add(scaler);
        UpdateScaler();
        if (Transform.Find("CanvasTalkingBubble") is { } bubbles) bubbles.Object.GetOrAdd<CanvasRaycaster>();
        else Log.Error("The stage has no CanvasTalkingBubble.", this);
        if (hudManager == null)
        {
            Log.Error("请正确设置 BattleHudManager", this);
            return;
        }

        var offsetY = hudManager.MatchingScreen();
        MaskMatchingScreen(offsetY);
        ActorNodeMatchingScreen(offsetY);
    }

    /// <summary>Some add others to the stage meanwhile. One that fails, perhaps by a patch, does not keep the fight from going on.</summary>
    private void Tell(Action<BattleComponent> news)
    {
        for (var i = 0; i < components.Count; i++) news.Tell(components[i]);
    }
}
