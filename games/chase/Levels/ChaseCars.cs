using CarChase;
using Kit;

namespace Content.Games;

/// <summary>Cars seen from above. The first child is the whole car; the others have the names by which the game finds them.</summary>
internal static class ChaseCars
{
    /// <summary>However large their toys are.</summary>
    private const float CarLength = 3.6f, LongLength = 4.5f;

    private const int Layer = 12;

    private const int TrackOrder = -20, ShadowOrder = -10, CarOrder = 10, TurretOrder = 14, LightOrder = 16, BangOrder = 30;

    private static readonly Color Shade = Color.Rgb(0x3B2A63, 0.4f);

    internal static readonly Material Shine = new("sprite")
    {
        Name = "Shine", Queue = Material.Queues.Clear, Blending = Blending.Add, WritesDepth = false, IsTwoSided = true,
    };

    /// <summary>Quiet enough for seven motors at once.</summary>
    private static readonly MixerGroup Motors = new Mixer { Name = "Cars" }.Add("Motors");

    private static readonly MixerGroup Sirens = Motors.Mixer.Add("Sirens");

    static ChaseCars() => (Motors.Volume, Sirens.Volume) = (-15, -22);

    public static SceneObject Add(Place list, string toy)
    {
        var isPolice = toy is "police car" or "armoured van";
        var car = list.Group(toy).Hidden();
        var picture = car.SpriteOf($"above/{toy}");
        var length = toy is "armoured van" or "fire engine" ? LongLength : CarLength;
        var size = length / picture.Size.Y;
        AddShadow(car.Flat($"above/{toy}", CarOrder).Sized(size).Named("Whole"), $"above/{toy}", 0.28f);
        AddPieces(car.Group("Part").Hidden(), picture, size);

        var bang = car.Burst("explosion").Sized(2.2f).Named("Destory");
        foreach (var emitter in bang.Object.GetAllBelow<Emitter>(true)) emitter.Order += BangOrder;
        bang.With<SoundSource>(crash => (crash.Sound, crash.PlaysWhenEnabled) = (car.SoundOf("crash"), false));
        car.Group("Trail").At(0, -1.5f, 0).With<Emitter>(AddDust);
        var beam = car.Flat("skin/chase/beam", TrackOrder + 1).At(0, 5.9f, 0).Sized(2.2f).With<Headlight>().Hidden();
        beam.With<SpriteRenderer>(light => (light.Color, light.Material) = (Color.White.Fade(0.5f), Shine));

        var track = car.Group("Track").At(0, -1.1f, 0);
        AddTrack(track.Group("Left").At(-0.62f, 0, 0));
        AddTrack(track.Group("Right").At(0.62f, 0, 0));

        car.With<BoxCollider2D>(shape => (shape.Size, shape.IsTrigger) = (new(1.6f, length - 0.3f), true));
        car.With<Body2D>(body => (body.Kind, body.GravityShare) = (BodyKind.Kinematic, 0));
        car.With<SoundSource>(motor => (motor.Sound, motor.Loops, motor.Group) = isPolice
            ? (car.SoundOf("siren loop"), true, Sirens)
            : (car.SoundOf("motor loop 2"), true, Motors));
        car.With<DestoryEffect>();
        if (isPolice) AddFlashers(car.Group("center").At(0, -0.1f, 0));
        if (toy == "tank") AddTurret(car, size);
        car.Object.Layer = Layer;
        return car.Object;
    }

    private static void AddShadow(Place picture, string path, float length)
    {
        var shadow = picture.Flat(path, ShadowOrder).Named("Shadow").With<FlatShadow>(fall => fall.Offset = new(length, -length, 0));
        shadow.With<SpriteRenderer>(dark => dark.Color = Shade);
    }

    /// <summary>The picture of the car, cut up, and its wheels.</summary>
    private static void AddPieces(Place part, Sprite whole, float size)
    {
        const int columns = 2, rows = 3;
        // The car fills the height of its picture, and half the width.
        var (width, height) = (whole.Area.Width / 2 / columns, whole.Area.Height / rows);
        for (var i = 0; i < columns * rows; i++)
        {
            var (column, row) = (i % columns, i / columns);
            var area = new Rect(whole.Area.X + whole.Area.Width / 4 + column * width, whole.Area.Y + row * height, width, height);
            var piece = part.Group($"Piece {i + 1}").Sized(size);
            piece.At((column - 0.5f) * width / whole.PixelsPerUnit * size, (row - 1) * height / whole.PixelsPerUnit * size, 0);
            piece.With<SpriteRenderer>(picture => (picture.Sprite, picture.Order) = (new(whole.Texture!, area, pixelsPerUnit: whole.PixelsPerUnit), CarOrder));
            Loosen(piece);
        }

        foreach (var (x, y) in new[] { (-0.7f, 1f), (0.7f, 1f), (-0.7f, -1f), (0.7f, -1f) })
            Loosen(part.Flat("above/steel wheel", CarOrder - 1).Sized(0.9f).At(x, y, 0));
    }

    private static void Loosen(Place piece) =>
        piece.With<Body2D>(body => (body.GravityShare, body.Drag, body.SpinDrag, body.FastestSpin) = (0, 2.5f, 1.5f, 500));

    private static void AddDust(Emitter dust)
    {
        (dust.Loops, dust.RatePerUnit, dust.Lifetime, dust.Speed, dust.Size) = (true, 0.7f, (0.4f, 0.7f), 0.4f, (0.7f, 1.2f));
        (dust.Source, dust.Radius, dust.Turn, dust.Order) = (EmitterSource.Circle, 0.5f, (0, 360), TrackOrder + 2);
        (dust.SizeOverLife, dust.ColorOverLife) = (Curve.Flat((0, 0.4f), (1, 1)), new((0, Color.White.Fade(0.55f)), (1, Color.White.Fade(0))));
    }

    private static void AddTrack(Place marker) => marker.With<TrailRenderer>(track =>
    {
        (track.Seconds, track.Step, track.Order, track.IsFlat) = (1.1f, 0.35f, TrackOrder, true);
        track.Look = new() { StartWidth = 0.34f, EndWidth = 0.34f, StartColor = Shade.Fade(0.28f), EndColor = Shade.Fade(0) };
    });

    /// <summary>Blue and red in turn.</summary>
    private static void AddFlashers(Place roof)
    {
        foreach (var (x, color, delay) in new[] { (-0.45f, 0xFF5B4A, 0f), (0.45f, 0x4FB6FF, 0.25f) })
        {
            roof.Group("Light").At(x, 0, 0).With<Emitter>(light =>
            {
                (light.Loops, light.Duration, light.Delay, light.Lifetime, light.Speed, light.Size) = (true, 0.5f, delay, 0.26f, 0, 2.2f);
                (light.IsLocal, light.Order, light.Color) = (true, LightOrder, Color.Rgb(color, 0.75f));
                light.ColorOverLife = new((0, Color.White), (1, Color.White.Fade(0)));
                light.Bursts.Add(new(0, 1));
            });
        }
    }

    private static void AddTurret(Place car, float size)
    {
        var gun = car.Group("center").At(0, -0.2f, 0);
        var barrel = gun.Flat("above/tank/turret", TurretOrder).Sized(size).Named("Barrel");
        AddShadow(barrel, "above/tank/turret", 0.2f);
        var muzzle = barrel.Group("Muzzle").At(0, 1.45f, 0);

        var shell = car.Group("Shell");
        var hit = shell.Burst("burst").Sized(0.8f);
        foreach (var emitter in hit.Object.GetAllBelow<Emitter>(true)) emitter.Order += BangOrder;
        shell.Flat("skin/effect/soft-dot", TurretOrder + 1).Sized(2).With<SpriteRenderer>(ball => ball.Color = Color.Rgb(0x2E2145));
        shell.Group("Trail").With<TrailRenderer>(trail =>
        {
            (trail.Seconds, trail.Step, trail.Order, trail.IsFlat) = (0.12f, 0.1f, TurretOrder, true);
            trail.Look = new() { StartWidth = 0.5f, EndWidth = 0, StartColor = Color.Rgb(0xFFE97A), EndColor = Color.Rgb(0xFF7A2E, 0) };
        });
        shell.With<CircleCollider2D>(ball => (ball.Radius, ball.IsTrigger) = (0.4f, true));
        shell.With<Body2D>(body => (body.Kind, body.GravityShare) = (BodyKind.Kinematic, 0)).With<Bullet>();

        var aim = car.Flat("skin/hint/touch", LightOrder + 2).Named("Aim");
        car.With<Tank>(tank =>
        {
            (tank.centerGun, tank.bulletOutPos) = (gun.Object.Transform, muzzle.Object.Transform);
            (tank.aim, tank.bullet) = (aim.Object.Get<SpriteRenderer>()!, shell.Object.Get<Bullet>()!);
            (tank.white, tank.red) = (Color.White, Color.Rgb(0xFF5B45));
        });
    }
}
