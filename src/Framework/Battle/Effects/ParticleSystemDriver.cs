/*
 * Borrows a copy of an effect from a pool, places it, plays it and gives it back. The constructor
 * fetches the copy and leaves it waiting; one of the Attach methods places it, Play starts it, and
 * Destroy returns it. Tools step through it with Simulate instead. The stencil driver adds a
 * window: InitStencilData gathers the renderers, SetStencil passes values down through
 * StencilRenderer to a StencilParameter for each material, and Clear or Destroy undoes that first.
 */
using Zuz.Base;
using Zuz.Battle;

/// <summary>One copy of an effect for one clip: it waits, plays, vanishes with the clip, and goes back to its pool.</summary>
[NotPatchable]
public class ParticleSystemDriver
{
    /// <summary>Longer ways through time than this begin anew.</summary>
    private const float LongestStep = 0.2f;

    private const float ShortestStep = 1 / 240f;

    /// <summary>Nothing plays by itself: a tool shows single moments.</summary>
    public static bool IsPreview;

    public Emitter? particleSystem;
    public SceneObject? instance;
    public AnimatorHub? animatorHub;

    /// <summary>
    /// Without a template, or if the pool gives nothing, the fields stay null and the other methods
    /// do nothing. A pooled copy may still carry traces of its last use, so the emitter is stopped
    /// and emptied and the config reset. The animator waits at speed 0 for Play.
    /// </summary>
    public ParticleSystemDriver(SceneObject? template)
    {
        if (template == null) return;
        instance = GameObjectPool.GetPrefabPoolGameObject(template, PoolType.ParticleSystemDriver, null, false);
        if (instance == null) return;
        instance.SetActive(true);
        particleSystem = instance.Get<Emitter>();
        if (particleSystem != null)
        {
            particleSystem.Stop();
            particleSystem.Clear();
            if (instance.Get<ParticleConfig>() is { } config) config.Reset();
        }

        animatorHub = instance.Get<AnimatorHub>();
        if (animatorHub != null) animatorHub.SetSpeed(0);
        else if (particleSystem == null) Log.Error($"The effect '{template.Name}' is not played; its first object needs an {nameof(Emitter)}.");
    }

    /// <summary>Where it hits nobody in particular.</summary>
    public void Attach(Transform? placement, Vector3 offset)
    {
        if (particleSystem == null || placement == null || instance == null) return;
        var place = particleSystem.Transform;
        place.SetParent(placement, keepPose: false);
        place.LocalPosition = offset;
        place.LocalScale = Vector3.One;
        particleSystem.Stop();
        // Cameras choose by layer, so the copy must take that of its new parent to be seen along
        // with it.
        instance.SetLayer(placement.Object.Layer);
    }

    /// <summary>Between two actors.</summary>
    /// <param name="isMain">The others of a volley leave out what would only be there twice.</param>
    public void Attach(BattleActorNode source, BattleActorNode dest, bool isMain)
    {
        // Needs a ParticleConfig beside the emitter; without one the effect stays where it is.
        // Initialize comes first, because Tweak moves only parts that are still active.
        if (particleSystem == null || particleSystem.Get<ParticleConfig>() is not { } config) return;
        config.Initialize(isMain);
        config.Tweak(source, dest);
    }

    /// <summary>In the shape of a place.</summary>
    public void Attach(BattleActorNode? node)
    {
        if (instance == null || node == null) return;
        instance.Transform.SetParent(node.Transform, keepPose: false);
        instance.Transform.SetLocalPose(default, Quaternion.Identity, Vector3.One);
        ParticleUtility.ReplaceMeshForNode(instance, node);
    }

    public void PrepareParticleSystem(float duration)
    {
        // Only lengthens: a clip of 2 turns 1.5 into 2 but leaves 3 at 3.
        if (particleSystem != null) particleSystem.Duration = MathF.Max(particleSystem.Duration, duration);
    }

    public void Play()
    {
        if (particleSystem != null) particleSystem.Play();
        if (animatorHub != null) animatorHub.SetSpeed(1);
    }

    public virtual void Clear()
    {
        if (particleSystem == null) return;
        particleSystem.Stop();
        particleSystem.Clear();
    }

    public virtual void Destroy()
    {
        // The fields become null afterwards, so a second call can't give the same copy back twice
        // and later calls don't touch what the pool owns again.
        if (instance != null) GameObjectPool.ReleasePrefabPoolGameObject(PoolType.ParticleSystemDriver, instance);
        instance = null;
        particleSystem = null;
        animatorHub = null;
    }

    /// <summary>Shows a moment of the clip, for tools.</summary>
    public void Simulate(float time, float duration)
    {
        if (!IsPreview || particleSystem == null) return;
        if (!particleSystem.IsPlaying) PrepareParticleSystem(duration);
        // With the emitter at 1.0, a time of 0.9 or 1.3 begins anew, 1.1 goes on by 0.1, and 1.002
        // does nothing, being less than 1/240 ahead.
        var now = particleSystem.Time;
        if (time < now || time > now + LongestStep) ResetSimulation(time);
        else if (time > now + ShortestStep) particleSystem.Simulate(time - now, restart: false);
    }

    public void ResetSimulation(float time)
    {
        if (particleSystem != null) particleSystem.Simulate(time);
    }
}

/// <summary>One that can be cut to a window.</summary>
[NotPatchable]
public class ParticleSystemStencilDriver(SceneObject? template) : ParticleSystemDriver(template)
{
    public Dictionary<Renderer, StencilRenderer> rendererStencilSet = [];

    public bool IsMaterialSupportStencil(Material? material) => material != null;

    public void InitStencilData()
    {
        // Must come first: a StencilRenderer takes the values it finds as the original ones, so
        // earlier changes have to be undone before new ones are made.
        ClearStencilData();
        if (instance == null) return;
        foreach (var renderer in instance.GetAllBelow<Renderer>()) rendererStencilSet[renderer] = new(renderer);
    }

    public void ClearStencilData()
    {
        foreach (var stencil in rendererStencilSet.Values) stencil.Clear();
        rendererStencilSet.Clear();
    }

    /// <summary>
    /// Reaches only what InitStencilData has gathered, so before it, or after Clear, nothing
    /// happens. The numbers are cast unchecked and must be values of the two enums.
    /// </summary>
    public void SetStencil(int stencilID, int compareFunction, int stencilOp)
    {
        foreach (var stencil in rendererStencilSet.Values)
            stencil.SetStencil(stencilID, (Comparison)compareFunction, (StencilChange)stencilOp);
    }

    public override void Clear()
    {
        ClearStencilData();
        base.Clear();
    }

    public override void Destroy()
    {
        // The base gives the copy back and forgets it, so the stencil must be undone before that,
        // or the next user would get this window.
        ClearStencilData();
        base.Destroy();
    }
}

/// <summary>What the stencil does for one material, and did before.</summary>
[NotPatchable]
public class StencilParameter(Stencil org)
{
    public int orgStencilID = org.Reference;
    public Comparison orgCompareFunction = org.Passes;
    public StencilChange orgStencilOp = org.Change;
    public int stencilID;
    public Comparison compareFunction = Comparison.Always;
    public StencilChange stencilOp;

    public void SetMaterialStencil(Material? material, int stencilID, Comparison compareFunction, StencilChange stencilOp)
    {
        // Compares with the last values set through this object, so asking for the same again
        // writes nothing.
        if (material == null || (this.stencilID, this.compareFunction, this.stencilOp) == (stencilID, compareFunction, stencilOp)) return;
        this.stencilID = stencilID;
        this.compareFunction = compareFunction;
        this.stencilOp = stencilOp;
        // An ID of 4 is also the read mask, so only that bit is compared. A mask of 0 would hide
        // all bits, so 255 takes its place.
        material.Stencil = material.Stencil
            with { Reference = stencilID, Passes = compareFunction, Change = stencilOp, ReadMask = stencilID == 0 ? 255 : stencilID };
    }
}

/// <summary>The same for all materials of a renderer.</summary>
[NotPatchable]
public class StencilRenderer
{
    public Renderer? renderer;
    /// <summary>
    /// Entry i belongs to materials[i]. SetMaterialStencil relies on this, and a list longer than
    /// this one would fail there.
    /// </summary>
    public List<StencilParameter> stencilParameters = [];

    private readonly List<Material> materials = [];

    public StencilRenderer(Renderer renderer)
    {
        this.renderer = renderer;
        if (renderer.OwnMaterial() is not { } first) return;
        materials.Add(first);
        // Starts at 1 because OwnMaterial() has already given the first.
        for (var part = 1; part < renderer.Materials.Count; part++)
            if (renderer.OwnMaterial(part) is { } own) materials.Add(own);
        stencilParameters.AddRange(materials.Select(material => new StencilParameter(material.Stencil)));
    }

    public void SetStencil(int stencilID, Comparison compareFunction, StencilChange stencilOp)
    {
        if (renderer != null) SetMaterialStencil(materials, stencilID, compareFunction, stencilOp);
    }

    public void SetMaterialStencil(IReadOnlyList<Material> materials, int stencilID, Comparison compareFunction, StencilChange stencilOp)
    {
        for (var i = 0; i < materials.Count; i++)
            stencilParameters[i].SetMaterialStencil(materials[i], stencilID, compareFunction, stencilOp);
    }

    public void ResetStencil()
    {
        if (renderer == null) return;
        for (var i = 0; i < materials.Count; i++)
        {
            var before = stencilParameters[i];
            before.SetMaterialStencil(materials[i], before.orgStencilID, before.orgCompareFunction, before.orgStencilOp);
        }
    }

    public void Clear()
    {
        // Needs the renderer and both lists, so it must run before they are emptied.
        ResetStencil();
        renderer = null;
        stencilParameters.Clear();
        materials.Clear();
    }
}
