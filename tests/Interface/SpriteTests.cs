/*
 * Checks the interface parts that turn numbers into meshes (radar, compass, filled picture) and
 * those that pick sprites or templates from lists. The tests build their objects with the help of
 * the base class, set fields, call the method or run frames, and then read the buffers, images or
 * log entries that come of it.
 */
using Zuz.Game;
using Zuz.UI;

namespace Tests.Interface;

/// <summary>Pictures that show a number, and lists of them.</summary>
[Collection("client")]
public sealed class SpriteTests : CanvasRoom
{
    [Fact]
    public void RadarsHaveACornerForEachValueAndKeepTheLastGoodOnes()
    {
        var radar = Stage.World.Create<Zuz.Script.Radar>("Radar", Canvas.Transform);
        // Five values give the middle as corner 0 and a ring of corners 1 to 5, so the last
        // triangle, 0 5 1, closes the ring. The four values below are refused with a log entry and
        // leave these corners as they are.
        radar.EasyRadar([1, 2, 0, 0, 3]);
        var log = new LogProbe();
        using (log) radar.EasyRadar([1, 2, 3, 4]);
        Assert.Contains(log.Texts, text => text.Contains("not less than 5"));
        Stage.Frames();
        Assert.Equal([new(0, 0, -1), new(0, 1, -1)], radar._calcInnerPos!.Take(2));
        Assert.Equal([0, 1, 2, 0, 2, 3, 0, 3, 4, 0, 4, 5, 0, 5, 1], radar._triangleIndex!);
    }

    [Fact]
    public void CompassWindowsGoOverTheSeam()
    {
        var compass = Stage.World.Create<CompassImage>("Compass", Canvas.Transform);
        compass.Sprite = new(new Texture(8, 2), new(0, 0, 8, 2));
        compass.Rectangle.Size = new(200, 20);
        // The window runs from 0.85 to 1.05. The seam at 1 lies 0.15 / 0.2 = three quarters along
        // the width, at -100 + 150 = 50, where a second quad goes on from 0.
        compass.offset = 0.95f;
        compass.range = 0.2f;
        var mesh = new MeshBuffer();
        compass.GenerateFilledSprite(mesh, true);
        Assert.Equal([(-100f, 0.85f), (50f, 1f), (50f, 0f), (100f, 0.05f)],
            new[] { mesh[0], mesh[1], mesh[4], mesh[5] }.Select(corner => (MathF.Round(corner.Position.X, 2), MathF.Round(corner.Uv.X, 2))));
        compass.offset = 0.5f;
        compass.GenerateFilledSprite(mesh, true);
        Assert.Equal((4, 0.4f, 0.6f), (mesh.Count, MathF.Round(mesh[0].Uv.X, 3), MathF.Round(mesh[1].Uv.X, 3)));
    }

    /// <summary>
    /// A full quarter takes 4 corners and 6 indices, so 0.5 makes 8 and 12, while 0.125 stops at
    /// the diagonal and needs one triangle. The whole picture is one plain quad. A side of 1 means
    /// right of the middle, -1 left of it, and 0 leaves the places unchecked.
    /// </summary>
    [Theory]
    [InlineData(0.5f, true, 8, 12, 1)]
    [InlineData(0.125f, true, 3, 3, 1)]
    [InlineData(0.25f, false, 4, 6, -1)]
    [InlineData(1, true, 4, 6, 0)]
    [InlineData(0.0005f, true, 0, 0, 0)]
    public void PicturesFillQuarterByQuarterFromTheTop(float amount, bool clockwise, int corners, int indices, int side)
    {
        var picture = new SceneObject("Timer").Add<Zuz.Render.FilledSprite>();
        picture.sprite = new(new Texture(100, 100), new(0, 0, 100, 100));
        picture.m_FillAmount = amount;
        picture.m_FillClockwise = clockwise;
        var timer = Stage.World.Instantiate(picture.Object).Get<Zuz.Render.FilledSprite>()!;
        Assert.Equal((corners, indices), (timer.currentVertCount, timer.currentIndexCount));
        Assert.All(timer.Get<MeshRenderer>()!.Mesh!.Positions, place => Assert.True(side == 0 || place.X * side >= -0.001f));
    }

    [Theory]
    [InlineData(CanvasSpace.Screen)]
    [InlineData(CanvasSpace.Camera)]
    public void ACrosshairIsAsLargeOnAnyCanvas(CanvasSpace space)
    {
        ShowIn(space);
        var aim = Add<Crosshair>("Aim");
        aim.m_CrosshairSprite = new();
        aim.CreateImgs();
        Assert.Equal(aim.crosshairStartSpace, aim.images[0].Transform.LocalPosition.Length(), 0.01f);
    }

    [Fact]
    public void SpritesAreFoundByNameAndSteppedInARing()
    {
        var sprites = new[] { "a", "b", "a" }.Select(name => new Sprite { Name = name }).ToArray();
        var assets = new SpriteAssets();
        assets.AddSpriteList(sprites);
        Assert.Null(assets.GetSpriteByName("a"));
        // Names are found only after this call. The first of two equal names wins, yet the count
        // has both.
        assets.OnAfterLoad();
        Assert.Equal((sprites[0], 3), (assets.GetSpriteByName("a"), assets.GetSpriteCount()));

        var ring = Add<SpriteChange>("Ring");
        ring.spriteList = sprites;
        ring.offset = 2;
        Stage.Frames();
        var seen = new List<int> { Array.IndexOf(sprites, ring.m_Image!.Sprite) };
        // With three sprites the steps lead from 2 to 3 = 0, then to 1, to -2 = 1 and to 0.
        foreach (var step in new[] { 1, 1, -3, -1 })
        {
            ring.Change(step);
            seen.Add(Array.IndexOf(sprites, ring.m_Image.Sprite));
        }

        Assert.Equal([2, 0, 1, 1, 0], seen);

        var switcher = ring.Object.Add<SpriteSwitcher>();
        switcher.SpriteList = sprites;
        switcher.Switch(2);
        // 3 lies past the end and changes nothing. A switch by name changes the picture but leaves
        // UseIndex at 2, and B does not find b.
        switcher.Switch(3);
        Assert.Equal((2, sprites[2]), (switcher.UseIndex, ring.m_Image.Sprite));
        switcher.SwitchSpriteByName("b");
        switcher.SwitchSpriteByName("B");
        Assert.Equal((2, sprites[1]), (switcher.UseIndex, ring.m_Image.Sprite));
    }

    [Fact]
    public void ListsOfTemplatesReportWhatCannotBeFoundByName()
    {
        var first = new SceneObject("Hill");
        var second = new SceneObject("Hill");
        var assets = new PrefabAssets { Name = "Grounds" };
        assets.AddPrefabList([first, null, second]);
        using var log = new LogProbe("[Grounds]");
        // The list has an empty place and a repeated name, which makes two entries. The empty
        // place still counts, so the second Hill is found at 2.
        assets.OnAfterLoad();
        Assert.Equal(2, log.Entries.Count);
        Assert.Equal((first, second, null), (assets.GetPrefabByName("Hill"), assets.GetPrefabByIndex(2), assets.GetPrefabByName("hill")));
    }
}
