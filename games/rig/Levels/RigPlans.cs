namespace Content.Games;

/// <param name="Name">At most three words.</param>
/// <param name="Build">Puts everything into the picture, which is 8.4 wide and goes from -7.5 to 7.5.</param>
/// <param name="Way">Pieces and the magnets to which they go.</param>
internal sealed record RigPlan(string Name, string Mood, string Hint, Action<RigSite> Build, string Way);

internal static class RigPlans
{
    public static readonly RigPlan[] All =
    [
        new("Up and Away", "day", "Drag the balloon to the cage", site =>
        {
            site.Prisoner("girl", 0.4f, 2, 0);
            site.Spy(3.2f, 25);
            site.Balloon("Balloon A", "red", -2.8f);
            site.Show((-2.8f, -3), (-2.4f, -1.6f), (0.4f, -1));
        }, "Balloon A>Ring 1"),
        new("Heavy Metal", "dawn", "", site =>
        {
            site.Prisoner("postman", 0.6f, 4.2f, -0.65f, 0.65f);
            site.Spy(3.3f, 25);
            site.Balloon("Balloon A", "yellow", -3.3f);
            site.Balloon("Balloon B", "red", -1.8f);
            site.Stone("Balloon C", "blue", 0.6f, 2.2f);
        }, "Balloon A>Ring 1|Balloon B>Ring 2"),
        new("Bungee", "day", "", site =>
        {
            site.Prisoner("gardener", -0.4f, 4.2f, 0);
            site.Spy(3, 20);
            site.Spring("Hook", -0.4f, 6.2f);
            site.Balloon("Balloon A", "green", -3);
        }, "Hook>Ring 1"),
        new("Two Stones", "dusk", "", site =>
        {
            site.Prisoner("girl", -1.6f, 2, 0);
            site.Spy(2.4f, 20);
            site.Stone("Balloon A", "red", -1.6f, 2.2f);
            site.Stone("Balloon B", "yellow", 2.4f, 1.6f);
        }, "Balloon B>Ring 1"),
        new("Clockwork", "day", "", site =>
        {
            site.Prisoner("postman", 1.1f, 2, 0.9f);
            site.Motor(-2.1f, 2.4f, 0.8f, 2);
            site.Axle("Axle 1", -0.5f, 2.4f);
            site.Winch(1.1f, 2.4f, 0.8f);
            site.Gear("Gear A", -3.5f, 0.55f);
            site.Gear("Gear B", -1.5f, 0.8f);
            site.Spy(3.6f, 25);
        }, "Gear B>Axle 1"),
        new("Wrong Way Round", "dawn", "", site =>
        {
            site.Prisoner("gardener", 1.1f, 2, 0.9f);
            site.Motor(-1.3f, 2.8f, 0.6f, -2);
            site.Axle("Axle 1", -0.1f, 3.7f);
            site.Axle("Axle 2", -0.7f, 1.76f);
            site.Axle("Axle 3", 0.5f, 1.76f);
            site.Winch(1.1f, 2.8f, 0.6f);
            site.Gear("Gear A", -3.6f, 0.6f);
            site.Gear("Gear B", -2.35f, 0.6f);
            site.Gear("Gear C", -0.85f, 0.9f);
            site.Spy(3.6f, 35);
        }, "Gear A>Axle 2|Gear B>Axle 3"),
        new("Mind Your Head", "dusk", "", site =>
        {
            site.Prisoner("girl", 0.6f, 2, 0);
            site.Spy(3.3f, 30);
            site.Stone("Balloon A", "red", 0.6f, 2.8f);
            site.Clamp("Clamp 1", 0.6f, 0.9f, -25);
            site.Bar("Bar", -2.4f);
        }, "Bar>Clamp 1|Balloon A>Ring 1"),
    ];
}
