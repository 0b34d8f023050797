using DiviveZeri.JaroHostageRig;

namespace Client.Games;

public sealed class RigPage : GamePage
{
    public override string Name => "rig";

    public override string About => "balloons, gears and springs lift the cage off a friend";

    public override Tile Tile => new("Cage Lift", "yellow balloon", "violet", "Puzzle");

    public override GameEntry Game => HostageRigEnter.Instance;

    public override int Levels => 7;

    public override LossText Loss => new("Still locked up!", "Your friend is still in there.", "What has the same colour snaps together.");

    public override string[] Crew => ["girl", "postman", "gardener"];

    public override float QuickWin => 12;

    public override Transform? FindHero(World game, bool isWon) => game.Find<Ele_Hostage>()?.Transform;

    protected override void Win(GamePlayer player)
    {
        player.Seconds(1);
        foreach (var step in player.Find<SampleQuibLevel>().solution) Put(player, step);
    }

    /// <summary>Looks on until the fuse has burnt down.</summary>
    protected override void Lose(GamePlayer player) => player.Until(() => player.Find<Ele_Hostage>().isDie, 60, "the spy");

    /// <param name="step">A piece and a magnet: "Hook>Ring 1".</param>
    public static void Put(GamePlayer player, string step)
    {
        var names = step.Split('>');
        var level = player.Find<SampleQuibLevel>().Transform;
        var piece = level.FindDeep(names[0])!.Object.Get<Ele2_Draggable>()!;
        var way = level.FindDeep(names[1])!.Position - piece.Transform.Position;
        player.Drag(1, player.PointOf(piece.Grip), player.PointOf(piece.Grip + way));
        player.Seconds(0.5f);
    }
}
