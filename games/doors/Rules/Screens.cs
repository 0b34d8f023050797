/*
 * Gives the run its interface, its sounds and the flying pieces of a pane. UIManager and
 * AudioManager register themselves in OnCreate, and other code reaches them through instance.
 * UIManager.Init must run before the hint is hidden or progress is set, because it finds the nodes
 * that both need. Shard depends on neither: it draws its speed and spin once and then moves
 * itself.
 */
namespace ShapeRun;

/// <summary>What stands over the picture.</summary>
public sealed class UIManager : Component
{
    private const float HandWay = 225, HandTime = 1;

    public Text levelNumText = null!;

    /// <summary>Shows how one steers, until somebody does. Its "Hand" goes to and fro; beside it is "ProgressBG".</summary>
    public SceneObject GuideImage = null!;

    public static UIManager? instance => Only<UIManager>.Instance;

    [field: NotStored] public SceneObject progressNode { get; private set; } = null!;
    [field: NotStored] public SceneObject handNode { get; private set; } = null!;
    [field: NotStored] public Image progressImg { get; private set; } = null!;

    public void Init(int levelNum)
    {
        levelNumText.Content = $"Level  {levelNum}";
        handNode = GuideImage.Transform.Find("Hand")!.Object;
        progressNode = GuideImage.Transform.Parent!.Find("ProgressBG")!.Object;
        progressImg = progressNode.Transform[0].Get<Image>()!;
        handNode.Transform.LocalMoveXTo(HandWay, HandTime).Ease(Ease.Linear).PingPong();
    }

    public void HideGuildImage()
    {
        GuideImage.SetActive(false);
        handNode.Transform.KillTweens();
        GameSigns.HideHint(World, forGood: true);
    }

    /// <summary>
    /// A full bar is the limit: 1.2 fills it just as 1 does. A negative value is passed on
    /// unchanged.
    /// </summary>
    public void SetProgressPos(float pos) => progressImg.Fill = MathF.Min(pos, 1);

    protected override void OnCreate() => Only<UIManager>.Instance = this;
}

public sealed class AudioManager : Component
{
    /// <summary>
    /// The value is the index into audioSources, so Click plays entry 0 and Win entry 8. A name put
    /// in between shifts those behind it against the array.
    /// </summary>
    public enum AudioType
    {
        Click,
        Cucumber,
        RedDoor,
        Fail1,
        Fail,
        GreenDoor,
        jump1,
        Hamburger,
        Win,
        jump2,
        wall3,
        Glass,
    }

    /// <summary>One for each <see cref="AudioType"/>.</summary>
    public SoundSource[] audioSources = [];

    public static AudioManager? instance => Only<AudioManager>.Instance;

    public void PlayAudio(AudioType type) => audioSources[(int)type].Play();

    protected override void OnCreate() => Only<AudioManager>.Instance = this;

    protected override void OnStart()
    {
        // Read once at the start, so a later change of bgmVolume does not reach these sources.
        foreach (var source in audioSources) source.Volume = ShapeRunEnter.bgmVolume;
    }
}

/// <summary>A piece of a pane that bursts as soon as it is seen.</summary>
public sealed class Shard : Component
{
    private Vector3 speed, spin;

    protected override void OnStart()
    {
        var dice = World.Dice;
        var outwards = Transform.LocalPosition - new Vector3(0, 1.4f, 0);
        // X is turned round and Y kept: from (0.5, 2.4) outwards is (0.5, 1), and a throw of 4
        // gives -2 along X and 4 + 2.5 along Y.
        speed = new Vector3(-outwards.X, outwards.Y, 0) * dice.Range(3f, 5) + new Vector3(0, 2.5f, dice.Range(1f, 3.5f));
        spin = new(dice.Range(-500f, 500), dice.Range(-500f, 500), 0);
    }

    protected override void OnUpdate()
    {
        speed.Y -= 14 * Clock.Delta;
        Transform.Position += speed * Clock.Delta;
        Transform.Rotate(spin * Clock.Delta);
    }
}
