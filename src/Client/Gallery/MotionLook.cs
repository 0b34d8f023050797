/*
 * Builds the pieces of interface and landscape that the motion rooms share. Button is put together
 * from Picture, which gives the face, and Words, which gives the caption, and it adds a press
 * animation before running the caller's action. Field sets fog, camera, ground and scenery for a
 * room. Nothing is kept here between calls but fixed colours, so what is made belongs to the world
 * it was made in.
 */
using System.Numerics;
using Engine;
using Toys;

namespace Client.Gallery;

/// <summary>Buttons and words as the rest of the client has them.</summary>
internal static class MotionLook
{
    public static readonly Color Ink = Color.Rgb(0x2E2145), Soft = Color.Rgb(0x75678C), Plum = Color.Rgb(0x7A58D1);

    /// <summary>
    /// Only these tones get white words with an outline. A tone not listed, such as "cream", keeps
    /// the Ink colour that Words sets.
    /// </summary>
    private static readonly Dictionary<string, int> Lips = new() { ["plum"] = 0x523799, ["player"] = 0x1B57B0, ["marigold"] = 0xD97A0B };

    /// <summary>A meadow with room in its middle.</summary>
    public static void Field(World world)
    {
        // The fog is set on the world's own Surroundings, which MotionPage.Open replaces before
        // each room, so it does not carry over into the next.
        var light = world.Drawing.Surroundings;
        (light.Fog, light.FogStart, light.FogEnd) = (FogKind.Linear, 30, 80);
        var camera = world.Create<Camera>("Camera");
        camera.FieldOfView = 34;
        // With a tilt of 19 degrees from a height of 8.6, the middle of the view meets the ground
        // about 25 units ahead, near z = 4.
        camera.Transform.SetPose(new(0, 8.6f, -21), Rotation.FromEuler(19, 0, 0));
        world.Instantiate(Meadow.Make(0x93D05F, 0x6CBB58));
        (string Toy, float X, float Z, float Turn, float Size)[] scenery =
        [
            ("tent", -3.6f, 7, 150, 1.2f), ("flag", -1.2f, 8, 180, 1.3f), ("windmill", 3.8f, 12, 200, 1.3f), ("pine", 0.6f, 14, 0, 1.3f), ("pine", -5.6f, 13, 40, 1.5f),
            ("oak", -2, 19, 0, 1.4f), ("pine", 7, 18, 60, 1.4f), ("bush", 4, 5.4f, 70, 1), ("rock", -3.6f, -4.6f, 20, 0.6f), ("daisy", 3, -5, 0, 1),
            ("tulip", 3.4f, -4.2f, 0, 1),
        ];
        foreach (var (toy, x, z, turn, size) in scenery)
        {
            var made = world.Instantiate(world.Assets.Get<SceneObject>($"crowd/{toy}"), new Vector3(x, 0, z), Rotation.FromEuler(0, turn, 0));
            made.Transform.LocalScale = new(size);
        }
    }

    /// <summary>Counted from the lower left of the screen.</summary>
    public static Button Button(Transform canvas, string text, string tone, float x, float y, float width, Action action)
    {
        var face = Picture(canvas, $"skin/button/{tone}", x, y, width, 72);
        // The caption doubles as the object's name, and MotionPage.Touch finds buttons by it, so a
        // changed caption must be changed in the script too.
        face.Name = text;
        var words = Words(face.Transform, text, 30, 0, 0, width, 66);
        if (Lips.TryGetValue(tone, out var lip)) (words.Color, words.OutlineColor, words.OutlineWidth) = (Color.White, Color.Lerp(Color.Rgb(lip), Ink, 0.25f), 2.5f);
        var button = face.Object.Add<Button>();
        button.Target = face;
        button.Clicked.Add(() =>
        {
            // An earlier tween may still be running, the tab's entrance for one. Ending it and
            // resetting the scale keeps quick clicks from punching from a size already bent.
            face.World.Motion.Kill(face.Transform);
            face.Transform.LocalScale = Vector3.One;
            face.Transform.PunchScale(new(-0.08f, -0.12f, 0), 0.25f, 2);
            action();
        });
        return button;
    }

    public static Image Picture(Transform parent, string path, float x, float y, float width, float height)
    {
        var image = parent.World.Create<Image>("Picture", parent);
        image.Rectangle.Pin(0, 0).Put(x, y, width, height);
        image.Rectangle.Pivot = new(0.5f);
        // Moving the pivot to the middle changes what the position refers to, so it is set again
        // for the centre: x 24 and width 216 give 132. Scaling then works from the middle, not
        // from a corner.
        image.Rectangle.AnchoredPosition = new(x + width / 2, y + height / 2);
        image.Sprite = parent.World.Assets.Get<Sprite>(path);
        // A sprite with a border is drawn in slices, so its corners keep their shape at any width.
        if (image.Sprite.Border != Vector4.Zero) image.Kind = ImageKind.Sliced;
        return image;
    }

    public static Text Words(Transform parent, string content, float size, float x, float y, float width, float height, TextAlignment alignment = TextAlignment.MiddleCenter)
    {
        var text = parent.World.Create<Text>("Words", parent);
        text.Rectangle.Pin(0, 0).Put(x, y, width, height);
        (text.Content, text.Size, text.Alignment, text.Color, text.CatchesPointer) = (content, size, alignment, Ink, false);
        return text;
    }
}
