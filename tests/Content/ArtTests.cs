namespace Tests.Content;

public class ArtTests
{
    [Fact]
    public void AToyIsATreeOfPartsThatAMotionMoves()
    {
        using var stage = new Stage();
        var captain = stage.World.Instantiate(stage.World.Assets.Get<SceneObject>("toys/captain"));
        var arm = captain.Transform.FindDeep("right arm")!;
        var rest = arm.LocalRotation;

        captain.Add<PartMover>().Play(stage.World.Assets.Get<PartMotion>("motions/run"));
        stage.Frames(20);

        Assert.True(Rotation.Angle(rest, arm.LocalRotation) > 10);
        Assert.All(captain.GetAllBelow<MeshRenderer>(), part => Assert.True(part.Mesh!.Triangles.Count > 0 && part.Material!.Name == "lit"));
    }

    [Fact]
    public void ASkinPictureKnowsItsPageAndItsEdges()
    {
        var button = new Device().Assets.Get<Sprite>("skin/button/marigold");
        Assert.True(button.Border.X > button.Overhang.X && button.Overhang.X > 0);
        Assert.NotEqual(0, button.Texture!.Pixels[((int)button.Area.Center.Y * button.Texture.Width + (int)button.Area.Center.X) * 4 + 3]);
    }

    [Theory]
    [InlineData("sounds/coin", 0.05f)]
    [InlineData("songs/home", 10)]
    public void SoundsAreThere(string path, float atLeast) => Assert.True(new Device().Assets.Get<Sound>(path).Seconds > atLeast);
}
