namespace ZiredozEdarazEnter;

/// <summary>A freed cub sails down under its umbrella, into its mother's arms.</summary>
public sealed class CubFlight : Component
{
    private const float Speed = 2.6f, Lowest = -5.6f;

    private float time, side;

    /// <summary>The ring round a cub bursts; what is left is the cub.</summary>
    public static void Free(Ball ball)
    {
        var game = mainscript.Instance!;
        ball.World.Effects.Play("burst", ball.Transform.Position with { Z = -2 }, 0.7f);
        SoundBase.Instance!.PlaySound(SoundBase.Instance.baby);
        var cub = ball.World.Instantiate(game.flyingCub, ball.Transform.Position with { Z = -3 });
        cub.Get<CubFlight>()!.side = game.Cubs.Count;
        cub.SetActive(true);
        game.Cubs.Add(cub);
        ball.Object.Destroy();
    }

    protected override void OnUpdate()
    {
        time += Clock.Delta;
        // Each has a place of its own beside its mother.
        var goal = 1.1f + side % 3 * 0.95f;
        var place = Transform.Position;
        place.Y = Math.Max(Lowest + 0.12f * (side % 2), place.Y - Speed * Clock.Delta);
        place.X = Maths.Blend(place.X, goal, 1 - MathF.Exp(-Clock.Delta * 0.9f));
        Transform.Position = place;
        Transform.LocalEuler = new(0, 0, 9 * MathF.Sin(time * 2.4f));
        if (place.Y > Lowest + 0.13f) return;
        Enabled = false;
        Transform.LocalEuler = Vector3.Zero;
        if (Transform.Find("Shade") is { } shade) shade.Object.Destroy();
        World.Effects.Play("hearts", place + new Vector3(0, 1, -1), 0.6f);
        Object.Feel(Mood.Grin);
    }
}
