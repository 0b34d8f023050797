/*
 * Measures what articulated fighters cost, once knocked about and once standing, against a bare
 * physics library stepping 100 boxes. Make builds a world with a floor and eight figures, and
 * Brawl keeps them together so that Go can strike one and step the world. Worlds and boxes are
 * built once and carry their state from run to run, so later rounds go on from where earlier ones
 * stopped.
 */
using Kit;

namespace Bench;

/// <summary>People with real bodies: eight of them must leave most of a frame to the rest of a fight.</summary>
[Area("figures")]
public static class FiguresBench
{
    private const float Frame = 1 / 60f, Step = 0.02f;

    /// <summary>Frames and steps of a tenth of a second.</summary>
    private const int Frames = 6, Steps = 5;

    private const int Many = 8;

    public static IEnumerable<Measure> Eight()
    {
        var standing = Make();
        var fighting = Make();
        // Fifty calls of six frames are five seconds of simulated time, so the figures on guard
        // can settle before they are measured.
        for (var i = 0; i < 50; i++) standing.Go(0);
        var boxes = PhysicsBench.MakeBareBoxes(100);
        yield return new("six frames of eight figures in a brawl", () => fighting.Go(6), "100 boxes of the library alone", Rattle, 4);
        yield return new("six frames of them on guard", () => standing.Go(0), "100 boxes of the library alone", Rattle, 0.5);

        void Rattle()
        {
            for (var i = 0; i < Steps; i++) boxes.Step(Step, false);
        }
    }

    private static Brawl Make()
    {
        var world = new World();
        var floor = world.Create("Floor").Add<BoxCollider>();
        floor.Size = new(100, 1, 100);
        floor.Transform.Position = new(0, -0.5f, 0);
        var figures = new List<Figure>();
        for (var i = 0; i < Many; i++)
        {
            var toy = world.Instantiate(world.Assets.Get<SceneObject>("toys/boxer"), new Vector3(i % 4 * 1.5f, 0, i / 4 * 1.5f));
            toy.Add<ClipPlayer>().Play(world.Assets.Get<Clip>("motions/guard"));
            figures.Add(toy.Add<Figure>());
            figures[i].Stand();
        }

        return new(world, figures);
    }

    private sealed record Brawl(World World, List<Figure> Figures)
    {
        private int turn;

        /// <param name="blow">Somebody gets one of this strength.</param>
        public void Go(float blow)
        {
            using var use = World.Use();
            if (blow > 0)
            {
                var figure = Figures[turn++ % Many];
                var back = -figure.Trunk.Transform.Position with { Y = 0 };
                // Beyond 4 units from the middle the blow drives a figure back towards it, which
                // holds the brawl together; nearer in, it goes a random way, slightly upwards.
                var way = back.Length() > 4 ? Vector3.Normalize(back) : World.Dice.OnSphere() with { Y = 0.2f };
                figure.Hit(way * figure.Mass * blow, figure.Trunk.Transform.ToWorld(new(0, 0.5f, 0)));
            }

            for (var i = 0; i < Frames; i++) World.Step(Frame);
        }
    }
}
