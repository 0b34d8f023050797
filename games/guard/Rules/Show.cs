using Engine.Lua;
using Quib;

namespace DiviveZeri.DoreVuDidJARO;

/// <summary>One effect of each kind, shown where something happened last.</summary>
public sealed class EffectMgr : QuibMonoSingleton<EffectMgr>
{
    public Emitter? hitEffect;
    public Emitter? bloodEffect;
    public Emitter? boomEffect;
    public Emitter? victoryEffect;

    public void ShowHitEffect(Vector3 position) => Show(hitEffect!, position);

    public void ShowBloodEffect(Vector3 position) => Show(bloodEffect!, position);

    public void ShowBoomEffect(Vector3 position) => Show(boomEffect!, position);

    public void UpdateSuccessEffect(bool isShown)
    {
        victoryEffect!.Object.SetActive(isShown);
        if (isShown) victoryEffect.Restart();
    }

    private static void Show(Emitter effect, Vector3 position)
    {
        effect.Transform.Position = position with { Z = effect.Transform.Position.Z };
        effect.Object.SetActive(true);
        effect.Restart();
    }
}

/// <summary>Marks what will attack as long as one can still do something about it.</summary>
public sealed class Alert : QuibMono
{
    private const float Pulse = 0.8f, Swing = 4;

    /// <summary>Trembles in the first second, and again with every third pulse.</summary>
    public Transform? trembling;

    private Quaternion rest;
    private float time;

    protected override void OnStart()
    {
        if (trembling != null) rest = trembling.LocalRotation;
    }

    protected override void OnUpdate()
    {
        var isWaiting = Root.Any<ShieldGameMgr>()!.CanDraw;
        time += Clock.Delta;
        var beat = time / Pulse;
        Transform.LocalScale = new(1 + 0.14f * MathF.Sin(beat * 2 * MathF.PI));
        if (trembling != null)
            trembling.LocalRotation = isWaiting && (int)beat % 3 == 0 ? Rotation.About(Vector3.UnitZ, Swing * MathF.Sin(time * 45)) * rest : rest;
        if (!isWaiting) Object.SetActive(false);
    }
}

/// <summary>One of those who watch. They jump for joy when somebody was saved.</summary>
public sealed class Viewer : QuibMono
{
    private float rest, time;

    protected override void OnStart() => (rest, time) = (Transform.LocalPosition.Y, Transform.LocalPosition.X * 1.7f);

    protected override void OnUpdate()
    {
        var isGlad = Root.Any<ShieldGameMgr>()!.IsSuccess;
        time += Clock.Delta * (isGlad ? 9 : 1.6f);
        var height = isGlad ? 0.5f * MathF.Abs(MathF.Sin(time)) : 0.04f * MathF.Sin(time);
        Transform.LocalPosition = Transform.LocalPosition with { Y = rest + height };
    }
}

public enum AudioType
{
    Boom,
    Pound,
    Win,
}

/// <summary>One sound at a time: a new one cuts off the last.</summary>
public sealed class AudioMgr : QuibMonoSingleton<AudioMgr>
{
    public Sound? boom;
    public Sound? pound;
    public Sound? win;

    public void PlaySound(AudioType type)
    {
        var source = Get<SoundSource>()!;
        source.Sound = type switch { AudioType.Boom => boom, AudioType.Pound => pound, AudioType.Win => win, _ => null };
        source.Play();
    }
}

/// <summary>Which level it is, a bubble beside the head of the character who needs a line, and a button that takes the line back.</summary>
[BareName]
public sealed class TopUI : QuibMono
{
    public Text? level;

    /// <summary>What the level is called.</summary>
    public Text? title;

    /// <summary>Only there while a line is.</summary>
    [NotStored] public SlabButton? resetUI;

    public Rectangle? help;

    /// <summary>From the middle of the character, towards the middle of the screen.</summary>
    public Vector2 offset = new(52, 138);

    public void SetLevel(int n) => level!.Content = $"Level {n}";

    public void UpdateHelpState(bool state)
    {
        help!.Object.SetActive(state);
        resetUI!.Object.SetActive(!state && Root.Any<ShieldGameMgr>()!.IsShowing);
    }

    public void OnClickReset() => Root.Any<ShieldGameMgr>()!.ResetGame();

    protected override void OnCreate()
    {
        resetUI = new Widgets(World.Assets).SignButton(help!.Parent!, "erase");
        resetUI.Object.Name = "Erase";
        resetUI.Rectangle.Pin(1, 1).Put(-20, -116, 80, 80);
        resetUI.Clicked.Add(OnClickReset);
        resetUI.Object.SetActive(false);
    }

    protected override void OnLateUpdate()
    {
        if (!help!.Object.IsActive || Root.Any<ShieldGameMgr>()?.Player is not { IsDestroyed: false } player) return;
        var place = player.Transform.Position;
        help.PutOver(place, Root.mainCam, place.X > 0 ? offset with { X = -offset.X } : offset);
    }
}
