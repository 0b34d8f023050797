using Engine;

namespace Curbline.Gourdle;

/// <summary>All that can be bought, and for how much.</summary>
public sealed class StoreDatabase : Asset
{
    public List<StoreProduct> products = [];
    public int characterSkinPrice;
    public int environmentSkinPrice;
    public int coinsForAdsAmount;

    public void Init()
    {
        foreach (var product in products) product.Init();
        Log.Info("[Store Database]: Initialized!");
    }

    public int GetProductPrice(StoreProductType type) => type == StoreProductType.CharacterSkin ? characterSkinPrice : environmentSkinPrice;

    public List<int> GetDefaultSkinsIDs()
    {
        List<int> found = [.. products.Where(product => product.isDefault).Select(product => product.id)];
        if (found.Count == 0)
            Log.Error("[Store Module]: No default skins was found. You probably need to add at least one. Default skins will be unlocked and selected on the first launch.");
        return found;
    }

    public List<StoreProduct> GetProductsByPage(StorePageName page, StoreProductType productType) =>
        [.. products.Where(product => product.page == page && product.Type == productType)];

    public List<StoreProduct> GetAllProductsByPage(StorePageName page) => products.FindAll(product => product.page == page);

    public Dictionary<StorePageName, List<StoreProduct>> GetProductsByPageDictionary(StoreProductType productType) =>
        products.Where(product => product.Type == productType).GroupBy(product => product.page).ToDictionary(page => page.Key, page => page.ToList());

    /// <summary>For each type the number of pages that hold something.</summary>
    public List<int> GetPagesAmountPerProducts() =>
        [.. Enum.GetValues<StoreProductType>().Select(type => products.Where(product => product.Type == type).Select(product => product.page).Distinct().Count())];

    /// <param name="type">Any without it.</param>
    public StoreProduct? GetRandomLockedProduct(StoreProductType? type = null)
    {
        var locked = products.FindAll(product => (type is null || product.Type == type) && product.BehaviourType != BehaviourType.Dummy && !product.IsUnlocked());
        return locked.Count == 0 ? null : World.Current.Dice.Pick(locked);
    }
}
