/*
 * Plays whole levels through a TestHost and checks how they are won, lost, given up and begun
 * again; further tests check the pools, weights, settings, tweens and record files beneath without
 * a host. A typical test calls Play, moves a car with Swipe, lets the stage run until something
 * has happened, and reads the static controllers. What the game reports to its host is collected
 * in host.Heard. Time only passes through the stage, so the order of swipes and waits decides in
 * which phase of a drive something falls.
 */
using Client.Games;
using Curbline;
using Curbline.Gourdle;
using Kesh;
using Kit;

namespace Tests.Games;

[Collection("client")]
public class CarParkTests
{
    /// <summary>
    /// These are press position minus present position, as UITouchHandler.OnDrag computes them, so
    /// the signs are reversed: a finger that goes from X 200 to X 300 gives -100, which is Right.
    /// </summary>
    private static readonly Vector2 Up = new(0, -100), Down = new(0, 100), Right = new(-100, 0);

    /// <summary>Opened, and ready to be touched.</summary>
    private static TestHost Play(int level = 1)
    {
        var host = new TestHost(CurblineEnter.Instance);
        host.Open(level);
        host.Deliver();
        host.Stage.Until(() => UITouchHandler.Enabled);
        return host;
    }

    /// <summary>
    /// Calls the car directly and so passes by OnDrag: neither Enabled nor the tutorial is asked,
    /// no hint is hidden, and CanReplay stays as it was.
    /// </summary>
    private static void Swipe(TestHost host, int car, Vector2 delta)
    {
        using (host.Game.World!.Use()) LevelObjectsSpawner.GetCar(car).TryMove(delta);
    }

    [Fact]
    public void ACarThatHitsAnotherOneEndsInItsLastFreeCell()
    {
        using var host = Play();
        var car = LevelObjectsSpawner.GetCar(3);
        var other = LevelObjectsSpawner.GetCar(2);
        var place = car.Position;
        var otherPlace = other.Position;
        Swipe(host, 3, Right);
        host.Stage.Until(() => other.IsTilting);
        host.Stage.Seconds(1);
        // Car 3 has no free cell between itself and car 2, so the last free one is the cell it
        // started from, and both positions must be unchanged.
        Assert.Equal((place, otherPlace), (car.Position, other.Position));
        Assert.False(car.isMoving || other.IsTilting);
    }

    [Fact]
    public void ACarThatWasHitWhileTheLevelBeganAgainStandsUpright()
    {
        using var host = Play();
        var other = LevelObjectsSpawner.GetCar(2);
        // Read before anything has been hit, as the measure for all cars at the end.
        var upright = LevelObjectsSpawner.GetCar(2).collidablePart.LocalEuler;
        host.Game.Reset();
        // The swipe does not wait for Enabled, so the blow falls while the level is still being
        // set up again. The tilt and the restart both work on the cars then, and no slant may be
        // left over.
        host.Stage.Frames(18);
        Swipe(host, 3, Right);
        host.Stage.Until(() => other.IsTilting);
        host.Stage.Seconds(3);
        Assert.All(LevelObjectsSpawner.Movables, car => Assert.Equal(upright, car.collidablePart.LocalEuler));
    }

    [Fact]
    public void WhatIsHitGivesWayOnThatSide()
    {
        using var host = new TestHost(CurblineEnter.Instance);
        var player = host.Play(8);
        player.Seconds(2);
        using var _ = host.Game.World!.Use();
        var planter = player.World.FindAll<ObstacleController>().First(obstacle => !obstacle.isMoving);
        var body = planter.Transform.Find("Body")!;
        // The planter's own X axis is turned into world space, so the blow comes along that axis
        // however the planter stands. Its body then has to get narrower in X and wider in Z.
        planter.Collide(Vector3.Transform(Vector3.UnitX, planter.Transform.Rotation));
        // This looks at the body in the middle of the squeeze; a second later the scale must be
        // exactly one again.
        player.Seconds(0.08f);
        Assert.True(body.LocalScale.X < 0.9f && body.LocalScale.Z > 1.1f, $"{body.LocalScale}");
        Assert.True(planter.collisionParticle!.particle.IsPlaying);
        player.Seconds(1);
        Assert.Equal(Vector3.One, body.LocalScale);
    }

    [Fact]
    public void TheDriversPatienceEndsALevel()
    {
        using var host = Play();
        var car = LevelObjectsSpawner.GetCar(3);
        var patience = LevelController.CurrentLevel.patience;
        for (var bump = 1; bump <= patience; bump++)
        {
            // Checked before each bump, so with a patience of 3 nothing may be reported after 0, 1
            // or 2 bumps, and the third one ends the level.
            Assert.Empty(host.Heard);
            Swipe(host, 3, Right);
            host.Stage.Until(() => LevelController.Bumps == bump);
            // The car must stand still before the next swipe, so that each swipe is a drive of its
            // own and adds one bump.
            host.Stage.Until(() => !car.isMoving);
            host.Stage.Seconds(0.3f);
        }

        Assert.Equal(["Finish False False 0"], host.Heard);
        // All of them are still there, and honk.
        host.Stage.Seconds(1);
        Assert.Equal((4, "Honk, honk!"), (LevelObjectsSpawner.MovablesCount, UIController.GameUI.goalText.Content));
    }

    [Fact]
    public void GivingUpAsksFirst()
    {
        using var host = Play();
        using var _ = host.Game.World!.Use();
        var signs = UIController.GameUI;
        signs.SkipButton();
        // The first press only asks. After four seconds the question has lapsed, so the next press
        // asks again, and only the third, a few frames later, gives up.
        host.Stage.Seconds(4);
        signs.SkipButton();
        host.Stage.Frames(3);
        Assert.Empty(host.Heard);
        signs.SkipButton();
        host.Stage.Frames(3);
        Assert.Equal(["Finish False False 0"], host.Heard);
    }

    [Fact]
    public void ACarOnItsWayOutCannotBeTurned()
    {
        using var host = Play();
        var car = LevelObjectsSpawner.GetCar(0);
        Swipe(host, 0, Up);
        host.Stage.Until(() => car.IsFinishing);
        // Swipe goes straight to TryMove, so it is the car itself that has to refuse the new
        // direction.
        Swipe(host, 0, Down);
        host.Stage.Until(() => LevelObjectsSpawner.MovablesCount == 3);
        // Three cars are left, so the level must still be going on.
        Assert.Equal(GAME_STATE.PLAYING, host.Game.State());
    }

    /// <summary>In level 2 the first car can leave to the right, and the third one upwards.</summary>
    [Fact]
    public void EachFingerHasItsOwnCar()
    {
        using var host = new TestHost(CurblineEnter.Instance);
        var player = host.Play(2);
        player.Until(() => UITouchHandler.Enabled, what: "a car park to play in");
        using var _ = host.Game.World!.Use();
        var fingers = player.World.Input;
        var cars = new[] { LevelObjectsSpawner.GetCar(0), LevelObjectsSpawner.GetCar(2) };
        // Aims at a point 1.6 above each car's position, projected onto the screen, so that the
        // ray from the finger meets the car.
        var places = Array.ConvertAll(cars, car => player.PointOf(car.Position + Vector3.UnitY * 1.6f));
        // Both fingers are down before either moves; the handler keeps a car for each pointer id.
        for (var i = 0; i < 2; i++) fingers.PointerDown(places[i], i);
        player.Seconds(0.1f);
        fingers.PointerMove(places[0] + new Vector2(80, 0), 0);
        player.Seconds(0.1f);
        // 80 is more than the SwipeLength of 50, so the first car drives while its finger is still
        // down. The second finger has not moved, and its car must stay.
        Assert.Equal((true, false), (cars[0].isMoving, cars[1].isMoving));
        fingers.PointerMove(places[1] + new Vector2(0, 80), 1);
        player.Until(() => cars[0].IsFinishing && cars[1].IsFinishing, what: "two cars that leave");
    }

    [Fact]
    public void ABackingCarLeavesAsWell()
    {
        using var host = Play();
        Swipe(host, 0, Down);
        host.Stage.Until(() => LevelObjectsSpawner.MovablesCount == 3);
    }

    [Fact]
    public void NobodyWaitsForCarsThatAScriptHidesOrTakesAway()
    {
        using var host = Play();
        var car = LevelObjectsSpawner.GetCar(0);
        Swipe(host, 0, Down);
        host.Stage.Until(() => car.IsFinishing);
        // Hiding a car that is leaving interrupts its drive for a few frames; once shown again it
        // still has to get out and be taken off the list.
        car.Object.SetActive(false);
        host.Stage.Frames(5);
        car.Object.SetActive(true);
        // The object is destroyed without RemoveCar being called, yet the count must fall too: 4 -
        // 1 - 1 = 2.
        LevelObjectsSpawner.GetCar(1).Object.Destroy();
        host.Stage.Until(() => LevelObjectsSpawner.MovablesCount == 2);
    }

    [Fact]
    public void AgainBringsTheCarsBackWithoutAnotherOpening()
    {
        using var host = Play();
        var root = host.Game.gameObj;
        var place = LevelObjectsSpawner.GetCar(0).Position;
        Swipe(host, 0, Up);
        host.Stage.Until(() => LevelObjectsSpawner.MovablesCount == 3);
        Swipe(host, 2, Right);
        // Car 2 is driving but has not reached the wall yet. Its bump would belong to the round
        // that Reset ends, so it must not be counted in the new one.
        Assert.Equal(0, LevelController.Bumps);
        host.Game.Reset();
        host.Stage.Until(() => LevelObjectsSpawner.MovablesCount == 4 && !LevelController.isReplaying);
        // That car was still on its way into the wall.
        Assert.Equal(0, LevelController.Bumps);
        Assert.Equal(place, LevelObjectsSpawner.GetCar(0).Position);
        Assert.Single(LevelObjectsSpawner.Movables, car => car.IsInteractable);
        // The same root object shows that Reset used the opened game again and did not build
        // another.
        Assert.Same(root, host.Game.gameObj);
    }

    [Fact]
    public void WhoGivesUpWhileTheCarsComeBackSeesNoneOfThem()
    {
        using var host = Play();
        using var _ = host.Game.World!.Use();
        host.Game.Reset();
        // Long enough for the restart to have begun, but giving up has to win over it: cars that
        // were about to come back must not appear afterwards.
        host.Stage.Seconds(0.3f);
        GameController.SkipLevel();
        host.Stage.Seconds(0.8f);
        Assert.Empty(host.Game.World.FindAll<MovableController>());
    }

    [Fact]
    public void WhoGivesUpAsTheLastCarLeavesIsNotPaid()
    {
        using var host = Play();
        using var _ = host.Game.World!.Use();
        // Taken before the other cars are removed, so a payment for those would be noticed as
        // well.
        var coins = GameController.CoinsCount;
        while (LevelObjectsSpawner.MovablesCount > 1) LevelObjectsSpawner.RemoveCar(LevelObjectsSpawner.GetCar(0));
        Swipe(host, 0, Up);
        host.Stage.Until(() => LevelObjectsSpawner.GetCar(0).IsFinishing);
        // Called directly because the Skip sign does nothing once the last car is leaving, as the
        // next test shows.
        GameController.SkipLevel();
        host.Stage.Seconds(3);
        Assert.Equal((coins, 0), (GameController.CoinsCount, LevelObjectsSpawner.MovablesCount));
    }

    /// <summary>The sign says already that all cars are out.</summary>
    [Theory, InlineData("Back"), InlineData("Again"), InlineData("Skip")]
    public void NoSignLeadsAwayWhileTheLastCarLeaves(string sign)
    {
        using var host = Play();
        using (host.Game.World!.Use())
        {
            while (LevelObjectsSpawner.MovablesCount > 1) LevelObjectsSpawner.RemoveCar(LevelObjectsSpawner.GetCar(0));
            // Swipe does not go through OnDrag, which would set these, so the replay sign is made
            // available by hand. Without it, pressing "Again" would prove nothing.
            UITouchHandler.CanReplay = true;
            UIController.SetReplayButtonVisibility(true);
        }

        host.Stage.Seconds(0.6f);
        Swipe(host, 0, Up);
        host.Stage.Until(() => LevelObjectsSpawner.GetCar(0).IsFinishing);
        Assert.True(host.Game.IsWon);
        // Pressed twice because Skip only asks at the first press; a single one would never get as
        // far as giving up.
        for (var i = 0; i < 2; i++) new GamePlayer(host.Stage, host.Game).Press(sign);
        host.Stage.Seconds(3);
        Assert.Equal(["Finish True True 100"], host.Heard);
    }

    [Fact]
    public void AWinPaysOnceAndLastsUntilTheNextOpening()
    {
        using var host = Play();
        var before = GameController.CoinsCount;
        while (!LevelObjectsSpawner.IsMovablesEmpty)
        {
            // Reports the car as finished without a drive. Index 0 is taken each time because the
            // list gets shorter with every car.
            using (host.Game.World!.Use()) LevelController.MovableFinished(LevelObjectsSpawner.GetCar(0));
        }

        host.Stage.Frames(2);
        Assert.Equal(["Finish True True 100"], host.Heard);
        Assert.Equal(before + 42, GameController.CoinsCount);
        host.Open(2);
        host.Deliver();
        host.Stage.Frames(2);
        // Opening the next level must not pay for the last win a second time.
        Assert.Equal(before + 42, GameController.CoinsCount);
    }

    [Fact]
    public void WhatWasBoughtIsStillThereAfterADayOnWhichTheDiskDidNotGiveIt()
    {
        const int skin = 7;
        using var host = Play();
        using (host.Game.World!.Use()) StoreController.UnlockProduct(skin);
        host.Game.Close();
        // FileShare.None keeps the game from opening its store file, and FileMode.Open requires
        // that closing the game has written one. The opening and closing inside must not replace
        // the saved purchases with an empty record.
        using (File.Open(Path.Combine(host.World.Device.Folders.Persistent, "StoreData.dat"), FileMode.Open, FileAccess.ReadWrite, FileShare.None))
        {
            Open();
            host.Game.Close();
        }

        Open();
        using (host.Game.World!.Use()) Assert.True(StoreController.IsProductUnlocked(skin));

        void Open()
        {
            host.Open(1);
            host.Deliver();
            host.Stage.Frames(2);
        }
    }

    /// <summary>A car can leave when nothing stands before or behind it; so can others after it.</summary>
    [Fact]
    public void EveryLevelCanBeEmptied()
    {
        // Only the level data of the prefab is read; no game runs here.
        var template = new World().Assets.Get<SceneObject>("divivezeri/curbline/prefab/parkinc.prefab");
        foreach (var level in template.GetBelow<GameController>(true)!.levelDatabase.levels)
        {
            var blocks = level.obstacles.Select(block => Box(level, block.Obstacle.Size, block.Position, block.Angle)).ToList();
            var cars = level.MovableObjects.Select(car => (Box: Box(level, car.MovableObject.Size, car.Position, car.Angle), IsAcross: car.Angle % 180 != 0))
                .ToList();
            // Each car's box overlaps itself, so a count of 1 is normal and more than 1 means that
            // two cars stand in each other.
            Assert.DoesNotContain(cars, car => cars.Count(other => other.Box.Overlaps(car.Box)) > 1 || blocks.Exists(car.Box.Overlaps));
            // Each round takes out the cars with a free way, and a round that removes none fails,
            // so the loop ends. Removing a car can only open ways and never block one, so taking
            // the first that can go is enough.
            while (cars.Count > 0)
                Assert.True(cars.RemoveAll(car => new[] { -100, 0 }.Any(from => IsFree(car, from))) > 0, $"{level.Name} cannot be emptied.");

            // The way is the car's own box stretched by 100 along its driving axis, backwards for
            // -100 and forwards for 0. With X 2 and width 3.8, backwards reaches from -98 to 5.8.
            // The one overlap allowed is the car itself.
            bool IsFree((Rect Box, bool IsAcross) car, float from)
            {
                var x = car.IsAcross ? car.Box.X + from : car.Box.X;
                var y = car.IsAcross ? car.Box.Y : car.Box.Y + from;
                var way = new Rect(x, y, car.IsAcross ? 100 + car.Box.Width : car.Box.Width, car.IsAcross ? car.Box.Height : 100 + car.Box.Height);
                return !blocks.Exists(way.Overlaps) && cars.Count(other => other.Box.Overlaps(way)) == 1;
            }
        }
    }

    private static Rect Box(Level level, Cells size, Cells position, int angle)
    {
        var middle = level.PlaceOf(size, position, angle, out _);
        // A quarter turn swaps the sides: 2 by 4 cells at 90 degrees cover 4 by 2.
        var (width, height) = angle % 180 == 0 ? (size.x, size.y) : (size.y, size.x);
        // Slightly smaller than the cells, so that neighbours which only touch do not count as
        // overlapping.
        return new Rect(middle.X - width / 2f, middle.Z - height / 2f, width, height).Grow(-0.1f);
    }

    [Fact]
    public void APoolHandsOutTheFirstFreeObjectAndGrowsWhenItMay()
    {
        using var stage = new Stage();
        using var _ = stage.World.Use();
        // AddPool is static and needs a manager in the world first.
        stage.World.Create<PoolManager>("Pools");
        var pool = PoolManager.AddPool(new PoolSettings("toys", new SceneObject("Toy"), 2, willGrow: true));
        var first = pool.GetPooledObject();
        var second = pool.GetPooledObject();
        var third = pool.GetPooledObject();
        Assert.Equal("Toy(Clone) e3", third!.Name);
        // An inactive object counts as free. The second is freed before the first, yet the first
        // is handed out: the place in the pool decides, not the order of return.
        second!.SetActive(false);
        first!.SetActive(false);
        Assert.Same(first, pool.GetPooledObject());
        // The name alone identifies a pool; the other template and size are ignored when it exists
        // already.
        Assert.Same(pool, PoolManager.AddPool(new PoolSettings("toys", new SceneObject("Other"), 1, willGrow: true)));

        var small = PoolManager.AddPool(new PoolSettings("few", new SceneObject("Toy"), 1, willGrow: false));
        Assert.NotNull(small.GetPooledObject());
        Assert.Null(small.GetPooledObject());
    }

    /// <summary>
    /// An exclamation mark locks a weight. The rest of 100 is shared among the others: 100 / 3
    /// gives 33 each, and the 1 left over goes to the first; with 40 locked, 60 / 2 gives 30 each.
    /// If all are locked, the sum stays as it is, here 30.
    /// </summary>
    [Theory]
    [InlineData("0 0 0", "34 33 33")]
    [InlineData("40! 0 0", "40 30 30")]
    [InlineData("10! 20!", "10 20")]
    public void WeightsAddUpToAHundredUnlessAllAreLocked(string before, string after)
    {
        List<MultiPoolPrefab> prefabs = [.. before.Split(' ').Select(text => new MultiPoolPrefab(null, int.Parse(text.TrimEnd('!')), text.EndsWith('!')))];
        Assert.Equal(after, string.Join(' ', PoolSettings.RecalculateWeights(prefabs).Select(prefab => prefab.weight)));
    }

    [Fact]
    public void SettingsAreWrittenAtOnceAndKeepTheirTypes()
    {
        using var _ = new World().Use();
        var store = new Preferences();
        var settings = new PrefsSettings();
        settings.settings = new()
        {
            settingInfos = [new(PrefsSettings.Key.CoinsCountID, PrefsSettings.FieldType.Int, 0),
                new(PrefsSettings.Key.Volume, PrefsSettings.FieldType.Float, 0)],
            intSettings = [new() { defaultValue = 5 }],
            floatSettings = [new()],
        };
        settings.Init(store);
        Assert.Equal(5, PrefsSettings.GetInt(PrefsSettings.Key.CoinsCountID));
        PrefsSettings.SetInt(PrefsSettings.Key.CoinsCountID, 120);
        Assert.Equal(120, store.GetInt("settings_CoinsCountID"));
        Assert.Throws<InvalidOperationException>(() => PrefsSettings.GetInt(PrefsSettings.Key.Volume));
        store.Set("settings_CoinsCountID", "many");
        settings.Load();
        // Text where a number belongs is not an error on loading: the default of 5 applies again,
        // not the 120 from before.
        Assert.Equal(5, PrefsSettings.GetInt(PrefsSettings.Key.CoinsCountID));
    }

    [Fact]
    public void ATweenForTheNextFrameComesOnceAndAKilledOneNever()
    {
        using var stage = new Stage();
        var next = 0;
        var killed = 0;
        using (stage.World.Use())
        {
            Curbline.Gourdle.Tween.NextFrame(() => next++);
            Curbline.Gourdle.Tween.DelayedCall(0.1f, () => killed++).Kill();
        }

        stage.Frames();
        Assert.Equal(1, next);
        stage.Frames(20);
        // The 20 further frames are there to catch a second call of the first tween and a late one
        // of the killed tween.
        Assert.Equal((1, 0), (next, killed));
    }

    [Fact]
    public void ARecordComesBackAsItWasWrittenAndNothingElseDoes()
    {
        var saved = new StoreSaveData { unlockedProductsIds = [0, 10, 7], selectedCharacterSkinId = 7, selectedEnvironmentSkinId = 10 };
        var bytes = RecordFile.Format(saved);
        var read = RecordFile.Parse<StoreSaveData>(bytes);
        Assert.Equal(saved.unlockedProductsIds, read.unlockedProductsIds);
        Assert.Equal((7, 10), (read.selectedCharacterSkinId, read.selectedEnvironmentSkinId));
        // Cut off after any number of bytes, even none, the record must be refused with a
        // FormatException and not come back half filled.
        for (var length = 0; length < bytes.Length; length++)
            Assert.Throws<FormatException>(() => RecordFile.Parse<StoreSaveData>(bytes[..length]));
        Assert.Throws<FormatException>(() => RecordFile.Parse<OtherRecord>(bytes));
        // The first text, behind two heads, is shorter than nothing.
        const int firstText = 22;
        byte[] damaged = [.. bytes[..firstText], 0xFF, 0xFF, 0xFF, 0xFF, 0x0F, .. bytes[firstText..]];
        Assert.Throws<FormatException>(() => RecordFile.Parse<StoreSaveData>(damaged));
    }

    /// <summary>
    /// Shares a field name and type with StoreSaveData, so only the kind of record can tell the two
    /// apart when it is parsed.
    /// </summary>
    public sealed class OtherRecord
    {
        public List<int> unlockedProductsIds = [];
    }
}
