namespace ShapeRun;

/// <summary>Something to eat, or one door of a pair.</summary>
public sealed class ItemController : Component
{
    public enum ItemType
    {
        Hamburger,
        Cucumber,
        DoorRed,
        DoorGreen,
    }

    /// <summary>Each looks the same for so many levels.</summary>
    private const int LevelsOfALook = 16;

    private const float FadeDelay = 1;

    /// <summary>What is so far behind him would only lie between him and the camera.</summary>
    private const float Behind = 1;

    /// <summary>By how much it makes him rounder.</summary>
    public float weith;

    public ItemType itemType;

    private Transform? runner;

    public bool IsFood => itemType is ItemType.Hamburger or ItemType.Cucumber;

    public void Init(int levelNum)
    {
        LevelEnter._levelEnter!.OnInit -= Init;
        if (!IsFood) return;
        for (var i = 0; i < Transform.ChildCount; i++) Transform[i].Object.SetActive(i == (levelNum - 1) / LevelsOfALook);
    }

    public void DestroyItem() => Object.Destroy();

    /// <summary>Neither door of the pair counts any more.</summary>
    public void EnteringTheDoor()
    {
        var pair = Transform.Parent!;
        foreach (var door in pair) door.Get<Collider>()!.Enabled = false;
        foreach (var part in Transform)
            if (part.SiblingIndex is >= 1 and <= 3) part.Object.SetActive(false);
        Transform[0].PunchScale(new(0.08f, -0.1f, 0), 0.5f, 4);
        CallLater(() =>
        {
            Glassy.Fade(pair.Object.GetAllBelow<MeshRenderer>());
            foreach (var sign in pair.Object.GetAllBelow<SpriteRenderer>()) sign.Color = Glassy.Pale;
            foreach (var label in pair.Object.GetAllBelow<TextRenderer>())
                label.Settings = label.Settings with { Color = Glassy.Pale, OutlineColor = Color.Clear };
            CallLater(() => pair.Object.SetActive(false), Glassy.Seconds);
        }, FadeDelay);
    }

    protected override void OnStart()
    {
        var level = LevelEnter._levelEnter!;
        if (level.isload) Init(level.levelId);
        else level.OnInit += Init;
    }

    protected override void OnUpdate()
    {
        if (!IsFood) return;
        if (runner == null) runner = World.Find<PlayerController>()!.Transform;
        if (runner.Position.Z - Transform.Position.Z < Behind) return;
        Enabled = false;
        Transform.ScaleTo(0, 0.2f);
    }

    protected override void OnDestroy()
    {
        if (LevelEnter._levelEnter is var level && level != null) level.OnInit -= Init;
    }
}

/// <summary>Something that wants a certain shape. Before he comes, a sign tells whether he will pass.</summary>
public sealed class ObstacleController : Component
{
    public enum ObstacleType
    {
        /// <summary>A hurdle.</summary>
        Wall1,

        /// <summary>A box in the finish.</summary>
        Wall2,
        GlassDoor,

        /// <summary>The finish begins.</summary>
        End1,
        End2,

        /// <summary>A gap.</summary>
        Jump,

        /// <summary>To be climbed.</summary>
        Wall3,
        HorizontalBarStart,
        HorizontalBarEnd,
        BeforeNode,
        IceFloorStart,
        IceFloorEnd,
        Ice,
        LogBridgeStart,
        LogBridgEnd,

        /// <summary>A hole in the way.</summary>
        LogBridgeFail,
    }

    public ObstacleType obstacleType;

    /// <summary>Shown once already.</summary>
    [NotStored] public bool isTip;

    public SceneObject? tipNode;
    public SceneObject? tipNodeG;
    public SceneObject? tipNodeR;

    private PlayerController? runner;

    /// <param name="player">Whose shape it follows.</param>
    /// <param name="w">His shape now.</param>
    public void StartTip(PlayerController player, float w)
    {
        runner = player;
        tipNode!.SetActive(true);
        player.OnWeithChange += SetTip;
        SetTip(w);
    }

    public void SetTip(float w)
    {
        var passes = obstacleType == ObstacleType.GlassDoor ? w > 20 : w < 80;
        tipNodeG!.SetActive(passes);
        tipNodeR!.SetActive(!passes);
    }

    protected override void OnStart()
    {
        if (tipNode != null && runner == null) tipNode.SetActive(false);
    }

    protected override void OnDestroy()
    {
        if (runner != null) runner.OnWeithChange -= SetTip;
    }
}

/// <summary>Hurries ahead of the runner and tells what comes.</summary>
public sealed class TipColController : Component, ITriggerHooks
{
    private const int LevelsOfALook = 16;

    /// <summary>What waits in the finish.</summary>
    public Image TipNode = null!;

    public PlayerController playerController = null!;

    /// <summary>A pane and a box for each look.</summary>
    public Sprite[] sprites = [];

    public bool isEnd;

    private bool isdes;

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (isEnd || other.Get<ObstacleController>() is not { } obstacle || obstacle == null) return;
        var type = obstacle.obstacleType;
        if (type == ObstacleController.ObstacleType.End1)
            for (var i = 0; i < 2; i++) other.Transform.Parent![i].LocalTurnTo(new Vector3(90, 90, 90), 1);
        if (obstacle.isTip || obstacle.tipNode == null) return;
        obstacle.StartTip(playerController, playerController.playerWeith);
        if (!playerController.isRunning) return;
        TipNode.Transform.Parent!.Object.SetActive(true);
        var look = (PlayerManager.instance!.levelNum - 1) / LevelsOfALook * 2;
        if (type is not (ObstacleController.ObstacleType.GlassDoor or ObstacleController.ObstacleType.Wall2)) return;
        TipNode.Sprite = sprites[type == ObstacleController.ObstacleType.GlassDoor ? look : look + 1];
        obstacle.isTip = true;
    }

    public void OnObsPass() => TipNode.Transform.Parent!.Object.SetActive(false);

    public void OnGameFail()
    {
        isdes = true;
        ShapeRunEnter.Instance.action -= OnGameFail;
        OnObsPass();
    }

    protected override void OnStart()
    {
        ShapeRunEnter.Instance.action += OnGameFail;
        playerController.OnObsPass += OnObsPass;
    }

    protected override void OnDestroy()
    {
        if (playerController != null) playerController.OnObsPass -= OnObsPass;
        if (!isdes) ShapeRunEnter.Instance.action -= OnGameFail;
    }
}

/// <summary>A sheet of thin ice. Below each of its panels lie the pieces into which that breaks.</summary>
public sealed class IceBehaviour : Component
{
    private const float Lasts = 1.5f;

    public Material crackMaterial = null!;

    public void Break()
    {
        World.Sounds.Play("ice crack");
        foreach (var panel in Transform)
        {
            if (panel.Find("IceB") is not { } pieces) continue;
            panel.Get<Collider>()!.Enabled = panel.Get<MeshRenderer>()!.Enabled = false;
            pieces.Object.SetActive(true);
            panel.ScaleTo(0, 0.5f).Delay(1);
            panel.Object.Destroy(Lasts);
            for (var i = 0; i < 3; i++)
            {
                var piece = pieces[i].Get<Body>()!;
                piece.AddForce(new(0, 100, 0));
                piece.AddTorque(new(World.Dice.Range(-300, 300), World.Dice.Range(-300, 300), World.Dice.Range(-300, 300)));
            }
        }
    }
}

/// <summary>Makes toys glassy, each with materials of its own.</summary>
internal static class Glassy
{
    /// <summary>Until nothing is left: the eye comes through after him, and shall not look through a door for long.</summary>
    public const float Seconds = 1.4f;

    public static readonly Color Pale = Color.White.Fade(0.3f);

    public static void Fade(IReadOnlyList<MeshRenderer> renderers)
    {
        foreach (var shown in renderers)
        {
            if (shown.IsDestroyed) continue;
            for (var i = 0; i < shown.Materials.Count; i++)
            {
                if (shown.OwnMaterial(i) is not { } own) continue;
                own.Color = own.Color.Fade(Pale.A);
                own.Blending = Blending.Alpha;
                own.Queue = Material.Queues.Clear;
                own.WritesDepth = false;
                shown.Animate(() => own.Color.A, alpha => own.Color = own.Color.Fade(alpha), 0, Seconds / 2).Delay(Seconds / 2);
            }

            shown.CastsShadow = false;
        }
    }
}
