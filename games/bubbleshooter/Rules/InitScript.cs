namespace ZiredozEdarazEnter;

/// <summary>Lives that all levels share; each win gives one.</summary>
public static class InitScript
{
    public const int CapOfLife = 5;

    public static void AddLife(Preferences memory, int count)
    {
        memory.Set("Lifes", Math.Min(CapOfLife, memory.GetInt("Lifes") + count));
        memory.SaveSoon();
    }
}
