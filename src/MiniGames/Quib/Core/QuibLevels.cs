using System.Collections;

namespace Quib;

public abstract class QuibLevel : QuibMono
{
    public string levelPrefix = "";
    public int levelIndex;

    /// <summary>Sets the level up before play begins.</summary>
    public virtual IEnumerator InitLevel() { yield break; }
}

/// <summary>Builds the level that is played, whatever a game's levels are.</summary>
public abstract class QuibLevels : QuibMonoSingleton
{
    public abstract QuibLevel? Current { get; }

    public abstract void LoadLevel(int index);

    public abstract IEnumerator GenLevel(int index);
}

/// <summary>Keeps the templates of all levels, and builds the one that is played. Derive it for a game, as <c>QuibLevelMgr</c>.</summary>
public abstract class QuibLevels<TLevel> : QuibLevels where TLevel : QuibLevel
{
    public UDictionary<int, TLevel> levelParts = [];
    public TLevel? curLevelPrefab;
    public TLevel? curLevel;

    public override QuibLevel? Current => curLevel;

    /// <summary>Chooses a level. Without one of that number the choice before stays.</summary>
    public override void LoadLevel(int index)
    {
        Log.Info($"load level : {index}");
        if (levelParts.TryGetValue(index, out var template)) (curLevelPrefab = template).Object.SetActive(false);
        else Log.Error($"not such level : {index}");
    }

    public override IEnumerator GenLevel(int index)
    {
        if (curLevel != null) curLevel.Object.Destroy();
        curLevel = null;
        if (curLevelPrefab == null)
        {
            Log.Error($"not such level : {index}");
            yield break;
        }

        Build(curLevelPrefab);
        yield return null;
    }

    protected void Build(TLevel template)
    {
        curLevel = World.Instantiate(template, Root.Transform);
        OnBuilt(curLevel);
        curLevel.Object.SetActive(true);
    }

    /// <summary>Before the new level comes to life.</summary>
    protected virtual void OnBuilt(TLevel level) { }

    protected override void OnStart()
    {
        if (curLevelPrefab != null) curLevelPrefab.Object.SetActive(false);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        if (curLevel != null) curLevel.Object.Destroy();
    }
}
