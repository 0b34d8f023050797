namespace ZiredozEdarazEnter;

/// <summary>A cell of the honeycomb.</summary>
public sealed class Square : Component
{
    public int row, col;

    /// <summary>How far its row is shifted to the right.</summary>
    public float offset;

    private Ball? busy;

    /// <summary>The ball it holds.</summary>
    public Ball? Busy
    {
        get => busy == null ? null : busy;
        set
        {
            busy = value;
            if (value != null) value.square = this;
        }
    }
}
