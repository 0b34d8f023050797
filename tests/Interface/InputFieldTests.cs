/*
 * Checks what an InputField takes in, where its caret goes and what its label shows. Text arrives
 * in two ways: Insert puts it straight into the field, while Input.Type and the key calls go
 * through the simulated world, so the field has to be selected or pressed first and a frame has to
 * pass before the result is there. Caret counts chars of Content, and Label.Layout turns such an
 * index into a place.
 */
using System.Diagnostics;
using Zuz.Game;

namespace Tests.Interface;

/// <summary>What somebody types.</summary>
[Collection("client")]
public sealed class InputFieldTests : CanvasRoom
{
    /// <summary>
    /// A character that does not fit is left out and the rest goes on: a minus is taken only at the
    /// front and a point only once. With a limit of 3, neither the emoji, which takes two chars,
    /// nor the c behind it gets in.
    /// </summary>
    [Theory]
    [InlineData(InputKind.WholeNumber, 0, "-1a2-3.", "-123")]
    [InlineData(InputKind.Number, 0, "1-.5.2", "1.52")]
    [InlineData(InputKind.Name, 0, "Ada! O'战斗_1", "Ada O'战斗_1")]
    [InlineData(InputKind.Name, 0, "นิด, नमिता", "นิด नमिता")]
    [InlineData(InputKind.Anything, 3, "ab\n😀c", "ab")]
    public void OnlyWhatFitsIsTyped(InputKind kind, int limit, string typed, string taken)
    {
        var field = Add<InputField>("Field");
        field.Kind = kind;
        field.Limit = limit;
        field.Insert(typed);
        Assert.Equal(taken, field.Content);
    }

    /// <summary>
    /// The emoji takes the chars 1 and 2, so caret 2 would split it. The caret gets there by being
    /// set directly or by keeping its place when the content is replaced; either way the x has to
    /// land before the emoji.
    /// </summary>
    [Theory]
    [InlineData("a😀", 2)]
    [InlineData("abc", 2)]
    public void NothingIsTypedIntoTheMiddleOfACharacter(string before, int caret)
    {
        var field = Add<InputField>("Field");
        field.Content = before;
        field.Caret = caret;
        field.Content = "a😀";
        field.Insert("x");
        Assert.Equal("ax😀", field.Content);
    }

    [Fact]
    public void AFieldThatWasSwitchedOffWhileSomebodyTypedCanBeTypedIntoAgain()
    {
        var field = Add<InputField>("Field");
        foreach (var letter in new[] { "a", "b" })
        {
            // Switching the field off ends the typing, so each round has to press it again. The
            // second letter arrives only if nothing of the first round is left over.
            Press(0, 0);
            Stage.World.Input.Type(letter);
            Stage.Frames();
            field.Enabled = false;
            Stage.Seconds(0.5f);
            field.Enabled = true;
        }

        Assert.Equal("ab", field.Content);
    }

    [Fact]
    public void AFieldThatIsLockedWhileSomebodyTypesTakesNoMore()
    {
        var field = Add<InputField>("Field");
        var ended = new List<string>();
        field.Ended.Add(ended.Add);
        field.Select();
        Stage.World.Input.Type("a");
        Stage.Frames();
        field.IsInteractive = false;
        Stage.World.Input.Type("b");
        Stage.Frames();
        // Locking ends the typing once, with the text up to then; the "b" typed afterwards is not
        // taken.
        Assert.Equal(["a"], ended);
        Assert.Equal((false, "a"), (field.IsTyping, field.Content));
    }

    [Fact]
    public void AWordThatIsStillComposedIsSeenButNotTyped()
    {
        var field = Add<InputField>("Field");
        field.Label = Add<Text>("Text", field);
        field.Select();
        field.Insert("ab");
        field.Caret = 1;
        // Text that is still being composed appears in the label at the caret, but Content and
        // Caret go on without it.
        Stage.World.Device.Composed = "ni hao";
        Stage.Frames();
        Assert.Equal(("ani haob", "ab"), (field.Label.Content, field.Content));
        // Index 7 of the label is the 1 char before the composed text plus its 6. A press there
        // must come out as caret 1, since the composed chars do not count in Content.
        var behindIt = field.Label.Transform.ToWorld(new(field.Label.Layout.CaretAt(7), 0));
        Stage.Press(behindIt.X, behindIt.Y);
        Assert.Equal(1, field.Caret);
        field.Caret = 0;
        Assert.Equal("ni haoab", field.Label.Content);
        field.Caret = 1;
        Stage.World.Device.Composed = "";
        Stage.World.Input.Type("你好");
        Stage.Frames();
        Assert.Equal(("a你好b", "a你好b"), (field.Label.Content, field.Content));
    }

    [Fact]
    public void TheLineThatIsTypedIsSeen()
    {
        var field = Add<InputField>("Field");
        field.Label = Add<Text>("Text", field);
        field.HasLines = true;
        field.Select();
        field.Insert("1\n2\n3\n4\n5\n6");
        Stage.Frames(2);
        var label = field.Label.Rectangle;
        var line = field.Label.Layout.CaretAt(field.Caret).Y;
        // The label itself is shifted to bring the caret's line into view, so the line's place is
        // added to the shift. With the caret back at the start the shift has to return to 0.
        Assert.InRange(line + label.AnchoredPosition.Y, -50, 50);
        field.Caret = 0;
        Stage.Frames(2);
        Assert.Equal(0, label.AnchoredPosition.Y, 3);
    }

    /// <summary>
    /// Arrows follow the screen and not the order of chars: in Hebrew and Arabic the left arrow
    /// moves on in the text. The caret starts at 1 so that there is room on both sides.
    /// </summary>
    [Theory]
    [InlineData("Dan")]
    [InlineData("דני")]
    [InlineData("سلام")]
    public void ACaretGoesWhereTheArrowPoints(string text)
    {
        var field = Add<InputField>("Field");
        field.Label = Add<Text>("Text", field);
        field.Select();
        field.Insert(text);
        Stage.Frames();
        field.Caret = 1;
        foreach (var (key, way) in new[] { (Key.Left, -1), (Key.Right, 1), (Key.Right, 1), (Key.Left, -1) })
        {
            var before = field.Label.Layout.CaretAt(field.Caret).X;
            Stage.World.Input.KeyDown(key);
            Stage.Frames();
            Stage.World.Input.KeyUp(key);
            Stage.Frames();
            Assert.Equal(way, MathF.Sign(field.Label.Layout.CaretAt(field.Caret).X - before));
        }
    }

    [Fact]
    public void KeysGoFromLineToLineAndCarryTextElsewhere()
    {
        var field = Add<InputField>("Field");
        field.Label = Add<Text>("Text", field);
        field.HasLines = true;
        field.Select();
        field.Insert("123\n456\n");
        Stage.Frames();
        var carets = new List<int>();
        foreach (var key in new[] { Key.Up, Key.End, Key.Up, Key.Home, Key.Down, Key.Down }) Use(key);
        // Up and down keep the column where the line has it. From 8, the empty last line, up goes
        // to 4; the end of that line is 7, column 3, and up from there gives 3, the end of the
        // first line.
        Assert.Equal([4, 7, 3, 0, 4, 8], carets);

        field.Caret = 2;
        // Selects from 2 to 6, which is "3", the line break and "45". Cutting leaves "126" and a
        // line break with the caret at 2; End moves it to 3, behind the 6, where the text is
        // pasted.
        Use(Key.Shift, Key.Down);
        Use(Key.Control, Key.X);
        Use(Key.End);
        Use(Key.Control, Key.V);
        Assert.Equal("1263\n45\n", field.Content);

        // Holds all keys down together for a frame before any is released, so that Shift or
        // Control counts for the key after it.
        void Use(params Key[] keys)
        {
            foreach (var key in keys) Stage.World.Input.KeyDown(key);
            Stage.Frames();
            foreach (var key in keys) Stage.World.Input.KeyUp(key);
            Stage.Frames();
            carets.Add(field.Caret);
        }
    }

    [Fact]
    public void ALongTextIsPastedAtOnce()
    {
        var field = Add<InputField>("Field");
        var watch = Stopwatch.StartNew();
        var text = new string('a', 300_000);
        field.Insert(text);
        field.Caret = 1;
        // Goes in behind the first char, so the caret ends at 1 + 300,000. The generous time limit
        // catches work that grows with the square of the length.
        field.Insert(text);
        Assert.Equal((600_000, 300_001), (field.Content.Length, field.Caret));
        Assert.InRange(watch.Elapsed.TotalSeconds, 0, 5);
    }
}
