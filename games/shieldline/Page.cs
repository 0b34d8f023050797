using System.Numerics;
using Engine;
using Kesh;

namespace Client.Games;

internal sealed class ShieldLinePage : GamePage
{
    public override string Name => "shieldline";

    public override string About => "draw a line that protects a friend from what falls";

    public override Tile Tile => new("Shield Line", "pencil", "yellow", "Draw");

    public override GameEntry Game => ShieldLine.Instance;

    public override int Levels => 5;

    public override LossText Loss => new("Ouch!", "Something found a way past your line.", "Things also roll: close the sides as well.");

    /// <summary>Follows the dots.</summary>
    protected override void Win(GamePlayer player)
    {
        var way = player.Find("Way");
        player.Drag(1.2f, [.. Enumerable.Range(0, way.ChildCount).Select(i => player.PointOf(way[i]))]);
    }

    /// <summary>Draws into the grass beside the friend.</summary>
    protected override void Lose(GamePlayer player) =>
        player.Drag(0.5f, player.PointOf(new Vector3(-3.9f, -2.5f, 0)), player.PointOf(new Vector3(-2.8f, -0.5f, 0)));
}
