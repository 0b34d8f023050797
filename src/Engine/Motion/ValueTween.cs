namespace Engine;

/// <summary>Moves a value of up to four numbers from where it is to where it should be.</summary>
internal sealed class ValueTween<T>(EngineObject? owner, T target, Func<T, Vector4> read, Action<T, Vector4> write, Vector4 to,
    float seconds)
    : Tween(owner, seconds)
{
    private Vector4 from;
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

    private protected override void Prepare()
    {
        from = read(target);
        end = IsRelative ? from + to : to;
        if (Pace > 0) Length = Vector4.Distance(from, end) / Pace;
    }

    private protected override void Show(float moment, bool callbacks)
    {
        var share = ShareAt(moment);
        var ways = WaysBefore;
        write(target, share == 1 && ways == 0 ? end : from + (end - from) * (share + ways));
    }
}

/// <summary>Turns the short way round.</summary>
internal sealed class TurnTween(Transform target, bool isLocal, Quaternion to, float seconds) : Tween(target, seconds)
{
    private Quaternion from;
    private Quaternion end;

    private protected override void Prepare()
    {
        from = isLocal ? target.LocalRotation : target.Rotation;
        end = IsRelative ? Quaternion.Normalize(from * to) : to;
        if (Pace > 0) Length = Rotation.Angle(from, end) / Pace;
    }

    private protected override void Show(float moment, bool callbacks)
    {
        var share = ShareAt(moment) + WaysBefore;
        var value = share == 1 ? end : Quaternion.Slerp(from, end, share);
        if (isLocal) target.LocalRotation = value;
        else target.Rotation = value;
    }
}

/// <summary>Swings about what its target is like when it begins, and ends there.</summary>
internal sealed class SwingTween(Transform target, SwingTween.Value value, Func<float, Vector3> offset, float seconds) : Tween(target, seconds)
{
    public static readonly Value Place = new(static target => target.LocalPosition, static (target, place) => target.LocalPosition = place);
    public static readonly Value Turn = new(static target => target.LocalEuler, static (target, turn) => target.LocalEuler = turn);
    public static readonly Value Scale = new(static target => target.LocalScale, static (target, scale) => target.LocalScale = scale);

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
