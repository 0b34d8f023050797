namespace ZirezUdode;

/// <summary>On the root of a course.</summary>
public sealed class Level : Component
{
    private LevelView view = null!;

    public int MaxLife = 5;

    /// <summary>The middle of the course, from its start to its end.</summary>
    public Vector3[] Way = [];

    public int CurLife { get; private set; }

    public LevelView UIView
    {
        get => view;
        set
        {
            view = value;
            view.UpdateLife(MaxLife, MaxLife);
            view.Greet();
        }
    }

    public void OnDeductionLife()
    {
        var game = GameManager.Instance!;
        if (game.State == GameState.End) return;
        CurLife--;
        UIView.UpdateLife(CurLife, MaxLife);
        World.Sounds.Play("slide", 0.7f);
        if (CurLife <= 0)
        {
            game.State = GameState.End;
            ZirezUdodeEnter.Instance.Fail();
            return;
        }

        EventManager.Instance.Broadcast(EventDefine.Resurgence);
    }

    /// <summary>Which way it is home from there.</summary>
    public Vector3 Ahead(Vector3 place)
    {
        var near = 0;
        for (var i = 1; i < Way.Length - 1; i++)
            if (Vector3.DistanceSquared(Way[i], place) < Vector3.DistanceSquared(Way[near], place)) near = i;
        return Vector3.Normalize(Way[near + 1] - Way[near]);
    }

    public void Toast() => UIView.Toast();

    protected override void OnCreate() => CurLife = MaxLife;
}

/// <summary>Where one has fallen too far.</summary>
public sealed class DeadArea : Component, ITriggerHooks
{
    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        // Where two of them overlap, one fall is still one.
        if (other.Object.Layer == LayerDefine.LAYER_BALL && !BallBehaviour.Physics!.IsHeld) GameManager.Instance!.OnDeductionLife();
    }
}

/// <summary>A checkpoint: whoever falls after it begins again here.</summary>
public sealed class Resurgence : Component, ITriggerHooks
{
    /// <summary>Lights up.</summary>
    public SceneObject lamp = null!;

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (other.Object.Layer != LayerDefine.LAYER_BALL || GameManager.Instance!.LastResurgence == Object) return;
        GameManager.Instance.OnTriggerResurgence(Object);
        lamp.SetActive(true);
        World.Sounds.Play("bicycle bell", 0.7f);
        World.Effects.Play("confetti", lamp.Transform.Position, 0.7f);
    }
}

/// <summary>The end of a course, where his family waits like pins.</summary>
public sealed class StartEnd : Component, ITriggerHooks
{
    private bool hasTrigger;

    public Transform[] pins = [];

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        var game = GameManager.Instance!;
        if (other.Object.Layer != LayerDefine.LAYER_BALL || game.State == GameState.End || hasTrigger) return;
        hasTrigger = true;
        game.State = GameState.Idle;
        ZirezUdodeEnter.Instance.Success();
        Strike();
        BallBehaviour.Physics!.OnLevelEnd(Transform);
    }

    /// <summary>All of them fly up, laughing, and land in the snow.</summary>
    private void Strike()
    {
        World.Sounds.Play("collapse");
        World.Effects.Play("stars", Transform.Position + new Vector3(0, 2, 0));
        World.Effects.Play("confetti", Transform.Position + new Vector3(0, 1, 0));
        // The camera still rolls on towards them.
        var eye = World.MainCamera!;
        var place = eye.ViewToWorld(new(0.5f, 0.74f, eye.WorldToView(Transform.Position).Z));
        FlyingText.Show(World, "Strike!", place, 0.5f, Color.Rgb(0xFFD23F), 0.8f, eye.Transform);
        foreach (var (i, pin) in pins.Index())
        {
            var away = pin.Position - Transform.Position;
            pin.Object.Feel(Mood.Grin);
            pin.JumpTo(pin.Position + new Vector3(away.X * 0.9f + (i % 2 == 0 ? 0.8f : -0.8f), 0, away.Z * 0.5f), 2.4f + 0.5f * (i % 3), 1.1f + 0.1f * i)
                .Ease(Ease.Linear);
            pin.SpinBy(new(i % 2 == 0 ? 360 : -360, 0, 0), 1 + 0.1f * i);
            CallLater(() => World.Sounds.Play("penguin", 0.6f), 0.08f * i);
        }
    }
}
