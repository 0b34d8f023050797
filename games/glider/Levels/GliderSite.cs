/*
 * Places the cakes, obstacles and floor of a level and gives them their pictures, colliders and
 * motion. A level's Build calls these methods on a site that wraps the group to fill; Around and
 * Floats are static and are handed their place instead. Deadly adds a DamageObstacle that kills,
 * Solid only a box to bump into, and the hammer and the gate join a Solid with a DamageObstacle
 * that merely knocks off. Moving things get a kinematic body, which is not pushed about by what it
 * hits, and a component that moves or turns it.
 */
using PathGlider;

namespace Content.GliderGame;

/// <summary>Puts the things of a level where they belong. All that is steel with a red middle, or glows, is deadly; what is striped only knocks off.</summary>
internal sealed class GliderSite(Place level)
{
    /// <summary>
    /// Floor is the top of the ground: its box is 2 high and centred 1 lower. Depth is how far
    /// boxes and zones reach in Z.
    /// </summary>
    private const float Floor = -5.9f, Depth = 2;

    /// <summary>The sky and the floor, which stay for all flights of a level.</summary>
    public static void Around(Place level, string mood)
    {
        // The roofs have no light of their own here and borrow that of the candy fair.
        level.Light(mood == "roofs" ? "candy fair" : mood);
        level.Backdrop(mood);
        Solid(level.Group("Floor").At(0, Floor - 1, 0), 14, 2);
    }

    /// <summary>Its top is soft, its sides are not.</summary>
    public Place Cake(float x, float y, float size = 1.25f)
    {
        var cake = level.Group("Cake").At(x, y, 0);
        var toy = cake.Put("toys/landing cake").Turned(180, 12).Sized(size);
        var (low, high) = toy.Extent();
        // The extent is taken as the toy's own measure, so size is multiplied in. The factors
        // below 1 keep the boxes a little inside the picture.
        var width = (high.X - low.X) * size * 0.78f;
        var height = (high.Y - low.Y) * size * 0.8f;
        Solid(cake.Group("Side").At(0, height * 0.4f, 0), width, height * 0.8f);
        var cream = cake.Put("toys/cream splash").At(0, height * 0.8f, -1).Turned(10, 14).Sized(size * 0.9f).Hidden();
        // The side box reaches from 0 to 0.8 of the height, this one from 0.75 to 1.05, so whoever
        // comes from above meets this one first. Only it has the Destination: touching the side
        // does not win.
        var top = Solid(cake.Group("Top").At(0, height * 0.9f, 0), width * 0.94f, height * 0.3f);
        top.With<Destination>(goal => (goal.cake, goal.cream) = (toy.Object.Transform, cream.Object.Transform));
        return cake;
    }

    /// <summary>Turns on the spot, and cuts trousers.</summary>
    public Place Saw(float x, float y, float size = 1.25f, bool hasPost = true)
    {
        if (hasPost) level.Put("toys/candy post").At(x, y - 3.7f, 2).Turned(180);
        // The radius grows with the picture; at the usual size of 1.25 it is 1.06.
        var saw = Deadly(level.Group("Saw").At(x, y, 0), EFxHitType.Blood).With<SphereCollider>(disc => disc.Radius = 0.85f * size);
        saw.With<Body3D>(body => body.Kind = BodyKind.Kinematic).With<RotateForever>(turn => turn.mSpeedRatio = 16);
        saw.Put("toys/saw disc").Turned(180).Sized(size);
        return saw;
    }

    /// <summary>Swings below its pivot. It only gives a push.</summary>
    public void Hammer(float x, float y, float reach, float speed)
    {
        var hammer = level.Group("Hammer").At(x, y, 0).With<Body3D>(body => body.Kind = BodyKind.Kinematic);
        hammer.Put("toys/fine swinging hammer").Turned(180).Sized(1.2f);
        // Measured while only the toy is there. The head's box is 0.9 high and centred 0.45 above
        // the lowest point, so it ends just at the bottom; the shaft above it has no box.
        var (low, high) = hammer.Extent();
        Solid(hammer.Group("Head").At(0, low.Y + 0.45f, 0), (high.X - low.X) * 0.9f, 0.9f);
        // False makes the blow loosen his grip instead of killing him, so he may still reach the
        // cake.
        hammer.With<DamageObstacle>(blow => (blow.mIsTriggerDead, blow.mFxHitType) = (false, EFxHitType.Smoke));
        hammer.With<RotateYoyo>(swing =>
        {
            swing.mStartAngle = new(0, 0, -reach);
            swing.mTargetAngle = new(0, 0, reach);
            swing.mEase = Ease.SineInOut;
            swing.mSpeedRatio = speed;
        });
    }

    /// <summary>Candy floss, through which nobody can draw. Whoever flies passes before it.</summary>
    public void Floss(float x, float y, float width, float height)
    {
        // The zone with its layer is what stops the pen; the puffs are only pictures.
        var floss = level.Group("Floss").At(x, y, 0).Zone(new(width, height, Depth));
        floss.Object.Layer = GameDefine.LAYER_DISABLEZONE;
        // A zone of 1.1 by 4.6 gets 2 columns and 6 rows. Picture, turn and tint come from the
        // position and not from chance, so a level looks the same each time.
        for (var across = 0f; across < width; across += 0.9f)
            for (var up = 0f; up < height; up += 0.8f)
                floss.Flat($"skin/effect/smoke-{(int)(across + up * 2) % 3 + 1}", 6).At(across - width / 2 + 0.45f, up - height / 2 + 0.4f, 1.5f).Sized(1.7f)
                    .Turned(0, 0, (across * 3 + up) * 70)
                    .With<SpriteRenderer>(puff => puff.Color = ((int)(across + up) % 2 == 0 ? Color.Rgb(0xFFB8D6) : Color.White).Fade(0.95f));
    }

    public void Wall(float x, float bottom, float top, float width = 0.7f)
    {
        // From -5.9 to 0.4, for example, it is 6.3 high and centred at -2.75. It has no
        // DamageObstacle, so the ghost stays pale over it.
        Solid(level.Group("Wall").At(x, (bottom + top) / 2, 0), width, top - bottom);
        Board(level, 3, width, top - bottom).At(x, (bottom + top) / 2, 0);
    }

    private static Place Board(Place where, int order, float width, float height)
    {
        // The picture lies on its side: height goes in as its width, and the quarter turn stands
        // it up. The gloss is a child and turns along.
        var board = where.Flat("skin/bar/energy", order, height, width).Turned(0, 0, 90);
        board.Flat("skin/bar/gloss", order, height, width).At(0, 0, -0.05f);
        return board;
    }

    /// <summary>One flies through, with room for the legs.</summary>
    public void Hoop(float x, float y, float height = 4)
    {
        var hoop = level.Put("toys/fire hoop").At(x, y, 0).Turned(58);
        var (low, high) = hoop.Extent();
        // Scaled so that the hoop is as high as asked, then shifted to bring its middle to y. Were
        // the toy 2 high with its foot at 0, a height of 5.5 would give size 2.75 and lower it by
        // 2.75.
        var size = height / (high.Y - low.Y);
        hoop.Sized(size).At(x, y - (low.Y + high.Y) / 2 * size, 0);
        // Only the top and the bottom burn. At height 5.5 the flames sit 2.53 above and below the
        // middle with a radius of 0.35, and the way between them is free.
        foreach (var side in new[] { -1, 1 })
            Deadly(level.Group("Flame").At(x, y + side * height * 0.46f, 0), EFxHitType.Fire)
                .With<SphereCollider>(flame => (flame.Radius, flame.IsTrigger) = (0.35f, true));
    }

    public void Bat(float fromX, float toX, float y, float speed = 1)
    {
        var bat = Deadly(level.Group("Bat").At(fromX, y, 0), EFxHitType.Blood).With<SphereCollider>(disc => disc.Radius = 0.45f)
            .With<Body3D>(body => body.Kind = BodyKind.Kinematic);
        bat.Put("toys/bat").At(0, -0.5f, 0).Turned(180).Sized(1.2f).Plays("fly").Feels(Mood.Grim);
        // It goes to and fro at one height, beginning at fromX. With fromX greater than toX it
        // sets out to the left, so two bats can meet.
        bat.With<MoveYoyo>(way =>
        {
            way.mStartPos = new(fromX, y, 0);
            way.mTargetPos = new(toX, y, 0);
            way.mEase = Ease.SineInOut;
            way.mSpeedRatio = speed;
        });
    }

    /// <summary>Soup of one kind or another: only the hat swims.</summary>
    public void Soup(float x, float width, float top, EEnvironmentType kind)
    {
        // Whatever is neither water nor magma counts as venom.
        var (hit, color) = kind switch
        {
            EEnvironmentType.Water => (EFxHitType.DropWater, 0x6FC8F0), EEnvironmentType.Magma => (EFxHitType.DropMagma, 0xFF8A2E), _ =>
                (EFxHitType.DropVenom, 0x8CCB4F),
        };
        // The zone is 2 high and centred 1 below top, so its surface lies exactly at top.
        var soup = Deadly(level.Group($"{kind}").At(x, top - 1, 0), hit).Zone(new(width, 2, Depth));
        // Lighter at the top, with a few bubbles.
        foreach (var (height, y, light) in new[] { (3f, -0.5f, 0f), (0.22f, 0.95f, 0.45f) })
            soup.Flat("skin/land/plain", 2).At(0, y, -1)
                .With<SpriteRenderer>(band => band.Color = Color.Lerp(Color.Rgb(color), Color.White, light)).Object.Transform.LocalScale =
                new(width / 0.08f, height / 0.08f, 1);
        // The remainder scatters the bubbles in height: for i from 0 to 4 they lie at 0.4, -0.3,
        // 0.3, -0.4 and 0.2 instead of on a slope.
        for (var i = 0; i < 5; i++)
            soup.Flat("skin/hint/dot", 3).At((i - 2) * width / 5.5f, 0.4f - i * 0.7f % 1.3f, -2).Sized(0.8f + i % 3 * 0.5f)
            .With<SpriteRenderer>(bubble => bubble.Color = Color.White.Fade(0.35f));
    }

    /// <summary>Of bowls with soup, side by side.</summary>
    public void Rims(params ReadOnlySpan<float> places)
    {
        foreach (var x in places) Board(level, 4, 0.34f, 3.4f).At(x, -6.1f, -1.5f);
    }

    /// <summary>Closes from the start of the flight on.</summary>
    public void Gate(float x, float fromY, float toY, float speed)
    {
        var gate = level.Group("Gate").At(x, fromY, 0).With<Body3D>(body => body.Kind = BodyKind.Kinematic);
        // The box is 5 high and sits on the moving body itself. From y 7.6 down to -0.6, its lower
        // edge sinks from 5.1 to -3.1.
        Solid(gate, 0.6f, 5);
        Board(gate, 3, 0.6f, 5);
        gate.With<DamageObstacle>(blow => (blow.mIsTriggerDead, blow.mFxHitType) = (false, EFxHitType.Smoke));
        gate.With<MoveTo>(way =>
        {
            way.mStartPos = new(x, fromY, 0);
            way.mTargetPos = new(x, toY, 0);
            way.mSpeedRatio = speed;
        });
    }

    /// <summary>An arm with a saw at each end.</summary>
    public void Wheel(float x, float y, float reach, float speed)
    {
        var arm = level.Group("Wheel").At(x, y, 0).With<Body3D>(body => body.Kind = BodyKind.Kinematic).With<RotateForever>(turn => turn.mSpeedRatio = speed);
        arm.Flat("skin/bar/energy", 2, 2 * reach, 0.3f);
        foreach (var side in new[] { -1, 1 })
        {
            arm.Put("toys/saw disc").At(side * reach, 0, 0).Turned(180).Sized(0.9f);
            // The edges are children of the arm and turn with it. With reach 1.3 they sweep a
            // circle of 1.3 + 0.62 = 1.92 around the hub.
            Deadly(arm.Group("Edge").At(side * reach, 0, 0), EFxHitType.Blood).With<SphereCollider>(disc => disc.Radius = 0.62f);
        }

        Deadly(arm, EFxHitType.Blood);
    }

    public static void Floats(Place thing, float fromX, float toX)
    {
        // Read from where the thing already is, so it must be placed before this call. A cake's
        // boxes and its Destination are children and travel with it.
        var y = thing.Object.Transform.LocalPosition.Y;
        thing.With<Body3D>(body => body.Kind = BodyKind.Kinematic)
            .With<MoveYoyo>(way =>
            {
                way.mStartPos = new(fromX, y, 0);
                way.mTargetPos = new(toX, y, 0);
                way.mEase = Ease.SineInOut;
                way.mSpeedRatio = 0.6f;
            });
    }

    private static Place Deadly(Place thing, EFxHitType hit) => thing.With<DamageObstacle>(blow => (blow.mIsTriggerDead, blow.mFxHitType) = (true, hit));

    private static Place Solid(Place thing, float width, float height) => thing.Box(new(width, height, Depth));
}
