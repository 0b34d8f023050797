namespace JellyArena;

/// <summary>Strolls, eats, and hunts; the worse ones also whoever is larger.</summary>
public sealed class EnemyBehaviour : RoleBehaviour
{
    /// <summary>Seconds in which one may look about before anybody hunts.</summary>
    private const float Truce = 4;

    private RivalMind mind = null!;

    public EAIType AIType { get; private set; }

    public void InitAI(EAIType type)
    {
        AIType = type;
        mind = new(this, Match, World.Dice)
        {
            PrefersPlayer = type == EAIType.Hard,
            Wariness = type switch { EAIType.Simple => 0.6f, EAIType.Normal => 0.85f, _ => 1 },
        };
        mind.Learn(StaticPool.Robots.GetByKey((int)type)!);
    }

    public override void StartBattle()
    {
        base.StartBattle();
        mind.Rest(Truce);
    }

    protected override Vector2? Wish()
    {
        if (!CanBattle) return null;
        mind.Think(World.Clock.Delta);
        return mind.State == EAIState.None ? null : mind.Way * (SlowSpeed + (FullSpeed - SlowSpeed) * mind.Haste);
    }
}
