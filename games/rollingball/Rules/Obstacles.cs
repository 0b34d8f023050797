namespace ZirezUdode;

/// <summary>Something that sounds when the ball comes.</summary>
public class Obstacle : Component, ITriggerHooks
{
    public string sound = "";

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (other.Object.Layer != LayerDefine.LAYER_BALL) return;
        PlayCollideSound();
        Meet();
    }

    public void PlayCollideSound()
    {
        if (sound != "") World.Sounds.Play(sound);
    }

    protected virtual void Meet() { }
}

/// <summary>Swings over the track from the first touch on.</summary>
public sealed class Hammer : Obstacle
{
    private Body3D body = null!;
    private float time;
    private bool isSwinging;
    private Quaternion rest;

    /// <summary>Degrees to each side.</summary>
    public float Reach = 62;

    /// <summary>Seconds to and fro.</summary>
    public float Beat = 2.4f;

    /// <summary>Where in its swing it begins, 0 to 1.</summary>
    public float Start;

    /// <summary>Where it is from side to side, -1 to 1.</summary>
    public float Swing => SwingIn(0);

    /// <summary>Where it will be.</summary>
    public float SwingIn(float seconds) => MathF.Sin(((time + seconds) / Beat + Start) * MathF.Tau);

    protected override void OnCreate()
    {
        body = Get<Body3D>()!;
        rest = Transform.Rotation;
        EventManager.Instance.AddListener(EventDefine.Start, () => isSwinging = true);
    }

    protected override void OnStart() => Turn();

    protected override void OnFixedUpdate()
    {
        if (!isSwinging) return;
        time += Clock.FixedStep;
        Turn();
    }

    private void Turn() => body.TurnTo(rest * Rotation.About(Vector3.UnitZ, Reach * Swing));
}

public sealed class Trampoline : Obstacle
{
    public float mTrampolineElastic = 10;

    /// <summary>Gives way.</summary>
    public Transform? cloth;

    protected override void Meet()
    {
        BallBehaviour.Physics!.OnTriggerTrampoline(mTrampolineElastic);
        if (cloth != null) cloth.Punch(new Vector3(0, -0.3f, 0), 0.5f);
    }
}
