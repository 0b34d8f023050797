/*
 * Holds the clips, curves and shorthands from which the skills are written. The extension methods
 * add tracks to a SkillMaker and return it, so they chain with its own methods. Strike is the
 * central one: it raises the hit, plays the blow and shows particles at one moment. Throw and Send
 * only show a flight from one time to another, so a skill adds its Strike for about the time of
 * arrival. Hit numbers count from 1. The static clips are shared by the skills that use them and
 * should not be changed by one.
 */
namespace Content.Battle;

// What several skills say in the same way.
public static partial class Skills
{
    /// <summary>Open wide at once, then gone.</summary>
    private static readonly Moves Swipe = new(Size: Curve.Flat((0, 0.5f), (0.2f, 1.15f)), Turn: Curve.Flat((0, 24), (0.2f, -8)),
        Opacity: Curve.Linear((0, 1), (0.2f, 1), (0.32f, 0)));

    /// <summary>24 to the back.</summary>
    private static readonly Clip Recoil = new Clip("recoil", 0.35f).Add("", "Position", null, Curve.Flat((0, 0), (0.05f, -0.24f), (0.35f, 0)));

    /// <summary>Small, and all at once very large.</summary>
    private static readonly Clip Jack = new Clip("jack", 0.9f).Add("", "Scale", Grown((0, 1), (0.3f, 0.6f), (0.38f, 1.5f), (0.6f, 1.4f), (0.9f, 1)));

    /// <summary>
    /// A quarter of its size from 0.25 to 1.7 s, and full again at 2; a skill that uses it has to
    /// last that long.
    /// </summary>
    private static readonly Clip Tiny = new Clip("tiny", 2).Add("", "Scale", Grown((0, 1), (0.25f, 0.25f), (1.7f, 0.25f), (2, 1)));

    /// <summary>
    /// The same keys twice, for width and height, so that the card keeps its proportions.
    /// </summary>
    private static Curve[] Grown(params (float, float)[] keys) => [Curve.Flat(keys), Curve.Flat(keys)];

    /// <summary>
    /// The clip goes on for 0.25 s after the given time. Rise(0.6f, 0.5f) sinks by 0.36 until 0.4 s
    /// while it grows, jumps to 0.18 above its place at 0.5, when the blow of "foot down" lands,
    /// and rests at 0.75.
    /// </summary>
    private static Clip Rise(float height, float seconds) => new Clip("rise", seconds + 0.25f)
        .Add("", "Position", null, Curve.Flat((0, 0), (seconds * 0.8f, -height * 0.6f), (seconds, height * 0.3f), (seconds + 0.25f, 0)))
        .Add("", "Scale", Grown((0, 1), (seconds * 0.8f, 1.14f), (seconds, 0.97f), (seconds + 0.25f, 1)));

    /// <summary>Swells with each beat.</summary>
    private static Clip Beats(params float[] times)
    {
        // Three keys for each beat: drawn in 0.05 s before, wide on it, at rest 0.08 s after.
        // Beats have to be in rising order and more than 0.13 s apart, or the keys of neighbours
        // cross.
        var keys = times.SelectMany(time => new[] { (time - 0.05f, 0.95f), (time, 1.1f), (time + 0.08f, 1) }).Prepend((0, 1)).ToArray();
        // Takes the last beat for the length, so there must be at least one. Beats at 0.2, 0.35
        // and 0.5 give a clip of 0.6 s.
        return new Clip("beats", times[^1] + 0.1f).Add("", "Scale", Grown(keys));
    }

    /// <summary>Faster and stronger.</summary>
    private static Clip Tremble(float seconds)
    {
        var keys = new List<(float, float)>();
        // The count of keys so far picks the side, -1 for even and 1 for odd, and the way grows
        // with time up to 0.05. The first key is 0, as its time is 0.
        for (var time = 0f; time < seconds; time += 0.035f) keys.Add((time, (keys.Count % 2 * 2 - 1) * 0.05f * time / seconds));
        // The last key puts the card back in its place; without it the clip would stop at the far
        // end of a swing.
        return new Clip("tremble", seconds).Add("", "Position", Curve.Linear([.. keys, (seconds, 0)]));
    }

    /// <summary>
    /// Keeps the size and the rest of Pop and replaces only the turn. Negative turns go the other
    /// way, as the smaller of the two gears in "spare screws" does.
    /// </summary>
    private static Moves Spin(float seconds, float turns) => Moves.Pop(seconds) with { Turn = Curve.Linear((0, 0), (seconds, 360 * turns)) };

    /// <summary>A blow lands, with what one sees and hears of it.</summary>
    private static SkillMaker Strike(this SkillMaker skill, int number, float at, string particles, string sound, float size = 1, Color? color = null) =>
        skill.Hit(number, at).Blow(number, at, sound).Show(number, at, 1, effect => effect.Particles(Spot.Target, particles, size * 0.9f, color));

    /// <summary>A toy flies to each target.</summary>
    private static SkillMaker Throw(this SkillMaker skill, int number, float from, float to, string toy, float size, Vector3 pose, float arc = 0,
        float turns = 0) =>
        skill.Show(number, from, to - from, effect => effect.Toy(Spot.Way, toy, size, EffectMaker.Flight(0, to - from, arc, turns), pose));

    /// <summary>A picture flies to each target.</summary>
    private static SkillMaker Send(this SkillMaker skill, int number, float from, float to, string picture, float size, Color? color) =>
        skill.Show(number, from, to - from, effect => effect.Picture(Spot.Way, picture, size, EffectMaker.Flight(0, to - from, 0.3f), color));

    /// <summary>
    /// Lands 0.12 s after it starts. "roll and run" strikes 0.1 s after each start, just before the
    /// ring is there.
    /// </summary>
    private static SkillMaker Ring(this SkillMaker skill, int number, float from, float size) =>
        skill.Send(number, from, from + 0.12f, "effect/ring", size, Color.Rgb(0xFFE97A));

    /// <summary>
    /// Takes 0.15 s, so the Strike belongs that much later: in "rib solo" the note from 0.05 meets
    /// the blow at 0.2.
    /// </summary>
    private static SkillMaker Note(this SkillMaker skill, int number, float from, int color) =>
        skill.Send(number, from, from + 0.15f, "effect/note", 0.8f, Color.Rgb(color));

    /// <summary>A streak from the hero to the target: too fast for a card.</summary>
    private static SkillMaker Dart(this SkillMaker skill, int number, float from) =>
        skill.Send(number, from, from + 0.1f, "effect/trail", 1.6f, Color.Rgb(0xFFB06B));

    /// <summary>White over gold; below 0 it comes from the other side.</summary>
    private static SkillMaker Slash(this SkillMaker skill, int number, float at, float size) => skill.Show(number, at, 0.35f, effect => effect
        .Picture(Spot.Target, "effect/slash", MathF.Abs(size) * 1.12f, Swipe, Color.Rgb(0xFFB01F), size < 0 ? 180 : 0, order: 3)
        .Picture(Spot.Target, "effect/slash", MathF.Abs(size), Swipe, Color.White, size < 0 ? 180 : 0, order: 4));

    /// <summary>
    /// Aside moves the picture along x, so that several thrusts do not cover each other: "poke poke
    /// poke" uses -0.4, 0 and 0.4.
    /// </summary>
    private static SkillMaker Thrust(this SkillMaker skill, int number, float at, float aside)
    {
        // The fade ends at 0.3 s, the same time that Show gets below; change both together.
        var moves = new Moves(Size: Curve.Flat((0, 0.4f), (0.1f, 1)), Opacity: Curve.Linear((0, 1), (0.12f, 1), (0.3f, 0)));
        return skill.Show(number, at, 0.3f, effect => effect.Picture(Spot.Target, "effect/thrust", 0.9f, moves, Color.White, 90, new(aside, -0.2f)));
    }

    /// <summary>
    /// Only the look of it. It raises no hit, so a skill calls Hit for the same number and time, as
    /// "closed for lunch" does at 0.65.
    /// </summary>
    private static SkillMaker Shields(this SkillMaker skill, int number, float at) => skill
        .Show(number, at, 0.7f, effect => effect.Picture(Spot.Target, "effect/shield", 0.9f, Moves.Pop(0.7f), Color.Rgb(0x8FD0FF)))
        .Flash(number, at, 0.7f, Color.Rgb(0xBFE6FF));

    /// <summary>They turn behind the hero.</summary>
    private static SkillMaker Rays(this SkillMaker skill, float at, float seconds, Color color)
    {
        // Pop gives the size, but its opacity is replaced by a steady 0.6, so the rays come and go
        // by size alone. They turn by 60 degrees in all, however long they last.
        var moves = Moves.Pop(seconds) with { Turn = Curve.Linear((0, 0), (seconds, 60)), Opacity = Curve.Constant(0.6f) };
        // The low order puts them behind the card.
        return skill.Show(1, at, seconds, effect => effect.Picture(Spot.Hero, "effect/rays", 1.6f, moves, color, order: -5));
    }
}
