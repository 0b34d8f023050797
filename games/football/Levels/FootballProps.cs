using ZodeRivizaze;
using static Toys.Palette;

namespace Content.FootballGame;

/// <summary>What slides, turns or lies in the way of a ball. None of it stands still while a shot is drawn.</summary>
internal static class FootballProps
{
    /// <summary>Slides to and fro before the goal, too high for any shot.</summary>
    public static void Gate(Place pitch)
    {
        const float width = 2, height = 2.9f, aside = 1.6f;
        var gate = pitch.Sculpt("Gate", wood =>
        {
            for (var i = 0; i < 5; i++)
                wood.Box(width / 5 - .03f, height - i % 2 * .12f, .16f, .05f).At((i - 2) * width / 5, height / 2).Wood(i % 2 == 0 ? 0xC98B52 : 0xB97A45);
            foreach (var y in new[] { .5f, 2.2f }) wood.Box(width + .06f, .2f, .24f, .05f).At(y: y).Metal(Gunmetal);
            foreach (var x in new[] { -.7f, .7f }) wood.Ball(.17f).At(x, .12f).Metal(Steel);
        }).Box(new(width, height, 0.3f), new(0, height / 2, 0));
        var way = pitch.Group("Way of the gate").At(0, 0, 7.2f);
        way.With<AutoMoveDoor>(door =>
        {
            door.modelTran = gate.Object.Transform;
            door.duration = 2.4f;
            door.startPoint = way.Group("Left").At(-aside, 0, 0).Object.Transform;
            door.endPoint = way.Group("Right").At(aside, 0, 0).Object.Transform;
        });
        pitch.Sculpt("Rail", rail => rail.Box(2 * aside + width + .3f, .05f, .3f, .02f).Metal(Steel)).At(0, 0.02f, 7.2f);
    }

    /// <summary>As high as the goal, and too wide to shoot round it.</summary>
    public static void Snowball(Place pitch)
    {
        const float size = 1.25f;
        pitch.Sculpt("Snowball", snow =>
        {
            snow.Ball(size).Cloth(0xDDE7FA).Even();
            // Where it was rolled.
            foreach (var (turn, lean) in new[] { (20, 70), (80, 100), (140, 76) }) snow.Ring(size - .02f, .05f).Turn(turn, lean).Cloth(0xC3D2F2);
        }).At(-1.7f, size - 0.05f, 6.7f).With<SphereCollider>(ball => ball.Radius = size).With<SphereObstacle>(ball => ball.raduis = size);
    }

    /// <summary>Higher than any ball that still comes down into the goal.</summary>
    public static void Hay(Place pitch) => pitch.Put("toys/haystack").At(0, 0, 7.4f).Sized(1.25f)
        .With<SphereCollider>(hay => (hay.Radius, hay.Offset) = (1, new(0, 0.9f, 0))).With<SphereObstacle>(hay => hay.raduis = 1.2f);

    /// <summary>A revolving door: open only while it shows its edge.</summary>
    public static void Door(Place pitch)
    {
        const float width = 2.2f, height = 2.7f;
        pitch.Sculpt("Revolving door", door =>
        {
            door.Can(.14f, height + .3f).At(y: height / 2 + .15f).Metal(Steel);
            for (var i = 0; i < 6; i++)
                door.Box(width / 6 - .03f, height, .14f, .05f).At((i - 2.5f) * width / 6, height / 2 + .1f).Plastic(i % 2 == 0 ? Cherry : White);
        }).At(-0.9f, 0, 10.6f).Box(new(width, height, 0.25f), new(0, height / 2, 0))
            .With<Body3D>(body => body.Kind = BodyKind.Kinematic)
            .With<RotateObstacle>(turn =>
            {
                turn.eular = new(0, 120, 0);
                turn.duration = 2.4f;
                turn.loopType = LoopKind.AddUp;
            });
    }
}
