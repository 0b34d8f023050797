namespace ZozovevaReved;

/// <summary>How a line on the slate becomes wheels, and what its shape is good for.</summary>
public sealed partial class TireCreate
{
    /// <summary>A wheel of so many pieces hangs in their middle, one of fewer pieces in the middle of its outline.</summary>
    private const int Many = 16;

    /// <summary>Grades are measured in these.</summary>
    private const float Measure = Unit * 3.84f;

    /// <summary>The probe counts in widths of the slate.</summary>
    private const float SlateWidth = 1000 * Unit;

    /// <summary>Pieces that lie so near to each other touch as one.</summary>
    private const float Same = 0.04f;

    /// <summary>Half the size of the frame from which the outline is looked for.</summary>
    public Vector2 DrawArea = new(0.5f, 0.5f);

    /// <summary>A side of the frame has so many looks, shared by its length.</summary>
    public float TiresRayDuration = 20;

    /// <summary>How far each of them reaches.</summary>
    public float maxRange = 0.5f;

    /// <summary>The line of the present wheels, in units of the slate.</summary>
    [NotStored] public IReadOnlyList<Vector3> transPos = [];

    private readonly List<Collider> colliders = [];
    private readonly List<(Collider Piece, float Distance)> hits = [];

    /// <summary>The outermost pieces with their numbers, and those nearest to the axes, as the grades measure them.</summary>
    private Vector3 maxx, maxy, minx, miny, absminx, absminy;

    /// <summary>The line goes through the hub.</summary>
    private bool oncenter;

    /// <summary>How well it rows, climbs, grips and flies; 0 at least.</summary>
    public float fspeed { get; private set; }

    public override float GetSpeed() => fspeed;

    /// <summary>Other wheels, at once.</summary>
    /// <param name="drawn">In units of the slate.</param>
    public void ChangeTire(IReadOnlyList<Vector3> drawn)
    {
        transPos = drawn;
        ClearTires();
        CreateTire();
    }

    /// <summary>From the line as it is.</summary>
    public void CreateTire()
    {
        var wheel = Lay(transPos);
        // Wooden blocks know the player's by it.
        wheel.Object.Tag = "tag3";
        if (wheel.ChildCount > 0)
        {
            SetCenter(FR);
            SetTiresCollider();
            Setspeed(FR);
            Combine(FR);
        }

        Spread(Drawline.Flight);
        stands = 0;
        fastest = Z;
        GameSigns.HideHint(World, forGood: true);
        if (!Race.isgame) carrig.Velocity = new(0, 1.5f, 0);
    }

    /// <summary>Lets the wheel of a mount turn about its own middle.</summary>
    public void SetCenter(Transform temp)
    {
        var wheel = temp[0];
        Vector3 middle, low = wheel[0].LocalPosition, high = low;
        if (wheel.ChildCount >= Many)
        {
            middle = new(GetXY(temp) / wheel.ChildCount, 0);
        }
        else
        {
            foreach (var piece in wheel)
            {
                low = Vector3.Min(low, piece.LocalPosition);
                high = Vector3.Max(high, piece.LocalPosition);
            }

            middle = (low + high) / 2;
        }

        foreach (var piece in wheel) piece.LocalPosition -= middle;
    }

    /// <summary>The places of all pieces, added up.</summary>
    public Vector2 GetXY(Transform tires)
    {
        var sum = Vector2.Zero;
        foreach (var piece in tires[0]) sum += piece.LocalPosition.AsVector2();
        return sum;
    }

    /// <summary>Only pieces at the outline can touch anything.</summary>
    public void SetTiresCollider()
    {
        if (DrawArea.X <= 0 || DrawArea.Y <= 0)
        {
            Log.Error("轮胎检测范围未设置，xy不得为0", this);
            return;
        }

        colliders.Clear();
        var across = DrawArea.X;
        var up = DrawArea.Y;
        var step = 2 * DrawArea / TiresRayDuration;
        foreach (var isInside in new[] { true, false })
        {
            RaytoCenter(new(-across, -up, 0), new(0, step.Y, 0), isInside);
            RaytoCenter(new(-across, up, 0), new(step.X, 0, 0), isInside);
            RaytoCenter(new(across, up, 0), new(0, -step.Y, 0), isInside);
            RaytoCenter(new(across, -up, 0), new(-step.X, 0, 0), isInside);
        }

        // Of pieces that lie on each other one is enough.
        for (var i = colliders.Count - 1; i > 0; i--)
            if (colliders.FindIndex(other => Vector3.Distance(other.Transform.Position, colliders[i].Transform.Position) < Same) < i) colliders.RemoveAt(i);
        foreach (var piece in FR[0])
            if (piece[0].Object.Get<CapsuleCollider>() is { } shape && !colliders.Contains(shape)) shape.DestroyNow();
    }

    /// <summary>Looks across the wheel, and keeps the outermost piece that is met each time.</summary>
    /// <param name="dir">From one look to the next.</param>
    /// <param name="isInside">From the hub towards a side of the frame, which keeps the innermost piece too; else straight in from there.</param>
    public void RaytoCenter(Vector3 start, Vector3 dir, bool isInside)
    {
        var side = Vector2.Normalize(new Vector2(dir.Y, -dir.X));
        var looks = TiresRayDuration / (2 * (dir.X == 0 ? DrawArea.Y : DrawArea.X));
        for (var i = 0; i < looks; i++)
        {
            var sample = (start + i * dir).AsVector2() * SlateWidth;
            var (from, way) = isInside ? (Vector2.Zero, Vector2.Normalize(sample)) : (sample, side);
            hits.Clear();
            foreach (var piece in FR[0])
                if (Meets(piece, from, way * (maxRange * SlateWidth))) hits.Add((piece[0].Object.Get<CapsuleCollider>()!, piece.LocalPosition.Length()));
            if (hits.Count > 0) CollidersAdd(hits.MaxBy(static hit => hit.Distance).Piece);
            if (isInside && hits.Count > 1) CollidersAdd(hits.MinBy(static hit => hit.Distance).Piece);
        }
    }

    public void CollidersAdd(Collider collider)
    {
        if (!colliders.Contains(collider)) colliders.Add(collider);
    }

    /// <summary>Finds out what the wheel of a mount is good for.</summary>
    public void Setspeed(Transform temp)
    {
        Getedge(temp);
        CheckShape();
    }

    public void Getedge(Transform temp)
    {
        var wheel = temp[0];
        maxx = maxy = minx = miny = wheel[0].LocalPosition / Measure;
        absminx = absminy = new(float.MaxValue);
        var nearest = float.MaxValue;
        for (var i = 0; i < wheel.ChildCount; i++)
        {
            var place = (wheel[i].LocalPosition / Measure) with { Z = i };
            if (place.X > maxx.X) maxx = place;
            else if (place.X < minx.X) minx = place;
            if (place.Y > maxy.Y) maxy = place;
            else if (place.Y < miny.Y) miny = place;
            if (MathF.Abs(place.X) < MathF.Abs(absminx.X)) absminx = place;
            if (MathF.Abs(place.Y) < MathF.Abs(absminy.Y)) absminy = place;
            nearest = MathF.Min(nearest, place.AsVector2().Length());
        }

        oncenter = nearest < 20;
    }

    /// <summary>A ring hardly rows or flies; a long bar through the hub does it best.</summary>
    public void CheckShape()
    {
        var width = maxx.X - minx.X;
        var height = maxy.Y - miny.Y;
        var span = transPos.Count == 0 ? 0 : Vector3.Distance(transPos[0], transPos[^1]) / 10;
        var grade = Base() + span switch { <= 15 => -1, <= 40 => 1, < 65 => 0, _ => 2 };
        fspeed = MathF.Max(0, maxx.Z == maxy.Z ? grade : grade + 1);

        float Base()
        {
            if (MathF.Abs(maxx.X) + MathF.Abs(minx.X) <= 50 && MathF.Abs(maxy.Y) + MathF.Abs(miny.Y) <= 40) return 1;
            if (oncenter) return width >= 140 ? 7 : width >= 70 ? 6 : height >= 90 ? 5 : 4;
            var isRound = MathF.Abs(Length(absminx) - (Length(maxy) + Length(miny)) / 2) <= 5
                && MathF.Abs(Length(absminy) - (Length(maxx) + Length(minx)) / 2) <= 5;
            if (isRound) return 1;
            if (width >= 150) return height <= 60 ? 6 : 5;
            return width >= 100 && height > 60 ? 4 : width >= 50 && height > 50 ? 3 : 2;
        }

        static float Length(Vector3 piece) => piece.AsVector2().Length();
    }

    /// <summary>A bar is as thick as it looks.</summary>
    private static bool Meets(Transform piece, Vector2 from, Vector2 way)
    {
        if (!piece[0].Object.IsSelfActive) return false;
        var along = Vector3.Transform(Vector3.UnitX, piece.LocalRotation).AsVector2() * (piece[0].LocalScale.X / 2 + Same);
        var start = piece.LocalPosition.AsVector2() - along;
        var bar = 2 * along;
        var cross = way.X * bar.Y - way.Y * bar.X;
        var gap = start - from;
        // Along the look itself: the bar is met when it lies on it.
        if (MathF.Abs(cross) < 1e-5f) return MathF.Abs(gap.X * way.Y - gap.Y * way.X) < Same * way.Length() && Vector2.Dot(gap + along, way) > 0;
        var onWay = (gap.X * bar.Y - gap.Y * bar.X) / cross;
        var onBar = (gap.X * way.Y - gap.Y * way.X) / cross;
        return onWay is >= 0 and <= 1 && onBar is >= 0 and <= 1;
    }
}
