namespace Engine;

/// <summary>Lets the bodies turn about one axis, like a door or a wheel.</summary>
public sealed class HingeJoint : Joint
{
    /// <summary>On its object. In 2D it is always z.</summary>
    [field: Stored]
    public Vector3 Axis { get; set => Change(ref field, value); } = Vector3.UnitZ;

    public Limits? Limits;
    public Motor? Motor;
    public Spring? Spring;

    /// <summary>How far it has turned since the bodies were tied, from above -180 to 180.</summary>
    public float Angle => Link?.Way ?? 0;
}

/// <summary>Lets the bodies slide along one axis without turning, like a drawer.</summary>
public sealed class SliderJoint : Joint
{
    /// <summary>On its object.</summary>
    [field: Stored]
    public Vector3 Axis { get; set => Change(ref field, value); } = Vector3.UnitX;

    public Limits? Limits;
    public Motor? Motor;
    public Spring? Spring;

    /// <summary>How far it has slid since the bodies were tied.</summary>
    public float Distance => Link?.Way ?? 0;
}

/// <summary>Holds the bodies together at a point, like a shoulder or the links of a chain.</summary>
public sealed class BallJoint : Joint
{
    /// <summary>The axis of cone and twist, on its object.</summary>
    [field: Stored]
    public Vector3 Axis { get; set => Change(ref field, value); } = Vector3.UnitX;

    /// <summary>How far the axis may lean from where it was, in degrees; 0 leaves it free.</summary>
    [field: Stored]
    public float Cone { get; set => Change(ref field, value); }

    /// <summary>How far the body may turn about the axis.</summary>
    [field: Stored]
    public Limits? Twist { get; set => Change(ref field, value); }

    /// <summary>Turns the body towards <see cref="Target"/>; the target within the spring does not count.</summary>
    public Spring? Spring;

    /// <summary>The turn that the spring wants, from how the bodies stood when they were tied.</summary>
    public Quaternion Target = Quaternion.Identity;
}

/// <summary>Makes the bodies one, until it breaks or is switched off. For many pieces that belong together put their colliders below one body instead.</summary>
public sealed class FixedJoint : Joint;

/// <summary>Pulls the anchors together when they are too far apart and pushes when they are too close.</summary>
public sealed class SpringJoint : Joint
{
    /// <summary>Between these lengths it does nothing.</summary>
    public float Shortest;

    /// <inheritdoc cref="Shortest"/>
    public float Longest;

    /// <summary>Force for each unit that it is too long or too short.</summary>
    public float Strength = 50;

    public float Damping = 2;
}

/// <summary>Keeps the anchors at a distance, like a rod, or no further apart, like a rope.</summary>
public sealed class DistanceJoint : Joint
{
    /// <summary>Null takes the distance at which they are tied.</summary>
    [field: Stored]
    public float? Length { get; set => Change(ref field, value); }

    [field: Stored]
    public bool IsRope { get; set => Change(ref field, value); }
}
