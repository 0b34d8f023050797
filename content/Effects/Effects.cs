namespace Content.Effects;

/// <summary>The ready effects. Each method is one, and needs no other entry.</summary>
public static class Effects
{
    private static readonly Vector3 Up = Vector3.UnitY;

    public static void Burst(Recipe burst)
    {
        burst.Flash("burst", 1.7f, 0.3f);
        var sparks = burst.Burst(18, (6, 10), (0.25f, 0.35f), (0.35f, 0.55f), "spark");
        (sparks.Drag, sparks.FollowsWay, sparks.FromEdge, sparks.Radius) = (6, true, true, 0.4f);
        (sparks.SizeOverLife, sparks.Color) = (Look.Shrink, (Look.Gold, Look.Marigold));
    }

    public static void Sparks(Recipe sparks)
    {
        sparks.Flash("hit", 1, 0.15f);
        var flying = sparks.Burst((14, 18), (3, 7), (0.35f, 0.6f), (0.15f, 0.3f), "spark");
        (flying.Pull, flying.Drag, flying.FollowsWay, flying.Stretch) = (-12 * Up, 1, true, 0.02f);
        (flying.SizeOverLife, flying.ColorOverLife) = (Look.Shrink, Look.Cooling(Look.Gold, Look.Ember));
    }

    public static void Dust(Recipe dust)
    {
        var puffs = dust.Burst(11, (1.5f, 3.5f), (0.4f, 0.8f), (0.4f, 0.9f), "dust");
        (puffs.Source, puffs.Angle, puffs.Radius) = (EmitterSource.Cone, 75, 0.3f);
        (puffs.Drag, puffs.SizeOverLife, puffs.ColorOverLife, puffs.Turn) = (5, Look.Grow, Look.Fade, (0, 360));
    }

    public static void Confetti(Recipe confetti)
    {
        var paper = confetti.Burst(70, (6, 14), (2, 3.2f), (0.2f, 0.3f), "confetti-1", "confetti-2", "confetti-3", "confetti-4", "confetti-5", "confetti-6");
        (paper.Source, paper.Angle, paper.Color, paper.ColorOverLife) = (EmitterSource.Cone, 40, Look.Toys, Look.FadeLate);
        (paper.Drag, paper.Pull, paper.Flutter, paper.Sway) = (3, -6 * Up, 1.6f, 0.25f);
        (paper.Turn, paper.Spin) = ((0, 360), (-200, 200));
    }

    public static void Smoke(Recipe smoke)
    {
        var puffs = smoke.Burst(6, (0.5f, 1.6f), (0.7f, 1.1f), (0.9f, 1.4f), "smoke-1", "smoke-2", "smoke-3", "smoke-4");
        (puffs.FlipsPictures, puffs.Drag, puffs.Pull, puffs.Radius) = (true, 2, 1.5f * Up, 0.35f);
        (puffs.SizeOverLife, puffs.ColorOverLife, puffs.Spin) = (Look.Grow, Look.FadeLate, (-30, 30));
    }

    public static void Stars(Recipe stars)
    {
        var jumping = stars.Burst(8, (4, 6), (0.7f, 1), (0.35f, 0.6f), "star");
        (jumping.Source, jumping.Angle, jumping.Pull, jumping.Drag) = (EmitterSource.Cone, 60, -9 * Up, 0.8f);
        (jumping.SizeOverLife, jumping.Turn, jumping.Spin) = (Look.PopAndShrink, (-30, 30), (-180, 180));
        Twinkle(stars, 6);
    }

    public static void Splash(Recipe splash)
    {
        var crown = splash.Flash("splash", 1.5f, 0.3f);
        crown.SizeOverLife = Look.Grow;
        var drops = splash.Burst(16, (3, 6), (0.5f, 0.8f), (0.15f, 0.28f), "drop");
        (drops.Source, drops.Angle, drops.Radius, drops.Pull) = (EmitterSource.Cone, 35, 0.3f, -13 * Up);
        drops.SizeOverLife = Look.Shrink;
        var ring = splash.Flash("ring", 2, 0.5f);
        (ring.SizeOverLife, ring.ColorOverLife, ring.Color) = (Look.Grow, Look.Fade, Look.Water.Fade(0.6f));
    }

    public static void Bubbles(Recipe bubbles)
    {
        var rising = bubbles.Burst(12, (0.5f, 1.5f), (1.2f, 2.2f), (0.15f, 0.5f), "bubble");
        (rising.Radius, rising.Pull, rising.Drag, rising.Sway) = (0.6f, 1.8f * Up, 1.2f, 0.15f);
        (rising.SizeOverLife, rising.ColorOverLife) = (Look.Pop, Look.FadeLate);
    }

    /// <summary>After a large meal.</summary>
    public static void Burp(Recipe burp)
    {
        var rising = burp.Burst(26, (3, 8), (1.1f, 2), (0.3f, 1), "bubble");
        (rising.Radius, rising.Pull, rising.Drag, rising.Sway) = (0.3f, 2.4f * Up, 2, 0.25f);
        (rising.SizeOverLife, rising.ColorOverLife) = (Look.Pop, Look.FadeLate);
    }

    /// <summary>Black clouds in water.</summary>
    public static void Ink(Recipe ink)
    {
        var clouds = ink.Burst(12, (0.8f, 3), (1.2f, 2), (0.9f, 1.9f), "dust");
        (clouds.Radius, clouds.Drag, clouds.Turn, clouds.Spin) = (0.4f, 2.5f, (0, 360), (-30, 30));
        (clouds.SizeOverLife, clouds.ColorOverLife, clouds.Color) = (Look.Grow, Look.FadeLate, Color.Rgb(0x2B2440, 0.9f));
    }

    public static void Explosion(Recipe explosion)
    {
        Smoke(explosion);
        explosion.Flash("shockwave", 4, 0.3f).Color = Look.Gold;
        explosion.Flash("burst", 2.8f, 0.35f);
        var chips = explosion.Burst(14, (5, 9), (0.6f, 0.9f), (0.15f, 0.3f), "chip");
        (chips.Pull, chips.Spin, chips.Turn) = (-14 * Up, (-500, 500), (0, 360));
        (chips.SizeOverLife, chips.Color) = (Look.Shrink, (Look.Marigold, Look.Ember));
    }

    public static void Hit(Recipe hit)
    {
        hit.Flash("hit", 1.8f, 0.2f);
        var chips = hit.Burst(7, (4, 6), (0.25f, 0.4f), (0.15f, 0.25f), "chip");
        (chips.Drag, chips.Spin, chips.SizeOverLife, chips.Color) = (3, (-400, 400), Look.Shrink, Look.Gold);
    }

    /// <summary>Something falls to pieces. Dye it in the colour of the thing.</summary>
    public static void Pieces(Recipe pieces)
    {
        var chips = pieces.Burst(16, (2, 5), (0.6f, 1), (0.2f, 0.4f), "chip");
        (chips.Source, chips.Angle, chips.Radius, chips.Pull) = (EmitterSource.Cone, 70, 0.4f, -13 * Up);
        (chips.Spin, chips.Turn, chips.SizeOverLife, chips.Color) = ((-400, 400), (0, 360), Look.Shrink, (Look.Earth, Color.White));
        Dust(pieces);
    }

    /// <summary>The same for something small of which many break at a time.</summary>
    public static void Chips(Recipe chips)
    {
        var flying = chips.Burst((4, 6), (2, 5), (0.4f, 0.7f), (0.12f, 0.24f), "chip");
        (flying.Pull, flying.Spin, flying.Turn, flying.SizeOverLife) = (-13 * Up, (-400, 400), (0, 360), Look.Shrink);
        var puff = chips.Burst(2, (0.3f, 1), (0.35f, 0.6f), (0.5f, 0.8f), "dust");
        (puff.SizeOverLife, puff.ColorOverLife, puff.Turn) = (Look.Grow, Look.Fade, (0, 360));
    }

    /// <summary>To the right, out of a barrel.</summary>
    public static void Muzzle(Recipe muzzle)
    {
        muzzle.Flash("muzzle", 1.2f, 0.09f);
        var smoke = muzzle.Burst(3, (1, 2.5f), (0.3f, 0.5f), (0.3f, 0.5f), "dust");
        (smoke.Source, smoke.Angle, smoke.SourceTurn) = (EmitterSource.Cone, 15, new(0, 0, -90));
        (smoke.Drag, smoke.SizeOverLife, smoke.ColorOverLife) = (4, Look.Grow, Look.Fade);
    }

    public static void Hearts(Recipe hearts) => Rise(hearts, "heart", 6, 0.45f);

    public static void Notes(Recipe notes) => Rise(notes, "note", 5, 0.45f);

    public static void Sleep(Recipe sleep) => Rise(sleep, "sleep", 3, 0.5f);

    public static void Heal(Recipe heal)
    {
        Rise(heal, "plus", 7, 0.4f);
        var light = heal.Flash("glow", 2.4f, 0.6f);
        (light.Color, light.ColorOverLife) = (Look.Good.Fade(0.7f), Look.FadeInAndOut);
    }

    public static void Magic(Recipe magic)
    {
        var circle = magic.Flash("magic-circle", 2.4f, 0.7f);
        (circle.Color, circle.Spin) = (Look.Plum, 90);
        var lights = magic.Burst(20, (1, 3), (0.5f, 0.9f), (0.2f, 0.45f), "twinkle", "soft-dot");
        (lights.FromEdge, lights.Radius, lights.Drag, lights.Pull) = (true, 0.7f, 2, 2 * Up);
        (lights.SizeOverLife, lights.Color) = (Look.PopAndShrink, (Look.Plum, Color.White));
    }

    public static void Shine(Recipe shine) => Twinkle(shine, 9);

    public static void Freeze(Recipe freeze)
    {
        var flakes = freeze.Burst(14, (1.5f, 3.5f), (0.6f, 1), (0.25f, 0.5f), "snowflake");
        (flakes.Drag, flakes.Spin, flakes.Color, flakes.SizeOverLife) = (3, (-90, 90), (Look.Ice, Color.White), Look.PopAndShrink);
        freeze.Flash("shockwave", 2.4f, 0.35f).Color = Look.Ice;
    }

    public static void Shock(Recipe shock)
    {
        shock.Flash("bolt", 2.4f, 0.25f).Color = Look.Gold;
        Sparks(shock);
    }

    public static void Wave(Recipe wave)
    {
        var ring = wave.Flash("shockwave", 3.5f, 0.4f);
        (ring.SizeOverLife, ring.ColorOverLife) = (Curve.Flat((0, 0.1f), (1, 1)), Look.Fade);
    }

    public static void Fireworks(Recipe fireworks)
    {
        for (var i = 0; i < 3; i++)
        {
            var stars = fireworks.Burst(36, (5, 6), (0.8f, 1.2f), (0.2f, 0.35f), "soft-dot", "twinkle");
            (stars.Delay, stars.Pull, stars.Drag, stars.SizeOverLife) = (i * 0.25f, -3 * Up, 2, Look.Shrink);
            stars.TrailSeconds = 0.2f;
            stars.Color = i switch { 0 => (Look.Gold, Look.Marigold), 1 => (Color.Rgb(0xFFAFC0), Color.Rgb(0xE0402F)), _ => (Look.Water, Color.Rgb(0x2F86F0)) };
        }
    }

    public static void Leaves(Recipe leaves)
    {
        var falling = leaves.Burst(12, (1, 3), (1.4f, 2.4f), (0.25f, 0.45f), "leaf", "leaf-orange", "leaf-red");
        (falling.Radius, falling.Pull, falling.Drag, falling.Sway) = (0.6f, -3 * Up, 2, 0.35f);
        (falling.Flutter, falling.Spin, falling.Turn, falling.ColorOverLife) = (0.7f, (-90, 90), (0, 360), Look.FadeLate);
    }

    public static void Fire(Recipe fire)
    {
        var flames = fire.Stream(14, (0.8f, 1.5f), (0.45f, 0.7f), (0.7f, 1), "flame-1", "flame-2", "flame-3");
        (flames.Source, flames.Angle, flames.Radius, flames.SizeOverLife) = (EmitterSource.Cone, 5, 0.2f, Look.PopAndShrink);
        var embers = fire.Stream(8, (1, 2.5f), (0.6f, 1.2f), (0.08f, 0.16f), "soft-dot");
        (embers.Angle, embers.Radius, embers.Pull, embers.Sway) = (15, 0.3f, 1.5f * Up, 0.15f);
        (embers.Color, embers.SizeOverLife) = ((Look.Gold, Look.Ember), Look.Shrink);
    }

    /// <summary>From a chimney.</summary>
    public static void Steam(Recipe steam)
    {
        var puffs = steam.Stream(5, (0.8f, 1.2f), (1.2f, 1.8f), (0.6f, 1.1f), "smoke-1", "smoke-2", "smoke-3", "smoke-4");
        (puffs.Angle, puffs.FlipsPictures, puffs.Pull, puffs.Spin) = (8, true, 0.5f * Up, (-20, 20));
        (puffs.SizeOverLife, puffs.ColorOverLife) = (Look.Grow, Look.FadeInAndOut);
    }

    public static void Snow(Recipe snow) => Fall(snow, 25, 1.2f, (0.12f, 0.3f), 0.4f, "snowflake", "soft-dot");

    public static void Rain(Recipe rain)
    {
        var drops = Fall(rain, 90, 14, (0.4f, 0.6f), 0, "spark");
        (drops.FollowsWay, drops.Color) = (true, Look.Water.Fade(0.7f));
    }

    /// <summary>A jet of water that falls back, for about 4 units of height.</summary>
    public static void Jet(Recipe jet)
    {
        var water = jet.Stream(220, (7.6f, 8.8f), (1.3f, 1.6f), (0.16f, 0.34f), "soft-dot", "soft-dot", "soft-dot", "drop");
        (water.Angle, water.Radius, water.Pull, water.Most) = (6, 0.06f, -9.8f * Up, 400);
        (water.Color, water.SizeOverLife, water.ColorOverLife) = ((Look.Water, Color.White), Look.Grow, Look.FadeLate);
    }

    private static void Twinkle(Recipe recipe, int count)
    {
        var lights = recipe.Burst(0, 0, (0.3f, 0.5f), (0.35f, 0.75f), "twinkle");
        (lights.Bursts, lights.Duration) = ([new(0, 1, count, 0.06f)], 0.06f * count);
        (lights.Radius, lights.SizeOverLife, lights.Color) = (0.9f, Look.PopAndShrink, (Look.Gold, Color.White));
    }

    /// <summary>One after the other, swinging.</summary>
    private static void Rise(Recipe recipe, string picture, int count, float size)
    {
        var signs = recipe.Burst(0, (1, 1.6f), (0.9f, 1.3f), (size * 0.7f, size * 1.2f), picture);
        (signs.Bursts, signs.Duration) = ([new(0, 1, count, 0.12f)], 0.12f * count);
        (signs.Source, signs.Extent, signs.Sway) = (EmitterSource.Box, new(1.2f, 0.4f, 0.4f), 0.12f);
        (signs.SizeOverLife, signs.ColorOverLife, signs.Turn) = (Look.Pop, Look.FadeLate, (-12, 12));
    }

    /// <summary>From the whole width of a view, 10 units above it.</summary>
    private static Emitter Fall(Recipe recipe, float rate, float speed, Between size, float sway, params string[] pictures)
    {
        var all = recipe.Stream(rate, (speed * 0.8f, speed * 1.2f), 12 / speed, size, pictures);
        (all.Source, all.Extent, all.SourceTurn, all.Sway) = (EmitterSource.Box, new(14, 0, 6), new(180, 0, 0), sway);
        (all.ColorOverLife, all.Most) = (Look.FadeInAndOut, 2000);
        return all;
    }
}
