/*
 * Holds layer numbers as constants, which the compiler copies into the code using them.
 */
namespace ZaziZideZad;

public static class LayerDefine
{
    public const int LAYER_Default = 0;
    public const int LAYER_Tigger = 12;
    public const int LAYER_PLAYER = 13;
    public const int LAYER_OBSTACLE = 14;
    public const int LAYER_COLLECTABLE = 15;
}
