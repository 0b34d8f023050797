/*
 * Builds what the player sees and touches inside the store: product tiles, the pages that hold
 * them, the type tabs and the drag area. StorePage.Init takes tiles from a shared pool and gives
 * each its product, and UpdatePage later redraws the same tiles. Clicks and drags are passed on to
 * StoreController or StoreUIController, and the selection is read back from StoreController.
 */
namespace Curbline.Gourdle;

/// <summary>A product on a page of the store. A click puts it to use at once if it is owned.</summary>
public sealed class StoreItemUI : Component
{
    public Color outlineColorNeutral = Color.White;
    public Color outlineColorSelected = Color.White;
    public Color lockedImageColor = Color.White;
    public Image productImage = null!;
    public Image outlineImage = null!;
    public SceneObject questionMarkObject = null!;

    /// <summary>
    /// Null until Init; in that state UpdateItem logs an error and OnClick does nothing.
    /// </summary>
    [field: NotStored] public StoreProduct? ProductRef { get; private set; }

    public void Init(StoreProduct product, bool isSelected)
    {
        ProductRef = product;
        UpdateItem(isSelected);
    }

    public void UpdateItem(bool isSelected)
    {
        if (ProductRef == null)
        {
            Log.Error("Store Items is not initialized.");
            return;
        }

        SetHighlightState(isSelected);
        var isOwned = ProductRef.IsUnlocked();
        (productImage.Sprite, productImage.Color) = isOwned ? (ProductRef.UnlockedIcon, Color.White) : (ProductRef.LockedIcon, lockedImageColor);
        questionMarkObject.SetActive(!isOwned);
    }

    /// <summary>
    /// Changes the outline alone, so the random unlock can run a highlight over the tiles without
    /// touching the selection.
    /// </summary>
    public void SetHighlightState(bool active) => outlineImage.Color = active ? outlineColorSelected : outlineColorNeutral;

    public void OnClick()
    {
        // The selection is tried first, and Unlock runs only if it succeeded.
        if (ProductRef != null && StoreController.TryToSelectProduct(ProductRef.ID)) ProductRef.Unlock();
    }
}

/// <summary>A page full of products.</summary>
public sealed class StorePage : Component
{
    public GridLayout gridLayourGroup = null!;

    public List<StoreItemUI> StoreItemsList { get; } = [];

    public void Init(IEnumerable<StoreProduct> products)
    {
        // Found by name, so StoreUIController.OnCreate must have added the pool before.
        var pool = PoolManager.GetPoolByName(StoreUIController.STORE_ITEM_POOL_NAME)!;
        // Only forgets the tiles; InitStoreUI has returned them to their pool before it fills
        // pages again.
        StoreItemsList.Clear();
        // The grid has to be on for the rebuild below to place the tiles; it is switched off
        // afterwards so that they stay put.
        gridLayourGroup.Enabled = true;
        foreach (var product in products)
        {
            var item = pool.GetPooledObject(new PooledObjectSettings().SetParrent(Transform))!;
            item.Transform.LocalScale = Vector3.One;
            StoreItemsList.Add(item.Get<StoreItemUI>()!);
            StoreItemsList[^1].Init(product, IsSelected(product));
        }

        // At once: a slow machine may not show a picture before the grid rests.
        Layouts.Rebuild(Transform);
        gridLayourGroup.Enabled = false;
    }

    public void UpdatePage()
    {
        foreach (var item in StoreItemsList) item.UpdateItem(IsSelected(item.ProductRef!));
    }

    /// <summary>
    /// Asks for the selection of the product's own type, since each type keeps its own.
    /// </summary>
    private static bool IsSelected(StoreProduct product) => product.ID == StoreController.GetSelectedProductSkinID(product.Type);
}

/// <summary>Shows all products of a type.</summary>
public sealed class StoreTab : Component
{
    public StoreProductType type;
    public Color frontSelectedColor = Color.White, frontNeutralColor = Color.White;
    public Color backSelectedColor = Color.White, backNeutralColor = Color.White;
    public Image backPanelImage = null!;
    public Text frontPanelText = null!;

    public StoreProductType Type => type;

    public void SetActiveState(bool active) =>
        (backPanelImage.Color, frontPanelText.Color) = active ? (backSelectedColor, frontSelectedColor) : (backNeutralColor, frontNeutralColor);

    /// <summary>
    /// OnTabPressed ignores the type that is already shown.
    /// </summary>
    public void OnClick() => Only<StoreUIController>.Instance!.OnTabPressed(type);
}

/// <summary>Where a finger turns the pages.</summary>
public sealed class StoreDragPanel : Component, IDrag, IEndDrag
{
    public StoreUIController storeController = null!;

    void IDrag.OnDrag(PointerEvent pointer) => storeController.OnDrag(pointer);

    void IEndDrag.OnEndDrag(PointerEvent pointer) => storeController.OnEndDrag(pointer);
}
