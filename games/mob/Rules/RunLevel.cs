using Brisk;
using zezoraridadadude.actor;
using zezoraridadadude.collision;
using zezoraridadadude.data;
using zezoraridadadude.look;
using zezoraridadadude.Manager;
using zezoraridadadude.other;
using zezoraridadadude.player;

namespace zezoraridadadude.Script.GameCore.Level;

public enum LevelState
{
    WaitStart,
    Start,
    End,
}

public enum GameMode
{
    /// <summary>On the track.</summary>
    Runner,

    /// <summary>The last fight.</summary>
    Crowd,
}

public abstract class Level<T> : BriskLevel<T> where T : Level<T>;

/// <summary>A track with the crowd on it, and the towers at its end.</summary>
public sealed class RunLevel : Level<RunLevel>
{
    private static readonly Vector3 StartPlace = new(0, -1, -6.4187622f);
    private static readonly Vector3 CameraPlace = new(0, 8.6f, -13);
    private const float FarthestGuest = 8, GuestSeconds = 0.4f;
    private const float CameraDown = 16, SoundShare = 0.2f;
    private const int LevelsAJourney = 3;

    public AvatarData AvatarData = null!;
    public SceneData SceneData = null!;
    public BombLevelData BombLevelData = null!;
    public UIData uiData = null!;
    public SceneObject LightRoot = null!;
    public SceneObject Startpingtai = null!;
    public SceneObject Actor = null!;

    /// <summary>Each serves some levels, then it goes on somewhere else.</summary>
    public List<Journey> Journeys = [];

    /// <summary>What stands over the goal, and what helps.</summary>
    public List<string> LevelNames = [], LevelHints = [];

    /// <summary>They come into a later age.</summary>
    public Sound? UpEffect;

    /// <summary>Somebody is gone.</summary>
    public Sound? PaoPao;

    [field: NotStored] public Player? MainPlayer { get; private set; }
    [field: NotStored] public Camera mainCamera { get; private set; } = null!;

    /// <summary>The towers that still stand.</summary>
    [NotStored] public List<Transform> EnemyHome = [];

    [field: NotStored] public LevelState levelState { get; set; }
    [field: NotStored] public GameMode GameMode { get; set; }

    /// <summary>Where the fort stands.</summary>
    [field: NotStored] public Vector3 BombPos { get; set; }

    [field: NotStored] public SceneObject Light { get; private set; } = null!;
    [field: NotStored] public Land Land { get; private set; }

    /// <summary>Far behind the fort: there enemies walk.</summary>
    [field: NotStored] public Transform Behind { get; private set; } = null!;

    /// <summary>What the last tower left behind.</summary>
    [field: NotStored] internal Transform? Ruin { get; set; }

    /// <summary>Nobody is fired any more, and whoever arrives cheers with the others.</summary>
    [field: NotStored] internal bool IsWon { get; private set; }

    /// <summary>Some gate changes the crowd's age.</summary>
    internal bool HasAges => World.FindAll<CollisionDoor>().Any(static door => !door.CountsPeople);

    public void GameStart()
    {
        levelState = LevelState.WaitStart;
        MainPlayer = World.Create<Player>("Player");
        var anchor = MainPlayer.HuaGui.Transform;
        mainCamera.Transform.SetParent(anchor);
        mainCamera.Transform.SetLocalPose(CameraPlace, Rotation.FromEuler(CameraDown, 0, 0), Vector3.One);
        Light.Transform.SetParent(anchor);
        UIManager.Instance.OpenUI(UIType.UIStart);
    }

    public void LevelStart()
    {
        levelState = LevelState.Start;
        MainPlayer!.Years = MainPlayer.StartYears;
    }

    /// <summary>Where members press. When the last tower has fallen, the level is won.</summary>
    public Transform? GetMovementTarget()
    {
        if (levelState == LevelState.End) return null;
        if (GameMode == GameMode.Runner) return MainPlayer!.Transform;
        if (EnemyHome.Count == 0) Win();
        return EnemyHome.Count == 0 ? null : EnemyHome[^1];
    }

    /// <summary>Whoever fells the last tower goes with it: there may be nobody left who looks for the next one.</summary>
    protected override void OnUpdate()
    {
        if (GameMode == GameMode.Crowd && levelState == LevelState.Start && EnemyHome.Count == 0) Win();
    }

    /// <summary>Those who still stand cheer, the others are gone with their towers.</summary>
    private void Win()
    {
        if (zezoraridadadudeEnter.Instance.State() is GAME_STATE.FINISH or GAME_STATE.NONE) return;
        IsWon = true;
        zezoraridadadudeEnter.Instance.Success();
        // Nothing stands between us and what happens.
        foreach (var gate in World.FindAll<ToSplit>()) gate.Transform.ScaleTo(0, 0.25f);
        foreach (var saw in World.FindAll<MoveSplit>()) saw.Transform.ScaleTo(0, 0.25f);
        foreach (var member in World.FindAll<ActorBase>())
        {
            if (member.ActorType == ActorType.EnemyActor) member.Vanish();
            else
            {
                member.Rejoice();
                // Whoever is still on his way hurries, or he would stand right before the camera.
                if (Ruin != null && Ruin.Position.Z - member.Transform.Position.Z > FarthestGuest)
                    member.Transform.MoveZTo(Ruin.Position.Z - FarthestGuest + member.Transform.Position.X % 2, GuestSeconds);
            }
        }

        if (Ruin == null) return;
        MainPlayer!.Gather(Ruin.Position);
        if (Eye.Of(World) is { } eye) eye.Watch(Ruin.Position);
    }

    public void PlaySound(Sound? audio)
    {
        if (audio != null) LevelVoice.Instance.PlaySound(audio, audio.Seconds * SoundShare);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        var number = zezoraridadadudeEnter.Instance.levelId;
        var journey = Journeys[Math.Clamp((number - 1) / LevelsAJourney, 0, Journeys.Count - 1)];
        Land = journey.Land;
        mainCamera = World.Create<Camera>("Camera", LevelRoot);
        mainCamera.FieldOfView = 60;
        mainCamera.Object.Add<SoundListener>();
        mainCamera.Object.Add<Eye>();
        LightRoot.Get<SceneLight>()!.Surroundings = journey.Air;
        Light = World.Instantiate(LightRoot);
        World.Instantiate(Startpingtai, LevelRoot).Transform.Position = StartPlace;

        if (number <= LevelNames.Count && World.Find<GameSigns>() is { } signs)
        {
            signs.Level = $"{number} · {LevelNames[number - 1]}";
            signs.Hint = LevelHints[number - 1];
        }

        Behind = World.Create("Behind", LevelRoot).Transform;
        Behind.Position = new(0, 0, -1000);
    }

    private sealed class LevelVoice : LevelSounds<LevelVoice>;
}
