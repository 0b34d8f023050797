/*
 * Runs a level from its building to its verdict. LoadScene with a number only notes the wish; the
 * next OnUpdate builds the maze, reads the level's data and puts all play state back through
 * PutBack, which GameReset uses too. After that each frame reads the finger, moves the player,
 * refreshes the counter and hints, and lastly judges while the game is being played. Tiles report
 * back through Instance, and the verdict goes to DoderezorarEnter.
 */
namespace DiviveZeri.Doderezorar;

/// <summary>The numbers of the sounds.</summary>
public static class GameAudios
{
    /// <summary>
    /// These are indexes into the prefabs of m_Audios, so the order there has to match.
    /// </summary>
    public const int Lose = 0, Win = 1, BallMove = 2;
}

public static class GameLayers
{
    public const int Player = 12, Wall = 13, Ground = 14;
}

/// <summary>Builds a maze, counts the swipes that are left, and sees when all is painted.</summary>
public sealed class DoderezorarGame : Component
{
    /// <summary>Seconds for the picture that has come out.</summary>
    private const float WinEffectTime = 3;

    /// <summary>Seconds without a swipe after which the hint is there again.</summary>
    private const float Patience = 9;

    /// <summary>One for each level.</summary>
    public MapAsset[] m_Maps = [];

    public UIRoot m_UIRoot = null!;

    // What walls and tiles hang below.
    public Transform m_NodeRoot = null!;
    public Transform m_GroundNodeRoot = null!;

    public Camera m_Camera = null!;
    public Player m_Player = null!;
    public MeshRenderer m_BackGround = null!;
    public AudioFactory m_Audios = new();
    public Emitter? m_WinEffect;

    /// <summary>On the first level only.</summary>
    public SceneObject m_GuideArrows = null!;

    /// <summary>The room round the maze.</summary>
    public Studio m_Studio = null!;

    private readonly List<GroundNode> m_Grounds = [];
    private readonly List<MeshRenderer> m_Walls = [];
    /// <summary>
    /// Below 0 until a level has been asked for; OnUpdate builds when it differs from the current
    /// index.
    /// </summary>
    private int m_TargetLevelIndex = -1;
    private int m_CurrentLevelIndex = -1;
    private LevelStaticItem? m_LevelData;
    private int m_MoveCount;
    /// <summary>
    /// Set once all is painted or no swipe is left, and kept until PutBack. It also stops the hint
    /// from coming back.
    /// </summary>
    private bool m_Waiting;
    /// <summary>
    /// Says that one check at rest has already found no swipes left; the next such check loses.
    /// </summary>
    private bool m_CheckFail;
    private float m_WaitingTimer = WinEffectTime;
    private float rest;

    public static DoderezorarGame? Instance => Only<DoderezorarGame>.Instance;

    /// <summary>Units of a screen that is 720 wide for each of its dots.</summary>
    public static float PixelScale => 720 / MathF.Max(1, World.Current.Device.ScreenSize.X);

    public GameInputer Inputer { get; private set; } = null!;

    /// <summary>Every tile is painted.</summary>
    public bool Completed { get; private set; }

    /// <summary>Swipes that are left.</summary>
    public int MoveCount
    {
        get => m_MoveCount;
        set => m_MoveCount = Math.Max(0, value);
    }

    public GAME_STATE State => GameEntry.Of(World)!.state;

    public IReadOnlyList<GroundNode> Grounds => m_Grounds;

    /// <summary>Builds a level in the next frame.</summary>
    public void LoadScene(int levelId) =>
        m_TargetLevelIndex = levelId > 0 && levelId <= m_Maps.Length ? levelId - 1 : throw new ArgumentException($"There is no maze {levelId}.");

    public void LoadScene(MapAsset map)
    {
        foreach (var old in m_Walls) old.Object.Destroy();
        foreach (var old in m_Grounds) old.Object.Destroy();
        m_Walls.Clear();
        m_Grounds.Clear();
        map.CameraData.Apply(m_Camera);
        foreach (var place in map.NodePositions)
        {
            var wall = World.Instantiate(map.Node, m_NodeRoot);
            wall.SetActive(true);
            wall.Transform.LocalPosition = place;
            m_Walls.Add(wall.Get<MeshRenderer>()!);
        }

        foreach (var place in map.GroundPosition)
        {
            var tile = World.Instantiate(map.GroundNode, m_GroundNodeRoot);
            tile.Object.SetActive(true);
            // Has to be taken before any paint lands, for GameReset gives the tile this colour
            // back.
            tile.BaseColor = tile.NodeColor;
            tile.Transform.LocalPosition = place;
            m_Grounds.Add(tile);
        }
    }

    public void ResetLevelData()
    {
        // Before the first level is built there is no data, and nothing changes.
        if (m_LevelData is not { } data) return;
        m_MoveCount = data.Step;
        // A text that is no colour leaves the old one in place, here and for the walls and the
        // floor.
        if (Read(data.PlayerColor) is { } paint) m_Player.PlayerColor = paint;
        if (Read(data.WallColor) is { } cushion) foreach (var wall in m_Walls) wall.Values.Set("_Color", cushion);
        if (Read(data.BgBaseColor) is { } floor) m_BackGround.Values.Set("_Color", floor);

        static Color? Read(string text) => Color.TryParse("#" + text, out var color) ? color : null;
    }

    /// <summary>
    /// Also true when there are no tiles at all.
    /// </summary>
    public bool IsAllGroundTrigged()
    {
        foreach (var tile in m_Grounds)
            if (!tile.IsTrigged) return false;
        return true;
    }

    /// <summary>Nobody has to paint what is gone.</summary>
    public void Forget(GroundNode tile) => m_Grounds.Remove(tile);

    public void PlayAudio(int audio) => m_Audios.Play(audio);

    /// <summary>The same level from the start, also after its end.</summary>
    public void GameReset()
    {
        GameEntry.Of(World)!.PlayAgain();
        PutBack();
    }

    /// <summary>
    /// Expects the maze, m_LevelData and m_CurrentLevelIndex to be those of the level that starts:
    /// it recolours the walls, resets the tiles and shows the hint by them.
    /// </summary>
    private void PutBack()
    {
        m_Audios.StopAll();
        m_Waiting = false;
        m_CheckFail = false;
        Completed = false;
        m_WaitingTimer = WinEffectTime;
        rest = 0;
        ResetLevelData();
        foreach (var tile in m_Grounds) tile.GameReset();
        m_Player.GameReset();
        m_UIRoot.Finger.GameReset();
        m_UIRoot.NormalMessage = m_CurrentLevelIndex > 0;
    }

    protected override void OnCreate()
    {
        Only<DoderezorarGame>.Instance = this;
        m_Audios.Init(Transform);
        Inputer = new(World);
    }

    protected override void OnUpdate()
    {
        // Asking for the level that already stands builds nothing, since both indexes are equal.
        if (m_CurrentLevelIndex != m_TargetLevelIndex && m_TargetLevelIndex >= 0) Build(m_TargetLevelIndex);
        m_Audios.UpdateTimer(Clock.Delta);
        // The finger is read before the player moves, and the counter and the verdict come after,
        // so they see the swipes of this same frame.
        Inputer.Update();
        m_Player.GameUpdate();
        m_UIRoot.MoveCount = m_MoveCount;
        ShowHint();
        if (State == GAME_STATE.PLAYING) Judge();
    }

    private void Build(int index)
    {
        m_CurrentLevelIndex = index;
        LoadScene(m_Maps[index]);
        m_LevelData = StaticPool.Levels.Get(index);
        m_Studio.Open(index);
        var isFirst = index == 0;
        m_UIRoot.LevelIndex = index + 1;
        m_UIRoot.GuideMessage = isFirst;
        m_GuideArrows.SetActive(isFirst);
        m_UIRoot.Finger.Object.SetActive(isFirst);
        // The path is turned into screen places here, after LoadScene has set the camera and
        // before PutBack puts the finger on the first of them.
        if (isFirst) m_UIRoot.Finger.Setup(m_Camera);
        else if (!DoderezorarEnter.Instance.HasHint) m_UIRoot.SetHint(m_Studio.Hint);
        GameEntry.Of(World)!.SetStatePlaying();
        Inputer.Reset();
        PutBack();
    }

    /// <summary>It goes with the first touch, and is there again for whoever hesitates.</summary>
    private void ShowHint()
    {
        // Starts again from 0 while the ball rolls or when a finger comes down.
        rest = Inputer.Down || m_Player.State == PlayerState.Move ? 0 : rest + Clock.Delta;
        // A hint that is shown stays until the touch; a hidden one returns once rest has passed 9
        // seconds.
        if (m_CurrentLevelIndex > 0 && !m_Waiting) m_UIRoot.NormalMessage = !Inputer.Down && (m_UIRoot.NormalMessage || rest > Patience);
        // The first level keeps its guide until the ball moves for the first time, and then hides
        // all three parts of it.
        if (m_CurrentLevelIndex > 0 || m_Player.State != PlayerState.Move) return;
        m_UIRoot.GuideMessage = false;
        m_GuideArrows.SetActive(false);
        m_UIRoot.Finger.Object.SetActive(false);
    }

    private void Judge()
    {
        // Once true it stays true until PutBack, so a finished maze can't be lost again during the
        // celebration.
        Completed = Completed || IsAllGroundTrigged();
        if (!m_Waiting && !Completed && m_MoveCount > 0) return;
        m_Waiting = true;
        // The ball may still be rolling over unpainted tiles, so nothing is decided before it
        // rests.
        if (m_Player.State != PlayerState.Idle) return;
        // The last swipe may be the one that wins.
        if (Completed) Celebrate();
        else if (m_MoveCount <= 0)
        {
            // Losing takes two checks at rest. With 0 swipes left the first sets m_CheckFail; if
            // the last tile is reported painted before the second, Completed wins instead.
            if (m_CheckFail)
            {
                PlayAudio(GameAudios.Lose);
                m_Studio.Regret(m_Grounds);
                DoderezorarEnter.Instance.Fail();
            }

            m_CheckFail = true;
        }
    }

    private void Celebrate()
    {
        if (m_WaitingTimer <= 0) DoderezorarEnter.Instance.Win();
        // The exact comparison works because PutBack assigns this very constant and the
        // subtraction below then moves the timer away from it. So the effects start at the
        // beginning, and Win follows when 3 seconds have run out.
        if (m_WaitingTimer == WinEffectTime)
        {
            GameEntry.Of(World)?.IsWon = true;
            PlayAudio(GameAudios.Win);
            if (m_WinEffect != null) m_WinEffect.Play();
            m_UIRoot.NormalMessage = false;
            m_Studio.Reveal(m_Grounds, m_Player);
        }

        m_WaitingTimer -= Clock.Delta;
    }
}
