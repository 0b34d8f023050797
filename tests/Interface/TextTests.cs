/*
 * Checks how a text becomes lines and quads, and how a point leads back to a place in the text.
 * Tests of the layout call Generate or Measure on the generator and read its Lines and Quads,
 * where Source is the index of a letter in the text and Line the number of its line. Tests with a
 * stage put labels on a canvas instead and watch over several frames how they get on with the
 * glyph atlas they share with other texts.
 */
namespace Tests.Interface;

public class TextTests
{
    private static readonly TextSettings Settings = TextSettings.Default with { Size = 20, Extent = new(200, 100) };

    private readonly TextGenerator generator = new(new GlyphAtlas());

    /// <summary>The letters of each line, as the quads tell them.</summary>
    private string[] Lines(string text, TextSettings settings)
    {
        generator.Generate(text, settings);
        var lines = new string[generator.Lines.Length];
        // White space and orders have no quads, so a line may get no letter at all and must then
        // be empty, not null.
        for (var i = 0; i < lines.Length; i++) lines[i] = "";
        foreach (var quad in generator.Quads) lines[quad.Line] += text[quad.Source];
        return lines;
    }

    /// <summary>
    /// Words break at spaces, and a word wider than the line breaks anywhere. Chinese may break
    /// between two letters, but a stop or comma never begins a line: where only three letters fit,
    /// the third goes down together with the stop behind it. An empty line is kept, and a no-break
    /// space holds its two words together, so x stands alone although more would fit.
    /// </summary>
    [Theory]
    [InlineData("one two three", "three", "one", "two", "three")]
    [InlineData("aaaaaaaa", "aaa", "aaa", "aaa", "aa")]
    [InlineData("我带了个更大的。", "我带了", "我带了", "个更大", "的。")]
    [InlineData("我带了。大", "我带了", "我带", "了。大")]
    [InlineData("Boss来了，run", "Boss来", "Boss来", "了，", "run")]
    [InlineData("a\n\nb", "a", "a", "", "b")]
    [InlineData("x on\u00A0to", "on to", "x", "onto")]
    public void LinesBreakWhereReadersExpectIt(string text, string room, params string[] expected)
    {
        // One unit more than the room measures, so that a line of just these letters is sure to
        // fit.
        var width = generator.Measure(room, Settings with { Wraps = false }).X + 1;
        Assert.Equal(expected, Lines(text, Settings with { Extent = new(width, 400) }));
    }

    /// <summary>Each would take the memory of another one for good, and after some hundred all looked like the first.</summary>
    [Fact]
    public void AFontThatIsReadAgainIsTheSame()
    {
        using var stream = Font.FaceOf(null).OpenStream(out _);
        var file = new byte[stream.Length];
        stream.Read(file, file.Length);
        // The two arrays are separate copies, so only their content can lead to the same face.
        Assert.Same(Font.FaceOf(new([.. file])), Font.FaceOf(new([.. file])));
    }

    [Fact]
    public void OrdersAndWhiteSpaceHaveNoQuads()
    {
        const string text = "a <b>b</b>\n<color=#ff0000>c</color><quad size=10 width=2/> < d";
        generator.Generate(text, Settings);
        var seen = new List<(char, int)>();
        foreach (var quad in generator.Quads) seen.Add((text[quad.Source], quad.Line));
        // The first < is the Source of the picture that the quad order puts in. The second begins
        // no order and is therefore a letter like others.
        Assert.Equal([('a', 0), ('b', 0), ('c', 1), ('<', 1), ('<', 1), ('d', 1)], seen);
        Assert.Equal(new Color(1, 0, 0).Packed, generator.Quads[2].Color);
    }

    /// <summary>Anybody may have such a name.</summary>
    [Theory]
    [InlineData("<size=Infinity>a</size>")]
    [InlineData("<size=NaN>a</size>")]
    [InlineData("<size=1e38>aaaa</size>")]
    [InlineData("<quad size=NaN/>a")]
    [InlineData("<quad size=1e38 width=1e38/>a")]
    [InlineData("<quad size=10 width=-Infinity/>a")]
    public void SenselessSizesLeaveTextsMeasurable(string text)
    {
        var size = generator.Measure(text, Settings with { Wraps = false });
        // NaN sorts below all numbers in .NET, so the lower bound refuses it just as the upper one
        // refuses Infinity.
        Assert.InRange(size.X, 1, 2e6f);
        Assert.InRange(size.Y, 1, 2e3f);
    }

    [Fact]
    public void LettersWithAnOutlineLargerThanTheAtlasAreCutOff()
    {
        generator.Generate("a", Settings with { OutlineWidth = 5000 });
        Assert.Equal(1, generator.Quads.Length);
    }

    [Fact]
    public void ATextOfManyMegabytesTakesLittleMemory()
    {
        var before = GC.GetAllocatedBytesForCurrentThread();
        // The string alone takes 40 MB, two bytes for each char, which leaves the generator less
        // than 14 bytes a letter. The count is of all that was allocated, even if it was freed
        // meanwhile.
        generator.Generate(new string('<', 20_000_000), Settings);
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 300 << 20);
    }

    /// <summary>As on a sign right before the camera.</summary>
    [Fact]
    public void LettersAsLargeAsTheScreenArePainted()
    {
        generator.Generate("W", Settings with { Size = 700, Extent = new(2000, 2000), OutlineWidth = 30 });
        Assert.True(generator.Quads[0].TopRight.Position.X - generator.Quads[0].TopLeft.Position.X > 400);
    }

    /// <summary>Signs that come near a camera fill the atlas while a frame is drawn.</summary>
    [Fact]
    public void ALabelKeepsItsLettersInTheFrameInWhichTheAtlasBeginsAnew()
    {
        using var stage = new Stage();
        var glyphs = stage.World.Device.Glyphs;
        var label = stage.World.Create<Text>("Label", stage.World.Create<Canvas>("Canvas").Transform);
        label.Content = "Level 1";
        stage.Frames(2);
        var last = glyphs.Texture;
        var large = new TextGenerator(glyphs);
        // Each size needs a new picture of W, until the atlas has to begin anew and Generation
        // changes. The texture is noted before each Generate, so last ends as the one in use just
        // before that.
        for (var (size, first) = (100, glyphs.Generation); glyphs.Generation == first; size++)
        {
            last = glyphs.Texture;
            large.Generate("W", Settings with { Size = size });
        }

        // The quads of the label still point into the old texture, so it must keep that until the
        // next frames build it again.
        Assert.Same(last, label.Texture);
        stage.Frames(2);
        Assert.Same(glyphs.Texture, label.Texture);
    }

    [Fact]
    public void ATextWithMoreLettersThanTheAtlasHoldsComesToRest()
    {
        using var stage = new Stage();
        var page = stage.World.Create<Text>("Page", stage.World.Create<Canvas>("Canvas").Transform);
        page.Size = 46;
        page.OutlineWidth = 2;
        page.Rectangle.Size = new(700, 90_000);
        // Squares modulo the prime 599 take 300 different values, so the 6000 letters are 300
        // different ones. For i = 25 this gives 625 % 599 * 7 = 182 places after the first.
        page.Content = string.Concat(Enumerable.Range(0, 6000).Select(i => (char)(0x4E00 + i * i % 599 * 7)));
        stage.Frames(4);
        // A page whose letters pushed each other out of the atlas would be built again in frame
        // after frame; 0 shows that this has ended.
        Assert.Equal(0, stage.World.Interface.RebuiltGraphics);
    }

    [Theory]
    [InlineData(CanvasSpace.Camera)]
    [InlineData(CanvasSpace.World)]
    public void WhereverACameraRestsATextOfTheSameSizeKeepsItsLetters(CanvasSpace space)
    {
        using var stage = new Stage();
        var camera = stage.World.Create<Camera>("Camera");
        var canvas = stage.World.Create<Canvas>("Canvas");
        canvas.Space = space;
        canvas.Camera = camera;
        canvas.Transform.LocalScale = new(0.01f);
        stage.World.Create<Text>("Label", canvas.Transform).Content = "Gold";
        var built = 0;
        for (var i = 0; i < 40; i++)
        {
            camera.Transform.Euler = new(i * 7, i * 31, 0);
            // A canvas in the world stays where it is, and the camera looks at it from 10 away on
            // changing sides. In camera space the canvas goes with the camera, so there the camera
            // may wander as well.
            var middle = space == CanvasSpace.World ? canvas.Transform.Position : new(i * 3, i, 0);
            camera.Transform.Position = middle - camera.Transform.Forward * 10;
            stage.Frames(2);
            // The first round has to build the label and does not count.
            if (i > 0) built += stage.World.Interface.RebuiltGraphics;
        }

        Assert.Equal(0, built);
    }

    [Fact]
    public void ACaretIsFoundWhereItStands()
    {
        const string text = "one two\n我带了 three";
        generator.Generate(text, Settings with { Extent = new(generator.Measure("one twoo", Settings).X, 0) });
        // A tenth to the right of the caret is already within the letter behind it, so the way
        // there and back gives the same place, up to the end of the text.
        for (var place = 0; place <= text.Length; place++) Assert.Equal(place, generator.SourceAt(generator.CaretAt(place) + new Vector2(0.1f, 1)));
        // Far to the right of the first line the answer is the line feed that ends it, not a
        // letter of the next line.
        Assert.Equal(text.IndexOf('\n'), generator.SourceAt(generator.CaretAt(0) + new Vector2(1000, 0)));
    }

    [Fact]
    public void NoCaretIsSetBetweenALetterAndItsAccent()
    {
        const string text = "Cafe\u0301s";
        generator.Generate(text, Settings);
        var found = Enumerable.Range(0, 200).Select(x => generator.SourceAt(new(x, 0))).Distinct();
        // 4 is the accent, which belongs to the e at 3, and 6 is the end of the text.
        Assert.Equal([0, 1, 2, 3, 5, 6], found);
    }

    /// <summary>From left to right.</summary>
    [Theory]
    [InlineData("שלום, Dan (Wolf)!", "!Dan(Wolf),םולש")]
    [InlineData("Dan: שלום (דני) 12:30, ok", "Dan:12:30)ינד(םולש,ok")]
    [InlineData("דני (Dan) Wolf", "Wolf)Dan(ינד")]
    [InlineData("ב-1.5% $20 x5", "x5$201.5%-ב")]
    [InlineData("Lv.5 דני Lv.12", "Lv.5ינדLv.12")]
    [InlineData("a דני\nדני a", "aינד", "aינד")]
    [InlineData("<b>דנ</b>י <color=red>Dan</color>", "Danינד")]
    [InlineData("\u200Eדני: Dan", "\u200Eינד:Dan")]
    [InlineData("דני כהן Dan Wolf, הלך", "Danןהכינד", "ךלה,Wolf")]
    public void WhatRunsToTheLeftStandsAmongTheOthersAsItsReadersExpect(string text, params string[] expected)
    {
        // Dan still fits on the first line but Wolf does not. The break is found in the order of
        // reading, and only then is each line put in order for the eye, so Wolf goes down with
        // what follows it.
        var width = generator.Measure("דני כהן Dan Wo", Settings with { Wraps = false }).X;
        generator.Generate(text, Settings with { Extent = new(width, 0), Wraps = text.Contains("כהן") });
        var lines = generator.Quads.ToArray().GroupBy(quad => quad.Line);
        // The first letter with a direction, or an invisible mark, decides from which side its
        // line runs; Latin words and numbers keep their own order within it. Letters are named by
        // their source, so a pair of brackets round Hebrew reads as closing before opening here.
        Assert.Equal(expected, lines.Select(line => string.Concat(line.OrderBy(quad => quad.Box.Center.X).Select(quad => text[quad.Source]))));
    }

    /// <summary>
    /// A letter has up to four forms: alone, first, middle and last. The dal never joins the next
    /// letter, so a row of them shows one form. A zero-width non-joiner parts its neighbours, while
    /// an order between two letters does not. A vowel mark is a picture of its own, and lam with
    /// alef makes a single one.
    /// </summary>
    [Theory]
    [InlineData("ه ههه", 4)]
    [InlineData("ههههه ههه", 3)]
    [InlineData("دد د", 1)]
    [InlineData("ه\u200Cه", 1)]
    [InlineData("ه<b></b>ه", 2)]
    [InlineData("مُم", 3)]
    [InlineData("لا", 1)]
    [InlineData("پپ گگ", 4)]
    public void ArabicLettersHaveTheFormThatJoinsTheirNeighbours(string text, int forms)
    {
        generator.Generate(text, Settings with { Size = 60, Wraps = false });
        // The same form has the same picture in the atlas, so distinct pictures count the forms.
        // Those without width, as of the non-joiner, are left out.
        Assert.Equal(forms, generator.Quads.ToArray().Select(quad => quad.Picture).Where(picture => picture.Width > 0).Distinct().Count());
    }

    [Theory]
    [InlineData("שלום לך\nسلام عليكم")]
    [InlineData("Dan שלום 12, ok (דני)!")]
    [InlineData("דני Dan\n\nDan דני ")]
    public void ACaretCanBeSetBeforeEachLetterOfATextThatRunsBothWays(string text)
    {
        generator.Generate(text, Settings with { Extent = default, Wraps = false });
        // Points from -20 to 379 are tried along each line. Text that runs to the left yields its
        // places backwards, so they are sorted before they are compared.
        var found = from line in generator.Lines.ToArray() from x in Enumerable.Range(-20, 400) select generator.SourceAt(new(x, line.Baseline));
        Assert.Equal(Enumerable.Range(0, text.Length + 1), found.Distinct().Order());
    }

    /// <summary>
    /// Isolates and the soft hyphen have no width, so both texts measure the same.
    /// </summary>
    [Fact]
    public void MarksThatOnlySteerOtherLettersAreNotSeen() =>
        Assert.Equal(generator.Measure("Ada Wolf", Settings), generator.Measure("\u2068Ada\u2069 Wo\u00ADlf", Settings));
}
