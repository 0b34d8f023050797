namespace BriskShuiGuanNew;

/// <summary>
/// Something with openings: its children, or those of its mouths. Each looks a little way ahead; what is met there must be an opening, too,
/// for water to pass.
/// </summary>
public abstract class Openings : Component
{
    /// <summary>Of the collider on each opening.</summary>
    public const string Tag = "tag15";

    /// <summary>Of a whole tunnel.</summary>
    public const string TunnelTag = "tag20";

    /// <summary>How objects are called that give water. They have that name themselves, and so has what they hang below.</summary>
    public const string SourceName = "main";

    [NotStored] public float distance = 0.2f;

    private Transform[] openings = [];

    /// <summary>What each one meets now.</summary>
    protected RayHit?[] Met { get; private set; } = [];

    protected int Count => openings.Length;

    protected void SetOpenings(params Transform[] all) => (openings, Met) = (all, new RayHit?[all.Length]);

    /// <summary>Tells whether any of them meets anything.</summary>
    protected bool Look()
    {
        var isMet = false;
        for (var i = 0; i < openings.Length; i++)
        {
            Met[i] = World.Physics3D.Ray(openings[i].Position, openings[i].Forward, distance);
            isMet |= Met[i] is not null;
        }

        return isMet;
    }

    protected static bool IsOpening(in RayHit hit) => hit.Object.Tag == Tag;

    protected static waterstart? SourceAt(in RayHit hit) => IsOpening(hit) ? hit.Object.Parent!.Get<waterstart>() : null;

    protected static tunnel? TunnelAt(in RayHit hit) => IsOpening(hit) && hit.Object.Parent!.Parent is var owner && owner != null
        && owner.Tag == TunnelTag ? owner.Get<tunnel>() : null;

    protected static headofrays? HeadAt(in RayHit hit) => IsOpening(hit) ? hit.Object.Parent!.Get<headofrays>() : null;

    /// <summary>Whether something that gave water still has it.</summary>
    protected static bool HasWater(SceneObject upstream) =>
        upstream.Name == SourceName ? upstream.Get<waterstart>()!.waterinthis : upstream.Get<headofrays>()!.waterinthis;
}
