using static Tones.Guests;
using static Tones.Orchestra;

namespace Tones;

internal static partial class Songs
{
    /// <summary>Everybody honks, nobody moves.</summary>
    [Song(Tempo = 148)]
    public static void RushHour(SongBuilder song)
    {
        const string chords = "E | A | E | B7 | E | A | F#m B7 | E";
        const string tune = """
            b4 . b4 . g#4 - e4 - | a4 . a4 . c#5 - e5 - | g#5 . g#5 . e5 - b4 - | a4 - f#4 - d#4 - . . |
            b4 . b4 . g#4 - b4 - | c#5 . c#5 . e5 - a5 - | a5 - f#5 - d#5 - a4 - | g#4 - . b4 e5 . . .
            """;

        Queue(song.Part("E | E | A | B7"))
            .Play(Brass, ". . . . | . . . . . . b4 b4 | . . . . | . . . . . . d#5 d#5", .9f);

        Queue(song.Part(chords))
            .Play(Brass, tune, .9f);

        // They are stuck, so there is time for a chat.
        Queue(song.Part("C#m | G#m | A | E | C#m | G#m | A | B7"))
            .Play(Twang, """
                c#4 - e4 - g#4 - e4 - | d#4 - - - b3 - - - | c#4 - e4 - a4 - e4 - | g#4 - - - e4 - - - |
                g#4 - e4 - c#4 - e4 - | d#4 - g#4 - b4 - - - | c#5 - a4 - e4 - a4 - | b4 - a4 - f#4 - d#4 -
                """, 1.5f)
            .Play(Flute, ". . . . | . . . . . . b5 b5 | . . . . | . . . . . . e6 e6 | . . . . | . . . . . . d#6 d#6 | . . . . | . . f#5 - a5 - b5 -", .7f);

        Queue(song.Part(chords))
            .Play(Brass, tune, .9f)
            .Play(Clarinet, """
                g#4 . g#4 . e4 - b3 - | e4 . e4 . a4 - c#5 - | e5 . e5 . b4 - g#4 - | f#4 - d#4 - b3 - . . |
                g#4 . g#4 . e4 - g#4 - | a4 . a4 . c#5 - e5 - | f#5 - c#5 - a4 - f#4 - | e4 - . g#4 b4 . . .
                """, .7f)
            .Play(Flute, "e6 - - - | e6 - c#6 - | b5 - - - | a5 - b5 - | e6 - - - | c#6 - e6 - | c#6 - b5 - | b5 - - .", .5f);
    }

    private static SongPart Queue(SongPart part) => part
        .Play(Bass, "1 3 5 3 | 1 3 5 8", .75f)
        .Play(Organ, ". x . x . x . x", .4f)
        .Play(Banjo, ". x . x . x . x", .3f)
        .Play(Kick, "x . x .", .8f)
        .Play(Snare, ". x . x | . x . x | . x . x | . . x . . o x x", .5f)
        .Play(Hat, "o x o x o x o x", .6f);
}
