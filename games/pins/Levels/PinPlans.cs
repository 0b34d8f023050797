/*
 * Holds the levels of the pins game as data. Each plan has a function that puts walls, pins, coins
 * and cups onto a PinSite, and two scripts, one that wins and one that loses. A script is a row of
 * steps parted by "|", each the name of a pin or slide and the seconds to wait, so its names must
 * match those given in the same Build. PinLevels goes through All once to make the level table and
 * once to build the templates.
 */
namespace Content.PinsGame;

/// <param name="Name">At most three words.</param>
/// <param name="Target">How many coins must get into the cups.</param>
/// <param name="Build">Puts everything into the level, whose middle is 0, 0; it is 11 wide, from -10 to 7 high.</param>
/// <param name="Way">The pins that solve it, with seconds to wait after each.</param>
/// <param name="Mistake">Pins that lose it.</param>
internal sealed record PinPlan(string Name, int Target, Action<PinSite> Build, string Way, string Mistake);

internal static class PinPlans
{
    /// <summary>
    /// The place in this array gives the level its number, its row in the table and its backdrop,
    /// so a plan put in between shifts all that follow.
    /// </summary>
    public static readonly PinPlan[] All =
    [
        new("Pocket Money", 30, site =>
        {
            // The left wall is open from 0.8 down to -2.2. Pin C hangs over that gap, from 2.4 to
            // -2, and keeps the coins in.
            site.Wall((-2, 6.4f), (-2, 0.8f));
            site.Wall((-2, -2.2f), (-1.1f, -4.4f));
            site.Wall((2, 6.4f), (2, -2.2f), (1.1f, -4.4f));
            site.Pin("Pin A", 3.1f, 2.4f, 180, 5.2f);
            // At 194 degrees it falls towards the gap, ending near (-2.1, -2.1). With Pin C gone
            // the coins roll out to the mill at -4.
            site.Pin("Pin B", 3.1f, -0.8f, 194, 5.4f);
            site.Pin("Pin C", -2.7f, 2.4f, -90, 4.4f);
            site.Coins(1, 45, false, (-1.6f, 2.9f), (1.6f, 2.9f), (1.6f, 6.3f), (-1.6f, 6.3f));
            site.Cup(0, -8);
            site.Mill(-4, -8.8f);
            site.Friend("girl", 4.2f);
        }, "Pin A 3|Pin B 4", "Pin A 3|Pin C 5"),
        new("Sleepyheads", 42, site =>
        {
            site.Funnel(2, 6.4f, -2, 1.1f, -4);
            site.Pin("Pin A", 3.1f, -1.2f, 180, 5.2f);
            // Holds the upper 30 apart from the lower 28. Neither heap reaches 42 alone, so Pin B
            // goes first and the two mix before Pin A lets them fall.
            site.Pin("Pin B", -3.1f, 2.4f, 0, 5.2f);
            site.Coins(2, 28, true, (-1.6f, -0.7f), (1.6f, -0.7f), (1.6f, 1.9f), (-1.6f, 1.9f));
            site.Coins(3, 30, false, (-1.6f, 2.9f), (1.6f, 2.9f), (1.6f, 5.6f), (-1.6f, 5.6f));
            site.Cup(0, -8);
            site.Friend("professor", 4.2f);
            site.Friend("girl", -4.2f);
        }, "Pin B 2.5|Pin A 4", "Pin A 5"),
        new("The Whirl", 19, site =>
        {
            site.Wall((-4.8f, 6.4f), (-4.8f, 3.4f), (-3.9f, 1.8f));
            site.Wall((-0.4f, 6.4f), (-0.4f, 3.4f), (-1.3f, 1.8f));
            site.Pin("Pin A", 0.2f, 1.2f, 180, 4.8f);
            // Slopes from (4.4, -3.4) to about (-1.5, -5.1), above the cup and down towards the
            // mill. It has to go before Pin A frees the coins.
            site.Pin("Pin B", 4.4f, -3.4f, 196, 6.1f);
            site.Coins(11, 44, false, (-4.4f, 3.8f), (-0.8f, 3.8f), (-0.8f, 6.3f), (-4.4f, 6.3f));
            site.Whirl(0.2f, -2.6f);
            site.Cup(1.2f, -8, 1.05f);
            site.Mill(-2.6f, -8.8f);
        }, "Pin B 1|Pin A 6", "Pin A 8"),

        // What falls straight above the cup is blown past it.
        new("Fresh Breeze", 20, site =>
        {
            site.Wall((-3.3f, 6.4f), (-3.3f, 2.4f));
            site.Wall((2.9f, 6.4f), (2.9f, 2.4f));
            // A small roof that parts the heap. Pin A closes the opening on its left and Pin B the
            // one on its right, which lies above the cup.
            site.Wall((-1, 2), (-0.2f, 3), (0.6f, 2));
            site.Pin("Pin A", -4.1f, 2, 0, 2.9f);
            site.Pin("Pin B", 3.6f, 2, 180, 2.8f);
            site.Wind(-2.4f, 3.6f, 24);
            site.Coins(13, 50, false, (-2.9f, 2.7f), (-0.2f, 3.4f), (2.5f, 2.7f), (2.5f, 6.3f), (-2.9f, 6.3f));
            site.Cup(1.5f, -8);
            site.Mill(-2.4f, -8.8f);
            site.Mill(5, -8.8f);
        }, "Pin A 6", "Pin B 6"),

        new("Jackpot", 300, site =>
        {
            site.Wall((-5.2f, 6.4f), (-5.2f, 1), (-1.4f, -1.6f), (-1.4f, -2.6f));
            site.Wall((5.2f, 6.4f), (5.2f, 1), (1.4f, -1.6f), (1.4f, -2.6f));
            // Closes the neck, which is 2.8 wide. It is the only pin, so there is no wrong order
            // and the mistake is empty.
            site.Pin("Pin A", 3, -2, 180, 4.6f);
            site.SmallCoins(10, 400, (-4.8f, 1.5f), (0, -1.2f), (4.8f, 1.5f), (4.8f, 6.3f), (-4.8f, 6.3f));
            site.Cup(0, -8.4f, 1.3f);
            site.Lights(-9.3f);
        }, "Pin A 12", ""),
        new("Let It Lie", 34, site =>
        {
            site.Funnel(2, 6.4f, 2.4f, 1.1f, 1);
            site.Pin("Pin A", 2.7f, 0.6f, 180, 3.8f);
            // Stands below the mouth of the funnel, between the cups at -3 and 3, so that coins
            // can go to either side.
            site.Bumper(0, -2.6f);
            site.Coins(6, 50, false, (-1.6f, 2.8f), (1.6f, 2.8f), (1.6f, 6.2f), (-1.6f, 6.2f));
            site.Wall((-5.4f, 2.4f), (-5.4f, -5));
            site.Wall((5.4f, 2.4f), (5.4f, -5));
            // Carries the bomb above the left cup. The way to win leaves it alone.
            site.Pin("Pin B", -1.8f, -0.6f, 180, 3.4f);
            site.Bomb(-4, 0.2f);
            site.Cup(-3, -8.2f);
            site.Cup(3, -8.2f);
        }, "Pin A 7", "Pin B 5"),
        new("Double Nap", 62, site =>
        {
            site.Bend((-2, 6.4f), (-2, 3), (-4.6f, 0.8f), (-4.4f, -2), (-1.1f, -4));
            site.Bend((2, 6.4f), (2, 3), (4.6f, 0.8f), (4.4f, -2), (1.1f, -4));
            site.Pin("Pin A", 3.1f, 2.8f, 180, 5.2f);
            site.Pin("Pin B", 2.6f, -4.1f, 180, 4);
            site.Wheel(0, 0.2f);
            // Three heaps of 26 make 78 and the target is 62. Any two give only 52, so Pin A must
            // drop the upper heap onto the others before Pin B opens the neck.
            site.MixedCoins(7, 26, (-1.6f, 3.3f), (1.6f, 3.3f), (1.6f, 6.2f), (-1.6f, 6.2f));
            site.Coins(8, 26, true, (-3.8f, -1.5f), (-1.5f, -2.7f), (-1.5f, -0.6f), (-3.8f, 0.2f));
            site.Coins(9, 26, true, (3.8f, -1.5f), (1.5f, -2.7f), (1.5f, -0.6f), (3.8f, 0.2f));
            site.Cup(0, -8);
        }, "Pin A 6|Pin B 5", "Pin B 6"),
        new("Hot Potato", 30, site =>
        {
            site.Wall((-2, 6.4f), (-2, 1.5f));
            site.Wall((-2, -1.8f), (-2, -5));
            site.Wall((2, 6.4f), (2, -5));
            // Carries the bomb and slopes left to the gap between 1.5 and -1.8, which Pin B
            // covers. With Pin B out the bomb rolls off sideways; with Pin A out first it drops
            // towards the cup.
            site.Pin("Pin A", 3.2f, 0.4f, 196, 5.5f);
            site.Pin("Pin B", -2.7f, 3.4f, -90, 4.7f);
            site.Pin("Pin C", 3.1f, 2.4f, 180, 5.2f);
            site.Bomb(0.2f, 0.7f);
            site.Coins(4, 42, false, (-1.6f, 2.9f), (1.6f, 2.9f), (1.6f, 6.2f), (-1.6f, 6.2f));
            site.Cup(0, -8.4f);
            site.Mill(-4, -8.8f);
            site.Friend("postman", 4.2f);
        }, "Pin B 3|Pin A 1.5|Pin C 4", "Pin A 5"),
        new("Two Potatoes", 30, site =>
        {
            site.Wall((-2, 6.4f), (-2, 3.1f));
            site.Wall((-2, 0), (-2, -5));
            site.Wall((2, 6.4f), (2, -0.4f));
            site.Wall((2, -3.4f), (2, -5));
            // The upper bomb lies here and rolls left, to the gap that Pin B covers.
            site.Pin("Pin A", 3.2f, 2, 196, 5.5f);
            site.Pin("Pin B", -2.7f, 5.2f, -90, 4.8f);
            // The lower bomb lies here and rolls right, to the gap that Pin D covers from below.
            // Both gaps are opened first, then both slopes are pulled, and only then does Pin E
            // free the coins.
            site.Pin("Pin C", -3.2f, -1.4f, -16, 5.5f);
            site.Pin("Pin D", 2.7f, -5.4f, 90, 4.8f);
            site.Pin("Pin E", 3.1f, 3.9f, 180, 5.2f);
            site.Bomb(0.2f, 2.4f);
            site.Bomb(-0.2f, -1);
            site.Coins(12, 40, false, (-1.6f, 4.4f), (1.6f, 4.4f), (1.6f, 6.9f), (-1.6f, 6.9f));
            site.Cup(0, -8.2f, 0.9f);
            site.Mill(-4, -8.8f);
            site.Mill(4, -8.8f);
        }, "Pin B 3|Pin D 3|Pin A 1|Pin C 1|Pin E 4", "Pin C 5"),
        new("Slide Rule", 30, site =>
        {
            site.Funnel(2.4f, 6.4f, 4, 1.1f, 2.4f);
            site.Pin("Pin A", 2.9f, 1.9f, 180, 4);
            // At -28 degrees it ends near x = -1.8, left of the funnel's mouth. Unless it is moved
            // first, the coins fall past it to the mills, as the cup is away at 3.4.
            site.Slide("Slide A", -4.8f, -1.6f, 3.4f, -28, 4);
            site.Coins(5, 45, false, (-2, 4.4f), (2, 4.4f), (2, 6.3f), (-2, 6.3f));
            site.Cup(3.4f, -8);
            site.Mill(-0.6f, -8.8f);
            site.Mill(-3.6f, -8.8f);
        }, "Slide A 1.5|Pin A 5", "Pin A 6"),

        // For once a bomb is what one needs.
        new("Hungry Hole", 28, site =>
        {
            site.Wall((-4, 6.4f), (-4, 2.6f));
            site.Wall((-0.6f, 6.4f), (-0.6f, 1.8f));
            site.Wall((0.6f, 6.4f), (0.6f, 1.8f));
            site.Wall((4, 6.4f), (4, 2.6f));
            site.Wall((-5.4f, 1.4f), (-1.2f, -0.4f));
            site.Wall((5.4f, 1.4f), (1.2f, -0.4f));
            site.Pin("Pin A", -4.25f, 2.2f, 0, 3.4f);
            site.Pin("Pin B", 4.25f, 2.2f, 180, 3.4f);
            site.Coins(14, 42, false, (-3.6f, 2.7f), (-1, 2.7f), (-1, 6.3f), (-3.6f, 6.3f));
            // Pin B sends it down the right ramp into the hole, which lies straight above the cup.
            // The coins on the left follow only after that, or the hole gets them.
            site.Bomb(2.4f, 3.2f);
            site.Hole(0, -3.2f);
            site.Wall((-2.5f, -2.4f), (-1.1f, -5));
            site.Wall((2.5f, -2.4f), (1.1f, -5));
            site.Cup(0, -8);
        }, "Pin B 4|Pin A 6", "Pin A 6"),

        // The cup is far below. Who saw on which side?
        new("Long Way Down", 25, site =>
        {
            site.Tall(-17);
            site.Funnel(2, 6.4f, 2, 1.1f, -1);
            site.Pin("Pin A", 3.1f, 2.4f, 180, 5.2f);
            site.Coins(15, 40, false, (-1.6f, 2.9f), (1.6f, 2.9f), (1.6f, 6.2f), (-1.6f, 6.2f));
            site.Wall((-3.3f, -5.6f), (-3.3f, -9.4f));
            site.Wall((3.3f, -5.6f), (3.3f, -9.4f));
            // A roof that parts whatever arrives: Pin B opens the left side and Pin C the right.
            site.Wall((-1, -9.8f), (0, -8.8f), (1, -9.8f));
            site.Pin("Pin B", -4.1f, -9.8f, 0, 3);
            site.Pin("Pin C", 4.1f, -9.8f, 180, 3);
            site.Coins(16, 24, true, (-2.9f, -9.2f), (0, -8.3f), (2.9f, -9.2f), (2.9f, -7.2f), (-2.9f, -7.2f));
            // Keeps the two sides apart down to -20.4. The cup is on the left and the mill on the
            // right, so the choice between Pin B and Pin C is final.
            site.Wall((0, -10.6f), (0, -20.4f));
            // Both sides get the same ledges, mirrored by the sign of x: the first runs from 5.2
            // to 2.2 on the right and from -5.2 to -2.2 on the left.
            foreach (var side in new[] { -1, 1 })
            {
                site.Wall((side * 5.2f, -12.2f), (side * 2.2f, -13.5f));
                site.Wall((side * 0.3f, -15.6f), (side * 3.1f, -17));
                site.Wall((side * 5.3f, -15.6f), (side * 5.3f, -18.8f), (side * 4.3f, -20.8f));
            }

            site.Neighbour("professor", -3.9f, -3.6f);
            site.Neighbour("girl", 3.9f, -3.6f);
            site.Cup(-3.2f, -25);
            site.Mill(3.4f, -25.8f);
        }, "Pin A 6|Pin B 7", "Pin A 6|Pin C 7"),
    ];
}
