namespace ZizuVere;

/// <summary>Goes where the finger pulls.</summary>
public sealed class PlayerControl : Racer
{
    private const float BonkTime = 0.5f, BonkSpeed = 0.45f;

    private InputMouse inputMouse = null!;
    private float bonk;

    protected override Vector2 Wanted => new(inputMouse.GetDir().X, inputMouse.GetDir().Z);

    protected override void OnCreate()
    {
        base.OnCreate();
        inputMouse = Object.GetOrAdd<InputMouse>();
    }

    protected override void OnUpdate()
    {
        if (World.Input.WentDown) GameSigns.HideHint(World);
        base.OnUpdate();
        if (bonk > 0 && (bonk -= Clock.UnscaledDelta) <= 0) World.Clock.Scale = 1;
    }

    /// <summary>She is at the flag before all others.</summary>
    public void GameOverSuccess() => Race.Arrive(this);

    /// <summary>She has knocked somebody over: everybody shall see it.</summary>
    public void Bonk(Vector3 place)
    {
        var eye = World.MainCamera!.Transform;
        FlyingText.Show(World, "Bonk!", new(eye.Position.X, place.Y + 2.6f, place.Z - 0.5f), 1, seconds: 0.6f, with: eye);
        (bonk, World.Clock.Scale) = (BonkTime, BonkSpeed);
    }

    protected override void OnHit(Racer by) => World.MainCamera!.Object.Get<TrailingCamera>()!.Tremble(0.25f);
}
