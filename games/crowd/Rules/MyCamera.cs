using BriskCrowdAges.Script.GameCore.Level;
using Leader = BriskCrowdAges.Script.Player.Player;

namespace BriskCrowdAges.Script.Camera;

/// <summary>
/// Stands before the one who waits, flies along behind the crowd, near as long as that is small, and goes down between the lines of the last fight.
/// </summary>
public sealed class MyCamera : Engine.Component
{
    private const float Lens = 54, Nearest = 11.5f;

    /// <summary>Units that one sees from side to side, for each unit of distance.</summary>
    private const float Wide = 0.573f;

    /// <summary>Degrees between the ground and the line from the crowd to the camera, and what is left of them below the middle of the picture.</summary>
    private const float Above = 37, Below = 15;

    /// <summary>Seen from the middle of the track, wherever that leads; angles in degrees.</summary>
    private readonly record struct View(float Aside, float Height, float Behind, float Down, float Turn)
    {
        public static View Blend(View a, View b, float share) => new(
            a.Aside + (b.Aside - a.Aside) * share, a.Height + (b.Height - a.Height) * share, a.Behind + (b.Behind - a.Behind) * share,
            a.Down + (b.Down - a.Down) * share, a.Turn + (b.Turn - a.Turn) * share);
    }

    public float Speed = 2;

    private View view;
    private Quaternion way = Quaternion.Identity;
    private bool isPlaced;
    private float shake;

    /// <summary>Something heavy has fallen.</summary>
    public void Shake(float strength) => shake = MathF.Max(shake, strength);

    protected override void OnLateUpdate()
    {
        var level = RunLevel.Instance;
        if (level == null || level.MainPlayer == null) return;
        var crowd = level.MainPlayer;
        var wanted = ViewOf(level, level.MainPlayer);
        var share = isPlaced ? Clock.Share(Speed) : 1;
        view = View.Blend(view, wanted, share);
        // Sideways it keeps up with the finger.
        view = view with { Aside = view.Aside + (wanted.Aside - view.Aside) * share };
        var anchor = crowd.HuaGui.Transform;
        way = Rotation.Blend(way, Rotation.FromEuler(0, anchor.Euler.Y, 0), isPlaced ? Clock.Share(6) : 1);
        isPlaced = true;
        shake *= MathF.Exp(-6 * Clock.Delta);
        var tremble = shake < 0.01f ? Vector3.Zero : new Vector3(MathF.Sin((float)Clock.Time * 61), MathF.Sin((float)Clock.Time * 47), 0) * shake;
        Transform.SetPose(anchor.Position + Vector3.Transform(new Vector3(view.Aside, view.Height, -view.Behind) + tremble, way),
            way * Rotation.FromEuler(view.Down, view.Turn, 0));
    }

    private static View ViewOf(RunLevel level, Leader crowd)
    {
        if (level.levelState == LevelState.WaitStart) return new(0.45f, 3.5f, 6.1f, 14, -4);
        if (level.levelState == LevelState.End && crowd.Last != null)
        {
            var last = crowd.HuaGui.Transform.ToLocal(crowd.Last.Transform.Position);
            return new(last.X, 2.6f, 6.4f - last.Z, 8, 0);
        }

        if (level.Fight is { } fight) return fight == FightState.Won ? new(MiddleOf(crowd), 3.5f, 9.5f, -2, 0)
            : new(MiddleOf(crowd) * 0.5f, 7.4f, FromLine(crowd), 11, 0);
        var far = MathF.Max(Nearest, (2 * MathF.Min(crowd.Reach, RunLevel.HalfTrack) + 2.4f) / Wide);
        var (sin, cos) = MathF.SinCos(Above * MathF.PI / 180);
        // The larger the crowd, the more of the track is seen anyway.
        return new(crowd.Transform.LocalPosition.X * Math.Clamp(Nearest / far, 0.35f, 0.85f), 0.8f + far * sin, far * cos, Above - Below, 0);
    }

    /// <summary>Of those who are left.</summary>
    private static float MiddleOf(Leader crowd)
    {
        var track = crowd.HuaGui.Transform;
        var sum = 0f;
        foreach (var member in crowd.BeLedActors) sum += track.ToLocal(member.Transform.Position).X;
        return sum / Math.Max(1, crowd.BeLedActors.Count);
    }

    /// <summary>So that all of the first row are seen.</summary>
    private static float FromLine(Leader crowd) => Math.Clamp(Math.Min(crowd.BeLedActors.Count, 12) * 1.2f, 8.5f, 14);

    protected override void OnCreate() => Get<Engine.Camera>()!.FieldOfView = Lens;
}
