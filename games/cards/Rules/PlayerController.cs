namespace CardRun;

/// <summary>Something on the course that a card can cut.</summary>
public interface ICut
{
    void OnCard(CardTrigger card);
}

/// <summary>Something on the course that a runner can touch.</summary>
public interface ITouched
{
    void OnRunner(PlayerController runner);
}

/// <summary>Throws cards ahead as long as it runs.</summary>
public sealed class PlayerController : Component, ITriggerHooks
{
    public const float Interval = 0.1875f, FastestRate = 0.0875f, SlowestRate = -0.0625f, RateStep = 0.015f;

    /// <summary>A card's flight at the range that one begins with.</summary>
    private const float FlightTime = 0.6f;

    private const float WalkTime = 1, TurnTime = 0.4f, Blend = 0.12f;

    /// <summary>How far a card flies, and what a bad gate leaves of it at least.</summary>
    public float forwardDistance = 8, minDistance = 6;

    /// <summary>Seconds off the time between two cards.</summary>
    public float throwRate;

    public bool isDoubleForm;

    /// <summary>Where it runs beside somebody else.</summary>
    public float distanceX = 0.7f;

    /// <summary>With a child for one card and one for two.</summary>
    public SceneObject card = null!;

    public Transform Figure = null!;

    private readonly List<SceneObject> cardGroup = [];
    private float startDistance, wait;

    /// <summary>It keeps to its side of the group.</summary>
    [field: NotStored]
    public bool isMoveTarget { get; set; }

    /// <summary>It throws no more cards.</summary>
    [field: NotStored]
    public bool isGameOver { get; set; } = true;

    public bool IsDead { get; private set; }

    public PeopleController Group => GetAbove<PeopleController>(true)!;

    public void ShootCards() => (isGameOver, wait) = (false, 0);

    public void Act(string motion) => Figure.Object.GetBelow<ClipPlayer>(true)!.Play(motion, Blend);

    /// <summary>For levels that end before their road does.</summary>
    public void ReachedEvent() => Group.Course.ReachedEvent();

    public void PlayerDeath()
    {
        if (IsDead || CardRunEnter.Instance.isFinish) return;
        IsDead = true;
        isGameOver = true;
        isMoveTarget = false;
        Get<Collider>()!.Enabled = false;
        Act("sit");
        Figure.Object.Feel(Mood.Sad);
        World.Effects.Play("dust", Transform.Position);
        World.Sounds.Play("hurt");
        for (var i = 0; i < 7; i++) Drop(i);
        var group = Group;
        // Where the group would have taken it, it is not wanted any more.
        Transform.KillTweens();
        Transform.SetParent(group.Course.Transform);
        group.DeathHandle(this);
    }

    /// <summary>A script has taken it away, or the whole game goes: then there is no next frame.</summary>
    protected override void OnDestroy()
    {
        if (!IsDead && !CardRunEnter.Instance.isFinish && Group is { IsDestroyed: false } group) group.CallLater(() => group.DeathHandle(this), 0);
    }

    /// <summary>Cards everywhere.</summary>
    private void Drop(int number)
    {
        var lost = World.Instantiate(card.Transform[0].Object, Transform.Position + new Vector3(0, 1, 0));
        lost.SetActive(true);
        foreach (var part in lost.GetAll<Collider>()) part.Enabled = false;
        var (sin, cos) = MathF.SinCos(number * 0.9f);
        lost.Transform.JumpTo(Transform.Position + new Vector3(sin * 1.2f, 0.1f, cos * 0.9f), 1.1f, 0.5f);
        lost.Transform.SpinBy(new(0, 200 + number * 60, 0), 0.5f);
    }

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (!IsDead && other.GetAbove<ITouched>() is { } thing) (Group.Touched = thing).OnRunner(this);
    }

    protected override void OnStart() => startDistance = forwardDistance;

    protected override void OnUpdate()
    {
        if (isMoveTarget) Transform.LocalPosition = Transform.LocalPosition with { X = distanceX };
        if (isGameOver || (wait -= Clock.Delta) > 0) return;
        wait += Interval - throwRate;
        Throw();
    }

    private void Throw()
    {
        var thrown = cardGroup.Find(one => !one.IsActive);
        if (thrown == null) cardGroup.Add(thrown = World.Instantiate(card, Group.Course.Transform));
        thrown.Transform.Position = card.Transform.Position;
        thrown.Transform[0].Object.SetActive(!isDoubleForm);
        thrown.Transform[1].Object.SetActive(isDoubleForm);
        thrown.SetActive(true);
        var way = Group.Course.Follow.Transform.Forward;
        thrown.Transform.MoveTo(thrown.Transform.Position + way * forwardDistance, forwardDistance * FlightTime / startDistance).Ease(Ease.Linear).OnDone(() =>
        {
            World.Effects.Play("sparks", thrown.Transform.Position, 0.25f);
            thrown.SetActive(false);
        });
        World.Sounds.Play("card throw", 0.6f);
    }

    /// <summary>Goes to its place on the stage, turns to the audience and bows.</summary>
    internal void TakeTheStage(Vector3 place)
    {
        isGameOver = true;
        isMoveTarget = false;
        Transform.JumpTo(place, 2.2f, WalkTime).OnDone(() =>
        {
            Transform.SpinBy(new(0, 180, 0), TurnTime);
            Act("cheer");
            Figure.Object.Feel(Mood.Grin);
        });
    }
}

/// <summary>On each card: it spins, and cuts whatever it flies through, each thing once.</summary>
public sealed class CardTrigger : Component, ITriggerHooks
{
    private const float Spin = 1190, Flat = 84;

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (other.GetAbove<ICut>() is { } thing) thing.OnCard(this);
    }

    protected override void OnLateUpdate() => Transform.LocalEuler = new(Flat, Clock.Time * Spin % 360, 0);
}
