namespace Client.Start;

/// <summary>
/// A window takes its time to open, and only one core is busy with that. The others read what the first two screens will show.
/// </summary>
internal static class ReadAhead
{
    private const int Readers = 3;

    /// <summary>What took longest, in the order in which it is needed. Each part of the skin brings a whole page of it.</summary>
    private static readonly string[] Art =
    [
        "skin/effect/fade", "grounds/dawn", "skin/dawn/sky", "skin/effect/rays", "toys/captain", "motions/cheer", "skin/bar/trough", "skin/panel/cream",
        "skin/big-button/marigold", "skin/cloth/player", "skin/effect/glow", "skin/sign/cream", "skin/pill/dark", "skin/panel/sheet", "skin/icon/gear",
        "skin/icon-outline/swords", "skin/tile/blue", "portraits/captain", "songs/home",
    ];

    public static void Begin(AssetStore assets)
    {
        // The home screen lists all that can be opened, and with the first game its scripts get to know the classes of all.
        Task.Run(() => Page.All);
        var next = -1;
        for (var reader = 0; reader < Readers; reader++) Task.Run(Read);

        void Read()
        {
            while (Interlocked.Increment(ref next) is var place && place < Art.Length)
                if (assets.Has(Art[place]) && assets.Get<EngineObject>(Art[place]) is Sprite { Texture: { } texture }) _ = texture.Pixels;
        }
    }
}
