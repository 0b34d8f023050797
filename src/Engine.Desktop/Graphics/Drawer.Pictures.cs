using Silk.NET.OpenGL;

namespace Engine.Desktop.Graphics;

// What is drawn so far, as a picture that effects and hooks of a camera change.
internal sealed unsafe partial class Drawer
{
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
        // Lent for each size: cameras of two sizes would make new ones in every frame, and fill the card sooner than the old ones go.
        var film = world.Drawing.Borrow(area.Width, area.Height);
        foreach (var effect in effects)
        {
            // Content may name one that did not come.
            if (effect == null) continue;
            Take(film);
            Cover(effect, film);
        }

        if (hasHook)
            foreach (var part in camera.Object.Components)
                if (part is IPictureHook hook && part.IsActive && hook.PictureStage == stage) Change(world, part, hook, film);
        world.Drawing.GiveBack(film);
    }

    private void Change(World world, Component part, IPictureHook hook, RenderTexture film)
    {
        Take(film);
        changed = world.Drawing.Borrow(area.Width, area.Height);
        var target = current;
        var place = area;
        var corner = origin;
        isChanged = false;
        world.Drawing.Copier = Copy;
        try
        {
            using var _ = world.Use();
            hook.OnPicture(film, changed);
        }
        catch (Exception error)
        {
            Log.Exception(error, part);
        }

        world.Drawing.Copier = null;
        current = target;
        area = place;
        origin = corner;
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, target);
        gl.Viewport(area.X, area.Y, (uint)area.Width, (uint)area.Height);
        SetScissor(null);
        if (isChanged) Cover(plain, changed);
        world.Drawing.GiveBack(changed);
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
    private void Take(RenderTexture film) => Take(textures.TargetOf(film), ClearBufferMask.ColorBufferBit);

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
        shaders.Find(material, isFlat: true, ShadowEdges.None, isDeep: true, hasPicture: true).Use(textures, material, null, texture);
        state.Set(material, material.Stencil, isFlat: true, DrawTraits.None);
        gl.Disable(EnableCap.DepthTest);
        DrawQuads(new(DrawKind.Quads, 0, null, 0, 0, 4));
        state.Reset();
    }
}
