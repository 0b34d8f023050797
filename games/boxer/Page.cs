using RazoRadidEnter;

namespace Client.Games;

internal sealed class BoxerPage : GamePage
{
    /// <summary>Where one draws.</summary>
    private static readonly Vector2 Middle = new(350, 370);

    /// <summary>In the first fights there is none yet, and any touch will do.</summary>
    private static readonly Vector2 StartButton = new(360, 180);

    private const float Rest = 0.2f;

    /// <summary>A little less than what a circle reaches, and how long he looks what has become of one.</summary>
    private const float Near = 2.5f, Glance = 0.05f;

    /// <summary>No hand pulls quite straight.</summary>
    private const float Unsteadiness = 0.2f;

    public override string Name => "boxer";

    public override string About => "fling the glove of a boxer with a real body";

    public override Tile Tile => new("Glove Fling", "young boxer", "red", "Tumble");

    public override GameEntry Game => RazoRadidEnter.RazoRadidEnter.Instance;

    public override int Levels => 10;

    public override string Cheer => "What a punch!";

    public override LossText Loss => new("Knocked out!", "That was one blow too many.", "Aim well: a miss makes you totter.");

    /// <summary>He, and those whom he fought.</summary>
    public override string[] Crew
    {
        get
        {
            var points = Game.World is { IsClosed: false } game ? game.FindAll<EnemyCreate>() : [];
            var rivals = points.Where(point => point.EnemyWeaponType != EnemyWeaponType.Cannon).Select(point => point.Look is "" ? "boxing king" : point.Look);
            return ["young boxer", .. rivals.Union(["timid boxer", "harbour boxer"]).Take(2)];
        }
    }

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
            var isKing = EnemyMgr.Instance.EnemyItemViewList.Exists(enemy => enemy is EnemyBossItemView && enemy.BodyTR == target);
            var isCircle = !isKing && way.Length() < Near && hero.Breath >= 1;
            if (isCircle) Circle(player);
            else Pull(player, Vector2.Normalize(new Vector2(way.X, way.Z)) + player.World.Dice.InCircle() * Unsteadiness);
            // A steady one strikes harder.
            player.Seconds(isKing ? Rest : isCircle ? Glance : 0);
        }
    }

    /// <summary>Shows his back, and waits.</summary>
    protected override void Lose(GamePlayer player)
    {
        Begin(player);
        Pull(player, new(0, -1));
        player.Until(() => BattleMgr.Instance.state == BattleState.GameOver, 60, "the last blow");
    }

    /// <summary>Pulls towards whoever is nearest, roughly and without haste, and knows no circles.</summary>
    protected override void Lazy(GamePlayer player)
    {
        Begin(player);
        while (BattleMgr.Instance.state == BattleState.Game && player.World.Clock.Time < 120)
        {
            var hero = PlayerMgr.Instance.ItemView!.BodyTR.Position;
            if (EnemyMgr.Instance.GetNearEnemy(PlayerMgr.Instance.ItemView.BodyTR) is { } target)
            {
                var way = target.Position - hero;
                Pull(player, Vector2.Normalize(new Vector2(way.X, way.Z)) + player.World.Dice.InCircle() * 1.1f);
            }

            player.Seconds(0.5f);
        }
    }

    private static void Begin(GamePlayer player)
    {
        player.Seconds(0.5f);
        player.Press(StartButton);
        player.Until(() => BattleMgr.Instance.state == BattleState.Game, 3, "the bell");
        player.Seconds(0.5f);
    }

    private static void Circle(GamePlayer player) =>
        player.Drag(0.4f, [.. Enumerable.Range(0, 13).Select(i => Middle + new Vector2(MathF.Sin(i * MathF.Tau / 12), MathF.Cos(i * MathF.Tau / 12)) * 150)]);

    private static void Pull(GamePlayer player, Vector2 way) => player.Drag(0.15f, Middle - way * 60, Middle + way * 60);
}
