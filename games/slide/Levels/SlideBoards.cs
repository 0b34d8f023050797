namespace Content.SlideGame;

/// <param name="Start">Where the ball begins: x from -2 to 2, z from -4 to 6.</param>
/// <param name="Build">Puts onto it what is in the way.</param>
/// <param name="Shot">One that gets there: degrees to the right of straight ahead, its strength up to 1, and when to let go if something moves.</param>
/// <param name="Cycle">Seconds after which all that moves is where it was.</param>
/// <param name="IsCourse">The track lies inside of the tray.</param>
internal sealed record SlideBoard(
    (float X, float Z) Start, (float X, float Z) Hole, Action<Tray> Build, (float Angle, float Strength, float Moment) Shot, float Cycle = 0,
        bool IsCourse = false);

internal static class SlideBoards
{
    public static readonly SlideBoard[] All =
    [
        new((0, -3.2f), (0, 4.4f), _ => { }, (0, 0.85f, 0)),
        new((-1.4f, -3.2f), (1.5f, 3.2f), _ => { }, (24, 0.8f, 0)),
        new((-1.2f, -3.2f), (-1.2f, 4.4f), tray => tray.Wall((Tray.Left, 0.6f), (0.5f, 0.6f)), (34, 0.9f, 0)),
        new((0, -3.2f), (0, 4.6f), tray =>
        {
            tray.Spikes(-0.6f, 1);
            tray.Spikes(0.6f, 1);
        }, (-23, 0.8f, 0)),
        new((-1.3f, -3.2f), (1.3f, 4.8f), tray =>
        {
            tray.Wall((Tray.Left, -0.6f), (0.3f, -0.6f));
            tray.Wall((Tray.Right, 2.4f), (-0.3f, 2.4f));
        }, (53, 0.95f, 0)),
        new((-1.2f, -3.2f), (1.2f, -3), tray =>
        {
            tray.Wall((0, Tray.Near), (0, 3.4f));
            tray.Wall((Tray.Left, 4.4f), (-0.5f, Tray.Far));
            tray.Wall((0.5f, Tray.Far), (Tray.Right, 4.4f));
        }, (-2, 1, 0)),
        new((0, -3.2f), (0, 5), tray =>
        {
            tray.Kicker(-0.75f, 0.1f);
            tray.Kicker(0.75f, 0.1f);
            tray.Kicker(0, 2.3f);
        }, (25, 0.8f, 0)),
        new((0, -3.2f), (0, 4.8f), tray =>
        {
            tray.Wall((Tray.Left, 1.4f), (-0.9f, 1.4f));
            tray.Wall((Tray.Right, 1.4f), (0.9f, 1.4f));
            tray.Shuttle(tray.Spikes(-1.3f, 2.4f), 2.6f, 2);
        }, (0, 0.8f, 1.5f), 4),
        new((1.4f, -3.2f), (-1.3f, 4.8f), tray =>
        {
            tray.Wall((0.4f, Tray.Near), (0.4f, 0.8f), (-1.1f, 2.4f));
            tray.Cushion(1.5f, 5.2f, 45);
            tray.Spikes(0.3f, 5.9f);
        }, (-2, 0.8f, 0)),
        // One big bend.
        new((-1.7f, -3.2f), (1.55f, -1.5f), tray =>
        {
            tray.Wall((0, Tray.Near), (0, 2.6f));
            tray.Curve(Tray.Arc(0, 3.6f, 2.15f, -90, 90));
        }, (1, 0.9f, 0)),
        new((0, -3.2f), (0, 4.6f), tray =>
        {
            tray.Ramp(-1, 0.4f, 0.5f);
            foreach (var x in new[] { -1.65f, -0.55f, 0.55f, 1.65f }) tray.Spikes(x, 1.3f);
        }, (1, 0.9f, 0)),
        new((0, -3.2f), (0, 4.8f), tray =>
        {
            tray.Wall((Tray.Left, 1), (-1.5f, 1));
            tray.Wall((Tray.Right, 1), (1.5f, 1));
            tray.Mill(0, 1, 2.5f, 45);
        }, (-7, 0.95f, 1), 4),
        // Two gates, one of which is always open.
        new((0, -3.2f), (0, 4.8f), tray =>
        {
            tray.Wall((-0.5f, 0.6f), (0.5f, 0.6f));
            tray.Riser(-1.4f, 0.6f, 1.6f, 1.5f);
            tray.Riser(1.4f, 0.6f, 1.6f, 1.5f, 1.5f);
            tray.Wall((-0.9f, 2.8f), (0.9f, 2.8f));
        }, (-21, 0.85f, 0), 3),
        new((0, -3.2f), (0, 4.8f), tray => tray.Rubber((-1.1f, 1.6f), (1.1f, 1.6f), (0, 3.2f)), (-20, 0.65f, 0)),
        // From one bend into the next.
        new((-1.75f, -3.4f), (1.7f, 5), tray =>
        {
            tray.Curve([(-2.3f, -1.4f), .. Tray.Arc(-0.2f, 0.2f, 1.9f, -90, 0, 5), (0.1f, 2.12f)]);
            tray.Curve([.. Tray.Arc(0.4f, 3.2f, 1.85f, 180, 90, 5), (2.3f, 4)]);
            tray.Wall((-0.9f, Tray.Near), (-0.9f, -0.4f));
        }, (1, 0.8f, 0)),
        // A snail's shell.
        new((1.85f, -3.4f), (0, 1.4f), tray =>
        {
            tray.Curve([(2.34f, 0.2f), .. Enumerable.Range(0, 16).Select(i => Tray.Arc(0, 1.4f, 2.2f - i * 0.085f, 90 - i * 30, 0, 1)[0])]);
            tray.Wall((1.3f, Tray.Near), (1.3f, 0.2f));
        }, (1, 0.8f, 0)),
        // Too hard a shot ends on the lawn.
        new((0, -3), (0, 0.95f), tray =>
        {
            tray.Loop([.. Tray.Arc(0, 0, 1.75f, -90, 90, 6), .. Tray.Arc(0, -2.1f, 1.75f, 90, 270, 6)]);
            tray.Ramp(-2.3f, -0.6f, 0.7f, 0, 3.2f);
            tray.Spikes(-0.6f, -0.1f);
            tray.Spikes(0.6f, -0.1f);
        }, (1, 0.8f, 0), 0, true),
        // Traffic.
        new((0, -3.4f), (0, 5), tray =>
        {
            tray.Shuttle(tray.Spikes(-1.5f, -0.6f), 3, 2);
            tray.Shuttle(tray.Spikes(1.5f, 1.2f), -3, 2);
            tray.Shuttle(tray.Spikes(-1.5f, 3), 3, 2);
        }, (0, 0.8f, 3.5f), 4),
        // The cushion has to be where the ball arrives.
        new((-1.6f, -3.2f), (1.5f, -2.6f), tray =>
        {
            tray.Wall((0, Tray.Near), (0, 1.8f));
            tray.Shuttle(tray.Cushion(-1.5f, 5.2f), 3, 2);
            tray.Spikes(-1.65f, 5.9f);
            tray.Spikes(-0.55f, 5.9f);
            tray.Spikes(0.55f, 5.9f);
            tray.Spikes(1.65f, 5.9f);
        }, (-21, 0.8f, 1.5f), 4),
    ];

    /// <summary>The boards of each level, from the top down, and its colours: floor, trail of the ball, aim.</summary>
    public static readonly (string Name, string Mood, int[] Boards, int Floor, int Ball, int Light)[] Levels =
    [
        ("First Fling", "day", [1, 2], 0xFFEBC4, 0xF0564A, 0x7A58D1),
        ("The Big Curve", "dawn", [10, 15], 0xFFE0D2, 0xF0564A, 0x7A58D1),
        ("Pinball", "candy fair", [7, 4], 0xFFDDEB, 0xF0564A, 0x7A58D1),
        ("Off The Wall", "desert", [3, 9], 0xFFF0BE, 0xF0564A, 0x2F86F0),
        ("Snail's Pace", "day", [16, 5], 0xE4F7D0, 0xF0564A, 0x7A58D1),
        ("Take Off", "snow", [11, 5], 0xB4DCFF, 0xF0564A, 0x7A58D1),
        ("Not Too Hard", "day", [17, 14], 0xFFF3D6, 0xF0564A, 0x7A58D1),
        ("Open And Shut", "playroom", [13, 3], 0xFFEBC4, 0xF0564A, 0x7A58D1),
        ("Round The Bend", "desert", [5, 6], 0xFFF0BE, 0xF0564A, 0x2F86F0),
        ("Windmill", "dawn", [12, 11], 0xFFE6C8, 0xF0564A, 0x2F86F0),
        ("Good Timing", "candy fair", [8, 12], 0xFFE0EE, 0xF0564A, 0x7A58D1),
        ("Rush Hour", "snow", [18, 19, 13], 0xC9CCFF, 0xF0564A, 0x2F86F0),
    ];
}
