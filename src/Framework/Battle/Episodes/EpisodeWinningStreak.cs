/*
 * Shows a pooled effect on the caster's card after a delay. Play starts DelayPlay on the hub,
 * which waits, checks everything again and hands the prefab to PassingEffect; that plays it and
 * returns it to the pool. The prefab must have arrived before Play, or nothing is started. Stop
 * only halts the emitter, while Clear also cancels a pending delay and ends the effect.
 */
using System.Collections;

namespace Zuz.Battle;

/// <summary>Celebrates over the card of whoever has toppled several. Nobody waits for it.</summary>
public class EpisodeWinningStreak : AssetEpisode
{
    private const string Place = "UIRoot/CanvasBelowHUD";

    /// <summary>So far up a card it appears.</summary>
    private const float Height = 0.875f;

    public uint caster;

    /// <summary>For the scripts, like the offsets.</summary>
    public uint targetId;

    public float delayTime;
    public float offsetX;
    public float offsetY;
    public SceneObject? prefab;
    public Transform? winningStreakRootTrans;
    public Routine? delayPlayCoroutine;

    private readonly PassingEffect effect = new(PoolType.WinningStreak, hasParts: true);

    public string? assetPath
    {
        get => res;
        set => res = value;
    }

    public Emitter? particle => effect.Particle;

    public override void Play(bool main)
    {
        if (prefab != null && player!.hub != null && player.GetRole(caster, true) is not null)
            delayPlayCoroutine = player.hub.StartRoutine(DelayPlay(), rests: true);
    }

    public IEnumerator DelayPlay()
    {
        yield return Wait.Seconds(delayTime);
        delayPlayCoroutine = null;
        // Tested again although Play did so, because the player, the hub or the actor's node may
        // have gone during the wait.
        if (prefab == null || player == null || player.hub == null || player.GetRole(caster, true) is not { } actor || actor.node == null)
            yield break;
        var world = player.World;
        var card = actor.node.aligmentBounds;
        if (winningStreakRootTrans == null && world.Find(Place) is { } found) winningStreakRootTrans = found.Transform;
        effect.Play(player.hub, prefab, winningStreakRootTrans, made =>
        {
            // Height is a share of the card: with its lower edge at 2 and a size of 4, the effect
            // sits at 2 + 0.875 * 4 = 5.5.
            made.Transform.Position = new(card.Center.X, card.Min.Y + Height * card.Size.Y, card.Max.Z);
            var below = world.Drawing.SortingLayers.IndexOf("Hud");
            var above = world.Drawing.SortingLayers.IndexOf("HudLayer1");
            // Only renderers on "Hud" move up to "HudLayer1"; those on other layers keep their
            // place.
            foreach (var renderer in made.GetAllBelow<Renderer>())
                if (renderer.SortingLayer == below) renderer.SortingLayer = above;
        }, static () => { });
    }

    public override void Stop() => effect.Stop();

    public override void Load()
    {
        if (state == LoadingState.Unloaded && !string.IsNullOrEmpty(res)) Ticket.Template(res, loaded => prefab = loaded);
    }

    public override void Unload()
    {
        prefab = null;
        base.Unload();
    }

    public override void Clear()
    {
        delayPlayCoroutine?.Stop();
        delayPlayCoroutine = null;
        winningStreakRootTrans = null;
        effect.End(static () => { });
        base.Clear();
    }
}
