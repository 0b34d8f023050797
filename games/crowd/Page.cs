/*
 * Describes the crowd game to the pages around it and plays it in three ways: well, lazily and
 * badly. Win, Lazy and Lose all steer through TakeGates and differ in how they score a gate; only
 * Win also goes round dangers. They read the crowd from the running level, so a level must be
 * loaded first.
 */
using BriskCrowdAges.Script.GameCore.Collision.Crowd;
using BriskCrowdAges.Script.GameCore.Collision.Runner;
using BriskCrowdAges.Script.GameCore.Level;
using BriskCrowdAges.Script.Other;
using Kit;
using Leader = BriskCrowdAges.Script.Player.Player;

namespace Client.Games;

internal sealed class CrowdPage : GamePage
{
    public override string Name => "crowd";

    public override string About => "lead a crowd through gates and through the ages";

    public override Tile Tile => new("Crowd of Ages", "legion boy", "orange", "Run");

    public override GameEntry Game => BriskCrowdAgesEnter.Instance;

    /// <summary>
    /// Has to match the number of tracks in CrowdTracks.All.
    /// </summary>
    public override int Levels => 10;

    /// <summary>Three of the age that the crowd has reached.</summary>
    public override string[] Crew => Game.World is { IsClosed: false } world && world.Find<Leader>() is var crowd && crowd != null
        ? crowd.Years switch
        {
            < 300 => ["stone boy", "stone girl", "stone boy"],
            < 800 => ["bronze boy", "bronze girl", "bronze boy"],
            < 1400 => ["legion girl", "legion boy", "legion girl"],
            < 1800 => ["musket boy", "musket girl", "musket boy"],
            < 2500 => ["rifle girl", "rifle boy", "rifle girl"],
            _ => ["star girl", "star boy", "star girl"],
        }
        : ["stone boy", "legion girl", "star boy"];

    public override string Cheer => "The fort is ours!";

    /// <summary>
    /// As long as there is no Fight, the crowd was lost on the way. A missing or destroyed level
    /// gets the second text too.
    /// </summary>
    public override LossText Loss => RunLevel.Instance is { IsDestroyed: false, Fight: null }
        ? new("Ouch!", "Nobody got as far as the fort.", "Keep away from red numbers, and from anything that bites.")
        : new("Outnumbered!", "Nobody of the crowd was left.", "Count before you choose a gate. More years mean better weapons.");

    private static Leader Crowd => RunLevel.Instance!.MainPlayer!;

    /// <summary>
    /// The first one led, or else Last, or null if there is neither. The result is the same for a
    /// win and a loss.
    /// </summary>
    public override Transform? FindHero(World game, bool isWon) => Crowd.BeLedActors is [var first, ..] ? first.Transform : Crowd.Last is var last
        && last != null ? last.Transform : null;

    /// <summary>
    /// Counts who is left and ignores the time: 15 give three stars, 14 give two and 4 give one.
    /// </summary>
    public override int CountStars(float seconds) => Crowd.BeLedActors.Count switch { >= 15 => 3, >= 5 => 2, _ => 1 };

    protected override void Win(GamePlayer player) => player.TakeGates(Crowd, Worth, Careful);

    /// <summary>Takes the larger number that is not red, whatever it counts, and runs straight there.</summary>
    protected override void Lazy(GamePlayer player) => player.TakeGates(Crowd, static gate => gate.IsGood ? ((CollisionDoor)gate).DeltaNum : -1);

    /// <summary>Always takes the worse gate.</summary>
    protected override void Lose(GamePlayer player) => player.TakeGates(Crowd, static gate => -Worth(gate));

    /// <summary>To what helps, and round what hurts.</summary>
    private static float Careful(float goal, float ahead)
    {
        // Dangers are checked after gifts and overwrite the goal, so avoiding harm wins. Within
        // each loop the last match counts, not the nearest.
        foreach (var gift in Crowd.World.FindAll<UpGrade>().Concat<Component>(Crowd.World.FindAll<ToSplit>()).Concat(Crowd.World.FindAll<xianjingTrigger>()))
            if (Crowd.See(gift) is { Z: > -0.5f } at && at.Z < Math.Min(ahead, 14)) goal = at.X;
        // Goes to the other side: a danger at 2.6 gives -4, and one at 0 gives 4.
        foreach (var danger in Crowd.World.FindAll<DamageActor>().Concat<Component>(Crowd.World.FindAll<EnemyHome>()))
            if (Crowd.See(danger) is { Z: > -1 } at && at.Z < Math.Min(ahead, 12)) goal = at.X > 0 ? -4 : 4;
        return goal;
    }

    /// <summary>About how much stronger a gate makes the crowd.</summary>
    private static float Worth(IGate gate)
    {
        // Strength is people times (1 + years / 700). For 10 people at 0 years, 10 more people and
        // 700 more years are both worth 10; at 1400 years, the same 10 people are worth 30.
        var (more, older) = ((CollisionDoor)gate).Gain(Crowd);
        return (Crowd.Count + more) * (1 + (Crowd.Years + older) / 700) - Crowd.Count * (1 + Crowd.Years / 700);
    }
}
