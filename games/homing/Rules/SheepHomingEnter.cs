namespace SheepHoming;

/// <summary>Draw one loop round all sheep and round no wolf: it becomes the rope that hauls them home.</summary>
public sealed class SheepHomingEnter : GameEntry<SheepHomingEnter>, IFTinyNet
{
    protected override string[] AssetsOf(int level) => [$"divivezeri/sheephoming/prefab/level/{level}.prefab"];

    /// <summary>The level is won.</summary>
    public void Finish() => End(true);

    protected override void End(bool won)
    {
        // A host asks from outside.
        if (!isEnd && SheepHomingLevel.Instance is var level && level != null)
            using (level.World.Use())
            {
                if (won) level.Succeed();
                else level.Fail();
            }

        base.End(won);
    }
}
