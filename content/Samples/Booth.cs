/*
 * Builds a wall whose lantern light is worked out once, as a picture. Wall makes the mesh with
 * Board, hangs a toy at each of the Lanterns, and gives PrefabLightmapInfo the renderer together
 * with the picture from Paint. Toys and glow both take their places from Lanterns, Width and
 * Height, so they move together when these change.
 */
using Zuz.Battle;

namespace Content;

/// <summary>The back wall of a booth, with the light of its lanterns painted into a picture beforehand.</summary>
public static class Booth
{
    private const int Dots = 64;
    private const float Width = 7, Height = 4.2f;

    /// <summary>Shares of the wall.</summary>
    private static readonly Vector2[] Lanterns = [new(0.2f, 0.72f), new(0.5f, 0.8f), new(0.8f, 0.72f)];

    [Scene("widgets/booth")]
    public static void Wall(Place scene)
    {
        var wall = scene.Group("Wall")
            .With<MeshRenderer>(shown =>
            {
                shown.Mesh = Board();
                shown.Material = scene.Art<Material>("materials/lit");
                shown.CastsShadow = false;
            }).Object;
        // Shares become scene units, x from the middle and y from the foot: (0.2, 0.72) gives x =
        // -0.3 * 7 = -2.1 and y = 3.02 - 0.5 = 2.52.
        foreach (var place in Lanterns) scene.Toy("lantern").At((place.X - 0.5f) * Width, place.Y * Height - 0.5f, -0.35f).Sized(0.5f);
        var light = new SceneObject("Lanterns").Add<SceneLight>();
        light.Transform.SetParent(wall.Transform, keepPose: false);
        light.Object.SetActive(false);
        var info = wall.Add<PrefabLightmapInfo>();
        info.rendererSet = [new() { renderer = wall.Get<MeshRenderer>() }];
        info.lightmapBakingSet = [new() { lightmapColor = Paint() }];
        info.lightBakingSet = [new() { light = light, lightmapBaketype = 2 }];
    }

    private static Mesh Board()
    {
        var mesh = new Mesh { Name = "Wall", Triangles = [0, 1, 2, 0, 2, 3] };
        foreach (var corner in (Vector2[])[new(0, 0), new(0, 1), new(1, 1), new(1, 0)])
        {
            mesh.Positions.Add(new((corner.X - 0.5f) * Width, corner.Y * Height, 0));
            mesh.Normals.Add(-Vector3.UnitZ);
            mesh.Colors.Add(Color.Rgb(0xE9A66B).Packed & 0xFFFFFF);
            mesh.Uvs2.Add(corner);
        }

        return mesh;
    }

    /// <summary>Half of white leaves the wall as it is.</summary>
    private static Texture Paint()
    {
        var picture = new Texture(Dots, Dots) { Name = "Lantern light" };
        var dusk = new Vector3(0.16f, 0.14f, 0.3f);
        var warm = new Vector3(0.75f, 0.55f, 0.25f);
        for (var y = 0; y < Dots; y++)
            for (var x = 0; x < Dots; x++)
            {
                var light = dusk;
                foreach (var lantern in Lanterns)
                {
                    // Turning shares into scene units before measuring keeps each glow round,
                    // though the wall is wider than it is high.
                    var way = (new Vector2(x + 0.5f, y + 0.5f) / Dots - lantern) * new Vector2(Width, Height);
                    light += warm / (1 + 1.6f * way.LengthSquared());
                }

                // Glows add up and can pass 1: at the left lantern red is 0.16 + 0.75, plus about
                // 0.12 from the other two, and is cut from 1.03 to 1.
                picture[x, y] = new(MathF.Min(light.X, 1), MathF.Min(light.Y, 1), MathF.Min(light.Z, 1));
            }

        return picture;
    }
}
