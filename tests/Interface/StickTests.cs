/*
 * Moves a stick with simulated fingers and checks where its ring and knob stand, what value it
 * gives and whether it is held. xUnit makes a new instance for each test, so each has a stage and
 * a stick of its own, which Dispose clears away. Pointer events are only queued up by the tests; a
 * frame has to run before the stick's answer is read.
 */
namespace Tests.Interface;

public sealed class StickTests : IDisposable
{
    private readonly Stage stage = new();
    private readonly Stick stick;

    public StickTests()
    {
        var canvas = stage.World.Create<CanvasRaycaster>("Canvas");
        stick = stage.World.Create("Stick", canvas.Transform, typeof(TouchArea), typeof(Stick)).Get<Stick>()!;
        stick.Rectangle.Fill();
        stick.Ring = stage.World.Create<Image>("Ring", stick.Transform).Rectangle;
        stick.Knob = stage.World.Create<Image>("Knob", stick.Ring).Rectangle;
        // A finger this far from the middle of the ring gives a value of length 1; one that is 50
        // away gives 0.5.
        stick.Reach = 100;
        stick.HidesAtRest = true;
        stage.Frames();
    }

    public void Dispose() => stage.Dispose();

    private Engine.Input Input => stage.World.Input;

    [Fact]
    public void ItComesToTheFingerAndTellsWhereThatGoes()
    {
        var heard = new List<string>();
        stick.Taken.Add(() => heard.Add("taken"));
        stick.LetGo.Add(way => heard.Add($"let go at {way.X:0.0}"));
        Assert.False(stick.Ring!.Object.IsActive);

        Input.PointerDown(new(200, 300));
        stage.Frames();
        Assert.Equal(new Vector2(200, 300), new(stick.Ring.Position.X, stick.Ring.Position.Y));
        Input.PointerMove(new(250, 300));
        stage.Frames();
        Assert.Equal(new Vector2(0.5f, 0), stick.Value);
        // 600 is far beyond the reach, so the value is cut to length 1 and the knob stops at 100.
        Input.PointerMove(new(200, 900));
        stage.Frames();
        Assert.Equal(Vector2.UnitY, stick.Value);
        Assert.Equal(100, stick.Knob!.LocalPosition.Y, 0.01f);

        Input.PointerMove(new(140, 300));
        stage.Frames();
        // LetGo is told the last value, (140 - 200) / 100 = -0.6, although Value itself is zero
        // afterwards.
        Input.PointerUp(new(140, 300));
        stage.Frames();
        Assert.Equal(["taken", "let go at -0.6"], heard);
        Assert.False(stick.Ring.Object.IsActive);
        Assert.Equal(Vector2.Zero, stick.Value);
    }

    [Fact]
    public void ItIsPulledAlongSoThatTurningBackWorksAtOnce()
    {
        stick.IsPulledAlong = true;
        Input.PointerDown(new(200, 300));
        stage.Frames();
        // The finger is 400 away, so the ring is pulled to 600 - 100 = 500. Back at 450 the value
        // is -50 / 100; with the ring left at 200 it would still point to the right.
        Input.PointerMove(new(600, 300));
        stage.Frames();
        Assert.Equal(500, stick.Ring!.Position.X, 0.01f);
        Input.PointerMove(new(450, 300));
        stage.Frames();
        Assert.Equal(-0.5f, stick.Value.X, 0.001f);
    }

    [Fact]
    public void ASecondFingerTakesItWhenTheFirstIsGone()
    {
        Input.PointerDown(new(200, 300), 1);
        stage.Frames();
        Input.PointerDown(new(500, 300), 2);
        Input.PointerMove(new(200, 350), 1);
        stage.Frames();
        // This finger came second and does not hold the stick, so lifting it changes nothing.
        Input.PointerUp(new(500, 300), 2);
        stage.Frames();
        Assert.True(stick.IsHeld);
        Assert.Equal(0.5f, stick.Value.Y, 0.001f);

        Input.PointerDown(new(500, 300), 2);
        stage.Frames();
        // Finger 2 still rests at 500, 300 and takes over with the ring under it, so going down by
        // 50 gives -0.5.
        Input.PointerUp(new(200, 350), 1);
        stage.Frames();
        Input.PointerMove(new(500, 250), 2);
        stage.Frames();
        Assert.Equal(-0.5f, stick.Value.Y, 0.001f);
    }

    [Fact]
    public void SwitchedOffItIsLetGo()
    {
        Input.PointerDown(new(200, 300));
        stage.Frames();
        // This lets go at once, without a frame. The finger is still down when the stick comes
        // back, but does not take it again.
        stick.Object.SetActive(false);
        Assert.False(stick.IsHeld);
        stick.Object.SetActive(true);
        stage.Frames();
        Assert.False(stick.IsHeld);
    }

    [Fact]
    public void AMarkStandsOverAPointOfTheWorld()
    {
        var camera = stage.World.Create<Camera>("Camera");
        camera.Transform.Position = new(0, 0, -10);
        var mark = stick.Ring!;
        mark.AnchorMin = mark.AnchorMax = Vector2.Zero;
        // The point is straight ahead and falls on the middle of the screen, 360, 640; the shift
        // makes that 680. The point at -20 is behind the camera, so PutOver says false and leaves
        // the mark in its place.
        Assert.True(mark.PutOver(new(0, 0, 5), shift: new(0, 40)));
        Assert.Equal(new Vector3(360, 680, 0), mark.Position);
        Assert.False(mark.PutOver(new(3, 0, -20)));
        Assert.Equal(new Vector3(360, 680, 0), mark.Position);
    }
}
