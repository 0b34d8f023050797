using static Tones.Guests;
using static Tones.Orchestra;

namespace Tones;

internal static partial class Songs
{
    /// <summary>Eighteen holes on a kitchen floor.</summary>
    [Song(Tempo = 92, Beats = 2)]
    public static void MiniGolf(SongBuilder song)
    {
        const string chords = "Ab | Ab | Eb7 | Eb7 | Ab | F7 | Bb7 Eb7 | Ab";
        const string tune = """
            c5 eb5 - c5 eb5 - ab5 - | c6 - ab5 eb5 - c5 eb5 - | db5 eb5 - db5 eb5 - g5 - | bb5 - g5 eb5 - db5 bb4 - |
            c5 eb5 - c5 eb5 - ab5 - | c6 - a5 f5 - eb5 c5 - | d5 f5 - ab5 g5 - eb5 - | ab5 - eb5 c5 ab4 - . .
            """;
        const string trio = "Db | Db | Ab | Ab | Eb7 | Eb7 | Ab | Ab7";
        const string whistled = """
            ab5 - - f5 - db5 f5 - | ab5 - - - - - . . | eb5 - - c5 - eb5 ab5 - | c6 - - - - - . . |
            db6 - - bb5 - g5 bb5 - | db6 - - bb5 - g5 eb5 - | c6 - ab5 eb5 - c5 eb5 - | gb5 - - - eb5 - . .
            """;

        Rag(song.Part("Ab | F7 | Bb7 | Eb7"))
            .Play(Piano, "c6 ab5 eb5 c5 ab4 - c5 - | a4 c5 eb5 f5 a5 - c6 - | bb5 f5 d5 bb4 ab4 - d5 - | eb5 - g5 - bb5 - . .", 1.2f);

        Rag(song.Part(chords))
            .Play(Piano, tune, 1.4f);

        Rag(song.Part(chords))
            .Play(Piano, tune, 1.4f)
            .Play(Clarinet, "eb4 - c5 - | ab4 - - - | bb4 - db5 - | g4 - - - | eb4 - c5 - | a4 - - - | ab4 - bb4 - | c5 - ab4 .", .6f);

        Rag(song.Part(trio))
            .Play(Clarinet, """
                ab4 - - f4 - db4 f4 - | ab4 - - - - - . . | eb4 - - c4 - eb4 ab4 - | c5 - - - - - . . |
                db5 - - bb4 - g4 bb4 - | db5 - - bb4 - g4 eb4 - | c5 - ab4 eb4 - c4 eb4 - | gb4 - - - eb4 - . .
                """, 1.1f)
            .Play(Piano, ". . . . . . . . | . . . . f5 ab5 db6 - | . . . . . . . . | . . . . eb5 ab5 c6 -", 1.1f);

        Rag(song.Part(trio))
            .Play(Whistle, whistled, .9f);

        Rag(song.Part(chords))
            .Play(Piano, tune, 1.4f)
            .Play(Glockenspiel, ". . . . | . . ab6 - | . . . . | . . g6 - | . . . . | . . a6 - | . . . . | . . c7 -", .6f);
    }

    private static SongPart Rag(SongPart part) => part
        .Play(Tuba, "1 . 5 . | 1 . 5 . | 1 . 5 . | 1 . 5 3", .6f)
        .Play(Piano, ". x . x", .45f)
        .Play(Banjo, ". x . x", .25f)
        .Play(Woodblock, "x . . x . . x . | . . x . . x . .", .35f)
        .Play(Snare, ". o . o", .5f);
}
