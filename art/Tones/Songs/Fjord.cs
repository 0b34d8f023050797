using static Tones.Guests;
using static Tones.Orchestra;

namespace Tones;

internal static partial class Songs
{
    /// <summary>Everybody rows, and the one at the drum has the warmest feet.</summary>
    [Song(Tempo = 96)]
    public static void Fjord(SongBuilder song)
    {
        const string chords = "Em | D | C | Bm | Em | G | Am B7 | Em";
        const string tune = """
            e5 - - b4 e5 f#5 g5 - | f#5 - - d5 a4 - - - | e5 - - c5 g4 - c5 e5 | d5 - - - b4 - - - |
            e5 - - b4 e5 f#5 g5 - | b5 - - a5 g5 - d5 - | c5 - e5 a5 f#5 - d#5 - | e5 - - - - - . .
            """;

        Row(song.Part("Em | Em | C | D"))
            .Play(Harp, "e5 b4 g4 b4 e5 b4 g4 b4 | g5 e5 b4 e5 g5 e5 b4 e5 | g5 e5 c5 e5 g5 e5 c5 e5 | a5 f#5 d5 f#5 a5 f#5 d5 f#5", .9f);

        Row(song.Part(chords))
            .Play(Flute, tune, 1.1f);

        Row(song.Part(chords))
            .Play(Choir, tune, 1.1f)
            .Play(Harp, "1 5 8 5 3 5 8 5", .5f);

        // Round the bend the wind lets go.
        Row(song.Part("C | G | D | Em | C | G | Am | B7"))
            .Play(Strings, """
                g4 - - - e5 - - - | d5 - - - b4 - - - | a4 - - - f#5 - - - | g5 - - - e5 - - - |
                e5 - - - c5 - - - | b4 - - - d5 - - - | c5 - - - e5 - - - | d#5 - - - f#5 - - -
                """, 1.5f)
            .Play(Flute, """
                . . g5 a5 g5 - e5 - | . . d5 e5 g5 - d5 - | . . f#5 g5 a5 - f#5 - | . . e5 f#5 g5 - b5 - |
                . . c6 b5 g5 - e5 - | . . b5 a5 g5 - d5 - | . . a5 b5 c6 - a5 - | b5 - a5 - f#5 - d#5 -
                """, .8f);
    }

    private static SongPart Row(SongPart part) => part
        .Play(Bass, "1 . . . 1 . 5 . | 1 . . . 5 . 3 .", .85f)
        .Play(Pizzicato, ". . x . . . x x", .4f)
        .Play(BigDrum, "x . . . x . . .", .7f)
        .Play(Jingles, ". x . x", .4f)
        .Play(Woodblock, "x . . o x . o .", .4f);
}
