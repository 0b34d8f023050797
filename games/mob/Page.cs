using Kit;
using zezoraridadadude.Script.GameCore.Level;
using zezoraridadadude.collision;
using zezoraridadadude.other;
using zezoraridadadude.player;

namespace Client.Games;

internal sealed class MobPage : GamePage
{
    public override string Name => "mob";

    public override string About => "run, become a fort, and fire everybody at the towers";

    public override Tile Tile => new("Mob Cannon", "blue viking", "yellow", "Run");

    public override GameEntry Game => zezoraridadadudeEnter.Instance;

    public override int Levels => 10;

    public override string[] Crew => ["blue viking", "blue knight", "blue rocketeer"];

    public override string Cheer => "Down they go!";

    public override LossText Loss => RunLevel.Instance switch
    {
        { GameMode: GameMode.Crowd } => new("Overrun!", "The towers still stand.", "Fire through the gate that makes the most of you."),
        { MainPlayer.BeLedActors.Count: 0 } => new("All gone!", "Nobody got past that.", "Look ahead, and turn to the free side early."),
        _ => new("Boom!", "A bomb sat on that gate.", "Take the other one."),
    };

    public override Transform? FindPlayed(World game) => Crowd.Transform;

    public override float QuickWin => 45;

    /// <summary>The last tower needs time to come down, and the volcano to hear of it.</summary>
    public override float Farewell => Game.World?.Find<RunLevel>() is { IsDestroyed: false, levelState: LevelState.End } ? 1.8f : 2.8f;

    private static Player Crowd => RunLevel.Instance!.MainPlayer!;

    public override Transform? FindHero(World game, bool isWon) => isWon ? null : Crowd.Transform;

    protected override void Win(GamePlayer player) => player.TakeGates(Crowd, Worth, (goal, _) => Aim() ?? Avoid(goal));

    /// <summary>Takes the first gate that is not red, and runs straight there.</summary>
    protected override void Lazy(GamePlayer player) => player.TakeGates(Crowd, static gate => gate.IsGood ? 1 : 0);

    /// <summary>Takes whatever is red.</summary>
    protected override void Lose(GamePlayer player) => player.TakeGates(Crowd, static gate => -Worth(gate), static (goal, _) => Aim() ?? goal);

    /// <summary>In the last fight through a gate that makes more of them.</summary>
    private static float? Aim() =>
        RunLevel.Instance!.GameMode == GameMode.Crowd ? Crowd.World.FindAll<ToSplit>()
            .MinBy(static gate => gate.Transform.Position.Z)!.Transform.Position.X : null;

    private static float Avoid(float goal)
    {
        foreach (var danger in Crowd.World.FindAll<DamageActor>())
            if (Crowd.See(danger) is { Z: > -4 and < 13 } at) goal = at.X > 0 ? -4.5f : 4.5f;
        return goal;
    }

    /// <summary>In people; some years are worth a few of them, unless there are not enough.</summary>
    private static float Worth(IGate gate)
    {
        if (gate is not CollisionDoor door) return gate.IsGood ? 1 : 0;
        var (people, years) = door.Gain(Crowd);
        if (Crowd.Count + people < 1 || Crowd.Years + years < 0) return -100;
        return door.CountsPeople ? people : door.IsGood ? 1.5f : -1.5f;
    }
}
