/*
 * Makes one prefab for each battleground in a table, by dressing up a finished ground kept under
 * "grounds/" with the same name. Battlegrounds turns each entry into a parcel, and Fill does the
 * work when the parcel is built: it clears the old scenery, sets the light, lays the band, and
 * puts down the toys and the two edges. The band is four meshes from Strip stacked on each other,
 * all with the same wave, so their borders run side by side.
 */
namespace Content.Battle;

/// <summary>What lies below the cards, seen from high above: ground, and a band across it that keeps the sides apart.</summary>
public static class Grounds
{
    /// <summary>
    /// Goes into the top byte of a packed vertex colour, as 0x02000000. Strip clears that byte
    /// first, so the colour's own top byte is lost.
    /// </summary>
    private const uint Cloth = 2u << 24;

    /// <summary>How wide each colour of the band is to both sides, from below.</summary>
    private static readonly (float Half, float Height)[] Layers = [(1.34f, 0.01f), (1.16f, 0.015f), (1.02f, 0.02f), (0.42f, 0.025f)];

    /// <param name="Band">Its colours from below: edge, bank, and what is between.</param>
    /// <param name="Edge">Above and below, where the signs are.</param>
    private sealed record Ground(string Name, int[] Band, int Edge, params (string Toy, float X, float Z, float Turn, float Size)[] Things);

    /// <summary>
    /// Band needs a colour for every entry of Layers, because Fill reads both by the same index: a
    /// shorter one would throw, and colours past the fourth would never be read. X and Z are places
    /// on the ground, Turn is in degrees, and Toy is a name under "toys/".
    /// </summary>
    private static readonly Ground[] All =
    [
        new("desert", [0xE3A767, 0xFFE6B8, 0x59C9D6, 0x86DFE6], 0xF07F45,
            ("bridge", -2.75f, 0, 0, 0.66f), ("cactus", 2.9f, 1.75f, 20, 0.5f), ("rock", 3.15f, -1.6f, 40, 0.42f), ("bush", 3.4f, -1.9f, 0, 0.4f),
            ("lily pad", 2.1f, -0.35f, 180, 0.45f), ("duck", -0.9f, 0.25f, 120, 0.42f)),
        new("castle yard", [0xB7A39C, 0xEADFD2, 0x62B8D8, 0x8FD3EA], 0x8C7CB8,
            ("bridge", 2.75f, 0, 0, 0.66f), ("barrel", -3.1f, 1.75f, 20, 0.42f), ("crate", -3.3f, -1.7f, 20, 0.4f), ("lily pad", -1.9f, -0.35f, 30, 0.45f),
            ("duck", 0.9f, 0.2f, 230, 0.42f)),
        new("playroom", [0xC98A5A, 0xFFF1D8, 0x7A9FE0, 0xA9C4F4], 0xB98AD8, ("crayon", -2.9f, 0.1f, 60, 0.5f), ("beach ball", 2.9f, -0.2f, 0, 0.45f)),
        new("night garden", [0x2C5A62, 0x6FA6A0, 0x3F6FB4, 0x6C9AD8], 0x2E2F78, ("bridge", -2.75f, 0, 0, 0.66f), ("lily pad", 1.6f, -0.3f, 0, 0.5f),
            ("frog", 2.2f, 0.2f, 200, 0.35f)),
        new("kitchen table", [0xD9A8B4, 0xFFFFFF, 0xF29A8E, 0xF8BBAF], 0xC98AA8, ("apple", -2.9f, 0.1f, 0, 0.5f), ("cheese", 2.9f, -0.1f, 30, 0.45f)),
        new("peaks", [0xA9BCE0, 0xF6FAFF, 0x7FC4EA, 0xB9E3F8], 0x7A8FD0, ("pine", 3.2f, 1.6f, 0, 0.4f), ("rock", -3.1f, -1.6f, 0, 0.45f),
            ("sledge", -2.2f, 0, 60, 0.45f)),
        new("roofs", [0xA2708F, 0xFCE3CF, 0x8E7BD0, 0xB4A2E6], 0x7E5AA0, ("bridge", 2.75f, 0, 0, 0.66f), ("mailbox", -2.9f, -1.7f, 160, 0.75f),
            ("street lamp", 3, 1.7f, 0, 0.5f), ("pumpkin", -3.1f, 1.6f, 20, 0.5f), ("lily pad", -1.4f, -0.3f, 60, 0.45f), ("duck", -0.5f, 0.25f, 250, 0.42f)),
        new("arena", [0xD59A62, 0xFFF0CC, 0xE8695A, 0xF49080], 0xE08A4A, ("barrel", -3.1f, 1.7f, 0, 0.42f), ("flag", 3.1f, -1.4f, 180, 0.5f)),
    ];

    /// <summary>
    /// The name serves twice, as the path of the result and as that of the ground it starts from,
    /// so renaming an entry needs a source of the new name. Players asks for
    /// "battle/grounds/desert.prefab".
    /// </summary>
    [Parcels]
    public static IEnumerable<Parcel> Battlegrounds() => All.Select(ground => Parcel.Of($"battle/grounds/{ground.Name}.prefab", place => Fill(place, ground)));

    private static void Fill(Place place, Ground ground)
    {
        var land = place.Put($"grounds/{ground.Name}");
        // A ground without such a child simply goes on unchanged.
        if (land.Object.Transform.Find("scenery") is { } around) around.Object.DestroyNow();
        // The ground must carry a SceneLight on its topmost object, or this throws.
        var light = land.Object.Get<SceneLight>()!.Surroundings;
        light.Fog = FogKind.None;
        light.ShadowSoftness = 0.03f;
        // From widest and lowest to narrowest and highest, so each layer leaves a rim of the one
        // below in sight: the first shows 1.34 - 1.16 = 0.18 on both sides. Equal heights would
        // make them flicker through each other.
        for (var i = 0; i < Layers.Length; i++)
        {
            var strip = Strip(Color.Rgb(ground.Band[i]), Layers[i].Half, Layers[i].Height);
            land.Group("Band").With<MeshRenderer>(shown =>
            {
                shown.Mesh = strip;
                shown.Material = place.Art<Material>("materials/lit");
                shown.CastsShadow = false;
            });
        }

        foreach (var (toy, x, z, turn, size) in ground.Things) land.Put("toys/" + toy).At(x, 0, z).Turned(turn).Sized(size);
        // Comes after the band and the toys, so that they are already there when the layer is
        // given out. The edges below get a layer of their own.
        land.Object.SetLayer(Field.Ground);

        // They lead the eye to the middle, and carry the signs.
        foreach (var side in new[] { -1, 1 })
        {
            // One picture serves both sides: it lies as it is at z -5.8 and is turned by half a
            // circle at 5.8, so the two mirror each other.
            var edge = place.Flat("skin/effect/fade", -5).At(0, side * 5.8f, 0).Turned(0, z: side > 0 ? 180 : 0);
            edge.Object.Transform.LocalScale = new(52, 1.6f, 1);
            edge.Object.Layer = Field.Floor;
            edge.With<SpriteRenderer>(shown => (shown.Color, shown.Material) = (Color.Rgb(ground.Edge, 0.8f), Field.Flat));
        }
    }

    /// <summary>
    /// A ribbon along x made of 61 pairs of points. Both points of a pair move with the same wave,
    /// so the ribbon stays 2 * half wide everywhere.
    /// </summary>
    private static Mesh Strip(Color color, float half, float height)
    {
        const int steps = 60;
        var mesh = new Mesh { Name = "Band" };
        // "&" binds before "|": the lower 24 bits are kept, then Cloth fills the top byte.
        var paint = color.Packed & 0xFFFFFF | Cloth;
        for (var i = 0; i <= steps; i++)
        {
            // Runs from -30 * 0.25 = -7.5 to 7.5.
            var x = (i - steps / 2) * 0.25f;
            var wave = 0.1f * MathF.Sin(x * 1.1f) + 0.05f * MathF.Sin(x * 2.7f + 1);
            mesh.Positions.AddRange([new(x, height, wave - half), new(x, height, wave + half)]);
            mesh.Normals.AddRange([Vector3.UnitY, Vector3.UnitY]);
            mesh.Colors.AddRange([paint, paint]);
            // Joins this pair to the one before with two triangles; the first pair has none before
            // it. For i = 1 they are 0, 1, 3 and 0, 3, 2, which face up like the normals.
            if (i > 0) mesh.Triangles.AddRange([2 * i - 2, 2 * i - 1, 2 * i + 1, 2 * i - 2, 2 * i + 1, 2 * i]);
        }

        return mesh;
    }
}
