/*
 * Drives the car back while a finger is held in GameState.MoveCar, and lets it roll forward on
 * release. OnUpdate turns touches into StartTheCar and StopTheCar, which move the car and the
 * camera by tweens and switch smoke, sound and the driver's mood. Each first kills the tweens that
 * the other may have left running.
 */
namespace RopeWrecker;

/// <summary>Backs off while the finger is down, so that the rope gets tight.</summary>
public sealed class CarController : Component
{
    private const float Back = -4, Forth = -3.79f, WheelSeconds = 0.2f;

    private static readonly Vector3 Nearer = new(0, 0, 0.5f);

    /// <summary>
    /// Kept in every state, so a finger that went down during the camera's flight starts the car as
    /// soon as the pull begins. A touch on the UI doesn't set it.
    /// </summary>
    private bool isDown;

    public Transform car = null!, carReel = null!;

    /// <summary>Where the rope leaves it.</summary>
    public Transform rope = null!;

    public List<Transform> carriageWheel = [];
    public float carriageWheelRotaSpeed = 300;
    public List<Emitter> smoke = [];

    /// <summary>Sits in it and feels with the player.</summary>
    public SceneObject driver = null!;

    public bool carIsOpen { get; private set; }

    private static GameManager Game => GameManager.Instance!;

    private static LevelEnter Level => VintryToolKit.GetCurrentLevel<LevelEnter>()!;

    public void StartTheCar()
    {
        carIsOpen = true;
        Transform.KillTweens();
        Level.gameCamera.Transform.KillTweens();
        var view = Level.dragCamera;
        // In the tutorial OnUpdate blends the camera towards dragCamera itself, and a tween would
        // work against it.
        if (!Game.isTutorial) Level.gameCamera.Transform.LocalMoveTo(view.Position - Vector3.Transform(Nearer, view.Rotation), 0.3f);
        Transform.MoveZTo(Back, 1).Ease(Ease.BackOut);
        foreach (var cloud in smoke) cloud.Play();
        UIManager.Instance!.HintMouseDownToDrag.SetActive(false);
        GameSigns.HideHint(World);
        Level.CarMoveAudio.Play();
        // A decided win has already made the driver grin, so pulling on doesn't turn that grim.
        if (!Game.hadStartGoSuccess) driver.Feel(Mood.Grim);
    }

    public void StopTheCar()
    {
        carIsOpen = false;
        foreach (var cloud in smoke) cloud.Stop();
        Level.CarMoveAudio.Stop();
        Transform.KillTweens();
        Level.gameCamera.Transform.KillTweens();
        if (!Game.isTutorial) Level.gameCamera.Transform.LocalMoveTo(Level.dragCamera.Position, 0.3f);
        // At 300 degrees a second the wheels turn back by about 60 in these 0.2 seconds.
        Transform.MoveZTo(Forth, WheelSeconds).OnUpdate(() => Turn(-1));
        driver.Feel(Mood.Smile);
    }

    /// <summary>
    /// GameOver has set the state to Over by then, so OnUpdate no longer stops the car when the
    /// finger goes up.
    /// </summary>
    protected override void OnStart() => Game.onGameOver += _ => StopTheCar();

    protected override void OnUpdate()
    {
        var isPulling = Game.currentGameState == GameState.MoveCar;
        if (World.Input.WentDown && !VintryToolKit.IsOnUI(World.Input.Position))
        {
            isDown = true;
            if (isPulling) StartTheCar();
        }

        if (isDown && !World.Input.IsHeld)
        {
            isDown = false;
            if (isPulling)
            {
                StopTheCar();
                UIManager.Instance!.HintMouseDownToDrag.SetActive(!Game.hadStartGoSuccess);
            }
        }

        if (!isPulling || !isDown) return;
        if (!carIsOpen) StartTheCar();
        if (Game.isTutorial)
        {
            var camera = Level.gameCamera.Transform;
            var view = Level.dragCamera;
            var share = Clock.Share(0.1f);
            (camera.Position, camera.Rotation) = (Vector3.Lerp(camera.Position, view.Position, share), Quaternion.Slerp(camera.Rotation, view.Rotation, share));
        }

        carReel.LocalEuler += new Vector3(200 * Clock.Delta, 0, 0);
        Turn(1);
    }

    private void Turn(int way)
    {
        foreach (var wheel in carriageWheel) wheel.LocalEuler += new Vector3(carriageWheelRotaSpeed * way * Clock.Delta, 0, 0);
    }
}
