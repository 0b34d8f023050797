using static Tones.Guests;
using static Tones.Orchestra;

namespace Tones;

internal static partial class Songs
{
    /// <summary>First the front, then the back, and the bass goes up with it.</summary>
    [Song(Tempo = 104)]
    public static void Caterpillar(SongBuilder song)
    {
        const string chords = "G6 | G#dim7 | Am7 | D7 | Bm7 | Bbdim7 | Am7 D7 | G6";
        const string tune = """
            b4 - c5 d5 - e5 d5 - - b4 - g4 | b4 - c5 d5 - f5 d5 - - b4 - g#4 | c5 - d5 e5 - g5 e5 - - c5 - a4 | f#5 - - e5 - d5 c5 - - . . . |
            d5 - e5 f#5 - a5 f#5 - - d5 - b4 | db5 - d5 e5 - g5 e5 - - db5 - bb4 | e5 - c5 a4 - c5 f#5 - e5 c5 - a4 | g5 - - d5 - b4 g4 - - . . .
            """;

        Inch(song.Part("G6 | D7"))
            .Play(Kalimba, "g4 - . b4 - . d5 - . e5 - . | c5 - . a4 - . f#4 - . . . .", 1.2f);

        Inch(song.Part(chords))
            .Play(Clarinet, tune, 1.1f);

        Inch(song.Part(chords))
            .Play(Clarinet, tune, 1.1f)
            .Play(Flute, """
                b5 - - - | - - f5 - | g5 - - - | a5 - c6 - | d6 - - - | db6 - - - | c6 - - - | b5 - - .
                """, .5f)
            .Play(Kalimba, ". . . . | . . . . | . . . . | . . . . . . a5 - f#5 d5 - c5 | . . . . | . . . . | . . . . | . . . . . . b5 - g5 d6 - .", .9f);

        // Under a leaf it is dark.
        Inch(song.Part("Em | B7/D# | G/D | C#m7b5 | C | G/B | Am7 | D7"))
            .Play(Kalimba, """
                b5 - - - - a5 g5 - - e5 - - | f#5 - - - - g5 a5 - - b5 - - | b5 - - - - a5 g5 - - d5 - - | e5 - - - - g5 b5 - - - - - |
                c6 - - - - b5 g5 - - e5 - - | d5 - - - - e5 g5 - - b5 - - | c6 - - b5 - a5 g5 - - e5 - - | f#5 - - a5 - c6 d6 - - . . .
                """, 1.5f)
            .Play(Clarinet, "g4 - e4 - | f#4 - a4 - | g4 - b4 - | g4 - e4 - | e4 - g4 - | d4 - g4 - | e4 - c5 - | c5 - a4 -", .6f);
    }

    private static SongPart Inch(SongPart part) => part
        .Play(Bass, "1 . . . . 1 5 . . . . . | 1 . . . . . 5 . . 3 . .", .8f)
        .Play(Pizzicato, ". . x . . x . . x . . x", .35f)
        .Play(Woodblock, "x . o . . x . . o x . . | x . o . . x . . x x . x", .5f)
        .Play(Shaker, "x . o x . o x . o x . o", .6f)
        .Play(Snap, ". x . x", .5f)
        .Play(Kick, "x . . x", .6f);
}
