/*
 * Builds the controls that a finger works, from buttons and switches to menus and scrolling views.
 * A method makes a picture or a bare object under the parent, adds the component that acts and
 * hands it its pieces; the caller gets that component, or from Row the place for the things. Show
 * gives a picture its natural size, which some methods then replace. The size has to be there
 * before MakeTouchable, which works out the added reach from it. Slab and PictureToggle hold the
 * steps that several controls share.
 */
namespace Kit;

public sealed partial class Widgets
{
    /// <summary>A slab with a word and a sign before it. From 80 units of height on it is a main button.</summary>
    public SlabButton Button(Transform parent, string text, Tone tone, Vector2 size, float letters = 28, string? icon = null)
    {
        var button = Slab(parent, size.Y >= MainButtonFrom ? "big-button" : "button", tone, size, text);
        var face = button.Face!.Transform;
        var label = Label(face, text, letters, tone);
        button.Label = label;
        button.Outline = tone.Outline;
        // Without a sign the label stays as Label made it: filling the face and shrinking down to
        // 12.
        if (icon == null) return button;
        var sign = Icon(face, icon, letters * 1.12f, tone);
        var row = face.Object.Add<RowLayout>();
        row.Alignment = TextAlignment.MiddleCenter;
        row.Spacing = letters * 0.28f;
        row.SetsWidth = true;
        // Takes back the least size of 12 and the filling anchors from Label, because now the row
        // sets widths and places. A button 80 high leaves the label 68.
        label.LeastSize = 0;
        label.Rectangle.Pin(0.5f, 0.5f).Put(0, 0, size.X, size.Y - 12);
        // The label was made first, and the row goes by the order of the children, so the sign has
        // to move before it.
        sign.SetAsFirst();
        var room = sign.Object.Add<LayoutItem>();
        // Tells the row, which sets widths, to keep the sign at the size it was made with: letters
        // of 28 give 31.36.
        room.Preferred = new(letters * 1.12f);
        return button;
    }

    /// <summary>A round-cornered button with a sign of half its size.</summary>
    public SlabButton SignButton(Transform parent, string icon, float size = 80, Tone? tone = null)
    {
        var button = Slab(parent, "sign", tone ?? Tone.Cream, new(size), icon);
        Icon(button.Face!.Transform, icon, size / 2, tone ?? Tone.Cream);
        return button;
    }

    /// <summary>
    /// The rest, the fill and the gloss lie on the same place, 3 units inside the trough. They
    /// become children in the order of the calls, so changing that order changes which covers
    /// which.
    /// </summary>
    public Bar Bar(Transform parent, string fill, Vector2 size, string trough = "trough")
    {
        var ground = Show(parent, "bar/" + trough, "Bar");
        ground.Rectangle.Size = size;
        var bar = ground.Object.Add<Bar>();
        bar.Rest = Part("rest");
        bar.Fill = Part(fill);
        bar.Gloss = Part("gloss");
        return bar;

        Image Part(string name)
        {
            var part = Show(ground.Transform, "bar/" + name);
            part.Rectangle.Fill(3, 3, 3, 3);
            // Replaces the simple or sliced kind that Show chose by the border, so that a part is
            // cut off at its right end instead of being squeezed.
            part.Kind = ImageKind.Filled;
            part.FillMethod = FillMethod.Horizontal;
            part.FillOrigin = FillOrigin.Left;
            return part;
        }
    }

    public Switch Switch(Transform parent, bool isOn)
    {
        var ground = Show(parent, "toggle/off", "Switch");
        MakeTouchable(ground);
        var made = ground.Object.Add<Switch>();
        var knob = Show(ground.Transform, "toggle/knob");
        // ShowMark changes only the sideways place and keeps this height, so the knob stays one
        // unit lower in both states.
        knob.Rectangle.AnchoredPosition = new(0, -1);
        made.Ground = ground;
        made.Knob = knob.Rectangle;
        made.On = Picture("toggle/on");
        made.Off = Picture("toggle/off");
        // The state comes last, after the ground, the knob and both pictures that ShowMark reads.
        made.IsOn = isOn;
        return made;
    }

    /// <summary>A box to tick; with a group a round one.</summary>
    public PictureToggle Check(Transform parent, bool isOn, ToggleGroup? group = null)
    {
        // The kind is the folder of both pictures: "check/on" and "check/off", or "choice/on" and
        // "choice/off" in a group.
        var kind = group == null ? "check" : "choice";
        return PictureToggle(Show(parent, kind + "/off", "Check"), kind, isOn, group);
    }

    /// <summary>One of several words in a row.</summary>
    public PictureToggle Tab(Transform parent, string text, bool isOn, ToggleGroup group)
    {
        var ground = Show(parent, "tab/off", text);
        var tab = PictureToggle(ground, "tab", isOn, group);
        tab.Label = Label(ground.Transform, text, 20, Look.InkSoft, TextAlignment.MiddleCenter);
        tab.Label.Rectangle.Fill();
        return tab;
    }

    public Slider Slider(Transform parent, float width, float value)
    {
        var track = Show(parent, "slider/track", "Slider");
        track.Rectangle.Size = new(width, 14);
        // The track is only 14 high, so it gets a reach of (72 - 14) / 2 = 29 units beyond its
        // edges.
        MakeTouchable(track);
        var slider = track.Object.Add<Slider>();
        var fill = Show(track.Transform, "slider/fill");
        fill.Rectangle.Fill();
        var knob = Show(track.Transform, "slider/knob");
        knob.Rectangle.AnchoredPosition = new(0, -1);
        MakeTouchable(knob);
        slider.Fill = fill.Rectangle;
        slider.Handle = knob.Rectangle;
        slider.Target = knob;
        // Set when the fill and the handle are known, since both have to show it.
        slider.Value = value;
        return slider;
    }

    /// <summary>A stick to walk with, for a thumb anywhere on its parent. Its ring comes to the finger.</summary>
    public Stick Stick(Transform parent)
    {
        var area = Make<TouchArea>(parent, "Stick");
        area.Rectangle.Fill();
        var stick = area.Object.Add<Stick>();
        stick.Ring = Show(area.Transform, "stick/ring").Rectangle;
        // The knob hangs on the ring and so goes along wherever the ring is put.
        stick.Knob = Show(stick.Ring, "stick/knob").Rectangle;
        return stick;
    }

    public InputField Field(Transform parent, string placeholder, float width)
    {
        var ground = Show(parent, "field/idle", "Field");
        ground.Rectangle.Size = new(width, 64);
        MakeTouchable(ground);
        var field = ground.Object.Add<InputField>();
        // Cuts off text that is too long, 20 units from the sides and 4 from top and bottom: a
        // field 300 wide shows 260 by 56.
        var view = Make<RectangleMask>(ground.Transform, "View");
        view.Rectangle.Fill(20, 4, 20, 4);
        var hint = Label(view.Transform, placeholder, 25, Look.InkSoft.Fade(0.6f));
        var label = Label(view.Transform, "", 25);
        hint.Rectangle.Fill();
        label.Rectangle.Fill();
        field.Label = label;
        field.Placeholder = hint;
        field.Transition = Transition.Sprite;
        // The idle picture from Show serves the ordinary state, so only the others are named here.
        field.Sprites = new() { Selected = Picture("field/active"), Pressed = Picture("field/active"), Disabled = Picture("field/disabled") };
        return field;
    }

    public Dropdown Menu(Transform parent, float width, params IEnumerable<string> options)
    {
        var ground = Show(parent, "menu/closed", "Menu");
        ground.Rectangle.Size = new(width, 64);
        MakeTouchable(ground);
        var menu = ground.Object.Add<Dropdown>();
        menu.Caption = Label(ground.Transform, "", 25);
        // Keeps 20 units free on one side and 64 on the other: a menu 300 wide leaves 216 for the
        // caption.
        menu.Caption.Rectangle.Fill(20, 0, 64, 0);

        var list = Show(ground.Transform, "menu/list");
        list.CatchesPointer = true;
        // The list hangs 70 units below the top of the ground, which is 64 high, and so leaves a
        // gap of 6. The height of 60 is only a start, because the fitter below takes what the
        // column asks for.
        list.Rectangle.Pin(0.5f, 1).Put(0, -70, width, 60);
        // This list with its one row is a pattern for the menu and must not be seen itself.
        list.Object.SetActive(false);
        var column = list.Object.Add<ColumnLayout>();
        column.Padding = new(8);
        column.SetsWidth = true;
        column.ExpandsWidth = true;
        list.Object.Add<SizeFitter>().Height = FitMode.Preferred;

        var row = Show(list.Transform, "menu/row");
        row.CatchesPointer = true;
        var toggle = row.Object.Add<PictureToggle>();
        toggle.Ground = row;
        // Off is left null, so ShowMark takes the picture from a row that is not chosen.
        toggle.On = row.Sprite;
        toggle.LabelOn = Look.Ink;
        toggle.LabelOff = Look.Ink;
        toggle.Label = Label(row.Transform, "", 25);
        toggle.Label.Rectangle.Fill(12, 0, 12, 0);
        menu.Template = list.Rectangle;
        menu.Row = toggle;
        menu.Options.AddRange(options);
        // Comes after the options, so that the caption has words to take.
        menu.ShowCaption();
        return menu;
    }

    /// <summary>A list that scrolls down; fill <see cref="ScrollView.Content"/>, which grows with what it holds.</summary>
    public ScrollView List(Transform parent, Vector2 size, float spacing = 12)
    {
        var view = Make<ScrollView>(parent, "List");
        view.Rectangle.Size = size;
        // The view has no picture of its own; this lets the finger take hold between the things in
        // it.
        view.Object.Add<TouchArea>();
        // Shadows at the sides stay whole.
        view.Object.Add<RectangleMask>().Padding = new(-16, 0, -16, 0);
        var content = Make<ColumnLayout>(view.Transform, "Content");
        content.SetsWidth = true;
        content.ExpandsWidth = true;
        content.Spacing = spacing;
        content.Padding = new(0, 16, 24, 4);
        content.Object.Add<SizeFitter>().Height = FitMode.Preferred;
        content.Rectangle.Pin(0.5f, 1);
        // Pin has put the pivot at the top; now the anchors span the whole upper edge. With that,
        // the width of 0 in Put means as wide as the view, and the content grows downwards. Pin
        // after this would undo it.
        content.Rectangle.AnchorMin = new(0, 1);
        content.Rectangle.AnchorMax = Vector2.One;
        content.Rectangle.Put(0, 0, 0, size.Y);
        view.Content = content.Rectangle;
        view.IsHorizontal = false;

        var track = Show(view.Transform, "scroll/track");
        track.Rectangle.AnchorMin = new(1, 0);
        track.Rectangle.AnchorMax = Vector2.One;
        track.Rectangle.Pivot = new(1, 0.5f);
        // The anchors span the right edge, so the height of 0 means as high as the view, and 12 is
        // the true width.
        track.Rectangle.Put(0, 0, 12, 0);
        var bar = track.Object.Add<Scrollbar>();
        var handle = Show(track.Transform, "scroll/handle");
        handle.Rectangle.Fill();
        MakeTouchable(handle);
        bar.Handle = handle.Rectangle;
        bar.Target = handle;
        bar.Direction = SlideDirection.BottomToTop;
        view.VerticalBar = bar;
        view.HidesIdleBars = true;
        return view;
    }

    /// <summary>A row that scrolls sideways; put things of a fixed size into the result.</summary>
    public Transform Row(Transform parent, Vector2 size, float spacing = 10)
    {
        var view = Make<ScrollView>(parent, "Row");
        view.Rectangle.Size = size;
        view.Object.Add<TouchArea>();
        view.Object.Add<RectangleMask>();
        var content = Make<RowLayout>(view.Transform, "Content");
        content.Spacing = spacing;
        content.Object.Add<SizeFitter>().Width = FitMode.Preferred;
        // Held at its left end, the content grows to the right as the fitter widens it; the size
        // given here is only a start.
        content.Rectangle.Pin(0, 0.5f).Put(0, 0, size.X, size.Y);
        view.Content = content.Rectangle;
        view.IsVertical = false;
        // This is the content, not the view: to place the row itself, go to the parent of the
        // result.
        return content.Transform;
    }

    private PictureToggle PictureToggle(Image ground, string kind, bool isOn, ToggleGroup? group)
    {
        MakeTouchable(ground);
        var toggle = ground.Object.Add<PictureToggle>();
        toggle.Ground = ground;
        toggle.On = Picture(kind + "/on");
        toggle.Off = Picture(kind + "/off");
        toggle.Group = group;
        // Follows the pictures and the group, so that a toggle which starts switched on does so as
        // a member of its group.
        toggle.IsOn = isOn;
        return toggle;
    }

    private SlabButton Slab(Transform parent, string form, Tone tone, Vector2 size, string name)
    {
        var slab = Show(parent, $"{form}/{tone.Name}", name);
        slab.Rectangle.Size = size;
        MakeTouchable(slab);
        var button = slab.Object.Add<SlabButton>();
        button.Transition = Transition.Sprite;
        // Form and tone together name the pictures: "sign" and cream ask for "sign/cream",
        // "sign/cream-pressed" and "sign/cream-disabled".
        button.Sprites = new() { Pressed = Picture($"{form}/{tone.Name}-pressed"), Disabled = Picture($"{form}/{tone.Name}-disabled") };
        // Turns pixels of the picture into units, as Show does for the size: 16 pixels at 200 per
        // unit become 8.
        var padding = slab.Sprite!.Padding * 100 / slab.Sprite.PixelsPerUnit;
        button.Face = Make<CanvasGroup>(slab.Transform, "Face");
        // The face is made with nothing but its group, so it gets its rectangle here. Inside the
        // padding it keeps words and signs off the painted edge.
        button.Face.Object.Add<Rectangle>().Fill(padding.X, padding.Y, padding.Z, padding.W);
        return button;
    }
}
