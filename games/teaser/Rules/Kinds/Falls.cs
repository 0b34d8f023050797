/*
 * Runs questions about things that move by themselves: something dropped past obstacles, something
 * sent off to hit something else, something eaten up. Each class hangs its handlers on scene
 * components or the event bus in OnCreate, then waits for a contact, a tap or an event and decides
 * there. Success goes to Game.PlayEndParticle. The dropping and sending kinds answer failure with
 * Restart, which closes the question and opens the same index again, while the eating kind only
 * locks its wrong things until the answer to the mistake is over.
 */
using KeshPuzzlewick.Scripts.Common;
using Bus = KeshPuzzlewick.SampleFrame02.Scripts.Base.Manager.Manager.EventManager;

namespace KeshPuzzlewick.Scripts.Level;

/// <summary>A question that cannot be taken back: after a failure it begins anew.</summary>
public abstract class RestartLevel : TitledLevel
{
    /// <summary>Plays before that.</summary>
    public AniCallBack? Ani;

    /// <summary>
    /// Ends in Reopen either way: at once without Ani, otherwise through DeadEndCallback, which is
    /// set before the trigger so that it is in place when the animation starts.
    /// </summary>
    protected void Restart()
    {
        // The cross outlives a question that somebody leaves.
        if (IsDestroyed) return;
        if (Ani == null)
        {
            Reopen();
            return;
        }

        Ani.Object.SetActive(true);
        Ani.DeadEndCallback = _ => Reopen();
        Ani.Get<Animator>()?.Trigger("Play");
    }

    private static void Reopen()
    {
        // LevelIndex is not changed here, so Open brings the same question again, after the old
        // one is closed and its title hidden.
        LevelMgr.Instance.CloseCur();
        Game.HideTitle();
        LevelMgr.Instance.Open(GameDataMgr.Instance.LevelIndex);
    }
}

/// <summary>Something falls. Obstacles vanish when they are tapped, so that it comes to a good place and not to a bad one.</summary>
public sealed class DropLevelBehavior0 : RestartLevel
{
    /// <summary>
    /// Layers of what is hit: 11 loses, 12 wins, and a contact with another layer changes nothing.
    /// </summary>
    private const int Hazard = 11, Goal = 12;

    public PhysicsCB MainItem = null!;

    /// <summary>Its children are the obstacles.</summary>
    public Transform OtherItem = null!;

    /// <summary>How it looks in the end.</summary>
    public Sprite? MainSpriteWin;

    /// <summary>
    /// Kept so that winning can take the tap handler off each obstacle again.
    /// </summary>
    private readonly List<MouseCB> items = [];

    protected override void OnCreate()
    {
        base.OnCreate();
        MainItem.CEnter += OnItemCollision;
        foreach (var obstacle in OtherItem)
        {
            var touch = obstacle.Object.Add<MouseCB>();
            touch.Up += OnOtherItemMouseUp;
            items.Add(touch);
        }
    }

    private void OnOtherItemMouseUp(SceneObject obstacle)
    {
        obstacle.SetActive(false);
        World.Sounds.Play("pop 1");
        ParticleMgr.Instance.Play(ParticleDefine.PS_BaoZa, obstacle.Transform.Position, null);
    }

    private void OnItemCollision(SceneObject item, Contact contact)
    {
        switch (contact.Other.Object.Layer)
        {
            case Goal:
                // Unsubscribing first lets one contact decide; a bounce on the goal would
                // otherwise end the question twice. The obstacles stop answering too, and those
                // already destroyed are skipped.
                MainItem.CEnter -= OnItemCollision;
                foreach (var touch in items)
                    if (!touch.IsDestroyed) touch.Up -= OnOtherItemMouseUp;
                if (MainSpriteWin != null && item.Get<SpriteRenderer>() is { } picture)
                {
                    picture.Sprite = MainSpriteWin;
                    // The fall may have turned it, so the rotation goes back to zero for the
                    // winning picture.
                    item.Transform.Euler = default;
                }

                Game.PlayEndParticle();
                break;
            case Hazard:
                MainItem.CEnter -= OnItemCollision;
                // The value from Joke.Of is the delay before the cross. With 1.5 the item vanishes
                // at once, PlayErrorX follows 1.5 seconds later, and Restart is handed to it as
                // the next step.
                var seconds = Joke.Of(contact.Other.Object);
                item.SetActive(false);
                ParticleMgr.Instance.Play(ParticleDefine.PS_BaoZa, item.Transform.Position, null);
                CallLater(() => Game.PlayErrorX(false, item.Transform.Position, 1, true, Restart), seconds);
                break;
        }
    }
}

/// <summary>Something is sent off at the right moment, so that it meets something else.</summary>
public sealed class ItemMoveLevelBehavior : RestartLevel
{
    public MoveBothPoint Item1 = null!, Item2 = null!;
    public Sprite? Win1, Win2;

    /// <summary>How far they may be apart.</summary>
    public float Threshold = 0.1f;

    public Transform? CompletePos1, CompletePos2;
    public bool winHide1, winHide2, vertical = true;
    public Vector3 offset2;

    protected override void OnCreate()
    {
        base.OnCreate();
        Item1.CollisionCallBack = CollisionCallBack;
    }

    private void CollisionCallBack()
    {
        // Enabled serves as a latch: the first collision clears it, and later ones return here.
        if (!Enabled) return;
        Enabled = false;
        Item2.Stop();
        var one = Item1.Get<SpriteRenderer>()!;
        var two = Item2.Get<SpriteRenderer>()!;
        // Half of both sizes together is the distance between the centres at which the two boxes
        // just touch. Heights of 2 and 1 give 1.5, so with the default Threshold a vertical hit
        // counts up to 1.6. Distance takes in all three axes, so being off to the side adds to it.
        var sizes = (one.Bounds.Size + two.Bounds.Size) / 2;
        if (Vector3.Distance(Item1.Transform.Position, Item2.Transform.Position + offset2) > (vertical ? sizes.Y : sizes.X) + Threshold)
        {
            Restart();
            return;
        }

        if (Win1 != null) one.Sprite = Win1;
        if (Win2 != null) two.Sprite = Win2;
        // True if something still has to glide. The end is announced from one place only: by the
        // arrival of Item1 if it glides, else by that of Item2, else at once below.
        var waits = (CompletePos1 != null && !winHide1) || (CompletePos2 != null && !winHide2);
        if (CompletePos1 != null && !winHide1) Glide(Item1, CompletePos1, true);
        if (CompletePos2 != null && !winHide2) Glide(Item2, CompletePos2, CompletePos1 == null || winHide1);
        if (winHide1) Item1.Object.SetActive(false);
        if (winHide2) Item2.Object.SetActive(false);
        if (!waits) Game.PlayEndParticle();
    }

    private static void Glide(MoveBothPoint item, Transform place, bool ends)
    {
        // Else it goes on falling, and never arrives.
        if (item.Get<Body2D>() is { } body) body.Kind = BodyKind.Kinematic;
        var move = item.Object.Add<MoveToTarget>();
        move.Target = place;
        move.CallBack = ends ? Game.PlayEndParticle : null;
        move.StartMove();
    }
}

/// <summary>Something has to be eaten up.</summary>
public sealed class EatLevelBehavior0 : TitledLevel
{
    /// <summary>Things that only answer.</summary>
    public List<ClickBehavior> Others = [];

    private bool isStopped;

    protected override void OnCreate()
    {
        base.OnCreate();
        Bus.Instance.AddListener(EventDefine.EAT_MAINITEM_END, OnEatEnd);
        foreach (var other in Others)
            other.CallBack = thing =>
            {
                if (isStopped) return;
                // Further taps on wrong things are ignored until Judge.Wrong calls back and opens
                // the lock.
                isStopped = true;
                Judge.Wrong(this, thing, () => isStopped = false);
            };
    }

    private void OnEatEnd()
    {
        // Nobody is told of a mistake any more.
        CancelCalls();
        // CancelCalls drops what is already waiting; without their callbacks the wrong things
        // cannot start anything new after the end.
        foreach (var other in Others) other.CallBack = null;
        Game.PlayEndParticle();
    }
}
