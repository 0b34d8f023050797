namespace LimbFight;

/// <summary>Where a body can be drawn to another place. Levels keep the numbers.</summary>
public enum Effector
{
    Body,
    LeftShoulder,
    RightShoulder,
    LeftThigh,
    RightThigh,
    LeftHand,
    RightHand,
    LeftFoot,
    RightFoot,
}

/// <summary>
/// Bends and stretches arms and legs of rubber so that hands and feet are where the film wants them, and where somebody draws them to.
/// </summary>
[Order(-50)]
public sealed class RubberBody : Component
{
    private const int FirstLimb = (int)Effector.LeftHand, Limbs = 4;
    private const float Half = 0.42f, ArmStretch = 2.7f, LegStretch = 2.9f, Fastest = 13, OnGround = 0.3f;

    /// <summary>Where the film wants left and right hand, left and right foot.</summary>
    public List<Transform> Goals = [];

    private readonly Vector3[] offsets = new Vector3[FirstLimb + Limbs], drawn = new Vector3[FirstLimb + Limbs];
    private readonly Transform[] bones = new Transform[FirstLimb + Limbs];
    private readonly (Transform Upper, Transform Lower, Transform End)[] limbs = new (Transform, Transform, Transform)[Limbs];
    private Transform figure = null!;
    private Vector3 rest;

    /// <summary>The last moment to draw at something, and the first one to see where it really is.</summary>
    public event Action? BeforeSolve, AfterSolve;

    public Transform BoneOf(Effector effector) => bones[(int)effector];

    /// <summary>Where the film has it, whoever draws at it.</summary>
    public Vector3 PlaceOf(Effector effector) =>
        (int)effector - FirstLimb is >= 0 and var limb && limb < Goals.Count ? Goals[limb].Position : BoneOf(effector).Position - drawn[(int)effector];

    /// <summary>For the next solve only.</summary>
    public void Draw(Effector effector, Vector3 offset) => offsets[(int)effector] += offset;

    protected override void OnCreate()
    {
        figure = Part("figure");
        rest = figure.LocalPosition;
        for (var i = 0; i < Limbs; i++)
        {
            var side = i % 2 == 0 ? "left" : "right";
            limbs[i] = i < 2 ? (Part($"{side} arm"), Part($"{side} forearm"), Part($"{side} hand"))
                : (Part($"{side} leg"), Part($"{side} shin"), Part($"{side} foot"));
            bones[i + 1] = limbs[i].Upper;
            bones[FirstLimb + i] = limbs[i].End;
        }

        bones[0] = Part("body");
    }

    protected override void OnLateUpdate()
    {
        BeforeSolve.Tell();
        for (var i = 0; i < offsets.Length; i++)
        {
            // A finger is quicker than a fist: that one must not jump over what is in its way.
            drawn[i] = Maths.Approach(drawn[i], offsets[i], Fastest * Clock.Delta);
            offsets[i] = default;
        }

        // Nobody leans into a blow by stretching a limb.
        figure.LocalPosition = rest + Transform.DirectionToLocal(drawn[0]);
        for (var i = 0; i < Limbs && i < Goals.Count; i++) Reach(i, Goals[i].Position + drawn[FirstLimb + i]);
        AfterSolve.Tell();
    }

    /// <summary>Upper and lower half reach a place; elbows point out and down, knees ahead.</summary>
    private void Reach(int index, Vector3 target)
    {
        var (upper, lower, end) = limbs[index];
        var isArm = index < 2;
        var side = index % 2 * 2 - 1;
        var half = Half * upper.Parent!.WorldScale.X;
        var way = Maths.Approach(default, target - upper.Position, 2 * half * (isArm ? ArmStretch : LegStretch));
        var stretch = MathF.Max(1, way.Length() / (2 * half) * 1.003f);
        var joint = Transform.DirectionToWorld(isArm ? new(side * 0.9f, -0.7f, -0.3f) : new(side * 0.35f, 0, 1));
        joint = Vector3.Normalize(joint - way * Vector3.Dot(joint, way) / MathF.Max(way.LengthSquared(), 0.0001f));
        var height = MathF.Sqrt(MathF.Max(0, half * half * stretch * stretch - way.LengthSquared() / 4));
        upper.LocalScale = Vector3.One;
        Hang(upper, way / 2 + joint * height);
        upper.LocalScale = new(1, stretch, 1);
        Hang(lower, upper.Position + way - lower.Position);
        // Only the limb gets longer, not what is at its end.
        end.LocalScale = new(1, 1 / stretch, 1);
        if (!isArm && stretch < 1.02f)
            end.Rotation = Quaternion.Slerp(Transform.Rotation, lower.Rotation, Math.Clamp((end.Position.Y - OnGround) / OnGround, 0, 1));
        else end.LocalRotation = Quaternion.Identity;
    }

    /// <summary>Turns what hangs down to where it shall point.</summary>
    private static void Hang(Transform part, Vector3 way) => part.Rotation = Rotation.Between(-Vector3.UnitY, way);

    private Transform Part(string name) => Transform.FindDeep(name) ?? throw new ArgumentException($"{Name} has no '{name}'.");
}
