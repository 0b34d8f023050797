using System.Collections;
using Quib;

namespace DiviveZeri.ZoraZav;

/// <summary>Something with an outline.</summary>
public class BubbleSplineObject : QuibMono
{
    /// <summary>The outline passes through them, as seen from the object.</summary>
    public List<Vector3> points = [];

    public bool autoUpdate;

    public Spline spline => new(points, SplineKind.Smooth, isClosed: true);

    public virtual void OnSplineChanged() { }

    public virtual void OnRunGame() { }

    public virtual void ToData() { }

    public virtual void FromData() { }
}

/// <summary>A bubble of a field.</summary>
public sealed class GenObjectData(Vector3 pos, bool isActive, Vector3 scale, SceneObject? ob)
{
    public Vector3 pos = pos;
    public bool isActive = isActive;
    public Vector3 scale = scale;
    public SceneObject? ob = ob;
}

/// <summary>
/// A field of bubbles, always the same for the same <see cref="rndSeed"/>. With a <see cref="Target"/> they are there only while that is near.
/// </summary>
public sealed class BubbleGenBubble : BubbleSplineObject
{
    private const string Pool = "bubble";
    private const int Tries = 100;
    private const float Sight = 30;
    private const float Deepest = 0.4f;
    private const float Smallest = 0.6f;
    private const float Largest = 1.2f;
    private const int PointsPerUnit = 2;

    public int rndSeed;

    /// <summary>Between two bubbles.</summary>
    public float minDistance = 0.5f;

    /// <summary>By how much the outline is pulled in.</summary>
    public float offset;

    public int genCount;

    private readonly List<SceneObject> instances = [];
    private readonly List<Vector2> outline = [];
    private Rect rect;
    private Dice dice = new(0);

    public Transform? Target { get; private set; }

    /// <summary>The bubbles are there.</summary>
    public bool isGened { get; private set; }

    public IReadOnlyList<GenObjectData> genDataList { get; private set; } = [];

    /// <summary>Works the bubbles out: half as many as the field has by itself.</summary>
    public void SetTarget(Transform trans)
    {
        Target = trans;
        isGened = false;
        genCount /= 2;
        StorePos();
    }

    public void StorePos()
    {
        Begin();
        var list = new List<GenObjectData>(genCount);
        for (var i = 0; i < genCount; i++)
        {
            var (place, scale) = Next(at => list.Exists(other => IsNear(other.pos, at)));
            list.Add(new(place, false, new(scale), null));
        }

        genDataList = list;
    }

    public void NewGen()
    {
        foreach (var bubble in genDataList)
        {
            bubble.ob = Spawn(bubble.pos, bubble.scale);
            bubble.isActive = true;
        }

        isGened = true;
    }

    /// <summary>Gives them back. Those that were eaten come out again with the others.</summary>
    public void NewClear()
    {
        foreach (var bubble in genDataList)
        {
            if (bubble.ob != null) Give(bubble.ob);
            bubble.ob = null;
            bubble.isActive = false;
        }

        isGened = false;
    }

    /// <summary>Fills the field, a bubble in each step.</summary>
    public void Gen()
    {
        ClearGen();
        Begin();
        StartRoutine(Fill(), rests: true);

        IEnumerator Fill()
        {
            for (var i = 0; i < genCount; i++)
            {
                var (place, scale) = Next(at => instances.Exists(other => other != null && IsNear(other.Transform.Position, at)));
                if (Spawn(place, new(scale)) is { } bubble) instances.Add(bubble);
                yield return Wait.FixedStep;
            }
        }
    }

    public void ClearGen()
    {
        StopRoutines();
        foreach (var bubble in instances)
            if (bubble != null) Give(bubble);
        instances.Clear();
    }

    /// <summary>Its level is about to go, and its bubbles are only lent.</summary>
    public void GiveBack()
    {
        Target = null;
        NewClear();
        ClearGen();
    }

    public void GenNewSeed() => rndSeed = World.Dice.Range(0, int.MaxValue);

    public override void OnSplineChanged()
    {
        if (autoUpdate) Gen();
    }

    public override void ToData() => ClearGen();

    public override void FromData() => Gen();

    protected override void OnUpdate()
    {
        if (Target == null) return;
        var distance = MathF.Abs(Target.Position.X - Transform.Position.X);
        if (distance < Sight && !isGened) NewGen();
        else if (distance > Sight && isGened) NewClear();
    }

    private void Begin()
    {
        dice = new((ulong)rndSeed);
        var line = spline;
        var count = Math.Max(3, (int)(PointsPerUnit * line.Length));
        outline.Clear();
        for (var i = 0; i <= count; i++) outline.Add(line.At(i / (float)count).AsVector2());
        if (offset > 0)
        {
            var center = outline.Aggregate((sum, point) => sum + point) / count;
            for (var i = 0; i < outline.Count; i++)
                if (outline[i] != center) outline[i] = center - Vector2.Normalize(center - outline[i]) * (Vector2.Distance(center, outline[i]) - offset);
        }

        var low = outline.Aggregate(Vector2.Min);
        var high = outline.Aggregate(Vector2.Max);
        rect = new(low.X, low.Y, high.X - low.X, high.Y - low.Y);
    }

    /// <summary>Where the next bubble is, and how large. When there is no room left, it lies where it was tried last.</summary>
    private (Vector3 Place, float Scale) Next(Predicate<Vector3> isTaken)
    {
        var place = Vector3.Zero;
        for (var i = 0; i < Tries; i++)
        {
            var local = rect.Center + dice.InCircle() * rect.Size / 2;
            place = Transform.ToWorld(new(local, 0));
            if (Maths.IsInside(local, outline) && !isTaken(place)) break;
        }

        place.Z = dice.Range(0, Deepest);
        return (place, MathF.Round(10 * dice.Range(Smallest, Largest)) / 10);
    }

    private bool IsNear(Vector3 one, Vector3 other) => Vector2.DistanceSquared(one.AsVector2(), other.AsVector2()) < minDistance * minDistance;

    private SceneObject? Spawn(Vector3 place, Vector3 scale)
    {
        if (Root.Pools!.spawnObject(Pool, place, Quaternion.Identity, Transform) is not { } bubble) return null;
        bubble.Transform.LocalScale = scale;
        if (bubble.Get<Collider2D>() is { } disc) disc.Enabled = true;
        return bubble;
    }

    private void Give(SceneObject bubble)
    {
        bubble.SetActive(false);
        if (Root.Pools != null) Root.Pools.ReleaseObjectWithOutDestroy(bubble);
    }
}
