using Silk.NET.OpenGL;

namespace Engine.Desktop.Graphics;

/// <summary>A buffer that is filled anew for each camera.</summary>
internal sealed unsafe class StreamBuffer<T>(GL gl, BufferTargetARB target) where T : unmanaged
{
    public uint Id { get; } = gl.GenBuffer();

    public void Fill(ReadOnlySpan<T> data)
    {
        gl.BindBuffer(target, Id);
        fixed (T* start = data) gl.BufferData(target, (nuint)(data.Length * sizeof(T)), start, BufferUsageARB.StreamDraw);
    }
}
