/*
 * Runs the two jumpers of a race and the dots that show the player how to throw. init collects a
 * lane's trampolines and stands, both sorted by falling Z, so that one index serves both lists; it
 * must run before the first bounce. startJump sets off a loop of JumpUp and JumpDown that puts a
 * ball into empty hands at the bottom. The player throws on a tap, the AI after a wait, a dice
 * roll and a computed height. When a stand is cleared the level calls MoveToNext, which flies the
 * jumper to the next mat, where onFlyOver starts the loop again.
 */
namespace DaroVova;

public enum PlayerState
{
    Stand,
    Jump_Up,
    Jump_Down,
    Flying,
    Resault,
}

/// <summary>Somebody who bounces on a trampoline with a ball in his hands, and flies on when his hoops are done.</summary>
public abstract class BaseMan : Component
{
    /// <summary>
    /// The flips take half a second less than the flight, so he is upright again before he lands.
    /// </summary>
    private const float FlySeconds = 2.5f, FlipSeconds = 2, ThreeFlips = 1080;

    /// <summary>In flight he turns about his middle, and is seen so far above his way: where he is, the camera has the lower edge of the picture.</summary>
    private const float Middle = 1.3f, Lift = 3;

    public bool isAI;
    public float Jump_CostTime = 1;
    public float Jump_Height = 7;
    public Vector3 Ball_ShootForce = new(0, 6, -6);
    public Transform mBallRoot = null!;
    public SceneObject BallPrefab = null!;
    public Vector3 privotY = new(0, 1, 0);

    /// <summary>His model; its clips are "Fanggun", "Jump", "Shoot", "Victory" and "Lose".</summary>
    public ClipPlayer mAnimator = null!;

    /// <summary>Holds all that is seen of him.</summary>
    public Transform Look = null!;

    /// <summary>
    /// The half of the bounce that runs now. Its OnDone starts the other half, so the loop goes on
    /// until Still kills it.
    /// </summary>
    private Tween? bounce;
    private float flown;

    [field: NotStored] public PlayerState mPlayerState { get; protected set; }

    /// <summary>
    /// Index into Trampolines and BaseParts alike. It equals Trampolines.Count once the lane is
    /// done, so a lookup after that has to clamp it.
    /// </summary>
    [field: NotStored] public int mTrampoIndex { get; protected set; }

    /// <summary>
    /// The mat he bounces on or, from the start of a flight, the one he is flying to.
    /// </summary>
    [field: NotStored] public Vector3 curTrampoPos { get; protected set; }

    /// <summary>In his hands; null after a throw.</summary>
    [field: NotStored] public Ball? mBall { get; protected set; }

    public List<Trampoline> Trampolines { get; } = [];

    public List<BasePart> BaseParts { get; } = [];

    protected static LevelEnter curLevelEnter => DaroVovaEnter.Instance.curLevelEnter!;

    /// <summary>Finds his lane, and stands at its beginning.</summary>
    public virtual void init()
    {
        var pieces = Enumerable.Range(0, curLevelEnter.Transform.ChildCount).Select(i => curLevelEnter.Transform[i].Object).ToArray();
        mTrampoIndex = 0;
        mPlayerState = PlayerState.Stand;
        Trampolines.Clear();
        // Throws go towards smaller Z, so the highest Z is the start of the lane.
        Trampolines.AddRange(pieces.Where(piece => piece.Name.Contains("Trampoline")).Select(piece => piece.Get<Trampoline>()!)
            .Where(stop => stop.isAI == isAI).OrderByDescending(stop => stop.Transform.Position.Z));
        BaseParts.Clear();
        BaseParts.AddRange(pieces.Select(piece => piece.Get<BasePart>()!).Where(part => part != null && (part.isAI == isAI || part.isBossHoopStand))
            .OrderByDescending(part => part.Transform.Position.Z));
        // A boss stand is in both lanes and is numbered by each jumper's init in turn. The last
        // number stays, so it must have the same place in both lanes.
        foreach (var (i, part) in BaseParts.Index()) part.initIndex(i);
        StopBallsAhead();
        curTrampoPos = Trampolines[0].Transform.Position;
        Transform.Position = curTrampoPos + privotY;
        Play("Fanggun");
        AddBall();
    }

    /// <summary>
    /// Called at the bottom of each bounce and on landing. A ball that was not thrown is kept, so
    /// there is at most one throw per bounce.
    /// </summary>
    public void AddBall()
    {
        if (mBall != null) return;
        mBall = World.Instantiate(BallPrefab, mBallRoot).Get<Ball>()!;
        mBall.Object.SetActive(true);
        mBall.Transform.LocalPosition = default;
        // Kinematic, so that gravity does not pull the ball out of his hands.
        mBall.Get<Body3D>()!.Kind = BodyKind.Kinematic;
    }

    public void startJump()
    {
        // Stays Jump_Up on the way down too, because JumpDown does not change the state; the AI
        // relies on that to throw in both halves.
        mPlayerState = PlayerState.Jump_Up;
        JumpUp();
    }

    /// <summary>
    /// Ends his race: the bounce or flight stops, the ball in his hands goes, and the new state
    /// keeps the AI from throwing.
    /// </summary>
    public void Rsault(bool isWin)
    {
        mPlayerState = PlayerState.Resault;
        Still();
        if (mBall != null) mBall.Object.Destroy();
        mBall = null;
        Play(isWin ? "Victory" : "Lose");
        mAnimator.Object.Feel(isWin ? Mood.Grin : Mood.Sad);
    }

    /// <summary>On his place of the podium, with his face to the player.</summary>
    public void Stand(Vector3 place)
    {
        Still();
        Transform.Position = place;
        Transform.Euler = default;
    }

    public virtual void OnReSet()
    {
        // Calls still waiting from the last race, such as the player's delayed settlement, would
        // otherwise run in the new one.
        CancelCalls();
        Still();
        Transform.Euler = default;
        if (mBall != null) mBall.Object.DestroyNow();
        mBall = null;
    }

    /// <summary>How many hoops he has done.</summary>
    public int getCompNum() => BaseParts.Sum(part => part.getCompNum());

    public int GetPartLengh() => BaseParts.Count;

    /// <summary>Straight from point to point, at an even pace.</summary>
    public void Glide(Vector3[] points, float seconds, Action done) =>
        Transform.MoveAlong(new([Transform.Position, .. points], SplineKind.Straight), seconds).Ease(Ease.Linear).OnDone(done);

    /// <summary>
    /// Still has to come before Glide and SpinTo, since it kills the tweens on the same transform.
    /// The state is Flying from here until onFlyOver, which blocks throws and turns on the lift in
    /// OnLateUpdate.
    /// </summary>
    public void onFlyToNextStep(Vector3 targetPos)
    {
        curTrampoPos = targetPos;
        mPlayerState = PlayerState.Flying;
        flown = 0;
        Still();
        var from = Transform.Position;
        Glide(LevelEnter.Bezier2Path(from, curLevelEnter.Above(from, targetPos), targetPos), FlySeconds, onFlyOver);
        // Three whole turns, so the end angle looks the same as the start.
        Transform.SpinTo(Transform.LocalEuler with { X = Transform.LocalEuler.X - ThreeFlips }, FlipSeconds);
        mAnimator.Object.Feel(Mood.Grin);
        World.Effects.Play("dust", from);
    }

    /// <summary>The next mat is there.</summary>
    protected virtual void onFlyOver()
    {
        // Clears what the spin and the lift have left over. The path ends on the mat itself, so
        // privotY is added to set him at the bottom of his bounce.
        Transform.LocalEuler = Look.LocalPosition = default;
        Transform.Position = curTrampoPos + privotY;
        World.Effects.Play("dust", curTrampoPos);
        AddBall();
        startJump();
    }

    protected virtual void UpdateEvent() { }

    /// <summary>
    /// Shared by both MoveToNext methods, which check first that index is his present stand. After
    /// the last trampoline no flight starts and he goes on bouncing; the caller sees that
    /// mTrampoIndex has reached the count and ends the race.
    /// </summary>
    protected void Advance(int index)
    {
        mTrampoIndex = index + 1;
        // A boss stand stays up, because the other jumper may still need it.
        if (!BaseParts[index].isBossHoopStand) BaseParts[index].Sink();
        if (mTrampoIndex >= Trampolines.Count) return;
        onFlyToNextStep(Trampolines[mTrampoIndex].Transform.Position);
        StopBallsAhead();
    }

    /// <summary>
    /// Needs a ball in his hands. The ball leaves its parent first, so that it no longer moves
    /// along with him, and mBall becomes null so that the next AddBall brings a new one.
    /// </summary>
    protected void Throw()
    {
        var ball = mBall!;
        ball.Transform.SetParent(null);
        ball.Throw(Ball_ShootForce);
        mBall = null;
        Play("Shoot");
        mAnimator.Transform.PunchScale(new(-0.08f, 0.12f, -0.08f), 0.25f, 2);
    }

    protected void Play(string state)
    {
        // Turns the state names used here into the clips that are played; a name not listed,
        // "Lose" among them, plays "sad".
        mAnimator.Play(state switch { "Fanggun" => "idle", "Jump" => "cheer", "Shoot" => "throw", "Victory" => "dance", _ => "sad" }, 0.12f);
    }

    protected override void OnStart() => mAnimator.Speed = 1.2f;

    protected override void OnUpdate() => UpdateEvent();

    protected override void OnLateUpdate()
    {
        if (mPlayerState != PlayerState.Flying) return;
        flown += Clock.Delta;
        var share = MathF.Min(1, flown / FlySeconds);
        // Taking Up times Middle away turns him about his middle instead of his feet. The lift is
        // a parabola: nothing at share 0 and 1, and 4 * 3 * 0.5 * 0.5 = 3 halfway.
        Look.Position = Transform.Position + Vector3.UnitY * (Middle + 4 * Lift * share * (1 - share)) - Transform.Up * Middle;
    }

    private void StopBallsAhead()
    {
        // True for mats he has yet to reach, false for the one he is on or flying to and for those
        // behind him.
        foreach (var (i, stop) in Trampolines.Index()) stop.setCanStopBall(i > mTrampoIndex);
    }

    private void Still()
    {
        bounce?.Kill();
        Transform.KillTweens();
        Look.LocalPosition = default;
    }

    private void JumpUp()
    {
        Play("Jump");
        if (!isAI) SoundManager.Instance!.PlayTrampoline();
        // After the last stand the index is one past the end while he still bounces, so the last
        // mat gives.
        Trampolines[Math.Min(mTrampoIndex, Trampolines.Count - 1)].Give();
        bounce = Transform.MoveYTo(curTrampoPos.Y + privotY.Y + Jump_Height, Jump_CostTime).Ease(Ease.CubicOut).OnDone(JumpDown);
    }

    private void JumpDown() => bounce = Transform.MoveYTo(curTrampoPos.Y + privotY.Y, Jump_CostTime).Ease(Ease.CubicIn).OnDone(() =>
    {
        AddBall();
        JumpUp();
    });
}

/// <summary>Throws when one taps.</summary>
public sealed class Player : BaseMan
{
    private const float LastLook = 0.5f;

    /// <summary>So long after he has left the mat one sees his face again, and time slows down for that.</summary>
    private const float FaceTime = 1.45f, SlowScale = 0.5f, SlowTime = 0.16f;

    /// <summary>Says until the race begins who one is.</summary>
    public LookCamera Label = null!;

    public override void OnReSet()
    {
        base.OnReSet();
        // The base has just cancelled the call that would end the slow motion, so the scale is put
        // back here.
        Clock.Scale = 1;
    }

    public override void init()
    {
        base.init();
        Label.Object.SetActive(true);
        Label.setTarget(curLevelEnter.mCameraFollow.Transform);
    }

    public void ShootBall()
    {
        // Without a ball the tap is lost; the next ball comes at the bottom of the bounce.
        if (mBall == null || mPlayerState == PlayerState.Flying) return;
        Throw();
        GameSigns.HideHint(World);
    }

    public void MoveToNext(int index)
    {
        // Drops news of a stand that is not his present one.
        if (index != mTrampoIndex) return;
        Advance(index);
        if (mTrampoIndex >= Trampolines.Count)
        {
            // From now on the level ignores cleared stands, so the AI cannot win by one during the
            // last look.
            mPlayerState = PlayerState.Resault;
            GameEntry.Of(World)?.IsWon = true;
            CallLater(() => curLevelEnter.Settlement(false, false), LastLook);
            return;
        }

        // Stands of the other lane that the player has now passed; Hide leaves boss stands alone.
        foreach (var passed in curLevelEnter.mAi.BaseParts.Take(mTrampoIndex)) passed.Hide();
        curLevelEnter.mCameraFollow.isFollow = true;
        curLevelEnter.mBattleView.ShowProcess_Player(mTrampoIndex, true);
        CallLater(() => Clock.Scale = SlowScale, FaceTime);
        CallLater(() => Clock.Scale = 1, FaceTime + SlowTime);
    }

    protected override void UpdateEvent()
    {
        // No trampolines means init has not run yet. The tap that starts the race does not throw.
        if (Trampolines.Count == 0 || !World.Input.WentDown || World.Pointers.IsOverInterface()) return;
        if (curLevelEnter.mGameState == GameState.Ready) curLevelEnter.firstShoot();
        else if (curLevelEnter.mGameState == GameState.Playing) ShootBall();
    }

    protected override void onFlyOver()
    {
        base.onFlyOver();
        // The camera follows during flights and rests while he bounces, so it does not go up and
        // down with him.
        curLevelEnter.mCameraFollow.isFollow = false;
    }
}

/// <summary>
/// Small balls on the way of a good throw into the first hoop of the early levels. They swell while his hands are at the right height.
/// A hoop that goes up and down or to and fro has none: it is somewhere else when the ball comes.
/// </summary>
public sealed class ThrowGuide : Component
{
    private const float First = 0.1f, Reach = 0.3f, Swollen = 1.5f;
    private const int LastLevel = 5;

    public Player Thrower = null!;
    public Transform[] Dots = [];

    protected override void OnStart()
    {
        if (GameEntry.Of(World)!.levelId > LastLevel) Object.Destroy();
    }

    protected override void OnLateUpdate()
    {
        var hand = Thrower.mBallRoot.Position;
        var force = Thrower.Ball_ShootForce;
        // Stays 0 unless the first stand is open and holds still, so the dots shrink away once a
        // hoop is done.
        var size = 0f;
        if (Thrower is { mTrampoIndex: 0, BaseParts: [var part, ..] } && part is not (BackboardUpDown or BackboardFrontBack) && part.getCompNum() == 0)
        {
            var hoop = part.getTigPos();
            // Height a good throw starts from, not where the hands are now: the dots stay on the
            // ideal arc while he moves past it.
            var height = AIPlayer.HeightFor(hoop, hand.Z, force);
            var seconds = (hoop.Z - hand.Z) / force.Z;
            size = MathF.Abs(hand.Y - height) < Reach ? Swollen : 1;
            foreach (var (i, dot) in Dots.Index())
            {
                // Spreads the dots from a tenth of the way to short of the hoop. With nine dots
                // the first is at 0.1 and the last at 0.1 + 0.9 * 8 / 9 = 0.9.
                var time = seconds * (First + (1 - First) * i / Dots.Length);
                dot.Position = new(hand.X, height + force.Y * time - AIPlayer.Gravity * time * time / 2, hand.Z + force.Z * time);
            }
        }

        foreach (var dot in Dots) dot.LocalScale = Vector3.Lerp(dot.LocalScale, new(size), Clock.Share(16));
    }
}

/// <summary>Throws by himself, now and then, and not always well.</summary>
public sealed class AIPlayer : BaseMan
{
    public const float Gravity = 9.81f;

    private const float HandAboveFeet = 0.05f, Aim = 0.2f, Clear = 1;

    private LevelStaticItem curlevelSI = null!;
    private float lastShootTime;

    /// <summary>Height of his hands in this picture.</summary>
    private float hands;

    /// <summary>Seconds from one throw to the next.</summary>
    [field: NotStored] public float defTime { get; private set; } = 3;

    /// <summary>He has made up his mind, and waits for the right height.</summary>
    [field: NotStored] public bool CanShoot { get; private set; }

    [field: NotStored] public float ShootPosY { get; private set; }

    /// <summary>
    /// Height of his hands at the bottom of the bounce; Jump_Height above it is the top.
    /// </summary>
    private float Low => curTrampoPos.Y + privotY.Y + mBallRoot.LocalPosition.Y + HandAboveFeet;

    public override void init()
    {
        base.init();
        curlevelSI = StaticPool.Levels.GetByKey(curLevelEnter.curLv)!;
        CanShoot = false;
        lastShootTime = 0;
        defTime = curlevelSI.AiShotInterval;
    }

    public void MoveToNext(int index)
    {
        if (index != mTrampoIndex) return;
        Advance(index);
        if (mTrampoIndex >= Trampolines.Count) curLevelEnter.Settlement(true, false);
        else curLevelEnter.mBattleView.ShowProcess_Ai(mTrampoIndex, true);
    }

    /// <summary>How many of a hundred he hits now.</summary>
    public int getCurRate() => (getCompNum() - curLevelEnter.mPlayer.getCompNum()) switch
    {
        >= 4 => curlevelSI.AiLead4target,
        3 => curlevelSI.AiLead3target,
        2 => curlevelSI.AiLead2target,
        1 => curlevelSI.AiLead1target,
        0 => curlevelSI.AiDrawPlayer,
        -1 => curlevelSI.AiFall1target,
        -2 => curlevelSI.AiFall2target,
        -3 => curlevelSI.AiFall3target,
        _ => curlevelSI.AiFall4target,
    };

    /// <summary>From which height a ball falls into a place.</summary>
    public static float HeightFor(Vector3 target, float from, Vector3 force)
    {
        // Flight time follows from Z alone, so force.Z must not be 0. With force (0, 6, -6) and a
        // hoop 6 further on, time is 1 and the ball rises 6 - 4.905 = 1.095, so it must start
        // 1.095 below the hoop.
        var time = (target.Z - from) / force.Z;
        return target.Y - (force.Y * time - Gravity * time * time / 2);
    }

    protected override void UpdateEvent()
    {
        // The wait does not count during a flight, and what has been waited before it is kept.
        if (mPlayerState != PlayerState.Jump_Up) return;
        var before = hands;
        hands = mBallRoot.Position.Y;
        if (!CanShoot)
        {
            lastShootTime += Clock.Delta;
            if (lastShootTime > defTime) Decide();
        }
        // On a slow machine they pass the right height between two pictures.
        else if (mBall != null && MathF.Min(before, hands) < ShootPosY + Aim && MathF.Max(before, hands) > ShootPosY - Aim)
        {
            // Puts the ball at the exact height, since the hands may be past it. With ShootPosY 5
            // and hands going from 4.5 to 5.6 the test passes and the ball starts at 5.
            mBall.Transform.Position = mBall.Transform.Position with { Y = ShootPosY };
            Throw();
            CanShoot = false;
        }
    }

    protected override void onFlyOver()
    {
        base.onFlyOver();
        // A height chosen for the last stand is of no use at this one.
        CanShoot = false;
        defTime = curlevelSI.AiShotInterval;
    }

    /// <summary>
    /// Chooses the height of the next throw; UpdateEvent waits until the hands get there. The roll
    /// decides between the ideal height and one that is off on purpose.
    /// </summary>
    private void Decide()
    {
        CanShoot = true;
        lastShootTime = 0;
        mAnimator.Object.Feel(getCompNum() >= curLevelEnter.mPlayer.getCompNum() ? Mood.Grim : Mood.Sad);
        World.Sounds.Play("gear", 0.4f);
        var hits = World.Dice.Range(0, 100) <= getCurRate();
        var low = Low;
        var high = Low + Jump_Height;
        var part = BaseParts[Math.Min(mTrampoIndex, BaseParts.Count - 1)];
        var ideal = HeightFor(part.getTigPos(), mBallRoot.Position.Z, Ball_ShootForce);
        ShootPosY = ideal;
        if (hits)
        {
            // His hands do not reach the ideal height: at boxes any height will do, elsewhere he
            // takes the nearest one he can reach.
            if (ideal < low || ideal > high) ShootPosY = part is IOnBoxes ? World.Dice.Range(low, high) : Math.Clamp(ideal, low, high);
            return;
        }

        // A miss keeps at least Clear away from the ideal height, on the side with more room. With
        // low 2, high 9 and ideal 5, above is 6 and below is 4, so room 3 beats floor 2 and he
        // throws from between 6 and 9.
        var above = MathF.Max(MathF.Min(high, ideal + Clear), low);
        var below = MathF.Min(MathF.Max(low, ideal - Clear), high);
        var room = high - above;
        var floor = below - low;
        if (room > 0 && room > floor) ShootPosY = World.Dice.Range(above, high);
        else if (floor > 0) ShootPosY = World.Dice.Range(low, below);
    }
}
