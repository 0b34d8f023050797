/*
 * Checks what a copy of an object tree takes along: stored fields are copied deeply, links into
 * the tree lead to the copy's own parts, and links out of it stay as they are. Record, Pair and
 * Holder offer fields of different kinds for this, nested, private and unstored ones among them,
 * while Copier starts further copies from its hooks. The tests build a source, copy it through
 * SceneObject.Copy or World.Instantiate, and compare the two.
 */
namespace Tests.Objects;

public sealed class CloneTests
{
    [Stored]
    public sealed class Record
    {
        public int Number;
        public Transform? Target;
        public List<Record> Inner = [];
    }

    [Stored]
    public struct Pair
    {
        public Transform? Link;
        public int Count;
    }

    public sealed class Holder : Component, IStoredHooks
    {
        public int Number;
        public Transform? Inside;
        public Transform? Outside;
        public List<Record> Records = [];
        public Pair[] Pairs = [];
        public Action? Handler;
        [Stored] private string secret = "";
        private string forgotten = "";
        [NotStored] public int Loads;

        /// <summary>
        /// The setter fills both fields and the getter joins them, so a source set to "s" reads
        /// "ss", and a copy that took only the stored field reads "s".
        /// </summary>
        public string Secrets
        {
            get => secret + forgotten;
            set => secret = forgotten = value;
        }

        public void OnBeforeStore() => Number++;

        public void OnAfterLoad() => Loads++;
    }

    /// <summary>
    /// Both hooks copy another tree while the copy of their own is still under way, so the inner
    /// copy must not disturb the links the outer one has yet to set.
    /// </summary>
    public sealed class Copier : Component, IStoredHooks
    {
        public SceneObject? Other;
        public Copier? Self;
        [NotStored] public SceneObject? Made;

        public void OnBeforeStore() => Copy();

        public void OnAfterLoad() => Made = Copy();

        private SceneObject? Copy() => Other == null ? null : Other.Copy();
    }

    [Fact]
    public void HooksMayCopyOtherTreesThemselves()
    {
        var source = new SceneObject("source");
        var other = new SceneObject("other");
        var copier = source.Add<Copier>();
        copier.Other = other;
        copier.Self = copier;
        var copy = source.Copy().Get<Copier>()!;
        Assert.Same(copy, copy.Self);
        // The other tree is not part of the source, so the link still leads to the original,
        // although the hooks have copied that tree meanwhile.
        Assert.Same(other, copy.Other);
        Assert.Equal("other(Clone)", copy.Made!.Name);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(300)] // the compiled way must agree with the first one
    public async Task StoredFieldsAreCopiedDeeplyAndLinksReaimed(int copies)
    {
        using var stage = new Stage();
        var outside = stage.World.Create("outside").Transform;
        var root = new SceneObject("root");
        var child = new SceneObject("child");
        child.Transform.SetParent(root.Transform);
        var holder = root.Add<Holder>();
        holder.Inside = child.Transform;
        holder.Outside = outside;
        holder.Secrets = "s";
        holder.Handler = () => { };
        // Links at two depths: the record points to the child, the one inside it to the root.
        holder.Records.Add(new() { Number = 7, Target = child.Transform, Inner = { new() { Target = root.Transform } } });
        holder.Pairs = [new() { Link = child.Transform, Count = 3 }];

        Holder copy = null!;
        for (var i = 0; i < copies; i++) copy = stage.World.Instantiate(holder);
        if (copies > 100)
        {
            // The copies in the loop may all have been made before compiling ended, so it is
            // awaited and one more copy is made for the checks below.
            await holder.Shape.Copier.Compiling!;
            copy = stage.World.Instantiate(holder);
        }

        Assert.Equal("root(Clone)", copy.Name);
        Assert.Same(copy.Transform[0], copy.Inside);
        Assert.Same(outside, copy.Outside);
        Assert.Equal((7, copy.Transform[0]), (copy.Records[0].Number, copy.Records[0].Target));
        Assert.Same(copy.Transform, copy.Records[0].Inner[0].Target);
        Assert.NotSame(holder.Records[0], copy.Records[0]);
        Assert.Equal((copy.Transform[0], 3), (copy.Pairs[0].Link, copy.Pairs[0].Count));
        Assert.Equal("s", copy.Secrets);
        // Handler is public like the stored fields, but a delegate is not carried over.
        Assert.Null(copy.Handler);
        // Loads is not stored, so each copy counts from zero and sees its own load only, however
        // many were made before.
        Assert.Equal(1, copy.Loads);
        // OnBeforeStore may raise Number only before the field is read; raised afterwards, the
        // source would be one ahead of its copy.
        Assert.Equal(holder.Number, copy.Number);
    }

    [Fact]
    public void ALiveObjectIsCopiedAsItStandsNow()
    {
        using var stage = new Stage();
        var parent = stage.World.Create("parent");
        parent.Transform.Position = new(1, 2, 3);
        var item = stage.World.Create("item", parent.Transform);
        item.Transform.LocalPosition = Vector3.UnitX;
        item.Tag = "Ball";
        item.Layer = 5;
        stage.World.Create("hidden", item.Transform).SetActive(false);

        var free = stage.World.Instantiate(item);
        // Without a parent the copy keeps its place in the world: (1, 2, 3) of the parent plus (1,
        // 0, 0) of its own.
        Assert.Equal(new(2, 2, 3), free.Transform.Position);
        Assert.Equal(("Ball", 5, false), (free.Tag, free.Layer, free.Transform[0].Object.IsActive));
        // With a parent given, it is the local position that is kept.
        Assert.Equal(Vector3.UnitX, stage.World.Instantiate(item, parent.Transform).Transform.LocalPosition);
        // A position that is passed in counts in the world, not from the parent at (1, 2, 3).
        Assert.Equal(new(9, 0, 0), stage.World.Instantiate(item, new Vector3(9, 0, 0), null, parent.Transform).Transform.Position);
    }
}
