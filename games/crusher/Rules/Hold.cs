/*
 * Maps each standing block to an integer cell and works out support on that grid alone, without
 * physics. After Lose has removed cells, Settle floods from the bottom row and from cells beside
 * steel into firm, then gathers each remaining piece and lowers it by whole rows. LetDown changes
 * the grid at once while the tweens still run, so cells say where blocks will land, not where they
 * are seen.
 */
namespace ZevireVirevav;

/// <summary>
/// Knows which blocks of a building hold each other. What no longer hangs together with anything on the ground or on steel comes down in
/// one piece, lands on whatever is below, and stands there.
/// </summary>
internal sealed class Hold
{
    private const float Gravity = 14;

    private readonly Dictionary<(int X, int Y), Breaker> standing = [];
    private readonly HashSet<(int X, int Y)> steel = [];
    /// <summary>
    /// Cells known to be held; it doubles as the visited set of Spread.
    /// </summary>
    private readonly HashSet<(int X, int Y)> firm = [];
    private readonly List<(int X, int Y)> piece = [];
    private readonly List<Collider> below = [];
    private readonly World world;
    private readonly Vector3 size;
    private readonly float ground;

    public Hold(Transform building, Transform? frame)
    {
        world = building.World!;
        var blocks = building.Object.GetAllBelow<Breaker>();
        if (blocks.Length == 0) return;
        // The first block sets the cell size for the whole grid, so blocks are expected to be
        // equally large.
        size = blocks[0].Get<MeshRenderer>()!.LocalBounds.Size * blocks[0].Transform.LocalScale;
        Transform[] girders = frame == null ? [] : [.. frame];
        var places = blocks.Select(block => block.Transform).Concat(girders).Select(part => part.LocalPosition).ToArray();
        var left = places.Min(place => place.X);
        // Girders count too, so no row is negative and row 0 is the lowest part. With ground 1 and
        // height 0.5, a part at Y 2.5 gets row 3.
        ground = places.Min(place => place.Y);
        foreach (var block in blocks) standing[block.Cell = CellOf(block.Transform)] = block;
        foreach (var girder in girders) steel.Add(CellOf(girder));

        (int X, int Y) CellOf(Transform part) =>
            ((int)MathF.Round((part.LocalPosition.X - left) / size.X), (int)MathF.Round((part.LocalPosition.Y - ground) / size.Y));
    }

    public void Lose(Breaker block) => standing.Remove(block.Cell);

    /// <summary>Lets down all that hangs in the air, the lowest pieces first.</summary>
    public void Settle()
    {
        firm.Clear();
        foreach (var cell in standing.Keys)
            if (cell.Y == 0 || IsOnSteel(cell)) Spread(cell, firm, null);
        if (firm.Count == standing.Count) return;
        // The array is a snapshot, since LetDown changes standing inside the loop. Going from the
        // lowest up lets later pieces land on earlier ones.
        foreach (var start in standing.Keys.Where(cell => !firm.Contains(cell)).OrderBy(cell => cell.Y).ToArray())
        {
            // An earlier start has already taken this cell along in its piece.
            if (firm.Contains(start)) continue;
            piece.Clear();
            Spread(start, firm, piece);
            LetDown();
        }
    }

    /// <summary>It stands on it, leans on it or hangs from it.</summary>
    private bool IsOnSteel((int X, int Y) cell) =>
        steel.Count > 0 && (steel.Contains((cell.X, cell.Y - 1)) || steel.Contains((cell.X, cell.Y + 1)) || steel.Contains((cell.X - 1, cell.Y))
            || steel.Contains((cell.X + 1, cell.Y)));

    /// <summary>Everything that hangs together with a block.</summary>
    private void Spread((int X, int Y) start, HashSet<(int X, int Y)> known, List<(int X, int Y)>? found)
    {
        var open = new Stack<(int X, int Y)>([start]);
        while (open.TryPop(out var cell))
        {
            if (!standing.ContainsKey(cell) || !known.Add(cell)) continue;
            found?.Add(cell);
            open.Push((cell.X - 1, cell.Y));
            open.Push((cell.X + 1, cell.Y));
            open.Push((cell.X, cell.Y - 1));
            open.Push((cell.X, cell.Y + 1));
        }
    }

    private void LetDown()
    {
        var blocks = piece.ConvertAll(cell => standing[cell]);
        // The whole piece leaves the grid first, or its own blocks would count as obstacles below
        // it.
        foreach (var cell in piece) standing.Remove(cell);
        // The column with the least room decides for the piece. A cell in row 5 above a block in
        // row 2 has 2 free rows; if another column has 3, the piece moves 2.
        var way = piece.Min(cell =>
        {
            var free = 0;
            while (free < cell.Y && (cell.X, cell.Y - free - 1) is var next && !standing.ContainsKey(next) && !steel.Contains(next)) free++;
            return free;
        });
        // Time of a free fall from rest, which QuadIn matches: 2 rows of height 1.75 give the root
        // of 7 / 14, about 0.71 seconds.
        var seconds = MathF.Sqrt(2 * way * size.Y / Gravity);
        foreach (var block in blocks)
        {
            block.Cell = (block.Cell.X, block.Cell.Y - way);
            standing[block.Cell] = block;
            // Keeps this Settle from letting the block down again from its new cell.
            firm.Add(block.Cell);
            block.Transform.KillTweens();
            block.Transform.LocalMoveYTo(ground + block.Cell.Y * size.Y, seconds).Ease(Ease.QuadIn).OnDone(() => Crush(block));
        }

        blocks[0].CallLater(() =>
        {
            world.Sounds.Play(blocks.Count > 12 ? "collapse" : "hit hard", 0.7f);
            world.Effects.Play("dust", blocks[0].Transform.Position, 2);
        }, seconds);
    }

    /// <summary>There is no room for loose blocks where it has landed.</summary>
    private void Crush(Breaker block)
    {
        foreach (var other in world.Physics3D.OverlapAll(Probe.Box(size * 0.6f), block.Transform.Position + size / 2 * Vector3.UnitY, 1 << NameCode.LayerL13,
            false, below))
            other.Object.SetActive(false);
    }
}
