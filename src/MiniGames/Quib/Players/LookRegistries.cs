namespace Quib;

/// <summary>What the soft shadows of a game's interface need, by name.</summary>
public class SoftShadowMgr : QuibMonoSingleton<SoftShadowMgr>
{
    public List<Asset> shaders = [];
    public List<Asset> projectSettings = [];

    /// <summary>That of the game at work, if it has one.</summary>
    public static SoftShadowMgr? Instance =>
        World.CurrentOrNone is { } world && world.System<QuibRoots>().Current<QuibRoot>() is var root && root != null ? root.Manager<SoftShadowMgr>() : null;

    public Asset? FindShader(string name) => shaders.Find(shader => shader != null && shader.Name == name);

    public Asset? FindProjectSettings(string name) => projectSettings.Find(settings => settings != null && settings.Name == name);
}

/// <summary>What the outlines of a game need, by name.</summary>
public class OutlineRefersSO : Asset
{
    public List<string> names = [];

    /// <summary>One for each name, in their order.</summary>
    public List<EngineObject?> monos = [];

    /// <summary>The first one of a name.</summary>
    public EngineObject? Get(string n) => Get(names.IndexOf(n) + 1);

    /// <param name="index">From 1 on, as scripts count.</param>
    public EngineObject? Get(int index) => index >= 1 && index <= monos.Count ? monos[index - 1] : null;

    /// <summary>Drops the names of what is gone.</summary>
    public void ClearEmpty()
    {
        if (names.Count != monos.Count)
        {
            Log.Error("not same count!");
            return;
        }

        for (var i = monos.Count - 1; i >= 0; i--)
        {
            if (monos[i] != null) continue;
            names.RemoveAt(i);
            monos.RemoveAt(i);
        }
    }
}

/// <summary>Says which registry the outlines of its game use.</summary>
public class OutlineManager : Component
{
    public OutlineRefersSO? _RefersSo;

    /// <summary>That of the game at work.</summary>
    public static OutlineRefersSO? RefersSoRuntime => World.CurrentOrNone is { } world && world.Find<OutlineManager>() is var manager
        && manager != null ? manager._RefersSo : null;
}
