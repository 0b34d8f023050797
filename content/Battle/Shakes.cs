/*
 * Gives a stage an Animator whose triggers make the camera and the bars tremble. Add builds the
 * controller: a resting state, and for each entry of Kinds a trigger and two states with the same
 * movement, which lead back to rest when they end. SkillMaker.Shake sends a trigger by name, so
 * the names in Kinds must match the words that the skills use. Make samples a fading sine into the
 * clip.
 */
namespace Content.Battle;

/// <summary>Lets a stage tremble. Skills name the strength.</summary>
internal static class Shakes
{
    /// <summary>In units; the bars have others.</summary>
    private static readonly (string Name, float Strength, float Seconds)[] Kinds = [("light", 0.05f, 0.2f), ("heavy", 0.12f, 0.28f), ("great", 0.2f, 0.4f),
        ("giant", 0.26f, 0.5f)];

    /// <summary>
    /// Steps is keys per second. It must stay a float: with whole numbers 1 / Steps would be 0 and
    /// the loop in Shake would not end.
    /// </summary>
    private const float Steps = 30, Bars = 100;

    public static void Add(SceneObject stage)
    {
        // The state "still" has no clip; the shakes name it as the place to go at their end.
        var controller = new AnimatorController { Name = "Stage", States = [new("still", null)] };
        foreach (var (name, strength, seconds) in Kinds)
        {
            controller.Parameters.Add(new(name, ParameterKind.Trigger));
            // The twin state: the trigger "light" leads from "light" to "light again", and from
            // there back to "light", each with its clip from the beginning.
            var again = $"{name} again";
            // A blow during a shake begins it anew.
            foreach (var (state, other) in new[] { (name, again), (again, name) })
                controller.States.Add(new(state, Make(strength, seconds), new AnimatorTransition(other, new Condition(name)) { Seconds = 0 },
                    AnimatorTransition.AtEnd("still")));
            controller.FromAnywhere.Add(new(name, new Condition(name)) { Seconds = 0 });
        }

        stage.Add<Animator>().Controller = controller;
    }

    private static Clip Make(float strength, float seconds)
    {
        var clip = new Clip("shake", seconds);
        // The two sines start 1.8 radians apart. With equal starts the camera would only go to and
        // fro on one slanted line.
        var across = Shake(0.3f);
        var up = Shake(2.1f);
        Move("Camera", 1);
        // The bars go against the camera, in their own measure: the 0.12 of "heavy" becomes at
        // most 12 for them.
        Move("CanvasHud/Bars", -Bars);
        return clip;

        Curve Shake(float start)
        {
            var curve = new Curve();
            // The power lets the shake die away: halfway through, 0.5 to the power of 1.5 leaves
            // about 35% of the strength. As start is not 0, the first key is already off centre.
            for (var time = 0f; time < seconds; time += 1 / Steps)
                curve.Add(new(time, strength * MathF.Pow(1 - time / seconds, 1.5f) * MathF.Sin(start + time * 71)));
            // The loop stops before the end, so this key brings everything home.
            curve.Add(new(seconds, 0));
            return curve;
        }

        void Move(string path, float factor) => clip.Tracks.Add(new(path, "Position", across.Times(factor), up.Times(factor)) { Rest = Curve.Constant(1) });
    }

}
