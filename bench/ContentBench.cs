/*
 * Measures how fast stored content becomes objects again. Loading builds a tree of scene objects
 * and a table of records, writes both to memory once, and yields two measures over that data. The
 * tree is read from a bundle and compared with copying the template; the table is read from its
 * stored form and compared with JSON.
 */
using System.Text.Json;

namespace Bench;

[Area("content")]
public static class ContentBench
{
    /// <summary>
    /// Besides plain values it holds references to a component and a transform, so reading and
    /// copying must also restore links.
    /// </summary>
    public sealed class Marker : Component
    {
        public int Number;
        public float Speed;
        public string Label = "";
        public Vector3 Way;
        public Marker? Next;
        public Transform? Target;
    }

    public sealed class Prices : Asset
    {
        public List<Price> List = [];
    }

    /// <summary>
    /// The private fields carry the stored form, while the public properties give JsonSerializer
    /// the same values, as it skips private fields by default.
    /// </summary>
    [Stored]
    public sealed class Price
    {
        public int Id { get => id; set => id = value; }
        public string Name { get => name; set => name = value; }
        public float Coins { get => coins; set => coins = value; }
        public int[] Bonus { get => bonus; set => bonus = value; }

        [Stored] private int id;
        [Stored] private string name = "";
        [Stored] private float coins;
        [Stored] private int[] bonus = [];
    }

    public static IEnumerable<Measure> Loading()
    {
        var template = new SceneObject("root");
        Marker? last = null;
        // With the root these make 10,000 nodes. Names repeat after 50, so node 73 is called "node
        // 23".
        for (var i = 0; i < 9_999; i++)
        {
            var node = new SceneObject("node " + i % 50);
            node.Transform.SetParent(template.Transform, false);
            node.Transform.LocalPosition = new(i, 0, 1);
            var marker = node.Add<Marker>();
            marker.Number = i;
            marker.Label = "label";
            // Links each marker to the one before it, the first to null, so references run across
            // the whole tree.
            marker.Next = last;
            marker.Target = template.Transform;
            last = marker;
        }

        var store = new AssetStore();
        var data = Bundle.Write([("tree", StoredForm.Write(template))]);
        yield return new("10,000 nodes from a bundle", () =>
        {
            // Opened and disposed in every run, so no run starts from a bundle left open by
            // another.
            using var bundle = Bundle.FromBytes(store, data)!;
            bundle.First<SceneObject>();
        }, "copied", () => template.Copy(), 4);

        var prices = new Prices();
        // Record 3, for example, gets Coins of about 0.4286 and Bonus [3, 4].
        for (var i = 0; i < 5_000; i++) prices.List.Add(new() { Id = i, Name = "thing " + i, Coins = i / 7f, Bonus = [i, i + 1] });
        var stored = StoredForm.Write(prices);
        var json = JsonSerializer.SerializeToUtf8Bytes(prices.List);
        yield return new("a table of 5,000 records", () => StoredForm.Read(stored), "from JSON", () => JsonSerializer.Deserialize<List<Price>>(json), 1);
    }
}
