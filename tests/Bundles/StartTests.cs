/*
 * Starts the client's scripts from a shipped bundle and checks what reaches the Lua environment
 * and the start-up screen. Start ships the bundle, starts the client, builds the nodes that the
 * scripts' manager looks for and creates the LuaManager; the test then lets frames pass with
 * Stage.Until until a function or a note appears or the limit is reached. The last two tests leave
 * the scripts out and load a plain bundle, which needs a readable configuration. Whatever shapes
 * the client's answers, such as Publishing or ConfigAddress, is set before the client starts.
 */
using Zuz.Base;
using Zuz.Script;

namespace Tests.Bundles;

[Collection("client")]
public sealed class StartTests : IDisposable
{
    private const string Content = "Tips/content/";

    private readonly BundleClient client = new();

    /// <summary>What earlier scripts have loaded outlives their world.</summary>
    public StartTests() => LuaEnvironment.Restart();

    public void Dispose() => client.Dispose();

    /// <summary>Starts the scripts under a start-up screen with nothing but the parts they look for.</summary>
    private LuaManager Start(params (string Name, string Text)[] scripts)
    {
        // Entry and asset carry the same name, and it is the one that require asks for:
        // "screens.home" is stored with its dot, not as a path.
        client.Ship("luascript", Bundle.Write(scripts.Select(script => (script.Name, StoredForm.Write(new TextAsset(script.Text) { Name = script.Name })))))
            .Start();
        var world = client.Stage.World;
        var place = world.Create<Canvas>("StartupCanvas").Transform;
        // The parent moves down with each round, so the later nodes hang below
        // StartupCanvas/Tips/content, the path that Read puts together from Content. The manager
        // is created last, when the nodes stand.
        foreach (var name in (string[])["Tips", "content"]) place = world.Create<Rectangle>(name, place);
        world.Create<Rectangle>("progressFill", world.Create<Rectangle>("progressBg", place));
        world.Create<Text>("percent", place);
        world.Create<Text>("note", place);
        return world.Create<LuaManager>("LuaManager");
    }

    private string Read(string label) => client.Stage.Find($"StartupCanvas/{Content}{label}").Get<Text>()!.Content;

    [Fact]
    public void TheScriptsStartFromTheirBundle()
    {
        var manager = Start(("init", "home = require 'screens.home' function Update() end"), ("screens.home", "return 'sweet'"));
        // The first script defines Update after its require, so once the manager holds the
        // function, home has been set as well.
        client.Stage.Until(() => manager.UpdateFunc is not null, 60);
        Assert.Equal("sweet", manager.luaEnv!.Get<string>("home"));
        // Start-up gives back what it needed for loading: the reference to the bundle, the script
        // texts and the list of hashes.
        Assert.Equal(0, BundleClient.References("luascript"));
        Assert.Empty(manager.m_ScriptTextBytes!);
        Assert.Empty(AssetBundleManager.hashCaching!.list!);

        // The rest of the bar is for the scripts.
        var share = manager.GetDecryptorPercent();
        Assert.InRange(share, 0, 0.2f);
        // The cast cuts the fraction off: a share of 0.125 reads "12%", while the bar is 0.125 *
        // 458 = 57.25 wide.
        Assert.Equal($"{(int)(share * 100)}%", Read("percent"));
        Assert.Equal(share * 458, ((Rectangle)client.Stage.Find($"StartupCanvas/{Content}progressBg/progressFill").Transform).Width, 0.01);
    }

    [Fact]
    public void ThePlayerIsToldWhatIsWrongWithTheScripts()
    {
        // A bundle is shipped even without scripts, so the note has to speak of its contents and
        // not of a bundle that cannot be found.
        Start();
        client.Stage.Until(() => Read("note").Contains("has no scripts"), 60);
    }

    [Fact]
    public void ScriptsThatCannotBeHadGiveWayToTheShippedOnes()
    {
        // The published list names a script bundle that nobody publishes; only the shipped one can
        // be had, and its text proves that it was used.
        client.Publishing = list => list.Update("luascript.zip", ["2", new('a', 32), "100", "12345", "1"]);
        var manager = Start(("init", "age = 'shipped' function Update() end"));
        client.Stage.Until(() => manager.UpdateFunc is not null, 120);
        Assert.Equal("shipped", manager.luaEnv!.Get<string>("age"));
    }

    [Fact]
    public void DamagedScriptsAreToldToThePlayer()
    {
        Start(("init", "age = 1"));
        // Start has just shipped a sound bundle, so the damage must come after it and before the
        // frames that Until lets pass.
        File.WriteAllBytes(Path.Combine(client.ShippedFolder, "luascript.zip"), new byte[100]);
        client.Stage.Until(() => Read("note").Contains("scripts_damaged"), 120);
    }

    [Fact]
    public void AMistakeInTheFirstScriptIsShown()
    {
        Start(("init", "error('tired')"));
        client.Stage.Until(() => Read("note").Contains("tired"), 60);
    }

    /// <summary>Such as a hotel's, until one has logged in.</summary>
    [Fact]
    public void APageInPlaceOfTheConfigurationIsNotKept()
    {
        var answers = 0;
        client.ConfigAddress = client.Service.At("update.json");
        // The counter is compared before it grows, so the first request gets the page and the
        // second the configuration.
        client.Service.On("/update.json", visit => visit.Send(answers++ == 0 ? "<html>" : client.Config));
        client.Publish("news", BundleClient.Texts("fresh")).Start();
        // The tuple is evaluated from left to right: answers is read after the load, and 2 means
        // that the page was asked for again just once.
        Assert.Equal(("fresh", 2), (client.Load("news"), answers));
    }

    [Theory]
    [InlineData("")]
    [InlineData("{\"update_url\":\"http:")]
    public void ADamagedConfigurationOfAnEarlierRunGivesWayToTheShippedOne(string text)
    {
        // The damaged text must lie in the persistent folder before the client starts. It is empty
        // in one case and breaks off inside a JSON string in the other.
        var folder = Path.Combine(client.Data, "persistent", "AssetBundles", BaseLoader.GetPlatformFolderForAssetBundles());
        Directory.CreateDirectory(folder);
        File.WriteAllText(Path.Combine(folder, "update.json"), text);
        client.ConfigAddress = client.Service.At("update.json");
        client.Service.On("/update.json", visit => visit.Send(client.Config));
        client.Publish("news", BundleClient.Texts("fresh")).Start();
        Assert.Equal("fresh", client.Load("news"));
    }
}
