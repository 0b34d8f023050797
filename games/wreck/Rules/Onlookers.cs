namespace RopeWrecker;

/// <summary>Waits for the new playground: holds his breath, hops out of the way, cheers.</summary>
public sealed class Onlooker : Component
{
    private const float Hop = 1, HopSeconds = 0.5f;

    private int seen;

    public Clip cheer = null!;

    /// <summary>Nothing falls as far as that.</summary>
    public Vector3 shelter;

    protected override void OnUpdate()
    {
        var game = GameManager.Instance!;
        var level = VintryToolKit.GetCurrentLevel<LevelEnter>()!.levelBehaviour;
        if (level == null) return;
        var gone = level.Build_Debris.Get<BuilderBroken>()!.builder.completeNumber;
        var now = game.hadStartGoSuccess ? 3 : gone > 0 ? 2 : game.currentGameState is GameState.MoveHooking or GameState.MoveCar ? 1 : 0;
        if (now == seen) return;
        if (now > 1 && seen < 2) Transform.JumpTo(shelter, Hop, HopSeconds);
        seen = now;
        Object.Feel(now switch { 3 => Mood.Grin, 2 => Mood.Scared, 1 => Mood.Surprised, _ => Mood.Smile });
        if (now == 3) Get<ClipPlayer>()!.Play(cheer);
    }
}

/// <summary>What a level asks for, and how somebody who knows it would fly.</summary>
public sealed class Flight : Component
{
    public string goal = "";

    public List<Vector3> way = [];

    protected override void OnCreate()
    {
        if (World.Find<GameSigns>(inactive: true) is not { } signs) return;
        signs.Goal = goal;
        signs.Object.SetActive(true);
    }
}
