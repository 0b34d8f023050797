/*
 * Lists duels as data: a name, a hint, a pace, a weapon and one or more bouts. Each bout is a
 * function that places people and obstacles only once it is called with a DuelSite.
 */
using DiviveZeri.JaroPlatformDuel;

namespace Content.Games;

/// <param name="Pace">Seconds between two shots of an opponent.</param>
/// <param name="Bouts">What stands there in each.</param>
internal sealed record DuelPlan(string Name, string Hint, float Pace, EWeaponType Weapon, params Action<DuelSite>[] Bouts)
{
    /// <summary>
    /// The numbers after a toy are x, the height of the top it stands on, and z, which grows away
    /// from the player.
    /// </summary>
    public static readonly DuelPlan[] All =
    [
        new("First Duel", "Tap on your opponent", 3.2f, EWeaponType.GunA, site => site.Foe("musketeer", 0.9f, 2.2f, 5)),
        new("High and Low", "", 2.8f, EWeaponType.GunA,
            site => site.Foe("musketeer", -0.6f, 3.6f, 6),
            site =>
            {
                site.Foe("star trooper", -1.5f, 1.6f, 5);
                site.Foe("musketeer", 1.7f, 3.4f, 7);
            }),
        new("Powder Keg", "Walls stop bullets. Barrels don't.", 3, EWeaponType.GunA, site =>
        {
            site.Foe("star trooper", -1.7f, 2, 6);
            site.Foe("musketeer", 1.1f, 2, 7);
            site.Steel(1.1f, 2, 5.7f);
            // It stands about 1.5 from the musketeer, inside the boomRange of 2.4 that Keg sets,
            // but over 4 from the trooper.
            site.Keg(2.6f, 2, 6.8f);
        }),
        new("Brick by Brick", "Bricks break at the second shot", 2.6f, EWeaponType.GunA,
            site =>
            {
                site.Foe("musketeer", 0.9f, 2.2f, 6.6f);
                // Same x and top as the musketeer and 1.2 nearer to the player, so the bricks
                // stand right in the line to him.
                site.Bricks(0.9f, 2.2f, 5.4f);
            },
            site =>
            {
                site.Foe("star trooper", -1.5f, 3, 7);
                site.Foe("musketeer", 1.6f, 1.8f, 6.6f);
                site.Bricks(1.6f, 1.8f, 5.4f);
            }),
        new("Four at Once", "Hold to go on shooting", 2.4f, EWeaponType.GunB, site =>
        {
            site.Foe("musketeer", -2.2f, 2.6f, 7);
            site.Foe("star trooper", -0.6f, 1.4f, 5.4f);
            site.Foe("musketeer", 0.8f, 3.8f, 8);
            site.Foe("star trooper", 2.2f, 2, 6.4f);
        }),
        new("Round the Corner", "Rubber throws bullets back", 3, EWeaponType.GunA, site =>
        {
            site.Foe("star trooper", 0.4f, 3.9f, 9.4f);
            site.Foe("musketeer", -1.3f, 2, 7.4f);
            site.Steel(-1.3f, 2, 6.1f);
            site.Rubber(2, 2, 7.4f);
        }),
    ];
}
