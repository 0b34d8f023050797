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
