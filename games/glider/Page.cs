using PathGlider;

namespace Client.Games;

public sealed class GliderPage : GamePage
{
    private const string LowLegs = "His legs hang three steps lower than the line.";

    public override string Name => "glider";

    public override string About => "draw where the handle flies; the acrobat below it hangs lower than one thinks";

    public override Tile Tile => new("Cake Acrobat", "acrobat", "red", "Draw");

    public override GameEntry Game => PathGliderEnter.Instance;

    public override int Levels => 10;

    public override float Farewell => 0.8f;

    public override float QuickWin => 15;

    public override string Cheer => "Splotch! Best seat here.";

    public override LossText Loss => Game.levelId switch
    {
        2 or 10 => new("Snip!", "Those were his good trousers.", LowLegs),
        6 => new("Well done!", "He means: well done.", "Fly through the middle, legs included."),
        7 => new("Flap!", "The bats were here first.", "Fly over them: a detour is time."),
        9 => new("Blub!", "Wrong bowl.", "Aim at where the cake will be."),
        _ => new("Bump!", "A metre short of the cake.", LowLegs),
    };

    public override string[] Crew => ["acrobat", "flying handle", "bat"];

    public override Transform? FindHero(World game, bool isWon) => game.Find<RoleBehaviour>() is var role
        && role != null ? role.GetBelow<Body3D>()!.Transform : null;

    protected override void Win(GamePlayer player) => Draw(player, player.Find<LevelBehaviour>().answer);

    /// <summary>Straight up and away.</summary>
    protected override void Lose(GamePlayer player)
    {
        var start = player.Find<LevelBehaviour>().StartPos.AsVector2();
        Draw(player, [start + new Vector2(0, 0.5f), start + new Vector2(0, 0.8f)]);
    }

    /// <summary>Straight to the cake.</summary>
    protected override void Lazy(GamePlayer player)
    {
        var (start, cake) = (player.Find<LevelBehaviour>().StartPos.AsVector2(), player.Find("Cake").Position.AsVector2());
        Draw(player, [Vector2.Lerp(start, cake + new Vector2(0, 5.2f), 0.2f), cake + new Vector2(0, 5.2f)]);
    }

    public static void Draw(GamePlayer player, IReadOnlyList<Vector2> line)
    {
        player.Seconds(0.6f);
        player.Drag(1.2f, [.. line.Select(point => player.PointOf(new Vector3(point, 0)))]);
    }
}
