/*
 * Builds a playable scene from each garden that PipeGardens.All writes down as text. Levels hands
 * out one parcel a garden, and its Build sets up screen, tap budget, camera and sounds before it
 * lays beds, cells and scenery. AddCells reads the signs and passes each to the method for a pipe,
 * tree, barrel or tunnel mouth; these share Find for shape and turn, AddModel for the toy with its
 * water, and AddOpening for the places where water passes. The board is centred on the origin,
 * with x to the right and z away from the camera.
 */
using BriskShuiGuanNew;
using BriskShuiGuanNew.Script.Data;
using BriskShuiGuanNew.Script.GameCore.Level;
using BriskShuiGuanNew.UI;

namespace Content.PipeGame;

/// <summary>Gardens with open pipes, seen from above. A cell is one unit wide.</summary>
public static class PipeLevels
{
    private const string Folder = "divivezeri/briskshuiguannew/prefab/level/";

    /// <summary>Toys of pipes fill two units.</summary>
    private const float PipeScale = 0.5f;

    /// <summary>
    /// Both in degrees: how steeply the camera looks down, and its field of view.
    /// </summary>
    private const float Above = 62, Lens = 30;

    /// <summary>So far toys lean back, or one would only see their hats.</summary>
    private const float Lean = 36;

    /// <summary>Where an opening lies, from the middle of its cell.</summary>
    private const float Mouth = 0.46f, MouthHeight = 0.1f;

    /// <summary>What catches taps lies above what the openings look for.</summary>
    private const float TapHeight = 0.4f;

    /// <summary>
    /// Half the width of the sea, and also how far back it reaches from the board.
    /// </summary>
    private const float SeaWide = 12;

    private static readonly Color Rust = Color.Rgb(0xD08A5E);

    /// <summary>By the letter of the barrel.</summary>
    private static readonly (string Kind, Color Water)[] Waters =
        [("clover", Color.Rgb(0x58BDFF)), ("star", Color.Rgb(0xFFCF3A)), ("heart", Color.Rgb(0xFF6680))];

    /// <summary>Each shape as it lies in the art, turned to the right by quarters.</summary>
    private static readonly (string Toy, string Shapes)[] Pipes = [("open bend", "└┌┐┘"), ("open pipe", "│─"), ("open tee", "├┬┤┴"), ("", "╵╶╷╴")];

    /// <summary>
    /// Picked by the tunnel's digit less one, so the gardens can use tunnels 1 and 2; a third needs
    /// another entry here.
    /// </summary>
    private static readonly string[] Hills = ["mushroom", "pumpkin"];

    /// <summary>Where three gardens each lie.</summary>
    /// <param name="Rim">Round the planks that frame the lawn.</param>
    /// <param name="Lawn">What the pipes lie on.</param>
    /// <param name="Wall">Right at the back, four in turn.</param>
    /// <param name="WallSize">Of these, where a fence is 1.</param>
    /// <param name="Homes">Before it, one a level.</param>
    /// <param name="Flowers">Nearest to us, in turn.</param>
    /// <param name="Sea">Its colour, where the ground ends before the wall.</param>
    private sealed record Land(string Ground, string Song, int Rim, int Planks, int Lawn, string[] Wall, float WallSize, string[] Homes, string Shrub,
        string[] Flowers, int? Sea = null);

    /// <summary>
    /// Build takes the entry at number / 3, so five lands serve fifteen gardens. Further gardens
    /// need a further land, or the index runs past the end.
    /// </summary>
    private static readonly Land[] Lands =
    [
        new("day", "lazy afternoon", 0x5FAE56, 0xF3DDB0, 0x8CCB62, ["fence"], 1, ["mushroom house", "cottage", "beehive"], "bush",
            ["tulip", "sunflower", "bluebell", "daisy"]),
        new("desert", "desert", 0xD08A5A, 0xFFEFC8, 0xBFC766, ["mesa", "small mesa"], 0.3f, ["well", "fountain", "well"], "cactus",
            ["cactus", "rock", "daisy", "rock"]),
        new("harbour", "umbrella", 0xA8683E, 0xFFE9C0, 0x62C2C0, ["buoy", "lighthouse", "sailing ship", "buoy"], 0.55f, ["barrel", "crate", "barrel"], "crate",
            ["starfish", "buoy", "scallop", "mooring"], Sea: 0x4FB0DC),
        new("kitchen table", "caterpillar", 0x3FA69A, 0xFFF6E5, 0xA6DCC4, ["milk", "bread", "cake", "honey"], 1.3f, ["cupcake", "burger", "doughnut"], "cookie",
            ["strawberry", "cherries", "candy"]),
        new("roofs", "night market", 0x7A4E8C, 0xFFE0C0, 0x9C8AD0, ["chimney piece"], 1.3f, ["beehive", "fountain", "cottage"], "bush", ["sunflower", "tulip"]),
    ];

    /// <summary>
    /// The parcel is named from 1 while Build gets the index from 0, so moving a garden within All
    /// changes its name, its land and its tap budget.
    /// </summary>
    [Parcels]
    public static IEnumerable<Parcel> Levels() =>
        PipeGardens.All.Select(static (garden, i) => Parcel.Of($"{Folder}{i + 1}.prefab", scene => Build(scene, garden, i)));

    private static void Build(Place scene, PipeGarden garden, int number)
    {
        var rows = garden.Rows.Length;
        // A row of n cells has 3n - 1 signs, since the last has no blank after it: 8 signs give (8
        // + 1) / 3 = 3. The widest row counts, because empty cells at the end of a row may be left
        // out.
        var columns = garden.Rows.Max(row => (row.Length + 1) / 3);
        var screen = scene.Group("Templates").Hidden().Group("Screen").With<UIMain>();
        screen.With<GameSigns>(signs =>
        {
            signs.Goal = "Water every tree";
            signs.Hint = garden.Hint;
            signs.Level = $"{number + 1} · {garden.Name}";
        });
        scene.With<BriskShuiGuanNewLevel>(level =>
        {
            level.uiData = new();
            level.uiData.uiList.Add(new(UIType.UIMain, screen.Object));
            level.Water = new("channel") { Name = "Water" };
        });
        scene.Group("Checker").With<checker>(trees =>
        {
            var party = scene.Group("Party");
            // The middle burst lies at z 0.5 and the outer two at about -0.35, so they form an arc
            // that bends towards the camera at its ends.
            foreach (var x in new[] { -1.6f, 0, 1.6f }) party.Put("effects/confetti").At(x, 2, 0.5f - x * x / 3);
            trees.pop = party.Object;
        });

        // Dots and blanks between the digits are skipped. "1.. ... ... 3.." gives 4 taps, and the
        // first garden then allows (int)(4 * 2.2) + 6 = 14. The factor sinks to 1.705 at index 9
        // and stays there, while the bonus goes on shrinking by one every three gardens: the last,
        // with 25 taps, allows 42 + 6 - 4 = 44.
        var taps = garden.Taps.Where(char.IsDigit).Sum(digit => digit - '0');
        // She becomes less patient from garden to garden.
        var most = (int)(taps * (2.2f - 0.055f * Math.Min(number, 9))) + 6 - number / 3;
        // The star limits are shares of the budget that are left over. With 4 taps needed and 14
        // allowed, three stars lie at 1 - 7.5 / 14, about 0.46: seven taps leave 0.5 and are above
        // it, eight leave 0.43 and are below.
        scene.Group("Patience").With<TurnBudget>(budget => (budget.Most, budget.Solution) = (most, garden.Taps)).With<GoalBar>(bar =>
        {
            // Whoever corrects himself once still gets all stars.
            (bar.Icon, bar.ThreeStars, bar.TwoStars) = ("rotate", 1 - (taps + 3.5f) / most, 1 - (1.5f * taps + 5.5f) / most);
        });

        var land = Lands[number / 3];
        scene.Put($"grounds/{land.Ground}").With<SceneLight>(light => (light.Surroundings.ShadowSoftness, light.Surroundings.ShadowDistance) = (0.025f, 25));
        // Far enough back for the board's width to fit a 9:16 upright screen. Half the width, at
        // least 1.8, plus a margin is divided by the half width seen at distance 1; the last term
        // makes up for the front edge being nearer to the camera than the middle. Three columns
        // and four rows give about 14.3 + 0.9 = 15.2.
        var distance = (Math.Max(columns, 3.6f) / 2f + 0.35f) / (MathF.Tan(Lens * MathF.PI / 360) * 9 / 16) + rows * MathF.Cos(Above * MathF.PI / 180) / 2;
        // Height and setback come from the same angle as the camera's tilt, so it looks straight
        // at the origin, the middle of the board.
        var (sin, cos) = MathF.SinCos(Above * MathF.PI / 180);
        var eye = scene.Group("Camera").At(0, distance * sin, -distance * cos).Turned(0, Above)
            .With<Camera>(camera => camera.FieldOfView = Lens).With<SoundListener>();
        // The level component was added before there was a camera, so it gets it only now.
        scene.Object.Get<BriskShuiGuanNewLevel>()!.mainCamera = eye.Object.Get<Camera>()!;
        scene.Song(land.Song);
        scene.Group("Sounds").With<AudioManager>(audio =>
            audio.sounds.AddRange(new[] { ("turn", "pipe turn"), ("treebloom", "tree bloom"), ("pop", "pop 1"), ("brr", "boing"), ("win", "win short") }
            .Select(sound => new BriskShuiGuanNew.Sound { name = sound.Item1, clip = scene.SoundOf(sound.Item2) })));

        AddBeds(scene, land, columns, rows);
        AddCells(scene.Group("Garden"), garden, columns, rows);
        AddScenery(scene.Group("Scenery"), land, columns, rows, number);
    }

    /// <summary>
    /// Goes through the signs cell by cell and keeps barrels, trees and tunnels aside, since cells
    /// that belong together may stand anywhere in the garden.
    /// </summary>
    private static void AddCells(Place board, PipeGarden garden, int columns, int rows)
    {
        var barrels = new Dictionary<char, waterstart>();
        var trees = new List<(headofrays Head, char Kind)>();
        var tunnels = new Dictionary<char, Place>();
        for (var row = 0; row < rows; row++)
        {
            var line = garden.Rows[row];
            // Every third sign starts a cell. A row may be short, but it must not stop after the
            // first sign of a cell, or reading the second runs past its end.
            for (var column = 0; column * 3 < line.Length; column++)
            {
                var sign = line[column * 3];
                var shape = line[column * 3 + 1];
                // Centres the board: three columns lie at -1, 0 and 1. The first row gets the
                // largest z and so lies farthest from the camera.
                var x = column - (columns - 1) / 2f;
                var z = (rows - 1) / 2f - row;
                // The second sign decides whether a cell is empty. Grass grows on every other
                // empty cell, as on a chessboard.
                if (shape == ' ')
                {
                    if ((column + row) % 2 == 0) board.Put("crowd/grass").At(x, 0, z).Sized(0.45f);
                    continue;
                }

                if (char.IsDigit(sign))
                {
                    // The first mouth with a digit makes the tunnel, and later ones join it. Being
                    // children of one tunnel is what ties them together.
                    if (!tunnels.TryGetValue(sign, out var way)) tunnels[sign] = way = AddTunnel(board, sign);
                    AddMouth(way, shape, Hills[sign - '1']).At(x, 0, z);
                    continue;
                }

                var piece = board.Group($"Piece {row + 1} {column + 1}").At(x, 0, z);
                // Stored under the small letter, so that a tree finds its barrel by its own sign.
                // There is room for one barrel a letter; a second would take the place of the
                // first.
                if (char.IsUpper(sign)) barrels[char.ToLowerInvariant(sign)] = AddBarrel(piece, sign, shape);
                else if (char.IsLower(sign)) trees.Add((AddTree(piece, sign, shape), sign));
                else AddPipe(piece, shape, isRusty: sign == '=');
            }
        }

        // Only after all rows are read, because a tree can come before its barrel, as in the first
        // garden's "a╷ A╵". A tree whose letter has no barrel throws here.
        foreach (var (head, kind) in trees) head.sourceofwaterforcolor = barrels[kind];
    }

    private static void AddPipe(Place piece, char shape, bool isRusty)
    {
        var (toy, turn) = Find(shape);
        var model = AddModel(piece, toy);
        var head = piece.Group("Head").With<headofrays>();
        // Sides are those of the unturned toy, in degrees to the right from the far side; the turn
        // of the whole piece then carries them along. '└' opens at 0 and 90, and '┌', turned by
        // 90, at 90 and 180. The last arm is meant for the tee, so a pipe must not use a sign with
        // a single opening.
        foreach (var side in toy switch { "open bend" => new[] { 0, 90 }, "open pipe" => [0, 180], _ => [0, 90, 180] }) AddOpening(head, side);
        piece.Turned(turn);
        piece.Box(new(0.98f, 0.1f, 0.98f), new(0, TapHeight, 0)).With<cuderotation>();
        // Rusty and loose pieces have the same box and component. Besides the colour, only the tag
        // tells them apart.
        if (isRusty) model.Object.Get<MeshRenderer>()!.Values.Set("_Color", Rust);
        else piece.Object.Tag = cuderotation.Tag;
    }

    /// <summary>
    /// Returns the head, so that AddCells can give it its barrel once all are known.
    /// </summary>
    private static headofrays AddTree(Place piece, char kind, char shape)
    {
        var (name, water) = Waters[kind - 'a'];
        AddModel(piece, "open basin").Object.Get<MeshRenderer>()!.Values.Set("_Color", Color.Lerp(water, Color.White, 0.3f));
        var head = piece.Group("Head").With<headofrays>();
        AddOpening(head, 0);
        // The whole piece is turned at the end so that its opening points the right way. What
        // should face the camera is turned by 180 - turn beforehand, and the two add up to 180 for
        // every shape.
        var turn = Find(shape).Turn;
        // It looks at us, whatever side its water comes from.
        piece.Group("Tree").Turned(180 - turn).Put($"toys/{name} tree").At(0, 0.2f, 0.02f).Turned(0, -Lean - 6).Sized(0.44f)
            .With<Animator>(motion => motion.Controller = TreeLife(piece));
        foreach (var (x, z) in new[] { (0.42f, 0.42f), (-0.42f, -0.4f), (-0.43f, 0.41f), (0.4f, -0.43f) })
            piece.Group("Flower").At(x, 0, z).Group("Stalk").Sized(0.34f).With<Animator>(motion => motion.Controller = FlowerLife).With<FlowerAnimation>()
                .Put("toys/daisy").Turned(180 - turn);
        // Of which barrel it dreams.
        piece.Group("Dream").Turned(180 - turn).Put($"toys/{name} dream").At(0.33f, 0.86f, -0.12f).Turned(0, -Lean - 18).Sized(0.46f)
            .With<Nod>(nod => (nod.Way, nod.Seconds) = (0.05f, 0.9f));
        piece.Turned(turn);
        return head.Object.Get<headofrays>()!;
    }

    private static waterstart AddBarrel(Place piece, char sign, char shape)
    {
        var (kind, water) = Waters[sign - 'A'];
        var model = AddModel(piece, $"{kind} barrel");
        // The first child is the water that AddModel fitted with a ShuiDao. Barrels and tunnel
        // mouths are marked as roots; pipes and trees are not.
        model.Object.Transform[0].Get<ShuiDao>()!.bRoot = true;
        // The source dyes these itself.
        var painted = piece.Group("Painted");
        // Both parts leave the model for a group of their own and get a mesh in shades of grey, so
        // that a colour laid over it comes out true. The sign is also leaned back and turned to
        // face the camera.
        foreach (var name in new[] { "sign", "paint" })
        {
            var part = model.Object.Transform.FindDeep(name)!;
            part.SetParent(painted.Object.Transform);
            var shown = part.Get<MeshRenderer>()!;
            shown.Mesh = Undyed(shown.Mesh!);
            if (name == "sign") part.LocalEuler = new(-Lean - 10, 180 - Find(shape).Turn, 0);
        }

        var head = piece.Group(Openings.SourceName).With<waterstart>(source => source.startcolor = water);
        AddOpening(head, 0);
        piece.Turned(Find(shape).Turn);
        return head.Object.Get<waterstart>()!;
    }

    private static Place AddTunnel(Place board, char sign)
    {
        var tunnel = board.Group($"Tunnel {sign}").With<tunnel>();
        tunnel.Object.Tag = Openings.TunnelTag;
        return tunnel;
    }

    /// <summary>
    /// Returned without a place, which the caller sets. The opening bears the name "tunnel" instead
    /// of the usual one.
    /// </summary>
    private static Place AddMouth(Place tunnel, char shape, string sign)
    {
        var mouth = tunnel.Group("Mouth").Turned(Find(shape).Turn);
        AddOpening(mouth, 0, "tunnel");
        AddModel(mouth, "pipe mouth").Object.Transform[0].Get<ShuiDao>()!.bRoot = true;
        mouth.Put($"crowd/{sign}").At(0, 0.46f, -0.1f).Turned(180 - Find(shape).Turn).Sized(0.4f);
        return mouth;
    }

    /// <summary>
    /// Counts on the toy's first child being its water, with a MeshRenderer on it; AddBarrel and
    /// AddMouth reach for the same child afterwards. A new toy has to keep that order.
    /// </summary>
    private static Place AddModel(Place piece, string toy)
    {
        var model = piece.Put($"toys/{toy}").Sized(PipeScale);
        var water = model.Object.Transform[0].Object;
        water.Add<ShuiDao>();
        water.Get<MeshRenderer>()!.CastsShadow = false;
        return model;
    }

    private static void AddOpening(Place head, float side, string name = "Opening")
    {
        // Side 0 lies at (0, 0.46) and side 90 at (0.46, 0), each looking outwards. Between
        // neighbouring cells two facing openings are thus 1 - 2 * 0.46 = 0.08 apart.
        var (sin, cos) = MathF.SinCos(side * MathF.PI / 180);
        var opening = head.Group(name).At(sin * Mouth, MouthHeight, cos * Mouth).Turned(side);
        opening.Object.Tag = Openings.Tag;
        // Behind the place from which it looks, so that it never meets itself.
        opening.Box(new(0.2f, 0.1f, 0.04f), new(0, 0, -0.04f));
    }

    /// <summary>
    /// The place of a sign within its row of shapes is its number of quarter turns: '┐' is third
    /// among the bends and gives 180, '─' second among the pipes and gives 90. Signs with a single
    /// opening come back with an empty toy name, as their callers choose the model themselves.
    /// </summary>
    private static (string Toy, int Turn) Find(char shape)
    {
        foreach (var (toy, shapes) in Pipes)
            if (shapes.Contains(shape)) return (toy, shapes.IndexOf(shape) * 90);
        throw new ArgumentException($"There is no pipe '{shape}'.");
    }

    /// <summary>White where it is brightest, to be dyed.</summary>
    private static Mesh Undyed(Mesh painted)
    {
        var mesh = (Mesh)painted.Copy();
        var brightest = mesh.Colors.Max(Brightness);
        for (var i = 0; i < mesh.Colors.Count; i++)
        {
            // Scaled so that the brightest corner becomes white: where that one has 0.8, a corner
            // of 0.4 becomes a grey of 0.5. The painted shading survives, the hue does not.
            var share = Brightness(mesh.Colors[i]) / brightest;
            // The lower 24 bits take the grey, while the top 8 keep what they held. The & binds
            // before the |, so no brackets are needed.
            mesh.Colors[i] = new Color(share, share, share).Packed & 0xFFFFFF | mesh.Colors[i] & 0xFF000000;
        }

        return mesh;

        // Brightness is the strongest of the three channels, so a pure red counts as much as
        // white.
        static float Brightness(uint color) => Color.Unpack(color) is var seen ? Math.Max(seen.R, Math.Max(seen.G, seen.B)) : 0;
    }

    /// <summary>
    /// A tree goes from bud through bloom to idle, and from wither back to bud. The triggers also
    /// cut in halfway: scaledown withers a tree that is still blooming, and scaleup lets a
    /// withering one bloom again.
    /// </summary>
    private static AnimatorController TreeLife(Place place)
    {
        var life = new AnimatorController { Name = "Tree" };
        life.Parameters.AddRange([new("scaleup", ParameterKind.Trigger), new("scaledown", ParameterKind.Trigger)]);
        life.States.AddRange(
        [
            new("bud", place.MotionOf("bud"), new AnimatorTransition("bloom", new Condition("scaleup"))),
            new("bloom", place.MotionOf("bloom"), new AnimatorTransition("wither", new Condition("scaledown")), AnimatorTransition.AtEnd("idle")),
            new("idle", place.MotionOf("cheer"), new AnimatorTransition("wither", new Condition("scaledown"))),
            new("wither", place.MotionOf("wither"), new AnimatorTransition("bloom", new Condition("scaleup")), AnimatorTransition.AtEnd("bud")),
        ]);
        return life;
    }

    /// <summary>
    /// Made once and given to all daisies, unlike TreeLife, which is made anew for each tree.
    /// </summary>
    private static readonly AnimatorController FlowerLife = MakeFlowerLife();

    private static AnimatorController MakeFlowerLife()
    {
        var life = new AnimatorController { Name = "Flower" };
        life.Parameters.Add(new("Open", ParameterKind.Bool));
        life.States.AddRange(
        [
            new("shut", Grow("shut", (0, 1), (0.3f, 0.2f)), new AnimatorTransition("open", new Condition("Open"))),
            new("open", Grow("open", (0, 0.2f), (0.25f, 1.3f), (0.45f, 0.9f), (0.6f, 1)), new AnimatorTransition("shut", new Condition("Open", Test.IsFalse))),
        ]);
        return life;

        static Clip Grow(string name, params (float, float)[] sizes)
        {
            // The pairs are time and size. One curve serves all three axes, so the flower keeps
            // its proportions; "open" shoots up to 1.3, dips to 0.9 and settles at 1 after 0.6
            // seconds.
            var size = Curve.Flat(sizes);
            var clip = new Clip(name, size.Length);
            clip.Tracks.Add(new("", "Scale", size, size, size) { IsFactor = true });
            return clip;
        }
    }

    /// <summary>Dug earth, and a path of planks round it.</summary>
    private static void AddBeds(Place scene, Land land, int columns, int rows)
    {
        // The layers are stacked from wide and low to narrow and high, each 0.01 above the last,
        // so that none shares a plane with another. Of the rim a strip of 0.34 - 0.24 = 0.1 stays
        // visible, of the planks 0.24 - 0.08 = 0.16.
        var x = columns / 2f;
        var z = rows / 2f;
        var paving = new Paving();
        Area(0.34f, 0.01f, Color.Rgb(land.Rim));
        Area(0.24f, 0.02f, Color.Rgb(land.Planks));
        var lawn = Color.Rgb(land.Lawn);
        Area(0.08f, 0.03f, lawn);
        // Darkens every other cell: even columns start at row 0, odd ones at row 1.
        for (var column = 0; column < columns; column++)
            for (var row = column % 2; row < rows; row += 2) paving.Area(column - x, row - z, column - x + 1, row - z + 1, 0.04f, lawn * 0.93f);
        // The white area starts 0.08 nearer than the sea that covers it, which leaves a narrow
        // white edge along the shore.
        if (land.Sea is { } sea)
        {
            paving.Area(-SeaWide, z + 1.28f, SeaWide, z + SeaWide, 0.01f, Color.White);
            paving.Area(-SeaWide, z + 1.36f, SeaWide, z + SeaWide, 0.02f, Color.Rgb(sea));
        }

        paving.On(scene.Group("Beds"));

        void Area(float edge, float height, Color color)
        {
            // One rounded corner is mirrored into all four. Each mirroring reverses the order of
            // its points, so every other corner is reversed again and the outline runs round in
            // one direction.
            var corner = Paving.Corner(0.3f);
            var right = x + edge;
            var far = z + edge;
            paving.Fan(height, color,
            [
                .. corner.Select(point => (-right + point.X, -far + point.Z)).Reverse(),
                .. corner.Select(point => (-right + point.X, far - point.Z)),
                .. corner.Select(point => (right - point.X, far - point.Z)).Reverse(),
                .. corner.Select(point => (right - point.X, -far + point.Z)),
            ]);
        }
    }

    private static void AddScenery(Place scenery, Land land, int columns, int rows, int number)
    {
        // Most places are shares of side, so the scenery spreads with the board. far lies behind
        // the last row, and near, which is negative, in front of the first one we see.
        var side = columns / 2f + 0.7f;
        var far = rows / 2f + 0.9f;
        var near = -rows / 2f - 0.9f;
        scenery.Put($"toys/{land.Homes[number % 3]}").At(-side * 0.62f, 0, far + 0.2f).Turned(170, -Lean / 2).Sized(0.4f);
        for (var i = 0; i < 3; i++) scenery.Put($"toys/{land.Shrub}").At(side * (0.1f + i * 0.36f), 0, far + 0.1f + i % 2 * 0.25f).Turned(i * 70).Sized(0.55f);
        scenery.Put("close/gardener").At(side * 0.53f, 0, near - 0.36f).Turned(186, -Lean - 10).Sized(0.54f).Knows("idle", "applaud", "sad").Named("Gardener")
            .With<Gardener>();
        // Four pieces at -1.5, -0.5, 0.5 and 1.5 steps. Their size grows with side just as their
        // spacing does, so a wider board keeps the same wall without gaps opening in it.
        for (var i = 0; i < 4; i++)
            scenery.Put($"toys/{land.Wall[i % land.Wall.Length]}").At((i - 1.5f) * side * 0.72f, 0, far + 0.72f).Turned(180, -Lean / 2)
                .Sized(0.36f * side * land.WallSize);
        // This bee stays hidden and is only handed to Bees.
        var bee = scenery.Put("toys/bee").Sized(0.4f).Hidden();
        scenery.Group("Bees").With<Bees>(bees => bees.bee = bee.Object);
        scenery.Put("toys/watering can").At(side * 0.06f, 0, near - 0.3f).Turned(140).Sized(0.42f);
        // Three rows of five, the middle one shifted by half a step, with every second flower a
        // little nearer to us. In the first garden, i = 7 is the third of the middle row: kind (7
        // + 1 + 0) % 4 = 0, a tulip, at x = -2.2 + 0.2 + 2.5 * 0.44 = -0.9.
        for (var i = 0; i < 15; i++)
            scenery.Put($"toys/{land.Flowers[(i + i / 5 + number) % land.Flowers.Length]}")
                .At(-side + 0.2f + (i % 5 + i / 5 % 2 * 0.5f) * 0.2f * side, 0, near - 0.15f - i / 5 * 0.5f - i % 2 * 0.12f).Turned(180, -Lean / 2).Sized(0.5f);
    }
}
