using System.Numerics;
using BriskJuJiJuRen.BriskJuJiJuRen;
using Engine;
using Kesh;

namespace Client.Games;

internal sealed class GiantPage : GamePage
{
    /// <summary>How far a finger moves in a frame at most.</summary>
    private const float Hurry = 24, DegreesPerDot = 0.05f;

    public override string Name => "giant";

    public override string About => "stop giants from a rooftop before they reach the town";

    public override Tile Tile => new("Giant Alarm", "steel giant", "orange", "Skill");

    public override GameEntry Game => BriskJuJiJuRenEnter.Instance;

    public override int Levels => 9;

    public override LossText Loss => new("Flat as a pancake!", "The giants have trodden on everybody.", "The nearest giant comes first.");

    public override string[] Crew => ["mayor", "schoolgirl", "postman"];

    /// <summary>Somebody who was saved, or a giant who has got his way.</summary>
    public override Transform? FindHero(World game, bool isWon) =>
        isWon ? game.FindAll<PeoPleController>().FirstOrDefault(person => !person.isDie) is { } saved ? saved.Transform : null
        : game.FindAll<TaiTanController>().FirstOrDefault() is { } giant ? giant.Transform : null;

    protected override void Win(GamePlayer player)
    {
        var level = player.Find<LevelEnter>();
        while (!level.BeEnd && Game.State() == GAME_STATE.PLAYING)
        {
            if (level.gun.danJia == 0 || level.gun.killAll || Nearest() is not { } giant) player.Seconds(0.1f);
            else Shoot(player, level, giant);
        }

        TaiTanController? Nearest() => player.World.FindAll<TaiTanController>().Where(giant => !giant.IsDown).MinBy(giant => giant.Transform.Position.Z / Math.Max(1, giant.moveSpeed));
    }

    /// <summary>Watches what comes.</summary>
    protected override void Lose(GamePlayer player) => player.Until(() => Game.State() != GAME_STATE.PLAYING, 150, "the end of the town");

    /// <summary>Pulls the view until the giant's chest is in the middle; a weapon that fires by itself is held on it.</summary>
    private static void Shoot(GamePlayer player, LevelEnter level, TaiTanController giant)
    {
        var (finger, frames, eye) = (new Vector2(360, 640), 0, level.gameCamera.Transform);
        player.Follow(() => finger, () =>
        {
            if (giant == null || giant.IsDown || level.BeEnd || frames++ > 600) return true;
            var chest = giant.Transform.FindDeep("Bip001 Spine")!.Position;
            var (wanted, now) = (Rotation.ToEuler(Rotation.Towards(chest - eye.Position)), eye.LocalEuler);
            var way = new Vector2(Near(wanted.Y - now.Y), -Near(wanted.X - now.X)) / DegreesPerDot;
            var isThere = way.Length() < 6;
            finger += Vector2.Clamp(way, new(-Hurry), new(Hurry));
            return level.gun.AimType == 0 && isThere && frames > 20;
        });
        player.Seconds(0.35f);

        static float Near(float degrees) => degrees > 180 ? degrees - 360 : degrees < -180 ? degrees + 360 : degrees;
    }
}
