/*
 * Runs the store screen from opening to closing. Open starts the entry animations and calls
 * InitStoreUI, which rebuilds pages, tiles and dots from pools for one product type; swipes, tabs
 * and purchases then work on that state. UpdateCurrentPage must follow each change of page or
 * ownership, because the random unlock picks from the list it fills. Two flags, one for the reveal
 * of a surprise and one for the preview change, keep the store from closing halfway. OnCreate has
 * to run before the rest, as it makes the pools and registers the instance.
 */
using System.Collections;

namespace Curbline.Gourdle;

/// <summary>The store: pages of skins, a large preview, and a button that unlocks a surprise for coins.</summary>
public sealed class StoreUIController : Component
{
    public const string STORE_ITEM_POOL_NAME = "StoreItem", PAGES_POOL_NAME = "StorePage", PAGE_DOT_POOL_NAME = "PageDot";

    private const float PagesHeight = -320, PaleDot = 0.4f, DragShare = 0.8f, TurnTime = 0.1f, FadeTime = 0.15f;
    /// <summary>
    /// Seconds that the highlight rests on a tile, first and last, and the time over which the
    /// pause grows from one to the other.
    /// </summary>
    private const float FastestPick = 0.05f, SlowestPick = 0.5f, PickTime = 3;
    private const int FlyingCoins = 15;
    private const float InviteEvery = 8;

    /// <summary>How much of the width a finger must draw a page to turn it.</summary>
    public float SwipeThereshold = 0.2f;

    public StoreAnimationConfig AnimationConfig = null!;
    public SceneObject StoreItemPrefab = null!, PageDotPrefab = null!, PagePrefab = null!;
    public Canvas StoreCanvas = null!;

    /// <summary>The coloured circle behind the preview.</summary>
    public Image StoreBackground = null!;

    public Rectangle ShineTransform = null!;
    public Rectangle StorePanel = null!;
    public CanvasGroup StorePanelCanvasGroup = null!;
    public Rectangle PagesHolderTransform = null!, PageDotsHolderTransform = null!;
    public Image PreviewImage = null!;
    public SceneObject UnlockRandomButtonObject = null!, GetCoinsButtonObject = null!;
    public Text UnlockRandomPriceText = null!, CoinsForAdsText = null!, CoinsAmountText = null!;
    public Rectangle CoinsPanelTransform = null!;
    public Button CloseButton = null!;

    /// <summary>All round the panel: a tap there closes it as well.</summary>
    public Button? BackgroundCloseButton;

    /// <summary>On the game's own screen; it stirs when there is enough for a surprise.</summary>
    public Rectangle? openButton;

    public List<StoreTab> TabsList = [];

    private readonly List<Image> pageDotsImagesList = [];
    private readonly List<StorePage> pagesList = [];
    /// <summary>
    /// Positions in skinsOnCurrentPageList. They fit the page's StoreItemsList too, since both are
    /// filled from the same product list in the same order.
    /// </summary>
    private readonly List<int> closedSkinsOnCurrentPageIndexes = [];
    private Dictionary<StorePageName, List<StoreProduct>> productsByGroupDictionary = [];
    private List<StoreProduct> skinsOnCurrentPageList = [];
    private Pool storeItemPool = null!, pagesPool = null!, pageDotsPool = null!;
    /// <summary>
    /// Kept so that a newer preview or a rebuilt store can stop the one still running.
    /// </summary>
    private Routine? preview, reveal;
    /// <summary>
    /// The coin label counting up and the delayed hiding of the canvas; each is killed when
    /// something newer would be overwritten by it.
    /// </summary>
    private TweenCase? counting, closing;
    /// <summary>
    /// Where the page holder lies when no finger moves it: minus PageWidth times currentPageIndex.
    /// Drags are measured from here.
    /// </summary>
    private float restingX;
    private int currentPageIndex, pagesAmount;
    private bool isAnimationRunning, previewAnimationPlaying;

    [field: NotStored] public StoreProductType CurrentProductType { get; private set; }

    /// <summary>Nothing is being shown that must come to its end.</summary>
    public bool CanInteract => !isAnimationRunning && !previewAnimationPlaying;

    /// <summary>
    /// Never narrower than the screen, so that a neighbouring page does not show beside the current
    /// one.
    /// </summary>
    private float PageWidth => Math.Max(World.Device.ScreenSize.X, StoreCanvas.Get<CanvasScaler>()!.ReferenceSize.X);

    public static void OpenStore() => Only<StoreUIController>.Instance!.Open();

    public void OpenStoreButtonDev() => OpenStore();

    public void OnTabPressed(StoreProductType productType)
    {
        if (productType == CurrentProductType) return;
        InitStoreUI(productType);
        ChangePreview(StoreController.GetSelectedProduct(productType));
    }

    /// <summary>A surprise from this page. It is owned before it is shown: whoever leaves meanwhile loses nothing.</summary>
    public void UnlockRandomButton()
    {
        GameAudioController.PlayButtonAudio();
        if (isAnimationRunning) return;
        // State is brought up to date before anything is judged by it; the redraw below also
        // refills the list of closed skins.
        StoreController.Refresh();
        if (StoreController.IsOutOfReach)
        {
            World.Sounds.Play("error");
            return;
        }

        UpdateCurrentPage(true);
        CoinsAmountText.Content = $"{GameController.CoinsCount}";
        var price = StoreController.Database.GetProductPrice(CurrentProductType);
        if (closedSkinsOnCurrentPageIndexes.Count == 0 || GameController.CoinsCount < price) return;
        // Set before the purchase: if buying raises OnProductSelected, OnNewSkinSelected returns
        // early and does not give the surprise away.
        isAnimationRunning = true;
        var chosen = World.Dice.Pick(closedSkinsOnCurrentPageIndexes);
        // Coins are spent only after the purchase succeeded; on failure the flag is taken back, or
        // the button would stay dead.
        if (!StoreController.TryToBuyProduct(skinsOnCurrentPageList[chosen]))
        {
            isAnimationRunning = false;
            return;
        }

        GameController.SpendCoins(price);
        // Free coins may still be counted up.
        counting?.Kill();
        CoinsAmountText.Content = $"{GameController.CoinsCount}";
        reveal = StartRoutine(Reveal(chosen), rests: false);
    }

    public void GetCoinsForAds()
    {
        GameAudioController.PlayButtonAudio();
        var more = StoreController.Database.CoinsForAdsAmount;
        // The coins are credited when the first flying coin lands, not at the press.
        CurrencyCloudController.SpawnCurrency((Rectangle)GetCoinsButtonObject.Transform, FlyingCoins, $"+{more}", () =>
        {
            // Read at the landing, so purchases made during the flight are counted. With 100 coins
            // and 50 more the label runs from 100 to 150 in half a second, while the balance
            // itself changes at once.
            var before = GameController.CoinsCount;
            counting?.Kill();
            counting = Tween.DoFloat(before, before + more, 0.5f, shown => CoinsAmountText.Content = $"{MathF.Round(shown)}");
            GameController.CollectCoins(more);
        });
    }

    public void CloseStoreButton()
    {
        // Refused while a reveal or preview change runs, while the store is still opening, and
        // once closing has begun, since LetClose(false) below switches the button off.
        if (!CanInteract || !CloseButton.IsInteractive) return;
        GameAudioController.PlayButtonAudio();
        LetClose(false);
        Play(AnimationConfig.circleScaleBack, AnimationConfig.panelPositionBack, AnimationConfig.panelFadeBack, AnimationConfig.previewPositionBack,
            AnimationConfig.previewFadeBack);
        StartRoutine(Recolor(AnimationConfig.circleColorBack), rests: false);
        Shrink(CoinsPanelTransform);
        Shrink(CloseButton.Transform);
        // The canvas stays on until the longest Back list has played. The handle lets Open cancel
        // this, or a store reopened quickly would vanish.
        closing = Tween.DelayedCall(AnimationConfig.BackDuration, () => StoreCanvas.Enabled = false);
    }

    /// <summary>
    /// The pages follow the finger at 0.8 of its way. Pressed at 500 and now at 400, the holder
    /// lies 80 to the left of restingX.
    /// </summary>
    public void OnDrag(PointerEvent data) =>
        PagesHolderTransform.AnchoredPosition =
            PagesHolderTransform.AnchoredPosition with { X = restingX - DragShare * (data.PressPosition.X - data.Position.X) };

    public void OnEndDrag(PointerEvent data)
    {
        // Positive when the finger went left, which leads to the next page. At a reference width
        // of 1000, a move of 250 to the left gives 0.25 and passes the threshold of 0.2.
        var way = (data.PressPosition.X - data.Position.X) / StoreCanvas.Get<CanvasScaler>()!.ReferenceSize.X;
        var next = currentPageIndex + (way < 0 ? -1 : 1);
        // A short swipe, or one beyond the first or last page, changes nothing, and the tween
        // below brings the pages back to where they were.
        if (MathF.Abs(way) >= SwipeThereshold && next >= 0 && next < pagesAmount)
        {
            currentPageIndex = next;
            restingX = -PageWidth * next;
            UpdateCurrentPage(false);
        }

        PagesHolderTransform.DOAnchoredPosition(new(restingX, PagesHeight, 0), TurnTime);
    }

    /// <summary>
    /// Rebuilds everything for a type. It is also called when the store opens, so it must cope with
    /// pages left from the last time.
    /// </summary>
    public void InitStoreUI(StoreProductType type)
    {
        CurrentProductType = type;
        // Everything goes back to the pools before the lists are cleared and refilled; the same
        // objects may be handed out again below.
        storeItemPool.ReturnToPoolEverything(true);
        pagesPool.ReturnToPoolEverything();
        pageDotsPool.ReturnToPoolEverything();
        pageDotsImagesList.Clear();
        pagesList.Clear();
        // A reveal that is stopped cannot clear its flag any more, so that is done here. Its
        // product is already bought, and only the show is lost.
        reveal?.Stop();
        isAnimationRunning = false;

        var store = StoreController.Database;
        pagesAmount = store.GetPagesAmountPerProducts()[(int)type];
        UnlockRandomPriceText.Content = $"{store.GetProductPrice(type)}";
        CoinsForAdsText.Content = $"+{store.CoinsForAdsAmount}";
        productsByGroupDictionary = store.GetProductsByPageDictionary(type);
        // Opens at the page of the selected product; the enum value of the page serves as its
        // index.
        currentPageIndex = (int)StoreController.GetSelectedProduct(type).Page;
        restingX = -PageWidth * currentPageIndex;
        PagesHolderTransform.AnchoredPosition = new(restingX, PagesHeight);
        for (var page = 0; page < pagesAmount; page++)
        {
            var made = pagesPool.GetPooledObject()!;
            // Pages lie side by side. At a width of 1000, page 2 lies at 2000, and the holder at
            // -2000 brings it into view.
            made.Transform.LocalPosition = made.Transform.LocalPosition with { X = PageWidth * page };
            pagesList.Add(made.Get<StorePage>()!);
            // A single page gets no dot, which leaves the list empty and UpdatePagePoints without
            // work.
            if (pagesAmount > 1) pageDotsImagesList.Add(pageDotsPool.GetPooledObject()!.Get<Image>()!);
            InitPage(page);
        }

        // No redraw is needed, as InitPage has just drawn the tiles.
        UpdateCurrentPage(false);
        UpdateTabsState();
    }

    /// <summary>
    /// A page without products in the dictionary becomes an empty page.
    /// </summary>
    public void InitPage(int pageIndex) => pagesList[pageIndex].Init(productsByGroupDictionary.GetValueOrDefault((StorePageName)pageIndex) ?? []);

    /// <summary>
    /// Works out afresh what the current page still has to unlock. Pass true when the tiles may be
    /// out of date as well.
    /// </summary>
    public void UpdateCurrentPage(bool redrawStorePage)
    {
        UpdatePagePoints();
        skinsOnCurrentPageList = productsByGroupDictionary.GetValueOrDefault((StorePageName)currentPageIndex) ?? [];
        closedSkinsOnCurrentPageIndexes.Clear();
        // Dummies are never offered as a surprise. For owned, locked, locked dummy, locked the
        // list becomes 1 and 3.
        for (var i = 0; i < skinsOnCurrentPageList.Count; i++)
            if (!skinsOnCurrentPageList[i].IsUnlocked() && skinsOnCurrentPageList[i].BehaviourType != BehaviourType.Dummy)
                closedSkinsOnCurrentPageIndexes.Add(i);
        UnlockRandomButtonObject.SetActive(closedSkinsOnCurrentPageIndexes.Count > 0);
        if (redrawStorePage) pagesList[currentPageIndex].UpdatePage();
    }

    public void UpdateTabsState()
    {
        foreach (var tab in TabsList) tab.SetActiveState(tab.Type == CurrentProductType);
    }

    public void UpdatePagePoints()
    {
        for (var i = 0; i < pageDotsImagesList.Count; i++) pageDotsImagesList[i].Opacity = i == currentPageIndex ? 1 : PaleDot;
    }

    /// <summary>The last one that is asked for is shown in the end.</summary>
    public void ChangePreview(StoreProduct product)
    {
        preview?.Stop();
        // Takes three steps of 0.15 s: the old picture fades out, the circle changes colour, the
        // new picture fades in. The sprite is swapped while it cannot be seen.
        preview = StartRoutine(Change(), rests: false);

        IEnumerator Change()
        {
            // Blocks closing until the last step. If a newer change stops this one, that change
            // sets the flag again and clears it at its own end.
            previewAnimationPlaying = true;
            PreviewImage.DOFade(0, FadeTime);
            yield return Wait.Seconds(FadeTime);
            StoreBackground.DOColor(product.StoreBackgroundColor, FadeTime);
            yield return Wait.Seconds(FadeTime);
            PreviewImage.Sprite = product.PreviewSprite;
            PreviewImage.DOFade(1, FadeTime);
            yield return Wait.Seconds(FadeTime);
            previewAnimationPlaying = false;
        }
    }

    public void OnNewSkinSelected(StoreProduct product)
    {
        // A surprise is still one.
        if (isAnimationRunning) return;
        // The tile that lost the selection may be on another page than the one that gained it, so
        // each page is redrawn.
        foreach (var page in pagesList) page.UpdatePage();
        if (StoreCanvas.Enabled && product.Type == CurrentProductType) ChangePreview(product);
    }

    protected override void OnCreate()
    {
        Only<StoreUIController>.Instance = this;
        // StorePage looks this pool up by name, so it has to exist before the first InitStoreUI.
        storeItemPool = PoolManager.AddPool(new PoolSettings(STORE_ITEM_POOL_NAME, StoreItemPrefab, 10, true));
        pagesPool = PoolManager.AddPool(new PoolSettings(PAGES_POOL_NAME, PagePrefab, 3, true, PagesHolderTransform));
        pageDotsPool = PoolManager.AddPool(new PoolSettings(PAGE_DOT_POOL_NAME, PageDotPrefab, 3, true, PageDotsHolderTransform));
        StoreCanvas.Enabled = false;
        LetClose(false);
    }

    protected override void OnStart()
    {
        StoreController.OnProductSelected += OnNewSkinSelected;
        if (openButton != null) StartRoutine(Invite(openButton), rests: false);
    }

    private void Open()
    {
        // A closing that is still waiting would switch the canvas off again.
        closing?.Kill();
        StoreController.Refresh();
        CoinsAmountText.Content = $"{GameController.CoinsCount}";
        StoreCanvas.Enabled = true;
        var selected = StoreController.GetSelectedProduct(CurrentProductType);
        // Set directly, without ChangePreview, so that the right picture is there when the entry
        // animation begins.
        PreviewImage.Sprite = selected.PreviewSprite;
        Play(AnimationConfig.circleScale, AnimationConfig.panelPosition, AnimationConfig.panelFade, AnimationConfig.previewPosition,
            AnimationConfig.previewFade);
        StartRoutine(Recolor(AnimationConfig.circleColor), rests: false);
        InitStoreUI(CurrentProductType);
        Grow(CoinsPanelTransform);
        // Closing is allowed only when the button has fully grown, which keeps the way in and the
        // way out from overlapping.
        Grow(CloseButton.Transform).OnComplete(() => LetClose(true));
    }

    /// <summary>
    /// Serves both directions: Open passes the entry lists and CloseStoreButton the Back lists. The
    /// five lists run at the same time, each in its own routine.
    /// </summary>
    private void Play(
        List<AnimationStageScale> circle, List<AnimationStageAnchoredPosition> panel, List<AnimationStageFade> panelFade,
        List<AnimationStageAnchoredPosition> shine, List<AnimationStageFade> previewFade)
    {
        Run(circle, stage => (stage.delay, stage.duration), stage => StoreBackground.Transform.LocalScale = stage.minValue,
            stage => StoreBackground.Transform.DOScale(stage.maxValue, stage.duration).SetEasing(stage.ease));
        Run(panel, stage => (stage.delay, stage.duration), stage => StorePanel.AnchoredPosition = stage.minValue,
            stage => StorePanel.DOAnchoredPosition(new(stage.maxValue, 0), stage.duration).SetEasing(stage.ease));
        Run(panelFade, stage => (stage.delay, stage.duration), stage => StorePanelCanvasGroup.Opacity = stage.minValue,
            stage => StorePanelCanvasGroup.DOFade(stage.maxValue, stage.duration).SetEasing(stage.ease));
        Run(shine, stage => (stage.delay, stage.duration), stage => ShineTransform.AnchoredPosition = stage.minValue,
            stage => ShineTransform.DOAnchoredPosition(new(stage.maxValue, 0), stage.duration).SetEasing(stage.ease));
        // Unlike the others it sets no start value; the picture fades from the opacity it has.
        Run(previewFade, stage => (stage.delay, stage.duration), _ => { }, stage => PreviewImage.DOFade(stage.maxValue, stage.duration).SetEasing(stage.ease));
    }

    /// <summary>
    /// Plays one list in order. The functions passed in supply what differs between the stage
    /// types: times reads delay and duration, begin sets the start value, go starts the tween.
    /// </summary>
    private void Run<T>(List<T> stages, Func<T, (float Delay, float Duration)> times, Action<T> begin, Action<T> go)
    {
        StartRoutine(Steps(), rests: false);

        IEnumerator Steps()
        {
            foreach (var stage in stages)
            {
                // Comes before the delay, so the start value is held while waiting. A stage with
                // delay 0.2 and duration 0.3 sets it at 0, moves from 0.2 and lets the next stage
                // begin at 0.5.
                begin(stage);
                var (delay, duration) = times(stage);
                if (delay > 0) yield return Wait.Seconds(delay);
                go(stage);
                yield return Wait.Seconds(duration);
            }
        }
    }

    /// <summary>To the colour of the selected product, or back to white.</summary>
    private IEnumerator Recolor(List<AnimationStageColor> stages)
    {
        foreach (var stage in stages)
        {
            // White as the start value marks a stage of the way in; other stages lead from the
            // present colour to white.
            var comes = stage.minValue == Color.White;
            if (comes) StoreBackground.Color = Color.White;
            if (stage.delay > 0) yield return Wait.Seconds(stage.delay);
            StoreBackground.DOColor(comes ? StoreController.GetSelectedProduct(CurrentProductType).StoreBackgroundColor : Color.White, stage.duration)
                .SetEasing(stage.ease);
            yield return Wait.Seconds(stage.duration);
        }
    }

    /// <summary>Jumps from tile to tile, slower and slower, and stops at the one that was bought. Meanwhile one may look at other pages.</summary>
    private IEnumerator Reveal(int chosen)
    {
        var tiles = pagesList[currentPageIndex].StoreItemsList;
        // A copy, because turning a page meanwhile makes UpdateCurrentPage clear and refill the
        // list. The tiles are likewise those of the page where the purchase was made.
        var closed = closedSkinsOnCurrentPageIndexes.ToArray();
        // With one closed skin there is nothing to choose between, so it is shown at once.
        if (closed.Length > 1)
        {
            foreach (var tile in tiles) tile.SetHighlightState(false);
            var now = -1;
            var elapsed = 0f;
            // Each pause is 1.15 times the last: 0.05, 0.0575, 0.066 and so on. The loop ends when
            // the pause reaches 0.5, after 17 jumps and about 3.25 s.
            for (var pause = FastestPick; pause < SlowestPick; pause = FastestPick + (SlowestPick - FastestPick) * elapsed / PickTime)
            {
                GameAudioController.PlayButtonAudio();
                elapsed += pause;
                if (now >= 0) tiles[now].SetHighlightState(false);
                // Leaves out the present tile, so the highlight moves each time. At least two are
                // closed here, so there is one left to pick.
                now = World.Dice.Pick(Array.FindAll(closed, other => other != now));
                tiles[now].SetHighlightState(true);
                yield return Wait.Seconds(pause);
            }

            tiles[now].SetHighlightState(false);
            tiles[chosen].SetHighlightState(true);
            yield return Wait.Seconds(SlowestPick);
        }

        // Cleared when the show is over; from here ChangePreview holds the store open with its own
        // flag.
        isAnimationRunning = false;
        World.Sounds.Play("unlock");
        ChangePreview(tiles[chosen].ProductRef!);
        foreach (var page in pagesList) page.UpdatePage();
        // The bought skin leaves the closed list, and the unlock button disappears if it was the
        // last.
        UpdateCurrentPage(false);
        UIAnimations.HighlightAnimation2(PreviewImage.Rectangle);
    }

    /// <summary>Coins that could be a new car should not be forgotten.</summary>
    private IEnumerator Invite(Rectangle button)
    {
        while (true)
        {
            // Waits before the first look as well, then goes on for as long as the routine lives.
            yield return Wait.Seconds(InviteEvery);
            if (!StoreCanvas.Enabled && CanAffordSurprise()) UIAnimations.HiglightAnimation1(button);
        }
    }

    private void LetClose(bool on)
    {
        CloseButton.IsInteractive = on;
        if (BackgroundCloseButton != null) BackgroundCloseButton.IsInteractive = on;
    }

    /// <summary>
    /// Looks at character skins only, whichever tab was shown last, and needs both the price and at
    /// least one that is still locked.
    /// </summary>
    private static bool CanAffordSurprise() =>
        GameController.CoinsCount >= StoreController.Database.CharacterSkinPrice
            && StoreController.Database.GetRandomLockedProduct(StoreProductType.CharacterSkin) is not null;

    /// <summary>
    /// Returns the tween so that the caller can act when it ends. The scale is set to zero first,
    /// since the target may still have its full size.
    /// </summary>
    private static TweenCase Grow(Transform target)
    {
        target.LocalScale = Vector3.Zero;
        return target.DOPushScale(0.5f, 1, 0.2f, 0.3f, Ease.Type.Linear, Ease.Type.BackOut);
    }

    private static void Shrink(Transform target) => target.DOPushScale(0.5f, 0, 0.3f, 0.2f, Ease.Type.BackIn);
}
