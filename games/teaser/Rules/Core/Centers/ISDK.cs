/*
 * Base of the adapters that a centre keeps and calls; the hooks do nothing until overridden.
 */
namespace KeshPuzzlewick.Plugins.Corvid.XodaCore.Sdk;

/// <summary>Connects a centre with a service outside.</summary>
public abstract class ISDK
{
    public Dictionary<string, string> mOtherInfo = [];

    /// <summary>
    /// BaseCenter sets this: the first adapter added gets true, and SetDefault can move it.
    /// </summary>
    public bool IsDefault { get; set; }

    public virtual void Clear() { }

    public virtual void OnEnter() { }

    public virtual void OnApplicationPause(bool pause) { }

    public virtual void OnApplicationFocus(bool focus) { }

    public virtual void OnApplicationQuit() { }
}
