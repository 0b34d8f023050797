namespace VizezIdud;

public static class SnowMgr
{
    private static readonly PerGame<Material?> source = new();

    /// <summary>What every patch of snow is a copy of; the camera's template brings it.</summary>
    public static Material? snowMatSrc
    {
        get => source.Value;
        set => source.Value = value;
    }
}
