/*
 * Chooses a shot in the running game and presses it. See copies the grid into a flat Board, Ideas
 * traces a fan of angles over it, Free finds the cell where each flight ends, and Try works out
 * what the bubble would do there. The lazy player takes the best of these at once; the other adds
 * what the next two bubbles could bring. Shoot expects a loaded bubble, so BubbleshooterPage waits
 * for IsReady before each call.
 */
using ZiredozEdarazEnter;

namespace Client.Games;

/// <summary>Plays bubbles as somebody who looks: what would burst, what would fall, and what comes after.</summary>
internal sealed class BubbleThinker(GamePlayer player, bool isLazy)
{
    /// <summary>
    /// Empty must be 0, because cells are cleared with default. Stone lies outside the bubble
    /// colours 1 to 6, so it never joins their groups.
    /// </summary>
    private const int Empty = 0, Stone = 99;

    /// <summary>What one sees of a cell: its colour, and whether a cub is in it.</summary>
    private readonly record struct Cell(int Color, bool HasCub, bool IsHook);

    /// <summary>
    /// The arrays share one index, row * columns + column. Looking ahead swaps only Cells, and all
    /// boards of one call share the rest.
    /// </summary>
    private sealed record Board(Vector2[] Places, int[][] Neighbours, Cell[] Cells, float Top);

    private readonly record struct Idea(Vector2 Aim, int Place, float Worth, Cell[] After);

    /// <summary>
    /// From -60 to 60 degrees in steps of 1.25; i = 48 is straight up.
    /// </summary>
    private static readonly float[] Angles = [.. Enumerable.Range(0, 97).Select(i => (i - 48) * 1.25f)];

    /// <summary>
    /// Buffers shared by all calls of Ideas, also by those nested in Later. That works because
    /// Ideas returns a finished list and not a lazy sequence.
    /// </summary>
    private readonly List<Vector2> way = [], bubbles = [];

    /// <summary>Aims that only just met something: a little beside them the bubble meets nothing, and stays in the cannon.</summary>
    private readonly HashSet<Vector2> missed = [];

    public void Shoot()
    {
        var game = mainscript.Instance!;
        var board = See(game);
        var muzzle = Flat(game.barrel);
        var ball = game.lauchingBall!;
        var loaded = (int)ball.itemKind.color;
        // Without a spare this is 0: the swapped pair is then skipped and Later adds nothing to
        // the other.
        var next = game.Spare == null ? 0 : (int)game.Spare.itemKind.color;
        if (isLazy)
        {
            var seen = Ideas(board, muzzle, loaded, bounces: false).ToArray();
            player.Press(new Vector3((seen.Length > 0 ? seen.MaxBy(idea => idea.Worth).Aim : muzzle + new Vector2(0.2f, 4)), 0));
            return;
        }

        var best = muzzle + Vector2.UnitY * 4;
        // Misses have a worth below 0, so the search can't start at 0, or a board without a match
        // would leave only the shot straight up.
        var most = float.NegativeInfinity;
        var swaps = false;
        foreach (var (first, second, isSwapped) in new[] { (loaded, next, false), (next, loaded, true) })
        {
            if (first == 0) continue;
            // The cut to ten keeps the cost down: with six colours left, each idea calls Ideas up
            // to 1 + 3 * 6 = 19 times more.
            foreach (var idea in Ideas(board, muzzle, first, bounces: true).OrderByDescending(idea => idea.Worth).Take(10))
            {
                if (missed.Contains(idea.Aim)) continue;
                // A small price, so that a swap has to be worth it and doesn't win a tie.
                var worth = idea.Worth - (isSwapped ? 0.1f : 0);
                worth += 0.8f * Later(board with { Cells = idea.After }, second);
                if (worth > most)
                {
                    best = idea.Aim;
                    most = worth;
                    swaps = isSwapped;
                }
            }
        }

        // What comes after these two nobody knows: it may be any colour that still hangs.
        float Later(Board then, int color)
        {
            if (color == 0) return 0;
            var worth = float.NegativeInfinity;
            foreach (var idea in Ideas(then, muzzle, color, bounces: true).OrderByDescending(idea => idea.Worth).Take(3))
            {
                // Colours still hanging count once each, however many bubbles they have, so the
                // mean below treats them as equally likely.
                int[] colors = [.. idea.After.Select(cell => cell.Color).Where(color => color is not (Empty or Stone)).Distinct()];
                var after = then with { Cells = idea.After };
                // For each colour the best reply, or 0 if no cell can be reached; an empty board
                // gives 0 as well.
                var mean = colors.Select(color => Ideas(after, muzzle, color, bounces: true).Select(reply => reply.Worth).DefaultIfEmpty(0).Max())
                    .DefaultIfEmpty(0).Average();
                worth = Math.Max(worth, idea.Worth + 0.7f * mean);
            }

            // If the second bubble can reach nothing, infinity would rule out the first shot
            // altogether, so it counts as 0.
            return float.IsFinite(worth) ? worth : 0;
        }

        // The chosen aim holds for the swapped bubble, so the swap comes first and gets time to
        // finish.
        if (swaps)
        {
            player.Press(game.boxSecond.Position);
            player.Seconds(0.35f);
        }

        player.Press(new Vector3(best, 0));
        // If the same bubble still lies ready after the press, it hasn't left the cannon. The aim
        // is kept, so that the next call passes over it instead of repeating it.
        if (game.IsReady && game.lauchingBall == ball) missed.Add(best);
        else missed.Clear();
    }

    private static Board See(mainscript game)
    {
        // Two rows below the deepest bubble give new ones a place to hang: with the deepest in row
        // 5, rows 0 to 7 are read. An empty grid gives rows 0 to 2.
        var lowest = game.Grid.Balls.Select(ball => ball.square!.row).DefaultIfEmpty(0).Max() + 2;
        Square[] squares = [.. Enumerable.Range(0, (lowest + 1) * creatorBall.columns)
            .Select(i => game.Grid.GetSquare(i / creatorBall.columns, i % creatorBall.columns))];
        // Neighbours below the last row are left out, as their index would lie outside the arrays.
        // Iced bubbles and powers have no colour to match and count as Stone.
        return new([.. squares.Select(square => Flat(square.Transform))],
            [.. squares.Select(square => game.Grid.GetSquaresAround(square, 1).Where(other => other != square && other.row <= lowest)
                .Select(other => other.row * creatorBall.columns + other.col).ToArray())],
            [.. squares.Select(square => square.Busy is not { Destroyed: false } ball ? default
                : new Cell(ball.IsColored ? (int)ball.itemKind.color : Stone, ball.itemKind.itemType == ItemTypes.Cub || ball.isTarget,
                    mainscript.IsHook(ball)))],
            game.Grid.Top);
    }

    /// <summary>One for each cell that a bubble can reach.</summary>
    private List<Idea> Ideas(Board board, Vector2 muzzle, int color, bool bounces)
    {
        bubbles.Clear();
        for (var i = 0; i < board.Cells.Length; i++)
            if (board.Cells[i].Color != Empty) bubbles.Add(board.Places[i]);
        // The first angle that reaches a cell, counted from the left, stands for it.
        HashSet<int> seen = [];
        List<Idea> ideas = [];
        foreach (var angle in Angles)
        {
            var (sin, cos) = MathF.SinCos(angle * MathF.PI / 180);
            // As far out as a finger may let go.
            var aim = muzzle + new Vector2(sin, cos) * Math.Min(9, 3.9f / Math.Max(MathF.Abs(sin), 0.01f));
            // The flattest aims may drop out here: at 60 degrees the aim lies 3.9 to the side but
            // only 2.25 above the muzzle.
            if (aim.Y < -2.4f) continue;
            Shot.Trace(way, bubbles, board.Top, muzzle + new Vector2(sin, cos) * 2.07f, aim);
            // Two points are a straight flight, more mean a bounce. On a round board nothing can
            // hang from the top, so flights that end there are dropped too.
            if (!bounces && way.Count > 2 || creatorBall.IsRound && way[^1].Y >= board.Top - 0.01f) continue;
            var place = Free(board, way[^1]);
            if (place >= 0 && seen.Add(place)) ideas.Add(Try(board, aim, place, color));
        }

        return ideas;
    }

    private static int Free(Board board, Vector2 at)
    {
        var best = -1;
        var least = float.PositiveInfinity;
        for (var i = 0; i < board.Places.Length; i++)
        {
            var far = Vector2.Distance(board.Places[i], at);
            // A later cell must be nearer by more than 0.08, so near ties stay with the earlier
            // one: after 0.50, 0.45 changes nothing, but 0.41 wins.
            if (board.Cells[i].Color == Empty && far < least - 0.08f)
            {
                best = i;
                least = far;
            }
        }

        return best;
    }

    private static Idea Try(Board board, Vector2 aim, int place, int color)
    {
        // Other ideas start from the same board, so the changes go into a copy.
        var cells = (Cell[])board.Cells.Clone();
        cells[place] = new(color, false, place < creatorBall.columns && !creatorBall.IsRound);
        List<int> group = [place];
        // The list grows while it is read, which spreads the group until no neighbour of the same
        // colour is left.
        for (var i = 0; i < group.Count; i++)
            foreach (var other in board.Neighbours[group[i]])
                if (cells[other].Color == color && !group.Contains(other)) group.Add(other);
        // A miss is worth something beside its like, and the more the nearer it is to whom one wants to free.
        if (group.Count < 3) return new(aim, place, group.Count - 4 - board.Places[place].Y * -0.2f, cells);

        var cubs = 0;
        foreach (var gone in group)
        {
            if (cells[gone].HasCub) cubs++;
            cells[gone] = default;
        }

        // Has to follow the burst: hooks that are gone are cleared by then and hold nothing.
        // Whatever the search from the other hooks doesn't reach falls.
        HashSet<int> held = [.. Enumerable.Range(0, cells.Length).Where(i => cells[i].IsHook)];
        Queue<int> next = new(held);
        while (next.TryDequeue(out var here))
            foreach (var other in board.Neighbours[here])
                if (cells[other].Color != Empty && held.Add(other)) next.Enqueue(other);
        var fallen = 0;
        for (var i = 0; i < cells.Length; i++)
        {
            if (cells[i].Color == Empty || held.Contains(i)) continue;
            if (cells[i].HasCub) cubs++;
            fallen++;
            cells[i] = default;
        }

        // Cubs outweigh all else: four burst and five fallen, two of them cubs, make 80 + 10 + 4 =
        // 94.
        return new(aim, place, 40 * cubs + 2 * fallen + group.Count, cells);
    }

    private static Vector2 Flat(Transform place) => new(place.Position.X, place.Position.Y);
}
