/*
 * Compares the engine's drawing with direct OpenGL calls for similar work. Sprites moves flat
 * sprites and sets them against SpritesByHand; Toys draws a lit crowd and sets it against
 * ToysByHand, which replays the draw calls the engine listed. Battle compares a running game with
 * a screen painted several times over. The handmade sides share the window's OpenGL context with
 * the engine, so a window must exist before they are built, and they set the state they rely on
 * before they draw.
 */
using System.Runtime.InteropServices;
using Engine.Desktop;
using Silk.NET.OpenGL;
using static SDL.SDL3;
using Texture = Engine.Texture;

namespace Bench;

/// <summary>
/// What the engine adds to the work of the graphics card. Sprites lie outside the picture, so that only our own work counts;
/// the other side fills and uploads the same corners from plain arrays.
/// </summary>
[Area("drawing")]
public static unsafe class DrawingBench
{
    private const int SpriteCount = 20_000, ToyCount = 100, Layers = 10;

    public static IEnumerable<Measure> Sprites()
    {
        var device = new Device();
        using var window = new GameWindow(device, "Bench", (180, 320));
        // Looking up the functions needs a current context, so this comes after the window.
        var gl = GL.GetApi(name => SDL_GL_GetProcAddress(name));
        using var world = new Stage(new World(device));
        device.Worlds.Add(world.World);
        var camera = world.World.Create<Camera>("Camera");
        camera.IsFlat = true;
        camera.Clearing = Clearing.Color;
        // The sprites lie between y = 0 and about 10, far below a camera at 1000.
        camera.Transform.Position = new(0, 1000, 0);
        var texture = new Texture(32, 32);
        var sprite = new Sprite(texture);
        // Keeps the transforms at hand, so that moving a sprite costs no search for it.
        var places = new Transform[SpriteCount];
        for (var i = 0; i < SpriteCount; i++)
        {
            var shown = world.World.Create<SpriteRenderer>("Sprite");
            shown.Sprite = sprite;
            places[i] = shown.Transform;
        }

        // Both sides advance the same counter, so each draw gets places that differ from those of
        // the draw before.
        var turn = 0;
        var byHand = new SpritesByHand(gl, SpriteCount);
        yield return new($"{SpriteCount:N0} moving sprites", () =>
        {
            turn++;
            for (var i = 0; i < places.Length; i++) places[i].LocalPosition = PlaceOf(i, turn);
            window.Draw();
        }, "corners filled and uploaded by hand", () => byHand.Draw(++turn), 1.5);
    }

    public static IEnumerable<Measure> Toys()
    {
        var device = new Device();
        using var window = new GameWindow(device, "Bench", (360, 640));
        var gl = GL.GetApi(name => SDL_GL_GetProcAddress(name));
        using var stage = new Stage(new World(device));
        var world = stage.World;
        device.Worlds.Add(world);
        var camera = world.Create<Camera>("Camera");
        camera.Transform.Position = new(0, 9, -22);
        camera.Transform.Euler = new(20, 0, 0);
        string[] kinds = ["captain", "tank", "sheep", "pine"];
        // Sets up ten rows of ten, two units apart. Toy 37 is a tank, as 37 % 4 = 1, and stands at
        // x = 7 * 2 - 9 = 5 and z = 3 * 2 = 6.
        for (var i = 0; i < ToyCount; i++)
            world.Instantiate(world.Assets.Get<SceneObject>($"crowd/{kinds[i % 4]}"), new Vector3(i % 10 * 2 - 9, 0, i / 10 * 2));

        // Must come before ToysByHand draws: the engine's picture binds the camera and light that
        // the handmade side goes on using.
        window.Draw();
        var painter = new Painter();
        // Fills the painter with calls and places, from which ToysByHand takes its own buffers in
        // its constructor.
        world.Drawing.List(camera, painter);
        var byHand = new ToysByHand(gl, painter);
        // The card works on while the program goes on: wait for it, or one side pays for the other.
        yield return new($"a lit scene of {ToyCount} toys", () =>
        {
            window.Draw();
            gl.Finish();
        }, "the same draw calls made by hand", byHand.Draw, 1.2);
    }

    /// <summary>Without a graphics card this is what players would feel first.</summary>
    public static IEnumerable<Measure> Battle()
    {
        // The 90 frames pass after the pause sign has appeared, so the measure starts with a
        // battle under way and not with its first moments.
        const int fortyTurns = 14, begun = 90;
        var device = new Device(new Folders(AppContext.BaseDirectory, Directory.CreateTempSubdirectory().FullName));
        using var window = new GameWindow(device, "Bench", (720, 1280));
        var gl = GL.GetApi(name => SDL_GL_GetProcAddress(name));
        var stage = new Stage(new World(device), device.Worlds.Step, isPaced: true);
        device.Worlds.Add(stage.World);
        using (stage.World.Use()) Client.Page.Find("skills")!.Build(stage.World, fortyTurns);
        stage.Until(() => stage.World.Find("Battle signs/pause") != null, 60, "a battle");
        stage.Frames(begun);

        // A second world on the same device holds the layers. Draw decides which of the two is
        // seen.
        var world = new World(device);
        device.Worlds.Add(world);
        var camera = world.Create<Camera>("Camera");
        camera.IsFlat = true;
        camera.HalfHeight = 1;
        camera.Clearing = Clearing.Color;
        for (var i = 1; i <= Layers; i++)
        {
            var shown = world.Create<SpriteRenderer>("Layer");
            shown.Transform.Position = new(0, 0, i);
            // 64 pixels at 32 to the unit give 2 units, the full height of a picture whose
            // HalfHeight is 1. The width needed is less, 2 * 720 / 1280 = 1.125.
            shown.Sprite = new(new Texture(64, 64, [.. Enumerable.Repeat((byte)200, 64 * 64 * 4)]), pixelsPerUnit: 32);
            // Half transparent, so a layer does not cover up the ones behind it and all of them
            // have to be painted.
            shown.Color = Color.White.Fade(0.5f);
        }

        yield return new("a battle of six against six", () => Draw(isBattle: true), $"the screen painted {Layers} times", () => Draw(isBattle: false), 4);

        // For the battle the layers' camera is off and their world hides nothing; for the layers
        // both are switched on. The stage runs its frames on both sides, so the cost of stepping
        // the game is in both. Finish waits for the card, so that its work counts for the side
        // that caused it.
        void Draw(bool isBattle)
        {
            (camera.Enabled, world.Drawing.HidesOthers) = (!isBattle, !isBattle);
            stage.Frames();
            window.Draw();
            gl.Finish();
        }
    }

    /// <summary>
    /// Places sprites in rows of 200, 0.1 apart, and shifts them by up to 0.63 before starting over
    /// at every 64th turn. Sprite 450 in turn 70 has x = 50 * 0.1 + 6 * 0.01 = 5.06 and, by whole
    /// division, y = 2 * 0.1 = 0.2.
    /// </summary>
    private static Vector3 PlaceOf(int i, int turn) => new(i % 200 * 0.1f + (turn & 63) * 0.01f, i / 200 * 0.1f, 5);

    /// <summary>
    /// Draws all sprites with one call. The constructor prepares what stays the same: indexes,
    /// vertex layout and shaders. Draw then refills the corners and uploads them.
    /// </summary>
    private sealed class SpritesByHand
    {
        private readonly GL gl;
        private record struct Item(Vector3 Place, Vector2 Half, Rect Uv, Color Color);

        private readonly Item[] sprites;
        /// <summary>
        /// Four for each sprite in sprite order, allocated once and written over in every draw.
        /// </summary>
        private readonly FlatVertex[] corners;
        private readonly uint layout, buffer, program;

        public SpritesByHand(GL gl, int count)
        {
            this.gl = gl;
            sprites = new Item[count];
            corners = new FlatVertex[count * 4];
            Array.Fill(sprites, new(default, new(0.16f), new(0, 0, 1, 1), Color.White));
            layout = gl.GenVertexArray();
            buffer = gl.GenBuffer();
            // Bound before the index buffer, because a vertex array remembers the index buffer
            // bound while it is current. Draw then needs to bind only the layout to have the
            // indexes.
            gl.BindVertexArray(layout);
            var order = new int[count * 6];
            // Two triangles share four corners. The second sprite has i = 6 and corner = 4, which
            // gives 4, 5, 6 and 4, 6, 7.
            for (int i = 0, corner = 0; i < order.Length; i += 6, corner += 4)
                new[] { corner, corner + 1, corner + 2, corner, corner + 2, corner + 3 }.CopyTo(order, i);
            gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, gl.GenBuffer());
            fixed (int* data = order) gl.BufferData(BufferTargetARB.ElementArrayBuffer, (nuint)order.Length * 4, data, BufferUsageARB.StaticDraw);
            // The attribute pointers below take the buffer that is bound at the time of the call,
            // so this must come first.
            gl.BindBuffer(BufferTargetARB.ArrayBuffer, buffer);
            // A corner takes 24 bytes: 12 for the position, 8 for the uv from byte 12, and 4 for
            // the colour from byte 20. This must agree with the fields of FlatVertex. The colour
            // is normalised, so a byte of 255 reaches the shader as 1.
            gl.VertexAttribPointer(0, 3, VertexAttribPointerType.Float, false, 24, (void*)0);
            gl.VertexAttribPointer(1, 2, VertexAttribPointerType.Float, false, 24, (void*)12);
            gl.VertexAttribPointer(2, 4, VertexAttribPointerType.UnsignedByte, true, 24, (void*)20);
            for (uint i = 0; i < 3; i++) gl.EnableVertexAttribArray(i);
            // Attach adds shaders to this program, so it has to exist before the two calls below.
            program = gl.CreateProgram();
            // The shader multiplies the colour by its own alpha, so what leaves it is
            // premultiplied.
            Attach(ShaderType.VertexShader, """
                layout(location = 0) in vec3 position;
                layout(location = 1) in vec2 uv;
                layout(location = 2) in vec4 color;
                uniform mat4 view;
                uniform vec4 tint;
                out vec2 place;
                out vec4 cover;
                void main()
                {
                    gl_Position = view * vec4(position, 1);
                    place = uv;
                    cover = color * tint;
                    cover.rgb *= cover.a;
                }
                """);
            Attach(ShaderType.FragmentShader, """
                in vec2 place;
                in vec4 cover;
                out vec4 result;
                uniform sampler2D picture;
                void main() { result = texture(picture, place) * cover; }
                """);
            gl.LinkProgram(program);
            // Uniforms are written to the program in use, and their locations exist only after
            // linking.
            gl.UseProgram(program);
            // Moves everything down by 1000 and then shows 5.6 by 10 units, so a sprite at y = 3
            // ends at -997, outside the picture. Its depth of 5 lies within -1 to 500. Matrices of
            // System.Numerics are made for row vectors, so their memory fits the shader's "view *
            // position" without transposing.
            var view = Matrix4x4.CreateTranslation(0, -1000, 0) * Matrix4x4.CreateOrthographicLeftHanded(5.6f, 10, -1, 500);
            gl.UniformMatrix4(gl.GetUniformLocation(program, "view"), 1, false, (float*)&view);
            gl.Uniform4(gl.GetUniformLocation(program, "tint"), 1f, 1, 1, 1);
        }

        /// <summary>
        /// Moves the sprites in one loop and builds their corners in a second one, then sends all
        /// corners and draws them in a single call.
        /// </summary>
        public void Draw(int turn)
        {
            for (var i = 0; i < sprites.Length; i++) sprites[i].Place = PlaceOf(i, turn);
            for (var i = 0; i < sprites.Length; i++)
            {
                // A reference spares copying the whole Item for each sprite.
                ref readonly var sprite = ref sprites[i];
                var place = sprite.Place;
                var half = sprite.Half;
                var uv = sprite.Uv;
                var color = sprite.Color.Packed;
                var four = corners.AsSpan(i * 4, 4);
                // The corners go from lower left to upper left, upper right and lower right, the
                // order which the index pattern 0, 1, 2, 0, 2, 3 expects. With a half size of
                // 0.16, a sprite at x = 1 reaches from 0.84 to 1.16.
                four[0] = new(new(place.X - half.X, place.Y - half.Y, place.Z), new(uv.X, uv.Y), color);
                four[1] = new(new(place.X - half.X, place.Y + half.Y, place.Z), new(uv.X, uv.Y + uv.Height), color);
                four[2] = new(new(place.X + half.X, place.Y + half.Y, place.Z), new(uv.X + uv.Width, uv.Y + uv.Height), color);
                four[3] = new(new(place.X + half.X, place.Y - half.Y, place.Z), new(uv.X + uv.Width, uv.Y), color);
            }

            gl.Clear(ClearBufferMask.ColorBufferBit | ClearBufferMask.DepthBufferBit);
            gl.UseProgram(program);
            gl.BindVertexArray(layout);
            gl.BindBuffer(BufferTargetARB.ArrayBuffer, buffer);
            // Replaces the whole content: 80,000 corners of 24 bytes are 1,920,000 bytes. The
            // array needs to be pinned only during the call, since OpenGL has copied the data when
            // it returns.
            fixed (FlatVertex* data = corners) gl.BufferData(BufferTargetARB.ArrayBuffer, (nuint)(corners.Length * sizeof(FlatVertex)), data,
                BufferUsageARB.StreamDraw);
            // Six indexes for every four corners, here 120,000. The null is an offset of 0 into
            // the bound index buffer.
            gl.DrawElements(PrimitiveType.Triangles, (uint)corners.Length / 4 * 6, DrawElementsType.UnsignedInt, null);
            gl.Flush();
        }

        /// <summary>
        /// Compiles one stage and attaches it; linking is left to the constructor, once both stages
        /// are there. The version is put in front because GLSL wants it before any other statement.
        /// </summary>
        private void Attach(ShaderType type, string text)
        {
            var shader = gl.CreateShader(type);
            gl.ShaderSource(shader, "#version 330 core\n" + text);
            gl.CompileShader(shader);
            gl.AttachShader(program, shader);
        }
    }

    /// <summary>
    /// Repeats a list of draw calls whose buffers never change, with the shaders of the engine.
    /// Camera and light are those that the engine's last picture left bound.
    /// </summary>
    private sealed class ToysByHand
    {
        private const int MapSize = 1024;
        private readonly GL gl;
        /// <summary>
        /// What DrawAll needs for a call. First and Count are measured in indexes, not bytes, and
        /// Copies is the number of instances.
        /// </summary>
        private readonly List<(uint Layout, int First, int Count, int Copies)> calls = [];
        private readonly uint lit, shadow, map, target;

        public ToysByHand(GL gl, Painter painter)
        {
            this.gl = gl;
            lit = Link("lit", "#define SHADOWS\n#define SOFT\n");
            shadow = Link("shadow", "");
            gl.UseProgram(lit);
            // The sampler reads texture unit 6, where the depth map is bound a few lines below.
            // Draw does not bind it again, so it relies on that unit being left alone.
            gl.Uniform1(gl.GetUniformLocation(lit, "shadowMap"), 6);
            gl.Uniform4(gl.GetUniformLocation(lit, "_MainTex_ST"), 1f, 1, 0, 0);
            map = gl.GenTexture();
            target = gl.GenFramebuffer();
            gl.ActiveTexture(TextureUnit.Texture6);
            gl.BindTexture(TextureTarget.Texture2D, map);
            // The null reserves the memory without filling it; the first pass of Draw writes the
            // depths.
            gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.DepthComponent24, MapSize, MapSize, 0, PixelFormat.DepthComponent,
                PixelType.UnsignedInt, null);
            // The default filter expects smaller levels of the texture. With level 0 alone, the
            // map would be incomplete and could not be sampled.
            gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)TextureMinFilter.Linear);
            // Sampling now answers with the result of a depth comparison instead of the depth
            // itself.
            gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureCompareMode, (int)GLEnum.CompareRefToTexture);
            gl.BindFramebuffer(FramebufferTarget.Framebuffer, target);
            gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.DepthAttachment, TextureTarget.Texture2D, map, 0);
            // The target has a depth map and no colour, so colour output is turned off for it.
            // Frame buffer 0 is bound again afterwards, so that later drawing goes to the window.
            gl.DrawBuffer(DrawBufferMode.None);
            gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
            foreach (var call in painter.Calls) Add(call, painter.Places.Slice(call.First, call.Count));
        }

        /// <summary>
        /// Draws the crowd twice: first its depth into the map, then the lit picture, which reads
        /// that map. The passes cannot change places.
        /// </summary>
        public void Draw()
        {
            gl.BindFramebuffer(FramebufferTarget.Framebuffer, target);
            gl.Viewport(0, 0, MapSize, MapSize);
            // The engine draws with the same context, so its state may differ from what is needed
            // here. A scissor would also cut the clearing short, and without the depth mask the
            // depth would not be cleared at all.
            gl.Disable(EnableCap.ScissorTest);
            gl.Disable(EnableCap.CullFace);
            gl.Disable(EnableCap.Blend);
            gl.Enable(EnableCap.DepthTest);
            gl.DepthMask(true);
            gl.Clear(ClearBufferMask.DepthBufferBit);
            DrawAll(shadow);
            gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
            // The size of the window that Toys opens; the two must be changed together.
            gl.Viewport(0, 0, 360, 640);
            gl.Enable(EnableCap.CullFace);
            gl.CullFace(TriangleFace.Back);
            gl.Clear(ClearBufferMask.DepthBufferBit | ClearBufferMask.ColorBufferBit);
            DrawAll(lit);
            gl.Finish();
        }

        /// <summary>
        /// Both passes run through the same list, and the program is the only difference. Indexes
        /// are four bytes long, so a part that starts at index 300 is read from byte 1200.
        /// </summary>
        private void DrawAll(uint program)
        {
            gl.UseProgram(program);
            foreach (var (layout, first, count, copies) in calls)
            {
                gl.BindVertexArray(layout);
                gl.DrawElementsInstanced(PrimitiveType.Triangles, (uint)count, DrawElementsType.UnsignedInt, (void*)(first * 4), (uint)copies);
            }
        }

        /// <summary>
        /// Turns a draw call of the engine into a vertex array with buffers of its own. Fill leaves
        /// its buffer bound and Point ties an attribute to it, so every Fill of corner data must
        /// come right before its Point. The mesh must not be null.
        /// </summary>
        private void Add(in DrawCall call, ReadOnlySpan<MeshPlace> places)
        {
            var mesh = call.Mesh!;
            var layout = gl.GenVertexArray();
            gl.BindVertexArray(layout);
            Fill(BufferTargetARB.ElementArrayBuffer, CollectionsMarshal.AsSpan(mesh.Triangles));
            Fill(BufferTargetARB.ArrayBuffer, CollectionsMarshal.AsSpan(mesh.Positions));
            Point(0, 3, VertexAttribPointerType.Float, 12, 0);
            Fill(BufferTargetARB.ArrayBuffer, CollectionsMarshal.AsSpan(mesh.Normals));
            Point(1, 3, VertexAttribPointerType.Float, 12, 0);
            Fill(BufferTargetARB.ArrayBuffer, CollectionsMarshal.AsSpan(mesh.Colors));
            Point(2, 4, VertexAttribPointerType.UnsignedByte, 4, 0);
            Fill(BufferTargetARB.ArrayBuffer, places);
            // A MeshPlace is read as four vectors of 16 bytes at locations 6 to 9; i = 2 goes to
            // location 8 and starts at byte 32. The divisor of 1 moves them on once per copy
            // instead of once per corner.
            for (uint i = 0; i < 4; i++)
            {
                Point(6 + i, 4, VertexAttribPointerType.Float, (uint)sizeof(MeshPlace), (int)i * 16);
                gl.VertexAttribDivisor(6 + i, 1);
            }

            var (first, count) = mesh.Part(call.Part);
            calls.Add((layout, first, count, places.Length));
        }

        /// <summary>
        /// Makes a new buffer, fills it and leaves it bound to its target. Its name is not kept,
        /// since the vertex array refers to it from then on.
        /// </summary>
        private void Fill<T>(BufferTargetARB kind, ReadOnlySpan<T> data) where T : unmanaged
        {
            gl.BindBuffer(kind, gl.GenBuffer());
            fixed (T* start = data) gl.BufferData(kind, (nuint)(data.Length * sizeof(T)), start, BufferUsageARB.StaticDraw);
        }

        /// <summary>
        /// Bytes are normalised, so a colour of 255 becomes 1, while floats pass unchanged. The
        /// vertex array that is bound takes the setting.
        /// </summary>
        private void Point(uint place, int parts, VertexAttribPointerType type, uint size, int from)
        {
            gl.VertexAttribPointer(place, parts, type, type == VertexAttribPointerType.UnsignedByte, size, (void*)from);
            gl.EnableVertexAttribArray(place);
        }

        /// <summary>
        /// Builds both stages from one text, the common file followed by the named one. VERTEX is
        /// defined for the vertex stage alone, and "varying" turns into out there and into in for
        /// the fragment stage, so one declaration serves both.
        /// </summary>
        private uint Link(string name, string keywords)
        {
            var folder = Path.Combine(AppContext.BaseDirectory, "Shaders");
            var program = gl.CreateProgram();
            var text = File.ReadAllText(Path.Combine(folder, "common.glsl"))
                + File.ReadAllText(Path.Combine(folder, name + ".glsl"));
            foreach (var (type, half) in new[] { (ShaderType.VertexShader, "#define VERTEX\n#define varying out\n"),
                (ShaderType.FragmentShader, "#define varying in\n") })
            {
                var shader = gl.CreateShader(type);
                // The order matters: the version has to come first, and the defines must precede
                // the text they steer.
                gl.ShaderSource(shader, "#version 330 core\n" + half + keywords + text);
                gl.CompileShader(shader);
                gl.AttachShader(program, shader);
            }

            gl.LinkProgram(program);
            // The block View reads from binding point 0. Nothing in this class fills that point,
            // so the values are those the engine has put there.
            gl.UniformBlockBinding(program, gl.GetUniformBlockIndex(program, "View"), 0);
            return program;
        }
    }
}
