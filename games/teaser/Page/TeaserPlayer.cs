using System.Numerics;
using KeshPuzzlewick.Scripts.Level;

namespace Client.Games;

/// <summary>Answers the questions as a person does who knows them, and as one who does not.</summary>
public sealed class TeaserPlayer(GamePlayer player)
{
    /// <summary>What solves each question, and what one tries first.</summary>
    public static readonly IReadOnlyList<(Action<TeaserPlayer> Right, Action<TeaserPlayer> Wrong)> Solutions =
    [
        (p => p.Tap("door"), p => p.Tap("key")),
        (p => p.Tap("ice cream", 6), p => p.Tap("umbrella")),
        (p => p.Tap("sun"), p => p.Tap("drum")),
        (p => p.Drag("fan", "Place"), p => p.Tap("socket")),
        (p => p.Tap("6"), p => p.Tap("5")),
        (p => p.DropAndShake("strawberry"), p => p.Drag("fish", "Target")),
        (p => p.Tap("hand"), p => p.Tap("bear")),
        (p => p.Turn(3), p => p.Turn(1)),
        (p => p.Pull("cat", 320), p => p.Tap("ladder")),
        (p => p.Tap("stop sign"), p => p.Tap("raft")),
    ];

    private Camera Eye => player.World.MainCamera!;

    public void Solve(int level) => Solutions[level - 1].Right(this);

    public void Stumble(int level) => Solutions[level - 1].Wrong(this);

    public void Tap(string name, int times = 1)
    {
        var place = player.PointOf(player.Find(name));
        for (var i = 0; i < times; i++)
        {
            player.Press(place);
            player.Seconds(0.1f);
        }
    }

    public void Drag(string name, string to, float seconds = 0.5f) => player.Drag(player.Find(name), player.Find(to).Position, seconds);

    public void Drag(string name, float x, float y, float seconds = 0.5f) => player.Drag(player.Find(name), new Vector3(x, y, 0), seconds);

    /// <summary>Upwards, in dots of the screen.</summary>
    public void Pull(string name, float dots)
    {
        var from = player.PointOf(player.Find(name));
        player.Drag(0.6f, from, from + new Vector2(0, dots));
    }

    public void DropAndShake(string name)
    {
        Drag(name, "Target");
        player.Seconds(1.2f);
        player.World.Input.Acceleration = new(2.2f, -1, 0);
        player.Seconds(0.3f);
        player.World.Input.Acceleration = new(0, -1, 0);
        player.Seconds(2);
    }

    /// <summary>Turns the cards until that one is on top, and asks.</summary>
    public void Turn(int card)
    {
        var stack = player.PointOf(new Vector3(1.9f, -0.6f, 0));
        while (player.Find<MatchLevelBehavior0>().TopIndex != card)
        {
            player.Press(stack);
            player.Seconds(0.6f);
        }

        Tap("Ask");
    }

    /// <summary>Two fingers, from near each other to far apart or the other way.</summary>
    public void Pinch(float from, float to)
    {
        var (screen, middle) = (player.World.Device.Worlds, player.World.Device.ScreenSize / 2);
        screen.PointerDown(middle - new Vector2(from / 2, 0));
        screen.PointerDown(middle + new Vector2(from / 2, 0), 1);
        player.Seconds(0.05f);
        for (var step = 1; step <= 30; step++)
        {
            var half = new Vector2(float.Lerp(from, to, step / 30f) / 2, 0);
            screen.PointerMove(middle - half);
            screen.PointerMove(middle + half, 1);
            player.Seconds(1 / 60f);
        }

        screen.PointerUp(middle);
        screen.PointerUp(middle, 1);
        player.Seconds(0.05f);
    }
}
