namespace SnakeRunner;

public static class GameDefine
{
    public const int LAYER_GROUND = 12;
    public const int LAYER_OBSTACLE = 13;
    public const int LAYER_SNAKE = 14;
}
