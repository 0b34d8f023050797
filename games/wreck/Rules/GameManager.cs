using System.Collections;

namespace RopeWrecker;

public enum GameState
{
    /// <summary>The camera is on its way.</summary>
    MoveCamera,

    Ready,

    /// <summary>The hook flies.</summary>
    MoveHooking,

    /// <summary>The car pulls.</summary>
    MoveCar,

    Over,
}

/// <summary>Leads from the first touch over the flight to the pull, and to the end.</summary>
public sealed class GameManager : VintryMonoSingleton<GameManager>
{
    private const float FlightSeconds = 1, LandingSeconds = 0.7f;
    private const float Approach = 3;
    private const int MostEffects = 5;

    /// <summary>Seconds of pulling so far, and those before anything can break.</summary>
    public float dragTime, startBreakTime = 2;

    /// <summary>Hears how it ended.</summary>
    public Action<bool>? onGameOver;

    /// <summary>The win is decided; one still sees how the rest comes down.</summary>
    public bool hadStartGoSuccess;

    /// <summary>How many more pieces may burst in this frame.</summary>
    public float CreatBreakEffectInterTime;

    /// <summary>The lens for the flight, and for everything else.</summary>
    public float flightLens = 42, lens = 34;

    [NotStored] public GameState currentGameState = GameState.MoveCamera;

    public bool isTutorial => RopeWreckerEnter.Instance.levelId <= 2;

    private static LevelEnter Level => VintryToolKit.GetCurrentLevel<LevelEnter>()!;

    private static UIManager Signs => UIManager.Instance!;

    public void ChangeGameState(GameState state)
    {
        currentGameState = state;
        var level = Level;
        var camera = level.gameCamera;
        switch (state)
        {
            case GameState.Ready:
                camera.Get<CameraFollow>()!.Enabled = false;
                // At first it may still be on its way.
                if (level.levelBehaviour != null) level.levelBehaviour.ShowWhole(true);
                (camera.Transform.Position, camera.Transform.Rotation) = (level.dragCamera.Position, level.dragCamera.Rotation);
                Signs.Show(Signs.tapToStartText.Object);
                break;
            case GameState.MoveHooking:
                Signs.Show();
                Fly(level.moveHookCamera, flightLens, () =>
                {
                    currentGameState = GameState.MoveHooking;
                    Signs.Show(Signs.overLengthText.Object, Signs.HintMouseSlide);
                    var follow = camera.Get<CameraFollow>()!;
                    (follow.Enabled, follow.followTarget) = (true, level.levelBehaviour.hook.Parent!);
                    follow.SetFollowDistance();
                });
                break;
            case GameState.MoveCar:
                currentGameState = GameState.MoveCamera;
                Signs.Show();
                StartRoutine(StartMoveCarState());
                break;
        }
    }

    public void GameOver(bool success)
    {
        Signs.Show(Signs.buildDestroyProgressBar.Object);
        var entry = RopeWreckerEnter.Instance;
        if (entry.State() != GAME_STATE.PLAYING || currentGameState == GameState.Over) return;
        ChangeGameState(GameState.Over);
        onGameOver.Tell(success);
        if (success) entry.Success();
        else entry.Fail();
    }

    /// <summary>Lends a burst, unless there were many in this frame.</summary>
    public void CreatBreakEffect(Action<SceneObject> onComplete)
    {
        if (CreatBreakEffectInterTime <= 0) return;
        CreatBreakEffectInterTime--;
        onComplete(ObjectPoolManager.Instance!.Spawn(ObjectPoolKey.BuilderBreakEffect));
    }

    public IEnumerator StartMoveCarState()
    {
        if (RopeWreckerEnter.Instance.State() == GAME_STATE.FINISH) yield break;
        var level = Level;
        level.levelBehaviour.arrow.Object.SetActive(false);
        yield return Wait.Seconds(LandingSeconds);
        Signs.Show(Signs.buildDestroyProgressBar.Object);
        level.levelBehaviour.ShowWhole(false);
        level.gameCamera.Get<CameraFollow>()!.Enabled = false;
        Fly(isTutorial ? level.tutorialCamera : level.dragCamera, lens, () =>
        {
            currentGameState = GameState.MoveCar;
            Signs.Show(Signs.buildDestroyProgressBar.Object, Signs.HintMouseDownToDrag);
        });
    }

    protected override void OnStart() => ChangeGameState(GameState.Ready);

    protected override void OnUpdate()
    {
        CreatBreakEffectInterTime = MostEffects;
        if (currentGameState == GameState.Ready && RopeWreckerEnter.Instance.State() == GAME_STATE.PLAYING && World.Input.WentDown
            && !VintryToolKit.IsOnUI(World.Input.Position))
            ChangeGameState(GameState.MoveHooking);
    }

    private void Fly(Transform to, float lens, Action done)
    {
        currentGameState = GameState.MoveCamera;
        var camera = Level.gameCamera;
        // Who looks back from behind the building would fly right through it.
        if (Vector3.Dot(camera.Transform.Forward, to.Forward) < 0)
            (camera.Transform.Position, camera.Transform.Rotation) = (to.Position - to.Forward * Approach, to.Rotation);
        camera.FieldOfViewTo(lens, FlightSeconds);
        camera.Transform.MoveTo(to.Position, FlightSeconds);
        camera.Transform.TurnTo(to.Rotation, FlightSeconds).OnDone(done);
    }
}

/// <summary>Flies behind the hook, and makes glass of what is in between.</summary>
public sealed class CameraFollow : Component
{
    /// <summary>So little behind the hook somebody is still in its way.</summary>
    private const float Beside = 2;

    /// <summary>Behind a hook that climbs steeply it would look at the square from below.</summary>
    private const float Lowest = 0.4f;

    /// <summary>The car and those who watch: no ray hits them.</summary>
    private readonly List<(Transform Place, MeshRenderer[] Parts)> figures = [];
    private readonly Dictionary<MeshRenderer, Material> hadHideMeshRenderer = [];
    private readonly List<RayHit> hits = [];

    [NotStored] public Transform? followTarget;
    public float followSpeed = 4;

    /// <summary>From the camera to the target, as the target sees it.</summary>
    public Vector3 offset;

    public Material TransparentMaterial = null!;

    public void SetFollowDistance() => offset = Vector3.Transform(followTarget!.Position - Transform.Position, Quaternion.Conjugate(followTarget.Rotation));

    protected override void OnUpdate()
    {
        Restore();
        if (followTarget == null || followTarget.Object.Get<HookController>() == null) return;
        var way = followTarget.Position - Transform.Position;
        hits.Clear();
        World.Physics3D.RayAll(Transform.Position, way, way.Length(), into: hits);
        foreach (var hit in hits)
            if (hit.Object.Get<MeshRenderer>() is { IsDestroyed: false } part && !hit.Collider.Transform.IsBelow(followTarget)) Hide(part);
        foreach (var (place, parts) in figures)
            if (Vector3.Distance(place.Position + Vector3.UnitY, Transform.Position) < way.Length() + Beside)
                foreach (var part in parts) Hide(part);
    }

    protected override void OnEnable()
    {
        figures.Clear();
        foreach (var figure in World.FindAll<Onlooker>().Select(one => one.Object).Append(World.Find<CarController>()!.Object))
            figures.Add((figure.Transform, figure.GetAllBelow<MeshRenderer>(true)));
    }

    protected override void OnLateUpdate()
    {
        if (followTarget == null) return;
        var place = followTarget.Position - Vector3.Transform(offset, followTarget.Rotation);
        place.Y = MathF.Max(place.Y, Lowest);
        Transform.Position = Vector3.Lerp(Transform.Position, place, Clock.Share(followSpeed));
        Transform.Rotation = Rotation.Towards(followTarget.Position - Transform.Position);
    }

    protected override void OnDisable() => Restore();

    private void Hide(MeshRenderer part)
    {
        if (part.Material != TransparentMaterial && hadHideMeshRenderer.TryAdd(part, part.Material!)) part.Material = TransparentMaterial;
    }

    private void Restore()
    {
        foreach (var (part, material) in hadHideMeshRenderer)
            if (part != null) part.Material = material;
        hadHideMeshRenderer.Clear();
    }
}
