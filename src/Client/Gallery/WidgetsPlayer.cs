/*
 * Plays through the page of widgets by touch and checks what the controls have become afterwards.
 * Try listens to the log while UseAll runs, so an exception that is only logged fails the run as
 * well. UseAll opens one family after another by pressing its name, and most steps build on what
 * the press or drag before them left behind. The small helpers at the end find things by name or
 * type and throw when there is nothing to find, so a missing control ends the run at that step.
 */
using DiviveZeri.ModeControlCommon;
using UI.UiExtend;
using Zuz.Battle;
using Zuz.Script;
using Zuz.UI;
using static Engine.Stage;

namespace Client.Gallery;

/// <summary>Goes through the families of controls and uses the most delicate ones with a finger.</summary>
internal static class WidgetsPlayer
{
    /// <summary>
    /// A step that throws in UseAll ends the run at once with its own error; the check of the log
    /// is reached only when all steps have passed.
    /// </summary>
    public static void Try(Stage stage)
    {
        // Holds the trace of the first exception alone: entries of other kinds give null and leave
        // the place free, later exceptions find it taken.
        string? problem = null;
        using (Log.Listen(entry => problem ??= entry.Kind == LogKind.Exception ? entry.Trace : null)) UseAll(stage);
        Expect(problem is null, "No script fails. " + problem);
    }

    private static void UseAll(Stage stage)
    {
        // Counts anew at each call, so that a number kept from before a touch can be compared with
        // one after it.
        int Flags() => stage.World.FindAll<Image>().Count(image => image.Name == "flag");

        Open(stage, "walk");
        var stick = Only<Joystick>(stage);
        var captain = stage.World.Find<BlobShadow>()!.Transform;
        var ring = Middle(stick.walkImage!);
        stage.Drag(ring, ring + new Vector2(150, 0), 1);
        Expect(captain.Position.X > 1, "The captain walks to the right.");
        // Read before the swipe, since only the growth of the offset shows that the view has
        // turned.
        var compass = Only<CompassImage>(stage).offset;
        stage.Drag(new(200, 700), new(500, 700));
        Expect(Only<CompassImage>(stage).offset > compass, "A swipe looks round.");

        Open(stage, "drags");
        var items = stage.World.FindAll<Draggable>();
        // Both parents are noted before the drag, which is expected to swap them; read afterwards
        // they would prove nothing.
        var first = items[0].Transform.Parent;
        var second = items[1].Transform.Parent;
        stage.Drag(Middle(items[0]), Middle(items[1]), 0.4f);
        Expect(items[0].Transform.Parent == second && items[1].Transform.Parent == first, "Two toys have changed places.");

        Open(stage, "list");
        var list = Only<ScrollRectTable>(stage);
        stage.Seconds(0.5f);
        stage.Drag(new(300, 400), new(300, 900), 0.1f);
        stage.Seconds(0.5f);
        // Far down the list there must still be exactly a page of tiles: they are moved along, not
        // added.
        Expect(list.currFirstIndex > 8 && list.repositionTileList.Count == list.pageSize, "The list has flown on with the tiles that it has.");

        Open(stage, "texts");
        var story = Only<LinkImageTextEx>(stage);
        stage.Frames(2);
        var before = story.Content;
        // The middle of the last box of the last link, turned from the text's own space into the
        // point to press. Without any link the index from the end throws.
        var link = story.Transform.ToWorld(new(story.m_HrefInfos[^1].boxes[^1].Center, 0));
        stage.Press(link.X, link.Y);
        Expect(story.Content != before, "The link leads somewhere.");

        Open(stage, "music");
        stage.Until(() => MusicController.AS != null && Zuz.Base.AssetLoader.IsReady, 60, "the sounds");
        Press(stage, "Toy march");
        stage.Until(() => MusicController.musicState == eMusicState.isPlaying, 60, "the first track");
        Press(stage, "Night market");
        // The state alone could still be that of the first track, so the number of the track is
        // asked for too.
        stage.Until(() => MusicController.PlayingID == 2 && MusicController.musicState == eMusicState.isPlaying, 60, "the second track");

        Open(stage, "buttons");
        // Copied to an array first, because a press may change the world while it is being
        // searched.
        foreach (var button in stage.World.FindAll<Selectable>().Where(button => button is PressButton or DoubleClickButton or StateButton or PreHeatToggle)
            .ToArray())
            Press(stage, button.Name);
        Expect(!Only<PreHeatToggle>(stage).isOn, "The switch waits for an answer.");
        Press(stage, "Yes");
        Expect(Only<PreHeatToggle>(stage).isOn, "The switch was allowed to change.");

        Open(stage, "touches");
        Press(stage, "Map");
        Expect(!stage.World.FindAll<Rectangle>().Any(place => place.Name == "Hello"), "Any touch sends the sign away.");
        stage.Seconds(2);
        Press(stage, "Map");
        var touched = Middle(stage.World.FindAll<Rectangle>().First(place => place.Name == "Map"));
        Expect(stage.World.FindAll<Image>().Any(flag => flag.Name == "flag" && Vector2.Distance(Middle(flag), touched) < flag.Rectangle.Width),
            "A flag stands where the map was touched.");
        // Taken after the flag of the last touch stands: an equal count later means that the
        // covered map has added none.
        var flags = Flags();
        Press(stage, "Glass over it");
        Press(stage, "Map");
        Expect(Flags() == flags, "Nothing gets through the glass.");
        Press(stage, "Ring");
        stage.Frames(2);
        Expect(stage.World.FindAll<Text>().Any(text => text.Content.Contains("The bell has rung", StringComparison.Ordinal)), "The board tells what was said.");

        Open(stage, "card");
        stage.Until(() => stage.World.Find<UIActorNode>() is { card: not null }, 60, "a hero");
        foreach (var act in new[] { "Light", "Blush", "Vanish", "Frame", "Skill", "Next hero", "Skill" }) Press(stage, act);
        stage.Until(() => stage.World.Find<UIActorNode>() is { card: not null }, 60, "another hero");

        Open(stage, "yard");
        var taxi = stage.World.Find<SingleMove>()!;
        Press(stage, "Statue");
        Press(stage, "Drive");
        // The taxi must first be seen under way; otherwise standing still before the start could
        // pass for having reached the wall.
        stage.Until(() => taxi.Transform.Position.Z > 0, 20, "the taxi on its way");
        stage.Until(() => !taxi.isMove, 20, "the wall");
        Press(stage, "Statue");
        Open(stage, "lamp");
        Press(stage, "Painted light");
        Open(stage, "skill");
        Press(stage, "Next skill");
        stage.Seconds(2);
        Press(stage, "With the next one");
        Expect(stage.World.FindAll<TimelinePlayer>().Count(player => player.IsPlaying) > 1, "A hero does two things at once.");
        stage.Seconds(3);
        Expect(!stage.World.FindAll<TimelinePlayer>().Any(player => player.IsPlaying), "Both have come to their end.");

        Open(stage, "paper");
        var puppet = Only<CardAnimationHelper>(stage);
        // The colour at rest, against which both the change during the jump and the return after
        // it are measured.
        var usual = puppet.color;
        Press(stage, "Jump");
        stage.Seconds(0.4f);
        Expect(puppet.sprites.All(piece => piece.Color == puppet.color) && puppet.color != usual, "The whole puppet has another colour.");
        stage.Seconds(1.5f);
        Expect(puppet.color == usual, "It has come to rest by itself.");

        Open(stage, "film");
        Open(stage, "pictures");
        Press(stage, "Train");
        Press(stage, "fox");
        Expect(Only<ImageGray>(stage).Get<Image>()!.Material != null, "The fox has turned gray.");
        Open(stage, "book");
        var book = Only<FlipBookController>(stage);
        Press(stage, "Stop");
        stage.Until(() => !book.di_mesh!.Object.IsActive, what: "the last page");

        Open(stage, "guide");
        var cover = Only<UIMakeHole>(stage);
        // The arrow serves as the mark of progress: the same one after a press on the sheep,
        // another after the tent.
        var target = cover.arrow;
        Press(stage, "sheep");
        Expect(cover.arrow == target, "What is covered cannot be pressed.");
        Press(stage, "tent");
        Expect(cover.arrow != target, "The guide goes on.");
    }

    private static void Open(Stage stage, string family)
    {
        Press(stage, family);
        stage.Seconds(0.4f);
    }

    /// <summary>
    /// Among several of the same name the first one found is pressed; with none, First throws.
    /// </summary>
    private static void Press(Stage stage, string name) => stage.Press(stage.World.FindAll<Rectangle>().First(place => place.Name == name));

    /// <summary>
    /// Single also throws when there are two, so a control left over from another family would be
    /// noticed here.
    /// </summary>
    private static T Only<T>(Stage stage) where T : Component => stage.World.FindAll<T>().Single();

    /// <summary>
    /// Works only for things whose transform is a Rectangle; the cast throws for others.
    /// </summary>
    private static Vector2 Middle(Component thing) => ((Rectangle)thing.Transform).Middle.AsVector2();
}
