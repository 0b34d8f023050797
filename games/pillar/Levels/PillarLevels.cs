/*
 * Turns each row of PillarTables.Climbs into one numbered level prefab. Build puts guards on both
 * sides of the tower, hands their controls and the height to Manager, and adds the player's
 * thrower and start, with a rival only where the row lets him throw. Guards reads a plan string
 * into slots, and Guard makes one obstacle for each.
 */
using PillarRace;
using Toys;
using static Toys.Palette;

namespace Content.PillarGame;

/// <summary>Twelve towers: what guards their slots, and what flies round them.</summary>
public static class PillarLevels
{
    private const string Folder = "divivezeri/pillarrace/prefab/levelcomponents/";

    /// <summary>Something new comes by every so many units.</summary>
    private const int Storey = 10;

    /// <summary>
    /// Storeys take these in turn while Build changes sides with each storey. As their number is
    /// even, each entry keeps to its side; with an odd number they would swap sides every round.
    /// </summary>
    private static readonly (string Toy, float Size)[] Flyers = [("cloud", 1.8f), ("round balloon", 1.5f), ("kite", 2.4f), ("cloud", 2.4f), ("moon", 2.6f),
        ("star", 2), ("round balloon", 1.2f), ("star", 1.6f)];

    [Parcels]
    public static IEnumerable<Parcel> Levels() =>
        PillarTables.Climbs.Select(static (climb, i) => Parcel.Of($"{Folder}cj{i + 1}.prefab", root => Build(root, climb, i + 1)));

    private static void Build(Place root, Climb climb, int number)
    {
        var own = Guards(root, "Own guards", climb.Own);
        // Guards are built at positive x, where the player's ball climbs; half a turn brings these
        // to negative x, the rival's side.
        var theirs = Guards(root, "Their guards", climb.Theirs).Turned(180);
        root.Sings("hero").With<Manager>(manager =>
        {
            manager.gezigao = climb.Height;
            manager.cicontrol = own.With<BanCiControl>().Object.Get<BanCiControl>()!;
            manager.cicontrol_ai = theirs.With<AIBanCiColor>().Object.Get<AIBanCiColor>()!;
        });
        root.Group("Thrower").With<ChaDao>(thrower => thrower.miaozhun = Aim(root, 1, Player));
        if (climb.Burst > 0)
        {
            root.Group("Rival").With<AIControl>(control => (control.shejimax, control.LongestPause) = (climb.Burst, climb.Pause))
                .With<AIChaDao>(thrower => thrower.miaozhun = Aim(root, -1, Enemy));
            // ChanBall calls Game.aichayidao when it starts, so his start belongs in the same
            // branch as his thrower.
            root.Group("His start").With<ChanBall>(start => start.isplay = false);
        }

        root.Group("Start").With<ChanBall>();
        // The bound is one storey above the height, so the last toy stands higher than the top: a
        // height of 25 gives toys at 13, 23 and 33.
        for (var i = 1; i * Storey < climb.Height + Storey; i++)
        {
            var (toy, size) = Flyers[(i - 1) % Flyers.Length];
            root.Put($"toys/{toy}").At(i % 2 == 0 ? -12.5f : -2.5f, i * Storey + 3, 18).Turned(160).Sized(size);
        }

        root.Group("Signs").With<Kit.GameSigns>(signs => (signs.Level, signs.Goal) =
            ($"{number} · {climb.Name}", climb.Burst > 0 ? "First to the bell" : "Up to the bell"));
    }

    private static SceneObject Aim(Place root, int side, ToyColor paint)
    {
        var aim = root.Group("Aim");
        aim.Sculpt("Frame", frame => frame.Ring(.3f, .045f).Turn(z: 90).At(.84f * side, .25f).Light(paint.Lighter(.5f)), 1);
        return aim.Object;
    }

    private static Place Guards(Place root, string name, string plan)
    {
        var side = root.Group(name);
        foreach (var row in plan.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            var parts = row[1..].Split('-', '/').Select(int.Parse).ToArray();
            // The end counts in but need not be hit: "S60-116/3" stops at 114. A lone number is
            // its own end, and a step must be above zero or the loop never ends.
            for (var slot = parts[0]; slot <= (parts.Length > 1 ? parts[1] : parts[0]); slot += parts.Length > 2 ? parts[2] : 1)
                Guard(side, row[0] == 'T', slot);
        }

        return side;
    }

    private static void Guard(Place side, bool turns, int slot)
    {
        // On the player's side a drawer starts 1.2 nearer to the camera than a shutter; the
        // rival's half turn puts his behind instead.
        var guard = side.Group(turns ? "Shutter" : "Drawer").At(0, slot * Thrower.SlotHeight, turns ? 0 : -1.2f);
        var plate = guard.Sculpt("Plate", static plate => plate.Box(.44f, .42f, .8f, .07f).Plastic(White), 1).At(1.06f, 0.25f, 0);
        var spikes = guard.Sculpt("Spikes", static spikes => spikes.Cone(.08f, 0, .24f).Turn(z: -90).At(z: -.26f).Metal(Steel).Row(3, z: .26f), 1)
            .At(1.26f, 0.25f, 0);
        var dots = guard.Sculpt("Dots", static dots => dots.Ball(.05f).At(x: -.14f).Plastic(White).Row(3, x: .14f), 1).At(1.06f, 0.25f, -0.4f).Hidden();
        var broken = guard.Group("sting2_break").At(0.96f, 0.25f, 0).With<CiEff>().Hidden();
        for (var i = -1; i <= 1; i++) broken.Sculpt("Shard", static shard => shard.Box(.3f, .36f, .24f, .04f).Plastic(White), 1).At(0, 0, i * 0.27f);
        guard.With<BanCiColor>(color =>
        {
            color._render = plate.Object.Get<MeshRenderer>()!;
            color.spikes = spikes.Object;
            color.dots = dots.Object;
        });
        if (turns) guard.With<BanCiScrAa>();
        else guard.With<BanCiScrBb>();
    }
}
