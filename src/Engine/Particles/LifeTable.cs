namespace Engine;

/// <summary>A size curve and a gradient, read in advance at so many places that nobody sees the steps.</summary>
internal sealed class LifeTable
{
    private const int Steps = 64;
    private readonly float[] sizes = new float[Steps + 2];
    private readonly Vector4[] colors = new Vector4[Steps + 2];

    public void Read(Curve? size, Gradient? color)
    {
        for (var i = 0; i < sizes.Length; i++)
        {
            var age = i / (float)Steps;
            sizes[i] = size is null ? 1 : size.At(age);
            colors[i] = color is null ? Vector4.One : color.At(age);
        }
    }

    public (float Size, Vector4 Color) At(float age)
    {
        var place = age * Steps;
        var step = (int)place;
        var rest = place - step;
        return (sizes[step] + (sizes[step + 1] - sizes[step]) * rest, Vector4.Lerp(colors[step], colors[step + 1], rest));
    }
}
