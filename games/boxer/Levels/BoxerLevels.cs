/*
 * Builds the ten fights as templates, Level_1 to Level_10, under one parent. Add names the place,
 * the ropes and the foes of each; Begin turns these into scenery, a floor, rope walls, a start for
 * the player and one EnemyCreate point per foe, and returns the level. Where a fight has extras, a
 * helper such as Crates or Spikes takes that returned level and adds to it. The helpers with traps
 * finish by calling Button, which ties a plate on the floor to the trap just made.
 */
using RazoRadidEnter;
using static RazoRadidEnter.EnemyWeaponType;

namespace Content.BoxerGame;

/// <summary>The fights. Each asks for something new.</summary>
internal static class BoxerLevels
{
    /// <summary>
    /// Ropes is the same number as Untouchable in BoxerGame, which the main camera leaves out; the
    /// ropes one sees are a separate toy.
    /// </summary>
    private const int Floor = 4, Ropes = 2;

    /// <summary>
    /// X and Z count from the middle of the floor, whose edge is at 4.5. Look is empty for the
    /// Cannon and DoubleAxe foes.
    /// </summary>
    private sealed record Foe(EnemyWeaponType Weapon, string Look, float X, float Z, bool Waits = false, int Lives = 0);

    public static void Add(Place levels)
    {
        Action<Place> pier = BoxerPlaces.Pier, roof = BoxerPlaces.Roof, hall = BoxerPlaces.Hall;
        // A lone foe is written as new Foe(...): with a single argument, a bare new(...) would be
        // taken for the Foe[] of the params parameter itself. The same holds for level 8.
        Crates(Begin(levels, 1, pier, false, new Foe(None, "timid boxer", 0.5f, 1.3f, Lives: 1)));
        Begin(levels, 2, pier, false, new(None, "harbour boxer", -1.3f, 1.3f, Lives: 1), new(None, "timid boxer", 1.5f, 2, Lives: 1));
        Loose(Begin(levels, 3, pier, false, new(BaseBall, "masked wrestler", -2, 1.2f, Lives: 1), new(None, "biker", 0, 2.4f, Lives: 1),
            new(Plunger, "masked wrestler", 2, 1.2f)),
            "baseball bat", BaseBall, 1.3f, -1.4f);
        // The trailing plain values are Waits and Lives: the Gun foe waits and keeps the default
        // of 0 lives, the CrossBow foe waits and has 1.
        Barrels(Begin(levels, 4, roof, false, new(Gun, "harbour boxer", -2.6f, 2.4f, true), new(CrossBow, "harbour boxer", 2.6f, 2.4f, true, 1),
            new(Plunger, "biker", 0, 1.5f, Lives: 2),
            new(None, "masked wrestler", 0, 3.6f, Lives: 1)));
        Begin(levels, 5, roof, true, new(Shield, "iron boxer", -1.7f, 1.6f), new(Shield, "iron boxer", 1.7f, 1.6f),
            new(BaseBall, "masked wrestler", 0, 3.6f),
            new(BaseBall, "biker", 3.4f, 3.4f, Lives: 1), new(Plunger, "biker", -3.4f, 3.4f, Lives: 1));
        Spikes(Begin(levels, 6, roof, true, new(None, "heavy wrestler", -2.5f, 3), new(BaseBall, "heavy wrestler", 2.5f, 3),
            new(Plunger, "heavy wrestler", 0, 3.6f, Lives: 1),
            new(BaseBall, "biker", 3.6f, 0), new(Plunger, "harbour boxer", -3.6f, -1)));
        OwnCannon(Begin(levels, 7, hall, false, new(Cannon, "", -2.4f, 2.6f, true), new(Cannon, "", 2.4f, 2.6f, true), new(BaseBall, "heavy wrestler", -1, 1),
            new(None, "masked wrestler", 1, 1, Lives: 1), new(BaseBall, "biker", 0, 3.6f, Lives: 1), new(Plunger, "harbour boxer", -3.6f, -0.4f, Lives: 1)));
        Begin(levels, 8, hall, true, new Foe(DoubleAxe, "", 0, 1.6f));
        Hammer(Begin(levels, 9, hall, false, new(BaseBall, "iron boxer", -2, 2.6f), new(Shield, "iron boxer", 2, 2.6f),
            new(CrossBow, "harbour boxer", 0, 3.8f, true, 1),
            new(Gun, "harbour boxer", -3.6f, 0, true), new(None, "heavy wrestler", 0.4f, 1.2f, Lives: 1)));
        Bob(Begin(levels, 10, hall, true, new(DoubleAxe, "", 0, 1.8f), new(CrossBow, "timid boxer", -3.7f, 3.7f, true),
            new(CrossBow, "timid boxer", 3.7f, 3.7f, true),
            new(Plunger, "timid boxer", 3, 0)));
    }

    /// <param name="hasRopes">With ropes round it nobody falls out; without, whoever is pushed over the edge is gone.</param>
    private static Place Begin(Place levels, int number, Action<Place> place, bool hasRopes, params Foe[] foes)
    {
        const float size = 2 * BoxerPlaces.Half;
        var level = levels.Group($"Level_{number}");
        place(level);
        // One unit thick and centred at -0.5, so its top lies at height 0, where the player and
        // the foes are put.
        level.Group("Floor").Box(new(size, 1, size), new(0, -0.5f, 0)).Object.Layer = Floor;
        if (hasRopes)
        {
            level.Put("toys/boxing ropes");
            for (var side = 0; side < 4; side++)
                level.Group("Ropes").Turned(side * 90)
                    .With<BoxCollider>(box =>
                    {
                        // Each wall is 1 thick with its middle at 4.5 + 0.2 = 4.7, so its inner
                        // face stands at 4.2, a little inside the edge. At 14 wide the four
                        // overlap at the corners and leave no gap.
                        box.Size = new(14, 8, 1);
                        box.Offset = new(0, 4, BoxerPlaces.Half + 0.2f);
                        box.Surface = new(0.1f, 0.7f);
                    })
                    .Object.Layer = Ropes;
        }

        // He looks round to the player until the bell.
        level.Group("PlayerRoot").At(-0.5f, 0, -1.9f).Turned(168);
        var enemies = level.Group("EnemyRoot");
        foreach (var foe in foes)
            enemies.Group(foe.Look).At(foe.X, 0, foe.Z).Turned(180).With<EnemyCreate>(point =>
            {
                point.EnemyWeaponType = foe.Weapon;
                point.Look = foe.Look;
                // The sense is turned round here: a foe that Waits gets IsCanMove false. Lives
                // goes over as it is, 0 included.
                point.IsCanMove = !foe.Waits;
                point.Lives = foe.Lives;
            });
        // Handed back so that Add can wrap the call in a helper that puts more into the same
        // level.
        return level;
    }

    /// <summary>Things to run into.</summary>
    private static void Crates(Place level)
    {
        foreach (var (x, z, turn) in new[] { (-3.2f, -0.4f, 20f), (3.3f, 0.2f, -15) })
            level.Toy("crate").At(x, 0, z).Turned(turn).Sized(0.7f).Body(8).With<BoxProxy>();
    }

    /// <summary>A weapon for whoever comes first.</summary>
    private static void Loose(Place level, string toy, EnemyWeaponType type, float x, float z) =>
        level.Toy(toy).At(x, 0.3f, z).Turned(40, 90).With<ColliderSize>(weapon =>
        {
            weapon.EnemyWeaponType = type;
            weapon.isConnect = false;
            // The box is 1.3 long about a middle at 0.5, so it runs from -0.15 to 1.15 along the
            // weapon's own height.
            weapon.centerPos = new(0, 0.5f, 0);
            weapon.sizePos = new(0.3f, 1.3f, 0.3f);
        });

    /// <summary>They stop shots, and can be knocked at somebody.</summary>
    private static void Barrels(Place level)
    {
        // At z -0.4 they stand between the player, who starts at -1.9, and the two shooters of
        // this level at 2.4.
        foreach (var (x, z) in new[] { (-1.7f, -0.4f), (1.7f, -0.4f) }) level.Toy("barrel").At(x, 0, z).Sized(1.1f).Body(5);
    }

    /// <summary>It stands behind the player, and shoots over the middle.</summary>
    private static void OwnCannon(Place level)
    {
        // At z -5.2 it stands beyond the edge of the floor at -4.5, so it takes no room from the
        // fight.
        var cannon = level.Toy("cannon").At(0, 0, -5.2f).Sized(1.2f).Solid();
        cannon.Group("Muzzle").At(0, 0.6f, 1.1f).With<TrapBulletProxy>();
        cannon.With<CannonTrap>();
        // The trap must be on the cannon before this line: Get looks it up there, and the ! only
        // silences the compiler if it is missing.
        Button(level, 4.2f, -2.6f, cannon.Object.Get<CannonTrap>()!);
    }

    /// <summary>Two strips in the middle, and a button for each.</summary>
    private static void Spikes(Place level)
    {
        foreach (var x in new[] { -1.9f, 1.9f })
        {
            var strip = level.Put("toys/spike strip").At(x, 0, 1).Sized(1.4f)
                .Zone(new(2, 1.2f, 0.8f), new(0, 0.6f, 0));
            // The toy has to contain a part named "spikes", at whatever depth; the next line uses
            // it at once.
            var spikes = strip.Object.Transform.FindDeep("spikes")!;
            // Sunk by 0.55 before StabTrap is added, so the trap meets them in their low position.
            spikes.LocalPosition -= new Vector3(0, 0.55f, 0);
            strip.With<StabTrap>(trap => trap.spikes = spikes);
            // The button goes to the same side as its strip: 1.9 * 2.1 = 3.99, still within the
            // edge at 4.5.
            Button(level, x * 2.1f, -3.7f, strip.Object.Get<StabTrap>()!);
        }
    }

    private static void Hammer(Place level)
    {
        var hammer = level.Put("toys/swinging hammer").At(0, 5.9f, 1.4f).Turned(0, 0, 112).Sized(2.5f);
        // Being a child, the zone grows with the hammer: 1.9 * 2.5 = 4.75 below the pivot at 5.9,
        // so it passes about 1.15 above the floor when the hammer hangs straight.
        var head = hammer.Group("Head").Zone(new(1.4f, 0.9f, 0.9f), new(0, -1.9f, 0))
            .With<TrapColliderProxy>();
        var point = level.Group("Point").At(-9, 4, 1.4f);
        hammer.With<HammerTrap>(trap =>
        {
            trap.trapColliderProxy = head.Object.Get<TrapColliderProxy>()!;
            trap.pointTR = point.Object.Transform;
            // Its sign is opposite to the starting roll of 112, and Point lies on the far side, at
            // x -9. Bob mirrors all three signs, so change them together.
            trap.Swing = -190;
        });
        Button(level, -3.4f, -2.8f, hammer.Object.Get<HammerTrap>()!);
    }

    /// <summary>A wrecking ball that waits on one side of the arena.</summary>
    private static void Bob(Place level)
    {
        var bob = level.Put("toys/wrecking ball").At(0, 6.6f, 4).Turned(0, 0, -108).Sized(2.3f)
            .With<SphereCollider>(ball =>
            {
                // Sizes are before scaling by 2.3: the ball hangs 2.38 * 2.3 = 5.47 below its
                // pivot at 6.6, with a radius of about 1.56. Unlike the hammer's zone, it sits on
                // the same object as its trap.
                ball.Radius = 0.68f;
                ball.Offset = new(0, -2.38f, 0);
                ball.IsTrigger = true;
            });
        var point = level.Group("Point").At(9, 4, 4);
        bob.With<BobTrap>(trap => (trap.pointTR, trap.Swing) = (point.Object.Transform, 190));
        Button(level, -4.4f, -4.2f, bob.Object.Get<BobTrap>()!);
    }

    /// <summary>
    /// Takes the trap as ITrap, so one kind of plate serves cannon, spikes, hammer and ball. The
    /// zone reaches from the floor to 1.4 up, and the toy must contain a part named "button".
    /// </summary>
    private static void Button(Place level, float x, float z, ITrap trap)
    {
        var plate = level.Put("toys/floor button").At(x, 0, z)
            .Zone(new(0.8f, 1.4f, 0.8f), new(0, 0.7f, 0));
        plate.With<TrapButton>(button => (button.trapProxy, button.button) = (trap, plate.Object.Transform.FindDeep("button")!));
    }
}
