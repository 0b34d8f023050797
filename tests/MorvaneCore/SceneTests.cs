/*
 * Checks how scene objects are updated, how they end together with what they have started, and how
 * events and commands travel through a scene. Each test makes a Trial, makes its world current
 * with Use, and steps it by hand with Frames, which steps the world first and the scene after it.
 * Probes, listeners and routines write into the shared Notes; Take joins these with blanks and
 * empties the list, so one string shows both what happened and in which order.
 */
using System.Collections;
using System.Text;
using Morvane;
using SceneObject = Morvane.SceneObject;

namespace Tests.MorvaneCore;

public class SceneTests
{
    private sealed class Rain : BaseEvent;

    private sealed class Order(List<string> notes, string name) : ICommand
    {
        public void Excute() => notes.Add(name);
    }

    private sealed class Listener : SceneObject, INotify
    {
        private readonly Action hear;

        public Listener(Action hear) => this.hear = hear;

        public Listener(Action hear, string chainPoint) : base(chainPoint) => this.hear = hear;

        public void OnNotify(ICommand cmd) => hear();
    }

    [Fact]
    public void ObjectsAreUpdatedBySlotsAndTheNewestFreeSlotIsFilledFirst()
    {
        // Locals are disposed in reverse, so the scope ends before Trial closes the world.
        using var trial = new Trial();
        using var here = trial.Use();
        var a = new Probe(trial, "a");
        var b = new Probe(trial, "b");
        var c = new Probe(trial, "c");
        new Probe(trial, "gone at once").Destroy();
        trial.Take();
        trial.Frames();
        Assert.Equal("a b c", trial.Take());

        a.Then = () => new Probe(trial, "d");
        // c ends during the pass but before its turn, so this pass notes -c and no c. The d made
        // in the same pass waits for the next one, where it stands in the slot that c left.
        b.Then = c.Destroy;
        trial.Frames();
        Assert.Equal("a b -c", trial.Take());
        a.Then = null;
        trial.Frames();
        Assert.Equal("a b d", trial.Take());

        a.Destroy();
        // e takes the slot of a and so is updated before b, although it is younger.
        _ = new Probe(trial, "e");
        trial.Frames();
        Assert.Equal("-a e b d", trial.Take());
    }

    [Fact]
    public void WhoGoesTakesAlongWhatHeHasStarted()
    {
        using var trial = new Trial();
        using var here = trial.Use();
        var one = new Probe(trial, "one");
        // Its own updates stop here, while the routine, timer and tween started below still run.
        one.ReleaseUpdate();
        var body = trial.World.Create("Body").Transform;
        var raised = 0;
        one.StartRoutine(Steps());
        one.AddEvent(typeof(Rain), _ => raised++);
        one.StartTimer(_ => raised++, 0.1f);
        one.SetTweenAutoDestory(body.MoveYTo(8, 2).Ease(Ease.Linear));
        one.PostEvent(new Rain());
        trial.Frames(2);
        // raised is 3: one for the posted event and one for the timer in each of the two frames,
        // although 0.25 seconds hold two spans of 0.1.
        Assert.Equal(2, raised - 1);
        one.Destroy();
        one.Destroy();
        Assert.Equal(1, trial.Notes.Count(note => note == "-one"));
        trial.Take();
        var before = raised;
        var height = body.Position.Y;
        trial.Scene.SendEvent(new Rain());
        trial.Frames(4);
        Assert.Equal((before, height, ""), (raised, body.Position.Y, trial.Take()));
        // The equality operator reports an ended object as null while the reference still exists,
        // so a plain reference check does not notice the end.
        Assert.True(one == null && !ReferenceEquals(one, null));

        IEnumerator Steps()
        {
            while (true)
            {
                trial.Notes.Add("step");
                yield return null;
            }
        }
    }

    /// <summary>
    /// An iterator that is disposed runs its finally block only if it has entered the try. No frame
    /// passes here, so the three names also show that StartRoutine runs at once up to the first
    /// yield. OnDestroy comes after the routines have ended.
    /// </summary>
    [Fact]
    public void WhatHeHasStartedEndsInTheOrderInWhichItBegan()
    {
        using var trial = new Trial();
        using var here = trial.Use();
        var one = new Probe(trial, "one");
        foreach (var name in new[] { "first", "second", "third" }) one.StartRoutine(Steps(name));
        one.Destroy();
        Assert.Equal("first second third -one", trial.Take());

        IEnumerator Steps(string name)
        {
            try
            {
                yield return Wait.Seconds(9);
            }
            finally
            {
                trial.Notes.Add(name);
            }
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ARoutineThatEndsItsOwnerOrItselfAtOnceStops(bool withOwner)
    {
        using var trial = new Trial();
        using var here = trial.Use();
        var one = new Probe(trial, "one");
        IEnumerator steps = null!;
        // The assignment is evaluated before the call, so steps already holds the iterator when
        // its body hands it to StopRoutine. IsDone is read without a frame in between, although a
        // yield still lies ahead.
        Assert.True(one.StartRoutine(steps = Steps()).IsDone);

        IEnumerator Steps()
        {
            if (withOwner) one.Destroy();
            else one.StopRoutine(steps);
            yield return null;
        }
    }

    [Fact]
    public void WhoIsGoneHearsNoMoreOfWhatIsJustBeingTold()
    {
        using var trial = new Trial();
        using var here = trial.Use();
        var other = new Probe(trial, "other");
        // Registered first, this handler ends other while the same event is still being handed
        // out, so the handler of other must be skipped.
        trial.Scene.AddEvent(typeof(Rain), _ => other.Destroy());
        other.AddEvent(typeof(Rain), _ => trial.Notes.Add("rain"));
        trial.Scene.SendEvent(new Rain());
        Assert.Equal("-other", trial.Take());
    }

    [Fact]
    public void PostedEventsComeAfterTheUpdatesAndThoseTheyCauseInTheSamePass()
    {
        using var trial = new Trial();
        using var here = trial.Use();
        _ = new Probe(trial, "update");
        // Counts down 2, 1, 0: the event posted below and two more from the handler, all heard
        // within one pass.
        var left = 3;
        trial.Scene.AddEvent(typeof(Rain), _ =>
        {
            trial.Notes.Add("rain");
            if (--left > 0) trial.Scene.PostEvent(new Rain());
        });
        // Handlers are found by the exact type of the event, so one for the base type does not
        // hear a Rain.
        trial.Scene.AddEvent(typeof(BaseEvent), _ => trial.Notes.Add("never"));
        trial.Scene.PostEvent(new Rain());
        trial.Frames();
        Assert.Equal("update rain rain rain", trial.Take());

        trial.Scene.AddEvent(typeof(Rain), _ => throw new FormatException());
        Assert.IsType<FormatException>(Assert.Throws<MorvaneFrameworkException>(() => trial.Scene.SendEvent(new Rain())).InnerException);
    }

    [Fact]
    public void CommandsGoAlongTheChainsThenToTheOthersThenRun()
    {
        using var trial = new Trial();
        using var here = trial.Use();
        trial.Scene.InitChainPoints(["A", "B"]);
        _ = new Listener(() => trial.Notes.Add("o1"));
        _ = new Listener(() => trial.Notes.Add("b1"), "B");
        Listener? once = null;
        // The lambda needs the variable to end its own listener. That happens while the command
        // passes along chain A, and a2 behind it must still hear the command.
        once = new(() =>
        {
            trial.Notes.Add("a1");
            once!.Destroy();
        }, "A");
        var moving = new Listener(() => trial.Notes.Add("a2"), "A");
        // SendCmd runs its own command and then the waiting one, so the posted order comes second
        // without a frame or DispatchCmd. o1 was made first but belongs to no chain, so it hears
        // after A and B.
        trial.Scene.PostCmd(new Order(trial.Notes, "first posted"));
        trial.Scene.SendCmd(new Order(trial.Notes, "sent"));
        Assert.Equal("a1 a2 b1 o1 sent a2 b1 o1 first posted", trial.Take());

        // It joins B at the end, hence b1 before a2.
        moving.ChangeChainPoint("B");
        trial.Scene.SendCmd(new Order(trial.Notes, "last"));
        Assert.Equal("b1 a2 o1 last", trial.Take());
    }

    [Fact]
    public void ACommandThatFailsDoesNotStopTheNext()
    {
        using var trial = new Trial();
        using var here = trial.Use();
        var failing = new Listener(() => throw new FormatException());
        trial.Scene.PostCmd(new Order(trial.Notes, "lost"));
        // The exception arrives unwrapped, unlike that of an event handler. The command has left
        // the queue by then, so the later dispatch runs only the next one.
        Assert.Throws<FormatException>(trial.Scene.DispatchCmd);
        failing.Destroy();
        trial.Scene.PostCmd(new Order(trial.Notes, "next"));
        trial.Scene.DispatchCmd();
        Assert.Equal("next", trial.Take());
    }

    [Fact]
    public void AnObjectOfAnOldSceneDisturbsNobodyInTheNewOne()
    {
        using var trial = new Trial();
        using var here = trial.Use();
        var old = new Probe(trial, "old");
        trial.Frames();
        // From here trial.Scene is the new scene. Each probe is the first of its scene, and the
        // end of the old one must not push the new one out of its place.
        SceneController.Instance.AttachScene(typeof(TrialScene));
        _ = new Probe(trial, "new");
        trial.Frames();
        old.Destroy();
        trial.Take();
        trial.Frames();
        Assert.Equal("new", trial.Take());
    }

    [Fact]
    public void OnlyScenesThatItLoadsItselfAreTakenOver()
    {
        using var trial = new Trial();
        using var here = trial.Use();
        trial.World.Scenes.Add(nameof(TrialScene), _ => new Probe(trial, "built"));
        trial.World.Scenes.Add("Other", _ => { });
        var first = trial.Scene;
        var loading = SceneController.Instance.LoadSceneAsync(typeof(TrialScene));
        trial.Frames(2);
        Assert.True(loading.IsDone);
        Assert.Same(trial.Scene, SceneController.Instance.GetScene<TrialScene>());
        // The type must match exactly: asking for the base class does not find the TrialScene.
        Assert.Null(SceneController.Instance.GetScene<BaseScene>());
        Assert.Equal("built", trial.Take().Split(' ')[0]);
        var second = trial.Scene;
        Assert.NotSame(first, second);
        // Loaded past the SceneController, so the current scene stays.
        trial.World.Scenes.Load("Other");
        trial.Frames(2);
        Assert.Same(second, trial.Scene);
    }

    [Fact]
    public void TheReportTellsWhoWaitsAndWhoIsUpdated()
    {
        using var trial = new Trial();
        using var here = trial.Use();
        var path = Path.Combine(trial.World.Device.Folders.Persistent, "report.txt");
        Directory.CreateDirectory(trial.World.Device.Folders.Persistent);
        // A frame moves this probe into the update container; the one made after the frame is
        // still waiting when the report is written.
        _ = new Probe(trial, "held");
        trial.Frames();
        _ = new Probe(trial, "waits");
        trial.Scene.AddEvent(typeof(Rain), _ => { });
        trial.Scene.MemoryReport(path);
        // .NET knows GB2312 only through the code pages provider, and the Chinese heading would
        // not be readable as UTF-8.
        var lines = File.ReadAllText(path, CodePagesEncodingProvider.Instance.GetEncoding("GB2312")!).Split("\r\n");
        Assert.Equal(["PreContainer:", "[0]:Type:Probe", "", "UpdateContainer:", "[0]:Type:Probe", "", "PreContainer统计信息：", "Type:Probe Count:1"], lines[..8]);
        Assert.Contains($"EventType:{typeof(Rain).FullName} Count:1", lines);
    }
}
