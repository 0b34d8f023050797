using BriskCrowdAges.Script.Data;
using BriskCrowdAges.Script.GameCore.Actor;
using BriskCrowdAges.Script.GameCore.Bullet;

namespace Content.Games;

/// <summary>Who runs and who waits: looks, motions and weapons.</summary>
internal static class CrowdFigures
{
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
        life.States.Add(new("Active", Hops.Breathe()) { SpeedBy = "Speed" });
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
        var data = new AnimationData { Name = "Motions", DeadClip = Hops.Fall(), IdleClip = Hops.Breathe(), IdleFire = Hops.Throw("idle fire", 1.6f, 0.4f) };
        data.Animations.AddRange(
        [
            new(AttackType.Darts, [Hops.Breathe(), Hops.Run(6), Hops.Throw("throw", 1.1f, 0.4f)]),
            new(AttackType.Missile, [Hops.Breathe(), Hops.Run(6), Hops.Throw("launch", 1.2f, 0.3f)]),
            new(AttackType.Gun, [Hops.Breathe(), Hops.Run(4), Hops.Throw("shoot", 0.7f, 0.1f)]),
        ]);
        return data;
    }
}
