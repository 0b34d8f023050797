/*
 * Holds the twelve levels as data: a name, a mood string, a routine that sets the scene, a line
 * that wins and one that loses. Making All builds no scene; a plan's Build runs only when it is
 * called with a GuardSite. In each plan Hero comes before slingers, cannons and runners, since
 * GuardSite turns and aims those by his place. The ends of a Way often lie 0.3 above the block
 * they are to rest on, such as -4.9 over Ground.
 */
namespace Content.GuardGame;

/// <param name="Name">At most three words.</param>
/// <param name="Build">Puts everything into the picture, which is 8.4 wide and goes from -7.5 to 7.5.</param>
/// <param name="Way">A line that holds.</param>
/// <param name="Mistake">One that does not.</param>
internal sealed record GuardPlan(string Name, string Mood, Action<GuardSite> Build, (float X, float Y)[] Way, (float X, float Y)[] Mistake);

internal static class GuardPlans
{
    /// <summary>Where crates of a grid can stand.</summary>
    private const float Ground = -5.2f;

    private const string Day = "theatre", Night = "theatre night", Winter = "theatre winter";

    /// <summary>
    /// Must stay above All: static fields are filled in the order they are written, so below it
    /// each plan would get null as its mistake. The line is 1 long and far from the character.
    /// </summary>
    private static readonly (float, float)[] Corner = [(-3.9f, 3), (-2.9f, 3)];

    public static readonly GuardPlan[] All =
    [
        new("Loose Sandbags", Day, site =>
        {
            site.Land(0, Ground, 10);
            // These two blocks span 2.1 to 3.5 on either side, so a line from -3.1 to 3.1 at -1.4
            // lies on both as a bridge, over a head no higher than -5.2 + 2.38 = -2.82.
            site.Land(-2.8f, -1.7f, 1.4f);
            site.Land(2.8f, -1.7f, 1.4f);
            site.Hero("girl", 0, Ground);
            site.Stone(-1.15f, 2.5f);
            site.Stone(1.2f, 3.6f);
        }, [(-3.1f, -1.4f), (3.1f, -1.4f)], Corner),
        new("Runaway Wheel", Day, site =>
        {
            site.Scenery("house", -1.7f, 0.3f);
            site.Land(-3.6f, -2.4f, 2);
            site.Land(2.6f, -2.4f, 4);
            site.Land(0, Ground, 10);
            site.Hero("gardener", -1, Ground);
            site.Gear(2.8f, 1.9f);
        }, [(-3.3f, -2.1f), (1.3f, -2.1f)], Corner),
        new("Bad Dog", Day, site =>
        {
            site.Scenery("house", -1.9f, -0.6f, 1.25f);
            site.Scenery("house", 1.9f, -0.9f);
            site.Land(0, Ground, 10);
            site.Hero("postman", -1.9f, Ground);
            site.Dog(3, Ground);
        }, [(1.7f, -4.9f), (-0.4f, -4.9f), (-0.4f, -3)], Corner),
        new("Paint Fight", Winter, site =>
        {
            site.Scenery("house", 0.1f, -1.2f, 1.1f);
            site.Land(-3, -4.2f, 2.6f);
            site.Land(2.4f, -4.2f, 3.8f);
            site.Land(0, -6.6f, 10);
            site.Orchestra(-0.6f, -6.6f);
            site.Hero("waiter", 2.5f, -4.2f);
            site.Slinger(-3, -4.2f);
            site.Stone(2.5f, 2.4f, 0.6f);
        }, [(1.2f, -3.9f), (1.3f, -1.1f), (3.7f, -1.1f), (3.8f, -3.9f)], Corner),
        new("Washing Day", Winter, site =>
        {
            site.Scenery("house", 2.2f, -0.8f, 1.2f);
            site.Land(0, Ground, 10);
            site.Land(-1.6f, -1.5f, 1.1f);
            site.Hero("schoolgirl", 0.1f, Ground);
            site.Cloud(-2.4f, 3.7f);
        }, [(-1.9f, -1.2f), (-0.4f, -1.2f), (3.9f, -4.8f)], Corner),
        new("Circus Post", Day, site =>
        {
            site.Scenery("tent", 0, -1, 1.4f);
            site.Land(-2.9f, -4.4f, 2.8f);
            site.Land(2.6f, -4.4f, 3.4f);
            site.Land(0, -6.6f, 10);
            site.Orchestra(-0.3f, -6.6f);
            site.Hero("clown", 2.6f, -4.4f);
            site.Cannon(-3, -4.4f);
        }, [(1.4f, -4.1f), (1.4f, -1.3f), (3.8f, -1.3f), (3.8f, -4.1f)], Corner),
        new("Wrong Side", Winter, site =>
        {
            site.Scenery("tent", -1.6f, -0.9f, 1.2f);
            site.Land(0, Ground, 10);
            site.Hero("boy", -2, Ground);
            // The urchin hangs 0.38 left of the spring's middle. Spring throws along the way from
            // its foot to the contact: about (-0.38, 1.6) times 5 gives (-1.9, 8), up and to the
            // left, where the character stands.
            site.Spring(1.7f, Ground, 5);
            site.Urchin(1.32f, 3.4f);
        }, [(-0.6f, -4.9f), (-0.6f, -2.2f), (-3.4f, -2.2f), (-3.4f, -4.9f)], Corner),
        // He shoots over her head, and yet it ends there. One line must stop him and the pirate.
        new("Chain Reaction", Day, site =>
        {
            site.Land(0, Ground, 10);
            site.Land(3.2f, -1.1f, 2.2f);
            site.Hero("gardener", -0.5f, Ground);
            // Six crates of 0.8 reach from -5.2 to -0.4. The stone's middle at -5.2 + 5.41 = 0.21
            // leaves its lowest point at -0.39, just clear of them. The slinger's muzzle is at
            // -1.1 + 1.16 + 0.15 = 0.21 too, so his shot meets the stone.
            site.Crates(0.8f, Ground, 6);
            site.Stone(0.8f, Ground + 5.41f, 0.6f);
            site.Slinger(3.5f, -1.1f);
            site.Pirate(-3.4f, Ground);
        }, [(-2, -4.9f), (-1.8f, 1.5f), (2, 1.5f), (2.2f, -0.8f)], Corner),
        new("Over The Wall", Night, site =>
        {
            site.Scenery("castle", 1.7f, -0.5f, 1.3f);
            site.Land(0, Ground, 10);
            site.Land(0, -2.9f, 1.1f);
            site.Hero("waiter", 2.5f, Ground);
            // The bomb starts at (-1.93, -3.28), below the top of the wall at -2.9, and the aim
            // lies past the wall's right edge at 0.55.
            site.Cannon(-3, Ground, (1.3f, -1.9f));
            site.Urchin(2.5f, 2.4f);
        }, [(0, -2.6f), (1.2f, -1.9f), (3.7f, -2.2f), (3.9f, -4.9f)], Corner),
        new("Seesaw", Winter, site =>
        {
            site.Land(0, Ground, 10);
            site.Hero("boy", -2, Ground + 0.4f);
            site.Seesaw(0, Ground, 5.8f, 14);
            site.Stone(2.85f, 3.6f, 0.95f);
            site.Thorns(-1.9f, -0.2f);
        }, [(1.5f, -4.95f), (2.2f, -4.05f), (2.9f, -4.95f)], Corner),
        new("Crossfire", Night, site =>
        {
            site.Scenery("castle", 0, -0.1f, 1.3f);
            site.Land(-3.3f, -4.2f, 1.8f);
            site.Land(0, -4.2f, 3.2f);
            site.Land(3.3f, -4.2f, 1.8f);
            site.Land(0, -6.6f, 10);
            site.Hero("schoolgirl", 0, -4.2f);
            site.Slinger(-3.4f, -4.2f);
            site.Slinger(3.4f, -4.2f);
        }, [(-1.25f, -3.9f), (-1.25f, -1.2f), (1.25f, -1.2f), (1.25f, -3.9f)], Corner),
        new("All At Once", Night, site =>
        {
            site.Scenery("castle", -2, -0.2f);
            site.Scenery("tent", 2, -0.5f);
            site.Land(0, Ground, 10);
            site.Hero("mayor", 0, Ground);
            site.Dog(3.2f, Ground);
            site.Pirate(-3.4f, Ground);
            // A hanging bomb is a Drop, which goes off only on the character, so a line may catch
            // it and carry it.
            site.Bomb(0, 3.2f);
            site.Stone(1.25f, 4.3f);
            site.Urchin(-1.25f, 4.3f);
        }, [(-1.9f, -4.9f), (-1.25f, -1.7f), (1.25f, -1.7f), (1.9f, -4.9f)], Corner),
    ];
}
