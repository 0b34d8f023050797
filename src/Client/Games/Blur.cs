namespace Client.Games;

/// <summary>Makes a soft copy of a small picture, to be stretched behind something that matters more.</summary>
internal static class Blur
{
    private const int Cell = 2;
    private const int Reach = 2;
    private const int Rounds = 2;

    /// <summary>In shades between two colours, so that it suits whatever lies on it.</summary>
    public static Texture Soften(Texture picture, Color dark, Color bright)
    {
        var width = Math.Max(1, picture.Width / Cell);
        var height = Math.Max(1, picture.Height / Cell);
        var sums = new int[width * height * 3];
        for (var y = 0; y < height; y++)
            for (var x = 0; x < width; x++)
                for (var inner = 0; inner < Cell; inner++)
                {
                    // A pixel of each row of the cell, all at different places, is enough.
                    var (column, row) = (Math.Min(x * Cell + inner * 7 % Cell, picture.Width - 1), Math.Min(y * Cell + inner, picture.Height - 1));
                    for (var part = 0; part < 3; part++) sums[(y * width + x) * 3 + part] += picture.Pixels[(row * picture.Width + column) * 4 + part];
                }

        for (var round = 0; round < Rounds; round++)
        {
            sums = Spread(sums, width, height, 1, 0);
            sums = Spread(sums, width, height, 0, 1);
        }

        var soft = new Texture(width, height);
        for (var i = 0; i < width * height; i++)
        {
            var light = (0.3f * sums[i * 3] + 0.59f * sums[i * 3 + 1] + 0.11f * sums[i * 3 + 2]) / (Cell * 255f);
            var color = Color.Lerp(dark, bright, light);
            (soft.Pixels[i * 4], soft.Pixels[i * 4 + 1], soft.Pixels[i * 4 + 2], soft.Pixels[i * 4 + 3]) =
                ((byte)(color.R * 255), (byte)(color.G * 255), (byte)(color.B * 255), 255);
        }

        return soft;
    }

    /// <summary>Each cell becomes the mean of its neighbours along one axis.</summary>
    private static int[] Spread(int[] from, int width, int height, int across, int down)
    {
        var to = new int[from.Length];
        for (var y = 0; y < height; y++)
            for (var x = 0; x < width; x++)
                for (var part = 0; part < 3; part++)
                {
                    var sum = 0;
                    for (var step = -Reach; step <= Reach; step++)
                    {
                        var column = Math.Clamp(x + step * across, 0, width - 1);
                        var row = Math.Clamp(y + step * down, 0, height - 1);
                        sum += from[(row * width + column) * 3 + part];
                    }

                    to[(y * width + x) * 3 + part] = sum / (2 * Reach + 1);
                }

        return to;
    }
}
