/*
 * Exercises StoredForm, which turns engine objects into bytes and back. MakeTree fills a tree with
 * two Crates, whose fields cover many kinds of values; the tests write it, read it and compare.
 * Others read data into a changed type, or damage the bytes with Damage, which BundleTests uses
 * too. Damaged bytes must end in a DamagedException or in an object that can be used. Whoever adds
 * a field to Crate should also fill it in MakeTree and check it in EveryKindOfValueComesBack.
 */
using System.Runtime.CompilerServices;
using System.Text;

namespace Tests.Content;

public class StoredFormTests
{
    /// <summary>
    /// Wild is 7 and not 1, so that a mix-up of value and position would show.
    /// </summary>
    public enum Mood
    {
        Calm,
        Wild = 7,
    }

    /// <summary>
    /// Swim and Fly together make 5, a value that has no name of its own.
    /// </summary>
    [Flags]
    private enum Skills
    {
        None = 0,
        Swim = 1,
        Fly = 4,
    }

    [Stored]
    private record struct Prize(string Name, int Coins);

    [Stored]
    public class Step
    {
        public float Delay;
    }

    /// <summary>
    /// Has no mark of its own, yet is stored where a Step is declared and comes back as a Jump,
    /// with its own fields.
    /// </summary>
    private sealed class Jump : Step
    {
        public Vector3 Way;
        public List<Step> Then = [];
    }

    private sealed class Table : Asset
    {
        public int Rows = 3;
        public string? Title = "untitled";
    }

    /// <summary>
    /// Public fields are stored without a mark, private ones such as secret carry [Stored], and
    /// [NotStored] keeps a field out. The initial values matter: a field that still has its own is
    /// not written, and gets it from the constructor when read.
    /// </summary>
    private sealed class Crate : Component, IStoredHooks
    {
        public bool IsOpen;
        public long Weight = 12;
        public string? Label = "crate";
        public Mood Mood;
        public Skills Skills;
        public Vector3 Size;
        public Color Paint = Color.White;
        public Vector3? Target;
        public Curve Fall = Curve.Linear((0, 0), (1, 1));
        public Gradient? Glow;
        public int[] Codes = [1, 2];
        public List<string?> Names = [];
        public List<List<float>> Rows = [];
        public List<Prize> Prizes = [];
        public Step? First;
        public Crate? Other;
        public SceneObject? Place;
        public Component? Anything;
        public Table? Table;
        public Mesh? Mesh;
        public EventList Opened = new();
        [Stored] private int secret;
        [Stored] private Dictionary<string, Dictionary<int, Prize>> shelves = [];
        /// <summary>
        /// The mark goes to the field behind the property, since fields are what is stored.
        /// </summary>
        [field: NotStored] public int Fresh { get; set; }
        [NotStored] public int Rounds;

        public Dictionary<string, Dictionary<int, Prize>> Shelves => shelves;
        public int Secret => secret;
        /// <summary>
        /// Counts the calls of OnAfterLoad, to show that a reading makes just one.
        /// </summary>
        public int Loads { get; private set; }

        public void Fill(int secret)
        {
            this.secret = secret;
            Fresh = 5;
            Rounds = 5;
        }

        /// <summary>
        /// Called through Opened, which knows it by name and hands over the stored number.
        /// </summary>
        public void Open(int times) => Rounds += times;

        void IStoredHooks.OnBeforeStore() { }

        void IStoredHooks.OnAfterLoad() => Loads++;
    }

    /// <summary>
    /// Builds "Store" with the child "Shelf" and a Crate on each. The first Crate gets a new value
    /// in each field; the second keeps its initial ones except for Enabled and Mesh, so both cases
    /// are covered. Whether the table is stored inside or as a link is up to the pathOf that the
    /// caller gives to Write.
    /// </summary>
    private static SceneObject MakeTree(Table outside)
    {
        var root = new SceneObject("Store") { Tag = "shop", Layer = 5 };
        root.Transform.LocalEuler = new(0, 180, 0);
        var shelf = new SceneObject("Shelf");
        shelf.Transform.SetParent(root.Transform, false);
        shelf.Transform.LocalPosition = new(1, 2, 3);
        // A mirrored and a flat axis have to come back as they are.
        shelf.Transform.LocalScale = new(1, -1, 0);
        shelf.SetActive(false);

        var first = root.Add<Crate>();
        var second = shelf.Add<Crate>();
        second.Enabled = false;
        first.Fill(42);
        first.IsOpen = true;
        // Needs more than 32 bits.
        first.Weight = 1L << 40;
        // Null differs from the initial "crate", so it has to be written; left out, the field
        // would come back as "crate". The same goes for the empty Codes below.
        first.Label = null;
        first.Mood = Mood.Wild;
        first.Skills = Skills.Swim | Skills.Fly;
        first.Size = new(1, 2, 3);
        first.Paint = Color.Rgb(0x123456);
        first.Target = Vector3.UnitX;
        first.Fall = Curve.Flat((0, 1), (2, 5));
        first.Glow = new();
        first.Codes = [];
        // Has a letter beyond ASCII, a null and a text that comes twice.
        first.Names = ["böse", null, "böse"];
        first.Rows = [[1, 2], [], [3]];
        first.Prizes = [new("cup", 3), new("", -1)];
        first.First = new Jump { Delay = 2, Way = Vector3.UnitY, Then = [new Step { Delay = 1 }, new Jump()] };
        first.Other = second;
        first.Place = shelf;
        first.Anything = shelf.Transform;
        first.Table = outside;
        first.Mesh = new() { Name = "tile", Positions = [Vector3.One], Triangles = [0, 0, 0] };
        // One mesh for both crates: after reading they must share one again, not have a copy each.
        second.Mesh = first.Mesh;
        first.Opened.Bound.Add(second, "Open", 3);
        // Neither the names nor the numbers are in rising order, so that sorting on the way would
        // show.
        first.Shelves["b"] = new() { [9] = new("nine", 9), [1] = new("one", 1) };
        first.Shelves["a"] = [];
        return root;
    }

    [Fact]
    public void EveryKindOfValueComesBack()
    {
        var outside = new Table { Name = "prices" };
        // The table has a path, so only a link is written, and the function given to Read turns
        // that path back into the same object.
        var stored = StoredForm.Write(MakeTree(outside), item => item == outside ? "tables/prices" : null);
        var root = (SceneObject)StoredForm.Read(stored, path => path == "tables/prices" ? outside : null);

        Assert.Equal(("Store", "shop", 5, true), (root.Name, root.Tag, root.Layer, root.IsSelfActive));
        Assert.Equal(new(0, 180, 0), root.Transform.LocalEuler);
        var shelf = root.Transform[0];
        Assert.Equal((new(1, 2, 3), new(1, -1, 0), false), (shelf.LocalPosition, shelf.LocalScale, shelf.Object.IsSelfActive));

        var first = root.Get<Crate>()!;
        var second = shelf.Object.Get<Crate>()!;
        Assert.Equal((true, false), (first.Enabled, second.Enabled));
        Assert.Equal((true, 1L << 40, null, Mood.Wild, Skills.Swim | Skills.Fly), (first.IsOpen, first.Weight, first.Label, first.Mood, first.Skills));
        Assert.Equal((new(1, 2, 3), Color.Rgb(0x123456), Vector3.UnitX), (first.Size, first.Paint, first.Target!.Value));
        // The curve was made with the point (2, 5), so it gives 5 at 2.
        Assert.Equal(5, first.Fall.At(2));
        Assert.NotNull(first.Glow);
        Assert.Empty(first.Codes);
        Assert.Equal(["böse", null, "böse"], first.Names);
        Assert.Equal([[1, 2], [], [3]], first.Rows);
        Assert.Equal([new("cup", 3), new("", -1)], first.Prizes);
        var jump = Assert.IsType<Jump>(first.First);
        Assert.Equal((2, Vector3.UnitY, 1f), (jump.Delay, jump.Way, jump.Then[0].Delay));
        Assert.IsType<Jump>(jump.Then[1]);
        Assert.Same(second, first.Other);
        Assert.Same(shelf.Object, first.Place);
        Assert.Same(shelf, first.Anything);
        Assert.Same(outside, first.Table);
        Assert.Equal([Vector3.One], first.Mesh!.Positions);
        Assert.Same(first.Mesh, second.Mesh);
        Assert.Equal(["b", "a"], first.Shelves.Keys);
        Assert.Equal([9, 1], first.Shelves["b"].Keys);
        // The secret came back through its private field. Fresh and Rounds were 5 when the tree
        // was written; they are 0 because they are not stored.
        Assert.Equal((42, 0, 0, 1), (first.Secret, first.Fresh, first.Rounds, first.Loads));
        // Runs Open(3) on the second crate. Its Rounds starts at 0, so it must be 3 now.
        first.Opened.Raise();
        Assert.Equal(3, second.Rounds);

        // What was left at its first value takes no room and comes from the constructor.
        Assert.Equal((12, "crate"), (second.Weight, second.Label));
    }

    [Fact]
    public void WhatOftenLoadsIsReadByCompiledCodeWithTheSameResult()
    {
        var stored = StoredForm.Write(MakeTree(new()));
        // Compares the values in each of the 400 rounds, so a difference would show wherever the
        // way of reading changes.
        for (var i = 0; i < 400; i++)
        {
            var crate = ((SceneObject)StoredForm.Read(stored)).Get<Crate>()!;
            Assert.Equal((42, 2, 9, "tile"), (crate.Secret, crate.Prizes.Count, crate.Shelves["b"][9].Coins, crate.Mesh!.Name));
        }
    }

    private sealed class Route : Asset
    {
        public Vector3?[] Stops = [];
        public (bool IsOpen, Vector3? Gate) End;
    }

    /// <summary>Else players would fetch it anew although nothing has changed.</summary>
    [Fact]
    public void TheSameValuesGiveTheSameFile()
    {
        var stops = new Vector3?[] { Vector3.One, null };
        var clean = StoredForm.Write(new Route { Stops = stops, End = (true, Vector3.One) });
        // Between the mark that there is a value and the value itself lies room that belongs to nobody.
        var dirty = stops.ToArray();
        // Bytes 1 to 3 of a Vector3? lie between the one-byte mark and the first float, which
        // starts at byte 4. Filling them with 7 changes no value.
        System.Runtime.InteropServices.MemoryMarshal.CreateSpan(ref Unsafe.As<Vector3?, byte>(ref dirty[0]), 4)[1..].Fill(7);
        // The files would differ if the writer copied the memory of such values as it lies.
        Assert.Equal(clean, StoredForm.Write(new Route { Stops = dirty, End = (true, dirty[0]) }));
        Assert.Equal(stops, ((Route)StoredForm.Read(clean)).Stops);
    }

    /// <summary>
    /// Declares one field but holds three numbers; going by the declared field alone would store
    /// only the first.
    /// </summary>
    [InlineArray(3)]
    private struct Laps
    {
        private int first;
    }

    /// <summary>
    /// The same with a fixed buffer, which holds four numbers behind one name.
    /// </summary>
    private unsafe struct Tires
    {
        public fixed float Wear[4];
    }

    private sealed class Race : Asset
    {
        public Laps Laps;
        public Tires Tires;
    }

    [Fact]
    public unsafe void ValuesWithAnArrayInsideAreStoredWhole()
    {
        var race = new Race();
        // The last element is set here and in Tires, as it would be the first to get lost if too
        // few bytes were stored.
        race.Laps[2] = 5;
        race.Tires.Wear[3] = 7;
        var read = (Race)StoredForm.Read(StoredForm.Write(race));
        Assert.Equal((5, 7f), (read.Laps[2], read.Tires.Wear[3]));
    }

    private sealed class OldShip : Asset
    {
        public int Speed = 1;
        public string Flag = "";
        public Mood Mood;
        public List<int> Crew = [];
        public Vector3 Place;
        public string Gone = "";
        public Step? First;
    }

    /// <summary>
    /// Takes the data of an OldShip. Speed and Crew have wider number types, Flag is no longer a
    /// text, Gone is missing, Added is new, and the order differs, so fields have to be matched by
    /// name.
    /// </summary>
    public sealed class NewShip : Asset
    {
        public double Speed;
        public int Flag = 7;
        public string Added = "added";
        public long[] Crew = [];
        public Mood Mood;
        public Vector3 Place;
        public Step? First;
    }

    [Fact]
    public void AChangedTypeTakesWhatStillFitsAndTellsWhatItDropped()
    {
        var old = new OldShip { Name = "boat", Speed = 4, Flag = "red", Mood = Mood.Wild, Crew = [3, 4], Place = Vector3.One, Gone = "gone",
            First = new Jump { Delay = 2 } };
        var stored = StoredForm.Write(old);
        // Must come between writing and reading: the data bears the name of OldShip, and Read has
        // to find NewShip under it.
        StoredForm.AddAlias(typeof(OldShip).FullName!, typeof(NewShip));

        using var log = new LogProbe("has lost");
        var ship = (NewShip)StoredForm.Read(stored, name: "fleet");
        Assert.Equal((4, 7, "added", Mood.Wild, Vector3.One), (ship.Speed, ship.Flag, ship.Added, ship.Mood, ship.Place));
        Assert.Equal([3, 4], ship.Crew);
        Assert.Equal(2, Assert.IsType<Jump>(ship.First).Delay);
        // Lost are Flag, as "red" is no number, and Gone, which has no field any more. Flag
        // therefore keeps its initial 7.
        Assert.Equal(2, log.Texts.Count);
        Assert.All(log.Texts, text => Assert.StartsWith("fleet: 'boat' has lost ", text));
    }

    [Fact]
    public void ADamagedFieldIsNamedAndTheRestGoesOn()
    {
        var root = MakeTree(new());
        root.Get<Crate>()!.Names = ["NEEDLE"];
        var stored = StoredForm.Write(root);

        // The list of names says that it is longer than everything that follows.
        var plain = StoredForm.Write(MakeTree(new()));
        Assert.NotEqual(plain, stored);
        using var log = new LogProbe("is damaged");
        var found = 0;
        // Sets one byte after another to 0x7F, from the middle on, until the damage is reported
        // for Crate.Names. Other places make the whole reading fail or harm something else, and
        // are passed over.
        for (var i = stored.Length / 2; i < stored.Length && found == 0; i++)
        {
            var broken = stored.ToArray();
            broken[i] = 0x7F;
            SceneObject copy;
            try
            {
                copy = (SceneObject)StoredForm.Read(broken, name: "store.bundle");
            }
            catch (DamagedException)
            {
                continue;
            }

            if (log.Texts.FirstOrDefault(text => text.Contains("Crate.Names")) is not { } line) continue;
            found++;
            Assert.StartsWith("store.bundle: 'Store' is damaged at Crate.Names: ", line);
            // The child and the other fields must come back although Names could not be read.
            Assert.Equal("Shelf", copy.Transform[0].Name);
            Assert.True(copy.Get<Crate>()!.IsOpen);
        }

        Assert.Equal(1, found);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void DamagedBytesNeitherCrashNorHang(int seed)
    {
        var stored = StoredForm.Write(MakeTree(new()));
        var dice = new Dice((ulong)seed);
        for (var round = 0; round < 1500; round++)
        {
            var broken = Damage(stored, dice);
            // DamagedException is the one failure that is allowed; any other exception, from
            // reading or from the stage, fails the test.
            try
            {
                // Damage may also turn the root into some other kind of object, which cannot be
                // placed in a world.
                if (StoredForm.Read(broken) is not SceneObject tree) continue;
                // What comes out can be used: it lives, draws nothing wrong and dies.
                using var stage = new Stage();
                stage.World.Instantiate(tree);
                stage.Frames();
            }
            catch (DamagedException)
            {
            }
        }
    }

    [Fact]
    public void WhatTheGraphicsCardTrustsIsSoundAfterAnyDamage()
    {
        var dice = new Dice(9);
        var mesh = StoredForm.Write(new Mesh { Positions = [Vector3.Zero, Vector3.UnitX, Vector3.UnitY], Triangles = [0, 1, 2] });
        var texture = StoredForm.Write(new Texture(3, 2));
        var named = StoredForm.Write(new Texture(3, 2) { Name = "sky pixels" });
        for (var round = 0; round < 1500; round++)
        {
            foreach (var whole in new[] { mesh, texture, named })
            {
                try
                {
                    var asset = StoredForm.Read(Damage(whole, dice));
                    // Whole, it has 3 * 2 pixels. Damage may alter the width, the height or the
                    // pixels, but what is read must still agree with itself.
                    if (asset is Texture read) Assert.Equal(read.Width * read.Height * read.BytesPerPixel, read.Pixels.Length);
                    // Corners are indices into the positions, so in the whole mesh they run from 0
                    // to 2.
                    if (asset is Mesh { Triangles: { } corners, Positions: { } positions })
                        Assert.All(corners, corner => Assert.InRange(corner, 0, positions.Count - 1));
                }
                catch (DamagedException)
                {
                }
            }
        }
    }

    [Fact]
    public void SomethingThatHoldsItselfIsRefusedWhenItIsBuilt()
    {
        var jump = new Jump();
        // Steps are stored within each other, so a step that holds itself would never come to an
        // end. Write has to notice this and name the object and the field.
        jump.Then.Add(jump);
        var root = new SceneObject("Knot");
        root.Add<Crate>().First = jump;
        var error = Assert.Throws<ArgumentException>(() => StoredForm.Write(root));
        Assert.Contains("Knot, Crate.First", error.Message);
    }

    /// <summary>
    /// Returns a copy with one to three changes and leaves the given bytes alone. A change is a
    /// flipped bit, a random byte, 0xFF, one to eight bytes cut out, or six put in. Nothing is
    /// changed at eight bytes or fewer, so at least one byte always remains.
    /// </summary>
    internal static byte[] Damage(byte[] whole, Dice dice)
    {
        var broken = whole.ToList();
        for (var count = dice.Range(1, 4); count > 0 && broken.Count > 8; count--)
        {
            // Range leaves out its upper end, so the place is a valid index, and the default below
            // is the number 4.
            var place = dice.Range(0, broken.Count);
            switch (dice.Range(0, 5))
            {
                case 0: broken[place] ^= (byte)(1 << dice.Range(0, 8)); break;
                case 1: broken[place] = (byte)dice.Range(0, 256); break;
                case 2: broken[place] = 0xFF; break;
                // Near the end fewer bytes may be left than the dice ask for.
                case 3: broken.RemoveRange(place, Math.Min(dice.Range(1, 9), broken.Count - place)); break;
                default: broken.InsertRange(place, Encoding.ASCII.GetBytes("\u007f\u0001text")); break;
            }
        }

        return [.. broken];
    }

    [Fact]
    public void ATypeWhoseNameHasNoEndIsNone()
    {
        var stored = new MemoryStream();
        var to = new BinaryWriter(stored);
        // Taken from a real stored form, so that the bytes are not refused for their version
        // before the name is read.
        var version = StoredForm.Write(new TextAsset())[0];
        to.Write([version, 0, 1]);
        // Names an array of arrays, 20,000 levels deep. It must be refused with a DamagedException
        // and not be followed until the stack runs out.
        to.Write("Engine.Transform" + string.Concat(Enumerable.Repeat("[]", 20_000)));
        to.Write(new byte[4]);
        Assert.Throws<DamagedException>(() => StoredForm.Read(stored.ToArray()));
    }
}
