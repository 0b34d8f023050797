/*
 * Holds the fifteen levels as plain data, which TowerLevels turns into templates. Things is called
 * with the level's TowerSite after the floor is laid and before the tower is put up. Way becomes
 * the level's solution, and the guide takes its points from the first two plans. Goal, Way and the
 * things share one set of coordinates, with the ground at -5.5, so moving a rock or a bubble means
 * checking the way against it.
 */
namespace Content.TowerGame;

/// <param name="Name">At most three words.</param>
/// <param name="Goal">The middle between the two joints of the landing stage.</param>
/// <param name="Joints">How many are in the box.</param>
/// <param name="Workers">How many climb along.</param>
/// <param name="Things">What else there is, put into the level.</param>
/// <param name="Way">Where to build to solve it.</param>
internal sealed record TowerPlan(string Name, (float X, float Y) Goal, int Joints, int Workers, Action<TowerSite>? Things, params (float X, float Y)[] Way);

/// <summary>
/// The tower stands on joints at -1 and 1, on ground whose top is at -5.5, with a third joint above them. All beams are 2 long, so a floor
/// is 1.73 high.
/// </summary>
internal static class TowerPlans
{
    /// <summary>
    /// The order is the order of play, and the index also picks the hint and, divided by 3, the
    /// place. A sixteenth plan would need a new hint and a sixth place, or building its level would
    /// run past the end of both lists.
    /// </summary>
    public static readonly TowerPlan[] All =
    [
        new("First Floors", (0.6f, 2.2f), 8, 1, null, (2, -3.4f), (1, -1.7f), (-1, -1.7f), (0, 0), (2, 0)),
        new("Leaning Out", (-3.4f, 2.4f), 9, 1, null, (-2, -3.4f), (-1, -1.7f), (-3, -1.7f), (-2, 0), (-4, 0)),
        new("Under the Roof", (-1.8f, 5.4f), 13, 2,
            site => site.Boulder((-7, 1.6f), (-3.4f, 1.1f), (-0.6f, 1.4f), (0.9f, 0.8f), (0.4f, -0.1f), (-1.8f, -0.3f), (-4, 0.2f), (-7, -0.2f)),
            (2, -3.4f), (1, -1.7f), (3, -1.7f), (2, 0), (4, 0), (3, 1.7f), (1, 1.9f), (2, 3.5f), (0, 3.5f)),
        // The joints that one needs are beside the straight way.
        new("Bubble Lunch", (2.4f, 7.6f), 5, 2, site => site.MoreJoints(3.2f, 0.5f, 9),
            (2, -3.4f), (1, -1.7f), (3, -1.7f), (2, 0), (4, 0), (3, 1.7f), (1, 1.7f), (2, 3.5f), (4, 3.5f), (3, 5.2f)),
        new("Boom!", (0, 6), 13, 2, site =>
        {
            // The three slabs meet at -1.2 and 1.2 and close everything from -5.6 to 5.6. The
            // steps (1, 1.7) and (-1, 1.7) lie inside the middle one, so it has to go before the
            // way can go on.
            site.Ground(-3.4f, 1.3f, 4.4f, 1.2f);
            site.Ground(0, 1.3f, 2.4f, 1.2f);
            site.Ground(3.4f, 1.3f, 4.4f, 1.2f);
            // The beam from (1, -1.7) to (0, 0) passes about 0.2 from the middle of this bubble.
            site.Bomb(0.6f, -0.6f);
        }, (2, -3.4f), (1, -1.7f), (-1, -1.7f), (0, 0), (2, 0), (1, 1.7f), (-1, 1.7f), (0, 3.5f), (2, 3.5f)),
        // Lean against the wind.
        new("Windy Corner", (-2.4f, 7.6f), 15, 2, site =>
        {
            // Blows to the right between -0.5 and 3.5, while the way climbs on the left.
            site.Wind(0, 1.5f, 11.2f, 4, 8);
            // Ends at -1.8 on the left, just beside the step (-2, 3.5).
            site.Rock(-0.2f, 4.6f, 3.2f, 0.9f);
        }, (-2, -3.4f), (-1, -1.7f), (-3, -1.7f), (-2, 0), (-4, 0), (-3, 1.7f), (-1, 1.7f), (-2, 3.5f), (-4, 3.5f), (-3, 5.2f)),
        new("Hot Feet", (2.4f, 7.6f), 15, 3, site =>
        {
            site.Fire(-3.6f, -0.4f);
            // Reaches from -0.6 to 3.4, so the beams up to (2, 3.5) have to cross it.
            site.Ribbon(1.4f, 2.6f);
            site.Rock(0.2f, 4.6f, 3.2f, 0.9f);
        }, (2, -3.4f), (1, -1.7f), (3, -1.7f), (2, 0), (4, 0), (3, 1.7f), (1, 1.7f), (2, 3.5f), (4, 3.5f), (3, 5.2f)),
        // The light is beside the straight way.
        new("Bridge of Light", (-3.6f, 6.4f), 13, 2, site =>
        {
            // The fifth step, (4, 0), is 0.3 from the middle of the bubble. The sixth is over 7
            // away from there, too far for a beam of 2, so the rest of the way counts on the
            // bridge.
            site.Lightning(3.9f, -0.3f);
            site.Rock(1.4f, 3.2f, 4, 0.9f);
        }, (2, -3.4f), (1, -1.7f), (3, -1.7f), (2, 0), (4, 0), (-3.2f, 1), (-1.5f, 2), (-3.2f, 3), (-1.5f, 4), (-3.2f, 5)),
        new("Party Popper", (0, 8), 17, 3, site =>
        {
            site.Popper(2.2f, 5.2f);
            site.Rock(-3.8f, 3.4f, 1.2f, 5);
            site.Rock(4.7f, 4.2f, 1.2f, 4);
            // Covers (0, 0), where a tower going straight up would need a joint, and so sends the
            // way to the right.
            site.Rock(-0.6f, 0.1f, 1.4f, 0.7f);
        }, (2, -3.4f), (1, -1.7f), (3, -1.7f), (2, 0), (4, 0), (3, 1.7f), (1, 1.7f), (2, 3.5f), (0, 3.5f), (1, 5.2f), (-1, 5.2f), (0, 6.9f), (1, 7)),
        new("Hang in There", (-4.2f, 6.6f), 11, 2, site =>
        {
            site.Rock(-1.6f, 3.6f, 2.4f, 0.9f);
            // The nail is just inside the lower side of the rock at 3.15, so the rope seems to
            // hang from it. The joint hangs at 1.6, and that of the next hook at 3.2.
            site.Hook(-1.8f, 3.2f, 1.6f);
            site.Hook(-4.6f, 7.6f, 4.4f);
        }, (-2, -3.4f), (-1, -1.7f), (-3, -1.7f), (-2.4f, -0.6f), (-3.4f, 1.4f), (-4.4f, 1.6f), (-4, 3.2f), (-3.6f, 4.8f)),
        new("Lift Off", (2.8f, 5.2f), 13, 2, site =>
        {
            // The balloon is at (-2.4, 0.4), and the step (-2, 0) is within its reach. The next
            // two steps lie where its rock was.
            site.Balloon(-2, 1.7f, 6.8f, -0.4f);
            // Leaves a gap of 0.3 to the balloon's rock, while a joint is 0.52 across.
            site.Rock(3.9f, 1.7f, 4.4f, 0.9f);
        }, (2, -3.4f), (1, -1.7f), (-1, -1.7f), (0, 0), (-2, 0), (-1, 1.7f), (1, 1.7f), (0, 3.5f), (1.8f, 3.8f)),
        new("Sticky Business", (3, 7), 13, 3, site =>
        {
            site.Rock(-1, 0.8f, 5, 1);
            site.Glue(4.2f, -0.45f);
        }, (2, -3.4f), (1, -1.7f), (3, -1.7f), (2, 0), (4, 0), (3, 1.7f), (4.8f, 1.8f), (4, 3.5f), (2.2f, 3.5f), (3, 5.2f)),
        new("Rush Hour", (0, 8.6f), 17, 3, site =>
        {
            // The middle goes from -4.4 to -0.4, so the right end comes as far as 1.1.
            site.Shuttle(-4.4f, 1.2f, 3, 4, 2.4f);
            // A way below 0 goes to the left, here from 4.6 to 1.2. The step (1, 5.2) lies in its
            // path.
            site.Shuttle(4.6f, 4.8f, 3, -3.4f, 2);
            site.Rock(-0.6f, 0.1f, 1.4f, 0.7f);
        }, (2, -3.4f), (1, -1.7f), (3, -1.7f), (2, 0), (4, 0), (3, 1.7f), (1, 1.7f), (2, 3.5f), (0, 3.5f), (1, 5.2f), (-1, 5.2f), (0, 6.9f), (1, 7)),
        new("Snip Snap", (-3, 6.4f), 16, 2, site =>
        {
            // The rock fills -4.9 to -1.3 between 2.1 and 3, across the left way. That is why the
            // first three steps go right, to the scissors, before the tower grows on the left.
            site.HangingRock(-3.1f, 3, 3.6f, 5, (3.5f, -1));
            site.Rock(2.35f, 2.6f, 6.9f, 0.9f);
        }, (2, -3.4f), (1, -1.7f), (3, -1.7f), (-2, -3.4f), (-1, -1.7f), (-3, -1.7f), (-2, 0), (-4, 0), (-3, 1.7f), (-2, 3.4f), (-4, 3.4f), (-3, 5.1f)),
        new("Up and Away", (-1, 15), 9, 3, site =>
        {
            site.Boulder((-7, 3.6f), (-3, 3.2f), (-1.4f, 2.4f), (-2, 1.5f), (-4, 1.7f), (-7, 0.8f));
            // The way takes 19 joints. The box and one bubble make 18, so both bubbles are needed;
            // this one is 0.4 from the step (2, 0).
            site.MoreJoints(1.6f, 0, 9);
            site.Rock(0.2f, 4.3f, 3.2f, 0.9f);
            site.Ribbon(2, 5);
            site.MoreJoints(1, 7.2f, 9);
            site.Wind(0, 11, 11.2f, 3, -10);
        }, (2, -3.4f), (1, -1.7f), (3, -1.7f), (2, 0), (4, 0), (3, 1.7f), (1, 1.7f), (2, 3.5f), (4, 3.5f), (3, 5.2f), (1, 5.2f), (2, 6.9f), (0, 6.9f),
            (1, 8.6f), (-1, 8.6f), (0, 10.4f), (-2, 10.4f), (-1, 12.1f), (1, 12.1f)),
    ];
}
