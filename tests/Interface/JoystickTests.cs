/*
 * Drives a Joystick with fingers or direct calls and checks the order of its events and the state
 * it comes to rest in. The constructor builds the stick and makes its listeners write to heard and
 * told. Tests move pointers, let frames pass so that the stick can tell its direction, and compare
 * afterwards.
 */
using Zuz.UI;

namespace Tests.Interface;

public sealed class JoystickTests : IDisposable
{
    private readonly Stage stage = new();
    private readonly Joystick stick;
    private readonly List<string> heard = [];
    private Vector2 told;

    public JoystickTests()
    {
        var canvas = stage.World.Create<CanvasRaycaster>("Canvas");
        var ground = stage.World.Create("Stick", canvas.Transform, typeof(Image), typeof(Joystick));
        stick = ground.Get<Joystick>()!;
        stick.walkImage = ground.Get<Image>();
        stick.thumbImage = stage.World.Create<Image>("Thumb", ground.Transform);
        stick.progressImage = stage.World.Create<Image>("Progress", ground.Transform);
        stick.walkImage!.Rectangle.Size = new(200);
        stick.walkRadiusBase = 0.49f;
        stick.runRadiusBase = 0.8f;
        stick.lockTime = 0.5f;
        stick.onBeginMove.Add(() => heard.Add("begin"));
        stick.onEndMove.Add(() => heard.Add("end"));
        stick.onWalk.Add(way => Tell("walk", way));
        stick.onRun.Add(way => Tell("run", way));
        stage.Frames();
    }

    public void Dispose() => stage.Dispose();

    /// <summary>
    /// Walking and running are told again and again while the stick is held, so repeats in a row
    /// are written down once. The list shows the order of the phases, not how often each was told,
    /// while told keeps the latest direction.
    /// </summary>
    private void Tell(string what, Vector2 way)
    {
        told = way;
        if (heard.LastOrDefault() != what) heard.Add(what);
    }

    /// <summary>
    /// The direction has length 1 however far the pull goes: (300, 300) gives 0.7071 twice. (98.4,
    /// 17.4) snaps to the direction 6 to 1, which is 0.986 and 0.164. A pull of 50 is enough to
    /// count, while (14, -14), about 20 long, leaves told at zero.
    /// </summary>
    [Theory]
    [InlineData(99, 0, 1, 0)]
    [InlineData(300, 300, 0.7071f, 0.7071f)]
    [InlineData(98.4f, 17.4f, 0.986f, 0.164f)]
    [InlineData(0, -50, 0, -1)]
    [InlineData(14, -14, 0, 0)]
    public void DirectionsSnapToAGrid(float x, float y, float toldX, float toldY)
    {
        stick.OnBeginDragEvent();
        stick.OnDragEvent(default, default, new(x, y));
        stage.Frames();
        Assert.Equal(toldX, told.X, 0.001f);
        Assert.Equal(toldY, told.Y, 0.001f);
    }

    [Fact]
    public void HeldUpwardsItLocksUntilTheNextTap()
    {
        var middle = new Vector2(360, 640);
        var input = stage.World.Input;
        input.PointerDown(middle);
        stage.Frames();
        for (var i = 0; i < 3; i++)
        {
            input.PointerMove(middle + new Vector2(i, 150));
            stage.Frames();
        }

        // Longer than the lockTime of 0.5, so the stick is locked before the finger goes. The lift
        // then tells no "end", and the stick is still running a second later; only the next tap
        // stops it.
        stage.Seconds(0.6f);
        input.PointerUp(middle + new Vector2(2, 150));
        stage.Seconds(1);
        Assert.True(stick.m_Lock);
        Assert.Equal(["begin", "walk", "run"], heard);
        stage.Press(middle.X, middle.Y);
        stage.Frames(3);
        Assert.Equal(["begin", "walk", "run", "end"], heard);
        Assert.Equal(Vector3.Zero, stick.thumbImage!.Transform.LocalPosition);
    }

    /// <summary>The first finger goes to the right, the second one to the left.</summary>
    private void PullApart(Vector2 middle)
    {
        // Both fingers have to be down before either moves, so that the stick has to choose
        // between them.
        for (var id = 0; id < 2; id++) stage.World.Input.PointerDown(middle, id);
        stage.Frames();
        for (var id = 0; id < 2; id++) stage.World.Input.PointerMove(middle + new Vector2(id == 0 ? 80 : -80, 0), id);
        stage.Frames(2);
    }

    [Fact]
    public void ASecondFingerOnItChangesNothing()
    {
        var middle = new Vector2(360, 640);
        var input = stage.World.Input;
        PullApart(middle);
        input.PointerUp(middle - new Vector2(80, 0), 1);
        stage.Frames(2);
        // The second finger's pull and lift leave no trace: the thumb stays at the first finger's
        // 80 and the stick goes on walking.
        Assert.Equal(["begin", "walk"], heard);
        Assert.Equal(new(80, 0, 0), stick.thumbImage!.Transform.LocalPosition);
        input.PointerUp(middle + new Vector2(80, 0));
        stage.Frames(2);
        Assert.Equal(["begin", "walk", "end"], heard);
    }

    [Fact]
    public void TheFingerThatStaysGoesOn()
    {
        var middle = new Vector2(360, 640);
        var input = stage.World.Input;
        PullApart(middle);
        input.PointerUp(middle + new Vector2(80, 0));
        stage.Frames();
        input.PointerMove(middle + new Vector2(0, 80), 1);
        stage.Frames(2);
        // Lifting the first finger ends its drag. The other one is still down and starts a drag of
        // its own with its next move, measured from where the stick is.
        Assert.Equal(["begin", "walk", "end", "begin", "walk"], heard);
        Assert.Equal(Vector2.UnitY, told);
        input.PointerUp(middle, 1);
        stage.Frames(2);
        Assert.Equal("end", heard[^1]);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void HiddenByWhoeverListensItIsAtRest(bool atOnce)
    {
        // The listener hides the stick in the middle of its own event, at the begin or during the
        // drag. What the stick does after the call must not bring the drag or the thumb's position
        // back.
        if (atOnce) stick.onBeginMove.Add(() => stick.Object.SetActive(false));
        else stick.onDrag.Add(_ => stick.Object.SetActive(false));
        stage.Drag(new(360, 640), new(360, 700));
        stick.Object.SetActive(true);
        stage.Frames(2);
        Assert.Equal((false, Vector3.Zero), (stick.m_IsDrag, stick.thumbImage!.Transform.LocalPosition));
    }

    [Fact]
    public void LetGoTooEarlyItStops()
    {
        // The finger is up again before lockTime has passed, so the stick must not lock: it tells
        // its end and the progress towards the lock is empty.
        stage.Drag(new(360, 640), new(360, 800));
        stage.Frames(3);
        Assert.Equal("end", heard[^1]);
        Assert.Equal(0, stick.progressImage!.Fill);
    }
}
