/*
 * Describes ten levels as a table and turns each into a prefab parcel. A plan holds its texts, its
 * grass and a function that sets armies, gates and obstacles on a meadow through chained calls.
 * `All` names the parcels by their place in the table, runs each plan's function on a fresh
 * meadow, and closes it with the goal and the hint. One more parcel carries the waiting sign.
 */
namespace Content.CastleGame;

/// <summary>An army that storms up through high grass, and the sums on its way.</summary>
public static class CastleLevels
{
    private const string Home = "divivezeri/redizivovi/prefab/";

    /// <summary>
    /// The order is the numbering, so a plan put in between renames those after it. Each chain ends
    /// with the one group of foes that keeps the default `isKeep`; earlier groups pass false. The
    /// sums are tight: in "A good toll", 6 - 2 = 4, x5 = 20, - 6 = 14, x2 = 28 against 24, while
    /// starting with x2 leaves 12 - 6 = 6, x2 = 12. Work out both ways again before changing a
    /// number.
    /// </summary>
    private static readonly Plan[] Plans =
    [
        new("Take the castle", "Mow a way for them", "ripe", meadow => meadow.Ours(370, 220, 4).Gate("x2", 200, 500).Gate("x2", 520, 870).Foes(360, 1320, 3)),
        new("A gate makes an army", "Through the gates", "ripe", meadow => meadow.Ours(360, 210, 3)
            .Gate("x3", 330, 520).Gate("x2", 170, 900).Gate("x2", 550, 1270).Foes(360, 1700, 14)),
        new("Both of them", "One after the other", "ripe", meadow => meadow.Ours(360, 210, 3).Gate("x2", 150, 430).Gate("x3", 570, 760)
            .Foes(360, 1130, 5, isKeep: false).Gate("x2", 150, 1480).Foes(360, 1900, 19)),
        new("The toll", "Cheap is better", "meadow", meadow => meadow.Ours(360, 210, 6).Gate("-4", 150, 400).Gate("x5", 150, 640).Gate("x2", 570, 520)
            .Gate("x2", 150, 1120).Gate("-8", 570, 1080).Gate("x4", 570, 1330).Foes(360, 1760, 21)),
        new("Wake them", "First wake, then multiply", "meadow", meadow => meadow.Ours(360, 210, 2)
            .Sleepers((560, 400), (620, 460), (550, 520), (620, 580), (550, 640), (610, 700)).Gate("x2", 170, 1020)
            .Sleepers((560, 1330), (620, 1390), (550, 1450), (620, 1510), (560, 1570)).Gate("x2", 170, 1890).Foes(360, 2300, 34)),
        new("Thorns", "Mow round them", "meadow", meadow => meadow.Ours(360, 200, 12)
            .Thorns(0, 400, 390).Thorns(370, 720, 705).Gate("x2", 360, 1010).Thorns(0, 400, 1340).Thorns(350, 720, 1720).Foes(360, 2080, 14)),
        new("Turnstile", "It throws them outwards", "heather", meadow => meadow.Ours(410, 210, 5).Bar(360, 450).Gate("x4", 140, 680).Thorns(480, 680, 680)
            .Bar(360, 1090).Gate("x2", 580, 1360).Thorns(40, 240, 1360).Foes(360, 1780, 22)),
        new("Strong first", "Grow before you wake them", "heather", meadow => meadow.Ours(360, 210, 6)
            .Gate("x2", 130, 440).Foes(360, 760, 5, isKeep: false).Gate("x3", 360, 1050).Gate("x2", 590, 1400).Foes(360, 1760, 14, isKeep: false)
            .Foes(360, 2230, 22)),
        new("A good toll", "Dear is better", "heather", meadow => meadow.Ours(360, 220, 6).Gate("-2", 150, 400).Gate("x5", 150, 630).Gate("x2", 570, 520)
            .Gate("-6", 570, 1080).Gate("x2", 570, 1320).Foes(360, 1760, 24)),
        new("The long way up", "Wake them early: it is far", "heather", meadow => meadow.Ours(360, 210, 3)
            .Sleepers((540, 400), (600, 470), (540, 540), (600, 610)).Gate("x2", 560, 820).Road(360, 1110, 1330)
            .Gate("-6", 360, 1220).Gate("x4", 150, 1580).Thorns(0, 250, 1980).Thorns(470, 720, 1980)
            .Creeper(600, 2160, 160).Plants((90, 2190), (150, 2140), (560, 1700), (620, 1740)).Foes(360, 2380, 12, isKeep: false)
            .Sleepers((150, 2760), (210, 2820), (150, 2880)).Gate("x2", 570, 3180).Foes(360, 3620, 30)),
    ];

    /// <summary>
    /// Numbers start at 1 while the index starts at 0, so the first plan becomes `hcjt_1` and is
    /// the only one finished with `isFirst`.
    /// </summary>
    [Parcels]
    public static IEnumerable<Parcel> All() =>
    [
        Parcel.Of(Home + "minigameuisystem.prefab", root => root.Sign("They wait for a way!", 60, 560, 600, 44)),
        .. Plans.Select((plan, i) => Parcel.Of($"{Home}grassraid/pass/hcjt_{i + 1}.prefab", root => plan.Build(new(root, plan.Grass))
        .Finish(plan.Goal, plan.Hint, isFirst: i == 0))),
    ];

    /// <summary>
    /// `Finish` is called on what `Build` returns, so a plan has to hand back its meadow at the end
    /// of the chain.
    /// </summary>
    private sealed record Plan(string Goal, string Hint, string Grass, Func<Meadow, Meadow> Build);
}
