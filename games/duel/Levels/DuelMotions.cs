/*
 * Makes the one animator controller that duellists share. Lasting conditions are flags that lead
 * from Ready to a state and back, while shots and hits are triggers that cut in from anywhere and
 * return to Ready at their end.
 */
namespace Content.DuelGame;

/// <summary>How duellists move: by what happens to them.</summary>
internal static class DuelMotions
{
    /// <summary>
    /// Name serves as both trigger and state. Speed stretches the same recoil: at 2.5 it takes 0.4
    /// of its time.
    /// </summary>
    private static readonly (string Name, string Motion, float Speed)[] Moments =
        [("Shoot1", "recoil", 1), ("Shoot2", "recoil", 2.5f), ("Shoot3", "recoil", 0.7f), ("BeHit", "hit", 1)];

    public static AnimatorController Make(Place art)
    {
        var made = new AnimatorController { Name = "Duellist" };
        foreach (var flag in new[] { "IsFall", "IsShield" }) made.Parameters.Add(new(flag, ParameterKind.Bool));
        Add("Ready", "aim", 1, new("Fall", new Condition("IsFall")), new("Shield", new Condition("IsShield")));
        Add("Fall", "scared", 1, new AnimatorTransition("Ready", new Condition("IsFall", Test.IsFalse)));
        Add("Shield", "block", 1, new AnimatorTransition("Ready", new Condition("IsShield", Test.IsFalse)));
        Add("Cheer", "cheer", 1);
        foreach (var (name, motion, speed) in Moments)
        {
            made.Parameters.Add(new(name, ParameterKind.Trigger));
            // It cuts in even on Fall; afterwards Ready leads back to Fall if IsFall is still set.
            made.FromAnywhere.Add(new(name, new Condition(name)) { Seconds = 0.04f });
            Add(name, motion, speed, AnimatorTransition.AtEnd("Ready"));
        }

        return made;

        void Add(string name, string motion, float speed, params AnimatorTransition[] ways) =>
            made.States.Add(new(name, art.MotionOf(motion), ways) { Speed = speed });
    }
}
