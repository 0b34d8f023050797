/*
 * Takes an enemy from sleep through chase to death, and wakes enemies by groups. A group collects
 * its enemies in OnCreate and calls Fight on them when something with a GrassSodier enters its
 * trigger. From then on OnFixedUpdate steers an enemy at the controller's FristSodier and derives
 * State from the resulting speed. Death goes through ChangeState to the group, and from there to
 * the controller, so Controller must be set on both before a fight.
 */
namespace RediziVovi;

/// <summary>One of theirs. He sleeps until somebody comes near his group, and then runs at whoever leads.</summary>
public sealed class GrassEnemy : Component
{
    private const float chaseSpeed = 500;

    public SceneObject bloodPrefab = null!;
    public MeadowFigure figure = null!;

    [NotStored] public GrassGameController Controller = null!;

    private GrassEnemyGroup? group;
    private Body2D rigid = null!;

    public bool IsDie { get; private set; }

    public EnumCharacterState State { get; private set; }

    public bool isFighting { get; private set; }

    public GrassEnemyGroup? BelongGroup
    {
        // The group sets this in its OnCreate; the parent is asked only while nothing has been
        // set.
        get => group == null ? group = Transform.Parent!.Object.Get<GrassEnemyGroup>() : group;
        set => group = value;
    }

    public void Fight()
    {
        isFighting = true;
        Object.Feel(Mood.Grim);
    }

    public void ChangeState(EnumCharacterState state)
    {
        if (IsDie) return;
        if (state != EnumCharacterState.eDie)
        {
            State = state;
            return;
        }

        // Set before the group is told, so that any further ChangeState returns at once. State
        // keeps its last living value; IsDie tells the dead apart.
        IsDie = true;
        BelongGroup!.OnEnemyDie(this);
        Fall.Leave(this, rigid, figure, bloodPrefab, true);
    }

    protected override void OnStart()
    {
        GrassObjectPool.Me.InitPrefabPool(bloodPrefab);
        rigid = Get<Body2D>()!;
    }

    protected override void OnFixedUpdate()
    {
        if (IsDie) return;
        if (isFighting) ChaseEnemy();
        // Judged after the chase has set the velocity: 500 reads as eWalk, and the 0 that Stop
        // leaves as eIdle.
        ChangeState(rigid.Velocity.Length() >= GrassGloabelSetting.CHARACTER_RUN_JUDGE ? EnumCharacterState.eWalk : EnumCharacterState.eIdle);
    }

    private void ChaseEnemy()
    {
        if (Controller.FristSodier is var soldier && soldier == null)
        {
            Stop();
            return;
        }

        // Only the direction counts: a way of (30, 40) becomes a velocity of (300, 400), as fast
        // as from far away.
        var way = (soldier.Transform.Position - Transform.Position) with { Z = 0 };
        if (!GrassRaidHelp.IsBlocked(Transform, way))
        {
            rigid.Kind = BodyKind.Dynamic;
            rigid.Velocity = Vector3.Normalize(way) * chaseSpeed;
            return;
        }

        if (way.Y > 0)
        {
            Stop();
            GrassRaidMain.instance!.Dispatch(EventName.damp);
            return;
        }

        rigid.Kind = BodyKind.Dynamic;
        // Turned only while positive, so the next steps do not turn it back.
        if (rigid.GravityShare > 0) rigid.GravityShare = -rigid.GravityShare;
    }

    private void Stop() => (rigid.Kind, rigid.Velocity) = (BodyKind.Kinematic, default);
}

/// <summary>A band that wakes together when one of ours comes near.</summary>
public sealed class GrassEnemyGroup : Component, ITriggerHooks
{
    /// <summary>Ours know of them from the start.</summary>
    public bool EnemyGroupMain;

    [NotStored] public GrassGameController Controller = null!;

    private readonly List<GrassEnemy> _controlEnemys = [];

    public void StartFight()
    {
        foreach (var enemy in _controlEnemys) enemy.Fight();
    }

    public void OnEnemyDie(GrassEnemy enemy)
    {
        _controlEnemys.Remove(enemy);
        Controller.RecreaceEnemy(enemy);
    }

    protected override void OnCreate()
    {
        Object.CollectBelow(_controlEnemys);
        foreach (var enemy in _controlEnemys) enemy.BelongGroup = this;
    }

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (other.Object.Get<GrassSodier>() == null) return;
        StartFight();
        // Without its collider the group is not woken again by the next soldier, and the sound is
        // not repeated.
        Get<Collider>()!.Enabled = false;
        World.Sounds.Play("wolf", 0.5f);
    }
}
