/*
 * Plays the miner game in a simulated host, with taps and elapsed seconds, and compares money,
 * hooks, panels and saved files with fixed numbers. A test usually opens a level with
 * TestHost.Play and keeps that world in use while it reads GI, because GI answers for the world in
 * use. Pull is the shared throw: it asks a Prospector, built by Look from the ores now lying in
 * the level, for an angle, taps when the claw gets there and returns once the claw rests again.
 * Tests of the save files close the game and call ArchiveLocalRWTool.Finish before they touch a
 * file themselves. A few need no running game and check the level generator, a formula or the
 * asset bundles directly.
 */
using Client.Games;
using Engine.Lua;
using ZaviZaror;

namespace Tests.Games;

/// <summary>
/// Tests of one collection do not run side by side, which matters here because GI, MachineCtrl and
/// GameManager are reached through static members.
/// </summary>
[Collection("client")]
public class MinerTests
{
    /// <summary>
    /// The rows fit way * (1 + mass) / 1000 for a last argument of 10: 1260 * 2 / 1000 = 2.52 and
    /// 500 * 4 / 1000 = 2.
    /// </summary>
    [Theory]
    [InlineData(1260, 0, 1.26)]
    [InlineData(1260, 1, 2.52)]
    [InlineData(500, 3, 2)]
    public void TheHeavyComesUpSlowly(float way, float mass, float seconds) => Assert.Equal(seconds, MachineState_Shrink.TimeFor(way, mass, 10), 0.001f);

    /// <summary>
    /// Big gold pays 300 of the 360 wanted and costs one of five hooks, and the small gold after it
    /// wins. One more tap follows the winning catch, and still nothing may be reported until the
    /// button on the success panel is pressed.
    /// </summary>
    [Fact]
    public void APullPaysItsOreAndHalfTheFieldWins()
    {
        using var host = new TestHost(GoldMinerEnter.Instance);
        var player = host.Play(2);
        using var here = player.World.Use();
        Assert.Equal((0, 360, 5), (GI.Data.LevelMoney, GI.Data.TargetMoney, GI.Data.HookCount));
        Pull(player, OreKind.BigGold);
        Assert.Equal((300, 4), (GI.Data.LevelMoney, GI.Data.HookCount));
        player.Seconds(1);
        Assert.Empty(host.Heard);
        Pull(player, OreKind.SmallGold);
        player.Press(new Vector2(360, 900));
        player.Seconds(1.5f);
        Assert.Empty(host.Heard);
        player.Press(player.Find<SuccessPanel>().freeReceiveBtn.Transform);
        player.Seconds(1);
        Assert.Equal(["Finish True 51"], host.Heard);
        Assert.Equal(360, GI.Data.Money);
        // Whatever happens from now on.
        ArchiveLocalRWTool.Finish();
        // Finish has to come before this read, as the file may otherwise not hold the last save
        // yet.
        Assert.Contains("\"money\":360", File.ReadAllText(Path.Combine(host.World.Device.Folders.Persistent, "save.dat")));
    }

    [Fact]
    public void WhoeverWonBeforeTheHandCameStopsTheBonusAtTheFirstTap()
    {
        using var host = new TestHost(GoldMinerEnter.Instance);
        var player = host.Play(1);
        using var here = player.World.Use();
        // Within one degree of straight down, a single throw wins level 1, so the success panel is
        // all there is to wait for.
        player.Until(() => MachineCtrl.instance!.AnimIsPlaying && MathF.Abs(MachineCtrl.instance.Angle) < 1);
        player.Press(new Vector2(360, 900));
        player.Until(() => player.World.Find<SuccessPanel>() != null);
        player.Seconds(6);
        var pay = player.Find<SuccessPanel>();
        player.Press(pay.stopBtn.Transform);
        Assert.False(pay.stopBtn.IsInteractive);
    }

    /// <summary>
    /// Going on costs 400, so 450 leaves 50 and gives one hook. The second failure is reported
    /// without another offer, although a Prop2 is in stock by then and could have been used.
    /// </summary>
    [Fact]
    public void WhoeverWasCloseMayBuyOneMoreThrowButOnlyOnce()
    {
        using var host = new TestHost(GoldMinerEnter.Instance);
        var player = host.Play(5);
        using var here = player.World.Use();
        GI.Data.Prop2 = 0;
        GI.Data.Money = 450;
        GI.Data.HookCount = 1;
        Pull(player, OreKind.Diamond);
        player.Seconds(1.5f);
        var offer = player.Find<FailPanel>();
        player.Press(offer.goOnBtn.Transform);
        player.Seconds(0.5f);
        Assert.Equal((50, 1, CurState.Play), (GI.Data.Money, GI.Data.HookCount, GI.Data.CurState));
        Assert.Empty(host.Heard);
        GI.Data.Prop2 = 1;
        Pull(player, OreKind.SmallGold);
        player.Seconds(1.5f);
        Assert.Equal(["Finish False 51"], host.Heard);
    }

    /// <summary>
    /// Tapping the present adds a spin and must not cost a hook, so five remain. Level money is
    /// then set to the target, which makes the next catch, however small, win the level.
    /// </summary>
    [Fact]
    public void APresentBringsATurnOfTheWheelAndASteadyHandABonus()
    {
        using var host = new TestHost(GoldMinerEnter.Instance);
        var player = host.Play(4);
        using var here = player.World.Use();
        player.Seconds(9);
        player.Press(player.Find<FlyGift>().gift);
        Assert.Equal((1, 5), (GI.Data.lucklySpinCount, GI.Data.HookCount));
        GI.Data.LevelMoney = GI.Data.TargetMoney;
        Pull(player, OreKind.SmallGold);
        player.Seconds(1.5f);
        var pay = player.Find<SuccessPanel>();
        // The pointer keeps moving, so the tap has to come in the moment it shows 10. The button
        // is tapped twice, yet the spins only rise from 1 to 2.
        player.Until(() => pay.pointerRotateMono.GeCurrentMultiple() == 10);
        player.Press(pay.stopBtn.Transform);
        player.Press(pay.stopBtn.Transform);
        Assert.Equal((1200, 2), (GI.Data.Money, GI.Data.lucklySpinCount));
        player.Press(pay.spinBtn.Transform);
        player.Seconds(0.5f);
        // Here left is the number of spins that must remain after the turn: 1 after the first,
        // whose reward is destroyed, and 0 after the second, whose reward is closed by its button.
        for (var left = 1; left >= 0; left--)
        {
            player.Press(player.Find<LucklySpinPanel>().spin1.Transform);
            player.Until(() => player.World.Find<RewardPanel>() != null);
            player.Seconds(0.5f);
            // A script may simply destroy it: the wheel must not wait for its end.
            if (left > 0) player.Find<RewardPanel>().Object.Destroy();
            else player.Press(player.Find<RewardPanel>().continueBtn.Transform);
            player.Seconds(0.6f);
            Assert.Equal(left, GI.Data.lucklySpinCount);
        }

        // With no spin left the wheel closes by itself; nothing here pressed its close button.
        Assert.Null(player.World.Find<LucklySpinPanel>());
    }

    /// <summary>It is gone before it would stop.</summary>
    [Fact]
    public void AWheelThatIsBeingClosedTakesNoTurn()
    {
        using var host = new TestHost(GoldMinerEnter.Instance);
        var player = host.Play(4);
        using var here = player.World.Use();
        GI.Data.lucklySpinCount = 2;
        GI.UIMgr.Create(TemplateConfig.LucklySpinPanel_path, false, PanelMaskMode.Block, null);
        player.Seconds(0.6f);
        var wheel = player.Find<LucklySpinPanel>();
        player.Press(wheel.closeBtn.Transform);
        player.Press(wheel.spin1.Transform);
        // That the wheel is not destroyed yet proves that the second tap reached it while it was
        // closing, and the count of 2 that this tap was not taken as a turn.
        Assert.Equal((2, false), (GI.Data.lucklySpinCount, wheel.IsDestroyed));
    }

    [Fact]
    public void WhatComesLateIsWaitedForWithABar()
    {
        using var host = new TestHost(GoldMinerEnter.Instance);
        host.Open(2);
        // The 4 limits this delivery, so two seconds later the game is still loading and the bar
        // stands somewhere in between. The later delivery without a limit lets the level start and
        // takes the bar away.
        host.Deliver(host.World.Assets.Get<EngineObject>, 4);
        host.Stage.Seconds(2);
        Assert.Equal(Kesh.GAME_STATE.LOADING, host.Game.State());
        // Open, unlike Play, gives no player back, so one is made by hand to look for the bar.
        var bar = new GamePlayer(host.Stage, host.Game).Find<PPLoadingPanel>();
        Assert.InRange(bar.sliderImage.Fill, 0.1f, 0.95f);
        host.Deliver();
        host.Stage.Seconds(1);
        Assert.Equal((Kesh.GAME_STATE.PLAYING, true), (host.Game.State(), bar.IsDestroyed));
    }

    /// <summary>
    /// One file names an ore type that is not known, the other has no list at all. Neither may stop
    /// the level: it gets 8 to 15 ores, the range the generator keeps to, and not the two entries
    /// of the first file.
    /// </summary>
    [Theory]
    [InlineData("{\"OreDataBases\":[{\"Type\":1},{\"Type\":99}]}")]
    [InlineData("{\"OreDataBases\":null}")]
    public void ALevelOfANewerProgramIsMadeAnew(string file)
    {
        using var host = new TestHost(GoldMinerEnter.Instance);
        host.Open(2);
        host.Deliver(path => path.EndsWith("/2.json") ? new TextAsset(file) : host.World.Assets.Get<EngineObject>(path));
        host.Stage.Seconds(1);
        using var here = host.Game.World!.Use();
        Assert.InRange(GameManager.Instance!.levelManager.oreList.Count, 8, 15);
        Assert.IsType<MachineState_Normal>(MachineCtrl.instance!.CurState);
    }

    /// <summary>The claw flies, catches and pays, and the player gets his money.</summary>
    [Fact]
    public void ALevelEndsWhoeverFailsAsHeHearsOfIt()
    {
        using var host = new TestHost(GoldMinerEnter.Instance);
        var player = host.Play(2);
        using var here = player.World.Use();
        // Every kind of event gets a listener that throws, so whichever ones a level sends between
        // the throw and the end, a failing listener is among those told.
        foreach (var news in typeof(EventConfig).GetNestedTypes()) GI.EventCtrl!.AddEvent(news, _ => throw new InvalidOperationException("a script's mistake"));
        Pull(player, OreKind.BigGold);
        Assert.Equal((300, 4), (GI.Data.LevelMoney, GI.Data.HookCount));
        Pull(player, OreKind.SmallGold);
        player.Seconds(2);
        player.Press(player.Find<SuccessPanel>().freeReceiveBtn.Transform);
        player.Seconds(1);
        Assert.Equal(["Finish True 51"], host.Heard);
    }

    /// <summary>Nobody could get past a panel without buttons.</summary>
    [Fact]
    public void APanelWorksAlsoWhenWhoeverOpenedItFails()
    {
        using var host = new TestHost(GoldMinerEnter.Instance);
        var player = host.Play(2);
        using var here = player.World.Use();
        // The last argument is called with the panel and throws. The close button must work all
        // the same, so its wiring may not depend on that call returning.
        GI.UIMgr.Create(TemplateConfig.BuyPropPanel_path, 1, PanelMaskMode.Block, GI.UIMgr.MainCanvas, null,
            _ => throw new InvalidOperationException("A script fails."));
        player.Seconds(0.5f);
        player.Press(player.Find<BuyPropPanel>().closeBtn.Transform);
        player.Seconds(0.5f);
        Assert.Null(player.World.Find<BuyPropPanel>());
    }

    /// <summary>
    /// Levels 1, 7 and 3 are asked for before anything is delivered. Only the last may fill the
    /// mine, with 9 ores and a target of 472; ores added by an earlier one would change the count,
    /// and no guide panel may appear on its behalf.
    /// </summary>
    [Fact]
    public void ALevelThatComesTooLateStaysOutOfTheNextOne()
    {
        using var host = new TestHost(GoldMinerEnter.Instance);
        var player = host.Play(2);
        using var here = player.World.Use();
        var mine = GameManager.Instance!.levelManager;
        mine.SetLevel(1);
        player.Seconds(1.5f);
        foreach (var level in new[] { 7, 3 }) mine.SetLevel(level);
        host.Deliver();
        player.Seconds(0.5f);
        Assert.Equal((9, 472), (mine.oreList.Count, GI.Data.TargetMoney));
        Assert.Null(player.World.Find<GuidePanel>());
    }

    [Fact]
    public void MusicKeepsItsLoudnessAndStaysAwayOnceItWasStopped()
    {
        using var host = new TestHost(GoldMinerEnter.Instance);
        var player = host.Play(2);
        using var here = player.World.Use();
        host.Deliver();
        var music = player.Find<AudioManager>();
        var source = music.Get<SoundSource>()!;
        music.PlayBGMWithTween(AudioConfig.BGM, true, 0.2f, 0.2f);
        player.Seconds(0.3f);
        // The loudness is changed after the fade of 0.2 seconds has ended, and must still be 0.5 a
        // while later, with the music playing.
        music.VolumeBGM = 0.5f;
        player.Seconds(0.3f);
        Assert.Equal((true, 0.5f), (source.IsPlaying, source.Volume));
        music.PlayBGMWithTween(AudioConfig.BGM, true, 0.2f, 0.2f);
        music.PlayBGM(AudioConfig.FlyCoin, true);
        // Two pieces are still on their way when the music is stopped. They arrive with the
        // delivery below, and neither may start playing then.
        music.StopBGM();
        host.Deliver();
        player.Seconds(0.5f);
        Assert.False(source.IsPlaying);
    }

    /// <summary>Its object is used again by the next one.</summary>
    [Fact]
    public void WhatWasTakenOutOfAListHearsNoMore()
    {
        using var host = new TestHost(GoldMinerEnter.Instance);
        using var here = host.Play(2).World.Use();
        var list = new UIContainer { transform = GI.UIMgr.MainCanvasTransform! };
        list.Init(null);
        var template = new SceneObject("Template", typeof(Rectangle));
        var told = 0;
        for (var i = 0; i < 3; i++)
        {
            // Each round clears the list and adds one node with one listener. If Clear left the
            // old listeners in place, the event sent after three rounds would be counted three
            // times instead of once.
            list.Clear();
            list.AddOneTemplate<UINode>(template).AddEvent(typeof(EventConfig.BoomEvent), _ => told++);
        }

        GI.EventCtrl!.SendEvent(new EventConfig.BoomEvent());
        Assert.Equal(1, told);
    }

    [Fact]
    public void WhatOneOwnsHelps()
    {
        using var host = new TestHost(GoldMinerEnter.Instance);
        var player = host.Play(4);
        using var here = player.World.Use();
        // Prop2 is left at the one that a new player owns. Using it turns the five hooks of this
        // level into six.
        GI.Data.Prop1 = GI.Data.Prop3 = GI.Data.Prop4 = 2;
        for (var number = 1; number <= Prop.Count; number++) Prop.TryUse(number);
        Assert.Equal((1, 6, 25f), (GI.Data.Prop1, GI.Data.HookCount, GI.Data.defaultSpeed));
        // What is at work already is not used up by a second tap.
        foreach (var number in new[] { 1, 3, 4 }) Prop.TryUse(number);
        Assert.Equal((1, 1, 1), (GI.Data.Prop1, GI.Data.Prop3, GI.Data.Prop4));
        // Dynamite clears the way for nothing, and the clover waits for a real catch.
        Pull(player, OreKind.BigStone);
        // The stone is blown up: it pays nothing and the throw is not charged, so all six hooks
        // are left.
        Assert.Equal((0, 6), (GI.Data.LevelMoney, GI.Data.HookCount));
        Pull(player, OreKind.SmallGold);
        Pull(player, OreKind.SmallGold);
        Assert.Equal(300, GI.Data.LevelMoney);
        Prop.TryUse(2);
        // The two gold pulls took the hooks from 6 to 4. The only Prop2 was spent at the start, so
        // this use adds nothing.
        Assert.Equal(4, GI.Data.HookCount);
    }

    [Fact]
    public void TheShopSellsToWhoeverCanPayAndAllCanBeGivenAway()
    {
        using var host = new TestHost(GoldMinerEnter.Instance);
        var player = host.Play(2);
        using var here = player.World.Use();
        GI.Data.Money = 450;
        GI.UIMgr.Create(TemplateConfig.BuyPropPanel_path, 1, PanelMaskMode.Block, null);
        player.Seconds(0.5f);
        var shop = player.Find<BuyPropPanel>();
        player.Press(shop.choice.toggles[1].Transform);
        // The price is 400: the first tap leaves 50 and brings Prop2 from 1 to 2, and the second
        // cannot be paid and changes nothing.
        for (var i = 0; i < 2; i++) player.Press(shop.moneyGetBtn.Transform);
        Assert.Equal((50, 1, 2), (GI.Data.Money, GI.Data.Prop1, GI.Data.Prop2));
        player.Press(shop.closeBtn.Transform);
        player.Seconds(0.5f);
        Assert.True(shop.IsDestroyed);
        player.Press(player.Find<GameUICanvas>().settingBtn.Transform);
        player.Seconds(0.5f);
        player.Press(player.Find<SettingPanel>().resetBtn.Transform);
        player.Seconds(0.5f);
        // Cancelling must leave the money alone. Only the confirmed reset below takes it to 0 and
        // Prop2 back to the one of a new player.
        player.Press(player.Find<AlertOK>().cancelBtn.Transform);
        player.Seconds(0.5f);
        Assert.Equal(50, GI.Data.Money);
        player.Press(player.Find<SettingPanel>().resetBtn.Transform);
        player.Seconds(0.5f);
        player.Press(player.Find<AlertOK>().okBtn1.Transform);
        player.Seconds(0.5f);
        Assert.Equal((0, 1), (GI.Data.Money, GI.Data.Prop2));
    }

    [Fact]
    public void AnExplosionTakesWhatIsNearAndPaysNothing()
    {
        using var host = new TestHost(GoldMinerEnter.Instance);
        var player = host.Play(7);
        using var here = player.World.Use();
        Pull(player, OreKind.TNT);
        Assert.Equal(0, GI.Data.LevelMoney);
        var left = GameManager.Instance!.levelManager.oreList;
        // The blast took the diamonds and the other explosives with it, while big gold further off
        // is still there.
        Assert.DoesNotContain(left, ore => ore.data.Type is OreKind.Diamond or OreKind.TNT);
        Assert.Contains(left, ore => ore.data.Type == OreKind.BigGold);
    }

    [Fact]
    public void TheCameraComesBackFromACatchThatIsUpAtOnce()
    {
        using var host = new TestHost(GoldMinerEnter.Instance);
        var player = host.Play(26);
        using var here = player.World.Use();
        GameManager.Instance!.levelManager.ClearPool();
        var eye = player.World.MainCamera!;
        var squirrel = OreObjectFactory.CreateSquirrel(Squirrel.Lanes[0], hasDiamond: true);
        var view = eye.HalfHeight;
        // The run is ended first, as it would carry the squirrel off again. At x = 0 it then lies
        // below the claw, which throws when it hangs within 0.7 degrees of straight down.
        squirrel.KillAnimation();
        squirrel.view.rectTransform.AnchoredPosition = new(0, Squirrel.HeightOf(squirrel.Location));
        // No single catch reaches 10000, so the level goes on and the camera is not judged during
        // a win.
        GI.Data.TargetMoney = 10000;
        player.Until(() => MathF.Abs(MachineCtrl.instance!.Angle) < 0.7f);
        player.Press(new Vector2(360, 900));
        player.Until(() => GI.Data.LevelMoney > 0);
        player.Seconds(2);
        Assert.Equal(view, eye.HalfHeight);
    }

    [Fact]
    public void ACaughtSquirrelRunsNoMoreAndLooksAtUs()
    {
        using var host = new TestHost(GoldMinerEnter.Instance);
        var player = host.Play(26);
        using var here = player.World.Use();
        GameManager.Instance!.levelManager.ClearPool();
        var squirrel = OreObjectFactory.CreateSquirrel(Squirrel.Lanes[^1], hasDiamond: true);
        var figure = squirrel.view.Get<SquirrelFigure>()!.withDiamond;
        squirrel.KillAnimation();
        squirrel.view.rectTransform.AnchoredPosition = new(0, Squirrel.HeightOf(squirrel.Location));
        Assert.Equal("run", figure.Object.GetBelow<ClipPlayer>()!.Clip!.Name);
        player.Until(() => MathF.Abs(MachineCtrl.instance!.Angle) < 0.7f);
        player.Press(new Vector2(360, 900));
        // The collider is switched off when the squirrel is caught, which marks the moment from
        // which the change of clip and the turn towards the viewer get 0.3 seconds.
        player.Until(() => !squirrel.view.Get<Collider2D>()!.Enabled);
        player.Seconds(0.3f);
        Assert.Equal("scared", figure.Object.GetBelow<ClipPlayer>()!.Clip!.Name);
        Assert.True(figure.Forward.Z < -0.9f);
    }

    [Fact]
    public void WhoMissesTheFirstDiamondFiveTimesHasLost()
    {
        using var host = new TestHost(GoldMinerEnter.Instance);
        var player = host.Play();
        for (var left = 5; left > 0; left--)
        {
            // Beyond 40 degrees the throw misses the diamond. Waiting for the normal state as well
            // keeps the next tap back until the claw has returned, so five taps are five throws.
            player.Until(() => MachineCtrl.instance is { Angle: > 40, CurState: MachineState_Normal });
            player.Press(new Vector2(360, 900));
        }

        player.Seconds(4);
        player.Press(new Vector2(360, 900));
        player.Seconds(3);
        Assert.Equal(["Finish False 51"], host.Heard);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(12)]
    [InlineData(25)]
    public void NewLevelsKeepTheirLimits(int level)
    {
        var ores = Read<OreConfig>(OreConfig.GenerateOreConfig());
        var summary = Read<SummaryLevelConfig>(SummaryLevelConfig.GenerateSummaryConfig());
        for (ulong seed = 1; seed < 60; seed++)
        {
            var made = LevelCreater.CreateConfigByLevel(level, new(seed), ores, summary).OreDataBases;
            Assert.InRange(made.Length, 8, 15);
            // Kinds count from 1 and the limits from 0, hence the minus one. A limit of 4 allows
            // up to 3 of a kind, a limit of 1 allows one, and kinds with a limit below 1 are not
            // checked.
            foreach (var kind in made.GroupBy(ore => ore.Type))
                if (LevelCreater.SelectOreWeightAndLimitByLevel(level, summary)[kind.Key - 1].MaxLimit is >= 1 and var limit)
                    Assert.InRange(kind.Count(), 1, Math.Max(1, limit - 1));
            // Ores are grouped by the nearest point of a grid with steps of unit. Two may share a
            // point if they keep 80 between their edges: radii of 0.3 and 0.5 need more than 100 *
            // 0.8 + 80 = 160 between the centres.
            foreach (var cell in made.GroupBy(ore => (MathF.Round(ore.X / LevelCreater.unit), MathF.Round(ore.Y / LevelCreater.unit))))
            {
                Assert.InRange(cell.Count(), 1, 2);
                if (cell.ToArray() is [var a, var b])
                    Assert.True(Vector2.Distance(new(a.X, a.Y), new(b.X, b.Y)) > 100 * (ores.Of(a.Type).Radius + ores.Of(b.Type).Radius) + 80);
            }
        }

        static T Read<T>(string text) => Morvane.Utility.Serialization.Deserialize_Json_ContentOnly<T>(text)!;
    }

    [Fact]
    public void WhatOneOwnsLastsAndATornFileIsSurvived()
    {
        using var host = new TestHost(GoldMinerEnter.Instance);
        var file = Path.Combine(host.World.Device.Folders.Persistent, "save.dat");
        using (host.Play().World.Use())
        {
            GI.Data.Money = 700;
            GI.Data.Prop2 = 3;
        }

        host.Game.Close();
        // Nothing waits for the disk between closing and opening, so the new game has to find the
        // values without help.
        using (host.Play().World.Use()) Assert.Equal((700, 1, 3), (GI.Data.Money, GI.Data.Prop1, GI.Data.Prop2));
        host.Game.Close();
        // The save must be finished before the file is cut to 20 characters, or a late write would
        // repair it. The torn file then counts as none: no money and one Prop2.
        using (host.World.Use()) ArchiveLocalRWTool.Finish();
        File.WriteAllText(file, File.ReadAllText(file)[..20]);
        using (host.Play().World.Use()) Assert.Equal((0, 1), (GI.Data.Money, GI.Data.Prop2));
        Assert.Equal(Kesh.GAME_STATE.PLAYING, host.Game.State());
    }

    [Fact]
    public void WhatTheDiskDoesNotGiveIsNotOverwrittenAndWhatItDoesNotTakeStays()
    {
        using var host = new TestHost(GoldMinerEnter.Instance);
        var file = In("save.dat");
        var settings = In("SettingData.json");
        using (host.Play().World.Use()) GI.Settings.SwitchBGMAudio = false;
        Earn(700);
        // Both files are locked only while the game opens, so it starts without having read them.
        // What it earns afterwards, 50, must not replace the 700 on disk, although the files are
        // free again by then.
        using (Lock(file))
        using (Lock(settings)) host.Play();
        Earn(50);
        using (host.Play().World.Use()) Assert.Equal((700, false), (GI.Data.Money, GI.Settings.SwitchBGMAudio));
        host.Game.Close();
        using (host.World.Use()) ArchiveLocalRWTool.Finish();
        File.Delete(file);
        // A folder with the name of the save can be neither read nor written as a file, yet the
        // 300 earned next must be there when the game opens again.
        Directory.CreateDirectory(file);
        host.Play();
        Earn(300);
        using (host.Play().World.Use()) Assert.Equal(300, GI.Data.Money);

        string In(string name) => Path.Combine(host.World.Device.Folders.Persistent, name);

        static FileStream Lock(string path) => new(path, FileMode.Open, FileAccess.ReadWrite, FileShare.None);

        void Earn(int money)
        {
            using (host.Game.World!.Use()) GI.Data.Money = money;
            host.Game.Close();
            using (host.World.Use()) ArchiveLocalRWTool.Finish();
        }
    }

    /// <summary>Scripts of other threads wait for the end of a frame, in which the game wants its file.</summary>
    [Fact]
    public void ScriptsThatHearWhatIsSavedHoldUpNobody()
    {
        using var host = new TestHost(GoldMinerEnter.Instance);
        using var here = host.Play().World.Use();
        using var lua = new LuaRuntime();
        using var isHeard = new AutoResetEvent(false);
        var hasRun = false;
        // What is saved as the game opens must not be heard for it.
        ArchiveLocalRWTool.Finish();
        using (Log.Listen(entry =>
        {
            if (!entry.Text.StartsWith("[local]")) return;
            isHeard.Set();
            var script = new Thread(() => lua.Run("heard = true"));
            script.Start();
            // If the save and the script waited for each other, Join would give up after ten
            // seconds and return false, so the test fails instead of hanging.
            hasRun = script.Join(10_000);
        }))
        using (LuaLock.KeepOthersOut())
        {
            ArchiveLocalRWTool.AsyncSaveArchive();
            // Finish may only be called once the listener is running. This thread then waits for
            // the save while it keeps other threads out of Lua, and the save waits for a script
            // that needs Lua.
            isHeard.WaitOne();
            ArchiveLocalRWTool.Finish();
        }

        Assert.True(hasRun);
    }

    /// <summary>It was kept as it was, and what the player earned until he left the game was lost.</summary>
    [Fact]
    public void WhatTheDiskHoldsBackForAMomentIsReadAllTheSame()
    {
        using var host = new TestHost(GoldMinerEnter.Instance);
        var file = Path.Combine(host.World.Device.Folders.Persistent, "save.dat");
        using (host.Play().World.Use()) GI.Data.Money = 700;
        host.Game.Close();
        using (host.World.Use()) ArchiveLocalRWTool.Finish();
        using (var holder = new FileStream(file, FileMode.Open, FileAccess.ReadWrite, FileShare.None))
        using (Log.Listen(entry =>
        {
            // The first warning or error that names the file releases it. A game that tries again
            // after complaining reads the 700, and one that gives up at once does not.
            if (entry.Kind != LogKind.Info && entry.Text.Contains(file)) holder.Dispose();
        })) host.Play();
        using (host.Game.World!.Use()) Assert.Equal(700, GI.Data.Money);
    }

    /// <summary>All that was earned and set counted until the game was closed, and never again.</summary>
    [Fact]
    public void FilesOnABadPlaceOfTheDiskMakeRoomForOthers()
    {
        // The link target below exists on Linux only, so elsewhere the test passes without
        // checking anything.
        if (!OperatingSystem.IsLinux()) return;
        using var host = new TestHost(GoldMinerEnter.Instance);
        var folder = host.World.Device.Folders.Persistent;
        Directory.CreateDirectory(folder);
        // Every look into them fails.
        foreach (var name in new[] { "save.dat", "SettingData.json" }) File.CreateSymbolicLink(Path.Combine(folder, name), "/proc/self/mem");
        using (host.Play().World.Use())
        {
            GI.Data.Money = 300;
            GI.Settings.SwitchBGMAudio = false;
        }

        host.Game.Close();
        using (host.Play().World.Use()) Assert.Equal((300, false), (GI.Data.Money, GI.Settings.SwitchBGMAudio));
    }

    [Fact]
    public void NoLevelWaitsForTheDiskToTakeSettingsThatHaveNotChanged()
    {
        using var host = new TestHost(GoldMinerEnter.Instance);
        host.Play();
        var file = Path.Combine(host.World.Device.Folders.Persistent, "SettingData.json");
        // A write would give the file a new time, so one that still shows the epoch has not been
        // written.
        File.SetLastWriteTimeUtc(file, DateTime.UnixEpoch);
        host.Play(2);
        Assert.Equal(DateTime.UnixEpoch, File.GetLastWriteTimeUtc(file));
    }

    [Fact]
    public void BundlesBesideTheProgramBringWhatTheyNeed()
    {
        var home = Folders.CreateTemporary().Data;
        using var _ = new World(new Device(new Folders(Path.Combine(home, "program"), home))).Use();
        var folder = Path.Combine(home, "program", ABConfig.Root);
        Directory.CreateDirectory(folder);
        // The two bundles need each other, so loading one of them has to end in spite of the
        // circle.
        Ship(ABConfig.Manifest, "AssetBundleManifest",
            new BundleManifest { Bundles = [new() { Name = "one", Needs = ["two"] }, new() { Name = "two", Needs = ["one"] }] });
        Ship("one", "hello", new TextAsset("Hello"));
        Ship("two", "bye", new TextAsset("Bye"));
        var bundles = AssetsManager.Instance;
        Assert.Equal("Hello", bundles.GetTextAsset("one", "hello")!.Text);
        File.Delete(Path.Combine(folder, "two"));
        // Bundle two was loaded along with one, so it is still there although its file is gone.
        // Once it is removed, loading goes back to the disk and fails.
        Assert.Equal(["bye"], bundles.GetAssetBundle("two").AssetNames);
        bundles.RemoveAssetBundle("two");
        Assert.Throws<FileNotFoundException>(() => bundles.LoadAssetBundle("two"));

        void Ship(string name, string path, Asset asset) => File.WriteAllBytes(Path.Combine(folder, name), Bundle.Write([(path, StoredForm.Write(asset))]));
    }

    [Fact]
    public void TheHookReachesAllThatOneSees()
    {
        using var host = new TestHost(GoldMinerEnter.Instance);
        for (var level = 2; level <= 32; level++)
        {
            using (host.Play(level).World.Use())
            {
                var mine = Look();
                // Each mask leaves a single find, 1 << 3 for the fourth, and must give exactly one
                // chance with a room of at least 3. None, or several, fails as well.
                for (var find = 0; find < mine.Finds.Count; find++)
                    Assert.True(mine.Chances(1 << find) is [{ Room: >= 3 }], $"Level {level}: nobody catches what lies at {mine.Finds[find].Place:0}.");
            }

            host.Game.Close();
        }
    }

    /// <summary>
    /// Takes a picture of the mine as it is now, so it has to be made anew after a catch. Squirrels
    /// are left out because they run, and radii are multiplied by 100 to match the places.
    /// </summary>
    private static Prospector Look() => new([.. GameManager.Instance!.levelManager.oreList.Where(ore => ore is not Squirrel)
        .Select(ore => new Find(ore.data.Type, ore.Place, 100 * ore.data.Radius, ore.data.Value))]);

    /// <summary>Throws at the nearest thing of a kind, and waits until it is up.</summary>
    private static void Pull(GamePlayer player, int kind)
    {
        var mine = Look();
        // Takes the first chance of the kind in the order Chances gives them. First throws if
        // there is none, so a level without a reachable ore of that kind fails the test here.
        var angle = mine.Chances(mine.Everything).First(one => mine.Finds[one.Find].Type == kind).Angle;
        player.Until(() => MathF.Abs(MachineCtrl.instance!.Angle - angle) < 0.7f);
        player.Press(new Vector2(360, 900));
        // The claw rests again only after the catch is up, so callers can check money and hooks at
        // once.
        player.Until(() => MachineCtrl.instance!.CurState is MachineState_Normal);
    }
}
