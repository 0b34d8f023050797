namespace Client.Gallery;

/// <summary>
/// A dancer of beads who falls apart at a touch, onto things that tell a script what hits them. Written in Lua: content/Scripts/beads.lua.
/// </summary>
internal sealed class BeadsPage : LuaPage
{
    public override string Name => "beads";

    public override string About => "a dancer of beads, and a drum and a hoop whose script hears each of them";

    public override Tile Tile => new("Bead Dancer", "clown", "rose");

    public override IReadOnlyDictionary<string, Action<Stage>> Players { get; } = new Dictionary<string, Action<Stage>> { ["try"] = LetGo };

    private static void LetGo(Stage stage)
    {
        stage.Until(() => stage.World.Find("Front/Count") != null, 60, "the dancer");
        stage.Seconds(1);
        var count = stage.Find("Front/Count").Get<Text>()!;
        for (var turn = 0; turn < 2; turn++)
        {
            stage.Press(360, 640);
            stage.Until(() => Heard(0) > 20 && Heard(1) > 5, 10, "beads on the drum, and through the hoop");
            stage.Press(360, 640);
            stage.Until(() => Heard(0) == 0, 5, "the next dancer");
            stage.Seconds(1);
        }

        // "31 on the drum, 12 through the hoop"
        int Heard(int place) =>
            count.Content.Split(", ") is { Length: 2 } said && int.TryParse(said[place].Split(' ')[0], out var number) ? number : 0;
    }
}
