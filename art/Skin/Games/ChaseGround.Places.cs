using static Skin.Shape;

namespace Skin;

internal static partial class ChaseGround
{
    /// <summary>Wheat, a yard with a pond, an orchard and ploughed soil.</summary>
    private static void PaintFarm(SKCanvas canvas, Random random) => Blocks(canvas,
        () => Field(canvas, 0xF6CF5C, 0xEDBB42),
        () =>
        {
            canvas.Box(Square(Half), 60, 0xA7DB72);
            Flowers(canvas, random, 16);
            canvas.Save();
            canvas.Translate(70, 76);
            Pond(canvas, 230, 176, 0xEBD7A4, 0x5FC4EC, 0xB9ECFA);
            canvas.Restore();
        },
        () =>
        {
            canvas.Box(Square(Half), 60, 0x78BF53);
            for (var i = 0; i < 9; i++) canvas.Draw(Oval(104, 96).At((i % 3 - 1) * 148, (i / 3 - 1) * 148), 0x8ACB60);
            Flowers(canvas, random, 10);
        },
        () => Field(canvas, 0xC08A5E, 0xAE7850, 8));

    /// <summary>Floors of tents and rides, with a light at each corner.</summary>
    private static void PaintFair(SKCanvas canvas, Random random)
    {
        Blocks(canvas, () => Rays(0xE8584E, 0xFFE9C4), () => Tiles(canvas, Half - 8, 6, 0xFFD98A, 0x7F6FC6, 0x9383D8),
            () => Tiles(canvas, Half - 8, 6, 0xFFD98A, 0x4F9EC4, 0x62B2D6), () => Rays(0x7A58D1, 0xFFC9DA));

        void Rays(ToyColor one, ToyColor other)
        {
            canvas.Dot(0, 0, Half, 0xFFD98A);
            canvas.Dot(0, 0, Half - 12, other);
            canvas.Draw(Slice(Half - 12, 22.5f).Around(8), one);
            canvas.Dot(0, 0, 60, 0xFFD98A);
            for (var i = 0; i < 4; i++) canvas.Draw(Star(26, 5, .54f, 6).At(Half - 38, Half - 38).Turned(i * 90), 0xFFD98A);
        }
    }

    /// <summary>Deep snow, with prints of boots and sledges.</summary>
    private static void PaintWinter(SKCanvas canvas, Random random)
    {
        Blocks(canvas, Yard, Yard, Lake, Yard);

        void Yard()
        {
            foreach (var (x, y, turn) in new[] { (-120, -90, 10), (40, 60, -14), (120, -140, 4), (-90, 150, -6) })
                canvas.Draw(Line("M-56 0Q-26 -18 6 -4T58 -8", 9).Turned(turn).At(x, y), 0xCFDDF4);
            for (var i = 0; i < 9; i++) canvas.Draw(Oval(11, 16).Turned(30).At(-170 + i * 24 + i % 2 * 12, 40 - i * 19 + i % 2 * 14), 0xB9CBEB);
        }

        void Lake()
        {
            canvas.Draw(Oval(2 * Half, 2 * Half - 50), 0xF4F8FF);
            canvas.Draw(Oval(2 * Half - 36, 2 * Half - 86), 0x8CCBEF);
            canvas.Draw(Oval(2 * Half - 80, 2 * Half - 130), 0xA4DAF5);
            canvas.Draw(Line("M-120 -50L-40 -96M-150 10L-20 -64M40 110L150 46M70 130L140 90", 9), 0xD5F1FD);
            canvas.Draw(Line("M-60 70Q0 10 70 30T30 -70T-40 20", 5), 0xE6F7FE);
        }
    }

    private static void PaintMarket(SKCanvas canvas, Random random) => Blocks(canvas,
        () =>
        {
            Tiles(canvas, Half, 8, 0xF6E8D8, 0xEBCFB8, 0xF2DCC8);
            canvas.Dot(0, 0, 128, 0xFBF0E2);
            canvas.Draw(Slice(116, 15).Around(12), 0xD9B7A6);
            canvas.Dot(0, 0, 76, 0xFBF0E2);
        },
        () => Tiles(canvas, Half, 8, 0xF6E8D8, 0xD6C4DC, 0xE2D3E6),
        () => Tiles(canvas, Half, 8, 0xF6E8D8, 0xD6C4DC, 0xE2D3E6),
        () =>
        {
            canvas.Box(Square(Half), 60, 0xFBF0E2);
            canvas.Box(Square(Half - 14), 48, 0x92CF66);
            canvas.Draw(Line("M-240 0H240M0 -240V240", 52), 0xF0DDC4);
            canvas.Dot(0, 0, 84, 0xF0DDC4);
            Flowers(canvas, random, 26);
        });

    /// <summary>Shallow water for boats, and two islands of sand.</summary>
    private static void PaintHarbour(SKCanvas canvas, Random random)
    {
        Blocks(canvas, Water, Island, Island, Water);

        void Water()
        {
            canvas.Draw(Oval(380, 330).Turned(20), 0x45B4DC);
            foreach (var (x, y) in new[] { (-150, -150), (90, -110), (-170, 40), (130, 60), (-40, 170), (180, 190) })
                canvas.Draw(Line("M-44 0Q-22 -15 0 0T44 0", 9).At(x, y), 0xB4F0FA);
        }

        void Island()
        {
            var sand = Solid("M-210 -110Q-190 -220 -60 -206Q90 -240 190 -150Q250 -40 206 90Q190 214 50 206Q-110 236 -196 140Q-240 20 -210 -110Z");
            canvas.Draw(sand.Scaled(1.1f), 0xA9ECF6);
            canvas.Draw(sand.Scaled(1.02f), 0xE3C48E);
            canvas.Draw(sand.Scaled(.95f), 0xF7E0AE);
            foreach (var (x, y) in new[] { (-90, 130), (110, -120), (120, 110) }) canvas.Draw(Line("M-40 0Q-20 -12 0 0T40 0", 7).At(x, y), 0xE9CC94);
        }
    }

    private static void PaintDesert(SKCanvas canvas, Random random)
    {
        Blocks(canvas, Dunes, Rock, Rock, () => Pond(canvas, 270, 216, 0x8CC66A, 0x4CBFD9, 0xA8EAF2));

        void Dunes()
        {
            for (var i = 0; i < 6; i++)
                canvas.Draw(Line("M-190 0Q-120 -34 -40 -6T90 -10T190 0", 13).At(i % 2 * 30 - 15, i * 74 - 180), i % 2 == 0 ? 0xE3A35E : 0xF9D79A);
        }

        void Rock()
        {
            canvas.Draw(Solid("M-220 -120L-90 -224L120 -210L226 -60L196 130L60 224L-150 196L-226 40Z", 50), 0xD98A58);
            canvas.Draw(Solid("M-196 -112L-80 -204L112 -190L204 -54L178 118L54 202L-138 176L-204 36Z", 46), 0xEBA56E);
            canvas.Draw(Line("M-130 -60L-60 -20L-80 50M40 -130L70 -60L150 -40M-20 150L20 90L90 100", 9), 0xD28755);
        }
    }

    /// <summary>Wooden floor with rugs on it.</summary>
    private static void PaintPlayroom(SKCanvas canvas, Random random)
    {
        for (var i = 0; i < 16; i++)
        {
            canvas.Draw(Line($"M0 {i * 90}H1440", 4), 0xC98E55);
            canvas.Draw(Line($"M{i * 613 % 1440} {i * 90}V{i * 90 + 90}", 4), 0xC98E55);
        }

        Blocks(canvas,
            () => Rug(0xE8655A, 0xFFD98A, Star(150, 5, .56f, 22)),
            () => Rug(0x3FA9A0, 0xC9F2D6, Dot(34).At(0, -118).Around(6) + Dot(56)),
            () => Rug(0x5B8DE0, 0xCFE6FF, Ring(130, 34) + Dot(52)),
            () => Rug(0xF2B33D, 0xFFF0C2, Solid("M0 140C-210 10 -150 -150 0 -66C150 -150 210 10 0 140Z")));

        void Rug(ToyColor color, ToyColor light, Shape sign)
        {
            for (var i = -6; i < 7; i++) canvas.Draw(Line($"M{i * 34} {-Half - 8}V{Half + 8}", 10), light);
            canvas.Box(Square(Half - 8), 36, color);
            canvas.Draw(Box(2 * Half - 62, 2 * Half - 62, 26), light.Line(9));
            canvas.Draw(sign, light);
        }
    }

    /// <summary>Craters, and pads on which rockets land.</summary>
    private static void PaintMoon(SKCanvas canvas, Random random)
    {
        Blocks(canvas, Crater, Pad, Pad, Crater);

        void Crater()
        {
            foreach (var (x, y, radius) in new[] { (-50, -40, 150), (140, 140, 74), (-150, 170, 52), (160, -160, 46) })
            {
                canvas.Dot(x, y, radius, 0xA9BEE6);
                canvas.Dot(x + radius * .05f, y + radius * .06f, radius * .86f, 0x5C74AC);
                canvas.Dot(x + radius * .1f, y + radius * .13f, radius * .74f, 0x6C85BC);
            }
        }

        void Pad()
        {
            canvas.Box(Square(Half - 10), 60, 0x47558F);
            canvas.Box(Square(Half - 22), 50, 0x9DB2DE);
            canvas.Draw(Ring(150, 18), 0x4BD6CC);
            canvas.Draw(Box(26, 70, 8).At(0, -150).Around(4), 0xFFD35C);
            canvas.Draw(Star(70, 5, .54f, 8), 0x4BD6CC);
        }
    }
}
