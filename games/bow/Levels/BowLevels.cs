using RurireziVodevezod;
using Skin;

namespace Content.BowGame;

/// <summary>Two towers with a town between them.</summary>
public static class BowLevels
{
    private const string Home = "divivezeri/rurirezivodevezod/prefab/levelcomponents/";
    private const float Top = 10, HalfTower = 2.3f;

    private static readonly string[] Rivals = ["bronze age warrior", "lancer", "corsair", "legionary", "boxing king"];

    /// <param name="Rival">His number.</param>
    /// <param name="Far">From tower to tower.</param>
    /// <param name="High">His tower, against ours.</param>
    private sealed record Plan(string Name, string Hint, int Rival, WeaponType Weapon, float Far, float High, params Thing[] Things);

    /// <summary>Something in the way: its middle, its size, where it goes.</summary>
    private sealed record Thing(string Kind, float X, float Y, float Width, float Height, float Rises = 0, float Seconds = 3);

    private static readonly Plan[] Plans =
    [
        new("Neighbours", "Pull back and let go", 1, WeaponType.Bow, 14, 0),
        new("Uphill", "Higher, farther", 1, WeaponType.Bow, 20, 3),
        new("The chimney", "Green is not always free", 2, WeaponType.Javelin, 20, 0, new Thing("chimney", 10, -1.5f, 1.6f, 15)),
        new("Down there", "Near is enough", 2, WeaponType.Bomb, 24, -6),
        new("Washing day", "Between two lines", 3, WeaponType.Bow, 24, 2, new Thing("washing", 12, 2.4f, 3, 1.6f), new Thing("washing", 12, 10.4f, 3, 1.6f)),
        new("The balloon", "Wait for the gap", 3, WeaponType.Javelin, 28, 5, new Thing("balloon", 14, 4.5f, 2.2f, 3, 6, 2.4f)),
        new("Sleepy guard", "Take your time", 4, WeaponType.Bomb, 36, 0),
        new("The sharp one", "The head, or nothing", 4, WeaponType.Javelin, 34, 0, new Thing("shield", 32.3f, 1, 0.3f, 2.2f)),
        new("No green", "Learn from your last shot", 5, WeaponType.Bow, 20, 0),
        new("The king", "All of it", 5, WeaponType.Javelin, 30, 4, new Thing("chimney", 15, 0, 1.6f, 13), new Thing("balloon", 21, 6, 2.2f, 3, 6, 2)),
    ];

    [Parcels]
    public static IEnumerable<Parcel> All() =>
        [Parcel.Of(Home + "games.prefab", Game), .. Plans.Select((plan, i) => Parcel.Of($"{Home}level{i + 1}.prefab", level => Build(level, plan, i + 1)))];

    private static void Game(Place root)
    {
        var town = root.Group("Town").At(0, 1.5f, 26).Sized(3.2f);
        town.Backdrop("castle yard");
        var eye = root.Group("Camera").At(0, 2.2f, -14).With<Camera>(camera => camera.FieldOfView = 60).With<SoundListener>()
            .Part<FixedFollowCamera>(camera => camera.Town = town.Object.Transform);
        root.Group("Light").Light("castle yard").With<SceneLight>(light =>
            (light.Surroundings.HasShadows, light.Surroundings.ShadowStrength, light.Surroundings.ShadowDistance) = (true, 0.6f, 40));
        root.Song("hero");

        var weapons = new[] { ("javelin", 1.6f), ("arrow", 2f), ("bomb", 0.9f) }.Select(weapon =>
        {
            var made = root.Group("Weapon").With<Weapon>().Hidden();
            made.Put("toys/" + weapon.Item1).Turned(weapon.Item1 == "bomb" ? 180 : 90).Sized(weapon.Item2);
            made.Group("Trail").With<TrailRenderer>(trail => (trail.Look.Width, trail.Look.Color, trail.Seconds) = (0.3f, Color.White.Fade(0.5f), 0.25f));
            return made.Object;
        }).ToList();

        var dot = root.Flat("skin/hint/dot", 6).Named("Dot").Hidden();
        var label = root.Group("Label")
            .With<TextRenderer>(text => (text.Settings, text.Order) = (text.Settings with { Size = 70, OutlineWidth = 8, OutlineColor = Look.Ink }, 60))
            .Hidden();
        var curve = root.Group("Parabola")
            .Part<Parabola>(made => (made.Dot, made.Label) = (dot.Object.Get<SpriteRenderer>()!, label.Object.Get<TextRenderer>()!));
        root.With<TouchControl>(touch => touch._parabola = curve);

        var rays = root.Flat("skin/effect/rays", 1).Named("Rays").Sized(5).Hidden();
        var hand = root.Flat("skin/hint/grab", 60).At(0.6f, 1.8f, -4).Hidden();
        var mask = root.Picture("skin/pill/night", -200, -200, 1120, 1700).With<Image>(veil => veil.Color = Color.White.Fade(0.55f)).Hidden();
        var (ours, theirs) = (root.Bar("ours", 1, 84, 128, 220, 30), root.Bar("theirs", 1, 416, 128, 220, 30));
        var (mine, his) = (root.Picture("portraits/archer", 12, 104, 84, 84), root.Picture("portraits/lancer", 624, 104, 84, 84));
        var (far, near) = (Far(root, "playerDistance", -20), Far(root, "enemyDistance", 550));
        var (ourHealth, theirHealth) = (root.Sign("", 84, 131, 220, 20), root.Sign("", 416, 131, 220, 20));
        var turn = root.Sign("", 60, 210, 600, 40).Hidden();
        var headshot = Word(TipType.HeadTip);
        var last = Word(TipType.LastTip);
        var start = root.Room("VS", 60, 520, 600, 120).Hidden();
        start.Picture("skin/pill/night", 0, 0, 600, 120);
        start.Sign("", 20, 12, 560, 24).With<TextType>(text => text.type = TipType.BattleTip);
        var name = start.Sign("VS", 20, 46, 560, 44);
        root.With<RurireziVodevezodLevelEnter>(duel =>
        {
            (duel.Eye, duel.weaponPrefabList, duel.Rays, duel.Hand) = (eye, weapons, rays.Object.Transform, hand.Object.Transform);
            (duel.startAnim, duel.lastMask, duel.lastTips, duel.headTips) = (start.Object, mask.Object, last.Object, headshot.Object);
            (duel.playerDistance, duel.enemyDistance) = (far, near);
            (duel.playerImg, duel.enemyImg) = (mine.Object.Get<Image>()!, his.Object.Get<Image>()!);
            (duel.playerHpImg, duel.enemyHpImg) = (ours.Object.Get<Bar>()!, theirs.Object.Get<Bar>()!);
            (duel.playerHpText, duel.enemyHpText) = (ourHealth.Object.Get<Text>()!, theirHealth.Object.Get<Text>()!);
            (duel.roleTips, duel.startName) = (turn.Object.Get<Text>()!, name.Object.Get<Text>()!);
        });

        Place Word(TipType type) => root.Sign("", 60, 200, 600, 68).With<TextType>(text => text.type = type).Hidden();
    }

    private static Distance Far(Place root, string name, float x)
    {
        var far = root.Room(name, x, 600, 190, 92).Hidden();
        far.Picture("skin/pill/night", 0, 0, 190, 92);
        var (face, meters) = (far.Picture("portraits/lancer", x < 0 ? 24 : 4, 4, 84, 84), far.Sign("", x < 0 ? 98 : 78, 26, 90, 26));
        return far.Part<Distance>(made => (made.icon, made.Label) = (face.Object.Get<Image>()!, meters.Object.Get<Text>()!));
    }

    private static void Build(Place level, Plan plan, int number)
    {
        level.Signs("Win the duel", plan.Hint).With<GameSigns>(signs => signs.Level = $"{number} · {plan.Name}");
        level.With<SceneType>(hour => hour.type = plan.Rival switch { 1 or 3 => RoadType.Cyan, 2 => RoadType.Orange, _ => RoadType.Purple });
        Tower(level, "duel tower", 0, 0);
        Tower(level, "rival tower", plan.Far, plan.High);
        Stand<Player>(level, "archer", 0, 0, 124, plan.Weapon, 1);
        Stand<Enemy>(level, Rivals[plan.Rival - 1], plan.Far, plan.High, 236, plan.Weapon, plan.Rival);
        // Evenings belong to the bats.
        if (plan.Rival > 3)
            level.Group("Bat").At(plan.Far / 2, 4.6f, 7).With<Move>(bat => (bat.speed, bat.moveArea) = (0.08f, new(-4, plan.Far + 4)))
                .Put("toys/bat").Sized(1.6f).Plays("fly");
        foreach (var thing in plan.Things)
        {
            var wall = level.Group(thing.Kind).At(thing.X, thing.Y, 0)
                .With<Wall>(made => (made.Size, made.Way, made.Seconds) = (new(thing.Width, thing.Height), new(0, thing.Rises), thing.Seconds));
            switch (thing.Kind)
            {
                case "chimney":
                    wall.Sculpt("Chimney", chimney =>
                    {
                        chimney.Box(thing.Width, thing.Height, thing.Width, 0.12f).Cloth(0xC9705A);
                        chimney.Box(thing.Width + 0.4f, 0.6f, thing.Width + 0.4f, 0.12f).At(y: thing.Height / 2 - 0.3f).Cloth(0xE8D3B4);
                        for (var i = 0; i < 9; i++)
                            chimney.Box(0.7f, 0.3f, 0.1f, 0.05f).At(i % 2 * 0.7f - 0.35f, thing.Height / 2 - 1.4f - i * 1.1f, -thing.Width / 2).Cloth(0xB45E4B);
                    }, 1);
                    break;
                case "washing":
                    wall.Sculpt("Washing", line =>
                    {
                        line.Tube(0.05f, (-3.4f, thing.Height / 2, 0), (0, thing.Height / 2 - 0.15f, 0), (3.4f, thing.Height / 2, 0)).Cloth(0x6B5B48);
                        foreach (var (i, color) in new[] { 0xE8473F, 0xFFFFFF, 0x2F86F0 }.Index())
                            line.Box(0.9f, thing.Height - 0.2f, 0.1f, 0.05f).At(i - 1, -0.1f).Cloth(color);
                    }, 1);
                    break;
                case "shield":
                    wall.Sculpt("Shield", shield =>
                    {
                        shield.Box(thing.Width, thing.Height, 1.8f, 0.1f).Cloth(0x9C6B3F);
                        shield.Box(thing.Width + 0.1f, thing.Height - 0.5f, 0.3f, 0.05f).Cloth(0xF2C14E);
                    }, 1);
                    break;
                default:
                    wall.Put("toys/air balloon").At(0, -thing.Height / 2, 0).Turned(180).Sized(1.2f);
                    break;
            }
        }
    }

    private static void Tower(Place level, string toy, float x, float y)
    {
        level.Put("toys/" + toy).At(x, y - Top, 0).Turned(180);
        // Whatever lands on it stays there.
        level.Group("Stone").At(x, y - Top / 2 - 2, 0).With<Wall>(stone => stone.Size = new(2 * HalfTower, Top + 4));
    }

    private static void Stand<T>(Place level, string toy, float x, float y, float turn, WeaponType weapon, int number) where T : Role
    {
        var role = level.Group(typeof(T).Name).At(x, y, 0);
        var figure = role.Group("Figure").At(0, 0, -0.4f).Turned(turn);
        figure.Put("close/" + toy).Sized(1.85f).Feels(Engine.Mood.Smile).Knows("idle", "draw bow", "throw", "dizzy", "cheer", "scared");
        role.With<T>(made => (made.weaponType, made.Figure, made.icon, made.Number) =
            (weapon, figure.Object.Transform, level.SpriteOf("portraits/" + toy), number));
    }
}
