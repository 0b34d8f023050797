namespace Content.Battle;

/// <summary>What the heroes can do.</summary>
public static partial class Skills
{
    [Parcels]
    public static IEnumerable<Parcel> All()
    {
        yield return Reactions.Skill("bonk", skill => skill.Lunge(1).Sound(0, "card throw").Hit(1, 0.33f).Sound(0.33f, "hit soft").Shake(0.33f, "light")
            .Show(1, 0.33f, 0.4f, effect => effect.Particles(Spot.Target, "hit", 0.9f)).Next(0.75f).Sound(0.95f, "card land").End(1));
    }
}
