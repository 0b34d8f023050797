using System.Collections;
using Quib;

namespace DiviveZeri.ZoraZav;

/// <summary>Chooses the template of a level by the level table, and keeps the level that is played.</summary>
public class FishLevelMgr : QuibLevels
{
    private const int LastOfBubbles = 16;
    private const int LastOfRopes = 32;

    public UDictionary<int, SampleLevel> levels = [];

    [NotStored] public SampleLevel? curLevelPrefab;
    [NotStored] public SampleLevel? curLevel;

    /// <summary>First the host's number, then that of the template.</summary>
    [field: NotStored] public int currentLevelIndex { get; protected set; }

    [field: NotStored] public LevelConfig config { get; private set; }

    public ZoraZavGameType GameType => TypeOf(Root.levelIndex);

    public float currentMg => config.mg;

    public override QuibLevel? Current => curLevel;

    public static ZoraZavGameType TypeOf(int level) => level switch
    {
        >= 1 and <= LastOfBubbles => ZoraZavGameType.Bubble,
        > LastOfBubbles and <= LastOfRopes => ZoraZavGameType.PullRope,
        _ => ZoraZavGameType.EatFish,
    };

    /// <summary>Brings the level to life that was generated.</summary>
    public virtual void StartGame() => Root.Any<ZoraZavGameMgr>()!.Init();

    public override void LoadLevel(int index) { }

    public override IEnumerator GenLevel(int index)
    {
        GenLevel(index, false);
        yield return null;
    }

    public virtual void GenLevel(int index, bool reset)
    {
        var rows = Root.Any<ConfigMgr>()!.LevelConfigs;
        config = index >= 1 && index <= rows.Length ? rows[index - 1] : default;
        Log.Info($"current level is {config.LevelIndex}");
        currentLevelIndex = config.LevelIndex;
        Build(config.LevelIndex, index);
    }

    public void ClearLevel()
    {
        if (curLevel != null) curLevel.Object.Destroy();
        curLevel = null;
    }

    protected void Build(int template, int number)
    {
        ClearLevel();
        curLevelPrefab = levels.GetValueOrDefault(template);
        if (curLevelPrefab == null)
        {
            Log.Error($"not such level : {number}");
            return;
        }

        curLevelPrefab.Object.SetActive(false);
        curLevel = World.Instantiate(curLevelPrefab, Root.Transform);
        curLevel.Object.SetActive(true);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        ClearLevel();
    }
}

public class SampleLevel : QuibLevel
{
    public const float UsualFeast = 1.75f;

    /// <summary>How many times as strong as the boss one must be for three stars.</summary>
    public float Feast = UsualFeast;

    public Transform? EndPosTrans;
    public QuibLevel? quibLevel;
    public Transform? BossPos;
    public bool isRunning;

    /// <summary>Makes the level something that a ray can hit.</summary>
    public void SetLevel()
    {
        var isNew = Get<BoxCollider>() == null;
        var box = Object.GetOrAdd<BoxCollider>();
        box.Offset = new(isNew ? 2 : 4, -6, 8.5f);
        box.Size = new(25, 1, 100);
        Object.Layer = ZoraZavString.FD_Bubble_Bubble;
    }

    public void SetLayer()
    {
        foreach (var part in Object.GetAllBelow<Transform>())
            part.Object.Layer = part.Object.Name.Contains("Under", StringComparison.Ordinal) ? 0 : ZoraZavString.FD_Bubble_Bubble;
    }

    /// <summary>The ground below the mark of the end.</summary>
    public Vector3 GetLevelEndPos()
    {
        if (EndPosTrans != null && World.Physics3D.Ray(EndPosTrans.Position, -Vector3.UnitY, mask: LayerUtils.GetGroundLayerMask()) is { } hit)
            return hit.Point;
        Log.Error("do not ray the ground!");
        return Vector3.Zero;
    }
}

/// <summary>A level that consists of its template only.</summary>
public class QuibTemplateLevel : QuibLevel
{
    public virtual void ToData() { }

    public virtual void FromData() { }

    public virtual void FromDataRuntime() { }

    public override IEnumerator InitLevel()
    {
        yield return 0;
    }
}
