namespace Curbline.Gourdle;

/// <summary>What the store keeps in its file.</summary>
public sealed class StoreSaveData
{
    public List<int> unlockedProductsIds = [];
    public int selectedCharacterSkinId;
    public int selectedEnvironmentSkinId;
}
