/*
 * Describes particle effects by adding emitters to the Recipe that each method is handed. Flash
 * adds a single picture for a moment, Burst throws out many at once and Stream keeps them coming;
 * the emitter they return is then tuned. Some effects call others on the same recipe, so a change
 * to Smoke, Sparks or Dust also shows in Explosion, Shock or Pieces. States asks for effects by
 * names such as "effects/shine", which match the methods here in lower case, so a renamed method
 * can leave such a request without an answer.
 */
namespace Content.Effects;

/// <summary>The ready effects. Each method is one, and needs no other entry.</summary>
public static class Effects
{
    /// <summary>
    /// Scaled to give each Pull: a negative factor makes particles fall, a positive one makes them
    /// rise.
    /// </summary>
    private static readonly Vector3 Up = Vector3.UnitY;

    public static void Burst(Recipe burst)
    {
        burst.Flash("burst", 1.7f, 0.3f);
        var sparks = burst.Burst(18, (6, 10), (0.25f, 0.35f), (0.35f, 0.55f), "spark");
        sparks.Drag = 6;
        sparks.FollowsWay = true;
        // Sparks start on the rim of the radius and not within it, which leaves the middle to the
        // flash.
        sparks.FromEdge = true;
        sparks.Radius = 0.4f;
        sparks.SizeOverLife = Look.Shrink;
        sparks.Color = (Look.Gold, Look.Marigold);
    }

    public static void Sparks(Recipe sparks)
    {
        sparks.Flash("hit", 1, 0.15f);
        var flying = sparks.Burst((14, 18), (3, 7), (0.35f, 0.6f), (0.15f, 0.3f), "spark");
        flying.Pull = -12 * Up;
        flying.Drag = 1;
        flying.FollowsWay = true;
        flying.Stretch = 0.02f;
        flying.SizeOverLife = Look.Shrink;
        flying.ColorOverLife = Look.Cooling(Look.Gold, Look.Ember);
    }

    public static void Dust(Recipe dust)
    {
        var puffs = dust.Burst(11, (1.5f, 3.5f), (0.4f, 0.8f), (0.4f, 0.9f), "dust");
        puffs.Source = EmitterSource.Cone;
        puffs.Angle = 75;
        puffs.Radius = 0.3f;
        puffs.Drag = 5;
        puffs.SizeOverLife = Look.Grow;
        puffs.ColorOverLife = Look.Fade;
        puffs.Turn = (0, 360);
    }

    public static void Confetti(Recipe confetti)
    {
        var paper = confetti.Burst(70, (6, 14), (2, 3.2f), (0.2f, 0.3f), "confetti-1", "confetti-2", "confetti-3", "confetti-4", "confetti-5", "confetti-6");
        paper.Source = EmitterSource.Cone;
        paper.Angle = 40;
        paper.Color = Look.Toys;
        paper.ColorOverLife = Look.FadeLate;
        paper.Drag = 3;
        // The drag soon uses up the launch speed, so for most of its 2 to 3.2 seconds the paper
        // sinks slowly, and flutter and sway have time to show.
        paper.Pull = -6 * Up;
        paper.Flutter = 1.6f;
        paper.Sway = 0.25f;
        paper.Turn = (0, 360);
        paper.Spin = (-200, 200);
    }

    public static void Smoke(Recipe smoke)
    {
        var puffs = smoke.Burst(6, (0.5f, 1.6f), (0.7f, 1.1f), (0.9f, 1.4f), "smoke-1", "smoke-2", "smoke-3", "smoke-4");
        puffs.FlipsPictures = true;
        puffs.Drag = 2;
        puffs.Pull = 1.5f * Up;
        puffs.Radius = 0.35f;
        puffs.SizeOverLife = Look.Grow;
        puffs.ColorOverLife = Look.FadeLate;
        puffs.Spin = (-30, 30);
    }

    public static void Stars(Recipe stars)
    {
        var jumping = stars.Burst(8, (4, 6), (0.7f, 1), (0.35f, 0.6f), "star");
        jumping.Source = EmitterSource.Cone;
        jumping.Angle = 60;
        jumping.Pull = -9 * Up;
        jumping.Drag = 0.8f;
        jumping.SizeOverLife = Look.PopAndShrink;
        jumping.Turn = (-30, 30);
        jumping.Spin = (-180, 180);
        // Adds a second emitter with settings of its own: 6 twinkles, one every 0.06 seconds,
        // beside the 8 stars.
        Twinkle(stars, 6);
    }

    public static void Splash(Recipe splash)
    {
        var crown = splash.Flash("splash", 1.5f, 0.3f);
        crown.SizeOverLife = Look.Grow;
        var drops = splash.Burst(16, (3, 6), (0.5f, 0.8f), (0.15f, 0.28f), "drop");
        drops.Source = EmitterSource.Cone;
        drops.Angle = 35;
        drops.Radius = 0.3f;
        drops.Pull = -13 * Up;
        drops.SizeOverLife = Look.Shrink;
        var ring = splash.Flash("ring", 2, 0.5f);
        ring.SizeOverLife = Look.Grow;
        ring.ColorOverLife = Look.Fade;
        ring.Color = Look.Water.Fade(0.6f);
    }

    public static void Bubbles(Recipe bubbles)
    {
        var rising = bubbles.Burst(12, (0.5f, 1.5f), (1.2f, 2.2f), (0.15f, 0.5f), "bubble");
        rising.Radius = 0.6f;
        // Drag wears down the first push while the pull keeps lifting, so bubbles end up rising
        // whichever way they set out.
        rising.Pull = 1.8f * Up;
        rising.Drag = 1.2f;
        rising.Sway = 0.15f;
        rising.SizeOverLife = Look.Pop;
        rising.ColorOverLife = Look.FadeLate;
    }

    /// <summary>After a large meal.</summary>
    public static void Burp(Recipe burp)
    {
        var rising = burp.Burst(26, (3, 8), (1.1f, 2), (0.3f, 1), "bubble");
        rising.Radius = 0.3f;
        rising.Pull = 2.4f * Up;
        rising.Drag = 2;
        rising.Sway = 0.25f;
        rising.SizeOverLife = Look.Pop;
        rising.ColorOverLife = Look.FadeLate;
    }

    /// <summary>Black clouds in water.</summary>
    public static void Ink(Recipe ink)
    {
        var clouds = ink.Burst(12, (0.8f, 3), (1.2f, 2), (0.9f, 1.9f), "dust");
        clouds.Radius = 0.4f;
        clouds.Drag = 2.5f;
        clouds.Turn = (0, 360);
        clouds.Spin = (-30, 30);
        clouds.SizeOverLife = Look.Grow;
        clouds.ColorOverLife = Look.FadeLate;
        clouds.Color = Color.Rgb(0x2B2440, 0.9f);
    }

    public static void Explosion(Recipe explosion)
    {
        // The smoke outlasts the rest: it lives up to 1.1 seconds, the chips up to 0.9, and both
        // flashes are gone after 0.35.
        Smoke(explosion);
        explosion.Flash("shockwave", 4, 0.3f).Color = Look.Gold;
        explosion.Flash("burst", 2.8f, 0.35f);
        var chips = explosion.Burst(14, (5, 9), (0.6f, 0.9f), (0.15f, 0.3f), "chip");
        chips.Pull = -14 * Up;
        chips.Spin = (-500, 500);
        chips.Turn = (0, 360);
        chips.SizeOverLife = Look.Shrink;
        chips.Color = (Look.Marigold, Look.Ember);
    }

    public static void Hit(Recipe hit)
    {
        hit.Flash("hit", 1.8f, 0.2f);
        // No pull is set here, unlike for the chips of Explosion, Pieces and Chips: these live 0.4
        // seconds at most and just fly apart.
        var chips = hit.Burst(7, (4, 6), (0.25f, 0.4f), (0.15f, 0.25f), "chip");
        chips.Drag = 3;
        chips.Spin = (-400, 400);
        chips.SizeOverLife = Look.Shrink;
        chips.Color = Look.Gold;
    }

    /// <summary>Something falls to pieces. Dye it in the colour of the thing.</summary>
    public static void Pieces(Recipe pieces)
    {
        var chips = pieces.Burst(16, (2, 5), (0.6f, 1), (0.2f, 0.4f), "chip");
        chips.Source = EmitterSource.Cone;
        chips.Angle = 70;
        chips.Radius = 0.4f;
        chips.Pull = -13 * Up;
        chips.Spin = (-400, 400);
        chips.Turn = (0, 360);
        chips.SizeOverLife = Look.Shrink;
        chips.Color = (Look.Earth, Color.White);
        Dust(pieces);
    }

    /// <summary>The same for something small of which many break at a time.</summary>
    public static void Chips(Recipe chips)
    {
        // With 4 to 6 chips and 2 puffs this makes 8 particles at most, where Pieces makes 16
        // chips and the 11 puffs of Dust, 27 together. Keep it small, as many run at a time.
        var flying = chips.Burst((4, 6), (2, 5), (0.4f, 0.7f), (0.12f, 0.24f), "chip");
        flying.Pull = -13 * Up;
        flying.Spin = (-400, 400);
        flying.Turn = (0, 360);
        flying.SizeOverLife = Look.Shrink;
        var puff = chips.Burst(2, (0.3f, 1), (0.35f, 0.6f), (0.5f, 0.8f), "dust");
        puff.SizeOverLife = Look.Grow;
        puff.ColorOverLife = Look.Fade;
        puff.Turn = (0, 360);
    }

    /// <summary>To the right, out of a barrel.</summary>
    public static void Muzzle(Recipe muzzle)
    {
        muzzle.Flash("muzzle", 1.2f, 0.09f);
        var smoke = muzzle.Burst(3, (1, 2.5f), (0.3f, 0.5f), (0.3f, 0.5f), "dust");
        smoke.Source = EmitterSource.Cone;
        smoke.Angle = 15;
        // Turns the cone from straight up to the right: -90 degrees about z carries (0, 1) to (1,
        // 0). The flash is not turned, so its picture has to point right by itself.
        smoke.SourceTurn = new(0, 0, -90);
        smoke.Drag = 4;
        smoke.SizeOverLife = Look.Grow;
        smoke.ColorOverLife = Look.Fade;
    }

    public static void Hearts(Recipe hearts) => Rise(hearts, "heart", 6, 0.45f);

    public static void Notes(Recipe notes) => Rise(notes, "note", 5, 0.45f);

    public static void Sleep(Recipe sleep) => Rise(sleep, "sleep", 3, 0.5f);

    public static void Heal(Recipe heal)
    {
        // The last of the 7 signs sets out at 0.72 seconds, when the glow of 0.6 seconds has
        // already gone.
        Rise(heal, "plus", 7, 0.4f);
        var light = heal.Flash("glow", 2.4f, 0.6f);
        light.Color = Look.Good.Fade(0.7f);
        light.ColorOverLife = Look.FadeInAndOut;
    }

    public static void Magic(Recipe magic)
    {
        var circle = magic.Flash("magic-circle", 2.4f, 0.7f);
        circle.Color = Look.Plum;
        circle.Spin = 90;
        var lights = magic.Burst(20, (1, 3), (0.5f, 0.9f), (0.2f, 0.45f), "twinkle", "soft-dot");
        lights.FromEdge = true;
        lights.Radius = 0.7f;
        lights.Drag = 2;
        lights.Pull = 2 * Up;
        lights.SizeOverLife = Look.PopAndShrink;
        lights.Color = (Look.Plum, Color.White);
    }

    public static void Shine(Recipe shine) => Twinkle(shine, 9);

    public static void Freeze(Recipe freeze)
    {
        var flakes = freeze.Burst(14, (1.5f, 3.5f), (0.6f, 1), (0.25f, 0.5f), "snowflake");
        flakes.Drag = 3;
        flakes.Spin = (-90, 90);
        flakes.Color = (Look.Ice, Color.White);
        flakes.SizeOverLife = Look.PopAndShrink;
        freeze.Flash("shockwave", 2.4f, 0.35f).Color = Look.Ice;
    }

    public static void Shock(Recipe shock)
    {
        shock.Flash("bolt", 2.4f, 0.25f).Color = Look.Gold;
        // Brings a flash of its own, so for the first 0.15 seconds the hit picture shows together
        // with the bolt.
        Sparks(shock);
    }

    public static void Wave(Recipe wave)
    {
        var ring = wave.Flash("shockwave", 3.5f, 0.4f);
        // Grows from a tenth to the full size over its life, here from 0.35 to 3.5 units within
        // 0.4 seconds.
        ring.SizeOverLife = Curve.Flat((0, 0.1f), (1, 1));
        ring.ColorOverLife = Look.Fade;
    }

    public static void Fireworks(Recipe fireworks)
    {
        for (var i = 0; i < 3; i++)
        {
            var stars = fireworks.Burst(36, (5, 6), (0.8f, 1.2f), (0.2f, 0.35f), "soft-dot", "twinkle");
            // The three go off at 0, 0.25 and 0.5 seconds. Each is an emitter of its own, since
            // delay and colours differ; a fourth would repeat the colours of the third.
            stars.Delay = i * 0.25f;
            stars.Pull = -3 * Up;
            stars.Drag = 2;
            stars.SizeOverLife = Look.Shrink;
            stars.TrailSeconds = 0.2f;
            stars.Color = i switch { 0 => (Look.Gold, Look.Marigold), 1 => (Color.Rgb(0xFFAFC0), Color.Rgb(0xE0402F)), _ => (Look.Water, Color.Rgb(0x2F86F0)) };
        }
    }

    public static void Leaves(Recipe leaves)
    {
        var falling = leaves.Burst(12, (1, 3), (1.4f, 2.4f), (0.25f, 0.45f), "leaf", "leaf-orange", "leaf-red");
        falling.Radius = 0.6f;
        falling.Pull = -3 * Up;
        falling.Drag = 2;
        falling.Sway = 0.35f;
        falling.Flutter = 0.7f;
        falling.Spin = (-90, 90);
        falling.Turn = (0, 360);
        falling.ColorOverLife = Look.FadeLate;
    }

    public static void Fire(Recipe fire)
    {
        // At 14 a second and a life of at most 0.7 seconds, about 10 flames burn at once. The
        // embers, 8 a second for up to 1.2 seconds, are about as many.
        var flames = fire.Stream(14, (0.8f, 1.5f), (0.45f, 0.7f), (0.7f, 1), "flame-1", "flame-2", "flame-3");
        flames.Source = EmitterSource.Cone;
        flames.Angle = 5;
        flames.Radius = 0.2f;
        flames.SizeOverLife = Look.PopAndShrink;
        var embers = fire.Stream(8, (1, 2.5f), (0.6f, 1.2f), (0.08f, 0.16f), "soft-dot");
        embers.Angle = 15;
        embers.Radius = 0.3f;
        embers.Pull = 1.5f * Up;
        embers.Sway = 0.15f;
        embers.Color = (Look.Gold, Look.Ember);
        embers.SizeOverLife = Look.Shrink;
    }

    /// <summary>From a chimney.</summary>
    public static void Steam(Recipe steam)
    {
        var puffs = steam.Stream(5, (0.8f, 1.2f), (1.2f, 1.8f), (0.6f, 1.1f), "smoke-1", "smoke-2", "smoke-3", "smoke-4");
        puffs.Angle = 8;
        puffs.FlipsPictures = true;
        puffs.Pull = 0.5f * Up;
        puffs.Spin = (-20, 20);
        puffs.SizeOverLife = Look.Grow;
        puffs.ColorOverLife = Look.FadeInAndOut;
    }

    /// <summary>
    /// At speed 1.2 a flake lives 12 / 1.2 = 10 seconds, so 25 a second make about 250 in the air.
    /// </summary>
    public static void Snow(Recipe snow) => Fall(snow, 25, 1.2f, (0.12f, 0.3f), 0.4f, "snowflake", "soft-dot");

    public static void Rain(Recipe rain)
    {
        // Fall returns its emitter so that drops can still be lined up with their way and tinted.
        // They live 12 / 14 = 0.86 seconds, which puts about 77 in the air.
        var drops = Fall(rain, 90, 14, (0.4f, 0.6f), 0, "spark");
        drops.FollowsWay = true;
        drops.Color = Look.Water.Fade(0.7f);
    }

    /// <summary>A jet of water that falls back, for about 4 units of height.</summary>
    public static void Jet(Recipe jet)
    {
        var water = jet.Stream(220, (7.6f, 8.8f), (1.3f, 1.6f), (0.16f, 0.34f), "soft-dot", "soft-dot", "soft-dot", "drop");
        water.Angle = 6;
        water.Radius = 0.06f;
        // The height follows from speed * speed / (2 * 9.8): 8.8 reaches 3.95 units and 7.6
        // reaches 2.95. Change speed and pull together to keep it.
        water.Pull = -9.8f * Up;
        // 220 a second for up to 1.6 seconds are 352 at once, so the limit is not reached. Raise
        // it along with rate or life, or the jet would get gaps.
        water.Most = 400;
        water.Color = (Look.Water, Color.White);
        water.SizeOverLife = Look.Grow;
        water.ColorOverLife = Look.FadeLate;
    }

    private static void Twinkle(Recipe recipe, int count)
    {
        var lights = recipe.Burst(0, 0, (0.3f, 0.5f), (0.35f, 0.75f), "twinkle");
        // Replaces the empty burst above with a schedule: from time 0 one light, repeated count
        // times, 0.06 seconds apart. The duration spans the whole run: for 9 lights it is 0.54
        // seconds, and the last starts at 0.48.
        lights.Bursts = [new(0, 1, count, 0.06f)];
        lights.Duration = 0.06f * count;
        lights.Radius = 0.9f;
        lights.SizeOverLife = Look.PopAndShrink;
        lights.Color = (Look.Gold, Color.White);
    }

    /// <summary>One after the other, swinging.</summary>
    private static void Rise(Recipe recipe, string picture, int count, float size)
    {
        var signs = recipe.Burst(0, (1, 1.6f), (0.9f, 1.3f), (size * 0.7f, size * 1.2f), picture);
        // One sign every 0.12 seconds: six hearts set out between 0 and 0.6, within a duration of
        // 0.72. The duration has to grow with the count, or later signs would not get their turn.
        signs.Bursts = [new(0, 1, count, 0.12f)];
        signs.Duration = 0.12f * count;
        signs.Source = EmitterSource.Box;
        signs.Extent = new(1.2f, 0.4f, 0.4f);
        signs.Sway = 0.12f;
        signs.SizeOverLife = Look.Pop;
        signs.ColorOverLife = Look.FadeLate;
        signs.Turn = (-12, 12);
    }

    /// <summary>From the whole width of a view, 10 units above it.</summary>
    private static Emitter Fall(Recipe recipe, float rate, float speed, Between size, float sway, params string[] pictures)
    {
        // Life is 12 units divided by the speed, so at mean speed a particle covers 12 units, be
        // it snow or rain; the slowest cover 9.6 and the fastest 14.4. The speed must be above
        // zero.
        var all = recipe.Stream(rate, (speed * 0.8f, speed * 1.2f), 12 / speed, size, pictures);
        all.Source = EmitterSource.Box;
        all.Extent = new(14, 0, 6);
        // Half a turn about x points the source down. The start speed alone makes things fall, as
        // no pull is set.
        all.SourceTurn = new(180, 0, 0);
        all.Sway = sway;
        all.ColorOverLife = Look.FadeInAndOut;
        all.Most = 2000;
        return all;
    }
}
