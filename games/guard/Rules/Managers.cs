using System.Collections;
using Quib;

namespace DiviveZeri.DoreVuDidJARO;

public static class LayerUtily
{
    public const int WallLayer = 12;
    public const int PlayerLayer = 13;
    public const int MapObjectLayer = 14;
    public const int LineLayer = 15;

    /// <summary>Attackers and their bullets pass through each other.</summary>
    public const int NpcLayer = 16;
    public const int BulletLayer = NpcLayer;
}

/// <summary>Brings the game to its first round. From then on <see cref="ShieldGameMgr"/> leads, and this waits before play.</summary>
public sealed class ProgressMgr : QuibFlow
{
    protected override FlowRules Rules { get; } = new()
    {
        Apart = [(LayerUtily.WallLayer, LayerUtily.WallLayer), (LayerUtily.LineLayer, LayerUtily.LineLayer), (LayerUtily.NpcLayer, LayerUtily.BulletLayer)],
    };

    /// <summary>Wipes the line away, unless the game is won.</summary>
    public override void ResetLua()
    {
        if (Root.Any<ShieldGameMgr>() is not { IsSuccess: false } game) return;
        game.ResetGame();
        GameEntry.Of(World)?.PlayAgain();
    }

    protected override IEnumerator Prepare()
    {
        if (Root.Any<ShieldGameMgr>() is { } game) game.StartGame(Root.levelIndex);
        Root.onLuaStatePlaying.Tell();
        yield return Wait.Until(static () => false);
    }
}

public sealed class CameraMgr : ThriftyCameras
{
    private const float HalfHeight = 7.5f;

    /// <summary>Begins close, and shows the whole scene at last.</summary>
    public void FieldOfViewAnim() => Zoom(HalfHeight * 0.75f / Ratio, HalfHeight / Ratio, 1);
}

public sealed class ConfigMgr : QuibConfig;

public sealed class UIMgr : QuibInterface
{
    public TopUI? TopUI;

    protected override bool UsesUiCamera(Canvas canvas) => canvas == screenCanvas;
}

/// <summary>Hears the finger that draws.</summary>
public sealed class ShieldInputMgr : QuibTouch<ShieldInputMgr>, IOneFinger;
