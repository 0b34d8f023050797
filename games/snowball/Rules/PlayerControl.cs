namespace ZizuVere;

/// <summary>Goes where the finger pulls.</summary>
public sealed class PlayerControl : Racer
{
    /// <summary>Points of the screen for the full speed. The place that the finger pulls from follows it.</summary>
    private const float FullPull = 50, Least = 8;

    private const float BonkTime = 0.5f, BonkSpeed = 0.45f;

    private Vector2 from;
    private float bonk;

    protected override Vector2 Wanted => way;

    private Vector2 way;

    protected override void OnUpdate()
    {
        var input = World.Input;
        if (input.WentDown)
        {
            from = input.Position;
            GameSigns.HideHint(World);
        }

        var pull = input.IsHeld ? input.Position - from : Vector2.Zero;
        if (pull.Length() > FullPull) from = input.Position - Vector2.Normalize(pull) * FullPull;
        way = pull.Length() < Least ? Vector2.Zero : Vector2.Normalize(pull);
        base.OnUpdate();
        if (bonk > 0 && (bonk -= Clock.UnscaledDelta) <= 0) World.Clock.Scale = 1;
    }

    /// <summary>She has knocked somebody over: everybody shall see it.</summary>
    public void Bonk(Vector3 place)
    {
        FlyingText.Show(World, "Bonk!", new(World.MainCamera!.Transform.Position.X, place.Y + 2.6f, place.Z - 0.5f), 1, seconds: 0.6f);
        (bonk, World.Clock.Scale) = (BonkTime, BonkSpeed);
    }

    protected override void OnHit(Racer by) => World.MainCamera!.Object.Get<TrailingCamera>()!.Tremble(0.25f);
}
