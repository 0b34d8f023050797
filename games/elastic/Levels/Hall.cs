/*
 * Builds the scene of one level under a single root. The constructor sets up what a level shares:
 * camera, backdrop, clock, managers, sounds, light and the bounds of the picture. Mat, Mats, Hat,
 * Boy and Dog then add things to hold, the goal and the figures; Dog needs the PlayerCtrl that Boy
 * returns. Boy makes the head first and has Limb hang each hand and foot on it by a rope. Layers
 * and object names set here are what the rules and the page go by, so they are part of the
 * contract.
 */
using Toys;
using VedivavAzo;
using static Toys.Palette;

namespace Content.ElasticGame;

/// <summary>A hall with things to hold on to, flat as a picture. Positions are those of its middles.</summary>
internal sealed partial class Hall
{
    /// <summary>
    /// Boxes of this depth around z = 0 reach from -3 to 3, so limbs moving in the plane z = 0 meet
    /// them.
    /// </summary>
    private const float Depth = 6, Back = 1.2f;

    private static readonly ToyColor Frame = 0x6E7FE0;

    private readonly Place root;

    /// <param name="height">How much higher than usual it is: then the camera climbs, too.</param>
    public Hall(Place root, string mood, float height)
    {
        this.root = root;
        var camera = root.FlatCamera();
        var backdrop = root.Backdrop(mood);
        // The clock exists before GameManager, which writes Bar.Value = 1 - time / Seconds in each
        // running frame. With 100 seconds, the value falls to 0.65 after 35 seconds and to 0.35
        // after 65.
        var clock = root.Group("Time").Part<GoalBar>(bar =>
        {
            bar.Icon = "clock";
            bar.TwoStars = 0.35f;
            bar.ThreeStars = 0.65f;
        });
        root.With<GameManager>(game =>
        {
            // CameraManager does nothing while this is false, so a hall of height 0 keeps its
            // camera still.
            game.CameraMove = height > 0;
            game.Bar = clock;
            game.Seconds = height > 0 ? 150 : 100;
        });
        var sounds = root.Group("Sounds").With<AudioManager>();
        // GameManager and Lock pass "Success", "Fail" and "OpenLock" to PlayEffectAC; change a
        // name here and it must change there, too.
        foreach (var (name, sound) in new[] { ("Success", "crown"), ("Fail", "rope snap"), ("Shoot", "cannon"), ("Boom", "explosion 2"),
            ("OpenLock", "unlock") })
            sounds.Sound(sound).Named(name);
        root.Group("Effects").With<FXManager>().Put("effects/explosion").Named("Boom").Hidden();
        if (height > 0)
        {
            // As a child of the camera the backdrop climbs along; under the root it would stay
            // below.
            backdrop.Object.Transform.SetParent(camera.Object.Transform);
            // The camera's Y is clamped between 0 and this height.
            camera.With<CameraManager>(follow => follow.Highest = height);
        }

        root.Group("Light").Light(mood);
        // The edges stand with their inner faces at x = -4.4 and 4.4 (5.4 less half the width of
        // 2).
        foreach (var side in new[] { -1, 1 })
        {
            Pillar(side);
            Edge(side * 5.4f, 0, 2, 60);
        }

        // The floor's top is at y = -6, and its width of 12 runs in under both side edges, which
        // leaves no gap in the corners.
        Edge(0, -7, 12, 2);
    }

    /// <summary>Green rubber, for hands and feet.</summary>
    public Place Mat(float x, float y, float turn = 0, float length = 2.5f)
    {
        var mat = root.Group("Mat").At(x, y, 0).Turned(0, 0, turn);
        // LimbsTrigger looks for things to hold on this layer and skips triggers, so the box must
        // be solid and on Boundary.
        mat.Box(new(length, 0.66f, Depth), new(0, 0.06f, 0)).Object.Layer = LayerManager.Boundary;
        // Each picture is stretched from its own length: 1.2 takes the short one at 1.2 / 1.6 =
        // 0.75, while 2 takes the long one at 2 / 2.5 = 0.8.
        var isShort = length < 2;
        mat.Put(isShort ? "toys/short grip mat" : "toys/grip mat").At(0, 0, Back)
            .Turned(180).Object.Transform.LocalScale = new(length / (isShort ? 1.6f : 2.5f), 1, 1);
        return mat;
    }

    /// <summary>
    /// Tuples have no defaults as Mat has, so turn and length must be given for each. Returns the
    /// hall for chaining.
    /// </summary>
    public Hall Mats(params (float X, float Y, float Turn, float Length)[] mats)
    {
        foreach (var (x, y, turn, length) in mats) Mat(x, y, turn, length);
        return this;
    }

    public Place Hat(float x, float y, Action<ToyBuilder, Person> shape, int color)
    {
        root.Flat("skin/effect/rays", -20).At(x, y + 0.6f, 3).Sized(2.6f).With<SpriteRenderer>(shown => shown.Color = Engine.Color.Rgb(0xFFF0B0, 0.8f));
        root.Flat("skin/effect/glow", -19).At(x, y + 0.6f, 3).Sized(2.4f).With<SpriteRenderer>(shown => shown.Color = Engine.Color.Rgb(0xFFF3C0, 0.9f));
        // ElasticPage.FindGoal looks this object up by the name "Hat".
        var place = root.Group("Hat").At(x, y, 0);
        var hat = place.Sculpt("Figure", made => shape(made, new() { HatColor = color, Trim = Enemy }), 2).At(0, 0, -0.4f).Turned(180).Sized(1.7f);
        // A trigger, so the head can move into it instead of bumping against it.
        place.With<SphereCollider>(room => (room.Radius, room.IsTrigger) = (0.45f, true))
            .With<FinishPoint>(finish => (finish.Fit, finish.hat) = (new(0, 1.34f, -0.4f), hat.Object.Transform));
        return place;
    }

    /// <summary>The boy, with a hand or foot at each of these places.</summary>
    public PlayerCtrl Boy(float x, float y, (float X, float Y) leftHand, (float X, float Y) rightHand, (float X, float Y) leftFoot,
        (float X, float Y) rightFoot)
    {
        // ElasticPage.FindHero looks this object up by the name "Head".
        var head = root.Group("Head").At(x, y, 0);
        head.Object.Layer = LayerManager.HeadAndBody;
        head.Object.Tag = TagManager.Head;
        // Smooth, so that he slips out from below a bar when his hands pull.
        head.With<SphereCollider>(room =>
        {
            room.Radius = 0.8f;
            room.Offset = new(0, 0.45f, 0);
            room.Surface = new(0) { FrictionMixing = Mixing.Least };
        });
        // Ropes pull only what may go anywhere.
        head.With<Body3D>(body =>
        {
            body.Mass = 1.5f;
            body.Drag = 3.5f;
            body.GravityShare = 0.1f;
            // Were the head to turn, the points where the limbs are tied, fixed in its own space,
            // would go round with it.
            body.Frozen = Axes.Turn;
            body.CanSleep = false;
        });
        var figure = head.Group("Figure");
        figure.Put("toys/stretch boy").At(0, -0.97f, -0.4f).Turned(180).Sized(1.7f);

        // The body is fetched from the head here, so it must have been added before.
        var boy = root.Group("Player").Part<PlayerCtrl>(player => (player.head, player.figure) = (head.Object.Get<Body3D>()!, figure.Object.Transform));
        boy.voice = root.Sound("rope stretch").Object.Get<SoundSource>()!;
        boy.warning = root.Flat("skin/stage/alert", 30).Named("Warning").Hidden().Object;
        // The order is fixed: ElasticPage picks limbs by index, with left hand 0, right hand 1,
        // left foot 2 and right foot 3.
        boy.limbs.Add(Limb("Left hand", head, new(-0.62f, 0.25f), leftHand, isFoot: false, -1));
        boy.limbs.Add(Limb("Right hand", head, new(0.62f, 0.25f), rightHand, isFoot: false, 1));
        boy.limbs.Add(Limb("Left foot", head, new(-0.36f, -0.75f), leftFoot, isFoot: true, -1));
        boy.limbs.Add(Limb("Right foot", head, new(0.36f, -0.75f), rightFoot, isFoot: true, 1));
        return boy;
    }

    /// <summary>He looks on from his box.</summary>
    public Hall Dog(PlayerCtrl boy, float x = 0)
    {
        root.Put("toys/crate").At(x, -7.25f, 2).Sized(1.5f);
        boy.friend = root.Put("toys/dog").At(x, -5.75f, 2).Turned(160, 4).Sized(1.15f).Plays("breathe").Object.Transform;
        return this;
    }

    /// <summary>
    /// Makes the end with its body first, then the rope from head to end, the tube that shows it,
    /// and last the LimbsCtrl that joins them. From is measured from the head, to from the root;
    /// side matters for shoes, and a null color or stripe takes the usual one for a hand or foot.
    /// </summary>
    private LimbsCtrl Limb(string name, Place head, Vector2 from, (float X, float Y) to, bool isFoot, int side, int? color = null, int? stripe = null)
    {
        var end = root.Group(name).At(to.X, to.Y, 0);
        end.Object.Layer = LayerManager.Limb;
        end.With<SphereCollider>(room => room.Radius = 0.28f);
        var body = end.Part<Body3D>(body =>
        {
            body.Mass = 0.5f;
            body.Drag = 1.5f;
            // The same share that OnPointerUp gives back, so a limb hangs alike before and after
            // its first drag.
            body.GravityShare = LimbsCtrl.HangingShare;
            body.Frozen = Axes.Turn;
            body.CanSleep = false;
        });
        var figure = end.Group("Figure");
        if (isFoot) figure.Put("toys/stretch shoe").At(0, -0.36f, -0.5f).Turned(side > 0 ? 0 : 180).Sized(1.2f);
        else figure.Put("toys/stretch glove").At(0, -0.3f, -0.6f).Turned(180).Sized(1.25f);

        // Head and rope are both children of the root, so the head's local position serves for the
        // rope: a head at (0, 1) and from (-0.62, 0.25) start it at (-0.62, 1.25).
        var start = head.Object.Transform.LocalPosition + new Vector3(from, 0);
        var rope = root.Group(name + "Rope");
        rope.Object.Layer = LayerManager.Rope;
        var strand = rope.Part<ParticleRope>(made =>
        {
            made.Way = [start, new(to.X, to.Y, 0)];
            made.Particles = 13;
            made.Length = isFoot ? 1 : 1.1f;
            made.Radius = 0.12f;
            made.Mass = 0.1f;
            made.Drag = 1.5f;
            made.Give = 0.15f;
            made.Calming = 0.12f;
            made.Bend = 0;
            made.Gravity = new(0, -4, 0);
            // The tie to the hand or foot must stay last: LimbsCtrl takes Ties[^1] and stops its
            // pull during a drag. Particle 0 is the trunk's end, where Tear cuts.
            made.Ties = [new() { Particle = 0, To = head.Object.Transform, At = new(from, 0) }, new() { Particle = -1, To = end.Object.Transform }];
        });
        var dark = color ?? (isFoot ? 0x2F6BE0 : 0x7A58D1);
        var light = stripe ?? (isFoot ? 0x8DB7FF : 0xB79BF2);
        var tube = rope.Part<SoftTube>(shown =>
        {
            shown.Steps = 4;
            shown.Sides = 14;
            shown.Finish = (int)Finish.Plastic;
            // Eight rings of colour: 0 to 3 dark, 4 to 7 light.
            shown.Coat = [.. Enumerable.Range(0, 8).Select(ring => Engine.Color.Rgb(ring < 4 ? dark : light))];
        });

        // It sits on the object with the solid collider, since Reel asks the very collider it
        // touches for its LimbsCtrl.
        var limb = end.Part<LimbsCtrl>(made =>
        {
            made.rig = body;
            made.rope = strand;
            made.tube = tube;
            made.figure = figure.Object.Transform;
            made.isFoot = isFoot;
        });
        // An object of its own, as it needs another layer than the limb. CheckBoundary probes 1.15
        // times its radius, 0.575, so a limb can hold on without touching.
        var feeler = end.Group("Feeler");
        feeler.Object.Layer = LayerManager.Feeler;
        feeler.With<SphereCollider>(room => (room.Radius, room.IsTrigger) = (0.5f, true));
        // Limb and feeler refer to each other, so the limb is made first and gets its trigger
        // afterwards.
        limb.trigger = feeler.Part<LimbsTrigger>(made => (made.limb, made.room) = (limb, feeler.Object.Get<SphereCollider>()!));
        return limb;
    }

    /// <summary>Whoever hangs by one hand still hangs in the picture.</summary>
    private void Edge(float x, float y, float width, float height) =>
        root.Group("Edge").At(x, y, 0).Box(new(width, height, Depth)).Object.Layer = LayerManager.Edge;

    /// <summary>Nobody can hold on to it.</summary>
    private void Pillar(int side) => root.Sculpt("Pillar", made =>
    {
        made.Box(1.7f, 60, 1, .2f).Metal(Frame);
        made.Box(.9f, 59.4f, .3f, .12f).At(z: -.5f).Metal(Frame.Darker(.22f));
        // Balls one unit apart from y = -28 to 28, within the pillar's ends at -30 and 30.
        made.Ball(.11f).At(-.62f, -28, -.5f).Row(57, y: 1).Metal(Frame.Lighter(.4f));
        made.Ball(.11f).At(.62f, -28, -.5f).Row(57, y: 1).Metal(Frame.Lighter(.4f));
    }, 1).At(side * 4.05f, 0, 3);
}
