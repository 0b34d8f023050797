namespace Client.Gallery;

/// <summary>An island that one walks over by tapping. All of it comes from data tables.</summary>
internal sealed class MapPage : LuaPage
{
    public override string Name => "map";

    public override string About => "an island to walk on, made from data tables";

    public override Tile Tile => new("Treasure Map", "compass", "teal");

    public override IReadOnlyDictionary<string, Action<Stage>> Players { get; } = new Dictionary<string, Action<Stage>>
    {
        ["try"] = FindAll,
    };

    private static void FindAll(Stage stage)
    {
        stage.Until(() => stage.World.Find("Captain") != null, 60, "the captain");
        var said = stage.Find("Map signs/Panel").Transform.Object.GetBelow<Text>()!;
        // The gift lies in a pond, and a sheep stands before the chest.
        foreach (var (x, y, expected) in new[] { (2, 2, "No way"), (7, 7, "sheep"), (7, 7, "gold"), (7, 2, "Honey"), (7, 0, "Whoosh"), (2, 2, "everything") })
        {
            stage.Seconds(1);
            var place = stage.World.MainCamera!.WorldToScreen(stage.Find($"{x}_{y}").Transform.Position);
            stage.Press(place.X, place.Y);
            stage.Until(() => said.Content.Contains(expected), 30, $"'{expected}' at {x}_{y}");
        }
    }
}
