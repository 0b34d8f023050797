using Client.Games;
using Kesh;
using RazoRadidEnter;

namespace Tests.Games;

/// <summary>From fixed starts, each of which always gives the same fight.</summary>
[Collection("client")]
public sealed class BoxerFightTests
{
    private static readonly GamePage Page = GamePage.Games.First(page => page.Name == "boxer");

    /// <summary>A second try is allowed: where numbers are rounded another way, the same start may give another fight.</summary>
    [Theory, InlineData(2), InlineData(3), InlineData(4), InlineData(5), InlineData(6), InlineData(7), InlineData(8), InlineData(9), InlineData(10)]
    public void EachFightIsWonByAimingAndDrawing(int level) => Assert.True(IsWon(level, 1, Page.Players["win"]) || IsWon(level, 2, Page.Players["win"]));

    /// <summary>One in ten is lucky. All fights count together, and with room for chance.</summary>
    [Fact]
    public void WhoPullsAnywhereLosesFromTheThirdFightOn()
    {
        var won = from level in Enumerable.Range(3, 8) from start in new ulong[] { 21, 22 } where IsWon(level, start, PullAnywhere) select (level, start);
        Assert.InRange(won.Count(), 0, 6);
    }

    /// <summary>Mostly: one of them may strike him over the edge.</summary>
    [Theory, InlineData(1), InlineData(2)]
    public void WhoNeverLetsHisOpponentsGetUpWinsToo(int level) =>
        Assert.InRange(new ulong[] { 1, 2, 3 }.Count(start => IsWon(level, start, StrikeOn)), 2, 3);

    [Fact]
    public void OfTwoThumbsThatPullTheSameWayNoneStrikesAnother()
    {
        using var host = new TestHost(Page.Game);
        host.Play(2);
        using var use = host.Game.World!.Use();
        GameStateMgr.Instance.SwitchState(GameState.Battle);
        host.Stage.Frames(30);
        var thumbs = host.World.Device.Worlds;
        thumbs.PointerDown(new(200, 350), 1);
        host.Stage.Frames(2);
        thumbs.PointerDown(new(400, 500), 2);
        for (var x = 20; x <= 200; x += 20)
        {
            host.Stage.Frames();
            thumbs.PointerMove(new(200 + x, 350), 1);
            thumbs.PointerMove(new(400 + x, 500), 2);
            Assert.True(PlayerMgr.Instance.ItemView!.PunchWay is { X: > 0.9f } or { X: 0, Z: 0 });
        }
    }

    private static void PullAnywhere(Stage stage) => Pull(stage, "btnStart", 900, 0, static world => world.Dice.InCircle());

    /// <summary>At whoever is nearest, also while he lies. No hand pulls quite straight, and so each start is a fight of its own.</summary>
    private static void StrikeOn(Stage stage) => Pull(stage, "anywhere", 60, 0.3f, static world =>
    {
        using var use = world.Use();
        var place = PlayerMgr.Instance.ItemView!.BodyTR.Position;
        var ways = from enemy in EnemyMgr.Instance.EnemyItemViewList
            where enemy.State is RoleState.Move or RoleState.ATK
            select new Vector2(enemy.BodyTR.Position.X - place.X, enemy.BodyTR.Position.Z - place.Z);
        var nearest = ways.DefaultIfEmpty().MinBy(static way => way.Length());
        return nearest == default ? default : Vector2.Normalize(nearest) + world.Dice.InCircle() * 0.2f;
    });

    private static void Pull(Stage stage, string start, int most, float rest, Func<World, Vector2> way)
    {
        stage.Until(() => Page.Game.State() == GAME_STATE.PLAYING, 30, "the start");
        stage.Seconds(0.7f);
        var player = new GamePlayer(stage, Page.Game);
        var middle = new Vector2(350, 370);
        player.Press(player.Find(start));
        player.Seconds(1);
        for (var pull = 0; pull < most && Page.Game.State() == GAME_STATE.PLAYING; pull++)
        {
            player.Drag(0.1f, middle, middle + way(player.World) * 150);
            player.Seconds(rest);
        }

        // The host hears it a little later.
        stage.Frames(5);
    }

    private static bool IsWon(int level, ulong start, Action<Stage> play)
    {
        using var stage = Page.Open(level, new(seed: start * 7919));
        try
        {
            play(stage);
            return GameHost.Of(stage.World).HasWon == true;
        }
        catch (InvalidOperationException)
        {
            return false;
        }
        finally
        {
            Page.Game.Close();
        }
    }
}
