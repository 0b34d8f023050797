namespace Brisk;

/// <summary>The screens of a level. Each is made when it is first needed, then only shown and hidden.</summary>
public abstract class LevelScreens<T, TKind> : LevelManager<T> where T : LevelScreens<T, TKind> where TKind : struct, Enum
{
    private readonly Dictionary<TKind, SceneObject> _uiMap = [];

    public void OpenUI(TKind uiType)
    {
        if (GetUI(uiType) is { } screen) screen.SetActive(true);
    }

    public void CloseUI(TKind uiType)
    {
        if (_uiMap.TryGetValue(uiType, out var screen)) screen.SetActive(false);
    }

    /// <summary>As it is, shown or hidden. Nothing when the level has no such screen.</summary>
    public SceneObject? GetUI(TKind uiType)
    {
        if (_uiMap.TryGetValue(uiType, out var known)) return known;
        if (TemplateOf(uiType) is not { } template)
        {
            Log.Error($"The level has no screen {uiType}.");
            return null;
        }

        return _uiMap[uiType] = World.Instantiate(template, BriskLevel.Current!.LevelRoot);
    }

    protected abstract SceneObject? TemplateOf(TKind uiType);
}
