/*
 * Drives the interface page with presses, drags and keys, and checks after each that the control
 * has answered. The steps build on one another: the controls at the top come first, then the page
 * is scrolled to its end, which brings the form and the inner list within reach.
 */
using Kit;
using static Engine.Stage;

namespace Client.Gallery;

/// <summary>Uses every control as a finger and a keyboard do.</summary>
internal static class InterfacePlayer
{
    public static void Try(Stage stage)
    {
        var page = stage.Find("Canvas/Page");
        var clicks = 0;
        page.GetAllBelow<SlabButton>()[0].Clicked.Add(() => clicks++);
        stage.Press(page.GetAllBelow<SlabButton>()[0]);
        Expect(clicks == 1, "The main button clicks.");

        var tabs = page.GetAllBelow<PictureToggle>();
        stage.Press(tabs[1]);
        Expect(tabs[1].IsOn && !tabs[0].IsOn, "Another tab is chosen.");
        var wasOn = page.GetBelow<Switch>()!.IsOn;
        stage.Press(page.GetBelow<Switch>()!);
        Expect(page.GetBelow<Switch>()!.IsOn != wasOn, "The switch has changed.");

        var slider = page.GetBelow<Slider>()!;
        var knob = slider.Handle!.Middle.AsVector2();
        stage.Drag(knob, knob + new Vector2(-120, 0));
        // The slider starts at 0.62 and is 284 long, so 120 to the left takes off about 0.42 and
        // leaves roughly 0.2.
        Expect(slider.Value is > 0.1f and < 0.3f, "The slider follows the finger.");

        stage.Drag(new(360, 100), new(360, 1000));
        stage.Seconds(1);
        Expect(page.Get<ScrollView>()!.VerticalPosition < 0.01f, "The page scrolls to its end.");
        UseForm(stage, page);

        // The search starts below the outer view's content, so it finds the inner list and not the
        // page's own view.
        var list = page.GetBelow<ScrollView>()!.Content!.Object.GetBelow<ScrollView>()!;
        stage.Drag(list.Rectangle.Middle.AsVector2(), list.Rectangle.Middle.AsVector2() + new Vector2(0, 90));
        Expect(list.VerticalPosition < 0.95f && page.Get<ScrollView>()!.VerticalPosition < 0.01f, "Only the inner list scrolls.");
    }

    private static void UseForm(Stage stage, SceneObject page)
    {
        var field = page.GetBelow<InputField>()!;
        stage.Press(field);
        stage.World.Input.Type("Ada 战斗!");
        stage.Frames(2);
        // Erase takes the "!" away and Home moves to the front, so "Dr. " goes in before "Ada".
        Tap(stage, Key.Erase);
        Tap(stage, Key.Home);
        stage.World.Input.Type("Dr. ");
        stage.Frames(2);
        Expect(field.Content == "Dr. Ada 战斗", "The field takes what is typed.");

        var menu = page.GetBelow<Dropdown>()!;
        stage.Press(menu);
        Expect(menu.IsOpen && !field.IsTyping, "The menu opens.");
        // Rows count from 0, so index 3 is "Dusk".
        stage.Press(stage.Find("Canvas/List").GetAllBelow<Toggle>()[3]);
        Expect(menu.Value == 3 && !menu.IsOpen, "The fourth row is chosen.");
    }

    private static void Tap(Stage stage, Key key)
    {
        stage.World.Input.KeyDown(key);
        // Press and release each get a frame of their own, so that neither hides the other.
        stage.Frames();
        stage.World.Input.KeyUp(key);
        stage.Frames();
    }
}
