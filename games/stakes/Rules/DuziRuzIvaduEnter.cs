namespace DuziRuzIvadu;

/// <summary>Plant a fence, then all run: the sheep to the hay, the wolves to the sheep.</summary>
public sealed class DuziRuzIvaduEnter : GameEntry<DuziRuzIvaduEnter>
{
    /// <summary>How loud the music of a level is.</summary>
    public static float bgmVolume { get; set; } = 1;

    protected override string[] AssetsOf(int level)
    {
        var path = GetABPath.GetPathByID(level);
        Log.Info($"search level name: {path}");
        return [path];
    }

    public void Finish() => End(true);

    /// <summary>Once: the new level comes when it is loaded.</summary>
    public override void Reset()
    {
        if (World is { IsClosed: false } world)
            using (world.Use())
            {
                if (GamingModel.IsBtnDownRestart) return;
                GamingModel.IsBtnDownRestart = true;
                CharacterStopRunEvent.Trigger();
            }

        base.Reset();
    }

    protected override void OnEnd(bool won)
    {
        GamingModel.GameRun = GamingModel.GameFinished = true;
        GamingModel.IsBtnDownReturn = !won;
        CharacterStopRunEvent.Trigger();
    }
}

/// <summary>Where a level lies.</summary>
public static class GetABPath
{
    public static string GetPathByID(int id) => $"divivezeri/duziruzivadu/prefab/pfscene/level{(id <= 9 ? "0" : "")}{id}.prefab";
}
