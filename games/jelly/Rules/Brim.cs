namespace DorivUdud;

/// <summary>An end of the way over the glass. It gives way to wide pieces, so that none is dropped onto the wall.</summary>
public sealed class Brim : Component
{
    /// <summary>Between a piece and the wall.</summary>
    private const float Play = 0.05f;

    /// <summary>Where the wall is, from the middle of the glass.</summary>
    public float Wall;

    protected override void OnUpdate()
    {
        if (DorivUdudManager.Instance is not { IsDestroyed: false, Hanging: { IsDestroyed: false } piece }) return;
        var reach = MathF.Max(0, MathF.Abs(Wall) - piece.Object.Get<JellyDrag>()!.Size.X / 2 - Play);
        Transform.LocalPosition = Transform.LocalPosition with { X = MathF.CopySign(reach, Wall) };
    }
}
