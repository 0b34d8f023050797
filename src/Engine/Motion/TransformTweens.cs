namespace Engine;

public static class TransformTweens
{
    public static Tween MoveTo(this Transform target, Vector3 to, float seconds) =>
        Tweens.Make(target, static t => new(t.Position, 0), static (t, v) => t.Position = v.AsVector3(), new(to, 0), seconds);

    public static Tween LocalMoveTo(this Transform target, Vector3 to, float seconds) =>
        Tweens.Make(target, static t => new(t.LocalPosition, 0), static (t, v) => t.LocalPosition = v.AsVector3(), new(to, 0), seconds);

    /// <summary>From where it is when the tween begins, or where another of this kind takes it just then.</summary>
    public static Tween MoveBy(this Transform target, Vector3 way, float seconds) => target.LocalMoveTo(way, seconds).Relative();

    // One axis each; the other two are free for whoever else moves them.
    public static Tween MoveXTo(this Transform target, float to, float seconds) =>
        Tweens.Make(target, static t => new(t.Position.X), static (t, v) => t.Position = t.Position with { X = v.X }, new(to), seconds);

    public static Tween MoveYTo(this Transform target, float to, float seconds) =>
        Tweens.Make(target, static t => new(t.Position.Y), static (t, v) => t.Position = t.Position with { Y = v.X }, new(to), seconds);

    public static Tween MoveZTo(this Transform target, float to, float seconds) =>
        Tweens.Make(target, static t => new(t.Position.Z), static (t, v) => t.Position = t.Position with { Z = v.X }, new(to), seconds);

    public static Tween LocalMoveXTo(this Transform target, float to, float seconds) =>
        Tweens.Make(target, static t => new(t.LocalPosition.X), static (t, v) => t.LocalPosition = t.LocalPosition with { X = v.X },
            new(to), seconds);

    public static Tween LocalMoveYTo(this Transform target, float to, float seconds) =>
        Tweens.Make(target, static t => new(t.LocalPosition.Y), static (t, v) => t.LocalPosition = t.LocalPosition with { Y = v.X },
            new(to), seconds);

    public static Tween LocalMoveZTo(this Transform target, float to, float seconds) =>
        Tweens.Make(target, static t => new(t.LocalPosition.Z), static (t, v) => t.LocalPosition = t.LocalPosition with { Z = v.X },
            new(to), seconds);

    /// <summary>In hops of a height.</summary>
    public static Tween JumpTo(this Transform target, Vector3 to, float height, float seconds, int hops = 1)
    {
        var from = Vector3.Zero;
        return Progress(target, () => from = target.Position, p =>
        {
            var hop = p * hops % 1;
            target.Position = p == 1 ? to : Vector3.Lerp(from, to, p) + new Vector3(0, 4 * height * hop * (1 - hop), 0);
        }, seconds);
    }

    /// <summary>On the spot: however often it is called, it lands where it stood.</summary>
    public static Tween Hop(this Transform target, float height, float seconds, int hops = 1) => Around(target, SwingTween.Hop, p =>
    {
        var hop = p * hops % 1;
        return new(0, 4 * height * hop * (1 - hop), 0);
    }, seconds);

    /// <summary>Along a way, at an even pace unless told otherwise. To begin where it is, make that the first point.</summary>
    /// <param name="facing">Whether it looks ahead.</param>
    /// <param name="onPoint">Hears the number of each point that it has come to.</param>
    public static Tween MoveAlong(this Transform target, Spline path, float seconds, bool facing = false, Action<int>? onPoint = null)
    {
        var passed = 0;
        var before = 0f;
        return Progress(target, () => (passed, before) = (0, 0), p =>
        {
            target.Position = path.At(path.IsClosed && p == 1 ? 0 : p);
            if (facing) target.Rotation = Rotation.Towards(path.DirectionAt(p));
            if (onPoint is null) return;
            if (p < before) passed = 0;
            before = p;
            while (passed < path.Points.Count && p >= path.FractionOf(passed)) onPoint(passed++);
        }, seconds);
    }

    /// <summary>The short way round.</summary>
    public static Tween TurnTo(this Transform target, Quaternion to, float seconds) => Turn(target, false, to, seconds);

    /// <inheritdoc cref="TurnTo(Transform, Quaternion, float)"/>
    public static Tween TurnTo(this Transform target, Vector3 euler, float seconds) =>
        Turn(target, false, Rotation.FromEuler(euler), seconds);

    /// <inheritdoc cref="TurnTo(Transform, Quaternion, float)"/>
    public static Tween LocalTurnTo(this Transform target, Quaternion to, float seconds) => Turn(target, true, to, seconds);

    /// <inheritdoc cref="TurnTo(Transform, Quaternion, float)"/>
    public static Tween LocalTurnTo(this Transform target, Vector3 euler, float seconds) =>
        Turn(target, true, Rotation.FromEuler(euler), seconds);

    /// <summary>Runs each angle as a number, beyond whole turns too: 720 goes round twice.</summary>
    public static Tween SpinTo(this Transform target, Vector3 euler, float seconds) =>
        Tweens.Make(target, static t => new(t.LocalEuler, 0), static (t, v) => t.LocalEuler = v.AsVector3(), new(euler, 0), seconds);

    /// <summary>Turns on by angles about its own axes, as seen from the turn it has when the tween begins.</summary>
    public static Tween SpinBy(this Transform target, Vector3 euler, float seconds)
    {
        var from = Quaternion.Identity;
        return Progress(target, () => from = target.LocalRotation,
            p => target.LocalRotation = Quaternion.Normalize(from * Rotation.FromEuler(euler * p)), seconds).Ease(Ease.QuadOut);
    }

    public static Tween ScaleTo(this Transform target, Vector3 to, float seconds) =>
        Tweens.Make(target, static t => new(t.LocalScale, 0), static (t, v) => t.LocalScale = v.AsVector3(), new(to, 0), seconds);

    public static Tween ScaleTo(this Transform target, float to, float seconds) => target.ScaleTo(new Vector3(to), seconds);

    /// <summary>Trembles by up to a distance on each axis and comes to rest where it was.</summary>
    /// <param name="vibrations">How often it changes direction.</param>
    /// <param name="randomness">0 goes back and forth on one line, 1 anywhere.</param>
    /// <param name="fades">Whether it grows weaker.</param>
    public static Tween Shake(this Transform target, Vector3 strength, float seconds, int vibrations = 10, float randomness = 0.5f,
        bool fades = true)
    {
        var shake = Swings.Shake(target.World.Dice, strength, vibrations, randomness, fades);
        return Around(target, SwingTween.Place, shake, seconds);
    }

    /// <inheritdoc cref="Shake"/>
    /// <param name="strength">In degrees.</param>
    public static Tween ShakeTurn(this Transform target, Vector3 strength, float seconds, int vibrations = 10, float randomness = 0.5f,
        bool fades = true)
    {
        var shake = Swings.Shake(target.World.Dice, strength, vibrations, randomness, fades);
        return Around(target, SwingTween.Turn, shake, seconds);
    }

    /// <inheritdoc cref="Shake"/>
    public static Tween ShakeScale(this Transform target, Vector3 strength, float seconds, int vibrations = 10, float randomness = 0.5f,
        bool fades = true)
    {
        var shake = Swings.Shake(target.World.Dice, strength, vibrations, randomness, fades);
        return Around(target, SwingTween.Scale, shake, seconds);
    }

    /// <summary>Is knocked away and swings back like on a spring.</summary>
    /// <param name="spring">How far it swings to the other side, 0 to 1.</param>
    public static Tween Punch(this Transform target, Vector3 by, float seconds, int vibrations = 10, float spring = 1) =>
        Around(target, SwingTween.Place, Swings.Punch(by, vibrations, spring), seconds);

    /// <inheritdoc cref="Punch"/>
    /// <param name="by">In degrees.</param>
    public static Tween PunchTurn(this Transform target, Vector3 by, float seconds, int vibrations = 10, float spring = 1) =>
        Around(target, SwingTween.Turn, Swings.Punch(by, vibrations, spring), seconds);

    /// <inheritdoc cref="Punch"/>
    public static Tween PunchScale(this Transform target, Vector3 by, float seconds, int vibrations = 10, float spring = 1)
    {
        var offset = Swings.Punch(by, vibrations, spring);
        var rest = Vector3.Zero;
        var shown = Vector3.Zero;
        return Progress(target, () => rest = shown = target.LocalScale, p =>
        {
            // Whatever others have added or taken since stays.
            rest += target.LocalScale - shown;
            target.LocalScale = shown = p == 1 ? rest : rest + offset(p);
        }, seconds);
    }

    /// <summary>Hands the eased progress to a function; at an even pace unless told otherwise.</summary>
    internal static Tween Progress(Transform target, Action begin, Action<float> show, float seconds) =>
        Tweens.Make(target, _ =>
        {
            begin();
            return Vector4.Zero;
        }, (_, v) => show(v.X), Vector4.UnitX, seconds).Ease(Ease.Linear);

    private static Tween Turn(Transform target, bool isLocal, Quaternion to, float seconds) =>
        target.World.Motion.Start(new TurnTween(target, isLocal, to, seconds));

    private static Tween Around(Transform target, SwingTween.Value value, Func<float, Vector3> offset, float seconds) =>
        target.World.Motion.Start(new SwingTween(target, value, offset, seconds)).Ease(Ease.Linear);
}
