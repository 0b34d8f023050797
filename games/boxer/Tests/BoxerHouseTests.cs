/*
 * Checks what surrounds the fights by running the whole game in a TestHost. A test calls Begin to
 * open a level and let it settle, enters the game's world with Use, and then works the managers
 * directly or sends touches through the device. Time passes only when a test lets frames or
 * seconds go by, so what is asserted between two such calls happened at once. Some tests call
 * Begin twice on one host, to see what one fight leaves for the next.
 */
using Kit;
using RazoRadidEnter;

namespace Tests.Games;

/// <summary>What lies round the fights: windows, coins, tables, tools.</summary>
[Collection("client")]
public sealed class BoxerHouseTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance for each test, so each has its own host, and Dispose ends it.
    /// </summary>
    private readonly TestHost host = new(RazoRadidEnter.RazoRadidEnter.Instance);

    /// <summary>
    /// Looked up at each use, because Begin may be called again within a test.
    /// </summary>
    private World Game => host.Game.World!;

    public void Dispose() => host.Dispose();

    [Fact]
    public void CoinsOfTheBeatenFlyIntoThePurseAndPayForHelp()
    {
        Begin(5);
        using (Game.Use())
        {
            Assert.False(CurrencyMgr.Instance.CanPayHelp);
            GameStateMgr.Instance.SwitchState(GameState.Battle);
            host.Stage.Frames(5);
            foreach (var enemy in EnemyMgr.Instance.EnemyItemViewList)
            {
                // The lives go first, so that a single blow is enough to beat him.
                enemy.SetLives(0);
                enemy.BeAtk(1000);
            }

            // No frame has passed since the blows: the sum is booked at once, while the purse on
            // the screen still reads 0 below and catches up within 1.5 seconds.
            Assert.Equal(250, CurrencyMgr.Instance.CurrentGold.Number);
        }

        var purse = Game.Find<BigNumAnimText>()!;
        Assert.Equal("0", purse.Content);
        host.Stage.Seconds(1.5f);
        Assert.Equal("250", purse.Content);

        // The next fight: one help, and no second one. Whoever leaves before the bell has paid nothing.
        foreach (var hasBell in new[] { false, true })
        {
            Begin(5);
            using var use = Game.Use();
            // Both cards are pressed, and only the first may take effect: it shows its icon, and
            // the second one's text is hidden.
            foreach (var card in new[] { "Big gloves", "No pain" }) Game.Find(card)!.Transform.Find("btn")!.Object.Get<Button>()!.Click();
            Assert.False(CurrencyMgr.Instance.OwesStar);
            Assert.True(Game.Find("Big gloves")!.Transform.Find("iconActive")!.Object.IsActive);
            Assert.False(Game.Find("No pain")!.Transform.Find("txt")!.Object.IsActive);
            if (hasBell) GameStateMgr.Instance.SwitchState(GameState.Battle);
            // Read through a fresh BigNumber of the same name instead of the manager's, to see
            // what was stored. The round without a bell must leave 250, or the second round would
            // start with less.
            Assert.Equal(hasBell ? 250 - CurrencyMgr.HelpPrice : 250, new BigNumber("CURRENT_NAME", 0).Number);
        }
    }

    [Fact]
    public void WhoHasNoCoinsPaysForHelpWithAStar()
    {
        // Nothing has been earned on this host, so the card can only be paid for with a star.
        Begin(3);
        using var use = Game.Use();
        Game.Find("A weapon")!.Transform.Find("btn")!.Object.Get<Button>()!.Click();
        Assert.True(CurrencyMgr.Instance.OwesStar);
    }

    [Fact]
    public void OneWindowOfAGroupIsOpenAndATapBesideClosesIt()
    {
        Begin(1);
        using var use = Game.Use();
        var main = MainWindow.Instance;
        var over = GameOverWindow.Instance;
        WindowMgr.Instance.OpenWindow<GameOverWindow>();
        // Opened twice on purpose: the list must still name it once.
        WindowMgr.Instance.OpenWindow<GameOverWindow>();
        Assert.Equal([nameof(GameOverWindow)], WindowMgr.Instance.OpenList);
        // It goes by its own pace, however slow the game is.
        Game.Clock.Scale = 0;
        // The main window is still there after 0.4 seconds and gone after 0.6, so its closing must
        // end in between, although the game's clock stands still.
        host.Stage.Seconds(0.4f);
        Assert.True(main.Object.IsActive);
        host.Stage.Seconds(0.2f);
        Assert.False(main.Object.IsActive);
        Assert.Equal(1, over.Get<CanvasGroup>()!.Opacity);
        // A touch beside the window, held for three frames so that the game sees it go down before
        // it comes up.
        host.World.Device.Worlds.PointerDown(new(360, 1200));
        host.Stage.Frames(3);
        host.World.Device.Worlds.PointerUp(new(360, 1200));
        host.Stage.Seconds(0.6f);
        Assert.False(over.Object.IsActive);
    }

    [Fact]
    public void TheClockCountsFromTheBell()
    {
        Begin(2);
        // These two seconds before the bell must not count; if they did, the clock would show
        // 00:04 at the end.
        host.Stage.Seconds(2);
        using var use = Game.Use();
        GameStateMgr.Instance.SwitchState(GameState.Battle);
        host.Stage.Seconds(2.5f);
        Assert.Equal("00:02", Game.Find("txtTime")!.Get<Text>()!.Content);
    }

    [Fact]
    public void EffectsGoBackToThePoolAndComeAgain()
    {
        Begin(1);
        using var use = Game.Use();
        var first = ParticleMgr.Instance.CreateParticle(ParticleType.Smoke, Vector3.One)!;
        // The first effect still plays, so a second one needs another object.
        Assert.NotSame(first, ParticleMgr.Instance.CreateParticle(ParticleType.Smoke, Vector3.One));
        host.Stage.Seconds(3);
        Assert.False(first.IsActive);
        // After three seconds both are back, and the one that was made first is handed out first.
        Assert.Same(first, ParticleMgr.Instance.CreateParticle(ParticleType.Smoke, Vector3.Zero));
        Assert.Null(ParticleMgr.Instance.CreateParticle(ParticleType.None, default));
    }

    [Fact]
    public void ALossLetsGoOfTheTimeThatABlowHasHeld()
    {
        Begin(1);
        using (Game.Use()) GameStateMgr.Instance.SwitchState(GameState.Battle);
        // Set by hand to stand for the slow motion of a blow; the loss has to bring it back to 1.
        Game.Clock.Scale = 0.04f;
        host.Game.Fail();
        Assert.Equal(1, Game.Clock.Scale);
    }

    [Fact]
    public void AHandDrawsTheCircleUntilThePlayerHasDrawnOne()
    {
        // The second round is a new fight on the same host: the circle drawn in the first must be
        // remembered, and the hand stays away.
        foreach (var isShown in new[] { true, false })
        {
            Begin(3);
            using var use = Game.Use();
            GameStateMgr.Instance.SwitchState(GameState.Battle);
            host.Stage.Seconds(0.5f);
            Assert.Equal(isShown, BattleWindow.Instance.Transform.Find("Root/Circle")!.Object.IsActive);
            var worlds = host.World.Device.Worlds;
            // 24 steps need 25 points, for the last falls on the first and closes the circle.
            // Point 0 is (352, 520), point 6 is (502, 370).
            var circle = Enumerable.Range(0, 25).Select(i => MathF.SinCos(i * MathF.Tau / 24))
                .Select(point => new Vector2(352 + point.Sin * 150, 370 + point.Cos * 150)).ToArray();
            worlds.PointerDown(circle[0]);
            foreach (var point in circle)
            {
                // One frame for each point, so that the game follows the whole path and not just
                // its end.
                host.Stage.Frames(1);
                worlds.PointerMove(point);
            }

            worlds.PointerUp(circle[^1]);
            host.Stage.Until(() => !BattleWindow.Instance.Transform.Find("Root/Circle")!.Object.IsActive, 5, "the end of the lesson");
        }
    }

    [Fact]
    public void AnotherSceneComesBehindTheLoadingScreenAndTablesNameThousands()
    {
        Begin(1);
        using var use = Game.Use();
        Game.Scenes.Add("Hall", world => world.Create("Piano"));
        LoadSceneMgr.Instance.LoadScene("Hall", GameState.Main, false);
        // Loading only begins with the call; the scene and the state that was asked for come
        // within the next five frames.
        Assert.Equal(GameState.Loading, GameStateMgr.Instance.curState);
        host.Stage.Frames(5);
        Assert.NotNull(Game.Find("Piano"));
        Assert.Equal(GameState.Main, GameStateMgr.Instance.curState);
        Assert.Equal(0, RefDataMgr.Instance.pendings);
        Assert.Equal("1,235k", new BigNumber(1234567).ToString());
    }

    [Fact]
    public void TablesReadWhatIsThereAndLeaveOutBadRows()
    {
        Begin(1);
        using var use = Game.Use();
        var table = new Dictionary<GameState, RefProbe>();
        // The note above the header is skipped, and so are the blank row and the keys that are no
        // GameState. "battle" counts despite its small letter, its unreadable cells become 0,
        // false and an empty list, and its extra cell is ignored. The second "Main" does not
        // replace the first, whose count stays 12.
        var rows = D2TableMgr.LoadTableByText("probe",
            "Notes.\nID\tCount\tPlaces\tIsOpen\nMain\t 12 \t1;x;3\ttrue\n\t\nnowhere\t1\t2\nbattle\tmany\t\tperhaps\tmore\nMain\t5\nlonely");
        Assert.True(D2TableMgr.LoadByTable(table, rows));
        Assert.Equal([GameState.Main, GameState.Battle], table.Keys);
        Assert.Equal((12, true), (table[GameState.Main].Count, table[GameState.Main].IsOpen));
        Assert.Equal([1, 0, 3], table[GameState.Main].Places);
        Assert.Equal((0, false, 0), (table[GameState.Battle].Count, table[GameState.Battle].IsOpen, table[GameState.Battle].Places.Count));
    }

    [Fact]
    public void ToolsWriteTimesCoinsAndColours()
    {
        Begin(1);
        using var use = Game.Use();
        var tools = ToolMgr.Instance;
        Assert.Equal(["--:--", "00:00", "01:05", "10:05"],
            [tools.GetTimeDesc(0, false), tools.GetTimeDesc(0, true), tools.GetTimeDesc(65, false), tools.GetTimeDesc(605, false)]);
        // 999999995904 is the float nearest to a million millions, and the change from b to t lies
        // exactly there: one less still gives 1000.0b.
        Assert.Equal(["999", "1.5k", "2.5m", "1000.0b", "1.0t"], [.. new[] { 999, 1500, 2500000, 999999995903, 999999995904 }.Select(tools.AcCoin)]);
        Assert.Equal("FF5900FF", tools.ColorToHex(tools.HexToColor("FF5900FF")));
        // Six digits are refused: the last two, for opacity, are required.
        Assert.Throws<ArgumentException>(() => tools.HexToColor("FF5900"));
        // A language without an entry comes out as English.
        Assert.Equal(("Deutsch", "English"), (tools.GetLangDesc("German"), tools.GetLangDesc("Finnish")));
        // A weight of 0 rules the first one out, so the outcome is certain although it is drawn by
        // chance. The next line checks the same for the index.
        Assert.Equal("b", tools.RandomWithWeight(["a", "b"], [0, 3]));
        Assert.Equal(1, tools.Probability([0, 3]));
        Assert.Equal(10, tools.Dampen(9.9f, 10, 5, 0.1f, 2));
    }

    [Fact]
    public void AListScrollsUntilTheWantedThingIsInItsMiddle()
    {
        Begin(1);
        using var use = Game.Use();
        var canvas = Widgets.Canvas(Game).Transform;
        var list = new Widgets(Game.Assets).List(canvas, new(300, 400));
        var items = Enumerable.Range(0, 20).Select(i => (Rectangle)Game.Create($"Item {i}", list.Content, typeof(Image)).Transform).ToArray();
        // The list needs frames to lay out its items before their places mean anything.
        host.Stage.Frames(2);
        // An item from the middle of the 20, with enough others on both sides for it to reach the
        // centre.
        ToolMgr.Instance.CenterOnItem(items[10], list, list.UsedView, list.Content!);
        host.Stage.Seconds(0.5f);
        var item = ToolMgr.Instance.GetWidgetWorldPoint(items[10]);
        var view = ToolMgr.Instance.GetWidgetWorldPoint(list.UsedView);
        Assert.InRange(item.Y - view.Y, -1, 1);
    }

    /// <summary>
    /// Half the width is 300 and half the height 600, with 0 degrees pointing up; the nearer edge
    /// decides. At 20 degrees it is 600 / cos 20 = 638.5, at 135 degrees the side comes first: 300
    /// / sin 45 = 424.3.
    /// </summary>
    [Theory, InlineData(0, 600), InlineData(180, 600), InlineData(20, 638.5f), InlineData(-90, 300), InlineData(135, 424.3f)]
    public void ArrowsLieOnTheEdge(float angle, float distance) => Assert.Equal(distance, DirProxy.DistanceAt(angle, 300, 600), 0.1f);

    /// <summary>
    /// Opens a level and lets 30 frames pass, with what is waiting delivered before and after the
    /// first five. It does not ring the bell: tests that need a fight switch to Battle themselves.
    /// </summary>
    private void Begin(int level)
    {
        host.Open(level);
        host.Deliver();
        host.Stage.Frames(5);
        host.Deliver();
        host.Stage.Frames(25);
    }

    private sealed class RefProbe : RefBase
    {
        public int Count { get; private set; }

        public bool IsOpen { get; private set; }

        public List<int> Places { get; private set; } = [];

        public override string GetFirstKeyName() => "ID";

        public override void LoadByLine(Dictionary<string, string> _value, int _line)
        {
            // The base goes first: the getters below are given only a column name, so they read
            // from the row that it has taken in.
            base.LoadByLine(_value, _line);
            Count = GetInt("Count");
            Places = GetList<int>("Places");
            IsOpen = GetBool("IsOpen");
        }
    }
}
