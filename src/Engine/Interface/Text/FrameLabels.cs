/*
 * Draws texts that must be asked for again in each frame. Show finds or creates the object that
 * holds them by its name in the world, and stores the text with the current frame number. OnDraw
 * lays out the labels of the current frame and copies their quads to the painter.
 */
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Plain texts over everything, each seen for one frame only: frame rates, notes while something is built.</summary>
public sealed class FrameLabels : Renderer
{
    private readonly record struct Label(int Frame, string Text, Vector2 Corner, float Size, Color Color);

    private readonly List<Label> labels = [];
    private TextGenerator? generator;

    public override bool IsOverlay => true;

    /// <summary>Call it again in each frame. The place counts from the upper left of the screen.</summary>
    public static void Show(World world, string text, float left, float top, float size, Color color)
    {
        var all = world.Find("Frame labels")?.Get<FrameLabels>();
        if (all == null)
        {
            all = world.Create<FrameLabels>("Frame labels");
            all.Order = short.MaxValue;
        }

        var frame = world.Clock.Frame;
        all.labels.RemoveAll(label => label.Frame != frame);
        // Heights are kept from the bottom up: 20 from the top of a screen 1080 high becomes 1060.
        all.labels.Add(new(frame, text, new(left, world.Device.ScreenSize.Y - top), size, color));
    }

    protected override void OnDraw(Painter painter)
    {
        var glyphs = World.Device.Glyphs;
        var scale = World.Device.PixelScale;
        generator ??= new(glyphs);
        foreach (ref readonly var label in CollectionsMarshal.AsSpan(labels))
        {
            // Old labels are removed only by the next Show, so once nobody calls it they are still
            // in the list and must be passed over here.
            if (label.Frame != Clock.Frame) continue;
            generator.Generate(label.Text,
                TextSettings.Default with { Size = label.Size, Color = label.Color, Wraps = false, IsRich = false, PixelScale = scale });
            if (generator.Quads.Length == 0) continue;
            // Rounded in pixels and taken back to units, so that the text's origin falls on a
            // whole pixel: at scale 1.5, 10.5 becomes 15.75, then 16, then about 10.67.
            var place = new Vector3(MathF.Round(label.Corner.X * scale), MathF.Round(label.Corner.Y * scale), 0) / scale;
            var corners = painter.Quads(generator.Quads.Length, World.Interface.ScreenLetters, glyphs.Texture);
            var next = 0;
            foreach (ref readonly var quad in generator.Quads)
                foreach (var corner in (ReadOnlySpan<Corner>)[quad.BottomLeft, quad.TopLeft, quad.TopRight, quad.BottomRight])
                    corners[next++] = new(corner.Position + place, corner.Uv, corner.Color);
        }
    }
}
