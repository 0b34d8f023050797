/*
 * Holds stored toys, motions, skin pictures and sounds against the definitions in code or against
 * simple limits. Tests that need living objects instantiate them in a Stage; the others ask a new
 * Device for its assets.
 */
namespace Tests.Content;

public class ArtTests
{
    [Fact]
    public void AToyIsATreeOfPartsThatAMotionMoves()
    {
        using var stage = new Stage();
        var captain = stage.World.Instantiate(stage.World.Assets.Get<SceneObject>("toys/captain"));
        var arm = captain.Transform.FindDeep("right arm")!;
        // Taken before the player starts, as playing overwrites the rotation.
        var rest = arm.LocalRotation;

        captain.Add<ClipPlayer>().Play(stage.World.Assets.Get<Clip>("motions/run"));
        stage.Frames(20);

        Assert.True(Rotation.Angle(rest, arm.LocalRotation) > 10);
        Assert.All(captain.GetAllBelow<MeshRenderer>(), part => Assert.True(part.Mesh!.Triangles.Count > 0 && part.Material!.Name == "lit"));
    }

    [Theory]
    [InlineData("captain")]
    [InlineData("cat")]
    public void MotionsLookAsTheyWereWritten(string name)
    {
        using var stage = new Stage();
        var assets = stage.World.Assets;
        var toy = Toys.ToyBox.Find(name).Make();
        foreach (var (title, motion) in Toys.Motions.All)
        {
            var living = stage.World.Instantiate(assets.Get<SceneObject>($"toys/{name}"));
            // Stored paths may have spaces where titles have none, so these are removed first.
            // Single fails unless exactly one path matches.
            var clip = assets.Get<Clip>(assets.List("motions/").Single(path => path.Replace(" ", "").EndsWith("/" + title.ToLowerInvariant())));
            // Gives eight samples, from 0 to 7/7.3 of the length, none at the very end.
            for (var time = 0f; time < motion.Seconds; time += motion.Seconds / 7.3f)
            {
                clip.Sample(living, time);
                foreach (var part in toy.Parts.Skip(1))
                {
                    var pose = motion.PoseOf(part, time);
                    var place = living.Transform.FindDeep(part.Name)!;
                    var wrong = Vector3.Distance(pose.Position, place.LocalPosition) + Vector3.Distance(pose.Scale, place.LocalScale);
                    // Turns are compared by the angle between them, since different Euler angles
                    // can describe the same rotation.
                    Assert.True(wrong < 0.001f && Rotation.Angle(Rotation.FromEuler(pose.Turn), place.LocalRotation) < 0.2f, $"{title} at {time}: {part.Name}");
                }
            }
        }
    }

    [Fact]
    public void ASkinPictureKnowsItsPageAndItsEdges()
    {
        var button = new Device().Assets.Get<Sprite>("skin/button/marigold");
        Assert.True(button.Border.X > button.Overhang.X && button.Overhang.X > 0);
        // (row * width + column) * 4 is where the middle pixel begins; + 3 takes the last of its
        // four bytes.
        Assert.NotEqual(0, button.Texture!.Pixels[((int)button.Area.Center.Y * button.Texture.Width + (int)button.Area.Center.X) * 4 + 3]);
    }

    [Theory]
    [InlineData("sounds/coin", 0.05f)]
    [InlineData("songs/home", 10)]
    public void SoundsAreThere(string path, float atLeast) => Assert.True(new Device().Assets.Get<Sound>(path).Seconds > atLeast);
}
