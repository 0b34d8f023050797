namespace Kit;

/// <summary>An effect of several things that are switched together, and that can go by itself.</summary>
public abstract class EffectSwitch : Component
{
    public List<SceneObject> effectObjects = [];
    public List<Emitter> particleSystems = [];
    public bool isPlaying = true;

    /// <summary>Goes for good after so many seconds; 0 for never.</summary>
    public bool enableAutoDestroy;

    public float autoDestroyTime, autoDestroyDelay;

    /// <summary>Comes back after so many seconds, once.</summary>
    public bool enableAutoEnable;

    public float autoEnableTime;

    private float autoDestroyTimer, autoEnableTimer;

    public bool IsPlaying
    {
        get => isPlaying;
        set
        {
            if (value == isPlaying) return;
            isPlaying = value;
            foreach (var part in effectObjects) part.SetActive(value);
            foreach (var particles in particleSystems) particles.IsEmitting = value;
        }
    }

    public void PlayOnce()
    {
        foreach (var particles in particleSystems) particles.Play();
    }

    public void Destroy()
    {
        IsPlaying = false;
        CallLater(() => Object.Destroy(), autoDestroyDelay);
    }

    protected override void OnUpdate()
    {
        if (enableAutoDestroy && autoDestroyTime > 0 && (autoDestroyTimer += Clock.Delta) >= autoDestroyTime)
        {
            enableAutoDestroy = false;
            Destroy();
        }

        if (!enableAutoEnable || autoEnableTime <= 0 || (autoEnableTimer += Clock.Delta) < autoEnableTime) return;
        enableAutoEnable = false;
        IsPlaying = true;
    }
}
