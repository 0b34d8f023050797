/*
 * Plays the runner's game in a TestHost and checks what its rules do to her: points and looks,
 * falls, steering, bends, ladders, baths, leaves, rolls and meetings. A test loads a level with
 * Play or Start, sets her down somewhere or calls one of her methods directly, lets game time pass
 * with Seconds or Until, and then reads her state. Loading must come first, since Level and Poppy
 * look up the current level anew at each use. Several expected totals build on the 12 points with
 * which she begins.
 */
using Client.Games;
using ZaziZideZad;

namespace Tests.Games;

/// <summary>
/// xUnit does not run tests of one collection at the same time. These need that, since each host is
/// built around the one static ZaziZideZadEnter.Instance.
/// </summary>
[Collection("client")]
public sealed class DressupTests : IDisposable
{
    private static readonly Vector2 Middle = new(360, 900);

    /// <summary>
    /// xUnit makes a new object of this class for each test case, so each case gets a host of its
    /// own, and Dispose ends it.
    /// </summary>
    private readonly TestHost host = new(ZaziZideZadEnter.Instance);

    private static LevelEnter Level => ZaziZideZadEnter.Instance.curLevelEnter!;

    private static Player Poppy => Level.mPlayer;

    public void Dispose() => host.Dispose();

    /// <summary>She begins with 12 points. Of ten lumps one goes for each 8.</summary>
    [Theory]
    [InlineData(7, 1, 8)]
    [InlineData(8, 2, 8)]
    [InlineData(47, 3, 3)]
    [InlineData(67, 4, 1)]
    [InlineData(68, 5, 0)]
    public void HerPointsDecideHowSheLooks(int more, int state, int lumps)
    {
        host.Play();
        // 12 + 7 = 19 still gives state 1, and 20 gives state 2; 79 and 80 are the same kind of
        // pair for states 4 and 5. Lumps are ten less the whole eights: 59 / 8 gives 7, so 3 are
        // left.
        using (host.World.Use()) Poppy.OnAddHp(more, -1);
        Assert.Equal((state, lumps), (Poppy.CurCleanLayer, Poppy.Hairs.Count(lump => lump.IsActive)));
        Assert.Equal(state == 5 ? "Pifu05" : $"Pifu0{state}", Poppy.Animator_.Object.Name);
    }

    [Fact]
    public void WithoutAPointSheGoesHome()
    {
        var player = Start(1);
        player.Seconds(0.5f);
        using (host.World.Use())
        {
            // Takes exactly the 12 she has. Settlement is then called with true, yet the host must
            // hear False, and hear it just once.
            Poppy.OnAddHp(-12, -1);
            Level.Settlement(true, false);
        }

        player.Seconds(0.2f);
        Assert.Equal((true, "Finish False 51"), (Poppy.IsDead, Assert.Single(host.Heard)));
    }

    /// <summary>She falls twice as fast as other things, or she would fly over what lies behind the stage.</summary>
    [Fact]
    public void ALeapFromTheStageIsShort()
    {
        var player = Start(9);
        player.Seconds(0.3f);
        using (host.World.Use())
        {
            // A plain fall of 2.4 units at 9.81 takes 0.70 s, and 0.49 s at twice that pull. The
            // accepted range, 0.47 to 0.67 s, leaves out the slow one.
            Poppy.Transform.Position += new Vector3(0, 2.4f, 0);
            Poppy.OnTiziFly();
        }

        var time = player.World.Clock.Time;
        player.Until(() => !Poppy.IsTiziFly, 2);
        Assert.Equal(0.57f, player.World.Clock.Time - time, 0.1f);
    }

    /// <summary>500 dots are three units; the rails hold her.</summary>
    [Fact]
    public void AFingerSlidesHerUpToTheRail()
    {
        var player = Start(1);
        player.Drag(0.4f, Middle, Middle + new Vector2(200, 0));
        Assert.Equal(1.2f, Poppy.Transform.Position.X, 0.1f);
        // These 600 dots are worth 3.6 units and would take her from 1.2 to 4.8, so a place near
        // 2.1 shows that the rail stopped her.
        player.Drag(0.4f, Middle - new Vector2(300, 0), Middle + new Vector2(300, 0));
        Assert.InRange(Poppy.Transform.Position.X, 1.9f, 2.3f);
    }

    [Fact]
    public void ABendTurnsTheWholeTrack()
    {
        var player = Start(3);
        player.Until(() => Poppy.Get<PlayerMove>()!.isTurnAround, 20);
        // Read as the bend begins, because the turn changes x: at this moment she has to be in the
        // middle of the track.
        var aside = Poppy.Transform.Position.X;
        player.Until(() => !Poppy.Get<PlayerMove>()!.isTurnAround, 5);
        Assert.Equal(90, Poppy.Transform.Euler.Y, 0.01f);
        player.Seconds(0.5f);
        Assert.Equal(0, aside, 0.1f);
        Assert.True(Poppy.Get<Body3D>()!.Velocity is { X: > 3, Z: < 0.1f and > -0.1f });
    }

    [Fact]
    public void WhoeverSlidesOffALadderRunsOnBesideTheStage()
    {
        var player = Start(9);
        // 250 dots bring her 1.5 units to the left, in line with the ladder. The stroke back must
        // wait until she is on it, or she would just run past.
        player.Drag(0.4f, Middle, Middle - new Vector2(250, 0));
        player.Until(() => Poppy.IsTizi, 20);
        player.Drag(0.4f, Middle, Middle + new Vector2(300, 0));
        player.Until(() => !Poppy.IsTizi, 3);
        player.Seconds(1);
        Assert.Equal(0, Poppy.Transform.Position.Y, 0.1f);
    }

    /// <summary>A bath that was used is open again, and soap lies where it lay.</summary>
    [Fact]
    public void AResetPutsEverythingBack()
    {
        var player = Start(2);
        var bath = Level.Object.GetBelow<FoamDoor>()!;
        var soap = Level.Object.GetBelow<Tuomaogao>()!;
        Poppy.Transform.Position = soap.Transform.Position;
        player.Seconds(0.1f);
        Assert.Equal((16, false), (Poppy.curHp, soap.Object.IsActive));
        // Set down 1.2 before the bath, she runs into it by herself. It adds 15 to the 16 she has
        // after the soap.
        Poppy.Transform.Position = bath.Transform.Position - new Vector3(0, 0, 1.2f);
        player.Until(() => Poppy.IsFoam, 2);
        player.Until(() => !Poppy.IsFoam, 3);
        Assert.Equal(31, Poppy.curHp);
        using (host.World.Use()) host.Game.Reset();
        player.Seconds(0.1f);
        Assert.Equal((GameState.Ready, 12, true, true),
            (Level.mGameState, Poppy.curHp, soap.Object.IsActive, bath.Transform.Find("collider")!.Object.IsActive));
    }

    [Fact]
    public void TwoBathsSideBySideBothCount()
    {
        var player = Start(2);
        var baths = Level.Object.GetAllBelow<FoamDoor>();
        var points = Poppy.curHp;
        // With both baths in one place she meets them together, and each must still give its 15.
        baths[1].Transform.Position = baths[0].Transform.Position;
        Poppy.Transform.Position = baths[0].Transform.Position - new Vector3(0, 0, 1.2f);
        player.Until(() => Poppy.IsFoam, 2);
        player.Until(() => !Poppy.IsFoam, 3);
        Assert.Equal(points + 30, Poppy.curHp);
    }

    /// <summary>What lies on the leaves sticks to her, only as far as she has come.</summary>
    [Fact]
    public void LeavesVanishUnderHer()
    {
        host.Play(4);
        var mat = Level.Object.GetAllBelow<JiaoBuPart>().First(part => part.mMode == JiaoBuPartMode.Minus);
        var things = Enumerable.Range(0, mat.maoRoot.ChildCount).Select(i => mat.maoRoot[i]).ToArray();
        Assert.All(things, thing => Assert.True(thing.Object.IsActive));
        // The sixth thing's place goes in as a world position. That one and the five before it
        // must vanish, so the children have to lie in the order in which she passes them.
        mat.onFreshMao(mat.maoRoot.ToWorld(things[5].LocalPosition));
        Assert.Equal(things.Length - 6, things.Count(thing => thing.Object.IsActive));
    }

    [Fact]
    public void AfterARollSheGetsUpBeforeSheRunsOn()
    {
        var player = Start(4);
        var mat = Level.Object.GetBelow<JiaoBuPart>()!;
        using (player.World.Use()) Poppy.OnJiaoBu(5, mat);
        player.Seconds(4.15f);
        Assert.Equal(mat.getEndPos().Z, Poppy.Transform.Position.Z, 0.05f);
        // At the mat's end she is still busy. Only when the flag falls must she stand at the
        // leaving place, with 12 + 5 points.
        player.Until(() => !Poppy.IsJiaoBu, 1);
        Assert.Equal((mat.getLeavePos().Z, 17f), (Poppy.Transform.Position.Z, Poppy.curHp));
    }

    /// <summary>A pig may run into her while she still thanks the gardener.</summary>
    [Fact]
    public void WhoeverMeetsHerMeanwhileCountsAsWell()
    {
        var player = Start(1);
        var points = Poppy.curHp;
        Meet(20);
        player.Seconds(0.5f);
        // The first meeting is still going on after half a second. Both count, 20 - 5 = 15, and
        // 1.2 s later the flag must be down.
        Meet(-5);
        player.Seconds(1.2f);
        Assert.Equal((points + 15, false), (Poppy.curHp, Poppy.IsHitMan));

        void Meet(int hp)
        {
            using (host.Game.World!.Use()) Poppy.OnHitMan(hp, null!);
        }
    }

    private GamePlayer Start(int level)
    {
        var player = host.Play(level);
        player.Press(Middle);
        return player;
    }
}
