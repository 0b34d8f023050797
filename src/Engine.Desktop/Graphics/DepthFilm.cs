/*
 * Makes a depth and stencil texture with a framebuffer that draws into it, so that shaders can
 * read the depth afterwards. The size is fixed at creation, and both objects last until Free is
 * called with the context current.
 */
using Silk.NET.OpenGL;

namespace Engine.Desktop.Graphics;

/// <summary>How far everything in a picture is, for effects that want to know.</summary>
internal sealed unsafe class DepthFilm
{
    public DepthFilm(GL gl, int width, int height)
    {
        Width = width;
        Height = height;
        Texture = gl.GenTexture();
        // The texture stays bound to this unit after the constructor, and the unit stays the
        // active one.
        gl.ActiveTexture(TextureUnit.Texture0 + Drawer.DepthUnit);
        gl.BindTexture(TextureTarget.Texture2D, Texture);
        // Passing null reserves the storage without filling it; each pixel packs 24 bits of depth
        // and 8 of stencil.
        gl.TexImage2D(
            TextureTarget.Texture2D, 0, InternalFormat.Depth24Stencil8, (uint)width, (uint)height, 0, PixelFormat.DepthStencil,
                PixelType.UnsignedInt248, null);
        foreach (var name in (TextureParameterName[])[TextureParameterName.TextureMinFilter, TextureParameterName.TextureMagFilter])
            gl.TexParameter(TextureTarget.Texture2D, name, (int)TextureMinFilter.Nearest);
        foreach (var name in (TextureParameterName[])[TextureParameterName.TextureWrapS, TextureParameterName.TextureWrapT])
            gl.TexParameter(TextureTarget.Texture2D, name, (int)TextureWrapMode.ClampToEdge);
        Target = gl.GenFramebuffer();
        // This framebuffer also stays bound, so whoever draws next must bind the target it wants.
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, Target);
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.DepthStencilAttachment, TextureTarget.Texture2D,
            Texture, 0);
        // There is no colour attachment, and OpenGL 3.3 calls the framebuffer incomplete if a draw
        // or read buffer still names one.
        gl.DrawBuffer(DrawBufferMode.None);
        gl.ReadBuffer(ReadBufferMode.None);
    }

    public int Width { get; }
    public int Height { get; }
    public uint Texture { get; }
    public uint Target { get; }

    public void Free(GL gl)
    {
        gl.DeleteFramebuffer(Target);
        gl.DeleteTexture(Texture);
    }
}
