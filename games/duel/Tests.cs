/*
 * Plays the duel game through a TestHost and checks what a player would see. The private Open
 * starts a level, lets it settle and skips to the wanted bout; the tests then tap, let game time
 * pass and read the fields of the bout it returned. Three tests do without Open: the one about
 * language, the one about an unknown level and the one about the camera, which builds a bare
 * Stage. Results for the whole level arrive as texts in host.Heard, while a single bout is judged
 * by gameEnd and the figures' own states. The limits in seconds and the places aimed at depend on
 * how the levels are laid out.
 */
using Client.Games;
using DiviveZeri.JaroPlatformDuel;
using DiviveZeri.JaroPlatformDuel.QuibG;
using Kit;
using Quib;

namespace Tests.Games;

/// <summary>
/// xUnit runs classes of the same collection one after another, so these tests do not overlap with
/// others that carry the name "client".
/// </summary>
[Collection("client")]
public class DuelTests
{
    /// <summary>A held finger fires a fast gun again and again, every other one once; a heavy one fires three bullets and kicks.</summary>
    [Theory]
    [InlineData(1, 1, false)]
    [InlineData(6, 1, true)]
    [InlineData(10, 3, false)]
    public void EachGunHasItsWay(int level, int bullets, bool goesOn)
    {
        using var host = new TestHost(PlatformDuelEnter.Instance);
        var (player, bout) = Open(host, level);
        // A point in the world, turned into a place on the screen, since Press and Drag here take
        // what a finger touches.
        var place = player.PointOf(new Vector3(0, 9, 12));
        var hero = bout.player!;
        // Taken before the press, because the shot itself moves the block. Its Z must shrink,
        // which is away from the target at Z = 12.
        var block = hero.cube!.Transform.Position;
        player.Press(place);
        Assert.Equal(bullets, Flying(bout));
        // Only level 10 may cost the hero his balance; for levels 1 and 6 the same line demands
        // that it stays at 0.7 or above.
        Assert.Equal(level == 10, hero.ragdollRig!.Balance < 0.7f);
        // The finger hardly moves, 4 units in 0.6 seconds, so this is a hold and not a new aim.
        player.Drag(0.6f, place, place + new Vector2(4, 0));
        // Twice the first volley parts the two kinds of gun: level 6 must show more than 2 bullets
        // after the hold, level 1 at most 2 and level 10 at most 6.
        Assert.Equal(goesOn, Flying(bout) > 2 * bullets);
        Assert.True(hero.cube.Transform.Position.Z < block.Z, "The block has not felt the shot.");

        static int Flying(JaroPlatformDuelQuibLevel bout) => bout.bulletPool!.Object.GetAllBelow<PlatformDuelBullet>().Length;
    }

    /// <summary>
    /// The second finger has its own number, 1. Lifting it must not end the hold of the first, so
    /// isPointerDown may only fall when the finger without a number goes up.
    /// </summary>
    [Fact]
    public void OneThumbHoldsWhileTheOtherTaps()
    {
        using var host = new TestHost(PlatformDuelEnter.Instance);
        var (player, bout) = Open(host, 6);
        var fingers = player.World.Input;
        fingers.PointerDown(new(300, 700));
        // Time passes after each change, so that the game sees every touch and release in a frame
        // of its own.
        player.Seconds(0.1f);
        fingers.PointerDown(new(400, 700), 1);
        player.Seconds(0.1f);
        fingers.PointerUp(new(400, 700), 1);
        player.Seconds(0.1f);
        Assert.True(bout.player!.isPointerDown);
        fingers.PointerUp(new(300, 700));
        player.Seconds(0.1f);
        Assert.False(bout.player.isPointerDown);
    }

    /// <summary>
    /// Two ways of leaving the bout are told apart here: hidden and shown again, which must leave
    /// the hero able to shoot, and destroyed, which must not keep the bout open.
    /// </summary>
    [Fact]
    public void WhoAloneWasHiddenForAMomentShootsAgainAndNobodyWaitsForWhoIsGone()
    {
        using var host = new TestHost(PlatformDuelEnter.Instance);
        var (player, bout) = Open(host, 1);
        foreach (var isShown in new[] { false, true })
        {
            bout.player!.Object.SetActive(isShown);
            player.Seconds(0.1f);
        }

        player.Press(new Vector3(0, 9, 12));
        Assert.Single(bout.bulletPool!.Object.GetAllBelow<PlatformDuelBullet>());
        // Destroyed without Push or Dead, so no enemy dies in the usual way. The bout still has to
        // end within a second.
        foreach (var enemy in bout.enemys) enemy.Object.Destroy();
        player.Until(() => bout.gameEnd, 1, "the end of the bout");
    }

    /// <summary>
    /// The label is looked up once, before the change. The second check therefore shows that text
    /// already on the screen is rewritten, not just text made later.
    /// </summary>
    [Fact]
    public void WhatItSaysFollowsTheLanguage()
    {
        using var host = new TestHost(PlatformDuelEnter.Instance);
        host.Play();
        using var use = host.Game.World!.Use();
        var texts = QuibGame.GetMgr<QuibLocalizeMgr>()!;
        var label = host.Game.World.Find<PlatformDuelLevelUI>()!.textTutorial!;
        Assert.Equal("Tap on your opponent", label.Content);
        texts.ChangeLanguage("zh");
        Assert.Equal("点击你的对手", label.Content);
    }

    /// <summary>The second bullet opens the way, not the first; the third one hits.</summary>
    [Fact]
    public void BricksTakeTwoBullets()
    {
        using var host = new TestHost(PlatformDuelEnter.Instance);
        var (player, bout) = Open(host, 3);
        var wall = player.Find<PlatformDuelCubeBrick>();
        var foe = bout.enemys[0];
        // Runs twice with the expected isBreak: after the first bullet the wall must be (true,
        // false), after the second (true, true). The foe stands both times, so neither bullet
        // reached him.
        foreach (var isBroken in new[] { false, true })
        {
            player.Press(wall.Transform.ToWorld(new(0, 1.2f, 0)));
            // Gives the bullet time to arrive before the wall is read.
            player.Seconds(0.7f);
            Assert.Equal((true, isBroken), (wall.isPreBreak, wall.isBreak));
            Assert.Equal(FigureState.Standing, foe.ragdollRig!.State);
        }

        player.Press(foe.Chest);
        player.Until(() => foe.isDead, 5, "the splash");
    }

    /// <summary>However far a barrel reaches: whoever hides behind bricks must shoot them away himself.</summary>
    [Fact]
    public void BricksStopTheirOwnersBullets()
    {
        using var host = new TestHost(PlatformDuelEnter.Instance);
        var (player, bout) = Open(host, 10);
        // Leaves enemies[0] as the one whose shot is awaited below.
        Drop(bout.enemys[1]);
        player.Until(() => bout.enemys[0].Get<PlatformDuelAI>()!.isStart, 15, "his first shot");
        // isStart tells of the shot and not of the hit, so the bullet gets a second to fly before
        // the walls are checked.
        player.Seconds(1);
        // Any wall will do, since the test does not foretell which brick the bullet meets. One
        // damaged brick and a player still standing show that it was stopped.
        Assert.True(player.World.FindAll<PlatformDuelCubeBrick>().Any(wall => wall.isPreBreak), "The bullet went through the wall.");
        Assert.Equal(FigureState.Standing, bout.player!.ragdollRig!.State);
    }

    /// <summary>Only the last bout wins the level, and who has won may fall in afterwards.</summary>
    [Fact]
    public void EachBoutIsDecidedOnce()
    {
        using var host = new TestHost(PlatformDuelEnter.Instance);
        var (player, first) = Open(host, 2);
        var strip = player.Find<PlatformDuelLevelUI>().listCurItem;
        // One mark for each bout: the first is lit now, and after the change of bout the second
        // must be lit instead.
        Assert.Equal([true, false], strip.Select(item => item.red!.IsSelfActive));
        Drop(first.enemys[0]);
        Drop(first.enemys[1]);
        player.Until(() => first.gameEnd, 3, "the end of the bout");
        // The winner falls after the decision. If that counted, a loss would be heard or the next
        // bout would not come.
        Drop(first.player!);
        player.Until(() => player.Find<QuibLevelMgr>().curLevel != first, 5, "the next bout");
        player.Seconds(0.5f);
        // Winning the first of two bouts must not report anything to the host yet.
        Assert.Empty(host.Heard);
        Assert.Equal([false, true], strip.Select(item => item.red!.IsSelfActive));

        var second = player.Find<QuibLevelMgr>().curLevel!;
        // The fall of the first bout must not be carried over into the second.
        Assert.False(second.player!.isDead);
        Drop(second.enemys[0]);
        player.Seconds(1);
        // One enemy is still left, so a single fall may not end the bout.
        Assert.False(second.gameEnd);
        Drop(second.player);
        player.Until(() => host.Heard.Count > 0, 5, "the end");
        Assert.StartsWith("Finish False", host.Heard[0]);
        // The clock has to run at normal speed again once the level is over, whatever the bouts
        // did to it.
        Assert.Equal(1, player.World.Clock.Scale);
    }

    /// <summary>
    /// The win and the surrender happen in the same block with no frame between them. The bout is
    /// already won when ForceLose comes, and three seconds later curLevel must still be the same
    /// object.
    /// </summary>
    [Fact]
    public void WhoGivesUpAfterAWonBoutSeesNoFurtherOne()
    {
        using var host = new TestHost(PlatformDuelEnter.Instance);
        var (player, bout) = Open(host, 2);
        using (player.World.Use())
        {
            foreach (var enemy in bout.enemys) enemy.Dead();
            player.Find<QuibGame>().ForceLose();
        }

        player.Seconds(3);
        Assert.Same(bout, player.Find<QuibLevelMgr>().curLevel);
    }

    /// <summary>
    /// Hits the same guard twice: a tap from the front, which the shield must stop, and a bullet
    /// set loose behind him, which must bring him down.
    /// </summary>
    [Fact]
    public void AShieldOnlyCoversWhatIsAhead()
    {
        using var host = new TestHost(PlatformDuelEnter.Instance);
        var (player, bout) = Open(host, 4, 2);
        var guard = bout.enemys.Find(enemy => enemy.Get<PlatformDuelAI>()!.isShield)!;
        player.Press(guard.Chest);
        player.Seconds(1);
        Assert.Equal(FigureState.Standing, guard.ragdollRig!.State);

        var gun = bout.player!.weapon!.Get<PlatformDuelWeaponGun>()!;
        using (player.World.Use())
            gun.ShootBullet(bout.bulletPool!.GetObj(guard.Chest + new Vector3(-1.5f, 0, 1), Quaternion.Identity), Vector3.Normalize(new(1.5f, 0, -1)));
        // The bullet started 1.5 to the side of his chest and 1 beyond it, and its direction is
        // that offset reversed, so it flies straight at him from a distance of about 1.8.
        player.Until(() => guard.isDead, 5, "the splash");
    }

    /// <summary>
    /// The tap is tried twice: with no ball around it must create no bullet, and with one in reach
    /// it must turn that ball round.
    /// </summary>
    [Fact]
    public void ABatFiresNothingButGivesBulletsBack()
    {
        using var host = new TestHost(PlatformDuelEnter.Instance);
        var (player, bout) = Open(host, 5);
        var balls = bout.bulletPool!.Object;
        var foe = bout.enemys[0];
        player.Press(foe.Chest);
        Assert.Empty(balls.GetAllBelow<PlatformDuelBullet>());
        PlatformDuelBullet? Near() =>
            balls.GetAllBelow<PlatformDuelBullet>().FirstOrDefault(ball => Vector3.Distance(ball.Transform.Position, bout.player!.Chest) < 2.9f);
        // Near is asked anew on each poll and gives null while no ball is closer than 2.9 to the
        // hero's chest.
        player.Until(() => Near() != null, 20, "a ball");
        // No time passes between the poll and this call, so it finds a ball again. It is kept
        // because the ball soon flies out of reach.
        var near = Near()!;
        player.Press(foe.Chest);
        player.Seconds(0.1f);
        // The ball must change both owner and direction: it now counts as the hero's and flies
        // towards greater Z, where the foe is.
        Assert.True(near.player == bout.player && near.Velocity.Z > 0);
        player.Until(() => foe.isDead, 5, "the splash");
    }

    /// <summary>
    /// Only the first barrel is shot; the others have three seconds to follow through the chain.
    /// </summary>
    [Fact]
    public void OneBarrelLightsTheNextAndEachBurstsOnce()
    {
        using var host = new TestHost(PlatformDuelEnter.Instance);
        var (player, bout) = Open(host, 9, 2);
        var kegs = bout.Object.GetAllBelow<PlatformDuelCubeBomb>();
        player.Press(kegs[0].Transform.ToWorld(new(0, 0.6f, 0)));
        player.Until(() => kegs.All(keg => keg.isBreak), 3, "the whole chain");
        // Asks only for the deaths of those with shields. An enemy without one passes this check
        // dead or alive.
        player.Until(() => bout.enemys.TrueForAll(enemy => enemy.isDead || !enemy.Get<PlatformDuelAI>()!.isShield), 5, "the splashes");
    }

    /// <summary>Things float and are left alone; the shark wants people.</summary>
    [Fact]
    public void OnlyPeopleCallTheShark()
    {
        using var host = new TestHost(PlatformDuelEnter.Instance);
        var (player, bout) = Open(host, 4);
        var shark = player.Find<PlatformDuelPatrol>();
        var keg = player.Find<PlatformDuelCubeBomb>().IntactCube!;
        // Put above the water, so that it drops in by itself.
        keg.Transform.Position = new(0, 1, 2);
        player.Seconds(2.5f);
        // Neither sunk nor still in the air: after 2.5 seconds it must lie between -1 and 0.
        Assert.InRange(keg.Transform.Position.Y, -1, 0);
        Assert.True(shark.isPatrol);
        // Sideways like Drop, but to the other side.
        bout.enemys[0].Push(new(-260, 40, 0));
        player.Until(() => bout.enemys[0].isDead, 5, "the splash");
        // Read right after the splash, while the shark is on its way; later it must go back to its
        // patrol.
        Assert.True(shark.isMoveToPlayer);
        player.Until(() => shark.isPatrol, 20, "the end of the meal");
    }

    /// <summary>A level that the table does not know must not keep the host waiting.</summary>
    [Fact]
    public void AnUnknownLevelIsLost()
    {
        using var host = new TestHost(PlatformDuelEnter.Instance);
        host.Open(99);
        host.Deliver();
        host.Stage.Until(() => host.Heard.Count > 0, 5, "the end");
        Assert.StartsWith("Finish False", host.Heard[0]);
    }

    /// <summary>Who leaves the picture is found again; who is in it moves nothing.</summary>
    [Fact]
    public void TheCameraKeepsAllInThePicture()
    {
        using var stage = new Stage();
        var world = stage.World;
        var hero = stage.World.Create("Hero").Transform;
        var other = stage.World.Create("Other").Transform;
        var eye = world.Create<Camera>("Eye");
        eye.FieldOfView = 40;
        eye.Transform.Position = new(0, 0, -10);
        other.Position = new(1, 0, 4);
        var frame = eye.Object.Add<UnitCameraAdjust>();
        frame.xRange = new(-2, 2);
        frame.yRange = new(-1, 1);
        frame.zRange = new(-12, -8);
        frame.SetTarget([hero, other], hero);
        stage.Seconds(4);
        // Both are in view from the start, so after four seconds position and angle must be
        // exactly as they were set.
        Assert.Equal((true, 40, new Vector3(0, 0, -10)), (frame.isInit, eye.FieldOfView, eye.Transform.Position));

        other.Position = new(6, 0, 4);
        stage.Seconds(4);
        Assert.Equal(UnitCameraAdjust.InsideResult.In, frame.Inside(other.Position, 0.5f));
        // At a depth of 14 an angle of 40 shows about 5.1 to each side along the axis it is
        // measured on, so 6 lies outside and the angle has to grow.
        Assert.InRange(eye.FieldOfView, 50, 120);
        hero.Position = new(30, 0, 0);
        stage.Seconds(3);
        // The hero is at 30 but xRange ends at 2. The camera must come close to that limit and not
        // pass it.
        Assert.InRange(eye.Transform.Position.X, 1.8f, 2);

        // Without isInit the camera must hold still, even though the hero jumps from 30 back to 0.
        frame.isInit = false;
        var view = eye.FieldOfView;
        var place = eye.Transform.Position;
        hero.Position = default;
        stage.Seconds(1);
        Assert.Equal((view, place), (eye.FieldOfView, eye.Transform.Position));
    }

    /// <summary>
    /// The player never touches the screen, so each level from 1 to 10 must end in a loss by the
    /// enemies' shots alone.
    /// </summary>
    [Fact]
    public void WhoOnlyWaitsIsShotOffInEveryLevel()
    {
        for (var level = 1; level <= 10; level++)
        {
            // Declared inside the loop, so each host is disposed before the next level begins.
            using var host = new TestHost(PlatformDuelEnter.Instance);
            var (player, _) = Open(host, level);
            player.Until(() => host.Heard.Count > 0, 60, $"the end of level {level}");
            Assert.StartsWith("Finish False", host.Heard[0]);
        }
    }

    /// <summary>When all who shoot are gone, those with shields must do it.</summary>
    [Theory, InlineData(6), InlineData(9)]
    public void NobodyHidesBehindAShieldForEver(int level)
    {
        using var host = new TestHost(PlatformDuelEnter.Instance);
        var (player, bout) = Open(host, level, 2);
        // Find takes the first enemy without a shield, so the second bout of levels 6 and 9 must
        // have one.
        Drop(bout.enemys.Find(enemy => !enemy.Get<PlatformDuelAI>()!.isShield)!);
        player.Until(() => host.Heard.Count > 0, 90, "the end");
        Assert.StartsWith("Finish False", host.Heard[0]);
    }

    /// <summary>
    /// Mostly sideways with a little lift, enough to throw a figure off its block. The tests then
    /// wait for the fall, as it takes time.
    /// </summary>
    private static void Drop(PlatformDuelPlayer duellist) => duellist.Push(new(260, 40, 0));

    /// <summary>
    /// Bouts count from 1. With bout = 1 the loop does not run; with 2 it calls SetCurLevel once,
    /// which brings the next bout without playing the first.
    /// </summary>
    private static (GamePlayer Player, JaroPlatformDuelQuibLevel Bout) Open(TestHost host, int level, int bout = 1)
    {
        host.Open(level);
        host.Deliver();
        // Lets the level get built and settle before anything is looked up in it.
        host.Stage.Frames(40);
        var player = new GamePlayer(host.Stage, PlatformDuelEnter.Instance);
        var levels = player.Find<QuibLevelMgr>();
        for (var i = 1; i < bout; i++)
        {
            using (player.World.Use()) levels.SetCurLevel();
            player.Seconds(1);
        }

        // Read after the loop, because curLevel is a different object for each bout.
        return (player, levels.curLevel!);
    }
}
