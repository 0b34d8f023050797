namespace Quib;

/// <summary>Shows the effects of a game by name, from pools of the same names. A name without a pool is that of a ready effect.</summary>
public class QuibVfxMgr : QuibMonoSingleton<QuibVfxMgr>
{
    /// <summary>Without a scale it is as large as when it was lent before.</summary>
    public Emitter? PlayVfxForAWhile(string vfxName, float duration, Vector3 pos, Quaternion? qua = null, Vector3? scaler = null, Transform? parent = null)
    {
        if (Spawn(vfxName, pos, qua, parent == null ? Transform : parent) is not { } shown) return null;
        if (scaler is { } scale) shown.Transform.LocalScale = scale;
        Root.Pools!.ReleaseLater(shown, duration);
        return shown.Get<Emitter>();
    }

    /// <summary>An effect that stays until it is given back.</summary>
    protected SceneObject? Spawn(string vfxName, Vector3 position, Quaternion? rotation, Transform parent)
    {
        if (Root.Pools is var pools && pools == null) return null;
        if (!pools.HasPool(vfxName)) pools.warmPool(vfxName, World.Effects.Find(vfxName), 1);
        if (pools.spawnObject(vfxName, position, rotation ?? Quaternion.Identity, parent) is not { } shown) return null;
        // Whom it followed when it was lent before is no matter of this one.
        shown.Get<EffectFollow>()?.SetTarget(null);
        if (shown.Get<Emitter>() is not { } emitter) return shown;
        // The pool takes it back.
        emitter.End = EmitterEnd.Stay;
        emitter.Restart();
        return shown;
    }
}
