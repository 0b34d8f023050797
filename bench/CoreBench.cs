/*
 * Measures the basic work of the engine's worlds: updating components, cloning a tree, and
 * destroying objects. Ticking and Cloning set the engine against plain C# classes that hold
 * similar data and do the same sums. Destroying sets the engine against itself, with the same
 * number of objects in one large group or in 20 small ones. Objects are prepared before the yield
 * where they are input, and created inside the action where their coming and going is the work.
 */
namespace Bench;

[Area("core")]
public static class CoreBench
{
    /// <summary>
    /// Six sealed classes derive from this and add different amounts, so a step has to reach six
    /// different OnUpdate methods.
    /// </summary>
    private abstract class Ticker : Component
    {
        public int Ticks;
    }

    private sealed class A : Ticker { protected override void OnUpdate() => Ticks++; }
    private sealed class B : Ticker { protected override void OnUpdate() => Ticks += 2; }
    private sealed class C : Ticker { protected override void OnUpdate() => Ticks += 3; }
    private sealed class D : Ticker { protected override void OnUpdate() => Ticks += 4; }
    private sealed class E : Ticker { protected override void OnUpdate() => Ticks += 5; }
    private sealed class F : Ticker { protected override void OnUpdate() => Ticks += 6; }

    /// <summary>
    /// The counterpart without an engine: the same additions behind one virtual call.
    /// </summary>
    private abstract class Plain
    {
        public int Ticks;
        public abstract void Tick();
    }

    private sealed class PlainA : Plain { public override void Tick() => Ticks++; }
    private sealed class PlainB : Plain { public override void Tick() => Ticks += 2; }
    private sealed class PlainC : Plain { public override void Tick() => Ticks += 3; }
    private sealed class PlainD : Plain { public override void Tick() => Ticks += 4; }
    private sealed class PlainE : Plain { public override void Tick() => Ticks += 5; }
    private sealed class PlainF : Plain { public override void Tick() => Ticks += 6; }

    public sealed class Linked : Component
    {
        public int Number;
        public float Speed;
        public string Label = "";
        public Vector3 Way;
        public Linked? Next;
        public Transform? Target;
    }

    // The same data as an object of the engine has.
    private sealed class Node
    {
        public string Name = "";
        public string Tag = "";
        public int Layer;
        public bool IsActive = true;
        public Node? Parent;
        public Vector3 Euler;
        public Vector3 Position;
        public Quaternion Rotation;
        public Vector3 Scale;
        public List<Node> Children = [];
        public List<Part> Parts = [];
    }

    /// <summary>
    /// Mirrors Linked together with what a component knows of its owner. Copy is scratch space:
    /// Shallow leaves the new twin there, and the method Copy reads it to translate Next.
    /// </summary>
    private sealed class Part
    {
        public Node? Owner;
        public bool IsEnabled = true;
        public int Number;
        public float Speed;
        public string Label = "";
        public Vector3 Way;
        public Part? Next;
        public Node? Target;
        public Part? Copy;
    }

    public static IEnumerable<Measure> Ticking()
    {
        const int count = 10_000;
        var world = new World();
        Type[] types = [typeof(A), typeof(B), typeof(C), typeof(D), typeof(E), typeof(F)];
        // Must keep the order of types, since both are picked with i % 6. Index 8, for instance,
        // gives a C on one side and a PlainC on the other.
        Func<Plain>[] makers = [() => new PlainA(), () => new PlainB(), () => new PlainC(), () => new PlainD(), () => new PlainE(), () => new PlainF()];
        var plain = new Plain[count];
        for (var i = 0; i < count; i++)
        {
            // The types alternate, so components created one after the other differ in type.
            world.Create("ticker", null, types[i % 6]);
            plain[i] = makers[i % 6]();
        }

        yield return new("10,000 ticking components of six types", () => world.Step(1 / 60f), "bare loop", () =>
        {
            foreach (var item in plain) item.Tick();
        }, 2);
    }

    public static IEnumerable<Measure> Cloning()
    {
        var device = new Device();
        var template = new SceneObject("root");
        var graph = new Node { Name = "root" };
        Linked? last = null;
        Part? lastPart = null;
        // With the root these are 1,000 nodes. Three components on each child make 2,997, which
        // the title rounds to 3,000.
        for (var i = 0; i < 999; i++)
        {
            var place = new SceneObject("node");
            place.Transform.SetParent(template.Transform, false);
            var node = new Node { Name = "node", Rotation = Quaternion.Identity, Scale = Vector3.One };
            graph.Children.Add(node);
            for (var k = 0; k < 3; k++)
            {
                var component = place.Add<Linked>();
                component.Number = i;
                component.Label = "label";
                // The chain runs on from one node to the next, so a clone must translate
                // references that leave the node.
                component.Next = last;
                component.Target = template.Transform;
                last = component;
                // The initializer runs before lastPart is assigned, so Next still receives the
                // previous part, or null for the very first.
                node.Parts.Add(lastPart = new() { Number = i, Label = "label", Next = lastPart, Target = graph });
            }
        }

        // Every run clones into a new world, so that copies do not gather in one world and slow
        // the later runs.
        yield return new("cloning 1,000 nodes with 3,000 components", () => new World(device).Instantiate(template), "copied by hand", () => Copy(graph), 3);
    }

    /// <summary>Closing a large world must not cost more than closing many small ones.</summary>
    public static IEnumerable<Measure> Destroying()
    {
        // Both sides handle the same total: 20 groups of 10,000 / 20 = 500.
        const int count = 10_000, parts = 20;
        var device = new Device();
        yield return new("10,000 things that are seen come and go", () => ComeAndGo(device, count), "in 20 worlds", () =>
        {
            for (var i = 0; i < parts; i++) ComeAndGo(device, count / parts);
        }, 1.5);

        // This world is kept for all runs. GoOneByOne destroys its parent as well, so the next run
        // does not find leftovers.
        var world = new World(device);
        yield return new("10,000 children go, the oldest first", () => GoOneByOne(world, count), "from 20 parents", () =>
        {
            for (var i = 0; i < parts; i++) GoOneByOne(world, count / parts);
        }, 2);
    }

    private static void ComeAndGo(Device device, int count)
    {
        var world = new World(device);
        for (var i = 0; i < count; i++) world.Create<SpriteRenderer>("thing");
        world.Close();
    }

    /// <summary>
    /// Fills a parent and then empties it from index 0. The loop ends because DestroyNow takes the
    /// child out of its parent at once; a delayed removal would leave ChildCount unchanged and loop
    /// forever.
    /// </summary>
    private static void GoOneByOne(World world, int count)
    {
        var parent = world.Create("parent").Transform;
        for (var i = 0; i < count; i++) world.Create("child", parent);
        while (parent.ChildCount > 0) parent[0].Object.DestroyNow();
        parent.Object.DestroyNow();
    }

    /// <summary>
    /// Copies the shape that Cloning builds, a root with one level of children; anything deeper is
    /// not followed. The first pass makes all twins, the second connects them.
    /// </summary>
    private static Node Copy(Node source)
    {
        var copy = Shallow(source);
        foreach (var child in source.Children)
        {
            var twin = Shallow(child);
            twin.Parent = copy;
            copy.Children.Add(twin);
        }

        // Needs the finished first pass, because a link may lead to a part of another child. The
        // first part of child 1 points to the third part of child 0, whose Copy is by then
        // copy.Children[0].Parts[2].
        for (var i = 0; i < source.Children.Count; i++)
            for (var k = 0; k < source.Children[i].Parts.Count; k++)
            {
                var from = source.Children[i].Parts[k];
                var to = copy.Children[i].Parts[k];
                to.Next = from.Next?.Copy;
                // A reference to the root inside the graph moves to the new root; any other is
                // kept, as it would point outside the copied tree.
                to.Target = from.Target == source ? copy : from.Target;
            }

        return copy;
    }

    /// <summary>
    /// Copies the values of a node and its parts. Children stays empty, though its capacity is
    /// reserved, and Parent, Next and Target are left for Copy to set. It writes to part.Copy in
    /// the source, so two copies of one graph must not run at the same time.
    /// </summary>
    private static Node Shallow(Node source)
    {
        var copy = new Node
        {
            Name = source.Name, Tag = source.Tag, Layer = source.Layer, IsActive = source.IsActive,
            Position = source.Position, Rotation = source.Rotation, Scale = source.Scale, Euler = source.Euler,
            Children = new(source.Children.Count), Parts = new(source.Parts.Count),
        };
        foreach (var part in source.Parts)
            copy.Parts.Add(part.Copy = new()
            {
                Owner = copy, IsEnabled = part.IsEnabled, Number = part.Number, Speed = part.Speed, Label = part.Label, Way = part.Way,
            });
        return copy;
    }
}
