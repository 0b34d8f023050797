/*
 * Builds a puppet from flat pieces and the state machine that moves it. Stand hangs the pieces
 * below the one object that has the Animator, so they follow when it moves. From rest, a MeMeID of
 * 1 leads to the jump and 2 to the roll; 0 leads back.
 */
using Content.Battle;
using Kesh.MiniGameBase;
using Zuz.Battle;

namespace Content;

/// <summary>A puppet cut out of paper. Its motions colour all of its pieces at once, and end by themselves.</summary>
public static class Puppet
{
    private static readonly (string Name, Vector2 Middle, Vector2 Size, float Corner)[] Pieces =
    [
        ("Head", new(0, 1.45f), new(1.3f, 1.2f), 0.5f), ("Hat", new(0, 2.25f), new(0.7f, 0.7f), 0.12f), ("Brim", new(0, 1.95f), new(1.3f, 0.2f), 0.1f),
        ("Body", new(0, 0.2f), new(1.1f, 1.4f), 0.3f), ("Left arm", new(-0.8f, 0.5f), new(0.8f, 0.34f), 0.16f),
        ("Right arm", new(0.8f, 0.5f), new(0.8f, 0.34f), 0.16f), ("Left leg", new(-0.3f, -0.75f), new(0.42f, 1), 0.18f),
        ("Right leg", new(0.3f, -0.75f), new(0.42f, 1), 0.18f),
    ];

    [Scene("widgets/puppet")]
    public static void Stand(Place scene)
    {
        var curtains = scene.Group("Curtains").At(0, 0.4f, 1).With<LoadPrevewer>();
        foreach (var toy in (string[])["tent", "whale"]) curtains.Flat($"portraits/{toy}", -10).Sized(4.4f).Hidden();

        var puppet = scene.Group("Puppet").At(0, -0.6f, 0).With<CardAnimationHelper>().With<AnimFunc>().With<Animator>(figure => figure.Controller = Motions());
        foreach (var (name, middle, size, corner) in Pieces)
            puppet.Group(name).With<SpriteMesh>(piece => piece.Mesh = Field.Box(name, middle, size, corner));
    }

    /// <summary>
    /// Jump and roll lead only to rest, so going from 1 to 2 during a jump starts no roll until
    /// MeMeID has been 0 in between. Both finish moving at 0.9 of their one second, just when
    /// "clear" is called. The jump begins and ends at -0.6, the height that Stand gives the puppet,
    /// so change both together or it will snap.
    /// </summary>
    private static AnimatorController Motions() => new()
    {
        Name = "Puppet",
        Parameters = [new("MeMeID", ParameterKind.Whole), new("isLead", ParameterKind.Whole)],
        States =
        [
            new("rest", Dyed(new Clip("rest", 2, isLoop: true).Add("", "Turn", null, null, Curve.Smooth((0, -3), (1, 3), (2, -3))), new(0.2f, 0.14f, 0.32f)),
                new AnimatorTransition("jump", new Condition("MeMeID", Test.Is, 1)), new AnimatorTransition("roll", new Condition("MeMeID", Test.Is, 2))),
            new("jump", Dyed(new Clip("jump", 1).Add("", "Position", null, Curve.Smooth((0, -0.6f), (0.45f, 1), (0.9f, -0.6f))).AddEvent(0.9f, "clear"),
                new(0.95f, 0.45f, 0.1f)), Back()),
            new("roll", Dyed(new Clip("roll", 1).Add("", "Turn", null, null, Curve.Smooth((0, 0), (0.9f, 360))).AddEvent(0.9f, "clear"),
                new(0.1f, 0.55f, 0.75f)), Back()),
        ],
    };

    private static AnimatorTransition Back() => new("rest", new Condition("MeMeID", Test.Is, 0));

    /// <summary>
    /// Holds one colour for the whole clip, with the fourth channel at 1. All three states pass
    /// through here, so each sets every channel and none depends on what the state before it left.
    /// </summary>
    private static Clip Dyed(Clip clip, Vector3 color) => clip.Add("", "CardAnimationHelper.color", Curve.Constant(color.X), Curve.Constant(color.Y),
        Curve.Constant(color.Z), Curve.Constant(1));
}
