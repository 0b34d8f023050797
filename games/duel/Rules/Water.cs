/*
 * Makes the water deadly and buoyant, and drives the shark. One trigger reports what enters, for
 * the splash and the death of a duellist; the other reports what stays inside, for the lift and
 * drag. The first limb to touch calls Dead on its duellist and sends the shark to that spot. The
 * shark then stays there for its meal before it patrols again, while the player's own timer sets
 * isSinking, which turns the lift into a downward pull.
 */
using Quib;

namespace DiviveZeri.JaroPlatformDuel;

/// <summary>Things splash into it and float. A duellist who touches it is lost, and the shark comes.</summary>
public sealed class PlatformDuelWater : QuibMono
{
    /// <summary>How deep things lie in it, and how it slows them down.</summary>
    private const float Depth = 0.12f, Thickness = 4, Sinking = -7;

    public QuibFunc_OnTriggerEnter? trigger;
    public QuibFunc_OnTriggerStay? inside;
    public PlatformDuelPatrol? shark;

    protected override void OnStart()
    {
        trigger!.onTriggerEnter += OnEnter;
        inside!.onTriggerStay += Carry;
    }

    private void OnEnter(Collider other)
    {
        // Columns have always stood in it.
        if (other.Body == null && other.Object.Get<PlatformDuelBullet>() == null) return;
        var place = other.Bounds.Center with { Y = 0.1f };
        var size = MathF.Max(other.Bounds.Size.X, other.Bounds.Size.Z);
        if (other.Object.Get<FigurePart>() is { } part && part.Figure.Get<PlatformDuelPlayer>() is { } fallen)
        {
            // Must be read before Dead sets it: a body has many limbs, and only the first gets the
            // sound and the full splash.
            if (!fallen.isDead)
            {
                Root.Any<QuibSfxMgr>()!.PlaySfxForAWhile("water_fall", 3);
                size = 2.4f;
            }

            fallen.Dead();
            shark!.MoveToPlayer(place);
        }

        Root.Any<QuibVfxMgr>()!.PlayVfxForAWhile("EF_pinghengduijue_02_shuihua", 3, place, scaler: new(Math.Clamp(size, 0.4f, 2.4f)));
    }

    private void Carry(Collider other)
    {
        if (other.Body is not { Kind: BodyKind.Dynamic } body) return;
        var isEaten = other.Object.Get<FigurePart>() is { } part && part.Figure.Get<PlatformDuelPlayer>() is { isSinking: true };
        // The surface is at height 0. A centre at -0.06 gets half its weight as lift, at -0.12 all
        // of it, so it floats there; from -0.192 down the factor stays at 1.6.
        var lift = isEaten ? Sinking : -World.Physics3D.Gravity.Y * Math.Clamp(-body.Center.Y / Depth, 0, 1.6f);
        body.AddForce(new Vector3(0, lift, 0) - body.Velocity * Thickness, Push.Acceleration);
    }
}

/// <summary>The shark swims from place to place until somebody falls in.</summary>
public sealed class PlatformDuelPatrol : QuibMono
{
    private const float TurnSpeed = 110, Haste = 4, Near = 0.4f, Meal = 3;

    public float speed = 1;

    /// <summary>It stays within a square round the centre; this is half a side.</summary>
    public float areaRadius = 10;

    public Transform? areaCenter;

    private Vector3 goal;
    private float meal;

    public bool isPatrol { get; private set; }

    public bool isMoveToPlayer { get; private set; }

    public void AreaPatrol()
    {
        isPatrol = true;
        isMoveToPlayer = false;
        goal = areaCenter!.Position + new Vector3(World.Dice.Range(-areaRadius, areaRadius), 0, World.Dice.Range(-areaRadius, areaRadius));
        // Keeps the way level, so that a difference in height cannot hold the distance above Near.
        goal.Y = Transform.Position.Y;
    }

    /// <summary>One at a time.</summary>
    public void MoveToPlayer(Vector3 point)
    {
        // Stays true through the meal as well, so whoever falls in meanwhile does not draw the
        // shark away.
        if (isMoveToPlayer) return;
        isPatrol = false;
        isMoveToPlayer = true;
        goal = point with { Y = Transform.Position.Y };
        meal = Meal;
    }

    protected override void OnStart() => AreaPatrol();

    protected override void OnUpdate()
    {
        var way = goal - Transform.Position;
        if (way.Length() < Near)
        {
            if (isPatrol) AreaPatrol();
            else Eat();
            return;
        }

        var haste = isMoveToPlayer ? Haste : 1;
        Transform.Rotation = Rotation.Step(Transform.Rotation, Rotation.Towards(way), TurnSpeed * haste * Clock.Delta);
        var step = speed * haste * Clock.Delta;
        // On patrol it swims where it points, and so in curves; towards a victim it goes straight,
        // and the shorter step keeps it from overshooting.
        Transform.Position += isMoveToPlayer ? Vector3.Normalize(way) * MathF.Min(step, way.Length()) : Transform.Forward * step;
    }

    private void Eat()
    {
        // Equal only until the first subtraction below, which keeps the bite from repeating
        // through the meal.
        if (meal == Meal)
        {
            Root.Any<QuibVfxMgr>()!.PlayVfxForAWhile("EF_pinghengduijue_04_xueji", 3, Transform.Position with { Y = 0.1f });
            Root.Any<QuibSfxMgr>()!.PlaySfxForAWhile("bite", 2);
        }

        if ((meal -= Clock.Delta) < 0) AreaPatrol();
    }
}
