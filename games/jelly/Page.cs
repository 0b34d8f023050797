using DorivUdud;

namespace Client.Games;

internal sealed class JellyPage : GamePage
{
    public override string Name => "jelly";

    public override string About => "drop jellies into a glass and stay below the line";

    public override Tile Tile => new("Jelly Drop", "jelly cube", "rose", "Puzzle");

    public override GameEntry Game => DorivUdudEnter.Instance;

    public override int Levels => 3;

    public override LossText Loss => new("Wobble!", "One jelly pokes out over the line.", "Long ones need less room when they lie.");

    protected override void Win(GamePlayer player)
    {
        Drop(player, "Slot 1");
        Drop(player, "Slot 2");
    }

    /// <summary>A bar that stands is higher than the line.</summary>
    protected override void Lose(GamePlayer player)
    {
        player.Press("Slot 1/Turn");
        player.Seconds(0.5f);
        Drop(player, "Slot 1");
        Drop(player, "Slot 2");
    }

    private static void Drop(GamePlayer player, string slot)
    {
        player.Drag(player.Find(slot)[0], new Vector3(0, 2, 0), 0.8f);
        player.Seconds(1.5f);
    }
}
