/*
 * Shows the engine's ways of drawing as five rooms built by static methods. Build creates a Tour
 * and opens the room that the level picks; at a touch the Tour clears the world around itself and
 * builds the next. Rooms share the helpers for titles, flat cameras and sprites, and small
 * components at the end move or change things from the world's clock. A room therefore has to
 * create all it needs, its camera included.
 */
namespace Client.Gallery;

/// <summary>All ways of showing something, one after another. A touch goes on to the next.</summary>
internal sealed class DrawingPage : Page
{
    /// <summary>
    /// The order here is the order of the tour, and level numbers follow it.
    /// </summary>
    private static readonly Action<World>[] Rooms = [Flat, Strokes, Crowd, Surfaces, Views];

    public override string Name => "drawing";

    public override string About => "sprites, strokes, crowds, surfaces and cameras; touch for the next";

    public override Tile Tile => new("Light Table", "lantern", "yellow");

    public override void Build(World world, int level)
    {
        var tour = world.Create<Tour>("Tour");
        // Levels count from 1 and wrap: 1 opens Flat, 5 opens Views, 6 is Flat again.
        tour.Room = (level - 1) % Rooms.Length;
        Rooms[tour.Room](world);
    }

    /// <summary>Plain, mirrored, sliced, tiled, tinted and masked pictures, with a flat camera.</summary>
    private static void Flat(World world)
    {
        FlatCamera(world);
        // The camera sees 12.8 units from top to bottom, so a panel 11.4 high leaves a rim. Order
        // -5 puts it behind the rest.
        Show(world, world.Assets.Get<Sprite>("skin/panel/sheet"), 0, 0, -5, size: new(6.4f, 11.4f));
        var rays = Show(world, world.Assets.Get<Sprite>("skin/win/rays"), 0, 3.4f, -1);
        rays.Add<Spinner>().Speed = 20;
        Show(world, world.Assets.Get<Sprite>("skin/button/marigold"), 0, 0.9f, 0, size: new(5, 1));
        Show(world, world.Assets.Get<Sprite>("skin/button/marigold"), -1.6f, -0.6f, 0, size: new(1.8f, 1.6f));
        Show(world, world.Assets.Get<Sprite>("skin/button/marigold"), 1, -0.6f, 0, size: new(2.9f, 0.8f)).Get<SpriteRenderer>()!.Color = Color.Rgb(0xB0E0FF);
        // The two low bits of i choose the mirroring: 0 is plain, 1 flips X, 2 flips Y, 3 flips
        // both, and 4 is plain again. Opacity falls from 1 to 0.2 in steps of 0.2.
        for (var i = 0; i < 5; i++)
        {
            var arrow = Show(world, world.Assets.Get<Sprite>("skin/hint/arrow"), -2.2f + i * 1.1f, -2.2f, 1).Get<SpriteRenderer>()!;
            arrow.IsFlippedX = (i & 1) != 0;
            arrow.IsFlippedY = (i & 2) != 0;
            arrow.Color = Color.White.Fade(1 - i * 0.2f);
        }

        Write(world, "Sprites", new(0, 5, 0));
        var hole = world.Create<SpriteMask>("Hole");
        hole.Sprite = world.Assets.Get<Sprite>("skin/sky/sun");
        hole.Transform.Position = new(0, 3.4f, 0);
        hole.Transform.LocalScale = new(1.6f);
        // The mask swings sideways across the striped strip below, uncovering a different part of
        // it as it goes.
        hole.Object.Add<Swing>().Reach = 0.8f;
        var stripes = Show(world, Stripes(), 0, 3.4f, 2, size: new(6, 3.6f));
        // Show has set the sliced style because a size was given, so tiling has to be chosen after
        // it.
        stripes.Get<SpriteRenderer>()!.Style = SpriteStyle.Tiled;
        stripes.Get<SpriteRenderer>()!.Masking = Masking.VisibleInside;
        var tiles = Show(world, Stripes(), 0, -4, 2, size: new(5.2f, 1.3f));
        tiles.Get<SpriteRenderer>()!.Style = SpriteStyle.Tiled;
    }

    /// <summary>Lines of all kinds, and trails.</summary>
    private static void Strokes(World world)
    {
        FlatCamera(world);
        Write(world, "Strokes", new(0, 5.7f, 0));
        StrokeLook[] looks =
        [
            new() { StartWidth = 0.5f, EndWidth = 0.05f, StartColor = Color.Rgb(0xE0402F), EndColor = Color.Rgb(0xFCE24F) },
            new() { Width = 0.3f, Color = Color.Rgb(0x6FD8FF), IsRound = false },
            new() { Width = 0.34f, Colors = new(Color.Rgb(0xE8473F), Color.Rgb(0xFFB01F), Color.Rgb(0x2CC295), Color.Rgb(0x2F86F0)) },
        ];
        for (var i = 0; i < looks.Length; i++)
        {
            var line = world.Create<LineRenderer>("Line");
            line.Look = looks[i];
            // Nine points from x -2.8 to 2.8 zigzag 0.45 below and above the line's middle, which
            // is 4.8 for the first look, 3.3 for the second and 1.8 for the third.
            for (var x = 0; x <= 8; x++) line.Points.Add(new(-2.8f + x * 0.7f, 4.8f - i * 1.5f + (x % 2 - 0.5f) * 0.9f, 0));
        }

        var star = world.Create<LineRenderer>("Star");
        star.IsClosed = true;
        // The points are relative to the star's own transform, which is what lets the position and
        // the Spinner below move the whole figure.
        star.IsInWorld = false;
        star.Look = new() { Width = 0.22f, Color = Color.Rgb(0xFFB01F) };
        // Ten points, 36 degrees apart, alternate between radius 1.3 and 0.6, which gives five
        // tips. The first, at i 0, points straight up.
        for (var i = 0; i < 10; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.PI / 5);
            star.Points.Add(new Vector3(sin, cos, 0) * (i % 2 == 0 ? 1.3f : 0.6f));
        }

        star.Transform.Position = new(0, -1, 0);
        star.Object.Add<Spinner>().Speed = 40;
        for (var i = 0; i < 3; i++)
        {
            var comet = world.Create<TrailRenderer>("Comet");
            comet.Seconds = 0.9f;
            comet.Step = 0.05f;
            comet.Look = new() { StartWidth = 0.5f, EndWidth = 0, StartColor = Color.FromHsv(i / 3f, 0.6f, 1), EndColor = Color.FromHsv(i / 3f + 0.1f, 0.8f, 1)
                .Fade(0) };
            // The phases 0, 2π/3 and 4π/3 keep the three comets a third of a round apart. A trail
            // needs this movement to have any length.
            comet.Object.Add<Orbit>().Phase = i * MathF.PI * 2 / 3;
        }
    }

    /// <summary>A thousand toys that are few draw calls.</summary>
    private static void Crowd(World world)
    {
        var camera = world.Create<Camera>("Camera");
        camera.Transform.Position = new(0, 16, -24);
        camera.Transform.Euler = new(28, 0, 0);
        Camp.Grass(world, 40, 95, 200);
        string[] kinds = ["captain", "pilot", "knight", "archer"];
        Write(world, "300 玩具", new(0, 3.4f, 32));
        // Twenty rows of fifteen: x runs from -11.9 to 11.9, and z from -6 to 30.1, just before
        // the title at 32. The division i / 15 is done in whole numbers first, so a row shares one
        // z. The factor 7 makes the kinds come in the order 0, 3, 2, 1.
        for (var i = 0; i < 300; i++)
        {
            var place = new Vector3((i % 15 - 7) * 1.7f, 0, i / 15 * 1.9f - 6);
            Camp.Put(world, $"crowd/{kinds[i * 7 % 4]}", place).Add<Hopper>();
        }
    }

    /// <summary>One toy in many looks: tinted, clear, glowing, grey, dissolving.</summary>
    private static void Surfaces(World world)
    {
        Camp.Build(world);
        for (var i = 0; i < 6; i++)
        {
            // Looks 0 to 2 stand in the front row at z -5, looks 3 to 5 behind them at -1.6.
            var toy = Camp.Put(world, "toys/captain", new(i % 3 * 2.3f - 2.3f, 0, i < 3 ? -5 : -1.6f));
            foreach (var renderer in toy.GetAllBelow<MeshRenderer>()) Dress(renderer, i);
        }
    }

    private static void Dress(MeshRenderer renderer, int look)
    {
        // Look 0 has no case, so that toy stays as it comes, for comparison.
        switch (look)
        {
            case 1: renderer.Values.Set("_Color", Color.Rgb(0xFF9080)); break;
            case 2: renderer.Values.Set("_Color", Color.White.Fade(0.4f)); break;
            case 3: renderer.OwnMaterial()!.Values.Set("_EmissionColor", Color.Rgb(0x604000)); break;
            case 4:
                renderer.OwnMaterial()!.SetKeyword("GRAY_ON", true);
                renderer.Material!.Values.Set("_Grayness", 1f);
                break;
            // This look changes with time, so a component on the renderer's own object drives it.
            case 5: renderer.Object.Add<Dissolver>(); break;
        }
    }

    /// <summary>What another camera sees, as a picture in the world, and a small view in a corner.</summary>
    private static void Views(World world)
    {
        Camp.Build(world);
        var crew = Camp.Put(world, "toys/pilot", new(0, 0, -3));
        crew.Add<Hopper>();

        var film = new RenderTexture(360, 360);
        var second = world.Create<Camera>("Second");
        second.Target = film;
        // The camera from Camp.Build stays the main one; this one draws into the film, which the
        // sprite below shows.
        second.IsMain = false;
        second.Depth = -1;
        second.Transform.Position = new(2.6f, 1.8f, -7);
        // The position has to be set before this line, which subtracts it to aim at a point 1
        // above the pilot's feet.
        second.Transform.Rotation = Rotation.Towards(new Vector3(0, 1, -3) - second.Transform.Position);
        var screen = Show(world, new(film), 0, 5.6f, 0);
        // Show places things at z 0, so the screen is moved back and turned afterwards.
        screen.Transform.Position = new(-0.2f, 6.2f, 2);
        screen.Transform.Euler = new(0, -12, 0);

        var above = world.Create<Camera>("Above");
        above.IsMain = false;
        above.Depth = 1;
        above.IsFlat = true;
        above.HalfHeight = 7;
        // Fractions of the screen: 0.64 + 0.34 leaves 0.02 free at the right.
        above.Area = new(0.64f, 0.02f, 0.34f, 0.2f);
        above.Transform.Position = new(0, 20, 0);
        above.Transform.Euler = new(90, 0, 0);
    }

    private static void Write(World world, string text, Vector3 place)
    {
        var title = world.Create<TextRenderer>(text);
        title.Text = text;
        // The highest order among the sprites here is 2, so titles lie over them.
        title.Order = 10;
        title.Settings.Size = 72;
        title.Settings.OutlineWidth = 7;
        title.Transform.Position = place;
    }

    private static void FlatCamera(World world)
    {
        var camera = world.Create<Camera>("Camera");
        camera.IsFlat = true;
        camera.HalfHeight = 6.4f;
        // The flat rooms put their things at z 0 and this camera is not moved back from them, so
        // the near plane has to lie behind it.
        camera.Near = -100;
        camera.Clearing = Clearing.Color;
    }

    private static SceneObject Show(World world, Sprite sprite, float x, float y, int order, Vector2? size = null)
    {
        var shown = world.Create<SpriteRenderer>(sprite.Name);
        shown.Sprite = sprite;
        shown.Order = order;
        // Without a size the renderer's style and size are left alone.
        if (size is { } wanted)
        {
            shown.Style = SpriteStyle.Sliced;
            shown.Size = wanted;
        }

        shown.Transform.Position = new(x, y, 0);
        return shown.Object;
    }

    private static Sprite Stripes()
    {
        var texture = new Texture(16, 16);
        // Colour depends on column plus row, so each row is shifted by one pixel and the stripes
        // run diagonally; the remainder by 16 makes neighbouring tiles join. At 40 pixels per unit
        // a tile measures 0.4, so a strip 6 wide holds 15 of them.
        for (var i = 0; i < 256; i++)
        {
            var color = Color.Rgb((i % 16 + i / 16) % 16 < 8 ? 0x7A58D1 : 0xFFAFC0).Packed;
            BitConverter.TryWriteBytes(texture.Pixels.AsSpan(i * 4), color);
        }

        texture.Apply();
        return new(texture, pixelsPerUnit: 40);
    }

    /// <summary>Opens the next room at a touch.</summary>
    private sealed class Tour : Component
    {
        public int Room;

        protected override void OnUpdate()
        {
            if (!World.Input.WentDown) return;
            // The roots are copied first, since destroying changes them during the loop. The
            // Tour's own object is spared, or no one would be left to open the next room.
            foreach (var other in World.Roots.ToArray())
                if (other != Object) other.DestroyNow();
            Room = (Room + 1) % Rooms.Length;
            // Crowd, Surfaces and Views leave haze behind. It has to be cleared before the next
            // room is built, which may set its own.
            World.Drawing.Surroundings = new();
            Rooms[Room](World);
        }
    }

    private sealed class Spinner : Component
    {
        /// <summary>
        /// Degrees per second; multiplying by the frame's duration makes the speed independent of
        /// the frame rate.
        /// </summary>
        public float Speed = 90;

        protected override void OnUpdate() => Transform.LocalEuler += new Vector3(0, 0, Speed * Clock.Delta);
    }

    private sealed class Swing : Component
    {
        public float Reach = 1;

        /// <summary>
        /// Just X is replaced, so the height given by the room is kept. One swing to both sides
        /// takes 2π / 1.5, about 4.2 seconds.
        /// </summary>
        protected override void OnUpdate() =>
            Transform.LocalPosition = Transform.LocalPosition with { X = MathF.Sin((float)Clock.Time * 1.5f) * Reach };
    }

    private sealed class Orbit : Component
    {
        /// <summary>
        /// Head start on the round, in radians.
        /// </summary>
        public float Phase;

        protected override void OnUpdate()
        {
            var (sin, cos) = MathF.SinCos((float)Clock.Time * 3 + Phase);
            // An ellipse around (0, -4.2), 2.2 to either side and 1.1 up and down, run through in
            // about 2.1 seconds.
            Transform.Position = new(cos * 2.2f, -4.2f + sin * 1.1f, 0);
        }
    }

    private sealed class Dissolver : Component
    {
        private Material look = null!;

        protected override void OnStart()
        {
            // The component has to sit on an object with a MeshRenderer. The material is kept
            // because OnUpdate writes to it.
            look = Get<MeshRenderer>()!.OwnMaterial()!;
            look.SetKeyword("DISSOLVE_ON", true);
        }

        /// <summary>
        /// The amount swings between 0 and 1 by the world's clock: 0 at time 0, 1 after about 2.1
        /// seconds, 0 again after 4.2.
        /// </summary>
        protected override void OnUpdate() => look.Values.Set("_SliceAmount", 0.5f - 0.5f * MathF.Cos((float)Clock.Time * 1.5f));
    }
}
