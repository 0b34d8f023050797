using Brisk;
using BriskCrowdAges.Script.Data;
using BriskCrowdAges.Script.GameCore.Bullet;
using BriskCrowdAges.Script.GameCore.Component;
using BriskCrowdAges.Script.GameCore.Level;
using BriskCrowdAges.Script.Manager.UIManager;
using BriskCrowdAges.Script.UI;
using Leader = BriskCrowdAges.Script.Player.Player;

namespace BriskCrowdAges.Script.GameCore.Actor;

public enum ActorType
{
    PlayerActor,
    EnemyActor,
}

/// <summary>Their numbers stand in the table of avatars.</summary>
public enum EnemyType
{
    /// <summary>Red.</summary>
    HongSeEnemy = 100000,

    /// <summary>In golden armour.</summary>
    JinJiaEnemy = 200000,

    /// <summary>A ninja.</summary>
    RenZheEnemy = 300000,

    /// <summary>With a rifle.</summary>
    BuQiangEnemy = 400000,
    BossEnemy = 500000,
}

/// <summary>Everybody on the track, ours and theirs. Where the two sides meet, one of each falls.</summary>
public sealed class ActorBase : Actor<ActorBase, ActorType>
{
    private const int Tough = 3, MostShadows = 30;
    private const float LiesFor = 3, BloodSeenFrom = 50;

    public AnimationComponent animationComponent = null!;
    public MovementComponent movementComponent = null!;
    public AvatarComponent avatarComponent = null!;

    /// <summary>Turns towards the crowd by itself.</summary>
    public bool bUseMovement = true;

    public bool CanFire;

    /// <summary>How many hits it still takes.</summary>
    public int bloodNum = 1;

    public EnemyType EnemyType = EnemyType.HongSeEnemy;

    /// <summary>Plays the idle clip at first.</summary>
    public bool bUseCustomeIdle;

    /// <summary>Shoots where it stands.</summary>
    public bool bIdleFire;

    [Stored] private AttackState _AttackState;
    private SceneObject? blood;

    public AttackState AttackState => _AttackState;

    [field: NotStored] public AvatarActor? AvatarActor { get; internal set; }

    /// <summary>Its health on the screen, if it takes more than one hit.</summary>
    public SceneObject? Blood => blood;

    private static Leader? Crowd => RunLevel.Instance is var level && level != null ? level.MainPlayer : null;

    public void ChangeAvatar(AvatarStruct inAvatar)
    {
        avatarComponent.ChangeAvatar(inAvatar.ActorAvatar);
        AvatarActor!.AvatarStruct = inAvatar;
        // In a great crowd nobody sees whose shadow it is, but it would cost as much as all else.
        if (Crowd is var crowd && crowd != null && crowd.BeLedActors.Count > MostShadows)
            foreach (var part in avatarComponent.Avatar!.GetAllBelow<MeshRenderer>()) part.CastsShadow = false;
        if (bLive) ChangeState(_AttackState);
    }

    public void ChangeState(AttackState attackState)
    {
        if (!bLive || RunLevel.Instance == null || AvatarActor == null) return;
        _AttackState = attackState;
        animationComponent.PlayAnimation(RunLevel.Instance.AnimationData.GetAnimationClip(AvatarActor.AvatarStruct.AttackType, attackState));
        movementComponent.Follow();
    }

    /// <summary>Copies of it stand about it. Those of a member join the crowd: they count as much as it does.</summary>
    public void Split(int Multiple, List<ActorBase> inActorBases)
    {
        for (var i = 0; i < Multiple; i++) inActorBases.Add((ActorBase)Copy());
    }

    /// <summary>Shows it with arms and a face that move, as long as the camera is near; false for those who have no such look.</summary>
    public bool Unfold(Clip? motion)
    {
        var look = GetBelow<CrowdLook>();
        return motion != null && look != null && look.Unfold(motion) != null;
    }

    /// <summary>The last one stays, and turns to the camera.</summary>
    internal void Mourn()
    {
        if (!Unfold(RunLevel.Instance!.AnimationData.MournClip)) return;
        animationComponent.PlayAnimation(RunLevel.Instance.AnimationData.IdleClip);
        render.LocalTurnTo(new Vector3(0, 160, 0), 0.3f);
    }

    /// <summary>One of many again.</summary>
    public void Fold()
    {
        var look = GetBelow<CrowdLook>();
        if (look != null) look.Fold();
    }

    /// <summary>A hit. The last one ends it.</summary>
    public void TakeHit()
    {
        if (!bLive || --bloodNum > 0) return;
        Dead();
    }

    public override void Fall() => Dead();

    public void Dead()
    {
        if (!bLive) return;
        IsAlive = false;
        IsLed = true;
        IsTangible = false;
        bloodNum = 0;
        Transform.KillTweens();
        AvatarActor!.ChangeColor();
        animationComponent.PlayAnimation(RunLevel.Instance!.AnimationData.DeadClip);
        Object.Destroy(LiesFor);
        if (ActorType != ActorType.PlayerActor) return;
        // The others run on.
        Transform.SetParent(null);
        Crowd!.RemoveActor(this);
    }

    protected override void OnCopied(Fighter copy)
    {
        var actor = (ActorBase)copy;
        if (ActorType == ActorType.PlayerActor) Crowd!.AddActorToFormation(actor);
        else actor.ChangeAvatar(AvatarActor!.AvatarStruct);
    }

    protected override void OnCreate()
    {
        animationComponent = Part(animationComponent);
        movementComponent = Part(movementComponent);
        avatarComponent = Part(avatarComponent);
        Side = (int)ActorType;
        if (ActorType != ActorType.EnemyActor) return;
        ChangeAvatar(RunLevel.Instance!.AvatarData.GetAvatar((int)EnemyType));
        if (EnemyType is not (EnemyType.JinJiaEnemy or EnemyType.BossEnemy)) return;
        blood = UIManager.Instance.GetUI(UIType.UIBlood)!.Get<UIBlood>()!.AddBlood();
        bloodNum = Tough;
    }

    protected override void OnLateUpdate()
    {
        if (blood == null) return;
        var crowd = Crowd;
        var isNear = bLive && crowd != null && Vector3.Distance(crowd.Transform.Position, Transform.Position) < BloodSeenFrom;
        blood.SetActive(isNear);
        if (!isNear) return;
        UIBlood.Place(blood, RunLevel.Instance!.mainCamera.WorldToScreen(Transform.Position + Vector3.UnitY * (EnemyType == EnemyType.BossEnemy ? 3.9f : 2.3f))
            .AsVector2(), bloodNum / (float)Tough);
    }

    protected override void OnDestroy()
    {
        if (blood != null) blood.Destroy();
        base.OnDestroy();
    }
}

/// <summary>What one sees of somebody, on the root of the model. Its clips say when it shoots.</summary>
public sealed class AvatarActor : Engine.Component
{
    private const float BulletLife = 2, HandsEmpty = 0.5f;

    /// <summary>The fallen lie in the dusk.</summary>
    private static readonly Color Pale = Color.Rgb(0xB9AFD0);

    /// <summary>Out of sight for a moment after each shot.</summary>
    public SceneObject? Weapon;

    [field: NotStored] public ActorBase Owner { get; internal set; } = null!;
    [field: NotStored] public AvatarStruct AvatarStruct { get; set; }
    [field: NotStored] public Animator Animator { get; private set; } = null!;

    public void ChangeColor()
    {
        foreach (var part in Object.GetAllBelow<Renderer>())
        {
            part.Values.Set("_IsTrue", 1);
            part.Values.Set("_Color", Pale);
        }
    }

    public void FireBullet()
    {
        var template = AvatarStruct.Bullet;
        if (template == null || !Owner.CanFire || !Owner.bLive) return;
        if (Weapon != null)
        {
            Weapon.SetActive(false);
            CallLater(() => Weapon.SetActive(true), HandsEmpty);
        }

        // Who walks up and down looks aside.
        if (Owner.AttackState == AttackState.Attack || !Owner.bUseMovement) Aim();
        var bullet = World.Instantiate(template, Transform.Position + Transform.Up + Transform.Forward, Transform.Rotation, RunLevel.Instance!.LevelRoot);
        bullet.Get<BulletBase>()!.Owner = Owner;
        bullet.Destroy(BulletLife);
    }

    protected override void OnCreate() => Animator = Get<Animator>()!;

    /// <summary>Who stands and shoots straight on could miss for ever.</summary>
    private void Aim()
    {
        var foe = World.System<Crowds>().Nearest(Transform.Position, Owner.Side);
        if (foe == null) return;
        var way = foe.Transform.Position - Transform.Position;
        Transform.Rotation = Rotation.Towards(way with { Y = 0 });
    }

    protected override void OnStart()
    {
        var clips = RunLevel.Instance!.AnimationData;
        if (Owner.bUseCustomeIdle) Owner.animationComponent.PlayAnimation(clips.IdleClip);
        if (!Owner.bIdleFire) return;
        Owner.animationComponent.PlayAnimation(clips.IdleFire);
        Owner.CanFire = true;
    }
}
