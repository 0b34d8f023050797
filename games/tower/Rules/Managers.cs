using Quib;

namespace DiviveZeri.JaroNodeRope;

/// <summary>Who is on which layer, and passes through what.</summary>
public static class Layer
{
    public const int Structure = 12;

    /// <summary>Nothing can be built through it.</summary>
    public const int Ground = 13;

    /// <summary>The box with the joints that are left.</summary>
    public const int Box = 14;

    public const int Beam = 15;

    /// <summary>Like ground, but nothing blows it away.</summary>
    public const int Obstacle = 16;
}

public sealed class ProgressMgr : QuibFlow
{
    protected override FlowRules Rules { get; } = new()
    {
        ResetGap = 0.5f,
        Apart =
        [
            (Layer.Ground, Layer.Ground), (Layer.Box, 0), (Layer.Box, Layer.Structure), (Layer.Box, Layer.Ground), (Layer.Box, Layer.Beam),
            (Layer.Box, Layer.Obstacle),
        ],
    };
}

public sealed class QuibLevelMgr : QuibLevels<JaroNodeRopeQuibLevel>;

/// <param name="nodeNum">How many joints one may place.</param>
/// <param name="manIdGroup">Who climbs along.</param>
public sealed record BuildUpLevelConfig(int levelIndex, int nodeNum, List<int> manIdGroup);

public sealed class ConfigMgr : QuibConfig<BuildUpLevelConfig>
{
    /// <summary>Templates of those who climb.</summary>
    public List<JaroNodeRopeLittleMan> littleMans = [];

    protected override BuildUpLevelConfig Read(string[] cells) => new(QuibTable.Number(cells[0]), QuibTable.Number(cells[1]), QuibTable.Numbers(cells[2]));
}

/// <summary>On the camera: glides to the height that the builder asks for.</summary>
public sealed class JaroNodeRopeCameraFollow : TrailingCamera
{
    /// <summary>Where it was sent last.</summary>
    public float height { get; private set; }

    public void UpdateCameraPos(float highest)
    {
        height = highest;
        StandAt(new(0, highest, Transform.Position.Z));
    }
}

/// <summary>Shows each level as large as its way to the goal allows.</summary>
public sealed class CameraMgr : QuibCameras
{
    private const float Look = 0.5f;
    private const float Glide = 1.3f;
    private const float Slowness = 0.3f;

    /// <summary>The lowest that is seen at first: ground enough for the box.</summary>
    private const float Bottom = -8.3f;

    /// <summary>Of the stage with its flag, seen from its middle.</summary>
    private const float Flag = 2.7f, HalfStage = 2.15f;

    private const float Nearest = 7.2f, Farthest = 11.3f;

    private JaroNodeRopeCameraFollow trail = null!;

    /// <summary>The share of the screen that belongs to the signs. They are below a notch.</summary>
    private float Signs => 1.13f - World.Device.SafeArea.Max.Y / World.Device.ScreenSize.Y;

    /// <summary>As near as the way from the ground to the goal allows. A goal that is higher is shown first; returns the seconds that this takes.</summary>
    public float Frame(Vector2 goal)
    {
        var half = Math.Clamp(MathF.Max((goal.Y + Flag - Bottom) / (1 - Signs) / 2, (MathF.Abs(goal.X) + HalfStage) / mainCam!.Aspect), Nearest, Farthest);
        mainCam.HalfHeight = half / Ratio;
        var start = Bottom + mainCam.HalfHeight;
        var isHigh = goal.Y > start + half * (1 - 2 * Signs);
        var place = new Vector3(0, start, mainCam.Transform.Position.Z);
        trail.StandAt(place);
        trail.Settle(place);
        return isHigh ? trail.ShowFirst(place with { Y = goal.Y - half / 4 }, Look, Glide) : 0;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        trail = mainCam!.Object.GetOrAdd<JaroNodeRopeCameraFollow>();
        trail.Lag = Slowness;
    }
}

public sealed class UIMgr : QuibInterface
{
    public JaroNodeRopeUIResult? uiResult;
    public JaroNodeRopePlayerGuid? uiPlayerGuide;
    public JaroNodeRopeUIDistance? uiDistance;
}

public sealed class JaroNodeRopeInputMgr : QuibTouch<JaroNodeRopeInputMgr>, IOneFinger;
