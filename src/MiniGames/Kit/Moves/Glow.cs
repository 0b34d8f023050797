namespace Kit;

/// <summary>Whoever is hit lights up for a moment.</summary>
public static class Glow
{
    /// <param name="caller">Must live until it is over.</param>
    /// <param name="seconds">However slow the game is.</param>
    public static void LightUp(this Component caller, IReadOnlyList<MeshRenderer> skins, Color color, float seconds)
    {
        Paint(color);
        caller.CallLater(() => Paint(Color.Clear), seconds, realTime: true);

        void Paint(Color glow)
        {
            foreach (var skin in skins)
                if (skin != null) skin.Values.Set("_EmissionColor", glow);
        }
    }
}
