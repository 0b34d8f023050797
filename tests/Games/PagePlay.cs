using Client.Games;

namespace Tests.Games;

/// <summary>Games as the client shows them.</summary>
internal static class PagePlay
{
    /// <param name="world">One of the caller's; else a new one.</param>
    /// <param name="rate">Pictures a second.</param>
    public static Stage Open(this GamePage page, int level, World? world = null, int rate = 60)
    {
        world ??= new();
        world.Device.Worlds.Add(world);
        using (world.Use()) page.Build(world, level);
        return new(world, world.Device.Worlds.Step) { FrameTime = 1f / rate };
    }

    /// <summary>
    /// Each player of the page plays a level, but for those whom the contract of all games lets play them all. He throws when it ends the
    /// other way than he means it to.
    /// </summary>
    public static void LetAllPlay(this GamePage page, int level)
    {
        foreach (var (name, play) in page.Players)
        {
            if (name != "lose" && page.Players.ContainsKey("lazy")) continue;
            using var stage = page.Open(level);
            try
            {
                play(stage);
            }
            finally
            {
                page.Game.Close();
            }
        }
    }
}
