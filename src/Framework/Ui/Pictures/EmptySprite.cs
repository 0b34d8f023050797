/// <summary>One white dot for all who need one.</summary>
[NotPatchable]
public static class EmptySprite
{
    private static Sprite? instance;

    public static Sprite Get()
    {
        if (instance == null) instance = OnePixelWhiteSprite();
        return instance!;
    }

    public static Sprite OnePixelWhiteSprite() => new(new Texture(1, 1, [255, 255, 255, 255]), new(0, 0, 1, 1), Vector2.Zero);
}
