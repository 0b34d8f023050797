namespace BriskShuiGuanNew;

/// <summary>Turn the pieces of a garden's pipes until each tree gets the water it likes.</summary>
public sealed class BriskShuiGuanNewEnter : GameEntry<BriskShuiGuanNewEnter>
{
    protected override string[] AssetsOf(int level) => [$"divivezeri/briskshuiguannew/prefab/level/{level}.prefab"];

    public void Finish() => End(true);
}
