namespace ZevireVirevav;

public enum GameState
{
    Playing,
    End,
}

/// <summary>Puts up the building of a level, its first child, and counts the blocks that have broken loose.</summary>
public sealed class BreakerManager : ComponentSingleton<BreakerManager>
{
    private const float BreakPitch = 0.9f;
    private const float BreakPitchRange = 0.35f;

    private const float StrikeInterval = 0.12f;

    /// <summary>From this share on, the blocks that still stand blink: they are hard to tell among the rubble.</summary>
    private const float NearlyDone = 0.9f;

    public float singleBreakerMass = 1.4f;

    /// <summary>Seconds of steering.</summary>
    public float TotalFuelCount = 100;

    public Image gameProcessBar = null!;

    /// <summary>Its children are the blocks.</summary>
    public SceneObject breakerScene = null!;

    /// <summary>What cannot be sawn and need not be; it holds up what touches it.</summary>
    public SceneObject? frame;

    public Surface? breakerMtl;

    private SoundSource audioSource = null!;
    private Hold hold = null!;
    private bool hasChanged;
    private double nextStrike;

    public event Action? GameSuccess;
    public event Action? GameFail;

    public GameState gameState { get; private set; }

    public float breakerCount { get; private set; }

    public float dropCount { get; private set; }

    protected override void OnCreate()
    {
        base.OnCreate();
        audioSource = Get<SoundSource>()!;
        Init();
    }

    public void Init()
    {
        var building = World.Instantiate(breakerScene, Transform).Transform;
        building.LocalPosition = Vector3.Zero;
        building.LocalRotation = Quaternion.Identity;
        AddRigidbody(building);
        breakerCount = Transform[0].ChildCount;
        dropCount = 0;
        gameProcessBar.Fill = 0;
        hold = new(Transform[0], frame == null ? null : World.Instantiate(frame, Transform).Transform);
    }

    /// <summary>Makes blocks of all that hangs below. They stand still, without bodies, until they are hit.</summary>
    public void AddRigidbody(Transform Breaker) => AddRigidbody(Breaker, breakerMtl);

    /// <inheritdoc cref="AddRigidbody(Transform)"/>
    internal static void AddRigidbody(Transform Breaker, Surface? breakerMtl)
    {
        foreach (var block in Breaker)
        {
            block.Object.Add<Breaker>();
            block.Object.Layer = NameCode.LayerL12;
            var look = block.Get<MeshRenderer>()!;
            var box = block.Object.Add<BoxCollider>();
            (box.Size, box.Offset, box.Surface) = (look.LocalBounds.Size, look.LocalBounds.Center, breakerMtl);
            look.CastsShadow = false;
        }
    }

    public void PlayBreakSound()
    {
        if (audioSource.IsPlaying) return;
        audioSource.Pitch = BreakPitch + World.Dice.Value * BreakPitchRange;
        audioSource.Play();
        World.Device.Rumble(0.25f, 0.04f);
    }

    /// <summary>Whether one hears it: not every piece of a beam.</summary>
    internal bool StrikeSteel()
    {
        if (Clock.Time < nextStrike) return false;
        nextStrike = Clock.Time + StrikeInterval;
        return true;
    }

    public void AddDropCount()
    {
        var before = gameProcessBar.Fill;
        dropCount++;
        gameProcessBar.Fill = dropCount / breakerCount;
        if (before < NearlyDone && gameProcessBar.Fill >= NearlyDone) ShowRest();
        // What breaks after the end no longer counts.
        if (gameProcessBar.Fill < 1 || gameState == GameState.End) return;
        End();
        GameSuccess.Tell();
    }

    /// <summary>The saw has no fuel left.</summary>
    public void RunDry()
    {
        if (gameState == GameState.End) return;
        End();
        GameFail.Tell();
    }

    internal void Lose(Breaker block)
    {
        hold.Lose(block);
        hasChanged = true;
    }

    protected override void OnUpdate()
    {
        if (!hasChanged) return;
        hasChanged = false;
        hold.Settle();
    }

    private void ShowRest()
    {
        foreach (var block in Object.GetAllBelow<Breaker>())
            if (!block.IsLoose) block.Blink();
    }

    /// <summary>Coins stay where they are.</summary>
    private void End()
    {
        gameState = GameState.End;
        if (LPoolManager.Instance is var pools && pools == null) return;
        foreach (var coin in pools.Object.GetAllBelow<GoldCoin>()) coin.Stop();
    }
}
