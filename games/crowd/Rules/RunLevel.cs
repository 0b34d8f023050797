using Brisk;
using BriskCrowdAges.Script.Camera;
using BriskCrowdAges.Script.Data;
using BriskCrowdAges.Script.Manager.UIManager;
using Eye = Engine.Camera;
using Leader = BriskCrowdAges.Script.Player.Player;

namespace BriskCrowdAges.Script.GameCore.Level;

public enum LevelState
{
    WaitStart,
    Start,
    End,
}

/// <summary>How far the last fight has come.</summary>
public enum FightState
{
    On,

    /// <summary>The last enemy has fallen, and the fort bursts open.</summary>
    Won,
}

/// <summary>The root of a level.</summary>
public abstract class Level<T> : BriskLevel<T> where T : Level<T>;

/// <summary>A track, and the crowd on it.</summary>
public sealed class RunLevel : Level<RunLevel>
{
    /// <summary>From the middle of the track to its edge.</summary>
    public const float HalfTrack = 5.9f;

    private const float TurnTime = 0.25f;

    private static readonly Vector3 StartPlace = new(0, -1, -11.7704f);

    public AvatarData AvatarData = null!;
    public AnimationData AnimationData = null!;
    public UIData uiData = null!;
    public SceneObject LightRoot = null!;
    public SceneObject Startpingtai = null!;

    /// <summary>From which the crowd is made.</summary>
    public SceneObject Actor = null!;

    public Sound? UpLevelAudio;

    [field: NotStored] public Leader? MainPlayer { get; private set; }
    [field: NotStored] public Eye mainCamera { get; private set; } = null!;
    [field: NotStored] public LevelState levelState { get; set; }
    [field: NotStored] public SceneObject Light { get; private set; } = null!;

    /// <summary>Null until the crowd has lined up at the end of the track.</summary>
    [field: NotStored] public FightState? Fight { get; set; }

    public bool IsRunning => levelState == LevelState.Start;

    public void GameStart()
    {
        levelState = LevelState.WaitStart;
        MainPlayer = World.Create<Leader>("Player");
        Light.Transform.SetParent(MainPlayer.HuaGui.Transform);
        foreach (var member in MainPlayer.BeLedActors)
        {
            member.render.LocalEuler = new(0, 172, 0);
            member.Unfold(AnimationData.GreetClip);
            member.Object.Feel(Mood.Grin);
        }

        UIManager.Instance.OpenUI(UIType.UIStart);
    }

    public void LevelStart()
    {
        levelState = LevelState.Start;
        MainPlayer!.Years = MainPlayer.StartYears;
        MainPlayer.AttackState = AttackState.MoveAttack;
        // Whoever waved turns round and runs.
        foreach (var member in MainPlayer.BeLedActors)
        {
            member.render.LocalTurnTo(Vector3.Zero, TurnTime);
            member.CallLater(member.Fold, TurnTime);
        }
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        mainCamera = World.Create<Eye>("Camera", LevelRoot);
        mainCamera.Clearing = Clearing.Sky;
        mainCamera.Object.Add<SoundListener>();
        mainCamera.Object.Add<MyCamera>();

        Light = World.Instantiate(LightRoot);
        World.Instantiate(Startpingtai, LevelRoot).Transform.Position = StartPlace;
    }
}
