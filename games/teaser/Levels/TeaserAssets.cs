/*
 * Tells the host what to hand over for each path the game asks with: scenes, cut pictures, sounds,
 * two text tables and small SQLite databases. All builds the list, pairing each path with a
 * function that makes the content, and draws on the tables of names here and on the screens of
 * TeaserPanels. The questions come from methods found by their attribute. Their numbers tie
 * together the level scenes, the level table and the keys of the texts, so these must change as
 * one.
 */
using System.Reflection;
using KeshPuzzlewick;
using KeshPuzzlewick.Scripts;
using SQLitePCL;

namespace Content.TeaserGame;

/// <summary>All that the game asks its host for, by the paths it asks with.</summary>
public static class TeaserAssets
{
    /// <summary>
    /// Used for the databases alone; the other paths are spelled by PathOf.
    /// </summary>
    private const string Home = "divivezeri/puzzlewick/";

    /// <summary>What stands in the pictures of the game.</summary>
    private static readonly (string Name, string Art)[] Pictures =
    [
        ("img_q_02", "portraits/owl"), ("img_q_03", "portraits/professor"), ("Tex_Blue", "skin/card/level-player"), ("Tex_Gray", "skin/card/level-sand"),
        ("Tex_Yellow", "skin/card/level-marigold"), ("Heart", "portraits/heart"), ("Img_Pow", "skin/effect/burst"), ("help05", "portraits/sheep"),
        ("help17", "portraits/duck"),
        ("help22", "portraits/air balloon"), ("help25", "portraits/clock"), ("help40", "portraits/carrot"), ("help41", "portraits/rabbit"),
        ("help42", "portraits/rabbit"),
        ("help43", "portraits/cottage"), ("help44", "portraits/eraser"), ("help50", "portraits/lantern"), ("help53", "portraits/owl"),
        ("SignInSleep", "portraits/sleeping coin"),
        ("SignInAwake", "portraits/coin"), ("On_Room", "portraits/sun"),
    ];

    /// <summary>It shows how ducks eat.</summary>
    private const string UpsideDown = "help17";

    /// <summary>
    /// Name is asked for below Audio/, Art is fetched from below sounds/: Coins yields sounds/coin
    /// rain.
    /// </summary>
    private static readonly (string Name, string Art)[] Sounds =
    [
        ("Click", "click 2"), ("Coins", "coin rain"), ("Endlihua", "applause"), ("Failure", "error"), ("Success01", "combo 3"), ("Success02", "combo 4"),
        ("Success03", "combo 5"),
        ("Success04", "combo 6"), ("Success05", "combo 7"), ("Tips", "hint"), ("win", "win short"),
    ];

    /// <summary>
    /// Two names may share one art, as the confetti does; each still becomes a scene of its own.
    /// </summary>
    private static readonly (string Name, string Art)[] Effects =
        [("PS_CaiDai", "confetti"), ("PS_PenCaidai1", "confetti"), ("PS_PenCaidai2", "fireworks"), ("PS_BaoZa02", "burst"), ("PS_End", "stars")];

    /// <summary>
    /// English first, then Chinese, parted by a bar. The position in this list becomes the key, so
    /// the first line is praise 0.
    /// </summary>
    private static readonly string[] Praise =
    [
        "Who would have thought!|谁能想到！", "Clever!|真聪明！", "You see more than others.|你看得比别人多。", "So simple, once one knows.|知道了就很简单。",
        "The owl is impressed.|猫头鹰都佩服你。",
        "That was the one.|就是它。",
    ];

    /// <summary>
    /// A marked method must be static to be found, and must take one Puzzle and return nothing, or
    /// CreateDelegate throws while the class is set up. Two methods with one number would claim the
    /// same level path and the same text keys.
    /// </summary>
    private static readonly (QuestionAttribute Question, Action<Puzzle> Write)[] Questions =
    [
        .. from method in typeof(Questions).GetMethods(BindingFlags.Static | BindingFlags.NonPublic | BindingFlags.Public)
           let question = method.GetCustomAttribute<QuestionAttribute>()
           where question != null
           orderby question.Number
           select (question, method.CreateDelegate<Action<Puzzle>>()),
    ];

    /// <summary>
    /// The paths are worked out while this list is built, so the resource manager must answer by
    /// then. Pictures, sounds, tables and databases are made only when their function is called.
    /// </summary>
    [Parcels]
    public static IEnumerable<Parcel> All() =>
    [
        Scene("Level/root", TeaserPanels.Root), Scene("ErrorX", place => Mark(place, "cross", 0xE8473F)),
            Scene("Right", place => Mark(place, "check", 0x2CC295)),
        .. TeaserPanels.All.Select(panel => Scene("UI/" + panel.Name, panel.Write)),
        Scene("Particle/ParticleCamera", place => Eye(place, 6.667f)),
        .. Effects.Select(effect => Scene("Particle/" + effect.Name, place => Effect(place, effect.Art))),
        .. Questions.Select(question => Scene($"Level/Level{question.Question.Number}", place => question.Write(new(place)))),
        .. Pictures.Select(picture =>
        new Parcel(PathOf<Texture>("Texture/" + picture.Name), art => [Cut(art, picture.Art, picture.Name == UpsideDown)])),
        .. Sounds.Select(sound => new Parcel(PathOf<Sound>("Audio/" + sound.Name), art => [art.Get<Sound>("sounds/" + sound.Art)])),
        new(PathOf<TextAsset>("level"), _ => [new TextAsset(Levels())]), new(PathOf<TextAsset>("i18n"), _ => [new TextAsset(Texts())]),
        Database("global_config", "id integer, param1 integer, param2 text, desc text", (2, "30000, '', 'advert factor'"), (5, "100, '', 'money for a level'")),
        Database("sign", "id integer, rewardType integer, count integer", (1, "1, 1"), (2, "1, 1"), (3, "1, 2"), (4, "1, 2"), (5, "1, 3"), (6, "1, 3"),
            (7, "1, 5")),
        Database("store", "id integer, cost integer, costCount integer, goods integer, goodsCount integer",
            (1, "1, 0, 1, 1"), (2, "2, 200, 1, 2"), (3, "2, 450, 1, 5"), (4, "2, 800, 1, 10"), (5, "2, 1500, 1, 20")),
        Database("i18n", "id integer"), Database("level", "id integer"),
    ];

    /// <summary>Sees the same as the camera of the game, but shows nothing: it only tells where things are.</summary>
    internal static void Eye(Place place, float halfHeight) =>
        place.At(0, 0, -10).With<Camera>(eye =>
        {
            eye.IsFlat = true;
            // Half of what is seen from top to bottom: 640 shows 1280 points, 6.667 shows 13.334
            // units.
            eye.HalfHeight = halfHeight;
            eye.IsMain = false;
            eye.Enabled = false;
        });

    private static string PathOf<T>(string path) where T : EngineObject => KeshPuzzlewick.SampleFrame02.Scripts.Base.Manager.Manager.ResMgr.PathOf<T>(path);

    private static Parcel Scene(string path, Action<Place> write) => Parcel.Of(PathOf<SceneObject>(path), write);

    private static void Mark(Place place, string icon, int color)
    {
        place.Hidden().Sized(0.9f);
        // The orders 949 to 951 stack three layers: a white dot, a white outline, and the coloured
        // icon on top.
        place.Flat("skin/effect/soft-dot", 949).Sized(1.1f).With<SpriteRenderer>(ground => ground.Color = Color.White);
        place.Flat("skin/icon-outline/" + icon, 950).Sized(0.8f).With<SpriteRenderer>(line => line.Color = Color.White);
        place.Flat("skin/icon/" + icon, 951).Sized(0.8f).With<SpriteRenderer>(sign => sign.Color = Color.Rgb(color));
    }

    private static void Effect(Place place, string effect)
    {
        var made = place.Art<SceneObject>("effects/" + effect);
        // Only emitters are taken over from the art; its other components are left behind.
        foreach (var part in made.Components)
            if (part is Emitter source) Copy(source);
        place.With<AutoRecover>().Sized(96);

        void Copy(Emitter source)
        {
            var emitter = place.Object.Add<Emitter>();
            // Copies the values of the public fields as they are, so objects behind them are
            // shared with the source, not doubled.
            foreach (var field in typeof(Emitter).GetFields(BindingFlags.Instance | BindingFlags.Public)) field.SetValue(emitter, field.GetValue(source));
            // Must follow the loop, which would put the value of the source back.
            emitter.End = EmitterEnd.Stay;
        }
    }

    /// <summary>A texture of its own.</summary>
    private static Texture Cut(AssetStore art, string path, bool isTurnedOver)
    {
        var sprite = art.Get<Sprite>(path);
        // Asked for by its own name, it is known that this was made of its dots.
        var from = art.Get<Texture>(art.PathOf(sprite.Texture!)!);
        var area = sprite.Area;
        // The picture lies somewhere inside a larger texture; only its area, in whole dots, is
        // carried over.
        var made = new Texture((int)area.Width, (int)area.Height);
        for (var y = 0; y < made.Height; y++)
        {
            // Four values make one dot. With an area at 10, 20 in a texture 256 wide, the first
            // line starts at (20 * 256 + 10) * 4 = 20520.
            var line = from.Pixels.AsSpan((((int)area.Y + y) * from.Width + (int)area.X) * 4, made.Width * 4);
            line.CopyTo(made.Pixels.AsSpan((isTurnedOver ? made.Height - 1 - y : y) * made.Width * 4));
        }

        return made;
    }

    /// <summary>
    /// Holds keys, not words; Texts writes the same keys. With six lines of praise, question 8 gets
    /// hint 8, praise 2 and title 8, and question 6 starts again at praise 0.
    /// </summary>
    private static string Levels() => Table(["id", "level", "tips", "endEffect", "endTips", "title"],
        Questions.Select(item => item.Question.Number)
            .Select(number => new[] { $"{number}", $"{number}", $"hint {number}", "PS_End", $"praise {number % Praise.Length}", $"title {number}" }));

    private static string Texts()
    {
        // The full name is needed for Sayings, because plain Questions means the field of this
        // class here.
        var texts = Questions.SelectMany(item =>
            new[] { ($"title {item.Question.Number}", item.Question.Title), ($"hint {item.Question.Number}", item.Question.Hint) })
            .Concat(Praise.Index().Select(line => ($"praise {line.Index}", line.Item))).Concat(Content.TeaserGame.Questions.Sayings);
        // Words come in the order English, Chinese, Spanish, Portuguese, while the columns want
        // Chinese before English. Each row must keep ten cells like the header, empty ones
        // included, and fewer than four words would throw.
        return Table(["id", "key", "zh_cn", "en_us", "zh_tw", "hi_in", "es_es", "", "", "pt_pt"], texts.Select((text, number) =>
        {
            // The name of a picture is the same in all languages.
            string[] words = text.Item2.Contains('|') ? Translations.Complete(text.Item2).Split('|') : [.. Enumerable.Repeat(text.Item2, 4)];
            return new[] { $"{number + 1}", text.Item1, words[1], words[0], "", "", words[2], "", "", words[3] };
        }));
    }

    /// <summary>
    /// Nothing is put between the rows here; ending a line is left to GetCSVFormatLine.
    /// </summary>
    private static string Table(string[] names, IEnumerable<string[]> rows) =>
        string.Concat(rows.Prepend(names).Select(row => MyReadCSV.GetCSVFormatLine([.. row])));

    /// <summary>Lies in the package as the game expects it.</summary>
    private static Parcel Database(string name, string columns, params (int Id, string Values)[] rows) => new($"{Home}pkg/release/db/{name}.db", _ =>
    {
        // Sets up the native SQLite library, which the raw calls below need.
        Batteries_V2.Init();
        var file = Path.GetTempFileName();
        try
        {
            raw.sqlite3_open(file, out var database);
            // Values are pasted in as SQL, so text brings its own quotes: row 5 of global_config
            // becomes (5, 100, '', 'money for a level'). Without rows, only the empty table is
            // made.
            var query = $"create table {name} ({columns});" + string.Concat(rows.Select(row => $"insert into {name} values ({row.Id}, {row.Values});"));
            if (raw.sqlite3_exec(database, query) != raw.SQLITE_OK) throw new ArgumentException($"{name}: {raw.sqlite3_errmsg(database).utf8_to_string()}");
            // Closes the database before its file is read, so that everything is written and the
            // file is let go.
            database.Dispose();
            return [new TextAsset(File.ReadAllBytes(file))];
        }
        finally
        {
            File.Delete(file);
        }
    });
}
