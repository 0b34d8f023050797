namespace Engine;

/// <summary>Swings about what its target is like when it begins, and ends there.</summary>
internal sealed class SwingTween(Transform target, SwingTween.Value value, Func<float, Vector3> offset, float seconds) : Tween(target, seconds)
{
    public static readonly Value Place = new(static target => target.LocalPosition, static (target, place) => target.LocalPosition = place);
    public static readonly Value Turn = new(static target => target.LocalEuler, static (target, turn) => target.LocalEuler = turn);
    public static readonly Value Scale = new(static target => target.LocalScale, static (target, scale) => target.LocalScale = scale);

    /// <summary>In the world, so that up is up.</summary>
    public static readonly Value Hop = new(static target => target.Position, static (target, place) => target.Position = place);

    private Vector3? rest;

    private Value Swings => value;

    public sealed record Value(Func<Transform, Vector3> Read, Action<Transform, Vector3> Write);

    private protected override void Prepare()
    {
        // What swings already is not where it belongs: else a quick finger would push it away for good.
        target.World.Motion.ForAll(this, static (tween, own) =>
        {
            if (tween is SwingTween other && other.Owner == own.Owner && other.Swings == own.Swings) own.rest ??= other.rest;
        });
        rest ??= value.Read(target);
    }

    private protected override void Show(float moment, bool callbacks)
    {
        var share = ShareAt(moment);
        value.Write(target, share == 1 ? rest!.Value : rest!.Value + offset(share));
    }
}
