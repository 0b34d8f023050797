/*
 * Turns the calls of a level's Build into objects with pictures, colliders, bodies and rule
 * components, under the one Place it is given. The public methods add scenery or things with
 * rules; the private ones hold what several of them need: ropes, red signs, runners and the turn
 * towards the character. The only state is heroX, which Hero writes and Facing, Slinger and Cannon
 * read, so Hero must be called before them. References between components are set here, while the
 * components themselves do the moving later.
 */
using DiviveZeri.DoreVuDidJARO;
using Spring = DiviveZeri.DoreVuDidJARO.Spring;

namespace Content.GuardGame;

/// <summary>Puts the things of a level where they belong. The character comes first: others look at him.</summary>
internal sealed class GuardSite(Place level)
{
    private const float PersonSize = 1.16f, Ducked = 0.95f;

    /// <summary>Above the picture.</summary>
    private const float Ceiling = 9;

    /// <summary>Between somebody and the nearest line that can be drawn.</summary>
    private const float Room = 0.1f;

    /// <summary>
    /// Mixing.Least lets the smaller friction of a touching pair count, so runners and the gear
    /// slide even on a rough surface.
    /// </summary>
    private static readonly Surface Smooth = new(0.05f) { FrictionMixing = Mixing.Least };

    /// <summary>
    /// Zero until Hero has run: a thing placed before him would turn to the middle of the stage
    /// instead of to him.
    /// </summary>
    private float heroX;

    /// <summary>Curtains on both sides. Whatever hangs on a rope comes from behind the upper one.</summary>
    public void Curtains()
    {
        // One picture serves both sides: the x scale is 1 on the left and -1 on the right, which
        // mirrors it.
        foreach (var side in new[] { -1, 1 }) level.Flat("skin/stage/curtain", -60).At(side * 3.72f, 0.9f, 0).Object.Transform.LocalScale = new(-side, 1, 1);
        level.Flat("skin/stage/valance", 21).At(0, 6.72f, 0);
        // Five heads from -3.7 to 3.7, 1.85 apart. Every second one sits 0.12 lower, and the sizes
        // go 0.94, 1, 1.06 and round again, so the two bears differ.
        foreach (var (i, viewer) in new[] { "mouse", "hat", "bear", "rabbit", "bear" }.Index())
            level.Flat($"skin/stage/{viewer}", 22).At(i * 1.85f - 3.7f, -7.05f - i % 2 * 0.12f, 0).Sized(0.94f + i % 3 * 0.06f).With<Viewer>();
    }

    /// <summary>Painted cardboard on the hills: "house", "tent" or "castle".</summary>
    public void Scenery(string name, float x, float y, float size = 1) => level.Flat($"skin/stage/{name}", -70).At(x, y, 0).Sized(size);

    /// <summary>Two who play in the pit before the stage, and look up.</summary>
    public void Orchestra(float x, float floor)
    {
        foreach (var (player, tool, way, turn) in new[] { ("bear", "drum", -0.72f, 165f), ("penguin", "guitar", 0.72f, 195) })
        {
            level.Onlooker($"toys/{player}", x + way, floor, 0.9f, turn).With<Viewer>();
            level.Onlooker($"toys/{tool}", x + way * 1.1f, floor, 0.62f, turn).Object.Transform.LocalPosition -= new Vector3(0, 0, 1);
        }
    }

    /// <summary>A block of the stage down to its edge. Higher ones stand behind.</summary>
    public void Land(float x, float top, float width)
    {
        // Every block ends at -8.5 whatever its top: one at -5.2 is 3.3 high, one at -1.7 is 6.8.
        var height = top + 8.5f;
        // Two steps of order for each whole unit of height leave the number between for the lamps.
        // Top -5.2 gives -10 - 2 * 2 = -14, and top -1.7 gives -22, further back.
        var order = -10 - 2 * (int)(top + 8);
        var land = level.Flat("skin/stage/block", order, width, height).At(x, top - height / 2 + 0.06f, 0).Named("Land");
        // The picture is raised by 0.06 and the box lowered by as much, so what stands here rests
        // exactly at top.
        land.Box2D(new(width - 0.1f, height), new(0, -0.06f, 0)).Object.Layer = LayerUtily.WallLayer;
        if (width < 9) return;
        for (var i = -2; i <= 2; i++) level.Flat("skin/stage/lamp", order + 1).At(i * 1.75f, top - 0.62f, 0);
    }

    /// <summary>The one who must be protected.</summary>
    public void Hero(string toy, float x, float top)
    {
        heroX = x;
        var size = new Vector2(1.36f, 2.38f);
        var hero = level.Group("Hero").At(x, top + size.Y / 2, 0);
        var figure = hero.Put($"close/{toy}").At(0, -size.Y / 2, 0).Turned(176, 8).Sized(PersonSize).Knows("scared", "cheer", "sad", "fall");
        // Nothing hits him above his head, which he ducks.
        var height = MathF.Min(size.Y, Ducked * PersonSize * figure.Extent().High.Y);
        // Moving the box by half of what was cut off keeps its foot on the floor. With a height of
        // 2 it moves by -0.19, and -0.19 - 1 = -1.19 is where the feet are. He can be pushed about
        // but not tipped over.
        hero.Box2D(size with { Y = height }, new(0, (height - size.Y) / 2, 0)).With<Body2D>(body => (body.Frozen, body.Mass) = (Axes.TurnZ, 5));
        // A line that touches him hurts him, so it keeps a little away while it is drawn, and goes round him.
        hero.Group("Room").Zone2D(new(size.X + 2 * Room, height + Room), new(0, (height - size.Y + Room) / 2, 0)).Object.Layer = LayerUtily.PlayerLayer;
        var light = hero.Flat("skin/stage/spotlight", -4).At(0, 2.9f, 0).Sized(1.55f).Hidden();
        // Belongs to the level and not to him, so it stays where he first stood when he is moved.
        var exit = level.Flat("skin/stage/trapdoor", -9).At(x, top, 0).Hidden();
        hero.With<Player>(player =>
        {
            player.ani = figure.Object.Get<ClipPlayer>();
            player.spotlight = light.Object;
            player.trapdoor = exit.Object;
        });
    }

    public void Stone(float x, float y, float radius = 0.68f) 
    {
        // The weight is three times the radius: 0.68 gives 2.04, against 1 for an urchin or a
        // bomb.
        var bag = Hang<DropItem>("shitou", x, y, radius, 3 * radius);
        Alarm(bag, bag.Flat("skin/stage/sandbag", 4).Sized(radius / 0.66f), radius, -radius);
    }

    public void Urchin(float x, float y, float radius = 0.6f) => Hang<DropItem>("ciqiu", "urchin", x, y, radius, 1);

    /// <summary>
    /// Hands back its Place so that Cannon can turn it into its shot; otherwise boomType stays
    /// Drop.
    /// </summary>
    public Place Bomb(float x, float y) => Hang<Boom>("Bomb", "bomb", x, y, 0.58f, 1);

    /// <summary>A red sign beside what will attack, which trembles.</summary>
    private static void Alarm(Place thing, Place picture, float x, float y) =>
        thing.Flat("skin/stage/alert", 9).At(x, y, -4).With<Alert>(alert => alert.trembling = picture.Object.Transform);

    public void Dog(float x, float top) => Animal<Dog>("bulldog", x, top, new(2, 1.3f), 1.16f, "breathe", "gallop", "frolic");

    public void Pirate(float x, float top) => Animal<NpcKnife>("corsair", x, top, new(1.3f, 2.3f), PersonSize, "idle", "run", "swing");

    /// <summary>Shoots as high as it stands.</summary>
    public void Slinger(float x, float top)
    {
        var man = level.Group("Slinger").At(x, top + 1.16f, 0).Box2D(new(1.3f, 2.32f))
            .With<Body2D>(body => (body.Frozen, body.Mass) = (Axes.TurnZ, 5));
        var figure = Facing(man.Put("toys/pip acorn"), x).At(0, -1.16f, 0).Sized(PersonSize).Knows("idle", "shoot");
        Alarm(man, figure, 0, 1.65f);
        // A hidden pattern: NpcGun copies it for the shot and switches on the copy.
        var bullet = level.Group("Bullet").Hidden();
        bullet.Disc("paint ball", 0.28f, 4);
        bullet.With<CircleCollider2D>(disc => disc.Radius = 0.28f).With<Body2D>(body => body.Mass = 0.3f).With<Bullet>();
        var muzzle = man.Group("Muzzle").At(MathF.Sign(heroX - x) * 0.9f, 0.15f, 0);
        man.With<NpcGun>(gun =>
        {
            gun.ani = figure.Object.Get<ClipPlayer>();
            gun.gunTran = muzzle.Object.Transform;
            gun.bulletPre = bullet.Object.Get<Bullet>();
        });
    }

    /// <param name="aim">Where its bomb flies in an arc; straight at the character without one.</param>
    public void Cannon(float x, float top, (float X, float Y)? aim = null)
    {
        var cannon = level.Group("Cannon").At(x, top, 0).Box2D(new(2.1f, 1.85f), new(0, 0.92f, 0));
        Alarm(cannon, Facing(cannon.Put("toys/circus cannon"), x).Sized(1.14f), 0, 2.5f);
        // At the barrel's height, on the character's side: a cannon at -3 on -4.4 with him to its
        // right gets its bomb at (-1.93, -2.48). Cannon makes the two colliders ignore each other
        // when it starts.
        var bomb = Bomb(x + MathF.Sign(heroX - x) * 1.07f, top + 1.92f).With<Boom>(made => made.boomType = BoomType.Fire);
        // This bomb comes out of the cannon, so the rope and the sign that Hang gave it are
        // switched off. They are found by name, so the names here must match those they are made
        // with.
        foreach (var part in new[] { "Rope", "alert" }) bomb.Object.Transform.Find(part)!.Object.SetActive(false);
        cannon.With<Cannon>(made => made.boom = bomb.Object.Get<Boom>());
        // Without an aim the target stays null, and Boom heads for the character's x at the bomb's
        // own height, still in an arc.
        if (aim is { } place) cannon.With<Cannon>(made => made.target = level.Group("Target").At(place.X, place.Y, 0).Object.Transform);
    }

    public void Cloud(float x, float y)
    {
        var drop = level.Group("Drop").Hidden();
        drop.Flat("skin/effect/drop", 3).Sized(0.5f);
        drop.With<CircleCollider2D>(disc => disc.Radius = 0.13f).With<Body2D>(body => body.Mass = 0.05f).With<Rain>();
        var cloud = level.Group("Cloud").At(x, y, 0).With<Clound>(made => made.rainTemple = drop.Object.Get<Rain>());
        Alarm(cloud, cloud.Flat("skin/storm/cloud", 5).Sized(1.25f), 0.9f, -0.7f);
    }

    public void Spring(float x, float top, float force)
    {
        var spring = level.Group("Spring").At(x, top, 0);
        spring.Box2D(new(1.75f, 1.6f), new(0, 0.8f, 0)).With<Spring>(made => made.springForce = force);
        spring.Put("toys/spring").Turned(180).Sized(1.6f);
    }

    public void Gear(float x, float y)
    {
        const float Radius = 1.25f;
        var gear = level.Group("Gear").At(x, y, 0).With<CircleCollider2D>(disc => (disc.Radius, disc.Surface) = (Radius, Smooth));
        // The body may not turn; Gear turns only the wheel's picture and gives the body its speed
        // to the left.
        gear.With<Body2D>(body => (body.Mass, body.Frozen) = (6, Axes.TurnZ));
        var wheel = gear.Put("toys/huge gear").Sized(Radius / 1.3f);
        Alarm(gear, wheel, Radius * 0.8f, -Radius * 0.8f);
        gear.With<Gear>(made => (made.wheel, made.rope) = (wheel.Object.Transform, Rope(gear, y)));
    }

    /// <summary>Small crates, one on the other; a grid keeps them in line.</summary>
    public void Crates(float x, float top, int count)
    {
        const float Size = 0.8f;
        for (var i = 0; i < count; i++)
        {
            // The middles are at top + 0.4, + 1.2 and so on. For GridPoint to leave them there, x
            // and these heights must be multiples of 0.8: from -5.2 the lowest is at -4.8, six
            // steps below zero.
            var crate = level.Group("Crate").At(x, top + (i + 0.5f) * Size, 0).Box2D(new(Size))
                .With<Body2D>(body => body.Mass = 0.4f);
            crate.Put("toys/crate").At(0, -Size / 2, 0).Turned(180).Sized(Size);
            crate.With<JointBase>().With<GridPoint>(grid => grid.gridWidth = Size);
        }
    }

    /// <summary>A plank on a post, free to tip.</summary>
    public void Seesaw(float x, float top, float length, float lean)
    {
        var size = new Vector2(length, 0.3f);
        var plank = level.Group("Seesaw").At(x, top + 1, 0).Turned(0, 0, lean).With<BoxCollider2D>(box => (box.Size, box.Surface) = (size, new(0.9f)));
        plank.With<Body2D>(body => body.Mass = 1.5f).With<HingeJoint>(hinge => hinge.Limits = new(-30, 30)).With<JointBase>();
        plank.Flat("skin/bar/energy", 2, size.X, size.Y);
        level.Put("toys/crate").At(x, top, 0.4f).Turned(180).Sized(0.82f);
    }

    /// <summary>Hangs fast, and pricks whoever comes up there.</summary>
    public void Thorns(float x, float y, float radius = 0.6f)
    {
        // Unlike what Hang makes, it gets no Body2D, and its DropItem is given no rope.
        var thorns = level.Group("ciqiu").At(x, y, 0).With<CircleCollider2D>(disc => disc.Radius = radius);
        thorns.Disc("urchin", radius, 4);
        Rope(thorns, y);
        thorns.With<DropItem>();
    }

    /// <summary>Something round on a rope.</summary>
    private Place Hang<T>(string name, string toy, float x, float y, float radius, float mass) where T : MapObject
    {
        var thing = Hang<T>(name, x, y, radius, mass);
        Alarm(thing, thing.Disc(toy, radius, 4), radius, -radius);
        return thing;
    }

    private Place Hang<T>(string name, float x, float y, float radius, float mass) where T : MapObject
    {
        var thing = level.Group(name).At(x, y, 0).With<CircleCollider2D>(disc => disc.Radius = radius)
            .With<Body2D>(body => (body.Mass, body.SpinDrag) = (mass, 0.4f));
        return thing.With<T>(made => made.rope = Rope(thing, y));
    }

    private static SceneObject Rope(Place thing, float y) => thing.Group("Rope").With<LineRenderer>(line =>
    {
        // The points count from the thing itself, so Ceiling - y is the length: 5.6 for something
        // at 3.4.
        line.Points.AddRange([default, new(0, Ceiling - y, 0)]);
        line.IsInWorld = false;
        line.Order = -5;
        line.Look.Color = Color.Rgb(0x8A5A44);
        line.Look.Width = 0.09f;
    }).Object;

    /// <summary>
    /// T plays its motions by name, so the list must hold its Running, its Resting and what
    /// OnCaught plays: for Dog gallop, breathe and frolic.
    /// </summary>
    private void Animal<T>(string toy, float x, float top, Vector2 size, float scale, params string[] motions) where T : Runner
    {
        var runner = level.Group(toy).At(x, top + size.Y / 2, 0);
        // Round below, so that it does not trip.
        runner.With<CapsuleCollider2D>(capsule => (capsule.Size, capsule.Surface) = (size, Smooth))
            .With<Body2D>(body => (body.Frozen, body.Mass) = (Axes.TurnZ, 3));
        var figure = Facing(runner.Put($"toys/{toy}"), x).At(0, -size.Y / 2, 0).Sized(scale).Knows(motions);
        Alarm(runner, figure, 0, size.Y / 2 + 0.55f);
        runner.With<T>(made => made.ani = figure.Object.Get<ClipPlayer>());
    }

    /// <summary>Towards the character, and a little to the viewer.</summary>
    private Place Facing(Place toy, float x) => toy.Turned(x < heroX ? 112 : 248);
}
