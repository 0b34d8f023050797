/*
 * Uploads a mesh when it is bound and its version differs from the one on the card. Bind finds or
 * makes the Copy that mesh.Shown holds, binds its layout, and has Upload pack the mesh's lists
 * into one interleaved array. The layout stays bound, because both the index upload and the
 * drawer's instance pointers work on it. When a Copy is collected, its finalizer leaves the
 * deletion to CardMemory.
 */
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Engine.Desktop.Graphics;

/// <summary>Keeps meshes on the graphics card.</summary>
internal sealed unsafe class MeshShelf(GL gl, CardMemory memory)
{
    /// <summary>
    /// Order and sizes of the fields must match the offsets in Make: 0, 12, 24, 28 and 36, with 44
    /// bytes for each corner.
    /// </summary>
    [StructLayout(LayoutKind.Sequential)]
    private record struct Corner(Vector3 Position, Vector3 Normal, uint Color, Vector2 Uv, Vector2 Uv2);

    /// <summary>
    /// Scratch space shared by all uploads of this shelf. It only grows, and what lies beyond the
    /// current count is left over from other meshes.
    /// </summary>
    private Corner[] corners = [];

    public sealed class Copy(uint layout, uint corners, uint indices, CardMemory memory)
    {
        public readonly uint Layout = layout, Corners = corners, Indices = indices;
        public int Version, Count;

        /// <summary>Another window has a card's memory of its own.</summary>
        public bool IsIn(CardMemory other) => other == memory;

        /// <summary>
        /// Finalizers run on a thread of their own, where no OpenGL context is current, so the
        /// deletion is handed over instead of done here. The names are copied to locals because a
        /// lambda that read the fields would keep this object alive.
        /// </summary>
        ~Copy()
        {
            var layout = Layout;
            var corners = Corners;
            var indices = Indices;
            memory.Forget(gl =>
            {
                gl.DeleteVertexArray(layout);
                gl.DeleteBuffer(corners);
                gl.DeleteBuffer(indices);
            });
        }
    }

    /// <summary>Binds a mesh; its place in the world is left to whoever draws it.</summary>
    /// <returns>How many corners of triangles the card knows.</returns>
    public int Bind(Mesh mesh)
    {
        // Vertex arrays belong to one context, so a copy from another window's memory is replaced.
        if (mesh.Shown is not Copy copy || !copy.IsIn(memory)) mesh.Shown = copy = Make();
        gl.BindVertexArray(copy.Layout);
        if (copy.Version == mesh.Version) return copy.Count;
        // Set before Upload, which reads it to choose the usage of the buffers.
        copy.Version = mesh.Version;
        Upload(mesh, copy);
        // Without positions no index has a corner to point at, so nothing may be drawn even if
        // triangles are listed.
        return copy.Count = mesh.Positions.Count == 0 ? 0 : mesh.Triangles.Count;
    }

    private Copy Make()
    {
        var copy = new Copy(gl.GenVertexArray(), gl.GenBuffer(), gl.GenBuffer(), memory);
        gl.BindVertexArray(copy.Layout);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, copy.Corners);
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, copy.Indices);
        var size = (uint)sizeof(Corner);
        gl.VertexAttribPointer(0, 3, VertexAttribPointerType.Float, false, size, (void*)0);
        gl.VertexAttribPointer(1, 3, VertexAttribPointerType.Float, false, size, (void*)12);
        gl.VertexAttribPointer(2, 4, VertexAttribPointerType.UnsignedByte, true, size, (void*)24);
        gl.VertexAttribPointer(3, 2, VertexAttribPointerType.Float, false, size, (void*)28);
        gl.VertexAttribPointer(4, 2, VertexAttribPointerType.Float, false, size, (void*)36);
        for (uint i = 0; i < 5; i++) gl.EnableVertexAttribArray(i);
        // These four advance once per instance instead of per corner. Their pointers are missing
        // here: DrawMesh sets them before it draws.
        for (uint i = 6; i < 10; i++)
        {
            gl.EnableVertexAttribArray(i);
            gl.VertexAttribDivisor(i, 1);
        }

        return copy;
    }

    private void Upload(Mesh mesh, Copy copy)
    {
        var count = mesh.Positions.Count;
        // At least doubles, so slowly growing meshes seldom allocate: 1000 corners with 1200
        // needed become 2000.
        if (corners.Length < count) corners = new Corner[Math.Max(count, corners.Length * 2)];
        var positions = CollectionsMarshal.AsSpan(mesh.Positions);
        var normals = CollectionsMarshal.AsSpan(mesh.Normals);
        var colors = CollectionsMarshal.AsSpan(mesh.Colors);
        var uvs = CollectionsMarshal.AsSpan(mesh.Uvs);
        var uvs2 = CollectionsMarshal.AsSpan(mesh.Uvs2);
        for (var i = 0; i < count; i++)
        {
            // Lists shorter than the positions are filled up: normals point up, colors are white,
            // uvs are zero.
            corners[i] = new(
                positions[i],
                i < normals.Length ? normals[i] : Vector3.UnitY,
                i < colors.Length ? colors[i] : uint.MaxValue,
                i < uvs.Length ? uvs[i] : default,
                i < uvs2.Length ? uvs2[i] : default);
        }

        // The card trusts that every corner exists; scripts may have named others.
        var triangles = CollectionsMarshal.AsSpan(mesh.Triangles);
        // As unsigned, -1 becomes 4294967295, so one comparison catches both ends. The span lies
        // over the mesh's own list, so the correction stays in the mesh.
        foreach (ref var corner in triangles)
            if ((uint)corner >= (uint)count) corner = 0;

        // What changes again and again is told so.
        var usage = copy.Version > 2 ? BufferUsageARB.StreamDraw : BufferUsageARB.StaticDraw;
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, copy.Corners);
        fixed (Corner* data = corners) gl.BufferData(BufferTargetARB.ArrayBuffer, (nuint)(count * sizeof(Corner)), data, usage);
        fixed (int* data = triangles) gl.BufferData(BufferTargetARB.ElementArrayBuffer, (nuint)(triangles.Length * sizeof(int)),
            data, usage);
    }
}
