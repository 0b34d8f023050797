using Quib;

namespace Content;

// Words for the games that share the core in namespace Quib.
public sealed partial class Place
{
    /// <summary>Makes this the entry of a game: its root, and the managers that all of them have.</summary>
    /// <param name="texts">A table of its texts: a note, then a line with "key" and the languages, then a line for each text.</param>
    public Place Root<T>(string texts = "") where T : QuibRoot
    {
        With<T>(root => root.QuibGamePath = new()
        {
            Name = "Paths", gameName = root.Copy.Game, savePath = root.Copy.Game.ToLowerInvariant() + "_save", AssetBundlePrefix = "divivezeri/"
                + root.Copy.Game.ToLowerInvariant(),
        });
        With<QuibGameEntry>().With<QuibGameEntryGenFromPrefab>();
        var returned = Group("Returned").Hidden();
        Group("Pools").With<QuibPoolMgr>(pools =>
        {
            pools.root = pools.Transform;
            pools.poolDefaultParent = returned.Object.Transform;
        });
        Group("Sounds").With<QuibSfxMgr>();
        Group("Effects").With<QuibVfxMgr>();
        Group("Device").With<VibrationMgr>().With<FpsMgr>();
        Group("Loader").With<QuibLoadMgr>();
        Group("Texts").With<QuibLocalizeMgr>(table =>
        {
            if (texts != "") table.LanguageCsv = new(new TextAsset(texts), "texts");
        });
        return this;
    }

    /// <summary>What is heard where the game asks for a sound by a name of its own. Without it the nearest ready sound stands in.</summary>
    public Place Hears(params (string Name, string Sound)[] sounds)
    {
        var player = Object.GetBelow<QuibSfxMgr>(true)!;
        foreach (var (name, sound) in sounds) player.dict[name] = SoundOf(sound);
        return this;
    }

    /// <summary>A first lesson: the screen darkens round each place, and an arrow and a few words say what to do there.</summary>
    /// <typeparam name="T">The lesson; games derive it to answer to its steps.</typeparam>
    public Place Teaches<T>(params TutorialStep[] steps) where T : QuibTutorial
    {
        var layer = new Place(Group("Lesson").Object, art, widgets);
        layer.With<Canvas>(canvas => canvas.Order = 90).With<CanvasScaler>().With<CanvasRaycaster>();
        var room = layer.Hang(new("Layer", typeof(TouchArea))).Hidden();
        ((Rectangle)room.Object.Transform).Fill();
        var manager = room.With<TutorialMgr>().With<T>(lesson => lesson.sceneSteps.AddRange(steps)).Object.Get<TutorialMgr>()!;
        manager.curTutorial = room.Object.Get<T>();

        var dark = widgets.Show(room.Object.Transform, "bar/trough", "Dark");
        dark.Rectangle.Fill();
        dark.Sprite = null;
        dark.Color = Look.Ink;
        dark.Material = new("hole") { Queue = Material.Queues.Clear, Blending = Blending.Alpha, WritesDepth = false, TestsDepth = false, IsTwoSided = true };
        dark.Material.Values.Set("_TargetPositionX", 0.5f);
        dark.Material.Values.Set("_TargetPositionY", 0.5f);
        dark.Material.Values.Set("_Size", 0.8f);
        manager.highlighterModule = dark.Object.Add<TutorialModule_Highlighter>();

        var arrow = new SceneObject("Arrow", typeof(Rectangle), typeof(TutorialModule_Arrow));
        arrow.Transform.SetParent(room.Object.Transform, false);
        widgets.Icon(arrow.Transform, "arrow-up", 84, Tone.Marigold).Object.Add<Nod>();
        manager.arrowModule = arrow.Get<TutorialModule_Arrow>();

        var sign = widgets.Show(room.Object.Transform, "sign/cream", "Words");
        sign.Rectangle.Size = new(470, 96);
        var words = widgets.Label(sign.Transform, "", 27, null, TextAlignment.MiddleCenter);
        words.Rectangle.Fill(20, 14, 20, 10);
        manager.popupModule = sign.Object.Add<TutorialModule_Popup>();
        manager.popupModule.uiText = words;
        return room;
    }
}
