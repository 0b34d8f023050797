using UI.UiExtendMini;

namespace Kit;

/// <summary>
/// On the root of a level: a panel with the number of the level and a button for each thing that a tester may ask of the game.
/// Its slots are "levelName" (a text), "Btns" (what holds the buttons) and "Item" (a button to copy); the text of a button is on its first child.
/// Each game derives its own.
/// </summary>
public abstract class LevelPanel : Component
{
    public ScrollRectItem itemList = null!;

    /// <param name="btnNames">What a click does, by the text on the button. Buttons beyond these stay as they are.</param>
    public void Init(int levelId, Dictionary<string, Action> btnNames)
    {
        var buttons = itemList.Get("Btns") as Transform;
        var template = itemList.Get("Item") as SceneObject;
        ((Text)itemList.Get("levelName")!).Content = $"{levelId}";
        foreach (var (place, (caption, action)) in btnNames.Index())
        {
            var button = place < buttons!.ChildCount ? buttons[place].Object : World.Instantiate(template!, template!.Transform.Parent);
            button.Transform[0].Get<Text>()!.Content = caption;
            var clicked = button.Get<Button>()!.Clicked;
            clicked.Clear();
            clicked.Add(action);
        }
    }
}
