/*
 * Plays the crowd game in a test host and checks its rules: gates, formation, fights, sounds,
 * texts and walls. Nearly all tests call Start, which opens a level, then change the crowd
 * directly, let frames or seconds pass on the stage and look at the result. A level opened this
 * way holds one person and still waits, so a test adds the people it needs and calls LevelStart
 * itself where the crowd has to run.
 */
using BriskCrowdAges.Script.GameCore.Actor;
using BriskCrowdAges.Script.GameCore.Collision.Runner;
using BriskCrowdAges.Script.GameCore.Level;
using BriskCrowdAges.Script.Manager.SoundManager;
using BriskCrowdAges.Script.Other;
using BriskCrowdAges.Script.UI;
using Client.Games;
using Engine.Lua;
using Zuz.Script;
using Leader = BriskCrowdAges.Script.Player.Player;

namespace Tests.Games;

/// <summary>
/// xUnit does not run tests of one collection side by side. These need that, since they share the
/// static RunLevel.Instance.
/// </summary>
[Collection("client")]
public class CrowdTests
{
    private static GamePage Page => GamePage.Games.First(page => page.Name == "crowd");

    /// <summary>
    /// Counted from 1 to the number on the page, so a new level is played without a change here.
    /// </summary>
    public static TheoryData<int> Tracks => [.. Enumerable.Range(1, Page.Levels)];

    private static Leader Crowd => RunLevel.Instance!.MainPlayer!;

    /// <summary>The players of the page read the gates as a person does; one takes the better, the other the worse.</summary>
    [Theory, MemberData(nameof(Tracks))]
    public void GoodGatesWinAndBadOnesLose(int level) => Page.LetAllPlay(level);

    /// <summary>
    /// With the one who is there from the start they are eight: one in the middle, six at distance
    /// 1 in steps of 60 degrees, and the eighth at distance 2 straight ahead.
    /// </summary>
    [Fact]
    public void TheFirstRingHasSixPlacesAndTheNextBeginsStraightAhead()
    {
        using var host = Start();
        Crowd.AddPeople(7);
        Vector3[] wanted = [default, .. Enumerable.Range(0, 6).Select(i => Vector3.Transform(Vector3.UnitZ, Rotation.FromEuler(0, i * 60, 0))), new(0, 0, 2)];
        Assert.All(wanted.Zip(Crowd.BeLedActors), pair => Assert.True(Vector3.Distance(pair.First, pair.Second.Transform.LocalPosition) < 0.001f));
    }

    /// <summary>
    /// Each case starts with 6 people aged 100. Times 1 still doubles them to 12, and 6 divided by
    /// 4 leaves 2. Days, weeks and months are turned into years: 104 weeks take away 2.
    /// </summary>
    [Theory]
    [InlineData(DoorType.AddPeople, 5, 11, 100)]
    [InlineData(DoorType.SubPeople, 2, 4, 100)]
    [InlineData(DoorType.MultiplyPeoPle, 3, 18, 100)]
    [InlineData(DoorType.MultiplyPeoPle, 1, 12, 100)]
    [InlineData(DoorType.DividePeoPle, 4, 2, 100)]
    [InlineData(DoorType.AddDay, 365, 6, 101)]
    [InlineData(DoorType.SubWeek, 104, 6, 98)]
    [InlineData(DoorType.SubMonth, 12, 6, 99)]
    [InlineData(DoorType.MultiplyYear, 2, 6, 200)]
    [InlineData(DoorType.DivideYear, 4, 6, 25)]
    public void AGateChangesNumberAndAge(DoorType kind, int number, int people, float years)
    {
        using var host = Start();
        Crowd.AddPeople(5);
        Crowd.Years = 100;
        var gates = host.Game.World!.FindAll<CollisionDoor>();
        var gate = gates[0];
        var friend = gates[0].FriendDoor!;
        gate.Init(kind, number);
        // It reads its number when it first comes to life.
        var fresh = host.Game.World.Instantiate(gate.Object);
        host.Stage.Frames();
        // Called by hand, so the crowd need not run up to the gate. Only the copy is entered, yet
        // its partner must close too.
        using (host.Game.World.Use()) ((ITriggerHooks)fresh.Get<CollisionDoor>()!).OnTriggerEnter(Crowd.Get<Collider>()!);
        // Rounded, so that small float errors from turning days or weeks into years do not count.
        Assert.Equal((people, years), (Crowd.BeLedActors.Count, MathF.Round(Crowd.Years, 3)));
        Assert.False(friend.bActive);
    }

    /// <summary>
    /// The pair is row and place aside. Places alternate around the middle, the negative side
    /// first, so a row of twelve ends at -6 without a 6, and the thirteenth person opens row 1 at
    /// 0.
    /// </summary>
    [Fact]
    public void ACrowdLinesUpInRowsOfTwelveFromTheMiddle()
    {
        int[] first = [0, -1, 1, -2, 2, -3, 3, -4, 4, -5, 5, -6];
        Assert.Equal([.. first.Select(aside => (0, aside)), (1, 0)], Enumerable.Range(0, 13).Select(EndTrigger.PlaceOf));
    }

    /// <summary>
    /// The negative age kills all four, and the last to be removed reports the failure. Finish must
    /// be heard just once, not once for each death.
    /// </summary>
    [Fact]
    public void YoungerThanNothingIsALoss()
    {
        using var host = Start();
        Crowd.AddPeople(3);
        using (host.Game.World!.Use()) Crowd.Years = -1;
        host.Stage.Frames(3);
        Assert.Equal(["Finish False 0"], host.Heard);
    }

    [Fact]
    public void MembersAndEnemiesFallInPairs()
    {
        using var host = Start();
        Crowd.AddPeople(4);
        var enemy = host.Game.World!.FindAll<ActorBase>().First(actor => actor.ActorType == ActorType.EnemyActor);
        // Put right onto one of the five, so that they meet at once: the enemy dies and takes one
        // person along.
        enemy.Transform.Position = Crowd.BeLedActors[2].Transform.Position;
        host.Stage.Frames(2);
        Assert.Equal((false, 4), (enemy.bLive, Crowd.BeLedActors.Count));
        // The fallen enemy stays in the world for a while and is gone only after about three
        // seconds.
        Assert.False(enemy.IsDestroyed);
        host.Stage.Seconds(3.1f);
        Assert.True(enemy.IsDestroyed);
    }

    [Fact]
    public void TheFortOpensAsSoonAsTheLastEnemyHasFallen()
    {
        using var host = Start();
        var level = RunLevel.Instance!;
        Crowd.AddPeople(4);
        using (host.Game.World!.Use())
        {
            level.LevelStart();
            foreach (var enemy in host.Game.World.FindAll<ActorBase>().Where(actor => actor.ActorType == ActorType.EnemyActor)) enemy.Dead();
        }

        // The victory is not declared within the last Dead call but some time later, here within
        // 1.5 seconds.
        Assert.Null(level.Fight);
        host.Stage.Seconds(1.5f);
        Assert.Equal(FightState.Won, level.Fight);
        // Won is only a stage of the fight; the level has not reported its finish yet.
        Assert.Empty(host.Heard);
    }

    [Fact]
    public void AShotIsHeardAgainWhenTheNextOneIsDue()
    {
        using var host = Start();
        using var _ = host.Game.World!.Use();
        var shooter = Crowd.BeLedActors[0].AvatarActor!;
        // The time between two shots. The sound's entry must still be false at 0.9 of it and true
        // at 1.1.
        var pause = shooter.Animator.StateLength / 1.5f;
        shooter.FireBullet();
        host.Stage.Seconds(0.9f * pause);
        var sound = Assert.Single(SoundManager.Instance.EffectDic);
        Assert.False(sound.Value);
        host.Stage.Seconds(0.2f * pause);
        Assert.True(SoundManager.Instance.EffectDic[sound.Key]);
    }

    /// <summary>Shots of those who have fallen may still be in the air.</summary>
    [Fact]
    public void NobodyFallsAnyMoreOnceTheFortIsOpen()
    {
        using var host = Start();
        var level = RunLevel.Instance!;
        using var _ = host.Game.World!.Use();
        // Taken down to a single person, so that one hit would lose the level. SubPeople(1)
        // dismisses without a death as long as more than one is left.
        level.LevelStart();
        while (Crowd.BeLedActors.Count > 1) Crowd.SubPeople(1);
        var enemies = host.Game.World.FindAll<ActorBase>().Where(actor => actor.ActorType == ActorType.EnemyActor).ToArray();
        var gun = enemies.First(enemy => enemy.AvatarActor!.AvatarStruct.Bullet != null);
        // Twelve units ahead and turned to face the crowd, the gun fires and then falls with all
        // the others, so its bullet is still flying when the fight is won.
        gun.Transform.Position = Crowd.BeLedActors[0].Transform.Position + new Vector3(0, 0, 12);
        gun.Transform.Rotation = Rotation.FromEuler(0, 180, 0);
        gun.AvatarActor!.FireBullet();
        foreach (var enemy in enemies) enemy.Dead();
        host.Stage.Seconds(1.5f);
        Assert.Equal((1, FightState.Won), (Crowd.BeLedActors.Count, level.Fight));
    }

    [Fact]
    public void OverTheCrowdStandsHowManyTheyAreAndHowOld()
    {
        using var host = Start();
        using (host.Game.World!.Use())
        {
            // Must come before the age is set, because LevelStart puts the years back to
            // StartYears.
            host.Game.World.Find<UIStart>()!.StartGame();
            Crowd.AddPeople(5);
            Crowd.Years = 2.9f;
        }

        // The bar writes its texts only in its late update, so frames have to pass first.
        host.Stage.Frames(2);
        var bar = host.Game.World.Find<UIHeadBar>()!;
        Assert.Equal(("6", "2"), (bar.PeopleText.Content, bar.YearsText.Content));
    }

    [Fact]
    public void AScriptHearsHowOldTheyAre()
    {
        using var host = Start();
        using var use = host.Game.World!.Use();
        using var lua = new LuaRuntime(LuaEnvironment.Types);
        // The listener has to be there before the age changes. It stores the value in a Lua
        // global, where Get can read it afterwards.
        lua.Run("BriskCrowdAges.Script.Manager.EventManager.EventManager.AddEvent('YearsChanged', function(years) age = years end)", "listener");
        Crowd.Years = 20;
        Assert.Equal(20, lua.Get<float>("age"));
    }

    /// <summary>For scripts; each text is used again.</summary>
    [Fact]
    public void ATextStandsOverWhoeverWasHitForASecond()
    {
        using var host = Start();
        using var use = host.Game.World!.Use();
        var texts = host.Game.World.Create<Canvas>("Texts").Object.Add<UIInscription>();
        // The template needs a Text component, because SpawnDamageText writes into that of the
        // copy.
        texts.Text = new("Text", typeof(Text));
        var actor = host.Game.World.FindAll<ActorBase>().First().Transform;
        // The second hit comes after the first text has gone, so it must take the same one again;
        // Assert.Single fails if another was made.
        for (var hit = 0; hit < 2; hit++)
        {
            texts.SpawnDamageText(actor);
            host.Stage.Frames(2);
            Assert.True(Assert.Single(texts.Texts).Text.IsActive);
            var place = RunLevel.Instance!.mainCamera.WorldToScreen(actor.Position).AsVector2() + new Vector2(0, 100);
            Assert.InRange(Vector2.Distance(place, texts.Texts[0].Text.Transform.Position.AsVector2()), 0, 5);
            host.Stage.Seconds(1.1f);
            Assert.False(texts.Texts[0].Text.IsActive);
        }
    }

    /// <summary>A flood of three hundred stays apart and together, on the run and from side to side.</summary>
    [Fact]
    public void ThreeHundredKeepTogetherWithoutStandingInEachOther()
    {
        using var host = Start();
        // With the first one they are 300, whose Reach is about 8.1; the limit of 10 below leaves
        // some room for those pushed outwards.
        Crowd.AddPeople(299);
        using (host.Game.World!.Use()) RunLevel.Instance!.LevelStart();
        host.Stage.Seconds(1.5f);
        var places = Crowd.BeLedActors.ConvertAll(member => member.Transform.LocalPosition);
        Assert.All(places, place => Assert.True(place.Length() < 10, $"{place}"));
        // Counts everyone who has somebody else nearer than 0.5, so a close pair counts as two.
        // Fewer than 15 of the 300 may stand like that.
        var crowded = places.Where((place, i) => places.Where((other, k) => k != i && Vector3.Distance(place, other) < 0.5f).Any()).Count();
        Assert.True(crowded < 15, $"{crowded} stand in each other.");
    }

    [Fact]
    public void ACrowdStaysOnItsSideOfAWall()
    {
        using var host = Start(5);
        using (host.Game.World!.Use())
        {
            RunLevel.Instance!.LevelStart();
            Crowd.AddPeople(20);
            // Set down by hand before the wall, on the negative side, so that the drag towards
            // larger X presses the crowd against it.
            Crowd.Track.Position = new(0, 0, 20);
            Crowd.Transform.LocalPosition = new(-2.5f, 0, 0);
        }

        host.Stage.Seconds(1);
        new GamePlayer(host.Stage, host.Game).Drag(0.4f, new(60, 300), new(680, 300));
        // Measured on the track and not from the middle of the crowd, because the middle itself
        // moves with the finger.
        Assert.All(Crowd.BeLedActors.Select(member => Crowd.Track.ToLocal(member.Transform.Position).X), x => Assert.True(x < 0, $"{x}"));
        host.Stage.Seconds(1);
        // The same drag a second later, past the wall, must carry the crowd across; this shows
        // that the wall held it before, not a drag too short.
        new GamePlayer(host.Stage, host.Game).Drag(0.4f, new(60, 300), new(680, 300));
        Assert.True(Crowd.Transform.LocalPosition.X > 0, "Behind the wall nobody is free.");
    }

    /// <summary>
    /// The caller disposes of the host. The three frames let the level come to life, so that Crowd
    /// can be used as soon as this returns.
    /// </summary>
    private static TestHost Start(int level = 1)
    {
        var host = new TestHost(BriskCrowdAgesEnter.Instance);
        host.Open(level);
        host.Deliver();
        host.Stage.Frames(3);
        return host;
    }
}
