/*
 * Tests every car against the things and puddles of one tile each frame, by plain arithmetic on
 * positions. Put places the tile and makes its things stand; after that OnUpdate runs down two
 * timers and passes the player's car, then the police cars, to Meet. All cars share those timers,
 * so the player, being first, has first claim on a splash.
 */
namespace CarChase;

/// <summary>All that stands round on one tile of the ground. Cars run into it.</summary>
public sealed class Clutter : Component
{
    private const float HalfTile = 24;
    private const float CarWidth = 1.2f, CarLength = 2.3f;
    private const float Quiet = 0.12f, SplashEvery = 0.09f;

    /// <summary>Shallow water: where on the tile, and how wide.</summary>
    public List<Vector3> puddles = [];

    private readonly List<Loose> things = [];
    private float quiet;
    private float splash;

    /// <summary>Which tile of the endless ground it is.</summary>
    [field: NotStored] public (int X, int Y)? Tile { get; private set; }

    protected override void OnCreate() => Object.CollectBelow(things, true);

    /// <summary>Moves to another tile, where everything stands again.</summary>
    public void Put((int X, int Y) tile, Vector3 position)
    {
        // A repeated call for the same tile changes nothing, so what was knocked over stays so.
        if (Tile == tile) return;
        Tile = tile;
        Transform.Position = position;
        foreach (var thing in things) thing.Stand();
    }

    protected override void OnUpdate()
    {
        quiet -= Clock.Delta;
        splash -= Clock.Delta;
        if (GameManager.Instance is not { IsDestroyed: false } game) return;
        Meet(game.playerController.Transform, true);
        foreach (var car in game.enemyManager.Cars) Meet(car.Transform, false);
    }

    private void Meet(Transform car, bool isPlayer)
    {
        var place = car.Position - Transform.Position;
        if (MathF.Abs(place.X) > HalfTile || MathF.Abs(place.Y) > HalfTile) return;
        var up = car.Up;
        var right = car.Right;
        foreach (var thing in things)
        {
            if (!thing.IsStanding) continue;
            var way = thing.Transform.Position - car.Position;
            var ahead = Vector3.Dot(way, up);
            var aside = Vector3.Dot(way, right);
            // Measured along the car's own axes, as a box: a thing of radius 0.5 is met up to 2.8
            // ahead or behind and 1.7 aside.
            if (MathF.Abs(ahead) > CarLength + thing.Radius || MathF.Abs(aside) > CarWidth + thing.Radius) continue;
            // Must be read before Hit, which may change it.
            var isNew = !thing.Enabled;
            thing.Hit(car);
            if (!isPlayer || !isNew || quiet > 0) continue;
            quiet = Quiet;
            World.Sounds.Play(thing.IsSoft ? "boing" : "hit soft", 0.6f);
        }

        if (splash > 0) return;
        foreach (var puddle in puddles)
        {
            // Z is the puddle's radius, not a height.
            if (Vector2.Distance(puddle.AsVector2(), place.AsVector2()) > puddle.Z) continue;
            splash = SplashEvery;
            World.Effects.Play("splash", car.Position with { Z = -0.4f }, 2.2f);
            if (!isPlayer || quiet > 0) return;
            // Hushes thumps too, for 0.48 seconds.
            quiet = 4 * Quiet;
            World.Sounds.Play("splash", 0.4f);
            return;
        }
    }
}
