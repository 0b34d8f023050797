namespace CarChase;

/// <summary>
/// On every car: its motor, and how it falls to pieces. The first child is the whole car, "Part" holds the pieces, "Destory" the bang
/// and "Trail" what it leaves behind while it drives.
/// </summary>
public sealed class DestoryEffect : Component
{
    private const float PiecesAfter = 0.05f;
    private const float FadeTime = 3;
    private const float Force = 800;

    private readonly List<SpriteRenderer> part = [];
    private readonly List<Body2D> partRigs = [];
    private Emitter _particleSystem = null!;
    private SoundSource audioSource = null!;
    private SoundSource? loopAudioSource;
    private bool isDestory;

    /// <summary>How much of the motor the player hears, from 0 to 1.</summary>
    [field: NotStored] public float Loudness { get; set; } = 1;

    protected override void OnCreate()
    {
        var pieces = Transform.Find("Part")!.Object;
        pieces.CollectBelow(part, true);
        pieces.CollectBelow(partRigs, true);
        var bang = Transform.Find("Destory")!.Object;
        _particleSystem = bang.Get<Emitter>()!;
        audioSource = bang.Get<SoundSource>()!;
        loopAudioSource = Get<SoundSource>();
    }

    // The last word of a frame on how loud the motor is.
    protected override void OnLateUpdate()
    {
        if (loopAudioSource != null) loopAudioSource.Volume = Loudness * CarChaseEnter.soundVolume;
    }

    public void DestorySelf()
    {
        if (isDestory) return;
        isDestory = true;
        World.Device.Rumble(0.4f, 0.08f);
        audioSource.Volume = CarChaseEnter.soundVolume;
        audioSource.Play();
        if (loopAudioSource != null) loopAudioSource.Stop();
        CallLater(FallApart, PiecesAfter);
    }

    private void FallApart()
    {
        Transform[0].Object.SetActive(false);
        foreach (var name in new[] { "center", "Trail", "beam" })
            if (Transform.Find(name) is { } gone) gone.Object.SetActive(false);
        Transform.Find("Part")!.Object.SetActive(true);
        foreach (var piece in part) piece.OpacityTo(0, FadeTime).Ease(Ease.QuadIn);
        foreach (var piece in partRigs)
        {
            piece.AddForce(new(World.Dice.InCircle() * Force, 0));
            piece.AddTorque(new(0, 0, World.Dice.Value * Force));
        }

        _particleSystem.Play();
        Get<Collider>()!.Enabled = false;
    }
}
