using System.Numerics;
using Engine;
using Kesh;
using Targets;

namespace Client.Games;

internal sealed class TargetsPage : GamePage
{
    public override string Name => "targets";

    public override string About => "a carousel full of balloons, and a few darts";

    public override Tile Tile => new("Carousel", "red balloon", "violet", "Quick");

    public override GameEntry Game => TargetsEnter.Instance;

    public override int Levels => 5;

    public override LossText Loss => new("Fair's over!", "A few balloons still go round.", "Wait until one comes to the front, then tap.");

    public override string[] Crew => ["clown", "girl", "duck"];

    public override Transform? FindHero(World game, bool isWon) => game.Find("Barker") is { } barker ? barker.Transform : null;

    /// <summary>Taps what is wanted as soon as it is in front.</summary>
    protected override void Win(GamePlayer player)
    {
        for (var tries = 0; tries < 400 && player.World.Find("Want 1") != null && Game.State() == GAME_STATE.PLAYING; tries++)
        {
            Image[] open = [.. Enumerable.Range(1, 9).Select(i => player.World.Find($"Want {i}")).OfType<SceneObject>().Select(slot => slot.Get<Image>()!).Where(slot => slot.Color != Color.White)];
            if (open.Length == 0) return;
            // Where the order counts, the next one is larger.
            var large = open.FirstOrDefault(slot => slot.Transform.LocalScale.X > 1.1f);
            var wanted = (large == null ? open : [large]).Select(slot => slot.Sprite!.Name).ToArray();
            var next = player.World.FindAll<SphereCollider>()
                .Where(ball => ball.Transform.Position.Z < -0.6f && wanted.Any(name => name.EndsWith(ball.Name, StringComparison.Ordinal))).MinBy(ball => ball.Transform.Position.Z);
            if (next == null) player.Seconds(0.05f);
            else
            {
                player.Press(next.Transform.ToWorld(next.Offset));
                player.Seconds(0.15f);
            }
        }
    }

    /// <summary>Throws all darts into the sky.</summary>
    protected override void Lose(GamePlayer player)
    {
        for (var i = 0; i < 20 && Game.State() == GAME_STATE.PLAYING; i++)
        {
            player.Press(new Vector2(40, 700));
            player.Seconds(0.1f);
        }
    }
}
