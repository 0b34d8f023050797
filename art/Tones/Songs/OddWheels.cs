using static Tones.Guests;
using static Tones.Orchestra;

namespace Tones;

internal static partial class Songs
{
    /// <summary>Five cogs, and one of them is a biscuit.</summary>
    [Song(Tempo = 144, Beats = 5)]
    public static void OddWheels(SongBuilder song)
    {
        const string chords = "Eb | Db | Eb | Db | Ab | Eb | Fm7 | Bb7";
        const string tune = """
            eb5 . g5 . bb5 . g5 - eb5 . | f5 . ab5 . f5 . db5 - - . | eb5 . g5 . bb5 . eb6 - bb5 . | ab5 - f5 - db5 . ab4 - - . |
            c5 . eb5 . ab5 . c6 - ab5 . | bb5 - g5 - eb5 . g5 - - . | ab5 . g5 . f5 . eb5 - c5 . | d5 . f5 . ab5 . bb5 - . .
            """;

        Tick(song.Part("Eb | Db"));

        Tick(song.Part(chords))
            .Play(Kalimba, tune, 1.3f)
            .Play(Pizzicato, tune, .4f);

        Tick(song.Part(chords))
            .Play(Kalimba, tune, 1.3f)
            .Play(Pizzicato, tune, .4f)
            .Play(Clarinet, """
                bb4 - - g4 - | ab4 - - f4 - | g4 - - bb4 - | db5 - - ab4 - | eb5 - - c5 - | bb4 - - eb5 - | c5 - - ab4 - | f4 - - d5 .
                """, .7f);

        // All of them turn at last.
        Tick(song.Part("Cm | Gm | Ab | Eb | Cm | F7 | Ab | Bb7"))
            .Play(Flute, """
                g5 - - - eb5 - c5 - eb5 - | d5 - - - - - bb4 - d5 - | eb5 - - - c5 - ab4 - c5 - | bb4 - - - - - g5 - - - |
                g5 - - - eb5 - c5 - g5 - | a5 - - - f5 - eb5 - c5 - | ab5 - - - eb5 - c5 - ab5 - | bb5 - - - ab5 - f5 - d5 -
                """)
            .Play(Strings, "eb4 - - g4 - | bb4 - - g4 - | c5 - - ab4 - | g4 - - bb4 - | eb4 - - g4 - | a4 - - c5 - | c5 - - eb5 - | d5 - - f4 -", 1.2f);
    }

    private static SongPart Tick(SongPart part) => part
        .Play(Bass, "1 . . 5 . . 1 . 5 .", .8f)
        .Play(Marimba, "1 5 8 5 3 5 8 3 5 8", .5f)
        .Play(Clock, "x . o . o . x . o .", .7f)
        .Play(Anvil, ". . . . . . x . . . | . . . . . . x . x .", .4f)
        .Play(Ratchet, ". . . . . | . . . . x", .6f)
        .Play(Shaker, "x o o x o o x o x o", .6f)
        .Play(Kick, "x . . . . . x . . .", .7f);
}
