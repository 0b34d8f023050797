/*
 * Holds the levels of the recoil game as a table of plans and makes a parcel of each. A plan gives
 * the goal, the hint, the names of the rooms from the top down and a function that furnishes a
 * House. All joins each plan to its place in the table, from which come the number in its path and
 * whether it is day or night; when a parcel is built, light and signs come first, then the shell
 * of the house, then the furniture. The table's order therefore matters: a plan put in between
 * renumbers those behind it.
 */
namespace Content.RecoilGame;

/// <summary>Burglars are in the doll's house, and only the popgun is at home.</summary>
public static class RecoilLevels
{
    /// <summary>From here on it is night.</summary>
    private const int FirstNight = 6;

    /// <summary>What the way out says stands at the lower edge.</summary>
    private const float AboveTheWayOut = 150;

    /// <summary>
    /// Rooms count from 0 at the top, and x is 0 in the middle of the left wing, with the outer
    /// walls at 4.5 to both sides. A floor is given by its middle: "long" at 2.1 covers -0.9 to
    /// 5.1, its end inside the wall, and so carries the burglar at 1.9 and the chest at 4. Whoever
    /// stands on a raised floor needs the same "up" as the floor, as with the short one at 2.2 in
    /// "They throw too". A room number must have a name in the list, or the thing ends up below the
    /// ground.
    /// </summary>
    private static readonly Plan[] Plans =
    [
        new("Shoot to fly", "Tap to shoot", ["attic", "rose room", "mint room"], house => house.Gun(-2, 4.6f, -27)
            .Floor(0, "long", 2.1f).Burglar(1, 0, 1.9f, 15).Chest(0, 4)
            .Floor(1, "long", -2.2f).Burglar(2, 1, -0.3f, 15).Decor("room window", 1, 2.2f, 1.8f).Decor("doll bed", 1, -2.7f, size: 1.1f, z: 0.4f)
            .Decor("doll lamp", 2, 3.7f).Trampoline(2)),
        new("Stay in the air", "Shoot down to rise", ["attic", "lemon room"], house => house.Gun(0, 4.4f, -90)
            .Floor(0, "short", -3.3f).Burglar(1, 0, -3.3f, 45).Floor(0, "short", 3.3f).Burglar(2, 0, 3.3f, 45)
            .Decor("bookshelf", 1, -2.6f, 1.8f).Decor("room window", 1, 2.2f, 1.8f).Trampoline(1)),
        new("Heads count double", "Wait for a head", ["attic", "sky room", "rose room"], house => house.Gun(-2.8f, 4.6f, -60)
            .Floor(0, "long", 1.5f).Chest(0, -0.8f).Burglar(1, 0, 0.5f, 60).Chest(0, 1.8f).Burglar(2, 0, 3.1f, 60)
            .Floor(1, "long", -1.5f).Chest(1, -4.3f).Chest(1, -3).Burglar(3, 1, -1.7f, 60).Chest(1, -0.4f).Decor("room window", 1, 2.4f, 1.8f)
            .Decor("bookshelf", 2, -2.4f, 1.9f).Trampoline(2)),
        new("Mind the panes", "Push yourself aside", ["attic", "mint room", "lemon room"], house => house.Gun(-3, 4.6f, -40)
            .Floor(0, "long", 1.5f).Burglar(1, 0, 0.4f, 50).Burglar(2, 0, 3, 50)
            .Floor(1, "middle", -2.5f).Pane(1, -2.9f, 2.4f).Decor("bookshelf", 1, 2.2f, 2)
            .Pane(2, 3.2f, 2).Trampoline(2, -1.2f, 4.6f)),
        new("Let it fall", "Shoot the rope", ["attic", "rose room", "sky room"], house => house.Gun(-3, 3.6f, 30)
            .Floor(0, "long", 1.5f).Burglar(3, 0, 1.5f, 900).Burglar(1, 0, 2.9f, 900).Anvil(0, 2.2f, 1.2f, 1.9f)
            .Floor(1, "long", -1.5f).Burglar(2, 1, -2, 900).Anvil(1, -2, 1.2f).Decor("room window", 1, 2.4f, 1.8f).Trampoline(2)),
        new("They throw too", "Red signs first", ["attic", "rose room", "mint room"], house => house.Gun(-2.8f, 4.6f, -30)
            .Floor(0, "long", 1.5f).Burglar(2, 0, 2.6f, 60, lv: 2).Chest(0, 0.2f)
            .Floor(1, "long", -1.5f).Burglar(1, 1, -1.8f, 60, lv: 4, reach: 1.6f).Heart(1, 3.2f, 2.2f).Decor("doll bed", 1, -2.7f, size: 1.1f)
            .Floor(2, "short", 3.3f, 2.2f).Burglar(3, 2, 3.3f, 60, lv: 2, up: 2.2f).Trampoline(2, -0.6f, 6)),
        new("Draught", "Fans blow you on", ["attic", "sky room", "mint room"], house => house.Gun(-2.8f, 4.6f, -30)
            .Floor(0, "long", 1.5f).Burglar(1, 0, 2.8f, 70, lv: 2).Pins(0, 0)
            .Fan(1, -4.3f, 3.4f, 1).Floor(1, "long", -1.5f).Burglar(2, 1, -0.6f, 70, lv: 3, reach: 1.4f).Pins(1, -3.6f)
            .Fan(2, 4.3f, 3.4f, -1).Pins(2, -3.8f).Burglar(3, 2, -3.3f, 70, up: 2.2f).Floor(2, "short", -3.3f, 2.2f).Trampoline(2, 1, 5.6f)),
        new("One for four", "Find what is red", ["attic", "lemon room", "rose room", "sky room", "mint room"], house => house.Gun(0, 4.3f, -42)
            .Floor(0, "short", -3.3f).Burglar(1, 0, -3.3f, 400).Floor(0, "short", 3.3f).Burglar(2, 0, 3.3f, 400, lv: 2)
            .Floor(1, "short", -3.3f).Burglar(3, 1, -3.3f, 400, lv: 2).Floor(1, "short", 3.3f).Burglar(1, 1, 3.3f, 400, door: house.Shelf(1, "short", 0, 2.6f))
            .Barrel(1, 0, 2.6f).Floor(2, "short", -3.3f).Floor(2, "short", 3.3f).Heart(2, 3.3f, 2).Decor("bookshelf", 2, -3.4f, 1.5f)
            .Floor(3, "short", -3.3f).Burglar(2, 3, -3.3f, 400, lv: 2).Floor(3, "short", 3.3f).Burglar(3, 3, 3.3f, 400, door: house.Shelf(3, "short", 0, 2.6f))
            .Barrel(3, 0, 2.6f).Trampoline(4, -3.2f, 2.2f).Pane(4, 0, 2.6f).Trampoline(4, 3.2f, 2.2f)),
        new("Go right, then down", "The guard has the key", ["attic", "sky room", "mint room"], house => house.Gun(-2.6f, 4.6f, -25)
            .Floor(0, "long", -1.5f).Floor(0, "middle", 2.8f).Burglar(3, 0, 2.4f, 90, lv: 2, door: house.Door(0, 4.8f)).Passage(0).Wall(1, 4.8f).Wall(2, 4.8f)
            .Decor("room window", 1, 2, 1.8f).Decor("bookshelf", 1, -2.4f, 1.9f).Decor("doll bed", 1, -1.5f, size: 1.1f, z: 0.4f).Decor("doll lamp", 1, 3.7f)
            .Floor(0, "long", 11.1f).Burglar(1, 0, 12, 70, lv: 2)
            .Floor(1, "long", 8.1f).Burglar(2, 1, 7.2f, 70, lv: 4, reach: 1.4f).Heart(1, 12.6f, 2)
            .Trampoline(2, 8.8f, 4.9f).Pane(2, 13.1f, 1.8f), IsWide: true),
        new("The boss is below", "Stay above him", ["attic", "rose room", "sky room", "lemon room"], house => house.Gun(-2.8f, 4.6f, -30)
            .Floor(0, "long", 1.5f).Burglar(1, 0, 2.2f, 70, lv: 2).Trampoline(0, -3, 2.4f, isLast: false)
            .Floor(1, "long", -1.5f).Burglar(2, 1, -1.6f, 70, lv: 4, reach: 1.5f).Trampoline(1, 3, 2.4f, isLast: false).Heart(1, 3.4f, 3)
            .Floor(2, "middle", 2.5f).Burglar(4, 2, 2.4f, 260, lv: 2)
            .Decor("bookshelf", 1, -2.8f, 1.9f).Decor("room window", 2, -2.4f, 1.8f).Decor("doll lamp", 3, 3.9f)
            .Pane(3, -3.4f, 1.9f).Trampoline(3, 1.5f, 4.8f)),
        new("Two barrels", "Each cork hits harder", ["attic", "mint room", "rose room", "lemon room"], house => house.Gun(-2.8f, 4.6f, -35)
            .Floor(0, "long", 1.5f).Burglar(1, 0, 0.6f, 130).Chest(0, 1.8f).Burglar(2, 0, 3.1f, 130)
            .Floor(1, "long", -1.5f).Burglar(3, 1, -1.6f, 130, lv: 4, reach: 1.6f).Heart(1, 3.3f, 2.2f).Decor("room window", 1, 2, 1.8f)
            .Floor(2, "short", -3.3f).Burglar(1, 2, -3.3f, 130, lv: 2).Floor(2, "short", 3.3f).Burglar(2, 2, 3.3f, 130, lv: 2)
            .Decor("bookshelf", 3, 0.6f, 1.9f).Pane(3, -3.4f, 1.9f).Trampoline(3, 1.5f, 4.8f)),
        new("The great hall", "He waits at the far end", ["attic", "rose room", "lemon room"], house => house.Gun(-2.6f, 4.6f, -25)
            .Floor(0, "long", -1.5f).Burglar(1, 0, -0.6f, 110).Burglar(2, 0, 0.9f, 110, lv: 2).Wall(0, 4.8f)
            .Floor(1, "middle", 2.5f).Burglar(3, 1, 2.3f, 110, lv: 3, reach: 1).Heart(1, 3.4f, 3).Wall(1, 4.8f).Decor("bookshelf", 1, -2.6f, 2)
            .Stairwell(1, -3).Floor(1, "long", 7.6f).Floor(1, "middle", 12.6f).Wall(2, -4.75f).Decor("room window", 2, -3, 2)
            .Pane(2, -3.9f, 1).Burglar(1, 2, -0.2f, 110).Heart(2, 3.2f, 2.6f).Decor("bookshelf", 2, 3.6f, 2.2f)
            .Burglar(4, 2, 6.8f, 240, lv: 4, reach: 1).Decor("room window", 2, 11.6f, 2.6f).Trampoline(2, 11, 4.8f).Wall(2, 14.35f), IsWide: true),
        new("Champions at home", "First the one, then the other", ["attic", "sky room", "rose room", "mint room"], house => house.Gun(-2.8f, 4.6f, -30)
            .Floor(0, "long", 1.5f).Burglar(5, 0, 2.2f, 280, lv: 2).Trampoline(0, -3, 2.4f, isLast: false)
            .Floor(1, "long", -1.5f).Burglar(3, 1, -1.6f, 120, lv: 4, reach: 1.5f).Trampoline(1, 3, 2.4f, isLast: false).Heart(1, 3.4f, 3)
            .Floor(2, "middle", 2.5f).Burglar(6, 2, 2.4f, 290, lv: 2)
            .Decor("bookshelf", 1, -2.8f, 1.9f).Decor("room window", 2, -2.4f, 1.8f).Decor("doll lamp", 3, 3.9f)
            .Pane(3, -3.4f, 1.9f).Trampoline(3, 1.5f, 4.8f)),
    ];

    /// <summary>
    /// The index starts at 0 and the names at 1, so the first plan becomes level1 and the last
    /// level13. The plans' functions do not run here; that happens inside each parcel's own
    /// builder.
    /// </summary>
    [Parcels]
    public static IEnumerable<Parcel> All() => Plans.Select((plan, i) => Parcel.Of($"{RecoilGame.Home}prefab/levelcomponents/level{i + 1}.prefab", root =>
    {
        // Compares the number counted from 1: the fifth level still has the playroom light, since
        // 5 is less than 6, and the sixth is the first with the night garden.
        root.Light(i + 1 < FirstNight ? "playroom" : "night garden").With<SceneLight>(light =>
        {
            light.Surroundings.HasShadows = true;
            light.Surroundings.ShadowStrength = 0.5f;
            // The camera stands 20 away from the plane of the house, so shadows must reach well
            // beyond that to be seen in it.
            light.Surroundings.ShadowDistance = 40;
        });
        // Goal and hint go up before the house does; they hang on the root and need nothing from
        // it. The height is set per level because the signs belong to the level, not to the shared
        // game scene.
        root.Signs(plan.Goal, plan.Hint).Object.Get<GameSigns>()!.HintHeight = AboveTheWayOut;
        // The constructor raises walls, roof and ground first, and Build then fills the rooms by
        // their numbers. The house itself is not kept: what it made stays under the root.
        plan.Build(new(root, plan.Rooms, plan.IsWide));
    }));

    /// <summary>
    /// Build is an Action, so the House at the end of a chain is simply dropped. A door is made
    /// within the call that uses it: Shelf or Door runs before its Burglar and hands him the
    /// object, as in "One for four", where the barrel stands on that very shelf at 2.6. IsWide
    /// moves the right wall from 4.5 to 14.1; a plan with something at 8.8 needs it, or that thing
    /// would lie outside the house.
    /// </summary>
    private sealed record Plan(string Goal, string Hint, string[] Rooms, Action<House> Build, bool IsWide = false);
}
