using RescueLine;

namespace Content.RescueGame;

/// <summary>Puts the things of a level where they belong, and lets those that can move wait until the line is finished.</summary>
internal sealed class RescueSite
{
    /// <summary>She, what threatens her, and how near to her one cannot draw.</summary>
    public const int Hers = 13, Theirs = 14, Near = 16;

    /// <summary>Layers of things along which the pencil slides.</summary>
    public const int Solid = 1 | 1 << Theirs | 1 << Near;

    private readonly Place level;
    private readonly string mood;

    public RescueSite(Place level, string mood, string song = "drawing")
    {
        this.level = level;
        this.mood = mood;
        // Things stay bright in dark places.
        level.Light(mood is "cave" or "night garden" ? "day" : mood);
        level.Backdrop(mood);
        level.With<LevelBehaviour>(root => root.air = level.Art<SceneObject>($"grounds/{mood}").Get<SceneLight>()!.Surroundings.SkyLow);
        level.Song(song);
        Events = level.Group("Events").Part<EventCenter>();
        // Whoever is carried out of the picture is not saved.
        foreach (var side in new[] { -1, 1 })
            Dangerous(level.Group("Away").At(side * 6, 0, 0), EColliderType.Zone).Zone2D(new(2, 30));
    }

    public EventCenter Events { get; }

    public Place Land(float x, float top, float width) => level.Land(mood, x, top, width, -10 - 2 * (int)(top + 8));

    /// <summary>A slope from one point down to another.</summary>
    public Place Slope(float x, float y, float toX, float toY)
    {
        var way = new Vector2(toX - x, toY - y);
        var middle = new Vector2(toX + x, toY + y) / 2;
        var slope = level.Flat($"skin/land/{mood}", -9, way.Length() + 0.4f, 1.3f).At(middle.X, middle.Y - 0.6f, 0)
            .Turned(0, 0, MathF.Atan2(way.Y, way.X) * 180 / MathF.PI);
        return slope.Box2D(new(way.Length() + 0.3f, 1.2f), new(0, -0.05f, 0));
    }

    /// <summary>The one to be saved. She stands, and can be pushed.</summary>
    public Place Tourist(float x, float top, float size = 1.4f, float mass = 1.5f)
    {
        var height = 2 * size;
        var width = 1.1f * size;
        var her = level.Group("Tourist").At(x, top + height / 2 + 0.02f, 0)
            .With<CapsuleCollider2D>(shape => (shape.Size, shape.Surface) = (new(width, height), new(0.6f)));
        her.With<Body2D>(body =>
        {
            body.Mass = mass;
            body.Frozen = Axes.TurnZ;
            body.Drag = 0.2f;
        }).With<ColliderTypeConfig>(config => config.type = EColliderType.Player);
        her.Object.Layer = Hers;
        // A graze is no harm.
        her.Group("Judgment").With<CapsuleCollider2D>(zone => (zone.Size, zone.IsTrigger) = (new Vector2(width, height) * 0.9f, true)).With<JudgmentTrigger>();
        // The line shall not lie on her when it begins to fall.
        level.Group("Near").At(x, top + height / 2, 0)
            .With<CapsuleCollider2D>(zone => (zone.Size, zone.IsTrigger) = (new(width + 0.5f, height + 0.3f), true)).Object.Layer = Near;

        var models = new[] { "close/tourist", "close/tourist", "close/burnt tourist" }.Select(toy => her.Put(toy).At(0, -height / 2, 0).Turned(180, 4)
            .Sized(size)).ToArray();
        models[0].Knows("idle", "scared");
        models[1].Named("Saved").Plays("cheer").Feels(Mood.Grin).Hidden();
        models[2].Named("Lost").Plays("sad").Hidden();
        var flash = her.Burst("shine").At(0, -height * 0.2f, -3);
        her.With<Tourist>(tourist => (tourist.figure, tourist.flash) = (models[0].Part<ClipPlayer>(), flash.Object.GetBelow<Emitter>(true)!));
        her.With<PlayerBehaviour>(player =>
        {
            player.mIdleGo = models[0].Object;
            player.mVictoryGo = models[1].Object;
            player.mDeadGo = models[2].Object;
        });
        return Waits(her);
    }

    /// <summary>It stands still until the line is finished, and is back in its place for the next try.</summary>
    public Place Waits(Place thing)
    {
        var reset = thing.Part<RigidbodyReset>();
        Events.mInitOrResetEvent.Add(reset, nameof(reset.ResetRigidbody)).Add(reset, nameof(reset.SetKinematic));
        Events.mDrawEndEvent.Add(reset, nameof(reset.SetDynamic));
        return thing;
    }

    /// <summary>Who touches it is lost.</summary>
    public static Place Dangerous(Place thing, EColliderType type)
    {
        thing.Object.Layer = Theirs;
        return thing.With<FailTrigger>().With<Damage>().With<ColliderTypeConfig>(config => config.type = type);
    }

    public void Bee(Place goal, float x, float y, float delay, float size = 1.3f)
    {
        var bee = Dangerous(level.Group("Bee").At(x, y, -1), EColliderType.Enemy).With<CircleCollider2D>(disc => disc.Radius = 0.34f * size);
        bee.With<Body2D>(body => body.Mass = 0.1f);
        var picture = bee.Put("toys/fine bee").At(0, 0, 0).Turned(x > goal.Object.Transform.LocalPosition.X ? 225 : 135).Sized(size);
        var (low, high) = picture.Extent();
        var hold = bee.Group("Picture");
        picture.Object.Transform.SetParent(hold.Object.Transform, false);
        picture.At(0, -(low.Y + high.Y) / 2 * size, 0);
        Alert(bee, 0.5f * size, 0.55f * size);
        bee.With<Bee>(made =>
        {
            made.goal = goal.Object.Transform;
            made.picture = hold.Object.Transform;
            made.delay = delay;
        });
    }

    /// <summary>No line holds him, but what falls on him does.</summary>
    public void Tiger(Place goal, float x, float top, float size)
    {
        var tiger = Dangerous(level.Group("Tiger").At(x, top, 0), EColliderType.Enemy)
            .Zone2D(new Vector2(1.2f, 1.1f) * size, new(0, 0.55f * size, 0));
        var awake = tiger.Put("close/fine tiger").Turned(130).Sized(size).Plays("idle").Feels(Mood.Grim);
        var flat = tiger.Put("close/fine tiger").Turned(130).Feels(Mood.Sad).Hidden();
        flat.Object.Transform.LocalScale = new Vector3(1.2f, 0.45f, 1.2f) * size;
        var leaper = tiger.Part<Leaper>(made => made.goal = goal.Object.Transform);
        var hit = tiger.Part<FxPlayer>();
        tiger.With<EnemyBehaviour>(enemy =>
        {
            enemy.mIdleGo = awake.Object;
            enemy.mDeadGo = flat.Object;
            enemy.mDeadEvent.Add(leaper, nameof(leaper.Stay)).Add(hit, nameof(hit.PlayFx), GameDefine.FX_KEY_HIT);
        });
        Alert(tiger, 0.9f * size, 1.5f * size);
    }

    /// <summary>A round thing that rolls and crushes.</summary>
    public Place Stone(string toy, float x, float y, float radius, float mass, EColliderType type = EColliderType.Mountain)
    {
        var stone = Dangerous(level.Roller(toy, radius, mass).At(x, y, 0), type);
        Alert(stone, radius, radius);
        return Waits(stone);
    }

    /// <summary>Hangs from above until the line is finished.</summary>
    public void Rope(float x, float y, float length) => level.Group("Rope").At(x, y, 0.5f).With<UntilLine>().With<LineRenderer>(rope =>
    {
        rope.IsInWorld = false;
        rope.Order = -3;
        rope.Look.Color = Color.Rgb(0x8A5A44);
        rope.Look.Width = 0.1f;
        rope.Points = [default, new(0, length, 0)];
    });

    /// <summary>Shoots when the line is finished, or creeps here while one draws.</summary>
    public Place Cannon(float x, float top, float aim, float creep = 0, float force = 9, float size = 1.05f)
    {
        var side = MathF.Sign(aim - x);
        var cannon = level.Group("Cannon").At(x, top, 0);
        cannon.Put("toys/circus cannon").Turned(side > 0 ? 112 : 248).Sized(size);
        var ball = Dangerous(level.Roller("cannonball", 0.42f, 1).At(x + side * 1.3f * size, top + 1.2f * size, 0).Turned(0, 0, side > 0 ? 0 : 180),
            EColliderType.Bullet);
        var bullet = ball.Part<BulletBehaviour>(made => (made.mLowSpeed, made.mAddForce) = (creep, force));
        var reset = ball.Part<RigidbodyReset>();
        Events.mInitOrResetEvent.Add(reset, nameof(reset.ResetRigidbody)).Add(bullet, nameof(bullet.ResetBullet));
        if (creep > 0) Events.mStartEvent.Add(bullet, nameof(bullet.FireByLowSpeed));
        Events.mDrawEndEvent.Add(bullet, nameof(bullet.FireByForce));
        Alert(ball, 0.4f, 0.5f * side);
        return cannon;
    }

    /// <summary>Glowing stones, from side to side.</summary>
    public void Rain(string toy, float reach, float y)
    {
        var stone = Dangerous(level.Roller(toy, 0.42f, 1).Hidden(), EColliderType.Mountain);
        stone.Flat("skin/effect/soft-dot", -1, 1.8f, 1.8f).With<SpriteRenderer>(glow => glow.Color = Color.Rgb(0xFF8A20).Fade(0.5f));
        var x = Curve.Flat((0, -reach), (1.6f, reach), (3.2f, -reach));
        var cloud = level.Group("Rain").At(0, y, 0);
        cloud.With<ClipPlayer>(player => player.Clip = new Clip("rain", 3.2f, isLoop: true).Add("Hole", "Position", x));
        var hole = cloud.Group("Hole").Part<CreateObjByTime>(made => (made.mTemplate, made.mSpaceTime) = (stone.Object, 0.28f));
        Events.mInitOrResetEvent.Add(hole, nameof(hole.RecoverAllObj));
        Events.mDrawEndEvent.Add(hole, nameof(hole.StartCreate));
    }

    /// <summary>Lines lean on it. She herself is blown past it.</summary>
    public void Post(float x, float bottom, float height)
    {
        var post = level.Flat("skin/bar/energy", -3, 0.35f, height).At(x, bottom + height / 2, 0).Named("Post");
        post.Box2D(new(0.35f, height)).Object.Layer = Theirs;
    }

    /// <summary>Makes the wind until a line gets between its blades.</summary>
    public void Propeller(Place wind, float x, float y)
    {
        var propeller = level.Flat("portraits/propeller", -20).At(x, y, 0).Sized(1.8f).With<RotateForever>(turn => turn.mSpeedRatio = 9);
        propeller.With<CircleCollider2D>(blades => (blades.Radius, blades.IsTrigger) = (0.4f, true));
        var fan = propeller.Part<Fan>(made => made.wind = wind.Object);
        propeller.With<EventCenter>(events => events.mTriggerConfigs.Add(new()
        {
            isOnlyBattling = true, colliderType = EColliderType.Line, colliderState = EColliderState.Enter,
            onEvent = new BoundCalls().Add(fan, nameof(fan.Jam)),
        }));
    }

    /// <summary>Something good that must come to her; it begins to roll when the line is finished.</summary>
    public void Treat(string toy, float x, float y, float speed)
    {
        var treat = Waits(level.Roller(toy, 0.5f).At(x, y, 0)).With<WinTrigger>(goal => goal.mIsMustWin = true);
        treat.Object.Layer = Theirs;
        // The end of a line would stick up before it, and stop it.
        level.Group("Near").At(x, y, 0).Zone2D(new(2.2f, 1.3f)).Object.Layer = Near;
        Push(treat, speed);
    }

    /// <summary>It begins to roll when the line is finished.</summary>
    public void Push(Place thing, float speed)
    {
        var push = thing.Part<ChangeVelocity>(made => (made.mForceVal, made.mForceAngle) = (MathF.Abs(speed), speed > 0 ? 0 : 180));
        Events.mDrawEndEvent.Add(push, nameof(push.StartPhysics), false);
    }

    /// <summary>What burns, bites or drowns down there.</summary>
    public void Pool(string toy, float y)
    {
        level.Flat(toy == "lava" ? "skin/land/lava" : "skin/day/water", -5).Sized(toy == "lava" ? 1.5f : 1.2f).At(0, y - 2.2f, 0);
        var pool = Dangerous(level.Group("Pool").At(0, y - 1.5f, 0), toy == "lava" ? EColliderType.Fire : EColliderType.Zone);
        pool.Zone2D(new(12, 2.4f));
        if (toy == "lava") pool.With<FireBehaviour>();
    }

    public void Thorns(float x, float top, float size = 1)
    {
        var thorns = Dangerous(level.Group("Thorns").At(x, top, 0), EColliderType.Zone);
        thorns.Put("toys/cactus").Turned(180).Sized(size);
        thorns.Zone2D(new Vector2(0.8f, 1.5f) * size, new(0, 0.75f * size, 0));
    }

    /// <summary>Where nobody can draw.</summary>
    public void Smoke(float x, float y, float width, float height)
    {
        var smoke = level.Group("Smoke").At(x, y, 0).Zone2D(new(width, height));
        smoke.Object.Layer = GameDefine.LAYER_DISABLEDRAW;
        for (var i = 0; i * 1.1f < width + 0.5f; i++)
            for (var row = 0; row < 2; row++)
                smoke.Flat($"skin/effect/smoke-{(i + row) % 3 + 1}", 6)
                    .At(i * 1.1f - width / 2 - row * 0.5f, -height / 2 + 0.7f + row * 1.3f + i % 2 * 0.25f, 0).Turned(0, 0, i * 70).Sized(1.9f + i % 3 * 0.2f)
                    .With<SpriteRenderer>(cloud => cloud.Color = Color.Rgb(0xB9A8D8).Fade(0.85f));
    }

    /// <summary>Points at what will attack.</summary>
    private static void Alert(Place thing, float x, float y) => thing.Flat("skin/stage/alert", 9).At(x, y, -4).Sized(0.8f)
        .With<UntilLine>(sign => sign.seconds = 0.6f);
}
