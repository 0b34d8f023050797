/*
 * Lays out the miner game's panels in code. A method marked with a scene path gets an empty root,
 * places its pictures, signs and buttons there, and adds the component that runs the panel; most
 * then hand that component the parts it has to reach. Framed panels go through Panel, which calls
 * Room for a centred field of 720 x 1280 and puts the opening and closing motions on the root.
 * Positions within a frame count from its own upper left corner, 580 units wide, so 290 is the
 * middle. Texts left empty here are filled at run time.
 */
using ZaviZaror;
using static ZaviZaror.TemplateConfig;

namespace Content.MinerGame;

/// <summary>What lies above the mine for a while.</summary>
public static class MinerPanels
{
    /// <summary>The upper canvas is laid out for phones of 2340 dots.</summary>
    private const float UpperScale = 2340 / 1280f;

    /// <summary>
    /// The button spans the whole field and is laid down before the hint, so a tap anywhere on the
    /// field can answer the guide. The hint is a room of its own because the panel gets it as one
    /// object, Step1Root.
    /// </summary>
    [Scene(GuidePanel_path)]
    public static void Guide(Place root)
    {
        var room = Room(root, UpperScale);
        var button = room.Room("Tap", 0, 0, 720, 1280).With<TouchArea>().With<Button>();
        var hint = room.Room("Hint", 0, 0, 720, 1280);
        var dark = hint.Picture("skin/pill/night", 0, 0, 720, 1280).With<Image>(image =>
        {
            // The picture is created with a skin, but its sprite is taken away again: a plain
            // sheet of ink remains, drawn with the "hole" material.
            image.Sprite = null;
            image.Color = Look.Ink;
            image.Material = new("hole") { Queue = Material.Queues.Clear, Blending = Blending.Alpha, WritesDepth = false, TestsDepth = false,
                IsTwoSided = true };
        });
        dark.With<CircleGuidance>();
        var hand = hint.Picture("skin/hint/point", 345, 545, 130, 130);
        hand.With<GuideHand>(guide => guide.Seconds = 0.1f);
        root.With<GuidePanel>(panel => (panel.GuideBtn, panel.Step1Root) = (button.Part<Button>(), hint.Object));
    }

    /// <summary>
    /// The wide frame holds the sum earned, the purse, the bonus gauge and three ways on. Bonus
    /// builds the gauge and returns the parts that are wired below, so it has to run before the
    /// component is filled.
    /// </summary>
    [Scene(SuccessPanel_path)]
    public static void PayDay(Place root)
    {
        var panel = Panel(root, "Pay day!", 216, 880);
        Shine(panel, 150, 156, 320);
        panel.Picture("portraits/money bag", 60, 68, 180, 180);
        var earned = panel.Sign("", 230, 84, 320, 70);
        Money(panel, 300, 184);
        var (stop, bonus, needle) = Bonus(panel);
        var wheel = Button(panel, "Wheel", 40, 650, Tone.Plum, "gift");
        var shop = Button(panel, "Shop", 300, 650, Tone.Player, "shop");
        var take = panel.Button("Take it", 90, 752, 400, 100);
        root.With<SuccessPanel>(pay =>
        {
            pay.baseMoneyText = earned.Part<Text>();
            pay.freeReceiveBtn = take.Part<SlabButton>();
            pay.spinBtn = wheel.Part<SlabButton>();
            pay.shopBtn = shop.Part<SlabButton>();
            pay.spinText = TextOf(wheel);
            pay.stopBtn = stop;
            pay.pointAnimator = needle.Part<Animator>();
            // The needle got its PointerRotateMono in Bonus, before the text on the stop button
            // existed. So the text is handed over here, while the component itself goes to the
            // panel.
            pay.pointerRotateMono = needle.Part<PointerRotateMono>(part => part.multioleText = bonus);
        });
    }

    /// <summary>A needle that swings over five fields, and the button that stops it.</summary>
    private static (Button Stop, Text Bonus, Place Needle) Bonus(Place panel)
    {
        // The hub is the point that the needle turns about; gauge, numbers and needle are all
        // placed from it. Move these constants, not the single positions, or the parts drift
        // apart.
        const float middle = 290, hub = 492, reach = 148;
        panel.Picture("skin/mine/gauge", middle - 220, hub - 220, 440, 250);
        foreach (var (place, times) in PointerRotateMono.multipleArray.Index())
        {
            // Fields are 36 degrees apart, with place 2 straight up, so the sum fits five entries.
            // Place 0 lies at -72 degrees: x is -0.95 and y 0.31, which puts its number 141 units
            // left of the hub and 46 above it. The 50 and 24 taken off afterwards centre the sign
            // on that point.
            var (x, y) = MathF.SinCos((place - 2) * MathF.PI / 5);
            panel.Sign($"x{times}", middle + x * reach - 50, hub - y * reach - 24, 100, times == 10 ? 42 : 34);
        }

        // The picture is 190 high and starts 95 above the hub, so its middle lies on the hub.
        var needle = panel.Picture("skin/mine/needle", middle - 22, hub - 95, 44, 190);
        // The needle goes from 82 degrees to -82 and back in 2.4 seconds. First and last key are
        // equal, so the loop closes without a jump.
        var swing = new Clip("swing", 2.4f, isLoop: true).Add("", "Turn", null, null, Curve.Flat((0, 82), (1.2f, -82), (2.4f, 82)));
        // No field has this number, so the first step below sets an event at time 0, and the text
        // is right from the start.
        var field = -1;
        for (var time = 0f; time < swing.Length; time += 0.01f)
        {
            // Turns the angle into the field below the needle: 82 gives 8 / 36, field 0; 0 gives
            // 2.5, field 2; -82 gives 172 / 36, field 4. The borders lie at 54, 18, -18 and -54
            // degrees. The clamp keeps the index within the five fields should the swing be made
            // wider.
            var over = Math.Clamp((int)((90 - swing.Tracks[0].Curves[2]!.At(time)) / 36), 0, 4);
            // An event is set just where the field changes, at most a hundredth of a second late,
            // and carries the new field as its argument. Because the events are read from the
            // curve itself, another swing or length needs no second table.
            if (over != field) swing.AddEvent(time, nameof(PointerRotateMono.RefreshTextHandler), field = over);
        }

        needle.With<PointerRotateMono>().With<Animator>(mover => mover.Controller = new() { Name = "Bonus", States = { new("swing", swing) } });
        var stop = panel.Button("", 130, 540, 320, 92, Tone.Good);
        stop.Sign("Stop", 2, 24, 130, 36);
        // Not a price.
        stop.Sign("+", 124, 24, 30, 36);
        stop.Picture("portraits/coin", 262, 18, 52, 52);
        // The empty sign between the plus and the coin is returned as the bonus text.
        return (stop.Part<SlabButton>(), stop.Sign("", 150, 24, 110, 36).Part<Text>(), needle);
    }

    [Scene(FailPanel_path)]
    public static void OneMore(Place root)
    {
        // Beware of the names when wiring: goOnBtn is "One more throw", while TryAnginBtn is the
        // button that reads "Give up".
        var panel = Panel(root, "So close!", 340, 640);
        Shine(panel, 290, 180, 400);
        panel.Picture("portraits/mine claw", 190, 66, 200, 200);
        var missing = panel.Sign("", 40, 268, 500, 48);
        var goOn = panel.Button("One more throw", 70, 360, 440, 100, Tone.Good);
        var coin = panel.Picture("portraits/coin", 196, 466, 44, 44);
        var price = panel.Label("", 100, 468, 380, 40, 26);
        var giveUp = panel.Button("Give up", 170, 530, 240, 76, Tone.Sand);
        root.With<FailPanel>(fail =>
        {
            fail.missingText = missing.Part<Text>();
            fail.priceText = price.Part<Text>();
            // The coin beside the price goes over as a whole object, apart from the price text.
            fail.coin = coin.Object;
            fail.goOnBtn = goOn.Part<SlabButton>();
            fail.TryAnginBtn = giveUp.Part<SlabButton>();
        });
    }

    /// <summary>Drifts in from the right, and up and away.</summary>
    [Scene(FlyGiftTemplate_path)]
    public static void Gift(Place root)
    {
        root.With<Rectangle>(all => all.Fill());
        var way = root.Room("Way", 0, 0, 720, 1280);
        // Six points without size, in the order of the flight: in from x 820, beyond the right
        // edge at 720, across to 215, then straight up to -160, above the top edge. FlyGift gets
        // their parent, so a point added here has to stand at its turn in the row.
        foreach (var (x, y) in new[] { (820f, 300f), (600, 230), (400, 290), (240, 220), (215, 60), (215, -160) }) way.Room("Point", x, y, 0, 0);
        // The gift waits at x 900, out of sight to the right. One touch area of 130 x 200 covers
        // balloon and parcel together.
        var gift = root.Room("Gift", 900, 0, 130, 200).With<TouchArea>();
        gift.Picture("portraits/party balloon", 5, 0, 120, 120);
        gift.Picture("portraits/gift", 25, 104, 80, 80);
        root.With<FlyGift>(fly => (fly.gift, fly.pathRoot) = (gift.Object.Transform, way.Object.Transform));
    }

    [Scene(Folder + "pploading.prefab")]
    public static void Loading(Place root)
    {
        var screen = root.Room("Loading", 0, 0, 720, 1280);
        // Needs a child named "Screen" with a Canvas on the root; without it this line fails.
        // Order 50 puts the loading screen over canvases of a lower order.
        root.Object.Transform.Find("Screen")!.Object.Get<Canvas>()!.Order = 50;
        screen.With<Image>(dark => dark.Color = Look.Ink);
        screen.Picture("portraits/miner", 210, 400, 300, 300);
        screen.Sign("Down into the mine", 60, 720, 600, 40);
        var bar = screen.Bar("energy", 0, 160, 800, 400, 36).Part<Bar>();
        // The panel gets the filling of the bar and not the bar, so it moves the picture directly.
        root.With<PPLoadingPanel>(loading => loading.sliderImage = bar.Fill!);
    }

    [Scene(SettingPanel_path)]
    public static void Settings(Place root)
    {
        var panel = Panel(root, "Settings", 350, 570);
        var close = Close(panel);
        // Builds one row for each name, 105 units apart: labels at 80, 185 and 290, switches 4
        // lower. ToArray matters, as Select alone would build nothing until it is read, and would
        // build the rows anew at each reading.
        var toggles = new[] { "Music", "Sounds", "Vibration" }.Index().Select(row =>
        {
            panel.Label(row.Item, 60, 80 + row.Index * 105, 260, 60, 32).With<Text>(text => text.Alignment = TextAlignment.MiddleLeft);
            var toggle = panel.Widgets.Switch(panel.Object.Transform, true);
            // Clears the position that the switch was made with before At gives it its place in
            // the row.
            toggle.Transform.LocalPosition = default;
            ((Rectangle)toggle.Transform).At(420, 84 + row.Index * 105, 96, 52);
            return toggle;
        }).ToArray();
        var reset = panel.Button("Start anew", 160, 412, 260, 70, Tone.Sand);
        var version = panel.Label("", 40, 504, 500, 36, 19).With<Button>();
        // A text that is also a button: it has no picture behind it, so the text itself must catch
        // the pointer.
        version.Part<Text>(text => (text.Color, text.CatchesPointer) = (Look.InkSoft, true));
        root.With<SettingPanel>(settings =>
        {
            settings.closeBtn = close;
            // The toggles are told apart by their place alone: 0 is music, 1 sounds, 2 vibration.
            // Whoever reorders the names above has to reorder these lines, too.
            settings.toggle1 = toggles[0];
            settings.toggle2 = toggles[1];
            settings.toggle3 = toggles[2];
            settings.resetBtn = reset.Part<SlabButton>();
            settings.versionBtn = version.Part<Button>();
            settings.versionText = version.Part<Text>();
        });
    }

    [Scene(BuyPropPanel_path)]
    public static void Shop(Place root)
    {
        var panel = Panel(root, "Shop", 260, 800);
        var close = Close(panel);
        Money(panel, 200, 62);
        var picture = panel.Picture("portraits/dynamite", 180, 130, 220, 220);
        var name = panel.Label("", 40, 356, 500, 50, 38);
        var says = panel.Label("", 50, 408, 480, 70, 25);
        var own = panel.Label("", 40, 480, 500, 36, 23);
        own.Part<Text>().Color = Look.InkSoft;
        // The order of the toggles is the order of the goods in Good, from dynamite at 0 to strong
        // drink at 3. MinerPage picks its purchase by that index. The four tiles hang on the
        // panel; the "Choice" group carries just the bar that knows them.
        var choice = panel.Group("Choice").With<MorvaneSelectBar>(bar => bar.toggles = [.. Enumerable.Range(0, 4).Select(place => Good(panel, place))]);
        var buy = panel.Button("", 130, 662, 320, 100, Tone.Good);
        buy.Picture("portraits/coin", 54, 18, 60, 60);
        var price = buy.Sign("", 100, 22, 180, 40);
        root.With<BuyPropPanel>(shop =>
        {
            shop.closeBtn = close;
            shop.moneyGetBtn = buy.Part<SlabButton>();
            shop.propShowImg = picture.Part<Image>();
            shop.choice = choice.Part<MorvaneSelectBar>();
            shop.nameText = name.Part<Text>();
            shop.saysText = says.Part<Text>();
            shop.ownText = own.Part<Text>();
            shop.priceText = price.Part<Text>();
        });
    }

    [Scene(LucklySpinPanel_path)]
    public static void Wheel(Place root)
    {
        var panel = Panel(root, "Wheel of fortune", 240, 830);
        var close = Close(panel);
        // The whole wheel is a button as well; it becomes spin2, beside the "Spin" button as
        // spin1.
        var table = panel.Room("Wheels", 20, 90, 540, 540).With<TouchArea>().With<Button>();
        foreach (var look in new[] { "wheel", "bags" })
        {
            // The template has no size and is pinned to the middle of its wheel, so what lies in
            // it counts from the hub: the icon from -38 to 38 is centred, and its top is 206 above
            // the hub.
            var field = table.Picture("skin/mine/" + look, 0, 0, 540, 540).Room("Template", 0, 0, 0, 0);
            ((Rectangle)field.Object.Transform).Pin(0.5f, 0.5f).Put(0, 0, 0, 0);
            field.Picture("portraits/coin", -38, -206, 76, 76).Named("Icon");
            field.Sign("", -60, -126, 120, 28).Named("Text");
        }

        // Centred over the wheel, as 250 + 40 and 20 + 270 both give 290. It comes after the wheel
        // so that its tip covers the rim.
        var pointer = panel.Picture("skin/mine/pointer", 250, 62, 80, 90);
        var count = panel.Label("", 40, 640, 500, 40, 26);
        var spin = panel.Button("Spin", 130, 690, 320, 110);
        root.With<LucklySpinPanel>(luck =>
        {
            luck.closeBtn = close;
            luck.spin1 = spin.Part<SlabButton>();
            luck.spin2 = table.Part<Button>();
            luck.turnTable = table.Object.Transform;
            luck.pointer = pointer.Object.Transform;
            luck.countText = count.Part<Text>();
        });
    }

    /// <summary>
    /// The coin is a first picture; the panel gets the image and the empty number to set what was
    /// really won.
    /// </summary>
    [Scene(RewardPanel_path)]
    public static void Reward(Place root)
    {
        var panel = Panel(root, "For you!", 360, 560);
        Shine(panel, 290, 190, 460);
        var icon = panel.Picture("portraits/coin", 180, 80, 220, 220);
        var number = panel.Sign("", 40, 312, 500, 64);
        var take = panel.Button("Thanks!", 130, 430, 320, 100);
        root.With<RewardPanel>(reward =>
        {
            reward.icon = icon.Part<Image>();
            reward.numText = number.Part<Text>();
            reward.continueBtn = take.Part<SlabButton>();
        });
    }

    [Scene(MysteryPanel_path)]
    public static void Mystery(Place root)
    {
        var panel = Panel(root, "What is in it?", 360, 560);
        Shine(panel, 290, 220, 460);
        var bag = panel.Picture("portraits/mystery bag", 150, 90, 280, 280);
        var open = panel.Button("Open it", 130, 430, 320, 100);
        // The panel gets the bag's transform and not its image, so it can move or scale the bag.
        root.With<MysteryPanel>(mystery => (mystery.rewardIcon, mystery.continueBtn) = (bag.Object.Transform, open.Part<SlabButton>()));
    }

    [Scene(CountrySign_path)]
    public static void Country(Place root)
    {
        root.With<Rectangle>(all => all.Size = new(720, 120)).With<UIShowHideWithFade>()
            .With<UIShowHideWithFly>(fly =>
            {
                fly.dirVecIn = new(-1, 0);
                fly.dirVecOut = new(1, 0);
                // As far as the strip is wide, so a full flight carries it by its own width.
                fly.distance = 720;
            });
        root.Sign("", 0, 20, 720, 62).Named("Name");
    }

    [Scene(AlertManager.Toast)]
    public static void Toast(Place root)
    {
        // The root may stay this small because the strip is pinned to its middle and has a size of
        // its own.
        root.With<Rectangle>(all => all.Size = new(10, 10)).With<UIShowHideWithFade>();
        var strip = root.Picture("skin/pill/night", 0, 0, 700, 110);
        ((Rectangle)strip.Object.Transform).Pin(0.5f, 0.5f).Put(0, -780, 700, 110);
        var words = strip.Sign("", 0, 0, 0, 46);
        ((Rectangle)words.Object.Transform).Fill(30, 0, 30, 0);
        // The message keeps to one line, as the strip has a fixed height of 110.
        words.Part<Text>().Wraps = false;
        root.With<Alert>(alert => (alert.bg, alert.info) = (strip.Object, words.Part<Text>()));
    }

    /// <summary>
    /// All three buttons lie in one row, and "All right", from 150 to 430, overlaps both "Yes" and
    /// "No". So they are alternatives: okBtn alone, or okBtn1 with cancelBtn.
    /// </summary>
    [Scene(AlertManager.Dialog)]
    public static void Question(Place root)
    {
        var panel = Panel(root, "Are you sure?", 450, 360, UpperScale);
        var words = panel.Label("", 50, 70, 480, 120, 30);
        var only = panel.Button("All right", 150, 236, 280, 84);
        var yes = panel.Button("Yes", 50, 236, 220, 84);
        var no = panel.Button("No", 310, 236, 220, 84, Tone.Sand);
        // Panel made the title and doesn't return it, so it is looked up by its name and wrapped
        // as a place again.
        var title = panel.Of(panel.Object.Transform.Find("Title")!.Object);
        root.With<AlertOK>(ask =>
        {
            ask.messageText = words.Part<Text>();
            ask.okBtn = only.Part<SlabButton>();
            ask.okBtn1 = yes.Part<SlabButton>();
            ask.cancelBtn = no.Part<SlabButton>();
            ask.okBtnText = TextOf(only);
            ask.ok1BtnText = TextOf(yes);
            ask.cancelBtnText = TextOf(no);
            ask.titleBG = title.Object;
            ask.titleText = TextOf(title);
        });
    }

    /// <summary>
    /// The place must have a Text below it: the result goes straight into component fields without
    /// a check.
    /// </summary>
    private static Text TextOf(Place place) => place.Object.GetBelow<Text>()!;

    /// <summary>The whole screen in units of 720 x 1280.</summary>
    private static Place Room(Place root, float scale = 1)
    {
        root.With<Rectangle>(all => all.Fill());
        var room = root.Room("Room", 0, 0, 720, 1280);
        ((Rectangle)room.Object.Transform).Pin(0.5f, 0.5f).Put(0, 0, 720, 1280);
        // The field keeps its 720 x 1280 units and is scaled as a whole. With UpperScale, about
        // 1.83, it covers some 1316 x 2340, and the numbers inside stay the same.
        return room.Sized(scale);
    }

    /// <summary>It pops up, and fades away.</summary>
    private static Place Panel(Place root, string title, float y, float height, float scale = 1)
    {
        // 70 on either side of 580 makes 720, so the frame is centred across; y counts from the
        // top of the field. The motions sit on the root, so frame and contents move as one.
        var panel = Room(root, scale).Panel(title, 70, y, 580, height);
        root.With<UIShowHideWithScale>(pop =>
        {
            pop.scale = 0.8f;
            pop.durationIn = 0.25f;
            pop.durationOut = 0.15f;
        }).With<UIShowHideWithFade>(fade => (fade.durationIn, fade.durationOut) = (0.2f, 0.15f));
        return panel;
    }

    /// <summary>
    /// Hangs over the corner of the frame: 530 + 72 is 22 beyond its width of 580, and the top is
    /// 20 above it.
    /// </summary>
    private static Button Close(Place panel)
    {
        var button = panel.Widgets.SignButton(panel.Object.Transform, "cross", 72);
        ((Rectangle)button.Transform).At(530, -20, 72, 72);
        return button;
    }

    /// <summary>
    /// For two buttons side by side: at x 40 and 300, a width of 240 leaves 40 at both edges and 20
    /// between. The size is given to the widget and to its rectangle; change both together.
    /// </summary>
    private static Place Button(Place panel, string text, float x, float y, Tone tone, string icon)
    {
        var button = panel.Widgets.Button(panel.Object.Transform, text, tone, new(240, 84), 32, icon);
        ((Rectangle)button.Transform).At(x, y, 240, 84);
        return panel.Of(button.Object);
    }

    /// <summary>
    /// Here x and y are the middle of the rays, not a corner: 290, 190 with size 460 starts at 60,
    /// -40. Call it before the picture it shines behind, or the rays cover that picture.
    /// </summary>
    private static void Shine(Place panel, float x, float y, float size) =>
        panel.Picture("skin/effect/rays", x - size / 2, y - size / 2, size, size).With<TurningLight>()
            .With<Image>(rays => rays.Color = Color.Rgb(0xFFC94D).Fade(0.8f));

    /// <summary>What the player owns.</summary>
    private static void Money(Place panel, float x, float y)
    {
        panel.Picture("skin/pill/dark", x, y, 180, 46);
        panel.Picture("portraits/coin", x - 8, y - 5, 56, 56);
        var money = panel.Sign("", x + 40, y + 6, 130, 26);
        // The component sits on the text that it writes to, so no caller has to pass a sum.
        money.With<AutoRefreshCoin>(coin => coin.moneyText = money.Part<Text>());
    }

    /// <summary>One of those to choose from.</summary>
    private static MorvaneToggle Good(Place panel, int place)
    {
        // Tiles of 116 with gaps of 10 start at 42, 168, 294 and 420. The place must be 0 to 3, as
        // it also picks the picture below.
        var good = panel.Room($"Good {place + 1}", 42 + place * 126, 530, 116, 116).With<TouchArea>().With<MorvaneToggle>();
        // Both signs lie on the same spot, the chosen one above. The toggle gets both, so that it
        // can show one or the other.
        var normal = good.Picture("skin/sign/sand", 0, 0, 116, 116);
        var chosen = good.Picture("skin/sign/marigold", 0, 0, 116, 116);
        good.Picture("portraits/" + new[] { "dynamite", "mine claw", "lucky clover", "strong drink" }[place], 16, 12, 84, 84);
        var state = good.Group("State").With<Toggle>();
        return good.Part<MorvaneToggle>(toggle =>
        {
            toggle.toggle = state.Part<Toggle>();
            toggle.normalRoot = normal.Object.Transform;
            toggle.selectRoot = chosen.Object.Transform;
        });
    }
}
