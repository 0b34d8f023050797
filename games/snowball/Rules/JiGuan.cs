namespace ZizuVere;

/// <summary>Carries whoever touches it along its way, one at a time. The points of the way are the children of its last child.</summary>
public abstract class JiGuan : Component, ITriggerHooks
{
    public float doTime = 3;

    /// <summary>Where it goes, in the world.</summary>
    public List<Vector3> pathPointsTra { get; } = [];

    /// <summary>Who sits in it.</summary>
    [field: NotStored] public Racer? Rider { get; private set; }

    /// <summary>Points that the rider has passed.</summary>
    public int i { get; private set; }

    /// <summary>Computers take it, too.</summary>
    public virtual bool TakesAll => true;

    public virtual bool IsFree => Rider == null && IsActive;

    protected Spline Way { get; private set; } = new();

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (!IsFree || other.Object.Tag is not (AllTarget.player or AllTarget.enemy)) return;
        if (other.GetAbove<Racer>() is not { IsRiding: false } racer) return;
        if (racer is EnemyControl && !TakesAll || racer.Doing is not (PlayerState.idle or PlayerState.run or PlayerState.stop)) return;
        Rider = racer;
        i = 0;
        racer.GetOn();
        World.Sounds.Play("whoosh 1");
        DoPathMove(other, racer.Transform);
    }

    /// <summary>The ride begins.</summary>
    protected abstract void DoPathMove(Collider other, Transform character);

    protected void MoveOver(int point) => i++;

    protected Tween Follow(Transform moveTra) => moveTra.MoveAlong(Way, doTime, onPoint: MoveOver);

    /// <summary>The rider is there.</summary>
    protected void LetGo()
    {
        if (Rider != null) Rider.GetOff();
        Rider = null;
    }

    protected override void OnStart()
    {
        foreach (var point in Transform[Transform.ChildCount - 1]) pathPointsTra.Add(point.Position);
        Way = new(pathPointsTra);
    }
}

/// <summary>Its first child drives, once.</summary>
public sealed class CarJiGuan : JiGuan
{
    private const float GetOnTime = 0.3f, SitTime = 0.2f, SeatHeight = 0.1f;

    protected override void DoPathMove(Collider other, Transform character)
    {
        var body = Transform[0];
        var startPlayerTra = character.Parent;
        character.SetParent(body);
        this.Sequence().Append(character.MoveTo(pathPointsTra[0], GetOnTime)).Append(character.LocalMoveYTo(SeatHeight, SitTime))
            .Append(Follow(body).Ease(Ease.Linear)).OnDone(() =>
            {
                LetGo();
                character.SetParent(startPlayerTra);
                Object.Destroy();
            });
    }
}

/// <summary>A platform that lifts whoever steps on it, and comes back for the next one.</summary>
public sealed class DianTi : JiGuan
{
    private const float GetOnTime = 0.5f, StepOff = 2, StepOffTime = 1, BackTime = 2;

    public Transform dianTiPlane = null!;

    private bool isBack = true;

    public override bool IsFree => isBack && base.IsFree;

    protected override void DoPathMove(Collider other, Transform character)
    {
        var startPlayerTra = character.Parent;
        isBack = false;
        character.SetParent(dianTiPlane);
        character.LocalMoveTo(Vector3.Zero, GetOnTime).OnDone(() => character[0].LocalEuler = Vector3.Zero);
        Follow(dianTiPlane).OnDone(() =>
        {
            character.SetParent(startPlayerTra);
            Rider!.ani.Set("isRun", true);
            character.MoveBy(new(0, 0, StepOff), StepOffTime).OnDone(LetGo);
            dianTiPlane.MoveTo(pathPointsTra[0], BackTime).Delay(StepOffTime).OnDone(() => isBack = true);
        });
    }
}

/// <summary>A lane of ice.</summary>
public sealed class HuaDaoJiGuan : JiGuan
{
    protected override void DoPathMove(Collider other, Transform character)
    {
        Rider!.ani.Set("isRun", true);
        Rider.isInHuaDao = true;
        Follow(character).OnDone(LetGo);
    }
}

/// <summary>A slide on a playground: only the player thinks of it.</summary>
public sealed class HuaTiJiGuan : JiGuan
{
    public override bool TakesAll => false;

    protected override void DoPathMove(Collider other, Transform character) => Follow(character).OnDone(LetGo);
}
