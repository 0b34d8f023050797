namespace DurOredOza;

/// <summary>Where a finger goes; without one the swarm stands.</summary>
public enum MoveDirection
{
    NONE,
    STRAIGHT,
    LEFT,
    RIGHT,
}

/// <summary>What lies on a lane.</summary>
public enum ColliderType
{
    NONE = 0,

    /// <summary>Takes one of the swarm.</summary>
    CUBE = 1,

    /// <summary>A better gun for all.</summary>
    GUN = 2,

    /// <summary>How far drops fly.</summary>
    DISTANCE = 4,
    PEOPLE = 5,

    /// <summary>How quickly one drop follows the other.</summary>
    FIRERATE = 6,

    /// <summary>Three drops in place of one.</summary>
    TRIPLE = 7,
    END = 8,

    /// <summary>As a cube, but it rolls.</summary>
    WHEEL = 9,
}

/// <summary>Numbers that all levels share.</summary>
public static class LevelData
{
    /// <summary>What one drop takes off a cube, by gun.</summary>
    public static readonly int[] bulletAttackArr = [1, 2, 5, 10, 20];
}
