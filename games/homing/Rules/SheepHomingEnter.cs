namespace SheepHoming;

/// <summary>Draw one loop round all sheep and round no wolf: it becomes the rope that hauls them home.</summary>
public sealed class SheepHomingEnter : GameEntry<SheepHomingEnter>, IFTinyNet
{
    protected override string[] AssetsOf(int level) => [$"divivezeri/sheephoming/prefab/level/{level}.prefab"];

    /// <summary>The level is won.</summary>
    public void Finish() => End(true);

    protected override void OnEnd(bool won)
    {
        if (SheepHomingLevel.Instance is not { IsDestroyed: false } level) return;
        if (won) level.Succeed();
        else level.Fail();
    }
}
