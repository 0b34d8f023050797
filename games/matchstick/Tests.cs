using BriskHuoChaiRen.Script;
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

    /// <summary>For scripts that bring a list of levels: its buttons are made once, and any of them closes it.</summary>
    [Fact]
    public void TheListHasAButtonForEachLevel()
    {
        using var host = new TestHost(keshBriskHuoChaiRenEnter.Instance);
        var world = host.Play().World;
        using var use = world.Use();
        var list = world.Create<ChooseLevelUI>("List");
        list.levelRoot = world.Create("Row", list.Transform).Transform;
        var item = world.Create<Button>("Item", list.levelRoot);
        item.Object.GetOrAdd<Image>();
        world.Create<Text>("Number", item.Transform);
        list.levelItem = item.Object;
        for (var opened = 0; opened < 2; opened++)
        {
            list.Object.SetActive(false);
            list.Object.SetActive(true);
        }

        Assert.Equal(Enumerable.Range(1, Page.Levels).Select(static level => $"{level}"), list.Object.GetAllBelow<Text>().Select(static text => text.Content));
        list.levelRoot[2].Get<Button>()!.Clicked.Raise();
        Assert.False(list.IsActive);
    }
}
