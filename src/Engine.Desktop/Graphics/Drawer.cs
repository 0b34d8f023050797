using Silk.NET.OpenGL;

namespace Engine.Desktop.Graphics;

/// <summary>Carries out on the graphics card what the painters of worlds have taken down.</summary>
internal sealed unsafe class Drawer
{
    public const int ShadowUnit = 7, DepthUnit = 6;

    /// <summary>Dots of the shadow map.</summary>
    private const float SharpBelow = 3;

    private readonly GL gl;
    private readonly CardMemory memory;
    private readonly TextureShelf textures;
    private readonly MeshShelf meshes;
    private readonly ShaderShelf shaders;
    private readonly CardState state;
    private readonly Painter painter = new();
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
    private RenderTexture? film, changed;
    private readonly Material plain = new("sprite") { WritesDepth = false, TestsDepth = false, IsTwoSided = true };
    private DepthFilm? depth;
    private bool isChanged;
    private uint current;
    private int quadRoom;
    private (int X, int Y, int Width, int Height) area;
    private Vector2 unit, origin;
    private ShadowEdges edges;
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
        isSoftware = card.Contains("llvmpipe", StringComparison.OrdinalIgnoreCase)
            || card.Contains("software", StringComparison.OrdinalIgnoreCase);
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
        while (first > 0 && (!HasBegun(worlds[first]) || !worlds[first].Drawing.HidesOthers)) first--;
        for (var i = 0; i < worlds.Count; i++)
        {
            var world = worlds[i];
            DrawOrders(world, target, screen);
            if (i < first || i > 0 && !HasBegun(world)) continue;
            var cameras = world.Drawing.Cameras;
            for (var c = 0; c < cameras.Count; c++) Draw(world, cameras[c], target, screen);
            Aim(target, screen, whole);
            unit = screen.Size / world.Device.ScreenSize;
            DrawOverlay(world);
        }

        state.Reset();

        // What was made in the middle of this frame has no layout yet.
        static bool HasBegun(World world) => world.Clock.Frame > 0;
    }

    /// <summary>
    /// Draws worlds into the window. Graphics cards smooth the edges; processors that stand in for one have enough to do.
    /// </summary>
    public void Show(WorldStack worlds, Rect screen)
    {
        if (isSoftware)
        {
            Draw(worlds, 0, screen);
            return;
        }

        var (width, height) = ((int)screen.Width, (int)screen.Height);
        if (smooth is null || smooth.Width != width || smooth.Height != height)
        {
            smooth?.Free(gl);
            smooth = new(gl, width, height);
        }

        Draw(worlds, smooth.Soft, new(0, 0, width, height));
        smooth.Settle(gl);
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, smooth.Plain);
        gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, 0);
        var (x, y) = ((int)screen.X, (int)screen.Y);
        gl.BlitFramebuffer(0, 0, width, height, x, y, x + width, y + height, ClearBufferMask.ColorBufferBit, BlitFramebufferFilter.Nearest);
    }

    /// <summary>Draws worlds into a picture, with smooth edges.</summary>
    public void Photograph(WorldStack worlds, Texture picture)
    {
        var film = new SmoothTarget(gl, picture.Width, picture.Height);
        Draw(worlds, film.Soft, new(0, 0, picture.Width, picture.Height));
        film.Settle(gl);
        Read(film.Plain, picture);
        film.Free(gl);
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
        foreach (var camera in world.Drawing.Ordered)
            if (!camera.IsDestroyed && !camera.IsActive) Draw(world, camera, target, screen);
        world.Drawing.Ordered.Clear();
        foreach (var (from, to, through) in world.Drawing.Copies) Copy(from, to, through);

        world.Drawing.Copies.Clear();
        foreach (var material in world.Drawing.Awaited)
            shaders.Find(material, isFlat: !material.IsSolid, ShadowEdges.None, ShaderProgram.HasPicture(material, null, null));
        world.Drawing.Awaited.Clear();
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
        Clear(camera, matrix);
        FillFlat();
        var solid = 0;
        if (camera.SolidEffects.Count > 0 || HasHook(camera, PictureStage.Solids))
        {
            solid = painter.FirstClear;
            DrawCalls(painter.Calls[..solid]);
            Change(world, camera, camera.SolidEffects, PictureStage.Solids);
            view.Fill([block]);
            FillFlat();
        }

        DrawCalls(painter.Calls[solid..]);
        Change(world, camera, camera.Effects, PictureStage.All);
    }

    private static bool HasHook(Camera camera, PictureStage stage)
    {
        foreach (var part in camera.Object.Components)
            if (part is IPictureHook hook && part.IsActive && hook.PictureStage == stage) return true;
        return false;
    }

    /// <summary>Draws what there is so far again through each material, then lets the hooks change it.</summary>
    private void Change(World world, Camera camera, List<Material> effects, PictureStage stage)
    {
        var hasHook = HasHook(camera, stage);
        if (effects.Count == 0 && !hasHook) return;
        if (camera.DepthMode != DepthMode.None) TakeDepth();
        foreach (var effect in effects)
        {
            TakeFilm();
            Cover(effect, film!);
        }

        if (!hasHook) return;
        foreach (var part in camera.Object.Components)
            if (part is IPictureHook hook && part.IsActive && hook.PictureStage == stage) Change(world, part, hook);
    }

    private void Change(World world, Component part, IPictureHook hook)
    {
        TakeFilm();
        if (changed == null || changed.Width != area.Width || changed.Height != area.Height) changed = new(area.Width, area.Height);
        var (target, place, corner) = (current, area, origin);
        isChanged = false;
        world.Drawing.Copier = Copy;
        try
        {
            using var _ = world.Use();
            hook.OnPicture(film!, changed);
        }
        catch (Exception error)
        {
            Log.Exception(error, part);
        }

        world.Drawing.Copier = null;
        (current, area, origin) = (target, place, corner);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, target);
        gl.Viewport(area.X, area.Y, (uint)area.Width, (uint)area.Height);
        SetScissor(null);
        if (isChanged) Cover(plain, changed);
    }

    private void Copy(Texture from, RenderTexture to, Material through)
    {
        isChanged |= to == changed;
        Aim(textures.TargetOf(to), new(0, 0, to.Width, to.Height), whole);
        state.Reset();
        SetScissor(null);
        gl.ClearColor(0, 0, 0, 0);
        gl.Clear(ClearBufferMask.ColorBufferBit);
        Cover(through, from);
    }

    /// <summary>Keeps what is drawn so far as a picture.</summary>
    private void TakeFilm()
    {
        if (film == null || film.Width != area.Width || film.Height != area.Height) film = new(area.Width, area.Height);
        Take(textures.TargetOf(film), ClearBufferMask.ColorBufferBit);
    }

    private void TakeDepth()
    {
        if (depth is null || depth.Width != area.Width || depth.Height != area.Height)
        {
            depth?.Free(gl);
            depth = new(gl, area.Width, area.Height);
        }

        Take(depth.Target, ClearBufferMask.DepthBufferBit);
        gl.ActiveTexture(TextureUnit.Texture0 + DepthUnit);
        gl.BindTexture(TextureTarget.Texture2D, depth.Texture);
        // New textures are made on the unit at work.
        gl.ActiveTexture(TextureUnit.Texture0);
    }

    private void Take(uint into, ClearBufferMask what)
    {
        var from = current;
        state.Reset();
        gl.Disable(EnableCap.ScissorTest);
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, from);
        gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, into);
        // With smooth edges the sizes and places of both must be the same, so it is read from where it lies.
        gl.BlitFramebuffer(
            area.X, area.Y, area.X + area.Width, area.Y + area.Height, 0, 0, area.Width, area.Height, what, BlitFramebufferFilter.Nearest);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, from);
        gl.Enable(EnableCap.ScissorTest);
        SetScissor(null);
    }

    /// <summary>Fills the whole picture with one material.</summary>
    private void Cover(Material material, Texture texture)
    {
        view.Fill([new() { ViewProjection = Matrix4x4.Identity }]);
        corners.Fill([
            new(new(-1, -1, 0), new(0, 0), uint.MaxValue), new(new(-1, 1, 0), new(0, 1), uint.MaxValue),
            new(new(1, 1, 0), new(1, 1), uint.MaxValue), new(new(1, -1, 0), new(1, 0), uint.MaxValue)]);
        shaders.Find(material, isFlat: true, ShadowEdges.None, hasPicture: true).Use(textures, material, null, texture);
        state.Set(material, material.Stencil, isFlat: true, DrawTraits.None);
        gl.Disable(EnableCap.DepthTest);
        DrawQuads(new(DrawKind.Quads, 0, null, 0, 0, 4));
        state.Reset();
    }

    private void Aim(uint target, Rect screen, Rect part)
    {
        var (min, max) = (screen.Min + screen.Size * part.Min, screen.Min + screen.Size * part.Max);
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
        var (color, what) = (camera.Background, ClearBufferMask.DepthBufferBit | ClearBufferMask.StencilBufferBit);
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

    private void FillFlat()
    {
        corners.Fill(painter.Vertices);
        gl.BindVertexArray(flat);
        indices.Fill(painter.Indices);
    }

    private void DrawCalls(ReadOnlySpan<DrawCall> calls)
    {
        var common = painter.Camera == null ? null : painter.Camera.World.Drawing.Values;
        var lastState = -1;
        var wasFlat = false;
        foreach (ref readonly var call in calls)
        {
            if ((call.Traits & DrawTraits.Unseen) != 0) continue;
            var look = painter.States[call.State];
            var isFlat = call.Kind != DrawKind.Mesh;
            if (call.State != lastState || isFlat != wasFlat)
            {
                var hasPicture = ShaderProgram.HasPicture(look.Material, look.Values, look.Texture);
                shaders.Find(look.Material, isFlat, edges, hasPicture).Use(textures, look.Material, look.Values, look.Texture, common);
                SetScissor(look.Clip);
                (lastState, wasFlat) = (call.State, isFlat);
            }

            state.Set(look.Material, look.Stencil ?? look.Material.Stencil, isFlat, call.Traits);
            switch (call.Kind)
            {
                case DrawKind.Mesh: DrawMesh(call); break;
                case DrawKind.Quads: DrawQuads(call); break;
                default:
                    gl.BindVertexArray(flat);
                    gl.DrawElements(PrimitiveType.Triangles, (uint)call.Count, DrawElementsType.UnsignedInt,
                        (void*)(call.First * sizeof(int)));
                    break;
            }
        }
    }

    private void DrawMesh(in DrawCall call)
    {
        meshes.Bind(call.Mesh!);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, places.Id);
        for (uint i = 0; i < 4; i++)
        {
            gl.VertexAttribPointer(
                6 + i, 4, VertexAttribPointerType.Float, false, (uint)sizeof(MeshPlace),
                    (void*)(call.First * sizeof(MeshPlace) + i * sizeof(Vector4)));
        }

        var (first, count) = call.Mesh!.Part(call.Part);
        gl.DrawElementsInstanced(PrimitiveType.Triangles, (uint)count, DrawElementsType.UnsignedInt, (void*)(first * sizeof(int)),
            (uint)call.Count);
    }

    private void DrawQuads(in DrawCall call)
    {
        gl.BindVertexArray(quads);
        var count = call.Count / 4;
        if (count > quadRoom) GrowQuads(count);
        gl.DrawElementsBaseVertex(PrimitiveType.Triangles, (uint)count * 6, DrawElementsType.UnsignedInt, null, call.First);
    }

    private void GrowQuads(int count)
    {
        quadRoom = Math.Max(1024, (int)BitOperations.RoundUpToPowerOf2((uint)count));
        var order = new int[quadRoom * 6];
        for (int i = 0, corner = 0; i < order.Length; i += 6, corner += 4)
            (order[i], order[i + 1], order[i + 2], order[i + 3], order[i + 4], order[i + 5]) =
                (corner, corner + 1, corner + 2, corner, corner + 2, corner + 3);
        fixed (int* data = order)
            gl.BufferData(BufferTargetARB.ElementArrayBuffer, (nuint)(order.Length * sizeof(int)), data, BufferUsageARB.StaticDraw);
    }

    private void SetScissor(Rect? clip)
    {
        if (clip is not { } part)
        {
            gl.Scissor(area.X, area.Y, (uint)area.Width, (uint)area.Height);
            return;
        }

        var (min, max) = (
            Vector2.Max(origin + part.Min * unit, new(area.X, area.Y)),
            Vector2.Min(origin + part.Max * unit, new(area.X + area.Width, area.Y + area.Height)));
        var (left, bottom) = ((int)MathF.Round(min.X), (int)MathF.Round(min.Y));
        gl.Scissor(left, bottom, (uint)Math.Max(0, (int)MathF.Round(max.X) - left), (uint)Math.Max(0, (int)MathF.Round(max.Y) - bottom));
    }

    private uint MakeFlat(uint order)
    {
        var layout = gl.GenVertexArray();
        gl.BindVertexArray(layout);
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, order);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, corners.Id);
        var size = (uint)sizeof(FlatVertex);
        gl.VertexAttribPointer(0, 3, VertexAttribPointerType.Float, false, size, (void*)0);
        gl.VertexAttribPointer(3, 2, VertexAttribPointerType.Float, false, size, (void*)12);
        gl.VertexAttribPointer(2, 4, VertexAttribPointerType.UnsignedByte, true, size, (void*)20);
        gl.EnableVertexAttribArray(0);
        gl.EnableVertexAttribArray(2);
        gl.EnableVertexAttribArray(3);
        return layout;
    }
}
