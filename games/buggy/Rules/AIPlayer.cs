/*
 * Steers the rival and sets his pace. Each fixed step first looks for something to swerve round
 * and then for a part to fetch; both end in Turn, which locks further decisions until the turn is
 * over or its target is forgotten. Each late update measures the gap to the player and moves
 * CurState between its four values. The state reaches back into the steering: while he waits far
 * ahead, he swerves round parts instead of fetching them. Chances come from the level's rules and
 * are drawn against a die.
 */
namespace PartsRace;

public enum AiState
{
    /// <summary>
    /// In this state the dice decide whether he avoids an obstacle; in the others he tries to
    /// without a draw.
    /// </summary>
    Normal,

    /// <summary>He catches up.</summary>
    RunAfter,

    /// <summary>He keeps pace.</summary>
    RunAfterStay,

    /// <summary>Far ahead he waits.</summary>
    SlowWait,
}

/// <summary>What the rival thinks: where to steer, and how to keep the race close.</summary>
public sealed class AIPlayer : Component
{
    private const float Swerve = 35, SwerveTime = 0.65f, TurnTime = 0.5f;

    /// <summary>Above this speed he turns for a shorter time, so that he comes no farther aside.</summary>
    private const float FastSwerve = 32;

    /// <summary>So far behind the player the camera is.</summary>
    private const float EyeBehind = 15;

    /// <summary>He looks round him in a box of this size.</summary>
    private static readonly Vector3 Sight = new(4);

    /// <summary>How far ahead he sees.</summary>
    public float warmingDistance = 22;

    /// <summary>
    /// targetCollectable also holds the obstacle he is dealing with. The other two remember the
    /// part he last refused and the last thing his sweep decided on, so that one object is not
    /// judged anew at each step.
    /// </summary>
    private SceneObject? targetCollectable, ingoreObject, ingoreOBstacleObject;
    private PlayerMove playerMove = null!;
    private Player runner = null!;
    private PlayerFadeOut shadow = null!;
    /// <summary>
    /// While this is set, he looks for neither obstacles nor parts.
    /// </summary>
    private bool isMoveWarming;
    private Tween? rotateTweener;

    [field: NotStored] public AiState CurState { get; set; }

    /// <summary>How fast the player was when he began to keep pace.</summary>
    [field: NotStored] public float RunAfterStaySpeed { get; private set; }

    /// <summary>By how much the player is ahead of him.</summary>
    internal float Behind
    {
        get
        {
            // Positive means the player leads. A missing player, level or distance gives 0, which
            // reads as level with him.
            var player = Manager.Runner;
            if (player == null || Manager.CurLevel == null) return 0;
            return Manager.GetCurDistance(player.Transform) is { } theirs && Manager.GetCurDistance(Transform) is { } own ? theirs - own : 0;
        }
    }

    private static GameManager Manager => GameManager.Instance!;

    private static LevelStaticItem Rules => Manager.LevelStaticItem;

    public void CheckCollectable()
    {
        // He looks along a T: straight ahead, then from its far end to the left and to the right.
        // With 22 as the distance the bar is 44 wide.
        var eye = Transform.Position + Transform.Up + Transform.Forward * warmingDistance;
        SceneObject?[] seen =
        [
            Look(Transform.Position + Transform.Up, eye), Look(eye, eye - Transform.Right * warmingDistance),
                Look(eye, eye + Transform.Right * warmingDistance),
        ];
        var candidates = seen.OfType<SceneObject>().ToList();
        if (candidates.Count == 0) return;
        targetCollectable = candidates.Count == 1 ? candidates[0] : GetTargetByLevel(candidates, Transform.Position);
        if (targetCollectable == ingoreObject) return;
        // With a chance of 70, a draw of 71 refuses the part and a draw of 70 takes it. A refused
        // part is remembered, or he would draw for it again at the next step.
        if (Rules.AiCollectPro < Draw("捡零件随机数"))
        {
            ingoreObject = targetCollectable;
            return;
        }

        var way = targetCollectable.Transform.Position - Transform.Position;
        // Height is dropped from both directions, so that a part on a slope does not spoil the
        // angle. No action follows the turn: he holds the heading until Forget or a bend releases
        // him.
        Turn(Maths.SignedAngle(Transform.Forward with { Y = 0 }, way with { Y = 0 }, Vector3.UnitY), TurnTime, null);
    }

    /// <summary>A turbo bottle first; else the better, the greater and the nearer part.</summary>
    public SceneObject GetTargetByLevel(List<SceneObject> candidates, Vector3 position)
    {
        // Bottles are picked before the sort, because PartOf needs a Collectable, which a bottle
        // need not carry.
        if (candidates.Find(static thing => thing.Tag == TagsDefine.TagNos) is { } bottle) return bottle;
        return candidates.OrderByDescending(static thing => PartOf(thing).Lv).ThenByDescending(static thing => PartOf(thing).Type)
            .ThenBy(thing => Vector3.Distance(thing.Transform.Position, position)).First();
    }

    public void OnTriggerCollectable()
    {
        // The turn has to end before Forget straightens him, since a running one would go on
        // changing his heading.
        rotateTweener?.Finish();
        Forget();
    }

    public void OnRunAfterEnd()
    {
        Log.Info("ai结束加速");
        CurState = AiState.Normal;
    }

    /// <summary>Whoever has next to nothing gets a body.</summary>
    public void CheckAiVehicle()
    {
        if (!runner.Parts.CheckByCount(3) || runner.Parts.CheckIsHaveBody()) return;
        var level = World.Dice.Range(1, 3);
        for (var i = 0; i < StaticPool.Parts.Count; i++)
        {
            // The first body of the drawn level in the pool is taken; if there is none, he stays
            // as he is.
            if (StaticPool.Parts.Get(i) is not { } part || part.Kind != CollectableType.Body || part.Lv != level) continue;
            runner.Parts.OnTriggerCollectable(part);
            runner.Vehicle.AddBodyByName(level == 1 ? "BodyPart3" : "BodyPart5");
            runner.Seat();
            return;
        }
    }

    protected override void OnCreate()
    {
        playerMove = Get<PlayerMove>()!;
        runner = Get<Player>()!;
        shadow = Get<PlayerFadeOut>()!;
    }

    protected override void OnFixedUpdate()
    {
        if (playerMove.IsTurnAround)
        {
            // The road turns him, whatever he had in mind.
            rotateTweener?.Kill();
            isMoveWarming = false;
            targetCollectable = null;
            return;
        }

        if (targetCollectable != null)
        {
            // Past it, or there.
            var way = targetCollectable.Transform.Position - Transform.Position;
            // A target ahead is dropped within 2 units, one behind not before it is more than 10
            // away: at 5 behind he still holds his course.
            if (Vector3.Dot(Transform.Forward, way) >= 0 ? way.Length() < 2 : way.Length() > 10) Forget();
        }

        if (isMoveWarming) return;
        // LAYER_COLLECTABLE is a layer number and has to be shifted into a mask;
        // LAYERMASK_OBSTACLE is one already.
        var mask = CurState == AiState.SlowWait ? 1 << LayerDefine.LAYER_COLLECTABLE : LayerDefine.LAYERMASK_OBSTACLE;
        if (World.Physics3D.Sweep(Probe.Box(Sight, Transform.Rotation), Transform.Position + Vector3.UnitY * 2, Transform.Forward, warmingDistance, mask)
            is { } hit)
        {
            // Already decided on, whether avoided or not. The return also skips the search for
            // parts while this thing is the one in his way.
            if (hit.Object == ingoreOBstacleObject) return;
            ingoreOBstacleObject = targetCollectable = hit.Object;
            if (CurState == AiState.Normal && Rules.AiAvoidPro < Draw("躲避随机数")) return;
            // A wall within 3 units on the right sends him left; otherwise he tries the right
            // first.
            var isRightFull = World.Physics3D.Ray(Transform.Position + Vector3.UnitY, Transform.Right, 3, LayerDefine.LAYERMASK_TERRAIN, triggers: false)
                is not null;
            // Nobody swerves into an abyss.
            var side = isRightFull ? -1 : 1;
            // The second test flips side as it runs, so the turn below uses whichever side was
            // found to have ground. He gives up if neither has.
            if (!HasGround(side) && !HasGround(side = -side)) return;
            // At a speed of 40 the turn takes 0.65 * 32 / 40 = 0.52 seconds; up to 32 it takes the
            // full 0.65.
            Turn(side * Swerve, SwerveTime * MathF.Min(1, FastSwerve / runner.MoveSpeed), () =>
            {
                isMoveWarming = false;
                Transform.Euler = playerMove.ForwardAngle;
            });
        }

        if (CurState != AiState.SlowWait) CheckCollectable();
    }

    protected override void OnLateUpdate()
    {
        if (Manager.State != GameState.Playing) return;
        var player = Manager.Runner!.Transform;
        var way = Manager.Runner.Transform.Position - Transform.Position;
        // True when he is between the camera and the player: 1 to 15 units behind her and less
        // than 4.5 to the side. It is set before the AiAction test, so it works on levels without
        // pace rules too.
        shadow.IsInTheWay = Vector3.Dot(way, player.Forward) is > 1 and < EyeBehind && MathF.Abs(Vector3.Dot(way, player.Right)) < 4.5f;
        if (Rules.AiAction == 0) return;
        var behind = Behind;
        // Once 95 ahead he waits until the player has drawn level, not just until the lead shrinks
        // below 95.
        if (behind <= -95)
        {
            if (CurState != AiState.SlowWait) Log.Info("ai开始减速");
            CurState = AiState.SlowWait;
            return;
        }

        if (CurState == AiState.SlowWait && behind >= 0) CurState = AiState.Normal;
        // From Normal, a gap of 50 makes him catch up, 17 makes him keep pace, and 11 brings him
        // back to Normal. The wide span keeps him from flickering between states. RunAfter below 0
        // must stand before RunAfter up to 17, which would match it as well.
        switch (CurState)
        {
            case AiState.RunAfter when behind < 0:
                CurState = AiState.Normal;
                break;
            case AiState.RunAfterStay when behind is >= 0 and <= 11:
                OnRunAfterEnd();
                break;
            case AiState.RunAfter when behind <= 17:
                Log.Info("ai开始保持");
                CurState = AiState.RunAfterStay;
                RunAfterStaySpeed = Manager.Runner!.Get<Player>()!.MoveSpeed;
                break;
            case AiState.Normal when behind >= 50:
                Log.Info("ai开始加速");
                CurState = AiState.RunAfter;
                CheckAiVehicle();
                break;
        }
    }

    /// <summary>One of a hundred.</summary>
    private int Draw(string name)
    {
        var number = World.Dice.Range(0, 100);
        Log.Info($"{name}:{number}");
        return number;
    }

    private static PartStaticItem PartOf(SceneObject thing) => thing.Get<Collectable>()!.StaticItem;

    private bool HasGround(int side)
    {
        // The ray starts 3 above a point 12 ahead and 9 aside and is 9 long, so ground down to 6
        // below his own height counts.
        var place = Transform.Position + Transform.Forward * 12 + Transform.Right * (side * 9);
        return World.Physics3D.Ray(place + Vector3.UnitY * 3, -Vector3.UnitY, 9, LayerDefine.LAYERMASK_TERRAIN, triggers: false) is not null;
    }

    private SceneObject? Look(Vector3 from, Vector3 to) => World.Physics3D.Line(from, to, 1 << LayerDefine.LAYER_COLLECTABLE)?.Object;

    private void Turn(float degrees, float seconds, Action? then)
    {
        // Nothing here takes the lock off again: that is left to the action passed in, to Forget
        // or to a bend.
        isMoveWarming = true;
        rotateTweener?.Kill();
        rotateTweener = Transform.TurnTo(Transform.Euler + new Vector3(0, degrees, 0), seconds);
        if (then is not null) rotateTweener.OnDone(then);
    }

    private void Forget()
    {
        isMoveWarming = false;
        targetCollectable = null;
        Transform.Euler = playerMove.ForwardAngle;
    }
}
