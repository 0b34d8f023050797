/*
 * Plays the boxing game through a test host and checks what a player would notice: drawn shapes,
 * blows, shields, traps, helps chosen before a fight and the messages the host hears. Most tests
 * go through Begin, which opens a level, delivers it and, if asked, switches to the battle; they
 * then put the fighters straight where a blow or a trap can reach them. Game time is moved on
 * through the host's stage, by frames, by seconds or until a condition holds, so whatever needs
 * time is checked after such a call.
 */
using RazoRadidEnter;

namespace Tests.Games;

/// <summary>
/// Tests in one xUnit collection do not run side by side, which matters here because the managers
/// are reached through static Instance properties.
/// </summary>
[Collection("client")]
public sealed class BoxerTests : IDisposable
{
    /// <summary>
    /// xUnit builds a new object for every test, so no test sees the levels, messages or clock of
    /// another one's host.
    /// </summary>
    private readonly TestHost host = new(RazoRadidEnter.RazoRadidEnter.Instance);

    /// <summary>
    /// Looked up again at each use. The ! checks nothing, so a test has to open a level before it
    /// relies on this.
    /// </summary>
    private World Game => host.Game.World!;

    public void Dispose() => host.Dispose();

    /// <summary>
    /// The start is a share of a full turn. Sine gives x and cosine gives y, so 0 begins at the top
    /// corner, 1/3 at another corner of the same triangle, and 0.5 puts a corner at the bottom,
    /// which makes it a TriangleDown.
    /// </summary>
    [Theory, InlineData("Circle", 40, 0.1f), InlineData("Circle", 40, 0.6f), InlineData("Triangle", 3, 0), InlineData("Triangle", 3, 1 / 3f),
        InlineData("TriangleDown", 3, 0.5f)]
    public void ShapesAreKnownHoweverTheyAreDrawn(string name, int corners, float start)
    {
        Begin(1, isFighting: false);
        var dice = new Dice(5);
        var recognizer = Game.Find<Recognizer>(inactive: true)!;
        // The same outline is drawn clockwise and then the other way round, as neither direction
        // may matter.
        foreach (var way in new[] { 1, -1 })
        {
            // One point more than there are corners closes the outline: a triangle gets 0, 1/3,
            // 2/3 and 1 of a turn, and the last falls on the first. Stretching x by 1.3 shows that
            // the proportions need not be exact.
            var outline = Enumerable.Range(0, corners + 1).Select(i => MathF.SinCos((start + way * i / (float)corners) * MathF.Tau))
                .Select(point => new Vector2(point.Sin * 1.3f, point.Cos));
            var drawn = Trembling([.. outline], dice);
            var best = recognizer.Recognize(drawn)!.Value;
            Assert.Equal(name, best.Template.Id);
            // 0.75 is the line between shape and punch; PunchesAreNoShapes holds the other side of
            // it, so the two limits must move together.
            Assert.InRange(best.Score, 0.75f, 1);
        }
    }

    [Fact]
    public void ItsHostHearsOnceThatItIsClosed()
    {
        host.Play();
        host.Game.Close();
        host.Game.Close();
        Assert.Equal(["Close"], host.Heard);
    }

    /// <summary>The room for fingers opens a frame after the level.</summary>
    [Fact]
    public void AFingerThatIsThereWithTheFirstPictureBeginsTheFight()
    {
        host.Open();
        host.Deliver();
        // The finger goes down after the delivery but before the stage has run at all, so the
        // press must be kept until the game can take it.
        host.World.Device.Worlds.PointerDown(new(350, 370));
        host.Stage.Seconds(0.5f);
        using (Game.Use()) Assert.Equal(BattleState.Game, BattleMgr.Instance.state);
    }

    [Fact]
    public void PunchesAreNoShapes()
    {
        Begin(1, isFighting: false);
        var recognizer = Game.Find<Recognizer>(inactive: true)!;
        // A flat dash, a slanting one, a zigzag and a stroke up and down again: quick movements
        // that must not set off a skill.
        Vector2[][] strokes = [[new(0, 0), new(1, 0.03f)], [new(0, 0), new(0.7f, 1)], [new(0, 0), new(1, 1), new(0, 0.4f), new(1, 0)],
            [new(0, 0), new(0, 1), new(0.1f, 0)]];
        // No match at all counts as a score of 0 and passes as well.
        foreach (var stroke in strokes) Assert.InRange(recognizer.Recognize(Trembling(stroke, new(3)))?.Score ?? 0, 0, 0.7499f);
    }

    [Fact]
    public void TheLastFallWinsOnceAndTheTimeGoesOnAsBefore()
    {
        Begin(3);
        using (Game.Use())
            foreach (var enemy in EnemyMgr.Instance.EnemyItemViewList)
            {
                // With no lives left the first blow is final. The second must change nothing, or
                // the victory would be reported twice.
                enemy.SetLives(0);
                enemy.BeAtk(1000);
                enemy.BeAtk(1000);
            }

        host.Stage.Seconds(1);
        // One second after the last fall the clock still runs slowly, at a twentieth to three
        // tenths of its usual pace.
        Assert.InRange(Game.Clock.Scale, 0.05f, 0.3f);
        // What comes late does not count.
        host.Stage.Seconds(1.5f);
        // A beaten player and an outright Fail both come after the victory, and the one Finish
        // message below shows that neither is reported.
        using (Game.Use()) PlayerMgr.Instance.ItemView!.BeAtk(1000);
        host.Game.Fail();
        host.Stage.Seconds(3);
        Assert.Equal(["Finish True True 0"], host.Heard);
        Assert.Equal(1, Game.Clock.Scale);
    }

    [Fact]
    public void ABlowIsStillSeenWhenSomebodyLeavesInTheMiddleOfIt()
    {
        Begin(1);
        using var _ = Game.Use();
        // Closing while the game is still in use stands for leaving halfway through a blow; the
        // particle asked for afterwards must still be made.
        host.Game.Close();
        Assert.NotNull(ParticleMgr.Instance.CreateParticle(ParticleType.Fx_cannon, default(Vector3)));
    }

    [Fact]
    public void AnOpponentWhoFallsOutIsBeaten()
    {
        Begin(4);
        var enemy = EnemyMgr.Instance.EnemyItemViewList[0];
        enemy.ItemGO.Transform.Position = new(9, 0, 0);
        // Nobody strikes him: being at x = 9 is enough to make him fall and be counted as dead.
        host.Stage.Until(() => EnemyMgr.Instance.DeathCount == 1, 5, "his fall");
    }

    [Fact]
    public void PunchesOverTheEdgeDrawNobodyAfterThem()
    {
        Begin(1);
        var hero = PlayerMgr.Instance.ItemView!;
        hero.ItemGO.Transform.Position = new(-3.5f, 0, 0);
        // Twenty punches to the left, eight seconds in all, from a place near the edge. If a punch
        // carried the body along without limit, he would end far beyond -4.4.
        for (var punch = 0; punch < 20; punch++)
        {
            using (Game.Use()) hero.MoveContinus(-1, 0);
            host.Stage.Seconds(0.4f);
        }

        Assert.InRange(hero.BodyTR.Position.X, -4.4f, -3);
    }

    [Fact]
    public void AShieldStopsBlowsFromTheFrontUntilItIsTornAway()
    {
        Begin(5);
        var enemy = EnemyMgr.Instance.EnemyItemViewList[0];
        var shield = enemy.ItemGO.GetBelow<ColliderProxy>()!;
        var player = PlayerMgr.Instance.ItemView!;
        // The player stands 1.6 in front of the enemy on the z axis and punches towards +z, so the
        // blows meet the shield. Y is set to 0 because the body's own height is not that of the
        // ground.
        player.ItemGO.Transform.Position = enemy.BodyTR.Position with { Y = 0 } - Vector3.UnitZ * 1.6f;
        for (var punch = 0; punch < 6; punch++)
        {
            using (Game.Use()) player.MoveToTarget(0, 1);
            host.Stage.Seconds(0.4f);
        }

        Assert.Equal(enemy.originBlood, enemy.m_blood);
        // Bearing 20 leaves the shield in the hand, and 150 more tears it off. What is torn off
        // lies under WeaponRoot as a piece of its own and counts as broken within the next second.
        shield.Bear(20);
        Assert.Equal(EnemyWeaponType.Shield, shield.curColliderSize!.EnemyWeaponType);
        shield.Bear(150);
        Assert.Null(shield.curColliderSize);
        var loose = Assert.Single(EnemyMgr.Instance.WeaponRoot.Object.GetAllBelow<ColliderSize>());
        Assert.False(loose.isBreak);
        host.Stage.Seconds(1);
        Assert.True(loose.isBreak);
    }

    /// <summary>
    /// The case without a shield is the counter-check: there the hero must lose health, which
    /// proves that the rival's blows do land from this distance.
    /// </summary>
    [Theory, InlineData(EnemyWeaponType.None), InlineData(EnemyWeaponType.Shield)]
    public void AShieldCoversThePlayerToo(EnemyWeaponType held)
    {
        Begin(1);
        var hero = PlayerMgr.Instance.ItemView!;
        var rival = EnemyMgr.Instance.EnemyItemViewList[0];
        using var _ = Game.Use();
        hero.ItemGO.Transform.Position = rival.BodyTR.Position with { Y = 0 } - Vector3.UnitZ * 1.4f;
        hero.SetWeapon(held);
        // Three frames of the key turn the hero's movement towards the rival; after that he just
        // stands for four seconds and takes what comes.
        Game.Input.KeyDown(Key.Up);
        host.Stage.Frames(3);
        Game.Input.KeyUp(Key.Up);
        host.Stage.Seconds(4);
        Assert.Equal(held == EnemyWeaponType.Shield, hero.m_blood == hero.originBlood);
    }

    [Fact]
    public void WhoeverGetsUpAgainIsFreshAndCannotBeStruckMeanwhile()
    {
        Begin(1);
        var enemy = EnemyMgr.Instance.EnemyItemViewList[0];
        // Two lives mean two returns: the blow uses one, the drop below the ground the other, and
        // the third defeat is the death that counts.
        enemy.SetLives(2);
        using (Game.Use()) enemy.BeAtk(1000);
        Assert.True(enemy.IsDazed);
        // Struck while dazed. Were this to cost a life, the drop further down would be his end and
        // he would not return a second time.
        using (Game.Use()) enemy.BeAtk(1000);
        host.Stage.Until(() => !enemy.IsDazed, 6, "his return");
        Assert.Equal(1, enemy.BloodShare);
        // He drops in again from above, too.
        enemy.ItemGO.Transform.Position = new(0, -4, 0);
        host.Stage.Until(() => enemy.IsDazed, 1, "his fall");
        host.Stage.Until(() => !enemy.IsDazed, 6, "his second return");
        Assert.Equal(0, EnemyMgr.Instance.DeathCount);
        using (Game.Use()) enemy.BeAtk(1000);
        Assert.Equal(1, EnemyMgr.Instance.DeathCount);
    }

    [Fact]
    public void BigNumbersAddUp()
    {
        // No level is opened here, so the host's own world is put to use instead of the game's.
        using var use = host.World.Use();
        var small = new BigNumber(500);
        var large = new BigNumber(0).SetNumber(2000, 1);
        // One unit step is a factor of 1000: 500 is 0.5 of the next unit, and 2000 + 0.5 = 2000.5.
        // Both orders are tried because the smaller number has to be converted whichever side it
        // is on.
        Assert.Equal((2000.5, 1), ((small + large).Number, (small + large).Units));
        Assert.Equal((2000.5, 1), ((large + small).Number, (large + small).Units));
        Assert.Equal((1234.567, 1), (new BigNumber(1234567).Number, new BigNumber(1234567).Units));
        // A difference below zero ends at 0: 5 - 7 gives 0, not -2.
        Assert.Equal(0, (new BigNumber(5) - new BigNumber(7)).Number);
        Assert.Equal(1999.5, (large - small).Number);
        Assert.Equal(1000, new BigNumber(1e6).Sqrt().Number, 6);
        Assert.True(large > small && !(small > large) && !(small > new BigNumber(500)));
        var saved = new BigNumber("TEST", 0);
        // Add on a number with a key also stores it, so a second one with that key reads the sum
        // and not its default. A stored text that is no number falls back to the default, here 7.
        saved.Add(large);
        Assert.True(new BigNumber("TEST", 0).ExactEquals(large));
        host.World.Device.Preferences.Set(BigNumber.NUMBER_KEY + "TEST", "rubbish");
        Assert.Equal(7, new BigNumber("TEST", 7).Number);
    }

    [Fact]
    public void KeysLeadHimToo()
    {
        Begin(2);
        var hero = PlayerMgr.Instance.ItemView!;
        var start = hero.BodyTR.Position;
        Game.Input.KeyDown(Key.Left);
        host.Stage.Seconds(0.5f);
        Game.Input.KeyUp(Key.Left);
        host.Stage.Seconds(0.2f);
        Assert.InRange(start.X - hero.BodyTR.Position.X, 0.5f, 3);
        // He still counts as having moved after the key is up.
        Assert.True(PlayerMgr.Instance.IsPlayerMove);
        Game.Input.KeyDown(Key.Space);
        host.Stage.Until(() => hero.BodyTR.Position.Y > start.Y + 0.4f, 1, "his jump");
        host.Stage.Seconds(1.5f);
        Assert.InRange(hero.BodyTR.Position.Y, start.Y - 0.3f, start.Y + 0.3f);
    }

    [Fact]
    public void AHandHoldsOnToWhomItReaches()
    {
        Begin(1);
        var hero = PlayerMgr.Instance.ItemView!;
        var rival = EnemyMgr.Instance.EnemyItemViewList[0];
        var hand = hero.ItemGO.Get<RagdollController>()!.GrabRight;
        hero.ItemGO.Transform.Position = rival.ItemGO.Transform.Position - new Vector3(0, 0, 1.5f);
        Game.Input.KeyDown(Key.D);
        // The grip needs time to reach the rival, so the key stays down until the joint exists;
        // letting go of it further down must undo the joint within three frames.
        host.Stage.Until(() => hand.hasJoint, 3, "his grip");
        var start = rival.BodyTR.Position;
        Game.Input.KeyDown(Key.Down);
        host.Stage.Seconds(1);
        Assert.True(hand.hasJoint);
        Assert.True(rival.BodyTR.Position.Z < start.Z - 0.5f, "He was not drawn along.");
        Game.Input.KeyUp(Key.D);
        host.Stage.Frames(3);
        Assert.False(hand.hasJoint);
    }

    /// <summary>Spikes, a cannon, a hammer and a weight: each beats whoever stands in its way when the player steps on its button.</summary>
    [Theory, InlineData(6, -1.9f, 1), InlineData(7, 0, -1.5f), InlineData(9, 0, 1.4f), InlineData(10, 0, 4)]
    public void ATrapBeatsWhomThePlayerLuresIntoIt(int level, float x, float z)
    {
        Begin(level);
        var hero = PlayerMgr.Instance.ItemView!;
        // Cannons and bosses are passed over, so the victim is an ordinary fighter who can be
        // moved to the spot.
        var victim = EnemyMgr.Instance.EnemyItemViewList.Find(enemy => enemy is not (EnemyCannonItemView or EnemyBossItemView))!;
        victim.ItemGO.Transform.Position = new(x, 0, z);
        var health = hero.m_blood;
        hero.ItemGO.Transform.Position = Game.Find<TrapButton>()!.Transform.Position;
        host.Stage.Until(() => victim.State == RoleState.Die, 3, "the blow");
        Assert.Equal(health, hero.m_blood);
    }

    [Fact]
    public void AWeaponThatLiesAboutIsTakenAndUsed()
    {
        Begin(3, isFighting: false);
        var hero = PlayerMgr.Instance.ItemView!;
        var loose = LevelMgr.Instance.LevelGO!.GetBelow<ColliderSize>()!;
        hero.State = RoleState.Move;
        host.Stage.Seconds(1);
        hero.ItemGO.Transform.Position = loose.Transform.Position with { Y = 0 };
        host.Stage.Until(() => hero.weaponType == EnemyWeaponType.BaseBall, 3, "his hand on it");
        // The variable was used just above and still refers to an object, so this can be true only
        // through the type's own ==. Assert.Null would look at the bare reference and fail.
        Assert.True(loose == null);
    }

    [Fact]
    public void ALargeGloveMakesRoomForAWeapon()
    {
        Begin(3);
        using var _ = Game.Use();
        var hero = PlayerMgr.Instance.ItemView!;
        var rival = EnemyMgr.Instance.EnemyItemViewList[0];
        var glove = hero.Trans.FindDeep("right hand")!;
        hero.SetBonusEffect(BonusType.IncreasingGloves);
        hero.SetBonusEffect(BonusType.RandomWeapon);
        // Repeated until a blow has told, nine times at most. The hero is set before the rival
        // anew for each punch, because both may have moved.
        for (var punch = 0; punch < 9 && rival.m_blood == rival.originBlood; punch++)
        {
            hero.ItemGO.Transform.Position = rival.BodyTR.Position with { Y = 0 } - Vector3.UnitZ * 1.2f;
            hero.MoveToTarget(0, 1);
            host.Stage.Seconds(0.4f);
        }

        host.Stage.Seconds(0.5f);
        // The glove is at its usual size while the hand holds a weapon, and is twice as large
        // again once that breaks.
        Assert.Equal(1, glove.LocalScale.X);
        hero.ItemGO.GetBelow<ColliderProxy>()!.Break();
        Assert.Equal(2, glove.LocalScale.X);
    }

    /// <summary>Chosen on the cards before a fight.</summary>
    [Theory, InlineData(BonusType.Invulnerability, 200, 10, 1), InlineData(BonusType.IncreasingGloves, 170, 20, 2),
        InlineData(BonusType.RandomWeapon, 170, 10, 1)]
    public void AHelpLastsForTheWholeFight(BonusType help, int health, int damage, float glove)
    {
        Begin(2);
        var hero = PlayerMgr.Instance.ItemView!;
        using var _ = Game.Use();
        Send.SendMsg(SendType.BeforeBattleBonus, help);
        // The blow takes 30 from 200 and leaves 170; with Invulnerability it takes nothing. The
        // gloves double both damage, from 10 to 20, and box size.
        Send.SendMsg(SendType.EnemyATK, 30);
        Assert.Equal((health, damage, glove), (hero.m_blood, hero.Damage, hero.BoxSize));
        Assert.Equal(help == BonusType.RandomWeapon, hero.weaponType != EnemyWeaponType.None);
        hero.UseSkill(DrawType.Circle);
        var twin = Game.Find<PlayerAnimProxy>()!.Object.GetAllBelow<MeshRenderer>();
        Assert.Equal(help == BonusType.Invulnerability, twin.All(skin => skin.HasValues));
    }

    [Fact]
    public void ACrateFliesAwayFromThePlayerAndIsGone()
    {
        Begin(1);
        var crate = Game.Find<BoxProxy>()!;
        var hero = PlayerMgr.Instance.ItemView!;
        var place = crate.Transform.Position;
        hero.ItemGO.Transform.Position = place with { Y = 0, Z = place.Z - 1.2f };
        Game.Input.KeyDown(Key.Up);
        host.Stage.Until(() => crate.Transform.Position.Z > place.Z + 0.5f, 3, "its flight");
        host.Stage.Until(() => !crate.Object.IsActive, 3, "its end");
    }

    /// <summary>
    /// Numbers up to 30 stay as they are. 31 goes on at 9, while 60 and 90, thirty apart, both give
    /// 8; 0 gives the last level.
    /// </summary>
    [Theory, InlineData(1, 1), InlineData(30, 30), InlineData(31, 9), InlineData(60, 8), InlineData(0, 30), InlineData(90, 8)]
    public void AfterTheLastFightComeLaterOnesAgain(int asked, int played) => Assert.Equal(played, LevelMgr.Wrap(asked, 30));

    private void Begin(int level, bool isFighting = true)
    {
        host.Open(level);
        host.Deliver();
        // The frames let the level set itself up before the state changes, and those after the
        // switch let the fight begin.
        host.Stage.Frames(30);
        if (!isFighting) return;
        using (Game.Use()) GameStateMgr.Instance.SwitchState(GameState.Battle);
        host.Stage.Frames(30);
    }

    /// <summary>As a hand draws it.</summary>
    private static List<Vector2> Trembling(Vector2[] corners, Dice dice)
    {
        var drawn = new List<Vector2>();
        for (var i = 1; i < corners.Length; i++)
            for (var step = 0; step < 60 / corners.Length + 1; step++)
                drawn.Add(Vector2.Lerp(corners[i - 1], corners[i], step / (60f / corners.Length + 1)) + dice.InCircle() * 0.03f);
        return drawn;
    }
}
