namespace Engine;

/// <summary>
/// A space of a world in which bodies move and collide: <see cref="World.Physics3D"/> or <see cref="World.Physics2D"/>. Both speak
/// the same words; in 2D all z are left alone. It steps with the clock's fixed step, and it can be asked at any time:
/// what was made, moved or switched a moment ago counts.
/// </summary>
public abstract partial class PhysicsSpace : WorldSystem, IColliderSpace
{
    private const int FewIgnored = 100;

    private readonly List<Rigid> rigids = [];
    private readonly List<Rigid> bodies = [];
    private readonly List<Collider> awaitingBuild = [];
    private readonly List<Rigid> unsettled = [];
    private readonly List<Rigid> shown = [];
    private readonly List<Component> failed = [];
    private readonly HashSet<(Collider, Collider)> ignored = [];

    /// <summary>When there are more pairs, those are taken out of which one side is gone.</summary>
    private int mostIgnored = FewIgnored;

    private bool isSorted = true;
    private bool isSynchronizing;
    private int made;
    private int layerVersion;
    private double lastFrame;
    private double steppedFrame;

    /// <summary>Late in the step, after whatever moves things; and last to touch them before the picture.</summary>
    public override int Order => 1000;

    public Vector3 Gravity
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            foreach (var body in bodies) body.Wake();
        }
    } = new(0, -9.81f, 0);

    /// <summary>
    /// Metres in a unit. The solver wants things between a tenth and ten metres: where a unit is a pixel, set about 0.02 before
    /// anything lives here. Everything said and heard stays in units.
    /// </summary>
    public float LengthFactor
    {
        get;
        set
        {
            if (rigids.Count > 0) throw new InvalidOperationException("The length of a unit is set before there are bodies and colliders.");
            field = value;
        }
    } = 1;

    /// <summary>Ropes swing without a body, too.</summary>
    internal bool HasRopes { get; set; }

    internal int StepNumber { get; private set; }

    /// <summary>How much time lies between the frames whose moves this step sees and the last step sees.</summary>
    internal float FrameTime { get; private set; }

    /// <summary>How much later than those moves the step is.</summary>
    internal float FrameAge { get; private set; }

    private protected List<Rigid> Bodies => bodies;

    private protected List<Rigid> Rigids => rigids;

    internal Rigid Add(Body body)
    {
        body.IsChanged = true;
        return Make(body.Transform, body);
    }

    internal void Remove(Rigid rigid)
    {
        foreach (var collider in rigid.Colliders)
        {
            triggers.Remove(collider);
            collider.Rigid = null;
        }

        foreach (var joint in joints)
            if (joint.Link is { } link && (link.Own == rigid || link.Other == rigid)) Untie(joint);
        rigids.Remove(rigid);
        bodies.Remove(rigid);
        unsettled.Remove(rigid);
        rigid.Dispose();
    }

    /// <summary>Builds a collider anew before the next step or query.</summary>
    internal void Refresh(Collider collider)
    {
        if (collider.IsAwaitingBuild) return;
        collider.IsAwaitingBuild = true;
        awaitingBuild.Add(collider);
    }

    internal void SortByDepth() => isSorted = false;

    internal void Ignore(Collider a, Collider b, bool ignore)
    {
        var pair = a.Id < b.Id ? (a, b) : (b, a);
        if (!(ignore ? ignored.Add(pair) : ignored.Remove(pair))) return;
        a.Refresh();
        if (ignored.Count <= mostIgnored) return;
        ignored.RemoveWhere(static pair => pair.Item1.IsDestroyed || pair.Item2.IsDestroyed);
        mostIgnored = Math.Max(FewIgnored, ignored.Count * 2);
    }

    internal bool Ignores(Collider a, Collider b) => ignored.Count > 0 && ignored.Contains(a.Id < b.Id ? (a, b) : (b, a));

    /// <summary>Takes over what code has changed since the last step or query.</summary>
    internal void Synchronize()
    {
        if (isSynchronizing) return;
        isSynchronizing = true;
        try
        {
            if (layerVersion != World.Layers.Version) RefreshAll();
            for (var i = 0; i < rigids.Count; i++) rigids[i].Follow();
            if (awaitingBuild.Count > 0 || unsettled.Count > 0) Build();
        }
        finally
        {
            isSynchronizing = false;
        }

        DropFailed();
    }

    /// <summary>
    /// Whoever the solver cannot take, as with a size that is no number, is switched off: all others would stand still with him.
    /// </summary>
    private void GiveUp(Component who, Exception error)
    {
        Log.Exception(error, who);
        failed.Add(who);
    }

    private void DropFailed()
    {
        for (var i = failed.Count - 1; i >= 0; i--) failed[i].Enabled = false;
        failed.Clear();
    }

    private protected abstract Rigid Make(Transform place, Body? body, int number);

    /// <summary>Lets the library go on by one step.</summary>
    private protected abstract void Advance(float seconds);

    protected override void OnJoin()
    {
        World.LayerChanged += RefreshLayer;
        World.Pointers.ColliderSpaces.Add(this);
    }

    protected override void OnClose() => World.LayerChanged -= RefreshLayer;

    protected override void OnFixedStep()
    {
        if (rigids.Count == 0 && awaitingBuild.Count == 0 && !HasRopes) return;
        var step = World.Clock.FixedStep;
        Synchronize();
        if (!isSorted) Sort();
        PrepareJoints(step);
        StepNumber++;
        FrameTime = (float)(lastFrame - steppedFrame);
        steppedFrame = lastFrame;
        FrameAge = Math.Clamp((float)(World.Clock.SteppedSeconds - lastFrame), 0, step);
        foreach (var body in bodies)
        {
            try
            {
                body.BeforeStep(step);
            }
            catch (Exception error)
            {
                GiveUp(body.Body!, error);
            }
        }

        DropFailed();
        Advance(step);
        foreach (var body in bodies) body.AfterStep();
        FindTriggerPairs();
        ReadJoints(step);
        TellContacts();
        TellBroken();
    }

    protected override void OnLayout()
    {
        if (World.Drawing.Cameras.Count == 0) return;
        foreach (var body in bodies)
            if (body.IsOnItsWay) shown.Add(body);
        var share = World.Clock.StepShare;
        foreach (var body in shown) body.ShowAt(share);
    }

    protected override void OnEndFrame()
    {
        lastFrame = World.Clock.Seconds;
        for (var i = shown.Count - 1; i >= 0; i--) shown[i].ShowTruth();
        foreach (var body in shown) body.FinishShowing();
        shown.Clear();
    }

    private Rigid Make(Transform place, Body? body)
    {
        var rigid = Make(place, body, ++made);
        rigids.Add(rigid);
        if (body is not null) bodies.Add(rigid);
        if (place.Parent is not null) isSorted = false;
        Unsettle(rigid);
        rigid.Follow();
        return rigid;
    }

    private void Build()
    {
        // Handlers cannot run in here, but a changed scale may add more.
        for (var i = 0; i < awaitingBuild.Count; i++) Build(awaitingBuild[i]);
        awaitingBuild.Clear();
        foreach (var rigid in unsettled)
        {
            rigid.IsUnsettled = false;
            try
            {
                rigid.Settle();
            }
            catch (Exception error)
            {
                GiveUp(rigid.Body is { } body ? body : rigid.Colliders[0], error);
            }
        }

        unsettled.Clear();
    }

    private void Build(Collider collider)
    {
        collider.IsAwaitingBuild = false;
        var old = collider.Rigid;
        if (old is not null)
        {
            old.Remove(collider);
            triggers.Remove(collider);
            Unsettle(old);
        }

        var body = collider.IsLive ? collider.Body : null;
        var isLone = collider.IsLive && body is null;
        var home = body is { Detection: not Detection.Off } ? body.Rigid : isLone ? old is { Body: null } ? old
            : Make(collider.Transform, null) : null;
        if (old is { Body: null } && old != home) Remove(old);
        if (home is null) return;
        collider.Fit = home.Measure(collider);
        collider.BuiltStep = StepNumber + 1;
        home.Add(collider);
        if (collider.IsTrigger) triggers.Add(collider);
        Unsettle(home);
    }

    /// <summary>Its mass may lie elsewhere.</summary>
    internal void Unsettle(Rigid rigid)
    {
        if (rigid.IsUnsettled) return;
        rigid.IsUnsettled = true;
        unsettled.Add(rigid);
    }

    /// <summary>Other layers touch: what rests on each other must learn of it.</summary>
    private void RefreshAll()
    {
        layerVersion = World.Layers.Version;
        foreach (var rigid in rigids)
            foreach (var collider in rigid.Colliders) collider.Refresh();
    }

    private void RefreshLayer(SceneObject place)
    {
        foreach (var part in place.Components)
            if (part is Collider collider && collider.IsLive && collider.Space == this) collider.Refresh();
    }

    /// <summary>Parents come first, so that a result does not move the bodies below it.</summary>
    private void Sort()
    {
        isSorted = true;
        foreach (var body in bodies)
        {
            body.Depth = 0;
            for (var above = body.Place.Parent; above is not null; above = above.Parent) body.Depth++;
        }

        bodies.Sort(static (a, b) => a.Depth != b.Depth ? a.Depth.CompareTo(b.Depth) : a.Number.CompareTo(b.Number));
    }
}

public sealed partial class World
{
    private Space3D? physics3D;
    private Space2D? physics2D;

    public PhysicsSpace Physics3D => physics3D ??= System<Space3D>();

    public PhysicsSpace Physics2D => physics2D ??= System<Space2D>();
}
