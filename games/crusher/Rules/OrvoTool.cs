namespace ZevireVirevav;

/// <summary>Joins an arm from its pieces while a level is being written. The first child of each piece marks where the next one hangs.</summary>
public sealed class OrvoTool : Component
{
    private const Axes Flat = Axes.MoveZ | Axes.TurnX | Axes.TurnY;

    public SceneObject armEnd = null!;

    /// <summary>To be repeated.</summary>
    public SceneObject armMid = null!;

    public SceneObject armStart = null!;
    public SceneObject saw = null!;

    /// <summary>At least 1.</summary>
    public int armCount = 1;

    /// <summary>Its children are to become blocks.</summary>
    public Transform? Breaker;

    public Surface? breakerMtl;

    /// <summary>A bare saw.</summary>
    public SceneObject? cSaw;

    public void AddArm()
    {
        AddConfigurableJoint(armEnd, 10);
        AddConfigurableJoint(armMid, 10);
        AddConfigurableJoint(armStart, 20);
        var last = armEnd;
        for (var i = 0; i < armCount; i++)
        {
            var link = armMid.Copy();
            link.Name = armMid.Name + i;
            SetConnectedBody(last, link);
            last = link;
        }

        SetConnectedBody(last, armStart);
        SetConnectedBody(armStart, saw);
        saw.Transform.SetParent(Object.Root.Transform);
        saw.Get<MoveCtrl>()!.pArmRg = armEnd.Get<Body>()!;
    }

    /// <summary>A hinge that stays in the plane of the building.</summary>
    public static void AddConfigurableJoint(SceneObject go, float AngularDrag)
    {
        if (go.Get<HingeJoint>() != null) return;
        go.Add<HingeJoint>();
        var body = go.Get<Body>()!;
        body.GravityShare = 0;
        body.SpinDrag = AngularDrag;
        body.Frozen = Flat;
    }

    public static void SetConnectedBody(SceneObject parent, SceneObject child)
    {
        child.Get<HingeJoint>()!.Other = parent.Get<Body>();
        child.Transform.SetParent(parent.Transform);
        child.Transform.LocalPosition = new(0, parent.Transform[0].LocalPosition.Y, 0);
    }

    /// <summary>Makes blocks of what hangs below <see cref="Breaker"/>, as a running level does.</summary>
    public void AddRigidbody() => BreakerManager.AddRigidbody(Breaker!, breakerMtl);

    public void CreateSaw() => CreateSaw(cSaw!);

    /// <summary>Everything that a bare saw needs to become the head of an arm.</summary>
    public static void CreateSaw(SceneObject cSaw)
    {
        cSaw.Add<Body3D>();
        cSaw.Add<MoveCtrl>();
        cSaw.Add<HingeJoint>();
        cSaw.Add<BaseRotation>();
        cSaw.Add<CapsuleCollider>();
        cSaw.Add<CapsuleCollider>();
    }
}
