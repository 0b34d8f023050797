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
            (Layer.Ground, Layer.Ground), (Layer.Box, 0), (Layer.Box, Layer.Structure), (Layer.Box, Layer.Ground), (Layer.Box, Layer.Beam), (Layer.Box, Layer.Obstacle),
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

/// <summary>Goes up with the tower, never down.</summary>
public sealed class CameraMgr : QuibCameras
{
    private const float HalfHeight = 10;
    private const float Look = 0.5f;
    private const float Glide = 1.3f;
    private const float Seen = 6.3f;
    private const float MostLift = 1.1f;

    private Tween? rise;

    /// <summary>Fits a level on the screen. A goal that is higher is shown first; returns the seconds that this takes.</summary>
    public float Frame(float goal)
    {
        mainCam!.HalfHeight = HalfHeight / Ratio;
        // A little higher if the goal would be behind the signs.
        var start = (1 / Ratio - 1) * HalfHeight + Math.Clamp(goal - Seen, 0, MostLift);
        var isHigh = goal > start + HalfHeight * 0.6f;
        mainCam.Transform.Position = new(0, isHigh ? goal - HalfHeight / 4 : start, mainCam.Transform.Position.Z);
        if (isHigh) mainCam.Transform.MoveYTo(start, Glide).Ease(Ease.SineInOut).Delay(Look);
        return isHigh ? Look + Glide : 0;
    }

    public void UpdateCameraPos(float highest)
    {
        if (highest <= mainCam!.Transform.Position.Y) return;
        rise?.Kill();
        rise = mainCam.Transform.MoveYTo(highest, 1);
    }
}

public sealed class UIMgr : QuibInterface
{
    public JaroNodeRopeUIResult? uiResult;
    public JaroNodeRopePlayerGuid? uiPlayerGuide;
    public JaroNodeRopeUIDistance? uiDistance;
}

public sealed class JaroNodeRopeInputMgr : QuibTouch<JaroNodeRopeInputMgr>;
