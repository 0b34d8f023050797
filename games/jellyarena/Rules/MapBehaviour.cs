namespace JellyArena;

/// <summary>A round place on the table: one crawls there, and there is sugar.</summary>
[Stored]
public sealed class EmptyZone
{
    /// <summary>From the middle of the map.</summary>
    public Vector3 pos;

    public float radius;
}

/// <summary>A way from one place to another.</summary>
[Stored]
public sealed class Bridge
{
    public Vector2 From, To;
    public float Width;
}

/// <summary>Something large that one goes round: a box, or with round corners a cup.</summary>
[Stored]
public sealed class Block
{
    public Vector2 Middle, Half;

    /// <summary>Of its corners; without any extent it is the radius of something round.</summary>
    public float Round;

    /// <summary>From its surface to a place; less than 0 within it.</summary>
    public float DistanceTo(Vector2 place, out Vector2 way)
    {
        var from = place - Middle;
        way = from - Vector2.Clamp(from, -Half, Half);
        if (way != Vector2.Zero)
        {
            var length = way.Length();
            way /= length;
            return length - Round;
        }

        // Out by the nearest side.
        var room = Half - Vector2.Abs(from);
        way = room.X < room.Y ? new(from.X < 0 ? -1 : 1, 0) : new(0, from.Y < 0 ? -1 : 1);
        return -Math.Min(room.X, room.Y) - Round;
    }
}

/// <summary>Where one can crawl, where food lies, and where the player begins.</summary>
public sealed class MapBehaviour : Component
{
    public List<EmptyZone> mEmptyZoneArr = [];
    public List<Bridge> bridges = [];
    public List<Block> blocks = [];

    /// <summary>The player begins at one of its children.</summary>
    public Transform mPlayerBornTrans = null!;

    private readonly List<Vector2> mEnablePostList = [];

    /// <summary>Where food may lie, in any order.</summary>
    public IReadOnlyList<Vector2> EnablePosList => mEnablePostList;

    public int GetZoneCount() => mEmptyZoneArr.Count;

    public Vector2 GetZoneCenterPos(int i) => Flat(Transform.ToWorld(mEmptyZoneArr[i].pos));

    public float GetZoneRadius(int i) => mEmptyZoneArr[i].radius;

    public Vector2 GetRandomPlayerPos() => Flat(mPlayerBornTrans[World.Dice.Range(0, mPlayerBornTrans.ChildCount)].Position);

    /// <summary>Whether the corners of a square, so far from its middle, lie in a circle.</summary>
    public static bool IsSquareInCircle(Vector2 squarePos, float squareLength, Vector2 circlePos, float circleLength) =>
        (Vector2.Abs(squarePos - circlePos) + new Vector2(squareLength)).LengthSquared() <= circleLength * circleLength;

    public void PrepareEnablePos(float squareLength)
    {
        if (mEnablePostList.Count > 0) return;
        for (var i = 0; i < GetZoneCount(); i++)
        {
            var center = GetZoneCenterPos(i);
            var radius = GetZoneRadius(i);
            for (var y = center.Y - radius + squareLength; y < center.Y + radius - squareLength; y += squareLength)
                for (var x = center.X - radius + squareLength; x < center.X + radius - squareLength; x += squareLength)
                    if (new Vector2(x, y) is var place && IsSquareInCircle(place, squareLength, center, radius) && IsFree(place, squareLength / 2))
                        mEnablePostList.Add(place);
        }

        World.Dice.Shuffle(mEnablePostList);
    }

    /// <summary>Whether nothing large stands there.</summary>
    public bool IsFree(Vector2 place, float radius)
    {
        foreach (var block in blocks)
            if (block.DistanceTo(place, out _) < radius) return false;
        return true;
    }

    /// <summary>Whether one can go straight there.</summary>
    public bool IsWayFree(Vector2 from, Vector2 to, float radius)
    {
        var steps = (int)(Vector2.Distance(from, to) / 0.6f) + 1;
        for (var i = 1; i <= steps; i++)
        {
            var place = Vector2.Lerp(from, to, i / (float)steps);
            if (!IsFree(place, radius) || !IsIn(place)) return false;
        }

        return true;
    }

    /// <summary>The nearest place at which somebody round can be.</summary>
    public Vector2 Keep(Vector2 place, float radius)
    {
        var best = float.MaxValue;
        var found = place;
        for (var i = 0; i < mEmptyZoneArr.Count && best > 0; i++) Try(GetZoneCenterPos(i), mEmptyZoneArr[i].radius);
        foreach (var bridge in bridges)
            if (best > 0) Try(NearestOn(bridge, place), bridge.Width / 2);
        foreach (var block in blocks)
            if (block.DistanceTo(found, out var way) is var room && room < radius) found += way * (radius - room);
        return found;

        void Try(Vector2 middle, float reach)
        {
            var way = place - middle;
            var over = way.Length() - Math.Max(0.1f, reach - radius);
            if (over >= best) return;
            (best, found) = over <= 0 ? (0, place) : (over, place - Vector2.Normalize(way) * over);
        }
    }

    private bool IsIn(Vector2 place) => Vector2.DistanceSquared(Keep(place, 0), place) < 0.01f;

    private static Vector2 NearestOn(Bridge bridge, Vector2 place)
    {
        var way = bridge.To - bridge.From;
        return bridge.From + way * Math.Clamp(Vector2.Dot(place - bridge.From, way) / way.LengthSquared(), 0, 1);
    }

    private static Vector2 Flat(Vector3 place) => new(place.X, place.Z);
}
