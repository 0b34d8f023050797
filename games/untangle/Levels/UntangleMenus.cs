/*
 * Builds what lies over the board in a space of 720 by 1280: the counters for level and steps, the
 * banner after a won level, and the editor with its four dialogs. AddMenus starts it all, and
 * AddMain comes before AddEditor because the steps object it returns is passed on to the editor.
 * Each room carries one menu component, whose fields are filled inside With from the objects just
 * made. Buttons find their handler by a method name given as a string, so a renamed handler must
 * be renamed here too. Panel, Field and Slides make the pieces that are needed more than once.
 */
using ZedovaVuvavuMiniGame;

namespace Content.UntangleGame;

// What lies over the deck: the steps, and the editor.
public static partial class UntangleLevels
{
    private static void AddMenus(Place game, Place bar)
    {
        var menus = game.Room("Menus", 0, 0, 720, 1280);
        var steps = AddMain(menus);
        AddWellDone(menus);
        // The bar and the steps end up in the editor menu's play list, beside what the editor
        // itself shows.
        AddEditor(menus, bar.Object, steps);
    }

    private static SceneObject AddMain(Place menus)
    {
        var main = menus.Room("Main", 0, 0, 720, 1280);
        // Covers the whole room, so it must not catch the pointer, or it would take the presses
        // meant for the board below.
        var shade = main.Picture("skin/pill/night", 0, 0, 720, 1280).Named("Shade")
            .With<Image>(image => (image.Color, image.CatchesPointer) = (default, false));
        var level = main.Picture("skin/pill/night", 260, 1080, 200, 64).Named("Level");
        level.Label("Level", 24, 10, 100, 44, 26).With<Text>(text => text.Color = Color.White);
        // Starts empty, since the menu gets this text in _currentLevelText and writes the number
        // later. The steps below work the same way.
        var number = level.Label("", 120, 10, 60, 44, 32).With<Text>(text => text.Color = Color.White);
        var steps = main.Picture("skin/pill/night", 132, 116, 74, 44).Named("Steps");
        var left = steps.Label("", 0, 2, 74, 40, 28).With<Text>(text => text.Color = Color.White);
        main.With<MenuMain>(menu =>
        {
            menu.components = main.Object;
            menu._bg = shade.Object.Get<Image>()!;
            menu.StartsByItself = true;
            menu._currentLevelText = number.Object.Get<Text>()!;
            menu._currentNumberOfStepsText = left.Object.Get<Text>()!;
            // Level closes 300 units away from its open place. Steps gets a zero offset, so its
            // open and closed places are the same and it stays put.
            menu._menuComponents.AddRange([Slides(level, new(0, -300)), Slides(steps, default)]);
        });
        return steps.Object;
    }

    private static void AddWellDone(Place menus)
    {
        var done = menus.Room("Well done", 0, 0, 720, 1280);
        var shade = done.Picture("skin/pill/night", 0, 0, 720, 1280).Named("Shade").Hidden();
        // The menu component sits on the outer room, which stays active. Only the shade and this
        // inner room are hidden, and the menu holds both.
        var shown = done.Room("Shown", 0, 0, 720, 1280).Hidden();
        var banner = shown.Sign("", 60, 420, 600, 72);
        done.With<MenuWellDone>(menu =>
        {
            menu.components = shown.Object;
            menu._bg = shade.Object.Get<Image>()!;
            menu.bannerWellDoneText = banner.Object.Get<Text>()!;
        });
        // The button lies in the hidden room, so it appears together with the banner, but its
        // press goes to the component on the outer room.
        menus.Of(shown.Object).Button("Next", 210, 1000, 300).Does(done, "GetReward");
    }

    private static void AddEditor(Place menus, params SceneObject[] play)
    {
        var editor = menus.Room("Editor", 0, 0, 720, 1280);
        // Lies beside Shown and not in it, so the pencil can be seen while the rest of the editor
        // is hidden.
        var way = editor.Room("Way", 20, 112, 64, 64);
        var shown = editor.Room("Shown", 0, 0, 720, 1280).Hidden();
        var note = shown.Sign("", 20, 200, 470, 30);
        // A sign is 130 wide and ends where its field begins: 60 + 130 = 190 for the level, 360 +
        // 130 = 490 for the steps.
        foreach (var (text, x) in new[] { ("Level", 60), ("Steps", 360) }) shown.Sign(text, x, 122, 130, 28);
        // Both fields hang on the editor room and start inactive, so showing Shown alone does not
        // bring them up.
        var level = Field(editor, "Level", 190);
        var steps = Field(editor, "Steps", 490);
        var buttons = editor.Room("Buttons", 0, 0, 720, 1280).Hidden();
        editor.With<MenuEditor>(menu =>
        {
            menu.components = shown.Object;
            menu._btns = buttons.Object;
            menu.way = way.Object;
            menu.note = note.Object.Get<Text>()!;
            menu._levelDirectoryInput = level;
            menu._numberOfStepsInput = steps;
            // Levels count from 1, so the player's own begin right after the built-in ones: with
            // 12 of those, the first own level would be 13.
            menu.firstOwnLevel = Tangle.All.Length + 1;
            menu.play.AddRange(play);
        });

        var pencil = way.Of(way.Widgets.SignButton(way.Object.Transform, "edit", 64).Object);
        ((Rectangle)pencil.Object.Transform).At(0, 0, 64, 64);
        pencil.Does(editor, "OpenEditor");
        (string Text, string Method)[] all =
        [
            ("Rope", "OnAddBtnClick"), ("Place", "OnAddPlugPlaceBtnClick"), ("Beam", "OnAddHangerBtnClick"), ("Lock", "OnSetLocksClick"),
            ("Remove", "OnMinusBtnClick"), ("Save", "SaveCurMeshState"), ("Again", "OnRestBtnClick"), ("Done", "HandleBtnClose_Click"),
        ];
        // Four buttons to a row. "Save" has i = 5, so it lies at x = 22 + 1 * 171 = 193 and y =
        // 1110 + 80 = 1190. A width of 163 leaves gaps of 8, and 22 at both edges.
        for (var i = 0; i < all.Length; i++)
            buttons.Button(all[i].Text, 22 + i % 4 * 171, 1110 + i / 4 * 80, 163, 70, all[i].Text == "Done" ? Tone.Marigold : Tone.Cream)
                .Does(editor, all[i].Method);

        AddPanels(menus);
    }

    private static void AddPanels(Place menus)
    {
        // The number after the method must equal the count of rows calls in the block, because the
        // panel's height and the place of its buttons are worked out from it.
        Panel<MenuAddRope>(menus, "New rope", "HandleSelectRope_Click", 2, (panel, rows) =>
        {
            (panel._colorIDToggle, panel._colorID) = rows("Colour, 0 to 3", "0");
            (panel._explosionCountdownToggle, panel._explosionCountdown) = rows("Bomb, moves", "3");
        });
        Panel<MenuAddPlugPlace>(menus, "New place", "HandleSelectPlugPlace_Click", 1, (panel, rows) => (panel._colorIDToggle, panel._colorID) =
            rows("Colour, 0 to 4", "4"));
        Panel<MenuAddHanger>(menus, "New beam", "HandleSelectHanger_Click", 2, (panel, rows) =>
        {
            (panel._IDToggle, panel._ID) = rows("Kind", "0");
            (panel._HightToggle, panel._Hight) = rows("Height", "3.8");
        });
        // Only the first line hands its switch to the panel; of the other two just the fields are
        // kept.
        Panel<MenuLockRope>(menus, "Lock and key", "HandleSelectLock_Click", 3, (panel, rows) =>
        {
            (panel._lockedToggle, panel._lockedIndexsText) = rows("Locked ropes", "0");
            (_, panel._keyIndexText) = rows("Rope with key", "1");
            (_, panel._LockPos) = rows("Padlock at", "-2.5, 5.9, -0.7");
        });
    }

    /// <param name="fill">Gets the panel, and what adds a line to it: a switch with a few words, and a field.</param>
    private static void Panel<T>(Place menus, string title, string method, int lines, Action<T, Func<string, string, (Toggle, InputField)>> fill)
        where T : EditorPanel<T>
    {
        var room = menus.Room(title, 0, 0, 720, 1280);
        var curtain = room.Picture("skin/pill/night", 0, 0, 720, 1280).Named("Curtain").Hidden()
            .With<Image>(image =>
            {
                // Without a sprite only the colour is left, a half-transparent ink. The curtain
                // catches the pointer, so the board can't be pressed behind an open dialog.
                image.Sprite = null;
                image.Color = Look.Ink.Fade(0.5f);
                image.CatchesPointer = true;
            });
        // With two lines the height is 190 + 168 = 358. The buttons then start at 80 + 168 = 248
        // and end at 328, which leaves 30 below them.
        var panel = room.Panel(title, 90, 420, 540, 190 + lines * 84).Hidden();
        // Shared by all calls of the row maker below, which raises it by one each time.
        var row = 0;
        room.With<T>(menu =>
        {
            menu.components = panel.Object;
            menu._curtainGO = curtain.Object;
            fill(menu, (text, usual) =>
            {
                // The first line lies at 60, the second at 144, the third at 228, in the order in
                // which fill asks for them.
                var top = 60 + row++ * 84;
                var toggle = panel.Widgets.Switch(panel.Object.Transform, true);
                ((Rectangle)toggle.Transform).At(28, top + 8, 92, 48);
                panel.Label(text, 130, top + 10, 190, 44, 22);
                var field = panel.Widgets.Field(panel.Object.Transform, usual, 180);
                ((Rectangle)field.Transform).At(330, top, 180, 64);
                field.Show(usual);
                return (toggle, field);
            });
        });
        var low = 80 + lines * 84;
        panel.Button("Cancel", 30, low, 230, 80, Tone.Cream).Does(room, "HandleBtnClose_Click");
        // The method is looked up on the room, so T has to offer one of this name.
        panel.Button("OK", 280, low, 230, 80).Does(room, method);
    }

    private static InputField Field(Place editor, string name, float x)
    {
        var field = editor.Widgets.Field(editor.Object.Transform, name, 130);
        field.Rectangle.At(x, 108, 130, 64);
        field.Object.Name = name;
        // Stays out of sight until the menu that gets the field switches it on.
        field.Object.SetActive(false);
        return field;
    }

    /// <param name="away">Where it goes when the game begins, from where it lies.</param>
    private static MenuComponent Slides(Place panel, Vector2 away)
    {
        var made = panel.Part<MenuComponent>();
        // The open place is read from where the panel lies now, so the panel must be placed before
        // this is called. It also starts there, as _subPos shows.
        var place = ((Rectangle)panel.Object.Transform).AnchoredPosition;
        made._openedPos = place;
        made._closedPos = place + away;
        made._subPos = place;
        return made;
    }
}
