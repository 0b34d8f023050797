namespace RediziVovi;

/// <summary>What one sees of somebody in the meadow: he leans back, looks where he runs, and whoever is lower stands in front.</summary>
public sealed class MeadowFigure : Component
{
    private const float Depth = 0.5f, TurnSpeed = 9, HopTime = 0.26f, HopHeight = 14, HopLean = 9, Slowest = 45;

    /// <summary>Runs and stands by its motions. A simple one hops.</summary>
    public ClipPlayer? Motions;

    /// <summary>The toy, as it looks at us.</summary>
    public Transform Toy = null!;

    private float time, resting;
    private bool isRunning, isGlad, wasGlad;
    private Vector2 before, way;

    /// <summary>From now on, whenever he stands.</summary>
    public void Cheer()
    {
        isGlad = true;
        Object.Feel(Mood.Grin);
    }

    protected override void OnStart() => (time, before) = (World.Dice.Range(0, HopTime), Transform.Position.AsVector2());

    protected override void OnLateUpdate()
    {
        Transform.LocalPosition = Transform.LocalPosition with { Z = Transform.Position.Y * Depth };
        if (Clock.Delta <= 0) return;
        // Whoever only presses against the grass goes nowhere.
        var place = Transform.Position.AsVector2();
        way = Vector2.Lerp(way, (place - before) / Clock.Delta, Clock.Share(10));
        before = place;
        var runs = way.Length() >= Slowest;
        resting = runs ? 0 : resting + Clock.Delta;
        if (runs || resting > 0.4f)
        {
            var wanted = runs ? MathF.Atan2(way.X, way.Y) * 180 / MathF.PI : 180;
            Toy.LocalEuler = Toy.LocalEuler with { Y = Toy.LocalEuler.Y
                + Maths.AngleBetween(Toy.LocalEuler.Y, wanted) * Clock.Share(TurnSpeed) };
        }

        if (Motions != null)
        {
            if (runs != isRunning || isGlad != wasGlad) Motions.Play(runs ? "run" : isGlad ? "cheer" : "idle", 0.15f);
        }
        else
        {
            time = runs || isGlad ? time + Clock.Delta : 0;
            var step = MathF.Sin(time / HopTime * MathF.PI);
            Toy.LocalPosition = new(0, MathF.Abs(step) * HopHeight / Toy.LocalScale.X * 60, 0);
            Toy.LocalEuler = Toy.LocalEuler with { Z = step * HopLean };
        }

        isRunning = runs;
        wasGlad = isGlad;
    }
}
