using ZirezUdode;

namespace Client.Games;

internal sealed class RollingBallPage : GamePage
{
    /// <summary>A finger goes so much for each unit of speed that is missing, and no farther, both in a second.</summary>
    private const float Haste = 300, FastestSwipe = 1560, Height = 640;

    public override string Name => "rollingball";

    public override string About => "swipe a rolled-up penguin through pipes of ice, home to his family";

    public override Tile Tile => new("Roll Home", "roly penguin", "blue", "Think");

    public override GameEntry Game
    {
        get
        {
            var game = ZirezUdodeEnter.Instance;
            game.promptStr1 = "Swipe up to roll";
            game.promptStr2 = "Up rolls, down brakes";
            return game;
        }
    }

    public override int Levels => 10;

    public override string Cheer => "Strike!";

    public override string[] Crew => ["roly penguin", "penguin", "penguin"];

    public override float Farewell => 2.2f;

    public override LossText Loss => new("Splash!", "All five fish are gone.", "Swipe down before a bend, and up behind it.");

    /// <summary>A fish for each life that is left.</summary>
    public override int CountStars(float seconds) => GameManager.Instance!.curLevel!.CurLife switch { 5 => 3, >= 3 => 2, _ => 1 };

    public override Transform? FindHero(World game, bool isWon) => game.Find("Penguin") is { } penguin ? penguin.Transform : null;

    /// <summary>Looks a little ahead, and rolls to where the way goes.</summary>
    protected override void Win(GamePlayer player)
    {
        var way = player.Find<Level>().Way;
        Roll(player, place =>
        {
            var near = Enumerable.Range(0, way.Length).MinBy(i => Vector3.DistanceSquared(way[i], place));
            var ahead = way[Math.Min(near + 3, way.Length - 1)] - place;
            return Vector3.Normalize(ahead with { Y = 0 }) * (Wait(player.World, place, ahead) ?? Pace(player.World, way, near));
        });
    }

    /// <summary>Before a hammer until it swings aside, and then below it at once.</summary>
    private static float? Wait(World game, Vector3 place, Vector3 ahead)
    {
        const float stop = 2.6f, dash = 10;
        foreach (var hammer in game.FindAll<Hammer>())
        {
            var far = Vector3.Dot(hammer.Transform.Position - place, Vector3.Normalize(ahead with { Y = 0 }));
            if (far is < -0.6f or > 6 || Vector3.Distance(hammer.Transform.Position, place) > 8) continue;
            if (far < stop - 0.6f) return dash;
            var arrival = far / dash;
            var isClear = MathF.Abs(hammer.SwingIn(arrival)) > 0.6f && MathF.Abs(hammer.SwingIn(arrival + 0.15f)) > 0.5f;
            return isClear ? dash : Math.Clamp((far - stop) * 2, -3, 7);
        }

        return null;
    }

    /// <summary>Always ahead, as fast as it goes.</summary>
    protected override void Lazy(GamePlayer player)
    {
        var tries = 0;
        while (!Game.isEnd && tries++ < 150) player.Drag(0.2f, new Vector2(360, 400), new Vector2(360, 700));
    }

    /// <summary>Back out of the pipe, again and again.</summary>
    protected override void Lose(GamePlayer player) => Roll(player, _ => new(0, 0, -6));

    /// <param name="wanted">How fast and where to, at a place.</param>
    private void Roll(GamePlayer player, Func<Vector3, Vector3> wanted)
    {
        var ball = player.Find<BallPhysics>();
        var eye = player.Find<FollowTarget>();
        for (var left = 120f; !Game.isEnd && left > 0; )
        {
            var finger = new Vector2(360, Height);
            var frames = 0;
            player.Follow(() =>
            {
                left -= player.FrameTime;
                if (frames++ < 2) return finger;
                var push = (wanted(ball.Transform.Position) - ball.velocity) with { Y = 0 };
                var right = eye.Transform.Right;
                var forward = Vector3.Normalize(eye.Transform.Forward with { Y = 0 });
                var swipe = new Vector2(Vector3.Dot(push, right), Vector3.Dot(push, forward)) * Haste;
                if (swipe.Length() > FastestSwipe) swipe = Vector2.Normalize(swipe) * FastestSwipe;
                return finger += swipe * player.FrameTime;
            }, () => Game.isEnd || left <= 0 || finger.X is < 40 or > 680 || finger.Y is < 240 or > 1060);
        }
    }

    /// <summary>Fast before a jump and a climb, slow before a bend and without walls, and just right for the next trampoline.</summary>
    private static float Pace(World game, Vector3[] way, int near)
    {
        Vector3 At(int i) => way[Math.Min(near + i, way.Length - 1)];
        foreach (var spring in game.FindAll<Trampoline>())
            if (Vector3.Distance(spring.Transform.Position, At(6)) < 8) return 7.5f;
        // Where two pieces meet a ray may pass between them.
        var (isOpen, above) = (false, new Vector3(0.1f, 1, 0.1f));
        for (var i = 1; i < 12; i++)
        {
            var floor = game.Physics3D.Ray(At(i) + above, -Vector3.UnitY, 3, LayerDefine.LAYERMASK_TERRAIN, triggers: false);
            if (floor is null && near + i < way.Length - 6) return 15;
            isOpen |= floor is { Object.Tag: "slippery" };
        }

        if (At(10).Y > At(0).Y + 1.5f || At(10).Y < At(0).Y - 2.5f) return 16;
        var bend = Maths.Angle(At(2) - At(0), At(9) - At(7));
        return isOpen ? 5 : bend > 20 ? 5.5f : bend > 8 ? 7 : 9;
    }
}
