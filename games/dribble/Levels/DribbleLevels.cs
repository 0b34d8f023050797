/*
 * Turns each Pitch into a level that can be played. Levels gives every entry of Pitch.All a
 * parcel, and Make then builds its surroundings, decks, holes, goal, ball, obstacles and men from
 * the numbers of the pitch. Throughout, x runs across, z runs from the start to the goal, and the
 * top of the ground is at height 0. The ball has to exist before the goal, whose net refers to it,
 * and LevelBehaviour is added last, when everything else is in place.
 */
using PitchDribble;
using Toys;
using static Toys.Palette;

namespace Content.DribbleGame;

/// <summary>A pier, a roof and a floe without railings, and a goal at the end.</summary>
public static class DribbleLevels
{
    /// <summary>Toys are made for men two units high.</summary>
    internal const float Size = 1.9f;

    /// <summary>
    /// GoalSize is 1.9 * 1.9 = 3.61, so the goal grows with the square of Size when that is
    /// changed.
    /// </summary>
    private const float GoalSize = Size * Size, Depth = 0.6f, HoleSize = 1.9f;

    /// <summary>
    /// Names count from 1, while the number handed to Make counts from 0. A new pitch in the middle
    /// of Pitch.All therefore renames all that follow.
    /// </summary>
    [Parcels]
    public static IEnumerable<Parcel> Levels() =>
        Pitch.All.Select(static (pitch, i) => Parcel.Of(string.Format(GameDefine.PREFAB_LEVEL_FORMAT, i + 1), level => Make(level, pitch, i)));

    private static void Make(Place level, Pitch pitch, int number)
    {
        level.With<GameSigns>(signs => (signs.Level, signs.Hint) = ($"{number + 1} · {pitch.Name}", pitch.Hint));
        Around(level, pitch);
        // Full-width pieces come first, then the narrow ones. "Narrow plank" gets -13 to 14, 25 to
        // 40, 52 to 66, 71 to 92, 102 to 112 and 122 to 141, and six planks; from 66 to 71 there
        // is nothing.
        foreach (var deck in pitch.Decks()) AddDeck(level, pitch.Scene, deck);
        // Nobody rolls off behind the start.
        level.Sculpt("Back", beam => beam.Box(2 * Pitch.Half, 1.2f, .8f, .2f).At(0, .6f, Pitch.Start + .4f).Wood(pitch.Scene == Scene.Ice ? White : Plank)
            .Even(), 1)
            .Box(new(2 * Pitch.Half, 4, 0.8f), new(0, 2, Pitch.Start + 0.4f));
        foreach (var hole in pitch.Holes) AddHole(level, pitch.Scene, hole);
        // Ball runs first, as an argument, because the goal's net needs its body.
        AddGoal(level, Ball(level, pitch.Scene), pitch.Goal);
        var obstacles = level.Group("Obstacles");
        foreach (var z in pitch.Crates) AddCrates(obstacles, z);
        foreach (var place in pitch.Chimneys) AddChimney(obstacles, place);
        // Reaches 100 beyond the start and 100 beyond the goal, whatever the length: for a goal at
        // 56 it runs from -100 to 156. In height it covers -7 to -3, well below the decks.
        level.Group("Lost").At(0, -5, pitch.Goal / 2).Layered(0).Zone(new(200, 4, 200 + pitch.Goal))
            .With<OutOfFieldTrigger>(field =>
            {
                field.WaterLevel = DribblePeople.WaterLevel;
                if (pitch.Scene == Scene.Roof)
                {
                    field.Effect = "dust";
                    field.Sound = "fall";
                    field.WaterLevel = -8.3f;
                }
            });

        var enemies = level.Group("Enemies");
        // Adding the pitch's number shifts the row of hats, so that the first man is not the same
        // on neighbouring pitches.
        for (var i = 0; i < pitch.Men.Length; i++) DribblePeople.Add(enemies, pitch.Men[i], i + number, pitch.Scene != Scene.Roof);
        if (pitch.Keeper != null) DribblePeople.AddKeeper(enemies, pitch.Keeper, pitch.Goal - 2.2f, pitch.Scene != Scene.Roof);
        level.With<LevelBehaviour>();
    }

    private static Place Layered(this Place thing, int layer)
    {
        thing.Object.Layer = layer;
        return thing;
    }

    private static void Around(Place level, Pitch pitch)
    {
        var scene = pitch.Scene;
        // 38 is the goal distance a pitch has by default. A goal at 112 moves the far scenery back
        // by 74, so it keeps its distance from the goal.
        var farther = pitch.Goal - 38;
        var (ground, x, y, z) = scene switch
        {
            // Its quay ends where the pier begins: a lost ball swims in clear water. Its ships keep clear of the pier.
            Scene.Pier => ("harbour", 1.5f, -0.9f * Size, -14 * Size + Pitch.Start),
            Scene.Roof => ("roofs", 0, -9, 4 + farther),
            _ => ("peaks", 0, -1.9f, -6 + farther),
        };
        // Everything is far larger here than where these places were made for.
        level.Put($"grounds/{ground}").At(x, y, z).Sized(Size)
            .With<SceneLight>(light =>
            {
                light.Surroundings.FogStart = 50;
                light.Surroundings.FogEnd = 190;
                light.Surroundings.ShadowDistance = 75;
            });
        // Half of the extra length goes into the middle, so the near edge stays at -25 and only
        // the far one moves: at 105 for a goal at 38, at 179 for one at 112.
        if (scene == Scene.Ice) level.Sculpt("Water", sea => sea.Box(90, .1f, 130 + farther, 0).At(0, -1.6f, 40 + farther / 2).Cloth(0x63BDE6).Even());
    }

    /// <summary>What one sees, and below it the smooth surface on which one rolls.</summary>
    private static void AddDeck(Place level, Scene scene, Deck deck)
    {
        var width = deck.Right - deck.Left;
        var length = deck.To - deck.From;
        var middle = (deck.Left + deck.Right) / 2;
        var ground = level.Sculpt("Deck", wood =>
        {
            switch (scene)
            {
                case Scene.Pier: Planks(wood, deck); break;
                case Scene.Roof: Tiles(wood, deck); break;
                default:
                    wood.Box(width, Depth, length, .1f).At(middle, -Depth / 2, (deck.From + deck.To) / 2).Plastic(0xD9F1FB).Even();
                    // Nine scratches spread evenly over the length. The remainders of i vary them
                    // without chance: 0.2, 0.32 or 0.44 of the width long, and -2, -0.6, 0.8 or
                    // 2.2 from the middle.
                    for (var i = 0; i < 9; i++)
                        wood.Box(width * (.2f + i % 3 * .12f), .01f, .12f, 0).Turn(y: i * 47)
                        .At(middle + i % 4 * 1.4f - 2, .004f, deck.From + (i + .5f) * length / 9).Cloth(White).Even();
                    break;
            }
        }, 1).Layered(GameDefine.LAYER_GROUND);
        // One plain slab as large as the whole deck. Centred at half its depth below zero, it has
        // its top at exactly 0, where the ball, the men and the obstacles expect it.
        var surface = ground.Sculpt("Surface", slab => slab.Box(width, Depth, length, 0).At(middle, -Depth / 2, (deck.From + deck.To) / 2), 1);
        surface.Object.Get<MeshRenderer>()!.Enabled = false;
        // The collider takes the slab's mesh and not that of the visible deck, so seams, nails and
        // scratches cannot make the ball jump.
        ground.With<MeshCollider>(collider => (collider.Mesh, collider.Surface) = (surface.Object.Get<MeshRenderer>()!.Mesh, new(0.5f, 0.35f)))
            .With<GroundBehaviour>();
    }

    private static void Planks(ToyBuilder pier, Deck deck)
    {
        var wood = (ToyColor)0xEDBD84;
        var width = deck.Right - deck.Left;
        var middle = (deck.Left + deck.Right) / 2;
        var i = 0;
        // The 0.1 keeps a rounding error from adding a sliver of a plank at the end.
        for (var z = deck.From; z < deck.To - .1f; z += Size, i++)
        {
            // The last plank is cut to fit. From -13 to 61 there are 39 of them: 38 whole ones
            // cover 72.2, and 1.8 is left for the last.
            var length = MathF.Min(Size, deck.To - z);
            pier.Box(width, Depth, length, 0).At(middle, -Depth / 2, z + length / 2)
                .Wood(i % 3 == 1 ? wood.Darker(.1f) : i % 3 == 2 ? wood.Lighter(.14f) : wood).Even();
            pier.Box(width, .01f, .13f, 0).At(middle, .002f, z).Wood(wood.Darker(.34f)).Even();
            foreach (var side in new[] { -1, 1 })
                pier.Button(.09f, .09f, .03f).Turn(x: -90).At(middle + side * (width / 2 - .7f), 0, z + length / 2).Metal(wood.Darker(.5f));
        }

        foreach (var side in new[] { -1, 1 })
        {
            // The beam's top lies at -0.45 + 0.4 = -0.05, just below the planks. Raise it, and it
            // becomes a railing that holds the ball.
            var x = middle + side * (width / 2 + .2f);
            pier.Box(.5f, .8f, deck.To - deck.From, .14f).At(x, -.45f, (deck.From + deck.To) / 2).Wood(Plank).Even();
            for (var z = deck.From + 4; z < deck.To; z += 9.5f)
            {
                pier.Can(.45f, 4.6f, .14f).At(x + side * .3f, -1.2f, z).Wood(DarkWood);
                pier.Ring(.5f, .13f).At(x + side * .3f, .8f, z).Cloth(White);
            }
        }
    }

    private static void Tiles(ToyBuilder roof, Deck deck)
    {
        var width = deck.Right - deck.Left;
        var middle = (deck.Left + deck.Right) / 2;
        var length = deck.To - deck.From;
        // Tiles are about two units wide and are stretched to fill the deck without a rest. A
        // plank 3.6 wide and 11 long gets 2 columns of 1.8 and 6 rows of 1.83. At least one column
        // is kept, so the width is never divided by zero.
        var columns = Math.Max(1, (int)MathF.Round(width / 2));
        var rows = (int)MathF.Round(length / 2);
        for (var row = 0; row < rows; row++)
            for (var column = 0; column < columns; column++)
                roof.Box(width / columns, Depth, length / rows, 0)
                    .At(deck.Left + (column + .5f) * width / columns, -Depth / 2, deck.From + (row + .5f) * length / rows)
                    .Cloth((row + column) % 2 == 0 ? 0xF0C9A8 : 0xE3AE92).Even();
        // Its top is 0.02 below the underside of the tiles, so the two faces do not flicker
        // through each other.
        roof.Box(width + .5f, 1, length, .1f).At(middle, -.52f - Depth, (deck.From + deck.To) / 2).Cloth(0xC98C86).Even();
        roof.Box(width - .6f, 16, length - .4f, .1f).At(middle, -9.2f - Depth, (deck.From + deck.To) / 2).Cloth(0xE7B7A6).Even();
    }

    private static void AddHole(Place level, Scene scene, Vector2 place)
    {
        var hole = level.Group("Hole").At(place.X, 0, place.Y);
        var shape = hole.Sculpt("Shape", cut => cut.Can(HoleSize, 3, 0).Even(), 1.2f).With<HoleBehaviour>();
        shape.Object.Get<MeshRenderer>()!.Enabled = false;
        hole.Group("Range").Layered(0).With<CapsuleCollider>(range =>
        {
            // The ball has a radius of 1.2, and 0.7 + 1.2 is HoleSize. It therefore touches this
            // range just as its middle crosses the edge of the hole. Change the three numbers
            // together.
            range.Radius = 0.7f;
            range.Height = 6;
            range.IsTrigger = true;
        }).With<HoleRangeTrigger>();
        // A shaft that keeps the ball on its way down.
        for (var i = 0; i < 4; i++)
        {
            // Quarter turns give the four sides in order: +z, +x, -z, -x. Even ones are long in x
            // and odd ones in z, and the inner faces are 3 from the middle, wider than the hole
            // itself.
            var (sin, cos) = MathF.SinCos(i * MathF.PI / 2);
            hole.Group("Wall").Layered(GameDefine.LAYER_HOLE).At(sin * 3.3f, -2.75f, cos * 3.3f)
                .Box(new(i % 2 == 0 ? 7 : 0.6f, 5, i % 2 == 0 ? 0.6f : 7));
        }

        // Its top is at -6.5 and the walls end at -5.25. A ball 2.4 across cannot slip through the
        // 1.25 between them.
        hole.Group("Floor").Layered(GameDefine.LAYER_HOLEGROUND).At(0, -7, 0).Box(new(7, 1, 7));
        var rim = scene == Scene.Roof ? (Cherry, White) : (White, Cherry);
        hole.Sculpt("Rim", buoy =>
        {
            buoy.Ring(HoleSize + .22f, .36f).At(y: .16f).Plastic(rim.Item1);
            for (var i = 0; i < 4; i++)
            {
                (float, float, float)[] band = [.. new[] { -17f, -8, 0, 8, 17 }.Select(away =>
                {
                    var (sin, cos) = MathF.SinCos((i * 90 + away) * MathF.PI / 180);
                    return ((HoleSize + .22f) * sin, .16f, (HoleSize + .22f) * cos);
                })];
                // Four bands, each 34 degrees long and set around a quarter turn. They are a
                // little thicker than the ring, 0.385 against 0.36, or they would vanish in it.
                buoy.Tube(.385f, band).Plastic(rim.Item2);
            }

            // Down there it is dark, or wet.
            buoy.Can(HoleSize + .1f, .1f, 0).At(y: -1.5f).Cloth(scene == Scene.Roof ? 0x4B3B63 : 0x2C86B8).Even();
            if (scene != Scene.Roof) buoy.Ring(.9f, .06f).At(.2f, -1.42f, -.2f).Cloth(0xBDF0F6).Even();
        }, 2);
    }

    private static void AddGoal(Place level, Body3D ball, float z)
    {
        const float half = 1.5f * GoalSize, bar = 1.9f * GoalSize;
        var goal = level.Group("Goal").At(0, 0, z);
        var model = goal.Put("toys/open goal").Turned(180).Sized(GoalSize);
        // The net lies within the enlarged model and reckons in its measure, so the ball's radius
        // of 1.2 is divided by GoalSize, which gives about 0.33.
        model.Group("Net").At(0, 0, -1).Turned(0, 16).With<GoalNet>(net => (net.Ball, net.BallRadius) = (ball, 1.2f / GoalSize));
        foreach (var side in new[] { -1, 1 })
        {
            Wood(side * half, bar / 2, 0, new(0.5f, bar, 0.5f));
            // Side walls behind the posts, from 0.3 to 3.7, keep the ball from leaving or entering
            // through the side.
            Wood(side * (half + 0.1f), bar / 2, 2, new(0.2f, bar, 3.4f));
        }

        Wood(0, bar, 0, new(2 * half, 0.5f, 0.5f));
        // The zone begins 1.4 behind the line. A ball of radius 1.2 touches it only when its
        // middle is 0.2 past the posts, so one that merely grazes the line does not count.
        goal.Group("Inside").At(0, bar / 2, 2.1f).Zone(new(2 * half - 2.2f, bar, 1.4f))
            .With<GoalTrigger>();

        void Wood(float x, float y, float z, Vector3 size) =>
            goal.Group("Wood").At(x, y, z).With<BoxCollider>(box => (box.Size, box.Surface) = (size, new(0.3f, 0.5f)));
    }

    private static Body3D Ball(Place level, Scene scene)
    {
        // 1.2 is also its radius, so it begins lying on the deck and does not drop onto it.
        var ball = level.Group("Ball").At(0, 1.2f, 0).Layered(GameDefine.LAYER_BALL);
        ball.With<SphereCollider>(round => (round.Radius, round.Surface) = (1.2f, new(0.6f, 0.35f)));
        ball.With<Body3D>(body =>
        {
            // On ice the ball is about twice as heavy and has a fifth of the drag, so it runs on
            // for longer and is harder to turn.
            body.Mass = scene == Scene.Ice ? 0.5f : 0.24f;
            body.Drag = scene == Scene.Ice ? 0.1f : 0.5f;
            body.SpinDrag = 0.4f;
            body.Detection = Detection.Continuous;
        });
        ball.With<BlobShadow>(spot => spot.Radius = 1.4f);
        Trail("GrassTrail", 0.35f, 0.4f).With<GrassTrailBehaviour>();
        Trail("AirTrail", 0.5f, 0.75f);
        ball.With<BallBehaviour>(made =>
        {
            made.mMinShotHSpeed = 2;
            made.mMaxShotHSpeed = 18;
            made.mMinShotVSpeed = 6;
            made.mMaxShotVSpeed = 13;
        });

        return ball.Object.Get<Body3D>()!;

        Place Trail(string name, float seconds, float alpha) => ball.Group(name).At(0, -0.9f, 0).With<TrailRenderer>(trail =>
        {
            trail.Seconds = seconds;
            trail.Step = 0.3f;
            trail.Look.StartWidth = 1.5f;
            trail.Look.StartColor = Color.White.Fade(alpha);
            trail.Look.EndColor = Color.White.Fade(0);
        });
    }

    private static void AddCrates(Place obstacles, float z)
    {
        // A ball that comes to rest on them, or on a chimney, lies on the ground as well, or nobody could roll it down.
        var crate = obstacles.Group("Crate").Layered(GameDefine.LAYER_GROUND).Hidden();
        // A hidden model for the six crates below. Its box is centred at height 1, so it stands on
        // the ground.
        crate.Put("toys/crate").Sized(2);
        crate.Box(new(2, 2, 2), new(0, 1, 0));
        // The middles are at -5, -3, -1, 1, 3 and 5. With crates 2 wide this closes the pitch from
        // -6 to 6; a greater Pitch.Half would leave gaps at the edges. The quarter turns only make
        // them look less alike.
        obstacles.Group("Crates").At(0, 0, z).With<SceneObjectBuilder>(builder => builder.mParams =
            [.. Enumerable.Range(0, 6)
                .Select(i => new SceneObjectBuilder.BuildParam { origin = crate.Object, localPos = new(i * 2 - 5, 0, 0),
                    localAngle = new(0, i * 90 % 360, 0) })]);
    }

    private static void AddChimney(Place obstacles, Vector2 place)
    {
        const float width = 2, height = 4.4f;
        var chimney = obstacles.Sculpt("Chimney", stack =>
        {
            stack.Box(width, height, width, .1f).At(y: height / 2).Cloth(0xD8755F).Even();
            for (var i = 0; i < 4; i++) stack.Box(width + .04f, .06f, width + .04f, .01f).At(y: .9f + i * .9f).Cloth(0xF3C2A4).Even();
            stack.Box(width + .4f, .4f, width + .4f, .1f).At(y: height).Cloth(0xF0D2C0);
            stack.Can(.4f, .8f).At(-.4f, height + .5f).Cloth(0xB95A4C);
        }, 1.5f).Layered(GameDefine.LAYER_GROUND).At(place.X, 0, place.Y)
            .Box(new(width, height, width), new(0, height / 2, 0));
        // Copied before its colour is changed, or everything else that uses the same material
        // would fade as well.
        var glass = (Material)chimney.Art<Material>("materials/clear").Copy();
        glass.Color = Color.White.Fade(0.35f);
        chimney.With<TransparenclyBehaviour>(thing => (thing.mNormalMats, thing.mTransparenclyMats) = ([chimney.Art<Material>("materials/lit")], [glass]));
    }
}
