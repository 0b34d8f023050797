namespace Toys;

public static partial class Nature
{
    /// <summary>Three times as high as a soldier, with a crown that one stands under.</summary>
    [Toy]
    public static void OrchardTree(ToyBuilder tree)
    {
        var leaves = tree.Main(0x5DB04E);
        tree.Lathe((.8f, 0), (.5f, .22f), (.36f, .9f), (.32f, 2.6f)).Wood(DarkWood);
        tree.Tube(.26f, .14f, (0, 1.9f, 0), (.5f, 2.6f, .1f), (1.1f, 3.1f, .1f)).Wood(DarkWood).Mirrored();

        var crown = tree.Part("crown", y: 2.6f);
        foreach (var (x, y, z, size, light) in new[]
        {
            (0, 1.5f, -.2f, 1.5f, 0f), (-1.35f, .9f, 0, 1.05f, 0), (1.35f, .9f, 0, 1.05f, 0), (-.75f, .7f, .7f, .95f, .05f), (.75f, .65f, .7f, .95f, .05f),
            (0, 1.1f, 1, .95f, .1f), (-1.05f, 1.75f, .45f, .9f, .14f), (1.05f, 1.75f, .45f, .9f, .14f), (0, 2.25f, .6f, 1, .22f), (-.5f, 1.7f, 1, .6f, .2f),
            (.6f, 1.6f, 1, .6f, .2f),
        })
            crown.Ball(size, size * .86f, size * .9f).At(x, y, z).Cloth(leaves.Mix(0xFFF1A8, light));
        foreach (var (x, y, z) in new[] { (-1.75f, .75f, .85f), (-1, .15f, 1.45f), (.1f, .35f, 1.85f), (1.2f, .2f, 1.35f), (1.9f, .8f, .75f),
            (-.9f, 1.35f, 1.55f), (.95f, 1.3f, 1.55f), (-.1f, 2.05f, 1.55f) })
            crown.Ball(.19f).At(x, y, z).Paint(tree.Trim(Cherry));
    }
}
