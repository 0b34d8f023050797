/*
 * Lists the levels of the rig game in the order in which they are numbered. A plan joins a name
 * and a hint with a function that places its pieces through RigSite, and with its solution as
 * text. RigLevels runs Build once on each hidden template and cuts Way into steps. The solution
 * finds pieces and sockets by name alone, so a name changed in Build has to change in Way too.
 * Within a Build, whatever another piece needs, such as a wheel or a cage, is placed first.
 */
namespace Content.RigGame;

/// <param name="Name">At most three words.</param>
/// <param name="Build">Puts everything into the picture, which is 8.4 wide and goes from the floor at -4.8 up to 6.2.</param>
/// <param name="Way">Pieces and the sockets or places to which they go.</param>
/// <param name="CloseUp">By how much nearer one sees it; then its room is that much smaller.</param>
internal sealed record RigPlan(string Name, string Hint, Action<RigSite> Build, string Way, float CloseUp = 1);

internal static class RigPlans
{
    /// <summary>
    /// The place in the array decides the number, so a plan put in between renumbers those after
    /// it. In Way a bar separates steps, and each &gt; leads on to a socket or a place:
    /// "Powder&gt;2.4,-0.8&gt;-1.4,-0.8&gt;-2.75,-3.4" moves one piece through three places. Wait
    /// is no piece but a pause.
    /// </summary>
    public static readonly RigPlan[] All =
    [
        new("Up and Away", "Drag the balloon to his hat", site =>
        {
            // A close-up of 1.4 leaves 8.4 / 1.4 = 6 of the width, so everything has to stay
            // between -3 and 3.
            site.Hostage("girl", -0.1f);
            site.Spy(2, 22, hasRing: true);
            site.Balloon("Balloon A", -2);
            site.Show((-2, -3.2f), (-1.4f, -1.4f), (0.6f, -1.1f), (2, -1.15f));
            // Names the balloon and the hat, so it follows the calls that make them.
            site.Teach("Balloon A", "Spy Hat");
        }, "Balloon A>Spy Hat", 1.4f),
        new("First Things First", "Don't let him see it", site =>
        {
            site.Hostage("postman", 0.1f);
            site.Cage(0.1f, 2, 0);
            site.Spy(2.4f, 24, hasRing: true);
            site.Balloon("Balloon A", -2.8f);
            site.Balloon("Balloon B", -1.8f);
        }, "Balloon A>Spy Hat|Balloon B>Ring 1", 1.25f),
        new("Follow the Rope", "Which one holds the cage?", site =>
        {
            site.Hostage("girl", -0.3f);
            site.Spy(2, 22);
            // The stone has the girl's x of -0.3 and the trap the spy's x of 2, so the choice of
            // rope decides whom it strikes.
            site.Stone("Rope A", -0.3f, 0.3f, -1.5f, -1.8f);
            site.Trap("Rope B", 2, -0.2f, -2.5f, -0.9f);
        }, "Rope B>-2.3,-3", 1.35f),
        new("Locomotive", "", site =>
        {
            site.Hostage("girl", -3.2f);
            site.Flywheel("Motor", -2.4f, 2.6f, 2.5f);
            // Kept because the fan is driven by this wheel. The wheel stands still until the rod
            // joins its pin to that of the motor.
            var wheel = site.Flywheel("Wheel", 0.2f, 2.6f, 0);
            site.Rod("Rod", 0.9f, 2.6f);
            site.Fan(3.2f, 0.2f, wheel);
            site.Ledge(1.2f, -1, 2, 0.9f);
            site.Spy(1.2f, 24, -1);
            site.Campfire(-1.5f);
            site.Campfire(-0.4f);
        }, "Rod A>Pin of Motor|Rod B>Pin of Wheel"),
        new("Clockwork", "", site =>
        {
            site.Hostage("postman", 0.92f);
            site.Cage(0.92f, 2);
            site.Keg(2.9f, 22);
            site.Motor(-2.2f, 2.6f, 12, 2);
            // Motor, axle and winch are 1.56 apart, which fits two gears of 12 teeth. Gear A has
            // only 8 and is too small to reach both neighbours.
            site.Axle("Axle 1", -0.64f, 2.6f);
            site.Winch(0.92f, 2.6f, 12);
            site.Gear("Gear A", -2.95f, 8);
            site.Gear("Gear B", -1.5f, 12);
        }, "Gear B>Axle 1", 1.2f),
        new("Team Up", "", site =>
        {
            site.Hostage("gardener", 1.5f);
            site.Cage(1.5f, 4.4f, 0);
            site.Keg(3.2f, 26);
            site.Balloon("Balloon A", -3.25f);
            site.Balloon("Balloon B", -2.35f);
            site.Yoke("Yoke", -0.85f);
            site.Spring("Weak Hook", 1.5f, 4.3f, 1.6f, 7, 56);
        }, "Balloon A>Left|Balloon B>Right|Yoke>Ring 1", 1.15f),
        new("Who Gets What?", "", site =>
        {
            site.Hostage("postman", -0.25f);
            site.Spy(1.95f, 28, hasRing: true);
            // Has a name of its own, so that "Spy Hat" in the solution means only the other one.
            site.Spy(-2.75f, 28, name: "Thief", hasRing: true);
            site.Saw(-2.6f, 1.8f);
            site.Balloon("Balloon A", -1.3f);
            site.Powder("Powder", 3.1f);
        }, "Balloon A>Spy Hat|Wait>3|Powder>2.4,-0.8>-1.4,-0.8>-2.75,-3.4", 1.17f),
        new("Fire Drill", "", site =>
        {
            site.Hostage("postman", 0);
            site.Fire(-1.3f);
            site.Fire(1.3f);
            site.Keg(3.5f, 26);
            site.Motor(0, 4.7f, 12, 2);
            site.Axle("Axle 1", 0, 3.14f);
            // Gear B starts on Axle 2, which is also about 1.56 from both Axle 1 and the right
            // gear. Putting Gear A on Axle 1 would close a ring of three meshing wheels, which
            // block each other; so B itself has to move.
            site.Gear("Gear B", 0.78f, 12, site.Axle("Axle 2", 0.78f, 1.79f));
            site.Shower(-1.3f, 0.2f, site.FixedGear("Left", -1.56f, 3.14f, 12));
            site.Cup(2.3f, 0.2f, site.FixedGear("Right", 1.56f, 3.14f, 12), 0.5f);
            site.Gear("Gear A", -3.4f, 12);
        }, "Gear B>Axle 1"),
        new("Spring Cannon", "Pull back, let go", site =>
        {
            site.Hostage("gardener", 0.3f);
            site.Ledge(3.1f, -0.6f, 2, 1);
            site.Spy(3.1f, 30, -0.6f);
            // The solution pulls from (-2.9, -3) to (-3.07, -3.46), about 0.49 straight back along
            // an axis tilted by 20 degrees. That stays within the 0.6 which the launcher's slider
            // allows.
            site.Launcher("Launcher", -2.9f, -3, -20);
        }, "Launcher>-3.07,-3.46"),
        new("Wind It Up", "", site =>
        {
            site.Hostage("girl", 1.2f);
            // Both drums and the rope refer to this cage, so it is made before them.
            var cage = site.Cage(1.2f, 4);
            site.Keg(2.95f, 26);
            site.Drum("Left", -2.6f, 0.8f, 2, cage);
            site.Drum("Right", -1.04f, 0.8f, -2, cage);
            site.Rope("Rope", cage, new(1.2f, 3.6f), site.Hook("Hook", -0.8f, -1.6f));
        }, "Rope>Drum of Left", 1.2f),
        new("Seesaw", "", site =>
        {
            site.Hostage("gardener", -3.05f);
            // The plank reaches from -1.26 to 3.06. The spy at -0.7 is thus on its left end, below
            // the spikes, and the stone at 2.6 hangs over its right end.
            site.Seesaw(0.9f);
            site.Spy(-0.7f, 24, -3.6f);
            site.Spikes(-0.7f, 0.1f, 1.6f, true);
            site.Stone("Rope", 2.6f, 0.6f, 0.6f, -0.4f);
        }, "Rope>1,-1.4"),
        new("Bungee", "", site =>
        {
            site.Hostage("gardener", -0.8f);
            site.StoneOnHostage(4.4f);
            site.Spring("Hook", -0.8f, 3.7f, 2);
            site.Spy(2.45f, 24, hasRing: true);
            site.Balloon("Balloon A", -2.6f);
        }, "Balloon A>Spy Hat|Hook>Ring of Stone", 1.25f),
        new("Bounce", "Balls bounce off the board", site =>
        {
            site.Hostage("postman", -2.4f);
            site.Spy(0.2f, 30);
            // Has to come before the shooter, which looks for its wheel by the name "Motor".
            site.Motor(3, 4.6f, 12, 2);
            site.Shooter(3.2f, 2.2f, "Motor", -5);
            site.Clamp("Clamp 1", -2.3f, -2, -24);
            site.Clamp("Clamp 2", 1, 0.2f, 20);
            site.Board("Board", 2.2f);
        }, "Board>Clamp 1"),
        new("Lift Your Feet", "", site =>
        {
            site.Ledge(-0.9f, -1, 2);
            site.Ledge(2.7f, -1, 2);
            site.Hostage("girl", -0.9f, -1, true);
            site.Spy(2.7f, 30, -1);
            // The ball swings lowest at 5.9 - 6.2 = -0.3 and has a radius of 0.5, so it sweeps
            // closely over the ledges at -1. That is why the balloon lifts the girl before the peg
            // is pulled.
            site.Pendulum("Peg", 0.6f, 5.9f, 6.2f, 42);
            site.Balloon("Balloon A", -2.6f);
        }, "Balloon A>-2.6,1.6>Hat|Peg>-3.4,-2|Wait>7|Balloon A>-3,4.4"),
    ];
}
