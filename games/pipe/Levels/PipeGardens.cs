namespace Content.PipeGame;

/// <summary>
/// A garden. A cell is two signs, cells are one blank apart; the second sign draws the openings. After a point stands a pipe that turns, after
/// an equals sign a rusty one. A, B and C are barrels, a, b and c the trees that want their water. Equal numbers are the mouths of a tunnel.
/// </summary>
/// <param name="Taps">How often each piece is tapped, row by row. There is no other way, and no shorter one.</param>
internal sealed record PipeGarden(string Name, string Hint, string Taps, params string[] Rows);

internal static class PipeGardens
{
    // Each needs one thought, which stands above it.
    public static readonly PipeGarden[] All =
    [
        // Every tap is a quarter turn to the right, and water finds its way.
        new("First water", "Tap a piece to turn it", "1.. ... ... 3..",
            ".└ .─ .┐",
            ".│    .│",
            ".│ a╷ A╵",
            ".┌ .┘"),

        // Bends in a row make a slope.
        new("Stairs", "", "1.1. .... ..2. ..3.",
            ".└ .─ .┌",
            ".└ .┐ .└ .┐",
            "   .└ .└ .│",
            "a╶ .─ .└ A╵"),

        // One piece can feed two trees.
        new("Fork", "One piece can feed two", "...2 1.3. 1... .2.1 ....",
            ".┌ A╴ a╶ .└",
            ".─ .┌ .┘ .│",
            ".─ .┤ .└ .┤",
            ".└ .┌ a╶ .┐",
            "   .└ .┘"),

        // Some pieces stay as they are. Begin with them.
        new("Rust", "Rusty pieces stay", ".112 ...1 1.3. 1... 2...",
            ".┌ .┌ .└ .└",
            "=│ A╵ .│ .─",
            ".─ =┌ .└ a╵",
            ".─ .│ .┌ .─",
            ".┐ .┘ .│ =─"),

        // The short way of one bars the way of the other.
        new("Two colours", "Each tree likes its colour", ".... .2.. ..2. 13.. ..1.",
            "A╶ .┐ B╷ .┐",
            "a╶ .┌ .└ .┐",
            "b╷ .│ .┘ .┘",
            ".┘ .┘ .└ .┐",
            ".│ .└ .│ .┘"),

        // The tree beside the spring drinks last.
        new("Last in the queue", "", "11... ...13 11111 .1... .....",
            ".└ .│ a╴ .└",
            ".├ .┬ a╴ .└ .┘",
            ".─ .┘ .│ .┐ .─",
            ".│ .└ a╴ .┌ .┘",
            ".└ .┤    A╵ .┌"),

        // One colour goes straight, so the other must go right round it.
        new("Round the garden", "", "....2 .1.11 1211. 12... ....1",
            ".│ .─ .┌ .─ .└",
            ".┌ .┌ =└ .┌ .─",
            ".─ .┐ .│ .┐ =│",
            ".┬ .┘ .─ b╴ .│",
            "a╵ =└ B╴ A╶ .┐"),

        // Water goes in here and comes out there.
        new("Tunnel", "Water goes through tunnels", "...12 .1.22 ..... ..111 ..2..",
            "   .└ .┌ .│ .└",
            ".┌ .┌ 1╵ .┘ .┌",
            ".│ .└ .┐ =│",
            ".│ .└ .─ .┘ .┌",
            "1╵ a╶ .┌ .┌ A╵"),

        // Four trees back to back: which drinks from which side?
        new("Four in a corner", "", "..111 .1.2. ...1. ..... 113.1 .131.",
            ".┐ .┌ .│ .│ .┌",
            "   .─ B╷ .┘ .┘",
            "   .└ .┤ .┘ b╴",
            "A╶ .┬ .└ b╴ a╷",
            ".└ .┐ .┐ a╴ .─",
            ".└ .│ .├ .│ .┘"),

        // The tree is next door. The way to it is not.
        new("Next door", "", "..1.. .11.. .1.32 .3... .11.. .231.",
            ".┘ b╷ .└ .┐ 1╷",
            "   .┘ .┐ .│ .│",
            "1╶ .┌ B╷ .┌ .┌",
            ".└ .┌ .┘ .└",
            "a╶ .┌ .└ .┐ .┌",
            ".└ .┐ .└ .┘ A╴"),

        // The tree stands beside its spring, and still its water comes from the other side.
        new("Back entrance", "", "..... .1... .1.21 .1121 ..1.1 ..2.1",
            ".┌ =─ .─ =─ a╴",
            ".└ .├ =│ .┌ b╷",
            "A╶ .┤ .┐ .┘ .┐",
            "a╶ .│ .┐ .┤ .┌",
            ".┐ b╶ .┌ B╵ .─",
            ".┘ =│ .┐ .─ .┐"),

        // Three springs, one middle: give the longest way its place first.
        new("Three colours", "", "11... .1131 1.11. 1.3.. .3... .1.3.",
            ".└ .┌ c╷ .┌ B╴",
            "=│ .┘ .┐ .┌ .┌",
            ".─ b╶ .│ .│ .┘",
            ".─ .┌ .┘ .┌ a╷",
            ".└ .└ C╵ .┌ .┘",
            "A╶ .│ .─ .└ .│"),

        // One tunnel, and behind it a fork.
        new("Under the trees", "", "..... 3121. 3..1. ....1 .32.3 .1... .....",
            ".└ .└ A╷ b╶ .┬",
            ".┐ .│ .├ .┴ .┘",
            ".┌ a╴ a╵ .─ 1╷",
            ".┘ .┐ .┌ .┘ .─",
            "B╶ .┘ .┤ =─ .└",
            ".└ .─ .│ .│ =─",
            ".─ 1╵ b╵ =│"),

        // Right across the garden, and home below it.
        new("There and back", "", "...... ..12.. .3..1. 3.2121 ..31.. ..1... ..13..",
            "1╶ .┐ B╷    A╷ .└",
            ".┘ .│ .┘ .└ .│ .└",
            "b╶ .└ .└ .│ .─ .┌",
            ".┐ c╴ .┤ .┐ .┐ .┌",
            "C╵ .─ .┌ .┌ .┘ a╵",
            "1╶ .─ .┌ =┤    .└",
            ".└ .└ .┘ .└ .┘ =│"),

        // Two tunnels, three colours, hardly a piece to spare.
        new("Waterworks", "", ".1.... .1.2.. ....3. .12.1. ..1..1 3...23 .1.3..",
            ".┘ .└ c╴ .└ 1╷ .└",
            "1╵ .┘ .┐ .┘ .┴ a╴",
            "b╷ .┌ .┘ .│ .┐ 2╴",
            "=│ .─ .┘ .┘ .─ .─",
            ".│ C╵ .─ A╷ .└ .┌",
            ".┌ B╴ .│ .│ .┘ .└",
            "2╶ .│ =┘ .┌ .┘"),
    ];
}
