/*
 * Builds the two sets of data from which the crowd game takes its figures and their motions.
 * MakeAvatars walks the tables of ages and enemies and makes a model and a bullet for each row,
 * all in one list. MakeMotions files its clips under the same AttackType values that the avatars
 * carry, so a new type needs an entry in both. The clips made here move the child called Body, and
 * the models must keep that name for them to take hold.
 */
using BriskCrowdAges.Script.Data;
using BriskCrowdAges.Script.GameCore.Actor;
using BriskCrowdAges.Script.GameCore.Bullet;

namespace Content.CrowdGame;

/// <summary>Who runs and who waits: looks, motions and weapons.</summary>
internal static class CrowdFigures
{
    /// <summary>Of a toy person, who is two units high.</summary>
    private const float Size = 0.78f, EnemySize = 0.95f;

    /// <summary>By the last year of each age.</summary>
    private static readonly (int Until, string[] Toys, AttackType Attack, string Bullet)[] Ages =
    [
        (299, ["stone boy", "stone girl"], AttackType.Darts, "small rock"), (799, ["bronze boy", "bronze girl"], AttackType.Darts, "javelin"),
        (1399, ["legion boy", "legion girl"], AttackType.Darts, "javelin"), (1799, ["musket boy", "musket girl"], AttackType.Gun, "cannonball"),
        (2499, ["rifle boy", "rifle girl"], AttackType.Gun, "bullet"), (7500, ["star boy", "star girl"], AttackType.Missile, "missile"),
    ];

    /// <summary>
    /// The number of Kind becomes the key of the avatar, where an age has its last year, so
    /// renumbering EnemyType changes the keys. With a single toy, an enemy has one set of meshes
    /// and no variants.
    /// </summary>
    private static readonly (EnemyType Kind, string Toy, AttackType Attack, string Bullet)[] Enemies =
    [
        (EnemyType.HongSeEnemy, "red rascal", AttackType.Darts, "small rock"), (EnemyType.JinJiaEnemy, "gold rascal", AttackType.Darts, "javelin"),
        (EnemyType.RenZheEnemy, "ninja", AttackType.Darts, "knife"), (EnemyType.BuQiangEnemy, "red fusilier", AttackType.Gun, "bullet"),
        (EnemyType.BossEnemy, "red chief", AttackType.Missile, "missile"),
    ];

    public static AvatarData MakeAvatars(Place templates)
    {
        // One controller serves all the models, so a change to it reaches runners and enemies
        // alike.
        var life = new AnimatorController { Name = "Figure" };
        life.Parameters.Add(new("Speed", ParameterKind.Number, 1));
        // SpeedBy finds the parameter by its name; the two strings must stay equal.
        life.States.Add(new("Active", Hops.Breathe()) { SpeedBy = "Speed" });
        var data = new AvatarData { Name = "Avatars" };
        foreach (var (until, toys, attack, bullet) in Ages) data.Avatars.Add(new(until, attack, Model(Size, 1, toys), Bullet(bullet, attack)));
        foreach (var (kind, toy, attack, bullet) in Enemies)
            data.Avatars.Add(new((int)kind, attack, Model(EnemySize, kind == EnemyType.BossEnemy ? 1.7f : 1, toy), Bullet(bullet, attack)));
        return data;

        // Three levels: the root has the animator, actor and shadow, Size has the scale, and Body
        // is what clips move. So a clip never overwrites the scale, and its jump of 1.1 becomes
        // about 0.86 for a runner at 0.78. The first toy gives the name and the body shown at
        // first.
        SceneObject Model(float size, float width, params string[] toys)
        {
            var model = templates.Group(toys[0]).With<Animator>(animator => animator.Controller = life).With<AvatarActor>();
            var figure = model.Group("Size").Sized(size);
            var body = figure.Put($"crowd/{toys[0]}").Named("Body").Object.Get<MeshRenderer>()!;
            figure.With<CrowdLook>(look =>
            {
                look.Shown = body;
                foreach (var toy in toys)
                {
                    // Three meshes per toy, in the order standing, left, right: for a boy and a
                    // girl, 0 to 2 are his and 3 to 5 hers. The close models below go by size, so
                    // a Size of 0.95 or more would take them from the runners.
                    look.Meshes.AddRange([templates.Art<SceneObject>($"crowd/{toy}").Get<MeshRenderer>()!.Mesh!, templates.Art<Mesh>($"strides/{toy} left"),
                        templates.Art<Mesh>($"strides/{toy} right")]);
                    // Nobody looks at an enemy from near.
                    if (size < EnemySize) look.Fine.Add(templates.Art<SceneObject>($"close/{toy}"));
                }
            });
            // Width touches nothing but the shadow: a runner gets 0.51, an enemy 0.63 and the boss
            // 1.07.
            model.With<BlobShadow>(spot => spot.Radius = 0.66f * size * width);
            return model.Object;
        }

        SceneObject Bullet(string toy, AttackType attack)
        {
            var made = templates.Group($"{toy} {attack}").With<BulletBase>(bullet =>
            {
                bullet.speed = attack == AttackType.Darts ? 20 : 30;
                bullet.SpawnAudio = templates.SoundOf(attack switch { AttackType.Darts => "throw", AttackType.Gun => "gun 1", _ => "rocket start" });
                // Other bullets leave BaoZha unset.
                if (attack == AttackType.Missile) bullet.BaoZha = templates.Art<SceneObject>("effects/burst");
            });
            made.Put($"crowd/{toy}").Sized(toy is "bullet" or "cannonball" or "small rock" ? 0.6f : 0.5f);
            return made.Object;
        }
    }

    public static AnimationData MakeMotions(Place templates)
    {
        var data = new AnimationData
        {
            Name = "Motions", DeadClip = Tumble(), IdleClip = Hops.Breathe(), IdleFire = Hops.Throw("idle fire", 1.6f, 0.4f),
            CheerClip = Jumps(), GreetClip = templates.MotionOf("wave"), MournClip = templates.MotionOf("sad"),
                JoyClips = [.. new[] { "cheer", "dance", "cheer", "fist pump" }.Select(templates.MotionOf)],
        };
        // Every list has the same order: standing, running, attacking. Keep it when adding a type.
        data.Animations.AddRange(
        [
            new(AttackType.Darts, [Hops.Breathe(), Hops.Run(6), Hops.Throw("throw", 1.1f, 0.4f)]),
            new(AttackType.Missile, [Hops.Breathe(), Hops.Run(6), Hops.Throw("launch", 1.2f, 0.3f)]),
            new(AttackType.Gun, [Hops.Breathe(), Hops.Run(4), Hops.Throw("shoot", 0.7f, 0.1f)]),
        ]);
        return data;
    }

    /// <summary>Head over heels and away: nobody stays lying about.</summary>
    private static Clip Tumble()
    {
        // The clip lasts 3, but the figure has shrunk to nothing at 1.05, so the rest of it shows
        // nobody.
        var clip = new Clip("tumble", 3);
        clip.Add("Body", "Position", Curve.Constant(0), Curve.Flat((0, 0), (0.28f, 2.1f), (0.62f, 0.5f), (0.8f, 0.9f), (1, 0.4f)),
            Curve.Flat((0, 0), (0.62f, -2.2f), (1, -2.9f)));
        // A whole turn is done at 0.62, when the body first comes down; the last 90 degrees lay it
        // flat during the small bounce.
        clip.Add("Body", "Turn", Curve.Flat((0, 0), (0.62f, -360), (1, -450)), Curve.Constant(0), Curve.Constant(0));
        var size = Curve.Flat((0, 1), (0.8f, 1), (1.05f, 0));
        clip.Tracks.Add(new("Body", "Scale", size, size, size) { IsFactor = true });
        // The shadow sits on the root and would stay behind when Body shrinks. As a factor the
        // same curve fits figures with different radii.
        clip.Tracks.Add(new("", "BlobShadow.Radius", size) { IsFactor = true });
        return clip;
    }

    /// <summary>Once high, once low, and a turn of the hips.</summary>
    private static Clip Jumps()
    {
        // Every curve ends on the value it began with, such as 1.08 for the width, or the loop
        // would jump at 1.2.
        var clip = new Clip("cheer", 1.2f, isLoop: true);
        clip.Add("Body", "Position", Curve.Constant(0), Curve.Flat((0, 0), (0.3f, 1.1f), (0.6f, 0), (0.85f, 0.5f), (1.1f, 0), (1.2f, 0)), Curve.Constant(0));
        clip.Add("Body", "Turn", Curve.Constant(0), Curve.Constant(0), Curve.Flat((0, -8), (0.6f, 8), (1.2f, -8)));
        // Width goes against height: at 0.6, where the feet touch the ground, the body is 1.1 wide
        // and 0.8 high, and on the way up it is narrow and tall.
        var wide = Curve.Flat((0, 1.08f), (0.15f, 0.96f), (0.45f, 0.97f), (0.6f, 1.1f), (0.85f, 0.98f), (1.1f, 1.06f), (1.2f, 1.08f));
        clip.Tracks.Add(new("Body", "Scale", wide,
            Curve.Flat((0, 0.84f), (0.15f, 1.1f), (0.45f, 1.04f), (0.6f, 0.8f), (0.85f, 1.05f), (1.1f, 0.88f), (1.2f, 0.84f)), wide) { IsFactor = true });
        return clip;
    }
}
