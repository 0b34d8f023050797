/*
 * Checks the pool manager inside a small game: the constructor puts one template, "Coin", into the
 * pool of an entry, copies that entry into the stage's world and runs three frames. The tests then
 * borrow with spawnObject, give back with releaseObject or ReleaseLater, and step frames or
 * seconds so that delayed work can happen. The order in which objects come out is part of what is
 * checked.
 */
using Quib;

namespace Tests.QuibCore;

public sealed class PoolTests : IDisposable
{
    private readonly Stage stage = new();
    private readonly QuibPoolMgr pools;

    public PoolTests()
    {
        var entry = Trial.EntryOf<TrialGame>(typeof(QuibPoolMgr));
        pools = entry.GetBelow<QuibPoolMgr>()!;
        pools.poolRefer = new() { list = [new(new SceneObject("Coin"))] };
        var holder = new SceneObject("Holder");
        holder.SetActive(false);
        holder.Transform.SetParent(entry.Transform, false);
        pools.poolDefaultParent = holder.Transform;
        // From here on the field means the manager of the copy; the one that was set up above
        // belongs to the template.
        pools = stage.World.Instantiate(entry).GetBelow<QuibPoolMgr>()!;
        stage.Frames(3);
    }

    public void Dispose() => stage.Dispose();

    [Fact]
    public void TheyAreLentInTurn()
    {
        var first = Take();
        var second = Take();
        var third = Take();
        Assert.Equal(3, new[] { first, second, third }.Distinct().Count());
        pools.releaseObject(second);
        Assert.False(second.IsActive);
        // The second went back before the first, and the first goes back twice. Still the first
        // comes out next, and only once, so neither the order nor the number of returns decides
        // whose turn it is.
        pools.releaseObject(first);
        pools.releaseObject(first);
        Assert.Same(first, Take());
        stage.Frames();
        Assert.True(first.IsActive);
        Assert.Same(second, Take());
    }

    [Fact]
    public void WhatWasDestroyedOrNeverLentDoesNoHarm()
    {
        var lost = Take();
        pools.releaseObject(lost, returnToPool: false);
        for (var i = 0; i < 4; i++) Assert.NotSame(lost, Take());
        stage.Frames();
        Assert.True(lost.IsDestroyed);
        var foreign = stage.World.Create("Foreign");
        pools.releaseObject(foreign);
        stage.Frames();
        Assert.True(foreign.IsDestroyed);
        using var log = new LogProbe("no pool : ");
        Assert.Null(pools.spawnObject("Nothing"));
        Assert.Single(log.Texts);
    }

    /// <summary>The time of the first loan is over while the second one lasts.</summary>
    [Fact]
    public void ALateReturnTakesNothingFromTheNextUser()
    {
        var coin = Take();
        pools.ReleaseLater(coin, 1);
        pools.releaseObject(coin);
        // The turn has moved past the coin, so this loan gets another object and the next one gets
        // the coin again.
        Take();
        Assert.Same(coin, Take());
        stage.Seconds(2);
        Assert.True(coin.IsActive);
        pools.ReleaseLater(coin, 1);
        stage.Seconds(2);
        Assert.False(coin.IsActive);
    }

    [Fact]
    public void WhatComesToLifeMayGiveItselfBack()
    {
        pools.warmPool("Spark", new SceneObject("Spark", typeof(Spark)), 1);
        for (var i = 0; i < 2; i++)
        {
            // The spark asks for its return in OnEnable, so the loan must already count when the
            // object is switched on. The 1.1 seconds go just past its delay of 1.
            var spark = pools.spawnObject("Spark")!;
            stage.Seconds(1.1f);
            Assert.False(spark.IsActive);
        }
    }

    private SceneObject Take() => pools.spawnObject("Coin")!;

    private sealed class Spark : QuibMono
    {
        protected override void OnEnable() => Root.Pools!.ReleaseLater(Object, 1);
    }
}
