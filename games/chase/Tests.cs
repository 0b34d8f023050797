/*
 * Plays levels of the chase game in a test host and checks what a player would notice: lives,
 * wrecks, sound, steering, shells and the end of a game. Most tests open a level with `Begin`,
 * place police cars with `SendCar`, let time pass on `host.Stage`, and then read the state through
 * `Level` or the messages in `host.Heard`. Where a distance matters, the player or the car is
 * disabled first, so that it does not drive off meanwhile. xUnit makes a new instance for each
 * test case, so each has a host of its own, which `Dispose` closes.
 */
using CarChase;

namespace Tests.Games;

/// <summary>
/// Tests of one collection run one after another. These need that, because `GameManager.Instance`
/// is static and two levels at once would overwrite each other.
/// </summary>
[Collection("client")]
public sealed class ChaseTests : IDisposable
{
    private readonly TestHost host = new(CarChaseEnter.Instance);

    /// <summary>
    /// Looked up anew at each use, so it follows whichever level was opened last. It may be read
    /// only once a level has been delivered; the `!` merely silences the null warning.
    /// </summary>
    private static GameManager Level => GameManager.Instance!;

    /// <summary>
    /// The game is closed while its host still exists, and only then does the host go.
    /// </summary>
    public void Dispose()
    {
        host.Game.Close();
        host.Dispose();
    }

    [Fact]
    public void ABumpCostsALifeAndIsNoWreckThatCounts()
    {
        Begin(1);
        // A new car lands on the player each round, so the lives go 2, 1, 0 while the kill count
        // stays 0: a car lost by ramming the player brings no progress.
        for (var bump = 1; bump <= 3; bump++)
        {
            SendCar(Level.playerController.Transform.Position);
            host.Stage.Frames(3);
            Assert.Equal((3 - bump, 0), (Level.playerHealth, Level.enemyManager.currentKillCount));
        }

        host.Stage.Seconds(3);
        Assert.Equal(["Finish False 51"], host.Heard);
    }

    [Fact]
    public void WhoHearsOfABumpAndFailsSavesNobody()
    {
        Begin(1);
        using (host.Game.World!.Use())
        {
            // The listener throws on purpose. The hurt of 3 takes all the lives at once, and the
            // loss must still be reported although a listener failed in between.
            EventCenter.OnPlayerHurtedEvent += (_, _) => throw new InvalidOperationException();
            Level.PlayerGetHurt(3);
        }

        host.Stage.Seconds(3);
        Assert.Equal(["Finish False 51"], host.Heard);
    }

    [Fact]
    public void PoliceCarsThatMeetWreckEachOther()
    {
        Begin(1);
        // Two pairs, the cars of each one unit apart and far out on different axes, so that they
        // touch each other and not the player. The lives are still 3 after half a second, and the
        // win is heard only in the second that follows.
        foreach (var place in new Vector3[] { new(40, 0, 0), new(41, 0, 0), new(0, 60, 0), new(0, 61, 0) }) SendCar(place);
        host.Stage.Seconds(0.5f);
        Assert.Equal(3, Level.playerHealth);
        Assert.Empty(host.Heard);
        host.Stage.Seconds(1);
        Assert.Equal(["Finish True 51"], host.Heard);
    }

    [Fact]
    public void TheNearerMotorIsTheLouderOne()
    {
        Begin(1);
        // With the player standing still, the distances of 8, 13 and 18 hold their order for the
        // two frames. The volumes must fall strictly, and a failure prints all three.
        Level.playerController.Enabled = false;
        var middle = Level.playerController.Transform.Position;
        var cars = new[] { 8f, 13, 18 }.Select(distance => SendCar(middle + new Vector3(distance, 0, 0)).Get<SoundSource>()!).ToArray();
        host.Stage.Frames(2);
        Assert.True(cars[0].Volume > cars[1].Volume && cars[1].Volume > cars[2].Volume, string.Join(' ', cars.Select(car => car.Volume)));
    }

    /// <summary>
    /// The car is put right onto the roadblock, so only the distance of the player decides: at 15
    /// car and block both go and the kill counts, at 30 nothing happens to either.
    /// </summary>
    [Theory]
    [InlineData(15, true)]
    [InlineData(30, false)]
    public void OnlyACarThatIsCloseBehindDrivesIntoWhatStandsThere(float distance, bool isWrecked)
    {
        Begin(2);
        var block = Level.Object.GetBelow<Roadblock>()!;
        Level.playerController.Enabled = false;
        Level.playerController.Transform.Position = block.Transform.Position + new Vector3(distance, 0, 0);
        var car = SendCar(block.Transform.Position);
        host.Stage.Frames(3);
        Assert.Equal(isWrecked, car.isDie);
        Assert.Equal(isWrecked, !block.Object.IsActive);
        Assert.Equal(isWrecked ? 1 : 0, Level.enemyManager.currentKillCount);
    }

    /// <summary>
    /// The player stands on one side of the ice and the car 4 units away on the other, so they are
    /// 7 or 16 apart. Unlike the roadblock of level 2, the ice stays active in both cases, and the
    /// player alone loses no life on it.
    /// </summary>
    [Theory]
    [InlineData(3, true)]
    [InlineData(12, false)]
    public void IceBreaksOnlyUnderThoseWhoFollowOneThere(float distance, bool isWrecked)
    {
        Begin(3);
        var ice = Level.Object.GetBelow<Roadblock>()!;
        Level.playerController.Enabled = false;
        Level.playerController.Transform.Position = ice.Transform.Position + new Vector3(0, distance, 0);
        host.Stage.Frames(3);
        Assert.Equal(3, Level.playerHealth);
        var car = SendCar(ice.Transform.Position - new Vector3(0, 4, 0));
        host.Stage.Frames(3);
        Assert.Equal(isWrecked, car.isDie);
        Assert.True(ice.Object.IsActive);
    }

    [Fact]
    public void TheFirstPoliceCarsFollowAtOnceAndChaseFromTheStart()
    {
        // `Begin` would set `isStartGame`, so the level is opened by hand here. Before the start
        // the three cars are in `Cars` only; `StartGame` must bring the same ones, in the same
        // order, into `enemyList`.
        host.Open(1);
        host.Deliver();
        host.Stage.Seconds(1);
        Assert.Empty(Level.enemyManager.enemyList);
        var cars = Level.enemyManager.Cars.ToArray();
        Assert.Equal(3, cars.Length);
        Assert.True(Vector3.Distance(cars[0].Transform.Position, Level.playerController.Transform.Position) < 11);
        Level.StartGame(true);
        Assert.Equal(cars, Level.enemyManager.enemyList);
    }

    [Fact]
    public void WhatStandsRoundFliesOrIsPressedFlat()
    {
        Begin(1);
        var things = Level.Object.GetAllBelow<Loose>();
        // A hard thing has to be knocked over, a soft one pressed flat. The soft one gets its full
        // height back once the player is 100 units away and two seconds have passed.
        Drive(things.First(thing => !thing.IsSoft && thing.Object.GetAbove<Clutter>() != null), thing => Assert.False(thing.IsStanding));
        Drive(things.First(thing => thing.IsSoft), thing =>
        {
            Assert.True(thing.Transform.LocalScale.Z < 0.2f);
            Level.playerController.Transform.Position += new Vector3(100, 0, 0);
            host.Stage.Seconds(2);
            Assert.Equal(1, thing.Transform.LocalScale.Z);
        });

        void Drive(Loose into, Action<Loose> check)
        {
            Level.playerController.Enabled = false;
            // Z is set to 0 so that the player stays on the ground plane, whatever height the
            // thing has.
            Level.playerController.Transform.Position = into.Transform.Position with { Z = 0 };
            host.Stage.Frames(8);
            check(into);
        }
    }

    [Fact]
    public void TheThumbThatCameLastSteers()
    {
        Begin(1);
        var fingers = host.Game.World!.Input;
        var car = Level.playerController.Transform;
        // The finger at x 100 turns the car one way, the one at 600 the other. Lifting the older
        // finger must change nothing, as the newer one still steers.
        fingers.PointerDown(new(100, 300), 0);
        Assert.Equal(1, Turn());
        fingers.PointerDown(new(600, 300), 1);
        Assert.Equal(-1, Turn());
        fingers.PointerUp(new(100, 300), 0);
        Assert.Equal(-1, Turn());
        fingers.PointerUp(new(600, 300), 1);

        int Turn()
        {
            // The first 0.2 seconds let the car settle into the new turn before anything is
            // measured.
            host.Stage.Seconds(0.2f);
            var before = car.Euler.Z;
            host.Stage.Seconds(0.1f);
            // Shifting by 180 before and after the wrap gives the short way round. From 358 to 3
            // degrees the difference is -355, which becomes -175, wraps to 185 and ends as 5, so
            // the sign is 1. No turn at all gives 0 and fails the test.
            return MathF.Sign(Rotation.Wrap(car.Euler.Z - before + 180) - 180);
        }
    }

    [Fact]
    public void NobodyFollowsAWreck()
    {
        Begin(1);
        var car = SendCar(new(0, 30, 0));
        // No frame passes between the failure and the checks, so both states must change within
        // the call.
        host.Game.Fail();
        Assert.Equal(EnemyState.fail, car.currentState);
        Assert.False(Level.playerController.isStartGame);
    }

    [Fact]
    public void ATankShootsWhatComesNear()
    {
        Begin(8);
        // At 10 units the car is near enough to be shot at but not to be hit. At 6.5 a later shell
        // reaches it, which costs the player no life and counts as a kill.
        var car = SendCar(Level.playerController.Transform.Position + new Vector3(0, 10, 0));
        car.Enabled = false;
        Level.playerController.Enabled = false;
        host.Stage.Until(() => Level.Object.GetBelow<Bullet>() != null, 10, "the shot");
        host.Stage.Seconds(0.5f);
        // A shell flies five units: this one bursts halfway.
        Assert.False(car.isDie);
        car.Transform.Position = Level.playerController.Transform.Position + new Vector3(0, 6.5f, 0);
        host.Stage.Until(() => car.isDie, 10, "the hit");
        Assert.Equal((3, 1), (Level.playerHealth, Level.enemyManager.currentKillCount));
    }

    /// <summary>In a tenth of a second a shell flies farther than a car is long.</summary>
    [Fact]
    public void AShellJumpsOverNobodyOnASlowMachine()
    {
        Begin(8);
        var car = SendCar(Level.playerController.Transform.Position + new Vector3(0, 4.6f, 0));
        car.Enabled = false;
        Level.playerController.Enabled = false;
        // Steps the worlds directly with 0.1 seconds a frame, for 6 seconds at most, and stops as
        // soon as the car is hit.
        for (var frame = 0; frame < 60 && !car.isDie; frame++) host.World.Device.Worlds.Step(0.1f);
        Assert.Equal((true, 3), (car.isDie, Level.playerHealth));
    }

    [Fact]
    public void ATankWhoseTargetIsGoneLooksForAnother()
    {
        Begin(8);
        Level.playerController.Enabled = false;
        var tank = Level.playerController.Get<Tank>()!;
        // The second round is the point: after the first target is destroyed the tank must take up
        // a new one, not only drop the old.
        for (var i = 0; i < 2; i++)
        {
            var car = SendCar(Level.playerController.Transform.Position + new Vector3(0, 10, 0));
            car.Enabled = false;
            host.Stage.Until(() => tank.aim.Object.IsActive, 3, "the aim");
            car.Object.Destroy();
            host.Stage.Frames(2);
            Assert.False(tank.aim.Object.IsActive);
        }
    }

    /// <summary>For scripts of a level.</summary>
    [Fact]
    public void TheGroundCanBeChanged()
    {
        Begin(1);
        var map = Level.GetBelow<MapMoveManager>()!;
        using (host.Game.World!.Use()) map.CreatMap(1);
        host.Stage.Frames(2);
        // Only renderers directly below the map count as tiles; deeper ones are left out.
        var tiles = map.Object.GetAllBelow<SpriteRenderer>().Where(tile => tile.Transform.Parent == map.Transform).ToArray();
        Assert.Equal(9, tiles.Length);
        Assert.All(tiles, static tile => Assert.True(tile.Sprite != null));
    }

    [Fact]
    public void TheTableIsReadToItsEndAndEndsThere()
    {
        Begin(1);
        using var _ = host.Game.World!.Use();
        // As spreadsheets write it that have empty columns.
        Level.dataText_ = new("level,player,enemy,difficulty,map,,\r\n1,x,99,3,1,,\r\n2,1,1,4,1,,");
        // The last row is asked for first and has no line break behind it. Row 1 has an `x` for a
        // number and must still load. The expected 10 and 5 stand nowhere in the table, so they
        // are worked out from it.
        Level.Init(2, []);
        Assert.Equal(10, Level.enemyManager.needKillCount);
        Level.Init(1, []);
        Assert.Equal(5, Level.enemyManager.needKillCount);
    }

    [Fact]
    public void ALevelThatIsNotInTheTableClosesTheGame()
    {
        // `Begin` is of no use here, since it reaches for the player of a level that never comes
        // about.
        host.Open(99);
        host.Deliver();
        Assert.Equal(Kesh.GAME_STATE.NONE, host.Game.State());
        Assert.Equal(["Close"], host.Heard);
    }

    /// <summary>For scripts of a level.</summary>
    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 0)]
    public void WhatIsPutOffEndsWithItsObject(bool isGone, int calls)
    {
        using var stage = new Stage();
        var heard = 0;
        var caller = stage.World.Create<Loose>("Caller");
        DelayExtend.NewDelay(caller, 0.5f, () => heard++);
        // Looks at 0.4 seconds, just before the call is due, and again at 0.9. Destroying the
        // caller in between must cancel the call.
        stage.Seconds(0.4f);
        Assert.Equal(0, heard);
        if (isGone) caller.Object.Destroy();
        stage.Seconds(0.5f);
        Assert.Equal(calls, heard);
    }

    /// <summary>
    /// Sets `isStartGame` directly and does not call `StartGame`, so the cars a level brings along
    /// are not moved into `enemyList` by it.
    /// </summary>
    private void Begin(int level)
    {
        host.Open(level);
        host.Deliver();
        host.Stage.Frames(2);
        Level.playerController.isStartGame = true;
    }

    /// <summary>A police car at a place of our choice.</summary>
    private static EnemyStateMachine SendCar(Vector3 place)
    {
        // Relies on `InitNewEnemy` adding the new car at the end of the list. The place is
        // overwritten before a frame passes, so the car never acts from where it was made.
        Level.enemyManager.InitNewEnemy();
        var car = Level.enemyManager.enemyList[^1];
        car.Transform.Position = place;
        return car;
    }
}
