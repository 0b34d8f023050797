/*
 * Plays the levels in a test host and reads the outcome from what the host has heard. One theory
 * lets the page's players loose on each level; the facts look at single cases: a bridge, the level
 * list, the ending screens, and a touch that comes after the loss. The tests of screens build them
 * by hand in a running world, since the page itself does not open them.
 */
using BriskHuoChaiRen.Script;
using BriskHuoChaiRen.Script.Collision;
using BriskHuoChaiRen.Script.Manager.Main;
using BriskHuoChaiRen.Script.UI;
using Client.Games;

namespace Tests.Games;

[Collection("client")]
public class MatchstickTests
{
    private static GamePage Page => GamePage.Games.First(page => page.Name == "matchstick");

    public static TheoryData<int> Levels => [.. Enumerable.Range(1, Page.Levels)];

    /// <summary>A good line helps, a dot does not.</summary>
    [Theory, MemberData(nameof(Levels))]
    public void OneLineDecides(int level) => Page.LetAllPlay(level);

    /// <summary>Close above a ledge, and over to the next one.</summary>
    [Fact]
    public void ABridgeBeginsWhereTheFingerDoes()
    {
        using var host = new TestHost(Page.Game);
        var player = host.Play(7);
        // The stroke starts near the left ledge and climbs gently to the right, as Y falls from
        // 645 to 580.
        player.Drag(0.8f, new(165, 645), new Vector2(350, 615), new Vector2(565, 580));
        player.Until(() => host.Heard.Count > 0, 12, "the end");
        Assert.StartsWith("Finish True", host.Heard[0]);
    }

    /// <summary>For scripts that bring a list of levels: its buttons are made once, and any of them closes it.</summary>
    [Fact]
    public void TheListHasAButtonForEachLevel()
    {
        // Play starts a level here because the list reads its count from the manager's Levels.
        using var host = new TestHost(keshBriskHuoChaiRenEnter.Instance);
        var world = host.Play().World;
        using var use = world.Use();
        var list = world.Create<ChooseLevelUI>("List");
        list.levelRoot = world.Create("Row", list.Transform).Transform;
        var item = world.Create<Button>("Item", list.levelRoot);
        item.Object.GetOrAdd<Image>();
        world.Create<Text>("Number", item.Transform);
        list.levelItem = item.Object;
        // The list was first enabled without an item, so nothing was made then. The first round
        // fills the row, and the second must find those buttons again instead of making more.
        for (var opened = 0; opened < 2; opened++)
        {
            list.Object.SetActive(false);
            list.Object.SetActive(true);
        }

        // Compares the whole sequence, so a button made twice or a number out of order fails.
        Assert.Equal(Enumerable.Range(1, Page.Levels).Select(static level => $"{level}"), list.Object.GetAllBelow<Text>().Select(static text => text.Content));
        list.levelRoot[2].Get<Button>()!.Clicked.Raise();
        Assert.False(list.IsActive);
    }

    /// <summary>The same for screens of a script's own: each stops the level, and any of their buttons closes them.</summary>
    [Fact]
    public void AScreenThatEndsALevelStopsItsFuse()
    {
        using var host = new TestHost(keshBriskHuoChaiRenEnter.Instance);
        var world = host.Play().World;
        using var use = world.Use();
        var game = MainManager.Instance!;
        (Component Screen, Action Leave)[] screens =
            [(world.Create<SucceedUI>("Won"), world.Find<SucceedUI>()!.NextLevel), (world.Create<FailedUI>("Lost"), world.Find<FailedUI>()!.OpenChooseLevel)];
        foreach (var (screen, leave) in screens)
        {
            // Creating the screens has already enabled them, which must have set the flag.
            Assert.True(game.LevelIsOver);
            leave();
            Assert.False(screen.IsActive);
            game.LevelIsOver = false;
            // The flag was cleared just above, so enabling the screen must set it anew; the next
            // round begins by checking that.
            screen.Object.SetActive(true);
        }

        // Hidden first, so that only StartGame can account for its being active afterwards.
        game.MainUI.Object.SetActive(false);
        world.Create<StartUI>("Start").StartGame();
        Assert.True(game.MainUI.IsActive);
    }

    /// <summary>The ember rolls on into its bucket while one still sees what it has done.</summary>
    [Fact]
    public void WhoeverWasBurntIsNotSavedAnyMore()
    {
        using var host = new TestHost(Page.Game);
        var player = host.Play(7);
        var goals = player.World.FindAll<CollisionToEnd>();
        var man = goals.First(static goal => goal.isOverOrNext);
        var ember = man.Collisions[0].Transform;
        var bucket = goals.First(static goal => !goal.isOverOrNext).Transform;
        // Started without a line, so that nothing but the ember decides.
        using (player.World.Use()) MainManager.Instance!.LevelStart();
        ember.Position = man.Transform.Position;
        // Waits for the touch alone. The loss is reported a second after it, which leaves time to
        // put the ember into the bucket.
        player.Until(() => MainManager.Instance!.LevelIsOver, 1);
        ember.Position = bucket.Position;
        player.Until(() => host.Heard.Count > 0, 3, "the end");
        // The whole list is compared: one loss and no win after it, because ChangeLevel ignores
        // the bucket once LevelIsOver is set.
        Assert.Equal(["Finish False 0"], host.Heard);
    }
}
