/*
 * Sets up a camp with a captain for a script to move, and below it a sheet with five dice and a
 * note. Build draws all of it first, then prepares Lua, creates the LuaManager and adds a
 * ScriptFolder to the same object, which loads the scripts and reports through the note. DiceCup
 * works beside them and fills the dice from the client's own random numbers.
 */
using Zuz.Script;

namespace Client.Gallery;

/// <summary>A camp that obeys a script which can be changed while it runs.</summary>
internal sealed class ScriptPage : Page
{
    private const int Dice = 5;
    private static readonly Color Ink = Color.Rgb(0x2E2145), SoftInk = Color.Rgb(0x75678C), PlumLip = Color.Rgb(0x523799);

    public override string Name => "script";

    public override string About => "init.lua of the data folder moves a toy; change it and save";

    public override Tile Tile => new("Puppet Play", "stretchy", "violet");

    public override bool RunsScripts => true;

    public override void Build(World world, int level)
    {
        Camp.Build(world);
        // The sheet would cut it in half.
        foreach (var fire in world.Roots.Where(root => root.Name.StartsWith("campfire")).ToArray()) fire.DestroyNow();
        var captain = world.Instantiate(world.Assets.Get<SceneObject>("toys/captain"), new Vector3(0, 0, -2), Rotation.FromEuler(0, 180, 0));
        captain.Name = "Captain";
        captain.Add<BlobShadow>();

        // Every sprite of this page lies below "skin/", so callers give only the rest of the path.
        Sprite Art(string name) => world.Assets.Get<Sprite>("skin/" + name);
        var canvas = world.Create("Canvas", null, typeof(Canvas)).Transform;
        var sign = Panel(world, "Sign", canvas, Art("cloth/plum"));
        sign.Pin(0.5f, 1).Put(0, -56, 480, 64);
        var title = Write(world, "Text", sign, 34, "Played by init.lua");
        title.Color = Color.White;
        title.OutlineColor = PlumLip;
        title.OutlineWidth = 3;
        title.Rectangle.Fill(20, 4, 20, 4);

        var sheet = Panel(world, "Sheet", canvas, Art("panel/sheet"));
        sheet.Pin(0.5f, 0).Put(0, 0, 720, 300);
        Write(world, "Heading", sheet, 34, "The client throws dice").Rectangle.Pin(0.5f, 1).Put(0, -28, 640, 44);
        var cups = new Text[Dice];
        for (var i = 0; i < Dice; i++)
        {
            var tile = world.Create<Image>("Die", sheet);
            tile.Sprite = Art("tile/violet");
            tile.Kind = ImageKind.Sliced;
            // Dice / 2 is 2 in whole numbers, so the dice stand at -224, -112, 0, 112 and 224 from
            // the middle. An even count would stand off centre.
            tile.Rectangle.Pin(0.5f, 1).Put((i - Dice / 2) * 112, -90, 96, 100);
            cups[i] = Write(world, "Number", tile.Rectangle, 48, "");
            cups[i].Color = Color.White;
            cups[i].OutlineColor = PlumLip;
            cups[i].OutlineWidth = 3.5f;
            cups[i].Rectangle.Fill(0, 8);
        }

        var note = Write(world, "Note", sheet, 19, "");
        note.Color = SoftInk;
        note.Rectangle.Pin(0.5f, 0).Put(0, 22, 660, 62);

        LuaPage.Prepare(world);
        // ScriptFolder uses LuaManager.Instance without a check, so the manager is created first.
        // Its note is set at once, because it writes both its hint and its errors there.
        world.Create<LuaManager>("LuaManager").Object.Add<ScriptFolder>().Note = note;
        // The cups are handed over before the first throw, which needs at least one.
        world.Create<DiceCup>("DiceCup").Numbers = cups;
    }

    /// <summary>
    /// Sliced, so that the borders of the sprite keep their shape at any size. Returns the
    /// rectangle, which callers place and use as parent for what lies on the panel.
    /// </summary>
    private static Rectangle Panel(World world, string name, Transform canvas, Sprite sprite)
    {
        var panel = world.Create<Image>(name, canvas);
        panel.Sprite = sprite;
        panel.Kind = ImageKind.Sliced;
        return panel.Rectangle;
    }

    /// <summary>
    /// Starts with dark ink and centred text; callers that write on a dark ground change the colour
    /// and add an outline afterwards.
    /// </summary>
    private static Text Write(World world, string name, Transform parent, float size, string content)
    {
        var text = world.Create<Text>(name, parent);
        text.Size = size;
        text.Content = content;
        text.Alignment = TextAlignment.MiddleCenter;
        text.Color = Ink;
        return text;
    }

    /// <summary>Shows what a method of the client returns, again and again.</summary>
    private sealed class DiceCup : Component
    {
        private const float Pause = 0.5f;
        private readonly Zuz.Common.RandomCore core = new(7);
        /// <summary>
        /// Index of the die that is thrown next.
        /// </summary>
        private int next;

        public Text[] Numbers = [];

        /// <summary>
        /// The first throw comes without delay, then one each half second. As only one die changes
        /// at a time, each keeps its number for 5 * 0.5 = 2.5 seconds.
        /// </summary>
        protected override void OnStart() => CallLater(Throw, 0, Pause);

        private void Throw()
        {
            Numbers[next].Content = Zuz.Common.Random.RangedRandom(core, 1, 7).ToString();
            next = (next + 1) % Numbers.Length;
        }
    }
}
