/*
 * Plays chains of tweens in a test world and checks when their steps come and how they loop,
 * finish, stop and nest. Several tests share the chain made by Walk, whose callbacks write words
 * into heard. xUnit makes a new instance for each case, so the stage, the toy and the list start
 * fresh.
 */
namespace Tests.Motion;

public sealed class SequenceTests : IDisposable
{
    private readonly Stage stage = new();
    private readonly List<string> heard = [];
    private readonly Transform toy;

    public SequenceTests() => toy = stage.World.Create("Toy").Transform;

    public void Dispose() => stage.Dispose();

    /// <summary>
    /// The move to 1 and the joined scaling start at 0, the wait runs from 0.5 to 0.75, the call
    /// comes at 0.75 and the move to 3 ends at 1.25. CallAt counts from the start, so "early" comes
    /// at 0.1 although it is added last.
    /// </summary>
    private Sequence Walk() => toy.Sequence()
        .Append(toy.MoveXTo(1, 0.5f).OnDone(() => heard.Add("x")))
        .Join(toy.ScaleTo(2, 0.2f))
        .Wait(0.25f)
        .Call(() => heard.Add("call"))
        .Append(toy.MoveXTo(3, 0.5f).OnDone(() => heard.Add("back")))
        .CallAt(0.1f, () => heard.Add("early"));

    [Fact]
    public void StepsComeAtTheirTimes()
    {
        var walk = Walk();
        walk.OnDone(() => heard.Add("done"));
        Assert.Equal(1.25f, walk.Length, 0.0001f);
        stage.Seconds(0.6f);
        Assert.Equal(new(1, 0, 0), toy.Position);
        Assert.Equal(2, toy.LocalScale.X);
        Assert.Equal(["early", "x"], heard);
        stage.Seconds(0.7f);
        Assert.Equal(3, toy.Position.X);
        Assert.Equal(["early", "x", "call", "back", "done"], heard);
    }

    [Theory]
    [InlineData(LoopKind.Restart, 3, 3)]
    [InlineData(LoopKind.PingPong, 0, 2)]
    public void LoopsAsOne(LoopKind kind, float end, int calls)
    {
        // Three restarting runs take 3.75 s; four runs there and back take 5 s and end at 0. After
        // 1.26 s the second run has just begun, near 0 or near 3.
        Walk().Loop(kind == LoopKind.Restart ? 3 : 4, kind);
        stage.Seconds(1.26f);
        Assert.InRange(toy.Position.X, kind == LoopKind.Restart ? 0 : 2.9f, kind == LoopKind.Restart ? 0.1f : 3);
        stage.Seconds(4);
        Assert.Equal(end, toy.Position.X);
        // On the way back nobody is called.
        Assert.Equal(calls, heard.Count(word => word == "call"));
    }

    [Fact]
    public void FinishingTakesEveryStepToItsEnd()
    {
        Walk().Finish();
        Assert.Equal(3, toy.Position.X);
        // Sorted, because the order of the callbacks is left open here.
        Assert.Equal(["back", "call", "early", "x"], heard.Order());
    }

    [Fact]
    public void KillingStopsAllSteps()
    {
        var walk = Walk();
        stage.Seconds(0.25f);
        var there = toy.Position.X;
        walk.Kill();
        stage.Seconds(2);
        Assert.Equal(there, toy.Position.X);
    }

    [Fact]
    public void NestedSequencesRunEveryLoop()
    {
        var inner = stage.World.Motion.Sequence().Append(toy.MoveXTo(1, 0.1f)).Call(() => heard.Add("inner"));
        // A round takes 0.1 s of waiting and three times 0.1 s for inner, so both rounds fit into
        // 0.8 s.
        stage.World.Motion.Sequence().Wait(0.1f).Append(inner.Loop(3)).Call(() => heard.Add("outer")).Loop(2);
        stage.Seconds(1);
        Assert.Equal(["inner", "inner", "inner", "outer", "inner", "inner", "inner", "outer"], heard);
    }

    [Fact]
    public void ADestroyedTargetDoesNotHoldTheOthersUp()
    {
        var other = stage.World.Create("Other").Transform;
        stage.World.Motion.Sequence().Append(other.MoveXTo(1, 0.2f)).Append(toy.MoveXTo(1, 0.2f)).Call(() => heard.Add("end"));
        stage.Seconds(0.1f);
        other.Object.DestroyNow();
        stage.Seconds(0.4f);
        Assert.Equal(1, toy.Position.X);
        Assert.Equal(["end"], heard);
    }

    [Fact]
    public void NoSequenceIsAStepOfItself()
    {
        var outer = Walk();
        var inner = toy.Sequence();
        outer.Append(toy.Sequence().Append(inner));
        // Outer already holds inner through the sequence between them, so this join would close a
        // circle. The refusal must leave outer able to run to its end.
        Assert.Throws<InvalidOperationException>(() => inner.Join(outer));
        Assert.Throws<InvalidOperationException>(() => inner.Join(inner));
        stage.Seconds(1.3f);
        Assert.Equal(3, toy.Position.X);
    }
}
