/*
 * Builds the kitchen that a climbing level plays in: the constructor sets up table, light, wall
 * and side edges, and chained methods add shelves, food, lifts and dangers. Places are given in
 * kitchen units below a group that is turned and enlarged, while components that work in world
 * units get their numbers multiplied by `Size`. What a thing means to the game is told by its tag,
 * and `Firm` gives solid things their tag and their box together. `CakeAt` must have run before
 * `Cake` is read.
 */
using VoduduvIdevar;

namespace Content.ClimberGame;

/// <summary>A kitchen wall to climb, and what can stand and hang there. Heights are those of its surfaces.</summary>
internal sealed class KitchenWall
{
    /// <summary>Toys are small: the snake needs room for its speed.</summary>
    private const float Size = 1.6f;

    /// <summary>
    /// The side walls are one unit thick and centred half a unit farther out, so their inner faces
    /// stand exactly at 15 on both sides, or 24 in the world.
    /// </summary>
    private const float Edge = 15;

    /// <summary>Seconds that a wafer holds: time to lie on it and to reach the next one. Back sooner it would pin whoever still climbs past.</summary>
    private const float Holds = 3.2f, Gone = 3;

    /// <summary>
    /// Tints for the midnight wall. The tiles get a weaker blue than the rest.
    /// </summary>
    private static readonly Color MoonlitWall = new(0.5f, 0.55f, 1.2f), MoonlitTiles = new(0.55f, 0.52f, 0.85f);

    /// <summary>
    /// `root` keeps world axes and size. In `kitchen`, x runs along world z, and a smaller z is
    /// nearer to the camera: the wall stands at z 2, the warning signs at -1.4.
    /// </summary>
    private readonly Place root, kitchen;

    public KitchenWall(Place root, Hour hour)
    {
        this.root = root;
        // The snake crawls along z: one looks at it from the side.
        kitchen = root.Group("Kitchen").Turned(-90).Sized(Size);
        var table = kitchen.Ground("kitchen table").With<SceneLight>(light =>
        {
            var air = light.Surroundings;
            air.ShadowStrength = 0.5f;
            air.ShadowSoftness = 0.16f;
            air.ShadowDistance = 60;
            air.ToSun = new(0.8f, 0.85f, -0.55f);
            // The air of a kitchen is clear.
            (air.FogStart, air.FogEnd) = (60, 200);
            // Morning and noon keep the sun, shade and bounce that the ground brings along; only
            // the two late hours replace them.
            if (hour == Hour.Evening)
            {
                air.Sun = new(1, 0.83f, 0.7f);
                air.Shade = Color.Rgb(0x9C8BDB);
                air.Bounce = Color.Rgb(0xC08FB8);
            }

            if (hour == Hour.Midnight)
            {
                air.Sun = new(0.95f, 0.95f, 1.05f);
                air.Shade = Color.Rgb(0x888AE6);
                air.Bounce = Color.Rgb(0x9693D6);
            }
        });
        table.Object.Tag = Tags.ground;
        var wall = kitchen.Group("Wall").At(0, 0, 2);
        wall.Put("toys/kitchen wall").Turned(180);
        // A second panel goes on top of the first, 12 units up, with its tiles switched off so
        // that they show only near the table. The child must be called `tiles`, or the lookup
        // gives null and the build fails.
        wall.Put("toys/kitchen wall").At(0, 12, 0).Turned(180).Object.Transform.Find("tiles")!.Object.SetActive(false);
        // Blue light alone would make mud of its colours.
        if (hour == Hour.Midnight)
            foreach (var part in wall.Object.GetAllBelow<MeshRenderer>(inactive: true))
                part.Values.Set("_Color", part.Object.Name == "tiles" ? MoonlitTiles : MoonlitWall);
        // Noon and evening show a pan rack; the other two show a window, by day or with the moon.
        if (hour is Hour.Noon or Hour.Evening) kitchen.Put("toys/pan rack").At(0.9f, 9.6f, 2).Turned(180).Sized(0.9f);
        else kitchen.Put(hour == Hour.Morning ? "toys/kitchen window" : "toys/moon window").At(1.3f, 8.5f, 2).Turned(180);
        foreach (var (x, y) in new[] { (-2.9f, 5.2f), (-7.6f, 7) }) Jars(x, y);
        foreach (var side in new[] { -1, 1 }) kitchen.Group("Edge").At(side * (Edge + 0.5f), 8, 0).Box(new(1, 20, 4));
    }

    /// <summary>
    /// Null until `CakeAt` has run. A second call would replace the first cake here, though both
    /// would stand in the kitchen.
    /// </summary>
    public Transform Cake { get; private set; } = null!;

    /// <summary>From a place in the kitchen to one in the world.</summary>
    public static Vector3 ToWorld(float x, float y, float z = 0) => new Vector3(-z, y, x) * Size;

    public KitchenWall Loaf(float x)
    {
        // The box is 1.6 high with its middle at 0.8, so it stands on the table and its surface is
        // at 1.6.
        Firm(kitchen.Put("toys/big loaf").At(x, 0, 0.1f).Turned(172), new(2.4f, 1.6f, 1.6f), 0.8f);
        return this;
    }

    public KitchenWall Cheese(float x, float y)
    {
        Firm(kitchen.Put("toys/big cheese").At(x, y, 0.1f).Turned(172), new(2.2f, 1.3f, 1.6f), 0.65f);
        return this;
    }

    /// <param name="length">A usual one is 4 long.</param>
    public KitchenWall Shelf(float x, float top, float length = 4, string tag = Tags.ground)
    {
        // The box below has its middle at 0.75 and is 0.3 high, so it ends 0.9 above the origin.
        // Taking 0.9 off here puts the surface exactly at `top`.
        var shelf = kitchen.Put("toys/kitchen shelf").At(x, top - 0.9f, 0.3f).Turned(180);
        // Stretches the shelf and its box together, which is why the box keeps the width of 4 for
        // any length.
        shelf.Object.Transform.LocalScale = new(length / 4, 1, 1);
        Firm(shelf, new(4, 0.3f, 2.2f), 0.75f, tag);
        if (tag != Tags.doubleGround) return this;
        // Sticky: it holds twice as well.
        var count = (int)(length / 0.9f);
        // Lumps stand 0.9 apart, centred on the shelf. A length of 3.4 gives 3 of them, at -0.9, 0
        // and 0.9.
        for (var i = 0; i < count; i++) kitchen.Put("toys/honey").At(x + (i - (count - 1) / 2f) * 0.9f, top, 1.2f).Turned(180).Sized(0.7f);
        // Lies a little above the surface, so that the glaze is not hidden in the board.
        kitchen.Sculpt("Honey", honey => honey.Box(length - 0.1f, 0.09f, 2.1f, 0.04f).Glass(0xFFB52E), 1).At(x, top + 0.02f, 0.3f);
        return this;
    }

    public KitchenWall CakeAt(float x, float top, float length = 4)
    {
        // With a `top` of 0 the cake stands on the table and gets no shelf; `length` then has no
        // effect.
        if (top > 0) Shelf(x, top, length);
        var cake = kitchen.Put("toys/big cake").At(x, top, 0.2f).Turned(180).Sized(0.9f);
        // The zone that counts as reaching the cake starts a little above its foot and is 2.6
        // high, all shrunk by the cake's scale of 0.9.
        cake.Named("Cake").Zone(new(2.6f, 2.6f, 2), new(0, 1.4f, 0));
        cake.Object.Tag = Tags.finish;
        Cake = cake.Object.Transform;
        return this;
    }

    public KitchenWall Cherries(params (float X, float Y)[] places)
    {
        foreach (var (x, y) in places)
        {
            var meal = kitchen.Put("toys/big cherries").At(x, y, 0).Turned(170).With<Food>();
            // A trigger, so the snake passes through the cherries and is not stopped by them.
            meal.With<SphereCollider>(room => (room.Radius, room.IsTrigger) = (0.5f, true));
            meal.Object.Tag = Tags.food;
        }

        return this;
    }

    public KitchenWall Wafers(float length, params (float X, float Top)[] places)
    {
        foreach (var (x, top) in places)
        {
            var wafer = kitchen.Group("Wafer").At(x, top - 0.5f, 0.2f);
            // The pictures get a group of their own, apart from the object with the box, so that
            // the script can move or hide the figure while the ground object stays.
            var figure = wafer.Group("Wafers");
            // One wafer for about every 2.2 units. A length of 4.4 gives two, at -1.1 and 1.1. A
            // length under 1.1 would round to none and leave a box that nobody sees.
            var count = (int)MathF.Round(length / 2.2f);
            for (var i = 0; i < count; i++) figure.Put("toys/wafer").At((i - (count - 1) / 2f) * length / count, 0, 0).Turned(180);
            Firm(wafer, new(length, 0.5f, 1.7f), 0.25f, Tags.vanishing).With<TouchDisappearObject>(ground =>
            {
                ground.figure = figure.Object.Transform;
                ground.disappearTime = Holds;
                ground.reshowInterval = Gone;
            });
        }

        return this;
    }

    /// <param name="rest">Seconds for which it hangs above.</param>
    public KitchenWall Cleaver(float x, float y, float rest = 1)
    {
        var cleaver = kitchen.Put("toys/cleaver").At(x, y, 0.3f).Turned(180).Named("Cleaver");
        Firm(cleaver, new(2.3f, 0.22f, 1.5f), 0.11f);
        // `Position` is in the world, so the lift of 0.7 kitchen units has to be multiplied by
        // `Size`, which makes 1.12.
        var knife = cleaver.Object.Transform.Find("knife")!;
        // High enough for a snake that comes over the board.
        knife.Position += new Vector3(0, 0.7f * Size, 0);
        // Wraps the knife that is already part of the model, so that it can be given a tag and a
        // collider like any other place.
        var blade = root.Of(knife.Object);
        blade.Object.Tag = Tags.blade;
        // The snake feels what is a little farther away than its skin.
        var edge = blade.Part<BoxCollider>(room =>
        {
            room.Size = new(1.4f, 0.8f, 2);
            room.Offset = new(0, -0.05f, 0);
            room.IsTrigger = true;
        });
        // Marks how far the knife comes down: 0.95 above the board's origin. It hangs below the
        // cleaver and so moves along with wherever that is placed.
        var low = cleaver.Group("Low").At(0, 0.95f, 0);
        cleaver.With<Guillotine>(made =>
        {
            made.knife = knife;
            made.knifeCollider = edge;
            made.lowestPoint = low.Object.Transform;
            // The longer it hangs above, the longer a snake can pass: 3 seconds in Chop chop, 6 in
            // Midnight cake.
            made.intervalDuration = rest;
        });
        Danger(x - 0.1f, y + 5.1f);
        return this;
    }

    /// <summary>A pizza wheel that rolls from a place to another.</summary>
    public KitchenWall Wheel((float X, float Y) low, (float X, float Y) high, float speed = 3)
    {
        // The wheel and its two end points are siblings. If the points hung below the wheel, they
        // would travel with it and never be reached.
        var place = kitchen.Group("Wheel");
        // The wheel starts at `low`, which need not be the lower one: Wings passes a height of 4.6
        // as `low` and 0.6 as `high`.
        var knife = place.Put("toys/pizza wheel").At(low.X, low.Y, 0.2f).Turned(180).Named("Hob");
        knife.With<SphereCollider>(room =>
        {
            room.Radius = 0.6f;
            room.Offset = new(0, 0.8f, 0);
            room.IsTrigger = true;
        });
        knife.Object.Tag = Tags.blade;
        var lowest = place.Group("LowPos").At(low.X, low.Y, 0.2f);
        var highest = place.Group("HighPos").At(high.X, high.Y, 0.2f);
        place.With<Hob>(made =>
        {
            made.knife = knife.Object.Transform;
            made.lowestPoint = lowest.Object.Transform;
            made.highestPoint = highest.Object.Transform;
            // Only for the looks of rolling; a model without a child called `wheel` leaves this
            // null.
            made.wheel = knife.Object.Transform.Find("wheel");
            made.rollSpeed = speed;
        });
        return this;
    }

    /// <summary>
    /// Puts a tray at each place, so four corners make four trays in one lift. The speed is in
    /// kitchen units and is converted for the world.
    /// </summary>
    public KitchenWall Trays(float speed, params (float X, float Y)[] places)
    {
        var lift = kitchen.Group("Lift");
        foreach (var (x, y) in places) Tray(lift, x, y, 4.07f);
        lift.With<CapsuleElevator>(made => made.moveSpeed = speed * Size);
        return this;
    }

    /// <summary>A single tray that goes from place to place.</summary>
    public KitchenWall Tray(float length, float speed, params ReadOnlySpan<(float X, float Y)> places)
    {
        var lift = kitchen.Group("Lift");
        // Only the first place gets a tray, so there must be at least one, or the index throws.
        // The others are bare marks, with the same offsets in y and z as a tray has, so that it
        // does not shift sideways or sink on its way.
        Tray(lift, places[0].X, places[0].Y, length);
        // The order of the places is the route. Midnight cake lists four short legs between 7.2
        // and 7.8, which keep the tray near the top for longer.
        foreach (var (x, y) in places[1..]) lift.Group("Place").At(x, y - 0.3f, 0.2f);
        lift.With<CapsuleElevator>(made => made.moveSpeed = speed * Size);
        return this;
    }

    /// <param name="top">As high as its wind carries.</param>
    public KitchenWall Fan(float x, float width, float top)
    {
        var fan = kitchen.Group("Fan").At(x, 0, 0);
        fan.Object.Tag = Tags.wind;
        // The zone reaches from the table up to `top`, since its middle is at half that height.
        fan.Zone(new(width, top, 3), new(0, top / 2, 0));
        fan.Sculpt("Grille", grille =>
        {
            grille.Box(width, 0.3f, 2, 0.1f).At(y: 0.15f).Metal(0x9FB0CC);
            // Slats 0.35 apart, beginning 0.3 inside the left edge. A width of 4.2 gives (int)(3.8
            // / 0.35) = 10 of them.
            grille.Box(0.1f, 0.08f, 1.8f, 0.03f).At(-width / 2 + 0.3f, 0.32f).Metal(0xE6ECF8).Row((int)((width - 0.4f) / 0.35f), x: 0.35f);
        }, 1);
        var blades = fan.Group("Blades").At(0, 0.5f, 0.9f);
        blades.Sculpt("Blades", made => made.Box(width * 0.42f, 0.08f, 0.3f, 0.04f).At(width * 0.22f).Plastic(0x5CC7E6).Mirrored(), 1);
        blades.With<AutoRotate>(turning => (turning.rotateAxis, turning.rotateSpeed) = (Vector3.UnitY, 700));
        var air = fan.Group("Air").At(0, 0.5f, 0).Part<Emitter>(wind =>
        {
            wind.Loops = true;
            wind.Rate = 14;
            wind.Speed = (6, 9);
            // World height divided by a middling speed of 8, so the streaks fade about where the
            // wind ends. For a top of 9.6 that is 15.36 / 8 = 1.92 seconds. Change `Speed` and
            // this together.
            wind.Lifetime = (top * Size / 8, top * Size / 8);
            wind.Size = (0.08f, 0.14f);
            wind.Source = EmitterSource.Box;
            wind.Extent = new(width * Size * 0.9f, 0.1f, 1);
            wind.Stretch = 0.12f;
            wind.FollowsWay = true;
            wind.Color = Color.White.Fade(0.55f);
        });
        fan.With<Fan>(made =>
        {
            // The height as the script sees it, in the world. It must agree with the zone above,
            // which is given in kitchen units.
            made.windLevel = top * Size;
            made.windParticle = air;
            made.windForce = 0.25f;
        });
        return this;
    }

    /// <summary>A pot that boils over: its steam stands like a wall, and only who flies gets through.</summary>
    public KitchenWall Steam(float x, float top)
    {
        const float width = 1.5f, high = 1.2f;
        var pot = kitchen.Group("Pot").At(x, 0, 0.3f);
        pot.Sculpt("Kettle", made =>
        {
            made.Can(width / 2, high, 0.08f).At(y: high / 2).Metal(0x6A7390);
            made.Ring(width / 2, 0.07f).At(y: high).Metal(0xE6ECF8);
            foreach (var side in new[] { -1, 1 }) made.Box(0.36f, 0.16f, 0.3f, 0.07f).At(side * (width / 2 + 0.14f), high - 0.25f).Plastic(0xE8473F);
        }, 1);
        // The pot itself is ordinary ground and can be climbed; only the steam over it is deadly.
        pot.Box(new(width, high, width), new(0, high / 2, 0)).Object.Tag = Tags.ground;
        // Begins at the rim and ends at `top`: with 13 it is 11.8 high. It is narrower than the
        // pot, 1.05 against 1.5, so the rim can be touched without touching the steam.
        var steam = kitchen.Group("Steam").At(x, high, 0).Zone(new(width * 0.7f, top - high, 3), new(0, (top - high) / 2, 0));
        steam.Object.Tag = Tags.deadly;
        steam.With<Emitter>(cloud =>
        {
            cloud.Loops = true;
            cloud.Rate = 26;
            cloud.Speed = (4, 5);
            // The slowest puff, at 4, needs the longer time to get to the top and the fastest, at
            // 5, the shorter one. For 11.8 units, or 18.88 in the world, that is 4.72 and 3.78
            // seconds.
            cloud.Lifetime = ((top - high) * Size / 5, (top - high) * Size / 4);
            cloud.Size = (0.9f, 1.6f);
            cloud.Source = EmitterSource.Box;
            cloud.Extent = new(width * Size * 0.5f, 0.1f, 0.6f);
            cloud.Color = Color.White.Fade(0.5f);
        });
        Danger(x, 2.6f);
        return this;
    }

    /// <summary>The belly may lie on it, the nose may not.</summary>
    /// <param name="y">Of its lower side. What hangs glows below.</param>
    public KitchenWall Hot(float x, float y, float length, float height = 0.55f, bool hangs = false)
    {
        var plate = kitchen.Group("Hot plate").At(x, y, 0.1f);
        plate.Sculpt("Plate", hot =>
        {
            // Puts the glowing face at the top of a standing plate and at the bottom of a hanging
            // one. With a height of 0.55 the face is at 0.5 and the bright strip at 0.55; when it
            // hangs they are at 0.05 and 0.
            var (face, side) = hangs ? (0.05f, -1) : (height - 0.05f, 1);
            hot.Box(length, height - 0.05f, 2.4f, 0.12f).At(y: height / 2).Metal(0x6A7390);
            hot.Box(length - 0.2f, 0.12f, 2.2f, 0.05f).At(y: face).Plastic(0xFF4A3A);
            hot.Box(length - 0.5f, 0.07f, 0.1f, 0.03f).At(0, face + side * 0.05f, -1.1f).Plastic(0xFFD08A);
            // Rivets 0.8 apart along the front, counted from the left end. A length of 4.4 has 5,
            // from -1.8 to 1.4.
            for (var i = 0; i < (int)(length / 0.8f); i++)
                hot.Can(0.1f, 0.1f, 0.03f).Turn(x: 90).At((i + 0.5f) * 0.8f - length / 2, height / 2, -1.24f).Metal(0xE6ECF8);
        }, 1);
        // One box with one tag covers the whole plate, so `hangs` changes only the looks and not
        // which side is hot.
        Firm(plate, new(length, height, 2.4f), height / 2, Tags.deadlyGround);
        return this;
    }

    /// <summary>They fall down as soon as somebody moves.</summary>
    public KitchenWall Tins(params (float X, float Y)[] places)
    {
        foreach (var (i, (x, y)) in places.Index())
        {
            var tin = kitchen.Group("Tin").At(x, y, 0.1f);
            tin.Sculpt("Tin", can =>
            {
                can.Can(0.55f, 1.1f, 0.06f).At(y: 0.55f).Metal(0xD5DCEC);
                can.Can(0.57f, 0.7f, 0.03f).At(y: 0.55f).Plastic(i % 2 == 0 ? 0x5CB6E4 : (Toys.ToyColor)0x8F7BE0);
            }, 1);
            // The box begins at the tin's foot and is 1.1 high. Tins stacked 1.3 apart therefore
            // have a gap of 0.2 and do not touch before they fall.
            tin.Box(new(1.1f, 1.1f, 1.1f), new(0, 0.55f, 0));
            tin.With<Body3D>(body =>
            {
                // Kinematic at first, so that gravity does not pull the tins down before
                // `TriggerDynamicRigid` lets them go.
                body.Kind = BodyKind.Kinematic;
                body.Mass = 8;
                // World x is the depth of the scene. With it and two turns locked, a tin can only
                // fall and slide in the plane where the snake crawls, and roll within that plane.
                body.Frozen = Axes.MoveX | Axes.TurnY | Axes.TurnZ;
            }).With<TriggerDynamicRigid>();
        }

        return this;
    }

    private static void Tray(Place lift, float x, float y, float length)
    {
        var tray = lift.Put("toys/lift tray").At(x, y - 0.3f, 0.2f).Turned(180);
        // The box is 2.2 long before scaling, so it comes out exactly `length` long. In height,
        // its upper side at 0.26 grows to 0.312, which puts the surface about level with `y` after
        // the 0.3 taken off above.
        tray.Object.Transform.LocalScale = new(length / 2.2f, 1.2f, 1.2f);
        Firm(tray, new(2.2f, 0.24f, 1.8f), 0.14f);
    }

    /// <summary>On the wall, out of everybody's way.</summary>
    private void Jars(float x, float y) => kitchen.Sculpt("Jars", shelf =>
    {
        shelf.Box(3, 0.12f, 0.6f, 0.04f).Wood(0xD9A066);
        foreach (var (i, jam) in new Toys.ToyColor[] { 0x8FB4DC, 0xA593D8, 0x9CC48A, 0xE0B36A, 0xD98C86 }.Index())
        {
            // Centres five jars on the board, from -1.12 to 1.12.
            var place = i * 0.56f - 1.12f;
            shelf.Can(0.2f, 0.46f, 0.06f).At(place, 0.3f).Plastic(jam);
            shelf.Can(0.21f, 0.1f, 0.03f).At(place, 0.57f).Metal(0xEFE3CB);
            shelf.Box(0.2f, 0.18f, 0.02f, 0.01f).At(place, 0.28f, -0.2f).Cloth(0xFFF6E2);
        }
    }, 1).At(x, y, 1.7f);

    /// <summary>The one sign for what hurts.</summary>
    private void Danger(float x, float y)
    {
        var sign = kitchen.Flat("skin/stage/alert", 6).At(x, y, -1.4f).Sized(1.1f);
        sign.With<Nod>(nod => (nod.Way, nod.Seconds) = (0.12f, 0.5f));
    }

    /// <summary>
    /// `middle` is the height of the box's centre over the thing's origin, so the surface lies at
    /// `middle` plus half of `size.Y`, before any scaling. To keep the heights that callers give
    /// true, change model offset, `size` and `middle` together.
    /// </summary>
    private static Place Firm(Place thing, Vector3 size, float middle, string tag = Tags.ground)
    {
        thing.Object.Tag = tag;
        return thing.Box(size, new(0, middle, 0));
    }
}

/// <summary>
/// Chooses light, wall tint and what hangs on the wall. The values are only compared for equality,
/// so their order carries no meaning.
/// </summary>
internal enum Hour
{
    Morning,
    Noon,
    Evening,
    Midnight,
}
