using Quib;

namespace DiviveZeri.JaroNodeRope;

/// <summary>Two joints with a beam between them.</summary>
/// <param name="position">Its middle when it was made.</param>
public readonly record struct JaroNodeRopeNode(JaroNodeRopePoint startPoint, JaroNodeRopePoint endPoint, JaroNodeRopeLine line, Vector3 position);

/// <summary>
/// A beam. It first pushes its joints apart or pulls them together until it has its length, then it holds them with a little spring.
/// </summary>
public sealed class JaroNodeRopeLine : QuibMono
{
    private const float Exact = 0.01f;

    /// <summary>Three beams to one joint cannot all have their length: then one keeps what it got.</summary>
    private const float LongestWork = 1.5f;

    private const float Thickness = 0.2f;

    public JaroNodeRopePoint? m_startPoint;
    public JaroNodeRopePoint? m_endPoint;
    public float sLength = 2;
    public float force = 2000;

    /// <summary>How stiff it holds.</summary>
    public float strength = 4000;

    public float damping = 40;
    public CapsuleCollider2D? capCol2d;

    /// <summary>Its picture, one unit long along x.</summary>
    public Transform? lineShape;

    public Transform? blackShape;

    private SpringJoint? joint;
    private float work;

    /// <summary>It has its length.</summary>
    public bool isFixed { get; private set; }

    /// <summary>It does not move any more.</summary>
    public bool isStatic { get; private set; }

    private Body2D? rigA => m_startPoint!.rig2D;

    private Body2D? rigB => m_endPoint!.rig2D;

    private bool HasBodies => rigA != null && rigB != null;

    public void UpdateNode()
    {
        if (isFixed || isStatic || !HasBodies) return;
        var way = rigB!.Transform.Position - rigA!.Transform.Position;
        // One that was laid exactly on another goes up.
        if (way == default) way = new(0, Exact, 0);
        var length = way.Length();
        var error = length - sLength;
        if (MathF.Abs(error) < Exact || (work += Clock.FixedStep) > LongestWork)
        {
            Lock(length);
            return;
        }

        var push = way / length * (force * MathF.Sqrt(MathF.Min(1, MathF.Abs(error) / length)) * MathF.Sign(error));
        rigA.AddForce(push);
        rigB.AddForce(-push);
    }

    /// <summary>Stays where it is for good.</summary>
    public void OnFixed()
    {
        if (isStatic) return;
        if (!isFixed) Work(-1);
        isStatic = true;
        if (joint != null) joint.DestroyNow();
        lineShape!.Object.SetActive(false);
        blackShape!.Object.SetActive(true);
    }

    protected override void OnCreate()
    {
        Work(1);
        UpdateLine(m_startPoint!.Transform.Position, m_endPoint!.Transform.Position);
    }

    protected override void OnFixedUpdate()
    {
        if (isStatic) return;
        UpdateLine(m_startPoint!.Transform.Position, m_endPoint!.Transform.Position);
        UpdateNode();
    }

    /// <summary>As it is drawn, between two steps.</summary>
    protected override void OnLateUpdate()
    {
        if (!isStatic) UpdateLine(m_startPoint!.Place, m_endPoint!.Place);
    }

    private void Work(int change)
    {
        if (!HasBodies) return;
        m_startPoint!.Work(change);
        m_endPoint!.Work(change);
    }

    private void Lock(float length)
    {
        isFixed = true;
        Work(-1);
        joint = m_startPoint!.Object.Add<SpringJoint>();
        joint.Other = rigB;
        joint.OtherAnchor = Vector3.Zero;
        joint.Shortest = length;
        joint.Longest = length;
        joint.Strength = strength;
        joint.Damping = damping;
    }

    private void UpdateLine(Vector3 start, Vector3 end)
    {
        var way = end - start;
        var length = way.Length();
        Transform.SetPose(start, Quaternion.CreateFromAxisAngle(Vector3.UnitZ, MathF.Atan2(way.Y, way.X)));
        lineShape!.LocalScale = blackShape!.LocalScale = new(length, 1, 1);
        if (MathF.Abs(capCol2d!.Size.X - length) >= Exact)
        {
            capCol2d.Size = new(length, Thickness);
            capCol2d.Offset = new(length / 2, 0, 0);
        }
    }
}
