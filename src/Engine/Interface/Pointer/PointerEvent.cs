namespace Engine;

public enum PointerButton
{
    Left,
    Right,
    Middle,
}

/// <summary>Something under a point of the screen.</summary>
public readonly record struct Hit(SceneObject? Object, Raycaster? Raycaster)
{
    public float Distance { get; init; }

    /// <summary>Its place in the list in which it was found.</summary>
    public int Index { get; init; }

    /// <summary>Of a graphic on its canvas.</summary>
    public int Depth { get; init; }

    public int SortingLayer { get; init; }
    public int Order { get; init; }
    public Vector3 WorldPoint { get; init; }
    public Vector3 Normal { get; init; }
    public Vector2 ScreenPoint { get; init; }

    /// <summary>The collider that was hit, if it was no graphic.</summary>
    public Component? Collider { get; init; }

    public bool IsValid => Object != null;
}

/// <summary>
/// A pointer and what it does. There is one a pointer, kept up to date while it is held, so it may be read in every frame
/// of a drag; after the release it tells of the next press.
/// </summary>
public sealed class PointerEvent(World world, int id)
{
    public World World { get; } = world;

    /// <summary>The finger; the mouse is 0.</summary>
    public int Id { get; } = id;

    public PointerButton Button { get; set; }

    /// <summary>On the screen.</summary>
    public Vector2 Position { get; set; }

    /// <summary>Since the last frame.</summary>
    public Vector2 Movement { get; set; }

    public Vector2 PressPosition { get; set; }
    public float PressTime { get; set; }

    /// <summary>What lies under it now.</summary>
    public Hit Hit { get; set; }

    /// <summary>What lay under it when it came down.</summary>
    public Hit PressHit { get; set; }

    /// <summary>Through which the pressed thing is seen; none for a canvas over the screen.</summary>
    public Camera? PressCamera => PressHit.Raycaster is var caster && caster != null ? caster.PointerCamera : null;

    /// <summary>What took the press and will get the release.</summary>
    public SceneObject? Pressed { get; set; }

    /// <summary>What is dragged, once <see cref="IsDragging"/>.</summary>
    public SceneObject? Dragged { get; set; }

    /// <summary>The innermost thing that heard of the pointer's coming.</summary>
    public SceneObject? Entered { get; set; }

    public bool IsDragging { get; set; }

    /// <summary>Whether a drag only begins after the pointer has moved a little.</summary>
    public bool UsesThreshold { get; set; } = true;

    /// <summary>Cleared by whoever wants no click to follow.</summary>
    public bool CanClick { get; set; }

    /// <summary>1, or more when clicks follow each other quickly.</summary>
    public int ClickCount { get; set; }

    public Vector2 Scroll { get; set; }

    /// <summary>Lies on something for one finger that another one has.</summary>
    internal bool IsWaiting { get; set; }

    internal double LastClickTime { get; set; } = double.MinValue;
    internal Vector2 LastClickPosition { get; set; }
    internal SceneObject? LastClicked { get; set; }
    internal SceneObject? ClickTarget { get; set; }
    internal List<SceneObject> Under { get; } = [];
}
