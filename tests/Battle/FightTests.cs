/*
 * Plays whole battles in a client that is driven frame by frame, and checks what is left of cards,
 * bars, bubbles and sounds when a fight ends, is skipped, left or begun again. The constructor
 * prepares a device and a stage; a test then builds a page in the stage's world, or has Watch send
 * a fight of its own through the home screen. Await lets frames pass until something has happened,
 * Run steers the fight through Lua and Press taps a button. Fights are reached through the static
 * BattlePlayer.Instance, so a role or card is looked up only after the wait that brings its fight.
 */
using System.Text.RegularExpressions;
using Client;
using Zuz.Battle;

namespace Tests.Battle;

/// <summary>
/// Tests of one xunit collection run one after another. That matters here, because
/// BattlePlayer.Instance, AssetsUpdator and SmallBattle hold static state which two tests at once
/// would take from each other.
/// </summary>
[Collection("client")]
public sealed class FightTests : IDisposable
{
    /// <summary>
    /// New for every test, since xunit creates the class again for each fact and each row of a
    /// theory. Dispose deletes it.
    /// </summary>
    private readonly DirectoryInfo data = Directory.CreateTempSubdirectory();
    private readonly Device device;
    private readonly Stage stage;

    public FightTests()
    {
        device = new(new Folders(AppContext.BaseDirectory, data.FullName));
        stage = new(new World(device), device.Worlds.Step);
        device.Worlds.Add(stage.World);
        // Static fields outlive a test, so both are set here again rather than trusted to hold
        // what the last test left.
        AssetsUpdator.first = true;
        AssetsUpdator.UpdateConfig = null;
    }

    public void Dispose()
    {
        // The stage goes before the folder that its device was given. Delete needs the true, as it
        // throws on a folder that still holds something.
        stage.Dispose();
        data.Delete(true);
        SmallBattle.ForgetListeners();
    }

    [Fact]
    public void AFightEndsAsItIsWrittenAndCanBePlayedAgain()
    {
        using var errors = new ErrorProbe();
        var page = Page.Find("battle")!;
        // Work that a test does on the world itself, outside of the stage's frames, is wrapped in
        // Use, which makes this world the current one until the block ends.
        using (stage.World.Use()) page.Build(stage.World, 1);
        page.Players["watch"](stage);
        // What the last blows of the first fight in fights.lua leave.
        string[] end = ["0", "0", "1500", "0"];
        Assert.Equal(end, Health());

        Press("Battle result/retry");
        Assert.Null(stage.World.Find("Battle result"));
        page.Players["watch"](stage);
        Assert.Equal(end, Health());

        Press("Battle result/Done");
        // The way home takes a number of frames, so the home screen is awaited before the hub of
        // the battle is expected to be gone.
        stage.Until(() => stage.World.Find("Home") != null, 60, "the way home");
        Assert.Null(stage.World.Find<BattleComponentHub>());
        Press("Home/Battle");
        Await(() => stage.World.Find<BattleHud>() != null, "another fight");
        Assert.Empty(errors.Texts);
    }

    [Fact]
    public void AHeroWhoIsTappedTellsWhoHeIsInThePlayersLanguage()
    {
        // Set before the page is built, so that the fight is loaded in this language from the
        // start.
        device.Language = "ChineseSimplified";
        var page = Page.Find("battle")!;
        using (stage.World.Use()) page.Build(stage.World, 1);
        page.Players["meet"](stage);
        var sheet = stage.World.Find<BattleIntroductionBubble>()!;
        Assert.Equal(["橡果皮普", "新兵"], [sheet.heroName!.Content, sheet.stars!.Get<Text>()!.Content]);
        Assert.NotNull(sheet.camp!.Sprite);
        Assert.Equal(sheet.manager!.Transform.Position.Z, sheet.Transform.Position.Z, 0.01f);

        // Over the sheet's middle he goes on to what he says, whoever stands below it.
        var middle = sheet.manager.hub!.battleCamera!.WorldToScreen(sheet.bubbleFrame!.Middle);
        // OnClick takes a point on the screen, while the frame's middle lies in the world; the
        // battle camera has translated it above.
        using (stage.World.Use()) sheet.manager.OnClick(new(middle.X, middle.Y));
        Assert.Equal(BattleIntroductionBubble.BubbleState.STATE_TALKING, sheet.curState);
    }

    [Fact]
    public void WhoeverLeavesDuringADialogueCanStillTapHeroesInTheNextFight()
    {
        var page = Page.Find("battle")!;
        using (stage.World.Use()) page.Build(stage.World, 1);
        Await(() => stage.World.Find<BattleCutsceneDialog>() != null, "somebody who speaks");
        // Closes the battle while the dialogue is still open, so nobody has tapped it to its end.
        // A lock on taps that only the end of a dialogue lifts would last into the next fight, and
        // meet would then open no sheet.
        Run("require 'battle'.close()");
        Run("require 'home'.fight(1)");
        page.Players["meet"](stage);
        Assert.NotNull(stage.World.Find<BattleIntroductionBubble>());
    }

    /// <summary>In a second fight the heroes are there at once.</summary>
    [Fact]
    public void AScriptThatFailsWhenAHeroComesKeepsNoFightFromBeginning()
    {
        using (stage.World.Use()) Page.Find("battle")!.Build(stage.World, 1);
        Await(() => BattlePlayer.Instance is { playingAction: not null }, "a fight");
        Run("require 'battle'.close()");
        Run("require 'home'.fight(1)");
        // Subscribed after the fight was asked for and before any further frame, so the exception
        // strikes while the second fight is being set up. Had it stopped the setup, no action
        // would ever play and the wait below would run out.
        BattleEvent.OnBattleRoleLoaded += _ => throw new InvalidOperationException("A script fails.");
        Await(() => BattlePlayer.Instance is { playingAction: not null }, "another fight");
    }

    /// <summary>The cards fly in from outside of the screen.</summary>
    [Theory]
    [InlineData("require 'battle'.close() require 'home'.fight(1)")]
    [InlineData("Zuz.Battle.BattlePlayer.Instance:Stop() require 'battle'.again()")]
    public void CardsThatWereStillOnTheirWayArriveInTheNextFight(string next)
    {
        using (stage.World.Use()) Page.Find("battle")!.Build(stage.World, 1);
        Await(() => BattlePlayer.Instance is { playingAction: EpisodeLudus }, "the cards");
        // Leaves the cards in mid-flight. Without these frames they would still be at their
        // starting places, and broken off later they would already have landed.
        stage.Frames(10);
        Run(next);
        // The flight has to be seen a second time before its end is awaited, or the last wait
        // could be met by an action that comes before the cards fly.
        Await(() => BattlePlayer.Instance is { playingAction: EpisodeLudus }, "the cards again");
        Await(() => BattlePlayer.Instance is { playingAction: not EpisodeLudus }, "their landing");
        // A card that took its halfway place for its home would end above or below this range of 5
        // units around the middle.
        Assert.All(stage.World.FindAll<BattleActorNode>(), node => Assert.InRange(node.Transform.Position.Y, -5, 5));
    }

    /// <summary>The sheet would stay where his card was then, beyond the edge.</summary>
    [Fact]
    public void NobodyTellsWhoHeIsBeforeHeHasLanded()
    {
        using (stage.World.Use()) Page.Find("battle")!.Build(stage.World, 2);
        Await(() => BattlePlayer.Instance is { playingAction: EpisodeLudus }, "the cards");
        Assert.False(IsAnyoneIntroduced());
        Await(() => BattlePlayer.Instance is { playingAction: not EpisodeLudus }, "their landing");
        Assert.True(IsAnyoneIntroduced());

        // Taps down the middle of the screen at heights 100, 200 and so on to 1100, so that the
        // test need not know where a hero stands. It calls the bubble manager directly and
        // therefore tests its own refusal, not that of the input before it.
        bool IsAnyoneIntroduced()
        {
            using var _ = stage.World.Use();
            var bubbles = BattlePlayer.Instance!.hub!.bubbleManager!;
            for (var y = 100; y < 1200; y += 100) bubbles.OnClick(new(360, y));
            return bubbles.introductionBubble != null;
        }
    }

    /// <summary>He is there as soon as the skill begins, and can be seen when he leaps.</summary>
    [Theory]
    [InlineData("Finders Keepers")]
    [InlineData("Night Boarding")]
    public void WhoeverLeavesDuringALeapLeavesNobodyStandingInForAnother(string skill)
    {
        Repeat(skill);
        // A card has an avatar, itself a Card, only as long as its hero is out of it.
        Await(() => Cards.Any(card => card.avatar != null), "a hero who leaps out of his card");
        Run("require 'battle'.close()");
        // The two checks below would also pass on an empty list, so this one makes sure that there
        // are cards to look at.
        Assert.NotEmpty(Cards);
        Assert.DoesNotContain(Cards, card => card.avatar != null);
        Assert.All(Cards.SelectMany(card => card.sprites), part => Assert.Equal(1, part.Color.A));
    }

    /// <summary>The figure that he has left behind in his card is clear meanwhile.</summary>
    [Fact]
    public void WhoeverLeapsAsOneSkipsTheFightCanBeSeenInHisCardAgain()
    {
        Repeat("Finders Keepers");
        Await(() => Cards.Any(card => card.avatar != null), "a hero who leaps out of his card");
        // Gives the leap time to get under way, so that the skip strikes while the figure in the
        // card is clear.
        stage.Frames(30);
        Run("Zuz.Battle.BattlePlayer.Instance:Stop()");
        Assert.All(Cards.SelectMany(card => card.meshes), part => Assert.Equal(1, part.Material!.Color.A));
    }

    [Theory]
    [InlineData("Zuz.Battle.BattlePlayer.Instance:Replay()")]
    [InlineData("Zuz.Battle.BattlePlayer.Instance:ClearBattle()")]
    public void NobodyKeepsTheColoursThatASkillHasLeftOnHim(string next)
    {
        using (stage.World.Use()) Page.Find("battle")!.Build(stage.World, 1);
        Await(() => BattlePlayer.Instance is { playingAction: not null }, "a fight");
        // The card is held from before the restart, so both looks are taken of the same object,
        // even after ClearBattle.
        var card = BattlePlayer.Instance!.GetRole(8, false)!.node!.card!;
        // Puts the colour and grayness of every material and the colour of every sprite into one
        // string, so that a single comparison finds whichever of them was not restored.
        string Looks() => string.Join(' ', card.materials.Values.SelectMany(list => list)
            .Select(material => $"{material.Color} {material.Values.Get("_Grayness").X}").Concat(card.sprites.Select(part => $"{part.Color}")));
        var before = Looks();
        card.SetGrayness(0.5f);
        card.SetSpriteColor(Color.Black, -1);
        card.SetSpriteAlpha(0, -1);
        Run(next);
        Assert.Equal(before, Looks());
    }

    [Fact]
    public void EveryLeapIsAsLargeAsTheFirst()
    {
        Repeat("Finders Keepers");
        Card? Leaper() => Cards.FirstOrDefault(card => card.avatar != null)?.avatar;
        List<float> sizes = [];
        for (var round = 0; round < 2; round++)
        {
            Await(() => Leaper() != null, "a hero who leaps out of his card");
            // Both leaps are measured 45 frames after their avatar appears, hence at the same
            // point of the movement, where the sizes can be compared.
            stage.Frames(45);
            sizes.Add(Leaper()!.Transform.WorldScale.X);
            // Without waiting for his return, the second round would measure the first leap once
            // more.
            Await(() => Leaper() == null, "his way back");
        }

        Assert.Equal(sizes[0], sizes[1], 0.1f);
    }

    /// <summary>Whoever taps elsewhere has not made a sound.</summary>
    [Theory]
    [InlineData(194, 484, "Then who said that?")]
    [InlineData(530, 484, "How odd.")]
    [InlineData(360, 300, "How odd.")]
    public void WhatThePlayerSaysHimselfGetsItsAnswer(float x, float y, string answer)
    {
        using (stage.World.Use()) Page.Find("battle")!.Build(stage.World, 8);
        Await(() => stage.World.FindAll<Button>().Any(button => button.Name == "Answer 1"), "a question");
        // Taps a bare point instead of a button found by name, because the third row lies outside
        // of the answers and must get the same reply as the second.
        stage.Press(x, y);
        Await(() => stage.World.FindAll<Text>().Any(text => text.Content == answer), "an answer");
    }

    [Fact]
    public void WhoSkipsAFightSkipsItsTalksToo()
    {
        using (stage.World.Use()) Page.Find("battle")!.Build(stage.World, 2);
        Await(() => stage.World.Find<BattleCutsceneDialog>() != null, "somebody who speaks");
        Press("Battle signs/Skip");
        Assert.NotNull(stage.World.Find("Battle result"));
        Assert.Null(stage.World.Find<BattleCutsceneDialog>());

        // One of the heroes stands below that button.
        Press("Battle result/retry");
        // A tap that went through the button to the hero would have opened his sheet within these
        // frames.
        stage.Frames(10);
        Assert.Null(stage.World.Find<BattleIntroductionBubble>());
    }

    [Fact]
    public void NothingThatWasSaidHangsOrSoundsOverTheResult()
    {
        using (stage.World.Use()) Page.Find("battle")!.Build(stage.World, 1);
        Page.Find("battle")!.Players["meet"](stage);
        Run("Zuz.Battle.BattlePlayer.Instance:Stop()");
        // What hangs over the stage is searched for a frame after the stop, whereas the list of
        // numbers further down must be empty at once.
        stage.Frames();
        Assert.Null(stage.World.Find<BattleIntroductionBubble>());
        Run("require 'battle'.again()");
        Await(() => stage.World.Find<BattleTalkingBubble>() != null, "a word");
        Run("Zuz.Battle.BattlePlayer.Instance:Stop()");
        stage.Frames();
        Assert.Null(stage.World.Find<BattleTalkingBubble>());
        Run("require 'battle'.again()");
        var numbers = stage.World.Find<BattleFloatTextManager>()!.textList;
        Await(() => numbers.Count > 0, "a number");
        Run("Zuz.Battle.BattlePlayer.Instance:Stop()");
        Assert.Empty(numbers);
        stage.Frames();
        // The song and the fanfare.
        Assert.Equal(2, stage.World.Sounds.Voices.Count);
    }

    [Fact]
    public void NobodyBeginsAgainWithTheSignsOfStatesThatHeHadBefore()
    {
        using (stage.World.Use()) Page.Find("battle")!.Build(stage.World, 2);
        // A hud may keep an empty collection for a state that has ended, so the contents are
        // counted and not the entries.
        bool HasSigns(BattleHud hud) => hud.buffs.Values.Any(own => own.Count > 0);
        Await(() => stage.World.FindAll<BattleHud>().Any(HasSigns), "somebody with a state");
        // Both calls stand in one script, so no frame passes between the stop and the new
        // beginning in which the signs could go by themselves.
        Run("Zuz.Battle.BattlePlayer.Instance:Stop() require 'battle'.again()");
        Assert.DoesNotContain(stage.World.FindAll<BattleHud>(), HasSigns);
    }

    [Fact]
    public void SomeFightsAreSkippedToTheirLastWordsFirst()
    {
        using var errors = new ErrorProbe();
        using (stage.World.Use()) Page.Find("battle")!.Build(stage.World, 7);
        Await(() => stage.World.Find<BattleCutsceneDialog>() != null, "somebody who speaks");
        Press("Battle signs/Skip");
        Await(() => stage.World.FindAll<Text>().Any(text => text.Content.Contains("Same time next week")), "the last words");
        // The first skip leads only to the closing dialogue; it takes the second to bring the
        // result.
        Assert.Null(stage.World.Find("Battle result"));
        Press("Battle signs/Skip");
        Assert.NotNull(stage.World.Find("Battle result"));
        Assert.Null(stage.World.Find<BattleCutsceneDialog>());
        Assert.Empty(errors.Texts);
    }

    [Fact]
    public void NeitherConfettiNorFanfareFollowsThePlayerHome()
    {
        using (stage.World.Use()) Page.Find("battle")!.Build(stage.World, 2);
        Await(() => BattlePlayer.Instance is { playingAction: not null }, "a fight");
        Run("Zuz.Battle.BattlePlayer.Instance:Stop()");
        // Confetti starts some time after the result. Going home sooner would prove nothing, which
        // is why the emitter is looked for first.
        stage.Seconds(1.5f);
        Assert.NotNull(stage.World.Find<Emitter>());
        Run("require 'battle'.close()");
        stage.Frames(2);
        Assert.Null(stage.World.Find<Emitter>());
        Assert.Single(stage.World.Sounds.Voices);
    }

    [Theory]
    [InlineData("Battle on its way")]
    [InlineData("Battle signs")]
    public void AFightWaitsForWhoeverHasHiddenTheWindow(string since)
    {
        using (stage.World.Use()) Page.Find("battle")!.Build(stage.World, 1);
        stage.Until(() => stage.World.Find(since) != null, 60, since);
        device.RaisePaused(true);
        Await(() => stage.World.Find("Pause") != null, "the halt");
        // Coming back to the window must not set the fight going: the clock stays at 0 until the
        // player himself ends the pause.
        device.RaisePaused(false);
        stage.Frames(5);
        Assert.Equal(0, stage.World.Clock.Scale);
    }

    [Fact]
    public void HeroesBelowAHaltHearNoTapsHoweverQuicklyItComesBack()
    {
        using (stage.World.Use()) Page.Find("battle")!.Build(stage.World, 1);
        Await(() => stage.World.Find("Battle signs") != null, "a fight");
        stage.Frames(10);
        // Three steps back without a frame between them open the pause, close it and open it
        // again. A late clean-up of the first pause could then switch the taps on below the
        // second.
        Run("local battle = require 'battle' for _ = 1, 3 do battle.back() end");
        stage.Frames(2);
        Assert.NotNull(stage.World.Find("Pause"));
        Assert.False(BattleInput.s_EnableInput);
    }

    /// <summary>Below the button of the result lies a game.</summary>
    [Fact]
    public void ADoubleTapLeadsNoFurtherThanATap()
    {
        using (stage.World.Use()) Page.Find("battle")!.Build(stage.World, 7);
        Await(() => stage.World.Find<BattleCutsceneDialog>() != null, "somebody who speaks");
        // In this fight one skip leads to the last words and another to the result. If both taps
        // counted, the result would be there already.
        Press("Battle signs/Skip", taps: 2);
        Assert.Null(stage.World.Find("Battle result"));
        Press("Battle signs/Skip");
        Press("Battle result/Done", taps: 2);
        stage.Seconds(1);
        Assert.NotNull(stage.World.Find("Home"));
    }

    [Fact]
    public void TwoAloneHaveLargeCardsWhereverTheyStand()
    {
        var ours = Watch("{ 'round', 1 }").node!;
        var theirs = BattlePlayer.Instance!.GetRole(9, false)!.node!;
        Assert.All([ours, theirs], node => Assert.InRange(node.card!.Transform.LocalScale.X, 1.5f, 2));
        // Blows are set up per target place, so each of the two needs an entry for the place where
        // the other stands.
        Assert.Contains(ours.actorMoveAttackCfg, blow => blow.targetLayoutPos == theirs.Position);
        Assert.Contains(theirs.actorMoveAttackCfg, blow => blow.targetLayoutPos == ours.Position);
    }

    [Fact]
    public void ABossWhoGetsUpAgainIsAsLargeAsBefore()
    {
        const uint boss = 8;
        using (stage.World.Use()) Page.Find("battle")!.Build(stage.World, 5);
        Await(() => stage.World.Find<BattleCutsceneDialog>() != null, "the boss");
        var role = BattlePlayer.Instance!.GetRole(boss, false)!;
        var size = role.node!.card!.Transform.LocalScale.X;
        Assert.InRange(size, 1.5f, 3);
        // Two rounds, because a revival that took the shrunken size for the full one would lose a
        // little each time. With a size of 2, the fallen boss must measure between 1.6 and 1.98
        // and then 2 again.
        for (var round = 0; round < 2; round++)
        {
            using (stage.World.Use()) role.NotifyDead();
            stage.Frames(60);
            Assert.InRange(role.node.card.Transform.LocalScale.X, size * 0.8f, size * 0.99f);
            using (stage.World.Use()) role.NotifyRevive();
            stage.Frames(2);
            Assert.Equal(size, role.node.card.Transform.LocalScale.X, 0.001f);
        }
    }

    [Fact]
    public void WhoFallsAsOneLeavesStandsUprightInTheNextFight()
    {
        using (stage.World.Use()) Page.Find("battle")!.Build(stage.World, 1);
        Await(() => BattlePlayer.Instance is { playingAction: not null }, "a fight");
        var role = BattlePlayer.Instance!.GetRole(8, false)!;
        // Taken before the battle is closed, so that the card which was falling is the one
        // examined afterwards.
        var card = role.node!.card!.Transform;
        using (stage.World.Use()) role.NotifyDead();
        stage.Frames(5);
        Run("require 'battle'.close()");
        // A fall that still went on after closing would have tilted the card by now.
        stage.Seconds(0.5f);
        Assert.Equal(0, card.LocalEuler.Z);
    }

    /// <summary>His bars fly with him, and the stage waits for more fights.</summary>
    [Fact]
    public void WhoFallsByHisOwnBlowLeavesTheBarsWhereTheyBelong()
    {
        // He has 9 health and loses all 9 by his own skill, so he falls while he is away from his
        // place for the blow.
        var hero = Watch("{ 'skill', 1, 'Bonk', { { 9, -5 }, { 1, -9, falls = true } } }");
        // The bars are laid out at 100 units to one of the stage: a node at (1.5, -2) has its bars
        // at (150, -200).
        Assert.Equal(100 * hero.node!.Transform.LocalPosition, hero.Hud!.Transform.LocalPosition);
    }

    [Fact]
    public void WhoGetsUpAgainHasHisBars()
    {
        // The first skill takes all of his 9 health and he falls; the second gives him 5 and he
        // rises.
        var hero = Watch("{ 'skill', 9, 'Bonk', { { 1, -9, energy = 100, falls = true } } }, { 'skill', 9, 'Spare Screws', { { 1, 5, rises = true } } }");
        Assert.Equal((true, 1, true), (hero.Hud!.Object.IsActive, hero.Hud.hp_bar!.Opacity, hero.Hud.effect != null));
    }

    [Fact]
    public void WhatAFightHasSetAnewIsAsBeforeWhenItBeginsAgain()
    {
        var hero = Watch("{ 'round', 1, { { 1, max = 20 }, { 1, sets = 3 }, { 1, level = 2 }, { 1, shield = 4 } } }");
        Assert.Equal((3, 20, "2", 4), (hero.Hud!.hp, hero.hudData.hp_max, hero.Hud.level!.Content, hero.Hud.sp));
        Run("require 'battle'.again()");
        // These are the values that Watch starts its heroes with. They are read before another
        // frame passes, thus before the round can change them anew.
        Assert.Equal((9, 9, "1", 0), (hero.Hud!.hp, hero.hudData.hp_max, hero.Hud.level.Content, hero.Hud.sp));
        // What stands behind a shield is seen without one.
        Assert.Equal((false, true), (hero.Hud.sp_bar!.IsActive, hero.Hud.sp_bg!.IsActive));
    }

    [Fact]
    public void TheFirstGreatSkillAlreadyDarkensTheStage()
    {
        Repeat("Closed for Lunch");
        // Gives null while there is no player, no plane or only a destroyed player. The page plays
        // its fight over and over, so a wait can meet a moment between two of them.
        SpriteRenderer? Veil() => BattlePlayer.Instance is { IsDestroyed: false } player
            && player.Transform.Find("DimPlane") is { } plane ? plane.Get<SpriteRenderer>() : null;
        Await(() => Veil() is { Color.A: > 0.3f }, "the veil");
        Assert.InRange(Veil()!.Color.R, 0, 0.3f);
    }

    [Fact]
    public void BlowsOfOneSkillAreCountedInOneNumberEachTimeThatItIsPlayed()
    {
        using var errors = new ErrorProbe();
        Repeat("Roll and Run");
        // The blows take 170, 170 and 220, and one number shows their running sum: 170, 340, 560.
        // A count that was not reset would start the second round at 730, and -170 would not come
        // again.
        for (var round = 0; round < 2; round++)
            foreach (var sum in new[] { "-170", "-340", "-560" })
                Await(() => Numbers().Contains(sum), $"{sum} in round {round + 1}");
        Assert.Empty(errors.Texts);

        // Without a manager the list is empty, so Await goes on waiting instead of failing on
        // null.
        IEnumerable<string> Numbers() => stage.World.Find<BattleFloatTextManager>() is { } manager ? manager.Object.GetAllBelow<Text>(false)
            .Select(text => text.Content) : [];
    }

    [Fact]
    public void NoPictureOfAFlyingCardIsLeftForTheHeroesOfTheNextFight()
    {
        Repeat("Shield First");
        bool HasPicture(BattleActorNode node) => node.snapshotManager != null && node.snapshotManager.GetCachedSnapshot(node.Object) is not null;
        Await(() => stage.World.FindAll<BattleActorNode>().Any(HasPicture), "a card that flies");
        stage.Frames(10);
        // Collected while the card flies, as the same places must be asked for their picture after
        // the battle has closed.
        var places = stage.World.FindAll<BattleActorNode>();
        Run("require 'battle'.close()");
        Assert.DoesNotContain(places, HasPicture);
        // What had stayed behind was empty, as long as the picture flew.
        Assert.All(Cards.SelectMany(card => card.sprites), part => Assert.Equal(1, part.Color.A));
    }

    /// <summary>For what happens in a fight: once one is on its way, nobody outside is at work for it.</summary>
    private void Await(Func<bool> condition, string what)
    {
        // Waits in two steps: first until a fight is loading or a player is alive, then for the
        // condition with isAlone set. A destroyed player from an earlier fight does not count as
        // the next one.
        stage.Until(() => stage.World.Find("Battle on its way") != null || BattlePlayer.Instance is { IsDestroyed: false }, 60, "the way to a fight");
        stage.Until(condition, 60, what, isAlone: true);
    }

    /// <summary>Shows a skill again and again. Its page goes by its place in the list, where new ones come and go.</summary>
    private void Repeat(string skill)
    {
        // Matches the lines of the script that begin an entry and captures the second quoted text,
        // the name of the skill.
        var list = Regex.Matches(device.Assets.Get<TextAsset>("scripts/battle.skills").Text, @"(?m)^  \{ '[^']+', \{ '([^']+)'");
        // Index counts from 0 and pages from 1, so the third entry found is page 3. First throws
        // if no entry has that name.
        using (stage.World.Use()) Page.Find("skills")!.Build(stage.World, 1 + list.Index().First(found => found.Item.Groups[1].Value == skill).Index);
    }

    /// <summary>Also those that wait for another fight.</summary>
    private IEnumerable<Card> Cards => stage.World.Roots.SelectMany(root => root.GetAllBelow<Card>(true));

    /// <summary>
    /// Runs Lua at once, between two frames. The environment must exist already, so a page has to
    /// be built first.
    /// </summary>
    private void Run(string script)
    {
        using var _ = stage.World.Use();
        Zuz.Script.LuaEnvironment.LuaEnv!.Run(script);
    }

    /// <summary>A fight of two heroes with 9 health each. Gives ours.</summary>
    private Role Watch(string events)
    {
        using (stage.World.Use()) Page.Find("client")!.Build(stage.World, 1);
        stage.Until(() => stage.World.Find("Home") != null, 60, "the home screen");
        // With two dollar signs only doubled braces insert a value, which leaves the single ones
        // to Lua. The events go in as they are, so several are separated by commas as in a Lua
        // table.
        Run($$"""
            local function hero(id, toy) return { id, toy, level = 1, health = 9, max = 9, energy = 0 } end
            require 'home'.fight {
              name = { '', '' }, ground = 'arena', seed = 1, ours = { hero(1, 'rondel') }, theirs = { hero(9, 'fenna') }, events = { {{events}} } }
            """);
        // The battle page is not built here; only its player is borrowed, to watch the fight that
        // the home screen has just begun.
        Page.Find("battle")!.Players["watch"](stage);
        return BattlePlayer.Instance!.GetRole(1, false)!;
    }

    /// <summary>What the bars say in the end: both of ours, then both of theirs.</summary>
    private string[] Health() => [.. new uint[] { 2, 5, 8, 11 }.Select(id => $"{BattlePlayer.Instance!.GetRole(id, false)!.Hud!.hp}")];

    private void Press(string path, int taps = 1)
    {
        var place = (Rectangle)stage.Find(path).Transform;
        // Lets whatever is still sliding in come to rest. The middle is read afterwards, so the
        // tap lands where the button is then.
        stage.Frames(80);
        var middle = place.Middle.AsVector2();
        for (; taps > 0; taps--) stage.Tap(middle, rest: 5);
    }

    /// <summary>Errors of the scripts and of the battle.</summary>
    private sealed class ErrorProbe : IDisposable
    {
        private readonly IDisposable listening;

        /// <summary>
        /// Listens from construction until Dispose, so a test creates it before the fight. Warnings
        /// and plain messages are passed over.
        /// </summary>
        public ErrorProbe() => listening = Log.Listen(entry =>
        {
            if (entry.Kind is LogKind.Error or LogKind.Exception) Texts.Add(entry.Text);
        });

        public List<string> Texts { get; } = [];

        public void Dispose() => listening.Dispose();
    }
}
