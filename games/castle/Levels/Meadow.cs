/*
 * Builds one level of the castle game as a tree of places under root. The constructor makes the
 * five layers and hands them to GrassRaidMain; the chained methods then fill them, subtracting
 * Middle from x because the layers are centred on 0. Finish has to come last: it reads foesAt,
 * which Foes leaves behind, and derives the height of the meadow, the reach of the camera, the
 * grass, the walls and the castle's place from it. Scenery that stands higher gets a greater z, by
 * y * Depth, so that it lies behind what is lower.
 */
using RediziVovi;

namespace Content.CastleGame;

/// <summary>A meadow from above. All places are dots: 0 to 720 from the left, and upwards from the lower edge.</summary>
public sealed class Meadow
{
    /// <summary>
    /// Near is the z of the layers above the grass and Far that of the grass picture, so scenery at
    /// Near + y * Depth stays in front of it while y is below 5200. Body is the radius of a
    /// fighter's collider. AboveFoes is the meadow left above the holders of the castle, Beyond the
    /// grass past the camera's end, and FieldHeight the most that one field may measure.
    /// </summary>
    private const float Middle = 360, Near = 1000, Far = 3600, Depth = 0.5f, Guard = 60, Body = 23, Keep = 92, AboveFoes = 450, FieldHeight = 1600,
        Beyond = 300;

    /// <summary>
    /// The key is also part of the picture names, as in "ripe-tuft", so a new grass needs an entry
    /// here and both pictures. The lookup happens in Field, so an unknown key throws as late as
    /// Finish.
    /// </summary>
    private static readonly Dictionary<string, (int Wall, int Ground, int Track)> Soils = new()
    {
        ["ripe"] = (0xB9771B, 0xFBE6B2, 0xF3D596), ["meadow"] = (0x3E7F45, 0xD9E8A4, 0xC7D98C), ["heather"] = (0x654A92, 0xEBDDF4, 0xDCC9EA),
    };

    private readonly Place root, fields, block, top, ours, theirs;
    private readonly GrassRaidMain main;
    private readonly string grass;
    /// <summary>
    /// Height of the band added last with isKeep, and 0 as long as there is none.
    /// </summary>
    private float foesAt;

    /// <param name="grass">"ripe", "meadow" or "heather".</param>
    public Meadow(Place root, string grass)
    {
        this.root = root;
        this.grass = grass;
        root.Light("day");
        root.Song("toy march");
        fields = Part("Field");
        block = Part("Ways");
        top = Part("Keep");
        ours = Part("Ours");
        theirs = Part("Theirs");
        fields.With<GrassInitDigHole>();
        // A hidden pattern for the soldiers that the controller adds, with a still figure. Man
        // also asks for the helmet, so that shared pattern comes into being here too.
        var recruit = Man(root, "crowd/blue guard", false).Named("Recruit").Hidden();
        var controller = root.Part<GrassGameController>(game => game.SodierPrefab = recruit.Object);
        // The camera is not there yet; Finish hands it to main and to the controller.
        main = root.Part<GrassRaidMain>(level =>
        {
            level.basicRoot = fields.Object.Transform;
            level.blockRoot = block.Object.Transform;
            level.topBlockRoot = top.Object.Transform;
            level.sodiersRoot = ours.Object.Transform;
            level.enemyRoot = theirs.Object.Transform;
            level.gameController = controller;
        });
    }

    /// <summary>Some of ours, close together in a place that is mown.</summary>
    public Meadow Ours(float x, float y, int count)
    {
        // The radius grows with the root of the count, as the area grows with the count itself: 9
        // soldiers get 30 + 30 * 3 = 120.
        Mow(x, y, 30 + 30 * MathF.Sqrt(count));
        foreach (var (dx, dy) in Crowd(count)) Man(ours, "toys/blue guard", true).At(x - Middle + dx, y + dy, 0);
        return this;
    }

    /// <summary>Whoever meets them takes them along.</summary>
    public Meadow Sleepers(params (float X, float Y)[] places)
    {
        foreach (var (x, y) in places)
        {
            // A trigger, so nobody bumps into the sleeper; its radius is twice that of a fighter,
            // which wakes him at a near pass too.
            var one = ours.Group("Sleeper").At(x - Middle, y, 0).With<CircleCollider2D>(body => (body.Radius, body.IsTrigger) = (46, true));
            one.With<DTAType>(type => type.entityType = DTAEntityType.NeutralSodier);
            Figure(one, "toys/sleepy guard", false, Mood.Sleepy);
        }

        return this;
    }

    /// <param name="sum">"x3", or "-4".</param>
    public Meadow Gate(string sum, float x, float y)
    {
        Mow(x, y, 84);
        // Only a leading x multiplies; any other first sign makes a gate that subtracts. The sign
        // is cut off before parsing, so "-4" gives the number 4, not -4.
        var isGood = sum[0] == 'x';
        var number = int.Parse(sum[1..]);
        var gate = block.Group("Gate").At(x - Middle, y, 0).Zone2D(new(176, 110), new(0, 40, 0));
        gate.With<DTAType>(type => type.entityType = isGood ? DTAEntityType.ChangeNumMUL : DTAEntityType.ChangeNumSUB);
        gate.Group("Stand").At(0, -16, y * Depth - 30).Turned(0, -20).Put(isGood ? "toys/good gate" : "toys/bad gate").Turned(180).Sized(54);
        // The letters stay empty here, since GrassRaidChangeNum writes them from the kind and the
        // number when it starts.
        var text = gate.Group("Board").At(0, 126, y * Depth - 150).Sized(62).Group("Number").Part<TextRenderer>(letters =>
            letters.Settings = letters.Settings with { Color = Color.White, OutlineWidth = 8, OutlineColor = Look.Ink });
        // The place is given once more as pos because Refresh writes pos back into the local
        // position; without it the gate would jump to the middle of the lower edge.
        gate.With<GrassRaidChangeNum>(sign =>
        {
            sign.textMesh = text;
            sign.num = number;
            sign.pos = new(x - Middle, y);
        });
        return this;
    }

    /// <summary>Nobody gets through them.</summary>
    public Meadow Thorns(float from, float to, float y)
    {
        var hedge = block.Group("Thorns").At((from + to) / 2 - Middle, y, 0).Zone2D(new(to - from, 34));
        hedge.With<DTAType>(type => type.entityType = DTAEntityType.BlockNumSUB);
        // About one bush for 62 dots, but at least one. From 100 to 290 that is 190 / 62, rounded
        // to 3, and the bushes stand at -63, 0 and 63 from the middle of the hedge.
        var count = Math.Max(1, (int)MathF.Round((to - from) / 62));
        for (var i = 0; i < count; i++) Bush(hedge, (i + 0.5f - count / 2f) * (to - from) / count, y);
        return this;
    }

    /// <summary>Thorns that go up and down.</summary>
    public Meadow Creeper(float x, float y, float way)
    {
        // The slot stays where it is and only the bush within it is handed to the gear. Zone and
        // kind sit on the bush, so what pricks goes along with the picture.
        var slot = block.Group("Creeper").At(x - Middle, y, 0);
        var bush = slot.Group("Bush").With<PingPangMoveEffect>(slide => slide.speed = 90);
        bush.Zone2D(new(70, 34)).With<DTAType>(type => type.entityType = DTAEntityType.BlockNumSUB);
        Bush(bush, 0, y);
        slot.With<DTAGear>(gear =>
        {
            gear.Pos = new(x - Middle, y);
            gear.Size = new(70, way);
            gear.Gear = bush.Object.Transform;
        });
        return this;
    }

    /// <summary>Straight up and already mown, with a curb on both sides.</summary>
    public Meadow Road(float x, float from, float to)
    {
        // Steps of 50 with a radius of 80 overlap to one unbroken lane. A road from 400 to 720 is
        // mown at 480, 530, 580 and 630; one shorter than 160 is not mown at all.
        for (var y = from + 80; y <= to - 80; y += 50) Mow(x, y, 80);
        var length = to - from;
        var width = 164;
        var curb = 14;
        var stones = Lying("Road", x + 27, (from + to) / 2).Sized(100);
        var path = stones.Flat("skin/pattern/stone").Part<SpriteRenderer>(picture => picture.Color = Color.White.Fade(0.55f));
        // The group is sized by 100, so the length is divided by 100: 320 dots become 3.2.
        stones.With<GrassRaidRoad>(road => (road.roadSprite, road.RoadSize) = (path, new(length / 100, 0.54f)));

        // Unlike the stones, which are placed by their middle, the curbs are placed by their lower
        // end.
        var sides = Lying("Curbs", x, from);
        var left = Curb();
        var right = Curb();
        sides.With<GrassRaidRoadSide>(road =>
        {
            road.roadSideLeftSprite = left;
            road.roadSideRightSprite = right;
            road.roadSize = new(length, width);
            road.roadSideLeftEdgeCollider2D = left.Get<EdgeCollider2D>()!;
            road.roadSideRightEdgeCollider2D = right.Get<EdgeCollider2D>()!;
            road.roadLeftSpritePath = road.roadRightSpritePath = left.Sprite!.Name;
        });
        return this;

        // Turned by a quarter, so that the local x runs up the meadow and a length can be given as
        // a width. The z of 2200 comes on top of Near, which puts the road at 3200, just before
        // the grass.
        Place Lying(string name, float x, float y) => block.Group(name).At(x - Middle, y, 2200).Turned(0, 0, 90);

        // No friction, and the lesser of two frictions counts, so whoever is pressed against a
        // curb slides along it instead of sticking.
        SpriteRenderer Curb() => sides.Flat("skin/hint/way", 0, length, curb)
            .With<EdgeCollider2D>(edge => edge.Surface = new(0) { FrictionMixing = Mixing.Least })
            .Part<SpriteRenderer>(picture => picture.Color = Color.Rgb(0x8E7BA8));
    }

    /// <summary>Higher grass, for the eye alone.</summary>
    public Meadow Plants(params (float X, float Y)[] places)
    {
        foreach (var (x, y) in places)
        {
            // Only the depth is set here; the place on the meadow goes to GrassRaidPlant as pos.
            var plant = top.Group("Plant").At(0, 0, y * Depth);
            var picture = plant.Flat($"skin/castle/{grass}-tuft").Sized(100).Part<SpriteRenderer>();
            plant.With<GrassRaidPlant>(shown =>
            {
                shown.spriteRender = picture;
                shown.spritePath = picture.Sprite!.Name;
                shown.size = new(1.3f, 1.1f);
                shown.pos = new(x - Middle, y);
            });
        }

        return this;
    }

    /// <summary>Throws everybody outwards.</summary>
    public Meadow Bar(float x, float y)
    {
        Mow(x, y, 100);
        var bar = block.Group("Bar").At(x - Middle, y, 0).Zone2D(new(190, 26));
        bar.With<DTAType>(type => type.entityType = DTAEntityType.RotateStick).With<SelfRotationEffect>();
        // The beam is as long as the zone, 190, so that one is hit by what one sees. The pale
        // stripes start at -64 and repeat every 64, which gives -64, 0 and 64.
        bar.Sculpt("Beam", beam =>
        {
            beam.Box(190, 24, 26, 10).Plastic(0xE8473F);
            beam.Box(26, 25, 27, 8).At(-64).Plastic(0xFFF6E0).Row(3, x: 64);
            beam.Can(20, 40, 6).Turn(x: 90).At(z: -20).Metal(0xFFC93C);
        }, 1).At(0, 0, y * Depth);
        return this;
    }

    /// <param name="isKeep">They hold the castle, which stands behind them.</param>
    public Meadow Foes(float x, float y, int count, bool isKeep = true)
    {
        Mow(x, y, 40 + 32 * MathF.Sqrt(count));
        var band = theirs.Group("Band").At(x - Middle, y, 0).With<GrassEnemyGroup>(group => group.EnemyGroupMain = isKeep);
        // The trigger is wider than the mown place: for 9 foes it reaches 50 + 34 * 3 = 152,
        // against 136 mown.
        band.With<CircleCollider2D>(near => (near.Radius, near.IsTrigger) = (50 + 34 * MathF.Sqrt(count), true));
        foreach (var (dx, dy) in Crowd(count))
        {
            var foe = band.Group("Foe").At(dx, dy, 0).With<DTAType>(type => type.entityType = DTAEntityType.EnemyDogface);
            // Up to 12 foes get the toy with motions; from 13 on the whole band uses the still
            // crowd figure.
            var shown = Figure(foe, count > 12 ? "crowd/red guard" : "toys/red guard", count <= 12, Mood.Grim);
            // Kinematic, so the soldiers, who are dynamic, cannot push them away.
            Embody(foe, BodyKind.Kinematic).With<GrassEnemy>(enemy => (enemy.figure, enemy.bloodPrefab) = (shown, Helmet()));
        }

        // Bands on the way leave foesAt alone; otherwise castle and walls would move to them.
        if (isKeep) foesAt = y;
        return this;
    }

    /// <summary>Closes the meadow around all that stands in it.</summary>
    /// <param name="isFirst">A hand shows how one mows.</param>
    public void Finish(string goal, string hint, bool isFirst)
    {
        // 1280 is twice the camera's 640, so the meadow is not lower than the picture. Foes at
        // 1320 give 1770.
        var height = MathF.Max(1280, foesAt + AboveFoes);
        var eye = root.FlatCamera(640).At(0, 640, 0).Part<Camera>(camera => camera.Far = 6000);
        var follow = eye.Object.Add<DTACameraFollow>();
        follow.cam = eye;
        // These are the edges of the meadow; the camera itself takes off half its height, so it
        // stops before they pass the picture's edge.
        follow.minPos = new(-Middle, 0);
        follow.maxPos = new(Middle, height);
        main.camera = eye;
        main.gameController.MainCamera = eye;
        // Shares the height evenly instead of leaving a short rest: 1770 + 300 = 2070 needs 2
        // fields, each 1035 high, with middles at 517.5 and 1552.5.
        var count = (int)MathF.Ceiling((height + Beyond) / FieldHeight);
        // The end looks a little beyond it.
        for (var i = 0; i < count; i++) Field((i + 0.5f) * (height + Beyond) / count, (height + Beyond) / count);
        // Left, right, below and above. Each is 100 thick and its centre lies 50 outside, so the
        // inner faces are at the edges themselves; the upper one begins at foesAt + 125, just past
        // the castle's place.
        foreach (var (x, y, width, tall) in new[]
            { (-Middle - 50, height / 2, 100, height + 200), (Middle + 50, height / 2, 100, height + 200), (0, -50, 920, 100), (0, foesAt + 175, 920, 100) })
            root.Group("Wall").At(x, y, 0)
                .With<BoxCollider2D>(wall => (wall.Size, wall.Surface) = (new(width, tall), new(0) { FrictionMixing = Mixing.Least }));

        var keep = top.Group("Castle").At(0, foesAt + 112, (foesAt + 112) * Depth).Turned(0, -28);
        var castle = keep.Put("toys/red castle").Turned(180).Sized(Keep);
        var shout = root.Sign("The gate gives way!", 40, 1040, 640, 54).Hidden();
        // CastleShow turns gate and castle when the storm is won, so the model must have a part
        // named "gate".
        root.With<CastleShow>(show =>
        {
            show.Controller = main.gameController;
            show.Eye = follow;
            show.Keep = castle.Object.Transform;
            show.Gate = castle.Object.Transform.FindDeep("gate")!;
            show.Shout = shout.Object;
        });
        CountHeads();
        var signs = root.Signs(goal, hint);
        if (!isFirst) return;
        // Hidden until CastleShow has brought the camera down, since before that one cannot mow.
        var hand = root.Picture("skin/hint/point", 330, 1040, 116, 96).Hidden()
            .With<GuideHand>(guide => (guide.Sides, guide.Seconds) = ([new(-170, 290), new(320, 370)], 1.6f));
        signs.With<GameSigns>(made => made.Hand = hand.Object);
        root.With<CastleShow>(show => show.Hand = hand.Object);
    }

    /// <summary>
    /// The two numbers stand between the portraits, ours on the left. The locals ours and theirs
    /// are texts and hide the layers of the same name.
    /// </summary>
    private void CountHeads()
    {
        root.Picture("skin/pill/night", 230, 112, 260, 54);
        root.Picture("portraits/blue guard", 238, 113, 50, 50);
        root.Picture("portraits/red guard", 432, 113, 50, 50);
        var ours = Number(288);
        var theirs = Number(362);
        root.With<HeadCount>(count =>
        {
            count.Controller = main.gameController;
            count.Ours = ours;
            count.Theirs = theirs;
        });

        Text Number(float x) => root.Label("", x, 117, 70, 44, 32).Part<Text>(text => text.Color = Color.White);
    }

    /// <summary>
    /// The place already stands at the right height, so x is an offset within it, while y is the
    /// height on the meadow and serves for the depth alone.
    /// </summary>
    private static void Bush(Place place, float x, float y) => place.Group("Bush").At(x, 14, y * Depth).Turned(0, -32).Put("toys/thorns").Turned(180).Sized(72);

    /// <summary>
    /// Yields offsets around the middle of the crowd. For 7 the root of 12.6 rounds up to 4 in a
    /// row: the first row stands at -84, -28, 28 and 84 with y -25, the second at -48, 8 and 64
    /// with y 25. A count of 0 yields nothing.
    /// </summary>
    private static IEnumerable<(float X, float Y)> Crowd(int count)
    {
        // Rows of up to nine, each half a man aside of the last.
        var wide = Math.Min(9, Math.Max(2, (int)MathF.Ceiling(MathF.Sqrt(count * 1.8f))));
        for (var i = 0; i < count; i++)
        {
            var row = i / wide;
            var rows = (count + wide - 1) / wide;
            // The last row may be shorter and is centred by its own number, not by the full width.
            var inRow = Math.Min(wide, count - row * wide);
            yield return ((i % wide - (inRow - 1) / 2f) * 56 + row % 2 * 8, (row - (rows - 1) / 2f) * 50);
        }
    }

    private void Field(float middle, float height)
    {
        var field = fields.Group("Grass").At(0, middle, 0);
        var (wall, ground, track) = Soils[grass];
        var picture = field.Flat("skin/castle/" + grass, 0, 1, 1).At(0, 0, Far);
        // Blends over what lies behind and writes no depth, so it cannot cover later things by
        // depth. The three colours are set as values of the material's shader.
        picture.With<SpriteRenderer>(shown =>
        {
            shown.Material = new("mown") { Queue = Material.Queues.Clear, Blending = Blending.Alpha, WritesDepth = false, IsTwoSided = true };
            foreach (var (name, color) in new[] { ("_Wall", wall), ("_Ground", ground), ("_Track", track) }) shown.Values.Set(name, Color.Rgb(color));
        });
        var outline = field.Group("Outline").At(0, 0, middle * Depth);
        var brush = field.Group("Brush");
        // The picture is made 1 by 1; the real measure, 720 wide, is told to the entity as Size.
        field.With<GrassEntity>(entity =>
        {
            entity.Size = new(2 * Middle, height);
            entity.BigGrass = picture.Object.Transform;
            entity.ColliderRoot = outline.Object.Transform;
            entity.BrushRoot = brush.Object.Transform;
            entity.GrassPrefab = Tuft();
        });
    }

    private SceneObject Tuft()
    {
        // The name is the key: the first call makes the tuft under root, later ones find it, so
        // the fields share one pattern.
        if (root.Object.Transform.Find("Tuft") is { } known) return known.Object;
        return root.Flat($"skin/castle/{grass}-tuft").Named("Tuft").Sized(100).Hidden().Object;
    }

    private SceneObject Helmet()
    {
        // Shared by name like the tuft, so soldiers and foes of the level refer to the same hidden
        // helmet.
        if (root.Object.Transform.Find("Helmet") is { } known) return known.Object;
        return root.Put("crowd/helmet").Named("Helmet").Sized(27).Hidden().With<GrassRecycleObj>(own => own.DelayRecycleTime = 12).Object;
    }

    /// <summary>
    /// The fraction is cut off before doubling, so 97.08 becomes 97 and then 194.
    /// </summary>
    private void Mow(float x, float y, float radius) => fields.Group("Mown").At(x - Middle, y, 0).With<GrassHoleConfig>(hole => hole.Radius = 2 * (int)radius);

    private Place Man(Place place, string toy, bool moves)
    {
        var man = place.Group("Guard").With<DTAType>(type => type.entityType = DTAEntityType.PlayerDogface);
        var shown = Figure(man, toy, moves, Mood.Smile);
        return Embody(man, BodyKind.Dynamic).With<GrassSodier>(soldier => (soldier.figure, soldier.bloodPrefab) = (shown, Helmet()));
    }

    /// <summary>
    /// Used for both sides. Without gravity and turning, bodies neither fall down the picture nor
    /// roll when they touch, and they stay awake even when standing still.
    /// </summary>
    private static Place Embody(Place man, BodyKind kind)
    {
        man.With<Body2D>(body =>
        {
            body.Kind = kind;
            body.GravityShare = 0;
            body.Frozen = Axes.TurnZ;
            body.CanSleep = false;
        });
        return man.With<CircleCollider2D>(shape => (shape.Radius, shape.Surface) = (Body, new(0) { FrictionMixing = Mixing.Least }));
    }

    /// <summary>He leans back, so that one sees him from above.</summary>
    private static MeadowFigure Figure(Place man, string toy, bool moves, Mood mood)
    {
        // A z of 1500 puts the shadow behind the figures of the crowd, yet still before road and
        // grass.
        man.Flat("skin/castle/shadow").At(5, -4, 1500).Sized(60);
        var leaning = man.Group("Figure").At(0, -14, 0).Turned(0, -32);
        var body = leaning.Put(toy).Turned(180).Sized(Guard);
        // Mood and motions go only to figures that move; the others get null as Motions, so
        // whoever uses MeadowFigure must expect that.
        if (moves) body.Feels(mood).Knows("idle", "run", "cheer");
        return leaning.Part<MeadowFigure>(figure => (figure.Toy, figure.Motions) = (body.Object.Transform, moves ? body.Object.Get<ClipPlayer>() : null));
    }

    /// <summary>
    /// The field layer stays at 0 because its picture carries the full Far itself; at Near it would
    /// end up at 4600.
    /// </summary>
    private Place Part(string name) => root.Group(name).At(0, 0, name == "Field" ? 0 : Near).With<SpriteRenderer>();
}
