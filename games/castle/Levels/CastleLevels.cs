using Kit;

namespace Content.CastleGame;

/// <summary>An army that storms up through high grass, and the sums on its way.</summary>
public static class CastleLevels
{
    private const string Home = "divivezeri/redizivovi/prefab/";

    private static readonly Plan[] Plans =
    [
        new("Take the castle", "Mow a way for them", "ripe", meadow => meadow.Ours(370, 220, 4).Gate("x3", 200, 500).Foes(360, 820, 3)),
        new("A gate makes an army", "Through the gate", "ripe", meadow => meadow.Ours(360, 210, 4).Gate("x3", 330, 520).Foes(360, 820, 9)),
        new("Both of them", "One after the other", "ripe", meadow => meadow.Ours(360, 210, 3).Gate("x2", 150, 400).Gate("x3", 570, 640).Foes(360, 850, 15)),
        new("The toll", "Cheap is better", "meadow", meadow => meadow.Ours(360, 210, 6).Gate("-4", 150, 390).Gate("x5", 150, 610).Gate("x2", 570, 520)
            .Foes(360, 850, 11)),
        new("Wake them", "First wake, then multiply", "meadow", meadow => meadow.Ours(360, 210, 2)
            .Sleepers((560, 400), (620, 460), (550, 520), (620, 580), (550, 640), (610, 700)).Gate("x3", 170, 1020).Foes(360, 1340, 20)),
        new("Thorns", "Mow round them", "meadow", meadow => meadow.Ours(360, 200, 12)
            .Thorns(0, 430, 390).Thorns(650, 720, 390).Thorns(0, 70, 705).Thorns(290, 720, 705).Foes(360, 860, 9)),
        new("Turnstile", "It throws them outwards", "heather", meadow => meadow.Ours(410, 210, 5).Bar(360, 450).Gate("x4", 140, 680).Thorns(480, 680, 680)
            .Foes(360, 870, 14)),
        new("Strong first", "Grow before you wake them", "heather", meadow => meadow.Ours(360, 210, 6)
            .Gate("x2", 130, 440).Foes(360, 720, 5, isKeep: false).Gate("x3", 360, 980).Foes(360, 1340, 16)),
        new("A good toll", "Dear is better", "heather", meadow => meadow.Ours(360, 220, 10).Gate("-3", 150, 400).Gate("x5", 150, 610).Gate("x2", 570, 520)
            .Foes(360, 870, 26)),
        new("The long way up", "All of it", "heather", meadow => meadow.Ours(360, 210, 3).Sleepers((540, 400), (600, 470), (540, 540), (600, 610))
            .Gate("x2", 560, 820).Road(360, 1110, 1330).Gate("-6", 360, 1220).Gate("x4", 150, 1580).Thorns(0, 250, 1980).Thorns(470, 720, 1980)
            .Creeper(600, 2160, 160).Plants((90, 2190), (150, 2140), (560, 1700), (620, 1740)).Foes(360, 2380, 24)),
    ];

    [Parcels]
    public static IEnumerable<Parcel> All() =>
    [
        Parcel.Of(Home + "minigameuisystem.prefab", root => root.Sign("They wait for a way!", 60, 560, 600, 44)),
        .. Plans.Select((plan, i) => Parcel.Of($"{Home}grassraid/pass/hcjt_{i + 1}.prefab", root => plan.Build(new(root, plan.Grass))
        .Finish(plan.Goal, plan.Hint))),
    ];

    private sealed record Plan(string Goal, string Hint, string Grass, Func<Meadow, Meadow> Build);
}
