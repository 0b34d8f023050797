/*
 * Moves the loose things of a level through hand, tray, gun and drain, and ends a round at the saw
 * or the hat. A Prop is placed by its limb while carried and by physics once let go; HoldProp and
 * PutDown switch between the two, and Remove empties the hand before destroying. Subclasses decide
 * in Hit what a touch does, and leave breaking and removing to Planks. PropLoop supplies fresh
 * copies of its samples, while DamageMechanism and FinishPoint report loss and success.
 */
namespace VedivavAzo;

/// <summary>A thing that a hand can carry. Let go, it falls within the picture.</summary>
public class Prop : Component, IContactHooks
{
    /// <summary>
    /// Leaves free only what a flat picture needs: moving in X and Y, and turning about Z.
    /// </summary>
    private const Axes Flat = Axes.MoveZ | Axes.TurnX | Axes.TurnY;

    private Transform? limb, followParent;
    private Vector3 followOffset;
    private Collider room = null!;

    protected Body3D rig { get; private set; } = null!;

    public bool inHand { get; private set; }

    /// <summary>
    /// Tray and offset are noted once, at the touch: with the tray at height 2 and the thing at 2.5
    /// the offset is 0.5, so a tray at 3 carries it to 3.5.
    /// </summary>
    void IContactHooks.OnContactEnter(Contact contact)
    {
        if (contact.OtherObject.Tag == TagManager.MoveWood)
        {
            followParent = contact.OtherObject.Transform;
            followOffset = Transform.Position - followParent.Position;
        }

        Hit(contact.Other);
    }

    void IContactHooks.OnContactExit(Contact contact)
    {
        // Losing touch with anything but the tray it rides on changes nothing.
        if (followParent != null && contact.OtherObject == followParent.Object) followParent = null;
    }

    /// <summary>
    /// The transform given must have a LimbsTrigger, because LeaveHand looks it up there to clear
    /// its prop.
    /// </summary>
    public void HoldProp(Transform trans)
    {
        inHand = true;
        limb = trans;
        // If the tray were kept, the thing could jump back to it as soon as the hand lets go.
        followParent = null;
        rig.Kind = BodyKind.Dynamic;
        rig.GravityShare = 0;
        rig.Frozen = Axes.All;
        // As a trigger it no longer pushes solid things, and its touches arrive as OnTriggerEnter,
        // which is why Boom and Weapon listen there as well as in Hit.
        room.IsTrigger = true;
        World.Sounds.Play("pop 1", 0.6f);
    }

    public void PutDown()
    {
        // Does no harm when nobody holds the thing, so Bullet can call this whether it was carried
        // or not.
        LeaveHand();
        rig.GravityShare = 1;
        rig.Kind = BodyKind.Dynamic;
        rig.Frozen = Flat;
        room.IsTrigger = false;
    }

    /// <summary>It is used up.</summary>
    public void Remove()
    {
        LeaveHand();
        Object.Destroy();
    }

    protected override void OnCreate()
    {
        rig = Get<Body3D>()!;
        room = Get<Collider>()!;
        rig.Frozen = Flat;
    }

    protected override void OnUpdate()
    {
        rig.Wake();
        // The tray comes before the hand, so that the hand has the last word on the position.
        if (followParent != null) Transform.Position = followParent.Position + followOffset;
        if (!inHand || limb == null) return;
        Transform.Position = limb.Position;
        // It sticks out along the arm.
        var way = limb.Position - PlayerCtrl.Instance!.head.Transform.Position;
        // The angle turns the thing's up side away from his head: an arm pointing right, way (1,
        // 0), gives -90 degrees, and one pointing up, (0, 1), gives 0.
        Transform.Rotation = Rotation.About(Vector3.UnitZ, MathF.Atan2(-way.X, way.Y) * 180 / MathF.PI);
    }

    /// <summary>
    /// Called for each solid contact; a plain Prop does nothing with it.
    /// </summary>
    protected virtual void Hit(Collider other) { }

    /// <summary>Also the hand of a machine.</summary>
    private void LeaveHand()
    {
        // The hand's own reference must go as well, or it would still count the thing as carried.
        if (limb != null) limb.Get<LimbsTrigger>()!.limb.prop = null;
        inHand = false;
        limb = null;
    }
}

/// <summary>For a gun. It breaks planks only after it was fired.</summary>
public sealed class Bullet : Prop, ITriggerHooks
{
    private const float Loading = 1;

    /// <summary>
    /// Both only go from false to true, so a shell is loaded once and stays fired.
    /// </summary>
    private bool isLoaded, shoot;
    private Vector3 dir;

    public float speed = 12;

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (isLoaded || other.Object.Tag != TagManager.Gun) return;
        isLoaded = true;
        // Must come before the next lines: it turns gravity and free motion on, and they turn them
        // off again to keep the shell still until it is fired.
        PutDown();
        rig.GravityShare = 0;
        rig.Kind = BodyKind.Kinematic;
        (Transform.Position, dir) = (other.Transform.Position, other.Transform.Up);
        other.Transform.PunchScale(new Vector3(0.25f), 0.5f);
        World.Sounds.Play("click 3");
        CallLater(Shoot, Loading);
    }

    /// <summary>
    /// Needs the direction taken from the gun on loading; before that dir is zero and the push is
    /// nothing. The body is made dynamic first, since a kinematic one does not answer to forces.
    /// </summary>
    public void Shoot()
    {
        shoot = true;
        rig.Kind = BodyKind.Dynamic;
        rig.GravityShare = 1;
        rig.AddForce(speed * dir, Push.Impulse);
        AudioManager.Instance!.PlayEffectAC("Shoot", false);
        World.Effects.Play("muzzle", Transform.Position + dir);
    }

    protected override void Hit(Collider other)
    {
        // A shell that was not fired leaves a plank alone and is kept, but an enemy is removed,
        // and the shell used up, either way.
        if (other.Object.Tag == TagManager.BreakWood && shoot) Planks.Break(other, Transform.Position);
        else if (other.Object.Tag == TagManager.Enemy) Planks.Remove(other.Object);
        else return;
        Remove();
    }
}

/// <summary>Bursts as soon as it touches bricks, and takes along what is near.</summary>
public sealed class Boom : Prop, ITriggerHooks
{
    private const float Reach = 1.5f;

    void ITriggerHooks.OnTriggerEnter(Collider other) => Hit(other);

    protected override void Hit(Collider other)
    {
        // Only bricks set it off; planks and enemies go merely because they are within Reach of
        // the burst.
        if (other.Object.Tag != TagManager.Zhuanzi) return;
        AudioManager.Instance!.PlayEffectAC("Boom", false);
        FXManager.Instance!.PlayFX("Boom", other.ClosestPoint(Transform.Position), 1);
        foreach (var thing in World.Physics3D.OverlapAll(Probe.Ball(Reach), Transform.Position))
        {
            if (thing.Object.Tag == TagManager.BreakWood) Planks.Break(thing, Transform.Position);
            else if (thing.Object.Tag is TagManager.Enemy or TagManager.Zhuanzi) Planks.Remove(thing.Object);
        }

        Remove();
    }
}

/// <summary>Drives away whoever sits in the way.</summary>
public sealed class Weapon : Prop, ITriggerHooks
{
    void ITriggerHooks.OnTriggerEnter(Collider other) => Hit(other);

    /// <summary>
    /// Unlike the others it is not used up, so one can serve against several.
    /// </summary>
    protected override void Hit(Collider other)
    {
        if (other.Object.Tag is TagManager.Enemy or TagManager.Bubble) Planks.Remove(other.Object);
    }
}

internal static class Planks
{
    private const float Blast = 400, BlastReach = 5, Falling = 2;

    /// <summary>Its pieces fly, and fall through everything.</summary>
    public static void Break(Collider plank, Vector3 from)
    {
        // The collider doubles as the mark of a plank already broken: the object stays for Falling
        // seconds, and a second hit in that time must do nothing.
        if (!plank.Enabled) return;
        plank.Enabled = false;
        plank.World.Sounds.Play("wood break");
        foreach (var piece in plank.Object.GetAllBelow<Body3D>())
        {
            foreach (var room in piece.Object.GetAll<Collider>()) room.Enabled = false;
            piece.Kind = BodyKind.Dynamic;
            piece.AddExplosion(Blast, from, BlastReach, how: Push.Force);
        }

        plank.Object.Destroy(Falling);
    }

    public static void Remove(SceneObject thing)
    {
        // Sound and effect start before the destroying, while world, tag and position can still be
        // read.
        thing.World!.Sounds.Play("pop 2");
        thing.World.Effects.Play(thing.Tag == TagManager.Zhuanzi ? "pieces" : "smoke", thing.Transform.Position);
        thing.Destroy();
    }
}

/// <summary>Hands out a new thing whenever one is lost, or all the time.</summary>
public sealed class PropLoop : Component, ITriggerHooks
{
    private float loopTimer;
    /// <summary>
    /// The newest copy, watched only when loop is off.
    /// </summary>
    private SceneObject? latest;

    public Transform oriPos = null!;
    public List<Prop> props = [];

    public bool loop;
    public float loopTime = 3;

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        // A thing still in a hand passes over the drain unharmed.
        if (other.Object.Layer != LayerManager.Prop || other.GetAbove<Prop>() is not { IsDestroyed: false, inHand: false } lost) return;
        lost.Remove();
    }

    public void CreateProp()
    {
        // At least one sample is needed; with an empty list the indexing fails.
        var sample = props[World.Dice.Range(0, props.Count)];
        latest = World.Instantiate(sample.Object, oriPos.Position, sample.Transform.Rotation, Transform);
        latest.SetActive(true);
    }

    protected override void OnStart() => CreateProp();

    protected override void OnUpdate()
    {
        // What was used up is as gone as what fell into the drain.
        if (!loop && latest == null) CreateProp();
        if (!loop) return;
        loopTimer += Clock.Delta;
        if (loopTimer <= loopTime) return;
        // Starts again from zero, so the overshoot is dropped: at 3.02 seconds of 3, the 0.02 is
        // not carried over.
        loopTimer = 0;
        CreateProp();
    }
}

/// <summary>Cuts every limb that comes near, but for spring arms.</summary>
public sealed class DamageMechanism : Component, ITriggerHooks
{
    private const float Spin = 200;

    public Transform? blade;

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (other.Object.Tag is TagManager.Enemy or TagManager.Bubble) Planks.Remove(other.Object);
        // Enemies and bubbles are removed even after the end, but limbs are cut only while the
        // game runs.
        if (GameManager.Instance!.gameOver || other.Get<LimbsCtrl>() is not { IsDestroyed: false, isExtendZhuanzi: false } limb) return;
        World.Sounds.Play("saw loop");
        World.Effects.Play("hit", limb.Transform.Position, 1.5f);
        limb.Tear();
        // Set before Fail, so that it can already be read while the loss is handled.
        GameManager.Instance.WasCut = true;
        VedivavAzoEnter.Instance.Fail();
    }

    protected override void OnUpdate()
    {
        if (blade != null) blade.Rotate(Vector3.UnitZ, Spin * Clock.Delta);
    }
}

/// <summary>The hat: his head flies into it.</summary>
public sealed class FinishPoint : Component, ITriggerHooks
{
    private const float Flight = 0.2f;

    /// <summary>From the middle of his head to the brim of his hat.</summary>
    public Vector3 Fit;

    public Transform hat = null!;

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        // A round already over cannot be turned into a success by a head that drifts in.
        if (other.Object.Tag != TagManager.Head || GameManager.Instance!.gameOver) return;
        var head = PlayerCtrl.Instance!.head;
        GameManager.Instance.GameSucceed();
        // The hat stays put while the head flies to it, and only then becomes its child. With the
        // hat at height 5 and a Fit of 0.6, the head stops at 4.4.
        head.Transform.MoveTo(hat.Position - Fit, Flight).Ease(Ease.QuadIn).OnDone(() =>
        {
            hat.SetParent(head.Transform);
            hat.PunchScale(new Vector3(0.15f, -0.3f, 0.15f), 0.5f);
            World.Effects.Play("confetti", hat.Position, 1.4f);
            World.Effects.Play("stars", hat.Position);
        });
    }
}

/// <summary>Takes a <see cref="Bullet"/>.</summary>
public sealed class Gun : Component;
