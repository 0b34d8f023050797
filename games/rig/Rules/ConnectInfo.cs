using Quib;

namespace DiviveZeri.JaroHostageRig;

/// <summary>Knows what a body is joined to. It is there as soon as the body is joined to something.</summary>
public sealed class ConnectInfo : QuibMono
{
    private readonly List<ConnectInfo> jointConList = [];
    private readonly List<Ele2_JointConnect> joints = [];

    public Body Rb => Get<Body>()!;

    public Ele2_Draggable? Draggable => Get<Ele2_Draggable>();

    public Ele2_Magnet? Magnet => GetBelow<Ele2_Magnet>();

    public Ele2_JointConnect? JointConnect => joints.Count > 0 ? joints[0] : null;

    /// <summary>All that hangs together with it, itself included; nothing if it is free.</summary>
    public List<ConnectInfo> GetConnectedJointUpdate
    {
        get
        {
            var found = new List<ConnectInfo>();
            CollectConnected(found);
            return found;
        }
    }

    public static void AddJoint(Body a, Body b)
    {
        var one = Of(a);
        var other = Of(b);
        one.AddJoint(other);
        other.AddJoint(one);
    }

    public static void RemoveJoint(Body a, Body b)
    {
        var one = Of(a);
        var other = Of(b);
        one.RemoveJoint(other);
        other.RemoveJoint(one);
    }

    public void AddJoint(ConnectInfo other)
    {
        if (!jointConList.Contains(other)) jointConList.Add(other);
    }

    public void RemoveJoint(ConnectInfo other) => jointConList.Remove(other);

    /// <summary>The same as <see cref="GetConnectedJointUpdate"/>, in a list that the caller keeps.</summary>
    public void CollectConnected(List<ConnectInfo> into)
    {
        into.Clear();
        Visit(this, into);
        for (var i = 0; i < into.Count; i++) Visit(into[i], into);

        static void Visit(ConnectInfo from, List<ConnectInfo> into)
        {
            foreach (var other in from.jointConList)
                if (!other.IsDestroyed && !into.Contains(other)) into.Add(other);
        }
    }

    /// <summary>What the strongest of its joints has to hold, for each kilogram of the body that hangs there.</summary>
    public float MaxForce()
    {
        var most = 0f;
        foreach (var joint in joints) most = MathF.Max(most, joint.Load);
        foreach (var other in jointConList)
            foreach (var joint in other.joints)
                if (joint.joint!.Other == Rb) most = MathF.Max(most, joint.Load);
        return most;
    }

    internal static ConnectInfo Of(Body body) => body.Object.GetOrAdd<ConnectInfo>();

    internal void Keep(Ele2_JointConnect joint) => joints.Add(joint);

    internal void Drop(Ele2_JointConnect joint) => joints.Remove(joint);
}

/// <summary>Tells two bodies that a joint holds them together, as long as it does.</summary>
public sealed class Ele2_JointConnect : QuibMono
{
    public Joint? joint;

    private Body? other;

    public ConnectInfo? jointConnectTo { get; private set; }

    /// <summary>Force for each kilogram of its own body.</summary>
    public float Load => joint!.Force.Length() / jointConnectTo!.Rb.Mass;

    /// <summary>For joints that are made in play; those of a level are told by themselves.</summary>
    public void UpdateConnectedRb()
    {
        if (joint == null) joint = Get<Joint>();
        if (jointConnectTo != null || joint is not { Body: { } own, Other: { } held }) return;
        jointConnectTo = ConnectInfo.Of(own);
        other = held;
        jointConnectTo.Keep(this);
        ConnectInfo.AddJoint(held, own);
    }

    protected override void OnStart() => UpdateConnectedRb();

    protected override void OnDestroy()
    {
        if (jointConnectTo == null) return;
        jointConnectTo.Drop(this);
        if (other != null) ConnectInfo.RemoveJoint(other, jointConnectTo.Rb);
    }
}
