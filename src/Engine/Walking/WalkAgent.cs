namespace Engine;

/// <summary>
/// Walks its object to a goal over a <see cref="WalkArea"/>, round what stands there. Several keep out of each other's way.
/// </summary>
public sealed class WalkAgent : Component
{
    /// <summary>Seconds after which it looks for a new way: its goal may walk, too.</summary>
    private const float LookAgain = 0.25f;

    /// <summary>Shares of an overlap that a step takes away.</summary>
    private const float Parting = 0.5f;

    public float Speed = 3.5f;
    public float Acceleration = 30;

    /// <summary>Of its body, for others who walk; the area knows how near it may come to walls.</summary>
    public float Radius = 0.2f;

    /// <summary>So near is there.</summary>
    public float Reach = 0.05f;

    private readonly List<Vector2> way = [], pushed = [];
    private float sinceLook;
    private int next;

    /// <summary>The way that it goes still leads to the goal before.</summary>
    private bool isNewGoal;

    [field: NotStored] public WalkArea? Area { get; set; }

    /// <summary>x and z.</summary>
    [field: NotStored] public Vector2 Velocity { get; private set; }

    /// <summary>It stands where it wanted to go, or as near as it can.</summary>
    [field: NotStored] public bool HasArrived { get; private set; }

    /// <summary>There is a way to the goal.</summary>
    [field: NotStored] public bool CanReach { get; private set; }

    /// <summary>Null when it only stands.</summary>
    [field: NotStored] public Vector2? Goal { get; private set; }

    /// <summary>How far it still has to walk; 0 when it only stands.</summary>
    public float Remaining
    {
        get
        {
            if (Goal is not { } goal) return 0;
            if (next >= way.Count) return way.Count == 0 ? Vector2.Distance(Place, goal) : 0;
            var sum = Vector2.Distance(Place, way[next]);
            for (var i = next + 1; i < way.Count; i++) sum += Vector2.Distance(way[i - 1], way[i]);
            return sum;
        }
    }

    public Vector2 Place => new(Transform.Position.X, Transform.Position.Z);

    public void GoTo(Vector2 place)
    {
        if (Goal is { } before && Vector2.DistanceSquared(place, before) < Reach * Reach) return;
        Goal = place;
        HasArrived = false;
        isNewGoal = true;
        if (way.Count == 0) sinceLook = LookAgain;
    }

    public void Stop()
    {
        Goal = null;
        Velocity = Vector2.Zero;
        way.Clear();
    }

    protected override void OnEnable() => World.System<Walkers>().All.Add(this);

    protected override void OnDisable()
    {
        World.System<Walkers>().All.Remove(this);
        Velocity = Vector2.Zero;
    }

    protected override void OnFixedUpdate()
    {
        if (Goal is not { } goal || Area is null) return;
        sinceLook += Clock.FixedStep;
        if (sinceLook >= LookAgain)
        {
            sinceLook = 0;
            next = 1;
            isNewGoal = false;
            CanReach = Area.FindWay(Place, goal, way);
        }

        var wanted = Vector2.Zero;
        while (next < way.Count && Vector2.Distance(Place, way[next]) <= Reach) next++;
        var isAtEnd = next >= way.Count;
        HasArrived = isAtEnd && !isNewGoal;
        if (!isAtEnd) wanted = Vector2.Normalize(way[next] - Place) * Speed;
        var change = wanted - Velocity;
        var most = Acceleration * Clock.FixedStep;
        Velocity = change.Length() <= most ? wanted : Velocity + Vector2.Normalize(change) * most;
        var step = Velocity * Clock.FixedStep;
        // Not past the corner that it goes to.
        if (!isAtEnd && step.Length() > Vector2.Distance(Place, way[next])) step = way[next] - Place;
        var push = Part();
        var there = Area.Nearest(Place + step + push);
        // A crowd must not push anybody through a wall, nor round its corner.
        if (push != Vector2.Zero && (!Area.FindWay(Place, there, pushed) || pushed.Count > 2)) there = Area.Nearest(Place + step);
        Transform.Position = new(there.X, Transform.Position.Y, there.Y);
    }

    /// <summary>Out of the others, each going half of the way.</summary>
    private Vector2 Part()
    {
        var way = Vector2.Zero;
        foreach (var other in World.System<Walkers>().All)
        {
            var apart = Place - other.Place;
            var far = apart.Length();
            var room = Radius + other.Radius;
            // Exactly face to face, nobody would ever get past: each keeps a little to one side.
            if (Vector2.Dot(apart, Velocity) < 0 && apart.X * Velocity.Y == apart.Y * Velocity.X) apart += new Vector2(apart.Y, -apart.X) * 0.01f;
            if (other != this && far < room && far > 0) way += apart / far * ((room - far) * Parting);
        }

        return way;
    }

    private sealed class Walkers : WorldSystem
    {
        public List<WalkAgent> All { get; } = [];
    }
}
