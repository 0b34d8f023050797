/*
 * Plays levels of the rocket game in a test host and checks shots, camps, endings and timers. A
 * test starts a level with host.Play, acts through the finger or by calling the level's own
 * objects, lets time pass and then reads Level or host.Heard, which keeps what was told in order.
 * Calls by hand such as JudgeFail and OnDie run inside World.Use. xUnit makes a new object of this
 * class for each case, so no host is shared.
 */
using Client.Games;
using RocketRound;
using RocketRound.Common;
using RocketRound.Entities;
using RocketRound.Manager;

namespace Tests.Games;

[Collection("client")]
public sealed class BazookaTests : IDisposable
{
    private readonly TestHost host = new(RocketRoundEnter.Instance);

    private static RocketRoundLevel Level => RocketRoundLevel.Instance!;

    public void Dispose() => host.Dispose();

    /// <summary>
    /// Power grows here with the distance from the second argument, 2: the heights 7 and -3 both
    /// lie 5 away and must give 0.75, while 0.5 away gives 0.35 and 20 away 1.25.
    /// </summary>
    [Theory]
    [InlineData(2.5f, 0.35f)]
    [InlineData(7, 0.75f)]
    [InlineData(22, 1.25f)]
    [InlineData(-3, 0.75f)]
    public void TheHeightOfTheFingerIsThePower(float height, float power) => Assert.Equal(power, Player.PowerAt(height, 2), 0.001f);

    /// <summary>One aims by the dots, so the rocket has to follow them.</summary>
    [Fact]
    public void TheRocketFliesAlongTheDots()
    {
        var player = host.Play(2);
        Shoot(player, new(4, 9));
        var rocket = player.Find<Bullet>().Transform;
        for (var i = 0; i < 25; i++)
        {
            player.Seconds(0.04f);
            Assert.Equal(Level.player.GetPathY(rocket.Position.X), rocket.Position.Y, 0.2f);
        }
    }

    /// <summary>
    /// The bandits go by Destroy and not by OnDie, and the count must reach 0 all the same. Win
    /// comes only after WinTime, 2 seconds, hence the limit of 5.
    /// </summary>
    [Fact]
    public void BanditsWhomAScriptTakesAwayAreBeaten()
    {
        var player = host.Play();
        foreach (var bandit in player.World.FindAll<Enemy>()) bandit.Object.Destroy();
        player.Until(() => host.Heard.Count > 0, 5);
        Assert.StartsWith("Finish True", host.Heard[0]);
    }

    /// <summary>Whoever has found a good shot must be able to rely on it.</summary>
    [Fact]
    public void NothingDependsOnChance()
    {
        Assert.Equal(After(1), After(2));

        string After(ulong seed)
        {
            var player = host.Play(10);
            player.World.Dice.State = seed;
            Shoot(player, new(1.25f, 11.2f));
            player.Seconds(4);
            Assert.InRange(Level.EnemyNum, 1, 7);
            return string.Join(' ', player.World.FindAll<Item>().Select(thing => thing.Transform.Position));
        }
    }

    /// <summary>Set free, everything stands as before; only what hangs comes down.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    [InlineData(5)]
    [InlineData(6)]
    [InlineData(9)]
    [InlineData(10)]
    [InlineData(7, true)]
    [InlineData(9, true)]
    public void NobodyFallsByHimself(int level, bool isFarther = false)
    {
        var player = host.Play(level);
        // Has to come before the count is taken: GoOn moves ItemRoot to the next camp and freezes
        // what is there, and only then does ClearFreeze set the right things free.
        if (isFarther) ClearCamp(player);
        var before = Level.EnemyNum;
        using (host.World.Use()) Level.ClearFreeze();
        player.Seconds(3);
        Assert.Equal((before, false), (Level.EnemyNum, Level.player.isDie));
        // Too little room between two things would lift him.
        Assert.All(player.World.FindAll<Enemy>(), enemy =>
            Assert.NotNull(player.World.Physics2D.Ray(enemy.Transform.Position - new Vector3(0, 0.05f, 0), -Vector3.UnitY, 0.3f, triggers: false)));
    }

    [Fact]
    public void ARopeThatIsCutLeavesItsFibres()
    {
        var rope = host.Play(7).Find<LifeToEnd>();
        var zone = rope.Transform.Parent!;
        rope.Object.SetActive(false);
        Assert.NotEmpty(zone.Object.GetAllBelow<Emitter>());
    }

    [Fact]
    public void AWeightThatFellIsOutOfTheWaySoon()
    {
        var player = host.Play(7);
        var zone = player.Find<LifeToEnd>().Transform.Parent!;
        Shoot(player, new(-1, 11));
        // The hit is made by hand, so time counts from here: the weight is still there after 1.8
        // seconds and gone after 2.2.
        using (player.World.Use()) ((ITriggerHooks)player.Find<Bullet>()).OnTriggerEnter(zone.Get<Collider2D>()!);
        player.Seconds(1.8f);
        Assert.True(zone[0].Object.IsActive);
        player.Seconds(0.4f);
        Assert.False(zone[0].Object.IsActive);
    }

    [Fact]
    public void ATapCostsNoRocket()
    {
        var player = host.Play();
        player.Press(new Vector2(400, 500));
        Assert.Equal((3, 0), (Level.BulletNum, host.Game.World!.FindAll<Bullet>().Count()));
        Shoot(player, new(1, 11));
        Assert.Equal(2, Level.BulletNum);
    }

    [Fact]
    public void WithoutRocketsItIsLostOnce()
    {
        var player = host.Play();
        for (var i = 0; i < 3; i++)
        {
            Assert.Empty(host.Heard);
            Shoot(player, new(-4, 3));
            player.Seconds(0.5f);
        }

        player.Seconds(8);
        Assert.Equal(["Finish False 51"], host.Heard);
    }

    /// <summary>The last rocket gets the last bandit, and the shot is judged when she is already on her way.</summary>
    [Fact]
    public void WhoClearsACampGoesOnWithThreeRocketsAndWinsAtTheNextOne()
    {
        var player = host.Play(7);
        var start = Level.player.Transform.Position;
        using (host.World.Use())
        {
            // The verdict is due 1.8 seconds later. By then GoOn has put enemyRoot on the next
            // camp, so Judge finds that the camp it remembers is no longer the current one and
            // does not call Fail.
            Level.BulletNum = 0;
            Level.JudgeFail(1800);
        }

        ClearCamp(player);
        player.Seconds(3);
        Assert.Empty(host.Heard);
        Assert.Equal((3, 2), (Level.BulletNum, Level.EnemyNum));
        Assert.Equal(start.Y, Level.player.Transform.Position.Y, 0.1f);
        Assert.InRange(player.PointOf(Level.player.Transform).X, 50, 300);
        ClearCamp(player);
        player.Until(() => host.Heard.Count > 0);
        Assert.Equal(["Finish True 51"], host.Heard);
    }

    [Fact]
    public void WhoeverHitsHerselfLosesOnceAndCannotWinAnyMore()
    {
        var player = host.Play();
        using (host.World.Use())
        {
            // She dies first. The bandits then bring EnemyNum down to 0, but JudgeWin and Win turn
            // back while isDie is set, so only the loss is heard.
            Level.player.OnDie();
            foreach (var enemy in player.World.FindAll<Enemy>().ToArray()) enemy.OnDie();
        }

        player.Seconds(8);
        Assert.Equal((0, "Finish False 51"), (Level.EnemyNum, Assert.Single(host.Heard)));
    }

    [Fact]
    public void WhatFallsOnHerAfterTheLastBanditTakesNoWinAway()
    {
        var player = host.Play();
        using (host.World.Use())
            foreach (var enemy in player.World.FindAll<Enemy>().ToArray()) enemy.OnDie();
        var stone = player.World.Create<BoxCollider2D>("Stone");
        // Even with the clock slowed to 0.35, a fall of 4 at speed 15 takes less than 0.8 seconds,
        // so the stone arrives before the 2 seconds of WinTime are over.
        stone.Object.Add<Body2D>().Velocity = new(0, -15, 0);
        stone.Transform.Position = Level.player.Transform.Position + new Vector3(0, 4, 0);
        player.Seconds(5);
        Assert.Equal(["Finish True 51"], host.Heard);
    }

    [Fact]
    public void WhoeverIsHitAfterTheLastBanditLosesAsWell()
    {
        var player = host.Play();
        using (host.World.Use())
        {
            foreach (var enemy in player.World.FindAll<Enemy>().ToArray()) enemy.OnDie();
            // Comes within the wait before Win. When that timer is due, Win finds isDie set and
            // ends nothing, which leaves the loss.
            Level.player.OnDie();
        }

        player.Seconds(14);
        Assert.Equal(["Finish False 51"], host.Heard);
    }

    /// <summary>The first two hit the rock while the third is still in the air.</summary>
    [Fact]
    public void NothingIsLostWhileARocketFlies()
    {
        var player = host.Play(2);
        for (var i = 0; i < 2; i++) Shoot(player, new(4, 0.2f));
        Shoot(player, new(0.4f, 11));
        // The first two are shot low, so the highest rocket is the third. When it is gone nothing
        // may be lost yet; the verdict follows within 3 seconds.
        var last = player.World.FindAll<Bullet>().MaxBy(rocket => rocket.Transform.Position.Y)!;
        player.Until(() => last == null, 8);
        Assert.Empty(host.Heard);
        player.Seconds(3);
        Assert.Equal(["Finish False 51"], host.Heard);
    }

    [Fact]
    public void WhoDucksIsUpAgainWhenTheRocketHasBurst()
    {
        var player = host.Play(2);
        var bandit = player.Find<Enemy>();
        Bullet rocket;
        using (host.World.Use())
        {
            rocket = player.World.Instantiate(Level.player.bulletPrefab, bandit.Transform.Position + new Vector3(-1, 6, 0));
            rocket.Object.SetActive(true);
            rocket.Launch(new(0, -3));
        }

        player.Until(() => bandit.ani.Clip!.Name == "cower");
        using (host.World.Use()) rocket.HitDefault(default);
        player.Seconds(0.1f);
        Assert.Equal("idle", bandit.ani.Clip!.Name);
    }

    [Fact]
    public void NothingIsLostWhileABanditFalls()
    {
        var player = host.Play();
        player.World.Find<Enemy>()!.Transform.Translate(new(0, 5, 0));
        // The timer fires after 0.3 seconds, while he still falls, and Judge then waits as long as
        // a body is faster than 0.3, for 2 seconds at most. After 0.6 it is therefore too early
        // for a loss.
        using (player.World.Use()) Level.JudgeFail(300);
        player.Seconds(0.6f);
        Assert.Empty(host.Heard);
        player.Seconds(4);
        Assert.Equal(["Finish False 51"], host.Heard);
    }

    [Fact]
    public void TimersCountAndCanBeTakenBack()
    {
        var player = host.Play();
        var heard = new List<string>();
        var clock = Level.tiemSvc;
        // Due at 100, 200 and 300 milliseconds, then it leaves the list. The task for 200 is taken
        // back at 150, and 0 fits no task because numbers start at 1.
        clock.AddTimerTask(_ => heard.Add("often"), 0.1, RocketRound.Server.TimeUnit.Second, 3);
        var late = clock.AddTimerTask(_ => heard.Add("never"), 200);
        clock.AddTimerTask(_ => clock.DelTimerTask(late), 150);
        clock.DelTimerTask(0);
        player.Seconds(1);
        Assert.Equal(["often", "often", "often"], heard);
    }

    private void ClearCamp(GamePlayer player)
    {
        using (host.World.Use())
            foreach (var enemy in player.World.FindAll<Enemy>().ToArray()) enemy.OnDie();
        // CanCon goes false only at the end of a frame, so without this pause Until could find it
        // still true and return before the leap. With nobody left it stays false, which is why
        // EnemyNum is asked first.
        player.Seconds(0.3f);
        if (Level.EnemyNum > 0) player.Until(() => Level.CanCon);
    }

    /// <param name="aim">Where the finger lets go, seen from her feet.</param>
    private static void Shoot(GamePlayer player, Vector2 aim)
    {
        var from = Level.player.Transform.Position;
        // Both ends are places in the world turned into points of the screen; the finger starts 1
        // to the right of her feet and 2 above them.
        player.Drag(0.4f, player.PointOf(from + new Vector3(1, 2, 0)), player.PointOf(from + new Vector3(aim, 0)));
    }
}
