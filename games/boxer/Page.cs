using Kit;
using RazoRadidEnter;

namespace Client.Games;

internal sealed class BoxerPage : GamePage
{
    /// <summary>Where one draws.</summary>
    private static readonly Vector2 Middle = new(350, 370);

    /// <summary>No hand pulls quite straight.</summary>
    private const float Unsteadiness = 0.2f;

    public override string Name => "boxer";

    public override string About => "fling the glove of a boxer with a real body";

    public override Tile Tile => new("Glove Fling", "young boxer", "red", "Tumble");

    public override GameEntry Game => RazoRadidEnter.RazoRadidEnter.Instance;

    public override int Levels => 10;

    public override LossText Loss => new("Knocked out!", "They were too many at once.", "Aim well: a miss makes you totter.");

    public override string[] Crew => ["young boxer", "timid boxer", "harbour boxer"];

    public override float Farewell => 1.2f;

    public override Transform? FindHero(World game, bool isWon) => game.Find<SkillProxy>() is { } hero ? hero.Transform : null;

    /// <summary>Help costs one if it was not paid for with coins.</summary>
    public override int CountStars(float seconds)
    {
        using var use = Game.World!.Use();
        return base.CountStars(seconds) - (CurrencyMgr.Instance.OwesStar ? 1 : 0);
    }

    /// <summary>Runs at whoever is nearest, and draws a circle there whenever he is rested.</summary>
    protected override void Win(GamePlayer player)
    {
        Begin(player);
        Fight(player);
    }

    private static void Fight(GamePlayer player)
    {
        while (BattleMgr.Instance.state == BattleState.Game && player.World.Clock.Time < 120)
        {
            var hero = PlayerMgr.Instance.ItemView!;
            if (EnemyMgr.Instance.GetNearEnemy(hero.BodyTR) is not { } target)
            {
                player.Seconds(0.2f);
                continue;
            }

            var way = target.Position - hero.BodyTR.Position;
            if (way.Length() < 2 && hero.Breath >= 1) Circle(player);
            else Pull(player, Vector2.Normalize(new Vector2(way.X, way.Z)) + player.World.Dice.InCircle() * Unsteadiness);
        }
    }

    /// <summary>Shows his back, and waits.</summary>
    protected override void Lose(GamePlayer player)
    {
        Begin(player);
        Pull(player, new(0, -1));
        player.Until(() => BattleMgr.Instance.state == BattleState.GameOver, 60, "the last blow");
    }

    private static void Begin(GamePlayer player)
    {
        player.Seconds(0.5f);
        player.Press(player.Find("btnStart"));
        player.Until(() => BattleMgr.Instance.state == BattleState.Game, 3, "the bell");
        player.Seconds(0.5f);
    }

    private static void Circle(GamePlayer player) =>
        player.Drag(0.4f, [.. Enumerable.Range(0, 13).Select(i => Middle + new Vector2(MathF.Sin(i * MathF.Tau / 12), MathF.Cos(i * MathF.Tau / 12)) * 150)]);

    private static void Pull(GamePlayer player, Vector2 way) => player.Drag(0.15f, Middle - way * 60, Middle + way * 60);
}
