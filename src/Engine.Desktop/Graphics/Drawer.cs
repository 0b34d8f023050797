using Silk.NET.OpenGL;

namespace Engine.Desktop.Graphics;

/// <summary>Carries out on the graphics card what the painters of worlds have taken down.</summary>
internal sealed unsafe partial class Drawer
{
    public const int ShadowUnit = 7, DepthUnit = 6;

    /// <summary>Edges of shadows that are softer than so many dots of their map need more than one look into it.</summary>
    private const float SharpBelow = 3;

    /// <summary>How the programs call themselves that let a processor stand in for a graphics card.</summary>
    private static readonly string[] StandIns = ["llvmpipe", "softpipe", "SwiftShader", "Software", "Basic Render"];

    private static readonly Color Beside = Color.Rgb(0x241A40);

    private readonly GL gl;
    private readonly CardMemory memory;
    private readonly TextureShelf textures;
    private readonly MeshShelf meshes;
    private readonly ShaderShelf shaders;
    private readonly CardState state;
    private Painter painter = new();
    private readonly StreamBuffer<ViewBlock> view;
    private readonly StreamBuffer<MeshPlace> places;
    private readonly StreamBuffer<FlatVertex> corners;
    private readonly StreamBuffer<int> indices;
    private readonly ShadowMap shadows;
    private readonly uint flat, quads, nothing;
    private readonly uint quadIndices;
    private readonly Material skyMaterial = new("sky") { WritesDepth = false, TestsDepth = false };
    private ShaderProgram? skyShader, shadowShader;
    private readonly bool isSoftware;
    private SmoothTarget? smooth;
    private RenderTexture? changed;
    private readonly Material plain = new("sprite") { WritesDepth = false, TestsDepth = false, IsTwoSided = true };
    private DepthFilm? depth;
    private bool isChanged, isPhotographing;
    private uint current;
    private int quadRoom;
    private (int X, int Y, int Width, int Height) area;
    private Vector2 unit, origin;
    private ShadowEdges edges;
    private bool isDeep;
    private readonly Rect whole = new(0, 0, 1, 1);

    public Drawer(GL gl)
    {
        this.gl = gl;
        memory = new(gl);
        textures = new(gl, memory);
        meshes = new(gl, memory);
        shaders = new(gl);
        state = new(gl);
        view = new(gl, BufferTargetARB.UniformBuffer);
        places = new(gl, BufferTargetARB.ArrayBuffer);
        corners = new(gl, BufferTargetARB.ArrayBuffer);
        indices = new(gl, BufferTargetARB.ElementArrayBuffer);
        quadIndices = gl.GenBuffer();
        var card = gl.GetStringS(StringName.Renderer) ?? "";
        isSoftware = Array.Exists(StandIns, name => card.Contains(name, StringComparison.OrdinalIgnoreCase));
        if (isSoftware) KeepMemory();
        shadows = new(gl, isSoftware ? 1024 : 2048);
        nothing = gl.GenVertexArray();
        flat = MakeFlat(indices.Id);
        quads = MakeFlat(quadIndices);
        gl.BindBufferBase(BufferTargetARB.UniformBuffer, 0, view.Id);
        gl.FrontFace(FrontFaceDirection.CW);
        gl.DepthFunc(DepthFunction.Lequal);
    }

    /// <summary>
    /// The stand-in for a card asks for the same large buffers in every frame: the C library must not give them back to the system each
    /// time.
    /// </summary>
    private static void KeepMemory()
    {
        const int trimThreshold = -1, topPad = -2, mapThreshold = -3;
        if (!OperatingSystem.IsLinux()) return;
        try
        {
            SetAllocation(mapThreshold, 1 << 30);
            SetAllocation(trimThreshold, 1 << 30);
            SetAllocation(topPad, 64 << 20);
        }
        catch (EntryPointNotFoundException)
        {
            // Not every C library has it.
        }

        [System.Runtime.InteropServices.DllImport("libc", EntryPoint = "mallopt")]
        static extern int SetAllocation(int what, int value);
    }

    /// <summary>A processor stands in for the graphics card.</summary>
    public bool IsSoftware => isSoftware;

    /// <summary>Carries out only what was asked for once, for a frame that nobody looks at.</summary>
    public void DrawOrders(WorldStack worlds, Rect screen)
    {
        memory.FreeWhatIsGone();
        for (var i = 0; i < worlds.Count; i++) DrawOrders(worlds[i], 0, screen);
        state.Reset();
    }

    /// <summary>Draws worlds over each other into a part of the bound frame buffer.</summary>
    public void Draw(WorldStack worlds, uint target, Rect screen)
    {
        memory.FreeWhatIsGone();
        var first = worlds.Count - 1;
        while (first > 0 && (!IsReady(worlds[first]) || !worlds[first].Drawing.HidesOthers)) first--;
        for (var i = 0; i < worlds.Count; i++)
        {
            var world = worlds[i];
            DrawOrders(world, target, screen);
            if (i < first || i > 0 && !IsReady(world)) continue;
            var cameras = world.Drawing.Cameras;
            for (var c = 0; c < cameras.Count; c++) Show(world, cameras[c], target, screen);
            Show(world, null, target, screen);
        }

        state.Reset();

        // What was made in the middle of this frame has no layout yet.
        static bool IsReady(World world) => world.Clock.Frame > 0 && !world.Drawing.IsHidden;
    }

    /// <summary>Fills all of the window, or of a picture with smooth edges, with what one sees where no camera draws.</summary>
    public static void Empty(GL gl, uint target)
    {
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, target);
        gl.Disable(EnableCap.ScissorTest);
        gl.ClearColor(Beside.R, Beside.G, Beside.B, 1);
        gl.Clear(ClearBufferMask.ColorBufferBit | ClearBufferMask.DepthBufferBit | ClearBufferMask.StencilBufferBit);
    }

    /// <summary>
    /// Draws worlds into the window. Graphics cards smooth the edges; processors that stand in for one have enough to do.
    /// </summary>
    public void Show(WorldStack worlds, Rect screen)
    {
        Empty(gl, 0);
        if (isSoftware)
        {
            Draw(worlds, 0, screen);
            return;
        }

        var width = (int)screen.Width;
        var height = (int)screen.Height;
        if (smooth is null || smooth.Width != width || smooth.Height != height)
        {
            smooth?.Free(gl);
            smooth = new(gl, width, height);
        }

        Empty(gl, smooth.Soft);
        Draw(worlds, smooth.Soft, new(0, 0, width, height));
        smooth.Settle(gl);
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, smooth.Plain);
        gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, 0);
        var x = (int)screen.X;
        var y = (int)screen.Y;
        gl.BlitFramebuffer(0, 0, width, height, x, y, x + width, y + height, ClearBufferMask.ColorBufferBit, BlitFramebufferFilter.Nearest);
    }

    /// <summary>Draws worlds into a picture, with smooth edges.</summary>
    public void Photograph(WorldStack worlds, Texture picture)
    {
        if (isPhotographing) throw new InvalidOperationException("A picture is being taken already: its cameras begin and end like others.");
        var film = new SmoothTarget(gl, picture.Width, picture.Height);
        Empty(gl, film.Soft);
        // Scripts want one also while the window is drawn, which then goes on.
        var other = painter;
        painter = new();
        isPhotographing = true;
        try
        {
            Draw(worlds, film.Soft, new(0, 0, picture.Width, picture.Height));
        }
        finally
        {
            isPhotographing = false;
            painter = other;
        }

        film.Settle(gl);
        Read(film.Plain, picture);
        film.Free(gl);
        // A soft edge leaves a trace of itself in what counts as cover; nothing shines through a screen.
        for (var i = 3; i < picture.Pixels.Length; i += 4) picture.Pixels[i] = byte.MaxValue;
    }

    public void Read(uint target, Texture picture)
    {
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, target);
        gl.PixelStore(PixelStoreParameter.PackAlignment, 4);
        fixed (byte* data = picture.Pixels)
            gl.ReadPixels(0, 0, (uint)picture.Width, (uint)picture.Height, PixelFormat.Rgba, PixelType.UnsignedByte, data);
        picture.Apply();
    }

    /// <summary>What was asked for once.</summary>
    private void DrawOrders(World world, uint target, Rect screen)
    {
        var ordered = world.Drawing.Ordered;
        // Whoever hears that a camera begins may order another picture.
        for (var i = 0; i < ordered.Count; i++)
            if (!ordered[i].IsDestroyed && !ordered[i].IsActive) Show(world, ordered[i], target, screen);
        ordered.Clear();
        try
        {
            foreach (var (from, to, through) in world.Drawing.Copies) Copy(from, to, through);
            foreach (var material in world.Drawing.Awaited)
                shaders.Find(material, isFlat: !material.IsSolid, ShadowEdges.None, isDeep: true, ShaderProgram.HasPicture(material, null, null));
        }
        catch (Exception error)
        {
            Log.Exception(error);
        }

        world.Drawing.Copies.Clear();
        world.Drawing.Awaited.Clear();
    }

    /// <summary>What a camera sees, or without one what lies over all of them. Whatever fails there ends only this picture.</summary>
    private void Show(World world, Camera? camera, uint target, Rect screen)
    {
        try
        {
            if (camera != null)
            {
                Draw(world, camera, target, screen);
                return;
            }

            Aim(target, screen, whole);
            unit = screen.Size / world.Device.ScreenSize;
            DrawOverlay(world);
        }
        catch (Exception error)
        {
            Log.Exception(error, camera);
        }
    }

    private void Draw(World world, Camera camera, uint target, Rect screen)
    {
        world.Drawing.List(camera, painter);
        var matrix = camera.ViewMatrix * camera.ProjectionMatrix;
        places.Fill(painter.Places);
        var shadow = DrawShadows(world, matrix);
        if (camera.Target is var texture && texture != null)
        {
            Aim(textures.TargetOf(texture), new(0, 0, texture.Width, texture.Height), camera.Area);
            unit = Vector2.One;
        }
        else
        {
            Aim(target, screen, camera.Area);
            unit = screen.Size / world.Device.ScreenSize;
        }

        var block = new ViewBlock(world, painter, matrix, shadow, shadows.Size);
        view.Fill([block]);
        edges = shadow is null ? ShadowEdges.None : block.ShadowLook.Y * shadows.Size < SharpBelow ? ShadowEdges.Sharp : ShadowEdges.Soft;
        isDeep = !camera.IsFlat || world.Drawing.Surroundings.Fog != FogKind.None;
        Clear(camera, matrix);
        FillFlat();
        var solid = 0;
        if (camera.SolidEffects.Count > 0 || HasHook(camera, PictureStage.Solids))
        {
            solid = painter.FirstClear;
            DrawCalls(painter.Calls[..solid]);
            Change(world, camera, camera.SolidEffects, PictureStage.Solids);
            view.Fill([block]);
            places.Fill(painter.Places);
            FillFlat();
        }

        DrawCalls(painter.Calls[solid..]);
        Change(world, camera, camera.Effects, PictureStage.All);
    }

    private void Aim(uint target, Rect screen, Rect part)
    {
        var min = screen.Min + screen.Size * part.Min;
        var max = screen.Min + screen.Size * part.Max;
        area = ((int)MathF.Round(min.X), (int)MathF.Round(min.Y), (int)MathF.Round(max.X - min.X), (int)MathF.Round(max.Y - min.Y));
        origin = new((int)screen.X, (int)screen.Y);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, target);
        current = target;
        gl.Viewport(area.X, area.Y, (uint)area.Width, (uint)area.Height);
    }

    /// <summary>Lets the sun look at what casts shadows into the view.</summary>
    private Matrix4x4? DrawShadows(World world, in Matrix4x4 matrix)
    {
        if (painter.ShadowMatrix(shadows.Size) is not { } shadow) return null;
        state.Reset();
        view.Fill([new(world, painter, matrix, shadow, shadows.Size)]);
        shadows.Begin();
        (shadowShader ??= shaders.Find("shadow")).Use(textures, skyMaterial, null, null);
        foreach (ref readonly var call in painter.Calls)
        {
            if ((call.Traits & DrawTraits.CastsShadow) == 0) continue;
            state.Hide(painter.States[call.State].Material.IsTwoSided, call.Traits);
            DrawMesh(call);
        }

        shadows.End();
        return shadow;
    }

    private void DrawOverlay(World world)
    {
        world.Drawing.ListOverlay(painter);
        if (painter.Calls.Length == 0) return;
        var size = world.Device.ScreenSize;
        view.Fill([new(world, painter, Matrix4x4.CreateOrthographicOffCenterLeftHanded(0, size.X, 0, size.Y, -10000, 10000), null, 0)]);
        places.Fill(painter.Places);
        edges = ShadowEdges.None;
        isDeep = true;
        state.Reset();
        SetScissor(null);
        gl.StencilMask(255);
        gl.Clear(ClearBufferMask.DepthBufferBit | ClearBufferMask.StencilBufferBit);
        FillFlat();
        DrawCalls(painter.Calls);
    }

    private void Clear(Camera camera, in Matrix4x4 matrix)
    {
        // Clearing obeys the masks and the scissor that drawing left behind.
        state.Reset();
        SetScissor(null);
        var color = camera.Background;
        var what = ClearBufferMask.DepthBufferBit | ClearBufferMask.StencilBufferBit;
        if (camera.Clearing == Clearing.Color) what |= ClearBufferMask.ColorBufferBit;
        if (camera.Clearing == Clearing.Nothing) return;
        gl.ClearColor(color.R * color.A, color.G * color.A, color.B * color.A, color.A);
        gl.Clear(what);
        if (camera.Clearing != Clearing.Sky) return;

        var sky = skyShader ??= shaders.Find("sky");
        Matrix4x4.Invert(matrix, out var toWorld);
        sky.Use(textures, skyMaterial, null, null);
        sky.Set("_ToWorld", toWorld);
        state.Set(skyMaterial, Stencil.None, isFlat: true, DrawTraits.None);
        gl.BindVertexArray(nothing);
        gl.DrawArrays(PrimitiveType.TriangleStrip, 0, 3);
    }
}
