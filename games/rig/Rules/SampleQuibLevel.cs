using Quib;

namespace DiviveZeri.JaroHostageRig;

/// <summary>Somebody who must be well before the level is won.</summary>
public interface IWin
{
    bool isWin { get; }
}

/// <summary>Won as soon as everybody has been free for a second.</summary>
public sealed class SampleQuibLevel : QuibLevel
{
    /// <summary>Which piece goes to which place, one after the other.</summary>
    public List<string> solution = [];

    /// <summary>By how much nearer than usual one sees it. The floor stays where it is in the picture.</summary>
    public float closeUp = 1, floor;

    public List<IWin> winList = [];
    public bool isWin;
    public float winTimer;

    /// <summary>The player has done what the hint says.</summary>
    public void OnTaught() => GameSigns.HideHint(World);

    protected override void OnStart() => winList = [.. Object.GetAllBelow<QuibMono>().OfType<IWin>()];

    protected override void OnUpdate()
    {
        if (isWin || winList.Count == 0 || Root.Any<ProgressMgr>()!.state != "running") return;
        winTimer = winList.TrueForAll(static one => one.isWin) ? winTimer + Clock.Delta : Math.Clamp(winTimer - 3 * Clock.Delta, 0, 1);
        if (winTimer < 1) return;
        isWin = true;
        Root.Any<ProgressMgr>()!.FireWinRun();
    }
}
