using System.Collections;

namespace ZaviZaror;

/// <summary>Runs what takes several frames, whatever scene is at work.</summary>
public interface IProcedureController
{
    Routine Excute(IEnumerator routine);
}

/// <inheritdoc/>
public sealed class ProcedureController : IProcedureController
{
    public Routine Excute(IEnumerator routine) => GI.RoutineMgr!.StartRoutine(routine);
}

/// <summary>A bar that grows by fits and starts, and is full when the game can begin.</summary>
public sealed class PPLoadingPanel : BaseBehaviour
{
    /// <summary>The rest belongs to what is still missing.</summary>
    private const float Most = 0.94f;

    private const float LastStep = 0.2f;

    public Image sliderImage = null!;

    private Action? loadingEndCllback;
    private float curProgress;
    private bool isReady;

    /// <param name="callback">Called once, when the bar is full.</param>
    public void SetLodingEndDelegate(Action callback) => loadingEndCllback = callback;

    protected override void OnCreate() => sliderImage.Fill = 0;

    protected override void OnStart() => Advance(0.2f, 0.6f, 0.1f, 0.2f);

    protected override void OnUpdate()
    {
        if (isReady || GoldMinerEnter.Instance.State() == Kesh.GAME_STATE.LOADING) return;
        isReady = true;
        GoTo(1, LastStep).OnDone(LoadSuccess);
    }

    /// <summary>After a while a little more.</summary>
    private void Advance(float soonest, float latest, float least, float most)
    {
        var step = World.Dice.Range(least, most);
        StartOnceTimer(_ => DealyCallProgress(step), World.Dice.Range(soonest, latest));
    }

    private void DealyCallProgress(float step)
    {
        if (isReady) return;
        curProgress += (Most - curProgress) * step;
        GoTo(curProgress, step);
        Advance(0.3f, 0.8f, 0.2f, 0.3f);
    }

    private Tween GoTo(float share, float seconds)
    {
        sliderImage.KillTweens();
        var growth = sliderImage.FillTo(share, seconds);
        SetTweenAutoDestory(growth);
        return growth;
    }

    private void LoadSuccess()
    {
        loadingEndCllback.Tell();
        loadingEndCllback = null;
    }
}
