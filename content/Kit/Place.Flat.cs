namespace Content;

// Words for games that lie flat in x and y.
public sealed partial class Place
{
    private const float FlatDistance = 10;
    private const float BackdropScale = 1.2f;
    private const float HalfHeight = 7.6f;

    /// <summary>What lies behind flat games, and where it begins.</summary>
    private static readonly (string Layer, float Top)[] Layers = [("sky", 7.6f), ("clouds", 5.6f), ("far-hills", 1.4f), ("hills", -0.1f), ("ground", -1.55f)];

    /// <summary>A camera that sees 7.5 up and down: on a screen of 720 x 1280 a unit is 85 wide.</summary>
    public Place FlatCamera(float halfHeight = 7.5f) => Group("Camera").At(0, 0, -FlatDistance)
        .With<Camera>(camera =>
        {
            camera.IsFlat = true;
            camera.HalfHeight = halfHeight;
            camera.Clearing = Clearing.Color;
        }).With<SoundListener>();

    /// <summary>A picture among the things of the world, such as "skin/jelly/bar"; 100 of its dots are a unit.</summary>
    /// <param name="order">Higher ones lie in front.</param>
    public Place Flat(string path, int order = 0)
    {
        var place = Group(path[(path.LastIndexOf('/') + 1)..]);
        return place.With<SpriteRenderer>(picture => (picture.Sprite, picture.Order) = (art.Get<Sprite>(path), order));
    }

    /// <summary>For what changes its picture by itself.</summary>
    public Sprite SpriteOf(string path) => art.Get<Sprite>(path);

    /// <summary>The same stretched to a size, its edges kept.</summary>
    public Place Flat(string path, int order, float width, float height) =>
        Flat(path, order).With<SpriteRenderer>(picture => (picture.Style, picture.Size) = (SpriteStyle.Sliced, new(width, height)));

    /// <summary>A toy in front of the hills, behind all that the game is about.</summary>
    /// <param name="toy">Its path, such as "toys/frog".</param>
    public Place Onlooker(string toy, float x, float y, float size = 1, float turn = 180, string motion = "idle")
    {
        var made = Put(toy).At(x, y, 4).Turned(turn).Sized(size).Plays(motion);
        foreach (var part in made.Object.GetAllBelow<MeshRenderer>(true)) part.Order = -50;
        return made;
    }

    /// <summary>A line that nothing passes.</summary>
    public Place Edge(params (float X, float Y)[] points) =>
        Group("Edge").With<EdgeCollider2D>(edge => edge.Points = [.. points.Select(point => new Vector2(point.X, point.Y))]);

    /// <summary>Sky and hills behind everything, in the light of a mood: "day", "dusk".</summary>
    public Place Backdrop(string mood = "day")
    {
        var backdrop = Group("Backdrop");
        for (var i = 0; i < Layers.Length; i++)
        {
            var (layer, top) = Layers[i];
            var strip = backdrop.Flat($"skin/{mood}/{layer}", i - 100);
            var height = strip.Object.Get<SpriteRenderer>()!.Sprite!.Size.Y;
            // What lies in front of all reaches down to the edge of the screen.
            var stretch = i == Layers.Length - 1 ? (top + HalfHeight) / height : BackdropScale;
            strip.At(0, top - height * stretch / 2, 0).Object.Transform.LocalScale = new(BackdropScale, stretch, 1);
        }

        return backdrop;
    }

    /// <summary>Back, again, level and goal, and a hint; see <see cref="GameSigns"/>.</summary>
    /// <param name="level">Its number and name, such as "7 · Old harbour".</param>
    public Place Signs(string goal, string hint = "", string level = "") =>
        Group("Signs").With<GameSigns>(signs =>
        {
            signs.Goal = goal;
            signs.Hint = hint;
            signs.Level = level;
        });

    /// <summary>The same slab for games that write their level on it themselves.</summary>
    /// <param name="level">Shows the number, or more where there is no word before it.</param>
    public Place LevelSign(string goal, out Text level, string word = "Level")
    {
        var sign = Picture("skin/sign/cream", 210, 22, 300, 80).Named("Goal");
        sign.Label(goal, 10, 32, 280, 36, 26).With<Text>(text => (text.Wraps, text.LeastSize) = (false, 17));
        if (word != "") Part(word, 36, 130, TextAlignment.MiddleRight);
        level = word == "" ? Part("1", 10, 280, TextAlignment.MiddleCenter) : Part("1", 171, 79, TextAlignment.MiddleLeft);
        return sign;

        Text Part(string text, float x, float width, TextAlignment alignment)
        {
            var label = sign.Label(text, x, 8, width, 26, 19).Part<Text>();
            label.Color = Look.InkSoft;
            label.Alignment = alignment;
            label.Wraps = false;
            label.LeastSize = 14;
            return label;
        }
    }

    /// <summary>One of the two buttons beside it, for games that hear them themselves.</summary>
    /// <param name="icon">"back" stands at 20, "retry" at 620.</param>
    public Place SignButton(string icon, float x) => Lay(widgets.SignButton(Screen, icon), x, 22, 80, 80);
}
