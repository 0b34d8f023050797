/*
 * Builds a small scene in depth from tables of toys, letters and clouds. Build sets up a camera
 * and the ground, has PaintSky hang a canvas far behind, and then places each row of the tables
 * through Put. All of it hangs below the one root that is returned, so the caller can hide or
 * destroy the picture as a whole.
 */
using Kit;

namespace Client.Start;

/// <summary>The picture of the start-up screen: the game's name as toys, and the crew before it.</summary>
internal static class StartPicture
{
    /// <summary>
    /// X and Z are places on the ground, Turn is in degrees around the upright axis, and Size
    /// scales evenly. An empty Motion leaves the toy without a ClipPlayer.
    /// </summary>
    private static readonly (string Toy, float X, float Z, float Turn, float Size, string Motion)[] Toys =
    [
        ("captain", -1.3f, -0.6f, 168, 1.05f, "cheer"), ("bomber", -2.3f, -3.4f, 158, 1, "wave"), ("pilot", 1.25f, -2.2f, 190, 1, "dance"),
        ("tank", 3.3f, 0.2f, 136, 0.95f, ""), ("tent", -4.3f, 1.6f, 158, 1, ""), ("crate", 3.2f, -3.4f, 20, 0.8f, ""),
        ("flag", 4.5f, 2.4f, 190, 1.3f, ""), ("bush", -1.9f, 3.4f, 0, 0.9f, ""), ("bush", 1.9f, 3.4f, 60, 0.9f, ""), ("bush", -4.4f, -1.6f, 20, 0.9f, ""),
        ("pine", -5.6f, 6.4f, 0, 1.2f, ""), ("pine", -5, 10, 30, 1.3f, ""), ("pine", 5.6f, 6.8f, 0, 1.2f, ""), ("pine", 4.6f, 11, 50, 1.3f, ""),
        ("pine", -7, 11, 0, 1.4f, ""), ("pine", 7.2f, 12, 0, 1.4f, ""), ("oak", 1.2f, 17, 0, 1.5f, ""), ("pine", -1.6f, 16, 0, 1.3f, ""),
    ];

    /// <summary>A letter, where it stands, how far it leans, and who sits on it.</summary>
    private static readonly (string Letter, float X, float Lean, string? Rider)[] Title =
        [("title z", -3.05f, 6, "sailor"), ("title u", 0, 0, null), ("title z", 3.05f, -6, "scout")];

    /// <summary>
    /// Unlike the toys, these have a height of their own.
    /// </summary>
    private static readonly (float X, float Y, float Z, float Size)[] Clouds = [(-4.6f, 5.9f, 12, 1.1f), (4.4f, 7, 14, 1.25f), (7.4f, 3.4f, 20, 1.2f)];

    public static SceneObject Build(World world)
    {
        var root = world.Create("Start picture");
        var camera = world.Create<Camera>("Camera", root.Transform);
        camera.FieldOfView = 34;
        camera.Depth = 10;
        // The camera stands at Z -21, so smaller Z is nearer to it: the captain at -0.6 comes
        // before the letters at 4.6.
        camera.Transform.SetPose(new(0, 8, -21), Rotation.FromEuler(15.5f, 0, 0));
        world.Instantiate(world.Assets.Get<SceneObject>("grounds/dawn"), root.Transform);
        PaintSky(world, camera);

        foreach (var (toy, x, z, turn, size, motion) in Toys)
        {
            var made = Put("toys/" + toy, new(x, 0, z), turn, size);
            if (motion != "") made.Add<ClipPlayer>().Play(world.Assets.Get<Clip>("motions/" + motion));
        }

        foreach (var (letter, x, lean, rider) in Title)
        {
            var made = Put("toys/" + letter, new(x, 0.1f, 4.6f), 180, 1.3f);
            // Replaces the turn that Put has given. A lean of 6 makes (0, 186, 6) and one of -6
            // makes (0, 174, -6), so the outer letters mirror each other.
            made.Transform.Euler = new(0, 180 + lean, lean);
            if (rider is null) continue;
            // Riders are placed by height alone and hang on the root, not on the letter, so they
            // do not lean with it. Another size for the letters needs another height here.
            var friend = Put("toys/" + rider, new(x, 3.72f, 4.5f), 180, 0.8f);
            friend.Add<ClipPlayer>().Play(world.Assets.Get<Clip>("motions/wave"));
        }

        foreach (var (x, y, z, size) in Clouds) Put("crowd/cloud", new(x, y, z), 0, size);
        return root;

        // Path is the full name of an asset, and the place counts from the root, which stays where
        // it was created.
        SceneObject Put(string path, Vector3 place, float turn, float size)
        {
            var made = world.Instantiate(world.Assets.Get<SceneObject>(path), place, Rotation.FromEuler(0, turn, 0), root.Transform);
            made.Transform.LocalScale = new(size);
            return made;
        }
    }

    /// <summary>A sunrise behind everything.</summary>
    private static void PaintSky(World world, Camera camera)
    {
        var widgets = new Widgets(world.Assets);
        var canvas = Widgets.Canvas(world, "Sky", -10);
        // Makes the canvas a sibling of the camera below the root, so that it goes together with
        // the picture.
        canvas.Transform.SetParent(camera.Transform.Parent);
        canvas.Space = CanvasSpace.Camera;
        canvas.Camera = camera;
        // Must lie behind everything else: the farthest cloud, at Z 20, is about 41 from the
        // camera at Z -21.
        canvas.PlaneDistance = 60;
        widgets.Show(canvas.Transform, "dawn/sky", "Sunrise").Rectangle.At(0, 0, 720, 575);
        var rays = widgets.Show(canvas.Transform, "effect/rays", "Rays");
        rays.Color = Color.White.Fade(0.35f);
        // The square is 1400 wide and starts at -340, so its middle is at 360, half of the sky's
        // width of 720.
        rays.Rectangle.At(-340, -280, 1400, 1400);
    }
}
