#pragma warning disable CS8981

namespace BriskShuiGuanNew;

/// <summary>Opens when the tree beside it blooms.</summary>
public sealed class FlowerAnimation : Component
{
    [field: NotStored] public Animator? Animator { get; private set; }

    public void Open() => Show(true);

    public void Close() => Show(false);

    protected override void OnStart() => Animator = Get<Animator>();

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
        var change = trees.connectingtrees - blooming;
        if (change != 0)
        {
            (blooming, left) = (trees.connectingtrees, Moved);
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
