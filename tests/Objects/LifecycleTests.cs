/*
 * Checks when components get their callbacks as objects are created, switched, moved and
 * destroyed, also when a callback itself changes the world. xUnit builds a new instance for each
 * test, so each starts with its own Stage and an empty list, and Dispose ends the stage
 * afterwards. Probes write notes of the form "label callback" to that list. A test acts on World,
 * runs frames, and then compares what Take returns, which also empties the list for the next
 * phase.
 */
namespace Tests.Objects;

public sealed class LifecycleTests : IDisposable
{
    private readonly Stage stage = new();
    /// <summary>
    /// The same list goes into the field and into the Notes of the current thread, so probes
    /// without a list of their own write here as long as their callbacks run on this thread. The
    /// type is written as Objects.Probe because the plain name finds the method Probe of this
    /// class.
    /// </summary>
    private readonly List<string> heard = Objects.Probe.Notes = [];

    private World World => stage.World;

    public void Dispose() => stage.Dispose();

    /// <summary>
    /// The child comes first in each phase because EarlyProbe has order -10, although the root is
    /// its parent.
    /// </summary>
    [Fact]
    public void ATreeIsCreatedWholeThenEnabledThenStartedInOrder()
    {
        var template = new SceneObject("root");
        template.Add<Probe>().Label = "a";
        Child(template, "child").Add<EarlyProbe>().Label = "b";

        World.Instantiate(template);
        // Both creates stand before the first enable, so the tree is complete before anything in
        // it is switched on. The labels set on the template are already there in OnCreate.
        Assert.Equal(["b create", "a create", "b enable", "a enable"], Take());
        stage.Frames();
        Assert.Equal(["b start", "a start", "b update", "a update", "b late", "a late"], Take());
        stage.Frames();
        // The first frame brought start and no fixed step; the second brings fixed ahead of update
        // and no start.
        Assert.Equal(["b fixed", "a fixed", "b update", "a update", "b late", "a late"], Take());
    }

    /// <summary>
    /// Even OnCreate waits until the copy is active. Later switching gives only disable and enable,
    /// since create comes once. The notes begin with a space because the label is empty.
    /// </summary>
    [Fact]
    public void AnInactiveObjectWaitsForItsFirstActivation()
    {
        var template = new SceneObject("root");
        template.SetActive(false);
        template.Add<Probe>();
        var copy = World.Instantiate(template);
        stage.Frames();
        Assert.Empty(Take());
        copy.SetActive(true);
        Assert.Equal([" create", " enable"], Take());
        copy.SetActive(false);
        copy.SetActive(true);
        Assert.Equal([" disable", " enable"], Take());
    }

    [Fact]
    public void MovingBelowAnInactiveParentDisablesAndOutOfItEnables()
    {
        var shelf = World.Create("shelf");
        shelf.SetActive(false);
        var item = World.Create("item", null, typeof(Probe));
        // Drops the notes of the creation, so that the comparison sees only what the two moves
        // cause.
        Take();
        item.Transform.Parent = shelf.Transform;
        item.Transform.Parent = null;
        Assert.Equal([" disable", " enable"], Take());
    }

    [Fact]
    public void WhatIsMadeDuringAnUpdateStartsInTheNextFrame()
    {
        var first = Probe("first");
        first.Do = what =>
        {
            if (what != "update") return;
            // Without this, first would make one more object in each later update.
            first.Do = null;
            Probe("second");
        };
        stage.Frames();
        Assert.DoesNotContain("second start", Take());
        stage.Frames();
        // The Take above has removed "first start", so a start found here belongs to the second
        // frame.
        Assert.Equal(["second start"], Take().Where(note => note.EndsWith("start")));
    }

    [Fact]
    public void DestroyWaitsForTheEndOfTheFrameAndDestroyNowDoesNot()
    {
        var later = World.Create("later");
        var now = World.Create("now");
        later.Destroy();
        now.DestroyNow();
        // Assert.Same compares references and Find still finds the object, so Destroy has only
        // marked it until the frame ends.
        Assert.Same(later, World.Find("later"));
        // The variable still holds the object. The comparison is true because engine objects count
        // as equal to null once they are destroyed.
        Assert.True(now == null);
        stage.Frames();
        Assert.True(IsNull(later));
        Assert.Equal("later", later.Name);
        // A destroyed object must keep its name, its hash code and its equality with itself, or
        // sets that hold it could not find it again.
        Assert.Contains(later, new HashSet<SceneObject> { later });
    }

    /// <summary>
    /// Pairs 8 callbacks with 10 actions, which makes 80 cases.
    /// </summary>
    public static TheoryData<string, string> Interventions()
    {
        var cases = new TheoryData<string, string>();
        foreach (var when in (string[])["create", "enable", "start", "fixed", "update", "late", "disable", "destroy"])
            foreach (var what in (string[])["destroy self", "destroy now", "destroy parent", "switch off", "switch parent", "move out", "add", "copy",
                "destroy sibling", "step"])
                cases.Add(when, what);
        return cases;
    }

    /// <summary>
    /// Runs one action inside one callback of the actor and then leads the actor through its whole
    /// life. No exact order is expected, only that no error is logged, that nothing is left over
    /// and that the notes balance.
    /// </summary>
    [Theory, MemberData(nameof(Interventions))]
    public void AnythingMayHappenInsideAnyCallback(string when, string what)
    {
        var problems = new List<string>();
        // Counts only errors about the three objects of this test, found by their names.
        using var _ = Log.Listen(entry =>
        {
            if (entry.Kind >= LogKind.Error && entry.About is { Name: "actor" or "sibling" or "parent" }) problems.Add(entry.Text + entry.Trace);
        });
        var parent = World.Create("parent", null, typeof(Probe));
        var template = new SceneObject("actor");
        // An inactive template keeps the copy quiet until SetActive(true) below. By then the probe
        // has its Do, so the "create" and "enable" cases are caught as well.
        template.SetActive(false);
        var actor = World.Instantiate(template, parent.Transform);
        // A copy gets a name with "(Clone)" at its end, which the filter above would not match.
        actor.Name = "actor";
        var sibling = World.Create("sibling", parent.Transform, typeof(Probe));
        var probe = actor.Add<Probe>();
        var left = 1;
        probe.Do = now =>
        {
            // The count goes down only when the callback matches. The first match sees 1 and acts,
            // the next sees 0 and returns, so an action that raises the same callback again does
            // not repeat itself.
            if (now != when || left-- <= 0) return;
            switch (what)
            {
                case "destroy self": actor.Destroy(); break;
                case "destroy now": actor.DestroyNow(); break;
                case "destroy parent": parent.DestroyNow(); break;
                case "destroy sibling": sibling.DestroyNow(); break;
                case "switch off": actor.SetActive(false); break;
                case "switch parent": parent.SetActive(false); break;
                case "move out": actor.Transform.Parent = null; break;
                case "add": actor.Add<Probe>().Label = "added"; break;
                case "copy": World.Instantiate(sibling, actor.Transform); break;
                case "step":
                    // The copy is made first, so the nested fixed step already meets an object
                    // that is new in this frame.
                    World.Instantiate(sibling, actor.Transform);
                    World.FixedStep();
                    break;
            }
        };
        actor.SetActive(true);
        stage.Frames(5);
        // The action may have destroyed the actor or the parent already, and then the comparison
        // with null is false. Otherwise this raises disable, and DestroyNow below raises destroy,
        // for the cases that wait for them.
        if (actor != null) actor.SetActive(false);
        stage.Frames(2);
        if (actor != null) actor.DestroyNow();
        if (parent != null) parent.DestroyNow();
        stage.Frames(2);

        Assert.Empty(problems);
        Assert.DoesNotContain(World.Everything(), place => place.Name == "parent");
        // Parent, sibling and actor give up to three creates without a label, and an added or
        // copied probe a fourth, so more than five would mean repeated callbacks.
        foreach (var group in heard.GroupBy(note => note).Where(group => group.Key == " create" || group.Key == " destroy"))
            Assert.InRange(group.Count(), 1, 5);
        Assert.True(heard.Count(note => note.EndsWith("destroy")) <= heard.Count(note => note.EndsWith("create")));
        // "disable" does not end with "enable", so the two counts do not mix.
        Assert.True(heard.Count(note => note.EndsWith("disable")) <= heard.Count(note => note.EndsWith("enable")));
    }

    /// <summary>
    /// Do is set after the creation, so bad throws from its start onwards. The good probe must
    /// still get its update in both frames.
    /// </summary>
    [Fact]
    public void AnExceptionEndsOnlyItsOwnCallback()
    {
        var bad = Probe("bad");
        var good = Probe("good");
        bad.Do = _ => throw new InvalidOperationException("on purpose");
        stage.Frames(2);
        Assert.Equal(2, Take().Count(note => note == "good update"));
        Assert.False(good.IsDestroyed);
    }

    [Fact]
    public void ClosingAWorldDestroysEverythingInIt()
    {
        var probe = Probe("x");
        stage.Frames();
        World.Close();
        // Only the last two notes count; those of creation and of the first frame stand before
        // them.
        Assert.Equal(["x disable", "x destroy"], Take()[^2..]);
        Assert.True(probe == null);
        Assert.Throws<InvalidOperationException>(() => World.Create("late"));
    }

    /// <summary>
    /// Worlds on several threads copy one shared template at the same time. Each must produce the
    /// same number of notes, whatever its seed.
    /// </summary>
    [Fact]
    public void TwentyWorldsRunSideBySide()
    {
        var template = new SceneObject("root");
        template.Add<Probe>().Label = "shared";
        for (var i = 0; i < 50; i++) Child(template, "child").Add<Probe>();
        var counts = new int[20];
        Parallel.For(0, counts.Length, i =>
        {
            // Notes belongs to the thread, so each round sets a new list on the thread it runs on.
            // A thread that takes several rounds thus never adds to the list of an earlier one.
            var notes = Objects.Probe.Notes = [];
            using var own = new Stage(new World(seed: (ulong)i));
            for (var k = 0; k < 20; k++)
            {
                own.World.Instantiate(template);
                own.Frames();
            }

            // Read before the using closes the world, so notes of the closing are not counted.
            counts[i] = notes.Count;
        });
        Assert.Single(counts.Distinct());
    }

    [Fact]
    public void AWorldCanBeClosedByTheEndOfOneOfItsObjects()
    {
        var first = Probe("first");
        var last = Probe("last");
        first.Do = what =>
        {
            // Close runs while first is still being destroyed. It must neither destroy first again
            // nor leave out last. The probe writes its note before it calls Do, hence the order
            // expected below.
            if (what == "destroy") World.Close();
        };
        first.Object.DestroyNow();
        Assert.True(World.IsClosed && first.IsDestroyed && last.IsDestroyed);
        Assert.Empty(World.Roots);
        Assert.Equal(["first destroy", "last destroy"], Take().Where(line => line.EndsWith("destroy")));
    }

    /// <summary>
    /// The parameter has the base type, so the operator for EngineObject is the one used, not one
    /// chosen for SceneObject.
    /// </summary>
    private static bool IsNull(EngineObject? item) => item == null;

    private static SceneObject Child(SceneObject parent, string name)
    {
        var child = new SceneObject(name);
        child.Transform.SetParent(parent.Transform);
        return child;
    }

    /// <summary>
    /// The label is set only after Add returns, so a note written during Add starts with a space
    /// and has no label.
    /// </summary>
    private Probe Probe(string label)
    {
        var probe = World.Create(label).Add<Probe>();
        probe.Label = label;
        return probe;
    }

    /// <summary>
    /// Returns a copy and empties the list in place. The list itself must stay, since Notes refers
    /// to the same one.
    /// </summary>
    private List<string> Take()
    {
        var taken = heard.ToList();
        heard.Clear();
        return taken;
    }

    /// <summary>
    /// Each destroyed probe makes its successor, so a Close that simply went on until nothing was
    /// left would never return.
    /// </summary>
    [Fact]
    public void AWorldEndsAlthoughSomethingComesAgainWheneverItGoes()
    {
        void Come() => World.Create<Probe>("again").Do = what =>
        {
            if (what == "destroy") Come();
        };

        Come();
        World.Close();
        Assert.True(World.IsClosed);
    }

    /// <summary>
    /// Here the successors are made below a parent that is being destroyed. Each one created must
    /// also be destroyed, and none may live long enough for an update.
    /// </summary>
    [Fact]
    public void SoDoesAnythingBelowWhichSomethingComesAgain()
    {
        var parent = World.Create("parent");
        void Come() => World.Create<Probe>("again", parent.Transform).Do = what =>
        {
            if (what == "destroy") Come();
        };

        Come();
        parent.DestroyNow();
        stage.Frames();
        Assert.Equal(heard.Count(note => note == " create"), heard.Count(note => note == " destroy"));
        Assert.DoesNotContain(" update", heard);
    }

    [Theory, InlineData("fixed"), InlineData("late")]
    public void AWorldCanBeClosedInTheMiddleOfItsFrame(string when)
    {
        using var log = new LogProbe();
        // Puts one ball into flat and one into deep physics, so that both have something to
        // simulate when the world closes.
        foreach (var flat in new[] { true, false }) Physics.Toy.Ball(World, flat, default);
        Probe("x").Do = what =>
        {
            if (what == when) World.Close();
        };
        // More than one frame is needed, because the first has no fixed step and the "fixed" case
        // would not occur in it.
        stage.Frames(4);
        Assert.True(World.IsClosed);
        Assert.Empty(log.Entries);
    }

    [Fact]
    public void AMessageReachesAllWhoAreStillThere()
    {
        using var log = new LogProbe();
        var above = World.Create<Hearer>("above");
        var child = World.Create("child", above.Transform, typeof(Hearer), typeof(Hearer), typeof(Hearer));
        var parts = child.GetAll<Hearer>();
        parts[0].Do = () =>
        {
            parts[1].DestroyNow();
            throw new InvalidOperationException("on purpose");
        };
        Assert.True(child.SendUp("Hit", 3));
        // The first part adds 3, destroys the second and throws. The second is skipped and stays
        // 0, while the third and the one above still get their 3. The exception leaves one log
        // entry.
        Assert.Equal([3, 0, 3, 3], parts.Append(above).Select(part => part.Harm));
        Assert.Single(log.Entries);

        parts[0].Do = child.DestroyNow;
        Assert.True(child.SendUp("Hit", 4));
        // Now the first part destroys its whole object after its own 4, giving 7. The third stays
        // at 3, but the message still goes up to the parent, which also reaches 7.
        Assert.Equal([7, 0, 3, 7], parts.Append(above).Select(part => part.Harm));
    }

    public sealed class Hearer : Component
    {
        public int Harm;
        [NotStored] public Action? Do;

        public void Hit(int harm)
        {
            // Added before Do runs, so the harm counts even if Do throws or destroys the object.
            Harm += harm;
            Do?.Invoke();
        }
    }
}
