/*
 * Turns a material, a stencil rule and draw traits into OpenGL state, and skips calls whose result
 * is already in force. Set first lets Hide choose the culled side, then compares the rest with
 * what it sent last. That memory holds only while nothing else changes the same state; Reset drops
 * it, so the next Set sends everything again.
 */
using Silk.NET.OpenGL;

namespace Engine.Desktop.Graphics;

/// <summary>How new pixels meet old ones. Tells the card only what changes.</summary>
internal sealed class CardState(GL gl)
{
    private (Blending Blending, bool IsBlended, bool WritesDepth, bool TestsDepth, bool IsInvisible, Stencil Stencil)? now;
    /// <summary>
    /// 0 shows both sides, 1 culls back faces, -1 culls front faces; null means unknown, so the
    /// next call to Hide sends its choice.
    /// </summary>
    private int? hidden;

    /// <summary>All masks open, nothing blended or tested: as clearing needs it.</summary>
    public void Reset()
    {
        now = null;
        hidden = null;
        // Clearing obeys these masks, so one left shut by the last material would keep old pixels,
        // depth or stencil.
        gl.ColorMask(true, true, true, true);
        gl.DepthMask(true);
        gl.StencilMask(255);
        gl.Enable(EnableCap.ScissorTest);
    }

    public void Set(Material material, Stencil stencil, bool isFlat, DrawTraits traits)
    {
        // Comes before the early return because the side depends on traits and isFlat, which the
        // remembered tuple does not hold.
        Hide(material.IsTwoSided || isFlat, traits);
        // The Clear trait blends even a material with Blending.None, which then takes the default
        // case of SetBlending.
        var isBlended = (traits & DrawTraits.Clear) != 0 || material.Blending != Blending.None;
        var wanted = (material.Blending, isBlended, material.WritesDepth, material.TestsDepth, material.IsInvisible, stencil);
        if (now == wanted) return;
        now = wanted;
        Switch(EnableCap.Blend, isBlended);
        if (isBlended) SetBlending(material.Blending);
        gl.DepthMask(material.WritesDepth);
        // Without the test nothing would be written either.
        Switch(EnableCap.DepthTest, material.TestsDepth || material.WritesDepth);
        gl.DepthFunc(material.TestsDepth ? DepthFunction.Lequal : DepthFunction.Always);
        gl.ColorMask(!material.IsInvisible, !material.IsInvisible, !material.IsInvisible, !material.IsInvisible);
        SetStencil(stencil);
    }

    /// <summary>Leaves out the inner sides of things. Those of what is mirrored look like outer ones.</summary>
    public void Hide(bool isTwoSided, DrawTraits traits)
    {
        // Mirroring reverses the winding of triangles, so their outer sides count as back faces.
        var wanted = isTwoSided ? 0 : (traits & DrawTraits.Mirrored) != 0 ? -1 : 1;
        if (hidden == wanted) return;
        hidden = wanted;
        Switch(EnableCap.CullFace, wanted != 0);
        if (wanted != 0) gl.CullFace(wanted > 0 ? TriangleFace.Back : TriangleFace.Front);
    }

    private void SetBlending(Blending blending)
    {
        // Colours come weighted with their opacity.
        switch (blending)
        {
            case Blending.Add: gl.BlendFunc(BlendingFactor.One, BlendingFactor.One); break;
            case Blending.Multiply: gl.BlendFunc(BlendingFactor.DstColor, BlendingFactor.OneMinusSrcAlpha); break;
            default: gl.BlendFunc(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha); break;
        }
    }

    private void SetStencil(Stencil stencil)
    {
        var isUsed = stencil.Passes is not (Comparison.Always or Comparison.Disabled) || stencil.Change != StencilChange.Keep;
        Switch(EnableCap.StencilTest, isUsed);
        if (!isUsed) return;
        // OpenGL numbers its comparisons in a row from Never, so a Comparison of 1 gives Never, 2
        // gives Less and 8 gives Always.
        var passes = stencil.Passes == Comparison.Disabled ? StencilFunction.Always : StencilFunction.Never + (int)stencil.Passes - 1;
        gl.StencilFunc(passes, stencil.Reference, (uint)stencil.ReadMask);
        gl.StencilMask((uint)stencil.WriteMask);
        // The stencil changes only where both the stencil and the depth test pass.
        gl.StencilOp(StencilOp.Keep, StencilOp.Keep, stencil.Change switch
        {
            StencilChange.Replace => StencilOp.Replace,
            StencilChange.Zero => StencilOp.Zero,
            _ => StencilOp.Keep,
        });
    }

    private void Switch(EnableCap what, bool on)
    {
        if (on) gl.Enable(what);
        else gl.Disable(what);
    }
}
