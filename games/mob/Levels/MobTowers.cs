/*
 * Builds the towers and the stone wall from simple shapes. Make sculpts one hidden floor in each
 * of two tones, a foot, and a top with head, trim and chief, then gives floors and top to a
 * TowerLook on the root. AddFloor and AddHead choose their trim by the same age that picks the
 * colours. AddWall stands alone and needs none of this.
 */
using Toys;
using zezoraridadadude.look;

namespace Content.MobGame;

/// <summary>Towers that stand like toy blocks, so that each hit takes one floor out of them.</summary>
internal static class MobTowers
{
    private static readonly ToyColor Red = 0xE8473F, Gold = 0xFFB01F, Dark = 0x5C4270;

    /// <summary>By age: floors in two tones, and the head on top of them.</summary>
    private static readonly (ToyColor One, ToyColor Two, ToyColor Head)[] Ages =
    [
        (0xC98A52, 0xA9693C, 0xD79A5E), (0xC9BEDC, 0xAFA2CB, 0xD6CCE6), (0xE8A04C, 0xC9583E, 0xE0B07A), (0x8FA3D8, 0x6F83C4, 0xB9C8EE),
    ];

    /// <summary>
    /// Age must be 0 to 3, the rows of Ages; any other throws at the first line.
    /// </summary>
    public static SceneObject Make(Place root, int age)
    {
        var (one, two, head) = Ages[age];
        // ToList sculpts the two floors here, once. Left as a lazy query, each walk through it
        // would sculpt new ones.
        var floors = new[] { one, two }.Select((color, i) => root.Sculpt($"Floor {i}", floor => AddFloor(floor, color, age), 1.4f).Hidden().Object).ToList();
        root.Sculpt("Foot", foot => foot.Can(2.9f, .5f, .14f).At(y: .25f).Cloth(Dark), 1.4f);
        // Head, trim and chief share one group, so moving its transform moves them all.
        var top = root.Group("Top");
        top.Sculpt("Head", keep => AddHead(keep, head, age), 1.4f);
        MobLand.AddTowerTrim(top);
        top.Put("close/general").Named("Chief").At(0, 3.1f, 0).Turned(180).Sized(1.35f).Plays("cheer");
        root.With<TowerLook>(look => (look.Floors, look.Top) = (floors, top.Object.Transform));
        return root.Object;
    }

    /// <summary>One high, to be pressed flat where there are many.</summary>
    private static void AddFloor(ToyBuilder floor, ToyColor color, int age)
    {
        // Reaches from 0 to 1 exactly, so floors stack without a gap at one unit each.
        floor.Can(2.3f, 1, .16f).At(y: .5f).Cloth(color).Even();
        switch (age)
        {
            // The logs are .98 high, a little less than the floor, and stand out to 2.5 from a
            // body of 2.3.
            case 0:
                floor.Can(.3f, .98f, .05f).At(y: .5f, z: 2.2f).Wood(color.Lighter(.1f)).Around(14);
                break;
            case 1:
                floor.Box(.9f, .44f, .2f, .08f).At(y: .5f, z: 2.26f).Cloth(color.Lighter(.14f)).Around(8);
                break;
            case 2:
                floor.Ring(2.3f, .12f).At(y: .5f).Metal(Gold);
                break;
            default:
                floor.Box(.7f, .3f, .16f, .06f).At(y: .5f, z: 2.28f).Light(0x8FE8FF).Around(9);
                break;
        }
    }

    /// <summary>Of stones, with a red shield for the number.</summary>
    public static void AddWall(Place root, float wide) => root.Sculpt("Stones", wall =>
    {
        // Rounded down: a width of 8 gives five stones, 7 in all, centred on the root. Below 1.4
        // there are no stones, only the shield.
        var count = (int)(wide / 1.4f);
        for (var row = 0; row < 3; row++)
            for (var i = 0; i < count; i++)
                wall.Box(1.34f, .9f, 1.1f, .16f).At((i - (count - 1) / 2f) * 1.4f + (row % 2 * .3f - .15f), .45f + row * .92f)
                    .Cloth((i + row) % 2 == 0 ? 0x8B74B8 : 0x7A63A8).Even();
        // The stones' front is at -.55 and the shield's back at -.51, so it sits in the wall and
        // does not float.
        wall.Plate(Toys.Outline.Of((-1.5f, 1.3f), (1.5f, 1.3f), (1.4f, -.4f), (0, -1.5f), (-1.4f, -.4f)).Rounded(.24f), .3f, .08f).At(y: 1.5f, z: -.66f)
            .Plastic(Red);
    }, 1.3f);

    private static void AddHead(ToyBuilder keep, ToyColor color, int age)
    {
        // Starts about as wide as a floor, 2.3, and spreads to 2.8 at the platform, whose height
        // of 3 carries battlements, flagpole and chief.
        keep.Lathe((0, 0), (2.2f, 0), (2.3f, .3f), (2.3f, 1.7f), (2.8f, 2.2f), (2.8f, 3), (2.8f, 3), (0, 3)).Cloth(color).Even();
        keep.Box(1, .8f, .5f, .14f).At(y: 3.3f, z: 2.5f).Cloth(color.Lighter(.1f)).Around(9);
        if (age == 2) keep.Ring(2.82f, .14f).At(y: 2.6f).Metal(Gold);
        if (age == 3) keep.Ring(2.82f, .14f).At(y: 2.6f).Light(0x8FE8FF);
        // A shield for the number.
        keep.Plate(Toys.Outline.Of((-1.5f, 1.3f), (1.5f, 1.3f), (1.4f, -.4f), (0, -1.5f), (-1.4f, -.4f)).Rounded(.24f), .3f, .08f).At(y: 1.55f, z: -2.55f)
            .Plastic(Red);
        // Centred at 4.6 and 3.4 long, the pole starts at 2.9, just inside the platform.
        keep.Can(.08f, 3.4f, .03f).At(1.7f, 4.6f, 1).Wood(0x8A5A3C);
        keep.Flag(2, 1.2f).At(1.75f, 5, 1).Cloth(Red);
    }
}
