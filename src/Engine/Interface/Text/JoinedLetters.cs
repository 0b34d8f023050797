using System.Buffers;

namespace Engine;

/// <summary>
/// The forms that Arabic letters take beside others. Unicode has a character for each of them, and so have the fonts: first the letter alone,
/// then joined to the one before, to the next, and to both.
/// </summary>
internal static class JoinedLetters
{
    public const char Lam = '\u0644';

    /// <summary>Together with lam they are one sign, which is joined to the letter before or is not.</summary>
    private const string Alefs = "آأإا";

    private const int FirstLamAlef = 0xFEF5;
    private const int First = 0x600, End = 0x700;

    /// <summary>Whose forms follow one another, from that character on.</summary>
    private static readonly (int First, string Letters)[] Rows =
    [
        (0xFE80, "ءآأؤإئابةتثجحخدذرزسشصضطظعغفقكلمنهوىي"),
        (0xFB50, "ٱٻپڀٺٿٹڤڦڄڃچڇڍڌڎڈژڑکگڳڱںڻۀہھےۓ"),
        (0xFBD3, "ڭۇۆۈ"),
        (0xFBDE, "ۋۅۉې"),
        (0xFBFC, "ی"),
    ];

    /// <summary>Those that the next letter never joins.</summary>
    private static readonly SearchValues<char> Last = SearchValues.Create("ءآأؤإاةدذرزوىٱڍڌڎڈژڑںۀےۓۇۆۈۋۅۉ");

    private static readonly ushort[] Forms = FindForms();

    /// <summary>The character for the letter alone; 0 for those without other forms.</summary>
    public static int Alone(char letter) => letter is >= (char)First and < (char)End ? Forms[letter - First] : 0;

    public static bool JoinsNext(char letter) => !Last.Contains(letter);

    /// <summary>The character for lam and that letter without one before; 0 if it is no alef.</summary>
    public static int LamWith(char letter) => Alefs.IndexOf(letter) is >= 0 and var place ? FirstLamAlef + 2 * place : 0;

    private static ushort[] FindForms()
    {
        var forms = new ushort[End - First];
        foreach (var (first, letters) in Rows)
        {
            var next = first;
            foreach (var letter in letters)
            {
                // Hamza joins none and has but one.
                if (letter != '\u0621') forms[letter - First] = (ushort)next;
                next += letter == '\u0621' ? 1 : JoinsNext(letter) ? 4 : 2;
            }
        }

        return forms;
    }
}
