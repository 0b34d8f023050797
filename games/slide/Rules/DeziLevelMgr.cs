using System.Collections;
using Quib;

namespace DiviveZeri.Dezi;

/// <summary>Builds each level from the boards that its table names.</summary>
public sealed class DeziLevelMgr : QuibLevels
{
    /// <summary>Templates of all boards by their numbers.</summary>
    public UDictionary<int, DeziQuibLevelPart> levelParts = [];

    public DeziQuibLevel? curLevelTemplate;

    /// <summary>What each level is called.</summary>
    public List<string> names = [];

    /// <summary>The land far below each level.</summary>
    public List<Transform> lands = [];

    /// <summary>What lies below the last board of the present one.</summary>
    [NotStored] public Transform? bgPartTemplate;

    public DeziQuibLevel? curLevel { get; private set; }

    public override QuibLevel? Current => curLevel;

    public override void LoadLevel(int index)
    {
        Log.Info($"load level : {index}");
        var tables = Root.Any<ConfigMgr>()!.levelConfigs;
        var template = curLevelTemplate!;
        template.levelConfig = index >= 1 && index <= tables.Count ? tables[index - 1] : null;
        template.colorPair = Root.Any<DeziColorMgr>()!.GetColorPair(Root.Any<ProgressMgr>()!.isTesting ? -1 : index);
        if (template.levelConfig is null) return;
        bgPartTemplate = lands[index - 1];
        template.Invite(index);
        var signs = template.Get<Kit.GameSigns>()!;
        signs.Level = $"{index} · {names[index - 1]}";
        // The first time one reads it in peace; here it only comes again for those who are stuck.
        signs.IsLate = true;
        if (index <= UIMgr.Lessons) signs.Hint = Root.Any<UIMgr>()!.ShowLesson(index);
        else signs.Hint = "";
        if (index > 1) signs.Hand!.Destroy();
    }

    public override IEnumerator GenLevel(int index)
    {
        if (curLevel != null) curLevel.Object.Destroy();
        curLevel = null;
        if (curLevelTemplate is not { levelConfig: { } config })
        {
            Log.Error($"not such level : {index}");
            yield break;
        }

        var made = World.Instantiate(curLevelTemplate, Root.Transform);
        made.levelConfig = config;
        made.colorPair = curLevelTemplate.colorPair;
        made.Object.SetActive(true);
        if (!made.Gen())
        {
            made.Object.Destroy();
            yield break;
        }

        curLevel = made;
        yield return made.Init();
    }
}
