using System.Globalization;

[NotPatchable]
public static class ObjEx
{
    /// <summary>Writes values into the log, with the time of the game.</summary>
    /// <param name="a">Not written.</param>
    public static void Print(object? a, params object?[]? str)
    {
        if (str is null) return;
        var values = string.Join('\t', str.Select(value => value is null ? "null" : Convert.ToString(value, CultureInfo.InvariantCulture)));
        Log.Info(string.Create(CultureInfo.InvariantCulture, $"{(float)(World.CurrentOrNone?.Clock.Time ?? 0)}:{values}"));
    }
}

/// <summary>The base of records that are saved.</summary>
[Stored]
[NotPatchable]
public class Serializable;
