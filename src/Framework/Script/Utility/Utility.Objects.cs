namespace Zuz.Script;

/// <summary>What scripts do with scene objects. What was destroyed counts as missing.</summary>
public partial class Utility
{
    // What ExecuteUIEvents can send.
    private const int Usual = -1, Press = 2, Release = 3, Click = 4;

    // How SetMaterialBlockProperty reads its vector.
    private const int Number = 1, Colour = 2;

    /// <summary>Lower left, upper left, upper right, lower right of what was measured last.</summary>
    public static readonly Vector3[] worldCorners = new Vector3[4];

    public static void SyncPositionAndRotate(Transform src, Transform dst) => dst.SetPose(src.Position, src.Rotation);

    /// <summary>Of the whole tree.</summary>
    public static void SetLayer(SceneObject go, int layer) => go.SetLayer(layer);

    /// <summary>Puts one thing where another camera must see it to have both at the same place of the picture.</summary>
    public static void SyncPos(Transform? go, Camera? goCam, Camera? tCam, Transform? tT, Vector3 offset)
    {
        if (go == null || goCam == null || tCam == null || tT == null) return;
        tT.Position = tCam.ViewToWorld(goCam.WorldToView(go.Position)) + offset;
    }

    /// <summary>Keeps an interface element over a thing. False when one of them is gone.</summary>
    public static bool SyncPosUI(Transform? go, Camera? goCam, Canvas? cv, Transform? tT, Vector2 offset)
    {
        if (go == null || goCam == null || tT == null) return false;
        if (go.Object.IsActive) PlaceOver(go.Position, goCam, cv, tT, offset);
        return true;
    }

    /// <summary>The same for a point; returns where the element is now, or only the offset.</summary>
    public static Vector3 SyncW2UI(Vector3 position, Camera? goCam, Canvas? cv, Rectangle? tT, Vector2 offset) =>
        new(goCam != null && tT != null && PlaceOver(position, goCam, cv, tT, offset) is { } place ? place : offset, 0);

    /// <summary>What an element covers of the screen.</summary>
    public static Rect RectTransform2ScreenSpace(Camera? camera, Rectangle rectTransform)
    {
        rectTransform.GetWorldCorners(worldCorners);
        if (camera != null)
            for (var i = 0; i < worldCorners.Length; i++) worldCorners[i] = camera.WorldToScreen(worldCorners[i]);
        var corner = worldCorners[0];
        return new(corner.X, corner.Y, MathF.Abs(worldCorners[3].X - corner.X), MathF.Abs(worldCorners[1].Y - corner.Y));
    }

    /// <summary>Gives one renderer a value of its own; its material stays as it is.</summary>
    /// <param name="type">1 takes x alone, 2 a colour, anything else all four.</param>
    public static void SetMaterialBlockProperty(int type, Renderer r, string m_PropertyName, Vector4 v)
    {
        if (type == Number) r.Values.Set(m_PropertyName, v.X);
        else if (type == Colour) r.Values.Set(m_PropertyName, (Color)v);
        else r.Values.Set(m_PropertyName, v);
    }

    /// <summary>Does to a control what a finger would do.</summary>
    public static void ExecuteUIEvents(SceneObject? go, int nType = Usual)
    {
        if (go == null) return;
        var press = go.Get<UI.PressButton>() != null;
        var state = go.Get<UI.StateButton>() != null;
        var pointer = new PointerEvent(go.World ?? World.Current, 0) { ClickCount = 1 };
        switch (nType)
        {
            case Usual when PointerSystem.Nearest<IPointerClick>(go) == go:
                PointerSystem.Send<IPointerClick>(go, pointer, static (handler, pointer) => handler.OnPointerClick(pointer));
                break;
            case Usual or Press when press:
                PointerSystem.Send<IPointerDown>(go, pointer, static (handler, pointer) => handler.OnPointerDown(pointer));
                break;
            case Usual or Click when state:
            case Release when press:
                PointerSystem.Send<IPointerUp>(go, pointer, static (handler, pointer) => handler.OnPointerUp(pointer));
                break;
        }
    }

    public static bool IsObjNull(EngineObject? obj) => obj == null;

    public static List<TimelineOutput> TimelineAssetOutputs(Timeline timelineAsset) => [.. timelineAsset.Outputs];

    /// <summary>As large as the screen, for a moment; give it back with <see cref="ReleaseTemporaryRT"/>.</summary>
    public static RenderTexture GetTemporaryRT()
    {
        var size = World.Current.Device.ScreenSize;
        return World.Current.Drawing.Borrow((int)size.X, (int)size.Y);
    }

    public static void ReleaseTemporaryRT(RenderTexture? rt) => World.Current.Drawing.GiveBack(rt);

    public static Vector2 GetTouchPosition() => World.Current.Input.Position;

    private static Vector2? PlaceOver(Vector3 point, Camera goCam, Canvas? cv, Transform tT, Vector2 offset)
    {
        if (tT is not Rectangle { Parent: Rectangle parent } element) return null;
        if (parent.WorldToLocal(point, goCam, cv == null ? null : cv.PointerCamera) is not { } place) return null;
        return element.AnchoredPosition = place + offset;
    }
}
