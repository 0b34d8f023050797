/*
 * Keeps the state of a snake and moves its head, while SnakeModel lays the nodes behind it,
 * SnakePhysics places their colliders and SnakeRenderer skins them. OnCreate binds these helpers,
 * and Init must follow before the nodes are used. HandleInput steps the head along the ground,
 * OnFixedUpdate lets it fall, and OnLateUpdate eases the rotation, lays the nodes and refreshes
 * colliders and mesh. SetPosition hands the head's new place to the model, whose path the body
 * follows. mIsFalling, IsDoingBounus and IsBeingEaten decide what may move the snake.
 */
using System.Collections;
using static SnakeRunner.GameDefine;

namespace SnakeRunner;

/// <summary>A snake: it crawls, grows with its points, and falls where there is no ground.</summary>
public sealed partial class SnakeBehaviour : Component
{
    private const float SlowestShare = 0.3f, LeastScore = 3, MostScore = 50;
    private const float BlinkSeconds = 2, Bottom = -500;

    private readonly SnakePhysics mPhysics = new();
    /// <summary>
    /// Slope and heading. Their product is the rotation aimed at, which OnLateUpdate approaches bit
    /// by bit.
    /// </summary>
    private Quaternion mVerticleRotation = Quaternion.Identity, mHorzontalRotation = Quaternion.Identity;
    private int mScoreNum = 1;
    private int mScore2NodeNumRatio = 7;
    private bool mIsFalling;
    private float mFallVal;
    private MatsSwitch[] mSwitchList = [];
    private ESnakeColor mSnakeColor;
    private SnakeCoat? coat;
    private bool isMouthOpen;

    /// <summary>Units a second.</summary>
    public float mMoveSpeed = 5;

    public float mTorqueSpeed = 25;

    /// <summary>How much quick strokes go further aside.</summary>
    public float mXRatio = 3;

    public Curve mXRatioCurve = Curve.Linear((0, 0), (1, 1));

    /// <summary>Its points, over the head.</summary>
    public SceneObject mUICanvas = null!;

    public TextRenderer mScoreTxt = null!;
    public SpriteRenderer mScoreBg = null!;
    public Transform mHeadTrans = null!;

    /// <summary>As wide and high as the head.</summary>
    public Vector3 headSize = new(0.7f, 0.6f, 0.8f);

    public float mGravityVal = -9.81f;
    public SnakeModel mModel = new();
    public SnakeRenderer mRenderer = new();
    public List<SnakeCoat> coats = [];

    /// <summary>It looks somewhere else than where it crawls: degrees to the right.</summary>
    [NotStored] public float glance;

    [NotStored] public bool EnableFall;

    public int ScoreNum => mScoreNum;
    public Transform HeadTrans => mHeadTrans;
    /// <summary>
    /// Full speed up to 3 points, then a linear loss down to 70 percent at 50 points and beyond: a
    /// mMoveSpeed of 5 becomes 3.5.
    /// </summary>
    public float MoveSpeed => mMoveSpeed * (1 - SlowestShare * (Math.Clamp(mScoreNum, LeastScore, MostScore) - LeastScore) / (MostScore - LeastScore));
    public float BodyRadius => mModel.AllNodes.Count > 0 ? mModel.AllNodes[0].radius : 0.1f;
    /// <summary>
    /// FirstNode and LastNode need at least one node; the indexer throws on an empty body.
    /// </summary>
    public SnakeNode FirstNode => mModel.AllNodes[0];
    public SnakeNode LastNode => mModel.AllNodes[^1];
    public int NodeNum => mModel.AllNodes.Count;
    public bool IsDead { get; private set; }
    public bool IsBeingEaten { get; private set; }
    public bool IsDoingBounus { get; private set; }

    private PhysicsSpace Space => World.Physics3D;

    /// <summary>Somewhat above the ground, or slopes would stop it.</summary>
    private Vector3 HeadMiddle => Transform.Position + new Vector3(0, headSize.Y / 2 + 0.05f, 0);

    public void Init(int scoreNum, int score2NodeNumRatio)
    {
        mScoreNum = scoreNum;
        mScore2NodeNumRatio = score2NodeNumRatio;
        // One point gives BaseNodes; with a ratio of 7, 4 points give 21 nodes more.
        mModel.Init(BaseNodes + score2NodeNumRatio * (scoreNum - 1));
        // Must come after mModel.Init, which sets the body scale back to 0.1 and would undo the
        // thickness that belongs to the score.
        mModel.UpdateByScore(scoreNum);
        mUICanvas.SetActive(true);
        mFallVal = -1;
        IsDead = false;
        IsBeingEaten = false;
        IsDoingBounus = false;
        ShowScore();
        mHeadTrans.Object.Feel(Mood.Usual);
    }

    public void UpdateSnakeColor(ESnakeColor snakeColor, Color pointBgColor)
    {
        mScoreBg.Color = pointBgColor;
        foreach (var part in mSwitchList) part.SetMats(snakeColor, false);
        // The parts above get their materials even if the colour stays; the coat is changed, and
        // the head pulsed, for a new colour. The very first coat comes without a pulse.
        if (coat is not null && mSnakeColor == snakeColor) return;
        mSnakeColor = snakeColor;
        if (coat is not null) mHeadTrans.PunchScale(new(0.3f), 0.3f, 3);
        coat = coats.Find(one => one.Color == snakeColor) ?? coats[0];
        mRenderer.Wear(coat);
        ShowHead();
    }

    /// <summary>
    /// Doors and damage can kill: 3 points less 5 give -2, and the method returns before body and
    /// label change. Other modes stop at 1 point. After a door or damage the body takes its new
    /// length at once, otherwise Simulate adds or drops nodes over time.
    /// </summary>
    public void ChangeScore(EScoreMode scoreMode, int changeNum)
    {
        mScoreNum += changeNum;
        if (scoreMode is EScoreMode.Door or EScoreMode.Damage)
        {
            if (mScoreNum < 1)
            {
                TriggerDead();
                return;
            }

            if (scoreMode == EScoreMode.Damage) TriggerDamage();
        }

        mScoreNum = Math.Max(1, mScoreNum);
        mModel.UpdateByScore(mScoreNum);
        mModel.UpdateNodeNum(BaseNodes + mScore2NodeNumRatio * (mScoreNum - 1));
        if (scoreMode is EScoreMode.Ball or EScoreMode.EatEnemyHead) mModel.PlaySwallowEffect();
        else if (scoreMode is EScoreMode.Door or EScoreMode.Damage) mModel.ApplyNodeNumImmediatly();
        ShowScore();
    }

    public void TriggerDead()
    {
        IsDead = true;
        mUICanvas.SetActive(false);
        mHeadTrans.Object.Feel(Mood.Sad);
    }

    public void TriggerDamage() => StartRoutine(CoroutineBlinkEffect(BlinkSeconds));

    public void OpenMouth() => SetMouth(true);

    public void CloseMouth() => SetMouth(false);

    /// <summary>A frame of crawling, steered by what a finger has moved.</summary>
    public void HandleInput(Vector2 inputDelta)
    {
        if (mIsFalling || IsDoingBounus || IsBeingEaten) return;
        var dt = Clock.Delta;
        var width = World.Device.ScreenSize.X;
        var stroke = MathF.Abs(inputDelta.X);
        // The heading's sideways part against MoveSpeed as its forward part: a stroke over 4
        // percent of the screen gives 0.04 * 25 * 5 = 5, which at a speed of 5 is a turn of 45
        // degrees.
        var steer = MathF.Sign(inputDelta.X) * Math.Clamp(stroke / width, 0, 1) * mTorqueSpeed * 5;
        mHorzontalRotation = Rotation.Towards(new(steer, 0, MoveSpeed));
        // Still the present forward, not the new heading, as the Transform turns later in
        // OnLateUpdate.
        var ahead = Transform.Forward * MoveSpeed * dt;
        var place = Transform.Position;
        // A factor from 1 to 4 with the default values; a stroke over 15 percent of the width is
        // half way along the curve and gives 2.5.
        var aside = mXRatioCurve.At(Math.Min(stroke / (width * 0.3f), 1)) * mXRatio + 1;
        var move = ahead with { X = ClampX(place.X + ahead.X * aside, place + Vector3.UnitY) - place.X };
        // Walls shorten the step first, then the ground is looked for where the shortened step
        // ends.
        SetPosition(place + CheckGround(CheckMovement(move)));
    }

    public void SetPosition(Vector3 pos)
    {
        Transform.Position = pos;
        mModel.ApplyMovement(pos, Transform.Forward);
    }

    /// <summary>
    /// Puts the whole rotation into the heading and clears the slope, which would otherwise be
    /// multiplied in twice. The Transform isn't turned here but eased there by OnLateUpdate.
    /// </summary>
    public void SetRotation(Quaternion rot) => (mHorzontalRotation, mVerticleRotation) = (rot, Quaternion.Identity);

    public void OnEaten() => (IsDead, IsBeingEaten) = (true, false);

    public void EnableNodeEffect(bool on) => mModel.EnableNodeEffect(on);

    public void AddNodeEffect(ISnakeNodeEffect effect) => mModel.AddNodeEffect(effect);

    public void ClearNodeEffect() => mModel.ClearNodeEffect();

    public void ResetSnake()
    {
        // A blink stopped midway doesn't reach its own Appear, so it is called here, or the snake
        // would stay half transparent.
        StopRoutines();
        Appear();
    }

    /// <summary>Comes and goes for a while, and can't be hurt meanwhile.</summary>
    public IEnumerator CoroutineBlinkEffect(float duration)
    {
        foreach (var part in mSwitchList) part.SetMats(mSnakeColor, true);
        yield return null;
        for (var time = 0f; time <= duration; time += Clock.Delta)
        {
            // Runs from 0 to 2 in 0.4 seconds, and the opacity rises to 1 and falls again: at 0.3
            // seconds wave is 1.5 and the opacity 0.5.
            var wave = time * 5 % 2;
            foreach (var part in mSwitchList) part.Renderer.Values.Set("_Color", new Color(1, 1, 1, wave <= 1 ? wave : 2 - wave));
            yield return null;
        }

        Appear();
    }

    protected override void OnCreate()
    {
        mModel.Bind(this);
        mPhysics.Bind(this);
        mRenderer.Bind(this);
        mSwitchList = Object.GetAllBelow<MatsSwitch>(true);
    }

    protected override void OnFixedUpdate()
    {
        if (Transform.Position.Y < Bottom) return;
        // CheckFall also updates mIsFalling and mFallVal, so it must run even when its result is
        // zero.
        if (EnableFall && !IsBeingEaten && CheckFall(Clock.Delta) is var drop && drop != default)
        {
            // Makes the present rotation the one aimed at, so the snake stops turning while it
            // drops.
            SetRotation(Transform.Rotation);
            SetPosition(Transform.Position + drop);
        }

        // Falling alone doesn't end the run: the ray has no length limit, so the level hears of it
        // when there is no ground at any depth below the player.
        if (mIsFalling && WorldManager.Instance!.CurGameState == EGameState.Battle && Get<PlayerBehaviour>() != null
            && Space.Ray(Transform.Position + new Vector3(0, 0.5f, 0), -Vector3.UnitY, mask: MASK_GROUND) is null) WorldManager.Instance.Level.OnPlayerFalled();
    }

    protected override void OnLateUpdate()
    {
        // While it is eaten, CoroutineEatSnake lays the nodes and sets the mesh dirty; Simulate
        // would put them back on the old path.
        if (!IsBeingEaten)
        {
            // Turn first, as the mesh is built in the Transform's own space; then lay the nodes,
            // which colliders and mesh are read from.
            Transform.Rotation = Quaternion.Slerp(Transform.Rotation, mVerticleRotation * mHorzontalRotation, Clock.Share(10));
            mModel.Simulate(Clock.Delta);
            mPhysics.Update(mModel.AllNodes, NodeNum - 1);
            mRenderer.SetDirty();
        }

        mRenderer.Update(mModel.AllNodes);
        mHeadTrans.LocalRotation = Quaternion.Slerp(mHeadTrans.LocalRotation, Rotation.FromEuler(0, glance, 0), Clock.Share(8));
        if (!IsDead) mUICanvas.Transform.Rotation = WorldManager.Instance!.WorldCamera.Transform.Rotation;
    }

    /// <summary>As far aside as the road allows.</summary>
    private float ClampX(float x, Vector3 above)
    {
        // The general road width applies first, then the narrower or wider limits can't exceed it:
        // a road below tightens them to its minX and maxX, which must be in order, or Math.Clamp
        // throws.
        x = Math.Clamp(x, -ROAD_WIDTH / 2, ROAD_WIDTH / 2);
        return Space.Ray(above, -Vector3.UnitY, mask: MASK_GROUND) is { } hit && hit.Object.Get<RoadBehaviour>() is { IsDestroyed: false } road
            ? Math.Clamp(x, road.minX, road.maxX) : x;
    }

    private Vector3 CheckMovement(Vector3 movement)
    {
        // A zero vector can't be normalized; it would give NaN places.
        if (movement == default) return default;
        var way = Vector3.Normalize(movement);
        var length = movement.Length();
        // The sweep starts one unit back, so that a wall already at the nose is still met. That
        // unit is taken off again: a step of 0.1 with a wall at distance 1.04 goes 0.04.
        var hit = Space.Sweep(Probe.Box(headSize, Transform.Rotation), HeadMiddle - way, way, length + 1, MASK_NOT_WALKABLE);
        return hit is { } wall ? way * MathF.Max(0, MathF.Min(wall.Distance - 1, length)) : movement;
    }

    private Vector3 CheckGround(Vector3 movement)
    {
        // Ground counts from 1 unit above the new place to 0.5 below it. Beyond that the step
        // stays as it is, and CheckFall decides about falling.
        if (mIsFalling || Space.Ray(Transform.Position + movement + Vector3.UnitY, -Vector3.UnitY, 1.5f, MASK_GROUND) is not { } hit) return movement;
        mVerticleRotation = Rotation.Towards(Vector3.Cross(hit.Normal, -Vector3.UnitX));
        return movement with { Y = hit.Point.Y - Transform.Position.Y };
    }

    private Vector3 CheckFall(float dt)
    {
        // Zero in the step in which the ground is lost; that step just starts the fall. mFallVal
        // is negative, hence the Abs here and the minus in the result.
        var drop = mIsFalling ? MathF.Abs(mFallVal * dt + mGravityVal * 0.5f * dt * dt) : 0;
        var above = headSize.Y * 1.5f;
        var hit = Space.Sweep(Probe.Box(headSize * new Vector3(0.5f, 1, 0.5f), Transform.Rotation), HeadMiddle + new Vector3(0, above, 0), -Vector3.UnitY,
            above + drop + 0.5f, MASK_GROUND);
        // With the default head, above is 0.9, so ground nearer than 1.05 along the sweep holds
        // the snake. The sweep starts higher up to find ground that the head has sunk into.
        if (hit is { } ground && ground.Distance < above + 0.15f)
        {
            mIsFalling = false;
            mFallVal = 0;
            return default;
        }

        mIsFalling = true;
        mFallVal += mGravityVal * dt;
        return new(0, -drop, 0);
    }

    private void ShowScore()
    {
        mScoreTxt.Text = $"{mScoreNum}";
        mUICanvas.Transform.LocalPosition = new(0, 1 + 0.02f * mScoreNum, 0);
    }

    /// <summary>It doesn't blink any more.</summary>
    private void Appear()
    {
        foreach (var part in mSwitchList)
        {
            part.Renderer.Values.Set("_Color", Color.White);
            part.SetMats(mSnakeColor, false);
        }
    }

    private void SetMouth(bool open)
    {
        if (isMouthOpen == open) return;
        isMouthOpen = open;
        ShowHead();
    }

    private void ShowHead()
    {
        foreach (var other in coats)
        {
            other.Head.SetActive(other == coat && !isMouthOpen);
            // Head and Open may be the same object. It then has to stay visible with an open mouth
            // too, though the line before has just hidden it.
            if (other.Open != other.Head) other.Open.SetActive(other == coat && isMouthOpen);
            else if (other == coat) other.Head.SetActive(true);
        }
    }
}
