/*
 * Starts and ends a level: Begin instantiates it from the loaded asset and calls GameStart on the
 * running level, and OnEnd clears up after a loss.
 */
using BriskCrowdAges.Script.Data;
using BriskCrowdAges.Script.GameCore.Level;
using BriskCrowdAges.Script.Manager.UIManager;

namespace BriskCrowdAges.Script.Other;

/// <summary>Lead a crowd through the ages: gates change how many they are, and how old.</summary>
public sealed class BriskCrowdAgesEnter : GameEntry<BriskCrowdAgesEnter>
{
    protected override string[] AssetsOf(int level) => ["divivezeri/briskcrowdages/data/so/leveldata.asset"];

    protected override object[] ResultOf(bool won) => [won, 0];

    protected override SceneObject Begin(World world, EngineObject[] assets)
    {
        // Level ids count from 1 and the list from 0, so id 1 takes Levels[0].
        var root = world.Instantiate(((SceneObject)assets[0]).Get<LevelData>()!.Levels[levelId - 1]);
        RunLevel.Instance!.GameStart();
        return root;
    }

    protected override void OnEnd(bool won)
    {
        // A win leaves state and screens alone, and so does a level already destroyed.
        if (won || RunLevel.Instance is not { IsDestroyed: false } level) return;
        level.levelState = LevelState.End;
        UIManager.Instance.CloseUI(UIType.UIHeadBar);
        UIManager.Instance.CloseUI(UIType.UIBlood);
    }
}
