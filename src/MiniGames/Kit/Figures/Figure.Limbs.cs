namespace Kit;

// On its feet, arms and legs are rubber between the trunk and its ends. Whoever falls has shoulders, elbows, hips and knees.
public sealed partial class Figure
{
    private const float ElbowSize = 0.1f, UpperShare = 0.05f, ShoulderCone = 100, HipCone = 62, LimbTwist = 60;

    /// <summary>Joints that do not swing on for long.</summary>
    private const float Friction = 0.004f;

    /// <summary>Left and right arm, left and right leg: what is between the trunk and elbow or knee.</summary>
    private readonly FigurePart[] uppers = new FigurePart[4];

    private readonly BallJoint[] sockets = new BallJoint[4];
    private readonly HingeJoint[] hinges = new HingeJoint[4];

    private Limb LimbAt(int index) => index < 2 ? arms[index] : legs[index - 2];

    private FigurePart EndAt(int index) => index < 2 ? hands[index] : feet[index - 2];

    private void MakeUpper(int index)
    {
        var limb = LimbAt(index);
        var end = EndAt(index);
        var side = index % 2 * 2 - 1;
        var made = uppers[index] = Make(limb.Place, UpperShare);
        var ball = made.Object.Add<SphereCollider>();
        ball.Radius = ElbowSize * size;
        ball.Offset = limb.Elbow * size;
        made.Shape = ball;
        made.Body.Enabled = false;

        var socket = sockets[index] = made.Object.Add<BallJoint>();
        socket.Other = trunk.Body;
        socket.OtherAnchor = limb.Root * size;
        socket.Axis = limb.Elbow;
        (socket.OtherAxis, socket.Cone) = index < 2 ? (new Vector3(side * 0.8f, -0.35f, 0.45f), ShoulderCone) : (new Vector3(side * 0.2f, -1, 0.3f), HipCone);
        socket.Twist = new(-LimbTwist, LimbTwist);
        var hinge = hinges[index] = end.Object.Add<HingeJoint>();
        hinge.Other = made.Body;
        hinge.OtherAnchor = limb.Elbow * size;
        hinge.Anchor = -limb.Rest * size;
        hinge.Axis = Vector3.UnitX;
        hinge.Enabled = socket.Enabled = false;
    }

    /// <summary>Gives a limb joints, or makes it rubber again.</summary>
    private void Joint(int index, bool isLimp)
    {
        var limb = LimbAt(index);
        var end = EndAt(index);
        var upper = uppers[index];
        if (isLimp) Pose(limb, end, upper, hinges[index]);
        end.Body.Frozen = isLimp ? Axes.None : Axes.Turn;
        upper.Body.Enabled = sockets[index].Enabled = hinges[index].Enabled = isLimp;
    }

    /// <summary>Both parts begin as they are drawn now.</summary>
    private void Pose(Limb limb, FigurePart end, FigurePart upper, HingeJoint hinge)
    {
        var range = limb.Bends;
        var bend = Math.Clamp(limb.Bend, range.Least, range.Most);
        var turn = Quaternion.Normalize(trunk.Transform.Rotation * Quaternion.Inverse(body.Place.Rotation) * limb.Place.Rotation);
        var lower = turn * Rotation.About(Vector3.UnitX, bend);
        var root = trunk.Transform.Position + Vector3.Transform(limb.Root * size, trunk.Transform.Rotation);
        var elbow = root + Vector3.Transform(limb.Elbow * size, turn);
        upper.Transform.SetPose(root, turn);
        end.Transform.SetPose(elbow + Vector3.Transform(limb.Rest * size, lower), lower);
        hinge.Limits = new(range.Least - bend, range.Most - bend);
        upper.Body.Velocity = trunk.Body.VelocityAt(elbow);
        end.Body.Velocity = Maths.Approach(trunk.Body.VelocityAt(elbow), end.Body.Velocity, FastestLed);
    }

    /// <summary>They keep the pose of the blow for a moment, then they hang.</summary>
    private void HoldLimbs(float firmness)
    {
        if (IsSimple) return;
        var spring = Muscle(firmness);
        spring.Damping += Friction * Mass * size * size;
        for (var i = 0; i < 4; i++) sockets[i].Spring = hinges[i].Spring = spring;
    }
}
