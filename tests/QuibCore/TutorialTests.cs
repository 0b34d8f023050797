/*
 * Checks the tutorial manager with touches sent through the stage's input. The constructor starts
 * a game, then puts a layer with the manager and a tutorial on a canvas below the root. Begin
 * hands over a lesson and starts it, Mark makes the place a step points at, and the callbacks
 * write "done", "fail" and "end" into one list whose order is compared. The last test needs no
 * lesson and only places an arrow.
 */
using Kit;
using Quib;

namespace Tests.QuibCore;

public sealed class TutorialTests : IDisposable
{
    /// <summary>
    /// In pixels: the place at (0.3, 0.5) that the steps share is (216, 640).
    /// </summary>
    private static readonly Vector2 Screen = new(720, 1280);

    private readonly Stage stage = new();
    private readonly List<string> heard = [];
    private readonly TrialGame root;
    private readonly TutorialMgr manager;

    public TutorialTests()
    {
        root = stage.World.Instantiate(Trial.EntryOf<TrialGame>(typeof(ProgressMgr))).Get<TrialGame>()!;
        // The start has to be over before the layer joins the game.
        stage.Frames(10);
        var layer = new SceneObject("Layer", typeof(Image), typeof(TutorialMgr), typeof(QuibTutorial));
        ((Rectangle)layer.Transform).Fill();
        var canvas = Widgets.Canvas(stage.World);
        canvas.Transform.SetParent(root.Transform);
        layer.Transform.SetParent(canvas.Transform, false);
        manager = layer.Get<TutorialMgr>()!;
        manager.onTutorialFinished = () => heard.Add("end");
    }

    public void Dispose() => stage.Dispose();

    /// <summary>Each step has its place at (0.3, 0.5); a letter stands for what the finger does, and r for another one that rests beside it.</summary>
    [Theory]
    [InlineData("Click", "c", "done end")]
    [InlineData("Click", "x c", "fail fail done end")]
    [InlineData("Click", "r c", "fail fail done end")]
    [InlineData("Next", "x", "done end")]
    [InlineData("Click Next", "c", "done done end")]
    [InlineData("DoubleClick", "c c", "fail done end")]
    [InlineData("DragBegin DragEnd", "d", "done done end")]
    [InlineData("DragBegin DragEnd", "o d", "done fail fail done done end")]
    [InlineData("PressBegin PressEnd", "l", "done done end")]
    [InlineData("DragBegin DragEnd", "l", "done fail")]
    public void GesturesAreJudged(string steps, string fingers, string outcome)
    {
        var lesson = new TutorialSo();
        foreach (var step in steps.Split(' '))
            lesson.tutorialSteps.Add(new() { actionType = Enum.Parse<TutorialActonTpe>(step), target = Mark(), onActionDone = () => heard.Add("done"),
                onActionFail = () => heard.Add("fail") });
        Begin(lesson);
        // "x c" shows that a single touch beside the place fails twice, and "Click Next" that a
        // single touch can complete two steps. In "o d" two more "done" follow the failures, so a
        // drag let go in the wrong place has to be begun anew.
        foreach (var finger in fingers.Split(' '))
        {
            if (finger == "r")
            {
                // This is pointer 1, and it is never lifted. The click that follows comes from
                // pointer 0 and must count although the other still rests on the screen.
                stage.World.Input.PointerDown(Screen * 0.8f, 1);
                stage.Seconds(0.5f);
                continue;
            }

            stage.World.Input.PointerDown(Screen * (finger == "x" ? new Vector2(0.8f, 0.8f) : new(0.3f, 0.5f)));
            // A tap lasts 0.1 seconds, a long press 2, and the drags 0.5 before anything moves.
            stage.Seconds(finger switch { "c" or "x" => 0.1f, "l" => 2, _ => 0.5f });
            // Only "o" begins on the place and ends away from it; it is lifted at the same point,
            // (0.8, 0.8), that it moves to here.
            if (finger == "o") stage.World.Input.PointerMove(Screen * 0.8f);
            stage.Frames(2);
            stage.World.Input.PointerUp(Screen * (finger is "x" or "o" ? new Vector2(0.8f, 0.8f) : new(0.3f, 0.5f)));
            stage.Frames(2);
            // Too late for a double touch, unless that is what is tried.
            if (!steps.StartsWith("Double", StringComparison.Ordinal)) stage.Seconds(0.5f);
        }

        Assert.Equal(outcome, string.Join(' ', heard));
        // A completed lesson switches the manager's object off, while an unfinished one leaves it
        // on.
        Assert.Equal(!outcome.EndsWith("end", StringComparison.Ordinal), manager.Object.IsSelfActive);
    }

    /// <summary>A tutorial that ends with a touch never sees the finger go; the next one must not take that for a hold.</summary>
    [Fact]
    public void ALessonCanBeGivenTwice()
    {
        var lesson = new TutorialSo { tutorialSteps = [new() { target = Mark() }] };
        for (var round = 0; round < 2; round++)
        {
            Begin(lesson);
            // The callback is set on the step that Begin has made current, and anew in each round.
            manager.curStep!.onActionDone = () => heard.Add("done");
            stage.Press(0.3f * Screen.X, 0.5f * Screen.Y);
        }

        Assert.Equal(["done", "end", "done", "end"], heard);
    }

    [Theory]
    [InlineData(0.5f, 0.5f, 1, -1)]
    [InlineData(0.6f, 0.6f, -1, -1)]
    [InlineData(0.5f, 0.1f, 0, 1)]
    [InlineData(0.2f, 0.8f, 1, -1)]
    public void TheArrowStandsWhereThereIsRoomAndPointsAtThePlace(float x, float y, int right, int up)
    {
        var arrow = new SceneObject("Arrow", typeof(Image), typeof(TutorialModule_Arrow));
        arrow.Transform.SetParent(manager.Transform.Parent!, false);
        arrow.Get<TutorialModule_Arrow>()!.SetTarget(new(x, y), 0.05f);
        var place = new Vector3(x * Screen.X, y * Screen.Y, 0);
        var way = arrow.Transform.Position - place;
        // Rounding to whole pixels keeps a tiny remainder from counting as a direction, which the
        // row with 0 needs. For (0.6, 0.6) the place is (432, 768), and the arrow must stand to
        // the left of it and below.
        Assert.Equal((right, up), (MathF.Sign(MathF.Round(way.X)), MathF.Sign(MathF.Round(way.Y))));
        // Both vectors have length 1, so more than 0.999 means that the arrow is less than three
        // degrees off.
        Assert.True(Vector3.Dot(arrow.Transform.Up, Vector3.Normalize(-way)) > 0.999f);
    }

    private void Begin(TutorialSo lesson)
    {
        // The end of an earlier lesson has switched the object off, so it must be on again before
        // the next one begins.
        manager.Object.SetActive(true);
        manager.curTutorial = manager.Get<QuibTutorial>();
        manager.curTutorial!.tutorialSo = lesson;
        manager.BeginTutorial();
        stage.Frames(2);
    }

    /// <summary>Something on the screen.</summary>
    private Transform Mark()
    {
        var mark = stage.World.Create("Mark", manager.Transform.Parent, typeof(Rectangle));
        mark.Transform.Position = new(0.3f * Screen.X, 0.5f * Screen.Y, 0);
        return mark.Transform;
    }
}
