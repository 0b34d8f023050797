using Kit;
using ZoDoziruZoveravi;

namespace Client.Games;

internal sealed class RicochetPage : GamePage
{
    /// <summary>The aims that win each level, in degrees above the horizon.</summary>
    private static readonly float[][] Aims =
        [[41], [70], [31], [74], [44], [52], [66.5f, 49], [34, 23], [133.5f], [125, 34], [42.5f], [48.5f, 70.5f], [129], [49]];

    public override string Name => "ricochet";

    public override string About => "one ray, many walls, and a friend in between";

    public override Tile Tile => new("Bounce Ray", "ray gun", "teal", "Aim");

    public override GameEntry Game => ZoDoziruZoveraviEnter.Instance;

    public override int Levels => Aims.Length;

    public override string Cheer => "Round the corner!";

    public override string[] Crew => ["star trooper", "astronaut", "professor"];

    /// <summary>Whoever has no ray left is told again what the level is about.</summary>
    public override LossText Loss => LevelGameController.Instance switch
    {
        { player.isDead: true } => new("Ouch!", "It came back.", "Look where the last wall sends it."),
        { Victim: not null } => new("Oh no!", "That was our friend.", "Look for the wall that sees both of you."),
        var level => new("Dark.", level is { enemyCount: > 1 } ? "They still dance." : "He still dances.",
            Game.World?.Find<GameSigns>() is { Hint: { Length: > 0 } hint } ? $"{hint}." : "Look for the wall that sees both of you."),
    };

    /// <summary>At the end whoever was hit for good, rogue or friend; else she herself.</summary>
    public override Transform? FindHero(World game, bool isWon)
    {
        var hit = LevelGameController.Instance is { IsDestroyed: false } level ? isWon ? level.LastHit : level.Victim : null;
        if (hit != null) return hit.characterBody;
        return game.Find("Hero") is { } hero ? hero.Transform : null;
    }

    /// <summary>Nobody is who lies on his back.</summary>
    public override bool IsHeroGlad(bool isWon) => false;

    protected override void Win(GamePlayer player)
    {
        foreach (var (i, angle) in Aims[Game.levelId - 1].Index())
        {
            player.Until(() => LevelGameController.Instance!.player.IsReady, 5, "the next ray");
            // Whoever rides a lift is only seen now and then.
            if (Game.levelId == 6) player.Until(() => player.Find("Rogue").Position.Y is > 0.7f and < 1.1f && player.Find("Lift").Position.Y > -3);
            Shoot(player, angle);
            player.Seconds(1.2f);
        }
    }

    /// <summary>Straight at the next one.</summary>
    protected override void Lazy(GamePlayer player)
    {
        while (LevelGameController.Instance is { isGameOver: false } level && level.enemyCount > 0)
        {
            player.Until(() => level.player.IsReady || level.isGameOver, 5, "the next ray");
            if (level.isGameOver) break;
            var foe = player.World.FindAll<StruckObject>().First(thing => thing.objectType == StruckObject.ObjectType.Enemy && thing.Object.Tag != "");
            var way = foe.Transform.Position.AsVector2() + new Vector2(0, 1.2f) - level.player.AimStart;
            Shoot(player, MathF.Atan2(way.Y, way.X) * 180 / MathF.PI);
            player.Seconds(1);
        }
    }

    /// <summary>Into the wall beside her, again and again.</summary>
    protected override void Lose(GamePlayer player)
    {
        while (LevelGameController.Instance is { isGameOver: false } level)
        {
            player.Until(() => level.player.IsReady || level.isGameOver, 5, "the next ray");
            if (!level.isGameOver) Shoot(player, 180);
            player.Seconds(1);
        }
    }

    private static void Shoot(GamePlayer player, float degrees)
    {
        var (sin, cos) = MathF.SinCos(degrees * MathF.PI / 180);
        var from = LevelGameController.Instance!.player.AimStart;
        // As far as the screen reaches.
        var far = Math.Min(3.2f, cos < 0 ? (from.X + 4.2f) / -cos : 9);
        player.Press(new Vector3(from + new Vector2(cos, sin) * far, 0));
    }
}
