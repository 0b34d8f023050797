using System.Collections;

namespace ZedovaVuvavuMiniGame;

// What comes of the player's taps.
public sealed partial class ZedovaVuvavuGame
{
    private const float Look = 0.5f;

    private RopePlugger? _activeRopePlugger;

    /// <summary>The plug that is in the air. One that was destroyed counts as none.</summary>
    public RopePlugger? activeRopePlugger => _activeRopePlugger is { IsDestroyed: false } active ? active : null;

    /// <summary>Lifts it, or puts it down again. While another one is in the air nothing happens.</summary>
    public void OnRodPluggerClicked(RopePlugger ropePlugger)
    {
        AudioManager.Play("chainupdown3");
        Log.Info("OnRodPluggerClicked: " + ropePlugger.Object.Name);
        var rope = ropePlugger.rodHost;
        if (rope.curRodState == RopeState.unplugged)
        {
            Log.Info("绳子放下");
            if (ropePlugger != activeRopePlugger) return;
            PutBack(rope);
            return;
        }

        Log.Info("绳子抬起");
        if (rope.isFree) return;
        if (activeRopePlugger != null)
        {
            activeRopePlugger.Refuse();
            ropePlugger.Refuse();
            return;
        }

        rope.SetUnPlugged();
        _activeRopePlugger = ropePlugger;
        plugPlacesManager.ShowFree(true);
    }

    public void OnPlugSlotClicked(PlugPlace plugPlace)
    {
        Log.Info("OnPlugSlotClicked: " + plugPlace.Object.Name);
        var active = activeRopePlugger;
        if (active == null) return;
        var rope = active.rodHost;
        if (plugPlace == rope.curPlugPlace)
        {
            Log.Info("相同地方");
            PutBack(rope);
            return;
        }

        if (plugPlace.curRopePlugger != null) return;
        Log.Info("不同地方,交换");
        Leave();
        if (!rope.isFree) SwapPlugPlace(active, plugPlace);
    }

    /// <summary>A move: it costs a step, and one of the rope's bomb.</summary>
    public void SwapPlugPlace(RopePlugger ropePlugger, PlugPlace plugPlace)
    {
        AudioManager.Play("chainupdown3");
        var rope = ropePlugger.rodHost;
        plugPlace.Take(rope);
        rope.SetPlugged();
        if (staus == GameStaus.EditorGame) return;

        GameSigns.HideHint(World);
        if (--BrenloGameUtilities.NumberOfStepsCurrent < 1)
        {
            Allow(false);
            StartRoutine(StepOverGameOver());
            return;
        }

        if (rope.ExplosionCountdownCurrent < 1 || --rope.ExplosionCountdownCurrent > 0) return;
        Log.Info("炸弹次数为0 开始检测当前绳子会不会消除");
        rope.ropeChecker.ChecIsFreeForGameOver(() => Explode(rope), () => Log.Info("绳子消除了 不引爆炸弹"));
    }

    /// <summary>No steps are left: only what lies clear by now can still be freed.</summary>
    public IEnumerator StepOverGameOver()
    {
        yield return Wait.Seconds(Look);
        Log.Info("检测当前绳子有没有消除完毕");
        var left = ropeManager.ropes.Values.Where(rope => !rope.isFree).ToList();
        Log.Info("还剩下:" + left.Count);
        var answers = 0;
        var clear = 0;
        foreach (var rope in left) rope.ropeChecker.ChecIsFreeForGameOver(() => answers++, () => (answers, clear) = (answers + 1, clear + 1));
        while (answers < left.Count) yield return null;
        Log.Info("成功消除的有:" + clear);
        if (clear == left.Count && WillAllGo(left))
        {
            Log.Info("消除完毕");
            yield break;
        }

        Log.Info("当前绳子没有消除完毕且步骤没了 结束游戏");
        Cause = clear == left.Count ? LossCause.WrongPlace : LossCause.Steps;
        GameOver(false);
    }

    public IEnumerator BoomerOverGameOver()
    {
        yield return Wait.Seconds(1);
        Log.Info("BoomerOverGameOver---------------------------------");
        GameOver(false);
    }

    private void Explode(Rope rope)
    {
        // It may have been won, or begun anew, while the fuse burnt down.
        if (rope.isFree || staus != GameStaus.PlayGameing) return;
        Log.Info("检测没有消除并且炸弹次数为0 触碰炸弹 结束游戏");
        Cause = LossCause.Bomb;
        rope.boomer.Explosion();
        Allow(false);
        StartRoutine(BoomerOverGameOver());
    }

    /// <summary>Clear ropes stay where they hang in a place of another's colour, and locked ones until somebody frees their key.</summary>
    private static bool WillAllGo(List<Rope> clear)
    {
        var staying = clear.Where(rope => !rope.IsSameColor() || rope.IsLocking()).ToList();
        for (var count = -1; count != staying.Count;)
        {
            count = staying.Count;
            var opened = clear.Except(staying).SelectMany(rope => rope.ropeLock?.indexs ?? []).ToHashSet();
            staying.RemoveAll(rope => rope.IsSameColor() && opened.Contains(rope.ID));
        }

        return staying.Count == 0;
    }

    /// <summary>The plug is in the air no more, though nobody has put it down: the editor lays out the rows anew.</summary>
    internal void Forget(RopePlugger plug)
    {
        if (plug == activeRopePlugger) Leave();
    }

    private void PutBack(Rope rope)
    {
        if (!rope.isFree) rope.SetPlugged();
        Leave();
    }

    private void Leave()
    {
        _activeRopePlugger = null;
        plugPlacesManager.ShowFree(false);
    }
}
