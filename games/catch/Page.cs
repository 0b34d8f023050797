using System.Numerics;
using Engine;
using Kesh;

namespace Client.Games;

internal sealed class CatchPage : GamePage
{
    public override string Name => "catch";

    public override string About => "a basket for all that falls";

    public override Tile Tile => new("Catch", "basket", "green", "Quick");

    public override GameEntry Game => Catch.Instance;

    public override int Levels => 6;

    public override LossText Loss => new("Splat!", "Three of them lie on the ground.", "Look at the shadows: they tell where to stand.");

    /// <summary>Goes to where the next good thing comes down.</summary>
    protected override void Win(GamePlayer player) => player.Follow(() => NextOne(player), () => player.World.Find("Caught 5") is { } last && last.Get<Image>()!.Color == Color.White);

    /// <summary>Stands where she is.</summary>
    protected override void Lose(GamePlayer player) => player.Seconds(1);

    private static Vector2 NextOne(GamePlayer player)
    {
        var falling = player.World.FindAll<GameLuaBehaviour>().Where(part => part.Name == "Thing(Clone)" && part.isUpdate).MinBy(part => part.Transform.Position.Y);
        var shadow = falling == null ? null : falling.Transform.Find("Shadow");
        return player.PointOf(new Vector3(shadow is { Position.Y: > -10 } seen ? seen.Position.X : falling == null ? 0 : falling.Transform.Position.X, -4, 0));
    }
}
