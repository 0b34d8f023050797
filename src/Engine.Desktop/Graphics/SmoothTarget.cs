/*
 * Holds two framebuffers of one size, each with a colour and a depth-stencil renderbuffer. Drawing
 * goes into Soft, then Settle averages its samples into Plain, whose pixels can be read or copied
 * on. The size is fixed at construction, and the owner must call Free to release the card's
 * memory.
 */
using Silk.NET.OpenGL;

namespace Engine.Desktop.Graphics;

/// <summary>A picture with several samples a pixel, and the plain one that they are settled into.</summary>
internal sealed class SmoothTarget
{
    private const int MostSamples = 4;

    /// <summary>
    /// The first two belong to Soft, the last two to Plain, colour before depth in each pair.
    /// </summary>
    private readonly uint[] parts = new uint[4];

    public SmoothTarget(GL gl, int width, int height)
    {
        // Both sizes must be set before Make, which reads them.
        Width = width;
        Height = height;
        // A card that offers 8 samples gets 4 here, one that offers 2 gets 2.
        Soft = Make(gl, (uint)Math.Min(MostSamples, gl.GetInteger(GLEnum.MaxSamples)), parts.AsSpan(0, 2));
        Plain = Make(gl, 0, parts.AsSpan(2, 2));
    }

    public int Width { get; }
    public int Height { get; }
    public uint Soft { get; }
    public uint Plain { get; }

    public void Settle(GL gl)
    {
        // A blit obeys the scissor test, which would cut the copy; it stays off afterwards.
        gl.Disable(EnableCap.ScissorTest);
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, Soft);
        gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, Plain);
        // Only colour is copied, and both rectangles match because samples cannot be settled and
        // scaled at once.
        gl.BlitFramebuffer(0, 0, Width, Height, 0, 0, Width, Height, ClearBufferMask.ColorBufferBit, BlitFramebufferFilter.Nearest);
    }

    public void Free(GL gl)
    {
        gl.DeleteFramebuffer(Soft);
        gl.DeleteFramebuffer(Plain);
        foreach (var part in parts) gl.DeleteRenderbuffer(part);
    }

    /// <summary>
    /// Zero samples give ordinary storage. The new framebuffer stays bound on return.
    /// </summary>
    private uint Make(GL gl, uint samples, Span<uint> buffers)
    {
        var made = gl.GenFramebuffer();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, made);
        ReadOnlySpan<(InternalFormat Format, FramebufferAttachment Place)> kinds =
        [
            (InternalFormat.Rgba8, FramebufferAttachment.ColorAttachment0),
            (InternalFormat.Depth24Stencil8, FramebufferAttachment.DepthStencilAttachment),
        ];
        for (var i = 0; i < kinds.Length; i++)
        {
            buffers[i] = gl.GenRenderbuffer();
            gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, buffers[i]);
            gl.RenderbufferStorageMultisample(RenderbufferTarget.Renderbuffer, samples, kinds[i].Format, (uint)Width, (uint)Height);
            gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, kinds[i].Place, RenderbufferTarget.Renderbuffer, buffers[i]);
        }

        return made;
    }
}
