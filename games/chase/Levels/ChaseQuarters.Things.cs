/*
 * Sets out what stands in each of the eight quarters, one method for each. A plan in All names its
 * method as Fill, and Build calls it with the group that carries Clutter. The method asks for
 * blocks 0 to 3 (upper left, upper right, lower left, lower right) and places things from the
 * middle of the block, x to the right and y up. Clutter has to be on the group beforehand, since
 * Puddle writes into it through the block's parent. The corner rule below binds only plans that
 * keep Corners; fair, winter and playroom bring their own places.
 */
namespace Content.ChaseGame;

internal static partial class ChaseQuarters
{
    // Lower left and upper right of each block belong to what police cars drive into.

    private static void Farm(Place farm)
    {
        var wheat = farm.Block(0);
        foreach (var (x, y) in new[] { (-3.6f, 2.6f), (3.2f, -2.2f) }) wheat.Thing("fine haystack", x, y, 1.9f);
        // They stand at x -2.2, 0.3, 2.8 and 5.3, so the row begins to the right of the lower left
        // corner, which a roadblock takes.
        for (var i = 0; i < 4; i++) wheat.Thing("sunflower", -2.2f + i * 2.5f, -5.4f, 1.7f);
        wheat.Thing("tractor", 2.6f, 3, 2.1f, 70);

        var yard = farm.Block(1);
        yard.House("farmhouse", -2.8f, 3.1f, 2.1f);
        // The radius is 3. Both ducks swim in it, 1 and about 1.8 from its centre, so they have to
        // move along with it.
        yard.Puddle(2, -2.2f, 3);
        yard.Thing("duck", 1, -2.2f, 1.2f, 150);
        yard.Thing("duck", 3.6f, -1.4f, 1, 220);
        yard.Thing("cow", 3.8f, 3.8f, 1.5f, 215);
        yard.Thing("mailbox", -5.6f, -1, 1.8f);
        yard.Thing("chicken", -2.4f, -2, 1.1f, 120);
        yard.Thing("chicken", -1.8f, -5.2f, 1.1f, 210);

        var orchard = farm.Block(2);
        // Three columns by three rows, counted from the lower left: i = 5 is column 2, row 1, so x
        // 4.2 and y 0. Left out are 0 and 8, the corners kept for roadblocks, and 4, the middle,
        // where the farmer stands.
        for (var i = 0; i < 9; i++)
            if (i is not (0 or 4 or 8)) orchard.Thing("apple tree", (i % 3 - 1) * 4.2f, (i / 3 - 1) * 4.2f, 1.9f, i * 77);
        // Folk are things with a clip on top, so a car knocks them away as well. Without a named
        // motion they cheer.
        orchard.Folk("farmer", 0, 0.2f, "wave");

        var soil = farm.Block(3);
        // Two rows of four: i = 5 has i % 4 = 1, which gives x -2.2, y -1.5 and a turn of 315.
        for (var i = 0; i < 8; i++) soil.Thing("pumpkin", -4.6f + i % 4 * 2.4f, i < 4 ? -4.4f : -1.5f, 1.9f, 160 + i * 31);
        soil.House("windmill", 0.4f, 2.6f, 1.9f);
        for (var i = 0; i < 2; i++) soil.Thing("fence", -5 + i * 2.4f, 5.6f, 1.3f);
    }

    private static void Fair(Place fair)
    {
        var ring = fair.Block(0);
        ring.House("circus tent", 0, 0.4f, 2.6f);
        ring.Glow(0, -4, 13);
        // These keep to the middle of the sides, about 6 out, because Rings takes all four corners
        // of this block, about 5.2 out in x and in y.
        foreach (var (x, y) in new[] { (-6f, 0.6f), (6, 0.6f), (0, -6.2f) }) ring.Thing("party balloon", x, y, 1.7f);

        var food = fair.Block(1);
        food.House("cheese stall", -2.6f, 3, 2.1f);
        food.Glow(-2.6f, 0.6f, 10);
        food.Thing("ice cream", 3.4f, 3.6f, 3.2f);
        food.Thing("hot dog", 3.6f, -3.4f, 2.6f, 220);
        food.Folk("chef", -3.6f, -2, "wave");
        food.Folk("clown", 0.6f, -4, "dance");

        // Each call puts Block 2 at the same spot, so the four pieces share one middle.
        fair.Block(2).House("carousel", 0, 0, 1.5f);
        fair.Block(2).Glow(0, 0, 15, 0xFF8FB0);
        // The corner is free here: the fair has its roadblocks only round blocks 0 and 3.
        fair.Block(2).Folk("girl", -5, -5);
        fair.Block(2).Folk("boy", 5, -5);

        var stars = fair.Block(3);
        stars.Thing("circus cannon", 2.6f, 2.4f, 1.8f, 220);
        stars.Thing("elephant", -2.8f, 2.6f, 1.9f, 200);
        stars.Thing("beach ball", -1, -3, 2.2f);
        stars.Thing("cupcake", 4, -3.4f, 2.4f);
    }

    private static void Winter(Place winter)
    {
        var home = winter.Block(0);
        home.House("cottage", -1.6f, 2.2f, 2.5f);
        // The first pine may take the upper right corner, because the only roadblock in winter is
        // the ice in the middle of block 2.
        foreach (var (x, y) in new[] { (4f, 4.6f), (5, 1), (-5.2f, -3) }) home.Thing("pine", x, y, 2.4f);
        home.Thing("snowman", 2, -3.4f, 1.8f);
        home.Glow(-1.6f, -0.6f, 10);
        home.Folk("girl", -1.4f, -4);

        // Block 2 holds the ice, a circle of radius 4.9 (10.6 * 0.46) round its middle. What is
        // placed here is at least 7 from the middle, so it stays on the bank. The side flips
        // signs: the penguin is at -5, 5 in block 1 and at 5, 5 in block 2.
        foreach (var (block, side) in new[] { (winter.Block(1), 1), (winter.Block(2), -1) })
        {
            block.Folk("penguin", -5 * side, 5, "idle");
            block.Thing("pine", 5.4f * side, 5.4f, 2.2f);
            block.Thing("pine", -5.4f, -5.4f * side, 2);
            block.Thing("snow heap", 5.3f, -5.2f, 1.4f);
        }

        var igloo = winter.Block(3);
        igloo.House("igloo", 1.6f, 2.4f, 2.4f);
        igloo.Glow(1.6f, 0.2f, 8);
        igloo.Thing("sledge", -3.4f, -2.4f, 2.2f, 140);
        igloo.Folk("penguin", 1, -3, "wave");
        foreach (var (x, y) in new[] { (-4.6f, 4f), (4.8f, -4.4f), (-1.4f, -5.2f) }) igloo.Thing("pine", x, y, 2.4f);
    }

    private static void Market(Place market)
    {
        var square = market.Block(0);
        // House is about behaviour, not buildings: it marks the fountain as soft, so a car presses
        // it flat instead of sending it flying.
        square.House("fountain", 0, 0, 2.4f);
        // The turns differ by 180 degrees, so the benches look opposite ways, from the two corners
        // that roadblocks leave free.
        foreach (var (x, y, turn) in new[] { (-4.6f, 4.6f, 135f), (4.6f, -4.6f, -45) }) square.Thing("bench", x, y, 1.6f, turn);
        square.Folk("grandmother", -4.6f, -1.6f, "wave");

        var shops = market.Block(1);
        shops.House("shop", -3, 3.4f, 2.2f);
        shops.Thing("umbrella", 3.2f, 2.6f, 2.8f);
        shops.Thing("pineapple", -3.6f, -2.4f, 1.7f);
        shops.Thing("melon", -0.8f, -2.6f, 2);
        shops.Thing("cheese", 2, -3.6f, 2);
        shops.Folk("baker", 0.4f, 0.2f, "wave");

        var stalls = market.Block(2);
        stalls.House("flower stall", -2.6f, 2.8f, 2.2f);
        stalls.House("cheese stall", 2.4f, -3.2f, 2.2f);
        stalls.Folk("tourist", -1.6f, -4.4f, "wave");
        stalls.Thing("basket", -0.6f, -0.6f, 2);

        var park = market.Block(3);
        foreach (var (x, y) in new[] { (-3.8f, -3.8f), (3.8f, -3.8f) }) park.Thing("tree", x, y, 3.2f);
        park.Folk("schoolgirl", -3.6f, 3.4f);
        park.House("statue", 0, 0, 1.9f);
    }

    private static void Harbour(Place harbour)
    {
        // Both water blocks share one layout and differ only in the ship and its size.
        foreach (var (number, ship, size) in new[] { (0, "sailing ship", 2.1f), (3, "raft", 2.2f) })
        {
            var water = harbour.Block(number);
            water.House(ship, 0.4f, 0.6f, size, 205);
            water.Thing("buoy", -4.6f, 3.4f, 2.2f);
            water.Thing("duck", 4, -4.4f, 1.4f, 200);
            // The radius takes in the buoy at 5.7, the duck at 5.9 and even the corner places at
            // 6.6, so the oil drums stand in water too.
            water.Puddle(0, 0, 6.8f);
        }

        var light = harbour.Block(1);
        light.House("lighthouse", 1.4f, 1.8f, 2.3f);
        light.Folk("sailor", -3.2f, -2, "wave");
        light.Thing("crab", 2.4f, -4.2f, 1.5f);
        light.Thing("palm", -4, 3.6f, 2.2f);

        var beach = harbour.Block(2);
        beach.Thing("umbrella", -2.2f, 2.4f, 3);
        beach.Thing("beach ball", 1.8f, 3.4f, 2);
        beach.Thing("surfboard", 4, 0.4f, 2, 150);
        beach.Thing("crab", -4.6f, -0.6f, 1.5f, 210);
        beach.Thing("starfish", 0.6f, -1, 1.4f);
        beach.Folk("tourist", -0.4f, -3.8f, "wave");
    }

    private static void Desert(Place desert)
    {
        var dunes = desert.Block(0);
        // The turn comes from x, so each cactus looks another way: x = -4 gives 70, x = 1 gives
        // 170.
        foreach (var (x, y) in new[] { (-4f, 3.4f), (3.6f, 4.2f), (1, -4), (-5, -0.4f) }) dunes.Thing("cactus", x, y, 2.3f, 150 + x * 20);
        dunes.House("tent", 0.4f, 0.6f, 2.4f, 200);

        var rocks = desert.Block(1);
        // The size is a factor on the model, not a width, so 0.9 here says nothing against the 2.3
        // of a cactus.
        rocks.House("mesa", 1.6f, 1.8f, 0.9f);
        rocks.Thing("snake", -1, -3.8f, 2, 140);
        rocks.Thing("cactus", 4.4f, -4, 2);

        var dig = desert.Block(2);
        dig.Thing("bone", -2.6f, 2.8f, 2.6f, 130);
        dig.Thing("ore cart", 2.6f, 2.4f, 2.2f, 120);
        dig.Folk("miner", 0, -1.2f, "wave");
        dig.Thing("barrel", -4, -3.4f, 2.2f);
        dig.Thing("tnt barrel", 4, -3.6f, 2.2f);

        var oasis = desert.Block(3);
        // The palms stand 5 to 6 from the middle and so stay clear of the water, while the duck at
        // 0.6, 0.6 is in it.
        oasis.Puddle(0, 0, 3.6f);
        foreach (var (x, y) in new[] { (-4.8f, 3.6f), (5, 0.8f), (3.8f, -4.6f) }) oasis.Thing("palm", x, y, 2.5f, 150 + x * 30);
        oasis.Thing("duck", 0.6f, 0.6f, 1.3f, 160);
    }

    private static void Playroom(Place room)
    {
        var star = room.Block(0);
        // A thing and not a house, so it flies when hit, large as it is. In this quarter only the
        // bear and the castle are pressed flat.
        star.Thing("spinning top", 0, 0.4f, 4.2f);
        star.Thing("crayon", -4, 3.6f, 3, 60);
        star.Thing("crayon", 4, -4, 3, 110);
        star.Thing("train engine", 3, 4.4f, 1.5f, 90);

        var bear = room.Block(1);
        bear.House("bear", 0, 0, 4);
        // Corners are free in this quarter, since Gates puts the dice 6.9 from the middle of a
        // block, halfway along its street sides.
        foreach (var (x, y) in new[] { (-4.4f, -4.2f), (4.2f, 4.2f) }) bear.Thing("domino", x, y, 2, 200 + x * 20);

        var ball = room.Block(2);
        ball.Thing("beach ball", 1.6f, 1.4f, 4.4f);
        ball.Thing("drum", -3.6f, -3, 3);
        ball.Thing("puzzle piece", 3.6f, -4, 2.6f);
        ball.Thing("gift", -4, 3.8f, 2.6f);

        var castle = room.Block(3);
        castle.House("castle", 0, 1, 1.7f);
        castle.Thing("rocket car", -3.8f, -4, 1.7f, 70);
        castle.Thing("rabbit", 4, -3.8f, 2);
    }

    private static void Moon(Place moon)
    {
        var crater = moon.Block(0);
        crater.Thing("flag", -1.4f, 1, 2.4f);
        crater.Folk("astronaut", 1.6f, 0, "wave");
        crater.Thing("star", 4.6f, 4.4f, 2);

        var pad = moon.Block(1);
        pad.House("space rocket", 0, 0, 2.4f);
        pad.Glow(0, 0, 14, 0x4BE0D6);
        pad.Thing("barrel", -4.4f, 4, 2);
        pad.Folk("worker", 4.2f, -4, "wave");

        var saucer = moon.Block(2);
        saucer.House("saucer", 0, 0.4f, 2.4f);
        saucer.Glow(0, 0, 13, 0xF08CFF);
        saucer.Folk("moon rogue", -3.6f, -4.4f, "dance");
        saucer.Folk("moon rogue", 3.6f, -4.4f, "dance");

        var rim = moon.Block(3);
        rim.Thing("telescope", -1.6f, 1.6f, 2.6f, 140);
        rim.Thing("gem", 4, -3.6f, 2);
        rim.Thing("star", -4.6f, -4.6f, 2);
    }
}
