/*
 * Opens stored scenes in a Stage and lets them run, to see that a press and a fall set off their
 * effects.
 */
namespace Tests.Content;

public class SceneTests
{
    private static SceneObject Open(Stage stage, string name) => stage.World.Instantiate(stage.World.Assets.Get<SceneObject>($"scenes/{name}"));

    [Fact]
    public void AButtonOfASceneDoesWhatItWasToldTo()
    {
        using var stage = new Stage();
        var parade = Open(stage, "parade");
        stage.Frames(5);
        var confetti = parade.Transform.FindDeep("confetti")!.Object.GetBelow<Emitter>()!;
        // Counted before the press, so that confetti from the scene's own start would show.
        var before = confetti.Count;
        stage.Press(360, 110);
        stage.Frames(5);
        Assert.Equal(0, before);
        Assert.True(confetti.Count > 0);
    }

    [Fact]
    public void WhatFallsIntoATriggerSetsOffAnEffect()
    {
        using var stage = new Stage();
        var scene = Open(stage, "topple");
        var stars = scene.Transform.FindDeep("stars")!.Object.GetBelow<Emitter>()!;
        stage.Until(() => stars.Count > 0, 5);
        // Measured once the stars are there: the highest body must still sink afterwards.
        var top = scene.GetAllBelow<Body3D>().Max(body => body.Transform.Position.Y);
        stage.Seconds(4);
        Assert.True(scene.GetAllBelow<Body3D>().Max(body => body.Transform.Position.Y) < top);
    }
}
