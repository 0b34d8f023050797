namespace Content;

public sealed partial class Place
{
    /// <summary>A panel with a title on cloth, half over its edge.</summary>
    public Place Panel(string title, float x, float y, float width, float height)
    {
        var panel = Lay(widgets.Panel(Screen), x, y, width, height);
        var room = Math.Min(width - 80, 400);
        widgets.Cloth(panel.Object.Transform, title, 34, Tone.Plum).Rectangle.At((width - room) / 2, -30, room, 68);
        return panel.Named(title);
    }

    public Place Label(string text, float x, float y, float width, float height = 40, float size = 25) =>
        Lay(widgets.Label(Screen, text, size, null, TextAlignment.MiddleCenter), x, y, width, height);

    /// <summary>White with an outline, readable on any picture.</summary>
    public Place Sign(string text, float x, float y, float width, float size) =>
        Lay(widgets.PictureLabel(Screen, text, size), x, y, width, size * 1.4f);

    /// <summary>A part of the screen with things of its own.</summary>
    public Place Room(string name, float x, float y, float width, float height)
    {
        var room = new SceneObject(name, typeof(Rectangle));
        room.Transform.SetParent(Screen, keepPose: false);
        ((Rectangle)room.Transform).At(x, y, width, height);
        return new(room, art, widgets);
    }

    /// <summary>The one thing to press next is marigold, all else is not.</summary>
    public Place Button(string text, float x, float y, float width, float height = 100, Tone? tone = null) =>
        Lay(widgets.Button(Screen, text, tone ?? Tone.Marigold, new(width, height), height * 0.42f), x, y, width, height);

    /// <param name="kind">"ours", "theirs", "energy" and others of bar/.</param>
    /// <param name="share">How full it is, 0 to 1.</param>
    public Place Bar(string kind, float share, float x, float y, float width, float height = 28)
    {
        var bar = widgets.Bar(Screen, kind, new(width, height));
        bar.Show(share);
        return Lay(bar, x, y, width, height);
    }

    /// <summary>A picture by its path, such as "portraits/captain" or "skin/icon/star".</summary>
    public Place Picture(string path, float x, float y, float width, float height) =>
        Lay(widgets.Show(Screen, art.Get<Sprite>(path), path[(path.LastIndexOf('/') + 1)..]), x, y, width, height);

    /// <summary>The dark pill with a lamp in which hints stand, for games that show theirs themselves. It becomes as wide as the words on it.</summary>
    public Place HintPill(float x, float y, float width)
    {
        var pill = Picture("skin/pill/night", x, y, width, 60).With<SnugPill>();
        pill.Picture("skin/badge/marigold", 10, 9, 42, 42).Picture("skin/icon/hint", 7, 7, 28, 28).With<Image>(lamp => lamp.Color = Look.Ink);
        return pill;
    }

    /// <summary>What lies on a panel hangs below it, all else below the scene's one canvas.</summary>
    private Transform Screen
    {
        get
        {
            if (Object.Transform is Rectangle) return Object.Transform;
            return Object.Transform.Find("Screen") is { } known ? known
                : Hang(new("Screen", typeof(Canvas), typeof(CanvasScaler), typeof(CanvasRaycaster))).Object.Transform;
        }
    }

    private Place Lay(Component made, float x, float y, float width, float height)
    {
        ((Rectangle)made.Transform).At(x, y, width, height);
        return new(made.Object, art, widgets);
    }
}
