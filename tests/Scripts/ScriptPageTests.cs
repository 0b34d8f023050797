/*
 * Runs the script page in a world whose data lies in a temporary folder, and saves scripts there
 * while it runs. First the built-in script has to work, then a saved init.lua has to replace it
 * without a restart, and last an error in that file has to appear on the page. The test reads the
 * page through its texts.
 */
using Client;

namespace Tests.Scripts;

[Collection("client")]
public sealed class ScriptPageTests : IDisposable
{
    private readonly DirectoryInfo data = Directory.CreateTempSubdirectory();
    private readonly Stage stage;

    public ScriptPageTests() => stage = new(new World(new Device(new Folders(AppContext.BaseDirectory, data.FullName))));

    /// <summary>
    /// The stage ends first, because its world uses the folder that is deleted next.
    /// </summary>
    public void Dispose()
    {
        stage.Dispose();
        data.Delete(true);
    }

    private string Sign => stage.Find("Canvas/Sign/Text").Get<Text>()!.Content;

    private string Note => stage.Find("Canvas/Sheet/Note").Get<Text>()!.Content;

    private string Dice => string.Concat(stage.Find("Canvas/Sheet").GetAllBelow<Text>().Where(text => text.Object.Name == "Number")
        .Select(text => text.Content));

    [Fact]
    public void ASavedScriptTakesOverAtOnce()
    {
        using (stage.World.Use()) Page.Find("script")!.Build(stage.World, 1);
        var start = stage.Find("Captain").Transform.Position;
        stage.Until(() => stage.Find("Captain").Transform.Position != start, 30, "the first step of the captain");
        stage.Seconds(4);
        Assert.StartsWith("On patrol", Sign);
        Assert.Equal("66666", Dice);

        var script = Path.Combine(data.FullName, "init.lua");
        // The name leads through two files: 'words' finds words/init.lua, which asks for
        // 'words.short' and so for words/short.lua.
        File.WriteAllText(script, "Engine.World.Current:Find('Canvas/Sign/Text'):Get(Engine.Text).Content = require 'words'");
        // Libraries come in folders, some with a first line for a command line.
        Directory.CreateDirectory(Path.Combine(data.FullName, "words"));
        File.WriteAllText(Path.Combine(data.FullName, "words/init.lua"), "return require 'words.short'");
        File.WriteAllText(Path.Combine(data.FullName, "words/short.lua"), "#!/usr/bin/env lua\nreturn 'At ease'");
        stage.Seconds(4);
        Assert.Equal("At ease", Sign);
        Assert.NotEqual("66666", Dice);

        File.WriteAllText(script, "function Update() error('tired') end");
        stage.Seconds(1);
        // The note carries the name of the script and the line before the message, so a writer can
        // find the mistake from the page alone.
        Assert.Equal("init:1: tired", Note);
    }
}
