/*
 * Builds the cars of the chase from a Look, each as one hidden object with body, wreck pieces,
 * explosion, dust, tracks and sound. Add does this, and ChaseLevels.CarTypes calls it for every
 * row of its table; AddBody runs twice for a car, once for the one that drives and once for its
 * wreck. Ground positions are x and y, with the nose towards positive y, and height is negative z,
 * so a roof lies at -height. Police cars and the tank get extra parts, chosen by the toy's name.
 */
using CarChase;

namespace Content.ChaseGame;

/// <summary>
/// Cars on a flat ground whose up is towards the camera. The first child is the whole car; the others have the names by which the game finds them.
/// </summary>
internal static class ChaseCars
{
    private const int Layer = 12;

    /// <summary>
    /// Drawn from low to high: tracks at -20, soot and headlight beam at -19, dust at -18, flashers
    /// and smoke at 16, shell and aim just above, and explosions, whose own orders are raised by
    /// 30.
    /// </summary>
    private const int TrackOrder = -20, LightOrder = 16, BangOrder = 30;

    /// <param name="Toy">What one drives.</param>
    /// <param name="Length">On the ground, however large the toy is.</param>
    /// <param name="Driver">Looks out of it.</param>
    /// <param name="Friend">Sits behind him and looks back.</param>
    internal sealed record Look(string Toy, float Length = 4.8f, string? Driver = null, string? Friend = null)
    {
        /// <summary>Where they are, up and ahead, and how large they are.</summary>
        public (float Up, float Ahead, float Size) Seat { get; init; } = (0.36f, 0.02f, 0.5f);

        public (float Up, float Ahead, float Size) Back { get; init; } = (0.58f, -0.48f, 0.62f);

        /// <summary>
        /// Decides siren, flashers, short tracks, the officer and the missing squeal. The tank does
        /// not count: it gets a motor like a getaway car. A new police toy must be named here.
        /// </summary>
        public bool IsPolice => Toy is "police car" or "armoured van";
    }

    /// <summary>
    /// Adds its colour to what lies below, so the beam brightens the ground and does not cover it.
    /// </summary>
    internal static readonly Material Shine = new("sprite")
    {
        Name = "Shine", Queue = Material.Queues.Clear, Blending = Blending.Add, WritesDepth = false, IsTwoSided = true,
    };

    /// <summary>Quiet enough for seven motors at once.</summary>
    private static readonly MixerGroup Motors = new Mixer { Name = "Cars" }.Add("Motors");

    private static readonly MixerGroup Sirens = Motors.Mixer.Add("Sirens");

    /// <summary>
    /// Field initialisers run before this body, so both groups exist here.
    /// </summary>
    static ChaseCars() => (Motors.Volume, Sirens.Volume) = (-15, -22);

    public static SceneObject Add(Place list, Look look)
    {
        var car = list.Group(look.Toy).Hidden();
        var whole = car.Group("Whole");
        var (toy, size, height) = AddBody(whole, look);

        AddPieces(car.Group("Part").Hidden(), look, height);
        // The game looks for this exact name; keep the spelling.
        var bang = car.Burst("explosion").At(0, 0, -height).Sized(2.6f).Named("Destory");
        foreach (var emitter in bang.Object.GetAllBelow<Emitter>(true)) emitter.Order += BangOrder;
        bang.With<SoundSource>(crash => (crash.Sound, crash.PlaysWhenEnabled) = (car.SoundOf("crash"), false));
        var trail = car.Group("Trail").At(0, -look.Length * 0.42f, -0.3f).With<Emitter>(AddDust);
        var beam = car.Flat("skin/chase/beam", TrackOrder + 1).At(0, look.Length / 2 + 5.2f, -0.05f).Sized(2.7f).With<Headlight>().Hidden();
        beam.With<SpriteRenderer>(light => (light.Color, light.Material) = (Color.White.Fade(0.5f), Shine));

        var track = car.Group("Track").At(0, -look.Length * 0.3f, -0.04f);
        AddTrack(track.Group("Left").At(-0.9f, 0, 0), look.IsPolice);
        AddTrack(track.Group("Right").At(0.9f, 0, 0), look.IsPolice);

        // Shorter than the toy by 0.7, so a car 4.8 long collides over 4.1, and bumpers may
        // overlap a little before a hit counts.
        car.Zone2D(new(1.9f, look.Length - 0.7f));
        // Kinematic: code moves the car, and neither gravity nor pushes do.
        car.With<Body2D>(body => (body.Kind, body.GravityShare) = (BodyKind.Kinematic, 0));
        car.With<SoundSource>(motor => (motor.Sound, motor.Loops, motor.Group) = look.IsPolice
            ? (car.SoundOf("siren loop"), true, Sirens)
            : (car.SoundOf("motor loop 2"), true, Motors));
        car.With<DestoryEffect>();
        whole.With<Sway>(sway => sway.smoke = trail.Object.Get<Emitter>());
        if (!look.IsPolice)
        {
            var squeal = car.Group("Squeal")
                .With<SoundSource>(tyres =>
                {
                    tyres.Sound = car.SoundOf("drift loop");
                    tyres.Loops = true;
                    // Loops without being heard at first; Sway holds the source and can raise the
                    // volume.
                    tyres.Volume = 0;
                    tyres.Group = Motors;
                });
            whole.With<Sway>(sway => sway.squeal = squeal.Object.Get<SoundSource>());
        }

        // The tank names its gun center as well. The two do not clash, since a tank is not police.
        if (look.IsPolice) AddFlashers(car.Group("center").At(0, 0, -height));
        // Takes the turret from the driving body only; the wreck was built by its own AddBody and
        // keeps one.
        if (look.Toy == "tank") AddTurret(car, toy, size);
        car.Object.Layer = Layer;
        return car.Object;
    }

    /// <summary>The toy with whoever sits in it.</summary>
    private static (Place Toy, float Size, float Height) AddBody(Place where, Look look)
    {
        // Tips the toy, which stands with y up and z ahead, so that its roof faces the camera and
        // its nose points along the ground's y.
        var upright = where.Group("Upright").Turned(0, -90);
        var toy = upright.Put($"toys/{look.Toy}");
        var (low, high) = toy.Extent();
        // Scales by length alone: a toy 2.4 long becomes 4.8 at size 2. The extent is taken before
        // anyone sits in it, so riders change neither size nor height. The next line centres it: a
        // toy reaching from z -1 to 1.4 moves by -0.4 / 2 * 2 = -0.4.
        var size = look.Length / (high.Z - low.Z);
        toy.Sized(size).At(0, 0, -(low.Z + high.Z) / 2 * size);
        if (look.Driver != null)
        {
            // A child of the toy, so seat and size count in the toy's own units and grow with it.
            var driver = toy.Put(look.Driver).At(0, look.Seat.Up, look.Seat.Ahead).Sized(look.Seat.Size);
            driver.Plays(look.Driver.StartsWith("close", StringComparison.Ordinal) ? "drive" : "idle");
        }

        // His face is turned up to us.
        if (look.Friend != null) toy.Put(look.Friend).At(0, look.Back.Up, look.Back.Ahead).Sized(look.Back.Size).Turned(180, -32).Feels(Mood.Smile)
            .With<Passenger>();
        return (toy, size, high.Y * size);
    }

    /// <summary>Wheels roll away. A police car stays on its roof, and a policeman finds himself on the street; the player's car lands as it was.</summary>
    private static void AddPieces(Place part, Look look, float height)
    {
        var body = part.Group("Body");
        Loosen(body, 6);
        // Turns about half the car's height: Turning lies at -height / 2 and the wreck goes back
        // by as much, so before it tumbles it stands on the ground as the car did.
        var turning = body.Group("Turning").At(0, 0, -height / 2)
            .With<Tumble>(tumble => (tumble.Height, tumble.Turns) = (5, new(0, look.IsPolice ? 180 : 360, 24)));
        AddBody(turning.Group("Wreck").At(0, 0, height / 2), look);

        var wheels = new[] { (-1.1f, 1.4f), (1.1f, 1.4f), (-1.1f, -1.4f), (1.1f, -1.4f) };
        foreach (var (i, (x, y)) in wheels.Index())
        {
            var wheel = part.Group("Wheel").At(x, y, 0);
            // Far less drag than the body's 6, so wheels roll on when the wreck has stopped.
            Loosen(wheel, 1.3f);
            wheel.Group("Turning").At(0, 0, -0.6f)
                .With<Tumble>(tumble =>
                {
                    // No two wheels fly alike: heights run 3, 4, 5, 6 and times 0.6 to 0.9.
                    tumble.Height = 3 + i;
                    tumble.Seconds = 0.6f + i * 0.1f;
                    tumble.Turns = new(450, 90, 0);
                })
                .Put("toys/steel wheel").Sized(1.3f);
        }

        if (look.IsPolice)
        {
            var officer = part.Group("Officer").At(1.6f, -1, 0);
            Loosen(officer, 5);
            officer.Group("Turning").With<Tumble>(tumble =>
            {
                tumble.Height = 6.5f;
                tumble.Seconds = 0.9f;
                tumble.Turns = new(0, 0, 720);
                tumble.standsUp = true;
            }).Group("Upright").Turned(0, -90).Put("toys/police officer").Turned(180, -34).Sized(1.5f).Plays("dizzy").Feels(Mood.Surprised);
        }

        part.Flat("skin/effect/soft-dot", TrackOrder + 1).At(0, 0, -0.04f).Sized(7).With<SpriteRenderer>(soot => soot.Color = Color.Rgb(0x3B2A63, 0.6f));
        part.Group("Smoke").At(0, 0, -height).With<Emitter>(smoke =>
        {
            smoke.Loops = true;
            smoke.Rate = 7;
            smoke.Lifetime = (1, 1.5f);
            smoke.Speed = 0.6f;
            smoke.Size = (1.2f, 2);
            smoke.Source = EmitterSource.Circle;
            smoke.Radius = 0.7f;
            smoke.Turn = (0, 360);
            smoke.Pull = new(1.2f, 4, -3);
            smoke.Order = LightOrder;
            smoke.SizeOverLife = Curve.Flat((0, 0.4f), (1, 1));
            smoke.ColorOverLife = new((0, Color.Rgb(0x6F639B, 0.75f)), (1, Color.Rgb(0xC9C0E6, 0)));
        });
    }

    private static void Loosen(Place piece, float drag) =>
        piece.With<Body2D>(body =>
        {
            // Gravity would pull along y, which here is a direction on the ground, not down.
            body.GravityShare = 0;
            body.Drag = drag;
            body.SpinDrag = 4;
            body.FastestSpin = 200;
        });

    private static void AddDust(Emitter dust)
    {
        dust.Loops = true;
        // Counted by distance, one puff for every two units, so a car that stands still raises no
        // dust.
        dust.RatePerUnit = 0.5f;
        dust.Lifetime = (0.45f, 0.8f);
        dust.Speed = 0.6f;
        dust.Size = (0.9f, 1.7f);
        dust.Source = EmitterSource.Circle;
        dust.Radius = 0.9f;
        dust.Turn = (0, 360);
        dust.Order = TrackOrder + 2;
        dust.SizeOverLife = Curve.Flat((0, 0.4f), (1, 1));
        dust.ColorOverLife = new((0, Color.White.Fade(0.7f)), (1, Color.White.Fade(0)));
    }

    private static void AddTrack(Place marker, bool isShort) => marker.With<TrailRenderer>(track =>
    {
        track.Seconds = isShort ? 1.1f : 2.4f;
        track.Step = 0.35f;
        track.Order = TrackOrder;
        track.IsFlat = true;
        track.Look = new() { StartWidth = 0.42f, EndWidth = 0.42f, StartColor = Color.Rgb(0x3B2A63, 0.42f), EndColor = Color.Rgb(0x3B2A63, 0) };
    });

    /// <summary>Blue and red in turn, over the roof and on the street.</summary>
    private static void AddFlashers(Place roof)
    {
        // Each lamp flashes once in 0.5; the second starts 0.25 later, so they take turns, red on
        // the left first.
        foreach (var (x, color, delay) in new[] { (-0.6f, 0xFF4A3C, 0f), (0.6f, 0x3FA6FF, 0.25f) })
        {
            roof.Group("Light").At(x, 0, -0.2f).With<Emitter>(light =>
            {
                light.Loops = true;
                light.Duration = 0.5f;
                light.Delay = delay;
                light.Lifetime = 0.3f;
                light.Speed = 0;
                light.Size = 2.6f;
                light.IsLocal = true;
                light.Order = LightOrder;
                light.Color = Color.Rgb(color, 0.8f);
                light.ColorOverLife = new((0, Color.White), (1, Color.White.Fade(0)));
                light.Bursts.Add(new(0, 1));
            });
        }
    }

    private static void AddTurret(Place car, Place toy, float size)
    {
        var gun = car.Group("center").At(0, -0.2f, 0);
        var barrel = gun.Group("Barrel");
        var turret = toy.Object.Transform.Find("turret")!;
        // Stands in for the turn and scale the turret loses on leaving the toy; without it the
        // turret would lie on its side at the wrong size.
        var upright = barrel.Group("Upright").Turned(0, -90).Sized(size);
        turret.SetParent(upright.Object.Transform, keepPose: false);
        // Puts the turret on the gun's axis, so that it turns in place; only its height is kept.
        turret.LocalPosition = turret.LocalPosition with { X = 0, Z = 0 };
        var muzzle = barrel.Group("Muzzle").At(0, 2.4f, 0);

        var shell = car.Group("Shell");
        var hit = shell.Burst("burst").Sized(0.8f);
        foreach (var emitter in hit.Object.GetAllBelow<Emitter>(true)) emitter.Order += BangOrder;
        // Drawn 2 above the ground, while collider and body stay in the plane of the cars.
        shell.Flat("skin/effect/soft-dot", LightOrder + 1).At(0, 0, -2).Sized(2.6f).With<SpriteRenderer>(ball => ball.Color = Color.Rgb(0x2E2145));
        shell.Group("Trail").At(0, 0, -2).With<TrailRenderer>(trail =>
        {
            trail.Seconds = 0.12f;
            trail.Step = 0.1f;
            trail.Order = LightOrder;
            trail.IsFlat = true;
            trail.Look = new() { StartWidth = 0.7f, EndWidth = 0, StartColor = Color.Rgb(0xFFE97A), EndColor = Color.Rgb(0xFF7A2E, 0) };
        });
        shell.With<CircleCollider2D>(ball => (ball.Radius, ball.IsTrigger) = (0.4f, true));
        shell.With<Body2D>(body => (body.Kind, body.GravityShare) = (BodyKind.Kinematic, 0)).With<Bullet>();

        var aim = car.Group("Aim").Flat("skin/hint/touch", LightOrder + 2).At(0, 0, -3.4f).Named("Aim");
        car.With<Tank>(tank =>
        {
            tank.centerGun = gun.Object.Transform;
            tank.bulletOutPos = muzzle.Object.Transform;
            tank.aim = aim.Object.Get<SpriteRenderer>()!;
            tank.bullet = shell.Object.Get<Bullet>()!;
            tank.white = Color.White;
            tank.red = Color.Rgb(0xFF5B45);
        });
    }
}
