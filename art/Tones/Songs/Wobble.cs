using static Tones.Guests;
using static Tones.Orchestra;

namespace Tones;

internal static partial class Songs
{
    /// <summary>A waltz on one leg: the tune counts two where the tuba counts three.</summary>
    [Song(Tempo = 156, Beats = 3)]
    public static void Wobble(SongBuilder song)
    {
        const string chords = "E | E | B7 | B7 | F#m | B7 | E | E | E | E7 | A | Am | E/B | C#7 | B7 | E";
        const string tune = """
            g#5 - - - b5 - | - - e5 - - - | f#5 - - - a5 - | - - d#5 - - - | a5 - - - c#6 - | - - b5 - a5 - | g#5 - f#5 - e5 - | b4 - - - . . |
            g#5 - - - b5 - | - - e6 - - - | c#6 - - - a5 - | - - c6 - - - | b5 - - - g#5 - | - - f5 - - - | f#5 - a5 - d#5 - | e5 - - - . .
            """;

        Sway(song.Part("E | B7 | E | B7"))
            .Play(Pizzicato, "e4 - g#4 - b4 - | d#5 - - - . . | e4 - g#4 - b4 - | a4 - f#4 - . .");

        Sway(song.Part(chords))
            .Play(Marimba, tune, 1.4f);

        Sway(song.Part(chords))
            .Play(Marimba, tune, 1.4f)
            .Play(Clarinet, """
                e5 - - - g#5 - | - - b4 - - - | d#5 - - - f#5 - | - - b4 - - - | f#5 - - - a5 - | - - f#5 - d#5 - | e5 - d#5 - b4 - | g#4 - - - . . |
                e5 - - - g#5 - | - - b5 - - - | a5 - - - e5 - | - - a5 - - - | g#5 - - - b4 - | - - c#5 - - - | d#5 - f#5 - a4 - | g#4 - - - . .
                """, .6f)
            .Play(Glockenspiel, ". . . | . . . | . . . | . . b6 | . . . | . . . | . . . | . e6 b6 | . . . | . . . | . . . | . . . | . . . | . . . | . . . | . b6 e7", .7f);

        // Better not look down.
        Sway(song.Part("C#m | G#m | A | E | F#m | C#m | F#7 | B7"))
            .Play(Accordion, """
                e5 - d#5 - c#5 - | d#5 - - - b4 - | c#5 - e5 - a5 - | g#5 - - - e5 - | a5 - g#5 - f#5 - | g#5 - - - e5 - | a#5 - f#5 - c#5 - | d#5 - f#5 - a5 -
                """, 2.2f)
            .Play(Strings, "g#4 - - | b4 - - | a4 - - | b4 - - | c#5 - - | e4 - - | a#4 - - | f#4 - b4", 1.1f);
    }

    private static SongPart Sway(SongPart part) => part
        .Play(Tuba, "1 . . | 5 . .", .6f)
        .Play(Accordion, ". x x", .8f)
        .Play(Pizzicato, ". . . x . x | . . . x . .", .35f)
        .Play(Woodblock, "x . . . . . | . . . . x x", .5f)
        .Play(Snare, ". o o", .4f)
        .Play(Kick, "x . .", .6f);
}
