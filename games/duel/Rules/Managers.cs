using Quib;

namespace DiviveZeri.JaroPlatformDuel;

public sealed class ProgressMgr : QuibFlow;

public sealed class CameraMgr : QuibCameras;

/// <summary>Hears the finger that aims.</summary>
public sealed class PlatformDuelInputMgr : QuibTouch<PlatformDuelInputMgr>;

/// <summary>A level is one bout or several, each of which names the next.</summary>
public sealed class QuibLevelMgr : QuibLevels<JaroPlatformDuelQuibLevel>
{
    /// <summary>The next bout; after the last one the level is won.</summary>
    public void SetCurLevel()
    {
        var last = curLevel!;
        if (last.next == null)
        {
            Root.Any<ProgressMgr>()!.FireWinRun();
            return;
        }

        last.Object.SetActive(false);
        Build(last.next);
        last.Object.Destroy();
        StartRoutine(curLevel!.InitLevel());
    }
}
