/*
 * Checks how LanguageMgr reads a comma-separated table with one column per language, and how
 * labels follow it. The theory gives a fresh manager one small table per case; the fact uses the
 * shared Instance, with one label cloned before the table arrives and one after.
 */
using Kesh.Lang;

namespace Tests.ScriptGames;

[Collection("client")]
public class LanguageTests
{
    /// <summary>
    /// A column counts only when a comma closes it, and a row only when another line follows it. Of
    /// two rows with the same key the first wins, so the answer is Hello and not Hi.
    /// </summary>
    [Theory]
    [InlineData("key,English,French,\r\nhello,Hello,Bonjour,\r\nend", "French", "Bonjour")]
    [InlineData("key,English,French,\r\n\r\nhello,Hello,Bonjour,\r\nhello,Hi,Salut,\r\nend", "English", "Hello")]
    [InlineData("key,English,French,\nhello,Hello,Bonjour,\nend\n", "French", "Bonjour")]
    [InlineData("key,English,French\r\nhello,Hello,Bonjour\r\nend", "French", "")]
    [InlineData("key,English,\r\nhello,Hello,", "English", "")]
    [InlineData("key,English,\r\nhello,Hello,more,and more,\r\nend", "English", "Hello")]
    [InlineData("key,Klingon,\r\nhello,nuqneH,\r\nend", "Klingon", "")]
    [InlineData("", "English", "")]
    public void ATableGives(string table, string language, string expected)
    {
        var texts = new LanguageMgr();
        texts.Parsing(table, language);
        Assert.Equal(expected, texts.Lang("hello"));
        Assert.Equal("", texts.Lang("unknown"));
    }

    [Fact]
    public void LabelsWaitForTheTableAndFollowTheLanguage()
    {
        using var stage = new Stage();
        using var _ = stage.World.Use();
        var template = new SceneObject("Label", typeof(Text), typeof(LangText));
        template.Get<LangText>()!.key = "hello";
        var early = stage.World.Instantiate(template).Get<Text>()!;
        LanguageMgr.Init();
        LanguageMgr.Instance.Parsing("key,English,French,\r\nhello,Hello,Bonjour,\r\nend", "English");
        var late = stage.World.Instantiate(template).Get<Text>()!;
        Assert.Equal(("Hello", "Hello"), (early.Content, late.Content));
        // Empty text keeps the rows read before and only switches the language, so Bonjour still
        // comes from the earlier table.
        LanguageMgr.Instance.Parsing("", "French");
        Assert.Equal(("Bonjour", "Bonjour"), (early.Content, late.Content));
    }
}
