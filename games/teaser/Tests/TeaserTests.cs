/*
 * Plays the questions as a person would and checks what the game shows, what it stores and when it
 * closes. The two classes for odd and even numbers feed TeaserTests.Answer, which tries a wrong
 * move and then the right one. Other tests use an Opening, which builds a client world and a
 * question in it and gives access to the stage, the player, the person who knows the solutions and
 * the stored preferences. A test acts, lets the stage run and then looks objects up by name, so
 * renaming an object in the game can break a wait here. Stored values outlast closing and opening
 * within one Opening.
 */
using Client.Games;
using Kesh;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Sdk.Base;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Sdk.Center;
using KeshPuzzlewick.SampleFrame02.Scripts.Componet;
using KeshPuzzlewick.Scripts.Common;
using KeshPuzzlewick.Scripts.KESH;
using KeshPuzzlewick.Scripts.Level;

namespace Tests.Games;

/// <summary>All questions, in two classes that can run side by side.</summary>
[Collection("client")]
public class TeaserOddQuestionTests
{
    /// <summary>
    /// The numbers follow the table of solutions, so a new solution is tested without a change
    /// here. With five solutions this gives 1, 3 and 5.
    /// </summary>
    public static TheoryData<int> Questions => [.. Enumerable.Range(1, TeaserPlayer.Solutions.Count).Where(int.IsOddInteger)];

    [Theory, MemberData(nameof(Questions))]
    public void AQuestionIsSolvedByItsAnswerOnly(int level) => TeaserTests.Answer(level);
}

[Collection("client")]
public class TeaserEvenQuestionTests
{
    /// <summary>
    /// The other half: with five solutions 2 and 4, so that no question is missed or played twice.
    /// </summary>
    public static TheoryData<int> Questions => [.. Enumerable.Range(1, TeaserPlayer.Solutions.Count).Where(int.IsEvenInteger)];

    [Theory, MemberData(nameof(Questions))]
    public void AQuestionIsSolvedByItsAnswerOnly(int level) => TeaserTests.Answer(level);
}

[Collection("client")]
public class TeaserTests
{
    /// <summary>What one tries first leaves the question open, and it can still be answered.</summary>
    internal static void Answer(int level)
    {
        using var game = new Opening(level);
        game.Person.Stumble(level);
        // The time lets a wrong move be judged and its consequences pass, before the absence of
        // the result button means anything and before the question is solved.
        game.Stage.Seconds(7);
        Assert.Null(game.World.Find("Btn_Com"));
        game.Person.Solve(level);
        game.Stage.Until(() => game.World.Find("Btn_Com") != null, 10, $"the end of question {level}");
    }

    /// <summary>As when a line breaks while it is fetched for the first time.</summary>
    [Theory, InlineData("mainui"), InlineData("levelpanel")]
    public void TheHostHearsThatAPanelCannotBeHad(string panel)
    {
        using var host = new TestHost(PuzzlewickEnter.Instance);
        host.Open();
        // Deliver answers requests for assets. Null stands for one that could not be fetched, and
        // all other paths get the real asset.
        host.Deliver(path => path.EndsWith($"{panel}.prefab") ? null : host.World.Assets.Get<EngineObject>(path));
        host.Stage.Frames(30);
        // After 30 frames there may be new requests, which are answered in the same way. The host
        // must still hear a single "Close" and nothing else.
        host.Deliver(path => path.EndsWith($"{panel}.prefab") ? null : host.World.Assets.Get<EngineObject>(path));
        host.Stage.Frames(2);
        Assert.Equal(["Close"], host.Heard);
    }

    [Fact]
    public void AFingerThatCameDownBeforeTheLastCutWasJudgedCutsNothing()
    {
        using var game = new Opening(37);
        game.Person.Cut(1);
        var hand = game.Stage.World.Device.Worlds;
        // The finger comes down right after the first cut, without a frame for judging it. It
        // moves only 7 seconds later, and a line from that early point must not count as a second
        // cut.
        hand.PointerDown(game.Player.PointOf(new Vector3(0, 0.4f, 0)));
        game.Stage.Seconds(7);
        hand.PointerMove(game.Player.PointOf(new Vector3(0, -5.2f, 0)));
        game.Stage.Frames(2);
        hand.PointerUp(default);
        game.Stage.Frames(2);
        // The text for the left part would be visible if the stroke had cut something.
        Assert.False(game.Player.Find<DivideLevelBehavior0>().textLeft.Object.IsActive);
    }

    [Fact]
    public void AfterAnAnswerComesTheNextQuestion()
    {
        using var game = new Opening(1);
        game.Person.Solve(1);
        game.Stage.Until(() => game.World.Find("Btn_Next") != null, 10, "the result");
        // A long look at the result must not count as time for the answer, otherwise the coins at
        // the end would be fewer.
        game.Stage.Seconds(40);
        game.Player.Press("Btn_Next");
        game.Stage.Until(() => game.World.Find("umbrella") != null, 5, "the second question");
        game.Person.Solve(2);
        game.Stage.Until(() => game.World.Find("Btn_Replay") != null, 10, "its result");
        game.Stage.Seconds(1);
        game.Player.Press("Btn_Replay");
        game.Stage.Until(() => game.World.Find("umbrella") != null, 5, "the second question again");
        // Playing a question again must also clear its result away.
        Assert.Null(game.World.Find("Btn_Com"));
        // Also for the client, which offers the question after it, and has paid for both answers as quick ones.
        Assert.Equal((2, 120), (game.Memory.GetInt("games/teaser/won"), game.Memory.GetInt("coins")));
    }

    /// <summary>Nothing can come between an answer and its result, and whoever closes the game has answered all the same.</summary>
    [Fact]
    public void AnAnswerCountsAtOnce()
    {
        using var game = new Opening(2);
        game.Person.Solve(2);
        // The count is expected within a second, well before the result would come up.
        game.Stage.Until(() => game.Memory.GetInt("games/teaser/won") == 2, 1, "the count");
        game.Player.Press("Btn_Menu");
        game.Stage.Frames(5);
        // The menu button was pressed between answer and result. The menu's start button would
        // show that it had got in between.
        Assert.Null(game.World.Find("Btn_Start"));
    }

    [Fact]
    public void NobodyCheersAQuestionThatBeginsAnew()
    {
        using var game = new Opening(1);
        game.Person.Solve(1);
        // The confetti must be seen first, otherwise its absence after the reset would prove
        // nothing.
        game.Stage.Until(IsCheered, 3, "the confetti");
        PuzzlewickEnter.Instance.Reset();
        game.Stage.Frames(2);
        Assert.False(IsCheered());

        bool IsCheered() => Array.Exists(game.World.FindAll<Emitter>(), static effect => effect.Name.StartsWith("PS_"));
    }

    [Fact]
    public void AfterTheAnswerNothingIsWrong()
    {
        using var game = new Opening(2);
        game.Person.Solve(2);
        // A press on the sun after the solution would be a wrong answer if the question still
        // listened.
        game.Player.Press("sun");
        // The wait ends on whichever comes first, so a cross is caught while it is visible and not
        // missed because the result came later.
        game.Stage.Until(() => IsCrossed() || game.World.Find("Btn_Com") != null, 10, "the result");
        Assert.False(IsCrossed());

        bool IsCrossed() => Array.Exists(game.World.FindAll<ComponentMgr>(), static mark => mark.Name.StartsWith("errorx"));
    }

    /// <summary>A moon that sails on leaves its rocket in the air.</summary>
    [Fact]
    public void WhatWasMetStays()
    {
        using var game = new Opening(39);
        // The moon is fetched before solving, and its position is read only after the landing has
        // been counted. From then on it must not move at all, so the positions are compared
        // exactly.
        var moon = game.World.Find<ItemMoveLevelBehavior>()!.Item2.Transform;
        game.Person.Solve(39);
        game.Stage.Until(() => game.Memory.GetInt("games/teaser/won") == 39, 5, "the landing");
        var place = moon.Position;
        game.Stage.Seconds(0.5f);
        Assert.Equal(place, moon.Position);
    }

    [Fact]
    public void TheResultComesAlthoughWhoListensFails()
    {
        using var game = new Opening(2);
        // The exception comes out of the callback for the confetti, in the middle of the way to
        // the result, which has to arrive all the same.
        game.World.Find<GameMgr>()!.ParticleCallback = () => throw new InvalidOperationException("at the confetti");
        game.Person.Solve(2);
        game.Stage.Until(() => game.World.Find("Btn_Com") != null, 10, "the result");
    }

    /// <summary>One result is enough.</summary>
    [Fact]
    public void WhoHasSeenTheResultIsBackAtTheClientWithHisReward()
    {
        using var game = new Opening(2);
        game.Person.Solve(2);
        game.PressWhenThere("Btn_Com");
        game.Stage.Seconds(1);
        Assert.Equal(GAME_STATE.NONE, PuzzlewickEnter.Instance.State());
        // Only the client's own world is left, so the world of the game has been removed and not
        // just hidden.
        Assert.Equal(1, game.Stage.World.Device.Worlds.Count);
        Assert.True(game.Memory.GetInt("games/teaser/stars 2") > 0);
    }

    [Fact]
    public void WhoOpensTheNextQuestionAtOnceKeepsIt()
    {
        using var game = new Opening(2);
        game.Person.Solve(2);
        game.PressWhenThere("Btn_Com");
        // The win is known before the old question has finished closing, and the next one is
        // opened at that moment.
        game.Stage.Until(() => GameHost.Of(game.Stage.World).HasWon == true, 3, "the end");
        game.Open(3);
        // Open has already waited for this state and run ten more frames. The check shows that the
        // end of question 2 did not close question 3 in the meantime.
        Assert.Equal(GAME_STATE.PLAYING, PuzzlewickEnter.Instance.State());
    }

    /// <summary>A fish on a cactus floats back in a bubble, and everything is as it was.</summary>
    [Fact]
    public void WhatWentWrongBeginsAnewWithItsText()
    {
        using var game = new Opening(28);
        game.Person.Stumble(28);
        // The plank must be seen to vanish first. Without this wait the one for the new beginning
        // would be met at once by the old plank.
        game.Stage.Until(() => game.World.Find("plank") == null, 5, "the fall");
        game.Stage.Until(() => game.World.Find("Back") != null, 10, "the way back");
        game.Stage.Until(() => game.World.Find("plank") != null, 10, "the new beginning");
        game.Stage.Seconds(0.5f);
        Assert.NotNull(game.World.Find("Text_Title"));
    }

    /// <summary>Straight down it meets neither the pig nor the spikes.</summary>
    [Fact]
    public void AnAppleThatNothingHoldsBackBeginsAnew()
    {
        using var game = new Opening(52);
        // The shelf is tapped last, and finding it there is the sign that the question has begun
        // anew.
        game.Person.TapAll("right plank", "left plank", "shelf");
        game.Stage.Until(() => game.World.Find("shelf") != null, 10, "the new beginning");
    }

    /// <summary>One of them falls, the other one flies past.</summary>
    [Theory, InlineData(28), InlineData(39)]
    public void AQuestionThatWasLeftAfterAFailureStaysAway(int level)
    {
        using var game = new Opening(level);
        game.Person.Stumble(level);
        game.Stage.Until(() => game.World.Find("errorx.prefab(Clone)") != null, 10, "the cross");
        game.Player.Press("Btn_Menu");
        // A new beginning is already on its way when the player leaves. These seconds give it time
        // to come, and it must not bring the level back.
        game.Stage.Seconds(3);
        Assert.Null(game.World.Find<TitledLevel>());
    }

    /// <summary>The client's sign and the back key close it in the middle of everything.</summary>
    [Fact]
    public void WhatWasEarnedOrPaidForIsKeptWhileItStillFlies()
    {
        using var game = new Opening(1);
        game.Person.Solve(1);
        game.PressWhenThere("Btn_Get");
        // The coins are still flying to the counter, but the amount must already be stored.
        Close();
        Assert.Equal(100, game.Memory.GetInt("_money"));

        // Enough money for the purchase below. The gift of the day is collected first and brings
        // one bulb.
        game.Memory.Set("_money", 500);
        game.Open(1);
        game.PressWhenThere("Btn_Menu");
        game.PressWhenThere("Btn_Get");
        Close();
        Assert.Equal((1, 1), (game.Memory.GetInt("_signCount"), game.Memory.GetInt("_bulb")));

        game.Open(1);
        game.PressWhenThere("Btn_Menu");
        game.PressWhenThere("Btn_Shop");
        game.PressWhenThere("Btn_GetByMoney3");
        // The display still has the old count while the new bulbs fly. Stored are already 6 bulbs
        // instead of 1, and 50 coins of the 500, so five bulbs cost 450.
        Assert.Equal("x1", game.World.Find("Txt_Bulb")!.Get<Text>()!.Content);
        Close();
        Assert.Equal((50, 6), (game.Memory.GetInt("_money"), game.Memory.GetInt("_bulb")));

        void Close()
        {
            // A few frames let the press take effect, but not the flight that follows it. The game
            // is then closed from outside, without any button of its own.
            game.Stage.Frames(3);
            using (game.Stage.World.Use()) PuzzlewickEnter.Instance.Close();
        }
    }

    /// <summary>Tables say how much. What stands in their way is as good as a full disk.</summary>
    [Fact]
    public void OneEarnsCoinsAlsoWhereTheTablesCannotBeWritten()
    {
        using var game = new Opening(1);
        // The game is closed before its tables are touched and opened again afterwards, so that it
        // has to do without them from its start.
        using (game.Stage.World.Use()) PuzzlewickEnter.Instance.Close();
        var tables = Directory.GetDirectories(game.Stage.World.Device.Folders.Persistent, "Release", SearchOption.AllDirectories).Single();
        Directory.Delete(tables, true);
        // A file now has the name of the folder, so neither the folder nor anything in it can be
        // created. Single above fails if there is not exactly one such folder.
        File.WriteAllText(tables, "");
        game.Open(1);
        game.Person.Solve(1);
        game.PressWhenThere("Btn_Get");
        Assert.Equal(100, game.Memory.GetInt("_money"));
    }

    /// <summary>Without a network an advert is over before the shade that keeps fingers away has come.</summary>
    [Fact]
    public void NoShadeStaysAfterAnAdvert()
    {
        using var game = new Opening(1);
        // Both values together mark the gifts of the day as taken, so the menu opens without them
        // in front of the shop button.
        game.Memory.Set("LoginYear", 2099);
        game.Memory.Set("LoginDay", 366);
        game.PressWhenThere("Btn_Menu");
        game.PressWhenThere("Btn_Shop");
        game.PressWhenThere("Btn_GetByAd");
        game.Stage.Seconds(2);
        Assert.Equal(1, game.Memory.GetInt("_bulb"));
        // This press gets through only if no shade lies over the shop any more.
        game.Player.Press("Btn_Close");
        game.Stage.Until(() => game.World.Find("Btn_Start") != null, 3, "the menu again");
    }

    [Fact]
    public void NobodyWatchesASecondAdvertForTheSameReward()
    {
        using var game = new Opening(1);
        game.Person.Solve(1);
        using var _ = game.World.Use();
        // With an SDK added, the advert does not end by itself. The test decides when it is over
        // by raising the event, and can look at the money before that.
        ADCenter.Instance.AddSDK(new ADSDK());
        game.PressWhenThere("Btn_GetDouble");
        // Pressing the button alone must not pay; the reward depends on the end of the advert.
        Assert.Equal(0, game.Memory.GetInt("_money"));
        ADCenter.Instance.CallDidGameRewardADEvent(ADCenter.ADEvent.CallFinish, null);
        Assert.NotEqual(0, game.Memory.GetInt("_money"));
        // The button is still there but can no longer be pressed, so one answer is doubled once.
        Assert.False(game.World.Find("Btn_GetDouble")!.Get<Button>()!.IsInteractive);
    }

    [Fact]
    public void AGiftThatAnAdvertHasDoubledIsTakenForToday()
    {
        using var game = new Opening(1);
        game.PressWhenThere("Btn_Menu");
        using var _ = game.World.Use();
        ADCenter.Instance.AddSDK(new ADSDK());
        game.PressWhenThere("Btn_GetDouble");
        // The end of the advert hands out the doubled gift. The plain button must go with it, or
        // the same gift could be taken twice.
        ADCenter.Instance.CallDidGameRewardADEvent(ADCenter.ADEvent.CallFinish, null);
        Assert.Null(game.World.Find("Btn_Get"));
    }

    [Fact]
    public void WhoeverLooksAtHisGiftsAtMidnightSeesTheNextOne()
    {
        using var game = new Opening(1);
        game.PressWhenThere("Btn_Menu");
        game.PressWhenThere("Btn_Get");
        game.Stage.Seconds(1.5f);
        Assert.Null(game.World.Find("Btn_Get"));
        // Setting the stored date to yesterday has the effect of midnight passing while the gifts
        // are open. No button is pressed, so the panel has to notice the new day by itself within
        // about a second.
        using (game.World.Use()) KeshPuzzlewick.Scripts.Common.GameDataMgr.Instance.dateTime = DateTime.Now.AddDays(-1);
        game.Stage.Seconds(1.1f);
        Assert.NotNull(game.World.Find("Btn_Get"));
    }

    [Fact]
    public void AfterAWholeWeekAllGiftsCanBeTakenAgain()
    {
        using var game = new Opening(1);
        // Seven gifts have been taken. The game is opened again after this, so that it starts from
        // the stored count.
        game.Memory.Set("_signCount", 7);
        game.Open(1);
        game.PressWhenThere("Btn_Menu");
        game.Stage.Until(() => game.World.Find("Img_Item1") != null, 5, "the gifts");
        // A check mark would mean a gift that counts as taken, and in a new week there is none
        // yet.
        Assert.Null(game.World.Find("Img_check"));
    }

    [Fact]
    public void TheMenuLeadsToQuestionsThatWereSolved()
    {
        using var game = new Opening(4);
        // The clock was wrong once.
        game.World.Device.Preferences.Set("LoginYear", 2099);
        game.Player.Press("Btn_Menu");
        // The first time of a day there are gifts.
        game.Stage.Until(() => game.World.Find("Img_Item1") != null, 5, "the gifts");
        game.Stage.Seconds(1);
        game.Player.Press("Btn_Return");
        game.Stage.Until(() => game.World.Find("Btn_Level") != null, 5, "the menu");
        // The socket belongs to question 4, which must be gone while the menu is open.
        Assert.Null(game.World.Find("socket"));
        game.Stage.Seconds(1);
        game.Player.Press("Btn_Level");
        game.Stage.Until(() => game.World.Find("Grid") != null, 5, "the list");
        game.Stage.Seconds(1);
        game.Player.Press("Grid/1");
        game.Stage.Until(() => game.World.Find("door") != null, 5, "the first question");
        Assert.Null(game.World.Find("Grid"));
    }

    /// <summary>There are ninety questions, and room for 28.</summary>
    [Fact]
    public void TheListOpensWhereThePlayerIs()
    {
        using var game = new Opening(85);
        game.OpenList();
        Assert.Equal("Quiz85", game.Player.Find("Grid/85/Txt_Index").Get<Text>()!.Content);
        // The entry is pressed without scrolling first, since the list should have opened at this
        // place.
        game.Player.Press("Grid/85");
        game.Stage.Until(() => game.World.Find("drum") != null, 5, "the question");
        Assert.Equal("Quiz85", game.World.Find("Txt_Title")!.Get<Text>()!.Content);
    }

    [Fact]
    public void WhoeverHasSolvedAllFindsTheListAtItsEnd()
    {
        using var game = new Opening(90);
        // The number of the last question is set directly, which saves playing all of them. A
        // vertical position of 0 is the end of the list.
        using (game.World.Use()) GameDataMgr.Instance.PassedIndex = 90;
        game.OpenList();
        Assert.InRange(game.World.Find("Grid")!.GetAbove<ScrollView>()!.VerticalPosition, -0.01f, 0.01f);
    }

    [Fact]
    public void QuestionsSpeakTheLanguageOfTheSettings()
    {
        using var game = new Opening(1);
        // Each call presses a button and waits for something that only the next view shows, so the
        // steps must stay in this order.
        Press("Btn_Menu", "Img_Item1");
        Press("Btn_Return", "Btn_Setting");
        Press("Btn_Setting", "Btn_Spanish");
        Press("Btn_Spanish", "Btn_Close");
        Press("Btn_Close", "Btn_Start");
        Press("Btn_Start", "key");
        game.Stage.Until(() => game.World.Find("Text_Title")?.GetBelow<Text>(true)?.Content == "Abre la puerta.", 5, "the question in Spanish");
        game.Person.Tap("key");
        // Title and answer are drawn by different kinds of text, so both are checked.
        game.Stage.Until(() => game.World.Find("Says")?.GetBelow<TextRenderer>(true)?.Text == "¡Jiji! Hace cosquillas.", 5, "the answer in Spanish");
        // Opening anew shows that the choice was stored and did not only change the texts that
        // were visible.
        game.Open(1);
        game.Stage.Until(() => game.World.Find("Text_Title")?.GetBelow<Text>(true)?.Content == "Abre la puerta.", 30, "Spanish the next time");

        void Press(string button, string next)
        {
            game.Player.Press(button);
            game.Stage.Until(() => game.World.Find(next) != null, 5, next);
            game.Stage.Seconds(1);
        }
    }

    /// <summary>Even when it was solved a moment ago: that result never comes.</summary>
    [Fact]
    public void AQuestionBeginsAnewAsItStands()
    {
        using var game = new Opening(2);
        // Kept for comparison, since World could return another one later. A reset must reuse this
        // world.
        var world = game.World;
        game.PressWhenThere("Btn_Hint");
        game.Stage.Until(() => world.Find("PL_Hint") != null, 2, "the hint");
        game.Person.Solve(2);
        // The answer is counted before the result appears, so the reset below falls into the gap
        // between them.
        game.Stage.Until(() => game.Memory.GetInt("games/teaser/won") == 2, 1, "the answer");
        using (game.Stage.World.Use()) PuzzlewickEnter.Instance.Reset();
        Assert.Equal((true, false), (game.World == world, world.Find("PL_Hint") != null));
        // Long enough for the result of the first answer to come, if the reset had left it
        // pending.
        game.Stage.Seconds(4);
        Assert.Null(world.Find("Btn_Com"));
        // The question must also be open again, not just free of its old result.
        game.Person.Solve(2);
        game.Stage.Until(() => world.Find("Btn_Com") != null, 10, "its result");
    }

    /// <summary>Whichever picture it comes in, also the last one of the tick.</summary>
    [Fact]
    public void AQuestionThatBeginsAnewDuringItsTickIsOpen()
    {
        using var game = new Opening(5);
        // The answer takes effect some frames after it is given. Each round resets one frame later
        // than the round before, from 20 to 39, so that one of them meets the tick itself.
        for (var pictures = 20; pictures < 40; pictures++)
        {
            game.Person.Solve(5);
            game.Stage.Frames(pictures);
            using (game.Stage.World.Use()) PuzzlewickEnter.Instance.Reset();
            game.Stage.Seconds(1);
            Assert.Null(game.World.Find("Won"));
        }
    }

    [Fact]
    public void ASpaceBringsBulbsUnlessItIsWritten()
    {
        using var game = new Opening(12);
        Press();
        // The first space raises the count to 10. After the press on the answer field the same key
        // is typed into it, and the count must stay where it is.
        Assert.Equal("10", game.World.Find("Txt_Bulb")!.Get<Text>()!.Content);
        game.Player.Press("Answer");
        Press();
        Assert.Equal(10, game.Memory.GetInt("_bulb"));

        void Press()
        {
            game.World.Input.KeyDown(Key.Space);
            // Frames between down and up let the game see the key in both states.
            game.Stage.Frames(2);
            game.World.Input.KeyUp(Key.Space);
            game.Stage.Frames(2);
        }
    }

    /// <summary>Its keys are other ones.</summary>
    [Fact]
    public void WhatAnEarlierVersionHasKeptIsThere()
    {
        using var game = new Opening(12);
        game.Memory.Set("puzzlewick/_bulb", 7);
        // The key is stored while the game runs, so a second opening is needed for the game to
        // look for it.
        game.Open(12);
        Assert.Equal("7", game.World.Find("Txt_Bulb")!.Get<Text>()!.Content);
    }

    [Fact]
    public void WhatCannotBeMovedAnswersToWhoeverDrawsAtIt()
    {
        using var game = new Opening(1);
        // A tap on the key makes it speak. A stroke that begins on it must do the same, because
        // the key itself does not follow the finger.
        game.Person.Drag("key", "padlock");
        game.Stage.Until(() => game.World.Find("Says") != null, 3, "the answer");
    }

    /// <summary>One eye winks, and only that tells how many there are.</summary>
    [Fact]
    public void WhoeverThinksLongStillSeesWhatTheQuestionShows()
    {
        using var game = new Opening(53);
        // The question's clock runs twenty times as fast for a while, so that a long think costs
        // little test time. It goes back to 1 before the wink is awaited.
        game.World.Clock.Scale = 20;
        game.Stage.Seconds(10);
        game.World.Clock.Scale = 1;
        // Single also checks that just one eye is closed at this moment; with none or several it
        // throws.
        var dark = game.World.FindAll<SpriteRenderer>(true).Single(eye => eye.Name == "eye" && !eye.IsActive);
        game.Stage.Until(() => dark.IsActive, 5, "a wink");
    }

    /// <summary>Else it hangs in the air between its home and the target, and nothing else can be moved.</summary>
    [Fact]
    public void WhatIsCaughtOnItsWayHomeCanStillBeTheAnswer()
    {
        using var game = new Opening(22);
        // This place misses the target, so the balloon sets off for home. The next drag follows
        // without a pause and catches it on the way.
        game.Person.Drag("air balloon", 0, -1.7f, 0.3f);
        game.Person.Drag("air balloon", "Target", 0.1f);
        game.Stage.Until(() => game.World.Find("Btn_Next") != null, 10, "the end");
    }

    /// <summary>Else it leaps behind the camera, where nobody can reach it.</summary>
    [Fact]
    public void WhoeverHoldsTheAnswerWhileAnotherOneIsJudgedCanStillGiveIt()
    {
        using var game = new Opening(22);
        game.Person.Drag("bucket", "Target");
        var balloon = game.Player.PointOf(game.Player.Find("air balloon"));
        // A slow drag over only 20 units keeps the balloon in hand while the bucket is judged as
        // wrong. What happens at the end of that judgement must not throw the held balloon out of
        // place.
        game.Player.Drag(8, balloon, balloon + new Vector2(0, 20));
        game.Stage.Seconds(2);
        game.Person.Solve(22);
        game.Stage.Until(() => game.World.Find("Btn_Next") != null, 10, "the end");
    }

    /// <summary>Wrong pairs must not take away the lines of right ones.</summary>
    [Fact]
    public void PairsThatBelongTogetherAreRightWhateverWasTriedBefore()
    {
        using var game = new Opening(48);
        // All of these are wrong except the last. The dragon's line to egg 2 is never drawn again,
        // so it must outlive everything that follows.
        game.Person.JoinAll(("chicken", "egg 2"), ("egg 1", "chef"), ("chicken", "egg 3"), ("dragon", "egg 2"));
        // A stroke from the chicken that ends at no egg. With the two pairs after it the chef has
        // egg 3, the chicken egg 1 and the dragon still egg 2.
        game.Person.Drag("chicken", 0, -5);
        game.Person.JoinAll(("chef", "egg 3"), ("chicken", "egg 1"));
        game.Stage.Until(() => game.World.Find("Btn_Next") != null, 10, "the end");
    }

    [Fact]
    public void ASecondFingerLeavesTheLineToTheFirst()
    {
        using var game = new Opening(48);
        var fingers = game.World.Input;
        Draw(0, "chicken");
        Draw(1, "chef");
        // Without a number the move belongs to finger 0, which started at the chicken. The line
        // has to follow it although finger 1 came down later.
        fingers.PointerMove(game.Player.PointOf(game.Player.Find("egg 1")));
        game.Stage.Frames(2);
        Assert.Equal(["chicken", "egg 1"], Links());
        foreach (var finger in new[] { 0, 1 }) fingers.PointerUp(default, finger);
        game.Stage.Frames(2);
        // Once both fingers are lifted, the one with number 1 may draw as well, so it is being
        // second that matters and not the number.
        Draw(1, "chef");
        fingers.PointerMove(game.Player.PointOf(game.Player.Find("egg 2")), 1);
        game.Stage.Frames(2);
        Assert.Equal(["chef", "chicken", "egg 1", "egg 2"], Links());

        // Both ends of a line have a target, so one line gives two names. Sorting makes the
        // comparison independent of the order in the world.
        IEnumerable<string> Links() => game.World.FindAll<KeshPuzzlewick.Scripts.ConnectBehavior>().Where(thing => thing.info.target != null)
            .Select(thing => thing.Name).Order();

        void Draw(int finger, string from)
        {
            var place = game.Player.PointOf(game.Player.Find(from));
            fingers.PointerDown(place, finger);
            game.Stage.Frames(2);
            // The short move after the touch makes it a stroke rather than a tap, and the frames
            // around it let the game see each step.
            fingers.PointerMove(place + new Vector2(0, 60), finger);
            game.Stage.Frames(2);
        }
    }

    /// <summary>Out of the window, where a mouse goes with its button down, or behind the signs.</summary>
    [Fact]
    public void WhatIsDraggedAwayStaysInReach()
    {
        using var game = new Opening(40);
        var carrot = game.Player.Find("carrot");
        // The pointer ends at -300 across and 1400 along the other axis. The carrot may follow
        // only so far that it stays above 0 and below 1100.
        game.Player.Drag(0.2f, game.Player.PointOf(carrot), new Vector2(-300, 1400));
        var place = game.Player.PointOf(carrot);
        Assert.True(place is { X: > 0, Y: < 1100 }, $"It lies at {place}.");
    }

    /// <summary>It must not come a step nearer each time, until it is behind one's back.</summary>
    [Fact]
    public void WhatIsWeighedAgainAndAgainStaysInReach()
    {
        using var game = new Opening(16);
        for (var time = 0; time < 12; time++)
        {
            // Even turns go to the left and odd ones to the right, so the twelfth ends on the
            // right. A small shift in depth with each weighing would add up over the twelve.
            game.Person.Drag("bear", time % 2 == 0 ? "Left pan" : "Right pan");
            game.Stage.Seconds(0.6f);
        }

        // The scales must still work after that: the bear can be picked up and put aside, and the
        // ghost solves the question.
        game.Person.Drag("bear", 0, -4.3f);
        game.Person.Drag("ghost", "Left pan");
        game.Stage.Until(() => game.World.Find("Btn_Next") != null, 10, "the end");
    }

    /// <summary>It must not slide back onto the scales by itself.</summary>
    [Fact]
    public void WhatIsTakenOffTheScalesAtOnceStaysWhereItIsPut()
    {
        using var game = new Opening(16);
        game.Person.Drag("bear", -1.2f, -0.2f, 0.1f);
        // Picked up again without a pause, while the scales may still be pulling the bear into
        // place. Its position is compared exactly, so even a slow slide back would be seen.
        game.Person.Drag("bear", 0, -4.3f, 0.1f);
        var bear = game.World.Find("bear")!.Transform;
        var place = bear.Position;
        game.Stage.Seconds(1);
        Assert.Equal(place, bear.Position);
    }

    /// <summary>With a mouse instead of a phone.</summary>
    [Fact]
    public void AShakenMouseStirsTheMilk()
    {
        using var game = new Opening(6);
        game.Person.Drag("strawberry", "Target");
        // Eight strokes of 120 units, one every 0.15 seconds. No button is held, so the movement
        // of the pointer alone has to count as shaking.
        for (var stroke = 0; stroke < 8; stroke++)
        {
            game.Stage.Seconds(0.15f);
            game.World.Input.PointerMove(new(stroke % 2 == 0 ? 300 : 420, 640));
        }

        game.Stage.Until(() => game.World.Find("Btn_Next") != null, 10, "the end");
    }

    /// <summary>Nobody has two fingers on a mouse.</summary>
    [Theory, InlineData(23), InlineData(30)]
    public void TheWheelOfAMouseDoesWhatTwoFingersDo(int level)
    {
        using var game = new Opening(level);
        for (var notch = 0; notch < 15; notch++)
        {
            // The turn goes through the device's list of worlds, as real input does, and not
            // directly to the game. Fifteen small notches with frames between them have to add up
            // to what a gesture of two fingers does.
            game.Stage.World.Device.Worlds.TurnWheel(new(360, 640), new(0, 1));
            game.Stage.Frames(3);
        }

        game.Stage.Until(() => game.World.Find("Btn_Next") != null, 10, "the end");
    }

    /// <summary>A game that a person plays.</summary>
    private sealed class Opening : IDisposable
    {
        public Opening(int level)
        {
            var host = new World();
            host.Device.Worlds.Add(host);
            // Stepping through the device's worlds moves the client and the game in it together.
            // The client's world has to be in that list before.
            Stage = new(host, host.Device.Worlds.Step);
            var page = GamePage.Games.First(page => page.Name == "teaser");
            Player = new(Stage, page.Game);
            Person = new(Player);
            Open(level);
        }

        public Stage Stage { get; }

        public GamePlayer Player { get; }

        public TeaserPlayer Person { get; }

        /// <summary>
        /// Belongs to the device and not to the question, so a test can store something, open again
        /// and have the game find it.
        /// </summary>
        public Preferences Memory => Stage.World.Device.Preferences;

        public void Open(int level)
        {
            using (Stage.World.Use()) GamePage.Games.First(page => page.Name == "teaser").Build(Stage.World, level);
            // Building only starts the question. Its objects are there for certain once the game
            // says that it is playing, and a few more frames let them take their places.
            Stage.Until(() => PuzzlewickEnter.Instance.State() == Kesh.GAME_STATE.PLAYING, 30, "the question");
            Stage.Frames(10);
        }

        public void PressWhenThere(string button)
        {
            Stage.Until(() => World.Find(button) != null, 10, button);
            // A button can be found as soon as it exists, which is earlier than it is ready to be
            // pressed, so a second passes first.
            Stage.Seconds(1);
            Player.Press(button);
        }

        /// <summary>On a day that has brought its gifts already.</summary>
        public void OpenList()
        {
            Memory.Set("LoginYear", 2099);
            Memory.Set("LoginDay", 366);
            PressWhenThere("Btn_Menu");
            PressWhenThere("Btn_Level");
            Stage.Until(() => World.Find("Grid") != null, 5, "the list");
            Stage.Seconds(1);
        }

        /// <summary>
        /// Asked from the player each time, because opening a question again can bring another
        /// world.
        /// </summary>
        public World World => Player.World;

        public void Dispose()
        {
            // The instance is static and outlives the test, so the game is closed while its stage
            // still exists, and the next test starts without it.
            PuzzlewickEnter.Instance.Close();
            Stage.Dispose();
        }
    }
}
