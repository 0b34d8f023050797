/*
 * Darkens the battle stage by fading the alpha of a plane's sprite, while registered effects whose
 * actors are light targets change to a brighter sorting layer. SetDimPlaneActive writes direction
 * and target into the static dimPlaneInfo, then applies them at once or starts UpdateDimPlane,
 * which steps the alpha frame by frame and runs the waiting callbacks at its end. Effects are
 * raised before the first darker step and put back after the last lighter one. SetBattlePlayer has
 * to come first, since the plane is looked up below the player and the fade runs as the player's
 * routine.
 */
using System.Collections;
using Zuz.Base;

namespace Zuz.Battle;

/// <summary>How dark it gets, and how fast.</summary>
public class DimPlaneConfig : Component
{
    public Color initColor = Color.Clear;
    public float maxAlpha = 0.75f;
    public float minAlpha;

    /// <summary>Seconds.</summary>
    public float fadeDuration = 0.2f;

    /// <summary>Seconds that each frame counts as.</summary>
    public float deltaTime = 1 / 60f;
}

/// <summary>Where a fade stands. All planes share one.</summary>
public class DimPlaneInfo
{
    /// <summary>
    /// Fade time counted so far, in seconds; a new request sets it back to 0.
    /// </summary>
    public float costTime;
    public float duration = 0.2f;
    public float deltaTime = 1 / 60f;
    public float targetAlpha;
    public float orgAlpha;
    public Routine? animationCoroutine;
    public bool bEnabled;
    /// <summary>
    /// Read from the plane once and kept until Clear. The two alphas are looked up here at every
    /// request, but duration and deltaTime are copies made by Configure.
    /// </summary>
    public DimPlaneConfig? dimPlaneConfig;
}

/// <summary>Lays a dark veil over the stage. What is to stay bright changes to a layer above it.</summary>
public class DimPlaneRenderer : Component
{
    /// <summary>An effect that is bright when its actor is.</summary>
    [NotPatchable]
    public class DimRendererInfo
    {
        public uint roleId;
        public SceneObject? rootObj;
        /// <summary>
        /// The layer an effect moves to while it is bright; its own layers are in
        /// sortingLayerNameSet, at the same index as their renderer.
        /// </summary>
        public string dimSortingLayerName = "Default";
        public DimPlaneRenderer? dimPlaneRenderer;
        public string[] sortingLayerNameSet = [];
        public Renderer[]? renderers;
        public bool isLight;

        public void InitRendererData()
        {
            // The layers are read only once. A second reading while the effect is bright would
            // record the lit layer as its own, and it could not go back.
            if (renderers is not null) return;
            renderers = rootObj!.GetAllBelow<Renderer>();
            var names = rootObj.World!.Drawing.SortingLayers;
            sortingLayerNameSet = [.. renderers.Select(renderer => names[renderer.SortingLayer])];
        }

        /// <summary>
        /// An actor in lightTargetsSet makes its effect bright. One that has left the set keeps a
        /// bright effect bright while a fade runs, so the change back comes with the first call
        /// after the routine has ended; forceDim overrides both.
        /// </summary>
        public void ResetSortingLayer(bool forceDim, BattlePlayer? player)
        {
            if (!Config.EnableDimEffect || rootObj == null || dimPlaneRenderer == null || player == null) return;
            InitRendererData();
            // It stays up until the dark has gone.
            var isLit = !forceDim && (player.lightTargetsSet.Contains(roleId) || (isLight && dimPlaneRenderer.IsFading()));
            // Layers are written only on a change, which isLight remembers.
            if (isLit == isLight) return;
            isLight = isLit;
            var names = player.World.Drawing.SortingLayers;
            for (var i = 0; i < renderers!.Length; i++)
                if (renderers[i] != null) renderers[i].SortingLayer = names.IndexOf(isLit ? dimSortingLayerName : sortingLayerNameSet[i]);
        }
    }

    /// <summary>The layer of cards and effects that are bright.</summary>
    public const string LitLayer = "HeroLayer1";

    /// <summary>Twelve frames must not become thirteen by the last digit of their sum.</summary>
    private const float Shortest = 1e-5f;

    public static DimPlaneInfo dimPlaneInfo = new();

    [NotStored] public BattlePlayer? player;
    [NotStored] public Renderer? dimPlaneRenderer;
    public Action? animationCompleteAction;
    public Dictionary<SceneObject, DimRendererInfo> dimRendererSet = [];

    public void SetBattlePlayer(BattlePlayer player) => this.player = player;

    /// <summary>
    /// Finds the child named DimPlane on first use and keeps its renderer. Gives null before
    /// SetBattlePlayer, and null with a logged error if there is no such child; the next call
    /// searches again.
    /// </summary>
    public Renderer? GetDimPlaneRenderer()
    {
        if (dimPlaneRenderer != null) return dimPlaneRenderer;
        if (player == null) return null;
        if (player.Transform.Find("DimPlane") is { } plane) return dimPlaneRenderer = plane.Get<Renderer>();
        Log.Error("在子节点中未找到 DimPlane 节点，请手动创建", player);
        return null;
    }

    /// <param name="fadeCallback">At the end of the next fade.</param>
    /// <returns>Whether there is a plane, and it may be used.</returns>
    public bool SetDimPlaneActive(bool bEnabled, bool bImmediately, Action? fadeCallback)
    {
        if (!Config.EnableDimEffect) return false;
        var info = dimPlaneInfo;
        // Registered before the early exits, so that a request that joins a running fade is told
        // of its end too.
        AddAnimationCompleteAction(fadeCallback);
        // The same direction asked for again starts no second routine; the running one counts anew
        // from orgAlpha.
        if (info.bEnabled == bEnabled && IsFading())
        {
            info.costTime = 0;
            return true;
        }

        var plane = GetDimPlaneRenderer();
        // Without a plane bEnabled stays as it was, so IsDim doesn't report a darkness that never
        // came.
        if (plane == null) return false;
        info.bEnabled = bEnabled;
        info.costTime = 0;
        var sprite = plane as SpriteRenderer;
        if (info.dimPlaneConfig == null) Configure(info, plane, sprite);
        info.targetAlpha = bEnabled ? info.dimPlaneConfig!.maxAlpha : info.dimPlaneConfig!.minAlpha;
        if (bImmediately)
        {
            // A routine left running would go on writing the sprite's state. The field must also
            // be null before ResetSortingLayer below, because IsFading keeps bright effects up.
            info.animationCoroutine?.Stop();
            info.animationCoroutine = null;
            plane.Enabled = bEnabled;
            if (bEnabled) plane.Object.SetActive(true);
            if (sprite != null) sprite.Color = sprite.Color.Fade(info.targetAlpha);
            ResetSortingLayer(false);
            return true;
        }

        if (sprite == null)
        {
            Log.Error("DimPlane 节点没有 SpriteRenderer 组件");
            return true;
        }

        // The fade starts from the alpha now seen. Turned back at 0.375 on the way to 0.75, it
        // goes from 0.375 to minAlpha without a jump. A running routine reads the new values from
        // dimPlaneInfo, so another starts only if none runs and there is a difference to cover.
        info.orgAlpha = sprite.Color.A;
        if (!IsFading() && info.orgAlpha != info.targetAlpha) info.animationCoroutine = player!.StartRoutine(UpdateDimPlane(sprite), rests: true);
        return true;
    }

    /// <summary>
    /// Tells what was last asked for, not what is seen: true from the start of darkening, false
    /// from the start of lightening.
    /// </summary>
    public bool IsDim() => dimPlaneInfo.bEnabled;

    /// <summary>Also false when somebody has stopped the player's routines in the middle of it.</summary>
    public bool IsFading() => dimPlaneInfo.animationCoroutine is { IsRunning: true };

    /// <summary>
    /// An object registered twice keeps only the later info. The layers are set at once, so an
    /// effect born in the dark is bright from the beginning, provided that its dimPlaneRenderer is
    /// set.
    /// </summary>
    public void AddDimObject(DimRendererInfo info)
    {
        if (!Config.EnableDimEffect) return;
        if (info.rootObj == null)
        {
            Log.Error("AddDimObject rootObj不能为空");
            return;
        }

        dimRendererSet[info.rootObj] = info;
        info.ResetSortingLayer(false, player);
    }

    /// <summary>Whoever uses the effect next finds it on its own layers, even if it was bright to the end.</summary>
    public void RemoveDimObject(SceneObject? obj)
    {
        if (Config.EnableDimEffect && obj is { IsDestroyed: false } known && dimRendererSet.Remove(known, out var info))
            info.ResetSortingLayer(true, player);
    }

    public void ResetSortingLayer(bool foceDim)
    {
        if (!Config.EnableDimEffect) return;
        foreach (var info in dimRendererSet.Values) info.ResetSortingLayer(foceDim, player);
    }

    public void AddAnimationCompleteAction(Action? callback)
    {
        if (!Config.EnableDimEffect || callback is null) return;
        // Removing before adding keeps a callback from running twice; it moves to the end of the
        // list.
        animationCompleteAction -= callback;
        animationCompleteAction += callback;
    }

    public void RemoveAnimationCompleteAction(Action? callback) => animationCompleteAction -= callback;

    public void Clear()
    {
        if (!Config.EnableDimEffect) return;
        if (dimPlaneRenderer != null) dimPlaneRenderer.Object.SetActive(false);
        // The stopped routine never reaches its end, so waiting callbacks are dropped unheard. The
        // new dimPlaneInfo makes the next plane read its own config.
        dimPlaneInfo.animationCoroutine?.Stop();
        animationCompleteAction = null;
        player = null;
        dimPlaneRenderer = null;
        dimPlaneInfo = new();
        dimRendererSet.Clear();
    }

    /// <summary>
    /// A plane without a config component gets the defaults, 0 to 0.75 in 0.2 seconds.
    /// </summary>
    private static void Configure(DimPlaneInfo info, Renderer plane, SpriteRenderer? sprite)
    {
        var config = plane.Get<DimPlaneConfig>();
        if (config == null) Log.Error("DimPlane节点未能找到 DimPlaneConfig 组件");
        info.dimPlaneConfig = config == null ? new() : config;
        info.duration = info.dimPlaneConfig.fadeDuration;
        info.deltaTime = info.dimPlaneConfig.deltaTime;
        if (sprite == null) return;
        sprite.Color = info.dimPlaneConfig.initColor;
        info.orgAlpha = sprite.Color.A;
    }

    private IEnumerator UpdateDimPlane(SpriteRenderer sprite)
    {
        // With the defaults and Clock.Scale 1, a fade from 0 to 0.75 takes 0.2 / (1/60) = 12 steps
        // of about 0.0625 each.
        var info = dimPlaneInfo;
        yield return Wait.EndOfFrame;
        sprite.Enabled = true;
        sprite.Object.SetActive(true);
        // Raised before the first step, so that lit effects don't darken with the stage.
        if (info.bEnabled) ResetSortingLayer(false);
        while (sprite.Color.A != info.targetAlpha)
        {
            // Counts a fixed step per frame, not the time that really passed: slow frames lengthen
            // the fade, and a scale of 2 halves its steps to six.
            info.costTime += info.deltaTime * Clock.Scale;
            // A duration of 0 goes to the target in one step. Shortest also lifts the last share
            // to a full 1, so the alpha lands on targetAlpha itself.
            var share = info.duration > 0 ? Math.Clamp((info.costTime + Shortest) / info.duration, 0, 1) : 1;
            sprite.Color = sprite.Color.Fade(float.Lerp(info.orgAlpha, info.targetAlpha, share));
            if (info.costTime >= info.duration - Shortest) break;
            yield return null;
        }

        // From here IsFading is false, which lets a callback start a new fade and lets the last
        // line lower the effects.
        info.animationCoroutine = null;
        sprite.Enabled = info.bEnabled;
        // Taken out before they run, so that what a callback registers waits for the next fade.
        var callbacks = animationCompleteAction;
        animationCompleteAction = null;
        callbacks.Tell();
        // Asked only after the callbacks: if one of them has darkened the stage again, the effects
        // stay up.
        if (!info.bEnabled) ResetSortingLayer(false);
    }
}
