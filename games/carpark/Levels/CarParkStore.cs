/*
 * Fills the store with products and builds the screen that shows them. Add first gives colours and
 * pictures to the products already in the database, then appends the car skins and two entries for
 * what is to come, and last calls AddScreen. AddScreen makes the StoreUIController and hands it
 * the panel, tabs, buttons, purse and hidden templates, with the motions from Motions. The resting
 * places of panel and preview are set in AddScreen and again in Motions, and the two must agree.
 * The game needs its GameUIController beforehand, because the shop button is bound to it.
 */
using Curbline;
using Curbline.Gourdle;
using Ease = Curbline.Gourdle.Ease;

namespace Content.CarparkGame;

/// <summary>The store of the car park: what there is to buy, and how it is shown.</summary>
internal static class CarParkStore
{
    /// <summary>
    /// PanelTop is counted down from the upper edge; the layout and the motions both use it, so the
    /// panel can be moved by this one number.
    /// </summary>
    private const float Width = 720, PanelTop = 660, Tile = 170;

    /// <summary>Toys for each kind of car, in their order: four short ones, then two long ones.</summary>
    private static readonly (string Name, int Color, string[] Toys)[] Skins =
    [
        ("Town", 0x6FD8FF, ["taxi", "police car", "jeep", "van", "fire engine", "lorry"]),
        ("Race", 0xFF8A65, ["sports car", "roadster", "kart", "monster truck", "tow truck", "dump truck"]),
        ("Holiday", 0xA5E06A, ["camper", "ice cream van", "buggy", "tractor", "train engine", "train wagon"]),
        ("Getaway", 0xC9A6FF, ["getaway car", "mint getaway car", "lemon getaway car", "rose getaway car", "armoured van", "ambulance"]),
        ("Dreams", 0xFFA9CF, ["bubble car", "rocket car", "soapbox", "tank", "submarine", "snow plough"]),
    ];

    /// <param name="dress">Makes the six cars from toys.</param>
    public static void Add(Place game, StoreDatabase store, Func<string[], List<SceneObject>> dress)
    {
        // This runs before the skins are added to the same list. Later, a skin such as "Town"
        // would match no name below and lose its own colour and picture to the last case.
        foreach (var product in store.Products)
        {
            // Matched by the exact product name: a renamed product silently falls to the yellow
            // with the car.
            var (color, toy) = product.ProductName switch
            {
                "World tour" => (0x9BE08A, "air balloon"), "Winter" => (0xBFE4FF, "snowman"), "Desert" => (0xFFCF8A, "cactus"),
                "Autumn" => (0xF2A65E, "red oak"), _ => (0xFFD66B, "car"),
            };
            product.StoreBackgroundColor = Color.Rgb(color);
            Show(product, toy);
        }

        // Counting starts at 0, so the five skins get the IDs 1 to 5.
        foreach (var (number, (name, color, toys)) in Skins.Index())
        {
            var skin = new CarSkinProduct { Name = name, ID = number + 1, ProductName = name, StoreBackgroundColor = Color.Rgb(color),
                movableObjects = dress(toys) };
            // Numbers 0 to 2, which are Town, Race and Holiday, go on the first page, Getaway and
            // Dreams on the second.
            skin.Page = number < 3 ? StorePageName.Page1 : StorePageName.Page2;
            Show(skin, toys[0]);
            store.Products.Add(skin);
        }

        foreach (var type in new[] { StoreProductType.CharacterSkin, StoreProductType.EnvironmentSkin })
        {
            // 20 plus the number of the type keeps these IDs clear of the skins' 1 to 5, with room
            // for more skins between.
            var next = new CommingSoonProduct { Name = $"More {type}", ID = 20 + (int)type, ProductName = "Coming soon", type = type,
                Page = StorePageName.Page2 };
            Show(next, "mystery bag");
            store.Products.Add(next);
        }

        AddScreen(game);

        // One portrait serves as locked, unlocked and preview picture, so a toy named above needs
        // just one picture under that name.
        void Show(StoreProduct product, string toy) => product.UnlockedIcon = product.LockedIcon = product.PreviewSprite = game.Art<Sprite>($"portraits/{toy}");
    }

    /// <summary>
    /// Builds the door, the store and its templates in one go. The order matters: siblings made
    /// later lie over earlier ones, and AddCloud reads fields of the shop that are filled on the
    /// way.
    /// </summary>
    private static void AddScreen(Place game)
    {
        var widgets = game.Widgets;
        var shop = game.Part<StoreUIController>();
        var door = Screen("Store door", 11);
        var open = widgets.SignButton(door, "shop", 72);
        open.Object.Name = "Shop";
        // Below the lot: above it stand signs that want to be tapped.
        open.Rectangle.At(Width - 96, 1170, 72, 72);
        // The controller must already be on the game object; CarParkSigns.Add puts it there.
        open.Clicked.Bound.Add(game.Object.Get<GameUIController>()!, nameof(GameUIController.ShopButton));
        shop.openButton = open.Rectangle;
        game.With<UIAnimations>(moves =>
        {
            moves.rotationsDelay = 0.07f;
            moves.jumpPositionDeltaY = 18;
            moves.jumpAnimationDuration = 0.14f;
            moves.jumpEaseType = Ease.Type.QuadOut;
            moves.targetScale = 1.12f;
            moves.scaleDuration = 0.15f;
            moves.scaleDuration_2 = 0.6f;
            moves.fullRotationDuration = 0.5f;
        });

        // Above all other screens of the game, even the black one at 50.
        var screen = Screen("Store", 110);
        shop.StoreCanvas = screen.Get<Canvas>()!;
        shop.AnimationConfig = Motions();
        var night = widgets.Show(screen, "panel/night", "Night");
        // Negative insets let the night reach 40 beyond each edge, so no strip of the lot shows at
        // the sides.
        night.Rectangle.Fill(-40, -40, -40, -40);
        // It takes the taps that miss the panel, so they close the store and do not reach the lot
        // behind it.
        night.CatchesPointer = true;
        shop.BackgroundCloseButton = night.Object.Add<Button>();
        shop.BackgroundCloseButton.Clicked.Bound.Add(shop, nameof(StoreUIController.CloseStoreButton));

        var circle = shop.StoreBackground = widgets.Show(screen, "effect/soft-dot", "Circle");
        // Reaches from 60 to 660 down the screen, so it ends just where the panel begins.
        circle.Rectangle.At(Width / 2 - 300, 60, 600, 600);
        // The same -180 is the resting place of the preview in Motions; change both together, or
        // the preview comes to rest somewhere else than it is laid out.
        shop.ShineTransform = Room(screen, "Preview").Pin(0.5f, 1).Put(0, -180, 380, 380);
        shop.PreviewImage = widgets.Show(shop.ShineTransform, game.Art<Sprite>("portraits/car"), "Picture");
        shop.PreviewImage.Rectangle.Fill();

        var panel = widgets.Panel(screen);
        // The panel is 680 wide, and what lies in it is placed within that width: the window has
        // 20 on either side, the two buttons below have 30.
        shop.StorePanel = panel.Rectangle.Pin(0.5f, 1).Put(0, -PanelTop, Width - 40, 600);
        shop.StorePanelCanvasGroup = panel.Object.Add<CanvasGroup>();
        foreach (var (place, (type, text)) in new[] { (StoreProductType.CharacterSkin, "Cars"), (StoreProductType.EnvironmentSkin, "Places") }.Index())
            AddTab(place, type, text);

        var window = Room(panel.Transform, "Window").At(20, 100, Width - 80, 330);
        // The drag panel sits on the same object as the touch area, which gives the empty window
        // something a finger can hit.
        window.Object.Add<TouchArea>().Object.Add<StoreDragPanel>().storeController = shop;
        // The pages hang 320 below it.
        shop.PagesHolderTransform = Room(Room(window, "Shelf").At(0, -160, Width - 80, 330), "Pages").Pin(0.5f, 1).Put(0, -320, 10, 10);
        // In the middle of the panel: 250 + 180 / 2 = 340, half of 680.
        shop.PageDotsHolderTransform = Room(panel.Transform, "Dots").At(250, 436, 180, 20);
        shop.PageDotsHolderTransform.Object.Add<RowLayout>().Spacing = 12;

        var surprise = widgets.Button(panel.Transform, "500", Tone.Marigold, new(300, 96), 40, "gift");
        surprise.Object.Name = "Surprise";
        surprise.Rectangle.At(30, 476, 300, 96);
        surprise.Clicked.Bound.Add(shop, nameof(StoreUIController.UnlockRandomButton));
        var coins = widgets.Button(panel.Transform, "+100", Tone.Plum, new(300, 96), 40, "coins");
        coins.Object.Name = "Free coins";
        coins.Rectangle.At(350, 476, 300, 96);
        coins.Clicked.Bound.Add(shop, nameof(StoreUIController.GetCoinsForAds));
        // The shop gets the button objects as well as their labels, so it can show or hide a
        // button and change its text. "500" and "+100" are just the first texts.
        shop.UnlockRandomButtonObject = surprise.Object;
        shop.UnlockRandomPriceText = surprise.Label!;
        shop.GetCoinsButtonObject = coins.Object;
        shop.CoinsForAdsText = coins.Label!;

        var purse = widgets.Show(screen, "pill/night", "Purse");
        shop.CoinsPanelTransform = purse.Rectangle.Pin(0.5f, 1).Put(0, -50, 200, 60);
        widgets.Show(purse.Transform, game.Art<Sprite>("portraits/coin"), "Coin").Rectangle.At(14, 8, 44, 44);
        shop.CoinsAmountText = widgets.Label(purse.Transform, "0", 30, Color.White, TextAlignment.MiddleCenter);
        // The 60 on the left keeps the figures clear of the coin, which ends at 14 + 44 = 58.
        shop.CoinsAmountText.Rectangle.Fill(60, 0, 16, 0);
        shop.CoinsAmountText.Wraps = false;
        // With wrapping off, a long sum stays on one line and may shrink from 30 down to 16 to fit
        // the pill.
        shop.CoinsAmountText.LeastSize = 16;
        shop.CloseButton = widgets.SignButton(screen, "cross");
        shop.CloseButton.Object.Name = "Close store";
        ((Rectangle)shop.CloseButton.Transform).At(20, 22, 80, 80);
        shop.CloseButton.Clicked.Bound.Add(shop, nameof(StoreUIController.CloseStoreButton));

        // The patterns for items, pages and dots live in a hidden group, so they are not seen
        // themselves.
        var templates = game.Group("Store templates").Hidden().Object.Transform;
        shop.StoreItemPrefab = Item();
        shop.PagePrefab = Page();
        var dot = widgets.Show(templates, "badge/plum", "Dot");
        shop.PageDotPrefab = dot.Object;
        ((Rectangle)shop.PageDotPrefab.Transform).Size = new(18);
        // Only now, since the cloud takes over the shop's canvas and the purse as its target, and
        // both must be set by then.
        AddCloud();

        void AddTab(int place, StoreProductType type, string text)
        {
            var button = widgets.Button(panel.Transform, text, Tone.Sand, new(310, 72), 30);
            // The tabs start at 20 and 350, and the second ends at 660, which leaves 20 on the
            // right as well.
            button.Rectangle.At(20 + place * 330, 18, 310, 72);
            var tab = button.Object.Add<StoreTab>();
            tab.type = type;
            tab.frontPanelText = button.Label!;
            // This takes the first image found in the button as the back, so no other image may
            // come before it.
            tab.backPanelImage = button.GetBelow<Image>(true)!;
            tab.backNeutralColor = Color.Rgb(0xD9CCE8);
            tab.frontNeutralColor = Look.InkSoft;
            tab.frontSelectedColor = Look.Ink;
            button.Clicked.Bound.Add(tab, nameof(StoreTab.OnClick));
            // The list keeps the order of the calls, cars before places.
            shop.TabsList.Add(tab);
        }

        // The pattern for one product: a frame that is also the button, the picture inset by 14,
        // and a question mark made last so that it lies over the picture. The outline is the frame
        // itself, so colouring it tints the whole tile.
        SceneObject Item()
        {
            var frame = widgets.Show(templates, "panel/cream", "Item");
            frame.Rectangle.Size = new(Tile);
            frame.CatchesPointer = true;
            var item = frame.Object.Add<StoreItemUI>();
            item.outlineImage = frame;
            item.productImage = widgets.Show(frame.Transform, game.Art<Sprite>("portraits/car"), "Product");
            item.productImage.Rectangle.Fill(14, 14, 14, 14);
            var mark = widgets.PictureLabel(frame.Transform, "?", 72);
            mark.Rectangle.Fill();
            item.questionMarkObject = mark.Object;
            item.lockedImageColor = Color.Rgb(0x4A3A72);
            item.outlineColorSelected = Color.Rgb(0xFFC94D);
            item.outlineColorNeutral = Color.White;
            frame.Object.Add<Button>().Clicked.Bound.Add(item, nameof(StoreItemUI.OnClick));
            return frame.Object;
        }

        SceneObject Page()
        {
            var page = Room(templates, "Page");
            page.Size = new(Width - 80, 330);
            var grid = page.Object.Add<GridLayout>();
            // The cells decide how large items are on a page: 150, not the 170 of the pattern. Two
            // rows with their gap take 2 * 150 + 16 = 316 of the 330 in height.
            grid.CellSize = new(Tile - 20);
            grid.Spacing = new(16);
            grid.Columns = 4;
            grid.Alignment = TextAlignment.MiddleCenter;
            page.Object.Add<StorePage>().gridLayourGroup = grid;
            return page.Object;
        }

        // Prepares the coins that fly to the purse. Their container and the floating text are made
        // after the panel and the purse, so they lie over both.
        void AddCloud()
        {
            var coin = widgets.Show(templates, game.Art<Sprite>("portraits/coin"), "Flying coin");
            coin.Rectangle.Size = new(56);
            var cloud = screen.Object.Add<CurrencyCloudController>();
            cloud.mainCanvas = shop.StoreCanvas;
            cloud.coinsPrefab = coin.Object;
            cloud.coinsTargetRectTransform = shop.CoinsPanelTransform;
            cloud.coinsContainerRectTransform = Room(screen, "Cloud");
            // The list gets the same picture that the pattern already shows, so there is one kind
            // of coin.
            cloud.coinSprites.Add(coin.Sprite!);
            cloud.floatingText = widgets.PictureLabel(screen, "", 48);
            cloud.floatingText.Rectangle.Pin(0.5f, 0.5f).Put(0, 0, 240, 70);
        }

        Transform Screen(string name, int order) => game.Group(name).With<Canvas>(canvas => canvas.Order = order).With<CanvasScaler>()
            .With<CanvasRaycaster>().Object.Transform;
    }

    /// <summary>
    /// An empty rectangle to put things in. It takes its pose from the parent and has no size of
    /// its own until the caller gives one with At, Put or Size.
    /// </summary>
    private static Rectangle Room(Transform parent, string name)
    {
        var room = new SceneObject(name, typeof(Rectangle));
        room.Transform.SetParent(parent, keepPose: false);
        return (Rectangle)room.Transform;
    }

    /// <summary>
    /// Pairs of motions for opening and closing. For panel, preview and the circle's size, the way
    /// back swaps start and end, so closing begins exactly where opening stopped.
    /// </summary>
    private static StoreAnimationConfig Motions()
    {
        var shown = new Vector2(0, -PanelTop);
        // 620 further down is more than the panel's height of 600, so it moves by more than its
        // whole length.
        var below = new Vector2(0, -PanelTop - 620);
        var place = new Vector2(0, -180);
        var above = new Vector2(0, 260);
        // In each entry come the wait, the length, the easing, and then from and to. On closing,
        // the panel's fade waits 0.1 and takes 0.15, so it ends at 0.25 together with the slide.
        return new()
        {
            Name = "Store motions",
            circleScale = [new(0, 0.35f, Ease.Type.BackOut, Vector3.Zero, Vector3.One)],
                circleScaleBack = [new(0, 0.25f, Ease.Type.QuadIn, Vector3.One, Vector3.Zero)],
            circleColor = [new(0, 0.3f, Ease.Type.Linear, Color.White, Color.White)],
                circleColorBack = [new(0, 0.2f, Ease.Type.Linear, Color.Black, Color.White)],
            panelPosition = [new(0, 0.3f, Ease.Type.QuadOut, below, shown)], panelPositionBack = [new(0, 0.25f, Ease.Type.QuadIn, shown, below)],
            panelFade = [new(0, 0.2f, Ease.Type.Linear, 0, 1)], panelFadeBack = [new(0.1f, 0.15f, Ease.Type.Linear, 1, 0)],
            previewPosition = [new(0, 0.35f, Ease.Type.BackOut, above, place)], previewPositionBack = [new(0, 0.25f, Ease.Type.QuadIn, place, above)],
            previewFade = [new(0, 0.2f, Ease.Type.Linear, 0, 1)], previewFadeBack = [new(0, 0.2f, Ease.Type.Linear, 1, 0)],
        };
    }
}
