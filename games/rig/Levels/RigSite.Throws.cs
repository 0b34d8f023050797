using DiviveZeri.JaroHostageRig;
using Kit;

namespace Content.Games;

// What throws, swings and tips.
internal sealed partial class RigSite
{
    /// <summary>Throws a ball.</summary>
    /// <param name="turn">Degrees to the left.</param>
    public void Launcher(string name, float x, float y, float turn)
    {
        var launcher = level.Group("Holder").At(x, y, 0).Turned(0, 0, turn);
        var toy = launcher.Put("toys/spring launcher").At(0, -1.44f, Hanging).Turned(180);
        var plate = launcher.Group(name).With<BoxCollider2D>(box => (box.Size, box.Offset) = (new(1.1f, 0.12f), new(0, 0.02f, 0)));
        plate.Object.Layer = Layer.Bar;
        foreach (var side in new[] { -0.5f, 0.5f }) plate.Group("Rim").At(side, 0.2f, 0).With<BoxCollider2D>(box => box.Size = new(0.1f, 0.4f)).Object.Layer = Layer.Bar;
        plate.With<Body2D>(body => (body.Mass, body.GravityShare) = (2, 0)).With<Ele2_Draggable>(made => made.grip = new(0, -1.65f, 0));
        plate.Group("Handle").At(0, -1.65f, 0).With<CircleCollider2D>(disc => (disc.Radius, disc.IsTrigger) = (0.3f, true)).Object.Layer = Layer.Bar;
        plate.With<SliderJoint>(slider => (slider.Axis, slider.Limits) = (Vector3.UnitY, new(-0.6f, 0)));
        foreach (var part in new[] { "plate", "handle" })
        {
            var moving = toy.Object.Transform.Find(part)!;
            moving.SetParent(plate.Object.Transform);
        }

        var ball = level.Group("Ball").At(x, y + 0.4f, 0).With<CircleCollider2D>(disc => disc.Radius = 0.3f);
        ball.Object.Layer = Layer.Stone;
        ball.With<Body2D>(body => (body.Mass, body.SpinDrag) = (1, 0.5f)).With<Ele_LittleRock>();
        ball.Put("toys/cannonball").At(0, -0.3f, -0.2f).Turned(180);
        launcher.With<Ele_SpringFire>(made =>
        {
            (made.plate, made.drag, made.ball, made.coil) = (plate.Object.Get<Body2D>(), plate.Object.Get<Ele2_Draggable>(), ball.Object.Get<Body2D>(), toy.Object.Transform.Find("coil"));
            for (var i = 0; i < 13; i++) made.dots.Add(level.Flat("skin/hint/dot", 9).At(0, 0, Marks).Object.Transform);
        });
    }
}
