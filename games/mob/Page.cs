using zezoraridadadude.collision;
using zezoraridadadude.other;
using zezoraridadadude.player;
using zezoraridadadude.Script.GameCore.Level;

namespace Client.Games;

internal sealed class MobPage : GamePage
{
    private const float FarthestFinger = 330;

    public override string Name => "mob";

    public override string About => "run, become a fort, and fire everybody at the towers";

    public override Tile Tile => new("Mob Cannon", "blue viking", "yellow", "Run");

    public override GameEntry Game => zezoraridadadudeEnter.Instance;

    public override int Levels => 10;

    public override string[] Crew => ["blue viking", "blue knight", "blue rocketeer"];

    public override string Cheer => "Down they go!";

    public override LossText Loss => new("Overrun!", "The towers still stand.", "Where a bomb sits on a gate, it all ends.");

    public override float QuickWin => 45;

    /// <summary>The last tower needs time to come down, and the volcano to hear of it.</summary>
    public override float Farewell => Game.World?.Find<RunLevel>() is { IsDestroyed: false, levelState: LevelState.End } ? 1.8f : 2.8f;

    private static Player Crowd => RunLevel.Instance!.MainPlayer!;

    public override Transform? FindHero(World game, bool isWon) => isWon ? null : Crowd.Transform;

    protected override void Win(GamePlayer player) => Run(player, isWise: true);

    /// <summary>Keeps to the left until there is something to fire at.</summary>
    protected override void Lazy(GamePlayer player)
    {
        var finger = new Vector2(360, 300);
        player.Follow(() => finger = finger with { X = Math.Max(360 - FarthestFinger, finger.X - 14) }, () => Game.State() != GAME_STATE.PLAYING);
    }

    /// <summary>Takes whatever is red.</summary>
    protected override void Lose(GamePlayer player) => Run(player, isWise: false);

    private void Run(GamePlayer player, bool isWise)
    {
        var finger = new Vector2(360, 300);
        player.Follow(() =>
        {
            var place = Crowd.Transform.Position;
            var aside = Wanted(player.World, place, isWise) - place.X;
            finger.X = Math.Clamp(finger.X + Math.Clamp(aside * 12, -14, 14), 360 - FarthestFinger, 360 + FarthestFinger);
            return finger;
        }, () => Game.State() != GAME_STATE.PLAYING);
    }

    private static float Wanted(World world, Vector3 place, bool isWise)
    {
        // In the last fight through a gate that makes more of them.
        if (RunLevel.Instance!.GameMode == GameMode.Crowd) return world.FindAll<ToSplit>().MinBy(gate => gate.Transform.Position.Z)!.Transform.Position.X;
        var (wanted, ahead, best) = (0f, float.MaxValue, float.MinValue);
        foreach (var door in world.FindAll<CollisionDoor>())
            if (door.CanUse) Consider(door, isWise ? Worth(door) : -Worth(door));
        foreach (var door in world.FindAll<ChangeGameMode>()) Consider(door, door.bGameOver != isWise ? 1 : 0);
        foreach (var danger in world.FindAll<DamageActor>())
            if (isWise && danger.Transform.Position is var at && at.Z > place.Z - 4 && at.Z < place.Z + 13 && MathF.Abs(at.X) < 7) wanted = at.X > 0 ? -4.5f : 4.5f;
        return wanted;

        // The better one of the next pair.
        void Consider(Component gate, float worth)
        {
            var far = gate.Transform.Position.Z - place.Z;
            if (far < -0.5f || far > ahead + 1 || far > ahead - 1 && worth <= best) return;
            (wanted, ahead, best) = (gate.Transform.Position.X, far, worth);
        }
    }

    /// <summary>In people; some years are worth a few of them, unless there are not enough.</summary>
    private static float Worth(CollisionDoor door)
    {
        var sign = (int)door.DoorType % 2 == 0 ? 1 : -1;
        if (door.DoorType <= DoorType.SubPeople) return sign < 0 && door.DeltaNum >= Crowd.BeLedActors.Count ? -100 : sign * door.DeltaNum;
        return sign < 0 && door.DeltaNum > Crowd.Years ? -100 : sign * 1.5f;
    }
}
