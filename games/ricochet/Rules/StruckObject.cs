/*
 * Decides what becomes of crates, barrels, people, iron and lifts when something strikes them,
 * branching on objectType. Blows arrive through two forms of TakeHit, one counting strikes on
 * things and one carrying place and force for people, while OnContactEnter judges touches by their
 * speed. Crates and barrels end in WoodBomb or TNTBomb, which pass damage on to whatever Near
 * finds and then remove the object through Go. People fall by way of Mortal's ragdoll and are
 * reported to LevelGameController, which may end the level. isDead is set before damage is passed
 * on, so a chain of blasts cannot come back round.
 */
namespace ZoDoziruZoveravi;

/// <summary>Whatever a ray, a blast or a fall does something to.</summary>
public sealed class StruckObject : Mortal, IContactHooks
{
    public enum ObjectType
    {
        Wood,
        Tnt,
        Enemy,
        Hostage,
        Platform,
        Iron,
    }

    /// <summary>Blasts are weaker farther away, but never weaker than this.</summary>
    private const float LeastBlast = 0.2f;

    private const float BlastOnPeople = 2.5f, StunShare = 0.5f, Reached = 0.05f, FlyHeight = 0.9f, Whisper = 0.4f;

    public ObjectType objectType;
    /// <summary>
    /// Counts for crates only: at 2, one strike shakes the crate and the second breaks it.
    /// </summary>
    public int maxStruckCount = 2;
    /// <summary>
    /// The radius Near searches, for a breaking crate as well as for a barrel; for a barrel it also
    /// sets how fast the blast fades.
    /// </summary>
    public float bombRange = 1;
    public float bombForce = 20;

    public bool isShuttle;
    public float shuttleSpeed = 5;
    /// <summary>
    /// Both ends are in world coordinates, since Shuttle compares them with Transform.Position.
    /// </summary>
    public Vector2 shuttlePos1, shuttlePos2;

    /// <summary>What it hangs from; ropes fill it.</summary>
    public List<HingeJoint> ropeHingeArray = [];

    /// <summary>What one sees of it.</summary>
    public Transform characterBody = null!;

    // What one hears of it, by what it is.
    public Sound? tntExplosion, woodBreak, ironImpact, enemyTerrified, enemyDie, enemyWin, hostageTerrified, hostageDie, hostageHappy;

    private int struckCount;
    /// <summary>
    /// Null until the first step, which then heads for shuttlePos1.
    /// </summary>
    private Vector2? targetPos;
    /// <summary>
    /// Nothing in this class clears isStun, so whoever is stunned stops shuttling and no longer
    /// minds the line.
    /// </summary>
    private bool isStun, isTerrified;

    public bool IsPerson => objectType is ObjectType.Enemy or ObjectType.Hostage;

    /// <summary>Whom one hits there: a part of somebody stands for him.</summary>
    internal static StruckObject? Of(SceneObject thing) => thing.Get<BodyCollider2D>() is { } part ? part.parent : thing.Get<StruckObject>();

    /// <summary>The line touches it, or leaves it.</summary>
    public void TakeAimed(Vector2 hitPos, bool isAimed)
    {
        // isTerrified keeps what was last told, so telling it again does not restart the shake and
        // the sound.
        if (isDead || isStun || isTerrified == isAimed) return;
        isTerrified = isAimed;
        characterBody.Object.Feel(isAimed ? Mood.Scared : objectType == ObjectType.Enemy ? Mood.Grim : Mood.Smile);
        if (!isAimed) return;
        SwitchDirection(Level.player.AimStart);
        characterBody.Shake(new(0.05f, 0, 0), 0.5f, 14);
        World.Sounds.Play(objectType == ObjectType.Enemy ? enemyTerrified : hostageTerrified, Whisper);
    }

    /// <summary>Looks to the side of that place.</summary>
    public void SwitchDirection(Vector2 hitPos) => characterBody.LocalTurnTo(new Vector3(0, hitPos.X >= Transform.Position.X ? 150 : 210, 0), 0.2f);

    /// <summary>It hangs no more.</summary>
    public void DestroyRopeConnect()
    {
        foreach (var joint in ropeHingeArray)
            if (joint != null) joint.Destroy();
        ropeHingeArray.Clear();
    }

    /// <summary>Crates break after some, barrels at once.</summary>
    public void TakeHit(int count)
    {
        // A barrel needs no count. Iron, lifts and people pass through here unchanged.
        if (objectType == ObjectType.Tnt) TNTBomb();
        if (objectType != ObjectType.Wood) return;
        struckCount += count;
        if (struckCount >= maxStruckCount) WoodBomb();
        else characterBody.Shake(new(0.08f, 0.04f, 0), 0.3f);
    }

    /// <summary>Somebody is hit for good.</summary>
    public void TakeHit(Vector2 hitPos, Vector3 force)
    {
        if (isDead || !IsPerson) return;
        // Set first, so that a second blow cannot count the same rogue twice.
        isDead = true;
        Object.Tag = "";
        DestroyRopeConnect();
        // Must come before ActivateRagdoll, which reads this force and point for its first push.
        ApplyDeadForce(force, new(hitPos, 0));
        ActivateRagdoll();
        characterBody.Object.Feel(Mood.Surprised);
        World.Effects.Play("burst", new(hitPos, -2), 1.6f);
        World.Effects.Play("stars", new(hitPos, -2));
        if (objectType == ObjectType.Enemy)
        {
            World.Sounds.Play(enemyDie, 0.7f);
            // The last rogue's death makes the controller decide the result at once, within this
            // call.
            Level.EnemyDead(this);
        }
        else
        {
            World.Sounds.Play(hostageDie);
            Level.Game_Fail(this);
        }
    }

    void IContactHooks.OnContactEnter(Contact contact)
    {
        // Lifts are gentle with those who ride them.
        if (objectType == ObjectType.Platform || isDead || contact.OtherObject.Get<StruckObject>() is { objectType: ObjectType.Platform }) return;
        var knock = Knock(contact);
        // With collideMaxVel at 2, a knock of 2 or more fells or breaks, one from 1 up to 2 only
        // stuns a person, and anything slower does nothing.
        if (knock >= collideMaxVel)
        {
            if (IsPerson) TakeHit(Transform.Position.AsVector2() + new Vector2(0, FlyHeight), AwayFrom(contact));
            // Whoever is below it must feel it first.
            else if (objectType == ObjectType.Wood) CallLater(WoodBomb, 0);
            else if (objectType == ObjectType.Tnt) CallLater(TNTBomb, 0);
            else World.Sounds.Play(ironImpact);
        }
        else if (IsPerson && knock >= collideMaxVel * StunShare) Stun();
    }

    protected override void OnStart()
    {
        // Pairs with EnemyDead, which counts down again; a rogue left out here would let the level
        // be won too early.
        if (objectType == ObjectType.Enemy) Level.EnemyAdd();
        if (!IsPerson) return;
        Level.victoryEvent += () => Cheer(objectType == ObjectType.Hostage);
        Level.defeatEvent += () => Cheer(objectType == ObjectType.Enemy);
    }

    protected override void OnFixedUpdate()
    {
        // The base step records rigidVelocity, which Knock needs, and goes on pushing a fallen
        // body.
        base.OnFixedUpdate();
        if (isShuttle && !isDead && !isStun) Shuttle();
    }

    /// <summary>A step towards one end of its way, or back to the other.</summary>
    public void Shuttle()
    {
        var goal = targetPos ??= shuttlePos1;
        var here = Transform.Position.AsVector2();
        var step = shuttleSpeed * Clock.FixedStep;
        var left = Vector2.Distance(here, goal);
        // Landing exactly on the goal when it is within one step prevents overshooting, and also a
        // division by zero when left is 0.
        var next = new Vector3(left <= step ? goal : here + (goal - here) / left * step, Transform.Position.Z);
        Get<Body2D>()!.MoveTo(next);
        // left was measured before the move, so after a long last step it is the next call that
        // turns round.
        if (left <= Reached) targetPos = goal == shuttlePos1 ? shuttlePos2 : shuttlePos1;
    }

    private void Cheer(bool isGlad)
    {
        if (isDead) return;
        characterBody.Object.Feel(isGlad ? Mood.Grin : Mood.Scared);
        World.Sounds.Play(!isGlad ? hostageTerrified : objectType == ObjectType.Enemy ? enemyWin : hostageHappy, Whisper);
        if (isGlad) characterBody.LocalMoveYTo(0.35f, 0.2f).Ease(Ease.QuadOut).PingPong();
    }

    private void Stun()
    {
        if (isStun) return;
        isStun = true;
        characterBody.Object.Feel(Mood.Sleepy);
        World.Effects.Play("stars", Transform.Position + new Vector3(0, 2.2f, -2), 0.6f);
    }

    public void WoodBomb()
    {
        // Stops neighbouring crates from breaking each other without end, and a second delayed
        // call after two hard touches.
        if (isDead) return;
        isDead = true;
        World.Effects.Play("pieces", Transform.Position with { Z = -1 });
        World.Sounds.Play(woodBreak);
        foreach (var thing in Near())
            if (thing.Get<StruckObject>() is { objectType: ObjectType.Wood } crate) crate.TakeHit(1);
        Go();
    }

    public void TNTBomb()
    {
        if (isDead) return;
        isDead = true;
        DestroyRopeConnect();
        World.Effects.Play("explosion", Transform.Position with { Z = -2 }, 0.6f + bombRange * 0.5f);
        World.Sounds.Play(tntExplosion);
        // Near returns a finished list, so barrels and crates that go off inside the loop do not
        // disturb it.
        foreach (var thing in Near())
        {
            var blast = BlastAt(thing.Transform.Position);
            var other = thing.Get<StruckObject>();
            if (other is { IsPerson: true })
            {
                // People get the blast as a fatal blow, not as a push on the body they stand on,
                // because ActivateRagdoll switches that body off.
                other.TakeHit(thing.Transform.Position.AsVector2() + new Vector2(0, 1), blast * BlastOnPeople);
                continue;
            }

            if (thing.Tag != LevelGameController.linkTag && thing.Get<Body2D>() is { Kind: BodyKind.Dynamic } body) body.AddForce(blast, Push.Impulse);
            // Two strikes break a crate of the usual strength at once; one is enough to set off
            // another barrel, whose own blast runs before this loop goes on.
            if (other != null) other.TakeHit(other.objectType == ObjectType.Wood ? 2 : 1);
        }

        // Near searches canDetectLayer alone, so the player is measured separately. If the loop
        // has just felled the last rogue, the level is already won and her TakeHit does nothing.
        var player = Level.player;
        if (Vector2.Distance(player.AimStart, Transform.Position.AsVector2()) < bombRange)
            player.TakeHit(player.AimStart, BlastAt(player.Transform.Position) * BlastOnPeople);
        Go();
    }

    private Vector3 BlastAt(Vector3 place)
    {
        var way = place - Transform.Position;
        // With range 1 and force 20, a distance of 0.5 gives a share of 0.5 and a push of 10; at
        // 0.9 the share would be 0.1, so LeastBlast lifts it to 0.2 and the push is 4. At no
        // distance at all the push goes straight up.
        var share = Math.Max(1 - way.Length() / bombRange, LeastBlast);
        return (way == Vector3.Zero ? Vector3.UnitY : Vector3.Normalize(way)) * bombForce * share;
    }

    /// <summary>What is within reach of it.</summary>
    private List<SceneObject> Near() =>
    [
        .. World.Physics2D.OverlapAll(Probe.Ball(bombRange), Transform.Position, 1 << LevelGameController.canDetectLayer)
            .Select(found => found.Object).Distinct().Where(found => found != Object),
    ];

    private void Go()
    {
        // The remains copy their place, turn and scale from a child of this object, so they must
        // be made before it is destroyed.
        var remains = Object.GetBelow<FXDieControl>();
        if (remains != null) remains.Die();
        foreach (var part in Object.GetAllBelow<Collider2D>()) part.Enabled = false;
        Object.Destroy();
    }
}
