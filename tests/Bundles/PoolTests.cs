/*
 * Covers the pools that hand out copies of prefabs and take them back. The constructor ships one
 * bundle with the object hero and initializes GameObjectPool; Get then asks for a copy and runs
 * the stage until the answer is added to got, while In runs an action inside the world. The later
 * tests work on the template pools and on CorePool directly, without loading a bundle.
 */
using GenericObjectPool;
using Zuz.Base;

namespace Tests.Bundles;

[Collection("client")]
public sealed class PoolTests : IDisposable
{
    private readonly BundleClient client = new();
    /// <summary>
    /// Answers in the order in which they came, with null for what could not be loaded.
    /// </summary>
    private readonly List<EngineObject?> got = [];

    public PoolTests()
    {
        client.Ship("hero", Bundle.Write([("hero", StoredForm.Write(new SceneObject("hero")))])).Start();
        using (client.Stage.World.Use()) GameObjectPool.Initialize();
    }

    public void Dispose() => client.Dispose();

    private SceneObject Get(string name = "hero")
    {
        var before = got.Count;
        using (client.Stage.World.Use()) GameObjectPool.GetAsync(name, null, got.Add);
        // The answer must not come within the call, even when a copy is waiting in the pool.
        Assert.Equal(before, got.Count);
        client.Stage.Until(() => got.Count > before, 60);
        return (SceneObject)got[^1]!;
    }

    private void In(Action action)
    {
        using (client.Stage.World.Use()) action();
    }

    [Fact]
    public void WhatComesBackGoesOutAgainOnce()
    {
        var one = Get();
        var two = Get();
        Assert.NotSame(one, two);
        In(() => GameObjectPool.Release(one));
        Assert.False(one.IsActive);
        // The second release is refused with an error. Were the object stored twice, both of the
        // next two requests would get it.
        In(() => GameObjectPool.Release(one));
        Assert.Equal(["object pool not found, object name: hero(Clone)! ||"], client.Errors);
        Assert.Same(one, Get());
        Assert.NotSame(one, Get());
        Assert.Equal("hero", GameObjectPool.GetABNameViaObj(one));
    }

    [Fact]
    public void WhatReturnsByItselfStaysItsWholeTimeWithWhoeverGetsItNext()
    {
        var one = Get();
        // Switched off while the component is added, so that the delay is set before the object
        // becomes active.
        one.SetActive(false);
        one.Add<AutoReleaseToPool>().m_Delay = 1;
        one.SetActive(true);
        client.Stage.Seconds(0.6f);
        In(() => GameObjectPool.Release(one));
        Assert.Same(one, Get());
        one.SetActive(true);
        client.Stage.Seconds(0.6f);
        // By now 1.2 seconds have passed since the first activation, but 0.6 since the second. The
        // delay of 1 has to count from the second, so the object goes back in the next 0.6
        // seconds.
        Assert.True(one.IsActive);
        client.Stage.Seconds(0.6f);
        Assert.False(one.IsActive);
        Assert.Empty(client.Errors);
    }

    [Fact]
    public void DestroyedOnesAreNeverHandedOut()
    {
        var one = Get();
        In(() => GameObjectPool.Release(one));
        one.DestroyNow();
        Assert.False(Get().IsDestroyed);

        // The same for the template itself.
        In(() => AssetBundleManager.GetLoadState("hero")!.Dispose());
        Assert.False(Get().IsDestroyed);
        In(() => ((SceneObject)AssetBundleManager.GetAssets("hero", null, null)!).DestroyNow());
        Assert.False(Get().IsDestroyed);
    }

    [Fact]
    public void WhoFailsWithTheAnswerKeepsNobodyElseFromHis()
    {
        // This request is still open when Get makes the next one, because answers do not come at
        // once. Its exception must not stop the answers after it.
        In(() => GameObjectPool.GetAsync("hero", null, made => throw new InvalidOperationException($"{made}")));
        Assert.NotNull(Get());
        Assert.NotNull(Get());
    }

    [Fact]
    public void WhatDoesNotExistIsAnsweredWithNothing()
    {
        Assert.Null(Get("villain"));
        // The failed load still holds a reference to villain. Clear(false) keeps it, and
        // Clear(true) gives it back.
        In(() => GameObjectPool.Clear(false));
        Assert.Equal(1, BundleClient.References("villain"));
        In(() => GameObjectPool.Clear(true));
        Assert.Equal(0, BundleClient.References("villain"));
    }

    [Fact]
    public void AFullCacheGivesBackWhatHasWaitedLongest()
    {
        CachedGameObjectPool.cachedTypeMap["few"] = new() { cacheType = "few", maxCachedCount = 2 };
        for (var i = 0; i < 3; i++) In(() => GameObjectPool.GetAsyncWithCache("few", "hero", "", got.Add));
        client.Stage.Until(() => got.Count == 3, 60);
        foreach (var hero in got.ToArray()) In(() => GameObjectPool.ReleaseWithCache("few", hero));
        // Of three released copies two fit, so the first one released is dropped and the pool no
        // longer knows its bundle.
        Assert.Equal([null, "hero", "hero"], got.Select(GameObjectPool.GetABNameViaObj));
        In(() => GameObjectPool.GetAsyncWithCache("few", "hero", "", got.Add));
        // Of the two that are left, the one that was released earlier goes out first.
        Assert.Same(got[1], got[3]);
    }

    [Fact]
    public void KindsAreKeptOnlyWhenSwitchedOn()
    {
        var pool = GameObjectPool.GetPrefabPool()!;
        var template = new SceneObject("star");
        var root = client.Stage.World.Create("Battle").Transform;
        SceneObject Make() => GameObjectPool.GetPrefabPoolGameObject(template, PoolType.BuffFx, root, false)!;
        In(() =>
        {
            var plain = Make();
            // This kind is not switched on yet, so the released copy is not kept and must not turn
            // up among the stars.
            GameObjectPool.ReleasePrefabPoolGameObject(PoolType.BuffFx, plain);
            pool.SetActive(PoolType.BuffFx, true);
            pool.SetMaxCachedCount(PoolType.BuffFx, 2);
            var stars = new[] { Make(), Make(), Make() };
            Assert.DoesNotContain(plain, stars);
            // Star 2 is released twice. With room for two, star 0 is dropped, and the second
            // release must not push out star 1 or store star 2 again.
            foreach (var star in stars.Append(stars[2])) GameObjectPool.ReleasePrefabPoolGameObject(PoolType.BuffFx, star);
            stars[1].DestroyNow();
            // Star 1 is destroyed and gets passed over, so star 2 comes next. After that the pool
            // is empty and a new copy is made.
            Assert.Same(stars[2], Make());
            Assert.DoesNotContain(Make(), stars);
        });
    }

    [Fact]
    public void TheTemplatePoolEndsWhenAllAreBack()
    {
        var pool = new PrefabPool<SceneObject>(new("star"), null, null, null, null);
        In(() =>
        {
            var one = pool.Get();
            var two = pool.Get();
            pool.Release(one, false);
            pool.Release(one, false);
            // The repeated release changes nothing: two were made, one is out and one is waiting.
            Assert.Equal((2, 1, 1), (pool.countAll, pool.countActive, pool.countInactive));
            // Clear refuses while a copy is still out, and succeeds once two is back.
            Assert.False(pool.Clear());
            pool.Release(two, true);
            Assert.True(pool.Clear());
        });
    }

    [Fact]
    public void ACopyOutlivesItsSceneAlsoWhenItHasWaitedInThePool()
    {
        using var _ = client.Stage.World.Use();
        var template = new SceneObject("star");
        var scenes = client.Stage.World.Scenes;
        scenes.Load(scenes.Add("first", _ => { }));
        client.Stage.Frames();
        // Sends the copy through the pool once, so that the next Get hands out one that has waited
        // there.
        PrefabObjectPool.Release(PrefabObjectPool.Get(template), false);
        var copy = PrefabObjectPool.Get(template);
        scenes.Load(scenes.Add("second", _ => { }));
        client.Stage.Frames();
        Assert.False(copy.IsDestroyed);
    }

    [Fact]
    public void AFullPoolDropsTheOldest()
    {
        var pool = new CorePool<string> { MaxCachedCount = 2 };
        var dropped = "";
        foreach (var text in (string[])["a", "b", "c"]) pool.ReleaseElement(text, left => dropped += left);
        Assert.Equal("a", dropped);
        // The newest comes out first, while the oldest is dropped when the pool is full. Once it
        // is empty, the function given makes a new one.
        Assert.Equal(["c", "b", "new"], Enumerable.Range(0, 3).Select(_ => pool.GetElement(() => "new")));
    }
}
