/*
 * Shows how the garden reacts to its water: flowers, a gardener, bees and a sliding texture.
 * Flowers are told what to do by headofrays, while Gardener and Bees look up the checker at their
 * start and compare its counts at each update. The sliding texture depends on none of these and
 * waits for one of its two flags.
 */
namespace BriskShuiGuanNew;

/// <summary>Opens when the tree beside it blooms.</summary>
public sealed class FlowerAnimation : Component
{
    [field: NotStored] public Animator? Animator { get; private set; }

    public void Open() => Show(true);

    public void Close() => Show(false);

    protected override void OnStart() => Animator = Get<Animator>();

    /// <summary>
    /// Before OnStart, or on an object without an Animator, the call is dropped and not made up for
    /// later.
    /// </summary>
    private void Show(bool isOpen)
    {
        if (Animator != null) Animator.Set("Open", isOpen);
    }
}

/// <summary>Is happy about each tree that blooms, and sorry for one that withers.</summary>
public sealed class Gardener : Component
{
    private const float Moved = 1.3f;

    private checker? trees;
    private int blooming;
    private float left;

    protected override void OnStart() => trees = World.Find<checker>();

    protected override void OnUpdate()
    {
        if (trees == null) return;
        // Compares with the count of the last update, so a bloom and a withering between two
        // updates cancel out and cause no reaction. The mood returns to idle after 1.3 seconds,
        // unless all trees are in bloom: then the applause goes on.
        var change = trees.connectingtrees - blooming;
        if (change != 0)
        {
            blooming = trees.connectingtrees;
            left = Moved;
            Show(change > 0 ? "applaud" : "sad", change > 0 ? Mood.Grin : Mood.Sad);
        }
        else if (left > 0 && blooming < trees.nooftrees && (left -= Clock.Delta) <= 0) Show("idle", Mood.Usual);
    }

    private void Show(string motion, Mood mood)
    {
        Get<ClipPlayer>()!.Play(motion);
        Object.Feel(mood);
    }
}

/// <summary>When all trees are in bloom, a bee follows the water to each of them.</summary>
public sealed class Bees : Component
{
    private const float Height = 0.9f, Aside = 0.55f, FlightTime = 1.9f, Gap = 0.35f;

    /// <summary>Hidden; one is copied for each tree.</summary>
    public SceneObject bee = null!;

    private checker? trees;
    private bool isOut;

    protected override void OnStart() => trees = World.Find<checker>();

    protected override void OnUpdate()
    {
        // Until the pieces have counted their trees both numbers are 0 and would look like a win,
        // hence the test for 0. The bees start at once, without the short wait of checker.Confirm,
        // and go out a single time.
        if (isOut || trees == null || trees.nooftrees == 0 || trees.connectingtrees < trees.nooftrees) return;
        isOut = true;
        var delay = 0f;
        foreach (var head in World.FindAll<headofrays>())
        {
            if (head.tree == null) continue;
            // The way runs from the source to the tree's own piece, whose place is there even
            // without water, so the last element exists.
            var way = head.WayOfWater().ConvertAll(static place => place + new Vector3(0, Height, 0));
            // Beside the tree, whose face one wants to see.
            way[^1] += new Vector3(Aside, Height, 0);
            // A single point is no path to fly along.
            if (way.Count < 2) continue;
            var one = World.Instantiate(bee, way[0], parent: Transform);
            one.SetActive(true);
            one.Transform.MoveAlong(new(way), FlightTime, facing: true).Delay(delay).Ease(Ease.SineInOut);
            // Staggers the bees: they leave after 0, 0.35, 0.7 seconds and so on.
            delay += Gap;
        }
    }
}

/// <summary>Moves a texture in or out once.</summary>
public sealed class offsettest : Component
{
    private const float Farthest = 0.5f;

    public bool waterin;
    public bool waterout;
    public float offset = -Farthest;

    private Renderer rend = null!;

    protected override void OnStart() => rend = Get<Renderer>()!;

    protected override void OnUpdate()
    {
        // At one unit a second the way from -0.5 to 0.5 takes about a second. The limit is tested
        // before the step, so the last step may go slightly past it; then the flag clears itself.
        // Set one flag at a time, as both together cancel out.
        if (waterin) waterin = Move(offset <= Farthest, Clock.Delta);
        if (waterout) waterout = Move(offset > -Farthest, -Clock.Delta);
    }

    private bool Move(bool isOnItsWay, float by)
    {
        if (!isOnItsWay) return false;
        offset += by;
        rend.OwnMaterial()!.Values.Set("_MainTex_ST", new Vector4(1, 1, 0, offset));
        return true;
    }
}
