/*
 * Builds the levels of a bridge game, in which earth hanging over holes is cut with a drawn line,
 * from the plans in BridgePlan.All. Levels turns every plan, and the follow-up it may have, into a
 * parcel whose Build sets up the scene. Build works in a fixed order, since later parts point at
 * earlier ones: ground, hanging earth, cutter, animals, pencil line and then the scene that ties
 * them together. Block and Layers make the earth itself, in coloured strips of equal height.
 */
using StrokeBridge;

namespace Content.BridgeGame;

/// <summary>Earth in layers as thick as a step is high: what a hole lacks can be counted.</summary>
public static class BridgeLevels
{
    /// <summary>
    /// Layer is the height of a strip of earth and has nothing to do with Object.Layer, which takes
    /// Ground. Foot is the radius of the sheep's collider and also lifts both animals off the
    /// ground.
    /// </summary>
    private const float Layer = 0.6f, Foot = 0.2f;
    /// <summary>
    /// Given to ledges, floors and rocks alike, but not to the hanging earth or the animals.
    /// </summary>
    private const int Ground = 12;

    /// <summary>
    /// Used from the bottom up and begun again after the sixth.
    /// </summary>
    private static readonly int[] Earth = [0xE8AF74, 0xD69060, 0xF0C088, 0xC47C58, 0xDD9C69, 0xC98257];
    private static readonly Color Edge = Color.Rgb(0xF6D3A4), Grass = Color.Rgb(0x79BF57);

    [Parcels]
    public static IEnumerable<Parcel> Levels() => BridgePlan.All.SelectMany((plan, i) => plan.Next is { } next
        ? new[] { Level($"{i + 1}", plan, i + 1), Level($"{i + 1}b", next, i + 1) } : [Level($"{i + 1}", plan, i + 1)]);

    private static Parcel Level(string name, BridgePlan plan, int number) =>
        Parcel.Of($"divivezeri/strokebridge/prefab/levelcomponents/{name}.prefab", level => Build(level, plan, number));

    private static void Build(Place level, BridgePlan plan, int number)
    {
        level.FlatCamera().Named("gameCamera");
        level.Backdrop(plan.Mood);
        level.Song(plan.Mood == "peaks" ? "winter" : "lazy afternoon");
        level.Group("Signs").With<GameSigns>(signs => (signs.Goal, signs.Hint) = (plan.Name, plan.Hint));
        AddGround(level, plan);
        var clod = Clod(level, plan);
        // The cutter keeps a reference to the clod, so the clod has to exist by now.
        var cutter = level.Group("Cutter").Part<GroundCutter>(cut => cut.target = clod.Object);
        var left = plan.Legs[0].From;
        var right = plan.Legs[^1].To;
        // Where there are more holes there is less room beside them.
        var size = plan.Legs.Length switch { 1 => 1.75f, 2 => 1.5f, _ => 1.4f };
        // Both animals stand clear of the outer holes by a share of their own size. With one hole
        // ending at 1.5 the lamb is at 1.5 + 0.82 * 1.75 = 2.935.
        var lamb = Animal(level, "woolly lamb", right + 0.82f * size, plan.Tops[^1], 232, size);
        var sheep = Animal(level, "woolly sheep", left - 0.8f * size, plan.Tops[0], 128, size);
        // Low friction, mixed by the lesser value, keeps the round foot from sticking to what it
        // walks over, whatever that is made of.
        sheep.With<CircleCollider2D>(foot => (foot.Radius, foot.Surface) = (Foot, new(0.1f) { FrictionMixing = Mixing.Least }));
        // Without the frozen turn the round collider would roll and tip the sheep over; without
        // sleep ruled out it could stop reacting while it waits.
        sheep.With<Body2D>(body => (body.Frozen, body.CanSleep) = (Axes.TurnZ, false));
        var mother = sheep.Part<SheepMgr>(walker => walker.Sheep = sheep.Object.GetBelow<ClipPlayer>()!);
        // Lies half a body to the left of the lamb, on the side from which the sheep comes.
        lamb.Group("SheepDes").At(-0.5f * size, 0.3f, 0).Zone2D(new(0.5f, 1));
        lamb.Box2D(new(0.9f * size, 0.3f), new(0.1f, 0.75f * size, 0))
            .With<SheepDesMgr>(child => child.mother = mother);
        if (plan.HasSecond) cutter.others.Add(Second(level).Object);

        var line = DrawnLine(level);
        level.With<SoundSource>(source => source.PlaysWhenEnabled = false).With<StrokeBridgeScene>(scene =>
        {
            scene.Sheep = mother;
            scene.Draw = line;
            scene._cut = cutter;
            // In the first level the hole is -3.2 + 5 = 1.8 deep, so 1.8 of earth is wanted above
            // the leg's bottom at -0.92: the line runs at 0.88, which is also the third boundary
            // between layers.
            scene.answer = new(plan.Answer.Left, plan.Answer.Right);
            scene.hasMore = plan.Next is not null;
            // Takes a sound, in spite of its name.
            scene.CutMesh = level.SoundOf("stone break");
            scene.SheepDown = level.SoundOf("sheep");
            scene.PrefabTxtTimer = level.Group("Timer").Hidden().Object;
            level.Of(scene.PrefabTxtTimer).Sign("", 260, 120, 200, 60).Named("Text");
            scene.PrefabLastLine = Dots(level.Group("Last line").Hidden(), Color.White.Fade(0.55f), 0.09f).Object;
            scene.PrefabDirLight = level.Group("Light").Hidden().Light(plan.Mood).Object;
            if (number == 1) scene.PrefabFinger = Finger(level, plan.Answer.Left);
        });
        // Scene and line refer to each other, so this half of the link has to wait until the scene
        // exists.
        line.SceneMgr = level.Part<StrokeBridgeScene>();
    }

    private static void AddGround(Place level, BridgePlan plan)
    {
        var x = -6.4f;
        for (var i = 0; i < plan.Tops.Length; i++)
        {
            // There is one ledge more than there are holes. The last one runs to the right edge at
            // 6.4, and the loop ends there before a hole is looked up that does not exist.
            var end = i < plan.Legs.Length ? plan.Legs[i].From : 6.4f;
            var land = level.Land(Turf(plan), (x + end) / 2, plan.Tops[i], end - x, -14).Named(i == plan.Tops.Length - 1 ? "ground" : "Ledge");
            land.Object.Layer = Ground;
            if (i == plan.Legs.Length) break;
            var hole = plan.Legs[i];
            x = hole.To;
            var middle = (hole.From + hole.To) / 2;
            var width = hole.To - hole.From;
            // The floor reaches 0.4 under the ledge on either side, so no gap shows at the
            // corners.
            level.Land(Turf(plan), middle, hole.Floor, width + 0.8f, -16).Object.Layer = Ground;
            // Its wall has layers, too, counted from its floor.
            var top = MathF.Max(plan.Tops[i], plan.Tops[i + 1]);
            var wall = level.Shape(Layers([new(hole.From, hole.Floor), new(hole.To, hole.Floor), new(hole.To, top), new(hole.From, top)], hole.Floor, 0.5f))
                .At(0, 0, 3);
            wall.With<MeshRenderer>(shown => shown.Order = -18);
        }

        if (plan.Stone is { } stone)
        {
            // The picture is 1.4 high but the box 1.28, and half of that is 0.64, so the solid top
            // lies exactly at the plan's Top. In the eighth level that is -4.8, one layer above
            // the floor at -5.4.
            var rock = level.Flat("skin/land/cave", -15, stone.Width, 1.4f).At(stone.X + stone.Width / 2, stone.Top - 0.64f, 0);
            rock.Box2D(new(stone.Width - 0.1f, 1.28f)).Object.Layer = Ground;
        }

        if (!plan.HasRocks) return;
        foreach (var side in new[] { -1, 1 })
        {
            // Each rock covers 2 to 5.2 on its side and 0.9 to 2.9 in height, so a line at 1.7 has
            // to end within 2 of the middle.
            var rock = level.Flat("skin/land/cave", -3, 3.2f, 2).At(side * 3.6f, 1.9f, 0).With<SpriteRenderer>(stone => stone.Color = Color.White);
            rock.Box2D(new(3.2f, 2)).Object.Layer = Ground;
        }
    }

    /// <summary>Where the desert is, one sees green best.</summary>
    private static string Turf(BridgePlan plan) => plan.Mood == "canyon" ? "day" : plan.Mood;

    private static Place Clod(Place level, BridgePlan plan)
    {
        var left = plan.Legs[0].From - plan.Shoulders;
        var right = plan.Legs[^1].To + plan.Shoulders;
        // The outline runs down the left side, around each leg and up the right side. Where there
        // are no shoulders, or Top equals Body, some points coincide; Block takes those out.
        List<Vector2> outline = [new(left, plan.Top), new(left, plan.Body)];
        foreach (var leg in plan.Legs) outline.AddRange([new(leg.From, plan.Body), new(leg.From, leg.Bottom), new(leg.To, leg.Bottom), new(leg.To, plan.Body)]);
        outline.AddRange([new(right, plan.Body), new(right, plan.Top)]);
        var clod = Block(level, outline, plan.Legs[0].Bottom);
        foreach (var (i, leg) in plan.Legs.Index())
        {
            var middle = (leg.From + leg.To) / 2;
            foreach (var (toy, x, y) in new[] { ("bone", -0.3f, 0.6f), ("gem", 0.32f, 1.7f) })
                clod.Put($"toys/{(i % 2 == 0 ? toy : "spiral shell")}").At(middle + x * (leg.To - leg.From), leg.Bottom + y, -0.4f).Turned(180, 0, 25)
                    .Sized(0.6f);
        }

        clod.Put("toys/balloon bunch").At((left + right) / 2, plan.Top, 1).Turned(180).Sized(1.2f);
        // Legs may end at different heights, so the zone reaches down to the lowest. In the first
        // level it is 3 wide and 3.32 high, with its middle at 0.74.
        var bottom = plan.Legs.Min(leg => leg.Bottom);
        return clod.With<Clod>().Zone2D(new(right - left, plan.Top - bottom), new((left + right) / 2, (plan.Top + bottom) / 2, 0));
    }

    private static Place Second(Place level)
    {
        // Covers 2.2 to 4, above the place of the lamb. It gets neither the Clod part nor a zone
        // of its own.
        var block = Block(level, [new(2.2f, 2.9f), new(2.2f, 1.2f), new(4, 1.2f), new(4, 2.9f)], 1.2f);
        block.Put("toys/balloon bunch").At(3.1f, 2.9f, 1).Turned(180).Sized(0.9f);
        return block;
    }

    /// <summary>Earth that can be cut, with grass on it.</summary>
    private static Place Block(Place level, List<Vector2> outline, float bottom)
    {
        // Drops a point that equals the next one, the last being compared with the first. The
        // first level's eight points become four, and no side of length zero gets into the mesh or
        // the edge.
        outline = [.. outline.Where((point, i) => point != outline[(i + 1) % outline.Count])];
        var block = level.Shape(Layers(outline, bottom, 0)).Named("Clod").With<MeshRenderer>(shown => shown.Order = -4);
        block.Group("Edge").With<LineRenderer>(edge =>
        {
            edge.IsInWorld = false;
            edge.IsClosed = true;
            edge.Order = -3;
            edge.Look.Color = Edge;
            edge.Look.Width = 0.1f;
            edge.Points = [.. outline.Select(point => new Vector3(point, 0))];
        });
        var left = outline.Min(point => point.X);
        var right = outline.Max(point => point.X);
        var top = outline.Max(point => point.Y);
        // A broad dark line and a narrow light one a little higher. Both span the full width at
        // the highest point, so the outline has to be flat on top.
        foreach (var (shift, width, color) in new[] { (0f, 0.3f, Grass), (0.07f, 0.08f, Color.Rgb(0xB5E38A)) })
            block.Group("Grass").At((left + right) / 2, top, 0)
                .With<LineRenderer>(turf =>
                {
                    turf.IsInWorld = false;
                    turf.Order = -2;
                    turf.Look.Color = color;
                    turf.Look.Width = width;
                    turf.Points = [new((left - right) / 2, shift, 0), new((right - left) / 2, shift, 0)];
                });
        return block;
    }

    /// <param name="dark">For what lies in shadow.</param>
    private static Mesh Layers(List<Vector2> outline, float bottom, float dark)
    {
        var whole = new Mesh { Name = "Earth" };
        var rest = FlatMeshes.Fill(outline, 0);
        for (var i = 0; ; i++)
        {
            var color = Color.Lerp(Color.Rgb(Earth[i % Earth.Length]), Color.Rgb(0x5A3350), dark);
            // Cuts at the upper boundary of strip i. Earth from -0.92 to 2.4 is cut at -0.32,
            // 0.28, 0.88, 1.48 and 2.08; the next plane, at 2.68, misses it, and what is left
            // becomes the sixth strip and ends the loop.
            var isLast = !MeshCutter.Cut(rest, new(Vector3.UnitY, -(bottom + (i + 1) * Layer)), out var above, out var below);
            var strip = isLast ? rest : below;
            // Dull as cloth.
            for (var corner = 0; corner < strip.Colors.Count; corner++) strip.Colors[corner] = color.Packed & 0xFFFFFF | 2u << 24;
            whole.Append(strip, Matrix4x4.Identity);
            if (isLast) return whole;
            rest = above;
        }
    }

    private static Place Animal(Place level, string toy, float x, float top, float turn, float size)
    {
        // The group's origin is the middle of the foot, a hair above the ground so that it does
        // not start inside it. The figure is let down by Foot again to stand on its feet.
        var animal = level.Group(toy).At(x, top + Foot + 0.01f, 0);
        animal.Put($"toys/{toy}").At(0, -Foot, -1).Turned(turn, 4).Sized(size).Knows("idle", "trot");
        return animal;
    }

    private static DrawLine DrawnLine(Place level)
    {
        var drawing = level.Group("DrawLine");
        var line = drawing.InkLine(0.2f).With<EdgeCollider2D>(edge => edge.IsTrigger = true);
        // Waits far below the picture until somebody draws.
        var pencil = level.Put("toys/pencil").Turned(0, 0, -32).Sized(1.3f).At(0, -20, -5);
        drawing.With<Pen>(pen =>
        {
            pen.IsStraight = true;
            pen.Line = line.Object;
            pen.Pencil = pencil.Object.Transform;
            // The same as the ink line's width above; change both together.
            pen.Width = 0.2f;
        });
        var further = Dots(drawing.Group("Further"), Color.White.Fade(0.8f), 0.07f).Part<LineRenderer>();
        return drawing.Part<DrawLine>(draw => (draw.Line, draw.further) = (line.Part<LineRenderer>(), further));
    }

    private static Place Dots(Place line, Color color, float width) =>
        line.With<LineRenderer>(dots =>
        {
            dots.IsInWorld = false;
            dots.Order = 14;
            dots.Look.Color = color;
            dots.Look.Width = width;
        });

    private static SceneObject Finger(Place level, float y)
    {
        var hand = level.Group("Finger").Hidden();
        hand.Dots(15, (-2.4f, y), (2.4f, y));
        // World height becomes picture height, which grows downwards: 0.88 gives 640 - 75 = 565.
        // The dots are level and the hand moves sideways only, which suits the first plan, as its
        // answer has equal heights.
        hand.Picture("skin/hint/point", 110, 640 - y * 85.3f, 116, 96).With<GuideHand>(lesson => lesson.Way = new(420, 0));
        return hand.Object;
    }
}
