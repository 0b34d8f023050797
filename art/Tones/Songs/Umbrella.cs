using static Tones.Guests;
using static Tones.Orchestra;

namespace Tones;

internal static partial class Songs
{
    /// <summary>It has rained since breakfast, and two share one.</summary>
    [Song(Tempo = 122)]
    public static void Umbrella(SongBuilder song)
    {
        const string chords = "Bbm7 | Eb7 | Abmaj7 | Fm7 | Bbm7 | Dbm6 | Abmaj7 | F7";
        const string tune = """
            . f5 - ab5 - f5 - db5 | - eb5 - db5 - bb4 - g4 | - c5 - eb5 - g5 - - | - - . ab5 - g5 - eb5 |
            - f5 - ab5 - bb5 - db6 | - bb5 - ab5 - e5 - ab5 | - g5 - eb5 - c5 - - | - - . a4 - c5 - eb5
            """;

        Drizzle(song.Part("Abmaj7 | Dbm6 | Abmaj7 | Eb7"))
            .Play(Vibraphone, ". . . . c5 - eb5 g5 | - - - - e5 - ab5 bb5 | - g5 - - - - . . | . . . . db5 - bb4 -");

        Drizzle(song.Part(chords))
            .Play(Flute, tune);

        Drizzle(song.Part(chords))
            .Play(Flute, tune)
            .Play(Vibraphone, ". . x - - - . . | . . . . . x - - | . . x - - - . . | . . . . . . . .", .45f)
            .Play(Strings, "db5 - - - | - - bb4 - | c5 - - - | - - c5 - | ab4 - - - | bb4 - - - | c5 - - - | a4 - - -", 1.1f);

        Drizzle(song.Part("Dbmaj7 | Dbm6 | Cm7 | F7 | Bbm7 | Eb7 | Abmaj7 | Eb7sus4 Eb7"))
            .Play(Clarinet, """
                c5 - - - ab4 - f4 - | bb4 - - - ab4 - e4 - | g4 - - - eb4 - bb4 - | a4 - c5 - eb5 - - - |
                db5 - f5 - ab5 - - - | g5 - - - db5 - bb4 - | c5 - - - - - eb5 - | db5 - - - g4 - . .
                """, 1.1f)
            .Play(Vibraphone, """
                . . . . . . . . | . . . . . . . . | . . . . . . eb5 g5 | - - . . . . . . |
                . . . . . . . . | . . . . . . . . | . . . . g5 - eb5 - | ab5 - - - bb5 - . .
                """, .9f);
    }

    private static SongPart Drizzle(SongPart part) => part
        .Play(Bass, "1 - . 1 5 - . 5", .75f)
        .Play(Guitar, "x . . x . . x . | . x . . x . . .", .55f)
        .Play(Clock, "x . . x . . x . | . . x . . x . .", .5f)
        .Play(Drip, ". . . . . x . . | . . . x . . . . | . . . . . . . x | . . . . x . . .", .6f)
        .Play(Shaker, "x o o x o o x o", .7f)
        .Play(Kick, "x . . x x . . x", .45f);
}
