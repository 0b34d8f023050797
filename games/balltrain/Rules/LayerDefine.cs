/*
 * The numbers of the physics layers, from which ZavorUzazEnter lists the pairs that shall not
 * collide.
 */
namespace ZavorUzaz;

public static class LayerDefine
{
    public const int LAYER_Default = 0;
    public const int LAYER_Collider = 12;
    public const int LAYER_Fever = 13;
    public const int LAYER_Ball = 14;
    public const int LAYER_EndBox = 15;
}
