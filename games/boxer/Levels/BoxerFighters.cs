/*
 * Builds the boxing game's fighters as object trees under one Place and wires their components to
 * each other. Add is the way in. AddFighter makes the common body with its ring and weapons, and
 * AddPlayer, AddBoss and AddStars add to what it returns. The player's double and the cannon are
 * built apart, without the fighter's components. Objects are later looked up by name, so names
 * such as COMP and Weapons, and the order in which parts are made, matter.
 */
using RazoRadidEnter;

namespace Content.BoxerGame;

/// <summary>Who fights, and with what.</summary>
internal static class BoxerFighters
{
    /// <summary>
    /// The cannon shares the opponents' layer; only the player gets the other one.
    /// </summary>
    private const int EnemyLayer = 12, PlayerLayer = 13;
    private const string Hero = "young boxer";
    private const float RingSize = 1.5f, StarSpeed = 260;
    private const int Stars = 4;

    /// <param name="Toughness">How hard it is to throw him over.</param>
    /// <param name="Power">What one of his blows takes.</param>
    /// <param name="Pace">Seconds between two of them.</param>
    private sealed record Fighter(string Toy, float Mass, float Toughness, int Power, float Speed, float Pace);

    /// <summary>From the weakest to the strongest.</summary>
    private static readonly Fighter[] Opponents =
    [
        new("timid boxer", 18, 3.5f, 10, 2, 1.2f),
        new("harbour boxer", 20, 4, 24, 2.6f, 0.9f),
        new("masked wrestler", 22, 5, 50, 3.1f, 0.5f),
        new("biker", 24, 6, 50, 3.4f, 0.5f),
        new("heavy wrestler", 30, 8, 50, 3.1f, 0.5f),
        new("iron boxer", 34, 9, 50, 3.4f, 0.5f),
    ];

    /// <summary>How they lie in a hand, and what room they take.</summary>
    private static readonly (EnemyWeaponType Type, string Toy, Vector3 Middle, Vector3 Size)[] Weapons =
    [
        (EnemyWeaponType.BaseBall, "baseball bat", new(0, 0.5f, 0), new(0.4f, 1.4f, 0.4f)),
        (EnemyWeaponType.Plunger, "plunger", new(0, 0.5f, 0), new(0.6f, 1.2f, 0.6f)),
        (EnemyWeaponType.Gun, "pistol", new(0, 0.2f, 0.2f), new(0.25f, 0.4f, 0.8f)),
        (EnemyWeaponType.CrossBow, "crossbow", new(0, 0.2f, 0.2f), new(1, 0.4f, 1)),
        (EnemyWeaponType.Shield, "tower shield", new(0, 0, 0.1f), new(1.1f, 1.3f, 0.3f)),
        (EnemyWeaponType.DoubleAxe, "double axe", new(0, 0.6f, 0), new(1.3f, 1.3f, 0.4f)),
    ];

    /// <summary>
    /// The second opponent is built twice: once in the row under its own name, and once more as
    /// "Enemy".
    /// </summary>
    public static void Add(Place roles)
    {
        AddPlayer(roles);
        AddDouble(roles);
        foreach (var opponent in Opponents) AddStars(AddFighter(roles, opponent, EnemyLayer));
        AddStars(AddFighter(roles, Opponents[1], EnemyLayer)).Named("Enemy");
        AddBoss(roles);
        AddCannon(roles);
    }

    private static void AddPlayer(Place roles)
    {
        // A toughness of 60 against 3.5 to 9 for the others makes him far harder to throw over,
        // and the next line rules out a knockout by impact as well.
        var player = AddFighter(roles, new(Hero, 20, 60, 10, 3.5f, 1.2f), PlayerLayer).Named("Player");
        player.With<RagdollController>(muscles => muscles.canBeKnockoutByImpact = false);
        player.With<Figure>(figure => (figure.Recovery, figure.LyingTime) = (1.5f, 0.15f));
        // A trigger, so it notices weapons within 0.9 without pushing them. rootTR leads from this
        // child back to the whole player.
        player.Group("WeaponPick").At(0, 0.6f, 0).With<SphereCollider>(reach => (reach.Radius, reach.IsTrigger) = (0.9f, true))
            .With<TriggerWeapon>(pick => pick.rootTR = player.Object.Transform);
        // Made under the player first, then moved to the hand, so that the trail follows his fist.
        // It fades from 0.75 to nothing as it narrows.
        var trail = Hang(player.Group("Trail"), player, "right hand").With<TrailRenderer>(way =>
        {
            way.Seconds = 0.22f;
            way.Look.StartWidth = 0.45f;
            way.Look.EndWidth = 0;
            way.Look.StartColor = Color.White.Fade(0.75f);
            way.Look.EndColor = Color.White.Fade(0);
        });
        // Hangs on COMP, which AddFighter has made, so it goes where the middle of the body goes.
        // It starts hidden, and SkillProxy below keeps the reference to it.
        var strong = player.Of(player.Object.Transform.Find("COMP")!.Object).Group("Strong").Hidden().With<LookCamera>().With<SpriteRenderer>(shine =>
        {
            shine.Sprite = player.Art<Sprite>("skin/effect/glow");
            shine.Style = SpriteStyle.Sliced;
            shine.Size = new Vector2(3.4f);
            shine.Color = Color.Rgb(0xFFE97A, 0.8f);
            shine.Order = 2;
        });
        // Comes after the trail and the glow, because both must exist before they can be handed
        // over.
        player.With<SkillProxy>(skills =>
        {
            skills.boxEffectList.Add(trail.Object.Get<TrailRenderer>()!);
            skills.EffectStrong = strong.Object;
        });
        // Finds the proxy on the weapon holder. That holder hangs on the right hand by now, but
        // the hand is still below the player.
        player.Object.GetBelow<ColliderProxy>(true)!.isPlayer = true;
        // The outer group turns to the camera and the inner one holds the half turn, so that the
        // two rotations do not overwrite each other.
        player.Group("Mark").With<LookCamera>().Group("Arrow").Turned(0, 0, 180).With<SpriteRenderer>(mark =>
        {
            mark.Sprite = player.Art<Sprite>("skin/hint/arrow");
            mark.Style = SpriteStyle.Sliced;
            mark.Size = new Vector2(0.8f);
            mark.Color = Color.Rgb(0x4FA8FF);
            mark.Order = 5;
            // Without a depth test the arrow stays visible when somebody stands in front of it; as
            // it writes no depth, it hides nothing drawn later.
            mark.Material = new("sprite") { Name = "Mark", Queue = Material.Queues.Clear, Blending = Blending.Alpha, WritesDepth = false, TestsDepth = false,
                IsTwoSided = true };
        }).With<HeroMark>(mark => mark.Lines.Add(Rim(player)));
        // AddFighter gives each ring the same look; blue tells the player's from the rest.
        player.Object.GetBelow<FloorRing>(true)!.Get<SpriteRenderer>()!.Color = Color.Rgb(0x2F8BFF);
    }

    /// <summary>An axe in each hand.</summary>
    private static void AddBoss(Place roles)
    {
        // He also gets the usual six weapons in his right hand, from AddFighter; only the axe for
        // the left is added here.
        var boss = AddStars(AddFighter(roles, new("boxing king", 90, 9, 20, 2.3f, 1.1f), EnemyLayer)).Named("EnemyBoss");
        var second = Hang(boss.Group("Second"), boss, "left hand");
        // Hang puts the holder in the hand but does not turn it as a tool lies there, so the turn
        // is copied from the model's own "left tool".
        second.Object.Transform.LocalRotation = boss.Object.Transform.FindDeep("left tool")!.LocalRotation;
        // This axe has a BossCollider and no ColliderSize, so it is reached through
        // BossWeaponProxy and not as one of the Weapons.
        var axe = second.Put("toys/double axe").With<BossCollider>();
        boss.With<BossWeaponProxy>(proxy => proxy.weaponList.Add(axe.Object.Get<BossCollider>()!));
    }

    /// <summary>Plays the skills in his place.</summary>
    private static void AddDouble(Place roles)
    {
        // Built from Person alone: he looks like the hero but has no ragdoll, no Figure and no
        // weapons. His clips wait until they are asked for.
        var twin = Person(roles, Hero).Named("PlayerAnim");
        twin.With<ClipPlayer>(player => (player.PlaysOnStart, player.Clips) = (false,
            [Skill(twin, "Skill1", "pound", 0.55f, 1), Skill(twin, "Skill2", "uppercut", 0.26f, 0.7f), Skill(twin, "Skill3", "twirl", 0.4f, 1)]));
        // Called for its effect only: the double gets the same rim as the player, unseen at first.
        Rim(twin);
        // The first volume lies around him; the second is centred 1.7 ahead with a radius of 1.6,
        // so it reaches from 0.1 to 3.3 in front. Their order is their index in skillList.
        twin.With<PlayerAnimProxy>(proxy => proxy.skillList = [Volume(twin, "Around", 0, 2.6f), Volume(twin, "Ahead", 1.7f, 1.6f)]);
    }

    /// <summary>
    /// Borrows the tracks of an existing motion and adds two calls to the same method, told apart
    /// by their text: "ATK" at the moment of the hit and "Complete" at the end. Skill1, for
    /// example, strikes at 0.55 of its 1 second.
    /// </summary>
    private static Clip Skill(Place twin, string name, string motion, float hit, float length) =>
        new Clip(name, length) { Tracks = twin.MotionOf(motion).Tracks }
            .AddEvent(hit, nameof(AnimCallBack.PlayerAnimCallBack), text: "ATK").AddEvent(length, nameof(AnimCallBack.PlayerAnimCallBack), text: "Complete");

    private static TriggerSkill Volume(Place twin, string name, float ahead, float radius) =>
        twin.Group(name).At(0, 0.6f, ahead).With<SphereCollider>(room => (room.Radius, room.IsTrigger) = (radius, true)).Part<TriggerSkill>();

    /// <summary>
    /// Makes what the player, the opponents and the boss have in common. The callers rely on the
    /// names given here and on the returned Place being the fighter itself.
    /// </summary>
    private static Place AddFighter(Place roles, Fighter who, int layer)
    {
        var fighter = Person(roles, who.Toy).With<ClipPlayer>().With<Figure>(figure => (figure.Mass, figure.Toughness) = (who.Mass, who.Toughness))
            .With<RagdollController>(muscles =>
            {
                muscles.Power = who.Power;
                muscles.moveSpeed = who.Speed;
                muscles.Pace = who.Pace;
                // Off for the player as well; AddPlayer does not switch it on.
                muscles.useControls = false;
            });
        fighter.Object.Layer = layer;
        var middle = fighter.Group("COMP");
        // A second step, since COMP does not exist yet when the ragdoll is set up above.
        fighter.With<RagdollController>(muscles => muscles.COMP = middle.Object.Transform);
        middle.Group("Ring").With<SpriteRenderer>(ring => (ring.Sprite, ring.Size) = (roles.Art<Sprite>("skin/effect/ring"), new Vector2(RingSize)))
            .With<FloorRing>();
        var holder = Hang(fighter.Group("Weapons"), fighter, "right hand").With<ColliderProxy>();
        // The holder takes the turn of the model's "right tool", so that the weapons' middles and
        // sizes can be given as they lie in a hand.
        holder.Object.Transform.LocalRotation = fighter.Object.Transform.FindDeep("right tool")!.LocalRotation;
        fighter.With<WeaponProxy>(proxy => (proxy.weaponGO, proxy.colliderProxy) = (holder.Object, holder.Object.Get<ColliderProxy>()));
        // Each fighter carries all six in one holder; which of them he fights with is not decided
        // here.
        foreach (var (type, model, center, size) in Weapons)
        {
            var weapon = holder.Put($"toys/{model}").With<ColliderSize>(held =>
            {
                held.EnemyWeaponType = type;
                held.centerPos = center;
                held.sizePos = size;
                // False for the two that shoot and for the shield.
                held.isCanReach = type is not (EnemyWeaponType.Gun or EnemyWeaponType.CrossBow or EnemyWeaponType.Shield);
                held.IsShield = type == EnemyWeaponType.Shield;
                // The shield has 6, the double axe 1000 and the other four 3, so the axe is in a
                // class of its own.
                held.Firmness = type == EnemyWeaponType.Shield ? 6 : type == EnemyWeaponType.DoubleAxe ? 1000 : 3;
            });
            // The place in front of the barrel, as a child of the weapon, so it moves and turns
            // with it.
            if (type is EnemyWeaponType.Gun or EnemyWeaponType.CrossBow) weapon.Group("BulletPos").At(0, 0.25f, 0.9f);
        }

        return fighter;
    }

    /// <summary>
    /// Its colour has an alpha of 0, so the rim is there but unseen until something raises it.
    /// </summary>
    private static Contour Rim(Place hero) => hero.With<Contour>(line => line.Color = Color.Rgb(0xEAF6FF, 0)).Part<Contour>();

    /// <summary>For whoever was beaten.</summary>
    private static Place AddStars(Place fighter)
    {
        // Facing the camera and spinning are on two nested objects, as each sets a rotation of its
        // own.
        var stars = fighter.Group("Stars").With<LookCamera>().Group("Circle").With<RotateProxy>(circle => circle.speed = StarSpeed);
        for (var i = 0; i < Stars; i++)
        {
            // Spreads them evenly on a circle of radius 0.5: with four, they sit at the top,
            // right, bottom and left.
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / Stars);
            stars.Group("Star").At(sin * 0.5f, cos * 0.5f, 0)
                .With<SpriteRenderer>(star =>
                {
                    star.Sprite = fighter.Art<Sprite>("skin/effect/star");
                    star.Size = new Vector2(0.42f);
                    star.Order = 1;
                });
        }

        // Gives back the fighter and not the stars, so that a Named after it names the fighter.
        return fighter;
    }

    /// <summary>
    /// Not a Fighter: a kinematic body with a box, which physics does not push about. Its layer and
    /// tag let it count among the opponents' things and as something to grab.
    /// </summary>
    private static void AddCannon(Place roles)
    {
        var cannon = roles.Group("EnemyCannon");
        var weapon = cannon.Toy("cannon").Named("Weapon").Sized(1.5f)
            .Box(new(1, 1, 1.2f), new(0, 0.5f, 0)).With<Body3D>(body => body.Kind = BodyKind.Kinematic);
        weapon.Object.Layer = EnemyLayer;
        weapon.Object.Tag = Sides.CanBeGrabbed;
        weapon.Group("BulletPos").At(0, 0.6f, 0.9f);
        foreach (var (i, part) in new[] { "gun", "left wheel 1", "right wheel 1" }.Index())
        {
            var piece = weapon.Object.Transform.FindDeep(part)!;
            // Brings the piece directly under the weapon, out of the model's own tree. It is
            // looked up by its old name first, then renamed: the gun becomes Break1 and the wheels
            // Break2 and Break3.
            piece.SetParent(weapon.Object.Transform);
            piece.Name = $"Break{i + 1}";
        }
    }

    /// <summary>One sees him from near.</summary>
    private static Place Person(Place roles, string toy) => roles.Put($"close/{toy}").With<BlobShadow>(spot => spot.Radius = 0.7f);

    /// <summary>
    /// With keepPose off the thing keeps its local pose, now measured from the bone, so a fresh
    /// group lands right on it instead of staying where it stood.
    /// </summary>
    private static Place Hang(Place thing, Place fighter, string part)
    {
        thing.Object.Transform.SetParent(fighter.Object.Transform.FindDeep(part), keepPose: false);
        return thing;
    }
}
