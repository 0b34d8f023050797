/*
 * Holds what a level's pieces share and passes them its start and its end. Level creates it when
 * there is no Instance, and OnCreate then builds the camera, the sound sources and GameRoot. A
 * finished stroke calls LevelStart, which raises StartEvent for the pieces that registered for it.
 * After that a touch leads to Succeed or Failed, or the countdown in Level ends the game itself.
 * GameStart and LevelIsOver are the shared flags by which drawing, collisions, fuse and countdown
 * know the phase.
 */
using Brisk;
using BriskHuoChaiRen.Script.Data;
using BriskHuoChaiRen.Script.GameStart;
using BriskHuoChaiRen.Script.UI;
using Events = BriskHuoChaiRen.Script.Manager.EventManager.EventManager;

namespace BriskHuoChaiRen.Script.Manager.Main;

/// <summary>What all levels share: the camera, the music, the drawn line and the way a level ends.</summary>
public sealed class MainManager : Component
{
    public const string StartEvent = "GameStart", BackEvent = "BackHome";

    /// <summary>The camera sees so much to each side, and a little more above.</summary>
    private const float HalfWidth = 2.56f, More = 0.47f;

    private const float BurnTime = 0.5f;

    public Material? LightMaterial;
    public SceneObject DeathTemplate = null!;
    public LevelData Levels = null!;
    public AudioData Audios = null!;
    public bool bLight;
    public MainUI MainUI = null!;

    /// <summary>Nobody counts it.</summary>
    [NotStored] public int CanFailedNum = 2;

    private SceneObject? _DeathObj;

    /// <summary>
    /// Level.ResetLevel sets this to null, and Level.OnStart creates a new manager only when it
    /// finds null.
    /// </summary>
    public static MainManager? Instance
    {
        get => Only<MainManager>.Instance;
        set => Only<MainManager>.Instance = value;
    }

    [field: NotStored] public SoundSource BGM { get; private set; } = null!;
    [field: NotStored] public SoundSource Effect { get; private set; } = null!;
    [field: NotStored] public Camera mainCamera { get; private set; } = null!;

    /// <summary>Holds the line, bullets and effects.</summary>
    [field: NotStored] public SceneObject GameRoot { get; private set; } = null!;

    /// <summary>The level has ended: nothing counts down any more.</summary>
    [field: NotStored] public bool LevelIsOver { get; set; }

    /// <summary>The line is drawn, and everything moves.</summary>
    [field: NotStored] public bool GameStart { get; set; }

    /// <summary>
    /// DrawLine sets it at the beginning of a stroke. CollisionToEnd compares what it touches with
    /// this line's object, so it must be the line now in the scene.
    /// </summary>
    [field: NotStored] public Line.Line? Line { get; set; }

    public void SetCameraSize()
    {
        var screen = World.Device.ScreenSize;
        // Keeps the visible width the same on every screen and lets the height vary. With 1000 by
        // 2000 dots it is 2 * 2.56 + 0.47 = 5.59 units to each side of the middle.
        mainCamera.HalfHeight = screen.Y / screen.X * HalfWidth + More;
    }

    public void LevelStart()
    {
        // The pieces are told first, so the line is solid and the bodies are dynamic before
        // GameStart lets CollisionToEnd count a touch.
        Events.DispatchEvent(StartEvent);
        GameStart = true;
        foreach (var guest in World.FindAll<Custom.Guest>()) guest.Fear();
        GameSigns.HideHint(World, forGood: true);
    }

    /// <summary>After all it is a birthday.</summary>
    public void Celebrate()
    {
        // One burst on each side, at X -1.536 and 1.536, with Y at 1.024 and Z at 0.
        foreach (var side in new[] { -1, 1 })
            World.Effects.Play("confetti", mainCamera.Transform.Position with { X = side * HalfWidth * 0.6f, Y = HalfWidth * 0.4f, Z = 0 });
        foreach (var brother in World.FindAll<Custom.Brother>()) brother.Join();
        foreach (var guest in World.FindAll<Custom.Guest>()) guest.Cheer();
        foreach (var man in World.FindAll<StartSimulated>())
            if (man.GetBelow<ClipPlayer>() is var motions && motions != null) man.Arrive(motions);
    }

    /// <summary>
    /// Called by CollisionToEnd when a goal is touched. A win by the clock goes through Celebrate
    /// and Finish without the sound and music played here.
    /// </summary>
    public void Succeed()
    {
        Celebrate();
        Effect.PlayOnce(Audios.SucceedEffect);
        PlayMusic(Audios.victoryBGM);
        keshBriskHuoChaiRenEnter.Instance.Finish();
    }

    public void Failed()
    {
        // CollisionToEnd has already waited a second when it calls this. BackHome follows half a
        // second later, while the loss is reported at once.
        StartRoutine(GameFunctions.WaitSecondToDo(BackHome, BurnTime));
        keshBriskHuoChaiRenEnter.Instance.Fail();
    }

    public void BackHome()
    {
        CanFailedNum = 2;
        Events.DispatchEvent(BackEvent);
    }

    public void CloseLevel()
    {
        MainUI.CountDown.Object.SetActive(false);
        MainUI.Object.SetActive(false);
        PlayMusic(Audios.MainUIBGM);
    }

    public void DestroyLine()
    {
        if (Line != null) Line.Object.Destroy();
        // Cleared at once, so nobody compares with or draws into a line that is on its way out.
        Line = null;
    }

    public void PlayClickAudio() => Effect.PlayOnce(Audios.ClickEffect);

    public void ResetFailedNum() => CanFailedNum = 2;

    public void ChangeLight()
    {
        bLight = !bLight;
        var memory = DataManager.DataManager.Instance;
        memory.GetData().bLight = bLight;
        memory.SaveData();
        PlayClickAudio();
    }

    public void SpawnDeathEffect(Vector3 pos, float life)
    {
        // One effect at a time: an earlier one goes before its own life is over. Later calls may
        // find it destroyed already, hence the check.
        if (_DeathObj != null) _DeathObj.Destroy();
        _DeathObj = World.Instantiate(DeathTemplate, pos, Quaternion.Identity, GameRoot.Transform);
        _DeathObj.Destroy(life);
    }

    /// <summary>Goes on if that is what plays already.</summary>
    internal void PlayMusic(Sound? music)
    {
        // Level.OnStart asks for its music each time, and without this check the same piece would
        // begin anew.
        if (BGM.Sound == music || !BGM.IsActive) return;
        BGM.Sound = music;
        BGM.Play();
    }

    protected override void OnCreate()
    {
        // The order counts below: PlayMusic reads BGM, and SetCameraSize reads mainCamera, so both
        // must exist before they are called.
        Instance = this;
        mainCamera = World.Create<Camera>("Camera", Transform);
        mainCamera.IsFlat = true;
        mainCamera.Near = -100;
        mainCamera.Clearing = Clearing.Color;
        mainCamera.Object.Add<SoundListener>();
        BGM = Object.Add<SoundSource>();
        Effect = Object.Add<SoundSource>();
        BGM.Loops = true;
        PlayMusic(Audios.MainUIBGM);
        GameRoot = World.Create("GameRoot", Transform);
        SetCameraSize();
    }
}
