namespace ZizuVere;

/// <summary>A part of the course: a field of snow, or what lies between two fields.</summary>
public sealed class Stretch : Component
{
    /// <summary>How far beside a way one may come to it, and walk on it.</summary>
    private const float Reach = 1.1f, OnWay = 0.35f, Edge = 0.01f;

    public float From, To;

    /// <summary>Half of what one can run on.</summary>
    public float HalfWidth = 4;

    /// <summary>How high it begins and ends.</summary>
    public float Low, High;

    /// <summary>Ways to be built over it, one for each racer. None on a field.</summary>
    public List<GiveItem> Ways = [];

    /// <summary>What carries somebody over it.</summary>
    public List<JiGuan> Rides = [];

    public bool IsField => Ways.Count == 0;

    public float Middle => (From + To) / 2;

    public GiveItem? WayOf(Racer racer) => Ways.Find(way => way.itemColor == racer.color);

    public float HeightAt(float z) => Maths.Blend(Low, High, Math.Clamp((z - From) / (To - From), 0, 1));

    /// <summary>Where somebody comes to who runs from here to there: nobody leaves the snow but over a finished way of one's own.</summary>
    public Vector2 Keep(Racer racer, Vector2 there)
    {
        var over = GameManagerZizuVere.Instance!.At(there.Y);
        var middle = over.WayOf(racer) is { IsDone: true } way ? way.Transform.Position.X : float.PositiveInfinity;
        if (over != this && !over.IsField && MathF.Abs(there.X - middle) > Reach)
        {
            over = this;
            there.Y = Math.Clamp(there.Y, From + Edge, To - Edge);
        }

        if (!over.IsField && float.IsFinite(middle)) there.X = Math.Clamp(there.X, middle - OnWay, middle + OnWay);
        else there = new(Math.Clamp(there.X, -over.HalfWidth, over.HalfWidth), Math.Max(there.Y, over.From + Edge));
        return there;
    }
}
