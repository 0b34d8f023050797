namespace Curbline;

using Curbline.Gourdle;

/// <summary>Every level, and every kind of thing that levels are made of.</summary>
public sealed class LevelDatabase : Asset
{
    public List<Level> levels = [];
    public List<Obstacle> obstacles = [];
    public List<MovableObject> movableObjects = [];

    public int LevelsCount => levels.Count;

    public int ObstaclesCount => obstacles.Count;

    public int MovableObjectsCount => movableObjects.Count;

    public Level? GetLevel(int index) => index >= 0 && index < levels.Count ? levels[index] : null;

    public Obstacle? GetObstacle(int index) => index >= 0 && index < obstacles.Count ? obstacles[index] : null;

    public MovableObject? GetMovableObject(int index) => index >= 0 && index < movableObjects.Count ? movableObjects[index] : null;
}

/// <summary>A pair of whole numbers: cells across and down, or a size in cells.</summary>
[Stored]
public record struct Cells(int x, int y);

/// <summary>
/// A car park. Cells count from its upper left corner; one is one unit of the world, x runs along x, and y against z.
/// </summary>
public sealed class Level : Asset
{
    public Cells Size = new(15, 15);
    public List<ObstacleData> obstacles = [];

    /// <summary>In the order in which they appear.</summary>
    public List<MovableObjectData> MovableObjects = [];

    /// <summary>After so many bumps the drivers have had enough; 0 when they never do.</summary>
    public int patience;

    public string hint = "Swipe a car off the lot";

    /// <summary>Where it lies, for those who have not bought another place.</summary>
    public EnvironmentSkinProduct? place;

    /// <summary>Where something stands.</summary>
    /// <param name="position">The corner that is the upper left one as long as it is not turned.</param>
    /// <param name="angle">A multiple of 90.</param>
    /// <param name="offset">From a corner of the cells to the middle of the thing.</param>
    public Vector3 PlaceOf(Cells footprint, Cells position, int angle, out Vector3 offset)
    {
        offset = Vector3.Transform(new(footprint.x, 0, -footprint.y), Rotation.FromEuler(0, angle, 0)) * 0.5f;
        // Turns by quarters leave no broken digits.
        offset = new(MathF.Round(offset.X * 2) / 2, 0, MathF.Round(offset.Z * 2) / 2);
        return offset + new Vector3(position.x, 0, Size.y - position.y) + (int)Rotation.Wrap(angle) switch
        {
            90 => new(1, 0, 0),
            180 => new(1, 0, -1),
            270 => new(0, 0, -1),
            _ => Vector3.Zero,
        };
    }
}

[Stored]
public record struct MovableObjectData(MovableObject MovableObject, Cells Position, int Angle);

[Stored]
public record struct ObstacleData(Obstacle Obstacle, Cells Position, int Angle);

/// <summary>A kind of car.</summary>
public sealed class MovableObject : Asset
{
    /// <summary>The place of its model in each car skin.</summary>
    public int index;

    /// <summary>Its width and its length.</summary>
    public Cells Size;

    /// <summary>As the present skin shows it.</summary>
    public SceneObject? MovablePrefab => GameController.CharacterSkinProduct is var skin && skin != null ? skin.GetMovableObject(index) : null;
}

/// <summary>A kind of thing that stands in the way.</summary>
public sealed class Obstacle : Asset
{
    public Cells Size;
}

/// <summary>What an obstacle looks like in one environment.</summary>
[Stored]
public record struct ObstacleModels(SceneObject obstaclePrefab);

public sealed class GameConfigurations : Asset
{
    /// <summary>How something swings that was bumped into, stage by stage.</summary>
    public List<CollisionData> collisionData = [];
}

/// <param name="Offset">Degrees.</param>
[Stored]
public record struct CollisionData(Ease.Type EaseFunction, float Duration, float Offset);
