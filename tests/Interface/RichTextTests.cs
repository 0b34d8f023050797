/*
 * Checks what texts make of their content: links and pictures in a line, dots at the end of a text
 * that is too long, wider letter spacing, and lines that glide when their slot is too narrow. Most
 * tests make a text with Write, which runs a frame so that the layout is there to look at, then
 * change it, run frames again and compare. Probe records the corners that are really drawn, and
 * Tap turns a point of the text into a press on the screen. Stage and Canvas come from the base
 * class.
 */
using Zuz.UI;

namespace Tests.Interface;

public sealed class RichTextTests : CanvasRoom
{
    /// <summary>
    /// The box keeps its middle as origin and is 200 high, so its own y goes from -100 to 100, and
    /// the first line of size 30 lies around 85.
    /// </summary>
    private T Write<T>(string content, float width, TextAlignment alignment = TextAlignment.UpperLeft) where T : Text
    {
        var text = Stage.World.Create<T>("Text", Canvas.Transform);
        text.Rectangle.Size = new(width, 200);
        text.Size = 30;
        text.Alignment = alignment;
        text.Content = content;
        Stage.Frames();
        return text;
    }

    [Fact]
    public void LinksAreBoxesThatCanBeTapped()
    {
        var text = Write<LinkImageTextEx>("abc<a href=shop>Buy now</a> or <a href=later>wait</a>", 600);
        var link = text.m_HrefInfos[0];
        // Indices count corners, four to a letter and none for a space. Three letters come before
        // the link, so it starts at 3 * 4 = 12; with the six of "Buynow" it ends at 9 * 4 - 1 =
        // 35.
        Assert.Equal((12, 35, "shop"), (link.startIndex, link.endIndex, link.name));
        var tapped = new List<string>();
        text.onHrefClick.Add(tapped.Add);
        foreach (var info in text.m_HrefInfos) Tap(text, Assert.Single(info.boxes).Center);
        // Hits the "a" of the plain text before the first link and must add nothing to the list.
        Tap(text, new(text.Rectangle.Area.X + 2, 85));
        Assert.Equal(["shop", "later"], tapped);
        Assert.Equal("Buynow!", text.ReplaceRichText("<color=red><b>Buy now</b></color>\n!"));
    }

    [Fact]
    public void AWrappedLinkHasABoxOnEachLineAndPicturesStandInTheirGaps()
    {
        // Begins empty because the sprites have to be in place before the content names them.
        var text = Write<LinkImageTextEx>("", 200);
        text.Object.Add<SpritePools>().m_SpriteList = [new() { Name = "coin" }, new() { Name = "gem" }];
        text.Content = "<quad name=coin size=40 width=1/>Take <a href=all>all these shiny coins home</a> <quad name=gem size=30 width=1/><quad name=no size=30 width=1/>";
        Stage.Frames(2);
        var boxes = text.m_HrefInfos[0].boxes;
        Assert.True(boxes.Count >= 2);
        // The second box lies wholly below the first and starts further left, as the first line
        // has a picture and a word before the link.
        Assert.True(boxes[1].Max.Y <= boxes[0].Y && boxes[1].X < boxes[0].X);
        // The picture takes four corners like a letter, then come the four letters of "Take"; the
        // spaces add none.
        Assert.Equal(4 + 4 * 4, text.m_HrefInfos[0].startIndex);
        Tap(text, boxes[^1].Center);

        // The name that is not in the sprite list gets no picture.
        Assert.Equal(["coin", "gem"], text.m_ImagesPool.Select(image => image.Sprite!.Name));
        var coin = text.m_ImagesPool[0].Rectangle;
        // The coin is 40 wide and opens the line, so its middle is 20 from the left edge.
        Assert.Equal((new Vector2(40), text.Rectangle.Area.X + 20), (coin.Size, coin.LocalPosition.X));
        Assert.True(coin.LocalPosition.Y > text.m_ImagesPool[1].Transform.LocalPosition.Y);
        // A copy brings the pictures along as children and must use those instead of adding two
        // more.
        Assert.Equal(2, Stage.World.Instantiate(text, text.Transform.Parent).Transform.ChildCount);
        text.Content = "plain";
        // Copied after the content changed but before a frame has cleared the pictures away. The
        // copy may still have them, but none may be shown.
        var early = Stage.World.Instantiate(text, text.Transform.Parent);
        Stage.Frames();
        Assert.Equal(0, text.Transform.ChildCount);
        Assert.DoesNotContain(early.Object.GetAllBelow<Image>(), image => image.IsActive);
    }

    [Theory]
    [InlineData("A very long name indeed")]
    [InlineData("שם ארוך מאוד מאוד באמת")]
    public void ATextThatIsTooLongEndsInDotsInsideItsBox(string name)
    {
        var text = Write<UIText>(name, 160);
        var drawn = text.Object.Add<Probe>();
        text.Wraps = false;
        text.Rectangle.Height = 40;
        Stage.Frames();
        Assert.True(drawn.Right > 160);
        text.ellipsis = true;
        Stage.Frames();
        // The lower bound makes sure that the dots come near the edge and not after a few letters;
        // the upper one allows 4 of overhang.
        Assert.InRange(drawn.Right, 120, 164);
        // Two lines in the middle of a box for one: neither is quite inside.
        text.Wraps = true;
        text.Alignment = TextAlignment.MiddleCenter;
        Stage.Frames();
        Assert.InRange(drawn.Places.Length, 8, 15);
        // What fits keeps its five letters, and an empty line at the end is no reason for dots.
        foreach (var fitting in new[] { "Short", "Short\n" })
        {
            text.Content = fitting;
            Stage.Frames();
            Assert.Equal(5, drawn.Places.Length);
        }
    }

    /// <summary>一 is so flat that it would fit alone.</summary>
    [Fact]
    public void NoLineOfATextWithDotsLeavesItsBox()
    {
        var text = Write<UIText>(string.Concat(Enumerable.Repeat("中一", 30)), 160);
        var drawn = text.Object.Add<Probe>();
        text.ellipsis = true;
        // Goes through heights between whole numbers of lines, where a line that fits only in part
        // must be left out.
        for (var height = 45; height < 130; height += 3)
        {
            text.Rectangle.Height = height;
            Stage.Frames();
            Assert.True(drawn.Low > text.Rectangle.Area.Y - 8, $"Too low in a box {height} high.");
        }
    }

    [Theory]
    [InlineData(TextAlignment.UpperLeft, 0, 30)]
    [InlineData(TextAlignment.UpperCenter, -15, 15)]
    [InlineData(TextAlignment.UpperRight, -30, 0)]
    public void LettersMoveApartFromWhereTheyAreAligned(TextAlignment alignment, float first, float last)
    {
        var text = Write<Text>("a<b>b</b> d\nxy", 300, alignment);
        var spacing = text.Object.Add<TextSpacing>();
        var drawn = text.Object.Add<Probe>();
        spacing.Spacing = 0;
        Stage.Frames();
        var before = drawn.Places;
        spacing.Spacing = 10;
        Stage.Frames();
        var moved = drawn.Places.Zip(before, (now, then) => MathF.Round(now - then, 2)).ToArray();
        // The space counts as a step although it draws nothing, and the tags do not: b moves 10
        // and d moves 30 against a. Aligned to the centre, the 30 are shared out as -15, -5 and
        // 15.
        Assert.Equal([first, first + 10, last], moved[..3]);
        Assert.Equal(10, moved[4] - moved[3], 0.01f);
    }

    [Fact]
    public void ALongLineGlidesToItsEndAndBack()
    {
        // A halted game has menus, too.
        Stage.World.Clock.Scale = 0;
        var slot = Stage.World.Create<Image>("Slot", Canvas.Transform).Rectangle;
        slot.Size = new(200, 40);
        var label = Stage.World.Create("Label", slot, typeof(Text), typeof(FlowText));
        var place = (Rectangle)label.Transform;
        place.Size = new(300, 40);
        Stage.Seconds(1);
        // The line is 100 wider than its slot, so 50 shows its beginning and -50 its end. After a
        // second it has hardly left the beginning.
        Assert.InRange(place.AnchoredPosition.X, 40, 50);
        Stage.Seconds(3.4f);
        Assert.Equal(-50, place.AnchoredPosition.X, 0.6f);
        Stage.Seconds(1.5f);
        Assert.True(place.AnchoredPosition.X > -45);
        // Copied in the middle of a glide: the copy fits into the slot and must come to rest at 0
        // instead of keeping the offset.
        var copy = (Rectangle)Stage.World.Instantiate(label, slot).Transform;
        copy.Width = 150;
        Stage.Seconds(1);
        Assert.Equal(0, copy.AnchoredPosition.X);
        copy.Object.DestroyNow();
        place.Width = 150;
        for (var i = 0; i < 2; i++)
        {
            Stage.Seconds(1);
            Assert.Equal(0, place.AnchoredPosition.X);
        }

        var narrow = Stage.World.Create<Image>("Narrow", slot).Rectangle;
        narrow.Size = new(100, 40);
        // The same 150 are too wide for a slot of 100, so the glide has to start again under the
        // new parent.
        place.SetParent(narrow, keepPose: false);
        Stage.Seconds(1);
        Assert.NotEqual(0, place.AnchoredPosition.X);
    }

    [Fact]
    public void ALongNoticeIsReadFromItsBeginning()
    {
        var slot = Stage.World.Create<Image>("Slot", Canvas.Transform).Rectangle;
        slot.Size = new(200, 40);
        var label = Stage.World.Create("Label", slot, typeof(Text), typeof(SizeFitter), typeof(FlowText));
        label.Get<SizeFitter>()!.Width = FitMode.Preferred;
        label.Get<FlowText>()!.text = new('a', 99);
        Stage.Frames();
        var place = (Rectangle)label.Transform;
        // The left edges meet: half the label's width less half the slot's, which is 100. This
        // must hold after the first frame, though the fitter sets the width only then.
        Assert.Equal(place.Width / 2 - 100, place.AnchoredPosition.X, 0.01f);
    }

    private void Tap(Text text, Vector2 point)
    {
        var place = text.Transform.ToWorld(new(point, 0));
        Stage.Press(place.X, place.Y);
    }

    /// <summary>Tells what is really drawn.</summary>
    public sealed class Probe : MeshEffect
    {
        /// <summary>
        /// Empty until the first mesh has come through; Low and Right throw while it is empty.
        /// </summary>
        private Corner[] corners = [];

        /// <summary>
        /// Takes the first of the four corners of each letter, so the length is the number of
        /// letters drawn.
        /// </summary>
        public float[] Places => [.. corners.Where((_, i) => i % 4 == 0).Select(corner => corner.Position.X)];

        public float Low => corners.Min(corner => corner.Position.Y);

        public float Right => corners.Max(corner => corner.Position.X) - ((Rectangle)Transform).Area.X;

        /// <summary>
        /// Only copies the corners and leaves the mesh as it is.
        /// </summary>
        public override void Change(MeshBuffer mesh) => corners = mesh.Corners.ToArray();
    }
}
