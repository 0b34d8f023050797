/*
 * Renders the scene's depth from the sun into a square texture that shaders then compare against.
 * The constructor builds the depth texture and a framebuffer around it; after that, Begin directs
 * drawing into it, the caller draws whatever casts shadows, and End puts the texture back on its
 * unit for lookups. End leaves this framebuffer and its viewport in place, so the caller must bind
 * its own target and set its viewport before drawing the picture.
 */
using Silk.NET.OpenGL;

namespace Engine.Desktop.Graphics;

/// <summary>The scene as the sun sees it: how far its light gets.</summary>
internal sealed unsafe class ShadowMap
{
    private readonly GL gl;
    private readonly uint texture, target;

    public ShadowMap(GL gl, int size)
    {
        this.gl = gl;
        Size = size;
        texture = gl.GenTexture();
        gl.ActiveTexture(TextureUnit.Texture0 + Drawer.ShadowUnit);
        gl.BindTexture(TextureTarget.Texture2D, texture);
        gl.TexImage2D(
            TextureTarget.Texture2D, 0, InternalFormat.DepthComponent24, (uint)size, (uint)size, 0, PixelFormat.DepthComponent,
                PixelType.UnsignedInt, null);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)TextureMinFilter.Linear);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMagFilter, (int)TextureMagFilter.Linear);
        // A lookup returns the result of comparing depths, not the depth itself: 1 where the given
        // depth is at most the stored one. With linear filtering the card can blend neighbouring
        // results.
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureCompareMode, (int)GLEnum.CompareRefToTexture);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureCompareFunc, (int)DepthFunction.Lequal);
        // Beyond the map the sun shines.
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapS, (int)TextureWrapMode.ClampToBorder);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapT, (int)TextureWrapMode.ClampToBorder);
        // 1 is the farthest depth, so the comparison passes for depths up to 1 outside the map.
        float* border = stackalloc float[] { 1, 1, 1, 1 };
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureBorderColor, border);
        target = gl.GenFramebuffer();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, target);
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.DepthAttachment, TextureTarget.Texture2D, texture, 0);
        // There is no colour attachment, so colour must be neither written nor read.
        gl.DrawBuffer(DrawBufferMode.None);
        gl.ReadBuffer(ReadBufferMode.None);
    }

    public int Size { get; }

    /// <summary>Makes the card draw into it until another target is bound.</summary>
    public void Begin()
    {
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, target);
        gl.Viewport(0, 0, (uint)Size, (uint)Size);
        // Clearing obeys the scissor rectangle, so a smaller one left by earlier drawing would
        // keep old depths outside it.
        gl.Scissor(0, 0, (uint)Size, (uint)Size);
        gl.Clear(ClearBufferMask.DepthBufferBit);
        gl.Enable(EnableCap.DepthTest);
        gl.DepthFunc(DepthFunction.Lequal);
        gl.Disable(EnableCap.StencilTest);
        gl.Disable(EnableCap.Blend);
        gl.Enable(EnableCap.PolygonOffsetFill);
        // Pushes stored depths slightly away from the sun, more on steep slopes, so that lit
        // surfaces do not shadow themselves.
        gl.PolygonOffset(1.5f, 4);
    }

    public void End()
    {
        gl.Disable(EnableCap.PolygonOffsetFill);
        gl.ActiveTexture(TextureUnit.Texture0 + Drawer.ShadowUnit);
        gl.BindTexture(TextureTarget.Texture2D, texture);
    }
}
