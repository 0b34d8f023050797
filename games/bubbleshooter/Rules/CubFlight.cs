namespace ZiredozEdarazEnter;

/// <summary>A freed cub sails down under its umbrella, into its mother's arms.</summary>
public sealed class CubFlight : Component
{
    private const float Speed = 2.6f, Lowest = -5.75f;

    /// <summary>Where they wait beside the cannon: on the lawn, then on the shoulders of those who stand there.</summary>
    private static readonly Vector2[] Places = [new(3.35f, 0), new(2.4f, 0), new(2.88f, 0.92f), new(1.45f, 0), new(1.92f, 0.92f), new(2.4f, 1.84f)];

    private float time;
    private int number;

    /// <summary>The ring round a cub bursts; what is left is the cub.</summary>
    public static void Free(Ball ball)
    {
        var game = mainscript.Instance!;
        ball.World.Effects.Play("burst", ball.Transform.Position with { Z = -2 }, 0.7f);
        SoundBase.Instance!.PlaySound(SoundBase.Instance.baby);
        var cub = ball.World.Instantiate(game.flyingCub, ball.Transform.Position with { Z = -3 });
        cub.Get<CubFlight>()!.number = game.Cubs.Count;
        cub.SetActive(true);
        game.Cubs.Add(cub);
        ball.Object.Destroy();
    }

    protected override void OnUpdate()
    {
        time += Clock.Delta;
        var goal = Places[number % Places.Length] + new Vector2(0, Lowest);
        var place = Transform.Position;
        place.Y = Math.Max(goal.Y, place.Y - Speed * Clock.Delta);
        // It is there in time.
        var left = (place.Y - goal.Y) / Speed;
        place.X = Maths.Blend(place.X, goal.X, left <= 0 ? 1 : Math.Min(1, Clock.Delta * (0.9f + 1 / (left + 0.1f))));
        place.Z = -3 + goal.Y - Lowest;
        Transform.Position = place;
        Transform.LocalEuler = new(0, 0, 9 * MathF.Sin(time * 2.4f));
        if (place.Y > goal.Y) return;
        Enabled = false;
        Transform.LocalEuler = Vector3.Zero;
        if (Transform.Find("Shade") is { } shade) shade.Object.Destroy();
        World.Effects.Play("hearts", place + new Vector3(0, 1, -1), 0.6f);
        Object.Feel(Mood.Grin);
    }
}
