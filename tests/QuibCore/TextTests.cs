/*
 * Checks the translation manager and the labels that follow it. Open builds a game with a text
 * table and one label for the key "hi", after setting the device's language and the host's choice,
 * and runs the start. The tests then read the label or ask the manager directly, also after a
 * change of language.
 */
using Quib;

namespace Tests.QuibCore;

public sealed class TextTests
{
    /// <summary>
    /// The line above the header is skipped, ^ stands for a comma inside a field, and the blank
    /// line does no harm. "list" has three values for two languages and isn't taken, so asking for
    /// it gives "Error". Of the two rows for "hi" the first counts.
    /// </summary>
    private const string Table = "a note\r\nkey,CN,EN\r\nhi,你好,Hello^ you\r\nlist,1,2,3\r\n\r\nhi,again,again\r\nscore,{0},Score {0}\r\n";

    [Theory]
    [InlineData("English", null, "Hello, you")]
    [InlineData("ChineseSimplified", null, "你好")]
    [InlineData("French", null, "Hello, you")]
    [InlineData("English", "CN", "你好")]
    [InlineData("English", "XX", "Hello, you")]
    public void TheDeviceChoosesUnlessTheHostDoes(string device, string? host, string shown)
    {
        using var stage = new Stage();
        var texts = Open(stage, device, host);
        Assert.Equal(shown, stage.Find("Label").Get<Text>()!.Content);
        Assert.Equal("Error", texts.GetTranslate("list"));
    }

    [Fact]
    public void LabelsFollowTheLanguageAndLeaveInPeace()
    {
        using var stage = new Stage();
        var texts = Open(stage, "English", null);
        var label = stage.Find("Label");
        texts.ChangeLanguage("CN");
        Assert.Equal("你好", label.Get<Text>()!.Content);
        texts.ChangeLanguage("EN");
        // Null leaves the language as it is: the next line still gets the English "Score 7".
        texts.ChangeLanguage(null);
        Assert.Equal("Score 7", texts.GetTranslateFormat("score", 7));
        // The label is destroyed before the next change, which must no longer reach it.
        label.DestroyNow();
        texts.ChangeLanguage("CN");
        texts.RewriteFromLua("hi", "早");
        Assert.Equal("早", texts.GetTranslate("hi"));
    }

    private static QuibLocalizeMgr Open(Stage stage, string device, string? host)
    {
        stage.World.Device.Language = device;
        var entry = Trial.EntryOf<TrialGame>(typeof(QuibLocalizeMgr));
        // Language and table go into the template, so that the copy has them from its first frame
        // on.
        entry.Get<TrialGame>()!.Language = host;
        entry.GetBelow<QuibLocalizeMgr>()!.LanguageCsv = new(new TextAsset(Table), "texts");
        var label = new SceneObject("Label", typeof(Text), typeof(QuibLocalizer));
        label.Get<QuibLocalizer>()!.key = "hi";
        label.Transform.SetParent(entry.Transform, false);
        var made = stage.World.Instantiate(entry);
        stage.Frames(3);
        return made.GetBelow<QuibLocalizeMgr>()!;
    }
}
