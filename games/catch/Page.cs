using System.Numerics;
using Engine;
using Kesh;

namespace Client.Games;

internal sealed class CatchPage : GamePage
{
    public override string Name => "catch";

    public override string About => "a basket for all that falls";

    public override Tile Tile => new("Catch", "basket", "orange", "Tumble");

    public override GameEntry Game => Catch.Instance;

    public override int Levels => 6;

    public override string Cheer => "Nice catch!";

    public override LossText Loss => Game.World?.Find("Bombed") != null
        ? new("Boom!", "That was a bomb.", "Step aside: bombs have a red shadow.")
        : new("Splat!", "Three of them lie on the ground.", "Look at the shadows: they tell where to stand.");

    public override string[] Crew => ["girl", "farmer", "chicken"];

    /// <summary>One for each heart that is left.</summary>
    public override int CountStars(float seconds) => Enumerable.Range(1, 3).Count(i => IsBright($"Heart {i}"));

    public override Transform? FindHero(World game, bool isWon) => game.Find("Catcher") is { IsDestroyed: false } catcher ? catcher.Transform.Find("Toy") : null;

    /// <summary>Goes to where the next good thing comes down.</summary>
    protected override void Win(GamePlayer player) => player.Follow(() => NextOne(player), () => IsBright("Caught 5"));

    /// <summary>Keeps away from it.</summary>
    protected override void Lose(GamePlayer player) => player.Follow(() => NextOne(player) is var next ? next with { X = next.X < 360 ? 660 : 60 } : default, () => CountStars(0) == 0);

    private bool IsBright(string picture) => Game.World?.Find(picture) is { } found && found.Get<Image>()!.Color == Color.White;

    private static Vector2 NextOne(GamePlayer player)
    {
        var falling = player.World.FindAll<GameLuaBehaviour>().Where(part => part.Name == "Thing(Clone)" && part.isUpdate).MinBy(part => part.Transform.Position.Y);
        var shadow = falling == null ? null : falling.Transform.Find("Shadow");
        return player.PointOf(new Vector3(shadow is { Position.Y: > -10 } seen ? seen.Position.X : falling == null ? 0 : falling.Transform.Position.X, -4, 0));
    }
}
