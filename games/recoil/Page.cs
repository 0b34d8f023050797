using BulletTime;

namespace Client.Games;

internal sealed class RecoilPage : GamePage
{
    private const float FirstFloor = 1.5f, RoomHeight = 6, Hover = 2.9f, HighHover = 3.5f, OverGap = 0.8f, Chest = 1.3f, Sight = 12;

    private const int TooStrong = 300;

    /// <summary>Where each room is left, from side to side, and the way out at last.</summary>
    private static readonly float[][] Gaps =
    [
        [-2.7f, 2.6f, 0], [0, 0], [-3, 3, 0], [-2.2f, 1.6f, -1.2f], [-3, 3, 0], [-3, 3, -0.8f], [-3, 3, 1], [0, 0, 0, 1.3f, 3.2f], [6.4f, 12, 10],
        [-3, 3, -1.2f, 1.4f], [-3, 3, 0, 0], [3, -0.7f, 8.8f], [-3, 3, -1.2f, 1.4f],
    ];

    /// <summary>Scripts of the client know them in all languages.</summary>
    public RecoilPage()
    {
        BulletTimeEnter.KillEnemiesAboveTitle = "Clear the rooms above";
        BulletTimeEnter.SuccessTitle = "Out!";
        BulletTimeEnter.FailTitle = "Broken pane";
        BulletTimeEnter.ClearTitle = "All clear!";
        BulletTimeEnter.LowAmmoTitle = "Few corks!";
    }

    public override string Name => "recoil";

    public override string About => "a popgun that flies by its own shots, and burglars in the doll's house";

    public override Tile Tile => new("Popgun", "pop gun", "rose", "Aim");

    public override GameEntry Game => BulletTimeEnter.Instance;

    public override int Levels => Gaps.Length;

    public override string[] Crew => ["girl", "grandmother", "dog"];

    public override string Cheer => "The house is clean!";

    public override LossText Loss => BulletTimeLevelEnter.Ins switch
    {
        { Strength: < 1 } => new("Plop. In pieces.", "Four bumps were one too many.", "Shoot whoever wears a red sign first."),
        { Corks: (< 1, 0), enemyList.Count: 0 } => new("Out of corks!", "Only the way out was missing.", "Let yourself fall as soon as all is clear."),
        { Corks: (< 1, 0) } => new("Out of corks!", "Somebody is still in the house.", "Wait until your light finds a head."),
        _ => new("Crack!", "That pane was broken.", "Push yourself aside before you fall."),
    };

    public override Transform? FindHero(World game, bool isWon) => game.Find<BulletTimeLevelEnter>()?.Shown;

    protected override void Win(GamePlayer player)
    {
        var level = BulletTimeLevelEnter.Ins;
        var gun = player.Find<WeaponFire>();
        Tap(player);
        for (var left = 120f; left > 0 && level.gameFlag; left -= player.FrameTime)
        {
            var (goal, isClear) = Goal(level, gun.Transform.Position);
            if (gun.aimFlag ? IsWorthIt(gun.Seen) : ShouldShoot(level, gun, goal, isClear)) Tap(player);
            else player.Seconds(player.FrameTime);
        }
    }

    /// <summary>Shoots at walls until there are no corks left.</summary>
    protected override void Lose(GamePlayer player)
    {
        var gun = player.Find<WeaponFire>();
        Tap(player);
        while (BulletTimeLevelEnter.Ins.gameFlag)
        {
            if (gun.Seen == null) Tap(player);
            else player.Seconds(1 / 60f);
        }
    }

    /// <summary>Shoots whoever its light finds, and once a second at whatever there is.</summary>
    protected override void Lazy(GamePlayer player)
    {
        var gun = player.Find<WeaponFire>();
        for (var wait = 0; BulletTimeLevelEnter.Ins.gameFlag; wait++)
        {
            player.Seconds(1 / 60f);
            if (!gun.aimFlag && wait % 60 != 0) continue;
            Tap(player);
            wait = 0;
        }
    }

    private static void Tap(GamePlayer player) => player.Press(new Vector2(360, 700));

    /// <summary>Over the way out of its room as long as somebody is there, up again when somebody is left above, and else down.</summary>
    private (Vector2 Place, bool IsClear) Goal(BulletTimeLevelEnter level, Vector3 place)
    {
        var gaps = Gaps[level.levelId - 1];
        var room = Math.Clamp((int)MathF.Ceiling((FirstFloor - place.Y) / RoomHeight), 0, gaps.Length - 1);
        var floor = FirstFloor - room * RoomHeight;
        var highest = level.enemyList.Count == 0 ? float.MinValue : level.enemyList.Max(enemy => enemy.Transform.Position.Y);
        // It only falls where there is nothing in its way.
        if (highest < floor - 0.5f) return (new(gaps[room], IsFree() ? -99 : floor + HighHover), true);
        var wanted = highest < floor + RoomHeight - 0.5f || room == 0 ? room : room - 1;
        return (new(gaps[wanted], FirstFloor - wanted * RoomHeight + Hover), false);

        bool IsFree() => MathF.Abs(place.X - gaps[room]) < OverGap || (room == gaps.Length - 1
            && level.boardList.Exists(board => board.type == BoardType.Success && board.IsOver(place with { Y = board.Transform.Position.Y })));
    }

    /// <summary>Some are too strong for corks, but not for what hangs above them or stands between them.</summary>
    private static bool IsWorthIt(SceneObject? seen) => seen != null && (seen.Get<EnemyCollider>() is not { } part || part.GetRagDoll().Health < TooStrong);

    /// <summary>Whether there is no better moment for the next shot than now, as far as one can see how it turns and falls.</summary>
    private static bool ShouldShoot(BulletTimeLevelEnter level, WeaponFire gun, Vector2 goal, bool isClear)
    {
        var place = gun.Transform.Position;
        var physics = gun.World.Physics3D;
        var body = gun.Get<Body3D>()!;
        var left = physics.Ray(place, -Vector3.UnitX, 30, 1 << 12) is { } wall ? wall.Point.X + 0.6f : -30;
        var right = physics.Ray(place, Vector3.UnitX, 30, 1 << 12) is { } other ? other.Point.X - 0.6f : 30;
        // Whom its light could find from here.
        var foes = level.enemyList.Where(static foe => foe.Health < TooStrong).Select(static foe => foe.Transform.Position + new Vector3(0, Chest, 0))
            .Where(chest => physics.Ray(place, chest - place, Sight, 1 << 12)?.Object.Get<EnemyCollider>() != null).ToArray();
        // Where nobody is left, it matters more to get to the way out than to stay up.
        var (depth, aside) = isClear ? (0.1f, 3) : (0.3f, 1.5f);
        var now = Fly(0);
        var least = Fly(99);
        for (var time = 0.06f; time < 1.2f; time += 0.06f) least = MathF.Min(least, Fly(time));
        // One only stops a fall that ends badly.
        return now < least - (goal.Y > -90 ? 0 : 5);

        // How well it goes when it is shot after so many seconds.
        float Fly(float shot)
        {
            const float Step = 0.03f, Gravity = 15, Look = 0.55f, Low = 1.8f, Near = 0.98f, Find = 2;
            var at = place;
            var speed = body.Velocity;
            var spin = body.Spin.Z;
            var turn = 0f;
            var cost = 0f;
            var hasShot = false;
            var hasFound = false;
            var end = MathF.Min(shot, 0.3f) + Look;
            for (var time = 0f; time < end; time += Step)
            {
                if (!hasShot && time >= shot)
                {
                    hasShot = true;
                    end = time + Look;
                    speed += WeaponFire.Kick(speed, -Way()) * 0.9f;
                    // Each shot turns it the other way: whoever only stays up may light one side for ever, while the burglar stands on the other.
                    spin = -MathF.CopySign(body.FastestSpin, spin);
                }

                turn += spin * Step;
                speed.Y = MathF.Max(speed.Y - Gravity * Step, -15);
                at += speed * Step;
                if (at.X < left || at.X > right) (at.X, speed.X) = (MathF.Max(left, MathF.Min(at.X, right)), -speed.X * 0.3f);
                foreach (var board in level.boardList)
                    if (board.type == BoardType.Fail && board.IsOver(at, 0.3f)) cost += 20;
                if (goal.Y > -90) cost += depth * MathF.Max(0, goal.Y - Low - at.Y);
                foreach (var foe in foes) hasFound |= Vector3.Dot(Way(), Vector3.Normalize(foe - at)) > Near;
            }

            if (hasFound) cost -= Find;
            return cost + aside * MathF.Abs(at.X + 0.4f * speed.X - goal.X) + (goal.Y > -90 ? MathF.Abs(at.Y - goal.Y) : 0);

            Vector3 Way() => Vector3.Transform(gun.Way, Rotation.About(Vector3.UnitZ, turn));
        }
    }
}
