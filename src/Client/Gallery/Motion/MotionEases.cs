/*
 * Draws a card for each value of Ease and one more for a curve made by hand. Card puts a CurveLine
 * on a panel and sends a portrait to and fro along it; line and portrait both take their points
 * from CurveLine.At, so they can't drift apart.
 */
using Kit;

namespace Client.Gallery;

/// <summary>Every ease as a curve, and a toy that goes along it.</summary>
internal static class MotionEases
{
    private const int Columns = 4;
    /// <summary>
    /// Four cards and three gaps take 4 * 159 + 3 * 12 = 672, which with 24 on each side makes 720.
    /// </summary>
    private const float Width = 159, Height = 131, Gap = 12, Floor = 56, Rise = 40;

    private static readonly Color Line = Color.Rgb(0x7A58D1);

    private static readonly string[] Riders =
        ["captain", "frog", "pilot", "cat", "knight", "sheep", "archer", "pig", "penguin", "dog", "fox", "owl", "rabbit", "bear", "duck", "lion"];

    public static void Build(World world, Widgets widgets, Transform canvas)
    {
        var camera = world.Create<Camera>("Camera");
        camera.Clearing = Clearing.Color;
        camera.Background = Line;
        var eases = Enum.GetValues<Ease>();
        // Runs one step past the last ease on purpose; that extra turn makes the card drawn by
        // hand.
        for (var i = 0; i <= eases.Length; i++)
        {
            var x = 24 + i % Columns * (Width + Gap);
            var y = 24 + i / Columns * (Height + Gap);
            // The last one is drawn by hand.
            var own = Curve.Smooth((0, 0), (0.2f, 0.75f), (0.45f, 0.25f), (0.7f, 1.1f), (1, 1));
            if (i < eases.Length) Card(widgets, canvas, eases[i].ToString(), eases[i].Formula(), Riders[i % Riders.Length], x, y);
            else Card(widgets, canvas, "By hand", own.At, "captain", x, y);
        }
    }

    private static void Card(Widgets widgets, Transform canvas, string title, Func<float, float> ease, string rider, float x, float y)
    {
        var card = widgets.Panel(canvas).Rectangle.At(x, y, Width, Height);
        var line = canvas.World.Create<CurveLine>("Line", card);
        line.Rectangle.Pin(0, 0).Put(24, Floor, Width - 48, Rise);
        line.Formula = ease;
        line.Color = Line;
        widgets.Label(card, title, 17, Look.InkSoft, TextAlignment.MiddleCenter).Rectangle.At(4, Height - 34, Width - 8, 22);

        var toy = widgets.Show(card, canvas.World.Assets.Get<Sprite>($"portraits/{rider}"), rider);
        toy.Rectangle.Pin(0, 0).Put(0, 0, 42, 42);
        // With the pivot in the middle, the toy's centre and not its corner follows the line.
        toy.Rectangle.Pivot = new(0.5f);
        // The count itself must stay linear, because At already applies the ease to the height;
        // another ease here would distort the movement. The offset repeats the place of the line
        // on the card.
        toy.Count(0, 1, 1.6f, p => toy.Rectangle.AnchoredPosition = new Vector2(24, Floor) + line.At(p)).Ease(Ease.Linear).PingPong();
    }

    /// <summary>Draws a function from 0 to 1.</summary>
    internal sealed class CurveLine : Graphic
    {
        private const int Steps = 60;
        private const float Thickness = 5;

        public Func<float, float> Formula = p => p;

        /// <summary>
        /// The height isn't clamped, so a curve that overshoots leaves the rectangle: 1.1 gives 44
        /// where Rise is 40.
        /// </summary>
        public Vector2 At(float p) => new(p * Rectangle.Width, Formula(p) * Rectangle.Height);

        protected override void BuildMesh(MeshBuffer mesh)
        {
            var corner = new Vector2(Rectangle.Area.X, Rectangle.Area.Y);
            for (var i = 0; i <= Steps; i++)
            {
                var p = i / (float)Steps;
                // Takes the direction from two points close by on either side. The limits keep p
                // within 0 and 1, and as x differs between the two points whenever the rectangle
                // has a width, the vector to normalize isn't zero.
                var way = Vector2.Normalize(At(MathF.Min(p + 0.004f, 1)) - At(MathF.Max(p - 0.004f, 0)));
                var side = new Vector2(-way.Y, way.X) * Thickness / 2;
                mesh.Add(corner + At(p) + side, Vector2.Zero, Color.Packed);
                mesh.Add(corner + At(p) - side, Vector2.Zero, Color.Packed);
                // The first pair of points has none before it to join. From then on each step
                // closes a quad with the last pair: i = 1 gives the triangles 0, 2, 3 and 0, 3, 1.
                // This counts on exactly two vertices a step.
                if (i == 0) continue;
                mesh.AddTriangle(i * 2 - 2, i * 2, i * 2 + 1);
                mesh.AddTriangle(i * 2 - 2, i * 2 + 1, i * 2 - 1);
            }
        }
    }
}
