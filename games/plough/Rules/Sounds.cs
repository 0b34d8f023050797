/*
 * Plays the game's sounds, and moves, fades or puts away scene objects by the clock. Game code
 * calls the static methods of EasyMuic, which look up its Instance and do nothing when there is
 * none. OnCreate gives that instance three sources, one each for single sounds, the motor and the
 * music, so that they can overlap. The other components work by themselves in OnUpdate; of these,
 * PlaySoundWhenDown calls EasyMuic, and AutoRecyle hands its object to SceneMgr.
 */
namespace VizezIdud;

/// <summary>Music, the motor on snow and on the road, and what one hears now and then.</summary>
public sealed class EasyMuic : ComponentSingleton<EasyMuic>
{
    public const string DRIVE = "DRIVE", DRIVE_SNOW = "DRIVE_SNOW", HIT_CAR = "HIT_CAR", HIT_WOOD = "HIT_WOOD", ICE_DOWN = "ICE_DOWN";

    public Sound bgClip = null!, drive = null!, drive_snow = null!, hit_wood = null!, ice_down = null!;
    /// <summary>
    /// Needs at least one entry, as playSound picks one by chance.
    /// </summary>
    public Sound[] hit_car = [];

    /// <summary>Seconds in which the same one is not heard again.</summary>
    public float soundSpace = 1;

    private readonly Dictionary<string, double> _lastTime = [];
    private SoundSource _sound = null!, _soundDrive = null!, _bgMusic = null!;

    public static void playMusic(bool play)
    {
        var player = Instance;
        if (player == null) return;
        if (play) player._bgMusic.Play();
        else player._bgMusic.Stop();
    }

    /// <summary>Asked for in each frame.</summary>
    /// <param name="ab">Nothing for silence.</param>
    public static void playDrive(string ab)
    {
        var player = Instance;
        if (player == null) return;
        var wanted = ab switch { "" => null, DRIVE => player.drive, _ => player.drive_snow };
        // Only a change goes further, so the loop is not started anew in each frame.
        if (player._soundDrive.Sound == wanted) return;
        player._soundDrive.Sound = wanted;
        if (wanted == null) player._soundDrive.Stop();
        else player._soundDrive.Play();
    }

    public static void playSound(string ab)
    {
        var player = Instance;
        if (player == null) return;
        var now = player.Clock.RealTime;
        // Each name has its own time, and a refused call does not move it: with a soundSpace of 1,
        // calls at 10, 10.5 and 11 seconds play the first and the third.
        if (player._lastTime.TryGetValue(ab, out var last) && now - last < player.soundSpace) return;
        player._lastTime[ab] = now;
        player._sound.PlayOnce(ab switch
        {
            HIT_CAR => player.hit_car[player.World.Dice.Range(0, player.hit_car.Length)],
            HIT_WOOD => player.hit_wood,
            ICE_DOWN => player.ice_down,
            _ => throw new ArgumentException($"There is no sound '{ab}'."),
        });
    }

    /// <summary>
    /// Takes bgClip just once, so it must be set before this runs. The motor gets its sound from
    /// playDrive instead.
    /// </summary>
    protected override void OnCreate()
    {
        base.OnCreate();
        _sound = Add();
        _soundDrive = Add();
        _bgMusic = Add();
        _bgMusic.Sound = bgClip;
        _bgMusic.Loops = true;
        _soundDrive.Loops = true;
        _soundDrive.Volume = 0.5f;
    }

    private SoundSource Add()
    {
        var source = Object.Add<SoundSource>();
        source.PlaysWhenEnabled = false;
        return source;
    }
}

/// <summary>Back to where it waits after a while.</summary>
public sealed class AutoRecyle : Component
{
    public float keepTime = 3;

    /// <summary>The time runs.</summary>
    public bool startDida = true;

    private double startTime;

    public void setStart() => (startDida, startTime) = (true, Clock.RealTime);

    /// <summary>
    /// An object that is enabled again gets its full keepTime, whatever ran before.
    /// </summary>
    protected override void OnEnable() => startTime = Clock.RealTime;

    protected override void OnUpdate()
    {
        if (startDida && Clock.RealTime - startTime > keepTime) SceneMgr.ins.recyleTemplate(Object);
    }
}

/// <summary>One hears when it has fallen down.</summary>
public sealed class PlaySoundWhenDown : Component
{
    private bool hasPlay;

    protected override void OnUpdate()
    {
        if (hasPlay || Transform.LocalPosition.Y >= 0.1f) return;
        hasPlay = true;
        EasyMuic.playSound(EasyMuic.ICE_DOWN);
    }
}

/// <summary>A hint: there for a while, then it fades.</summary>
public sealed class TweenAllAlpha : Component
{
    public float time = 5, startAlpha = 2;
    public Text guid = null!;

    private double startShowTime;

    public void show(string text)
    {
        guid.Content = text;
        // Set before the object wakes, or OnUpdate would count from the last hint and could hide
        // this one at once.
        startShowTime = Clock.RealTime;
        Object.SetActive(true);
        Get<CanvasGroup>()!.Opacity = 1;
    }

    protected override void OnUpdate()
    {
        var seconds = (float)(Clock.RealTime - startShowTime);
        // Both fields are seconds, and time must be the larger. With 5 and 2 the opacity is held
        // at 1 for two seconds, is 0.5 after 3.5 and 0 after 5.
        if (seconds > time) Object.SetActive(false);
        else Get<CanvasGroup>()!.Opacity = Math.Min(1, 1 - (seconds - startAlpha) / (time - startAlpha));
    }
}

/// <summary>Swings from side to side of what it lies on.</summary>
public sealed class RollPosTween : Component
{
    public float time = 2, space = 0.1f;

    protected override void OnUpdate()
    {
        var half = ((Rectangle)Transform.Parent!).Width / 2 - space;
        // In a parent 1 wide, X goes from -0.4 to 0.4 and is at 0.4 after half a second. The
        // remainder is taken before the cast, so a long running time costs no precision.
        Transform.LocalPosition = Transform.LocalPosition with { X = half * MathF.Sin(2 * MathF.PI * (float)(Clock.RealTime % time) / time) };
    }
}

/// <summary>Grows and shrinks a little.</summary>
public sealed class ScaleBreath : Component
{
    public float time = 2, scaleSize = 0.1f;

    private Vector3 oldScale;

    /// <summary>
    /// Each frame scales from this size and not from the last one, so the changes do not add up.
    /// </summary>
    protected override void OnStart() => oldScale = Transform.LocalScale;

    protected override void OnUpdate() =>
        Transform.LocalScale = oldScale * (1 + scaleSize * MathF.Sin(2 * MathF.PI * (float)(Clock.RealTime % time) / time));
}
