/*
 * Opens the demo pages in a test world and taps through them, checking purchases, questions, mails
 * and language. The constructor ties a Stage to the device's list of worlds, because questions
 * open as further worlds that must be stepped and tapped as well. Open builds a page in the shared
 * stage, while Shop makes a whole visit in a world of its own. Kept reads the saved file back, so
 * it counts what reached the disk and not what a window remembers.
 */
using System.Text.Json.Nodes;
using Client;
using Client.Service;
using Karsk;
using Zuz.Script;

namespace Tests.Publisher;

/// <summary>Pages in Lua, used as a person does.</summary>
[Collection("client")]
public sealed class PageTests : IDisposable
{
    private readonly Device device = new();
    private readonly Stage stage;

    public PageTests()
    {
        // The stage advances through the device's Worlds.Step, so its own world has to be added to
        // that list to move at all.
        stage = new(new World(device), device.Worlds.Step);
        device.Worlds.Add(stage.World);
    }

    public void Dispose()
    {
        stage.Dispose();
        // A page that was closed before its script began leaves none to the next test.
        LuaEnvironment.Restart();
    }

    /// <summary>All of it is kept if there is room before the end, beside what somebody has bought in another window.</summary>
    [Fact]
    public void WhereNothingCanBeStoredOneLogsInAndShopsAsWell()
    {
        // A folder with the file's name makes writing the file impossible until it is deleted.
        var obstacle = Directory.CreateDirectory(Path.Combine(device.Folders.Data, "publisher.json"));
        Shop(device);
        obstacle.Delete();
        // A new device on the same folders shares the saved file but not the first one's memory.
        // The first still holds a purchase it could not store, and the quitting below must add it
        // to this one: 1 + 1 = 2.
        Shop(new(device.Folders));
        device.RaiseQuitting();
        Assert.Equal((2, 2), Kept());
    }

    [Fact]
    public void TwoWindowsKeepThePlayersAndPurchasesOfBoth()
    {
        var other = new Device(device.Folders);
        // The first window shops again after the other has saved, so it must not overwrite the
        // other's entry with its older knowledge.
        foreach (var window in (Device[])[device, other, device]) Shop(window);
        Assert.Equal((3, 3), Kept());
    }

    [Fact]
    public void TheCaptainSpeaksChinese()
    {
        device.Language = "ChineseSimplified";
        Open("map");
        stage.Until(() => stage.World.Find("Map signs/Panel") is { } panel && panel.GetBelow<Text>()!.Content.Contains("我们去哪儿"), 60, "a question in Chinese");
    }

    [Fact]
    public void AQuestionThatAnotherOneCoversIsGivenUp()
    {
        Open("publisher");
        var answers = new List<string>();
        using (stage.World.Use())
            foreach (var address in (string[])["first", "second"])
                ((KarskSDK_Android)KarskSDK.Instance!).ShareFacebook(address, (isShared, _, _) => answers.Add($"{address} {isShared}"));
        stage.Until(() => answers.Count > 0, 10);
        // The second question lies on top and is still open, so only the first has been answered,
        // and with False.
        Assert.Equal(["first False"], answers);
    }

    /// <summary>"Buy" comes up where the price was tapped. A game may halt its own time as it asks.</summary>
    [Theory, InlineData(1), InlineData(0)]
    public void NobodyPaysByTheSecondOfTwoTaps(float timeScale)
    {
        Open("publisher");
        stage.World.Clock.Scale = timeScale;
        using (stage.World.Use()) ((KarskSDK_Android)KarskSDK.Instance!).ShareFacebook("friends", null!);
        stage.Frames(20);
        // A question is a world of its own, and the newest one is last in the list.
        var question = device.Worlds[device.Worlds.Count - 1];
        var first = ((Rectangle)question.FindAll<Button>().First().Transform).Middle.AsVector2();
        // The same place is tapped twice. The tap soon after the question appears must leave it
        // open; the later one closes it. With Scale at 0 this shows that the waiting does not
        // depend on the game's clock.
        foreach (var isOpen in (bool[])[true, false])
        {
            stage.Tap(first, rest: 20);
            Assert.Equal(isOpen, !question.IsClosed);
        }
    }

    /// <summary>"Buy" lies over the same thing in the shop.</summary>
    [Fact]
    public void WhoeverGoesOnTappingBuysOneThing()
    {
        Open("publisher").Players["try"](stage);
        var said = stage.Find("Speech").GetBelow<Text>()!;
        // Worked out once, before any question covers the price, so that the taps below all hit
        // the same spot.
        var place = ((Rectangle)stage.Find("Shop/Sheet/300 diamonds/Price").Transform).Middle.AsVector2();
        stage.Seconds(2);
        Tap();
        Assert.True(IsAsked());
        Tap();
        stage.Until(() => said.Content.Contains("there you are"), 10, "the goods");
        // These taps follow the purchase closely and must not open the next question; after two
        // quiet seconds a tap does so again.
        for (var tap = 0; tap < 4; tap++) Tap();
        Assert.False(IsAsked());
        stage.Seconds(2);
        Tap();
        Assert.True(IsAsked());

        void Tap() => stage.Tap(place, rest: 40);

        // The question is not in the stage's own world, so the search goes through the device's
        // whole list.
        bool IsAsked() => Enumerable.Range(0, device.Worlds.Count).Any(i => device.Worlds[i].Find("Phone question") != null);
    }

    [Fact]
    public void ADoubleTapSendsOneMail()
    {
        Open("phone");
        stage.Until(() => stage.World.Find("Phone/Body/Mail") != null, 60, "the phone");
        stage.Seconds(0.5f);
        // The service is shared beyond this test and may hold mails already, so only the increase
        // is compared.
        var mails = LocalService.Shared.Features.OfType<MailServer>().Single().Mails;
        var before = mails.Count;
        var place = ((Rectangle)stage.Find("Phone/Body/Mail").Transform).Middle.AsVector2();
        // The second tap follows after a pause of 2 and is ignored; the third comes after 30 and
        // counts. Three taps thus send two mails.
        foreach (var pause in (int[])[2, 30, 2]) stage.Tap(place, pause);

        Assert.Equal(before + 2, mails.Count);
    }

    /// <summary>
    /// Each visit gets a new world and stage, disposed at the end, while the window itself lives on
    /// with what it remembers. Build runs with the world in use; the page's "try" player then does
    /// the shopping.
    /// </summary>
    private static void Shop(Device window)
    {
        var page = Page.Find("publisher")!;
        using var visit = new Stage(new World(window), window.Worlds.Step);
        window.Worlds.Add(visit.World);
        using (visit.World.Use()) page.Build(visit.World, 1);
        page.Players["try"](visit);
    }

    private (int Players, int Purchases) Kept()
    {
        var books = JsonNode.Parse(File.ReadAllText(Path.Combine(device.Folders.Data, "publisher.json")))!;
        return (books["Accounts"]!.AsArray().Count, books["Purchases"]!.AsArray().Count);
    }

    /// <summary>
    /// Returns the page so that the caller can go on to run one of its Players.
    /// </summary>
    private Page Open(string name)
    {
        var page = Page.Find(name)!;
        using (stage.World.Use()) page.Build(stage.World, 1);
        return page;
    }
}
