using System.Globalization;
using KeshPuzzlewick.Scripts;
using KeshPuzzlewick.Scripts.Level;

namespace Content.TeaserGame;

/// <summary>What the player is told of a question. Its method fills the scene.</summary>
[AttributeUsage(AttributeTargets.Method)]
internal sealed class QuestionAttribute(int number, string title, string hint) : Attribute
{
    public int Number { get; } = number;

    /// <summary>English and Chinese, as "Open the door.|打开这扇门。"</summary>
    public string Title { get; } = title;

    public string Hint { get; } = hint;
}

/// <summary>A thing of a question: something that can be touched, round a toy or a picture.</summary>
internal sealed class Thing(Place place, Vector2 size)
{
    public Place Place => place;

    public SceneObject Object => place.Object;

    public Transform Transform => place.Object.Transform;

    public Vector2 Size => size;

    public SpriteRenderer Frame => Object.Get<SpriteRenderer>()!;

    /// <summary>What comes of touching it wrongly, or of whatever else plays it.</summary>
    public Thing Answers(params IEnumerable<JokeAct>[] acts)
    {
        place.With<Joke>(joke => joke.Acts.AddRange(acts.SelectMany(part => part)));
        return this;
    }

    public Thing Named(string name)
    {
        place.Named(name);
        return this;
    }

    public Thing Hidden()
    {
        place.Hidden();
        return this;
    }

    public Thing Turned(float aside)
    {
        Transform.LocalEuler = new(0, 0, aside);
        return this;
    }

    public Thing Feels(Mood mood)
    {
        place.Feels(mood);
        return this;
    }

    public Thing With<T>(Action<T>? change = null) where T : Component
    {
        place.With(change);
        return this;
    }

    public T Add<T>() where T : Component => Object.GetOrAdd<T>();

    /// <summary>Fingers go through it.</summary>
    public Thing Untouchable()
    {
        Object.Get<BoxCollider2D>()!.Enabled = false;
        return this;
    }
}

/// <summary>
/// A question that is being written. x and y count from the middle of the screen, which is 7.5 wide; things have room from 3.6 above to 5.6 below.
/// </summary>
internal sealed partial class Puzzle(Place root)
{
    private const float BehindAll = 3;

    private static readonly HashSet<string> Waters = ["water", "lake", "puddle", "pond", "sea"];

    private static readonly HashSet<string> Boards =
    [
        "big plate", "small plate", "plank", "left plank", "right plank", "shelf", "foot", "top", "table", "blanket", "green spot", "path", "bottom", "cliff",
        "asphalt", "shell",
    ];

    public Place Root => root;

    /// <summary>What lies behind, and the light.</summary>
    public Puzzle In(string backdrop, string light = "day")
    {
        root.Light(light);
        root.Backdrop(backdrop);
        return this;
    }

    /// <param name="size">Of its longer side.</param>
    /// <param name="turn">180 looks at the player.</param>
    /// <param name="z">Higher ones stand behind others.</param>
    public Thing Toy(string toy, float x, float y, float size, float turn = 195, float z = 0, Place? below = null)
    {
        var place = (below ?? root).Group(toy).At(x, y, z);
        var shown = place.Put($"toys/{toy}").Turned(turn, 6).Plays("idle").Named("Toy");
        var bounds = new Bounds();
        foreach (var part in shown.Object.GetAllBelow<MeshRenderer>(true))
            bounds = bounds.With(part.LocalBounds.Transform(part.Transform.Matrix * place.Object.Transform.InverseMatrix));
        var scale = size / Math.Max(bounds.Size.X, bounds.Size.Y);
        shown.Sized(scale).At(-bounds.Center.X * scale, -bounds.Center.Y * scale, -bounds.Center.Z * scale);
        return Touchable(place, (bounds.Size * scale).AsVector2());
    }

    /// <summary>A picture by its path, so wide.</summary>
    public Thing Picture(string path, float x, float y, float width, int order = 5, Place? below = null)
    {
        var place = (below ?? root).Group(path[(path.LastIndexOf('/') + 1)..]).At(x, y, order > 0 ? -BehindAll : BehindAll);
        var sprite = root.SpriteOf(path);
        var size = new Vector2(width, width * sprite.Size.Y / sprite.Size.X);
        place.With<SpriteRenderer>(picture =>
        {
            picture.Sprite = sprite;
            picture.Order = order;
            picture.Style = sprite.Border == default ? SpriteStyle.Plain : SpriteStyle.Sliced;
            picture.Size = size;
        });
        if (sprite.Border != default) return new(place.Box2D(size), size);
        // Its own size stays as it is, so that pictures can take its place.
        place.Sized(width / sprite.Size.X);
        return new(place.Box2D(sprite.Size), size);
    }

    /// <summary>A rectangle in one colour: walls, water, night.</summary>
    public Thing Slab(string name, float x, float y, float width, float height, int color, int order = -5, float opacity = 1) =>
        Raised(Flat(name, Square, x, y, width, height, Color.Rgb(color, opacity), order), isRound: false);

    /// <summary>A card or a board with round corners and a shadow.</summary>
    public Thing Card(string name, float x, float y, float width, float height, int order = 1) =>
        Flat(name, root.SpriteOf("skin/panel/cream"), x, y, width, height, Color.White, order);

    public Thing Oval(string name, float x, float y, float width, float height, int color, int order = -5) =>
        Raised(Flat(name, Round, x, y, width, height, Color.Rgb(color), order), isRound: true);

    /// <summary>Flat shapes stand among round toys: what is thick has a lip below and a light edge above, and water has a shore.</summary>
    private static Thing Raised(Thing shape, bool isRound)
    {
        var name = shape.Object.Name.ToLowerInvariant();
        var size = shape.Size;
        var own = shape.Frame;
        // A round piece of water hides what swims.
        var isWater = Waters.Contains(name) && !(isRound && name == "water");
        if (!isWater && !Boards.Contains(name)) return shape;
        if (isWater && isRound)
        {
            Layer("Shore", new(0, -0.03f), size + new Vector2(0.34f, 0.3f), Color.Rgb(0xE2C69A), -1);
            // Other pieces of the same water lie in a large one.
            if (size.X < 5) Layer("Depth", new(0, 0.04f * size.Y), size * new Vector2(0.82f, 0.76f), Color.Lerp(own.Color, Color.White, 0.22f), 0);
        }
        else if (isWater) Layer("Foam", new(0, size.Y / 2 - 0.07f), new(size.X, 0.14f), Color.White.Fade(0.6f), 0);
        else
        {
            Layer("Lip", new(0, -0.11f), size, Color.Lerp(own.Color, Look.Ink, 0.3f) with { A = own.Color.A }, -1);
            if (isRound) Layer("Light", new(0, 0.03f), size * new Vector2(0.86f, 0.74f), Color.Lerp(own.Color, Color.White, 0.35f), 0);
            else Layer("Light", new(0, size.Y / 2 - 0.06f), new(MathF.Max(size.X - 0.16f, 0.1f), 0.05f), Color.White.Fade(0.5f), 0);
        }

        return shape;

        void Layer(string part, Vector2 middle, Vector2 area, Color color, int over) =>
            shape.Place.Group(part).At(middle.X, middle.Y, over < 0 ? 0.01f : -0.01f)
            .With<SpriteRenderer>(layer =>
            {
                layer.Sprite = own.Sprite;
                layer.Order = own.Order + over;
                layer.Style = own.Style;
                layer.Size = area;
                layer.Color = color;
            });
    }

    private Thing Flat(string name, Sprite sprite, float x, float y, float width, float height, Color color, int order)
    {
        var place = root.Group(name).At(x, y, order > 0 ? -BehindAll : BehindAll);
        place.With<SpriteRenderer>(shape =>
        {
            shape.Sprite = sprite;
            shape.Order = order;
            shape.Style = SpriteStyle.Sliced;
            shape.Size = new(width, height);
            shape.Color = color;
        });
        return new(place.Box2D(new(width, height)), new(width, height));
    }

    /// <summary>Only a place that can be touched or reached.</summary>
    public Thing Spot(string name, float x, float y, float width = 0.5f, float height = 0.5f, Place? below = null) =>
        Touchable((below ?? root).Group(name).At(x, y, 0), new(width, height));

    public Thing Words(string text, float x, float y, float size, int color = 0x2E2145, int order = 20)
    {
        var place = root.Group("Words").At(x, y, -BehindAll);
        place.With<TextRenderer>(words =>
        {
            words.Text = text;
            words.Settings = words.Settings with { Size = size * 100, Color = Color.Rgb(color) };
            words.Order = order;
        });
        return new(place, default);
    }

    /// <summary>The last scene, once the question is solved.</summary>
    public Puzzle Won(params IEnumerable<JokeAct>[] acts)
    {
        root.Group("Won").Hidden().With<Joke>(joke => (joke.PlaysWhenShown, joke.Acts) = (true, [.. acts.SelectMany(part => part)]));
        return this;
    }

    /// <summary>What goes on by itself, again and again.</summary>
    public Puzzle Always(float first, float every, params IEnumerable<JokeAct>[] acts)
    {
        root.Group("Always").With<Joke>(joke =>
        {
            joke.PlaysWhenShown = true;
            joke.Every = every;
            joke.Acts = [.. After(first, acts)];
        });
        return this;
    }

    /// <summary>Tap the right one.</summary>
    public Puzzle Click(Thing right, params Thing[] others) => Click<ClickLevelBehavior0>(right, others);

    public Puzzle Click<T>(Thing right, params Thing[] others) where T : ClickLevelBehavior0
    {
        root.With<T>(level => (level.MainItem, level.OtherItems) = (right.Add<ClickBehavior>(), Clicks(others)));
        return this;
    }

    public static List<ClickBehavior> Clicks(params IEnumerable<Thing> things) => [.. things.Select(thing => thing.Add<ClickBehavior>())];

    /// <summary>Answers on buttons, side by side or one above the other.</summary>
    public Puzzle Buttons(int right, float y, params string[] answers)
    {
        var canvas = Canvas();
        var level = root.Part<ButtonsLevelBehavior0>(level => level.MatchIndex = right);
        const float width = 144, gap = 22;
        var left = 360 - (answers.Length * (width + gap) - gap) / 2;
        foreach (var (number, answer) in answers.Index())
        {
            var button = root.Widgets.Button(canvas, answer, Tone.Plum, new(width, 104), 46);
            button.Rectangle.At(left + number * (width + gap), 640 - y * 96 - 52, width, 104);
            button.Object.Name = answer;
            button.Clicked.Bound.Add(level, nameof(ButtonsLevelBehavior0.OnButtonClick), number);
            level.buttons.Add(button);
        }

        return this;
    }

    /// <summary>An answer to write. Words may begin with a capital.</summary>
    public Puzzle Input(float y, params string[] answers)
    {
        var canvas = Canvas();
        var field = root.Widgets.Field(canvas, "?", 330);
        field.Rectangle.At(120, 640 - y * 96 - 36, 330, 72);
        field.Object.Name = "Answer";
        var button = root.Widgets.Button(canvas, "OK", Tone.Marigold, new(140, 84), 38);
        button.Rectangle.At(470, 640 - y * 96 - 42, 140, 84);
        root.With<InputLevelBehavior>(level =>
        {
            level.inputField = field;
            level.Btn_Submit = button;
            level.Answer = [.. answers.Union(answers.Select(CultureInfo.InvariantCulture.TextInfo.ToTitleCase))];
            button.Clicked.Bound.Add(level, nameof(InputLevelBehavior.Submit));
        });
        return this;
    }

    /// <summary>Lies in the world, so that marks can stand on its buttons. 96 of its units are one.</summary>
    public Transform Canvas()
    {
        var canvas = root.Group("Answers").At(0, 0, -4).With<Canvas>(canvas => (canvas.Space, canvas.Order) = (CanvasSpace.World, 50)).With<CanvasRaycaster>();
        var area = (Rectangle)canvas.Object.Transform;
        area.Size = new(720, 1280);
        area.LocalScale = new(1 / 96f);
        return area;
    }

    // What jokes are made of. Each is a list, so that several can be shifted together.

    public static IEnumerable<JokeAct> After(float seconds, params IEnumerable<JokeAct>[] acts) => acts.SelectMany(part => part).Select(act =>
    {
        act.At += seconds;
        return act;
    });

    public static IEnumerable<JokeAct> Hop(Thing who, float height = 0.5f, float seconds = 0.4f) => Act(JokeKind.Hop, who, new(0, height, 0), seconds);

    public static IEnumerable<JokeAct> Shiver(Thing who, float seconds = 0.5f) => Act(JokeKind.Shiver, who, default, seconds);

    public static IEnumerable<JokeAct> Spin(Thing who, float y = 360, float z = 0, float seconds = 0.7f) => Act(JokeKind.Spin, who, new(0, y, z), seconds);

    public static IEnumerable<JokeAct> Squash(Thing who) => Act(JokeKind.Squash, who, default, 0.5f);

    public static IEnumerable<JokeAct> Go(Thing who, float x, float y, float seconds = 0.5f) =>
        Act(JokeKind.Go, who, new(x, y, who.Transform.LocalPosition.Z), seconds);

    public static IEnumerable<JokeAct> Peek(Thing who, float x, float y, float seconds = 0.8f) => Act(JokeKind.Peek, who, new(x, y, 0), seconds);

    public static IEnumerable<JokeAct> Tip(Thing who, float angle, float seconds = 0.4f) => Act(JokeKind.Turn, who, new(0, 0, angle), seconds);

    public static IEnumerable<JokeAct> Grow(Thing who, float factor, float seconds = 0.4f) =>
        Act(JokeKind.Size, who, who.Transform.LocalScale * factor, seconds);

    public static IEnumerable<JokeAct> Show(Thing who) => Act(JokeKind.Show, who, default, 0);

    public static IEnumerable<JokeAct> Hide(Thing who) => Act(JokeKind.Hide, who, default, 0);

    /// <param name="words">English and Chinese.</param>
    public static IEnumerable<JokeAct> Say(Thing who, string words) => Act(JokeKind.Say, who, default, 0, Translations.Complete(words));

    public static IEnumerable<JokeAct> Feel(Thing who, Mood mood) => Act(JokeKind.Feel, who, default, 0, $"{mood}");

    public static IEnumerable<JokeAct> Burst(Thing who, string effect, float scale = 1) => Act(JokeKind.Effect, who, new(scale, 0, 0), 0, effect);

    public IEnumerable<JokeAct> Hear(string sound)
    {
        _ = root.SoundOf(sound);
        return [new() { Kind = JokeKind.Sound, Who = root.Object.Transform, For = 0, Word = sound }];
    }

    private static IEnumerable<JokeAct> Act(JokeKind kind, Thing who, Vector3 to, float seconds, string word = "") =>
        [new() { Kind = kind, Who = who.Transform, To = to, For = seconds, Word = word }];

    private Thing Touchable(Place place, Vector2 size)
    {
        // Rules ask pictures how large things are.
        place.With<SpriteRenderer>(frame =>
        {
            frame.Sprite = root.SpriteOf("skin/panel/cream");
            frame.Style = SpriteStyle.Sliced;
            frame.Size = size;
            frame.Color = Color.Clear;
        });
        return new(place.Box2D(Vector2.Max(size, new(0.75f))), size);
    }
}
