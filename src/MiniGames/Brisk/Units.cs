namespace Brisk;

/// <summary>What gates count, in the player's language. The games themselves know the Chinese words.</summary>
public static class Units
{
    private static readonly Dictionary<string, string> English = new()
    {
        ["人"] = " toys", ["个"] = " toys", ["天"] = " days", ["周"] = " weeks", ["月"] = " months", ["年"] = " years",
    };

    /// <summary>As it follows a number.</summary>
    public static string Say(World world, string unit) =>
        world.Device.Language.StartsWith("Chinese", StringComparison.Ordinal) ? unit : English.GetValueOrDefault(unit, unit);
}
