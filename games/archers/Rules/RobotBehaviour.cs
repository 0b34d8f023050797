namespace RingArena;

/// <summary>Leads a band: a ring of archers round him. He himself is never seen.</summary>
public sealed class RobotBehaviour : Component, IRival
{
    private const float Edge = Const.MapRadiusWalk, PushBack = 11, AttackTime = 1;

    /// <summary>In a large ring there is room for large archers, and from so far away small ones would not be seen.</summary>
    private const int RoomyRing = 8, FullRing = 40;
    private const float BowHeight = 1, ChestHeight = 0.7f, Sight = 30;
    private const float LargestBulk = 1.55f, GroundMargin = 0.9f, Haste = 6;

    /// <summary>The ground of the band, 1 wide, and the line round it: one sees from afar how large it is, and whose.</summary>
    public MeshRenderer ground = null!, border = null!;

    private float mAtkTime, buffTime, shownSize;

    public List<AllyBehaviour> mAllyList { get; } = [];

    [field: NotStored] public int ColorIndex { get; set; }
    [field: NotStored] public bool IsPlayer { get; set; }

    /// <summary>Of <see cref="Const"/>: the player, a simple rival or a hunter.</summary>
    [field: NotStored] public int Level { get; set; }

    [field: NotStored] public float mMoveSpeed { get; set; }

    /// <summary>By it others find the band.</summary>
    public int TeamId => Object.Id;

    public bool IsAlive => mAllyList.Count > 0;
    public bool IsAtk => mAtkTime > 0;
    public bool isFirst { get; private set; }

    /// <summary>It has shoes on: everybody draws a trail.</summary>
    public bool mAddBuff => buffTime > 0;

    public float Yaw { get; private set; }

    /// <summary>How far he has come in this frame.</summary>
    public Vector2 Step { get; private set; }

    public Vector2 Place => new(Transform.Position.X, Transform.Position.Z);
    public float Radius => GetRadius(mAllyList.Count);
    public int Strength => mAllyList.Count;

    /// <summary>How much room the band takes: after the match they stand close together.</summary>
    public float Spread { get; private set; }

    /// <summary>How much larger than usual everybody is.</summary>
    public float Bulk { get; private set; } = 1;

    private static GameMgr Game => GameMgr.Instance!;

    public static float GetRadius(int count) => count < 4 ? 0.65f : count < 6 ? 1.2f : (MathF.Ceiling((count - 2) * 0.5f) + 1.2f) * 0.5f;

    public void SetCrownActive(bool isOn) => isFirst = isOn;

    /// <param name="index">His place in the ring; -1 is the last one.</param>
    public void AddAlly(AllyBehaviour? ally, int index = -1)
    {
        if (ally is not null && !mAllyList.Contains(ally))
        {
            mAllyList.Insert(index < 0 ? mAllyList.Count : index, ally);
            ally.Join(this, hops: Game.CurGameState == EGameState.Battle);
            if (IsPlayer && mAllyList.Count > 1)
            {
                Game.Sounds.PlayAdd();
                UIPanel.Instance!.PlayAddAnim();
            }
        }

        Game.CheckCrown();
        DrawCircleShape();
    }

    public void RemoveAlly(AllyBehaviour ally)
    {
        if (!mAllyList.Remove(ally)) return;
        if (mAllyList.Count == 0)
        {
            Game.RemoveRobot(this);
            return;
        }

        Game.CheckCrown();
        DrawCircleShape();
    }

    /// <summary>Everybody gets his place in the ring; in a match they walk there.</summary>
    public void DrawCircleShape()
    {
        var count = mAllyList.Count;
        var radius = Radius;
        Spread = radius;
        for (var i = 0; i < count; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / count);
            mAllyList[i].Slot = count == 1 ? Vector2.Zero : new(radius * cos, radius * sin);
            if (Game.CurGameState != EGameState.Battle) mAllyList[i].Place = Place + mAllyList[i].Slot;
        }
    }

    /// <summary>All run to the middle, whoever was first to the front.</summary>
    public void Gather()
    {
        const float Room = 1.12f, GoldenAngle = 2.39996f;
        for (var i = 0; i < mAllyList.Count; i++)
        {
            var (sin, cos) = MathF.SinCos(i * GoldenAngle - MathF.PI / 2);
            mAllyList[i].Slot = new Vector2(cos, sin) * Room * MathF.Sqrt(i);
        }

        Spread = Room * MathF.Sqrt(mAllyList.Count);
        Step = Vector2.Zero;
    }

    /// <summary>-1 for somebody else's.</summary>
    public int GetAllyIndex(AllyBehaviour ally) => mAllyList.IndexOf(ally);

    public void ShootArrow(AllyBehaviour target)
    {
        if (Game.CurGameState != EGameState.Battle || mAllyList.Count == 0) return;
        mAtkTime = AttackTime;
        if (IsPlayer) Game.Sounds.PlayShot();
        var shooter = World.Dice.Pick(mAllyList).Place;
        if (Game.IsPlayerNear(target.Place, Sight))
            Game.Arrows.ShootArrow(target.Id, new(shooter.X, BowHeight, shooter.Y), new(target.Place.X, ChestHeight, target.Place.Y),
                TeamBehaviour.Instance!.GetArrorColorByIndex(ColorIndex, Level));
    }

    /// <summary>On he goes, up to the edge of the field.</summary>
    public void Move(Vector2 way, float seconds)
    {
        Yaw = MathF.Atan2(way.X, way.Y) * 180 / MathF.PI;
        var before = Place;
        var radius = Radius;
        var next = before + way * (mMoveSpeed * seconds);
        if (MathF.Abs(next.X) + radius >= Edge && next.X * way.X > 0) next.X = before.X;
        if (MathF.Abs(next.Y) + radius >= Edge && next.Y * way.Y > 0) next.Y = before.Y;
        // A ring that has grown at the edge comes back in.
        next.X -= PushBack * seconds * Beyond(next.X);
        next.Y -= PushBack * seconds * Beyond(next.Y);
        Step = next - before;
        Transform.Position = new(next.X, 0, next.Y);

        int Beyond(float at) => MathF.Abs(at) + radius > Edge ? MathF.Sign(at) : 0;
    }

    protected override void OnLateUpdate() => UIPanel.Instance!.UpdatePlayerInfo(TeamId, Transform.Position, mAllyList.Count, isFirst);

    public void AddSpeed(float s) => mMoveSpeed += s;

    public void AddBuff()
    {
        if (buffTime <= 0) AddSpeed(GlobalConfig.GetBuffSpeed());
        buffTime = GlobalConfig.GetBuffTime();
    }

    protected override void OnStart()
    {
        var color = TeamBehaviour.Instance!.GetColorByIndex(ColorIndex, Level);
        ground.Values.Set("_Color", Color.Lerp(color, Color.White, 0.6f).Fade(0.8f));
        border.Values.Set("_Color", Color.Lerp(color, Color.White, 0.85f));
    }

    protected override void OnUpdate()
    {
        var share = Clock.Share(Haste);
        // The camera goes back as the ring grows: nobody shall look small in it.
        var count = (float)mAllyList.Count;
        var bulk = float.Lerp(1, LargestBulk, Math.Clamp((count - RoomyRing) / (FullRing - RoomyRing), 0, 1));
        Bulk = Maths.Blend(Bulk, bulk * MathF.Sqrt(MathF.Max(1, count / FullRing)), share);
        shownSize = Maths.Blend(shownSize, Spread + GroundMargin * Bulk, share);
        ground.Transform.LocalScale = border.Transform.LocalScale = new(shownSize, 1, shownSize);
        mAtkTime -= Clock.Delta;
        if (buffTime > 0 && (buffTime -= Clock.Delta) <= 0) AddSpeed(-GlobalConfig.GetBuffSpeed());
    }
}

/// <summary>A rival's thoughts.</summary>
public sealed class EnemyBehaviour : Component
{
    private RivalMind mind = null!;
    private RobotBehaviour mRobotBehaviour = null!;

    public EAIState mCurState => mind.State;

    private static GameMgr Game => GameMgr.Instance!;

    public void InitAI(EAIType type)
    {
        mRobotBehaviour = Get<RobotBehaviour>()!;
        var row = StaticPool.Robots.GetByKey((int)type)!;
        mRobotBehaviour.mMoveSpeed = row.Speed;
        mind = new(mRobotBehaviour, Game, World.Dice) { PrefersPlayer = true, Wariness = type == EAIType.Normal ? 0.8f : 0.45f };
        mind.Learn(row);
    }

    protected override void OnUpdate()
    {
        if (Game.CurGameState != EGameState.Battle || !mRobotBehaviour.IsAlive) return;
        var before = mind.Target;
        mind.Think(Clock.Delta);
        if (mind is { State: EAIState.Pursuit, Target.IsPlayer: true } && before != mind.Target) Log.Info($"{mRobotBehaviour.Id}追 player");
        mRobotBehaviour.Move(mind.Way, Clock.Delta);
    }

    protected override void OnFixedUpdate()
    {
        if (Game.CurGameState != EGameState.Battle || mind.Target is not RobotBehaviour { IsAlive: true } target || mind.State == EAIState.Flee
            || !mRobotBehaviour.IsAlive) return;
        var reach = Math.Max(mRobotBehaviour.Radius, target.Radius);
        if (Vector2.DistanceSquared(mRobotBehaviour.Place, target.Place) < reach * reach) Game.SendArrow(mRobotBehaviour, target);
    }
}

/// <summary>The thumb says where the player's band goes. It never stops.</summary>
public sealed class MoveBehaviour : Stick
{
    private Vector2 mLastDir = Vector2.UnitY;

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (GameMgr.Instance!.CurGameState == EGameState.Battle) DealTouchControl();
    }

    private void DealTouchControl()
    {
        if (Value == Vector2.Zero)
        {
            MoveWithOldDir();
            return;
        }

        GameSigns.HideHint(World);
        UpdateMoveDir(Direction);
    }

    public void MoveWithOldDir() => UpdateMoveDir(mLastDir);

    /// <summary>One frame of the way.</summary>
    /// <param name="dir">As on the screen, however long.</param>
    public void UpdateMoveDir(Vector2 dir)
    {
        mLastDir = dir == Vector2.Zero ? dir : Vector2.Normalize(dir);
        if (GameMgr.Instance!.mPlayerRobot is { IsAlive: true } player) player.Move(mLastDir, Clock.Delta);
    }
}
