namespace Kit;

/// <summary>Shows one of its children, and another one from some levels on: for scenes that several levels share.</summary>
public sealed class ByLevel : Component
{
    /// <summary>The first level of each.</summary>
    public int[] Since = [];

    protected override void OnStart()
    {
        var shown = Array.FindLastIndex(Since, first => first <= (GameEntry.Of(World)?.levelId ?? 1));
        for (var i = 0; i < Transform.ChildCount; i++) Transform[i].Object.SetActive(i == shown);
    }
}
