namespace Engine;

public static class DrawingTweens
{
    public static Tween FieldOfViewTo(this Camera target, float to, float seconds) =>
        Tweens.Make(target, static t => new(t.FieldOfView), static (t, v) => t.FieldOfView = v.X, new(to), seconds);

    /// <summary>For flat cameras.</summary>
    public static Tween HalfHeightTo(this Camera target, float to, float seconds) =>
        Tweens.Make(target, static t => new(t.HalfHeight), static (t, v) => t.HalfHeight = v.X, new(to), seconds);

    public static Tween ColorTo(this SpriteRenderer target, Color to, float seconds) =>
        Tweens.Make(target, static t => t.Color, static (t, v) => t.Color = v, to, seconds);

    public static Tween OpacityTo(this SpriteRenderer target, float to, float seconds) =>
        Tweens.Make(target, static t => new(t.Color.A), static (t, v) => t.Color = t.Color.Fade(v.X), new(to), seconds);

    /// <summary>A value of the renderer's own, laid over those of its materials.</summary>
    public static Tween ValueTo(this Renderer target, string name, Vector4 to, float seconds) =>
        target.World.Motion.Start(new ValueTween<(Renderer Who, string Name)>(target, (target, name),
            static t => t.Who.HasValues && t.Who.Values.Has(t.Name) ? t.Who.Values.Get(t.Name) : SharedValue(t.Who, t.Name),
            static (t, v) => t.Who.Values.Set(t.Name, v), to, seconds));

    public static Tween ValueTo(this Renderer target, string name, float to, float seconds) =>
        target.ValueTo(name, new Vector4(to, 0, 0, 0), seconds);

    public static Tween ColorTo(this Renderer target, Color to, float seconds) => target.ValueTo("_Color", to, seconds);

    /// <summary>Changes the material for all who share it.</summary>
    public static Tween ValueTo(this Material target, string name, Vector4 to, float seconds) =>
        World.Current.Motion.Start(new ValueTween<(Material Who, string Name)>(target, (target, name),
            static t => t.Who.Values.Get(t.Name), static (t, v) => t.Who.Values.Set(t.Name, v), to, seconds));

    public static Tween ValueTo(this Material target, string name, float to, float seconds) =>
        target.ValueTo(name, new Vector4(to, 0, 0, 0), seconds);

    public static Tween ColorTo(this Material target, Color to, float seconds) => target.ValueTo("_Color", to, seconds);

    private static Vector4 SharedValue(Renderer renderer, string name) =>
        renderer.Material == null ? Vector4.One : renderer.Material.Values.Get(name, name == "_Color" ? Vector4.One : default);
}
