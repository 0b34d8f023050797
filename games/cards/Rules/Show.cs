namespace CardRun;

/// <summary>The sounds of the game by their numbers.</summary>
public sealed class AudioManager : ComponentSingleton<AudioManager>
{
    public const int Better = 1, Worse = 2, Cut = 4, Burst = 7, Lost = 8, Reached = 9;

    /// <summary>So many that are idle are more than enough.</summary>
    private const int MostIdle = 3;

    public Sound?[] allClips = [];

    private readonly List<SoundSource> allAudioSource = [];

    /// <param name="pitch">The next one may sound a little higher.</param>
    public void PlaySound(int subScript, bool isLoop = false, float pitch = 1)
    {
        var idle = allAudioSource.FindAll(source => !source.IsPlaying);
        if (idle.Count >= MostIdle)
            foreach (var source in idle.Skip(1))
            {
                allAudioSource.Remove(source);
                source.Destroy();
            }

        if (idle.Count == 0) allAudioSource.Add(Object.Add<SoundSource>());
        var free = idle.Count == 0 ? allAudioSource[^1] : idle[0];
        free.Sound = allClips[subScript];
        free.Loops = isLoop;
        free.Pitch = pitch;
        free.Play();
    }

    /// <param name="number">What the gate gives or takes.</param>
    public void PlayGate(int number) => PlaySound(number >= 0 ? Better : Worse);
}

/// <summary>What one sees when something breaks or gets better.</summary>
public sealed class EffectManager : ComponentSingleton<EffectManager>
{
    private static readonly Color Blue = Color.Rgb(0x6FA8FF), Yellow = Color.Rgb(0xFFD166);

    /// <param name="parent">What it moves along with, and ends with.</param>
    public void PlayBlueRopeBroke(Vector3 position, float scale, Transform? parent) => World.Effects.Play("pieces", position, scale, parent, Blue);

    /// <inheritdoc cref="PlayBlueRopeBroke"/>
    public void PlayYellowRopeBroke(Vector3 position, float scale, Transform? parent) => World.Effects.Play("pieces", position, scale, parent, Yellow);

    /// <summary>As large as it is, whatever the scale.</summary>
    /// <inheritdoc cref="PlayBlueRopeBroke"/>
    public void PlayExplosionFire(Vector3 position, float scale, Transform? parent) => World.Effects.Play("explosion", position, parent: parent);

    /// <inheritdoc cref="PlayBlueRopeBroke"/>
    public void PlayLevelUp(Vector3 position, Transform? parent) => World.Effects.Play("heal", position, 1, parent);
}

/// <summary>The stage: lights swing, a pack of cards flies, and those who watch jump up.</summary>
public sealed class StagePlay : Component
{
    private const float SwingTime = 0.5f, Widest = 28, Show = 3, Delay = 1.1f;

    public Transform lightLeft = null!, lightRight = null!;

    /// <summary>Comes out of nowhere.</summary>
    public Transform Rabbit = null!;

    /// <summary>Circles over the stage.</summary>
    public Transform Pack = null!;

    public TestCamera Eye = null!;
    public ClipPlayer[] Audience = [];

    /// <summary>The end of the game, won.</summary>
    /// <param name="isAlone">There is an empty place beside her.</param>
    public void Begin(bool isAlone)
    {
        if (isAlone) Rabbit.LocalPosition += new Vector3(1.25f, 0, 0);
        LightShake();
        Eye.Enabled = true;
        CallLater(Cheer, Delay);
        CallLater(() => GetAbove<CardRunLevelEnter>(true)!.OnWin(), Show);
    }

    public void LightShake()
    {
        Swing(lightLeft, Widest);
        Swing(lightRight, -Widest);
    }

    public void StopLightShake()
    {
        lightLeft.KillTweens();
        lightRight.KillTweens();
    }

    private static void Swing(Transform light, float angle)
    {
        light.LocalEuler = new(0, -angle, 0);
        light.LocalTurnTo(new Vector3(0, angle, 0), SwingTime).PingPong();
    }

    private void Cheer()
    {
        Pack.Object.SetActive(true);
        Pack.ScaleTo(1, 0.5f).Ease(Ease.BackOut);
        Pack.SpinBy(new(0, 0, 360), 6).Ease(Ease.Linear).Loop();
        Rabbit.Object.SetActive(true);
        Rabbit.PunchScale(new(0.3f, 0.6f, 0.3f), 0.6f);
        foreach (var side in new[] { -2, 2 }) World.Effects.Play("confetti", Rabbit.Position + new Vector3(side, 0.5f, 0));
        foreach (var guest in Audience) guest.Play("cheer", 0.1f);
    }
}

/// <summary>Takes the camera to where it is itself, and keeps it there.</summary>
[Order(100)]
public sealed class TestCamera : Component
{
    private const float FlightTime = 0.9f;

    private float share;

    protected override void OnLateUpdate()
    {
        share = Math.Min(1, share + Clock.Delta / FlightTime);
        var eye = World.MainCamera!.Transform;
        var part = share * share * (3 - 2 * share);
        if (eye.Parent != null) eye.SetParent(null);
        eye.SetPose(Vector3.Lerp(eye.Position, Transform.Position, part), Quaternion.Slerp(eye.Rotation, Transform.Rotation, part));
    }
}

/// <summary>Keeps as far from something as it is when the level begins.</summary>
[Order(100)]
public sealed class CameraCtrl : Component
{
    public Transform target = null!;

    private Vector3 offset;

    protected override void OnStart() => offset = target.Position - Transform.Position;

    protected override void OnLateUpdate() => Transform.Position = target.Position - offset;
}

/// <summary>Waits for the first touch.</summary>
public sealed class MainPanel : ComponentSingleton<MainPanel>
{
    /// <summary>A hand that goes from side to side.</summary>
    public SceneObject arrowImg = null!;

    public SceneObject tapToStartBtn = null!;

    private SlideController? level;

    public void Init(SlideController course)
    {
        level = course;
        arrowImg.SetActive(course.GetAbove<CardRunLevelEnter>(true)!.levelId == 1);
        tapToStartBtn.SetActive(true);
    }

    protected override void OnUpdate()
    {
        if (level == null || !World.Input.WentDown || World.Pointers.IsOverInterface(World.Input.Position)) return;
        var waiting = level;
        level = null;
        arrowImg.SetActive(false);
        tapToStartBtn.SetActive(false);
        GameSigns.HideHint(World);
        waiting.Begin();
    }
}

/// <summary>What one reads before the first touch: it grows and shrinks.</summary>
public sealed class TapToStartScaleChange : Component
{
    protected override void OnStart()
    {
        Get<Text>()!.Content = CardRunEnter.TapToStartStr;
        Transform.ScaleTo(1.2f, 0.7f).Ease(Ease.SineInOut).PingPong();
    }
}
