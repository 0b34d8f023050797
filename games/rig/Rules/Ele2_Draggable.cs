using Quib;

namespace DiviveZeri.JaroHostageRig;

/// <summary>A piece that follows the finger, and everything with it that hangs on it.</summary>
public sealed class Ele2_Draggable : QuibMono
{
    private const float Haste = 14, Fastest = 16;

    /// <summary>How far its picture gives way while something holds it, and how fast.</summary>
    private const float Lean = 0.22f, LeanHaste = 18;

    /// <summary>How it shakes before its hinge gives way.</summary>
    private const float Tremble = 0.2f;

    private const float Pull = 470, HardPull = 1570;

    public bool isDraggable = true;

    /// <summary>What holds it lets go when the finger pulls too hard.</summary>
    public bool autoSplit = true;

    /// <summary>That much, for each kilogram, with what its hinge carries anyway.</summary>
    public float autoSplitForce2 = 400;

    /// <summary>How hard the finger pulls, for each kilogram and each unit that it is away.</summary>
    public float dragingForce1 = Pull;

    /// <summary>Where one takes hold of it.</summary>
    public Vector3 grip;

    /// <summary>Its picture.</summary>
    public Transform? renderParent;

    public Action? onSetAsDragging, onSetAsNotDragging;

    private readonly List<ConnectInfo> group = [];
    private float preUseG;
    private bool isFloating;
    private Vector3 stretch;

    public bool isDragging { get; private set; }

    public Vector3 Grip => Transform.ToWorld(grip);

    /// <summary>The pieces that move with it, itself included; none while it hangs on nothing.</summary>
    public List<Ele2_Draggable> OtherDraggingsUpdate
    {
        get
        {
            UpdateGroup();
            return [.. group.Where(static other => other.Draggable is { isDraggable: true }).Select(static other => other.Draggable!)];
        }
    }

    private Body Body => Get<Body>()!;

    /// <summary>For levels in which the finger gets stronger with the fall of a spy.</summary>
    public void OnKillSpyChangeDragForce() => dragingForce1 = HardPull;

    public void SetAsDragging()
    {
        if (isDragging) return;
        isDragging = true;
        foreach (var other in OtherDraggingsUpdate) other.SetAsDragging();
        onSetAsDragging.Tell();
    }

    public void SetAsNotDragging()
    {
        if (!isDragging) return;
        isDragging = false;
        stretch = default;
        Float(false);
        Body.Velocity *= 0.2f;
        foreach (var other in OtherDraggingsUpdate) other.SetAsNotDragging();
        onSetAsNotDragging.Tell();
    }

    /// <summary>One step towards a place. What is held gives way a little, until <see cref="Mag"/> tears it off.</summary>
    public void MoveTo(Vector3 target)
    {
        var way = (target - Grip) with { Z = 0 };
        stretch = IsHeld() ? way : default;
        if (stretch == default) Glide(way, Haste);
    }

    /// <summary>One step of a magnet's pull.</summary>
    public void MoveTo2(Vector3 target, float force)
    {
        UpdateGroup();
        Glide((target - Transform.Position) with { Z = 0 }, force / 14);
    }

    /// <summary>Puts it elsewhere, with all that hangs on it.</summary>
    public void Shift(Vector3 way)
    {
        UpdateGroup();
        Transform.Position += way;
        foreach (var other in group)
            if (other.Object != Object) other.Transform.Position += way;
    }

    /// <summary>Tears off whatever has to hold too much, here and on all pieces that hang together with this one.</summary>
    public void Mag(HashSet<Ele2_Draggable> visited)
    {
        if (!autoSplit || !visited.Add(this) || Get<ConnectInfo>() is not { } record) return;
        var load = record.MaxForce() + stretch.Length() * dragingForce1;
        if (load > autoSplitForce2)
            foreach (var magnet in Object.GetAllBelow<Ele2_Magnet>())
            {
                if (magnet.isMagnetStatic || magnet.otherMagAbsorbed == null) continue;
                Log.Info($"auto split : {load} : {autoSplitForce2}");
                magnet.Split(magnet.otherMagAbsorbed);
            }

        UpdateGroup();
        foreach (var other in group)
            if (other.Draggable != null) other.Draggable.Mag(visited);
    }

    protected override void OnLateUpdate()
    {
        if (renderParent == null) return;
        var isStraining = Get<Ele2_Magnet>() is { Strain: > Ele2_Magnet.Heard };
        if (stretch == default && !isStraining && renderParent.LocalPosition == default) return;
        var lean = stretch == default ? default : Transform.VectorToLocal(stretch * Lean);
        if (isStraining) lean += new Vector3(World.Dice.InCircle() * Tremble, 0);
        renderParent.LocalPosition = Vector3.Lerp(renderParent.LocalPosition, lean, Clock.Share(LeanHaste));
        if (lean == default && renderParent.LocalPosition.Length() < 0.002f) renderParent.LocalPosition = default;
    }

    private void UpdateGroup()
    {
        group.Clear();
        if (Get<ConnectInfo>() is { } record) record.CollectConnected(group);
    }

    /// <summary>It hangs on something that nobody can carry.</summary>
    private bool IsHeld()
    {
        UpdateGroup();
        foreach (var other in group)
            if (other.Draggable is not { isDraggable: true }) return true;
        return false;
    }

    private void Glide(Vector3 way, float haste)
    {
        var speed = way * haste;
        if (speed.Length() > Fastest) speed = Vector3.Normalize(speed) * Fastest;
        Go(speed);
        foreach (var other in group)
            if (other.Draggable != null) other.Draggable.Go(speed);
    }

    private void Go(Vector3 speed)
    {
        if (isDragging) Float(true);
        Body.Velocity = speed;
    }

    private void Float(bool on)
    {
        if (isFloating == on) return;
        isFloating = on;
        if (on)
        {
            preUseG = Body.GravityShare;
            Body.GravityShare = 0;
        }
        else Body.GravityShare = preUseG;
    }
}
