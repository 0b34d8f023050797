namespace Engine;

/// <summary>
/// Short calls for what moves most: <c>button.Transform.ScaleTo(1.1f, 0.2f).Ease(Ease.BackOut)</c>. They slow down towards their end
/// unless told otherwise.
/// </summary>
public static class Tweens
{
    /// <summary>Moves any value: how to read it, how to write it, where it should go.</summary>
    public static Tween Animate(this Component owner, Func<float> read, Action<float> write, float to, float seconds) =>
        owner.World.Motion.Start(new ValueTween<Action<float>>(owner, write, _ => new(read(), 0, 0, 0), Write, new(to, 0, 0, 0), seconds));

    /// <inheritdoc cref="Animate(Component, Func{float}, Action{float}, float, float)"/>
    public static Tween Animate(this Component owner, Func<Vector3> read, Action<Vector3> write, Vector3 to, float seconds) =>
        owner.World.Motion.Start(new ValueTween<Action<Vector3>>(owner, write, _ => new(read(), 0), Write, new(to, 0), seconds));

    /// <inheritdoc cref="Animate(Component, Func{float}, Action{float}, float, float)"/>
    public static Tween Animate(this Component owner, Func<Color> read, Action<Color> write, Color to, float seconds) =>
        owner.World.Motion.Start(new ValueTween<Action<Color>>(owner, write, _ => read(), Write, to, seconds));

    /// <summary>Hands out the numbers on the way from one to another.</summary>
    public static Tween Count(this Component owner, float from, float to, float seconds, Action<float> write) =>
        owner.Animate(() => from, write, to, seconds);

    /// <summary>The same without an owner: it ends only by itself.</summary>
    public static Tween Count(this World world, float from, float to, float seconds, Action<float> write) =>
        world.Motion.Start(new ValueTween<Action<float>>(null, write, _ => new(from, 0, 0, 0), Write, new(to, 0, 0, 0), seconds));

    /// <summary>Steps whose times are set one by one; it ends with its owner.</summary>
    public static Sequence Sequence(this Component owner) => owner.World.Motion.Sequence(owner);

    /// <summary>Ends the tweens of this component, or of its whole object, where they are.</summary>
    public static void KillTweens(this Component target) => target.World.Motion.Kill(target);

    /// <inheritdoc cref="KillTweens(Component)"/>
    public static void KillTweens(this SceneObject target) => target.World?.Motion.Kill(target);

    /// <summary>For other kinds of targets: one line makes one more such call.</summary>
    /// <param name="read">Unused numbers are 0.</param>
    public static Tween Make<T>(T target, Func<T, Vector4> read, Action<T, Vector4> write, Vector4 to, float seconds) where T : Component =>
        target.World.Motion.Start(new ValueTween<T>(target, target, read, write, to, seconds));

    private static void Write(Action<float> write, Vector4 value) => write(value.X);

    private static void Write(Action<Vector3> write, Vector4 value) => write(value.AsVector3());

    private static void Write(Action<Color> write, Vector4 value) => write(value);
}
