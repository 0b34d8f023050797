/*
 * Tries out optional pieces of the car park game one at a time: rows of links in the settings, a
 * toggle picture, a button moved by an animator, start-up modules, coloured log text and random
 * pairs. The constructor opens level 3 and runs the stage until touches are taken, so each test
 * begins in a running game. A test then enters that world with World.Use(), builds its objects by
 * code, lets time pass through host.Stage and looks at the outcome. Most objects are set up in
 * full before they are hung into the world.
 */
using Curbline;
using Curbline.Gourdle;

namespace Tests.Games;

/// <summary>What a level may be given beside what the first ones use.</summary>
[Collection("client")]
public sealed class CarParkPartsTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance of the class for each test case, so each case gets a host of its
    /// own, which Dispose ends.
    /// </summary>
    private readonly TestHost host = new(CurblineEnter.Instance);

    public CarParkPartsTests()
    {
        // The order matters: the level is asked for, then what it needs is delivered, and then
        // frames run until touches are enabled. A test that began sooner would tap on a game that
        // does not listen yet.
        host.Open(3);
        host.Deliver();
        host.Stage.Until(() => UITouchHandler.Enabled);
    }

    private World World => host.Game.World!;

    public void Dispose() => host.Dispose();

    /// <summary>
    /// Counts its calls, so that a test can tell a single Init from none or from two.
    /// </summary>
    private sealed class Ready : Asset, IInitialized
    {
        public int Count { get; private set; }
        public void Init() => Count++;
    }

    [Fact]
    public void LinksComeAndGoAndOneThatTakesNoPartLeavesNoGap()
    {
        using var _ = World.Use();
        // Each kind of animation is recognised halfway by the one thing it changes: the sideways
        // place here, the opacity in the next call. Both take 0.2 seconds, so two frames in they
        // are under way, and 0.4 seconds later they must be over.
        Play(new SettingsPositionAnimation { elementMovementDuration = 0.2f, offsetPosition = 300 }, link => link.RectTransform.AnchoredPosition.X > 0);
        Play(new SettingsFadeAnimation { elementFadeDuration = 0.2f }, link => link.Get<CanvasGroup>()!.Opacity < 1);

        void Play(SettingsAnimation animation, Func<SettingsLinkButton, bool> isOnItsWay)
        {
            var holder = new SceneObject("Links", typeof(Rectangle));
            var panel = holder.Add<SettingsPanel>();
            panel.settingsAnimation = animation;
            panel.yPanelPosition = 500;
            panel.elementSpace = 100;
            var links = new SettingsLinkButton[3];
            for (var i = 0; i < links.Length; i++)
            {
                var link = links[i] = new SceneObject($"Link {i}", typeof(Rectangle)).Add<SettingsLinkButton>();
                link.Transform.SetParent(holder.Transform, keepPose: false);
                // The middle link is switched off; it must neither appear nor keep a place in the
                // column.
                link.isActive = i != 1;
                link.url = $"https://example.com/{i}";
                panel.settingsButtonsInfo.Add(new(link));
            }

            // The holder joins the canvas last, so whatever the panel does on joining already
            // finds its fields and its three links.
            holder.Transform.SetParent(World.Create<Canvas>("Canvas").Transform, keepPose: false);
            panel.SettingsButton();
            host.Stage.Frames(2);
            Assert.True(isOnItsWay(links[0]));
            host.Stage.Seconds(0.4f);
            Assert.False(isOnItsWay(links[0]));
            Assert.Equal([true, false, true], links.Select(link => link.Object.IsSelfActive));
            // Places start at yPanelPosition and go down by elementSpace for each link that is
            // shown: 500, then 500 - 100 = 400. If the hidden link kept its place, the third would
            // stand at 300.
            Assert.Equal([500, 400], new[] { links[0], links[2] }.Select(link => link.RectTransform.AnchoredPosition.Y));
            var shown = "";
            // Catches the address in a variable instead of letting the device open it.
            World.Device.ShowAddress = address => shown = address.AbsoluteUri;
            links[2].OnClick();
            Assert.Equal("https://example.com/2", shown);
            // The same call that opened the links now puts them away, and half a second is enough
            // for either animation.
            panel.SettingsButton();
            host.Stage.Seconds(0.5f);
            Assert.DoesNotContain(links, link => link.Object.IsSelfActive);
        }
    }

    /// <summary>If it only tells of fingers, a value set by code is shown, but not told.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void APictureChangesWithEachTap(bool clickOnly)
    {
        using var _ = World.Use();
        var sign = new SceneObject("Toggle", typeof(Rectangle), typeof(Image));
        var told = new List<bool>();
        var toggle = sign.Add<GourdleToggle>();
        toggle.trueSprite = new Sprite { Name = "on" };
        toggle.falseSprite = new Sprite { Name = "off" };
        toggle.clickOnly = clickOnly;
        toggle.onValueChange.Add(told.Add);
        sign.Transform.SetParent(World.Create<Canvas>("Canvas").Transform, keepPose: false);
        Assert.Equal("on", sign.Get<Image>()!.Sprite!.Name);
        // The tap is handed over without event data, so the handler must manage without its
        // argument.
        toggle.OnPointerClick(null!);
        Assert.Equal("off", sign.Get<Image>()!.Sprite!.Name);
        toggle.Value = true;
        Assert.Equal("on", sign.Get<Image>()!.Sprite!.Name);
        toggle.interactable = false;
        toggle.OnPointerClick(null!);
        // The first tap gives false and is told in both cases. Setting Value to true is told only
        // when clickOnly is off, and the last tap changes nothing because the toggle is no longer
        // interactable.
        Assert.Equal(clickOnly ? [false] : [false, true], told);
    }

    [Fact]
    public void AButtonMayMoveAsAnAnimatorSays()
    {
        using var _ = World.Use();
        var sign = new SceneObject("Button", typeof(Rectangle), typeof(Image), typeof(Animator));
        var clicks = 0;
        var button = sign.Add<UXButtonAnimator>();
        button.graphic = sign.Get<Image>()!;
        button.animator = sign.Get<Animator>();
        button.animationType = AnimationType.Animator;
        // The states have names but no clips. Either trigger works from any state, so StateName
        // shows which of the two came last.
        button.animator!.Controller = new()
        {
            Parameters = [new("PointerDown", ParameterKind.Trigger), new("PointerUp", ParameterKind.Trigger)],
            States = [new("free", null), new("held", null)],
            FromAnywhere = [new("held", new Condition("PointerDown")), new("free", new Condition("PointerUp"))],
        };
        button.onClick.Add(() => clicks++);
        var canvas = World.Create<Canvas>("Canvas");
        canvas.Order = 100;
        canvas.Object.Add<CanvasRaycaster>();
        sign.Transform.SetParent(canvas.Transform, keepPose: false);
        ((Rectangle)sign.Transform).Put(0, 0, 200, 200);
        var touch = host.Stage.World.Device.Worlds;
        host.Stage.Frames();
        touch.PointerDown(new(360, 640));
        host.Stage.Seconds(0.4f);
        // Holding the button moves it but does not click; the click is counted on release.
        Assert.Equal(("held", 0), (button.animator.StateName, clicks));
        touch.PointerUp(new(360, 640));
        host.Stage.Seconds(0.4f);
        Assert.Equal(("free", 1), (button.animator.StateName, clicks));
    }

    [Fact]
    public void WhatIsListedIsThereBeforeTheFirstLevelAndGapsAreTold()
    {
        using var _ = World.Use();
        using var log = new LogProbe("[Initialiser]");
        var initialiser = World.FindAll<Initialiser>().Single();
        var ready = new Ready();
        // One good asset, one gap and one asset without IInitialized, in this order, since the
        // messages below are compared in order. Neither of the bad entries may stop the module.
        new DataAssetInitModule { initObjects = [ready, null, new ColorPack { Name = "Paints" }] }.CreateComponent(initialiser);
        new PrefabInitModule { prefabs = [null, new SceneObject("Extra")] }.CreateComponent(initialiser);
        Assert.Equal(1, ready.Count);
        // The suffix shows that a copy was made below the initialiser and that the listed object
        // itself was not moved there.
        Assert.NotNull(initialiser.Transform.Find("Extra(Clone)"));
        Assert.Equal(["[Initialiser]: Data asset can't be null!", "[Initialiser]: Object Paints should implement IInitialized interface!",
            "[Initialiser]: Custom prefab can't be null!"], log.Texts);
    }

    [Fact]
    public void ATextIsPaintedButItsTagsStayAsTheyAre()
    {
        using var _ = World.Use();
        using var log = new LogProbe("PARK");
        // With a single colour in the pack the random choice has one possible result, so the text
        // can be compared exactly.
        var paint = new ColorPack { bodyColors = [Color.Rgb(0xFF8000)] }.GetRandomBodyColor();
        ColorDebug.Log(new ColoredText("Car ").Append("park", paint).Append(7).MakeBold().ToUpper());
        ColorDebug.Log("PARK", paint);
        // Upper case reaches the words but not the tags. The colour encloses the one piece it was
        // given for, while bold goes around all three.
        Assert.Equal(["<b>CAR <color=#FF8000>PARK</color>7</b>", "<color=#FF8000>PARK</color>"], log.Texts);
    }

    [Fact]
    public void AChanceLiesWithinItsPair()
    {
        using var _ = World.Use();
        var pair = new DuoFloat(2, 3);
        for (var i = 0; i < 50; i++) Assert.InRange(pair.RandomBetween(), pair.firstValue, pair.secondValue);
    }
}
