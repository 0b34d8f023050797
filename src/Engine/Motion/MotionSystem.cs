namespace Engine;

/// <summary>Moves everything in a world that moves by itself: tweens, then animated figures, then timelines.</summary>
public sealed class MotionSystem : WorldSystem
{
    private readonly TweenList[] passes;
    private readonly Players[] stages = [new(), new()];

    public MotionSystem() => passes = [new(this), new(this), new(this)];

    /// <summary>Before bodies move and before layouts are made.</summary>
    public override int Order => -100;

    protected override bool WorksWithin => true;

    /// <summary>How many tweens are on their way, paused and delayed ones too.</summary>
    public int TweenCount
    {
        get
        {
            var sum = 0;
            foreach (var pass in passes)
                foreach (var tween in pass.Items)
                    if (tween.BelongsTo(pass)) sum++;
            return sum;
        }
    }

    internal TweenList this[TweenPass pass] => passes[(int)pass];

    /// <summary>Steps whose times are set one by one. Without an owner it runs until its end.</summary>
    public Sequence Sequence(EngineObject? owner = null) => Start(new Sequence(owner));

    /// <summary>Ends all tweens of an object, or of one of its components, where they are.</summary>
    public void Kill(EngineObject target) => ForAll(target, static (tween, target) => tween.KillFor(target));

    /// <summary>Ends the tweens of a name.</summary>
    public void Kill(string id) => ForAll(id, static (tween, id) => { if (tween.Id == id) tween.Kill(); });

    public void Pause(string id) => ForAll(id, static (tween, id) => { if (tween.Id == id) tween.Pause(); });

    public void Resume(string id) => ForAll(id, static (tween, id) => { if (tween.Id == id) tween.Resume(); });

    internal void Join(MotionPlayer player) => stages[player.Stage].Add(player);

    internal void Leave(MotionPlayer player) => stages[player.Stage].Remove(player);

    internal T Start<T>(T tween) where T : Tween
    {
        passes[0].Add(tween, true);
        return tween;
    }

    protected override void OnFixedStep() => Run(TweenPass.FixedStep);

    protected override void OnMotion()
    {
        Run(TweenPass.Frame);
        foreach (var stage in stages) stage.Run();
    }

    protected override void OnLayout()
    {
        if (!World.IsPaused) Run(TweenPass.Late);
    }

    private void Run(TweenPass pass)
    {
        var clock = World.Clock;
        this[pass].Run(clock.Delta, pass == TweenPass.FixedStep ? clock.Delta : clock.UnscaledDelta);
    }

    private sealed class Players : TickList
    {
        protected override void CallAll(Component?[] items, int count, ref int index)
        {
            for (; index < count; index++)
            {
                if (items[index] is not MotionPlayer player) continue;
                var seconds = player.IsRealTime ? player.Clock.UnscaledDelta : player.Clock.Delta;
                if (seconds > 0) player.Step(seconds);
            }
        }
    }

    internal void ForAll<T>(T what, Action<Tween, T> action)
    {
        foreach (var pass in passes)
            foreach (var tween in pass.Items)
                if (tween.BelongsTo(pass)) action(tween, what);
    }
}

public sealed partial class World
{
    private MotionSystem? motion;

    public MotionSystem Motion => motion ??= System<MotionSystem>();
}
