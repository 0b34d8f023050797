/*
 * Describes a board puzzle to the pages around it and plays it by itself, to a win or a loss. Both
 * runs are fixed scripts that name an officer and a target point, and Move turns each step into a
 * drag.
 */
using DuZhuTa;

namespace Client.Games;

internal sealed class PolicePage : GamePage
{
    public override string Name => "police";

    public override string About => "surround a thief before he is out of town";

    public override Tile Tile => new("Police Trap", "police officer", "teal", "Puzzle");

    public override GameEntry Game => DuZhuTaEnter.Instance;

    public override int Levels => 5;

    public override float Farewell => 2.2f;

    public override LossText Loss => new("He got away!", "He was faster at the way out.", "Stand in his way instead of running after him.");

    protected override void Win(GamePlayer player)
    {
        Move(player, "Officer 1", "Point B1");
        Move(player, "Officer 2", "Point B2");
        Move(player, "Officer 2", "Point A2");
    }

    /// <summary>Runs the other way.</summary>
    protected override void Lose(GamePlayer player)
    {
        Move(player, "Officer 2", "Point C3");
        Move(player, "Officer 2", "Point C4");
        Move(player, "Officer 2", "Point C3");
        Move(player, "Officer 2", "Point C4");
    }

    private static void Move(GamePlayer player, string officer, string point)
    {
        player.Drag(0.4f, player.PointOf(player.Find(officer)), player.PointOf(player.Find(point)));
        // Longer than the half second a figure glides, so the next drag starts where the officer
        // has come to rest.
        player.Seconds(0.8f);
    }
}
