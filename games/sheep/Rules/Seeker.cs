namespace DuvevorIzozozOV;

/// <param name="vectorPath">Empty when no goal can be reached.</param>
public sealed record MultiTargetPath(Seeker seeker, bool error, string errorLog, List<Vector3> vectorPath);

/// <summary>A wolf: looks for the shortest way, and goes it, node by node.</summary>
public sealed class Seeker : Component
{
    /// <summary>Seconds in which he looks around.</summary>
    private const float Thinking = 0.7f;

    private const float PauseOnNode = 0.12f;

    public float Speed = 1.7f;
    public bool canMove = true;

    private List<Vector3> way = [];
    private float pause;

    /// <summary>Where he goes, in the plane of the grid; nothing for whoever stands and looks at the player.</summary>
    [field: NotStored]
    public Vector3 Heading { get; set; }

    /// <summary>Null as long as he looks for one.</summary>
    [field: NotStored]
    public bool? HasWay { get; private set; }

    /// <param name="done">Hears in a later frame what he has found.</param>
    public void StartMultiTargetPath(Vector3[] endPoints, Action<MultiTargetPath> done) => CallLater(() =>
    {
        var found = QuiltHill.Instance!.Grid.Find(Transform.Position, endPoints);
        way = found ?? [];
        HasWay = found is not null;
        done(new(this, found is null, found is null ? "no way to any target" : "", way));
    }, Thinking);

    protected override void OnUpdate()
    {
        if (!canMove || way.Count == 0) return;
        if (pause > 0)
        {
            pause -= Clock.Delta;
            return;
        }

        var left = way[0] - Transform.Position with { Z = 0 };
        Heading = left;
        var step = Speed * Clock.Delta;
        if (left.Length() > step)
        {
            Transform.Position += Vector3.Normalize(left) * step;
            return;
        }

        Transform.Position = way[0];
        QuiltHill.Instance!.Tread(way[0]);
        way.RemoveAt(0);
        pause = PauseOnNode;
    }
}
