using Kit;
using Quib;

namespace DiviveZeri.JaroPlatformDuel;

/// <summary>Whoever touches it is lost, and the shark comes.</summary>
public sealed class PlatformDuelWater : QuibMono, ITriggerHooks
{
    public PlatformDuelPatrol? shark;

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (other.Object.Get<FigurePart>()?.Figure.Get<PlatformDuelPlayer>() is not { isDead: false } fallen) return;
        var place = other.Transform.Position with { Y = 0.1f };
        Root.Any<QuibVfxMgr>()!.PlayVfxForAWhile("splash", 3, place, scaler: new(2.2f));
        Root.Any<QuibSfxMgr>()!.PlaySfxForAWhile("splash", 3);
        fallen.Dead();
        shark!.MoveToPlayer(place);
    }
}

/// <summary>The shark swims from place to place until somebody falls in.</summary>
public sealed class PlatformDuelPatrol : QuibMono
{
    private const float TurnSpeed = 110, Meal = 3;

    public float speed = 1.6f;
    public Vector3 areaCenter, areaSize = new(5, 0, 4);

    private readonly Random random = new(7);
    private Vector3 goal;
    private float meal;

    public bool isMoveToPlayer { get; private set; }

    /// <summary>One at a time.</summary>
    public void MoveToPlayer(Vector3 point)
    {
        if (isMoveToPlayer) return;
        (isMoveToPlayer, goal, meal) = (true, point with { Y = Transform.Position.Y }, Meal);
    }

    protected override void OnStart() => goal = Transform.Position;

    protected override void OnUpdate()
    {
        var way = goal - Transform.Position;
        if (way.Length() < 0.4f)
        {
            if (isMoveToPlayer && (meal -= Clock.Delta) > 0) return;
            isMoveToPlayer = false;
            goal = (areaCenter + areaSize * new Vector3(random.NextSingle() * 2 - 1, 0, random.NextSingle() * 2 - 1)) with { Y = Transform.Position.Y };
            return;
        }

        Transform.Rotation = Rotation.Step(Transform.Rotation, Rotation.Towards(way), TurnSpeed * (isMoveToPlayer ? 4 : 1) * Clock.Delta);
        var step = speed * (isMoveToPlayer ? 4 : 1) * Clock.Delta;
        Transform.Position += isMoveToPlayer ? Vector3.Normalize(way) * MathF.Min(step, way.Length()) : Transform.Forward * step;
    }
}
