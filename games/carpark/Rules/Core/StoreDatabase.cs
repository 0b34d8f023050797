/*
 * Holds the products on sale with one price per type, and answers questions about them by
 * filtering the list. Results keep the order of Products. StoreController calls Init before it
 * asks for the default ids, and the search for locked products asks StoreController in turn what
 * is owned, so that search needs a running store.
 */
namespace Curbline.Gourdle;

/// <summary>All that can be bought, and for how much.</summary>
public sealed class StoreDatabase : Asset
{
    public List<StoreProduct> Products = [];
    public int CharacterSkinPrice;
    public int EnvironmentSkinPrice;
    public int CoinsForAdsAmount;

    public void Init()
    {
        foreach (var product in Products) product.Init();
        Log.Info("[Store Database]: Initialized!");
    }

    public int GetProductPrice(StoreProductType type) => type == StoreProductType.CharacterSkin ? CharacterSkinPrice : EnvironmentSkinPrice;

    /// <summary>
    /// Having no default product is logged but does not throw; the empty list makes the store
    /// unlock nothing at its first start.
    /// </summary>
    public List<int> GetDefaultSkinsIDs()
    {
        List<int> found = [.. Products.Where(product => product.IsDefault).Select(product => product.ID)];
        if (found.Count == 0)
            Log.Error("[Store Module]: No default skins was found. You probably need to add at least one. "
                + "Default skins will be unlocked and selected on the first launch.");
        return found;
    }

    public List<StoreProduct> GetProductsByPage(StorePageName page, StoreProductType productType) =>
        [.. Products.Where(product => product.Page == page && product.Type == productType)];

    /// <summary>
    /// Mixes the product types, unlike GetProductsByPage.
    /// </summary>
    public List<StoreProduct> GetAllProductsByPage(StorePageName page) => Products.FindAll(product => product.Page == page);

    /// <summary>
    /// A page without products of this type has no entry, so look a page up with TryGetValue.
    /// </summary>
    public Dictionary<StorePageName, List<StoreProduct>> GetProductsByPageDictionary(StoreProductType productType) =>
        Products.Where(product => product.Type == productType).GroupBy(product => product.Page).ToDictionary(page => page.Key, page => page.ToList());

    /// <summary>For each type the number of pages that hold something.</summary>
    public List<int> GetPagesAmountPerProducts() =>
        [.. Enum.GetValues<StoreProductType>()
            .Select(type => Products.Where(product => product.Type == type).Select(product => product.Page).Distinct().Count())];

    /// <param name="type">Any without it.</param>
    public StoreProduct? GetRandomLockedProduct(StoreProductType? type = null)
    {
        // Dummy products have to be left out by name: IsUnlocked is false for them too, so they
        // would otherwise pass as locked.
        var locked = Products.FindAll(product => (type is null || product.Type == type) && product.BehaviourType != BehaviourType.Dummy
            && !product.IsUnlocked());
        // Null tells the caller that nothing is left to unlock, and the dice are not asked to pick
        // from an empty list.
        return locked.Count == 0 ? null : World.Current.Dice.Pick(locked);
    }
}
