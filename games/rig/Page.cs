using DiviveZeri.JaroHostageRig;

namespace Client.Games;

public sealed class RigPage : GamePage
{
    public override string Name => "rig";

    public override string About => "balloons, gears and springs free a friend";

    public override Tile Tile => new("Cage Lift", "lift balloon", "violet", "Puzzle");

    public override GameEntry Game => HostageRigEnter.Instance;

    public override int Levels => 9;

    public override LossText Loss => new("Still locked up!", "Your friend is not free yet.", "What has the same colour snaps together.");

    public override string[] Crew => ["girl", "postman", "gardener"];

    public override float QuickWin => 12;

    public override Transform? FindHero(World game, bool isWon) => game.Find<Ele_Hostage>()?.Transform;

    protected override void Win(GamePlayer player)
    {
        player.Seconds(1);
        foreach (var step in player.Find<SampleQuibLevel>().solution) Put(player, step);
    }

    /// <summary>Looks on until it is too late.</summary>
    protected override void Lose(GamePlayer player) => player.Until(() => player.Find<Ele_Hostage>().isDie, 60, "the end of the fuse");

    /// <param name="step">A piece and where it goes: "Hook>Ring 1", "Rope B>-3,-2.5".</param>
    public static void Put(GamePlayer player, string step)
    {
        var names = step.Split('>');
        var level = player.Find<SampleQuibLevel>().Transform;
        var piece = level.FindDeep(names[0])!.Object.Get<Ele2_Draggable>()!;
        var way = (char.IsLetter(names[1][0]) ? level.FindDeep(names[1])!.Position : PlaceOf(names[1])) - piece.Transform.Position;
        player.Drag(1, player.PointOf(piece.Grip), player.PointOf(piece.Grip + way));
        player.Seconds(0.5f);

        static Vector3 PlaceOf(string point) => new(float.Parse(point.Split(',')[0]), float.Parse(point.Split(',')[1]), 0);
    }
}
