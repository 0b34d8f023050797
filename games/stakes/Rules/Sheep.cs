/*
 * Sends one sheep to the nearest haystack and reports how that ends. OnStart picks the target and
 * joins the events for winning and losing; once they run, OnRun checks whether the sheep has
 * arrived or is stuck. The outcome leaves as a command: reached, can't reach, or dead when
 * stranded.
 */
namespace DuziRuzIvadu;

/// <summary>Wants its hay.</summary>
public sealed class Sheep : Character
{
    private const float MinDisBetweenHaystack = 0.3f, CounterCantReachHaystack = 2.5f, AtRest = 0.1f;

    /// <summary>Seconds between two bleats while nothing happens, and how loud they are.</summary>
    private const float Talks = 7, Mumble = 0.35f;

    private float counterToLose;
    private bool hasArrived;

    public override CharacterType cType => CharacterType.Sheep;

    protected override float Loudness => 0.5f;

    /// <summary>
    /// Only adds the cry, since TrapCrack itself reports the death after this call.
    /// </summary>
    public override void DropIntoTrap(Vector3 dropPos)
    {
        base.DropIntoTrap(dropPos);
        Log.Info("Sheep drop");
        Voice(NameModel.AudioSheepFail).Play();
    }

    protected override void OnStart()
    {
        base.OnStart();
        var stacks = FindSceneObject.FindTarget(Transform, NameModel.HaystackParent)!;
        Target = CalculateTool.NearestObject2D(Transform, Enumerable.Range(0, stacks.ChildCount).Select(i => stacks[i]));
        GameWinAnimeEvent.Register(PlayAnimeWin);
        GameFailAnimeEvent.Register(PlayAnimeFail);
        SheepWinEvent.Register(Voice(NameModel.AudioSheepWin).Play);
        SheepFailEvent.Register(Voice(NameModel.AudioSheepFail).Play);
        // With no haystack there is no target, and the sheep counts as arrived when the run
        // begins.
        if (Target == null) CharacterBeginRunEvent.Register(Arrive);
        // The random first delay keeps a flock from bleating in unison.
        CallLater(Bleat, World.Dice.Range(1.5f, Talks), Talks);
    }

    protected override void OnRun()
    {
        if (hasArrived || Goal is not { } goal) return;
        if (Vector2.Distance(Agent.Place, goal) < MinDisBetweenHaystack)
        {
            TeachSheepToStack.Trigger();
            StopRun();
            PlayAnimeIdle();
            World.Effects.Play("hearts", Transform.Position + new Vector3(0, 1.4f, 0));
            Arrive();
            return;
        }

        // Some run to and fro behind their fence.
        counterToLose = Speed < AtRest || !Agent.CanReach ? counterToLose + Clock.Delta : 0;
        // The 2.5 seconds must be unbroken: after 2 seconds at rest, one moment of moving with a
        // reachable goal starts the count from 0.
        if (counterToLose > CounterCantReachHaystack) new SheepCantReachCommand().Execute();
    }

    /// <summary>It will never get there.</summary>
    protected override void OnLocked() => CallLater(new SheepCantReachCommand().Execute, CounterCantReachHaystack);

    protected override void OnStranded()
    {
        Log.Warn($"CantWalkOut, DetectAgentPos: {Agent.Place}, DetectAgent.localpos:{Agent.Area!.Nearest(Agent.Place)}");
        new SheepDeadCommand(Fate.Stranded).Execute();
    }

    private void Arrive()
    {
        // From here on OnRun returns at once, so a sheep at its hay is not counted as stuck.
        hasArrived = true;
        new SheepReachCommand().Execute();
    }

    private void Bleat()
    {
        if (GamingModel.GameRun) return;
        var voice = Voice(NameModel.AudioSheepWin);
        voice.PlayOnce(voice.Sound, Mumble);
        Sprite.PunchScale(new(0.05f, 0.12f, 0.05f), 0.4f);
    }
}
