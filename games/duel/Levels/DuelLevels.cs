/*
 * Builds the whole duel game below one Place: sounds, effects, camera, signs, sea, weapons and
 * bouts. Entry is the way in; it calls the other methods and hands them the same Place. Bout turns
 * one DuelBout into a hidden template, using a DuelSite of its own, and Entry files the templates
 * under the numbers that the table of levels uses. Several steps fetch parts which earlier ones
 * attached, so their order matters.
 */
using DiviveZeri.JaroPlatformDuel;
using DiviveZeri.JaroPlatformDuel.QuibG;
using Quib;

namespace Content.DuelGame;

public static class DuelLevels
{
    /// <summary>
    /// As many as the longest row of DuelTables.Levels has, 19+20+21. In the strip they take 3 * 56
    /// + 2 * 10 = 188 of its 240; a fourth would make it 254.
    /// </summary>
    private const int MostBouts = 3;

    /// <summary>
    /// Name is the key in the dictionary of QuibSfxMgr, so it must stay letter for letter, double
    /// spaces included. Two names may share a sound, as brick_crack and thud do.
    /// </summary>
    private static readonly (string Name, string Sound)[] Sounds =
    [
        ("Shooting Gun  6", "gun 1"), ("bullet_bounce", "ricochet"), ("Explosion 19", "explosion 2"), ("brick_break", "stone break"), ("water_fall", "splash"),
        ("brick_crack", "hit soft"), ("hit", "hit hard"), ("thud", "hit soft"), ("clang", "block"), ("bat", "crit"), ("whoosh", "whoosh 2"), ("bite", "bite"),
        ("slow in", "slow in"),
    ];

    /// <summary>
    /// The second part names the art below effects/, the first is the name under which the pool
    /// lists it.
    /// </summary>
    private static readonly (string Name, string Effect)[] Effects =
    [
        ("EF_pinghengduijue_01_zidandaji", "hit"), ("EF_pinghengduijue_02_shuihua", "splash"), ("EF_pinghengduijue_03_baozha", "explosion"),
        ("EF_pinghengduijue_04_xueji", "bubbles"), ("EF_pinghengduijue_05_qiangkou", "muzzle"), ("EF_pinghengduijue_06_fantan", "sparks"),
        ("brick dust", "chips"), ("glint", "shine"),
    ];

    [Scene("divivezeri/jaroplatformduel/entry.prefab")]
    public static void Entry(Place game)
    {
        game.Root<QuibGame>(DuelTables.Texts);
        var sounds = game.Object.GetBelow<QuibSfxMgr>(true)!;
        foreach (var (name, sound) in Sounds) sounds.dict[name] = game.SoundOf(sound);
        game.Object.GetBelow<QuibPoolMgr>(true)!.poolRefer = new()
        {
            list = [.. Effects.Select(part => new QuibReferObject(game.Art<SceneObject>($"effects/{part.Effect}"), part.Name))],
        };
        game.Group("Flow").With<ProgressMgr>().With<PlatformDuelGameMgr>();
        game.Song("battle");
        var camera = game.Camera(6.1f, -11.5f, 12).With<Camera>(eye => eye.FieldOfView = 46)
            .With<UnitCameraAdjust>(frame =>
            {
                frame.xRange = new(-1.5f, 1.5f);
                frame.yRange = new(5, 7.5f);
                frame.zRange = new(-13, -11);
            });
        game.Group("Cameras").With<CameraMgr>(cameras => cameras.mainCam = camera.Object.Get<Camera>());
        game.Touch<PlatformDuelInputMgr>();
        AddSigns(game);
        AddSea(game);

        var weapons = game.Group("Weapons").Hidden();
        // The weapons stand in the order of weaponID in the table: 1 rifle, 2 machine gun, 3 fat
        // gun, 4 bat. They are made below the hidden Weapons group.
        game.Group("Tables").With<ConfigMgr>(tables => (tables.levelCfgText, tables.listWeapon) = (new(DuelTables.Levels),
        [
            DuelWeapons.Gun(weapons, EWeaponType.GunA, "rifle"),
            DuelWeapons.Gun(weapons, EWeaponType.GunB, "machine gun", gun => (gun.force, gun.pitch) = (3, 1.25f)),
            DuelWeapons.Gun(weapons, EWeaponType.GunC, "fat gun", gun =>
            {
                gun.force = 44;
                gun.bulletNum = 3;
                gun.pitch = 0.7f;
            }),
            DuelWeapons.Bat(weapons),
        ]));

        var levels = game.Group("Levels");
        // Made once and shared: every duellist in every bout refers to this one controller, so a
        // change to it shows in them all.
        var motions = DuelMotions.Make(game);
        levels.With<QuibLevelMgr>(manager =>
        {
            // Keys start at 1, as fragmentIndex does, so bout 21 is All[20]. A bout put into the
            // middle of All shifts those after it, and the table must follow.
            for (var i = 0; i < DuelBout.All.Length; i++)
                manager.levelParts[i + 1] = Bout(levels.Group($"Template {i + 1}").Hidden(), DuelBout.All[i], motions);
        });
    }

    private static JaroPlatformDuelQuibLevel Bout(Place place, DuelBout bout, AnimatorController motions)
    {
        var site = new DuelSite(place, motions);
        site.Hero("rifleman", bout.HeroX, 1.35f, -3);
        bout.View.Build(place);
        bout.Build(site);
        place.With<GameSigns>(signs =>
        {
            signs.Hint = bout.Hint;
            signs.IsLate = bout.IsHintLate;
            // Without a Tap no hand is made and signs.Hand is left alone.
            if (bout.Tap is { } tap) signs.Hand = place.Picture("skin/hint/point", tap.X, tap.Y, 116, 96).With<GuideHand>(hand => hand.Seconds = 0.2f).Object;
        });
        // Ball and First are read only after bout.Build, which sets them. Bouts 9 and 10 thus get
        // a golf ball of 0.55, the others the cannonball of 0.3. Whoever a bout places first needs
        // a portrait by his toy's name.
        return place.Part<JaroPlatformDuelQuibLevel>(level => (level.bulletPool, level.face) =
            (DuelWeapons.Bullets(place, site.Ball.Toy, site.Ball.Size), place.SpriteOf($"portraits/{site.First}")));
    }

    /// <summary>
    /// Laid out round the middle of a panel 720 wide: the slab begins at 360 - 270 / 2 = 225, and
    /// the hint pill is centred too, as 164 + 392 / 2 = 360.
    /// </summary>
    private static void AddSigns(Place game)
    {
        const float Middle = 360, Width = 270;
        var panel = game.Room("Level", 0, 0, 720, 1280);
        panel.With<PlatformDuelLevelUI>(signs =>
        {
            var slab = panel.Picture("skin/sign/cream", Middle - Width / 2, 22, Width, 80);
            slab.Label("Knock them off", 10, 32, Width - 20, 36, 26);
            signs.levelText1 = Small(slab.Label("", 10, 8, Width - 20, 26, 19));
            var strip = panel.Room("Bouts", Middle - 120, 112, 240, 56).With<RowLayout>(row => (row.Alignment, row.Spacing) = (TextAlignment.MiddleCenter, 10));
            for (var i = 0; i < MostBouts; i++) signs.listItem.Add(Mark(strip));
            signs.textWin = Result(panel);
            signs.textFail = Result(panel);
            var hint = panel.HintPill(164, 1176, 392).Named("Tutorial");
            signs.textTutorial = hint.Label("", 60, 8, 316, 44, 25).With<Text>(text => text.Color = Color.White).Object.Get<Text>();
            signs.toturial = hint.Object;
        });
        // Get finds the PlatformDuelLevelUI because the panel was given it above.
        game.Group("Interface").With<UIMgr>(signs => signs.levelUIPanel = panel.Object.Get<PlatformDuelLevelUI>());

        static Text Small(Place label) => label.Part<Text>(text => text.Color = Look.InkSoft);

        // Win and fail lie on the same spot, so both start hidden.
        static Text Result(Place panel) => panel.Sign("", 60, 186, 600, 72).Hidden().Object.Get<Text>()!;
    }

    /// <summary>The head of whoever waits there. It grows while his bout is fought.</summary>
    private static PlatformDuelLevelUIItem Mark(Place strip)
    {
        var mark = strip.Room("Bout", 0, 0, 56, 56);
        return mark.Part<PlatformDuelLevelUIItem>(item =>
        {
            item.blue = mark.Picture("skin/badge/player", 4, 4, 48, 48).Object;
            // In the same corner as the blue one but 1.25 times as large, so 48 becomes 60.
            item.red = mark.Picture("skin/badge/enemy", 4, 4, 48, 48).Sized(1.25f).Hidden().Object;
            item.face = mark.Picture("portraits/musketeer", 6, 4, 44, 44).Part<Image>();
        });
    }

    private static void AddSea(Place game)
    {
        game.Shape(Sea.Surface()).With<MeshRenderer>(shown => shown.CastsShadow = false);
        // A fixed point apart from the shark, so that the centre of its rounds does not swim
        // along. The shark starts about 0.95 from it, well within the radius of 2.8.
        var home = game.Group("Home of the shark").At(0, 0, 1.2f).Object.Transform;
        var shark = game.Put("toys/shark").At(0.9f, -0.68f, 1.5f).Turned(70)
            .With<PlatformDuelPatrol>(fish =>
            {
                fish.speed = 1.6f;
                fish.areaRadius = 2.8f;
                fish.areaCenter = home;
            });
        // Both triggers are attached before PlatformDuelWater, because it fetches them from its
        // own object.
        game.Group("Water").At(0, -1.1f, 10).Zone(new(900, 2, 900))
            .With<QuibFunc_OnTriggerEnter>().With<QuibFunc_OnTriggerStay>().With<PlatformDuelWater>(water =>
            {
                water.trigger = water.Get<QuibFunc_OnTriggerEnter>();
                water.inside = water.Get<QuibFunc_OnTriggerStay>();
                water.shark = shark.Object.Get<PlatformDuelPatrol>();
            });
    }
}
