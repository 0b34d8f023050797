/*
 * Drives one man of the player's army. Each frame he is steered towards the first enemy, each
 * physics step his speed is capped and his place checked against the grass, and contacts and
 * triggers decide whether he is multiplied, pushed aside or killed. His death goes through Die,
 * which flags him, lets ChangeState hand his body to Fall, and then tells the controller. Fall
 * destroys the object only after its tweens, so a dead man stays in the scene for a moment, and
 * the hooks ignore him by isDie. Until Controller is set he does not move.
 */
namespace RediziVovi;

public enum emDieType
{
    None,

    /// <summary>He has taken somebody with him.</summary>
    eFight,

    /// <summary>By a gate or thorns.</summary>
    eBlock,
}

public enum EnumCharacterState
{
    eIdle,
    eWalk,
    eAttack,
    eDie,
}

/// <summary>One of ours: falls up through what is mown, and takes one of theirs with him.</summary>
public sealed class GrassSodier : Component, IContactHooks, ITriggerHooks
{
    public const float Fastest = 500;

    /// <summary>
    /// The smaller of chaseSpeed and Fastest counts in ChaseEnemy, so he runs at 500. Weight is a
    /// share of gravity, not a mass.
    /// </summary>
    private const float chaseSpeed = 1000, Weight = 100, StickForce = 500000, WeakStickForce = 50000, StickRange = 100;

    /// <summary>What he leaves behind.</summary>
    public SceneObject bloodPrefab = null!;

    public MeadowFigure figure = null!;

    /// <summary>Gates and sleepers that he has passed.</summary>
    [NotStored] public List<SceneObject> triggered = [];

    [NotStored] public GrassGameController Controller = null!;

    private Body2D rigid = null!;
    /// <summary>
    /// The last place where the controller found him clear of grass. Default means that there was
    /// none yet, and then OnFixedUpdate leaves him where he is.
    /// </summary>
    private Vector3 free;

    public bool isDie { get; private set; }

    public emDieType dieType { get; private set; }

    public EnumCharacterState State { get; private set; }

    public void CopySodier(SceneObject? trigger, int num, Vector3 position) => Controller.CloneSodier(trigger, num, position);

    /// <summary>
    /// For a living man this only stores the state. Once isDie is set, a call starts the farewell
    /// whatever state is passed, so it may come only once after that: Die makes that call, and
    /// OnUpdate stops before it reaches its own.
    /// </summary>
    public void ChangeState(EnumCharacterState state)
    {
        if (isDie)
        {
            if (dieType == emDieType.eFight) DTAAudioManager.GetSingleton().PlayDTAFight();
            Fall.Leave(this, rigid, figure, bloodPrefab, dieType == emDieType.eFight);
        }
        else State = state;
    }

    /// <summary>
    /// Flag and type are set before ChangeState, which reads both. The first death wins: who meets
    /// an enemy and a gate in the same step is reported to the controller once, with the type that
    /// came first.
    /// </summary>
    public void Die(emDieType type)
    {
        if (isDie) return;
        isDie = true;
        dieType = type;
        ChangeState(EnumCharacterState.eDie);
        Controller.RecreaceSodier(this);
        if (type != emDieType.eFight) DTAAudioManager.GetSingleton().PlayDTADie();
    }

    protected override void OnCreate()
    {
        // Fall asks the pool by the prefab's name, so the pool has to know it before anybody dies.
        GrassObjectPool.Me.InitPrefabPool(bloodPrefab);
        rigid = Get<Body2D>()!;
        rigid.Kind = BodyKind.Dynamic;
    }

    protected override void OnUpdate()
    {
        if (isDie || Controller == null) return;
        ChaseEnemy();
        ChangeState(rigid.Velocity.Length() >= GrassGloabelSetting.CHARACTER_RUN_JUDGE ? EnumCharacterState.eWalk : EnumCharacterState.eIdle);
    }

    protected override void OnFixedUpdate()
    {
        if (isDie || Controller == null) return;
        // Caps the length at 500 and keeps the direction: (0, 800) becomes (0, 500), while (300,
        // 0) stays as it is.
        rigid.Velocity = Maths.Approach(default, rigid.Velocity, Fastest);
        // In a crowd somebody may be pressed through the grass. He goes back to where he could stand.
        if (Controller.IsFree(Transform.Position)) free = Transform.Position;
        else if (free != default) Transform.Position = free;
    }

    void IContactHooks.OnContactEnter(Contact contact)
    {
        if (isDie || GrassRaidHelp.GetDTAEntityType(contact.OtherObject) != DTAEntityType.EnemyDogface) return;
        // An enemy whose IsDie is set is passed over, so he costs no second man.
        if (contact.OtherObject.Get<GrassEnemy>() is not { IsDie: false } enemy) return;
        World.Effects.Play("dust", (Transform.Position + enemy.Transform.Position) / 2 + new Vector3(0, 40, -200), 70);
        enemy.ChangeState(EnumCharacterState.eDie);
        Die(emDieType.eFight);
    }

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (isDie || Controller == null || triggered.Contains(other.Object)) return;
        // Noted before its kind is looked at: an object acts on a man once, even if he leaves it
        // and comes back.
        triggered.Add(other.Object);
        switch (GrassRaidHelp.GetDTAEntityType(other.Object))
        {
            case DTAEntityType.ChangeNumMUL:
                TirggerChangeNumMUL(other.Object);
                break;
            case DTAEntityType.ChangeNumSUB:
                TirggerChangeNumSUB(other.Object);
                break;
            case DTAEntityType.BlockNumSUB:
                TirggerBlockNumSUB();
                break;
            case DTAEntityType.NeutralSodier:
                TirggerNeutralSodier(other.Object);
                break;
            case DTAEntityType.RotateStick:
                TriggerRotateStick(other.Object);
                break;
        }
    }

    /// <summary>To the first of theirs. Whoever stands higher draws him up.</summary>
    private void ChaseEnemy()
    {
        // Compared with == because that also holds for a destroyed object, which a plain null
        // pattern would let through.
        if (Controller.FristEnemy is var enemy && enemy == null)
        {
            // Gravity pulls upwards in this world. Kinematic, he stays where he is instead of
            // drifting on.
            rigid.Kind = BodyKind.Kinematic;
            rigid.Velocity = default;
            return;
        }

        var way = (enemy.Transform.Position - Transform.Position) with { Z = 0 };
        // An enemy below is approached against the pull, so gravity is switched off and he runs
        // straight at him. For one at his height or above, gravity does the work, and he turns
        // towards him only if that enemy is fighting and nothing blocks the way.
        if (way.Y < 0) rigid.GravityShare = 0;
        else
        {
            rigid.Kind = BodyKind.Dynamic;
            rigid.GravityShare = Weight;
            if (!enemy.isFighting || GrassRaidHelp.IsBlocked(Transform, way)) return;
        }

        rigid.Velocity = Vector3.Normalize(way) * MathF.Min(chaseSpeed, Fastest);
    }

    private void TirggerChangeNumMUL(SceneObject other)
    {
        if (other.Get<GrassRaidChangeNum>() is not { } gate) return;
        // He is one of the num himself: a gate of 3 adds two clones to him.
        CopySodier(other, gate.num - 1, Transform.Position);
        DTAAudioManager.GetSingleton().PlayDTAAdd();
        gate.DoTrigger();
    }

    private void TirggerChangeNumSUB(SceneObject other)
    {
        // A toll whose num has come down to zero lets him pass alive.
        if (other.Get<GrassRaidChangeNum>() is not { num: > 0 } gate) return;
        Die(emDieType.eBlock);
        gate.DoTrigger();
    }

    private void TirggerBlockNumSUB()
    {
        Controller.Pricked++;
        Die(emDieType.eBlock);
    }

    private void TirggerNeutralSodier(SceneObject other)
    {
        // Who slept in high grass could not get out of it.
        CopySodier(other, 1, Controller.IsFree(other.Transform.Position) ? other.Transform.Position : Transform.Position);
        DTAAudioManager.GetSingleton().PlayDTAAdd();
        World.Effects.Play("stars", other.Transform.Position + new Vector3(0, 60, -200), 60);
        // Whoever comes in the same moment finds nobody any more.
        other.DestroyNow();
    }

    /// <summary>To the outer side, but never faster than anybody runs.</summary>
    private void TriggerRotateStick(SceneObject other)
    {
        var x = Transform.Position.X;
        // Within 100 of the middle the push is ten times as strong as further out.
        var strength = MathF.Abs(x) < StickRange ? StickForce : WeakStickForce;
        // Below the stick he is pushed outwards, above it towards the middle. At x = 30 and below,
        // side is 1 * 1, to the right; above, it is -1, to the left. An x of exactly 0 counts as
        // left.
        var side = (Transform.Position.Y > other.Transform.Position.Y ? -1 : 1) * (x > 0 ? 1 : -1);
        // A force that lasts one step adds force * step / mass to the speed, so this limit lets
        // one push add no more than Fastest. With a step of 0.02 and a mass of 1 it is 500 / 0.02
        // = 25000.
        rigid.AddForce(new(side * MathF.Min(strength, Fastest / Clock.FixedStep * rigid.Mass), 0, 0), Push.Force);
        World.Sounds.Play("boing", 0.5f);
    }
}

/// <summary>How somebody leaves the meadow.</summary>
internal static class Fall
{
    private const float FadeTime = 0.3f, FightTime = 0.3f, HelmetTime = 0.25f, Up = 90, Away = 130;

    /// <param name="fights">There is a moment of dust before he goes.</param>
    public static void Leave(Component who, Body2D body, MeadowFigure figure, SceneObject helmet, bool fights)
    {
        // From here on physics neither moves him nor lets anybody touch him; what is still seen of
        // him is done by tweens.
        body.Kind = BodyKind.Kinematic;
        body.Velocity = default;
        body.GravityShare = 0;
        who.Get<CircleCollider2D>()!.Enabled = false;
        var object_ = who.Object;
        var world = who.World;
        // Kept for the delayed calls, so that what he leaves lies where he fell.
        var place = who.Transform.Position;
        var parent = who.Transform.Parent!;
        figure.Enabled = false;
        object_.Feel(Mood.Surprised);
        // Either -1 or 1. He is thrown to that side, and what he leaves behind lies there too.
        var side = world.Dice.Range(0, 2) * 2 - 1;
        var shown = figure.Transform;
        shown.LocalMoveTo(shown.LocalPosition + new Vector3(side * Away * 0.4f, Up, -150), fights ? FightTime : FadeTime).Ease(Ease.QuadOut);
        shown.SpinBy(new(0, 0, -side * 200), FightTime + FadeTime);
        who.CallLater(() =>
        {
            // If the pool has nothing to give, he goes without leaving anything.
            if (GrassObjectPool.Me.GetObj(helmet.Name) is not { } left) return;
            left.SetActive(true);
            left.Transform.SetParent(parent);
            // Depth is half the height, as in MeadowFigure, and 5 more puts it behind a figure
            // that stands at the same height.
            left.Transform.Position = place + new Vector3(side * 20, 0, place.Y * 0.5f + 5);
        }, fights ? HelmetTime : 0);
        // The object must outlive the shrinking. After a fight it is gone at 0.3 + 0.3 seconds,
        // otherwise at 0.3.
        who.CallLater(() => shown.ScaleTo(0, FadeTime).OnDone(() => object_.Destroy()), fights ? FightTime : 0);
    }
}
