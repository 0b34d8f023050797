namespace StrokeBridge;

/// <summary>On the root of a level: hears of the cut, lets the sheep go, and counts her seconds.</summary>
public sealed class StrokeBridgeScene : Component
{
    private const float Pause = 0.5f, GuidePause = 1, Reunion = 1.6f;

    public SheepMgr Sheep = null!;
    public float SheepSpeed = 1.5f;
    public DrawLine Draw = null!;

    /// <summary>For the whole walk.</summary>
    public float TimeLimit = 10;

    /// <summary>Each with a child "Text"; a hand; the line before; the light.</summary>
    public SceneObject PrefabTxtTimer = null!, PrefabLastLine = null!, PrefabDirLight = null!;

    public SceneObject? PrefabFinger;
    public Sound? CutMesh, SheepDown;
    public GroundCutter _cut = null!;

    /// <summary>Heights at the left and the right edge of the picture, for players who show how it goes.</summary>
    public Vector2 answer;

    /// <summary>Another hole comes after this one.</summary>
    public bool hasMore;

    private Clod _clod = null!;
    private SoundSource _audio = null!;
    private Text _txtTimer = null!;
    private SceneObject? _finger;
    private float _timerCur, _startTime;
    private bool _sheepMoving;

    /// <summary>She has not found a way in her time.</summary>
    public bool IsLate => _timerCur > TimeLimit;

    private static StrokeBridgeEnter Entry => StrokeBridgeEnter.Instance;

    public void Init(int levelId, Dictionary<string, Action> buttons)
    {
        _finger = levelId == 1 ? PrefabFinger : null;
        Draw.SetLevelId(levelId);
    }

    /// <summary>The earth hangs over the hole again, and the sheep is back.</summary>
    public void Restart()
    {
        StopRoutines();
        CancelCalls();
        _cut.ResetCut();
        Sheep.Restart();
        Draw.Restart();
        _clod.SetTrigger(false);
        _sheepMoving = false;
        _txtTimer.Object.SetActive(false);
        Begin();
    }

    /// <param name="points">The two ends of the line.</param>
    /// <returns>False when it has cut nothing.</returns>
    public bool Cut(Vector3[] points)
    {
        var from = points[0] with { Z = 0 };
        var to = points[1] with { Z = 0 };
        if (from.X == to.X) return false;
        var normal = Vector3.Cross(to - from, Vector3.UnitZ);
        if (normal.Y < 0) normal = -normal;
        if (!_cut.CustomCut(from, to, normal)) return false;
        ResetGuide();
        GameSigns.HideHint(World, forGood: true);
        _audio.Stop();
        _audio.PlayOnce(CutMesh);
        _sheepMoving = true;
        CallLater(() => Sheep.StartMove(SheepSpeed), Pause);
        return true;
    }

    public void ResetGuide()
    {
        CancelCalls();
        if (_finger != null) _finger.SetActive(false);
    }

    public void Over(bool success)
    {
        if (Entry.State() != GAME_STATE.PLAYING) return;
        _sheepMoving = false;
        _txtTimer.Object.SetActive(false);
        Log.Info($"{Clock.Time - _startTime}");
        if (success)
        {
            if (!hasMore)
            {
                Entry.Finish();
                return;
            }

            FlyingText.Show(World, "One more lamb!", new(0, 2, -5));
            CallLater(Entry.GoOn, Reunion);
            return;
        }

        _audio.Stop();
        _audio.PlayOnce(SheepDown);
        Entry.Fail();
    }

    protected override void OnCreate()
    {
        var eye = Transform.Find("gameCamera")!.Object.Get<Camera>()!;
        var screen = World.Device.ScreenSize;
        eye.Depth = 1;
        // More of it on very tall screens.
        var ratio = (int)(screen.Y / screen.X);
        if (ratio >= 2) eye.HalfHeight *= ratio / (16 / 9f) + 0.1f;
        Sheep.AddEvtOverListener(Over);
        var timer = World.Instantiate(PrefabTxtTimer, Transform);
        timer.SetActive(true);
        _txtTimer = timer.Transform.FindDeep("Text")!.Object.Get<Text>()!;
        _txtTimer.Object.SetActive(false);
        _audio = Get<SoundSource>()!;
        foreach (var source in Object.GetAllBelow<SoundSource>()) source.Volume = StrokeBridgeEnter.bgmVolume;
        Draw.SetLineLast(World.Instantiate(PrefabLastLine));
        World.Instantiate(PrefabDirLight, Transform).SetActive(true);
        _clod = GetBelow<Clod>(true)!;
        _clod.SetTrigger(false);
        Draw.SetClod(_clod);
    }

    protected override void OnStart() => Begin();

    protected override void OnUpdate()
    {
        if (!_sheepMoving || Entry.State() != GAME_STATE.PLAYING) return;
        var left = TimeLimit - _timerCur;
        if (left >= 0)
        {
            _txtTimer.Content = $"{MathF.Ceiling(left)}";
            _txtTimer.Object.SetActive(true);
        }
        else
        {
            _sheepMoving = false;
            Sheep.Fail();
        }

        _timerCur += Clock.Delta;
    }

    private void Begin()
    {
        _startTime = Clock.Time;
        _timerCur = 0;
        if (_finger != null) CallLater(() => _finger.SetActive(!_sheepMoving), GuidePause);
    }
}
