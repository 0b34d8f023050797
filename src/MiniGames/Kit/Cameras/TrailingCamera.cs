namespace Kit;

/// <summary>
/// On a camera, or on what carries one: keeps a thing in the picture from where it stands to it at the start. It trails softly, looks ahead
/// where the thing is going, never leaves its limits, and trembles when something hits hard. A game's own camera derives from it and says
/// where it would like to be.
/// </summary>
[Order(500)]
public class TrailingCamera : Component
{
    private const float TurnTime = 0.5f;

    public Transform? Target;

    /// <summary>Seconds after which about two thirds of a way are made up; 0 for none.</summary>
    public float Lag = 0.15f;

    /// <summary>So many seconds of its way the thing is ahead of the middle: one sees where it goes.</summary>
    public float Ahead;

    /// <summary>Which axes it follows; with a half it is half as fast there.</summary>
    public Vector3 Follows = Vector3.One;

    /// <summary>Where it may stand; an empty box is no limit.</summary>
    public Vector3 Lowest, Highest;

    [Stored] private Vector3? offset;
    private Vector3? post;
    private Vector3 place, before, speed, shown;
    private bool isSettled;
    private float strength, left, length;
    private float showing, glide;

    /// <summary>From what it follows to where it stands.</summary>
    public Vector3 Offset
    {
        get => offset ??= Target == null ? Vector3.Zero : Transform.Position - Target.Position;
        set => offset = value;
    }

    public bool IsTrembling => left > 0;

    /// <summary>Whether it is still on its way from what it showed first.</summary>
    public bool IsShowing => showing > 0;

    /// <summary>Goes to a place in place of following; null follows again.</summary>
    public void StandAt(Vector3? place) => post = place;

    /// <summary>Is there at once, as after a jump to another place.</summary>
    public void Settle()
    {
        place = Transform.Position;
        if (Target != null)
        {
            before = Target.Position;
            speed = Vector3.Zero;
        }

        Settle(Limited(Goal()));
    }

    /// <summary>Goes on from this place.</summary>
    public void Settle(Vector3 at)
    {
        place = at;
        Transform.Position = at;
        isSettled = true;
    }

    /// <summary>Shows a place, such as the far end of a level, and then glides back to what it follows. Returns the seconds that this takes.</summary>
    public float ShowFirst(Vector3 there, float look = 0.45f, float glide = 1.2f)
    {
        Settle(there);
        shown = there;
        this.glide = glide;
        return showing = look + glide;
    }

    /// <param name="by">In units of the world.</param>
    public void Tremble(float by, float seconds = 0.35f)
    {
        if (by < strength * left / Math.Max(length, 0.01f)) return;
        strength = by;
        left = seconds;
        length = seconds;
    }

    /// <summary>Where it would like to be.</summary>
    protected virtual Vector3 Goal() => Target == null ? place : Target.Position + Offset + speed * Ahead;

    protected override void OnLateUpdate()
    {
        if (Clock.Delta <= 0) return;
        if (!isSettled) Settle();
        if (Target != null)
        {
            speed = Maths.Blend(speed, (Target.Position - before) / Clock.Delta, Clock.Share(1 / TurnTime));
            before = Target.Position;
        }

        var goal = Limited(post ?? Vector3.Lerp(place, Goal(), Follows));
        showing -= Clock.Delta;
        place = IsShowing ? Vector3.Lerp(goal, shown, Ease.SineInOut.At(Math.Min(1, showing / glide)))
            : Maths.Blend(place, goal, Lag > 0 ? Clock.Share(1 / Lag) : 1);
        Transform.Position = place + Trembling();
    }

    private Vector3 Trembling()
    {
        if (!IsTrembling) return Vector3.Zero;
        left -= Clock.Delta;
        var time = Clock.Time * 60;
        var size = strength * Math.Max(left, 0) / length;
        return Transform.Right * (MathF.Sin(time * 0.93f) * size) + Transform.Up * (MathF.Sin(time * 1.31f + 1) * size);
    }

    private Vector3 Limited(Vector3 goal) => Lowest == Highest ? goal : Vector3.Clamp(goal, Lowest, Highest);
}
