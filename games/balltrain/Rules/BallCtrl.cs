using System.Collections;
namespace ZavorUzaz;

public enum BallSqueueState
{
    None,

    /// <summary>The lead is on its way.</summary>
    Jump,

    /// <summary>A sum takes them all, one after the other.</summary>
    Removing,
    Over,
}

/// <summary>
/// The train of balls. The lead hops, the others follow on its way. Only so many are seen as one can tell apart: each of those stands for its share of the
/// rest when it falls or comes home.
/// </summary>
public sealed class BallCtrl : Component
{
    public const int FeverMaxCount = 3;

    private const int MostSeen = 40;
    private const float FirstHeight = 0.5f, FirstTime = 0.5f, SpecialHeight = 0.8f, SpecialTime = 0.6f;
    private const float Near = 0.2f, Aside = 0.15f, Sight = 5, StepAhead = 0.01f;
    private const float AddTime = 0.05f, NextTime = 0.1f, HomeTime = 0.5f, Scatter = 0.1f;

    /// <summary>Adding takes about so many steps at most, however many are added.</summary>
    private const int AddSteps = 24;

    private const float SlowScale = 0.4f, SlowTime = 0.16f;

    public float jumpPower = 1;
    public float jumpCostTime = 1;
    public SceneObject ballPrefab = null!;

    /// <summary>Least distance from ball to ball.</summary>
    public float SingleBallDef = 0.15f;

    /// <summary>Where the lead was.</summary>
    private readonly List<Vector3> ballPath = [];

    private Routine? addBall;
    private int minusNum;

    /// <summary>Still to come out of the others.</summary>
    private int addNum;

    /// <summary>How many of them at a time.</summary>
    private int addStep;

    /// <summary>Behind those that are seen.</summary>
    private int unseen;

    private bool hasMissed;

    /// <summary>Those that are seen, the lead first.</summary>
    public List<Ball> ballList { get; } = [];

    /// <summary>They have left the train, but are still there.</summary>
    public List<Ball> ReMoveBallList { get; } = [];

    [field: NotStored] public Vector3 mJumpTarget { get; private set; }

    [field: NotStored] public BallSqueueState mState { get; private set; }

    /// <summary>White dots that were hit.</summary>
    [field: NotStored] public int curFeverNum { get; private set; }

    public LevelEnter CurLevelEnter => Get<LevelEnter>()!;

    private BattleView View => CurLevelEnter.mBattleView;

    private static SoundManager Sounds => SoundManager.Instance!;

    public void Init(Ball mBall)
    {
        ballList.Clear();
        ballList.Add(mBall);
        ballPath.Clear();
        ReMoveBallList.Clear();
        mState = BallSqueueState.None;
        curFeverNum = 0;
        minusNum = 0;
        addNum = 0;
        unseen = 0;
        hasMissed = false;
    }

    /// <summary>All of the train, with those that are about to pop out.</summary>
    public int GetNum() => ballList.Count + unseen + addNum;

    public void onJump(Vector3 target, bool isBounce, bool isSpec, bool isFirst)
    {
        var lead = ballList[0];
        lead.Transform.KillTweens();
        // All hops are equally long, however near it came.
        if (HasArrived(lead.Transform.Position)) lead.Transform.Position = mJumpTarget;
        mJumpTarget = target;
        mState = BallSqueueState.Jump;
        var (height, time) = isFirst ? (FirstHeight, FirstTime) : (jumpPower, jumpCostTime);
        if (isBounce)
        {
            height = 2 * height;
            time = 2 * time;
        }

        if (isSpec)
        {
            height = SpecialHeight * height;
            time = SpecialTime * time;
        }

        lead.Transform.JumpTo(target, height, time).Ease(Ease.Linear);
    }

    /// <summary>For each frame of play.</summary>
    public void UpdateEvent()
    {
        if (mState != BallSqueueState.Jump) return;
        var place = ballList[0].Transform.Position;
        if (ballPath.Count == 0 || place.Z > ballPath[^1].Z + StepAhead) ballPath.Add(place);
        onBallFollow();
        if (HasArrived(place)) CheckResault();
    }

    /// <summary>Looks at what the lead has come down on.</summary>
    public void CheckResault()
    {
        if (mState != BallSqueueState.Jump) return;
        var ground = See(Aside);
        if (ground == null) ground = See(-Aside);
        if (ground == null) Miss();
        else Land(ground);
    }

    public void AddBall(int addHp)
    {
        var isAdding = addNum != 0;
        addNum += addHp;
        addStep = Math.Max(1, addNum / AddSteps);
        if (isAdding) return;
        Sounds.Sound_Num = 0;
        addBall?.Stop();
        addBall = StartRoutine(DoAddBall());
    }

    public void MinusBall(int minusHp, bool isBounce)
    {
        var lost = Math.Abs(minusHp);
        if (lost >= GetNum())
        {
            minusNum = lost;
            addNum = 0;
            unseen = 0;
            mState = BallSqueueState.Removing;
            StartRoutine(DoMinusBall());
            return;
        }

        // Who has not come out yet goes first, then whoever is last.
        var less = Math.Min(lost, addNum);
        addNum -= less;
        lost -= less;
        less = Math.Min(lost, unseen);
        unseen -= less;
        lost -= less;
        for (; lost > 0; lost--) Drop(ballList.Count - 1);
        CurLevelEnter.onJumpToNext(isBounce, false);
        ShowNumber();
    }

    /// <summary>The level begins again.</summary>
    public void clearAllBall()
    {
        overClear();
        foreach (var ball in ballList.Concat(ReMoveBallList))
            if (ball != null) ball.Object.DestroyNow();
        ballList.Clear();
        ReMoveBallList.Clear();
    }

    public void overClear()
    {
        StopRoutines();
        CancelCalls();
    }

    /// <summary>It may land a little aside.</summary>
    private bool HasArrived(Vector3 place)
    {
        var way = mJumpTarget - place;
        return way.Y * way.Y + way.Z * way.Z < Near * Near;
    }

    private SceneObject? See(float aside) =>
        World.Physics3D.Ray(ballList[0].Transform.Position + new Vector3(aside, 0, 0), -Vector3.UnitY, Sight, 1 << LayerDefine.LAYER_Collider)?.Object;

    private void Land(SceneObject ground)
    {
        var name = ground.Name;
        if (name.Contains("CupCollider")) FallIntoCup(ground.GetAbove<SingleCup>()!);
        else if (name.Contains("LevelEndBoxCollider")) GoHome(ground.GetAbove<LevelEndBox>()!);
        else
        {
            ballList[0].Squash();
            if (name.Contains("Platform")) Hit(ground.GetAbove<Platform>()!);
            else if (name.Contains("Finish")) Cross(ground.GetAbove<BaseHit>());
            else if (name.Contains("FeverCollider")) Hit(ground.GetAbove<FeverPlatform>()!);
            else if (name.Contains("SpcCollider")) Hit(ground.GetAbove<SpcPlatform>()!);
        }
    }

    /// <summary>A step with a sum.</summary>
    private void Hit(Platform step)
    {
        CurLevelEnter.onJumpIn(step);
        var change = step.ChangeNum(GetNum());
        if (change < 0)
        {
            Sounds.Play_debuff_jump();
            MinusBall(change, step.IsBouncy);
            return;
        }

        if (change > 0)
        {
            Sounds.Play_buff_jump();
            AddBall(change);
        }
        else Sounds.Play_normal_jump();
        CurLevelEnter.onJumpToNext(step.IsBouncy, false);
    }

    private void Cross(BaseHit? finish)
    {
        Sounds.Play_normal_jump();
        CurLevelEnter.ReachFinish(GetNum());
        CurLevelEnter.onJumpIn(finish);
        CurLevelEnter.onJumpToNext(false, false);
    }

    /// <summary>A step behind the finish; whoever hits the white dots goes farther.</summary>
    private void Hit(FeverPlatform step)
    {
        if (step.CheckHitPoint(ballList[0]))
        {
            Sounds.Play_finish_white_dot();
            if (++curFeverNum == FeverMaxCount) CurLevelEnter.AddSpecialPlatform();
        }
        else Sounds.Play_normal_jump();
        CurLevelEnter.onJumpIn(step);
        CurLevelEnter.onJumpToNext(false, false);
    }

    private void Hit(SpcPlatform step)
    {
        Sounds.Play_buff_jump();
        CurLevelEnter.onJumpIn(step);
        AddBall(step.ChangeNum(GetNum()));
        CurLevelEnter.onJumpToNext(false, true);
    }

    private void FallIntoCup(SingleCup cup)
    {
        Sounds.Play_debuff_jump();
        CurLevelEnter.onJumpIn();
        TakeLead().Object.SetActive(false);
        // The cup counts each of them.
        if (unseen > 0)
        {
            unseen--;
            Append();
        }

        ShowNumber();
        cup.minusNum();
        if (ballList.Count == 0) End(false);
        else if (cup.curHp > 0) BringNext();
        else CurLevelEnter.onJumpToNext(false, false);
    }

    private void GoHome(LevelEndBox box)
    {
        CurLevelEnter.onJumpIn();
        // Who has not popped out yet comes along with the others.
        (unseen, addNum) = (unseen + addNum, 0);
        var ball = TakeLead();
        if (ballList.Count == 0) box.Guest = ball;
        View.hideUIBallNum();
        ball.Transform.MoveTo(box.ballPos.Position, HomeTime).OnDone(() =>
        {
            if (ball == box.Guest)
            {
                box.Welcome();
                return;
            }

            ball.Transform.Position = box.getNewPos() + new Vector3(World.Dice.Range(-Scatter, Scatter), 0, World.Dice.Range(-Scatter, Scatter));
            ball.DropIn();
            box.Shake();
            Sounds.Play_finish_box();
        });
        if (ballList.Count > 0)
        {
            BringNext();
            return;
        }

        box.playEffect();
        End(true);
    }

    /// <summary>There is nothing below the lead. The next one is at the same place soon: there is still time to turn something under it.</summary>
    private void Miss()
    {
        if (!hasMissed)
        {
            hasMissed = true;
            Clock.Scale = SlowScale;
            CallLater(() => Clock.Scale = 1, SlowTime);
        }

        unseen -= unseen / ballList.Count;
        TakeLead().FallDowm();
        ShowNumber();
        if (ballList.Count == 0) End(false);
        else BringNext();
    }

    private void End(bool isWin)
    {
        mState = BallSqueueState.Over;
        View.hideUIBallNum();
        CurLevelEnter.Settlement(isWin, false);
    }

    private Ball TakeLead()
    {
        var lead = ballList[0];
        lead.Transform.KillTweens();
        ballList.RemoveAt(0);
        ReMoveBallList.Add(lead);
        return lead;
    }

    private Tween BringNext() => ballList[0].Transform.MoveTo(mJumpTarget, NextTime);

    private void Drop(int place)
    {
        var ball = ballList[place];
        ballList.RemoveAt(place);
        ReMoveBallList.Add(ball);
        ball.FallDowm();
    }

    private void ShowNumber() => View.UpdateBallNumValue(ballList.Count + unseen);

    private void Append()
    {
        var made = World.Instantiate(ballPrefab, ballList.Count > 0 ? ballList[^1].Transform.Position : mJumpTarget);
        made.Transform.SetParent(Transform);
        made.SetActive(true);
        var ball = made.Get<Ball>()!;
        ball.init();
        ball.SetSkin(CurLevelEnter.curLv);
        ball.Pop();
        ballList.Add(ball);
    }

    /// <summary>Each stands on the way of the lead, a little behind the one before it.</summary>
    private void onBallFollow()
    {
        var point = ballPath.Count - 1;
        for (var i = 1; i < ballList.Count; i++)
        {
            var before = ballList[i - 1].Transform.Position;
            while (point >= 0 && (ballPath[point].Z > before.Z || Vector3.Distance(ballPath[point], before) < SingleBallDef)) point--;
            if (point < 0) return;
            ballList[i].Transform.Position = ballPath[point];
        }
    }

    private IEnumerator DoAddBall()
    {
        while (addNum > 0)
        {
            var more = Math.Min(addNum, addStep);
            addNum -= more;
            unseen += more;
            if (ballList.Count < MostSeen)
            {
                unseen--;
                Append();
            }

            ShowNumber();
            onBallFollow();
            Sounds.Play_ball_add();
            yield return Wait.Seconds(AddTime);
        }
    }

    private IEnumerator DoMinusBall()
    {
        while (minusNum > 0 && ballList.Count > 0)
        {
            minusNum--;
            Drop(0);
            ShowNumber();
            if (ballList.Count > 0)
            {
                onBallFollow();
                BringNext().OnUpdate(onBallFollow);
            }

            yield return Wait.Seconds(AddTime);
        }

        if (ballList.Count == 0) End(false);
    }
}
