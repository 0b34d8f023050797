/*
 * Presents the duel to the host and plays it automatically. Win, Lose and Lazy each pass an act to
 * Play, which repeats it on the current bout as long as the flow runs, for up to a minute.
 * DuelExpert.Act is one such act: it picks an opponent, then waits, swings the bat or shoots at
 * the place that Aim finds. Acts keep nothing between calls, so each one judges the scene afresh.
 */
using DiviveZeri.JaroPlatformDuel;
using Kit;

namespace Client.Games;

internal sealed class DuelPage : GamePage
{
    public override string Name => "duel";

    public override string About => "shoot the others off their blocks, before the shark gets you";

    public override Tile Tile => new("Shark Duel", "shark", "blue", "Aim");

    public override GameEntry Game => PlatformDuelEnter.Instance;

    public override int Levels => 10;

    public override string Cheer => "The shark is full.";

    /// <summary>Whatever is new in the bout that was lost is told again.</summary>
    public override LossText Loss => new("Splash!", "The shark says thank you.", Bout switch
    {
        { weaponType: EWeaponType.Stick } => "Watch for the glint, and swing as soon as he shoots.",
        { IsDestroyed: false } bout when bout.Get<GameSigns>() is { IsDestroyed: false, Hint: { Length: > 0 } hint } => hint.TrimEnd('.') + ".",
        _ => "First shoot at whoever can see you.",
    });

    /// <summary>
    /// A missing or destroyed manager or bout gives null, and Loss then falls through to its last
    /// text.
    /// </summary>
    private JaroPlatformDuelQuibLevel? Bout =>
        Game.World is { } game && game.Find<QuibLevelMgr>() is { IsDestroyed: false, curLevel: { IsDestroyed: false } bout } ? bout : null;

    public override string[] Crew => ["rifleman", "shark", "palm"];

    public override float Farewell => 1.2f;

    public override float QuickWin => 10;

    /// <summary>For each of its bouts.</summary>
    public override int CountStars(float seconds) => base.CountStars(seconds / Game.World!.Find<QuibLevelMgr>()!.curLevelList.Count);

    /// <summary>The winner, or the shark.</summary>
    public override Transform? FindHero(World game, bool isWon) =>
        isWon ? game.Find<QuibLevelMgr>()!.curLevel!.player!.Transform : game.Find<PlatformDuelPatrol>()!.Transform;

    /// <summary>
    /// Holds after a loss too, since FindHero then returns the patrol and not the fallen player.
    /// </summary>
    public override bool IsHeroGlad(bool isWon) => true;

    protected override void Win(GamePlayer player) => Play(player, DuelExpert.Act);

    /// <summary>Waits for the bullet.</summary>
    protected override void Lose(GamePlayer player) => Play(player, static (game, _) => game.Seconds(0.4f));

    /// <summary>Always at the man himself.</summary>
    protected override void Lazy(GamePlayer player) => Play(player, static (game, bout) =>
    {
        // Takes the first in the list who can shoot and bypasses Aim, so lead, cover and walls
        // play no part.
        if (bout.enemys.Find(enemy => enemy.CanShoot) is { } foe) game.Press(foe.Chest);
        // Needed even when nobody was pressed: Play's loop waits for the state or the clock to
        // change, and time has to pass for that.
        game.Seconds(0.4f);
    });

    private static void Play(GamePlayer player, Action<GamePlayer, JaroPlatformDuelQuibLevel> act)
    {
        player.Seconds(1);
        var levels = player.Find<QuibLevelMgr>();
        var flow = player.Find<ProgressMgr>();
        var start = player.World.Clock.Time;
        // The limit is checked between acts, so one that begins at 59.9 seconds is still carried
        // out in full.
        while (flow.state == "running" && player.World.Clock.Time - start < 60)
        {
            // A decided bout is not played, though the flow still runs; the loop then idles until
            // the next bout is current or the flow ends.
            if (levels.curLevel!.IsPlayed) act(player, levels.curLevel);
            else player.Seconds(0.2f);
        }

        player.Seconds(0.5f);
    }
}

/// <summary>Shoots straight, ahead of those who ride, round corners, and at barrels.</summary>
internal static class DuelExpert
{
    /// <summary>
    /// Girth is the radius of the probe that tests a lane. At 0.15 it is wider than the bullet's
    /// collider of 0.1, which leaves some margin at edges.
    /// </summary>
    private const float Pause = 0.4f, Hail = 0.5f, BatReach = 2.8f, Firm = 0.9f, Girth = 0.15f;

    public static void Act(GamePlayer player, JaroPlatformDuelQuibLevel bout)
    {
        var hero = bout.player!;
        // Shields are harmless.
        var foe = bout.enemys.Where(enemy => enemy.CanShoot).OrderBy(enemy => enemy.Get<PlatformDuelAI>()!.isShield).FirstOrDefault();
        // The balance counts for GunC alone, as && binds tighter than ||: at 0.85 he waits with
        // GunC, but shoots with any other gun.
        if (foe == null || !hero.CanShoot || hero.ragdollRig!.Balance < Firm && bout.weaponType == EWeaponType.GunC)
        {
            player.Seconds(0.1f);
            return;
        }

        if (bout.weaponType == EWeaponType.Stick)
        {
            // The look is repeated after a short wait because balls are quick: at 26 a second one
            // covers 0.78 in 0.03 seconds, well within BatReach.
            if (IsBallNear(bout)) player.Press(foe.Chest);
            else player.Seconds(0.03f);
            return;
        }

        if (Aim(bout, foe, hero.weapon!.Get<PlatformDuelWeaponGun>()!) is not { } place)
        {
            player.Seconds(0.03f);
            return;
        }

        var point = player.PointOf(place);
        // A drag from a point to itself is a finger held still, which GunB gets in place of a
        // single press.
        if (bout.weaponType == EWeaponType.GunB) player.Drag(Hail, point, point);
        else player.Press(point);
        player.Seconds(Pause);
    }

    private static bool IsBallNear(JaroPlatformDuelQuibLevel bout) =>
        bout.bulletPool!.Object.GetAllBelow<PlatformDuelBullet>()
            .Any(ball => ball.player != bout.player && Vector3.Distance(ball.Transform.Position, bout.player!.Chest) < BatReach);

    /// <summary>Null when one has to wait.</summary>
    private static Vector3? Aim(JaroPlatformDuelQuibLevel bout, PlatformDuelPlayer foe, PlatformDuelWeaponGun gun)
    {
        var muzzle = gun.muzzle!.Position;
        var chest = foe.Chest;
        // Someone on a moving body is led by the flight time plus 0.05 seconds. From 13 away at
        // speed 26 that is 0.55 seconds, so a raft moving at 2 a second shifts the aim by 1.1.
        // Vertical speed is left out.
        if (foe.cube is var raft && raft != null && raft.Get<Body3D>() is { } body)
            chest += body.Velocity with { Y = 0 } * (Vector3.Distance(chest, muzzle) / gun.speed + 0.05f);
        if (!foe.IsCovered(chest - muzzle) && IsFree(chest, foe.ragdollRig)) return chest;

        foreach (var keg in bout.Object.GetAllBelow<PlatformDuelCubeBomb>())
        {
            // Aims 0.6 above the barrel's position, and takes the first unbroken one with a free
            // lane.
            var middle = keg.Transform.Position + new Vector3(0, 0.6f, 0);
            if (!keg.isBreak && IsFree(middle, keg)) return middle;
        }

        // Without rubber a covered man is shot at all the same. One who is not covered must have a
        // blocked lane, or he would have been returned above, so null asks the caller to wait.
        if (bout.GetBelow<PlatformDuelCubeBounce>() is not { } rubber) return foe.IsCovered(chest - muzzle) ? chest : null;
        // As in a mirror.
        var normal = rubber.Transform.Forward;
        var face = rubber.Transform.Position + normal * 0.25f;
        // Mirrors the chest in the rubber's face: a chest 3 in front of it gets an image 3 behind
        // it.
        var image = chest - 2 * Vector3.Dot(chest - face, normal) * normal;
        var way = image - muzzle;
        // Where the line to the image crosses the face. With the muzzle 2 in front and the image 3
        // behind, the ratio is -2 / -5, so the point lies at 0.4 of the way.
        return muzzle + way * (Vector3.Dot(face - muzzle, normal) / Vector3.Dot(way, normal));

        // Bricks do not count: they break.
        bool IsFree(Vector3 place, Component? target) =>
            bout.World.Physics3D.Sweep(Probe.Ball(Girth), muzzle, Vector3.Normalize(place - muzzle), Vector3.Distance(place, muzzle),
                PhysicsSpace.Visible & ~(1 << Layer.Hero), false) is not { } first
            || first.Object.GetAbove<PlatformDuelCubeBrick>() != null
            || first.Object.Get<FigurePart>() is { } part && part.Figure == target
            || target != null && first.Object.Transform.IsBelow(target.Transform);
    }
}
