/*
 * Plays the ricochet game through a test host and checks what its rays do. Most tests open a level
 * with Play, fire with Shoot, let some time pass and then look at the level's controller, its
 * objects or the messages the host has heard. Shoot waits until the player is ready, so shots can
 * follow one another without pauses between them. The controller, the table of levels and the game
 * itself are reached through static instances that outlive a test, so whoever changes the table or
 * the host's texts puts them back in a finally block.
 */
using Client.Games;
using ZoDoziruZoveravi;

namespace Tests.Games;

/// <summary>
/// Classes of one xUnit collection do not run at the same time, which the static instances used
/// here depend on.
/// </summary>
[Collection("client")]
public class RicochetTests
{
    /// <summary>
    /// Both cases fire the same shot at 74 degrees and differ only in the BulletReflectCount of the
    /// row. With 0 the enemy remains and enemyCount is 1, with 1 he is hit and it is 0.
    /// </summary>
    [Theory]
    [InlineData(0, false)]
    [InlineData(1, true)]
    public void ARayTurnsAsOftenAsItsLevelSays(int bounces, bool isHit)
    {
        using var host = new TestHost(ZoDoziruZoveraviEnter.Instance);
        var player = host.Play(4);
        // Its place tells which level a row is for, not its number.
        CSVDataLoader.Instance.CSVDataList[3] = CSVDataLoader.Instance.CSVDataList[3] with { LevelID = 0, BulletReflectCount = bounces };
        try
        {
            // Play has already begun the level with the old row, so the game is reset and its
            // assets are delivered again before the shot.
            host.Game.Reset();
            host.Deliver();
            host.Stage.Frames(40);
            // Over the ceiling and one wall.
            Shoot(player, 74);
            player.Seconds(1);
            Assert.Equal(isHit ? 0 : 1, LevelGameController.Instance!.enemyCount);
        }
        finally
        {
            // The list belongs to a singleton, so a changed row would reach later tests. The with
            // expression replaces just these two values and keeps the other columns.
            CSVDataLoader.Instance.CSVDataList[3] = CSVDataLoader.Instance.CSVDataList[3] with { LevelID = 4, BulletReflectCount = 2 };
        }
    }

    /// <summary>
    /// The first case delivers no table at all, the second one whose columns lack the count of
    /// bounces and whose row stops after its first value. Both have to end with the numbers 3 and
    /// 15.
    /// </summary>
    [Theory]
    [InlineData(null)]
    [InlineData("LevelID,BulletCount\n1\n")]
    public void WithoutATableThatCanBeReadALevelHasTheUsualRays(string? table)
    {
        var rows = CSVDataLoader.Instance.CSVDataList;
        // The spread copies the rows. A second reference to the same list would be emptied by the
        // Clear that follows.
        CSVDataLoader.CSVABData[] known = [.. rows];
        rows.Clear();
        try
        {
            using var host = new TestHost(ZoDoziruZoveraviEnter.Instance);
            host.Open();
            host.Deliver(path => !path.EndsWith(".csv") ? host.World.Assets.Get<EngineObject>(path) : table == null ? null : new TextAsset(table));
            Assert.Equal((3, 15), LevelGameController.Instance!.Numbers);
        }
        finally
        {
            // AddRange appends, so the rows regain their places only as long as neither table
            // above has put a row of its own into the list.
            rows.AddRange(known);
        }
    }

    [Fact]
    public void TheFirstLevelShowsHowOneAimsUntilSomebodyTouchesTheScreen()
    {
        using var host = new TestHost(ZoDoziruZoveraviEnter.Instance);
        var player = host.Play(1);
        var level = LevelGameController.Instance!;
        var ray = LevelGameController.Instance!.player.shootRay;
        // Kept before time passes, since the ray must have moved by itself half a second later.
        var aim = ray.Points[1];
        player.Seconds(0.5f);
        Assert.True(ray.Object.IsActive);
        Assert.NotEqual(aim, ray.Points[1]);
        Shoot(player, 180);
        player.Seconds(0.1f);
        // The condition joins both with an or, so the test fails if either the ray or the finger
        // is still to be seen.
        Assert.False(ray.Object.IsActive || level.noviceGuideFinger!.Object.IsActive);
    }

    [Fact]
    public void TheHostCanSayWhatALevelIsAbout()
    {
        var game = ZoDoziruZoveraviEnter.Instance;
        using var host = new TestHost(game);
        // Has to come before Play, as the texts are read when the level opens. The empty third
        // text replaces nothing, so the level's own hint is still expected below.
        game.InitInfo("Night 7", "Free the pilot", "");
        try
        {
            var signs = host.Play(1).World.Find<Kit.GameSigns>()!;
            Assert.Equal(("Night 7", "Free the pilot"), (signs.Level, signs.Goal));
            Assert.NotEqual("", signs.Hint);
        }
        finally
        {
            game.InitInfo("", "", "");
        }
    }

    [Fact]
    public void ARayThatComesBackLosesAtOnceAndOnlyOnce()
    {
        using var host = new TestHost(ZoDoziruZoveraviEnter.Instance);
        var player = host.Play(4);
        // Straight up, so that the ray returns to where she stands.
        Shoot(player, 90);
        player.Seconds(2);
        Assert.True(LevelGameController.Instance!.player.isDead);
        // Compares the whole list, so a second message within the two seconds would fail as well.
        Assert.Equal(["Finish False 51"], host.Heard);
    }

    [Fact]
    public void TheSecondHitBreaksACrateAndWhatStandsOnItFalls()
    {
        using var host = new TestHost(ZoDoziruZoveraviEnter.Instance);
        var player = host.Play(2);
        for (var hits = 1; hits <= 2; hits++)
        {
            // Checked before each shot: two pieces of wood at the start, and still two after the
            // first hit. Only after the second hit are both gone.
            Assert.Equal(2, player.World.FindAll<StruckObject>().Count(thing => thing.objectType == StruckObject.ObjectType.Wood));
            Shoot(player, -14);
            player.Seconds(1.2f);
        }

        Assert.DoesNotContain(player.World.FindAll<StruckObject>(), thing => thing.objectType == StruckObject.ObjectType.Wood);
    }

    /// <summary>It is tagged like him, and only knows whose it is.</summary>
    [Fact]
    public void WhoeverHitsAPartOfSomebodyHitsHim()
    {
        using var host = new TestHost(ZoDoziruZoveraviEnter.Instance);
        var player = host.Play(3);
        var rogue = player.World.FindAll<StruckObject>().First(thing => thing.objectType == StruckObject.ObjectType.Enemy);
        using (player.World.Use())
        {
            var part = player.World.Create("Tail", null, typeof(BoxCollider2D), typeof(BodyCollider2D));
            // Two units to the right of where the aim starts, in the path of the shot at 0
            // degrees.
            part.Transform.Position = new(LevelGameController.Instance!.player.AimStart + new Vector2(2, 0), 0);
            (part.Tag, part.Layer) = (LevelGameController.enemyTag, LevelGameController.canDetectLayer);
            part.Get<BodyCollider2D>()!.parent = rogue;
        }

        Shoot(player, 0);
        player.Seconds(0.2f);
        Assert.True(rogue.isDead);
    }

    [Fact]
    public void WhoeverIsHitTakesAlongWhomHeFliesAgainst()
    {
        using var host = new TestHost(ZoDoziruZoveraviEnter.Instance);
        var player = host.Play(13);
        Shoot(player, 129);
        player.Seconds(1);
        Assert.Equal(["Finish True 51"], host.Heard);
    }

    /// <summary>By the last ray, long after which he is hit.</summary>
    [Fact]
    public void AJoltBreaksAThinRope()
    {
        using var host = new TestHost(ZoDoziruZoveraviEnter.Instance);
        var player = host.Play(14);
        player.Seconds(2);
        var rope = player.World.Find<Rope>()!;
        // Makes sure that the rope holds before the shots, so that the False further down shows a
        // change.
        Assert.True(rope.HangLastSegment);
        Shoot(player, 110);
        Shoot(player, 53.5f);
        player.Seconds(1.6f);
        Assert.False(rope.HangLastSegment);
        Assert.Equal(["Finish True 51"], host.Heard);
    }

    [Fact]
    public void ARayIsReadyWhenItsSignIsFull()
    {
        using var host = new TestHost(ZoDoziruZoveraviEnter.Instance);
        var player = host.Play(3);
        Shoot(player, 180);
        player.Seconds(0.5f);
        var signs = player.World.FindAll<BulletIcon>();
        Assert.Equal(3, signs.Length);
        // Half a second fills half the sign; rounding to one decimal hides the length of a frame.
        // After 1.1 seconds the fill is exactly 1, so it stops there.
        Assert.Equal((0.5f, false), (MathF.Round(signs[0].Charge.Fill, 1), signs[0].Outline.Enabled));
        player.Seconds(0.6f);
        Assert.Equal((1, true, false), (signs[0].Charge.Fill, signs[0].Outline.Enabled, signs[^1].Outline.Enabled));
    }

    [Fact]
    public void AFingerThatComesTooEarlyAimsAsSoonAsSheCanShoot()
    {
        using var host = new TestHost(ZoDoziruZoveraviEnter.Instance);
        var player = host.Play(3);
        Shoot(player, 81);
        var me = LevelGameController.Instance!.player;
        var finger = player.PointOf(new Vector3(LevelGameController.Instance!.player.AimStart + new Vector2(0.5f, 3), 0));
        // Does not wait for IsReady as Shoot does, because the finger has to be down while the
        // next ray is still charging.
        player.Follow(() => finger, () => me.shootRay.Object.IsActive, 2);
        player.Seconds(1.2f);
        Assert.Single(player.World.FindAll<BulletIcon>(), sign => sign.Outline.Enabled);
    }

    [Theory]
    [InlineData("Weapon", true)]
    [InlineData("L12", false)]
    public void WhatAWeaponTouchesLeavesOnlyItsRemains(string layer, bool isBroken)
    {
        using var stage = new Stage();
        var jug = stage.World.Create<BoxCollider2D>("Jug").Object.Add<FXDieControl>();
        jug.deadFxTemplate = new("Shards");
        var club = stage.World.Create<BoxCollider2D>("Club").Object.Add<Body2D>();
        club.Object.Layer = stage.World.Layers.Find(layer);
        club.Transform.Position = new(0, 1.2f, 0);
        stage.Seconds(0.5f);
        // The variable was set above, so the comparison with null can be true only because a
        // destroyed engine object counts as equal to null.
        Assert.Equal((isBroken, isBroken), (jug == null, stage.World.FindAll<Transform>().Any(place => place.Name == "Shards(Clone)")));
    }

    private static void Shoot(GamePlayer player, float degrees)
    {
        // Aims at a point three units from the start of the aim, with angles counted from the
        // right towards the top: 0 gives (3, 0), 90 gives (0, 3) and 180 gives (-3, 0). A negative
        // angle such as -14 points slightly down.
        player.Until(() => LevelGameController.Instance!.player.IsReady);
        var (sin, cos) = MathF.SinCos(degrees * MathF.PI / 180);
        player.Press(new Vector3(LevelGameController.Instance!.player.AimStart + new Vector2(cos, sin) * 3, 0));
    }
}
