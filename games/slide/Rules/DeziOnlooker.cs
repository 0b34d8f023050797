using Quib;

namespace DiviveZeri.Dezi;

/// <summary>Looks over the far wall of the board in play: his eyes never leave the ball, he leaps up when it drops, and ducks when it is lost.</summary>
public sealed class DeziOnlooker : QuibMono
{
    /// <summary>His place: beside the hole, but behind the board.</summary>
    private const float Aside = 1.35f, Behind = 7.15f;

    /// <summary>In degrees: so far he turns, and lifts his face to whoever looks from above.</summary>
    private const float Widest = 42, Lifted = 34;

    private const float Turning = 6, Rising = 9;
    private const float Leap = 0.75f, Duck = -0.8f, Ducking = 0.9f;

    /// <summary>How far below the edge of the board whoever looks over it stands.</summary>
    public float deep = 1.1f;

    public ClipPlayer? player;
    public Clip? waits, cheers, ducks;

    private DeziQuibLevel level = null!;
    private Transform head = null!;
    private int lost;
    private float hidden;
    private float turned;
    private float risen;
    private Vector3 place;
    private Mood feels;

    /// <summary>Not behind the flag, which waves to the right.</summary>
    public void StandBehind(DeziQuibLevelPart part) =>
        place = part.Transform.Position + new Vector3(part.posEnd.X + (part.posEnd.X < -0.3f ? Aside : -Aside), -deep, Behind);

    protected override void OnStart() => (level, head) = (Object.GetAbove<DeziQuibLevel>()!, Transform.FindDeep("head")!);

    protected override void OnUpdate()
    {
        var ball = level.ball;
        var part = level.curPart;
        if (ball == null || part == null) return;
        hidden = ball.lost > lost ? Ducking : hidden - Clock.Delta;
        lost = ball.lost;
        if (part.isEnd) Feel(Mood.Grin, cheers!);
        else if (hidden > 0) Feel(Mood.Scared, ducks!);
        else Feel(Mood.Surprised, waits!);

        risen += ((part.isEnd ? Leap : hidden > 0 ? Duck : 0) - risen) * Clock.Share(Rising);
        var way = ball.Transform.Position - place;
        var wanted = Math.Clamp(MathF.Atan2(-way.X, -way.Z) * 180 / MathF.PI, -Widest, Widest);
        turned += (wanted - turned) * Clock.Share(Turning);
    }

    /// <summary>Whatever his body does.</summary>
    protected override void OnLateUpdate()
    {
        Transform.Position = place + new Vector3(0, risen, 0);
        Transform.Rotation = Rotation.FromEuler(0, 180 + turned / 2, 0);
        head.LocalRotation = Rotation.FromEuler(-Lifted, turned / 2, 0);
    }

    private void Feel(Mood mood, Clip clip)
    {
        if (player!.Clip == clip && feels == mood) return;
        feels = mood;
        player.Play(clip);
        player.Object.Feel(mood);
    }
}
