/*
 * Builds the short timelines that a card plays when it is hit, dodges, heals, falls or rises, and
 * the parcel factory that the heroes' skills share. All yields one parcel per reaction, each with
 * a writer that chains calls on a SkillMaker. Skill wraps such a writer: when the parcel's
 * function is called with an asset store, a new maker is filled and what it made is handed back.
 * Knock, Dodge and Swell give the movements, and Crack adds breaking glass. In these timelines the
 * hero is the card that suffers the reaction.
 */
namespace Content.Battle;

/// <summary>What somebody shows to whom something is done.</summary>
public static class Reactions
{
    /// <summary>
    /// Seconds. It is both the length of the knock clip and the time of Swing's last key, so it has
    /// to stay above 0.33, the key before that.
    /// </summary>
    private const float Spring = 0.42f;

    /// <summary>A shield grows and is gone.</summary>
    private static readonly Moves Glance =
        new(Size: Curve.Flat((0, 0.8f), (0.3f, 1.3f), (0.4f, 1.4f)), Opacity: Curve.Linear((0, 1), (0.2f, 1), (0.4f, 0)));

    /// <summary>
    /// Tint begins with these and ends at white. Its curve stays at 0 for the first 60% of the
    /// time, so a Flash of 0.12 s holds until 0.072 s and then fades.
    /// </summary>
    private static readonly Color Flash = new(1.75f, 1.65f, 1.6f), Healed = new(0.8f, 1.35f, 1.05f);

    /// <summary>
    /// Each name becomes a path in battle/skills, the same folder that Skills.All fills, so a
    /// reaction and a skill must not have the same name.
    /// </summary>
    [Parcels]
    public static IEnumerable<Parcel> All()
    {
        // The knock is home at 0.42 s, just before the timeline ends at 0.45.
        yield return Skill("hit", hit => hit.Motion(0, "hit").Tint(0, 0.12f, Flash).Move(0, Knock(0.26f, 9, 0.1f)).End(0.45f));
        // Stronger than "hit" in each number, and the cracked glass lasts exactly as long as the
        // timeline.
        yield return Skill("crit", hit => hit.Motion(0, "stumble").Tint(0, 0.16f, Flash).Move(0, Knock(0.36f, 13, 0.15f)).Crack(0.5f, 1).End(0.5f));
        // The shield is put at Spot.Hero, the card that blocks, although Show takes the number of
        // a hit.
        yield return Skill("block", hit => hit.Motion(0, "block").Move(0, Knock(0.12f, 3, 0.05f)).End(0.45f)
            .Show(1, 0, 0.4f, effect => effect.Picture(Spot.Hero, "effect/shield", 0.9f, Glance, Color.Rgb(0x8FD0FF))));
        yield return Skill("dodge", hit => hit.Move(0, Dodge()).Sound(0, "whoosh 2").End(0.5f));
        // The negative width makes the card narrow and tall first: 0.95 by 1.09 at 0.05 s.
        yield return Skill("heal", hit => hit.Tint(0, 0.5f, Healed).Move(0, Swell(-0.05f, 0.09f)).End(0.45f));
        yield return Skill("gain", hit => hit.Pulse(0, 0.35f, ShrinkBehaviour.ShrinkType.suffer).End(0.35f));
        // The order counts: the bars go from 0.2 to 0.55 s, and only then is OnDie raised, while
        // the glass goes on fading until the end at 0.65.
        yield return Skill("fall", hit => hit.Motion(0, "stumble").Tint(0, 0.16f, Flash).Move(0, Knock(0.36f, 16, 0.15f)).Crack(0.65f, 1.3f)
            .HideBars(0.2f, 0.35f).Event(0.55f, "OnDie", "").End(0.65f));
        yield return Skill("rise", hit => hit.Motion(0.1f, "get up").Tint(0, 0.6f, Flash).Move(0, Swell(0.12f, 0.16f)).End(0.7f));
    }

    /// <summary>The glass of a card breaks, and is whole again a moment later.</summary>
    private static SkillMaker Crack(this SkillMaker hit, float seconds, float size)
    {
        // The glass stays at 0.9 for half of the time, then fades to nothing: with 0.5 s it holds
        // until 0.25. The growth takes 0.06 s whatever the length is.
        var moves = new Moves(Size: Curve.Flat((0, 0.5f), (0.06f, 1)), Opacity: Curve.Linear((0, 0.9f), (seconds * 0.5f, 0.9f), (seconds, 0)));
        return hit.ShowInside(0, seconds, effect => effect.Picture(Spot.Hero, "effect/crack-2", size, moves, Color.White));
    }

    internal static Parcel Skill(string name, Action<SkillMaker> write) => new($"battle/skills/{name}.playable", art =>
    {
        // A new maker for each call, because it gathers tracks and effects as it is written to; a
        // shared one would mix the skills.
        var maker = new SkillMaker(art, name);
        write(maker);
        // Made lists the timeline first and then the effects gathered so far, so it is read after
        // the writer has run.
        return maker.Made;
    });

    /// <summary>Back, tilted, flat for a moment, and home like a spring.</summary>
    private static Clip Knock(float way, float turn, float squash) => new Clip("knock", Spring)
        .Add("", "Position", null, Swing(-way)).Add("", "Turn", null, null, Swing(-turn)).Add("", "Scale", Swing(squash, 1), Swing(-squash * 1.2f, 1));

    /// <summary>
    /// Half a unit along x by 0.12 s, almost held until 0.25, then home. The two nulls leave the
    /// other axes of the turn alone.
    /// </summary>
    private static Clip Dodge() => new Clip("dodge", 0.45f)
        .Add("", "Position", Curve.Flat((0, 0), (0.12f, 0.5f), (0.25f, 0.46f), (0.45f, 0)))
        .Add("", "Turn", null, null, Curve.Flat((0, 0), (0.12f, -10), (0.45f, 0)));

    /// <summary>
    /// Swings round 1, not 0, because these are scales: Swell(0.12, 0.16) is 1.12 by 1.16 at 0.05 s
    /// and settles at 1.
    /// </summary>
    private static Clip Swell(float wide, float tall) => new Clip("swell", 0.4f).Add("", "Scale", Swing(wide, 1), Swing(tall, 1));

    /// <summary>Out at once, then to and fro, less each time.</summary>
    private static Curve Swing(float by, float rest = 0) => Curve.Flat(
        (0, rest), (0.05f, rest + by), (0.14f, rest - by * 0.45f), (0.24f, rest + by * 0.2f), (0.33f, rest - by * 0.08f), (Spring, rest));
}
