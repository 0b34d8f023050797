/*
 * Plays whole levels through a test host, with fingers on the screen or a ball put in place, and
 * checks what ball, defenders and host do. Most tests start a level with host.Play, let time pass
 * through the player or the stage, and then read the state from the running WorldManager. The last
 * test needs no level: it builds two small meshes by hand and measures what Solid.Dig leaves.
 */
using Client.Games;
using Kit;
using PitchDribble;

namespace Tests.Games;

/// <summary>
/// Tests of one collection do not run side by side, which matters here because
/// WorldManager.Instance is shared by the whole process.
/// </summary>
[Collection("client")]
public sealed class DribbleTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new object for each case, so each gets its own host and Dispose ends it.
    /// </summary>
    private readonly TestHost host = new(PitchDribbleEnter.Instance);

    private static LevelBehaviour Level => WorldManager.Instance!.Level;

    public void Dispose() => host.Dispose();

    /// <summary>A finger that goes somewhere within some frames, and what becomes of a ball that lay still.</summary>
    [Theory]
    [InlineData(0, 220, 6, true, true)]
    [InlineData(220, 20, 6, false, true)]
    [InlineData(0, 220, 20, false, true)]
    [InlineData(0, 30, 6, false, false)]
    public void OnlyAQuickFlickUpLiftsTheBall(float x, float y, int frames, bool isLifted, bool isFast)
    {
        var player = host.Play(2);
        using var _ = player.World.Use();
        var from = new Vector2(360, 300);
        // The way (220, 20) points up by only about 0.09, below the 0.8 that lifts, so the ball
        // rolls off fast. The same upward way in 20 frames is too slow for a flick and only leads
        // the ball; 30 dots are too weak for either.
        player.Drag(frames * Stage.UsualFrame, from, from + new Vector2(x, y));
        player.Seconds(0.1f);
        Assert.Equal(isLifted, !Level.Ball.IsOnGround);
        Assert.Equal(isFast, Level.Ball.Body.Velocity.Length() > 4);
    }

    [Fact]
    public void TheNextThumbLeadsOnAsSoonAsItMoves()
    {
        var player = host.Play(2);
        using var _ = player.World.Use();
        var thumbs = host.World.Device.Worlds;
        thumbs.PointerDown(new(200, 300));
        player.Seconds(0.1f);
        thumbs.PointerDown(new(400, 300), 1);
        player.Seconds(0.1f);
        thumbs.PointerUp(new(200, 300));
        player.Seconds(0.1f);
        // Eleven steps, from 0 to 200 dots and 0.05 seconds each, all by the second thumb; the
        // first one is already up.
        for (var pull = 0; pull <= 200; pull += 20)
        {
            thumbs.PointerMove(new(400 + pull, 300), 1);
            player.Seconds(0.05f);
        }

        Assert.True(Level.Ball.Body.Velocity.X > 1, $"{Level.Ball.Body.Velocity}");
    }

    [Theory]
    [InlineData(2, "Crate(Clone)", 3.2f)]
    [InlineData(5, "Chimney", 5.6f)]
    public void ABallThatComesToRestOnSomethingCanBeRolledDown(int level, string thing, float height)
    {
        var player = host.Play(level);
        using var _ = player.World.Use();
        Level.Ball.Transform.Position = player.Find(thing).Position with { Y = height };
        // Without its old speed the ball can only stay up if the thing really holds it.
        Level.Ball.Body.Velocity = default;
        player.Seconds(0.5f);
        Assert.Equal(height, Level.Ball.Transform.Position.Y, 0.1f);
        // At 1.5 seconds this is far longer than a flick, so the ball is led and not kicked.
        // Leading works only while IsOnGround holds, so the thing below must count as ground.
        player.Drag(1.5f, new(360, 300), new(360, 500));
        Assert.True(Level.Ball.Transform.Position.Y < height - 1, $"{Level.Ball.Transform.Position}");
    }

    [Theory]
    [InlineData(3)]
    [InlineData(12)]
    public void ABallOverAHoleFallsAndLiesOnTheGroundAgainInTheNextTry(float speed)
    {
        var player = host.Play(4);
        using var _ = player.World.Use();
        var hole = player.Find<HoleBehaviour>().Transform.Position;
        // Starts 3.5 before the middle of the hole and rolls towards it, once slowly and once
        // fast, as a fast ball has less time to drop.
        Level.Ball.Transform.Position = hole + new Vector3(0, 1.2f, -3.5f);
        Level.Ball.Body.Velocity = new(0, 0, speed);
        player.Until(() => WorldManager.Instance!.CurGameState == EGameState.Over, 5);
        WorldManager.Instance!.ResetBattle();
        player.Seconds(1);
        // Fails if the ball keeps the layer it had in the hole, since that one does not touch the
        // ground.
        Assert.Equal(1.2f, Level.Ball.Transform.Position.Y, 0.05f);
        Assert.True(Level.Ball.IsOnGround);
        // The reset comes before the delayed news of the loss, so the host must not hear of it.
        Assert.Empty(host.Heard);
    }

    /// <summary>One thumb leads the ball while the other one presses Again.</summary>
    [Fact]
    public void AFingerThatStaysLeadsTheBallOnInTheNextTry()
    {
        host.Play(2);
        var screen = host.World.Device.Worlds;
        screen.PointerDown(new(300, 400));
        host.Stage.Frames(2);
        // The finger went down before this and is not lifted, so the moves below must lead the new
        // try's ball without a new press.
        host.Game.Reset();
        for (var x = 300; x < 500; x += 10)
        {
            screen.PointerMove(new(x, 400));
            host.Stage.Frames();
        }

        using var _ = host.Game.World!.Use();
        Assert.True(Level.Ball.Body.Velocity.X > 1, $"{Level.Ball.Body.Velocity}");
    }

    [Fact]
    public void AWonLevelStaysWonWhenTheHostResetsIt()
    {
        host.Play(1);
        host.Game.Success();
        host.Game.Reset();
        host.Game.Fail();
        host.Stage.Frames(3);
        // Compares the whole list: neither the reset nor the late failure may add a second result.
        Assert.Equal(["Finish True 51"], host.Heard);
    }

    /// <summary>Below a roof it falls much deeper than the hole.</summary>
    [Theory]
    [InlineData(4)]
    [InlineData(6)]
    public void WhoeverLosesABallInAHoleHearsThat(int level)
    {
        var player = host.Play(level);
        var ball = Level.Ball.Transform;
        ball.Position = player.Find<HoleBehaviour>().Transform.Position + new Vector3(0, 1.2f, 0);
        player.Until(() => host.Heard.Count > 0, 5);
        // Time for anything that still follows the result, before the title is read.
        player.Seconds(1.5f);
        Assert.Equal("Plop!", GamePage.Games.First(page => page.Name == "dribble").Loss.Title);
    }

    [Fact]
    public void AGroundWithHolesIsAsSmoothAsOneWithout()
    {
        var player = host.Play(4);
        using var _ = player.World.Use();
        Level.Ball.Transform.Position = new(-5.2f, 1.2f, -4);
        var highest = 1.2f;
        var lowest = 1.2f;
        player.Until(() =>
        {
            // Renewed at each check, so neither friction nor a bump can slow the ball; its own Y
            // stays, so a bump at a seam shows in the height. From -4 to 30 at 18 takes about 1.9
            // seconds, well within the 5.
            Level.Ball.Body.Velocity = new(0, Level.Ball.Body.Velocity.Y, 18);
            var height = Level.Ball.Transform.Position.Y;
            highest = MathF.Max(highest, height);
            lowest = MathF.Min(lowest, height);
            return Level.Ball.Transform.Position.Z > 30;
        }, 5);
        Assert.InRange(lowest, 1.15f, 1.25f);
        Assert.InRange(highest, 1.15f, 1.35f);
    }

    [Fact]
    public void WhoeverSeesTheBallRunsSlidesFallsAndGetsUpWithAHeart()
    {
        var player = host.Play(6);
        using var _ = player.World.Use();
        var pirate = Level.Defenders.First(man => !man.IsGoalKeeper);
        var seen = new List<EDefenderState> { pirate.State };
        Level.Ball.Transform.Position = pirate.Transform.Position + new Vector3(2, 1.2f, -8);
        // A kinematic body is moved neither by gravity nor by hits, so the bait stays where it is
        // while the defender runs and slides.
        Level.Ball.Body.Kind = BodyKind.Kinematic;
        player.Until(() =>
        {
            // Notes only changes, so a state that lasts many frames appears once; the sixth entry
            // ends the wait.
            if (seen[^1] != pirate.State) seen.Add(pirate.State);
            return seen.Count == 6;
        }, 15);
        Assert.Equal([EDefenderState.Idle, EDefenderState.Rush, EDefenderState.Tackle, EDefenderState.Dead, EDefenderState.Revive, EDefenderState.Rush], seen);
    }

    [Fact]
    public void AKeeperWhoLiesThereNoLongerThrowsTheBallAway()
    {
        var player = host.Play(3);
        using var _ = player.World.Use();
        var keeper = Level.Defenders.First(man => man.IsGoalKeeper);
        var ball = Level.Ball;
        ball.Transform.Position = keeper.Transform.Position + new Vector3(1, 5, -8);
        ball.Body.Velocity = new(0, 2, 14);
        player.Until(() => keeper.State == EDefenderState.Dead, 5);
        player.Seconds(1);
        // Measured from where the ragdoll lies, so the ball rolls at the fallen body from 4 away.
        ball.Transform.Position = keeper.RagdollAgent.Place with { Y = 1.2f } + new Vector3(0, 0, -4);
        ball.Body.Velocity = new(0, 0, 6);
        var highest = 0f;
        var frames = 0;
        player.Until(() =>
        {
            highest = MathF.Max(highest, ball.Transform.Position.Y);
            // Ends at the 81st check, whatever the ball does.
            return ++frames > 80;
        });
        Assert.Equal(EDefenderState.Dead, keeper.State);
        // Up to 2.5 leaves room to bump over the body, but not for a throw.
        Assert.InRange(highest, 1, 2.5f);
    }

    [Fact]
    public void WalkersGoRoundHoles()
    {
        var player = host.Play(1);
        using var _ = player.World.Use();
        var hole = player.Find<HoleBehaviour>().Transform.Position;
        var way = new List<Vector2>();
        var area = Level.Defenders[0].NavAgent.Area!;
        // The straight line between these points crosses the middle of the hole, so a way that
        // ignores it would have no corner off to the side.
        Assert.True(area.FindWay(new(hole.X, hole.Z + 6), new(hole.X, hole.Z - 6), way));
        Assert.Contains(way, corner => MathF.Abs(corner.X - hole.X) > 1.9f);
    }

    /// <summary>A block of two materials and two colours, 4 x 1 x 2, with a shaft of 1 x 1 where they meet.</summary>
    [Fact]
    public void AHoleTakesNothingButItsArea()
    {
        var ground = new Mesh();
        AddBox(ground, new(-2, 0, -1), new(0, 1, 1), 0xFF0000FF);
        // Marks where the second material begins: after the 36 corner numbers of the first box.
        ground.PartStarts.Add(ground.Triangles.Count);
        AddBox(ground, new(0, 0, -1), new(2, 1, 1), 0xFF00FF00);
        var shaft = new Mesh();
        AddBox(shaft, new(-0.5f, -1, -0.5f), new(0.5f, 2, 0.5f), 0);
        var made = Solid.Dig(ground, Matrix4x4.CreateTranslation(0, 5, 0), [new Solid(shaft, Matrix4x4.CreateTranslation(0, 5, 0))]);
        Assert.Equal(2, made.PartCount);
        foreach (var (part, color) in new[] { (0, 0xFF0000FF), (1, 0xFF00FF00) })
        {
            var (first, count) = made.Part(part);
            // Each half has a top of 2 x 2 = 4, and the shaft, centred on the border, takes 0.5
            // from each. The last argument is the number of decimals compared.
            Assert.Equal(4 - 0.5f, Top(made, first, count), 4);
            // Corners made by the cut must carry the colour of their own half too.
            Assert.All(made.Triangles.GetRange(first, count), corner => Assert.Equal(color, made.Colors[corner]));
        }

        static float Top(Mesh mesh, int first, int count)
        {
            var area = 0f;
            for (var i = first; i < first + count; i += 3)
            {
                var a = mesh.Positions[mesh.Triangles[i]];
                var b = mesh.Positions[mesh.Triangles[i + 1]];
                var c = mesh.Positions[mesh.Triangles[i + 2]];
                // All three corners must be up there, so walls that reach down add nothing. Half
                // the Y of the cross product is the area seen from above, and Abs makes the
                // winding indifferent.
                if (a.Y > 5.99f && b.Y > 5.99f && c.Y > 5.99f) area += MathF.Abs(Vector3.Cross(b - a, c - a).Y) / 2;
            }

            return area;
        }
    }

    private static void AddBox(Mesh mesh, Vector3 min, Vector3 max, uint color)
    {
        var first = mesh.Positions.Count;
        for (var i = 0; i < 8; i++)
        {
            // The bits of i choose the corner: 5 is 101 in binary, so max X, min Y and max Z.
            mesh.Positions.Add(new((i & 1) == 0 ? min.X : max.X, (i & 2) == 0 ? min.Y : max.Y, (i & 4) == 0 ? min.Z : max.Z));
            mesh.Colors.Add(color);
        }

        // Two triangles for each of the six sides. Adding first points them at this box's corners:
        // the second box in a mesh starts at 8.
        foreach (var corner in new[] { 0, 2, 1, 1, 2, 3, 4, 5, 6, 5, 7, 6, 0, 1, 4, 1, 5, 4, 2, 6, 3, 3, 6, 7, 0, 4, 2, 2, 4, 6, 1, 3, 5, 3, 7, 5 })
            mesh.Triangles.Add(first + corner);
    }
}
