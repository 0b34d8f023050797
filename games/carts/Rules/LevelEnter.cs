/*
 * Sets a level's sign and puts a time limit on its fight, and holds the timers that the game's
 * other code uses as well. Init ties StartTimer to the start of the fight and StopWheel to its
 * end, so it has to run after EndGameAction has been cleared for the new game. If the battle still
 * goes on when Patience runs out, CreateWheel sends two copies of the template towards the middle.
 * StopWheel halts them, or cancels the timer when they have not come yet.
 */
using UI.UiExtendMini;

namespace InkCarts;

/// <summary>On the root of a level: its sign, and what ends a fight that takes too long.</summary>
public sealed class LevelEnter : Component
{
    private const float TurnTime = 2, FallTime = 0.9f;

    public ScrollRectItem itemList = null!;

    /// <summary>Seconds until the huge wheels come, how far from the middle they begin, and how long they roll there.</summary>
    public float Patience = 40, Farthest = 14, WayTime = 20;

    /// <summary>Between walls they cannot roll in: they fall from so high.</summary>
    public float Fall;

    private SceneObject wheelP = null!;
    private SceneObject? wheel1, wheel2;
    private Routine? timeC;
    /// <summary>
    /// isTimeIn holds until the wheels come or the fight is ended; isend and isStop let each
    /// handler unsubscribe once.
    /// </summary>
    private bool isTimeIn = true, isend, isStop;

    private static GameManager Fight => GameManager._gameManager!;

    public void Init(int levelId, Dictionary<string, Action> btnNames, SceneObject EndWheel)
    {
        if (itemList.Get("levelName") is Text sign) sign.Content = GameSigns.TitleOf(World, levelId);
        wheelP = EndWheel;
        InkCartsEnter.Instance.EndGameAction += StopWheel;
        Fight.gameStartEvent2 += StartTimer;
    }

    /// <summary>From now on nobody may take his time.</summary>
    public void StartTimer()
    {
        timeC = LTimer.CreateTimer(this, Patience, CreateWheel);
        isTimeIn = true;
        if (isend) return;
        isend = true;
        Fight.gameStartEvent2 -= StartTimer;
    }

    /// <summary>Two huge wheels roll in from both ends.</summary>
    public void CreateWheel()
    {
        // A fight that was decided while the timer ran gets no wheels.
        if (Fight.state != GameState.Battle) return;
        isTimeIn = false;
        wheel1 = Roll(Farthest, -360);
        wheel2 = Roll(-Farthest, 360);
        AudioManager.instance!.PlayAudio(AudioType.gear, true);
        World.Sounds.Play("warning");
        if (Fight.state == GameState.Battle) Fight.cameraController.Widen(wheel1.Transform, wheel2.Transform);
    }

    public void StopWheel()
    {
        foreach (var wheel in new[] { wheel1, wheel2 })
        {
            if (wheel == null) continue;
            // This ends the fall along with the roll and the spin, so a wheel caught at height 3
            // needs a new drop to 1.
            wheel.Transform.KillTweens();
            // It does not stay in the air.
            Drop(wheel);
        }

        if (isTimeIn) timeC?.Stop();
        isTimeIn = false;
        if (isStop) return;
        isStop = true;
        InkCartsEnter.Instance.EndGameAction -= StopWheel;
        if (AudioManager.instance is var sounds && sounds != null) sounds.StopAudio(AudioType.gear);
    }

    protected override void OnDestroy()
    {
        // EndGameAction belongs to the game entry and would otherwise keep calling into a
        // destroyed level.
        if (isStop) return;
        isStop = true;
        InkCartsEnter.Instance.EndGameAction -= StopWheel;
    }

    private void Drop(SceneObject wheel)
    {
        // With Fall at 0 a wheel starts at height 1 and needs no drop.
        if (wheel.Transform.LocalPosition.Y > 1) wheel.Transform.LocalMoveYTo(1, FallTime).Ease(Ease.BounceOut).In(TweenPass.FixedStep);
    }

    private SceneObject Roll(float from, float turn)
    {
        var wheel = World.Instantiate(wheelP, Transform.Find("objectRoot"));
        wheel.Transform.LocalPosition = new(0, 1 + Fall, from);
        wheel.Transform.LocalScale = new(3);
        Drop(wheel);
        // By default 14 units in 20 seconds, 0.7 a second; the other wheel comes from -14 and so
        // turns the opposite way.
        wheel.Transform.LocalMoveZTo(0, WayTime).Ease(Ease.Linear).In(TweenPass.FixedStep);
        for (var i = 2; i < wheel.Transform.ChildCount; i++) wheel.Transform[i].SpinBy(new(turn, 0, 0), TurnTime).Ease(Ease.Linear).Loop();
        return wheel;
    }
}

/// <summary>Calls something later, as long as its owner lives.</summary>
public static class LTimer
{
    /// <summary>
    /// Only what CreateTimer starts is listed, so StopTimer cannot find an end-of-frame call.
    /// </summary>
    private static readonly PerGame<List<(Component Owner, Action Action, Routine Routine)>> Waiting = new(static () => []);

    public static Routine CreateTimer(Component owner, float time, Action action)
    {
        var routine = owner.StartRoutine(Later(Wait.Seconds(time), action));
        Waiting.Value.RemoveAll(static one => one.Owner == null || one.Routine.IsDone);
        Waiting.Value.Add((owner, action, routine));
        return routine;
    }

    public static Routine CreateEndoFFrame(Component owner, Action action) => owner.StartRoutine(Later(Wait.EndOfFrame, action));

    public static void StopTimer(Component owner, float time, Action action)
    {
        // The time plays no part in the search. Delegates are equal when method and target are, so
        // passing MoveEnemy again finds its earlier timer.
        var place = Waiting.Value.FindIndex(one => one.Owner == owner && one.Action == action && !one.Routine.IsDone);
        if (place < 0) return;
        Waiting.Value[place].Routine.Stop();
        Waiting.Value.RemoveAt(place);
    }

    private static System.Collections.IEnumerator Later(object moment, Action action)
    {
        yield return moment;
        action();
    }
}
