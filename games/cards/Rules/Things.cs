/*
 * Gives behaviour to what stands on or hangs over the road: things that kill a runner, things that
 * move by themselves, and things that a card opens or frees. Contact comes in through OnRunner for
 * a runner and OnCard for a thrown card, and the answer is mostly tweens and delayed calls that
 * run on by themselves. What a later contact must know is kept in flags, in disabled colliders or
 * on the group. Freeing the tied man spans two classes: the last rope cut calls Join, which takes
 * him into the group and lets him throw.
 */
namespace CardRun;

/// <summary>Whoever touches it runs no further.</summary>
public sealed class Hazard : Component, ITouched
{
    private const float Vanish = 0.3f;

    public bool Explodes;

    [field: NotStored] public bool HasExploded { get; private set; }

    /// <summary>
    /// Each runner who touches it dies, but it bursts once at most: HasExploded is set at the first
    /// burst, so a second runner within the 0.3 seconds before it vanishes brings no second flame.
    /// </summary>
    void ITouched.OnRunner(PlayerController runner)
    {
        if (Explodes && !HasExploded) Explode();
        runner.PlayerDeath();
    }

    private void Explode()
    {
        HasExploded = true;
        EffectManager.Instance!.PlayExplosionFire(Transform.Position, 1, Transform.Parent);
        AudioManager.Instance!.PlaySound(AudioManager.Burst);
        CallLater(() => Object.SetActive(false), Vanish);
    }
}

/// <summary>Turns about its own axis, and may go from side to side.</summary>
public sealed class RotateSawController : Component
{
    public float Way;
    public float Seconds = 1.6f;
    /// <summary>
    /// Turn per second, since OnUpdate multiplies it by the frame time: at -420 degrees a full turn
    /// takes about 0.86 seconds.
    /// </summary>
    public Vector3 Axis = new(0, 0, -420);

    public Transform Blade = null!;

    protected override void OnStart()
    {
        // Zero makes no tween, and the saw turns on the spot. Otherwise Way is an offset from
        // where it stands; the sway moves this Transform while OnUpdate turns Blade, so the two do
        // not disturb each other.
        if (Way != 0) Transform.MoveBy(new(Way, 0, 0), Seconds).Ease(Ease.SineInOut).PingPong();
    }

    protected override void OnUpdate() => Blade.Rotate(Axis * Clock.Delta);
}

/// <summary>Comes down again and again.</summary>
public sealed class HammerController : Component
{
    /// <summary>
    /// One round takes 0.25 + 0.5 + 0.7 + 0.5 = 1.95 seconds. Hammers with different values in
    /// Begins strike out of step.
    /// </summary>
    private const float Up = 75, DownTime = 0.25f, UpTime = 0.7f, Rest = 0.5f;

    public float Begins;

    protected override void OnStart()
    {
        // Raised before the sequence starts, so that it waits in the upper position and its first
        // blow has the full 75 degrees to fall.
        Transform.LocalEuler = new(0, 0, Up);
        this.Sequence().Append(Transform.LocalTurnTo(Vector3.Zero, DownTime).Ease(Ease.QuadIn)).Wait(Rest)
            .Append(Transform.LocalTurnTo(new Vector3(0, 0, Up), UpTime)).Wait(Rest).Loop().Delay(Begins);
    }
}

/// <summary>A rope across the road: one card opens it.</summary>
public sealed class RopeA : Component, ICut, ITouched
{
    public enum ColorType
    {
        yellow,
        Purple,
        Blue,
    }

    public enum PositonType
    {
        None,
        Left,
        Right,
        Center,
    }

    public ColorType colorType;
    public PositonType positonType;

    void ICut.OnCard(CardTrigger card)
    {
        // Cards and runners meet the same component, so switching off its collider opens the road
        // as well as ending further cuts.
        Get<Collider>()!.Enabled = false;
        // The halves are found by name, so the scene must keep "left rope" and "right rope". They
        // turn to -62 and 62 degrees, away from each other.
        foreach (var (name, side) in new[] { ("left rope", -1), ("right rope", 1) })
            foreach (var rope in Object.GetAllBelow<Transform>())
                if (rope.Object.Name == name) rope.LocalTurnTo(new Vector3(0, 0, side * 62), 0.3f).Ease(Ease.BounceOut);
        AudioManager.Instance!.PlaySound(AudioManager.Cut);
        var place = Transform.Position + new Vector3(0, 1, 0);
        if (colorType == ColorType.yellow) EffectManager.Instance!.PlayYellowRopeBroke(place, 1, Transform.Parent);
        else EffectManager.Instance!.PlayBlueRopeBroke(place, 1, Transform.Parent);
    }

    void ITouched.OnRunner(PlayerController runner) => runner.PlayerDeath();
}

/// <summary>What hangs over the road falls when its rope is cut: good things, or bad ones.</summary>
public sealed class HangingRope : Component, ICut
{
    private const float FallTime = 0.25f, SwayTime = 0.12f;

    public Transform Load = null!;

    /// <summary>How high it lies on the road.</summary>
    public float Floor;

    void ICut.OnCard(CardTrigger card)
    {
        Get<Collider>()!.Enabled = false;
        AudioManager.Instance!.PlaySound(AudioManager.Cut);
        EffectManager.Instance!.PlayYellowRopeBroke(Transform.Position + new Vector3(0, 1.2f, 0), 0.6f, Transform.Parent);
        // The load leaves this object first, because the next line draws the rope up by 10 and
        // would take a child along.
        Load.SetParent(Transform.Parent);
        Transform.MoveYTo(Transform.Position.Y + 10, 1.2f);
        Load.PunchTurn(new(0, 0, 12), SwayTime + FallTime);
        // The load sways for 0.12 seconds and then falls for 0.25, so it lands 0.37 seconds after
        // the cut, just as the swing above ends.
        Load.MoveYTo(Floor, FallTime).Delay(SwayTime).Ease(Ease.QuadIn).OnDone(() =>
        {
            World.Sounds.Play("land");
            World.Effects.Play("dust", Load.Position, 0.6f);
            foreach (var part in Load.Object.GetAllBelow<Collider>()) part.Enabled = true;
        });
    }

    protected override void OnStart()
    {
        // While it hangs, the load can't be touched. The landing in OnCard switches the same
        // colliders on again.
        foreach (var part in Load.Object.GetAllBelow<Collider>()) part.Enabled = false;
    }
}

/// <summary>Throws the whole group over what lies ahead.</summary>
public sealed class JumpController : Component, ITouched
{
    /// <summary>
    /// Both moves are started at the touch, so FallsAfter counts from there: up until 0.59 seconds,
    /// level until 1.07, down at 1.67.
    /// </summary>
    private const float Height = 2.8f, UpTime = 0.5866667f, FallsAfter = 1.0666667f, DownTime = 0.6f, Haste = 3;

    /// <summary>
    /// The first runner to touch the pad launches everybody, so those who follow must not set it
    /// off again.
    /// </summary>
    private bool isUsed;

    void ITouched.OnRunner(PlayerController runner)
    {
        if (isUsed) return;
        isUsed = true;
        var group = runner.Group;
        var follow = group.Course.Follow;
        World.Sounds.Play("boing");
        Transform.PunchScale(new(0.1f, -0.5f, 0.1f), 0.4f);
        foreach (var one in group.Runners)
        {
            one.isGameOver = true;
            one.Act("fly");
        }

        // Whoever lands on the next pad is already that fast, and comes down by that one.
        if (!group.IsInAir) follow.Speed *= Haste;
        group.IsInAir = true;
        // Ends an earlier flight together with its landing, so the speed is divided once for the
        // one time it was multiplied. With a pace of 5, the first pad makes 15, a second in the
        // air leaves 15, and the last landing gives 5 again.
        group.Transform.KillTweens();
        group.Transform.LocalMoveYTo(Height, UpTime).Ease(Ease.Linear);
        group.Transform.LocalMoveYTo(0, DownTime).Delay(FallsAfter).Ease(Ease.Linear).OnDone(() =>
        {
            // Speed and flag are put back before the check below, so they are right even if the
            // course has stopped during the flight. In that case nobody runs or throws again.
            follow.Speed /= Haste;
            group.IsInAir = false;
            if (!group.Course.isSlide) return;
            foreach (var one in group.Runners)
            {
                one.Act("run");
                one.ShootCards();
            }
        });
    }
}

/// <summary>Where a stretch begins in which only one gate of a pair counts, or where it ends.</summary>
public sealed class SingleEntry : Component, ITouched
{
    public bool IsEnter;

    /// <summary>
    /// The value stays on the group until another entry changes it, so a stretch needs one at each
    /// end. Several runners only write the same value again.
    /// </summary>
    void ITouched.OnRunner(PlayerController runner) => runner.Group.singleEntry = IsEnter;
}

/// <summary>Somebody is tied to it. The last rope that is cut lets him go.</summary>
public sealed class RopePeopleController : Component, ICut
{
    /// <summary>From the top, so that his face is seen first.</summary>
    public List<SceneObject> Ropes = [];

    public PlayerController maleRed = null!;
    public SceneObject textTmp = null!;

    protected override void OnStart() => textTmp.Get<TextRenderer>()!.Text = CardRunEnter.HelpStr;

    void ICut.OnCard(CardTrigger card) => MoveToTargetLocation();

    /// <summary>
    /// Each call cuts the first rope in the list that is still active. With none left it returns at
    /// once, so Join is reached a single time.
    /// </summary>
    public void MoveToTargetLocation()
    {
        if (Ropes.Find(rope => rope.IsSelfActive) is not { } next) return;
        next.SetActive(false);
        AudioManager.Instance!.PlaySound(AudioManager.Cut);
        EffectManager.Instance!.PlayBlueRopeBroke(next.Transform.Position - Vector3.UnitZ, 0.4f, Transform.Parent);
        if (Ropes.Exists(rope => rope.IsSelfActive)) return;
        foreach (var part in Object.GetAll<Collider>()) part.Enabled = false;
        textTmp.SetActive(false);
        maleRed.Object.Get<SalvaorController>()!.Join(GetAbove<SlideController>(true)!.Group);
    }
}

/// <summary>The one who was tied: he runs along, and throws cards as well.</summary>
public sealed class SalvaorController : Component
{
    private const float JoinTime = 1, ThrowsAfter = 1.2f;

    public void Join(PeopleController group)
    {
        // With no runner left there is nobody to copy from or stand beside, and he stays where he
        // is.
        if (group.Runners is not [var first, ..]) return;
        var self = Get<PlayerController>()!;
        self.Figure.Object.Feel(Mood.Grin);
        self.Act("run");
        World.Sounds.Play("cheer small");
        // The new parent comes first, because the moves below are in local coordinates and aim at
        // places within the group.
        Transform.SetParent(group.Transform);
        // The two stand mirrored about the middle of the group: if the first has 0.7, he gets
        // -0.7.
        self.distanceX = -first.distanceX;
        first.Transform.LocalMoveXTo(first.distanceX, JoinTime);
        Transform.LocalTurnTo(Vector3.Zero, JoinTime);
        Transform.LocalMoveTo(new(self.distanceX, 0, 0), JoinTime).OnDone(() =>
        {
            // He has it even from somebody who has fallen meanwhile.
            self.forwardDistance = first.forwardDistance;
            self.throwRate = first.throwRate;
            self.isDoubleForm = first.isDoubleForm;
            // What was copied above holds even if the first has fallen; the rest is for two living
            // runners side by side.
            if (first.IsDead) return;
            first.isMoveTarget = true;
            self.isMoveTarget = true;
            group.Get<PosLimit>()!.Set(PeopleController.Together);
        });
        // ThrowsAfter is longer than JoinTime, so range and rate have been copied before his first
        // card. Until then his collider is off.
        CallLater(() =>
        {
            Get<Collider>()!.Enabled = true;
            if (!self.IsDead && group.Course.isSlide) self.ShootCards();
        }, ThrowsAfter);
    }
}
