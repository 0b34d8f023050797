namespace Morvane;

/// <summary>A cell of a grid.</summary>
public readonly record struct Cell(int x, int y)
{
    public static Cell operator +(Cell a, Cell b) => new(a.x + b.x, a.y + b.y);

    public static Cell operator *(int times, Cell a) => new(times * a.x, times * a.y);
}

public static partial class Utility
{
    /// <summary>
    /// Grids of six-sided cells. "Logic" coordinates are those of the grid, in which all six neighbours lie in fixed directions; "array"
    /// coordinates are those of a table that holds the cells row by row.
    /// </summary>
    public static class HexCoordinate
    {
        private static readonly Cell[] Neighbours = [new(1, 0), new(-1, 0), new(0, 1), new(0, -1), new(1, -1), new(-1, 1)];

        /// <summary>Once round a cell, from one corner of the ring to the next.</summary>
        private static readonly Cell[] Round = [new(-1, 1), new(-1, 0), new(0, -1), new(1, -1), new(1, 0), new(0, 1)];

        public static Cell LogicToArray(int x, int y) => new(x + y / 2, y);

        public static Cell LogicToArray(Cell pos) => LogicToArray(pos.x, pos.y);

        public static Cell ArrayToLogic(int x, int y) => new(x - y / 2, y);

        public static Cell ArrayToLogic(Cell pos) => ArrayToLogic(pos.x, pos.y);

        public static List<Cell> GetLogicAround(Cell logicPos) => [.. Neighbours.Select(way => logicPos + way)];

        /// <param name="k">How far away they are: 0 is the cell itself.</param>
        public static List<Cell>? GetLogicAround(Cell logicPos, int k)
        {
            if (k < 0) return null;
            if (k == 0) return [logicPos];
            var ring = new List<Cell>(6 * k);
            var at = logicPos + new Cell(k, 0);
            foreach (var way in Round)
                for (var i = 0; i < k; i++) ring.Add(at += way);
            return ring;
        }

        public static List<Cell> GetArrayAround(Cell arrayPos) => [.. GetLogicAround(ArrayToLogic(arrayPos)).Select(LogicToArray)];

        public static List<Cell>? GetArrayAround(Cell arrayPos, int k) =>
            GetLogicAround(ArrayToLogic(arrayPos), k)?.ConvertAll(LogicToArray);

        /// <summary>Without those that lie outside of the table.</summary>
        /// <param name="arrayVec">Its size.</param>
        public static List<Cell> GetArrayAroundReal(Cell arrayPos, Cell arrayVec) =>
            GetArrayAround(arrayPos).FindAll(cell => IsInside(cell, arrayVec));

        public static List<Cell>? GetArrayAroundReal(Cell arrayPos, int k, Cell arrayVec) =>
            GetArrayAround(arrayPos, k)?.FindAll(cell => IsInside(cell, arrayVec));

        private static bool IsInside(Cell cell, Cell size) => cell.x >= 0 && cell.x < size.x && cell.y >= 0 && cell.y < size.y;
    }
}
