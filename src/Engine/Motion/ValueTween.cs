namespace Engine;

/// <summary>Moves a value of up to four numbers from where it is to where it should be.</summary>
internal class ValueTween<T>(EngineObject? owner, T target, Func<T, Vector4> read, Action<T, Vector4> write, Vector4 to, float seconds)
    : Tween(owner, seconds)
{
    private readonly T target = target;
    private readonly Action<T, Vector4> write = write;
    private Vector4 from;

    /// <summary>Where the value belongs. It begins elsewhere when it is still on its way there.</summary>
    private Vector4 rest;

    private Vector4 end;

    internal override float WholeLength
    {
        get
        {
            // A sequence must know the length before the start; what is there now is the best guess.
            if (Pace > 0) Prepare();
            return base.WholeLength;
        }
    }

    private protected sealed override void Prepare()
    {
        from = rest = read(target);
        // Else whoever begins anew before the end, as a quick finger does, would end beside his place for good.
        if (IsRelative || ComesBack) World.CurrentOrNone?.Motion.ForAll(this, static (tween, next) => tween.HandOver(next));
        end = IsRelative ? Sum(rest, to) : to;
        if (Pace > 0) Length = Distance(from, end) / Pace;
    }

    private protected sealed override void Show(float moment, bool callbacks)
    {
        var start = IsFirstRun ? from : rest;
        var share = ShareAt(moment) + WaysBefore;
        write(target, share == 1 ? end : Between(start, end, share));
    }

    internal override void HandOver(Tween next)
    {
        if (next is not ValueTween<T> other || !IsUnderWay || AddsUp || other.write != write
            || !EqualityComparer<T>.Default.Equals(other.target, target)) return;
        var clock = World.Current.Clock;
        if (ComesBack) other.rest = rest;
        // Who goes on for longer brings it there himself; the other one would leap ahead. But not if both may end in the same frame.
        else if ((IsRelative || other.ComesBack) && Left <= other.Left + clock.LongestFrame * MathF.Max(clock.Scale, 1)) other.rest = end;
    }

    private protected virtual Vector4 Sum(Vector4 start, Vector4 way) => start + way;

    private protected virtual Vector4 Between(Vector4 start, Vector4 end, float share) => start + (end - start) * share;

    private protected virtual float Distance(Vector4 start, Vector4 end) => Vector4.Distance(start, end);
}

/// <summary>Turns the short way round.</summary>
internal sealed class TurnTween(Transform target, bool isLocal, Quaternion to, float seconds)
    : ValueTween<Transform>(target, target, isLocal ? ReadLocal : Read, isLocal ? WriteLocal : Write, to.AsVector4(), seconds)
{
    private static readonly Func<Transform, Vector4> Read = static target => target.Rotation.AsVector4();
    private static readonly Func<Transform, Vector4> ReadLocal = static target => target.LocalRotation.AsVector4();
    private static readonly Action<Transform, Vector4> Write = static (target, turn) => target.Rotation = turn.AsQuaternion();
    private static readonly Action<Transform, Vector4> WriteLocal = static (target, turn) => target.LocalRotation = turn.AsQuaternion();

    private protected override Vector4 Sum(Vector4 start, Vector4 way) =>
        Quaternion.Normalize(start.AsQuaternion() * way.AsQuaternion()).AsVector4();

    private protected override Vector4 Between(Vector4 start, Vector4 end, float share) =>
        Quaternion.Slerp(start.AsQuaternion(), end.AsQuaternion(), share).AsVector4();

    private protected override float Distance(Vector4 start, Vector4 end) => Rotation.Angle(start.AsQuaternion(), end.AsQuaternion());
}
