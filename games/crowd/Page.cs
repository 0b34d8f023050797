using BriskCrowdAges.Script.GameCore.Collision.Crowd;
using BriskCrowdAges.Script.GameCore.Collision.Runner;
using BriskCrowdAges.Script.GameCore.Level;
using BriskCrowdAges.Script.Other;
using Leader = BriskCrowdAges.Script.Player.Player;

namespace Client.Games;

internal sealed class CrowdPage : GamePage
{
    private const float FarthestFinger = 330;

    public override string Name => "crowd";

    public override string About => "lead a crowd through gates and through the ages";

    public override Tile Tile => new("Crowd of Ages", "legion boy", "orange", "Run");

    public override GameEntry Game => BriskCrowdAgesEnter.Instance;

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

    public override LossText Loss => new("Outnumbered!", "Nobody of the crowd was left.", "Count before you choose a gate. More years mean better weapons.");

    private static Leader Crowd => RunLevel.Instance!.MainPlayer!;

    public override Transform? FindHero(World game, bool isWon) => Crowd.BeLedActors is [var first, ..] ? first.Transform : Crowd.Last is var last && last != null ? last.Transform : null;

    public override int CountStars(float seconds) => Crowd.BeLedActors.Count switch { >= 15 => 3, >= 5 => 2, _ => 1 };

    protected override void Win(GamePlayer player) => Run(player, Worth, isCareful: true);

    /// <summary>Takes the larger number, whatever it counts, and runs straight there.</summary>
    protected override void Lazy(GamePlayer player) => Run(player, door => door.DeltaNum, isCareful: false);

    /// <summary>Always takes the worse gate.</summary>
    protected override void Lose(GamePlayer player) => Run(player, door => -Worth(door), isCareful: false);

    /// <summary>Steers to the gate that one likes best of the next ones, and round what hurts.</summary>
    private void Run(GamePlayer player, Func<CollisionDoor, float> like, bool isCareful)
    {
        var finger = new Vector2(360, 300);
        player.Follow(() =>
        {
            // As seen from the middle of the track, wherever that leads.
            var (track, place, ahead) = (Crowd.HuaGui.Transform, Crowd.Transform.LocalPosition.X, float.MaxValue);
            CollisionDoor? goal = null;
            foreach (var door in player.World.FindAll<CollisionDoor>())
            {
                var far = PlaceOf(door).Z;
                if (!door.bActive || far < -0.5f || far > ahead + 0.1f || (far > ahead - 0.1f && like(door) <= like(goal!))) continue;
                (goal, ahead) = (door, far);
            }

            var wanted = goal == null ? 0 : PlaceOf(goal).X;
            if (isCareful)
            {
                foreach (var gift in player.World.FindAll<UpGrade>().Concat<Component>(player.World.FindAll<ToSplit>()).Concat(player.World.FindAll<xianjingTrigger>()))
                    if (PlaceOf(gift) is var at && at.Z > -0.5f && at.Z < Math.Min(ahead, 14)) wanted = at.X;
                foreach (var danger in player.World.FindAll<DamageActor>().Concat<Component>(player.World.FindAll<EnemyHome>()))
                    if (PlaceOf(danger) is var at && at.Z > -1 && at.Z < Math.Min(ahead, 12)) wanted = at.X > 0 ? -4 : 4;
            }

            var aside = wanted - place;
            finger.X = Math.Clamp(finger.X + Math.Clamp(aside * 12, -14, 14), 360 - FarthestFinger, 360 + FarthestFinger);
            return finger;

            // What lies beyond a bend is far behind.
            Vector3 PlaceOf(Component thing) => track.ToLocal(thing.Transform.Position) is var at && MathF.Abs(at.X) < 7 ? at : new(0, 0, -1000);
        }, () => Game.State() != GAME_STATE.PLAYING);
    }

    /// <summary>About how much stronger a gate makes the crowd.</summary>
    private static float Worth(CollisionDoor door)
    {
        var (people, years, n) = (Crowd.BeLedActors.Count, Crowd.Years, (float)door.DeltaNum);
        var (more, older) = door.DoorType switch
        {
            DoorType.AddPeople => (n, 0),
            DoorType.SubPeople => (-n, 0),
            DoorType.MultiplyPeoPle => (people * (n - 1), 0),
            DoorType.DividePeoPle => (people / n - people, 0),
            DoorType.AddDay => (0, n / 365),
            DoorType.SubDay => (0, -n / 365),
            DoorType.AddWeek => (0, n / 52),
            DoorType.SubWeek => (0, -n / 52),
            DoorType.AddMonth => (0, n / 12),
            DoorType.SubMonth => (0, -n / 12),
            DoorType.AddYear => (0, n),
            DoorType.SubYear => (0, -n),
            DoorType.MultiplyYear => (0, years * (n - 1)),
            _ => (0f, years / n - years),
        };
        return (people + more) * (1 + (years + older) / 700) - people * (1 + years / 700);
    }
}
