/*
 * Plays levels of the swarm game in a test host and checks the rules that hold there. Each test
 * makes its own host and calls host.Play with a level number before it reads
 * DurOredOzaLevelEnter.Ins, the static way to the level that runs. It then moves things by hand,
 * sends events through Meet or puts fingers on the screen. Time passes only where the test asks
 * for it with Seconds, Until or Drag. Results are read from the level, or from host.Heard, which
 * holds how the level finished.
 */
using Client.Games;
using DurOredOza;
using Engine.Lua;
using Zuz.Script;

namespace Tests.Games;

/// <summary>
/// xUnit runs the tests of one collection one after another. These need that, since they share the
/// static Instance, Ins and EventMgr.
/// </summary>
[Collection("client")]
public class SquadTests
{
    /// <summary>
    /// Where the finger goes down. Drags and moves are measured from here.
    /// </summary>
    private static readonly Vector2 Low = new(360, 300);

    /// <summary>
    /// Each row pins a gun's attack between two bounds. Gun 5 must leave something of 50 after two
    /// drops and nothing after three, so its attack lies from 17 to 24 in whole numbers.
    /// </summary>
    [Theory]
    [InlineData(1, 50, 50)]
    [InlineData(5, 50, 3)]
    [InlineData(3, 5, 1)]
    public void ACubeBreaksAtTheDropThatTakesItsNumberDownToNothing(int gun, int number, int drops)
    {
        using var host = new TestHost(DurOredOzaEnter.Instance);
        host.Play(1);
        var cube = DurOredOzaLevelEnter.Ins.Cubes[0];
        cube.number = number;
        // One drop fewer than needed, so the cube must still be there afterwards. For a single
        // drop the loop does not run at all. Guns count from one, the array from zero.
        for (var i = 1; i < drops; i++) cube.Attacked(LevelData.bulletAttackArr[gun - 1]);
        Assert.Contains(cube, DurOredOzaLevelEnter.Ins.Cubes);
        cube.Attacked(LevelData.bulletAttackArr[gun - 1]);
        Assert.DoesNotContain(cube, DurOredOzaLevelEnter.Ins.Cubes);
    }

    [Fact]
    public void GatesStayWithinWhatASwarmCanBe()
    {
        using var host = new TestHost(DurOredOzaEnter.Instance);
        host.Play(1);
        var swarm = DurOredOzaLevelEnter.Ins.player;
        // The amounts are far too big on purpose: the first 500 must stop at 0.2, the second at
        // 0.1, and -1000 must still leave a distance of 18.
        Meet(ColliderType.FIRERATE, 500);
        Assert.Equal(0.2f, swarm.shotSpeed, 3);
        Meet(ColliderType.FIRERATE, 500);
        Assert.Equal(0.1f, swarm.shotSpeed, 3);
        Meet(ColliderType.DISTANCE, -1000);
        Assert.Equal(18, swarm.bulletDistance);
        // The swarm starts as one bee, so four gates fill it up to five and the last two must add
        // nobody.
        for (var bee = 0; bee < 6; bee++) Meet(ColliderType.PEOPLE, 1);
        Assert.Equal(5, swarm.Members.Count);
        // Bees line up outwards from the middle, 0.75 apart and on alternating sides.
        Assert.Equal([0, 0.75f, -0.75f, 1.5f, -1.5f], swarm.Members.Select(member => member.Transform.LocalPosition.X));
    }

    /// <summary>Broken at the last moment, so that they are at it while one still sees it shine.</summary>
    [Fact]
    public void NothingShinesOnBehindAGunThatIsTakenAtOnce()
    {
        using var host = new TestHost(DurOredOzaEnter.Instance);
        var player = host.Play(4);
        var level = DurOredOzaLevelEnter.Ins;
        var cube = level.Cubes.First(cube => cube.showGun != null);
        // The swarm runs towards greater Z, so this stands it 1.8 short of the cube.
        level.player.Transform.Position = cube.Transform.Position with { Y = 0, Z = cube.Transform.Position.Z - 1.8f };
        player.World.Input.PointerDown(Low);
        player.Seconds(0.02f);
        // Hitting the cube with its own number breaks it in one drop, just after the swarm began
        // to run.
        using (player.World.Use()) cube.Attacked(cube.number);
        player.Seconds(2);
        Assert.Equal((3, false, 1), (level.player.gunType, level.Rays.Object.IsActive, player.World.Clock.Scale));
    }

    [Fact]
    public void ItRunsOnlyWhileItIsHeld()
    {
        using var host = new TestHost(DurOredOzaEnter.Instance);
        var player = host.Play(1);
        var swarm = DurOredOzaLevelEnter.Ins.player.Transform;
        player.Seconds(1);
        Assert.Equal(0, swarm.Position.Z);
        // A drag from a point to itself is a finger held for one second without steering. It is
        // lifted at the end, so the next second must add nothing to Z.
        player.Drag(1, Low, Low);
        var held = swarm.Position.Z;
        Assert.InRange(held, 6, 8);
        player.Seconds(1);
        Assert.Equal(held, swarm.Position.Z);
    }

    /// <summary>Scripts hide and copy what lies there.</summary>
    [Fact]
    public void OnlyWhatOneSeesIsInTheWay()
    {
        using var host = new TestHost(DurOredOzaEnter.Instance);
        var player = host.Play(1);
        var level = DurOredOzaLevelEnter.Ins;
        using (player.World.Use())
        {
            // The copy has to show up in level.Cubes by itself, and the hidden ones have to leave
            // it. ToArray fixes the list first, because hiding cubes changes what Cubes gives.
            var copy = player.World.Instantiate(level.Cubes[0], level.parentObj.Transform);
            copy.Transform.Position = new(0, 0, 9);
            foreach (var cube in level.Cubes.ToArray()) cube.Object.SetActive(cube == copy);
            Assert.Equal([copy], level.Cubes);
        }

        player.World.Input.PointerDown(Low);
        // At 6 to 8 units a second the copy at Z 9 is reached in about a second and a half, well
        // within the limit of three.
        player.Until(() => !level.IsOn, 3);
    }

    [Fact]
    public void ASecondFingerChangesNothing()
    {
        using var host = new TestHost(DurOredOzaEnter.Instance);
        var player = host.Play(1);
        var swarm = DurOredOzaLevelEnter.Ins.player;
        var fingers = player.World.Input;
        fingers.PointerDown(Low);
        player.Seconds(0.1f);
        // The second finger lies 340 to the right of the first. If it steered, the swarm would
        // leave the narrow range checked below.
        fingers.PointerDown(new(700, 300), 1);
        player.Seconds(0.1f);
        fingers.PointerMove(Low + new Vector2(1, 0));
        player.Seconds(0.1f);
        Assert.InRange(swarm.Transform.Position.X, 0, 0.1f);
        // Lifting the second finger must not end the first one's hold, so the direction still has
        // to be RIGHT.
        fingers.PointerUp(new(700, 300), 1);
        player.Seconds(0.1f);
        Assert.Equal(MoveDirection.RIGHT, swarm.currMoveDir);
    }

    [Fact]
    public void EachStarOnTheLaneIsWorthOne()
    {
        using var host = new TestHost(DurOredOzaEnter.Instance);
        var player = host.Play(1);
        var level = DurOredOzaLevelEnter.Ins;
        // The count stands at one before any star is taken. A taken star is gone from the world,
        // so First finds the other one in the second round.
        foreach (var stars in new[] { 2, 3 })
        {
            level.player.Transform.Position = player.World.FindAll<LaneStar>().First().Transform.Position with { Y = 0 };
            player.Seconds(0.1f);
            Assert.Equal((stars, stars), (level.Stars, level.Marks.Count(mark => mark.Opacity == 1)));
        }

        Assert.Empty(player.World.FindAll<LaneStar>());
    }

    [Fact]
    public void TheLastBeeThatSticksLosesOnce()
    {
        using var host = new TestHost(DurOredOzaEnter.Instance);
        var player = host.Play(1);
        var swarm = DurOredOzaLevelEnter.Ins.player;
        // A second bee joins first, so that losing it leaves one and must not finish the level.
        Meet(ColliderType.PEOPLE, 1);
        Meet(ColliderType.CUBE, swarm.Members[1].Object);
        player.Seconds(1);
        Assert.Empty(host.Heard);
        Meet(ColliderType.WHEEL, swarm.Members[0].Object);
        // Sent twice without any time between, as when two things touch the last bee at once. Only
        // one Finish may be heard.
        Meet(ColliderType.WHEEL, swarm.Members[0].Object);
        player.Seconds(2);
        Assert.Equal(["Finish False 51"], host.Heard);
    }

    [Fact]
    public void ARollerAlsoMeetsWhoStandsInItsWay()
    {
        using var host = new TestHost(DurOredOzaEnter.Instance);
        var player = host.Play(6);
        var level = DurOredOzaLevelEnter.Ins;
        // No finger is down, so the swarm stands still and the roller has to come to it.
        level.player.Transform.Position = level.Things.First(thing => thing.colliderType == ColliderType.WHEEL).Transform.Position with { Y = 0 };
        player.Until(() => !level.IsOn, 5);
    }

    [Fact]
    public void WhoWasRolledOverHearsNothingOfSugar()
    {
        using var host = new TestHost(DurOredOzaEnter.Instance);
        host.Play(6);
        var page = GamePage.Games.First(page => page.Name == "squad");
        var level = DurOredOzaLevelEnter.Ins;
        // Sugar comes first, so that its text would still show if the roller did not replace it.
        level.Stick(level.Cubes[0]);
        Assert.Equal("Stuck in sugar!", page.Loss.Title);
        var roller = level.Things.First(thing => thing.colliderType == ColliderType.WHEEL);
        level.player.Transform.Position = roller.Get<Wheel>()!.moveObject.Position with { Y = 0 };
        roller.Touch(level.player);
        Assert.Equal("Rolled flat!", page.Loss.Title);
    }

    /// <summary>It hands the values of an event over as one table.</summary>
    [Fact]
    public void AScriptCanSendTheSwarmHelpAndLetItWin()
    {
        using var host = new TestHost(DurOredOzaEnter.Instance);
        var player = host.Play(1);
        // Disposal runs backwards: the script runtime goes first, then the use of the world, then
        // the host.
        using var use = player.World.Use();
        using var lua = new LuaRuntime(LuaEnvironment.Types);
        lua.Run("""
            local game = DurOredOza
            game.EventMgr.ExecuteEvent('ColliderOver', { game.ColliderType.PEOPLE, 1 })
            game.EventMgr.ExecuteEvent('ColliderOver', { game.ColliderType.GUN, 3 })
            game.DurOredOzaLevelEnter.Ins:InitPass(0, 1, 5, true)
            game.DurOredOzaLevelEnter.Ins:GameSuccess(0, 0, 10)
            """);
        var swarm = DurOredOzaLevelEnter.Ins.player;
        // Checked before any time passes, so both events must have worked at once.
        Assert.Equal((2, 3), (swarm.Members.Count, swarm.gunType));
        player.Seconds(5);
        Assert.Equal(["Finish True 51"], host.Heard);
    }

    [Fact]
    public void AScriptThatFailsAsItListensDoesNotSteer()
    {
        using var host = new TestHost(DurOredOzaEnter.Instance);
        var player = host.Play(1);
        // This listener throws on every DragOver. The drag must still carry the swarm between 1
        // and 1.5 to the side.
        using (player.World.Use()) EventMgr.RegisterEvent(nameof(EventEnum.DragOver), _ => throw new InvalidOperationException("A script fails."));
        player.Drag(0.5f, Low, Low + new Vector2(100, 0));
        Assert.InRange(DurOredOzaLevelEnter.Ins.player.Transform.Position.X, 1, 1.5f);
    }

    /// <summary>
    /// Stands in for a real touch. The payload depends on the type: a number for gates, the bee's
    /// object for things that hurt.
    /// </summary>
    private static void Meet(ColliderType type, object what) => EventMgr.Send(EventEnum.ColliderOver, type, what);
}
