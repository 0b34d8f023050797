using RazoRadidEnter;
using static RazoRadidEnter.EnemyWeaponType;

namespace Content.Games;

/// <summary>The fights. Each asks for something new.</summary>
internal static class BoxerLevels
{
    private const int Floor = 4, Ropes = 2;

    private sealed record Foe(EnemyWeaponType Weapon, string Look, float X, float Z, bool Waits = false, int Lives = 0);

    public static void Add(Place levels)
    {
        Crates(Ring(levels, 1, "day", 2.3f, new Foe(None, "timid boxer", 0, 2.6f, Lives: 2)));
        Mill(Island(levels, 2, "desert", new(None, "harbour boxer", -1.6f, 2.4f, Lives: 1), new(None, "timid boxer", 1.8f, 3, Lives: 1)));
        Loose(Ring(levels, 3, "dawn", 2.5f, new(BaseBall, "biker", -3, 1), new(Plunger, "masked wrestler", 3, 1), new(BaseBall, "masked wrestler", 0, 3.4f, Lives: 1),
            new(None, "harbour boxer", 4.3f, -3), new(Plunger, "biker", -4.3f, -3)), "baseball bat", BaseBall, 1.3f, -1.4f);
        Barrels(Island(levels, 4, "snow", new(Gun, "harbour boxer", -2.6f, 2.4f, true), new(CrossBow, "harbour boxer", 2.6f, 2.4f, true), new(Plunger, "biker", 0, 1.5f, Lives: 1),
            new(None, "masked wrestler", 0, 4, Lives: 1)));
        Ring(levels, 5, "day", 2.5f, new(Shield, "iron boxer", -1.7f, 1.6f), new(Shield, "iron boxer", 1.7f, 1.6f), new(BaseBall, "masked wrestler", 0, 4.2f, Lives: 1),
            new(BaseBall, "biker", 4, 3.8f), new(Plunger, "biker", -4, 3.8f));
        Spikes(Ring(levels, 6, "dusk", 2.6f, new(None, "heavy wrestler", -2.5f, 3), new(BaseBall, "heavy wrestler", 2.5f, 3), new(Plunger, "heavy wrestler", 0, 3.8f, Lives: 1),
            new(BaseBall, "biker", 3.6f, 0), new(Plunger, "harbour boxer", -3.6f, -1)));
        OwnCannon(Island(levels, 7, "night", new(Cannon, "", -2.4f, 2.6f, true), new(Cannon, "", 2.4f, 2.6f, true), new(BaseBall, "heavy wrestler", -1, 1),
            new(None, "masked wrestler", 1, 1, Lives: 1), new(BaseBall, "biker", 0, 3.6f, Lives: 1), new(Plunger, "harbour boxer", -3.6f, -0.4f, Lives: 1)));
        Ring(levels, 8, "night", 2.6f, new Foe(DoubleAxe, "", 0, 2.5f));
        Hammer(Island(levels, 9, "dusk", new(BaseBall, "iron boxer", -2, 2.6f), new(Shield, "iron boxer", 2, 2.6f), new(CrossBow, "harbour boxer", 0, 4, true),
            new(Gun, "harbour boxer", -3.6f, 0, true), new(None, "heavy wrestler", 0.4f, 1.2f, Lives: 1)));
        Bob(Ring(levels, 10, "night", 2.8f, new(DoubleAxe, "", 0, 2.5f), new(CrossBow, "timid boxer", -4, 4, true), new(CrossBow, "timid boxer", 4, 4, true),
            new(Plunger, "timid boxer", 3, 0)));
    }

    /// <summary>Ropes round it: nobody falls out.</summary>
    private static Place Ring(Place levels, int number, string mood, float size, params Foe[] foes)
    {
        const float height = 1.2f, top = 0.53f;
        var level = Begin(levels, number, mood, -top * height, foes);
        for (var side = 0; side < 4; side++)
        {
            var corner = level.Put("toys/ring corner").At(0, -top * height, 0).Turned(side * 90);
            corner.Object.Transform.LocalScale = new(size, height, size);
            var wall = level.Group("Ropes").Turned(side * 90).With<BoxCollider>(box => (box.Size, box.Offset, box.Surface) = (new(14, 8, 1), new(0, 4, 1.93f * size + 0.3f), new(0.1f, 0.7f)));
            wall.Object.Layer = Ropes;
        }

        level.Group("Floor").With<BoxCollider>(box => (box.Size, box.Offset) = (new(5 * size, 1, 5 * size), new(0, -0.5f, 0))).Object.Layer = Floor;
        foreach (var (x, z, turn) in new[] { (-1f, 1.25f, 180f), (0, 1.25f, 180), (1, 1.25f, 180), (-1.35f, 0.4f, 90), (1.35f, 0.4f, -90) })
            level.Put("toys/spectators").At(x * size * 2.2f, -top * height, z * size * 2.4f).Turned(turn).Sized(1.7f);
        return level;
    }

    /// <summary>Whoever is pushed over the edge is gone.</summary>
    private static Place Island(Place levels, int number, string mood, params Foe[] foes)
    {
        const float size = 4.2f, radius = 1.48f * size;
        var level = Begin(levels, number, mood, -14, foes);
        level.Put("toys/floating island").Sized(size);
        // Six beams across make twelve corners, as round as the island.
        for (var turn = 0; turn < 180; turn += 30)
            level.Group("Floor").Turned(turn).With<BoxCollider>(box => (box.Size, box.Offset) = (new(radius * 1.93f, 1, radius * 0.52f), new(0, -0.5f, 0))).Object.Layer = Floor;
        foreach (var (x, y, z, scale) in new[] { (-9f, -6f, 4f, 1.6f), (9, -8, 9, 2), (-8, -9, -4, 1.5f), (8, -5, -3, 1.2f) }) level.Put("toys/cloud").At(x, y, z).Sized(scale);
        return level;
    }

    private static Place Begin(Place levels, int number, string mood, float ground, Foe[] foes)
    {
        var level = levels.Group($"Level_{number}");
        // One looks at it from far away.
        level.Put($"grounds/{mood}").At(0, ground, 0).With<SceneLight>(light => (light.Surroundings.FogStart, light.Surroundings.FogEnd) = (62, 130));
        level.Group("PlayerRoot").At(0, 0, -2.6f);
        var enemies = level.Group("EnemyRoot");
        foreach (var foe in foes)
            enemies.Group(foe.Look).At(foe.X, 0, foe.Z).Turned(180).With<EnemyCreate>(point =>
                (point.EnemyWeaponType, point.Look, point.IsCanMove, point.Lives) = (foe.Weapon, foe.Look, !foe.Waits, foe.Lives));
        return level;
    }

    /// <summary>Things to run into.</summary>
    private static void Crates(Place level)
    {
        foreach (var (x, z, turn) in new[] { (-3.2f, -0.4f, 20f), (3.3f, 0.2f, -15) })
            level.Toy("crate").At(x, 0, z).Turned(turn).Sized(0.7f).Body(8).With<BoxProxy>();
    }

    /// <summary>On an island of its own, out of reach.</summary>
    private static void Mill(Place level)
    {
        level.Put("toys/floating island").At(3.4f, -1, 9.2f).Sized(0.9f);
        var mill = level.Toy("windmill").At(3.4f, -1, 9.2f).Turned(190).Sized(0.9f);
        mill.Object.Transform.FindDeep("sails")!.Object.Add<RotateProxy>();
    }

    /// <summary>A weapon for whoever comes first.</summary>
    private static void Loose(Place level, string toy, EnemyWeaponType type, float x, float z) =>
        level.Toy(toy).At(x, 0.3f, z).Turned(40, 90).With<ColliderSize>(weapon =>
            (weapon.EnemyWeaponType, weapon.isConnect, weapon.centerPos, weapon.sizePos) = (type, false, new(0, 0.5f, 0), new(0.3f, 1.3f, 0.3f)));

    /// <summary>They stop shots, and can be knocked at somebody.</summary>
    private static void Barrels(Place level)
    {
        foreach (var (x, z) in new[] { (-1.7f, -0.4f), (1.7f, -0.4f) }) level.Toy("barrel").At(x, 0, z).Sized(1.1f).Body(5);
    }

    /// <summary>It stands behind the player, and shoots over the middle.</summary>
    private static void OwnCannon(Place level)
    {
        var cannon = level.Toy("cannon").At(0, 0, -5.2f).Sized(1.2f).Solid();
        cannon.Group("Muzzle").At(0, 0.6f, 1.1f).With<TrapBulletProxy>();
        cannon.With<CannonTrap>();
        Button(level, 4.2f, -2.6f, cannon.Object.Get<CannonTrap>()!);
    }

    /// <summary>Two strips in the middle, and a button for each.</summary>
    private static void Spikes(Place level)
    {
        foreach (var x in new[] { -1.9f, 1.9f })
        {
            var strip = level.Put("toys/spike strip").At(x, 0, 1).Sized(1.4f).With<BoxCollider>(box => (box.Size, box.Offset, box.IsTrigger) = (new(2, 1.2f, 0.8f), new(0, 0.6f, 0), true));
            var spikes = strip.Object.Transform.FindDeep("spikes")!;
            spikes.LocalPosition -= new Vector3(0, 0.55f, 0);
            strip.With<StabTrap>(trap => trap.spikes = spikes);
            Button(level, x * 2.1f, -3.7f, strip.Object.Get<StabTrap>()!);
        }
    }

    private static void Hammer(Place level)
    {
        var hammer = level.Put("toys/swinging hammer").At(0, 5.9f, 1.4f).Turned(0, 0, 112).Sized(2.5f);
        var head = hammer.Group("Head").With<BoxCollider>(box => (box.Size, box.Offset, box.IsTrigger) = (new(1.4f, 0.9f, 0.9f), new(0, -1.9f, 0), true)).With<TrapColliderProxy>();
        var point = level.Group("Point").At(-9, 4, 1.4f);
        hammer.With<HammerTrap>(trap => (trap.trapColliderProxy, trap.pointTR, trap.Swing) = (head.Object.Get<TrapColliderProxy>()!, point.Object.Transform, -190));
        Button(level, -3.4f, -2.8f, hammer.Object.Get<HammerTrap>()!);
    }

    /// <summary>A wrecking ball that waits on one side of the arena.</summary>
    private static void Bob(Place level)
    {
        var bob = level.Put("toys/wrecking ball").At(0, 6.6f, 4).Turned(0, 0, -108).Sized(2.3f)
            .With<SphereCollider>(ball => (ball.Radius, ball.Offset, ball.IsTrigger) = (0.68f, new(0, -2.38f, 0), true));
        var point = level.Group("Point").At(9, 4, 4);
        bob.With<BobTrap>(trap => (trap.pointTR, trap.Swing) = (point.Object.Transform, 190));
        Button(level, -4.4f, -4.2f, bob.Object.Get<BobTrap>()!);
    }

    private static void Button(Place level, float x, float z, ITrap trap)
    {
        var plate = level.Put("toys/floor button").At(x, 0, z).With<BoxCollider>(box => (box.Size, box.Offset, box.IsTrigger) = (new(0.8f, 1.4f, 0.8f), new(0, 0.7f, 0), true));
        plate.With<TrapButton>(button => (button.trapProxy, button.button) = (trap, plate.Object.Transform.FindDeep("button")!));
    }
}
