/*
 * Checks the small helpers that games share: number texts, encryption, arrays, JSON, splines,
 * weighted draws, pooled queues, touch and physics relays, and registries. Most tests call a
 * static helper and compare its result; those that need frames, physics or input build their own
 * Stage and dispose of it at the end.
 */
using Quib;
using Quib.Pool;

namespace Tests.QuibCore;

public class HelperTests
{
    /// <summary>
    /// Digits are cut, not rounded: 2349 / 1000 = 2.349 becomes "2,34K", and 1,999,999 stays below
    /// two million as "1,99M". The decimal sign is a comma, and numbers under 1000 get no suffix.
    /// </summary>
    [Theory]
    [InlineData(999, "999")]
    [InlineData(2349, "2,34K")]
    [InlineData(1_999_999, "1,99M")]
    public void LargeNumbersAreCutShort(float number, string text) => Assert.Equal(text, MathfHelper.KMFormart2(number));

    [Fact]
    public void WhatIsEncryptedCanBeRead()
    {
        const string Key = "0123456789abcdef";
        // The same 16 characters must be given to both directions. The calls without a key rely on
        // both directions sharing a default.
        Assert.Equal("a worm", EncryptHelper.AESDecrypt(EncryptHelper.AESEncrypt("a worm", Key), Key));
        Assert.Equal("", EncryptHelper.AESDecrypt("no cipher", Key));
        Assert.Equal("a worm", EncryptHelper.AESDecrypt(EncryptHelper.AESEncrypt("a worm")));
        Assert.Equal("a worm", EncryptHelper.DESDecrypt(EncryptHelper.DESEncrypt("a worm")));
        // DES takes a key of 8 bytes, hence the first half of the text.
        Assert.Equal("a worm", EncryptHelper.DESDecrypt(EncryptHelper.DESEncrypt("a worm", Key[..8]), Key[..8]));
    }

    [Fact]
    public void ArraysChangeAsLists()
    {
        int[] numbers = [], old = numbers;
        // Removing from an empty array is allowed and keeps the very same instance.
        ArrayUtility.RemoveAt(ref numbers, 0);
        Assert.Same(old, numbers);
        // Each call may replace the array, hence ref. Step by step: [2], then [2, 3] as inserting
        // at the length appends, [1, 2, 3], [1, 3], and [1, 3, 0] once the new length is filled
        // with the default.
        ArrayUtility.Add(ref numbers, 2);
        ArrayUtility.Insert(ref numbers, 1, 3);
        ArrayUtility.Insert(ref numbers, 0, 1);
        ArrayUtility.RemoveAt(ref numbers, 1);
        ArrayUtility.SetLength(ref numbers, 3);
        Assert.Equal([1, 3, 0], numbers);
        // A missing value gives 0 here, not the -1 of Array.IndexOf, so 0 alone does not tell that
        // the value is in first place.
        Assert.Equal((1, 0), (ArrayUtility.IndexOf(numbers, 3), ArrayUtility.IndexOf(numbers, 9)));
    }

    [Fact]
    public void OneTextHoldsSeveralObjects()
    {
        // Either sign separates objects, and the empty pieces between ";;" and after "|" are
        // dropped. Two objects remain, and "{}" yields one with default values.
        var text = JsonHelper.ToJson(new PlayerData { isCompletedTutorialOne = true }) + ";;{}|";
        Assert.Equal([true, false], JsonHelper.FromJsonArr<PlayerData>(text, [';', '|']).Select(player => player.isCompletedTutorialOne));
    }

    [Theory]
    [InlineData(1, 0.25f, 0.75f)]
    [InlineData(4, 1, 0)]
    [InlineData(5, -1, -1)]
    [InlineData(-1, -1, -1)]
    public void ALengthIsAPlaceOnASpline(float length, float place, float fromItsEnd)
    {
        // The way is 4 long, so length 1 lies at 0.25 from the start and 0.75 when measured from
        // the end. Lengths below 0 or beyond 4 give -1 in both directions.
        var way = new Spline([Vector3.Zero, new(2, 0, 0), new(4, 0, 0)]);
        Assert.Equal(place, SplineHelper.SplineLengthToPercent(way, length, 0.001f), 0.01f);
        Assert.Equal(fromItsEnd, SplineHelper.SplineLengthToPercentReverse(way, length, 0.001f), 0.01f);
    }

    [Fact]
    public void ListsAreDrawnByWeight()
    {
        using var stage = new Stage();
        var drawn = new List<int>();
        // The draws run inside a frame of the stage, so drawn stays empty until Frames is called
        // below.
        stage.World.Create("someone").Transform.CallLater(() =>
        {
            // Only 3 has any weight, so all fifty draws must return it. When every weight is 0,
            // the result is the default of the type, here 0.
            for (var i = 0; i < 50; i++) drawn.Add(RandomHelper.WeightRandom([1, 2, 3], item => item == 3 ? 1 : 0));
            drawn.Add(RandomHelper.WeightRandom([1, 2], _ => 0));
        }, 0);
        stage.Frames(3);
        Assert.Equal([.. Enumerable.Repeat(3, 50), 0], drawn);
        // Two distinct values out of two prove that an item is not drawn twice.
        Assert.Equal(2, RandomHelper.GetRandomList([1, 2, 3], 2, _ => 1)!.Distinct().Count());
    }

    [Fact]
    public void AQueueIsLentOnce()
    {
        var queue = new[] { 1, 2 }.ToQueuePooled();
        queue.Free();
        // Freeing twice throws, as otherwise two borrowers could get the same queue. After one
        // Free the pool hands out this very instance, emptied of 1 and 2.
        Assert.Throws<ArgumentException>(queue.Free);
        Assert.Same(queue, QueuePool<int>.New());
        Assert.Empty(queue);
    }

    /// <summary>Flat bodies and solid ones are told apart.</summary>
    [Fact]
    public void RelaysHandOnWhatTouches()
    {
        using var stage = new Stage();
        var zone = stage.World.Create<BoxCollider2D>("zone");
        zone.IsTrigger = true;
        var heard = new List<string>();
        zone.Object.Add<QuibFunc_OnTriggerEnter2D>().onTriggerEnter = other => heard.Add(other.Name);
        // The relay for solid bodies sits on the same object and must stay silent while the flat
        // one reports the ball.
        zone.Object.Add<QuibFunc_OnTriggerEnter>().onTriggerEnter2 = () => heard.Add("solid");
        stage.World.Create<CircleCollider2D>("ball").Object.Add<Body2D>();
        stage.Seconds(0.2f);
        Assert.Equal(["ball"], heard);
    }

    [Fact]
    public void RelaysHandOnWhatAFingerDoes()
    {
        using var stage = new Stage();
        var canvas = stage.World.Create<Canvas>("Canvas");
        canvas.Object.Add<CanvasRaycaster>();
        var sign = stage.World.Create("Sign", canvas.Transform, typeof(Rectangle), typeof(TouchArea));
        ((Rectangle)sign.Transform).Put(0, 0, 200, 200);
        var heard = new List<string>();
        var click = sign.Add<QuibFunc_PointerClick>();
        var drag = sign.Add<QuibFunc_Drag>();
        click.onPointerDown = _ => heard.Add("down");
        click.onPointerUp2 = () => heard.Add("up");
        click.onPointerClick = _ => heard.Add("click");
        drag.onBeginDrag = _ => heard.Add("drag");
        drag.onEndDrag2 = () => heard.Add("drop");
        sign.Add<QuibFunc_PointerMove>().onPointerEnter2 = () => heard.Add("over");
        stage.Frames();
        stage.Press(360, 640);
        // The order matters: the finger enters before it presses, and the click comes after the
        // release.
        Assert.Equal(["over", "down", "up", "click"], heard);
        stage.Drag(new(360, 640), new(400, 640));
        Assert.Contains("drag", heard);
        // A drag also causes other events, so only the presence of "drag" and the final "drop" are
        // checked. The relay keeps the last event, whose position is where the finger ended.
        Assert.Equal("drop", heard[^1]);
        Assert.Equal(400, drag.eventData!.Position.X);
    }

    /// <summary>Names and things stay together; scripts count from 1.</summary>
    [Fact]
    public void ARegistryFindsThingsByNameAndPlace()
    {
        var blur = new Material("blur");
        var mask = new Material("mask");
        // The two lists are parallel: names[i] belongs to monos[i]. "Blur" occurs twice, and the
        // first entry wins.
        var registry = new OutlineRefersSO { names = ["Blur", "Gone", "Mask", "Blur"], monos = [blur, null, mask, mask] };
        Assert.Same(blur, registry.Get("Blur"));
        Assert.Null(registry.Get("Dilate"));
        // Places run from 1 to 4, so 0 and 5 are both outside and give null instead of an
        // exception.
        Assert.Null(registry.Get(0));
        Assert.Null(registry.Get(5));
        // Removes "Gone" and its null together; dropping only one of them would shift every later
        // pair. Place 2 is then the mask.
        registry.ClearEmpty();
        Assert.Equal(["Blur", "Mask", "Blur"], registry.names);
        Assert.Same(mask, registry.Get(2));
    }

    /// <summary>Effects ask for what they need without knowing the game.</summary>
    [Fact]
    public void TheGameAtWorkHasTheRegistriesOfItsLooks()
    {
        using var stage = new Stage();
        // Instance is static and answers for the world in use, so it is null until that world
        // holds a manager.
        using var _ = stage.World.Use();
        Assert.Null(SoftShadowMgr.Instance);
        stage.World.Instantiate(Trial.EntryOf<TrialGame>(typeof(SoftShadowMgr))).GetBelow<SoftShadowMgr>()!.shaders.Add(new Material { Name = "blur" });
        Assert.Equal("blur", SoftShadowMgr.Instance!.FindShader("blur")?.Name);
        Assert.Null(SoftShadowMgr.Instance.FindProjectSettings("blur"));
        var manager = stage.World.Create<OutlineManager>("Looks");
        manager._RefersSo = new();
        Assert.Same(manager._RefersSo, OutlineManager.RefersSoRuntime);
        // The static registry must not outlive the manager that brought it.
        manager.Object.DestroyNow();
        Assert.Null(OutlineManager.RefersSoRuntime);
    }
}
