namespace BriskShuiGuanNew;

/// <summary>Gives water of a colour to whatever touches its openings.</summary>
public sealed class waterstart : Openings
{
    private const int PaintedParts = 4;

    public Color startcolor;

    /// <summary>Something touches it.</summary>
    [field: NotStored] public bool waterinthis { get; private set; }

    [field: NotStored] public ShuiDao waterpath { get; private set; } = null!;

    protected override void OnStart()
    {
        var root = Transform.Parent!;
        root.Object.Name = SourceName;
        var painted = root[1];
        for (var i = 0; i < PaintedParts && i < painted.ChildCount; i++) painted[i].Get<Renderer>()!.Values.Set("_Color", startcolor);
        waterpath = root[0][0].Get<ShuiDao>()!;
        waterpath.Color = startcolor;
        SetOpenings([.. Transform]);
    }

    protected override void OnUpdate()
    {
        if (!Look())
        {
            waterinthis = false;
            return;
        }

        foreach (var hit in Met)
        {
            if (hit is not { } met) continue;
            if (IsOpening(met)) waterinthis = true;
            else if (Count == 2) waterinthis = false;
            // Of two openings the first that meets something decides; of one or three any may fill it.
            if (Count == 2) break;
        }
    }
}
