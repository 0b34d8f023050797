/*
 * Draws the water in one channel as a circle that grows from the inlet and shrinks towards the
 * middle. headofrays calls OpenWater or CloseWater again and again, and only a change of state
 * restarts the circle. OnUpdate then moves the radius and hands it to the material, and
 * GetEntirely tells the next piece when it may fill.
 */
namespace BriskShuiGuanNew;

/// <summary>The water in a piece. It spreads from where it came in, and drains towards the middle.</summary>
public sealed class ShuiDao : Component
{
    private const float First = 0.08f, Draining = 0.6f, Full = 0.95f;

    /// <summary>Units a second.</summary>
    public float Speed = 8;

    /// <summary>Always full.</summary>
    public bool bRoot;

    private Material water = null!;
    private Color color;

    [field: NotStored] public float radius { get; private set; }
    [field: NotStored] public bool bOpen { get; private set; }
    [field: NotStored] public Vector3 NowPos { get; private set; }

    public Color Color
    {
        get => color;
        set
        {
            // May be set before OnStart has made the material; the colour is kept and applied
            // there.
            color = value;
            if (water != null) water.Color = value;
        }
    }

    public void OpenWater(Vector3 pos)
    {
        if (!bOpen)
        {
            NowPos = pos;
            bOpen = true;
            radius = First;
        }
    }

    public void CloseWater()
    {
        if (bOpen)
        {
            NowPos = Transform.Position;
            bOpen = false;
            radius = Draining;
        }
    }

    /// <summary>
    /// Filling from 0.08 to 0.95 at speed 8 takes about 0.11 seconds. bRoot is not considered here,
    /// so headofrays.IsFed tests it separately.
    /// </summary>
    public bool GetEntirely() => bOpen && radius >= Full;

    protected override void OnStart()
    {
        // A copy for each channel, since colour, centre and radius differ between pieces.
        water = (Material)Script.GameCore.Level.BriskShuiGuanNewLevel.Instance!.Water.Copy();
        water.Color = color;
        Get<MeshRenderer>()!.Material = water;
        NowPos = Transform.Position;
    }

    protected override void OnUpdate()
    {
        // Draining runs at a third of the speed. The radius is not clamped: it keeps growing while
        // open and falls below 0 while closed, until the next change of state resets it.
        radius += Clock.Delta * (bOpen ? Speed : Speed / -3);
        water.Values.Set("_MidPosX", NowPos.X);
        water.Values.Set("_MidPosZ", NowPos.Z);
        water.Values.Set("_Radius", bRoot ? 1 : radius);
    }
}
