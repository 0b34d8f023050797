using Silk.NET.OpenGL;

namespace Engine.Desktop.Graphics;

/// <summary>Carries out on the graphics card what the painters of worlds have taken down.</summary>
internal sealed unsafe class Drawer
{
    public const int ShadowUnit = 7;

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
    private int quadRoom;
    private (int X, int Y, int Width, int Height) area;
    private Vector2 unit, origin;
    private bool hasShadows;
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
        shadows = new(gl, 1024);
        nothing = gl.GenVertexArray();
        flat = MakeFlat(indices.Id);
        quads = MakeFlat(quadIndices);
        gl.BindBufferBase(BufferTargetARB.UniformBuffer, 0, view.Id);
        gl.FrontFace(FrontFaceDirection.CW);
        gl.DepthFunc(DepthFunction.Lequal);
    }

    /// <summary>Draws worlds over each other into a part of the bound frame buffer.</summary>
    public void Draw(WorldStack worlds, uint target, Rect screen)
    {
        memory.FreeWhatIsGone();
        for (var i = 0; i < worlds.Count; i++)
        {
            var world = worlds[i];
            var cameras = world.Drawing.Cameras;
            for (var c = 0; c < cameras.Count; c++)
            {
                var camera = cameras[c];
                world.Drawing.List(camera, painter);
                var matrix = camera.ViewMatrix * camera.ProjectionMatrix;
                places.Fill(painter.Places);
                var shadow = DrawShadows(world, matrix);
                var part = camera.Area;
                if (camera.Target is { } texture)
                {
                    Aim(textures.TargetOf(texture), new(0, 0, texture.Width, texture.Height), part);
                    unit = Vector2.One;
                }
                else
                {
                    Aim(target, screen, part);
                    unit = screen.Size / world.Device.ScreenSize;
                }

                view.Fill([new(world, painter, matrix, shadow, shadows.Size)]);
                hasShadows = shadow is not null;
                Clear(camera, matrix);
                DrawCalls();
            }

            Aim(target, screen, whole);
            unit = screen.Size / world.Device.ScreenSize;
            DrawOverlay(world);
        }

        state.Reset();
    }

    /// <summary>Draws worlds into a picture, with smooth edges.</summary>
    public void Photograph(WorldStack worlds, Texture picture)
    {
        const uint samples = 4;
        var (width, height) = (picture.Width, picture.Height);
        var (soft, plain) = (MakeTarget(samples, width, height), MakeTarget(0, width, height));
        Draw(worlds, soft.Buffer, new(0, 0, width, height));
        gl.Disable(EnableCap.ScissorTest);
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, soft.Buffer);
        gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, plain.Buffer);
        gl.BlitFramebuffer(0, 0, width, height, 0, 0, width, height, ClearBufferMask.ColorBufferBit, BlitFramebufferFilter.Nearest);
        Read(plain.Buffer, picture);
        foreach (var (buffer, color, depth) in new[] { soft, plain })
        {
            gl.DeleteFramebuffer(buffer);
            gl.DeleteRenderbuffer(color);
            gl.DeleteRenderbuffer(depth);
        }
    }

    public void Read(uint target, Texture picture)
    {
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, target);
        gl.PixelStore(PixelStoreParameter.PackAlignment, 4);
        fixed (byte* data = picture.Pixels)
            gl.ReadPixels(0, 0, (uint)picture.Width, (uint)picture.Height, PixelFormat.Rgba, PixelType.UnsignedByte, data);
        picture.Apply();
    }

    private (uint Buffer, uint Color, uint Depth) MakeTarget(uint samples, int width, int height)
    {
        var made = (Buffer: gl.GenFramebuffer(), Color: gl.GenRenderbuffer(), Depth: gl.GenRenderbuffer());
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, made.Buffer);
        foreach (var (part, format, place) in new[]
        {
            (made.Color, InternalFormat.Rgba8, FramebufferAttachment.ColorAttachment0),
            (made.Depth, InternalFormat.Depth24Stencil8, FramebufferAttachment.DepthStencilAttachment),
        })
        {
            gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, part);
            gl.RenderbufferStorageMultisample(RenderbufferTarget.Renderbuffer, samples, format, (uint)width, (uint)height);
            gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, place, RenderbufferTarget.Renderbuffer, part);
        }

        return made;
    }

    private void Aim(uint target, Rect screen, Rect part)
    {
        var (min, max) = (screen.Min + screen.Size * part.Min, screen.Min + screen.Size * part.Max);
        area = ((int)MathF.Round(min.X), (int)MathF.Round(min.Y), (int)MathF.Round(max.X - min.X), (int)MathF.Round(max.Y - min.Y));
        origin = new((int)screen.X, (int)screen.Y);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, target);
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
            if (call.Traits.HasFlag(DrawTraits.CastsShadow)) DrawMesh(call);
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
        hasShadows = false;
        state.Reset();
        SetScissor(null);
        gl.StencilMask(255);
        gl.Clear(ClearBufferMask.DepthBufferBit | ClearBufferMask.StencilBufferBit);
        DrawCalls();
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

    private void DrawCalls()
    {
        corners.Fill(painter.Vertices);
        gl.BindVertexArray(flat);
        indices.Fill(painter.Indices);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, places.Id);
        var lastState = -1;
        var wasFlat = false;
        foreach (ref readonly var call in painter.Calls)
        {
            if (call.Traits.HasFlag(DrawTraits.Unseen)) continue;
            var look = painter.States[call.State];
            var isFlat = call.Kind != DrawKind.Mesh;
            if (call.State != lastState || isFlat != wasFlat)
            {
                shaders.Find(look.Material, isFlat, hasShadows).Use(textures, look.Material, look.Values, look.Texture);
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
                    gl.DrawElements(PrimitiveType.Triangles, (uint)call.Count, DrawElementsType.UnsignedInt, (void*)(call.First * sizeof(int)));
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
                6 + i, 4, VertexAttribPointerType.Float, false, (uint)sizeof(MeshPlace), (void*)(call.First * sizeof(MeshPlace) + i * sizeof(Vector4)));
        }

        var (first, count) = call.Mesh!.Part(call.Part);
        gl.DrawElementsInstanced(PrimitiveType.Triangles, (uint)count, DrawElementsType.UnsignedInt, (void*)(first * sizeof(int)), (uint)call.Count);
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
