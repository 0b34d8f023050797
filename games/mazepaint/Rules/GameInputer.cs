namespace DiviveZeri.Doderezorar;

/// <summary>Where the finger was at a moment.</summary>
public readonly record struct TimePosition(float time, Vector2 position);

/// <summary>Follows the finger, and knows how far it has come in the last moments.</summary>
public sealed class GameInputer(World world)
{
    private const float HistoryTime = 0.2f;

    private readonly Queue<TimePosition> m_HistoryPosition = new();

    public bool On { get; private set; }

    /// <summary>In this frame.</summary>
    public bool Down { get; private set; }

    /// <inheritdoc cref="Down"/>
    public bool Up { get; private set; }

    public Vector2 Position { get; private set; }

    /// <summary>Where the finger was a fifth of a second ago. What is older is forgotten.</summary>
    public Vector2 HistoryPosition
    {
        get
        {
            var oldest = Position;
            while (m_HistoryPosition.TryPeek(out var sample))
            {
                oldest = sample.position;
                if (world.Clock.Time - sample.time < HistoryTime) break;
                m_HistoryPosition.Dequeue();
            }

            return oldest;
        }
    }

    public Vector2 Offset => Position - HistoryPosition;

    /// <summary>Once in each frame. A quick swipe may be over in the one after the touch.</summary>
    public void Update()
    {
        var input = world.Input;
        if (input.WentDown)
        {
            Reset();
            Note(input.Way[0]);
        }

        Down = input.WentDown;
        On = input.IsHeld && !input.WentDown;
        Up = input.WentUp;
        if (On || Up) Note(input.Position);

        void Note(Vector2 place) => m_HistoryPosition.Enqueue(new((float)world.Clock.Time, Position = place));
    }

    public void Reset()
    {
        On = false;
        Down = false;
        Up = false;
        Position = default;
        m_HistoryPosition.Clear();
    }
}
