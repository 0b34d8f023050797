using System.Runtime.InteropServices;

namespace Engine.Desktop.Graphics;

/// <summary>What all shaders know about the camera and the light: the block "View" of common.glsl, field by field.</summary>
[StructLayout(LayoutKind.Sequential)]
internal struct ViewBlock
{
    public Matrix4x4 ViewProjection;
    public Matrix4x4 ShadowPlace;
    public Vector4 Eye, Forward, ToSun, SunColor, Shade, Bounce, SkyTop, SkyLow, FogColor, Fog, ShadowLook, Time;

    public ViewBlock(World world, Painter painter, in Matrix4x4 viewProjection, Matrix4x4? shadow, int shadowTexels)
    {
        var look = world.Drawing.Surroundings;
        ViewProjection = viewProjection;
        Eye = new(painter.Eye, 1);
        Forward = new(painter.Forward, painter.Camera is { IsFlat: true } ? 1 : 0);
        ToSun = new(Vector3.Normalize(look.ToSun), 0);
        SunColor = look.Sun;
        Shade = look.Shade;
        Bounce = look.Bounce;
        SkyTop = look.SkyTop;
        SkyLow = look.SkyLow;
        FogColor = look.FogColor;
        Fog = new(look.FogStart, look.FogEnd, look.Fog == FogKind.Exponential ? look.FogDensity : 0, look.Fog == FogKind.None ? 0 : 1);
        ShadowPlace = shadow ?? Matrix4x4.Identity;
        // Softness is given in the world, the shader wants shares of the map.
        var unit = new Vector3(ShadowPlace.M11, ShadowPlace.M21, ShadowPlace.M31).Length() / 2;
        ShadowLook = new(look.ShadowStrength, look.ShadowSoftness * unit, 1f / shadowTexels / unit, 0);
        Time = new(world.Drawing.Time, world.Clock.Delta, 0, 0);
    }
}
