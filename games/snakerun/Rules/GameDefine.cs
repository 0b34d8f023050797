/*
 * Holds the constants and enums through which the game's behaviours agree on prefab paths, physics
 * layers, body measures and states. Nothing here runs or changes. Some values rest on others, such
 * as the masks on the layers, and have to stay in step with them.
 */
namespace SnakeRunner;

/// <summary>Numbers, layers and paths of the whole game.</summary>
public static class GameDefine
{
    private const string Folder = "divivezeri/snakerunner/";

    public const string PREFAB_GAME = Folder + "prefab/game.prefab";
    public const string PREFAB_LEVEL_FORMAT = Folder + "prefab/level/level{0}.prefab";
    public const string PREFAB_KEY_SNAKE = Folder + "art/prefab/snake.prefab";
    public const string PREFAB_KEY_FXADDONE = Folder + "art/prefab/fx/fxaddone.prefab";
    public const string PREFAB_KEY_FXEATBALL = Folder + "art/prefab/fx/fxeatball.prefab";
    public const string PREFAB_KEY_FXEATSNAKE = Folder + "art/prefab/fx/fxeatsnake.prefab";
    public const string PREFAB_KEY_FXHIT = Folder + "art/prefab/fx/fxhit.prefab";
    public const string PREFAB_KEY_FXNEGATIVEDOOR = Folder + "art/prefab/fx/fxnegativedoor.prefab";
    public const string PREFAB_KEY_FXPOSITIVEDOOR = Folder + "art/prefab/fx/fxpositivedoor.prefab";
    public const string PREFAB_KEY_FXPASSGATE = Folder + "art/prefab/fx/fxpassgate.prefab";

    /// <summary>What one crawls on, what nobody passes, and the bodies of snakes.</summary>
    public const int LAYER_GROUND = 12, LAYER_OBSTACLE = 13, LAYER_SNAKE = 14;

    /// <summary>
    /// Masks hold one bit for each layer, so 12 becomes 4096 and 13 becomes 8192; they are not
    /// interchangeable with the layer numbers. Snakes are in neither mask.
    /// </summary>
    public const int MASK_GROUND = 1 << LAYER_GROUND, MASK_NOT_WALKABLE = 1 << LAYER_OBSTACLE;

    public const float ROAD_WIDTH = 5;

    /// <summary>From node to node of a body.</summary>
    public const float SNAKE_NODE_DISTANCE = 0.05f;

    /// <summary>With one point.</summary>
    public const float SNAKE_INIT_LENGTH = 1.1f;

    public const int SNAKE_VERTEX_COUNT_PER_NODE = 50;

    /// <summary>
    /// At 0.05 units from node to node, 22 nodes make the 1.1 of SNAKE_INIT_LENGTH; change the
    /// three together.
    /// </summary>
    public const int BaseNodes = 22;

    public enum EGameState
    {
        Ready,
        Battle,
        Over,
        Reset,
    }

    /// <summary>Why points change.</summary>
    public enum EScoreMode
    {
        Ball,
        /// <summary>
        /// Stands for gains and losses alike; the sign of the points tells which.
        /// </summary>
        Door,
        Damage,
        EatEnemyHead,
        EatEnemyBody,
    }

    public enum ESnakeColor
    {
        Blue,
        Green,
        Red,
        Brown,
        Orange,
        Purple,
        Yellow,
    }
}
