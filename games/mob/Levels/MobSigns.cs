using zezoraridadadude.look;
using zezoraridadadude.UI;

namespace Content.MobGame;

/// <summary>What follows the crowd on the screen.</summary>
internal static class MobSigns
{
    /// <summary>So much lower than where the sign is told to be: right over their heads.</summary>
    private const float Drop = 78;

    private const float AgeWidth = 330;

    public static void AddFireHint(Widgets widgets, SceneObject screen)
    {
        var pill = widgets.Show(screen.Transform, "pill/night", "Hint");
        pill.Rectangle.Pin(0.5f, 0).Put(0, 44, 300, 60);
        var words = widgets.Label(pill.Transform, "Hold to fire", 25, Color.White, TextAlignment.MiddleCenter);
        words.Rectangle.Fill(64, 0, 24, 0);
        // Who presses on the sign itself fires too.
        words.CatchesPointer = false;
        widgets.Icon(widgets.Show(pill.Transform, "badge/marigold", "Bulb").Rectangle.At(10, 9, 42, 42), "hint", 28).Rectangle.At(7, 7, 28, 28);
        pill.Object.SetActive(false);
        screen.Add<FireHint>().Pill = pill.Object;
    }

    /// <summary>How many they are, in large figures. Below the goal stands who they are, and who comes next.</summary>
    public static void AddHeadCount(Place templates, SceneObject screen, string[] faces)
    {
        var widgets = templates.Widgets;
        var root = new SceneObject("Crowd", typeof(Rectangle));
        root.Transform.SetParent(screen.Transform, keepPose: false);
        var place = (Rectangle)root.Transform;
        place.Pin(0, 0).Put(360, 640, 150, 76);

        var tally = widgets.Show(root.Transform, "pill/cream", "Tally");
        tally.Color = Color.Rgb(0x2F86F0);
        tally.Rectangle.Pin(0.5f, 0).Put(0, -Drop, 150, 76);
        widgets.Icon(tally.Transform, "people", 44, Color.White).Rectangle.At(18, 16, 44, 44);
        var number = widgets.PictureLabel(tally.Transform, "3", 60);
        number.OutlineWidth = 4;
        number.Rectangle.Fill(60, 0, 12, 0);

        var age = widgets.Show(screen.Transform, "pill/night", "Age");
        age.Rectangle.Pin(0.5f, 1).Put(0, -122, AgeWidth, 44);
        var bar = widgets.Bar(age.Transform, "energy", new(AgeWidth - 124, 28));
        ((Rectangle)bar.Transform).At(62, 8, AgeWidth - 124, 28);
        var years = widgets.PictureLabel(bar.Transform, "0", 22);
        // One steers with a finger on the crowd.
        number.CatchesPointer = years.CatchesPointer = false;
        var now = Face(-14);
        var next = Face(AgeWidth - 62);

        var head = screen.Add<UIHeadBar>();
        head.YearsText = years;
        head.Root = place;
        var count = screen.Add<HeadCount>();
        count.Number = number;
        count.Age = age.Object;
        count.Bar = bar;
        count.Now = now;
        count.Next = next;
        count.Faces = [.. faces.Select(face => templates.Art<Sprite>($"portraits/{face}"))];

        Image Face(float x)
        {
            var face = widgets.Show(age.Transform, templates.Art<Sprite>($"portraits/{faces[0]}"), "Face");
            face.Rectangle.At(x, -18, 76, 76);
            return face;
        }
    }
}
