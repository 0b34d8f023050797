namespace Engine;

/// <summary>Moves the particles of a world.</summary>
public sealed class EmitterSystem : WorldSystem
{
    private readonly List<Emitter> emitters = [];
    private readonly List<Emitter> ended = [];

    /// <summary>After tweens and animations have moved the emitters.</summary>
    public override int Order => 100;

    /// <summary>Its own, so that what one sees never changes how a game goes.</summary>
    internal Dice Dice { get; } = new(7);

    internal LifeTable Life { get; } = new();

    internal void Add(Emitter emitter) => emitters.Add(emitter);

    internal void Remove(Emitter emitter) => emitters.Remove(emitter);

    protected override void OnMotion()
    {
        var (scaled, real) = (World.Clock.Delta, World.Clock.UnscaledDelta);
        foreach (var emitter in emitters)
        {
            emitter.Step(emitter.UsesRealTime ? real : scaled);
            if (emitter.TakeEnd()) ended.Add(emitter);
        }

        // Only now: whoever hears of it may destroy or start others.
        foreach (var emitter in ended)
        {
            try
            {
                emitter.RaiseEnded();
            }
            catch (Exception error)
            {
                Log.Exception(error, emitter);
            }
        }

        ended.Clear();
    }
}

public sealed partial class World
{
    private EmitterSystem? emitters;

    public EmitterSystem Emitters => emitters ??= System<EmitterSystem>();
}
