namespace Zuz.Battle;

/// <summary>Light that was worked out beforehand: its colours, where it comes from, and where there is shadow.</summary>
public class LightmapData
{
    public Texture? lightmapColor, lightmapDir, shadowMask;
}

public enum LightmapsMode
{
    NonDirectional,
    CombinedDirectional,
}

/// <summary>The lightmaps of a world, and who has brought some of them.</summary>
[NotPatchable]
public class SceneLightmaps : WorldSystem
{
    public LightmapData[] lightmaps = [];
    public LightmapsMode lightmapsMode;

    /// <summary>Templates that count on the present list.</summary>
    internal readonly List<PrefabLightmapInfo> Users = [];

    internal (LightmapData[] Maps, LightmapsMode Mode)? Before;
}

/// <summary>Brings the lightmaps that were made for a template along with it.</summary>
public class PrefabLightmapInfo : Component
{
    [Stored]
    public class RendererInfo
    {
        public Renderer? renderer;

        /// <summary>A place among the template's own lightmaps, and the part of it as scale and offset.</summary>
        public int lightmapIndex;

        public Vector4 lightmapOffsetScale = new(1, 1, 0, 0);
    }

    [Stored]
    public class LightmapDataBaked
    {
        public Texture? lightmapColor, lightmapDir, shadowMask;

        /// <summary>Its place among the lightmaps of the world.</summary>
        [NotStored] public int runtimeLightmapIdx = -1;
    }

    /// <summary>A light whose work is in the lightmaps already.</summary>
    [Stored]
    public class LightBakingOutputBaked
    {
        public SceneLight? light;
        public int lightmapBaketype;
        public int mixedLightingMode;
    }

    /// <summary>The kind of light that shines by itself in each picture.</summary>
    private const int Live = 4;

    public static int prefabBakeVersion = 1;

    public List<RendererInfo> rendererSet = [];
    public List<LightmapDataBaked> lightmapBakingSet = [];
    public List<LightBakingOutputBaked> lightBakingSet = [];

    /// <summary>For the tool that makes lightmaps.</summary>
    public Asset? lightingSettingsObj;

    public string lightingDataPath = "";
    [NotStored] public bool hasApplyLightmapData;

    public void InitPrefabLightmap()
    {
        Log.Warn($"PrefabLightmapInfo enabled:{Enabled},hasApplyLightmapData:{hasApplyLightmapData}");
        if (Enabled) ApplyLightmapData();
        else RemoveLightmapData();
    }

    public void ApplyLightmapData()
    {
        if (hasApplyLightmapData) return;
        if (rendererSet.Count == 0)
        {
            Log.Warn("未生成烘焙数据，请点击 [烘焙 Prefab] 进行烘焙", this);
            return;
        }

        var scene = World.System<SceneLightmaps>();
        var maps = scene.lightmaps.ToList();
        var isDirectional = true;
        foreach (var baked in lightmapBakingSet)
        {
            baked.runtimeLightmapIdx = maps.FindIndex(known => known.lightmapColor == baked.lightmapColor);
            if (baked.lightmapColor == null)
            {
                baked.runtimeLightmapIdx = -1;
                Log.Error("PrefabLightmapInfo lightmapColor is null");
                continue;
            }

            if (baked.runtimeLightmapIdx < 0)
            {
                baked.runtimeLightmapIdx = maps.Count;
                maps.Add(new() { lightmapColor = baked.lightmapColor, lightmapDir = baked.lightmapDir, shadowMask = baked.shadowMask });
            }

            isDirectional &= baked.lightmapDir != null;
        }

        if (maps.Count == 0)
        {
            Log.Error("PrefabLightmapInfo lightmaps is empty, baked lightmap is empty");
            return;
        }

        scene.Before ??= (scene.lightmaps, scene.lightmapsMode);
        scene.lightmaps = [.. maps];
        scene.lightmapsMode = isDirectional ? LightmapsMode.CombinedDirectional : LightmapsMode.NonDirectional;
        scene.Users.Add(this);
        ApplyRendererInfo(rendererSet, lightmapBakingSet, lightBakingSet);
        hasApplyLightmapData = true;
    }

    /// <summary>Others may still need what they have brought: the list goes with the last of them.</summary>
    public void RemoveLightmapData()
    {
        if (!hasApplyLightmapData) return;
        hasApplyLightmapData = false;
        foreach (var info in rendererSet)
            if (info.renderer != null && info.renderer.OwnMaterial() is { } material) material.SetKeyword("LIGHTMAP_ON", false);
        var scene = World.System<SceneLightmaps>();
        scene.Users.Remove(this);
        if (scene.Users.Count > 0 || scene.Before is not var (maps, mode)) return;
        scene.lightmaps = maps;
        scene.lightmapsMode = mode;
        scene.Before = null;
    }

    public static void ApplyRendererInfo(List<RendererInfo> infos, List<LightmapDataBaked> lightmaps, List<LightBakingOutputBaked> lights)
    {
        var areLightsBaked = lights.Exists(light => light.light != null && light.lightmapBaketype != Live);
        foreach (var info in infos)
        {
            if (info.renderer == null) continue;
            if (info.lightmapIndex < 0 || info.lightmapIndex >= lightmaps.Count)
            {
                Log.Error($"{info.renderer.Name} lightmapIndex:{info.lightmapIndex} 越界, max count;{lightmaps.Count}");
                continue;
            }

            var baked = lightmaps[info.lightmapIndex];
            if (baked.runtimeLightmapIdx < 0 || info.renderer.OwnMaterial() is not { } material) continue;
            material.SetKeyword("LIGHTMAP_ON", true);
            material.SetKeyword("LIGHTS_BAKED", areLightsBaked);
            material.Values.Set("_Lightmap", baked.lightmapColor);
            material.Values.Set("_Lightmap_ST", info.lightmapOffsetScale);
        }
    }

    protected override void OnEnable() => InitPrefabLightmap();

    protected override void OnDisable() => RemoveLightmapData();
}
