/*
 * Builds the bazooka levels in code, one prefab for each Plan. Build sets up view, signs and song,
 * lets the plan lay its rocks, timber and bandits on a Site, adds the shooter and at last wires it
 * all into a RocketRoundLevel. A plan with a Next also gets a hidden second camp through Farther.
 * Shooter makes launcher and aiming marks and, through Rocket and Explosion, the hidden patterns
 * for shots and blasts. A Site must be laid before its Start, Ground, Enemies and Items are read.
 */
using RocketRound;
using RocketRound.Common;
using RocketRound.Entities;
using RocketRound.Manager;
using RocketRound.Server;
using RocketRound.View;

namespace Content.BazookaGame;

/// <summary>Red rocks, and on them bandits who sit on much that burns or falls.</summary>
public static class BazookaLevels
{
    /// <summary>
    /// Down is the camera's tilt in degrees. HeroSize serves both the standing shooter and its
    /// fallen body, so the two match.
    /// </summary>
    private const float Half = 9.45f, Down = 4, HeroSize = 1.5f;

    /// <summary>From one camp to the next.</summary>
    private const float CampWay = 16;

    /// <summary>What bandits wear, for each ten levels.</summary>
    private static readonly Color[] Cloth = [Color.White, Color.Rgb(0xFF8FA0), Color.Rgb(0x9AD8A0), Color.Rgb(0xFFC27A), Color.Rgb(0x9AB4FF)];

    /// <summary>
    /// The order here is the order of the levels: the first plan becomes 1.prefab, and a plan put
    /// in between renumbers all that follow. A second lambda lays the next camp; levels 6 to 10
    /// have one.
    /// </summary>
    private static readonly Plan[] Plans =
    [
        new("Clear the porch", "Aim, then let go", site => site.Gorge()
            .Timber(4, 1.1f, -2, 90).Timber(4, 4.3f, -2, 90).Timber(4, 2.7f, 0.25f).Bandit(2.7f, 0.5f).Barrel(1.95f, -4).Bandit(3.2f, -4)),
        new("Over the rock", "Higher is farther", site => site.Gorge().Stone(0.9f, -4).Bandit(2.7f, -4).Bandit(4.2f, -4)),
        new("Bring the table down", "Look at what they stand on", site => site.Gorge()
            .Timber(4, 0.8f, -2, 90).Timber(4, 4.5f, -2, 90).Timber(4, 2.65f, 0.25f).Bandit(1.4f, 0.5f).Bandit(2.65f, 0.5f).Bandit(3.9f, 0.5f)),
        new("One behind, two ahead", "Turn round", site => site.Rock("small", -0.2f, -4).Rock("small", -4.2f, -1).Rock("small", 3.6f, -4)
            .Bandit(-4, -1).Barrel(3.5f, -4).Bandit(2.7f, -4).Bandit(4.4f, -4)),
        new("Topple the tower", "Mind your head", site => site.Gorge()
            .Timber(4, 0.7f, -2, 90).Timber(4, 0.7f, 2, 90).Timber(4, 2.4f, -2, 90).Timber(2, 1.5f, 0.25f).Bandit(1.6f, 0.5f).Bandit(3.8f, -4)),
        new("Round the corner", "It bounces", site => site.Gorge()
            .Crag(0.9f, -4).Swing(2.2f, 1.2f).Jelly(4.5f, -4).Jelly(4.5f, -2.6f).Jelly(4.5f, -1.2f).Bandit(2.4f, -4).Bandit(3.4f, -4),
            site => site.Gorge().Crag(0.9f, -4).Swing(2.2f, 1.2f).Jelly(4.5f, -4).Jelly(4.5f, -2.6f).Jelly(4.5f, -1.2f).Jelly(4.5f, 0.2f)
                .Bandit(1.6f, 1.45f).Bandit(2.4f, -4).Barrel(3.3f, -4)),
        new("Drop the stones", "Cut it", site => site.Gorge()
            .Crag(0.9f, -4).Crag(0.9f, -2.2f).Hanging(3, 1.5f).Bandit(2.4f, -4).Bandit(3.7f, -4),
            site => site.Gorge().Crag(0.9f, -4).Crag(0.9f, -2.2f).Hanging(3.1f, 1.5f).Barrel(3.35f, -4).Bandit(2.36f, -4).Bandit(4.34f, -4)),
        new("Ring both bells", "One thing opens all", site => site.Gorge()
            .Crag(0.9f, -4).Crag(0.9f, -2.2f).Weight(2.4f, 1.6f).Weight(3.5f, 1.6f).Weight(4.6f, 1.6f).Bell(-0.6f, 4).Bandit(2.4f, -4).Bandit(3.5f, -4)
            .Bandit(4.4f, -4),
            site => site.Gorge().Crag(0.9f, -4).Crag(0.9f, -2.2f).Weight(2.4f, 0.6f).Weight(3.9f, 0.6f).Bell(4.3f, 5).Bandit(2.4f, -4).Bandit(3.9f, -4)),
        new("Light the chain", "The highest one first", site => site.Rock("small", -3.6f, -4).Rock("", 2.2f, -4)
            .Crag(2, -4).Crag(3.9f, -4).Crag(3.9f, -2.2f).Bandit(0.3f, -4).Bandit(1.5f, -2.2f).Bandit(2.5f, -2.2f).Barrel(3.4f, -0.4f).Bandit(4.1f, -0.4f),
            site => site.Gorge().Crag(0.35f, -4).Crag(0.35f, -2.2f).Timber(4, 1.6f, -2, 90).Timber(4, 5.1f, -2, 90).Timber(4, 3.35f, 0.25f)
                .Barrel(2.9f, 0.5f).Bandit(4.2f, 0.5f).Bandit(2.36f, -4).Barrel(3.35f, -4).Bandit(4.34f, -4)),
        new("Take the fort", "Aim high", site => site.Gorge()
            .Timber(4, -1.85f, -2, 90).Crag(0.9f, -4).Timber(2, 0.9f, -1.2f, 90).Crag(4.7f, -4).Crag(4.7f, -2.2f).Timber(4, 2.8f, 0.05f)
            .Timber(2, 1.8f, 1.3f, 90).Timber(2, 3.8f, 1.3f, 90).Timber(4, 2.8f, 2.55f)
            .Barrel(2.8f, 0.3f).Bandit(2.8f, -4).Bandit(1, 0.3f).Bandit(4.4f, 0.3f).Bandit(2, 2.8f).Bandit(3.6f, 2.8f),
            site => site.Gorge().Crag(0.9f, -4).Crag(0.9f, -2.2f).Bandit(0.9f, -0.4f).Weight(2.6f, 1.6f).Weight(4.2f, 1.6f).Bell(-4.3f, 3)
                .Bandit(2.6f, -4).Bandit(4.2f, -4)),
    ];

    /// <summary>
    /// The sequence is lazy, so a parcel is made only when the caller comes to it.
    /// </summary>
    [Parcels]
    public static IEnumerable<Parcel> All() =>
        Plans.Select((plan, i) => Parcel.Of($"divivezeri/rocketround/prefab/level/{i + 1}.prefab", root => Build(root, plan)));

    private static void Build(Place root, Plan plan)
    {
        // Camera and canyon both hang under this group, which the level receives as its View, so
        // moving it carries the two along together.
        var view = root.Group("View");
        // The camera stands 20 back and 20 * tan(4°), about 1.4, up. Tilted down by the same 4
        // degrees it looks straight at the root's origin, and a change of Down keeps that true.
        var camera = view.FlatCamera(Half).At(0, 20 * MathF.Tan(Down * MathF.PI / 180), -20).Turned(0, Down).Object.Get<Camera>()!;
        root.Light("canyon").With<SceneLight>(light =>
        {
            light.Surroundings.HasShadows = true;
            light.Surroundings.ShadowStrength = 0.6f;
            light.Surroundings.ShadowDistance = 45;
        });
        view.Group("Canyon").At(0, -1.6f, 16).Sized(1.37f).Backdrop("canyon");
        root.Song("desert");
        root.Touch<TouchInput>();
        root.LevelSign(plan.Goal, out var level);
        // Three pills, 70 apart, run from 258 to 462, with their middle at 360. Each missile is
        // shifted by (64 - 48) / 2 = 8 and (52 - 48) / 2 = 2, which centres it on its pill. Only
        // the missiles are handed on to the level.
        var icons = Enumerable.Range(0, 3).Select(i =>
        {
            root.Picture("skin/pill/night", 258 + i * 70, 112, 64, 52);
            return root.Picture("portraits/missile", 266 + i * 70, 114, 48, 48).Part<Image>();
        }).ToArray();
        var hand = root.Picture("skin/hint/point", 250, 560, 116, 96).With<GuideHand>(guide => guide.Way = new(60, 260));
        // Only the first plan shows the hand. Plan is a record, so == compares goal, hint and
        // lambdas, not the reference.
        root.Group("Signs").With<GameSigns>(signs => (signs.Hint, signs.Hand) = (plan.Hint, plan == Plans[0] ? hand.Object : null));
        // The signs were given null in this case, so nothing there points to the destroyed hand.
        if (plan != Plans[0]) hand.Object.DestroyNow();

        var site = new Site(root);
        plan.Lay(site);
        // The cry and the next camp go together: a plan has both or neither, and the level gets
        // null for each in levels 1 to 5.
        var cry = plan.Next == null ? null : root.Sign("On to the next camp!", 60, 210, 600, 50).Hidden().Part<Cry>();
        var next = plan.Next == null ? null : Farther(root.Group("Next camp").At(CampWay, 0, 0).Hidden(), plan.Next);
        var player = Shooter(root, site, camera);
        var clock = root.Group("Clock").Part<TimerSvc>();
        root.With<RocketRoundLevel>(made =>
        {
            made.tiemSvc = clock;
            made.player = player;
            made.enemyRoot = site.Enemies.Object.Transform;
            made.ItemRoot = site.Items.Object.Transform;
            made.enemyMats = Cloth;
            made.txtLvl = level;
            made.bullets = icons;
            made.Next = next;
            made.NextCry = cry;
            made.View = view.Object.Transform;
            // Places in this array count: the nulls keep the other sounds at 1, 2, 4 and 5, so the
            // gaps must not be closed.
            made.audioClips = [null, root.SoundOf("oh"), root.SoundOf("step wood"), null, root.SoundOf("hit hard"), root.SoundOf("hit hard")];
        });
    }

    private static Camp Farther(Place camp, Action<Site> lay)
    {
        var site = new Site(camp);
        lay(site);
        // A farther camp has no shooter of its own, just this mark where one is to stand.
        var start = camp.Group("Start").At(site.Start.X, site.Start.Y, 0);
        return camp.Part<Camp>(made =>
        {
            made.Enemies = site.Enemies.Object.Transform;
            made.Items = site.Items.Object.Transform;
            made.Start = start.Object.Transform;
        });
    }

    private static Player Shooter(Place root, Site site, Camera camera)
    {
        var hero = root.Group("Shooter").At(site.Start.X, site.Start.Y, 0);
        hero.Object.Layer = Layer.Shooter;
        // A box 2.6 high with its centre at 1.3 reaches from 0 to 2.6, which puts the shooter's
        // origin at its feet. With turning and x frozen, a blast can neither tip it over nor push
        // it aside, while y stays free for a fall.
        hero.Box2D(new(1.2f, 2.6f), new(0, 1.3f, 0))
            .With<Body2D>(body => (body.Frozen, body.Mass) = (Axes.Turn | Axes.MoveX, 5));
        var figure = hero.Put("close/rocket pilot").At(0, 0, -0.2f).Turned(128).Sized(HeroSize).Knows("idle", "cheer").Feels(Mood.Smile);
        var weapon = hero.Group("Launcher").At(0.2f, 1.15f, -1.1f);
        weapon.Put("toys/bazooka").At(0, -0.55f, 0).Turned(90).Sized(1.7f);
        // The collider starts switched off, so the launcher touches nothing until something
        // enables it.
        weapon.With<BoxCollider2D>(box => (box.Size, box.Enabled) = (new(2.2f, 0.5f), false));
        // From and To lie 2 apart on the launcher's own x axis and turn with it, so the line
        // between them keeps to the barrel.
        var back = weapon.Group("From").At(-0.8f, 0, 0);
        var muzzle = weapon.Group("To").At(1.2f, 0, 0);
        // This group hangs under the root and not under the launcher, so what is put in it does
        // not turn along when the player aims.
        var rockets = root.Group("Rockets");
        // The dots shrink along the path, from 1.9 for the first to 1.9 - 9 * 0.09 = 1.09 for the
        // tenth.
        var dots = Enumerable.Range(0, 10)
            .Select(i => root.Flat("skin/hint/dot", 20).Sized(1.9f - i * 0.09f).Named("Dot").Hidden().Object.Get<SpriteRenderer>()!).ToArray();
        var line = root.Group("Aim").Hidden()
            .Part<LineRenderer>(look =>
            {
                look.Look.Width = 0.1f;
                look.Look.Color = Color.White.Fade(0.35f);
                look.Order = 19;
            });
        return hero.Part<Player>(player =>
        {
            player.gamCamera = camera;
            player.ani = figure.Object.Get<ClipPlayer>()!;
            player.weapon = weapon.Object.Transform;
            player.bulletFrom = back.Object.Transform;
            player.bulletTo = muzzle.Object.Transform;
            player.bulletRoot = rockets.Object.Transform;
            player.bulletPrefab = Rocket(root);
            player.line1 = dots;
            player.line2 = line;
            player.ground = site.Ground.Object.Transform;
            player.ragdallPrefab = site.Fallen("rocket pilot", HeroSize);
            player.bloodPrefab = site.Burst;
        });
    }

    private static Bullet Rocket(Place root)
    {
        // It stays hidden, being the pattern that the player holds as bulletPrefab.
        var rocket = root.Group("Rocket").Hidden();
        rocket.Object.Layer = Layer.Rocket;
        // Continuous detection keeps a fast rocket from slipping through a thin timber between two
        // physics steps.
        rocket.Box2D(new(0.4f, 0.9f)).With<Body2D>(body => (body.Mass, body.Detection) = (3, Detection.Continuous));
        // Its nose is up.
        var looks = rocket.Group("Looks").Turned(0, -90);
        looks.Put("toys/missile").At(0, -0.35f, 0).Sized(1.15f);
        // The box is 0.9 high and ends at -0.45, so the smoke comes out 0.15 below the tail.
        var fire = rocket.Group("Fire").At(0, -0.6f, 0);
        fire.Put("effects/smoke").With<Emitter>(smoke =>
        {
            smoke.Loops = true;
            smoke.Rate = 40;
            smoke.End = EmitterEnd.Stay;
        });
        return rocket.Part<Bullet>(made =>
        {
            made.Looks = looks.Object;
            made.Fire = fire.Object;
            made.radius = 1.7f;
            made.existTime = 5;
            // Here too the place counts, and 1 is left empty. The blast at 2 reaches farther and
            // pushes harder than the one at 0: 2.8 and 11 against 2.2 and 7.
            made.explosion = [Explosion(root, "explosion", 2.2f, 7), null, Explosion(root, "explosion", 2.8f, 11)];
            made.audioClips = [root.SoundOf("rocket start"), null, root.SoundOf("wood break"), root.SoundOf("explosion 1"), root.SoundOf("round bell")];
        });
    }

    /// <summary>Fire, and a push for all that stands near.</summary>
    internal static SceneObject Explosion(Place root, string effect, float reach, float strength)
    {
        var blast = root.Group("Explosion").Hidden();
        // The picture grows with the push: a reach of 2.2 gives a size of 1.1, a reach of 2.8
        // gives 1.4.
        blast.Put($"effects/{effect}").Sized(reach * 0.5f);
        blast.Put("effects/confetti").Sized(0.8f);
        // The blast is built hidden, so a sound that plays when enabled is heard at the moment the
        // blast is shown.
        blast.With<SoundSource>(sound => (sound.Sound, sound.PlaysWhenEnabled) = (root.SoundOf("explosion 2"), true));
        return blast.With<Blast>(push => (push.Radius, push.Strength) = (reach, strength)).Object;
    }

    /// <param name="Next">What waits farther on, when all of the first camp are gone.</param>
    private sealed record Plan(string Goal, string Hint, Action<Site> Lay, Action<Site>? Next = null);
}
