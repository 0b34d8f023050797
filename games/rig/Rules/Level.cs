using Quib;

namespace DiviveZeri.JaroHostageRig;

/// <summary>Something that must be well before the level is won.</summary>
public interface IWin
{
    bool isWin { get; }
}

/// <summary>Won as soon as everybody has been free for a second.</summary>
public sealed class SampleQuibLevel : QuibLevel
{
    /// <summary>Which piece goes to which magnet, one after the other.</summary>
    public List<string> solution = [];

    public List<IWin> winList = [];
    public bool isWin;
    public float winTimer;

    protected override void OnStart() => winList = [.. Object.GetAllBelow<QuibMono>().OfType<IWin>()];

    protected override void OnUpdate()
    {
        if (isWin || winList.Count == 0) return;
        winTimer = winList.TrueForAll(static one => one.isWin) ? winTimer + Clock.Delta : Math.Clamp(winTimer - 3 * Clock.Delta, 0, 1);
        if (winTimer < 1) return;
        isWin = true;
        Root.Any<ProgressMgr>()!.FireWinRun();
    }
}

/// <summary>A part of the machine.</summary>
public abstract class EleMono : QuibMono
{
    public Body2D? rb;
    public Ele2_Draggable? draggable;
    public Ele2_Magnet? magnet;

    protected ProgressMgr Flow => Root.Any<ProgressMgr>()!;

    protected override void OnCreate()
    {
        if (rb == null) rb = Get<Body2D>();
        if (draggable == null) draggable = Get<Ele2_Draggable>();
        if (magnet == null) magnet = Get<Ele2_Magnet>();
    }
}
