using DiviveZeri.JaroPlatformDuel;
using Kit;

namespace Client.Games;

public sealed class DuelPage : GamePage
{
    public override string Name => "duel";

    public override string About => "shoot the others off their blocks, before the shark gets you";

    public override Tile Tile => new("Shark Duel", "shark", "blue", "Action");

    public override GameEntry Game => PlatformDuelEnter.Instance;

    public override int Levels => 6;

    public override LossText Loss => new("Splash!", "The shark says thank you.", "First shoot at whoever can see you.");

    public override string[] Crew => ["rifleman", "musketeer", "star trooper"];

    public override float QuickWin => 12;

    public override Transform? FindHero(World game, bool isWon) => isWon ? game.Find<QuibLevelMgr>()!.curLevel!.player!.Transform : null;

    protected override void Win(GamePlayer player) => Play(player, Aim);

    /// <summary>Waits for the bullet.</summary>
    protected override void Lose(GamePlayer player) => Play(player, static (_, _) => null);

    /// <summary>Always at the man himself.</summary>
    protected override Action<GamePlayer> Lazy => player => Play(player, static (_, foe) => Chest(foe));

    private static void Play(GamePlayer player, Func<JaroPlatformDuelQuibLevel, PlatformDuelPlayer, Vector3?> aim)
    {
        player.Seconds(1);
        var levels = player.Find<QuibLevelMgr>();
        for (var time = 0f; time < 60 && player.Find<ProgressMgr>().state == "running"; time += 0.5f)
        {
            var bout = levels.curLevel!;
            if (bout.IsPlayed && bout.enemys.Find(enemy => enemy.CanShoot) is { } foe && aim(bout, foe) is { } place) player.Press(place);
            player.Seconds(0.4f);
        }

        player.Seconds(0.5f);
    }

    private static Vector3 Chest(PlatformDuelPlayer foe) => foe.figure.Trunk.Transform.ToWorld(new(0, 0.3f, 0));

    /// <summary>Whoever hides behind steel is reached by a keg, or by way of the rubber.</summary>
    private static Vector3? Aim(JaroPlatformDuelQuibLevel bout, PlatformDuelPlayer foe)
    {
        var (chest, muzzle) = (Chest(foe), bout.player!.weapon!.muzzle!.Position);
        var isHidden = bout.World.Physics3D.Line(muzzle, chest, triggers: false) is { } first && first.Object.Get<FigurePart>() == null && first.Object.GetAbove<PlatformDuelCubeBrick>() == null;
        if (!isHidden) return chest;
        if (bout.GetBelow<PlatformDuelCubeBomb>() is var keg && keg != null) return keg.Transform.ToWorld(new(0, 0.6f, 0));
        var rubber = bout.GetBelow<PlatformDuelCubeBounce>()!;
        // As in a mirror.
        var normal = rubber.Transform.Forward;
        var face = rubber.Transform.Position + normal * 0.15f;
        var image = chest - 2 * Vector3.Dot(chest - face, normal) * normal;
        var way = image - muzzle;
        return muzzle + way * (Vector3.Dot(face - muzzle, normal) / Vector3.Dot(way, normal));
    }
}
