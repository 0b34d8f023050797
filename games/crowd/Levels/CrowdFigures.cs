using BriskCrowdAges.Script.Data;
using BriskCrowdAges.Script.GameCore.Actor;
using BriskCrowdAges.Script.GameCore.Bullet;

namespace Content.Games;

/// <summary>Who runs and who waits: looks, motions and weapons.</summary>
internal static class CrowdFigures
{
    private const float HopTime = 0.4f;

    /// <summary>By the last year of each age.</summary>
    private static readonly (int Until, string Toy, AttackType Attack, string Bullet)[] Ages =
    [
        (299, "stone age hunter", AttackType.Darts, "small rock"), (799, "bronze age warrior", AttackType.Darts, "javelin"),
        (1399, "legionary", AttackType.Darts, "javelin"), (1799, "musketeer", AttackType.Gun, "cannonball"),
        (2499, "rifleman", AttackType.Gun, "bullet"), (7500, "star trooper", AttackType.Missile, "missile"),
    ];

    private static readonly (EnemyType Kind, string Toy, AttackType Attack, string Bullet)[] Enemies =
    [
        (EnemyType.HongSeEnemy, "corsair", AttackType.Darts, "small rock"), (EnemyType.JinJiaEnemy, "king", AttackType.Darts, "javelin"),
        (EnemyType.RenZheEnemy, "ninja", AttackType.Darts, "knife"), (EnemyType.BuQiangEnemy, "trapper", AttackType.Gun, "bullet"),
        (EnemyType.BossEnemy, "giant", AttackType.Missile, "missile"),
    ];

    public static AvatarData MakeAvatars(Place templates)
    {
        var life = new AnimatorController { Name = "Figure" };
        life.Parameters.Add(new("Speed", ParameterKind.Number, 1));
        life.States.Add(new("Active", Breathe()) { SpeedBy = "Speed" });
        var data = new AvatarData { Name = "Avatars" };
        foreach (var (until, toy, attack, bullet) in Ages) data.Avatars.Add(new(until, attack, Model(toy, 1), Bullet(bullet, attack)));
        foreach (var (kind, toy, attack, bullet) in Enemies)
            data.Avatars.Add(new((int)kind, attack, Model(toy, kind == EnemyType.BossEnemy ? 1.7f : 1), Bullet(bullet, attack)));
        return data;

        SceneObject Model(string toy, float size)
        {
            var model = templates.Group(toy).With<Animator>(animator => animator.Controller = life).With<AvatarActor>();
            model.Group("Size").Sized(0.62f * size).Put($"crowd/{toy}").Named("Body");
            model.With<BlobShadow>(spot => spot.Radius = 0.42f * size);
            return model.Object;
        }

        SceneObject Bullet(string toy, AttackType attack)
        {
            var made = templates.Group($"{toy} {attack}").With<BulletBase>(bullet =>
            {
                bullet.speed = attack == AttackType.Darts ? 20 : 30;
                bullet.SpawnAudio = templates.SoundOf(attack switch { AttackType.Darts => "throw", AttackType.Gun => "gun 1", _ => "rocket start" });
                if (attack == AttackType.Missile) bullet.BaoZha = templates.Art<SceneObject>("effects/burst");
            });
            made.Put($"crowd/{toy}").Sized(toy is "bullet" or "cannonball" or "small rock" ? 0.5f : 0.4f);
            return made.Object;
        }
    }

    public static AnimationData MakeMotions()
    {
        var data = new AnimationData { Name = "Motions", DeadClip = Fall(), IdleClip = Breathe(), IdleFire = Throw("idle fire", 1.6f, 0.4f) };
        data.Animations.AddRange(
        [
            new(AttackType.Darts, [Breathe(), Run(6), Throw("throw", 1.1f, 0.4f)]),
            new(AttackType.Missile, [Breathe(), Run(6), Throw("launch", 1.2f, 0.3f)]),
            new(AttackType.Gun, [Breathe(), Run(4), Throw("shoot", 0.7f, 0.1f)]),
        ]);
        return data;
    }

    private static Clip Breathe()
    {
        var clip = new Clip("breathe", 2.4f, isLoop: true);
        var wide = Curve.Flat((0, 1), (1.2f, 0.99f), (2.4f, 1));
        clip.Tracks.Add(new("Body", "Scale", wide, Curve.Flat((0, 1), (1.2f, 1.03f), (2.4f, 1)), wide) { IsFactor = true });
        return clip;
    }

    /// <summary>In hops, with a shot now and then.</summary>
    private static Clip Run(int hops)
    {
        var clip = new Clip("run", hops * HopTime, isLoop: true);
        var (height, sway, tall) = (new List<(float, float)>(), new List<(float, float)>(), new List<(float, float)>());
        for (var i = 0; i <= hops; i++)
        {
            var at = i * HopTime;
            height.Add((at, 0));
            sway.Add((at, i % 2 == 0 ? -7 : 7));
            tall.Add((at, 0.88f));
            if (i == hops) break;
            height.Add((at + HopTime / 2, 0.42f));
            tall.Add((at + HopTime / 2, 1.06f));
        }

        clip.Add("Body", "Position", Curve.Constant(0), Curve.Flat([.. height]), Curve.Constant(0));
        clip.Add("Body", "Turn", Curve.Constant(8), Curve.Constant(0), Curve.Flat([.. sway]));
        clip.Tracks.Add(new("Body", "Scale", null, Curve.Flat([.. tall]), null) { IsFactor = true });
        return clip.AddEvent(HopTime * 1.5f, "FireBullet");
    }

    private static Clip Throw(string name, float length, float at)
    {
        var clip = new Clip(name, length, isLoop: true);
        clip.Add("Body", "Position", Curve.Constant(0), Curve.Constant(0), Curve.Flat((0, 0), (at, -0.15f), (at + 0.1f, 0.25f), (at + 0.35f, 0), (length, 0)));
        clip.Add("Body", "Turn", Curve.Flat((0, 0), (at, -14), (at + 0.1f, 14), (at + 0.35f, 0), (length, 0)), Curve.Constant(0), Curve.Constant(0));
        return clip.AddEvent(at + 0.05f, "FireBullet");
    }

    /// <summary>Onto the back, and away after a while.</summary>
    private static Clip Fall()
    {
        var clip = new Clip("fall", 3);
        clip.Add("Body", "Position", Curve.Constant(0), Curve.Flat((0, 0), (0.18f, 0.9f), (0.4f, 0.35f)), Curve.Flat((0, 0), (0.4f, -0.7f)));
        clip.Add("Body", "Turn", Curve.Flat((0, 0), (0.4f, -88)), Curve.Constant(0), Curve.Constant(0));
        var size = Curve.Flat((0, 1), (2.3f, 1), (2.9f, 0));
        clip.Tracks.Add(new("Body", "Scale", size, size, size) { IsFactor = true });
        clip.Tracks.Add(new("", "BlobShadow.Radius", size) { IsFactor = true });
        return clip;
    }
}
