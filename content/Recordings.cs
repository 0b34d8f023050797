namespace Content;

/// <summary>Sounds that the client asks for by number. Each is a bundle of its own.</summary>
public static class Recordings
{
    /// <summary>The bundle, and the sound or song that it holds.</summary>
    public static readonly (string Bundle, string Art)[] All =
    [
        ("art/sound/bgm/1.mp3", "songs/toy march"),
        ("art/sound/bgm/2.mp3", "songs/night market"),
        ("art/sound/bgm/3.mp3", "songs/lazy afternoon"),
        ("art/sound/bgm/101.ogg", "sounds/rain loop"),
        ("art/sound/ui/300001.mp3", "sounds/click 2"),
        ("art/sound/ui/300042.mp3", "sounds/swipe"),
        ("art/sound/hero/1.mp3", "sounds/hello"),
        ("art/sound/hero/2.mp3", "sounds/cheer small"),
        ("art/sound/hero/3.mp3", "sounds/oh"),
    ];
}
