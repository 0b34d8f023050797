using Quib;

namespace DiviveZeri.JaroHostageRig;

/// <summary>Measures how deep the thing with its key has come into it, and shows that as a column that grows.</summary>
public sealed class Ele3_Trigger : QuibMono, ITriggerHooks
{
    public int key;

    /// <summary>Heights above its own place at which nothing and all is reached.</summary>
    public float min, max = 1;

    /// <summary>It measures from this thing on, wherever that goes, and from so far beside it.</summary>
    public Transform? follow;

    /// <inheritdoc cref="follow"/>
    public Vector3 followOffset;

    /// <summary>Grows from 0 to its full height.</summary>
    public Transform? column;

    /// <summary>Is there once it is full.</summary>
    public SceneObject? done;

    /// <summary>1 outside, 0 when all is reached.</summary>
    public float value { get; private set; } = 1;

    void ITriggerHooks.OnTriggerStay(Collider other)
    {
        if (other.GetAbove<Ele3_Enter>() is { } entered && entered.key == key)
            Show(1 - Math.Clamp((entered.Transform.Position.Y - Transform.Position.Y - min) / (max - min), 0, 1));
    }

    void ITriggerHooks.OnTriggerExit(Collider other)
    {
        if (other.GetAbove<Ele3_Enter>() is { } entered && entered.key == key) Show(1);
    }

    protected override void OnStart() => Show(1);

    protected override void OnFixedUpdate()
    {
        if (follow != null) Transform.SetPose(follow.Position + followOffset, Quaternion.Identity);
    }

    private void Show(float now)
    {
        value = now;
        if (column != null) column.LocalScale = new(1, MathF.Max(0.001f, 1 - now), 1);
        if (done != null) done.SetActive(now <= 0);
    }
}

/// <summary>Counts for the trigger of the same key.</summary>
public sealed class Ele3_Enter : QuibMono
{
    public int key;
}
