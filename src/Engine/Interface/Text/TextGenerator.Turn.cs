using System.Globalization;
using System.Runtime.InteropServices;

namespace Engine;

// Arabic and Hebrew run to the left, numbers and Latin words among them to the right. Pieces, rows and quads stay in the order in which they
// are read; a spot tells where each piece is seen. Other texts have no spots.
public sealed partial class TextGenerator
{
    private const char NoJoiner = '\u200C', Joiner = '\u200D', Stretch = '\u0640', RightMark = '\u200E';

    /// <summary>Each is followed by its mirror image.</summary>
    private const string Brackets = "()[]{}<>«»‹›";

    private const string Separators = "+-.,:/\u00A0\u060C\u066B\u066C";
    private const string Units = "#%°\u066A";

    /// <summary>More open ones than that are not looked at.</summary>
    private const int MostBrackets = 32;

    /// <summary>Where a piece wants to go.</summary>
    private enum Way : byte
    {
        /// <summary>Wherever its neighbours go.</summary>
        Any,
        Right,
        Left,

        /// <summary>To the right, among letters that run to the left.</summary>
        Number,

        /// <summary>Belongs to the number beside it.</summary>
        Unit,

        /// <summary>Belongs to the numbers on both sides.</summary>
        Separator,

        /// <summary>Stands on the letter before.</summary>
        Mark,
    }

    private struct Spot
    {
        public Way Way;

        /// <summary>1 for what runs to the left, 2 for what runs to the right among that.</summary>
        public byte Depth;

        /// <summary>The depth of its paragraph.</summary>
        public byte Main;

        /// <summary>Seen from where its row begins at the left.</summary>
        public float Left;

        public int Column;

        public readonly bool RunsLeft => Depth == 1;
    }

    private readonly record struct Bracket(int Place, int Kind, Way Before, int Mains, int Others);

    private readonly List<Spot> spots = [];
    private readonly List<int> fromLeft = [];

    /// <summary>Whether some letters run to the left. Quads are in the order in which they are read, so here not from left to right.</summary>
    public bool RunsBothWays => spots.Count > 0;

    /// <summary>Whether what stands around that character begins at the right.</summary>
    internal bool BeginsRight(int source)
    {
        var piece = 0;
        while (piece < spots.Count - 1 && pieces[piece + 1].Source <= source) piece++;
        return piece < spots.Count && spots[piece].Main == 1;
    }

    /// <summary>Finds out how each piece looks beside the others, and which way it goes.</summary>
    private void Turn(string text, LetterTable letters)
    {
        Join(text, letters);
        CollectionsMarshal.SetCount(spots, pieces.Count);
        var first = 0;
        for (var i = 0; i < pieces.Count; i++)
        {
            if (i < pieces.Count - 1 && pieces[i].Kind != PieceKind.Break) continue;
            TurnParagraph(text, first, i + 1);
            first = i + 1;
        }

        var all = CollectionsMarshal.AsSpan(pieces);
        for (var i = 0; i < all.Length; i++)
            if (spots[i].RunsLeft && BracketAt(text, all[i]) is >= 0 and var bracket)
                all[i] = all[i] with { Letter = letters[Brackets[bracket ^ 1]] with { Traits = all[i].Letter.Traits } };
    }

    /// <summary>Gives Arabic letters the forms in which they join their neighbours.</summary>
    private void Join(string text, LetterTable letters)
    {
        var all = CollectionsMarshal.AsSpan(pieces);
        // The last letter, if the next one joins it, and whether it is joined to the one before.
        var last = -1;
        var isLastJoined = false;
        for (var i = 0; i < all.Length; i++)
        {
            var letter = all[i].Kind == PieceKind.Letter ? text[all[i].Source] : ' ';
            var alone = JoinedLetters.Alone(letter);
            if (alone == 0 && letter is not (Joiner or Stretch))
            {
                if (letter == NoJoiner || WayOf(text, all[i]) != Way.Mark) last = -1;
                continue;
            }

            var isJoined = last >= 0;
            if (isJoined)
            {
                var before = text[all[last].Source];
                if (before == JoinedLetters.Lam && JoinedLetters.LamWith(letter) is > 0 and var both
                    && letters[both + (isLastJoined ? 1 : 0)] is { Shape: > 0 } sign)
                {
                    // Half of its width each, so that a caret can stand between them.
                    Shape(ref all[last], letters[' '] with { Advance = sign.Advance / 2 }, isLastJoined);
                    Shape(ref all[i], sign with { Advance = sign.Advance / 2 }, true);
                    last = -1;
                    continue;
                }

                if (JoinedLetters.Alone(before) is > 0 and var first) Shape(ref all[last], letters[first + (isLastJoined ? 3 : 2)], isLastJoined);
            }

            if (alone > 0) Shape(ref all[i], letters[alone + (isJoined ? 1 : 0)], isJoined);
            last = JoinedLetters.JoinsNext(letter) ? i : -1;
            isLastJoined = isJoined;
        }
    }

    /// <summary>Letters that no font has in that form stay as they are.</summary>
    private static void Shape(ref Piece piece, Letter letter, bool isJoined)
    {
        if (letter.Shape == 0) return;
        var advance = letter.Advance * piece.Size + (isJoined ? 0 : Air(piece.Size));
        piece = piece with { Letter = letter with { Traits = piece.Letter.Traits }, Advance = advance };
    }

    private static int BracketAt(string text, in Piece piece) => piece.Kind == PieceKind.Letter ? Brackets.IndexOf(text[piece.Source]) : -1;

    private static Way WayOf(string text, in Piece piece)
    {
        if (piece.Kind is PieceKind.Image or PieceKind.Break) return Way.Any;
        var letter = text[piece.Source];
        if (Separators.Contains(letter)) return Way.Separator;
        if (Units.Contains(letter)) return Way.Unit;
        if (letter == RightMark) return Way.Right;
        if ((piece.Letter.Traits & LetterTraits.RunsLeft) != 0) return Way.Left;
        return CharUnicodeInfo.GetUnicodeCategory(text, piece.Source) switch
        {
            <= UnicodeCategory.OtherLetter or UnicodeCategory.SpacingCombiningMark => Way.Right,
            UnicodeCategory.NonSpacingMark or UnicodeCategory.EnclosingMark or UnicodeCategory.Format => Way.Mark,
            UnicodeCategory.DecimalDigitNumber => Way.Number,
            UnicodeCategory.CurrencySymbol => Way.Unit,
            _ => Way.Any,
        };
    }

    /// <summary>These are Unicode's rules for such texts, but for the marks that set one text into another.</summary>
    private void TurnParagraph(string text, int first, int end)
    {
        var all = CollectionsMarshal.AsSpan(pieces)[first..end];
        var turned = CollectionsMarshal.AsSpan(spots)[first..end];
        // The first letter decides for all.
        var main = Way.Any;
        for (var i = 0; i < all.Length; i++)
        {
            turned[i].Way = WayOf(text, all[i]);
            if (main == Way.Any && turned[i].Way is Way.Right or Way.Left) main = turned[i].Way;
        }

        if (main == Way.Any) main = Way.Right;
        FindNumbers(turned, main);
        PairBrackets(text, all, turned, main);
        for (var i = 0; i < turned.Length; i++)
        {
            var next = i;
            while (next < turned.Length && SideOf(turned[next].Way) == Way.Any) next++;
            var before = i == 0 ? main : SideOf(turned[i - 1].Way);
            var after = next == turned.Length ? main : SideOf(turned[next].Way);
            for (; i < next; i++) turned[i].Way = before == after ? before : main;
        }

        foreach (ref var spot in turned)
        {
            spot.Main = (byte)(main == Way.Left ? 1 : 0);
            spot.Depth = (byte)(spot.Way == Way.Left ? 1 : spot.Way == Way.Number ? 2 : 2 * spot.Main);
        }
    }

    /// <summary>1.5, 12:30 and 5% are one number each. Behind a word that runs to the right they are a part of it.</summary>
    private static void FindNumbers(Span<Spot> turned, Way main)
    {
        for (var i = 0; i < turned.Length; i++)
        {
            ref var way = ref turned[i].Way;
            var before = i > 0 ? turned[i - 1].Way : Way.Any;
            if (way == Way.Mark) way = before;
            if (way == Way.Unit && before == Way.Number) way = Way.Number;
            if (way != Way.Number) continue;
            if (i > 1 && before == Way.Separator && turned[i - 2].Way == Way.Number) turned[i - 1].Way = Way.Number;
            for (var j = i - 1; j >= 0 && turned[j].Way == Way.Unit; j--) turned[j].Way = Way.Number;
        }

        var side = main;
        foreach (ref var spot in turned)
        {
            if (spot.Way == Way.Number && side == Way.Right) spot.Way = Way.Right;
            if (spot.Way is Way.Right or Way.Left) side = spot.Way;
        }
    }

    /// <summary>Both brackets of a pair go the same way.</summary>
    private static void PairBrackets(string text, ReadOnlySpan<Piece> all, Span<Spot> turned, Way main)
    {
        Span<Bracket> open = stackalloc Bracket[MostBrackets];
        var depth = 0;
        var side = main;
        var mains = 0;
        var others = 0;
        for (var i = 0; i < turned.Length; i++)
        {
            if (SideOf(turned[i].Way) is not Way.Any and var known)
            {
                side = known;
                if (side == main) mains++;
                else others++;
                continue;
            }

            var kind = BracketAt(text, all[i]);
            if (kind < 0) continue;
            if (kind % 2 == 0)
            {
                if (depth < MostBrackets) open[depth++] = new(i, kind, side, mains, others);
                continue;
            }

            var pair = depth - 1;
            while (pair >= 0 && open[pair].Kind != kind - 1) pair--;
            if (pair < 0) continue;
            depth = pair;
            var begin = open[pair];
            if (mains == begin.Mains && others == begin.Others) continue;
            side = mains > begin.Mains ? main : begin.Before;
            turned[begin.Place].Way = turned[i].Way = side;
        }
    }

    private static Way SideOf(Way way) => way switch { Way.Right => Way.Right, Way.Left or Way.Number => Way.Left, _ => Way.Any };

    /// <summary>Gives the pieces of each row their places.</summary>
    private void Spread()
    {
        var all = CollectionsMarshal.AsSpan(pieces);
        var turned = CollectionsMarshal.AsSpan(spots);
        foreach (var row in rows)
        {
            if (row.First == row.End) continue;
            var main = turned[row.First].Main;
            // Spaces at its end hang over the edge.
            var left = 0f;
            for (var i = row.End - 1; i >= row.First && all[i].Kind is PieceKind.Space or PieceKind.Break; i--)
            {
                turned[i].Depth = main;
                if (main == 1) left -= all[i].Advance;
            }

            fromLeft.Clear();
            for (var i = row.First; i < row.End; i++) fromLeft.Add(i);
            var order = CollectionsMarshal.AsSpan(fromLeft);
            for (var depth = 2; depth > 0; depth--)
                for (var i = 0; i < order.Length; i++)
                {
                    var begin = i;
                    while (i < order.Length && turned[order[i]].Depth >= depth) i++;
                    order[begin..i].Reverse();
                }

            for (var column = 0; column < order.Length; column++)
            {
                ref var spot = ref turned[order[column]];
                spot.Left = left;
                spot.Column = column;
                left += all[order[column]].Advance;
            }
        }
    }

    /// <summary>Covers the characters between two places in the text.</summary>
    internal void Cover(int from, int to, float below, uint color, MeshBuffer mesh)
    {
        for (var i = 0; i < rows.Count; i++)
            for (var place = rows[i].First; place < rows[i].End; place++)
            {
                if (pieces[place].Source < from || pieces[place].Source >= to) continue;
                var left = lines[i].Left + spots[place].Left * shrinking;
                mesh.AddQuad(new(left, lines[i].Baseline - below, pieces[place].Advance * shrinking, lines[i].Height), default, color);
            }
    }

    /// <summary>Behind the letter before that character, where the next one like it would come; at the beginning before the first.</summary>
    private float CaretIn(in Row row, int source)
    {
        var before = row.First - 1;
        for (var i = row.First; i < row.End && pieces[i].Source < source; i++)
            if (pieces[i].Advance != 0) before = i;
        if (before >= row.First) return spots[before].Left + (spots[before].RunsLeft ? 0 : pieces[before].Advance);
        return row.First == row.End ? 0 : spots[row.First].Left + (spots[row.First].RunsLeft ? pieces[row.First].Advance : 0);
    }

    /// <summary>The piece before which a caret set there stands, or the row's end.</summary>
    private int NextAt(in Row row, float place)
    {
        var nearest = row.End;
        var least = float.PositiveInfinity;
        for (var i = row.First; i < row.End; i++)
        {
            if (pieces[i].Advance == 0) continue;
            var away = MathF.Abs(place - spots[i].Left - pieces[i].Advance / 2) - pieces[i].Advance / 2;
            if (away >= least) continue;
            least = away;
            nearest = i;
        }

        if (nearest == row.End) return row.First;
        if (place < spots[nearest].Left + pieces[nearest].Advance / 2 == spots[nearest].RunsLeft)
            do nearest++;
            while (nearest < row.End && pieces[nearest] is { Advance: 0, Kind: not PieceKind.Break });
        return nearest;
    }
}
