/*
 * Replays the calls that the painter recorded. DrawCalls walks them in order, sets program, clip
 * and card state, and hands each to DrawMesh, DrawQuads or a plain indexed draw. Flat calls read
 * the corners and indices that FillFlat uploads and mesh calls read the places, so those buffers
 * must first be filled from the same painter. Clips are worked out from area, origin and unit,
 * which must be set for the current target beforehand.
 */
using Silk.NET.OpenGL;

namespace Engine.Desktop.Graphics;

// Draw calls, and the buffers that they read.
internal sealed unsafe partial class Drawer
{
    private void FillFlat()
    {
        corners.Fill(painter.Vertices);
        // OpenGL keeps the index buffer binding in the bound vertex array, so flat is bound before
        // the indices are touched; otherwise another layout could be changed.
        gl.BindVertexArray(flat);
        indices.Fill(painter.Indices);
    }

    private void DrawCalls(ReadOnlySpan<DrawCall> calls)
    {
        var common = painter.Camera == null ? null : painter.Camera.World.Drawing.Values;
        // No index into States is -1, so the first call drawn sets program and scissor.
        var lastState = -1;
        var wasFlat = false;
        foreach (ref readonly var call in calls)
        {
            // DrawShadows does not look at this trait, so an unseen call may still cast a shadow.
            if ((call.Traits & DrawTraits.Unseen) != 0) continue;
            var look = painter.States[call.State];
            var isFlat = call.Kind != DrawKind.Mesh;
            // Flat and mesh calls can share a state but need different variants of the shader, so
            // both are compared. Traits may differ from call to call, which is why state.Set stays
            // outside.
            if (call.State != lastState || isFlat != wasFlat)
            {
                var hasPicture = ShaderProgram.HasPicture(look.Material, look.Values, look.Texture);
                shaders.Find(look.Material, isFlat, edges, isDeep, hasPicture).Use(textures, look.Material, look.Values, look.Texture, common);
                SetScissor(look.Clip);
                lastState = call.State;
                wasFlat = isFlat;
            }

            state.Set(look.Material, look.Stencil ?? look.Material.Stencil, isFlat, call.Traits);
            switch (call.Kind)
            {
                case DrawKind.Mesh: DrawMesh(call); break;
                case DrawKind.Quads: DrawQuads(call); break;
                default:
                    gl.BindVertexArray(flat);
                    // First counts indices but OpenGL wants bytes: a First of 6 begins at byte 24.
                    gl.DrawElements(PrimitiveType.Triangles, (uint)call.Count, DrawElementsType.UnsignedInt,
                        (void*)(call.First * sizeof(int)));
                    break;
            }
        }
    }

    private void DrawMesh(in DrawCall call)
    {
        var known = meshes.Bind(call.Mesh!);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, places.Id);
        // Attributes 6 to 9 are set again for each call, so that instance 0 reads the place at
        // First. They are recorded in the layout that Bind has just bound.
        for (uint i = 0; i < 4; i++)
        {
            gl.VertexAttribPointer(
                6 + i, 4, VertexAttribPointerType.Float, false, (uint)sizeof(MeshPlace),
                    (void*)(call.First * sizeof(MeshPlace) + i * sizeof(Vector4)));
        }

        // Scripts and bundles may begin parts anywhere.
        var (first, count) = call.Mesh!.Part(call.Part);
        // Keeps the range within what was uploaded: with 36 known, a part of (30, 12) becomes (30,
        // 6), and one that begins at 40 becomes (36, 0). Clamping first before count keeps the
        // upper limit from going below zero.
        first = Math.Clamp(first, 0, known);
        count = Math.Clamp(count, 0, known - first);
        gl.DrawElementsInstanced(PrimitiveType.Triangles, (uint)count, DrawElementsType.UnsignedInt, (void*)(first * sizeof(int)),
            (uint)call.Count);
    }

    private void DrawQuads(in DrawCall call)
    {
        gl.BindVertexArray(quads);
        // Count is in corners: 8 make 2 quads and 12 indices. First is added to each index, so one
        // pattern from zero serves quads anywhere in the buffer.
        var count = call.Count / 4;
        if (count > quadRoom) GrowQuads(count);
        gl.DrawElementsBaseVertex(PrimitiveType.Triangles, (uint)count * 6, DrawElementsType.UnsignedInt, null, call.First);
    }

    /// <summary>
    /// Needs the quads layout bound, since the upload goes to its index buffer. Room is a power of
    /// two and at least 1024: 1500 quads give 2048. The second quad gets 4, 5, 6 and 4, 6, 7.
    /// </summary>
    private void GrowQuads(int count)
    {
        quadRoom = Math.Max(1024, (int)BitOperations.RoundUpToPowerOf2((uint)count));
        var order = new int[quadRoom * 6];
        for (int i = 0, corner = 0; i < order.Length; i += 6, corner += 4)
        {
            order[i] = corner;
            order[i + 1] = corner + 1;
            order[i + 2] = corner + 2;
            order[i + 3] = corner;
            order[i + 4] = corner + 2;
            order[i + 5] = corner + 3;
        }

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

        // The clip is cut to the area, and its edges are rounded rather than its size: 10.4 to
        // 20.6 gives left 10 and width 11. A clip outside the area gets size 0, where a negative
        // one would turn into a huge unsigned number.
        var min = Vector2.Max(origin + part.Min * unit, new(area.X, area.Y));
        var max = Vector2.Min(origin + part.Max * unit, new(area.X + area.Width, area.Y + area.Height));
        var left = (int)MathF.Round(min.X);
        var bottom = (int)MathF.Round(min.Y);
        gl.Scissor(left, bottom, (uint)Math.Max(0, (int)MathF.Round(max.X) - left), (uint)Math.Max(0, (int)MathF.Round(max.Y) - bottom));
    }

    private uint MakeFlat(uint order)
    {
        var layout = gl.GenVertexArray();
        gl.BindVertexArray(layout);
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, order);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, corners.Id);
        var size = (uint)sizeof(FlatVertex);
        // Offsets follow the fields of FlatVertex, and the locations for position, color and uv
        // are those that MeshShelf uses. Color bytes arrive as 0 to 1.
        gl.VertexAttribPointer(0, 3, VertexAttribPointerType.Float, false, size, (void*)0);
        gl.VertexAttribPointer(3, 2, VertexAttribPointerType.Float, false, size, (void*)12);
        gl.VertexAttribPointer(2, 4, VertexAttribPointerType.UnsignedByte, true, size, (void*)20);
        gl.EnableVertexAttribArray(0);
        gl.EnableVertexAttribArray(2);
        gl.EnableVertexAttribArray(3);
        return layout;
    }
}
