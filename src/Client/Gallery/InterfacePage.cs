using System.Numerics;
using Engine;

namespace Client.Gallery;

/// <summary>Every control and kind of text.</summary>
internal sealed class InterfacePage : Page
{
    public override string Name => "interface";

    public override string About => "all controls, pictures and kinds of text";

    public override void Build(World world, int level)
    {
        var camera = world.Create<Camera>("Camera");
        camera.Clearing = Clearing.Color;
        camera.Background = Color.Rgb(0x7A58D1);
        var canvas = world.Create("Canvas", null, typeof(CanvasRaycaster));
        var sizes = new[] { 72f, 48, 34, 25, 19, 16 };
        var y = -20f;
        foreach (var size in sizes)
        {
            var text = world.Create<Text>("T", canvas.Transform);
            text.Rectangle.Pin(0, 1).Put(24, y, 670, size * 1.3f);
            (text.Size, text.Content, text.Alignment) = (size, $"Play {size} 我带了个更大的。", TextAlignment.MiddleLeft);
            y -= size * 1.3f + 4;
            text = world.Create<Text>("T", canvas.Transform);
            text.Rectangle.Pin(0, 1).Put(24, y, 670, size * 1.3f);
            (text.Size, text.Content, text.Alignment) = (size, $"Try again 2,140 战斗", TextAlignment.MiddleLeft);
            (text.OutlineWidth, text.OutlineColor) = (MathF.Max(.075f * size, 2), Color.Rgb(0x523799));
            y -= size * 1.3f + 4;
        }

        var panel = world.Create<Image>("Panel", canvas.Transform);
        panel.Rectangle.Pin(0, 1).Put(24, y, 300, 300);
        panel.Color = Color.Rgb(0xFFF6E5);
        var rich = world.Create<Text>("T", panel.Transform);
        rich.Rectangle.Fill(16, 16, 16, 16);
        rich.Color = Color.Rgb(0x2E2145);
        rich.Size = 25;
        rich.Content = "The road <b>broke</b> one <i>wheel</i> before <color=#E8473F>the bank</color>. A <size=40>flatter</size> line holds. 我带了个更大的，大家快来看看吧。";
        for (var i = 0; i < 9; i++)
        {
            var image = world.Create<Image>("F", canvas.Transform);
            image.Rectangle.Pin(0, 1).Put(350 + i % 3 * 110, y - i / 3 * 110, 100, 100);
            (image.Kind, image.FillMethod, image.Fill, image.FillOrigin) = (ImageKind.Filled, (FillMethod)(i % 5), 0.1f + 0.1f * i, (FillOrigin)(i % 4));
            image.Color = Color.Rgb(0xFFB01F);
        }
    }
}
