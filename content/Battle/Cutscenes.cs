using Zuz.Battle;

namespace Content.Battle;

/// <summary>What is told while a battle waits. The scripts fill in who speaks and what, so one of each is enough.</summary>
public static class Cutscenes
{
    /// <summary>More than anybody says at a time.</summary>
    private const int Lines = 6;

    /// <summary>Of all that has to wait.</summary>
    private static readonly Color Shade = Color.Rgb(0x2E2170, 0.72f);

    /// <summary>
    /// Enumerating builds nothing. Each lambda runs only when it is called with an asset store, and
    /// makes its own Widgets from it.
    /// </summary>
    [Parcels]
    public static IEnumerable<Parcel> All()
    {
        yield return new("battle/dialog.prefab", art => [Dialog(new(art))]);
        yield return new("battle/tale.prefab", art => [Tale(new(art))]);
        yield return new("battle/story.prefab", art => [Story(new(art))]);
        yield return new("battle/wait.prefab", art => [Halt(new(art))]);
    }

    /// <summary>
    /// Puts the canvas on the object given. Order 200 lifts it over the toys and particles of
    /// EffectMaker, which have 2 and 10 on the same layer.
    /// </summary>
    private static Canvas Screen(SceneObject made)
    {
        var canvas = made.Add<Canvas>();
        made.Add<CanvasScaler>();
        canvas.Space = CanvasSpace.Camera;
        canvas.SortingLayer = Field.Front;
        canvas.Order = 200;
        canvas.PlaneDistance = 5;
        return canvas;
    }

    /// <summary>A face, a name and a line that is typed, in the river between the sides.</summary>
    private static SceneObject Dialog(Widgets widgets)
    {
        var made = new SceneObject("Dialog", typeof(Rectangle));
        var dialog = made.Add<BattleCutsceneDialog>();
        dialog.textSpeed = 0.03f;
        dialog.autoNext = 1.8f;
        var canvas = Screen(made);
        var panel = widgets.Panel(canvas.Transform);
        panel.CatchesPointer = false;
        panel.Rectangle.At(36, 540, 648, 200);
        var lines = new Text[Lines];
        // The lines lie in one spot and start switched off, so that one can be shown at a time.
        // Face and name are children of their line and come and go with it.
        for (var i = 0; i < Lines; i++)
        {
            var line = lines[i] = widgets.Label(panel.Transform, "", 27);
            line.Name = $"Line {i + 1}";
            line.Alignment = TextAlignment.UpperLeft;
            line.Rectangle.At(196, 74, 420, 110);
            var face = line.Transform.Make<Image>("Face");
            face.CatchesPointer = false;
            // Counted from the line at (196, 74): in the panel the face is at (12, -22), so it
            // stands out 22 above the upper edge.
            face.Rectangle.At(-184, -96, 172, 172);
            var name = widgets.Cloth(line.Transform, "", 25, Tone.Plum);
            name.Name = "Name";
            name.Rectangle.At(-2, -92, 300, 50);
            line.Object.SetActive(false);
        }

        var next = dialog.nextButton = widgets.Icon(panel.Transform, "play", 30, Color.Rgb(0xFFB01F));
        next.Rectangle.At(604, 156, 30, 30);
        next.Object.SetActive(false);
        // One shot holds all the lines. selection gets as many empty entries as there are lines,
        // so an index into one fits the other.
        dialog.shotList = [new() { scripts = lines, selection = new SceneObject?[Lines] }];
        Answers(widgets, made, dialog);
        return made;
    }

    /// <summary>What the player himself can say to a line. The scripts write it, and say after which line.</summary>
    private static void Answers(Widgets widgets, SceneObject made, BattleCutsceneDialog dialog)
    {
        made.Add<CanvasRaycaster>();
        var answers = made.Transform.Make<Rectangle>("Answers").Fill();
        for (var i = 0; i < 2; i++)
        {
            var button = widgets.Button(answers, "", Tone.Plum, new(316, 80), 26);
            button.Name = $"Answer {i + 1}";
            // The buttons start at 36 and 368, 16 apart, and end at 684, flush with the panel and
            // 16 below its lower edge at 740.
            button.Rectangle.At(36 + i * 332, 756, 316, 80);
            button.Clicked.Bound.Add(dialog, nameof(BattleCutsceneDialog.OnSelect), null);
        }

        answers.Object.SetActive(false);
    }

    /// <summary>A narrator's line on a dark band.</summary>
    private static SceneObject Tale(Widgets widgets)
    {
        var made = new SceneObject("Tale", typeof(Rectangle));
        var tale = made.Add<BattleCutsceneNarration>();
        tale.textSpeed = 0.035f;
        tale.autoNext = 2;
        tale.waitTime = 0.2f;
        var canvas = Screen(made);
        var band = canvas.Transform.Make<Image>("Band");
        band.Color = Color.Rgb(0x2E2145, 0.86f);
        band.CatchesPointer = false;
        band.Rectangle.At(0, 556, 720, 170);
        var line = widgets.Label(band.Transform, "", 30, Color.White, TextAlignment.MiddleCenter);
        line.Name = "Line 1";
        line.Rectangle.Fill(50, 10, 50, 10);
        tale.shotList = [new() { scripts = [new() { style = BattleCutsceneNarration.AnimationStyle.Type, txt = line, needClick = true }] }];
        return made;
    }

    /// <summary>A page with a picture and a line below it. A tap turns it.</summary>
    private static SceneObject Story(Widgets widgets)
    {
        var made = new SceneObject("Story", typeof(Rectangle));
        var story = made.Add<BattleCutsceneCartoon>();
        story.waitTime = 3.5f;
        story.startAlpha = 0;
        var canvas = Screen(made);
        made.Add<CanvasRaycaster>();
        var shade = canvas.Transform.Make<Image>("Shade");
        shade.Color = Color.Rgb(0x2E2145, 0.86f);
        shade.Rectangle.Fill();
        // The shade fills the screen and is what takes the tap. Paper, sky and picture let the
        // pointer through, so a tap on them turns the page too.
        var button = shade.Object.Add<Button>();
        button.Clicked.Bound.Add(story, nameof(BattleCutsceneCartoon.ShowNext), null);
        var page = canvas.Transform.Make<Rectangle>("Page");
        page.At(40, 260, 640, 760);
        var paper = widgets.Panel(page);
        paper.CatchesPointer = false;
        paper.Rectangle.Fill();
        var sky = page.Make<Image>("Sky");
        sky.CatchesPointer = false;
        sky.Rectangle.At(28, 28, 584, 560);
        var picture = story.image = page.Make<RawImage>("Picture");
        picture.CatchesPointer = false;
        picture.Rectangle.At(28, 28, 584, 560);
        // The group is on the picture alone, so fading it uncovers the sky, which has the same
        // rectangle and was made before it.
        picture.Object.Add<CanvasGroup>();
        var line = widgets.Label(page, "", 30, null, TextAlignment.MiddleCenter);
        line.Name = "Line 1";
        line.Rectangle.At(50, 640, 540, 100);
        return made;
    }

    /// <summary>Dark everywhere but in the window of one hero, with a hand that says what to do.</summary>
    private static SceneObject Halt(Widgets widgets)
    {
        var made = new SceneObject("Halt", typeof(Rectangle));
        made.Transform.Make<Transform>("Place");
        // That window reaches above its card. There this darkens what is behind the hero; scripts give it the form of the window.
        var under = made.Transform.Make<MeshRenderer>("Under");
        under.Material = Field.Flat;
        under.SortingLayer = Field.Dim;
        under.Order = 1;
        under.CastsShadow = false;
        // Set among the renderer's own values, since Field.Flat also serves the pictures and beams
        // of EffectMaker and a colour set there would reach them.
        under.Values.Set("_Color", Shade);
        var veil = made.Transform.Make<SpriteRenderer>("Veil");
        // Four pixels of four bytes, all 255, make opaque white. At 0.1 pixels a unit, the two
        // pixels of a side span 20 units.
        veil.Sprite = new(new Texture(2, 2, [.. Enumerable.Repeat((byte)255, 16)]), pixelsPerUnit: 0.1f) { Name = "White" };
        veil.Color = Shade;
        veil.SortingLayer = Field.LitBars;
        veil.Order = 900;
        // Draws only where the stencil compares equal to 0 and leaves it unchanged, so whatever is
        // to stay bright has to have marked its pixels before. Depth is not tested, so nearer
        // things are darkened as well.
        veil.Material = new("sprite")
        {
            Name = "All but one", Queue = Material.Queues.Clear, Blending = Blending.Alpha, WritesDepth = false, TestsDepth = false, IsTwoSided = true,
            Stencil = new(0, Comparison.Equal, StencilChange.Keep, EpisodeHalt.Spared),
        };
        var canvas = new SceneObject("Sign", typeof(Rectangle));
        canvas.Transform.SetParent(made.Transform, keepPose: false);
        // Screen sets camera space itself, so this has to come after it.
        Screen(canvas).Space = CanvasSpace.Screen;
        var bubble = widgets.Show(canvas.Transform, "bubble/speech", "Bubble");
        bubble.Rectangle.At(90, 590, 540, 100);
        var line = widgets.Label(bubble.Transform, "", 27, Look.Ink, TextAlignment.MiddleCenter);
        line.Name = "Line 1";
        line.Rectangle.Fill(20, 10, 20, 10);
        return made;
    }
}
