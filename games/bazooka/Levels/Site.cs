/*
 * Builds the scene of a level piece by piece: a caller chains calls such as Rock, Barrel and
 * Bandit, which hang objects under one root and return the same Site. The object names are a
 * contract with the rules: Bullet switches on them and Item compares them, so a renamed group
 * behaves differently when hit. The first Rock fixes Start, and Bandit turns its figure by Start,
 * so a rock has to come before the bandits. Burst and what Fallen returns are hidden templates,
 * which the rules copy and switch on when somebody is hit.
 */
using RocketRound;
using RocketRound.Common;
using RocketRound.Entities;

namespace Content.BazookaGame;

/// <summary>Puts things where their feet are. Their names tell rockets what they are.</summary>
internal sealed class Site
{
    /// <summary>
    /// Goes to the standing figure and to its Fallen template alike, so a bandit keeps his size
    /// when he is hit.
    /// </summary>
    private const float BanditSize = 1.4f;

    private readonly Place root;
    private bool hasStart;

    public Site(Place root)
    {
        this.root = root;
        Items = root.Group("Items");
        Enemies = root.Group("Enemies");
        // The box hangs 2.5 below this group and is 2 high, so its upper edge lies at -9 - 2.5 + 1
        // = -10.5.
        Ground = root.Group("Ground").At(0, -9, 0);
        Burst = MakeBurst();
        // Whoever falls between the rocks comes down there.
        Ground.Box2D(new(60, 2), new(0, -2.5f, 0));
    }

    /// <summary>All that waits for the first hit.</summary>
    public Place Items { get; }

    public Place Enemies { get; }

    public Place Ground { get; }

    /// <summary>Paper and stars, where somebody was hit.</summary>
    public SceneObject Burst { get; }

    /// <summary>Where the shooter stands: on the first rock.</summary>
    public Vector2 Start { get; private set; }

    /// <param name="size">"small" is 3 wide, "" 5, "wide" 9.</param>
    public Site Rock(string size, float x, float top)
    {
        if (!hasStart)
        {
            hasStart = true;
            Start = new(x, top);
        }

        var width = size switch { "small" => 3, "wide" => 9, _ => 5 };
        // The box is 10 high and centred 5 under top, so top is the surface one stands on: -4
        // gives a rock from -14 to -4. An empty size makes "toys/ mesa", and Replace takes the
        // blank out.
        root.Group("Rock").At(x, top - 5, 0).Box2D(new(width, 10)).Put($"toys/{size} mesa".Replace("/ ", "/")).At(0, -5, 0)
            .Turned(180);
        return this;
    }

    /// <summary>She on one side, they on the other.</summary>
    public Site Gorge() => Rock("small", -3.1f, -4).Rock("", 2.7f, -4);

    /// <summary>Its middle is there.</summary>
    public Site Timber(float length, float x, float y, float turn = 0)
    {
        Thing("mutou", x, y, new(length, 0.5f), 1.5f, length > 2 ? "long timber" : "short timber", turn);
        return this;
    }

    /// <summary>A plank on two ropes.</summary>
    public Site Swing(float x, float y)
    {
        var plank = Thing("mutou", x, y, new(4, 0.5f), 1.5f, "long timber");
        foreach (var side in new[] { -1.7f, 1.7f }) plank.Sculpt("Cord", cord => cord.Can(0.06f, 9).At(side, 4.7f).Cloth(0xE8C48A), 1);
        return this;
    }

    public Site Stone(float x, float y)
    {
        // Thing wants the middle of the box, so half of the height, 0.9, is added to the y on
        // which the stone rests.
        Thing("shitou2", x, y + 0.9f, new(1.85f, 1.8f), 9, "sandstone");
        return this;
    }

    /// <summary>A rock that no rocket moves.</summary>
    public Site Crag(float x, float y)
    {
        // The name "Rock" falls to the default case in Bullet, which explodes without ClearFreeze.
        root.Group("Rock").At(x, y + 0.9f, 0).Box2D(new(1.9f, 1.8f)).Put("toys/sandstone").At(0, -0.9f, 0).Turned(180);
        return this;
    }

    /// <summary>On a rope that no rocket cuts: only the bell lets it go.</summary>
    public Site Weight(float x, float y)
    {
        // Bullet has no case for "tieqiu", so a hit explodes without ClearFreeze, which the bell's
        // "clear" does call.
        Thing("tieqiu", x, y + 0.5f, new(1.05f, 1), 8, "weight").Sculpt("Cord", cord => cord.Can(0.06f, 9).At(y: 5.3f).Cloth(0xE8C48A), 1);
        return this;
    }

    public Site Barrel(float x, float y)
    {
        var barrel = Thing("zhayaotong", x, y + 0.6f, new(0.95f, 1.2f), 1.5f, "tnt barrel", scale: 1.15f);
        // Item takes the effect of powder from explosion[1], hence the null before it. Bandits
        // within 1.9 die, instead of the default 0.5.
        barrel.With<Item>(item => (item.radius, item.explosion) = (1.9f, [null, BazookaLevels.Explosion(root, "explosion", 3, 9)]));
        return this;
    }

    public Site Jelly(float x, float y)
    {
        // Runs after Thing and so replaces the surface set there. Bullet does not explode on
        // "guodong", so the rocket stays in play.
        Thing("guodong", x, y + 0.7f, new(1.4f, 1.4f), 4, "jelly cube", scale: 1.4f).With<BoxCollider2D>(box => box.Surface = new(0.2f, 0.95f));
        return this;
    }

    /// <summary>A weight on a rope. Whoever flies through the ring cuts it.</summary>
    public Site Hanging(float x, float y)
    {
        // The zone reaches from 1.1 to 6.1 above y and the weight ends at 0.8, so a rocket can
        // meet the weight without cutting the rope.
        var zone = root.Group("pill").At(x, y, 0).Zone2D(new(0.8f, 5), new(0, 3.6f, 0));
        // Weight has to be the first child and Rope the second, because Bullet.CutDown takes them
        // as zone[0] and zone[1]. Kinematic keeps the weight up until then.
        var weight = zone.Group("Weight").Box2D(new(2.2f, 1.6f))
            .With<Body2D>(body => (body.Kind, body.Mass) = (BodyKind.Kinematic, 12));
        weight.Put("toys/sandstone").At(0, -0.9f, 0).Turned(180).Sized(1.1f);
        var fibres = root.Group("Fibres").Hidden();
        foreach (var height in new[] { 1.2f, 2.6f, 4 }) fibres.Put("effects/chips").At(0, height, -0.5f);
        foreach (var emitter in fibres.Object.GetAllBelow<Emitter>(true)) emitter.Color = Color.Rgb(0xE8C48A);
        // CutDown switches Rope off, and LifeToEnd answers by leaving a copy of the fibres there.
        zone.Group("Rope").With<LifeToEnd>(cut => cut.explosionPrefab = fibres.Object)
            .Sculpt("Cord", cord => cord.Can(0.09f, 7).At(y: 4.3f).Cloth(0xE8C48A), 1);
        return this;
    }

    public Site Bell(float x, float y)
    {
        Thing("clear", x, y, new(1.2f, 1.2f), 3, "bell", scale: 1.5f);
        return this;
    }

    public Site Bandit(float x, float y)
    {
        var bandit = Enemies.Group("Enemy").At(x, y, 0);
        bandit.Object.Layer = Layer.Enemy;
        bandit.Box2D(new(1, 2.4f), new(0, 1.2f, 0)).With<Body2D>(body => body.Mass = 2);
        var figure = Dress(bandit.Put("close/bandit").At(0, 0, -0.2f).Turned(x > Start.X ? 200 : 160).Sized(BanditSize)).Knows("idle", "cower", "laugh")
            .Feels(Mood.Grim);
        // The name contains "Enemy", so Bullet makes the bandit duck, but it is not equal to
        // "Enemy", so the blast searches pass over this child, which has no Enemy component.
        var near = bandit.Group("EnemyZone").Zone2D(new(3, 4), new(0, 1.4f, 0));
        near.Object.Layer = Layer.Enemy;
        bandit.With<Enemy>(made =>
        {
            made.ani = figure.Object.Get<ClipPlayer>()!;
            made.maxSpeed = 6;
            made.ragdallPrefab = Fallen("bandit", BanditSize);
            made.bloodPrefab = Burst;
        });
        return this;
    }

    /// <summary>Somebody as he flies through the air, and his hat.</summary>
    public SceneObject Fallen(string who, float size)
    {
        var fallen = root.Group("Fallen").Hidden();
        // Has to stay the first child, since Fallen.Make hangs the burst on Transform[0].
        var trunk = fallen.Group("Trunk").At(0, 1.2f, 0);
        trunk.Object.Layer = Layer.Fallen;
        trunk.Box2D(new(1, 2)).With<Body2D>(body => body.Mass = 2);
        var figure = Dress(trunk.Put($"close/{who}").At(0, -1.2f, -0.2f).Turned(190).Sized(size))
            .With<ClipPlayer>(player => (player.Clip, player.Speed) = (root.MotionOf("flee"), 1.4f)).Feels(Mood.Surprised);
        var hat = fallen.Group("Hat").At(0, 2.4f, 0);
        hat.Object.Layer = Layer.Hat;
        hat.Box2D(new(1.3f, 0.5f)).With<Body2D>(body => (body.Mass, body.GravityShare) = (0.3f, 0.7f));
        var own = figure.Object.Transform.FindDeep("hat")!;
        // The old pose is dropped, so place, turn and scale are set anew; size is needed again
        // because the hat has left the scaled figure.
        own.SetParent(hat.Object.Transform, keepPose: false);
        own.LocalPosition = new(0, -0.5f, 0);
        own.LocalEuler = new(0, 190, 0);
        own.LocalScale = new(size);
        fallen.With<Fallen>(made => made.Parts = [trunk.Object.Get<Body2D>()!, hat.Object.Get<Body2D>()!]);
        return fallen.Object;
    }

    private SceneObject MakeBurst()
    {
        var burst = root.Group("Burst").Hidden();
        burst.Put("effects/stars").Sized(1.2f);
        burst.Put("effects/confetti").Sized(0.7f);
        return burst.Object;
    }

    /// <summary>What he wears has a part of its own, to be dyed.</summary>
    private static Place Dress(Place figure)
    {
        var body = figure.Object.Transform.FindDeep("body")!;
        var shown = body.Get<MeshRenderer>()!;
        figure.Of(body.Object).Group("role_002").With<MeshRenderer>(cloth =>
        {
            // Mesh and materials are taken over before the old renderer is destroyed; if both
            // stayed, the body would be drawn twice.
            cloth.Mesh = shown.Mesh;
            foreach (var material in shown.Materials) cloth.Materials.Add(material);
        });
        shown.DestroyNow();
        return figure;
    }

    private Place Thing(string name, float x, float y, Vector2 size, float mass, string toy, float turn = 0, float scale = 1)
    {
        // The name comes before Item is added, because Item.OnCreate tests it to give wood its
        // sound source.
        var thing = Items.Group(name).At(x, y, 0).Turned(0, 0, turn);
        thing.With<BoxCollider2D>(box => (box.Size, box.Surface) = (size, new(0.6f, 0))).With<Body2D>(body => body.Mass = mass);
        var looks = thing.Put($"toys/{toy}").At(0, -size.Y / 2, 0).Turned(180).Sized(scale);
        return thing.With<Item>(item => item.Looks = looks.Object);
    }
}
