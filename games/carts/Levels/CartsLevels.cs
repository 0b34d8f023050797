/*
 * Keeps ten duels in one table and offers them to the loader as six parcels. Each row gives two
 * sides, the captain first, with a seat, wheel places, weapons with their places and the strokes
 * in Lines, and then the settings of the duel. Collections deals the rows out: five parcels carry
 * two levels each, built by CartsArena.Build, and the sixth carries only what CartsArena.EndWheel
 * gives. A level's number is its place in the table plus one, so the order of the rows counts.
 */
using InkCarts;

namespace Content.CartsGame;

/// <summary>Ten duels. Whoever ties everything to everything loses from the third one on.</summary>
public static class CartsLevels
{
    /// <summary>
    /// These names are the first part of a weapon entry, followed by its x and y. In the first row
    /// (Flail, 0.72f, 1.6f) puts the weapon exactly where the captain's stroke ends, so the stroke
    /// ties it on. Move a weapon and the stroke that leads to it has to move along.
    /// </summary>
    private const string Flail = "fine flail", Hammer = "hammer arm", Saw = "saw arm", Ram = "ram arm", Cannon = "cannon arm", Lance = "lance",
        Plough = "plough", Loose = "loose flail";

    /// <summary>
    /// One stroke shaped like an arch, from a foot at x -0.6 over a flat top at 0.98 to a foot at x
    /// 0.6. The feet stand just above wheels at a height of 0.31, and Pillar ends in the middle of
    /// the top. Eight of the ten opponents use it, so a change here alters eight duels at once. The
    /// fourth and the seventh have strokes of their own.
    /// </summary>
    private static readonly (float, float)[] Frame = [(-0.6f, 0.36f), (-0.5f, 0.8f), (-0.2f, 0.98f), (0.2f, 0.98f), (0.5f, 0.8f), (0.6f, 0.36f)];

    /// <summary>For a third wheel: those who have one cannot be pushed away.</summary>
    private static readonly (float, float)[] Pillar = [(0, 0.36f), (0, 0.98f)];

    /// <summary>Before the face of whoever sits at a height of 1.12.</summary>
    private static readonly (float, float)[] Screen = [(0.5f, 0.8f), (0.72f, 1.1f), (0.78f, 1.5f), (0.72f, 1.9f), (0.55f, 2.2f)];

    /// <summary>Thinner, and closer to it.</summary>
    private static readonly (float, float)[] Visor = [(0.45f, 0.8f), (0.55f, 1.2f), (0.55f, 2.05f)];

    /// <summary>
    /// This must stay below Frame, Pillar, Screen and Visor: static fields get their values in the
    /// order of the text, and further up the rows would pick up null for those strokes. CartsPage
    /// relies on the order and the count as well: Levels says 10, and Crew names the opponent by
    /// level number, with the general up to 2, the corsair up to 5, the viking up to 8 and the iron
    /// boxer after that. A row that leaves out a setting such as Ink or Pier keeps what CartsDuel
    /// gives by itself.
    /// </summary>
    private static readonly CartsDuel[] All =
    [
        new(new("captain", (-0.35f, 1.2f), [(-0.8f, 0.36f), (0.4f, 0.36f)], [(Flail, 0.72f, 1.6f)])
        {
            Lines = [[(-0.8f, 0.36f), (-0.72f, 0.8f), (-0.35f, 1.08f), (0.1f, 0.85f), (0.4f, 0.36f), (0.75f, 0.75f), (0.85f, 1.2f), (0.72f, 1.6f)]],
        }, new("general", (0, 1.12f), [(-0.6f, 0.31f), (0.6f, 0.31f)], []) { Lines = [Frame, Visor] }) { Name = "First chariot",
            Hint = "Tie the wheels to the seat" },
        new(new("captain", (-0.1f, 1.65f), [(-1, 0.36f), (-0.25f, 0.36f), (0.6f, 0.36f)], [(Flail, 0.85f, 1.6f)])
        {
            Lines = [[(-1, 0.36f), (-0.75f, 1), (-0.1f, 1.55f), (0.45f, 1.45f), (0.85f, 1.6f), (0.85f, 1), (0.6f, 0.36f)]],
        }, new("general", (-0.1f, 1.12f), [(-0.6f, 0.31f), (0.6f, 0.31f)], [(Ram, 0.5f, 0.75f)]) { Lines = [Frame, Screen] })
            { Name = "The broad one", Hint = "Broad chariots stand" },
        new(new("captain", (-0.4f, 1.12f), [(-0.9f, 0.36f), (0.2f, 0.36f)], [(Hammer, 0.45f, 1f), (Lance, 0.95f, 1.8f)])
        {
            Lines = [[(-0.9f, 0.36f), (-0.75f, 0.8f), (-0.4f, 1), (0, 0.8f), (0.2f, 0.36f), (0.75f, 0.8f), (0.95f, 1.3f), (0.95f, 1.8f)]],
        }, new("corsair", (-0.1f, 1.12f), [(-0.7f, 0.31f), (0, 0.31f), (0.7f, 0.31f)],
            [(Saw, 0.55f, 0.95f)]) { Lines = [Frame, Pillar, Visor] }) { Name = "Long arms", Hint = "Who reaches farther?",
            Ink = 260 },
        new(new("captain", (-0.3f, 1.12f), [(-1, 0.36f), (-0.3f, 0.36f), (0.6f, 0.36f)], [(Plough, 0.95f, 0.75f)])
        {
            Lines = [[(-1, 0.36f), (-0.65f, 0.7f), (-0.3f, 0.36f), (-0.3f, 1), (0.2f, 0.8f), (0.6f, 0.36f), (0.95f, 0.75f)]],
        }, new("corsair", (-0.1f, 1.12f), [(-0.8f, 0.31f), (0, 0.31f), (0.7f, 0.31f)], [(Plough, 0.95f, 0.7f)])
        {
            Lines = [[(-0.8f, 0.31f), (-0.5f, 0.75f), (0, 0.9f), (0.4f, 0.75f), (0.95f, 0.7f)], [(0, 0.31f), (0, 0.8f)], [(0.7f, 0.31f), (0.7f, 0.7f)]],
        }) { Place = "harbour", Name = "On the pier", Hint = "Push him into the water", Tactic = CartsTactic.Push, Pier = 3.4f },
        new(new("captain", (-0.3f, 1.12f), [(-0.9f, 0.36f), (0.4f, 0.36f)], [(Cannon, 0.45f, 1.7f)])
        {
            Lines = [[(-0.9f, 0.36f), (-0.75f, 0.8f), (-0.3f, 1), (0.2f, 0.8f), (0.45f, 0.36f), (0.6f, 0.9f), (0.45f, 1.7f)],
                [(0.5f, 0.5f), (0.9f, 0.6f), (0.9f, 1.1f), (0.6f, 1.2f)]],
        }, new("corsair", (-0.1f, 1.12f), [(-0.6f, 0.31f), (0.6f, 0.31f)], [(Saw, 0.65f, 0.9f)])
        {
            // What he carries before him must be shot away first.
            Lines = [Frame, [(0.5f, 0.8f), (0.7f, 1.2f), (0.7f, 2)]],
        }) { Place = "harbour", Name = "Cannon duel", Hint = "Keep away and let it fire", Tactic = CartsTactic.Shoot, Pier = 6.6f, Apart = 2.6f },
        new(new("captain", (-0.35f, 1.12f), [(-0.9f, 0.36f), (0.4f, 0.36f)], [(Cannon, 0.45f, 2)])
        {
            Lines =
            [
                [(-0.9f, 0.36f), (-0.75f, 0.8f), (-0.35f, 1), (0.1f, 0.8f), (0.4f, 0.36f), (0.5f, 0.8f), (0.4f, 2)],
                [(0.4f, 0.5f), (0.8f, 0.8f), (1, 1.2f), (1, 1.5f), (0.95f, 2), (0.8f, 2.3f)], [(0.95f, 1), (1.18f, 1.2f), (1.18f, 1.6f), (1.1f, 2.1f)],
            ],
        }, new("viking", (0, 1.12f), [(-0.7f, 0.31f), (0, 0.31f), (0.7f, 0.31f)], [(Cannon, 0.5f, 1.7f)])
        {
            Lines = [Frame, Pillar, [(0.5f, 0.8f), (0.5f, 1.7f)], [(0.5f, 0.8f), (0.75f, 1), (0.95f, 1.4f), (0.95f, 2.1f)]],
        }) { Name = "Over the crates", Hint = "Ink is armour, too", Apart = 1.9f, IsBarred = true, Tactic = CartsTactic.Stand },
        new(new("captain", (-0.35f, 1.12f), [(-0.9f, 0.36f), (0.4f, 0.36f)], [(Hammer, 0.55f, 1.5f), (Saw, 0.95f, 0.6f)])
        {
            Lines = [[(-0.9f, 0.36f), (-0.75f, 0.8f), (-0.35f, 1), (0.1f, 0.8f), (0.4f, 0.36f), (0.95f, 0.6f)]],
        }, new("viking", (0, 1.5f), [(-0.6f, 0.31f), (0.6f, 0.31f)], [(Lance, 0.35f, 1.25f)])
        {
            Lines = [[(-0.6f, 0.31f), (-0.3f, 0.55f), (0.3f, 0.55f), (0.6f, 0.31f)], [(0, 0.6f), (0, 1.4f)], [(0, 1), (0.3f, 1.1f), (0.65f, 1.2f)]],
        }) { Place = "castle yard", Name = "By a thread", Hint = "He hangs on one thread" },
        new(new("captain", (-0.2f, 1.12f), [(-1.15f, 0.36f), (-0.5f, 0.36f), (0.15f, 0.36f), (0.8f, 0.36f)], [(Flail, 1, 1.75f)])
        {
            Lines = [[(-1.15f, 0.36f), (-0.8f, 0.75f), (-0.5f, 0.36f), (-0.2f, 1), (0.15f, 0.36f), (0.5f, 0.8f), (0.8f, 0.36f)],
                [(0.5f, 0.8f), (0.9f, 1.3f), (1, 1.75f)]],
        }, new("viking", (-0.12f, 1.12f), [(-0.7f, 0.31f), (0, 0.31f), (0.7f, 0.31f)],
            [(Lance, 0.65f, 1.1f)]) { Lines = [Frame, Pillar, [(0.5f, 0.8f), (0.75f, 1.2f)]] })
            { Place = "castle yard", Name = "Spare wheels", Hint = "Some wheels will be lost" },
        new(new("captain", (-0.4f, 1.12f), [(-0.9f, 0.36f), (0.35f, 0.36f)], [(Loose, 0.9f, 1.7f)])
        {
            Lines = [[(-0.9f, 0.36f), (-0.75f, 0.8f), (-0.4f, 1), (0, 0.8f), (0.35f, 0.36f), (0.8f, 0.9f), (0.9f, 1.5f), (0.8f, 1.7f)]],
        }, new("iron boxer", (0, 1.12f), [(-0.7f, 0.31f), (0, 0.31f), (0.7f, 0.31f)],
            [(Saw, 0.8f, 1.8f)]) { Lines = [Frame, Pillar, [(0.5f, 0.8f), (0.8f, 1.8f)]] })
            { Place = "castle yard", Name = "The flail", Hint = "It swings" },
        new(new("captain", (-0.3f, 1.12f), [(-1, 0.36f), (-0.2f, 0.36f), (0.6f, 0.36f)], [(Plough, 0.95f, 0.8f)])
        {
            Lines = [[(-1, 0.36f), (-0.65f, 0.7f), (-0.2f, 0.36f), (-0.3f, 1), (0.2f, 0.8f), (0.6f, 0.36f), (0.95f, 0.8f), (0.95f, 1.3f), (0.8f, 1.8f),
                (0.5f, 2.3f)]],
        }, new("iron boxer", (0, 1.12f), [(-0.6f, 0.31f), (0.6f, 0.31f)], [(Lance, 1, 1.6f)]) { Lines = [Frame, Pillar, [(0.5f, 0.8f), (1, 1.6f)], Screen] })
            { Place = "castle yard", Name = "Giant wheels", Hint = "Be in the middle in the end", Tactic = CartsTactic.Push, IsHurried = true },
    ];

    /// <summary>
    /// The query counts parts from 0 to 5 while the paths count from 1 to 6, so part 0 becomes
    /// loadcollection1. It is lazy: Parcel.Of runs only when someone walks through the result, and
    /// again on a second walk.
    /// </summary>
    [Parcels]
    public static IEnumerable<Parcel> Collections() => Enumerable.Range(0, 6).Select(static part => Parcel.Of(
        $"divivezeri/inkcarts/prefab/scene/loadcollection{part + 1}.prefab",
        place => place.With<LoadBehaviour>(list =>
        {
            // Only the sixth collection gets the wheel. The loop below still starts for part 5, at
            // index 5, and its own check on part keeps level 6 from being added a second time,
            // since part 0 already has it.
            if (part == 5) list.loadList.Add(CartsArena.EndWheel(place));
            // Steps of five deal the rows out in turn: part 0 takes indexes 0 and 5, which are
            // levels 1 and 6, and part 4 takes 4 and 9, levels 5 and 10. Within a list the lower
            // level comes first. An eleventh row would become a third entry in the first
            // collection.
            for (var level = part; level < All.Length; level += 5)
                if (part < 5) list.loadList.Add(CartsArena.Build(place.Group($"level{level + 1}"), All[level], level + 1));
        })));
}
