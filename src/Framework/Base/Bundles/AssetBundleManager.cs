namespace Zuz.Base;

/// <summary>Finds, loads and counts bundles. All of it is shared; the component only gives it a place in the scene.</summary>
public partial class AssetBundleManager : Component;
