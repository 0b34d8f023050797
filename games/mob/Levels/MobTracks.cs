using System.Text.Json;

namespace Content.Games;

/// <summary>The level file: four rows a level, for the left, the middle and the right lane, and for the track itself.</summary>
public static class MobTracks
{
    /// <summary>A piece of track: what stands on its lanes, and what kind it is.</summary>
    private sealed record Piece(string Left, string Middle, string Right, string Kind = "NoGap");

    /// <param name="Area">Where the last fight is.</param>
    /// <param name="HasFortLeft">The other last gate ends everything.</param>
    private sealed record Track(int Area, bool HasFortLeft, params Piece[] Pieces);

    private static readonly Track[] Tracks =
    [
        // Blue is good. The skull is not.
        new(1, true, new("AddPeople/5", "", "SubPeople/1"), new("SubPeople/2", "", "AddPeople/4")),

        // A saw stands before the better gate.
        new(2, false, new("AddPeople/6", "", "SubPeople/2"), new("", "GuDingChiLun", ""), new("SubPeople/5", "", "AddYear/900")),

        // Some must be given away for the way to be free.
        new(3, true, new("AddPeople/9", "", "AddDay/900"), new("", "SpawnEnemy/5", ""), new("SubPeople/9", "", "AddPeople/6")),

        // Mind the gap, and what comes round.
        new(4, false, new("SubYear/1", "", "AddPeople/12"), new("", "", "", "LeftGap"), new("AddYear/1500", "", "SubPeople/12"), new("ChuiZi", "", "AddPeople/3")),

        // All of it.
        new(5, true, new("AddPeople/9", "", "SubPeople/3"), new("", "ShuiPingYiDongChiLun", ""), new("AddYear/2100", "", "SubYear/9"), new("", "", "", "RightGap"), new("SubPeople/30", "", "AddPeople/8")),

        // Strength: the last wall gives way to those who are more.
        new(6, false, new("AddPeople/4", "", "AddYear/600"), new("", "ShuangTouZhuanZi", ""), new("AddPeople/9", "", "SubYear/2"), new("", "SpawnEnemy/9", "")),
    ];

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
