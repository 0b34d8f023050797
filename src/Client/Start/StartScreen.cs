using Kit;
using Zuz.Base;
using Zuz.GameUp;
using Zuz.Script;

namespace Client.Start;

/// <summary>
/// What one sees until the scripts take over: the name, a line that says what goes on, a bar, and a joke. Both scenes of the start
/// have one, with the objects that the updater and the script host look for. Those are bare rectangles; the bar one sees follows them.
/// </summary>
internal static class StartScreen
{
    /// <summary>How full the bar is when the updater has done its share.</summary>
    private const float UpdateShare = 0.75f;

    private const int Jokes = 3;
    private static readonly Color Shade = Color.Rgb(0x1F5A50);

    /// <summary>While the updater works.</summary>
    public static void BuildUpdate(World world)
    {
        var bar = Build(world, 0);
        var place = bar.Transform;
        bar.Carrier = Carry<Slider>(place, "Progress/Value");
        bar.Carrier.Least = -1;
        bar.Carrier.Value = -1;
        bar.Goal = () => AssetsUpdator.isSetReview ? 0.6f : AssetsUpdator.UpdateConfig is null ? 0.2f : 0.4f;

        // Its first act is to look at all of this, so it sleeps until it has everything.
        var widgets = new Widgets(world.Assets);
        var holder = new SceneObject("Updater screen");
        holder.SetActive(false);
        var screen = holder.Add<GameUpdateUI>();
        screen.startUpCanvas = (Rectangle)place;
        screen.progressBar = bar.Carrier;
        screen.progressBg = Carry<Rectangle>(place, "Progress");
        screen.TipsProgressBg = Carry<Rectangle>(place, "Second progress");
        screen.info = bar.Status;
        screen.tips = bar.Note;
        screen.rawImage = Carry<RawImage>(place, "Channel picture");
        screen.rawImage.Enabled = false;
        screen.reinstallMsgBox = AddBox(widgets, place, "reinstall").Object;
        var box = AddBox(widgets, place, "new_version");
        screen.forceUpdateAppStore = box.Object;
        screen.btnDownload = AddButton(widgets, box, "get_new_version", Tone.Marigold, 170);
        var skip = AddButton(widgets, Carry<Rectangle>(box, "btns"), "skip", Tone.Cream, 260);
        skip.Object.Name = "skip";
        skip.Clicked.Add(() => box.Object.SetActive(false));
        holder.Transform.SetParent(place, keepPose: false);
        holder.SetActive(true);
        BuildPrompts(world, widgets, world.Create<AssetsUpdator>(nameof(AssetsUpdator)));
    }

    /// <summary>What the client finds by this name and shows: first for a copy that lacks a part, then for a new program.</summary>
    private static void BuildPrompts(World world, Widgets widgets, AssetsUpdator updater)
    {
        var place = Widgets.Canvas(world, "ConfirmRoot", 110).Transform;
        AddBox(widgets, place, "reinstall").Object.SetActive(false);
        var box = AddBox(widgets, place, "install_package");
        box.Object.SetActive(false);
        var prompt = box.Object.Add<InstallPrompt>();
        prompt.Updater = updater;
        prompt.Message = box.GetBelow<Text>(inactive: true);
        prompt.Message!.Size = 25;
        prompt.Button = AddButton(widgets, box, "install", Tone.Marigold, 240);
        prompt.Button.Clicked.Add(updater.CallInstall);
    }

    /// <summary>While the scripts are being loaded. It goes when they run.</summary>
    public static void BuildLoading(World world, Func<bool> isDone)
    {
        var bar = Build(world, UpdateShare);
        bar.Status.Content = I18NManager.GetText("load_configuration");
        const string tips = "Tips/content/";
        Carry<Rectangle>(bar.Transform, tips + "progressBg/progressFill");
        Carry<Text>(bar.Transform, tips + "percent").Enabled = false;
        bar.Note.Transform.SetParent(Carry<Rectangle>(bar.Transform, tips + "notes").Parent);
        bar.Note.Object.Name = "note";
        bar.Note.Content = StartupNote.Text;
        // As long as scripts are missing it does not come to its end.
        bar.Goal = () => UpdateShare + (LuaManager.Instance == null ? 0 : MathF.Max(0, LuaManager.Instance.GetDecryptorPercent()));
        bar.IsDone = isDone;
    }

    private static StartBar Build(World world, float share)
    {
        if (I18NManager.Instance == null) world.Scenes.Keep(world.Create<I18NManager>(nameof(I18NManager)).Object);
        var widgets = new Widgets(world.Assets);
        var canvas = Widgets.Canvas(world, "StartupCanvas", 100);
        var place = canvas.Transform;
        Carry<RawImage>(place, "Bg/Model/UILoginBg/imgLoginBg").Enabled = false;
        var dusk = widgets.Show(place, "effect/fade", "Dusk");
        dusk.Color = Shade;
        dusk.Rectangle.At(0, 960, 720, 320);

        var bar = canvas.Object.Add<StartBar>();
        bar.Picture = StartPicture.Build(world);
        bar.Shade = dusk;
        bar.Status = Write("Status", 33, 1070, 52);
        bar.Visible = widgets.Bar(place, "energy", new(540, 34));
        ((Rectangle)bar.Visible.Transform).At(90, 1132, 540, 34);
        bar.Percent = widgets.PictureLabel(bar.Visible.Transform, "", 21);
        Write("Joke", 22, 1182, 40).Object.Add<I18NText>().i18nKey = $"joke_{world.Dice.Range(1, Jokes + 1)}";
        bar.Note = Write("Note", 19, 1224, 36);
        var version = Write("Version", 17, 16, 28);
        version.Content = world.Device.ApplicationVersion;
        version.Alignment = TextAlignment.MiddleRight;
        bar.Show(share);
        return bar;

        Text Write(string name, float size, float top, float height)
        {
            var text = widgets.Label(place, "", size, Color.White, TextAlignment.MiddleCenter);
            text.Object.Name = name;
            text.LeastSize = 14;
            text.OutlineColor = Shade;
            text.OutlineWidth = 2;
            text.Rectangle.At(24, top, 672, height);
            return text;
        }
    }

    /// <summary>Something without looks at a path below a place; what is missing on the way is made.</summary>
    private static T Carry<T>(Transform place, string path) where T : Component
    {
        foreach (var name in path.Split('/'))
        {
            var next = place.Find(name);
            if (next == null) place = next = place.Object.World!.Create<Rectangle>(name, place);
            place = next;
        }

        return place.Object.Get<T>() ?? place.Object.Add<T>();
    }

    private static Transform AddBox(Widgets widgets, Transform place, string text)
    {
        var box = widgets.Panel(place);
        box.Rectangle.Pin(0.5f, 0.5f).Put(0, 40, 560, 380);
        var label = widgets.Label(box.Transform, I18NManager.GetText(text), 28, null, TextAlignment.MiddleCenter);
        label.Rectangle.At(40, 36, 480, 120);
        return box.Transform;
    }

    private static SlabButton AddButton(Widgets widgets, Transform box, string text, Tone tone, float top)
    {
        var button = widgets.Button(box, I18NManager.GetText(text), tone, new Vector2(360, 80), 30);
        button.Rectangle.Pin(0.5f, 1).Put(0, -top, 360, 80);
        return button;
    }
}
