using System.Collections;

namespace Zuz.Battle;

/// <summary>Lifts actors out of the dark that lies over all others, or lets them sink back.</summary>
public class EpisodeDim : Episode
{
    public enum Operation
    {
        Unknown,
        Dim,
        Light,
    }

    public uint caster;
    public uint[] targetIdList = [];
    public Operation operation;
    public DimPlaneRenderer? dimRenderer;

    /// <summary>Canvases that were added to bars, by actor.</summary>
    public Dictionary<uint, Canvas> hudCanvas = [];

    public override void Play(bool main)
    {
        if (operation == Operation.Dim) SetTargetsDim(false);
        else if (operation == Operation.Light) SetTargetsLight(false);
        else UnknonwHandler(false);
    }

    public void UnknonwHandler(bool bImmediately) => Log.Warn("未正确设置 operation");

    public void SetTargetsLight(bool bImmediately)
    {
        if (dimRenderer == null || !dimRenderer.SetDimPlaneActive(true, false, ResetCardSortingLayer)) return;
        foreach (var id in targetIdList)
        {
            player!.lightTargetsSet.Add(id);
            SetHighLightCard(id);
        }

        // When it is dark already no fade begins that would lift their effects.
        dimRenderer.ResetSortingLayer(false);
    }

    public void SetTargetsDim(bool bImmediately)
    {
        if (player == null) return;
        foreach (var id in targetIdList) player.lightTargetsSet.Remove(id);
        if (bImmediately || (player.hub != null && !player.hub.Object.IsActive))
        {
            foreach (var id in targetIdList) SetDimCard(id);
            // On a hidden stage nobody sees the dark fade, and it must not be there when that comes back.
            if (!bImmediately && dimRenderer != null && player.lightTargetsSet.Count == 0) dimRenderer.SetDimPlaneActive(false, true, null);
        }
        else if (player.hub != null)
        {
            player.hub.StartRoutine(DelaySetTargetsDim(), rests: true);
        }
    }

    public void SetHighLightCard(uint roleId)
    {
        GetCardByRole(roleId, out var card, out var hud);
        if (card != null) card.SetupSortingLayerName(DimPlaneRenderer.LitLayer);
        if (hud != null) SetHudCanvasActive(roleId, true, hud);
    }

    public void SetDimCard(uint roleId)
    {
        GetCardByRole(roleId, out var card, out var hud);
        if (card != null)
        {
            card.MarkResetting(CardResetting.SortingLayer);
            card.ResetSortingLayer();
        }

        if (hud != null) SetHudCanvasActive(roleId, false, hud);
    }

    public void ResetCardSortingLayer()
    {
        if (player == null) return;
        foreach (var id in targetIdList)
            if (!player.lightTargetsSet.Contains(id)) SetDimCard(id);
        if (dimRenderer != null) dimRenderer.RemoveAnimationCompleteAction(ResetCardSortingLayer);
    }

    public Canvas? GetOrCreateHudCanvas(uint roleId, BattleHud hud, bool bCreate)
    {
        if (hudCanvas.TryGetValue(roleId, out var known) && known != null) return known;
        if (hud.Get<Canvas>() is { } own) return own;
        if (!bCreate) return null;
        var made = hud.Object.Add<Canvas>();
        (made.HasOwnOrder, made.Enabled, made.SortingLayer) = (true, false, LayerOf("HudLayer1"));
        return hudCanvas[roleId] = made;
    }

    public bool SetHudCanvasActive(uint roleId, bool bEnabled, BattleHud hud)
    {
        var canvas = GetOrCreateHudCanvas(roleId, hud, bEnabled);
        if (canvas == null) return false;
        canvas.Enabled = true;
        if (bEnabled) canvas.SortingLayer = LayerOf("HudLayer1");
        else if (canvas.SortingLayer != LayerOf("Default")) canvas.SortingLayer = LayerOf("Hud");
        return true;
    }

    public void GetCardByRole(uint roleId, out Card? card, out BattleHud? hud)
    {
        var actor = player!.GetRole(roleId, true);
        (card, hud) = actor is null || actor.node == null ? (null, null) : (actor.node.card, actor.node.Hud);
    }

    /// <summary>What was lit is dark again with the end of its skill.</summary>
    public override void Stop()
    {
        if (operation != Operation.Dim) SetTargetsDim(false);
    }

    public override void CollectLoadingTask(List<LoadingTask> taskList) => taskList.Add(this);

    public override void Clear()
    {
        if (operation != Operation.Dim || (dimRenderer != null && dimRenderer.IsFading())) SetTargetsDim(true);
        if (dimRenderer != null) dimRenderer.RemoveAnimationCompleteAction(ResetCardSortingLayer);
        caster = 0;
        operation = Operation.Unknown;
        targetIdList = [];
        hudCanvas.Clear();
        base.Clear();
    }

    /// <summary>At the end of the frame, because the next skill may light the same ones.</summary>
    private IEnumerator DelaySetTargetsDim()
    {
        // The episode may work for another battle by then.
        var (of, targets) = (player!, targetIdList);
        yield return Wait.EndOfFrame;
        if (dimRenderer == null || player != of || targetIdList != targets) yield break;
        if (of.lightTargetsSet.Count == 0) dimRenderer.SetDimPlaneActive(false, false, ResetCardSortingLayer);
        // They stay up until the dark has gone, but not while it stays for others.
        if (dimRenderer.IsFading() && !dimRenderer.IsDim()) yield break;
        foreach (var id in targets)
            if (!of.lightTargetsSet.Contains(id)) SetDimCard(id);
        if (targets.Length > 0) dimRenderer.ResetSortingLayer(false);
    }

    private int LayerOf(string name) => player!.World.Drawing.SortingLayers.IndexOf(name);
}
