namespace Content.PillarGame;

/// <param name="Height">Of the tower; two slots to a unit.</param>
/// <param name="Burst">How many knives the rival throws at once, at most. With none there is no rival.</param>
/// <param name="Pause">Seconds that he rests between them, at most.</param>
/// <param name="Own">What guards the player's slots: "T12" turns before slot 12, "S20-40/4" slides before each fourth one from 20 to 40.</param>
/// <param name="Theirs">The same for the rival.</param>
internal sealed record Climb(string Name, int Height, int Burst, float Pause, string Own = "", string Theirs = "");

internal static class PillarTables
{
    public static readonly Climb[] Climbs =
    [
        new("First steps", 25, 0, 0),
        new("Two on a tower", 40, 6, 1.5f),
        new("Let go late", 45, 10, .8f),
        new("The blue shutter", 45, 10, .8f, "T12-84/9", "T16-80/16"),
        new("Red means no", 50, 10, .6f, "T14-94/5 T15-95/5", "T20-90/14"),
        new("Drawers", 50, 10, .4f, "S12-96/4", "S20-90/10"),
        new("Mirror", 55, 10, .25f, "", "T14-100/6"),
        new("Two by two", 55, 10, .2f, "T12-104/5 S14-104/10", "T20-100/12"),
        new("Traffic", 60, 10, .15f, "T12-58/3 S60-116/3", "S20-110/12"),
        new("The sprinter", 70, 6, .2f, "T20-130/7"),
        new("Candy guards", 70, 10, .3f, "T12-134/4 S14-134/8", "T20-130/12"),
        new("To the moon", 80, 12, .05f, "T12-60/3 S62-110/3 T112-156/2", "S50-150/50"),
    ];
}
