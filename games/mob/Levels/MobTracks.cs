using System.Text.Json;

namespace Content.MobGame;

/// <summary>The level file: four rows a level, for the left, the middle and the right lane, and for the track itself.</summary>
public static class MobTracks
{
    /// <summary>A piece of track: what stands on its lanes, and what kind it is.</summary>
    private sealed record Piece(string Left, string Middle, string Right, string Kind = "NoGap");

    /// <param name="Area">Where the last fight is.</param>
    /// <param name="HasFortLeft">The other last gate ends everything.</param>
    private sealed record Track(string Name, string Hint, int Area, bool HasFortLeft, params Piece[] Pieces);

    private static readonly Track[] Tracks =
    [
        // Blue is good. The bomb is not.
        new("Blue Is Good", "Hold and steer", 1, true, new("SubPeople/1", "", "AddPeople/5"), new("AddPeople/4", "", "SubPeople/2")),

        // New hats, behind a saw.
        new("New Hats", "Years bring new hats", 2, true, new("AddPeople/7", "", "SubPeople/2"), new("", "GuDingChiLun", ""),
            new("SubPeople/4", "", "AddYear/500")),

        // Red ones stand in the way: bring more than they are.
        new("Red Camp", "Be more than the red ones", 3, false, new("AddPeople/9", "", "SubYear/100"), new("", "SpawnEnemy/5", ""),
            new("SubPeople/9", "", "AddPeople/6")),

        // Mind the gap, and what comes round.
        new("Mind the Gap", "Steer round gaps and hammers", 4, false, new("SubYear/100", "", "AddPeople/12"), new("", "", "", "LeftGap"),
            new("AddYear/1000", "", "SubPeople/12"),
            new("ChuiZi", "", "AddPeople/3")),

        // Sometimes both are red.
        new("Two Evils", "Both are red? Take the smaller one", 5, true, new("SubPeople/2", "", "SubPeople/1"), new("SubPeople/3", "", "AddPeople/18"),
            new("", "ShuiPingYiDongChiLun", ""),
            new("SubPeople/11", "", "SubPeople/3"), new("AddYear/1800", "", "SubYear/200")),

        // Strength: the last wall gives way to those who are more.
        new("Tug of War", "Many push harder", 6, false, new("AddPeople/4", "", "AddYear/500"), new("", "ShuangTouZhuanZi", ""),
            new("AddPeople/9", "", "SubYear/600"),
            new("", "SpawnEnemy/9", "")),

        // Who is old enough can afford to lose some years.
        new("Young Again", "Get old first, then lose some years", 7, false, new("AddPeople/1", "", "AddYear/1200"), new("", "", "", "RightGap"),
            new("SubPeople/4", "", "SubYear/600"),
            new("AddPeople/14", "", "SubPeople/2"), new("", "SpawnEnemy/8", "")),

        // One side, then the other.
        new("Left, Right, Left", "Look ahead: one danger after the other", 8, true, new("SubYear/100", "", "AddPeople/10"), new("ChuiZi", "", ""),
            new("", "", "", "LeftGap"),
            new("AddPeople/9", "", "SubPeople/8"), new("", "", "ChuiZi"), new("AddYear/1000", "", "SubYear/100")),

        // Camp after camp: count before you choose.
        new("Count the Camps", "Count the red ones before you choose", 9, false, new("AddPeople/9", "", "AddYear/1000"), new("", "SpawnEnemy/7", ""),
            new("AddYear/500", "", "AddPeople/10"),
            new("", "SpawnEnemy/10", ""), new("SubPeople/5", "", "AddPeople/5")),

        // All of it.
        new("All of It", "", 10, true, new("AddPeople/12", "", "SubPeople/3"), new("", "ShuangTouZhuanZi", ""), new("SubYear/900", "", "AddYear/2100"),
            new("", "", "", "RightGap"), new("SubPeople/30", "", "AddPeople/20"),
            new("", "ShuiPingYiDongChiLun", ""), new("", "SpawnEnemy/8", "")),
    ];

    public static IEnumerable<string> Names => Tracks.Select(track => track.Name);

    public static IEnumerable<string> Hints => Tracks.Select(track => track.Hint);

    [Scene("divivezeri/mobages/data/json/levelconfig.json")]
    public static TextAsset Levels() => new(JsonSerializer.Serialize(Tracks.SelectMany((track, number) => new[]
    {
        Row(track, number, piece => piece.Left, track.HasFortLeft ? "" : "skeleton"),
        Row(track, number, piece => piece.Middle, $"area/{track.Area}"),
        Row(track, number, piece => piece.Right, track.HasFortLeft ? "skeleton" : ""),
        Row(track, number, piece => piece.Kind, ""),
    }))) { Name = "levelconfig" };

    private static Dictionary<string, string> Row(Track track, int number, Func<Piece, string> cell, string last)
    {
        var row = new Dictionary<string, string> { ["Level"] = $"{number + 1}" };
        for (var i = 0; i < track.Pieces.Length; i++) row[$"Track{i + 1}"] = cell(track.Pieces[i]);
        row["Bomb"] = last;
        return row;
    }
}
