namespace Content.Games;

/// <param name="Start">Where the ball begins: x from -2 to 2, z from -4 to 6.</param>
/// <param name="Build">Puts onto it what is in the way.</param>
/// <param name="Shot">One that gets there: degrees to the right of straight ahead, and its strength up to 1.</param>
internal sealed record SlideBoard((float X, float Z) Start, (float X, float Z) Hole, Action<Tray> Build, (float Angle, float Strength) Shot);

internal static class SlideBoards
{
    public static readonly SlideBoard[] All =
    [
        new((0, -3.2f), (0, 4.4f), _ => { }, (0, 0.9f)),
        new((-1.2f, -3.2f), (-1.2f, 4.4f), tray => tray.Wall((Tray.Left, 0.6f), (0.5f, 0.6f)), (42, 0.9f)),
        new((0, -3.2f), (0, 4.6f), tray =>
        {
            tray.Spikes(-0.6f, 1);
            tray.Spikes(0.6f, 1);
        }, (26, 0.9f)),
        new((-1.3f, -3.2f), (1.3f, 4.8f), tray =>
        {
            tray.Wall((Tray.Left, -0.6f), (0.3f, -0.6f));
            tray.Wall((Tray.Right, 2.4f), (-0.3f, 2.4f));
        }, (54, 0.9f)),
        new((-1.2f, -3.2f), (1.2f, -3), tray =>
        {
            tray.Wall((0, Tray.Near), (0, 3.4f));
            tray.Wall((Tray.Left, 4.4f), (-0.5f, Tray.Far));
            tray.Wall((0.5f, Tray.Far), (Tray.Right, 4.4f));
        }, (-19, 1)),
        new((0, -3.2f), (0, 5), tray =>
        {
            tray.Kicker(-0.75f, 0.1f);
            tray.Kicker(0.75f, 0.1f);
            tray.Kicker(0, 2.3f);
        }, (-27, 0.9f)),
        new((0, -3.2f), (0, 4.8f), tray =>
        {
            tray.Wall((Tray.Left, 1.4f), (-0.9f, 1.4f));
            tray.Wall((Tray.Right, 1.4f), (0.9f, 1.4f));
            tray.Shuttle(tray.Spikes(-1.3f, 2.4f), 2.6f, 2.2f);
        }, (0, 0.9f)),
        new((1.4f, -3.2f), (-1.3f, 4.8f), tray =>
        {
            tray.Wall((0.4f, Tray.Near), (0.4f, 0.8f), (-1.1f, 2.4f));
            tray.Cushion(1.5f, 5.2f, 45);
            tray.Spikes(0.3f, 5.9f);
        }, (-38, 0.9f)),
        new((-1.7f, -3.2f), (1.55f, -1.5f), tray =>
        {
            tray.Wall((0, Tray.Near), (0, 2.6f));
            tray.Curve([.. Enumerable.Range(0, 9).Select(i => (-2.3f * MathF.Cos(i * MathF.PI / 8), 2.8f + 2.3f * MathF.Sin(i * MathF.PI / 8)))]);
        }, (0, 1)),
        new((0, -3.2f), (0, 4.6f), tray =>
        {
            tray.Ramp(-1, 0.4f, 0.5f);
            foreach (var x in new[] { -1.65f, -0.55f, 0.55f, 1.65f }) tray.Spikes(x, 1.3f);
        }, (0, 0.9f)),
    ];

    /// <summary>The boards of each level, from the top down.</summary>
    public static readonly (string Name, string Mood, int[] Boards)[] Levels =
    [
        ("First Fling", "day", [1, 2]),
        ("Mind The Spikes", "dawn", [3, 2]),
        ("Round The Bend", "desert", [4, 5]),
        ("Pinball", "candy fair", [6, 3]),
        ("Good Timing", "snow", [7, 4]),
        ("Down The Stairs", "playroom", [8, 6, 5]),
        ("The Big Curve", "day", [9, 5]),
        ("Take Off", "dawn", [10, 9]),
    ];
}
