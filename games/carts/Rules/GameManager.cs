namespace InkCarts;

public enum GameState
{
    /// <summary>One draws.</summary>
    Start,
    Battle,
    End,
}

/// <summary>
/// The fight: how both sides drive, who is out, and what it comes to. The track runs along z; ours comes from the far end of it, which is left on the screen.
/// </summary>
public sealed class GameManager : Component
{
    /// <summary>"L13" to "L16": what is left of beads, what weapons are made of, and both sides.</summary>
    public const int Chips = 13, Steel = 14, Enemies = 15, Ours = 16;

    private const float Dead = 10, Full = 200, Fastest = 7, Late = 3, ToSee = 1.5f;

    /// <summary>"L12" to "L16", and what has no layer of its own.</summary>
    private const int Seen = 0x1f001;

    public Camera gameCamera = null!;
    public CameraController cameraController = null!;
    public SceneObject ballPrefab = null!, suiPrefab = null!;
    public Transform AllprefabsParent = null!;
    public ItemParentBehaviour itemParent = null!;
    public EnemyController enemyController = null!;

    /// <summary>How far one draws for one unit of ink, and from one bead to the next.</summary>
    public float line_Interval = 0.02f, ball_Interval = 0.155f;

    /// <summary>The sheet, which goes when the fight begins.</summary>
    public SceneObject Wall = null!;

    /// <summary>The ends of the track; both count by their z.</summary>
    public Transform LB = null!, RB = null!;

    public SpriteRenderer DieCircle = null!;
    public SceneObject GameWInPar = null!;

    public readonly List<ArmController> armControllers = [];
    public readonly List<WheelController> wheelsP = [], wheelsE = [];

    /// <summary>Beads that are still on their way.</summary>
    [NotStored] public int isCreatBall;

    /// <summary>Ours, -1 to 1; below 0 to the right.</summary>
    [NotStored] public float speed;

    private float lastX, timerTime;
    private bool isActive, ispress, isEnemyMove, isOut;
    private Routine? endCoroutine;

    /// <summary>The first time that one steers.</summary>
    public event Action? gameStartEvent;

    public event Action? gameStartEvent2;

    public static GameManager? _gameManager => Only<GameManager>.Instance;

    [field: NotStored] public GameState state { get; private set; }

    [field: NotStored] public bool isWin { get; private set; }

    private static AudioManager Sounds => AudioManager.instance!;

    public bool GetIspress() => ispress;

    public void GameStart()
    {
        if (state != GameState.Start) return;
        UIManager._uiManager!.HideBackground();
        DrawLineManager._drawLineManager!.EndDrawLine();
        Wall.SetActive(false);
        itemParent.ActiveNode();
        itemParent.ClearAllOutLine();
        enemyController.ActiveNode();
        isActive = true;
        cameraController.BeginFight(itemParent.Rider.Transform, enemyController.Rider.Transform);
        gameStartEvent2.Tell();
        gameCamera.LayerMask = Seen;
        DrawLineManager._drawLineManager!.ClearAllLine();
        state = GameState.Battle;
        itemParent.CreateJoint();
        enemyController.CreateJoint();
        foreach (var arm in armControllers) arm.Rejoin();
        itemParent.Rider.Wake();
        enemyController.Rider.Wake();
        JudgeDeath(wheelsP);
        JudgeDeath(wheelsE);
    }

    public void ShowStartButton() => UIManager._uiManager!.ShowStartButton();

    public void DrawCar(int lineIndex, LineController lineController, Action action) => itemParent.CreateBall(lineIndex, [lineController.GetVec()], action);

    /// <summary>The rival makes up his mind, and does so again a little later.</summary>
    public void MoveEnemy()
    {
        timerTime = World.Dice.Range(1f, 4f);
        if (state != GameState.Battle)
        {
            enemyController.SetSpeed(0);
            return;
        }

        var ours = itemParent.Rider.Transform.Position.Z;
        var his = enemyController.Rider.Transform.Position.Z;
        float target;
        if (!IsInside(his))
        {
            timerTime = 0.3f;
            target = his <= RB.Position.Z ? 0.9f : -0.9f;
        }
        else if (ours <= his)
        {
            target = World.Dice.Range(0, 2) == 1 ? -0.2f : 0;
        }
        else
        {
            target = World.Dice.Range(0, 10) switch { < 2 => 0, < 6 => 0.8f, _ => -0.5f };
        }

        enemyController.SetSpeed(target);
        LTimer.CreateTimer(this, timerTime, MoveEnemy);
    }

    /// <summary>Whoever drives off the track turns back at once.</summary>
    public void JudgePos(float posz)
    {
        if (state != GameState.Battle || IsInside(enemyController.Rider.Transform.Position.Z))
        {
            isOut = false;
            return;
        }

        if (isOut) return;
        isOut = true;
        LTimer.StopTimer(this, timerTime, MoveEnemy);
        MoveEnemy();
    }

    /// <summary>Somebody is out. The first one counts.</summary>
    public void GameOver(RoleController role)
    {
        if (state == GameState.End) return;
        state = GameState.End;
        speed = 0;
        UIManager._uiManager!.HideGuild();
        if (role.isEnemy) GameEntry.Of(World)?.IsWon = true;
        endCoroutine = LTimer.CreateTimer(this, ToSee, () =>
        {
            Sounds.StopAudio(AudioType.engine);
            isWin |= role.isEnemy;
            if (isWin)
                foreach (var emitter in GameWInPar.GetAllBelow<Emitter>(true)) emitter.Play();
            Sounds.PlayAudio(isWin ? AudioType.Win : AudioType.Lose, false);
            endCoroutine = LTimer.CreateTimer(this, ToSee, isWin ? InkCartsEnter.Instance.Win : InkCartsEnter.Instance.Fail);
        });
    }

    /// <summary>A result is told by somebody else.</summary>
    public void StopOver()
    {
        if (state == GameState.End) endCoroutine?.Stop();
    }

    public RoleController OtherSide(RoleController rider) => rider.isEnemy ? itemParent.Rider : enemyController.Rider;

    public Chariot ChariotOf(BaseNode node) => itemParent.ballList.Contains(node) ? itemParent : enemyController;

    public bool IsSameSIde(BaseNode a, BaseNode b) => ChariotOf(a) == ChariotOf(b);

    public void RemoveNodeFromBallList(BaseNode node) => ChariotOf(node).RemoveItem(node);

    /// <summary>It is held by nothing any more.</summary>
    public void SeparateNode(BaseNode node)
    {
        node.LetGo();
        ChariotOf(node).Regroup();
    }

    /// <summary>From now on it meets the pieces of both sides again, whatever it passed through before.</summary>
    public void IgnreNode(Collider collider)
    {
        foreach (var node in itemParent.ballList.Concat(enemyController.ballList))
            if (node.Get<Collider>() is var shape && shape != null) collider.Ignore(shape, false);
    }

    /// <summary>The same for all chips of a heap.</summary>
    public void IgnoreSui(SceneObject debris)
    {
        foreach (var chip in debris.Transform)
            if (chip.Get<Collider>() is var shape && shape != null) IgnreNode(shape);
    }

    public void DisintegrateCarByRole(RoleController role) => DisintegrateCar(ChariotOf(role));

    public void DisintegrateCar(Chariot list) => list.Disintegrate();

    /// <summary>Nothing moves him any more.</summary>
    public void LockRole(RoleController role)
    {
        foreach (var body in ChariotOf(role).Object.GetAllBelow<Body3D>())
        {
            body.Velocity = default;
            body.Spin = default;
            body.Kind = BodyKind.Kinematic;
        }
    }

    public void AddWheel(WheelController wheel) => (wheel.GetAbove<ItemParentBehaviour>() != null ? wheelsP : wheelsE).Add(wheel);

    /// <summary>Arms pass through each other, and through both riders.</summary>
    public void AddArm(ArmController arm)
    {
        foreach (var rider in new[] { itemParent.Rider, enemyController.Rider })
            foreach (var shape in rider.Object.GetAllBelow<Collider>())
                if (!shape.IsTrigger) arm.Get<Collider>()!.Ignore(shape);
        foreach (var other in armControllers) arm.Get<Collider>()!.Ignore(other.Get<Collider>()!);
        armControllers.Add(arm);
        ChariotOf(arm).AddArm(arm);
    }

    public void BallCrash(int layer)
    {
        if (layer == Enemies) JudgeDeath(wheelsE);
        if (layer == Ours) JudgeDeath(wheelsP);
    }

    /// <summary>
    /// Wheels drive as long as a chain of beads links them to their rider. When none is left that does, those of the largest heap go on.
    /// </summary>
    public void JudgeDeath(List<WheelController> wheels)
    {
        wheels.RemoveAll(static wheel => wheel == null);
        var live = wheels.ConvertAll(static wheel => wheel.JudgeDeath());
        if (live.Contains(true))
        {
            for (var i = 0; i < wheels.Count; i++) wheels[i].SetDeath(!live[i]);
            return;
        }

        List<BaseNode> largest = [];
        foreach (var wheel in wheels)
        {
            var group = wheel.GetAllItemNum();
            wheel.SetDeath(true);
            if (group.Count > largest.Count) largest = group;
        }

        if (largest.Count < 2) return;
        foreach (var node in largest)
            if (node is WheelController wheel) wheel.SetDeath(false);
    }

    /// <summary>Rings spread where a rider has met the ground.</summary>
    public void ShowDieCircle(RoleController role)
    {
        var ring = DieCircle.Transform;
        var inner = DieCircle.Transform[0];
        var color = role.isEnemy ? Color.Rgb(0xE8473F) : Color.Rgb(0x2F86F0);
        ring.Position = ring.Position with { Z = role.Transform.Position.Z };
        DieCircle.Object.SetActive(true);
        foreach (var (picture, size, delay) in new[] { (DieCircle, 2f, 0f), (inner.Get<SpriteRenderer>()!, 0.7f, 0.5f) })
        {
            picture.Color = color;
            picture.Transform.LocalScale = Vector3.Zero;
            picture.Transform.ScaleTo(size, Late).Ease(Ease.Linear).Delay(delay).OnDone(() => ring.LocalScale = Vector3.Zero);
            picture.Animate(() => picture.Color, next => picture.Color = next, color.Fade(delay), Late).Ease(Ease.Linear).Delay(delay);
        }
    }

    protected override void OnCreate()
    {
        Only<GameManager>.Instance = this;
        World.Input.IsMultiTouch = false;
        // Weapons pass through each other, and nobody drives over chips.
        World.Layers.SetTouch(Steel, Steel, false);
        foreach (var layer in new[] { Chips, Steel, Enemies, Ours }) World.Layers.SetTouch(Chips, layer, false);
    }

    protected override void OnUpdate()
    {
        if (!isActive || state != GameState.Battle) return;
        var input = World.Input;
        if (input.WentDown && !World.Pointers.IsOverInterface(input.Position))
        {
            ispress = true;
            lastX = input.Position.X;
            Sounds.PlayAudio(AudioType.engine, true);
        }

        if (ispress && input.Position.X - lastX is var way && MathF.Abs(way) > Dead)
        {
            speed = -MathF.Sign(way) * MathF.Min(MathF.Abs(way) / Full, 1);
            if (!isEnemyMove)
            {
                MoveEnemy();
                UIManager._uiManager!.HideGuild();
                gameStartEvent.Tell();
                isEnemyMove = true;
            }
        }

        if (!ispress || input.IsHeld) return;
        ispress = false;
        speed = 0;
        Sounds.StopAudio(AudioType.engine);
    }

    protected override void OnFixedUpdate()
    {
        if (!isActive || state != GameState.Battle) return;
        itemParent.Drive(speed, Fastest, LB.Position.Z + 1);
        enemyController.Drive();
    }

    private bool IsInside(float z) => z > RB.Position.Z && z < LB.Position.Z;
}
