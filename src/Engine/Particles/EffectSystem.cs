namespace Engine;

/// <summary>Moves the particles of a world, and plays ready effects by name: "burst", "confetti", "smoke".</summary>
public sealed class EffectSystem : WorldSystem
{
    private readonly List<Emitter> emitters = [];
    private readonly List<Emitter> ended = [];
    private readonly List<Emitter> damaged = [];
    private readonly List<Emitter> hitting = [];

    private readonly StandIns names = new("effects/", "shine", EffectWords.Lines);

    /// <summary>After tweens and animations have moved the emitters.</summary>
    public override int Order => 100;

    /// <summary>Its own, so that what one sees never changes how a game goes.</summary>
    internal Dice Dice { get; } = new(7);

    internal LifeTable Life { get; } = new();

    /// <summary>The template of an effect. For a name that nobody made, that of the nearest one.</summary>
    public SceneObject? Find(string name) => names.Find(World.Assets, name) is { } path ? World.Assets.Find<SceneObject>(path) : null;

    /// <summary>Plays an effect, which is destroyed when it is over; one without an end goes on until its emitters are stopped.</summary>
    /// <param name="scale">1 fits a world in which a soldier is 2 tall, 100 the screen.</param>
    /// <param name="parent">What it moves along with, or the canvas that it belongs to.</param>
    /// <param name="color">Dyes all of it.</param>
    public Emitter? Play(string name, Vector3 position, float scale = 1, Transform? parent = null, Color? color = null) =>
        Find(name) is { } template ? Play(template, position, scale, parent, color) : null;

    /// <summary>For a game that brings its own.</summary>
    /// <inheritdoc cref="Play(string, Vector3, float, Transform?, Color?)"/>
    public Emitter? Play(SceneObject template, Vector3 position, float scale = 1, Transform? parent = null, Color? color = null)
    {
        var made = World.Instantiate(template, position, parent: parent);
        made.Transform.LocalScale = new(scale);
        if (color is { } dye)
            foreach (var part in made.Components)
                if (part is Emitter emitter) emitter.Color = dye;
        return made.Get<Emitter>();
    }

    internal void Add(Emitter emitter) => emitters.Add(emitter);

    internal void Remove(Emitter emitter) => emitters.Remove(emitter);

    protected override void OnMotion()
    {
        var scaled = World.Clock.Delta;
        var real = World.Clock.UnscaledDelta;
        foreach (var emitter in emitters)
        {
            try
            {
                emitter.Step(emitter.UsesRealTime ? real : scaled);
            }
            catch (Exception error)
            {
                Log.Exception(error, emitter);
                damaged.Add(emitter);
                continue;
            }

            if (emitter.HasHits) hitting.Add(emitter);
            if (emitter.TakeEnd()) ended.Add(emitter);
        }

        foreach (var emitter in damaged) emitter.GiveUp();
        ended.AddRange(damaged);
        damaged.Clear();

        // Only now: whoever hears of it may destroy or start others.
        foreach (var emitter in hitting) emitter.TellHits();
        hitting.Clear();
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
    private EffectSystem? effects;

    public EffectSystem Effects => effects ??= System<EffectSystem>();
}
