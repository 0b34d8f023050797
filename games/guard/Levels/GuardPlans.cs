namespace Content.Games;

/// <param name="Name">At most three words.</param>
/// <param name="Build">Puts everything into the picture, which is 8.4 wide and goes from -7.5 to 7.5.</param>
/// <param name="Way">A line that holds.</param>
/// <param name="Mistake">One that does not.</param>
internal sealed record GuardPlan(string Name, string Mood, Action<GuardSite> Build, (float X, float Y)[] Way, (float X, float Y)[] Mistake);

internal static class GuardPlans
{
    private const float Ground = -3.9f;

    private static readonly (float, float)[] Corner = [(-3.9f, 3), (-2.9f, 3)];

    public static readonly GuardPlan[] All =
    [
        new("Loose Stones", "day", site =>
        {
            site.Land(0, Ground, 10);
            site.Land(-2.3f, -1.2f, 1.2f);
            site.Land(2.3f, -1.2f, 1.2f);
            site.Hero("girl", 0, Ground);
            site.Stone(-0.5f, 3.2f);
            site.Stone(0.6f, 4.2f);
        }, [(-2.6f, -0.9f), (2.6f, -0.9f)], Corner),
        new("Runaway Wheel", "desert", site =>
        {
            site.Land(-3.3f, -2.2f, 2.4f);
            site.Land(2.3f, -2.2f, 4.4f);
            site.Land(0, -4.6f, 10);
            site.Hero("gardener", -1, -4.6f);
            site.Gear(2.9f, 1.5f);
        }, [(-2.9f, -1.9f), (0.9f, -1.9f)], Corner),
        new("Bad Dog", "dawn", site =>
        {
            site.Land(0, Ground, 10);
            site.Hero("postman", -1.8f, Ground);
            site.Dog(3.2f, Ground);
        }, [(1.7f, -3.6f), (-0.3f, -3.6f), (-0.3f, -2)], Corner),
        new("Paint Fight", "desert", site =>
        {
            site.Land(-3, -2.6f, 2.4f);
            site.Land(2.9f, -2.6f, 2.8f);
            site.Land(0, -6.4f, 10);
            site.Hero("waiter", 3.1f, -2.6f);
            site.Slinger(-3.2f, -2.6f);
        }, [(1.75f, -2.3f), (1.75f, -0.3f), (4.1f, -0.3f), (4.1f, -2.3f)], Corner),
        new("Washing Day", "dusk", site =>
        {
            site.Land(0, Ground, 10);
            site.Land(-1.3f, -0.9f, 1);
            site.Hero("schoolgirl", 0.2f, Ground);
            site.Cloud(-2.6f, 4.4f);
        }, [(-1.6f, -0.6f), (-0.5f, -0.6f), (3.6f, -3.55f)], Corner),
        new("Circus Post", "day", site =>
        {
            site.Land(-2.9f, Ground, 2.8f);
            site.Land(2.6f, Ground, 3.4f);
            site.Land(0, -6.6f, 10);
            site.Hero("clown", 2.6f, Ground);
            site.Cannon(-3, Ground);
        }, [(1.4f, -3.6f), (1.4f, -1.5f), (3.8f, -1.5f), (3.8f, -3.6f)], Corner),
        new("Wrong Side", "snow", site =>
        {
            site.Land(0, Ground, 10);
            site.Hero("boy", -2, Ground);
            site.Spring(1.4f, Ground, 5);
            site.Urchin(0.95f, 4);
        }, [(-0.7f, -3.6f), (-0.7f, -1.4f), (-3.4f, -1.4f), (-3.4f, -3.6f)], Corner),
        // He shoots over her head, and yet it ends there.
        new("Chain Reaction", "dawn", site =>
        {
            site.Land(0, Ground, 10);
            site.Land(3.1f, -0.75f, 2.2f);
            site.Hero("gardener", -1.6f, Ground);
            site.Crates(-0.6f, Ground, 6);
            site.Stone(-0.6f, Ground + 4.06f, 0.45f);
            site.Slinger(3.5f, -0.75f);
        }, [(2.7f, -0.45f), (2.2f, -0.45f), (2.2f, 0.9f)], Corner),
        new("Over The Wall", "desert", site =>
        {
            site.Land(0, Ground, 10);
            site.Land(0, -1.8f, 1);
            site.Hero("waiter", 2.4f, Ground);
            site.Cannon(-3, Ground, (1.2f, -1));
        }, [(0, -1.5f), (1.2f, -1.2f), (3.5f, -1.7f), (3.7f, -3.6f)], Corner),
        new("Seesaw", "day", site =>
        {
            site.Land(0, Ground, 10);
            site.Hero("boy", -1.6f, Ground + 0.3f);
            site.Seesaw(0, Ground, 4.4f, 14);
            site.Stone(2.25f, 4.4f, 0.75f);
            site.Thorns(-1.5f, -0.35f);
        }, [(1.75f, -3.65f), (1.75f, -3.02f)], Corner),
        new("Crossfire", "dusk", site =>
        {
            site.Land(-3.3f, -2.6f, 1.8f);
            site.Land(0, -2.6f, 3.2f);
            site.Land(3.3f, -2.6f, 1.8f);
            site.Land(0, -6.4f, 10);
            site.Hero("schoolgirl", 0, -2.6f);
            site.Slinger(-3.4f, -2.6f);
            site.Slinger(3.4f, -2.6f);
        }, [(-1.2f, -2.3f), (-1.2f, -0.3f), (1.2f, -0.3f), (1.2f, -2.3f)], Corner),
        new("All At Once", "night", site =>
        {
            site.Land(0, Ground, 10);
            site.Hero("mayor", 0, Ground);
            site.Dog(3.3f, Ground);
            site.Pirate(-3.4f, Ground);
            site.Bomb(0, 4.2f);
            site.Stone(0.9f, 5);
            site.Urchin(-0.9f, 5);
        }, [(-1.9f, -3.6f), (-1.1f, -1.5f), (1.1f, -1.5f), (1.9f, -3.6f)], Corner),
    ];
}
