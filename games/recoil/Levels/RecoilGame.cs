/*
 * Makes the parts that the recoil levels share and offers them as parcels, each a path with a
 * function that builds the thing: the game scene, two guns and six burglars. Game sets up camera,
 * sounds, signs and hidden patterns for tomato, shell and tip, and hands them to
 * BulletTimeLevelEnter at the end. Gun and Burglar go the same way, with tag, layer and colliders
 * first, then the looks, and last the component that receives the references. So whatever such a
 * component needs must be made before it.
 */
using BulletTime;

namespace Content.RecoilGame;

/// <summary>What all levels have: camera, signs and sounds, the guns, and whoever breaks in.</summary>
public static class RecoilGame
{
    /// <summary>
    /// Ends with a slash because file names are joined straight on; the levels use it for their own
    /// paths too.
    /// </summary>
    public const string Home = "divivezeri/bullettime/";

    private const float Half = 8, Down = 5, Distance = 20;
    /// <summary>
    /// A higher order is drawn later: the veil at 5 lies beneath gun and tomato at 10, and the rays
    /// at 11 lie over these, with the flash one higher.
    /// </summary>
    private const int GunOrder = 10, LightOrder = 11, VeilOrder = 5;

    private static readonly Color Light = Color.Rgb(0xFF4A3D);

    /// <summary>In the order in which the game numbers them.</summary>
    private static readonly string[] Sounds =
    [
        "tap 1", "rope snap", "oh", "explosion 2", "never mind", "heal", "boing", "reload", "pop 1", "win short", "warning", "throw", "hit soft", "hurt",
        "wood break", "oh", "question", "sad",
    ];

    /// <summary>
    /// File names the parcel, Toy the model under "close/", and Size scales body, bar and sign
    /// together.
    /// </summary>
    private static readonly (string File, string Toy, float Size)[] People =
    [
        ("enemy1", "thief", 1.12f), ("enemy2", "spy", 1.12f), ("enemy3", "punk", 1.12f), ("boss1", "masked wrestler", 1.55f), ("boss2", "biker", 1.55f),
        ("boss3", "boxing king", 1.55f),
    ];

    [Parcels]
    public static IEnumerable<Parcel> All() =>
    [
        Parcel.Of(Home + "prefab/levelcomponents/games.prefab", Game),
        Parcel.Of(Home + "art/prefabs/gun1.prefab", root => Gun(root, "pop gun")),
        Parcel.Of(Home + "art/prefabs/gun2.prefab", root => Gun(root, "double pop gun")),
        .. People.Select(one => Parcel.Of($"{Home}art/prefabs/{one.File}.prefab", root => Burglar(root, one.Toy, one.Size))),
    ];

    private static void Game(Place root)
    {
        var eye = root.Group("Eye").With<FixedFollowCamera>();
        // Raised by 20 times the tangent of 5 degrees, about 1.75, and tilted down by the same 5
        // degrees, so the middle of the picture still meets the eye's own height at z = 0.
        var camera = eye.FlatCamera(Half).At(0, Distance * MathF.Tan(Down * MathF.PI / 180), -Distance).Turned(0, Down).Object.Get<Camera>()!;
        // In front of the house and behind whoever is raised over it.
        var veil = eye.Flat("skin/hint/way", VeilOrder, 26, 30).At(0, 0, -6).Named("Veil").Part<SpriteRenderer>(dark => dark.Color = Color.Rgb(0x2E2170, 0));
        root.Touch<TouchControl>();
        var voice = root.Group("Voice").Part<SoundSource>(source => source.PlaysWhenEnabled = false);
        // The game picks sounds by their number, so the list must keep its order; that is why "oh"
        // stands in it twice, at 2 and 15. Taking one out would shift those after it.
        root.With<SoundManager>(sounds => (sounds.clipCommonList, sounds.audioSource) = ([.. Sounds.Select(root.SoundOf)], voice));
        var level = root.Group("Level");
        var hand = root.Flat("skin/hint/point", 30).Named("Hand").With<Nod>(nod => nod.Way = 0.25f).Hidden();
        var tip = root.Sign("", 200, 500, 460, 60).Named("Tip")
            .With<UiGradient>(rainbow => rainbow._gradient = new(Color.Rgb(0xFFE45C), Color.Rgb(0xFF8A3D), Color.Rgb(0xFF5B8F))).Hidden();
        var shot = root.Put("toys/tomato").Sized(0.9f).Named("Tomato")
            .With<SphereCollider>(ball =>
            {
                ball.Radius = 0.4f;
                ball.Offset = new(0, 0.32f, 0);
                ball.IsTrigger = true;
            }).With<EnemyBullet>().Hidden();
        // Puts the tomato on the gun's level, above the veil.
        Raise(shot, GunOrder);
        var shell = root.Put("toys/cork").Sized(0.7f).Named("Shell").Hidden();

        // It covers the whole screen, so it must let the pointer through, or it would swallow the
        // taps that fire the gun.
        var healed = root.Room("Healed", 0, 0, 720, 1280).Part<Image>(all => (all.Color, all.CatchesPointer) = (Color.Rgb(0x4CFF8A, 0), false));
        healed.Rectangle.Fill();
        // Count, bar and words are children of this one, so they move and vanish with it.
        var over = root.Room("Gun", 290, 300, 140, 84).Hidden();
        ((Rectangle)over.Object.Transform).Pin(0.5f, 0.5f).Size = new(140, 84);
        over.Picture("skin/pill/night", 0, 0, 140, 44);
        var corks = over.Label("16/64", 0, 4, 140, 36, 24).Part<Text>(text => text.Color = Color.White);
        var strength = over.Bar("ours", 1, 10, 48, 120, 16).Part<Bar>();
        // Reload and clear share one place above the panel, so they can't be read together; the
        // ammunition warning has its own below.
        var reload = Word(over, TipType.ReloadTitle, -34);
        var clear = Word(over, TipType.ClearTitle, -34);
        var few = Word(over, TipType.LowAmmoTitle, 68);
        // ToList builds the three markers once. Left as a lazy sequence, the builder would run
        // again whenever someone walked through it.
        var markers = Enumerable.Range(0, 3).Select(_ =>
        {
            var marker = root.Room("Marker", 0, 0, 60, 60).Hidden();
            var place = (Rectangle)marker.Object.Transform;
            place.Pin(0.5f, 0.5f).Size = new(60, 60);
            marker.Picture("skin/round-sign/enemy", 0, 0, 60, 60);
            marker.Picture("skin/icon/arrow-right", 14, 14, 32, 32);
            return place;
        }).ToList();

        root.With<BulletTimeLevelEnter>(game =>
        {
            game.gunUI = (Rectangle)over.Object.Transform;
            game.bulletCount = corks;
            game.gunHp = strength;
            game.reloadTrans = reload;
            game.clearTrans = clear;
            game.lowAmmo = few;
            game.levelParent = level.Object.Transform;
            game.tempMainCamera = camera;
            game.tempCanvas = over.Object.GetAbove<Canvas>(true)!;
            game.guideTrans = hand.Object;
            game.blackMask = veil;
            game.addBloodMask = healed;
            game.locateImgList = markers;
            game.textTipPrefab = tip.Object;
            game.enemyBullet = shot.Object;
            game.shellPrefab = shell.Object;
            game.calm = root.Song("sneaking").Object.Get<SoundSource>()!;
            // Only this song is told not to play when enabled, so that it does not sound over the
            // calm one from the start.
            game.wild = root.Song("chase")
                .Part<SoundSource>(song => song.PlaysWhenEnabled = false);
        });
    }

    /// <summary>
    /// Starts 60 to the left and is 260 wide, so its middle is at 70, the middle of the panel of
    /// 140.
    /// </summary>
    private static SceneObject Word(Place over, TipType type, float top) => over.Sign("", -60, top, 260, 28).With<TextType>(word => word.type = type)
        .Hidden().Object;

    /// <summary>It turns about z alone, so that one always sees its face.</summary>
    private static void Gun(Place root, string toy)
    {
        root.Object.Tag = WeaponFire.GunTag;
        root.Object.Layer = 13;
        // The ball covers the grip out to 0.65 and the box the barrel from 0.5 to 1.6, so the two
        // overlap without a gap.
        root.With<SphereCollider>(ball => ball.Radius = 0.65f);
        root.Box(new(1.1f, 0.55f, 0.5f), new(1.05f, 0.1f, 0));
        root.With<Body3D>(body =>
        {
            body.GravityShare = 0;
            // With these axes held the gun stays in the plane of the house and can only slide in
            // it and turn about z.
            body.Frozen = Axes.MoveZ | Axes.TurnX | Axes.TurnY;
            // A fast gun could otherwise skip a floor 0.44 thick between two steps.
            body.Detection = Detection.Continuous;
            body.CanSleep = false;
            body.Drag = 0.2f;
            body.SpinDrag = 0.1f;
            body.FastestSpin = 260;
            // Worked out from the colliders, the centre would lie toward the barrel and the gun
            // would not spin about its own origin.
            body.CenterOfMass = Vector3.Zero;
        });
        var model = root.Group("model").At(0, 0, -0.3f);
        Raise(model.Put("toys/" + toy).Turned(90).Sized(1.3f).Feels(Mood.Smile), GunOrder);
        var centre = root.Group("centerCube").Zone(new(0.5f));
        // The small zone carries the gun's tag and layer as well, so that a touch with it counts
        // as one with the gun.
        centre.Object.Tag = WeaponFire.GunTag;
        centre.Object.Layer = 13;
        // The muzzle lies beyond the end of the barrel's box at 1.6, and its own right points back
        // along the gun.
        var fire = root.Group("Fire").At(1.95f, 0.1f, 0).Turned(0, 0, 180);
        var flash = root.Flat("skin/effect/soft-dot", LightOrder + 1).Named("flash").Sized(0.9f).Hidden().Part<SpriteRenderer>(dot => dot.Color = Light);
        var clip = root.Group("clip").At(0, -0.6f, -0.5f).Hidden();
        for (var i = 0; i < 3; i++) clip.Put("toys/cork").At(i * 0.4f - 0.4f, 0, 0).Turned(90).Sized(1.1f);
        root.With<WeaponFire>(gun =>
        {
            gun.weaponLineRender = Ray(fire, 0.09f, 1);
            // The same ray once more, three times as wide and a quarter as strong; as a child of
            // the muzzle it turns with it.
            gun.glow = Ray(fire.Group("Glow"), 0.3f, 0.25f);
            gun.flash = flash;
            gun.gunClip = clip.Object;
            gun.model = model.Object.Transform;
        });
    }

    private static LineRenderer Ray(Place place, float width, float strength) =>
        place.Part<LineRenderer>(line =>
        {
            line.Order = LightOrder;
            line.Look.Color = Light.Fade(strength);
            line.Look.Width = width;
        });

    private static void Burglar(Place root, string toy, float size)
    {
        // What he throws must get past him.
        root.Object.Tag = WeaponFire.Target;
        root.Object.Layer = 14;
        // Height 2 and offset 1, both times size, put the feet at the origin: a size of 1.12
        // reaches from 0 to 2.24. House can therefore set him down at floor height.
        root.With<CapsuleCollider>(body =>
        {
            body.Radius = 0.4f * size;
            body.Height = 2 * size;
            body.Offset = new(0, size, 0);
        });
        var figure = root.Put("close/" + toy).Turned(180).Sized(size).Feels(Mood.Grim).Knows("idle", "walk", "throw")
            .Part<Figure>(body => (body.Mass, body.Rises) = (8, false));
        var warning = root.Flat("skin/stage/alert", 12).At(0, 2.3f * size + 0.75f, -1).Sized(0.75f).Named("Warning").Hidden();
        var bar = root.Group("HP").At(0, 2.3f * size, -1);
        // The pale strip lies under the red one and shows where that is shorter. Each hangs by its
        // left end, its holder at -0.7 and the strip 0.7 to the right of it, so half the scale
        // covers -0.7 to 0.
        Strip(bar, Color.Rgb(0xFFD9CF), 9);
        Strip(bar, Color.Rgb(0xFF5B45), 10);
        bar.Flat("skin/hint/way", 8, 1.52f, 0.26f).With<SpriteRenderer>(trough => trough.Color = Color.Rgb(0x3A2A63));
        // Hung beside the bar, not in it, so that a change of the bar's scale leaves the figures
        // alone.
        var value = root.Group("HpValue").At(0, 2.3f * size + 0.02f, -1.1f).Sized(0.3f).Part<TextRenderer>(text =>
            (text.Order, text.Settings) = (11, text.Settings with { Color = Color.White, OutlineWidth = 8, OutlineColor = Look.Ink }));
        root.With<Enemy>(enemy =>
        {
            enemy.figure = figure;
            enemy.warningTrans = warning.Object;
            enemy.HP = bar.Object.Transform;
            enemy.HpValueText = value;
        });
    }

    /// <summary>It shrinks to the left.</summary>
    private static void Strip(Place bar, Color color, int order) =>
        bar.Group("Strip").At(-0.7f, 0, 0).Flat("skin/hint/way", order, 1.4f, 0.15f).At(0.7f, 0, 0).With<SpriteRenderer>(strip => strip.Color = color);

    /// <summary>
    /// Reaches the renderers that are there now, so call it after the toy is complete.
    /// </summary>
    private static void Raise(Place toy, int order)
    {
        foreach (var skin in toy.Object.GetAllBelow<MeshRenderer>(true)) skin.Order = order;
    }
}
