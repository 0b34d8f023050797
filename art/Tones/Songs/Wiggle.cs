using static Tones.Guests;
using static Tones.Orchestra;

namespace Tones;

internal static partial class Songs
{
    /// <summary>Green jelly on a plate, and somebody taps the table.</summary>
    [Song(Tempo = 122)]
    public static void Wiggle(SongBuilder song)
    {
        const string chords = "Gm | D7 | D7 | Gm | Gm G7 | Cm | A7 D7 | Gm";
        const string tune = """
            . . d5 . g5 . bb5 - | a5 - . f#5 . . a5 c6 | - - . a5 . f#5 d5 - | bb5 - g5 - . . . . |
            . . d5 . g5 . b5 - | c6 - . eb6 . c6 g5 - | a5 . c#6 . c6 . f#5 - | g5 . g5 . g5 - . .
            """;

        ChaCha(song.Part("Gm | D7 | Gm | D7"))
            .Play(Pizzicato, ". . . . | . . . . d4 . d4 d4 | . . . . | . . . . d4 . f#4 a4");

        ChaCha(song.Part(chords))
            .Play(Flute, tune);

        ChaCha(song.Part(chords))
            .Play(Flute, tune)
            .Play(Brass, """
                . . . . . . . . | . . . . d5 . d5 - | . . . . . . . . | . . . . bb4 . bb4 bb4 |
                . . . . . . . . | . . . . eb5 . eb5 - | . . . . . . . . | bb4 . bb4 . bb4 - . .
                """, .55f);

        ChaCha(song.Part("Cm | Gm | D7 | Gm | Cm | Gm | A7 | D7"))
            .Play(Vibraphone, """
                g5 - - - eb5 - c5 - | d5 - - - - - bb4 d5 | c5 - - a4 f#4 - a4 c5 | bb4 - - - . . . . |
                g5 - - - eb5 - g5 - | bb5 - - - - - g5 bb5 | a5 - - g5 e5 - c#5 e5 | f#5 - a5 - c6 - . .
                """, 1.3f)
            .Play(Strings, "eb4 - - - | g4 - bb4 - | a4 - f#4 - | g4 - d5 - | eb5 - c5 - | bb4 - d5 - | c#5 - a4 - | a4 - f#4 -", 1.3f);
    }

    private static SongPart ChaCha(SongPart part) => part
        .Play(Bass, "1 . . 5 . . 8 . | 1 . . 5 8 . 5 .", .8f)
        .Play(Piano, "x . . x . x . x | . x . x . x . .", .45f)
        .Play(Clock, "x o x o", .6f)
        .Play(Ratchet, "x . o o x . o o", .35f)
        .Play(HighBongo, ". . x . . . . .", .6f)
        .Play(LowBongo, ". . . . . . x x", .8f)
        .Play(Shaker, "x o x o x o x o", .6f)
        .Play(Kick, "x . . .", .6f);
}
