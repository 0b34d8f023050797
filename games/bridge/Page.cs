/*
 * Describes the bridge game to the client and plays it by itself through a simulated player. Texts
 * and level count are plain values, while the loss text is read from the live world. Win, Lose and
 * Lazy each choose two edge heights and hand them to Cut, which drags the line.
 */
using StrokeBridge;

namespace Client.Games;

public sealed class BridgePage : GamePage
{
    private const float Edge = 4.2f, Short = 1.8f;

    private const string Layers = "Count the layers: the hole wants as many as it is deep.";

    private static readonly LossText Step = new("Oops!", "That step was too deep.", Layers);

    public override string Name => "bridge";

    public override string About => "one cut drops just as much earth into the hole as the sheep needs";

    public override Tile Tile => new("Mind the Gap", "woolly sheep", "orange", "Draw");

    public override GameEntry Game => StrokeBridgeEnter.Instance;

    public override int Levels => 10;

    public override float QuickWin => 15;

    public override string Cheer => "Baa! Together again.";

    /// <summary>
    /// Burial is asked first, then lateness; a closed or absent world, or a tumble, gives the step
    /// text.
    /// </summary>
    public override LossText Loss => Game.World is not { IsClosed: false } game ? Step
        : game.Find<SheepDesMgr>() is { IsBuried: true } ? new("Plop!", "The lamb wears a hat of earth.", "A cut goes on to both edges of the picture.")
        : game.Find<StrokeBridgeScene>() is { IsLate: true } ? new("Bump!", "That step was too high.", Layers) : Step;

    public override string[] Crew => ["woolly sheep", "woolly lamb", "balloon bunch"];

    public override Transform? FindHero(World game, bool isWon) => game.Find<SheepMgr>()?.Transform;

    protected override void Win(GamePlayer player)
    {
        var scene = player.Find<StrokeBridgeScene>();
        Cut(player, scene.answer.X, scene.answer.Y);
        if (!scene.hasMore) return;
        // The scene goes when the second hole loads; a finish instead means the first cut failed.
        player.Until(() => scene == null || Game.State() == GAME_STATE.FINISH, 15, "the next hole");
        player.Until(() => Game.State() is GAME_STATE.PLAYING or GAME_STATE.FINISH, 5, "the next hole");
        // After such a failure the old scene still has hasMore set, so nothing more is cut.
        if (player.Find<StrokeBridgeScene>() is { hasMore: false } next) Cut(player, next.answer.X, next.answer.Y);
    }

    /// <summary>Just a little earth.</summary>
    protected override void Lose(GamePlayer player)
    {
        // What lies below the line falls, so 0.4 above the underside drops only a thin slice.
        var low = player.Find<Clod>().Get<Collider>()!.Bounds.Min.Y + 0.4f;
        Cut(player, low, low);
    }

    /// <summary>Always level, and through the middle.</summary>
    protected override void Lazy(GamePlayer player)
    {
        var middle = player.Find<Clod>().Get<Collider>()!.Bounds.Center.Y;
        Cut(player, middle, middle);
    }

    /// <param name="left">The height at the left edge of the picture. The line itself may be shorter: it cuts all the same.</param>
    public static void Cut(GamePlayer player, float left, float right)
    {
        player.Seconds(0.5f);
        player.Drag(0.6f, At(-Short), At(Short));

        // Heights belong to x = -4.2 and 4.2, but the drag spans -1.8 to 1.8: edges 0 and 7 give
        // ends at 2 and 5.
        Vector2 At(float x) => player.PointOf(new Vector3(x, float.Lerp(left, right, (x / Edge + 1) / 2), 0));
    }
}
