/*
 * Shows states of actors in a battle: an effect that passes, one that stays until it is removed,
 * and a sign on the bars. The two effect episodes load a prefab through their ticket, and Play
 * uses it if it is there. When early starts are allowed and Play came first, playState remembers
 * that, and the callback of the load calls Play again. The sign loads nothing and acts at once.
 */
namespace Zuz.Battle;

/// <summary>An effect at an actor's place, which is bright when the actor is.</summary>
public class EpisodeBuffFx : AssetEpisode
{
    public uint id;
    public SceneObject? prefab;
    public EpisodePlayState playState = EpisodePlayState.Stop;
    public bool isMain;
    public DimPlaneRenderer? dimRenderer;
    public DimPlaneRenderer.DimRendererInfo? dimRendererInfo;

    private readonly PassingEffect effect = new(PoolType.BuffFx);

    public Emitter? particle => effect.Particle;

    public override void Play(bool main)
    {
        playState = EpisodePlayState.Play;
        isMain = main;
        if (prefab == null || player!.hub == null || player.GetRole(id, true) is not { } actor || actor.node == null) return;
        effect.Play(player.hub, prefab, null, made =>
        {
            made.Transform.Position = actor.node.Transform.Position;
            ResetSortingLayer(false);
        }, () => ResetSortingLayer(true));
    }

    /// <summary>Puts the effect under the care of the dim plane, or takes it out again.</summary>
    public void ResetSortingLayer(bool forceDim)
    {
        // The dim plane knows the effect by its particle's object, so taking it out works only
        // while the effect still has its particle.
        if (particle == null || dimRenderer == null || player == null) return;
        if (forceDim)
        {
            dimRenderer.RemoveDimObject(particle.Object);
            dimRendererInfo = null;
        }
        else if (dimRendererInfo is null)
        {
            // A set dimRendererInfo also marks the effect as listed, so a second call adds
            // nothing.
            dimRendererInfo =
                new() { roleId = id, rootObj = particle.Object, dimSortingLayerName = DimPlaneRenderer.LitLayer,
                dimPlaneRenderer = dimRenderer };
            dimRenderer.AddDimObject(dimRendererInfo);
        }
    }

    /// <summary>
    /// While ahead it counts as playing although nothing is seen, until the load is too late: with
    /// a limit of 5 seconds, one begun at 100 is given up just after 105.
    /// </summary>
    public override bool IsPlaying() => IsAhead ? WaitsForAsset() : effect.IsPlaying;

    /// <summary>A skill goes on meanwhile, a round does not.</summary>
    public override bool ShouldWait() => IsAhead || parent is not EpisodeAction;

    /// <summary>
    /// Read from the template, not from the playing copy, so it is 0 until the prefab is there.
    /// </summary>
    public override double GetDuration() => prefab == null || prefab.Get<Emitter>() is not { } template ? 0 : template.Duration;

    public override void Stop()
    {
        // Also takes back a Play that still waits for its prefab, so a late load starts nothing.
        playState = EpisodePlayState.Stop;
        effect.Stop();
    }

    public override void Load()
    {
        waitResourceLoad = false;
        if (state != LoadingState.Unloaded || string.IsNullOrEmpty(res)) return;
        // Must come before the request: a template the pool already knows is handed over within
        // the call, and the callback's 0 would otherwise be overwritten.
        loadStartTime = RealTime;
        Ticket.Template(res, loaded =>
        {
            prefab = loaded;
            loadStartTime = 0;
            if (playState == EpisodePlayState.Play && !ShouldWaitResourceLoad()) Play(isMain);
        });
    }

    public override void Unload()
    {
        prefab = null;
        playState = EpisodePlayState.Stop;
        base.Unload();
    }

    public override void Clear()
    {
        effect.End(() => ResetSortingLayer(true));
        // Without a particle ResetSortingLayer returns early and leaves this set, which would keep
        // the next effect from being listed.
        dimRendererInfo = null;
        base.Clear();
    }
}

/// <summary>A state of an actor begins to be seen, or ends.</summary>
public class EpisodeBuffFxSustained : AssetEpisode
{
    public enum BuffOperation
    {
        Default,
        Add,
        Remove,
    }

    public uint id;
    public int buffId;
    public int buffLevel;
    public SceneObject? prefab;
    public BuffOperation operation;
    public EpisodePlayState playState = EpisodePlayState.Stop;
    public bool isMain;

    public override void Play(bool main)
    {
        isMain = main;
        // A Remove leaves Stop here, so a prefab that arrives later does not play it a second
        // time.
        playState = operation == BuffOperation.Add ? EpisodePlayState.Play : EpisodePlayState.Stop;
        if (operation == BuffOperation.Add) AddBuff();
        else if (operation == BuffOperation.Remove) RemoveBuff();
    }

    public void AddBuff()
    {
        if (prefab != null && Effects is { IsDestroyed: false } manager && player!.GetRole(id, true) is { } actor && actor.node != null)
            manager.AddBuffFx(actor.node, buffId, buffLevel, prefab);
    }

    public void RemoveBuff()
    {
        if (Effects is { IsDestroyed: false } manager && player!.GetRole(id, true) is { } actor && actor.node != null)
            manager.RemoveBuffFx(actor.node, buffId, buffLevel);
    }

    /// <summary>
    /// The wait is for the asset, not for the effect, which stays until a Remove. Asking may also
    /// report the timeout, once for each load.
    /// </summary>
    public override bool ShouldWait() => IsAhead && WaitsForAsset();

    public override void Load()
    {
        waitResourceLoad = false;
        if (string.IsNullOrEmpty(res)) return;
        loadStartTime = RealTime;
        // There is no check of the state here: a second Load makes the ticket give back what it
        // holds and ask anew.
        Ticket.Asset<SceneObject>(res, loaded =>
        {
            prefab = loaded;
            loadStartTime = 0;
            if (playState == EpisodePlayState.Play && !ShouldWaitResourceLoad()) Play(isMain);
        });
    }

    public override void Unload()
    {
        prefab = null;
        playState = EpisodePlayState.Stop;
        base.Unload();
    }

    public override void CollectLoadingTask(List<LoadingTask> taskList)
    {
        // RemoveBuff goes by node, buffId and buffLevel and needs no prefab, so a Remove does not
        // hold up the loading.
        if (operation == BuffOperation.Add && !string.IsNullOrEmpty(res)) base.CollectLoadingTask(taskList);
    }

    public override void Clear()
    {
        // With Default, Play does nothing until an operation is set again.
        operation = BuffOperation.Default;
        base.Clear();
    }

    /// <summary>
    /// The player must be set by now. Without a hub or manager this is null, and AddBuff and
    /// RemoveBuff pass over it quietly.
    /// </summary>
    private BattleFxManager? Effects => player!.hub == null || player.hub.fxManager == null ? null : player.hub.fxManager;
}

/// <summary>The sign of a state on an actor's bars.</summary>
public class EpisodeBuffHud : Episode
{
    public enum BuffOperation
    {
        Default,
        Add,
        Remove,
    }

    public uint caster;
    public int buffId;
    public string? icon;
    public BuffOperation operation;

    public override void Play(bool main)
    {
        if (operation == BuffOperation.Add) AddBuff();
        else if (operation == BuffOperation.Remove) RemoveBuff();
    }

    public void AddBuff()
    {
        if (player!.GetRole(caster, true) is { Hud: { } hud } actor) hud.AddBuff(actor, buffId, icon);
    }

    public void RemoveBuff()
    {
        if (player!.GetRole(caster, true) is { Hud: { } hud } actor) hud.RemoveBuff(actor.id, buffId);
        // Stands outside the check, so it is told even when the actor or its bars are missing.
        // Caster 7 and buffId 301 give "removeBuff#7#301".
        BattleEvent.OnBattleLuaCallBack.Tell(listener => listener($"removeBuff#{caster}#{buffId}"));
    }

    public override void Clear()
    {
        operation = BuffOperation.Default;
        base.Clear();
    }
}
