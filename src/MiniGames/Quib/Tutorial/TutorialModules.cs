namespace Quib;

/// <summary>Something that helps to find the place of a step. It stands on a canvas.</summary>
public abstract class TutorialModule : QuibMono
{
    private const float NearMiddle = 0.25f;

    public void Show() => Object.SetActive(true);

    public void Hide() => Object.SetActive(false);

    /// <summary>
    /// Puts it beside the place, on the side of the middle of the screen; below the place where that is the middle. Returns the way from
    /// the place to it.
    /// </summary>
    protected Vector2 PutBeside(Vector2 place, float distance)
    {
        var way = new Vector2(0.5f) - place;
        if (way.Length() < NearMiddle) way = place - (place.X > 0.5f ? Vector2.One : Vector2.UnitY);
        way = Vector2.Normalize(way);
        var point = (place + way * distance) * World.Device.ScreenSize;
        if (Transform.Parent is Rectangle above && above.ScreenToLocal(point, above.PointerCamera) is { } local)
            Transform.LocalPosition = new(local, 0);
        return way;
    }
}

internal static class TutorialModules
{
    /// <summary>Shows or hides one; what it is to show is set once it is there.</summary>
    public static void Set<T>(this T module, bool isWanted, Action<T> change) where T : TutorialModule
    {
        module.Object.SetActive(isWanted);
        if (isWanted) change(module);
    }
}

/// <summary>Its picture points up.</summary>
public sealed class TutorialModule_Arrow : TutorialModule
{
    private const float Gap = 0.05f;

    public void SetTarget(Vector2 uvPos, float size)
    {
        var way = PutBeside(uvPos, size + Gap) * World.Device.ScreenSize;
        Transform.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, MathF.Atan2(way.X, -way.Y));
    }
}

public sealed class TutorialModule_Popup : TutorialModule
{
    private const float Gap = 0.15f;

    /// <summary>A wide sign shall not cover the arrow.</summary>
    private const float Aside = 70;

    public Text? uiText;

    public void ShowText(Vector2 uvPos, float size, string text)
    {
        var way = PutBeside(uvPos, size + Gap);
        if (Root.Any<TutorialMgr>() is { curStep.hasArrow: true }) Transform.LocalPosition += new Vector3(0, way.Y < 0 ? -Aside : Aside, 0);
        if (uiText == null) uiText = GetBelow<Text>(true);
        if (Root.Copy.TranslatesTutorial && Root.Any<QuibLocalizeMgr>() is { } texts) text = texts.GetTranslate(text);
        if (uiText != null) uiText.Content = text;
    }
}

/// <summary>Darkens the screen around the place. Its image needs a material whose shader knows these values, such as "hole".</summary>
public sealed class TutorialModule_Highlighter : TutorialModule
{
    private static readonly string[] Names = ["_TargetPositionX", "_TargetPositionY", "_Size", "_Power", "_Power2"];

    /// <summary>What share of the way it goes each second, at first.</summary>
    public float smoother = 6;

    private readonly float[] values = new float[Names.Length];
    private float[] targets = new float[Names.Length];

    public void SetTarget(Vector2 uvPos, float size, float pow1, float pow2) => targets = [uvPos.X, uvPos.Y, size, pow1, pow2];

    protected override void OnCreate()
    {
        var material = Get<Graphic>()!.OwnMaterial;
        for (var i = 0; i < Names.Length; i++) values[i] = targets[i] = material.Values.Get(Names[i]).X;
    }

    protected override void OnLateUpdate()
    {
        var material = Get<Graphic>()!.OwnMaterial;
        for (var i = 0; i < Names.Length; i++)
        {
            values[i] = float.Lerp(values[i], targets[i], Clock.Share(smoother));
            material.Values.Set(Names[i], values[i]);
        }
    }
}
