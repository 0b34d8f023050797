/*
 * Carries water between two mouths. Each update asks Look whether anything touches them; if so,
 * Take sets colour and giver from a source or, failing that, from a wet head. The remembered giver
 * is checked again every update, so the tunnel dries as soon as that object has no water. DryOut
 * keeps the old colour, and the visible water is renewed only when wetness or colour has changed.
 */
namespace BriskShuiGuanNew;

/// <summary>Two mouths, its first children: what goes into one comes out of the other.</summary>
public sealed class tunnel : Openings
{
    /// <summary>What one sees of it in the mouths.</summary>
    private ShuiDao[] shown = [];

    [field: NotStored] public bool waterinthis { get; private set; }
    [field: NotStored] public Color watercolor { get; private set; }
    [field: NotStored] public SceneObject? watercameinbecause { get; private set; }

    protected override void OnStart()
    {
        SetOpenings(Transform[0][0], Transform[1][0]);
        shown = Object.GetAllBelow<ShuiDao>(true);
        ShowWater();
    }

    protected override void OnUpdate()
    {
        var had = waterinthis;
        var before = watercolor;
        if (Look()) Take();
        else DryOut();
        if (watercameinbecause != null && !HasWater(watercameinbecause)) DryOut();
        if (had != waterinthis || before != watercolor) ShowWater();
    }

    private void Take()
    {
        foreach (var hit in Met)
        {
            if (hit is not { } met) continue;
            var source = SourceAt(met);
            if (source == null) continue;
            waterinthis = true;
            watercolor = source.startcolor;
            watercameinbecause = source.Object;
            break;
        }

        // Works only while the tunnel is dry: a source found above wins over a head, the first wet
        // head wins over later ones, and a tunnel filled earlier keeps its giver.
        foreach (var hit in Met)
        {
            if (waterinthis || hit is not { } met) continue;
            var head = HeadAt(met);
            if (head != null && head.waterinthis)
            {
                waterinthis = true;
                watercolor = head.watercolor;
                watercameinbecause = head.Object;
            }
        }
    }

    private void DryOut() => (waterinthis, watercameinbecause) = (false, null);

    private void ShowWater()
    {
        foreach (var water in shown)
        {
            water.Color = watercolor;
            water.Object.SetActive(waterinthis);
        }
    }
}
