using BriskJuJiJuRen.BriskJuJiJuRen;

namespace Client.Games;

public sealed class GiantPage : GamePage
{
    private const float DegreesPerDot = 0.05f;

    public override string Name => "giant";

    public override string About => "stop giants from a rooftop before they reach the town";

    public override Tile Tile => new("Giant Alarm", "steel giant", "ice", "Aim");

    public override GameEntry Game => BriskJuJiJuRenEnter.Instance;

    public override int Levels => 9;

    public override string Cheer => "The town stands!";

    public override LossText Loss => new("Flat as a pancake!", "The giants have trodden on everybody.", "The nearest giant comes first.");

    public override Transform? FindPlayed(World game) => FindHero(game, false);

    public override Dictionary<PictureRule, string> Excuses => new()
    {
        [PictureRule.LargeHero] = "The giants come from afar.",
        [PictureRule.InSight] = "Some come from aside.",
    };

    public override string[] Crew => ["mayor", "schoolgirl", "postman"];

    /// <summary>Somebody who was saved, or a giant who has got his way.</summary>
    public override Transform? FindHero(World game, bool isWon) =>
        isWon ? game.FindAll<PeoPleController>().FirstOrDefault(person => !person.isDie) is { } saved ? saved.Transform : null
        : game.FindAll<TaiTanController>().FirstOrDefault(giant => !giant.IsDown) is { } giant ? giant.Head : null;

    public override bool IsHeroGlad(bool isWon) => true;

    protected override void Win(GamePlayer player) => Play(player, 1440, 0.33f, 0.35f, 10);

    /// <summary>Watches what comes.</summary>
    protected override void Lose(GamePlayer player) => player.Until(() => Game.State() != GAME_STATE.PLAYING, 150, "the end of the town");

    /// <summary>Takes his time for each shot.</summary>
    protected override void Lazy(GamePlayer player) => Play(player, 600, 1, 1.5f, 2.5f);

    /// <summary>Shoots at whoever is there first.</summary>
    /// <param name="haste">How far a finger moves in a second at most.</param>
    /// <param name="aim">Seconds before a shot, at least.</param>
    /// <param name="rest">Seconds after it.</param>
    /// <param name="burst">Seconds for which a weapon that fires by itself is held at most.</param>
    private static void Play(GamePlayer player, float haste, float aim, float rest, float burst)
    {
        var level = player.Find<LevelEnter>();
        while (!level.BeEnd && player.World.Clock.Time < 200)
        {
            if (level.gun.danJia == 0 || level.gun.killAll || Nearest() is not { } giant)
            {
                player.Seconds(0.1f);
                continue;
            }

            Shoot(player, level, giant, haste, aim, burst);
            player.Seconds(rest);
        }

        TaiTanController? Nearest() => player.World.FindAll<TaiTanController>().Where(giant => !giant.IsDown)
            .MinBy(giant => giant.Transform.Position.Z / Math.Max(1, giant.moveSpeed));
    }

    /// <summary>Pulls the view until the giant's chest is in the middle; a weapon that fires by itself is held on it.</summary>
    private static void Shoot(GamePlayer player, LevelEnter level, TaiTanController giant, float haste, float aim, float burst)
    {
        var finger = new Vector2(360, 640);
        var start = level.Clock.Time;
        var eye = level.gameCamera.Transform;
        player.Follow(() => finger, () =>
        {
            var seconds = level.Clock.Time - start;
            if (giant == null || giant.IsDown || level.BeEnd || seconds > burst) return true;
            var chest = giant.Transform.FindDeep("Bip001 Spine")!.Position;
            var wanted = Rotation.ToEuler(Rotation.Towards(chest - eye.Position));
            var now = eye.LocalEuler;
            var way = new Vector2(Near(wanted.Y - now.Y), -Near(wanted.X - now.X)) / DegreesPerDot;
            var isThere = way.Length() < 6;
            var most = new Vector2(haste * player.FrameTime);
            finger += Vector2.Clamp(way, -most, most);
            return level.gun.AimType == 0 && isThere && seconds > aim;
        });

        static float Near(float degrees) => degrees > 180 ? degrees - 360 : degrees < -180 ? degrees + 360 : degrees;
    }
}
