/*
 * Plays small battles on a clock that the tests advance themselves, and checks which events are
 * told and in what order. A test enters the battle with Use, queues skills, rounds or dialogues,
 * calls Play, moves time on with Seconds or Frames, and compares battle.Seen, where a blow reads
 * as attacker and amount, such as "1:-2". Many tests then stop, clear, hide or replay the battle
 * in the middle, or let a script's handler fail. Those handlers are static and outlive a single
 * battle, so they have to be taken away again after use.
 */
using Zuz.Battle;
using Zuz.Common;

namespace Tests.Battle;

[Collection("client")]
public sealed class PlayingTests : IDisposable
{
    /// <summary>
    /// Skill takes the caster, the length in seconds, the time after which the next skill may
    /// begin, or null, and then the times of the blows. The first blow is seen with -1, the second
    /// with -2 and so on, which tells them apart in the lists below.
    /// </summary>
    private readonly SmallBattle battle = new SmallBattle().Heroes(1, 2, 3);

    /// <summary>
    /// Makes each call of IsPlaying one question whether the asset is still awaited, so a test can
    /// ask as often as it likes.
    /// </summary>
    private sealed class LateEpisode : AssetEpisode
    {
        public override bool IsPlaying() => WaitsForAsset();
    }

    /// <summary>
    /// Lambdas that tests add to the static events cannot be removed by the tests themselves, so
    /// the listeners are dropped here, before another test's battle could reach them.
    /// </summary>
    public void Dispose()
    {
        battle.Dispose();
        SmallBattle.ForgetListeners();
    }

    [Fact]
    public void ASkillBeginsWhenTheLastOneLetsIt()
    {
        using var _ = battle.Use();
        // The first skill lets the next begin at 0.5, so at 0.45 the second is still waiting and
        // at 0.6 both play. The second strikes at 0.5 + 0.25 = 0.75 and ends at 1.5, which is why
        // the end is seen at 1.6.
        var first = battle.Skill(1, 1, 0.5f, 0.25f);
        var second = battle.Skill(3, 1, null, 0.25f);
        battle.Player.Play();

        battle.Seconds(0.45f);
        Assert.False(second.IsPlaying());
        battle.Seconds(0.15f);
        Assert.True(first.IsPlaying() && second.IsPlaying());
        battle.Seconds(0.6f);
        Assert.Equal(["BattleBegin", "1:-1", "3:-1"], battle.Seen);
        battle.Seconds(0.4f);
        Assert.Equal("BattleEnd", battle.Seen[^1]);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void NobodyInterruptsHimselfUnlessTheBattleAllowsIt(bool mayInterrupt)
    {
        using var _ = battle.Use();
        battle.Player.EnableInterruptSkillBySelf = mayInterrupt;
        // Both skills belong to hero 1. If he may interrupt himself, the second begins at 0.5 and
        // strikes at 0.75, within the 0.9 seconds played. Otherwise it waits for the first to end
        // at 1 and would strike only at 1.25.
        battle.Skill(1, 1, 0.5f, 0.25f);
        battle.Skill(1, 1, null, 0.25f);
        battle.Player.Play();

        battle.Seconds(0.9f);

        Assert.Equal(mayInterrupt ? 2 : 1, battle.Seen.Count(entry => entry == "1:-1"));
    }

    [Fact]
    public void BlowsOfAFightThatWasLeftDoNotFallInTheNext()
    {
        using var _ = battle.Use();
        // This blow is due at 0.5, but the fight is left at 0.1. The next fight lasts a second, so
        // a blow that survived the change would fall in the middle of it and show up as "1:-1".
        battle.Skill(1, 1, null, 0.5f);
        battle.Player.Play();
        battle.Seconds(0.1f);
        battle.Player.ClearBattleRightPals();
        battle.Skill(3, 1, null, 0.25f);
        battle.Player.Play();
        battle.Seconds(1.5f);
        Assert.Equal(["BattleBegin", "BattleBegin", "3:-1", "BattleEnd"], battle.Seen);
    }

    /// <summary>Scripts wait for its end.</summary>
    [Fact]
    public void AFightThatIsHiddenGoesOnWhenItIsBack()
    {
        using var _ = battle.Use();
        battle.Skill(1, 1, null, 0.5f);
        battle.Player.Play();
        // Hidden at 0.3, the fight has its blow at 0.5 and its end at 1 still to come. The 3
        // seconds that follow would be enough for both if it went on unseen.
        battle.Seconds(0.3f);
        battle.Player.Object.SetActive(false);
        battle.Seconds(3);
        Assert.DoesNotContain("BattleEnd", battle.Seen);
        battle.Player.Object.SetActive(true);
        battle.Seconds(2);
        Assert.Equal("BattleEnd", battle.Seen[^1]);
    }

    [Fact]
    public void TheBattleEndsOnlyWhenAllHaveFinished()
    {
        using var _ = battle.Use();
        // Hero 1 plays until 2, while hero 3 begins at 0.2 and is done at 0.7. At 1.5 the skill
        // queued last is therefore over, yet the battle must wait for the earlier one and its blow
        // at 1.8.
        battle.Skill(1, 2, 0.2f, 0.1f, 1.8f);
        battle.Skill(3, 0.5f, null, 0.1f);
        battle.Player.Play();

        battle.Seconds(1.5f);
        Assert.DoesNotContain("BattleEnd", battle.Seen);
        battle.Seconds(0.8f);
        Assert.Equal(["BattleBegin", "1:-1", "3:-1", "1:-2", "BattleEnd"], battle.Seen);
    }

    [Fact]
    public void BlowsThatWereStillToComeArriveOnceWhenItIsSkipped()
    {
        using var _ = battle.Use();
        battle.Skill(1, 1, null, 0.1f, 0.5f, 0.9f);
        battle.Player.Play();

        // Only the blow at 0.1 has fallen by now. Stop delivers the other two at once and ends
        // with BattleSkip in place of BattleEnd; the second played afterwards would reveal a blow
        // that came twice.
        battle.Seconds(0.3f);
        battle.Player.Stop();
        battle.Seconds(1);

        Assert.Equal(["BattleBegin", "1:-1", "1:-2", "1:-3", "BattleSkip"], battle.Seen);
    }

    /// <summary>Scripts hear of a blow while it falls, and may answer at once.</summary>
    [Theory]
    [InlineData("more", "BattleBegin 1:-1 1:-9 1:-2 BattleEnd")]
    [InlineData("skip", "BattleBegin 1:-1 1:-2 BattleSkip")]
    [InlineData("leave", "BattleBegin 1:-1")]
    public void ABlowMayChangeTheBattle(string answer, string expected)
    {
        using var _ = battle.Use();
        // .NET reports a list that changes while it is enumerated with a message that begins with
        // "Collection was modified". The answers below change the battle's lists from inside a
        // blow, so such an error is what the probe listens for.
        using var errors = new LogProbe("Collection");
        var player = battle.Player;
        battle.Skill(1, 0.5f, null, 0.1f, 0.3f);
        BattleEvent.OnBattleHpChange += Answer;
        player.Play();
        battle.Seconds(1);
        BattleEvent.OnBattleHpChange -= Answer;
        Assert.Equal(expected, string.Join(' ', battle.Seen));
        Assert.Empty(errors.Texts);

        // Runs while the blow is being told. "more" adds a blow of -9 that falls before the one
        // due at 0.3. "skip" stops the battle, which delivers -2 from within the handler, and that
        // blow in turn asks for a change of power while the battle is stopping. "leave" clears
        // everything, so neither the second blow nor an end follows.
        void Answer(int by, uint from, uint target)
        {
            if (answer == "more" && by == -1) player.AppendCountDamage(2, from, -9, 0);
            if (answer == "skip" && by == -1) player.Stop();
            if (answer == "skip" && by == -2) player.WeaponPowerChange(1, 1, 5, 0);
            if (answer == "leave") player.ClearBattle();
        }
    }

    /// <summary>The player is in the middle of a step whenever it tells of one, also of the very first.</summary>
    [Theory]
    [InlineData("fight", false)]
    [InlineData("fight", true)]
    [InlineData("round", false)]
    [InlineData("round", true)]
    [InlineData("skill", false)]
    [InlineData("skill", true)]
    public void AFightCanBeSkippedAsItsPartsBegin(string part, bool hasPostlude)
    {
        using var _ = battle.Use();
        var player = battle.Player;
        // The round comes first and the skill after it, so that one battle passes through all
        // three beginnings at which a case may skip: the fight, the round and the skill.
        player.RoundStart(1, 0);
        battle.Skill(1, 0.5f, null, 0.1f);
        BattleEvent.OnBattleEvent += name => Answer(name == "BattleBegin" ? "fight" : "");
        BattleEvent.OnRoundBegin += _ => Answer("round");
        BattleEvent.OnRoundActionBind += (_, _, _) => Answer("skill");
        player.Play();
        battle.Seconds(1);
        // The blow due at 0.1 is missing in every case, unlike when a skill already under way is
        // stopped. SkipToPostlude still ends the battle regularly, Stop tells of a skip.
        Assert.Equal(["BattleBegin", hasPostlude ? "BattleEnd" : "BattleSkip"], battle.Seen);

        void Answer(string begun)
        {
            if (begun != part) return;
            if (hasPostlude) player.SkipToPostlude();
            else player.Stop();
        }
    }

    [Fact]
    public void WhoSkipsAtTheFirstWordOfADialogueSeesNoMoreOfIt()
    {
        using var _ = battle.Use();
        Speak();
        // The handler stops the battle from within the telling of the first word, so the dialogue
        // has to cope with being ended while it is still starting.
        BattleEvent.OnBattleDialog = _ => battle.Player.Stop();
        battle.Player.Play();
        battle.Stage.Frames(2);
        Assert.Null(battle.Stage.World.Find<BattleCutsceneDialog>());
    }

    /// <summary>A script takes it away, or lets the battle begin anew.</summary>
    [Theory]
    [InlineData(false, 0)]
    [InlineData(true, 1)]
    public void ADialogueThatIsGoneTakesNoTaps(bool playsAnew, int dialogues)
    {
        using var _ = battle.Use();
        var input = battle.Player.hub!.input = battle.Stage.World.Create<BattleInput>("Input");
        Speak();
        battle.Player.Play();
        battle.Stage.Frames(2);
        if (playsAnew) battle.Player.Play();
        else battle.Stage.World.Find<BattleCutsceneDialog>()!.Object.DestroyNow();
        battle.Stage.Frames(2);
        // Playing anew must leave one dialogue with one click handler, and destroying it must
        // leave none. A handler left over from the dialogue that is gone would make the second
        // number larger than the first.
        Assert.Equal((dialogues, dialogues), (battle.Stage.World.FindAll<BattleCutsceneDialog>().Length, input.clickHandlers.Count));
    }

    /// <summary>Scripts give them in turn: the next dialogue would get those of this one.</summary>
    [Fact]
    public void ADialogueOnAHiddenStageAsksForItsTextsNevertheless()
    {
        using var _ = battle.Use();
        battle.Player.SetupPreludeCutscene("");
        ((EpisodeCutscene)battle.Player.prelude[0]).prefab = new SceneObject("Dialogue", typeof(BattleCutsceneDialog));
        var asked = 0;
        GameSchemeProxy.OnTranslateGameObject = _ => asked++;
        // The stage is hidden before Play, so the dialogue is created where it cannot be seen. It
        // must ask all the same, and showing the stage again before the count is read also catches
        // a second request on waking.
        battle.Player.hub!.Object.SetActive(false);
        battle.Player.Play();
        battle.Stage.Frames(2);
        battle.Player.hub.Object.SetActive(true);
        GameSchemeProxy.OnTranslateGameObject = null;
        Assert.Equal(1, asked);
    }

    [Fact]
    public void BlowsOfAFightThatBeginsAnewHitNobodyInTheNewOne()
    {
        using var _ = battle.Use();
        battle.Skill(1, 1, null, 0.25f, 0.7f);
        battle.Player.Play();
        // At 0.5 the blow at 0.25 has fallen and the one at 0.7 has not. Replay delivers that one
        // to the old fight, before the second BattleBegin, so the new fight tells its own two
        // blows and no more.
        battle.Seconds(0.5f);
        battle.Player.Replay();
        battle.Seconds(2);
        Assert.Equal(["BattleBegin", "1:-1", "1:-2", "BattleBegin", "1:-1", "1:-2", "BattleEnd"], battle.Seen);
    }

    [Fact]
    public void WhoeverHasFallenIsThereAgainWhenTheFightBeginsAnew()
    {
        using var _ = battle.Use();
        // The client's scripts let cards fall in a way of their own.
        Zuz.Script.LuaEnvironment.Restart();
        var hero = battle.Player.GetRole(2, false)!;
        hero.node!.card = battle.Stage.World.Create<Card>("Card");
        // The node and the role are each told of the death; Replay must undo it so that the card's
        // object is active again.
        hero.node.NotifyDead();
        hero.NotifyDead();
        battle.Player.Replay();
        Assert.True(hero.node.card.Object.IsActive);
    }

    /// <summary>A timeline tells all its blows when it ends, but by then nobody is there whom they could hit.</summary>
    [Fact]
    public void BlowsThatWereStillToComeAreGoneWithAFightThatOneLeaves()
    {
        using var _ = battle.Use();
        battle.Skill(1, 1, null, 0.1f, 0.7f);
        battle.Player.loadingTask.AddRange(battle.Player.roles.Values);
        battle.Player.Play();
        // The blow at 0.7 is still to come. Stop would deliver it, but ClearBattle must drop it,
        // and neither an end nor a skip is told.
        battle.Seconds(0.3f);
        battle.Player.ClearBattle();
        Assert.Equal(["BattleBegin", "1:-1"], battle.Seen);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(3)]
    public void SoundsOfSkillsKeepThePaceOfTheFight(float pace)
    {
        using var _ = battle.Use();
        var track = new SoundTrack();
        track.Add(new SoundAsset(), 0, 0.1f);
        // The sound is added to the skill's own timeline, so it is played through the hero's
        // audio. Its pitch has to equal the clock's scale: at a pace of 3 it sounds at 3.
        battle.Skill(1, 1, null).skill!.Tracks.Add(track);
        battle.Stage.World.Clock.Scale = pace;
        battle.Player.Play();

        battle.Seconds(0.1f);

        Assert.Equal(pace, battle.Player.GetRole(1, false)!.audio!.Pitch);
    }

    [Fact]
    public void AScriptThatFailsNeitherStopsTheFightNorSilencesOthers()
    {
        using var _ = battle.Use();
        var heard = new List<string>();
        var fails = new InvalidOperationException("A script fails.");
        RoundActionBindHandler refuses = (_, _, _) => throw fails;
        // The failing handler is added before the one that records. A plain call of the event
        // would end at the first exception, so "heard" would stay empty unless each handler is
        // called and guarded by itself.
        BattleEvent.OnBattleEvent += _ => throw fails;
        BattleEvent.OnBattleEvent += heard.Add;
        BattleEvent.OnRoundActionBind += refuses;
        battle.Skill(1, 1, null, 0.25f);
        battle.Player.Play();
        battle.Seconds(2);
        BattleEvent.OnRoundActionBind -= refuses;
        Assert.Equal(["BattleBegin", "1:-1", "BattleEnd"], battle.Seen);
        Assert.Equal(["BattleBegin", "BattleEnd"], heard);
    }

    [Fact]
    public void AScriptThatFailsWhenItHearsOfADeathLeavesNothingOut()
    {
        using var _ = battle.Use();
        BattleEvent.OnRoleDeadInfo += Fail;
        BattleEvent.OnWeaponPowerChange += Refuse;
        var player = battle.Player;
        var skill = battle.Skill(1, 1, null, 0.25f);
        // The death of hero 2 and a blow of -7 accompany the skill as side episodes, the death
        // first. The blow must still be told although the handler of the death fails, and it comes
        // before the skill's own blow, which waits until 0.25.
        var falls = player.factory.CreateEpisode<EpisodeAction>(player);
        falls.caster = 2;
        falls.SetSkillProperty("die", 1);
        skill.AppendViceEpisode(falls);
        skill.AppendViceEpisode(new EpisodeCountDamage { player = player, caster = 2, from = 1, damage = -7 });
        player.Play();
        battle.Seconds(2);
        BattleEvent.OnRoleDeadInfo -= Fail;
        BattleEvent.OnWeaponPowerChange -= Refuse;
        Assert.Equal(["BattleBegin", "1:-7", "1:-1", "BattleEnd"], battle.Seen);

        static void Fail(uint id) => throw new InvalidOperationException("A script fails.");
        static void Refuse(string power) => throw new InvalidOperationException("A script fails.");
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AScriptThatFailsAtOneBlowHearsOfTheNext(bool isInSkill)
    {
        using var _ = battle.Use();
        BattleEvent.OnBattleHpChange += (by, _, _) => throw new InvalidOperationException($"A script fails at {by}.");
        var player = battle.Player;
        if (isInSkill) battle.Skill(1, 0.2f, null);
        else player.RoundStart(1, 0);
        // The same two blows hang either on the skill or on the round, as the two kinds of
        // children are played in different ways. They name no attacker and are seen with 0. The
        // handler fails at -5 and must still be called for -6.
        foreach (var damage in new[] { -5, -6 })
        {
            var blow = new EpisodeCountDamage { player = player, caster = 2, damage = damage };
            if (isInSkill) player.episodes[0].AppendViceEpisode(blow);
            else player.episodes[0].AppendSubEpisode(blow, 0);
        }

        player.Play();
        battle.Seconds(1);
        Assert.Equal(["BattleBegin", "0:-5", "0:-6", "BattleEnd"], battle.Seen);
    }

    /// <summary>It takes gigabytes to count up to some numbers.</summary>
    [Fact]
    public void NoNumberInAReportFillsTheMemory()
    {
        // Filling a list of references up to 50,000,000 would take some 400 MB at 8 bytes each;
        // all three calls together may use 1 MiB. The first two refuse the number with an
        // exception, while AddBuff accepts it and has to get by without filling up.
        var before = GC.GetAllocatedBytesForCurrentThread();
        Assert.Throws<ArgumentOutOfRangeException>(() => new EpisodeAction().AppendSubEpisode(new EpisodeCountDamage(), 50_000_000));
        Assert.Throws<ArgumentOutOfRangeException>(() => new EpisodeMultiSegmentFloatText().AppendSegment(default, 50_000_000));
        new BuffFxStack().AddBuff(50_000_000, new SceneObject("Glow"));
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 1 << 20);
    }

    /// <summary>Both are asked in the middle of loading or playing, which would end with the error.</summary>
    [Fact]
    public void AScriptThatFailsToAnswerHoldsNothingUp()
    {
        using var _ = battle.Use();
        var player = battle.Player;
        var fails = new InvalidOperationException("A script fails.");
        var bubbles = battle.Stage.World.Create<BattleTalkingBubbleManager>("Bubbles", player.hub!.Transform);
        bubbles.staticBubbles.Add(battle.Stage.World.Create<BattleStaticBubble>("Word", bubbles.Transform));
        BattleEvent.OnRequireBubbleText = _ => throw fails;
        Episode.playEpisodeTimeOut = (_, _) => throw fails;
        // LayoutLoaded asks the script for the bubble's text and TimeOutCallback tells it of a
        // delay. Neither may let the exception out, and a bubble that got no text has to be
        // switched off.
        player.hub.LayoutLoaded();
        Episode.TimeOutCallback(new EpisodeAction(), "");
        BattleEvent.OnRequireBubbleText = null;
        Episode.playEpisodeTimeOut = null;
        Assert.False(bubbles.staticBubbles[0].Object.IsSelfActive);
    }

    /// <summary>A round with another effect goes on asking.</summary>
    [Fact]
    public void ScriptsHearOnceThatAnEffectIsLate()
    {
        using var _ = battle.Use();
        var told = 0;
        Episode.CanExecuteBeforeResLoad = true;
        Episode.playEpisodeTimeOut = (_, _) => told++;
        // Loading counts from 0.1 and the clock moves on by 6 seconds, so the effect is already
        // late at the first of the three questions. Each is answered with false, but the script is
        // told just once.
        var late = new LateEpisode { waitResourceLoad = false, loadStartTime = 0.1f };
        battle.Seconds(6);
        for (var i = 0; i < 3; i++) Assert.False(late.IsPlaying());
        Episode.CanExecuteBeforeResLoad = false;
        Episode.playEpisodeTimeOut = null;
        Assert.Equal(1, told);
    }

    [Fact]
    public void PartsOfASkillWithoutTargetsAreLeftOut()
    {
        using var _ = battle.Use();
        var skill = battle.Skill(1, 1, null, 0.1f, 0.2f);
        // The timeline keeps its blow at 0.2 while the targets belonging to it are removed. That
        // blow has to pass without an event, and without an error that would end the test.
        skill.onHitAction.RemoveAt(1);
        battle.Player.Play();

        battle.Seconds(0.5f);

        Assert.Equal(["BattleBegin", "1:-1"], battle.Seen);
    }

    [Fact]
    public void ARoundWaitsForAllWhoBeginWithIt()
    {
        using var _ = battle.Use();
        battle.Player.RoundStart(1, 0);
        battle.Player.AppendCountDamage(2, 0, -5, 0);
        battle.Skill(1, 0.5f, null, 0.05f);
        battle.Player.Play();

        // Had the skill begun together with the round, its blow at 0.05 would be seen by now. It
        // is missing, so the skill waits for the damage that opens the round, and strikes before
        // 0.35.
        battle.Seconds(0.15f);
        Assert.Equal(["BattleBegin", "0:-5"], battle.Seen);
        battle.Seconds(0.2f);
        Assert.Equal("1:-1", battle.Seen[^1]);
        Assert.Equal(1, battle.Player.CurrentRound);
    }

    [Fact]
    public void LinesOfTheReportAreFoundByTimeAndBack()
    {
        using var _ = battle.Use();
        var player = battle.Player;
        foreach (var (line, next) in new[] { (4, 0.5f), (7, 0.75f) }) battle.Skill(1, 1, next, 0.1f).reportIndex = line;
        player.ExecuteBattleDuration();

        Assert.Equal(1.25, player.GetBattlePredictTime(0), 3);
        Assert.Equal((0, 4, 7, 0),
            (player.GetReportIndexByTime(0, -1), player.GetReportIndexByTime(0, 0.49), player.GetReportIndexByTime(0, 0.5), player.GetReportIndexByTime(0, 2)));
        Assert.Equal((0, 0.5, 0.5),
            (player.GetTimeByTargetReportIndex(0, 4), player.GetTimeByTargetReportIndex(0, 7), player.GetTimeByTargetReportIndex(0, 9)));
    }

    [Fact]
    public void EpisodesOfAFinishedBattleKnowNothingOfItInTheNext()
    {
        using var _ = battle.Use();
        var skill = battle.Skill(1, 0.5f, null, 0.1f, 0.2f);
        // Gives the skill a property, besides its blows, that must be gone later. Clearing the
        // battle hands the episode back for use again, so the next Skill returns the same object,
        // which may hold only what the new call put in: no blows, no "die" and a single target.
        skill.SetSkillProperty("die", 1);
        battle.Player.ClearBattle();
        battle.Player.hub = battle.Stage.World.Find<BattleComponentHub>();
        battle.Heroes(1, 2);

        var again = battle.Skill(1, 0.5f, null);

        Assert.Same(skill, again);
        Assert.Equal((0, 0, 1), (again.onHitAction.Count, again.GetSkillProperty("die"), again.targets.Count));
    }

    [Fact]
    public void AHeroWhoLeavesBeforeHisCardHasComeLeavesItToNobody()
    {
        using var _ = battle.Use();
        battle.Player.RegisterActor(4, 3, "battle/heroes/late.prefab");
        // No frame passes between registering and clearing, so the hero leaves while his card is
        // still on its way. The weapon registered next must not come with that card's path.
        battle.Player.ClearBattle();

        battle.Player.RegisterWeapon(13);

        Assert.Null(battle.Player.GetWeapon(13, false)!.GetResourceName());
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ADialogueThatAScriptShowsTakesTapsAsLongAsItIsThere(bool isStopped)
    {
        using var _ = battle.Use();
        var world = battle.Stage.World;
        var hub = battle.Player.hub!;
        var others = 0;
        hub.input = world.Create<BattleInput>("Input", hub.Transform);
        // This handler was there before the dialogue and counts the taps that get through to it.
        // It answers true to each.
        hub.input.RegisterOnClickHandler(_ => ++others > 0);
        var line = world.Create<Text>("Line", world.Create<Canvas>("Canvas").Transform);
        line.Content = "What a long way to say so little";
        line.Object.Add<Zuz.UI.LocalizationText>().TextKey = 7;
        var told = 0;
        BattleEvent.OnBattleDialog = key => told = key;
        var dialog = world.Create<BattleCutsceneDialog>("Dialogue");
        dialog.player = battle.Player;
        // At this speed no letter of the line is shown after half a second. The first tap
        // completes the text and is used up by the dialogue; once that is stopped or destroyed,
        // the next tap reaches the other handler.
        dialog.textSpeed = 1;
        dialog.shotList = [new() { scripts = [line] }];

        dialog.Play();
        battle.Seconds(0.5f);
        Assert.Equal(("", 7), (line.Content, told));
        battle.Stage.Press(300, 600);
        battle.Stage.Frames(3);
        Assert.Equal(("What a long way to say so little", 0), (line.Content, others));

        if (isStopped) dialog.Stop();
        else dialog.Object.DestroyNow();
        battle.Stage.Press(300, 600);
        battle.Stage.Frames(3);
        Assert.Equal(1, others);
    }

    /// <summary>The battle waits for its end.</summary>
    [Fact]
    public void AStoryInWhichSomethingFailsIsOver()
    {
        using var _ = battle.Use();
        var dialog = battle.Stage.World.Create<BattleCutsceneDialog>("Dialogue");
        // The first shot fades in, so the story is under way when it comes to the null entry and
        // fails there. It must then count as over and not as playing for ever.
        dialog.shotList = [new() { fadeIn = new() }, null!];
        dialog.Play();
        Assert.True(dialog.IsPlaying());
        battle.Seconds(1.5f);
        Assert.False(dialog.IsPlaying());
    }

    [Fact]
    public void AStoryThatAScriptBeginsAnewWhileItIsToldGoesOn()
    {
        using var _ = battle.Use();
        var line = battle.Stage.World.Create<Text>("Line");
        line.Content = "Once upon a time";
        line.Object.Add<Zuz.UI.LocalizationText>();
        var dialog = battle.Stage.World.Create<BattleCutsceneDialog>("Dialogue");
        dialog.shotList = [new() { scripts = [line] }];
        BattleEvent.OnBattleDialog = _ =>
        {
            // The handler removes itself first, as the Play below tells of the same word again and
            // would otherwise call it without end.
            BattleEvent.OnBattleDialog = null;
            dialog.Stop();
            dialog.Play();
        };
        dialog.Play();
        battle.Stage.Frames(2);
        Assert.True(dialog.IsPlaying());

        // One whose routines a script ends is over: the battle would wait for it for ever.
        dialog.StopRoutines();
        Assert.False(dialog.IsPlaying());
    }

    /// <summary>Its routines end with that.</summary>
    [Fact]
    public void WhatIsHiddenWithItsStageHangsNowhereWhenItComesBack()
    {
        using var _ = battle.Use();
        var world = battle.Stage.World;
        var stage = world.Create<Canvas>("Canvas");
        var lines = new[] { "One", "Two" }.Select(words => world.Create<Text>(words, stage.Transform)).ToArray();
        foreach (var line in lines) line.Content = line.Name;
        var dialog = world.Create<BattleCutsceneDialog>("Dialogue", stage.Transform);
        dialog.textSpeed = 1;
        dialog.report = false;
        dialog.shotList = [new() { scripts = [lines[0]] }];
        var narrator = world.Create<BattleCutsceneNarration>("Narrator", stage.Transform);
        narrator.textSpeed = 1;
        narrator.report = false;
        narrator.shotList = [new() { scripts = [new() { txt = lines[1], style = BattleCutsceneNarration.AnimationStyle.Type }] }];
        var bubbles = world.Create<BattleTalkingBubbleManager>("Bubbles", stage.Transform);
        // The bubble takes 5 seconds, as does the preview below, and both texts are typed slowly.
        // All of them are therefore in the middle of something when the stage is hidden after half
        // a second.
        bubbles.style = new() { alpha = Curve.Linear((0, 1), (5, 1)) };
        var bubble = world.Create("Bubble", bubbles.Transform, typeof(Image), typeof(Text), typeof(BattleTalkingBubble)).Get<BattleTalkingBubble>()!;
        bubble.manager = bubbles;
        var heard = new List<string>();
        var preview = world.Create("Preview", stage.Transform, typeof(UIAssistant), typeof(TimelinePlayer)).Get<UIAssistant>()!;
        preview.director = preview.Get<TimelinePlayer>();
        // Whoever fails keeps nobody from hearing, and nothing from playing.
        preview.RegisterHandler(_ => throw new InvalidOperationException());
        preview.RegisterHandler(heard.Add);

        dialog.Play();
        narrator.Play();
        bubble.Show("Hello");
        preview.Play(new() { OwnLength = 5 });
        battle.Seconds(0.5f);
        Assert.Equal(["", ""], lines.Select(line => line.Content));
        stage.Object.SetActive(false);
        // This bubble is asked for while the stage is hidden, where no routine could take it away
        // later, so it must not remain as a child of the manager either.
        bubbles.Show(new("Late bubble", typeof(Image), typeof(Text), typeof(BattleTalkingBubble)), "Too late", default);
        battle.Seconds(0.5f);
        stage.Object.SetActive(true);
        Assert.False(dialog.IsPlaying() || narrator.IsPlaying());
        // Both texts were empty while being typed; ended halfway, they must get their full words
        // back.
        Assert.Equal(["One", "Two"], lines.Select(line => line.Content));
        Assert.Equal((0, 0), (bubbles.Transform.ChildCount, bubbles.dynamicBubbles.Count));
        battle.Stage.Frames();
        Assert.Equal(["PlayBegin", "PlayEnd"], heard);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void AHaltLastsUntilItIsEndedAndNoLongerThanTheFight(bool byTap)
    {
        using var _ = battle.Use();
        var player = battle.Player;
        var input = player.hub!.input = battle.Stage.World.Create<BattleInput>("Input", player.hub.Transform);
        var lasts = true;
        // Either a tap ends the halt or the condition does once it yields false. Until then the 3
        // seconds must bring nothing but BattleBegin, although the skill needs only one.
        if (byTap) player.SetupSuspend(1, "");
        else player.SetupSuspendNew(1, "", () => lasts);
        battle.Skill(1, 1, null, 0.5f);

        player.Play();
        battle.Seconds(3);
        Assert.Equal(["BattleBegin"], battle.Seen);
        if (byTap) battle.Stage.Press(100, 100);
        lasts = false;
        battle.Seconds(2);
        Assert.Equal("BattleEnd", battle.Seen[^1]);

        // The condition holds again before the replay, so the battle halts anew. Only the halt
        // that waits for a tap has a click handler, and stopping the battle in the middle of the
        // halt must remove it.
        lasts = true;
        player.Replay();
        battle.Seconds(1);
        Assert.Equal(byTap ? 1 : 0, input.clickHandlers.Count);
        player.Stop();
        Assert.Empty(input.clickHandlers);
    }

    /// <summary>The battle begins with somebody who says a word.</summary>
    private void Speak()
    {
        var template = new SceneObject("Dialogue", typeof(BattleCutsceneDialog));
        var line = new SceneObject("Line", typeof(Text), typeof(Zuz.UI.LocalizationText));
        line.Transform.SetParent(template.Transform);
        template.Get<BattleCutsceneDialog>()!.shotList = [new() { scripts = [line.Get<Text>()] }];
        // This call creates the entry in prelude whose prefab is then replaced by the template, so
        // it has to come first.
        battle.Player.SetupPreludeCutscene("");
        ((EpisodeCutscene)battle.Player.prelude[0]).prefab = template;
    }
}
