using System.Diagnostics.CodeAnalysis;

namespace KeshPuzzlewick.Plugins.Corvid.XodaCore.Sdk.Center;

public interface IBaseCenter
{
    void OnEnter();

    void OnApplicationPause(bool pause);

    void OnApplicationFocus(bool focus);

    void OnApplicationQuit();
}

/// <summary>
/// One kind of service outside, such as adverts. The game speaks only to the centre, and the centre to whatever adapters were added; without one
/// all goes as if it had gone well. What an adapter needs to know it finds under the names of the parameters.
/// </summary>
public abstract class BaseCenter<T> : IBaseCenter where T : BaseCenter<T>, new()
{
    private static readonly PerGame<T?> One = new();

    protected readonly List<ISDK> mSDKList = [];
    private readonly Dictionary<string, string> m_otherInfo = [], m_sdkInfo = [];

    [AllowNull]
    public static T Instance
    {
        get => One.Value ??= new();
        private set => One.Value = value;
    }

    public void AddSDK(ISDK sdk)
    {
        sdk.IsDefault = mSDKList.Count == 0;
        mSDKList.Add(sdk);
    }

    public void SetDefault(Type type)
    {
        if (mSDKList.Find(sdk => sdk.GetType() == type) is not { } chosen) return;
        foreach (var sdk in mSDKList) sdk.IsDefault = sdk == chosen;
    }

    public ISDK? GetDefault() => mSDKList.Find(sdk => sdk.IsDefault);

    public virtual string GetOtherInfo(string key) => m_otherInfo.GetValueOrDefault(key, "");

    public virtual void SetOtherInfo(string key, string value) => m_otherInfo[key] = value;

    public string GetSDKInfo(string key) => m_sdkInfo.GetValueOrDefault(key, "");

    /// <summary>What the service tells of itself. "null" takes back what was known.</summary>
    public void MergeDiffInfo(Dictionary<string, string> diffInfo)
    {
        foreach (var (key, value) in diffInfo)
            if (value != "null" || !m_sdkInfo.Remove(key)) m_sdkInfo[key] = value;
    }

    public virtual void Clear()
    {
        m_otherInfo.Clear();
        mSDKList.ForEach(sdk => sdk.Clear());
    }

    public virtual void Destroy()
    {
        Clear();
        Instance = null;
    }

    public virtual void OnEnter() => mSDKList.ForEach(sdk => sdk.OnEnter());

    public virtual void OnApplicationPause(bool pause) => mSDKList.ForEach(sdk => sdk.OnApplicationPause(pause));

    public virtual void OnApplicationFocus(bool focus) => mSDKList.ForEach(sdk => sdk.OnApplicationFocus(focus));

    public virtual void OnApplicationQuit() => mSDKList.ForEach(sdk => sdk.OnApplicationQuit());
}
