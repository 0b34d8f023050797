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

/// <summary>The root of a level.</summary>
public abstract class Level<T> : BriskLevel<T> where T : Level<T>;

/// <summary>A track, and the crowd on it.</summary>
public sealed class RunLevel : Level<RunLevel>
{
    private static readonly Color Air = new(0.53125f, 0.76953125f, 1);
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

    public bool IsRunning => levelState == LevelState.Start;

    public void GameStart()
    {
        levelState = LevelState.WaitStart;
        MainPlayer = World.Create<Leader>("Player");
        Light.Transform.SetParent(MainPlayer.HuaGui.Transform);
        UIManager.Instance.OpenUI(UIType.UIStart);
    }

    public void LevelStart()
    {
        levelState = LevelState.Start;
        MainPlayer!.Years = MainPlayer.StartYears;
        MainPlayer.AttackState = AttackState.MoveAttack;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        mainCamera = World.Create<Eye>("Camera", LevelRoot);
        (mainCamera.FieldOfView, mainCamera.Clearing, mainCamera.Background) = (60, Clearing.Color, Air);
        mainCamera.Object.Add<SoundListener>();
        mainCamera.Object.Add<MyCamera>();

        Light = World.Instantiate(LightRoot);
        var air = World.Drawing.Surroundings;
        (air.Fog, air.FogColor, air.SkyLow) = (FogKind.Linear, Air, Air);
        World.Instantiate(Startpingtai, LevelRoot).Transform.Position = StartPlace;
    }
}
