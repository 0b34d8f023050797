/*
 * Carries the acrobat along the drawn line, lets him go, and puts him back for another try.
 * PlayerController leads: OnStartDraw hangs him on the handle, StartMove takes the path,
 * OnStartRun sets off, and each fixed step moves the handle until the path ends. HandleBehaviour
 * switches the joints of the hands, and RoleBehaviour switches his bodies between physics and
 * fixed poses. StartMove must come before OnStartRun, which follows whatever path is stored;
 * OnResetBattle drops that path again.
 */
namespace PathGlider;

/// <summary>The handle with the acrobat below it.</summary>
public sealed class PlayerController : Component, IBattleStateListener
{
    /// <summary>Who has let go and lies somewhere has lost.</summary>
    private const float Patience = 5;

    /// <summary>Degrees by which he turns to where he will fly.</summary>
    private const float Glance = 25;

    public HandleBehaviour mHandle = null!;
    public RoleBehaviour mRole = null!;
    public float mMoveSpeed = 4.2f;

    private Vector3[] mMovePosArr = [];
    /// <summary>
    /// mCurPosIndex is the last point reached, so the handle heads for the one after it.
    /// </summary>
    private int mMovePosNum, mCurPosIndex;
    private bool mIsMoving;
    private float mElpaseTimeWhenBroken;

    /// <summary>By something that is not deadly.</summary>
    [field: NotStored] public bool IsKnockedOff { get; private set; }

    private static WorldManager Flow => WorldManager.Instance!;

    public void InitStartPos(Vector3 startPos, EFaceType faceType)
    {
        Transform.Position = startPos;
        mCurPosIndex = 0;
        mIsMoving = false;
        Transform.LocalRotation = TurnTo(faceType);
    }

    /// <summary>The handle fetches him for another flight.</summary>
    public void GoTo(Vector3 startPos, EFaceType faceType, float seconds)
    {
        Transform.MoveTo(startPos, seconds);
        Transform.LocalTurnTo(TurnTo(faceType), seconds);
    }

    /// <summary>
    /// Each hinge, in the grips as in his body, gets the world's Z axis in its own local terms.
    /// Otherwise the 25 degrees of TurnTo would tilt it against the plane he is kept in.
    /// </summary>
    public void OnStartDraw()
    {
        // Turned with him they would hold him stiff: he only swings from side to side.
        foreach (var hinge in Object.GetAllBelow<HingeJoint>()) hinge.Axis = hinge.Transform.DirectionToLocal(Vector3.UnitZ);
        mHandle.ConnectJoint();
        mRole.StartReady();
        mHandle.Ani.Stop();
    }

    /// <summary>
    /// The array is kept, not copied. It needs at least two points, since Move reads the one after
    /// the current.
    /// </summary>
    public void StartMove(Vector3[] posArr, int posNum) => (mMovePosArr, mMovePosNum) = (posArr, posNum);

    public void OnStartRun()
    {
        mCurPosIndex = 0;
        mIsMoving = true;
        IsKnockedOff = false;
        mElpaseTimeWhenBroken = 0;
        mHandle.Ani.Play();
    }

    /// <summary>He is knocked off, but may still land well.</summary>
    public void OnTriggerBreak()
    {
        // Only a grip that still holds can be knocked off: after the line has ended he is loose
        // anyway, and IsKnockedOff stays false. The handle itself flies on to the end of its line
        // without him.
        if (!mHandle.IsBroken)
        {
            IsKnockedOff = true;
            mHandle.BreakJoint();
        }

        if (Flow.CurGameState == EGameState.Running) SoundManager.Instance!.PlayDamage();
    }

    public void OnTriggerDead(EFxHitType eFxHitType)
    {
        if (!mHandle.IsBroken) mHandle.BreakJoint();
        // Several parts may touch deadly things; only the first touch counts, so the sound and the
        // failure come once.
        if (mRole.IsDead) return;
        if (eFxHitType is EFxHitType.Fire or EFxHitType.DropMagma) mRole.ChangeCharring();
        mRole.TriggerDead();
        SoundManager.Instance!.PlayDead();
        Flow.OnFail();
    }

    /// <returns>False when he does not live to see it, or the flight is already over.</returns>
    public bool OnTriggerDestination()
    {
        // The grip opens before the tests, so he is let go even when the landing does not count.
        if (!mHandle.IsBroken) mHandle.BreakJoint();
        if (mRole.IsDead || Flow.CurGameState != EGameState.Running) return false;
        Flow.OnSuccess();
        return true;
    }

    /// <summary>
    /// Leaves the joints as they are; they connect in OnStartDraw.
    /// </summary>
    public void OnResetBattle(float duration)
    {
        mHandle.Transform.LocalMoveTo(Vector3.Zero, duration);
        mRole.ResetTrans(duration);
        mMovePosArr = [];
        mMovePosNum = 0;
        mIsMoving = false;
        mHandle.Ani.Stop();
    }

    protected override void OnFixedUpdate()
    {
        if (mIsMoving) Move(mMoveSpeed * Clock.FixedStep);
        if (!mHandle.IsBroken || Flow.CurGameState != EGameState.Running) return;
        // Counts only while he is loose and the flight is running, from 0 with each run.
        mElpaseTimeWhenBroken += Clock.FixedStep;
        if (mElpaseTimeWhenBroken > Patience) Flow.OnFail();
    }

    /// <summary>Never so far that one sees his back.</summary>
    private static Quaternion TurnTo(EFaceType faceType) => Rotation.FromEuler(0, faceType == EFaceType.Left ? Glance : 0, 0);

    /// <summary>
    /// Spends one step's budget along the line, over several points if they are close. With 0.3 to
    /// spend and points 0.1 and then 0.5 further on, it reaches the first, has 0.2 left and goes
    /// 0.2 / 0.5 = 0.4 of the way to the second. A doubled point has distance 0 and is passed
    /// without a division.
    /// </summary>
    private void Move(float budget)
    {
        var place = mHandle.Body.Transform.Position;
        while (mIsMoving)
        {
            var next = mMovePosArr[mCurPosIndex + 1];
            var distance = Vector3.Distance(place, next);
            if (budget < distance)
            {
                place = Vector3.Lerp(place, next, budget / distance);
                break;
            }

            place = next;
            budget -= distance;
            // Reaching index mMovePosNum - 1 ends the line and lets him go in this same step; what
            // is left of the budget is dropped.
            if (++mCurPosIndex >= mMovePosNum - 1) OnMoveComplete();
        }

        mHandle.Body.MoveTo(place);
    }

    private void OnMoveComplete()
    {
        mIsMoving = false;
        if (!mHandle.IsBroken) mHandle.BreakJoint();
    }
}

/// <summary>Flies through everything, and holds him until it lets go.</summary>
public sealed class HandleBehaviour : Component
{
    private Joint[] mConnectedJointList = [];

    public ClipPlayer Ani => GetBelow<ClipPlayer>()!;

    public Body3D Body => Get<Body3D>()!;

    [field: NotStored] public bool IsBroken { get; private set; }

    public void BreakJoint() => Hold(false);

    public void ConnectJoint() => Hold(true);

    protected override void OnCreate()
    {
        mConnectedJointList = Object.GetAllBelow<Joint>();
        // Without detection the handle passes through walls and saws, and only the acrobat is
        // caught by them.
        Body.Detection = Detection.Off;
    }

    private void Hold(bool isHeld)
    {
        IsBroken = !isHeld;
        // Switched off, not removed, so the same joints can hold him on the next try.
        foreach (var joint in mConnectedJointList) joint.Enabled = isHeld;
    }
}

/// <summary>The acrobat: a body for each part that can dangle.</summary>
public sealed class RoleBehaviour : Component
{
    private const float Deep = -8, Rising = 0.45f;

    private static readonly Color Charred = Color.Rgb(0x4A4155);

    public float mMassRatio = 1;

    private Body3D[] mBodyList = [];
    /// <summary>
    /// In the order of mBodyList, the local pose of each body as it was built; ResetTrans relies on
    /// the shared index.
    /// </summary>
    private (Vector3 Place, Quaternion Turn)[] poses = [];
    private bool mIsCheckY;

    [field: NotStored] public bool IsDead { get; private set; }

    public Vector3 Place => mBodyList[0].Transform.Position;

    /// <summary>He hangs freely, and looks as he should.</summary>
    public void StartReady()
    {
        foreach (var body in mBodyList)
        {
            body.Kind = BodyKind.Dynamic;
            body.Detection = Detection.Discrete;
            body.Drag = 0.3f;
        }

        // This also takes off the dark colour that ChangeCharring gave him.
        Paint(Color.White);
        Object.Feel(Mood.Grin);
    }

    public void ResetTrans(float t)
    {
        IsDead = false;
        mIsCheckY = false;
        foreach (var (i, body) in mBodyList.Index())
        {
            // Taken out of physics first, or gravity and hits would work against the tweens.
            body.Kind = BodyKind.Kinematic;
            body.Detection = Detection.Off;
            body.Transform.LocalMoveTo(poses[i].Place, t);
            body.Transform.LocalTurnTo(poses[i].Turn, t);
        }
    }

    public void ChangeCharring() => Paint(Charred);

    public void TriggerDead()
    {
        IsDead = true;
        mIsCheckY = true;
        Object.Feel(Mood.Sad);
    }

    /// <summary>He comes up again with both arms in the air, and cream on his nose.</summary>
    /// <param name="place">Where he sits.</param>
    public void Land(Vector3 place)
    {
        ResetTrans(Rising);
        // ResetTrans has just sent the first body to its old pose. That tween must end before
        // another takes it to the cake, or the two would pull at once.
        mBodyList[0].Transform.KillTweens();
        mBodyList[0].Transform.MoveTo(place, Rising).Ease(Ease.BackOut);
        mBodyList[0].Transform.LocalTurnTo(poses[0].Turn, Rising);
        Object.Feel(Mood.Grin);
    }

    protected override void OnCreate()
    {
        mBodyList = Object.GetAllBelow<Body3D>();
        poses = [.. mBodyList.Select(body => (body.Transform.LocalPosition, body.Transform.LocalRotation))];
        foreach (var body in mBodyList)
        {
            body.Kind = BodyKind.Kinematic;
            // Applied once, at creation; changing the ratio later has no effect.
            body.Mass *= mMassRatio;
        }
    }

    protected override void OnLateUpdate()
    {
        // Once dead and below -8 he is held still instead of falling on. The check then switches
        // itself off until he dies again.
        if (!mIsCheckY || mBodyList[0].Transform.Position.Y >= Deep) return;
        mIsCheckY = false;
        foreach (var body in mBodyList) body.Kind = BodyKind.Kinematic;
    }

    private void Paint(Color color)
    {
        foreach (var part in Object.GetAllBelow<MeshRenderer>()) part.Values.Set("_Color", color);
    }
}
