/*
 * Builds the clips of crowd toys by keying the position, turn and scale of one child, with times
 * in seconds. Breathe and Run loop, Throw does so by choice, and Fall plays once. Run and Throw
 * can also raise "FireBullet" at a set moment of the motion.
 */
namespace Content;

/// <summary>Motions for crowds: their toys are in one piece, the child "Body" of what carries the animator.</summary>
internal static class Hops
{
    private const float HopTime = 0.4f;

    public static Clip Breathe()
    {
        var clip = new Clip("breathe", 2.4f, isLoop: true);
        var wide = Curve.Flat((0, 1), (1.2f, 0.99f), (2.4f, 1));
        clip.Tracks.Add(new("Body", "Scale", wide, Curve.Flat((0, 1), (1.2f, 1.03f), (2.4f, 1)), wide) { IsFactor = true });
        return clip;
    }

    /// <summary>In hops, with a shot now and then.</summary>
    public static Clip Run(int hops, bool shoots = true)
    {
        // Sway and step change sign at each landing, so only an even count ends as it began and
        // loops without a jerk: 2 hops sway -7, 7, -7 over 0.8 s.
        var clip = new Clip("run", hops * HopTime, isLoop: true);
        var height = new List<(float, float)>();
        var sway = new List<(float, float)>();
        var tall = new List<(float, float)>();
        var step = new List<(float, float)>();
        for (var i = 0; i <= hops; i++)
        {
            var at = i * HopTime;
            height.Add((at, 0));
            sway.Add((at, i % 2 == 0 ? -7 : 7));
            tall.Add((at, 0.88f));
            step.Add((at, i % 2 == 0 ? -1 : 1));
            // The last landing closes the clip; another key in the air would lie beyond its
            // length.
            if (i == hops) break;
            height.Add((at + HopTime / 2, 0.42f));
            tall.Add((at + HopTime / 2, 1.06f));
        }

        clip.Add("Body", "Position", Curve.Constant(0), Curve.Flat([.. height]), Curve.Constant(0));
        clip.Add("Body", "Turn", Curve.Constant(8), Curve.Constant(0), Curve.Flat([.. sway]));
        clip.Tracks.Add(new("Body", "Scale", null, Curve.Flat([.. tall]), null) { IsFactor = true });
        // In the air the other leg comes ahead.
        clip.Tracks.Add(new("Size", "CrowdLook.Step", Curve.Flat([.. step])));
        // The shot falls at 0.6 s, the top of the second hop, so a clip that shoots needs at least
        // two hops.
        return shoots ? clip.AddEvent(HopTime * 1.5f, "FireBullet") : clip;
    }

    /// <summary>
    /// Leans back until "at", lunges within 0.1 s and is upright 0.35 s after it. Keys stay in
    /// order only if "at" is above 0 and "at" + 0.35 is below the length.
    /// </summary>
    public static Clip Throw(string name, float length, float at, bool isLoop = true)
    {
        var clip = new Clip(name, length, isLoop);
        clip.Add("Body", "Position", Curve.Constant(0), Curve.Constant(0), Curve.Flat((0, 0), (at, -0.15f), (at + 0.1f, 0.25f), (at + 0.35f, 0), (length, 0)));
        clip.Add("Body", "Turn", Curve.Flat((0, 0), (at, -14), (at + 0.1f, 14), (at + 0.35f, 0), (length, 0)), Curve.Constant(0), Curve.Constant(0));
        // Halfway through the lunge; a throw that plays once raises no event.
        return isLoop ? clip.AddEvent(at + 0.05f, "FireBullet") : clip;
    }

    /// <summary>Onto the back, and away after a while.</summary>
    public static Clip Fall()
    {
        var clip = new Clip("fall", 3);
        clip.Add("Body", "Position", Curve.Constant(0), Curve.Flat((0, 0), (0.18f, 0.9f), (0.4f, 0.35f)), Curve.Flat((0, 0), (0.4f, -0.7f)));
        clip.Add("Body", "Turn", Curve.Flat((0, 0), (0.4f, -88)), Curve.Constant(0), Curve.Constant(0));
        // Gone at 2.9 s, just before the clip ends at 3; the shadow takes the same curve and
        // shrinks along.
        var size = Curve.Flat((0, 1), (2.3f, 1), (2.9f, 0));
        clip.Tracks.Add(new("Body", "Scale", size, size, size) { IsFactor = true });
        clip.Tracks.Add(new("", "BlobShadow.Radius", size) { IsFactor = true });
        return clip;
    }
}
