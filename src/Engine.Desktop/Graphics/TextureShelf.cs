using Silk.NET.OpenGL;

namespace Engine.Desktop.Graphics;

/// <summary>Keeps textures on the graphics card and uploads the rows that have changed.</summary>
internal sealed unsafe class TextureShelf(GL gl, CardMemory memory)
{
    private uint white;

    /// <summary>What nobody has drawn into yet is clear. One array for all: they can be large, and many.</summary>
    private byte[] clear = [];

    private sealed class Copy(uint id, int version, CardMemory memory) : IDisposable
    {
        public readonly uint Id = id;
        public int Version = version;
        public uint Target, Depth;

        /// <summary>Another window has a card's memory of its own.</summary>
        public bool IsIn(CardMemory other) => other == memory;

        ~Copy() => Free();

        public void Dispose()
        {
            GC.SuppressFinalize(this);
            Free();
        }

        private void Free()
        {
            var texture = Id;
            var target = Target;
            var depth = Depth;
            memory.Forget(gl =>
            {
                gl.DeleteTexture(texture);
                if (target != 0) gl.DeleteFramebuffer(target);
                if (depth != 0) gl.DeleteRenderbuffer(depth);
            });
        }
    }

    public void Bind(int unit, Texture? texture)
    {
        gl.ActiveTexture(TextureUnit.Texture0 + unit);
        gl.BindTexture(TextureTarget.Texture2D, texture == null ? White() : IdOf(texture));
    }

    /// <summary>The frame buffer of a texture that cameras draw into.</summary>
    public uint TargetOf(RenderTexture texture)
    {
        // A new one is made on the unit at work, and there are some that keep their picture for all.
        gl.ActiveTexture(TextureUnit.Texture0);
        // Whoever has ordered a picture may have destroyed it meanwhile.
        gl.BindTexture(TextureTarget.Texture2D, IdOf(texture));
        var copy = (Copy)texture.Shown!;
        if (copy.Target != 0) return copy.Target;
        copy.Target = gl.GenFramebuffer();
        copy.Depth = gl.GenRenderbuffer();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, copy.Target);
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0, TextureTarget.Texture2D, copy.Id, 0);
        gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, copy.Depth);
        gl.RenderbufferStorage(RenderbufferTarget.Renderbuffer, InternalFormat.Depth24Stencil8, (uint)texture.Width, (uint)texture.Height);
        gl.FramebufferRenderbuffer(
            FramebufferTarget.Framebuffer, FramebufferAttachment.DepthStencilAttachment, RenderbufferTarget.Renderbuffer, copy.Depth);
        // Unlike the picture it comes with anything in it, which would hide what a camera draws that clears nothing.
        gl.Disable(EnableCap.ScissorTest);
        gl.DepthMask(true);
        gl.StencilMask(255);
        gl.Clear(ClearBufferMask.DepthBufferBit | ClearBufferMask.StencilBufferBit);
        return copy.Target;
    }

    private uint IdOf(Texture texture)
    {
        if (texture.Shown is not Copy copy || !copy.IsIn(memory))
        {
            texture.Shown = copy = new(gl.GenTexture(), 0, memory);
            Upload(texture, copy, isNew: true);
        }
        else if (copy.Version != texture.Version && texture is not RenderTexture)
        {
            Upload(texture, copy, isNew: false);
        }

        return copy.Id;
    }

    private void Upload(Texture texture, Copy copy, bool isNew)
    {
        // First, because somebody may hear that they cannot be read, and change the texture or draw others.
        var stored = texture is RenderTexture ? Clear(checked(texture.Width * texture.Height * texture.BytesPerPixel)) : texture.Pixels;
        copy.Version = texture.Version;
        gl.BindTexture(TextureTarget.Texture2D, copy.Id);
        var (inside, format) = texture.Format == TextureFormat.Color
            ? (texture is RenderTexture { IsFine: true } ? InternalFormat.Rgba16f : InternalFormat.Rgba8, PixelFormat.Rgba)
            : (InternalFormat.R8, PixelFormat.Red);
        gl.PixelStore(PixelStoreParameter.UnpackAlignment, texture.BytesPerPixel);
        fixed (byte* pixels = stored)
        {
            if (isNew)
            {
                gl.TexImage2D(
                    TextureTarget.Texture2D, 0, inside, (uint)texture.Width, (uint)texture.Height, 0, format,
                        PixelType.UnsignedByte, pixels);
                SetLook(texture);
            }
            else if (texture.ChangedRows is { Count: > 0 } rows)
            {
                gl.TexSubImage2D(
                    TextureTarget.Texture2D, 0, 0, rows.First, (uint)texture.Width, (uint)rows.Count, format, PixelType.UnsignedByte,
                    pixels + rows.First * texture.Width * texture.BytesPerPixel);
            }
        }

        if (texture.HasMipmaps) gl.GenerateMipmap(TextureTarget.Texture2D);
        texture.TakeChanges();
        texture.Relieve();
    }

    private byte[] Clear(int size) => clear.Length >= size ? clear : clear = new byte[size];

    private void SetLook(Texture texture)
    {
        var near = texture.IsSmooth ? TextureMagFilter.Linear : TextureMagFilter.Nearest;
        var far = !texture.HasMipmaps ? (TextureMinFilter)near : texture.IsSmooth ? TextureMinFilter.LinearMipmapLinear
            : TextureMinFilter.NearestMipmapNearest;
        var edge = texture.IsRepeated ? TextureWrapMode.Repeat : TextureWrapMode.ClampToEdge;
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMagFilter, (int)near);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)far);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapS, (int)edge);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapT, (int)edge);
        if (texture.Format == TextureFormat.Color) return;

        // One byte is how much white there is, opacity included.
        int* parts = stackalloc int[] { (int)GLEnum.Red, (int)GLEnum.Red, (int)GLEnum.Red, (int)GLEnum.Red };
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureSwizzleRgba, parts);
    }

    private uint White()
    {
        if (white != 0) return white;
        white = gl.GenTexture();
        gl.BindTexture(TextureTarget.Texture2D, white);
        var pixel = uint.MaxValue;
        gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.Rgba8, 1, 1, 0, PixelFormat.Rgba, PixelType.UnsignedByte, &pixel);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)TextureMinFilter.Nearest);
        return white;
    }
}
