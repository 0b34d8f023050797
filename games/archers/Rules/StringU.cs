namespace RingArena;

/// <summary>Names for those who have none.</summary>
public static class StringU
{
    private const string Letters = "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ";

    /// <summary>Three to five letters.</summary>
    public static string GetRandomString()
    {
        var dice = World.Current.Dice;
        return string.Create(dice.Range(3, 6), dice, static (name, dice) =>
        {
            foreach (ref var letter in name) letter = Letters[dice.Range(0, Letters.Length)];
        });
    }
}
