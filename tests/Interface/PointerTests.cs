namespace Tests.Interface;

public class PointerTests
{
    [Fact]
    public void APressedButtonClicks()
    {
        using var stage = new Stage();
        var canvas = stage.World.Create("Canvas", null, typeof(CanvasRaycaster));
        var button = stage.World.Create("Button", canvas.Transform, typeof(Image), typeof(Button)).Get<Button>()!;
        var clicks = 0;
        button.Clicked.Add(() => clicks++);
        stage.Press(360, 640);
        stage.Press(360, 740);
        Assert.Equal(1, clicks);
    }
}
