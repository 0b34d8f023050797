namespace ZaviZaror;

public static class Utils
{
    /// <summary>A place, the more often the larger its weight; -1 when there is nothing to choose from.</summary>
    /// <param name="dice">By default those of the game.</param>
    public static int RandomIndex(int[] weights, Dice? dice = null)
    {
        var total = weights.Sum();
        if (total <= 1) return -1;
        var drawn = (dice ?? World.Current.Dice).Range(1, total);
        for (var i = 0; i < weights.Length; i++)
            if ((drawn -= weights[i]) < 0) return i;
        return -1;
    }
}
