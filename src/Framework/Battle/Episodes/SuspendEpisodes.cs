/*
 * Halts the battle over one actor until a tap or a script ends it. EpisodeHalt does the common
 * work: Play puts up the mask, gives the actor's window a changed copy of its material and tells
 * OnBattleSuspend, and TakeMaskAway undoes the first two. The subclasses differ in what clears
 * suspend: EpisodeSuspend does it on a click, EpisodeSuspendNew when its handler returns false.
 * Their IsPlaying then removes the mask, so it has to be polled.
 */
using Zuz.Common;

namespace Zuz.Battle;

/// <summary>The fight stands still, and a mask leaves only one actor to look at.</summary>
public abstract class EpisodeHalt : AssetEpisode
{
    /// <summary>The bit that an actor's window sets for such masks, beside the one for its card.</summary>
    public const int Spared = 0x80;

    public uint caster;

    /// <summary>It still lasts.</summary>
    public bool suspend;

    public SceneObject? prefab;
    public SceneObject? maskGo;
    public BattleActorNode? node;

    /// <summary>The window's own material while it lasts, and the one it had before.</summary>
    public Material? mat;

    public Material? oriMat;

    public override void Play(bool main)
    {
        var actor = caster < EpisodeAction.FirstWeapon ? player!.GetRole(caster, true) : player!.GetWeapon(caster, true);
        var hub = player.hub;
        // Nobody could end a halt that shows nobody.
        if (actor is null || actor.node == null || hub == null) return;
        node = actor.node;
        // Without a prefab the halt still takes place, only with no mask object.
        if (prefab != null)
        {
            maskGo = hub.World.Instantiate(prefab, hub.Transform);
            maskGo.Transform.LocalPosition = default;
            ParticleUtility.ReplaceMeshForNode(maskGo, node);
            if (maskGo.Transform.ChildCount > 0) maskGo.Transform[0].Position = node.Transform.Position;
            GameSchemeProxy.LangUtil.TranslateGameObject(maskGo);
            GameSchemeProxy.LangUtil.SetFontSize(maskGo);
        }

        InstallMask(node);
        Listen(hub);
        if (hub.bubbleManager != null) hub.bubbleManager.DestroyBattleIntroductionBubble();
        suspend = true;
        BattleEvent.OnBattleSuspend.Tell(listener => listener((int)caster));
    }

    public void InstallMask(BattleActorNode node)
    {
        // When the node has no mask, renderer or material, mat stays null, which tells
        // UninstallMask that there is nothing to undo.
        if (node.Mask == null || node.Mask.Get<MeshRenderer>() is not { Material: { } window } renderer) return;
        (oriMat, mat) = (window, (Material)window.Copy());
        // The bits the window had are kept: a reference of 1 becomes 0x81. The same value as write
        // mask lets just those bits be written.
        var bits = mat.Stencil.Reference | Spared;
        mat.Stencil = mat.Stencil with { Reference = bits, WriteMask = bits };
        renderer.Material = mat;
    }

    public void UninstallMask(BattleActorNode node)
    {
        if (mat == null) return;
        // The old material goes back before the copy is destroyed, or the renderer would be left
        // with a destroyed one.
        if (node.Mask != null && node.Mask.Get<MeshRenderer>() is { } renderer) renderer.Material = oriMat;
        mat.Destroy();
        mat = null;
        oriMat = null;
    }

    public override void Stop() => TakeMaskAway();

    public override void Load()
    {
        if (state == LoadingState.Unloaded && !string.IsNullOrEmpty(res)) Ticket.Asset<SceneObject>(res, loaded => prefab = loaded);
    }

    public override void Unload()
    {
        prefab = null;
        base.Unload();
    }

    public override void Clear()
    {
        TakeMaskAway();
        suspend = false;
        base.Clear();
    }

    /// <summary>For those that a person ends.</summary>
    protected virtual void Listen(BattleComponentHub hub) { }

    /// <summary>
    /// Reached from Stop, Clear and IsPlaying, so it may run several times; the fields set to null
    /// make the later runs do nothing.
    /// </summary>
    protected virtual void TakeMaskAway()
    {
        if (maskGo != null) maskGo.Destroy();
        if (node != null) UninstallMask(node);
        maskGo = null;
        node = null;
    }
}

/// <summary>Until somebody taps.</summary>
public class EpisodeSuspend : EpisodeHalt
{
    private BattleInput? input;

    public override bool IsPlaying()
    {
        // OnClick only clears the flag, and the mask goes at the next poll. So OnClick does not
        // itself deregister the handler that is just being called.
        if (!suspend) TakeMaskAway();
        return suspend;
    }

    public bool OnClick(Vector2 position)
    {
        suspend = false;
        BattleEvent.OnClickBattleSuspend.Tell(listener => listener((int)caster));
        return true;
    }

    protected override void Listen(BattleComponentHub hub)
    {
        input = hub.input;
        if (input != null) input.RegisterOnClickHandler(OnClick);
    }

    protected override void TakeMaskAway()
    {
        base.TakeMaskAway();
        if (input != null) input.DeregisterOnClickHandler(OnClick);
        input = null;
    }
}

/// <summary>As long as the scripts say so.</summary>
public class EpisodeSuspendNew : EpisodeHalt
{
    public Func<bool>? SuspendHandler;

    /// <summary>
    /// Handlers add up, but calling them together yields the result of the last one: if the first
    /// says true and the second false, the halt ends. Adding null changes nothing.
    /// </summary>
    public void RegisterSuspendEndHandler(Func<bool>? predicate) => SuspendHandler += predicate;

    public override bool IsPlaying()
    {
        if (!suspend)
        {
            TakeMaskAway();
            return false;
        }

        try
        {
            // Without a handler the halt ends at the first poll.
            suspend = SuspendHandler is { } lasts && lasts();
        }
        catch (Exception error)
        {
            // Nobody else could end it.
            suspend = false;
            Log.Exception(error);
        }

        if (!suspend) TakeMaskAway();
        return suspend;
    }

    public override void Clear()
    {
        // Dropped, so that handlers of this halt do not decide over the next use of the episode.
        SuspendHandler = null;
        base.Clear();
    }
}
