using static Tones.Guests;
using static Tones.Orchestra;

namespace Tones;

internal static partial class Songs
{
    /// <summary>Whoever plays the marimba has hung his hat on a branch. The branch has gone.</summary>
    [Song(Tempo = 116)]
    public static void Jungle(SongBuilder song)
    {
        const string chords = "Gm | Gm | F | Gm | Eb | F | Cm D7 | Gm";
        const string tune = """
            g4 - bb4 g4 . d5 - c5 | . bb4 - g4 bb4 - . . | f4 - a4 c5 . f5 - d5 | . c5 - a4 bb4 - . . |
            g5 - f5 eb5 . bb4 - g4 | . a4 c5 f5 a5 - f5 - | eb5 - c5 eb5 f#5 - d5 - | g5 - - d5 g4 - . .
            """;

        Drums(song.Part("Gm | F"))
            .Play(Marimba, "g4 . g4 bb4 . g4 d5 . | f4 . f4 a4 . f4 c5 .", 1.1f);

        Drums(song.Part(chords))
            .Play(Marimba, tune, 1.5f);

        Drums(song.Part(chords))
            .Play(Marimba, tune, 1.4f)
            .Play(Flute, """
                . . . . . . . . | . . . . d6 - bb5 - | . . . . . . . . | . . . . d6 c6 bb5 - |
                bb5 - - - g5 - - - | c6 - - - a5 - - - | g5 - - - a5 - - - | bb5 - - - - - . .
                """, .6f);

        // Something big goes by. One keeps still, nearly.
        Drums(song.Part("Eb | Bb | F | Gm | Eb | Bb | Cm | D7"))
            .Play(Flute, """
                g5 - - f5 eb5 - bb4 - | d5 - - f5 bb5 - - - | a5 - - g5 f5 - c5 - | d5 - - - g5 - - - |
                bb5 - - g5 eb5 - g5 - | f5 - - d5 bb4 - d5 - | eb5 - g5 - c6 - bb5 - | a5 - f#5 - d5 - . .
                """, .8f)
            .Play(Kalimba, ". g5 . eb5 . g5 . bb5 | . f5 . d5 . f5 . bb5 | . f5 . c5 . f5 . a5 | . d5 . bb4 . d5 . g5", .8f);
    }

    private static SongPart Drums(SongPart part) => part
        .Play(Bass, "1 . . 1 . . 5 . | 1 . . 1 . 5 3 .", .85f)
        .Play(BigDrum, "x . . x . . x .", .6f)
        .Play(Woodblock, "x . o x . o x o", .5f)
        .Play(Shaker, "x o x o x o x o", .6f)
        .Play(Snap, ". . x . . . x .", .5f);
}
