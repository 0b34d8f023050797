/*
 * Turns what happens to a runner into particles, blinking, animation and sound, with a component
 * for each. Callers say when an effect is due; only the blinking goes on by itself, stepped in the
 * fixed update. Particles and animation find their objects in OnCreate, so nothing may be played
 * before that has run. The blinking borrows the vehicle's materials and makes them opaque again
 * when it ends.
 */
namespace PartsRace;

/// <summary>What one sees of the player's speed, of corners, water and snow.</summary>
public sealed class PlayerEffectController : Component
{
    public List<SceneObject> waterUpParticle = [];
    public List<SceneObject> waterDownParticle = [];
    public List<SceneObject> snowUpParticle = [];
    public List<SceneObject> snowDownParticle = [];

    /// <summary>
    /// Found by fixed child names in OnCreate; renaming a child of the model breaks the lookup.
    /// </summary>
    private Transform upArrow = null!, upRainbow = null!, turnParticle = null!, nosTran = null!;

    /// <param name="isUpWater">On it, not in it.</param>
    public void OnPlayWaterParticle(bool isUpWater) => Play(isUpWater ? waterUpParticle : waterDownParticle);

    /// <summary>
    /// Both lists go, so the caller need not remember which one was shown.
    /// </summary>
    public void OnStopWaterParticle() => Hide(waterDownParticle, waterUpParticle);

    public void OnPlaySnowParticle(bool isUpSnow) => Play(isUpSnow ? snowUpParticle : snowDownParticle);

    public void OnStopSnowEffect() => Hide(snowDownParticle, snowUpParticle);

    /// <summary>
    /// Only a gain is shown; a loss leaves the particles as they are.
    /// </summary>
    public void OnUpdateSpeed(bool isUp)
    {
        if (!isUp) return;
        Play(upArrow);
        Play(upRainbow);
    }

    public void OnPlayNosEffect()
    {
        nosTran.Object.SetActive(true);
        Play(nosTran);
    }

    public void OnStopNosEffect()
    {
        Stop(nosTran);
        nosTran.Object.SetActive(false);
    }

    public void OnPlayTurnEffect() => Play(turnParticle);

    public void OnStopTurnEffect() => Stop(turnParticle);

    protected override void OnCreate()
    {
        var updown = Transform.Find("UpDown Particles")!;
        upArrow = updown.Find("ArrowsUp")!;
        upRainbow = updown.Find("GlowUp")!;
        turnParticle = Transform.Find("Turn Drift Particles")!;
        nosTran = Transform.Find("NosParticles")!;
        // Play takes an active object for one that is playing already, so all have to start
        // hidden.
        Hide(waterUpParticle, waterDownParticle, snowUpParticle, snowDownParticle);
    }

    private static void Play(List<SceneObject> particles)
    {
        foreach (var thing in particles)
        {
            // Keeps repeated calls from starting the emitters over again; Hide has to come in
            // between.
            if (thing.IsSelfActive) continue;
            thing.SetActive(true);
            Play(thing.Transform);
        }
    }

    private static void Play(Transform root)
    {
        foreach (var emitter in root.Object.GetAllBelow<Emitter>(true)) emitter.Play();
    }

    private static void Stop(Transform root)
    {
        foreach (var emitter in root.Object.GetAllBelow<Emitter>(true)) emitter.Stop();
    }

    private static void Hide(params ReadOnlySpan<List<SceneObject>> lists)
    {
        foreach (var list in lists)
            foreach (var thing in list) thing.SetActive(false);
    }
}

/// <summary>Lets a vehicle blink as long as nothing can hit it.</summary>
public sealed class PlayerFadeOut : Component
{
    /// <summary>The faintest.</summary>
    public float fadeOutValue = 0.5f;

    /// <summary>
    /// Opacity while in the way, fainter than the default low point of the blinking.
    /// </summary>
    private const float Shadow = 0.25f;

    /// <summary>Opacity a second.</summary>
    public float deltaFadeOutValue = 2;

    /// <summary>
    /// Taken by GetMaterials, held until FadeOutEnd.
    /// </summary>
    private readonly List<Material> materials = [];
    /// <summary>
    /// The first says that the blinking is on, the second that opacity is rising.
    /// </summary>
    private bool isCanFadeout, isAdd;
    private float curAlpha = 1;

    /// <summary>It rides between the player and the camera, and shall hide nobody.</summary>
    [field: NotStored]
    public bool IsInTheWay
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            // The blinking of an invincible player has its own beginning and end, so only the flag
            // changes here. OnFixedUpdate reads it, and FadeOutEnd refuses while it is set.
            if (Get<Player>()!.IsInInvincible()) return;
            if (value) FadeOut();
            else FadeOutEnd();
        }
    }

    public void FadeOut()
    {
        // Has to come before GetMaterials, which does nothing while this is false.
        isCanFadeout = true;
        curAlpha = 1;
        isAdd = false;
        GetMaterials();
    }

    /// <summary>What was taken meanwhile blinks along.</summary>
    public void GetMaterials()
    {
        if (!isCanFadeout) return;
        foreach (var shown in Transform.FindDeep("Vehicle")!.Object.GetAllBelow<MeshRenderer>())
            for (var i = 0; i < shown.Materials.Count; i++)
            {
                // Slots without a material of their own are passed over, and one already held is
                // not taken twice when this runs again in mid-blink.
                if (shown.OwnMaterial(i) is not { } own || materials.Contains(own)) continue;
                materials.Add(own);
                own.Blending = Blending.Alpha;
                own.Queue = Material.Queues.Clear;
            }
    }

    public void FadeOutEnd()
    {
        // Still in front of the camera: the setter of IsInTheWay calls again once it is not.
        if (IsInTheWay) return;
        foreach (var material in materials)
        {
            material.Color = material.Color.Fade(1);
            material.Blending = Blending.None;
            material.Queue = Material.Queues.Solid;
        }

        materials.Clear();
        isCanFadeout = false;
    }

    protected override void OnFixedUpdate()
    {
        if (!isCanFadeout) return;
        // Between the two limits the direction stays. With the defaults, 1 to 0.5 takes a quarter
        // of a second, and so does the way back.
        if (curAlpha <= fadeOutValue) isAdd = true;
        else if (curAlpha >= 1) isAdd = false;
        // In the way, it goes to Shadow at double speed instead: from 1 to 0.25 at 4 a second
        // takes about 0.19 seconds. Released there, it is below the limit and rises.
        curAlpha = IsInTheWay ? Maths.Approach(curAlpha, Shadow, 2 * deltaFadeOutValue * Clock.FixedStep)
            : curAlpha + (isAdd ? 1 : -1) * deltaFadeOutValue * Clock.FixedStep;
        foreach (var material in materials) material.Color = material.Color with { A = curAlpha };
    }
}

public sealed class PlayerAnimator : Component
{
    private const string Running = "Running", Driving = "Driving", Cheering = "Cheering";

    private Animator animator = null!;

    public void OnRuning() => Go(Running);

    public void OnDriving() => Go(Driving);

    public void OnStartGame() => OnRuning();

    internal void OnCheer()
    {
        // Blended over 0.2 seconds instead of triggered, but guarded like the others; OnFall has
        // no guard.
        if (IsNeither(Cheering)) animator.CrossFade(Cheering, 0.2f);
    }

    /// <summary>Over the helmet.</summary>
    internal void OnFall() => animator.CrossFade("Falling", 0.1f);

    protected override void OnCreate() => animator = Object.GetBelow<Animator>(true)!;

    private void Go(string state)
    {
        // Triggers bear the names of their states. The check lets callers ask again and again
        // without setting a trigger for a state that is already there or coming.
        if (IsNeither(state)) animator.Trigger(state);
    }

    /// <summary>Neither what she does nor what she is about to do.</summary>
    private bool IsNeither(string state) => animator.StateName != state && animator.NextStateName != state;
}

/// <summary>
/// The sources are not looked up here and have to be assigned before the first call.
/// </summary>
public sealed class PlayerAudioManager : Component
{
    public SoundSource collectableAudio = null!;
    public SoundSource nosAudio = null!;
    public SoundSource obstacleAudio = null!;

    public void PlayCollectableAudio() => collectableAudio.Play();

    public void PlayNosAudio() => nosAudio.Play();

    public void PlayObstacleAudio() => obstacleAudio.Play();
}
