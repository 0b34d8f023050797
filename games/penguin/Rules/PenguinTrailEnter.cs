namespace PenguinTrail;

/// <summary>A penguin rolls on whatever one draws, over cold water and between cactuses.</summary>
public sealed class PenguinTrailEnter : GameEntry<PenguinTrailEnter>
{
    protected override string[] AssetsOf(int level) => ["divivezeri/penguintrail/prefab/levelcomponents/lv1.prefab"];

    /// <summary>He goes back to the start, and the cactuses stay where they are; only a game that is over is opened anew.</summary>
    public override void Reset()
    {
        if (isEnd || state is not (GAME_STATE.PLAYING or GAME_STATE.PAUSE) || World is not { } world || LevelEnter.Instance is var level && level == null)
        {
            base.Reset();
            return;
        }

        using (world.Use()) level.Refresh();
        BeginAnew();
    }
}
