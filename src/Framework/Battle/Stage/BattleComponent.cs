namespace Zuz.Battle;

/// <summary>A part of the stage. It hears from the hub above it how the battle goes.</summary>
public class BattleComponent : Component
{
    /// <summary>Nothing outside of a stage.</summary>
    [NotStored] public BattleComponentHub? hub;

    public virtual void InitializeAfterLoad() { }

    public virtual void Clear() { }

    /// <summary>For the scripts.</summary>
    public virtual void UpdateScaler(int mode) { }

    /// <summary>The same battle begins again.</summary>
    public virtual void Reset() { }

    public virtual void LayoutLoaded() { }

    public virtual void NotifyDead(Role role) { }

    public virtual void NotifyRevive(Role role) { }

    public virtual void NotifyBattleBegin() { }

    /// <summary>May come more than once.</summary>
    public virtual void NotifyBattleEnd() { }

    protected override void OnCreate()
    {
        hub = Object.GetAbove<BattleComponentHub>(true);
        if (hub != null) hub.components.Add(this);
    }
}
