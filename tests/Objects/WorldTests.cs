/*
 * Creates a child below a root and checks that the path Root/Child leads back to that same object.
 */
namespace Tests.Objects;

public class WorldTests
{
    [Fact]
    public void ACreatedObjectIsFoundByItsPath()
    {
        using var stage = new Stage();
        var child = stage.World.Create("Child", stage.World.Create("Root").Transform);
        Assert.Same(child, stage.World.Find("Root/Child"));
    }
}
