using Toys;
using zezoraridadadude.look;

namespace Content.MobGame;

/// <summary>A way over deep water or fire, what lies beside it, and what one sees far off. Each piece of track is made for all lands at once.</summary>
internal abstract class MobLand(Land land)
{
    /// <summary>Half of the way's width.</summary>
    public const float Half = 6.5f;

    protected const float SeaDepth = -5.5f, SeaHalf = 75;

    private const float Row = 3.4f;

    public static readonly MobLand[] All = [new MobVolcanoes(), new MobFjord(), new MobRiver()];

    public abstract string Song { get; }

    /// <summary>A floor with a kerb on both sides.</summary>
    /// <param name="gap">-1 or 1: there the middle rows are missing on that side.</param>
    public static void AddWay(Place root, float near, float far, int gap = 0)
    {
        for (var side = -1; side <= 1; side += 2)
            root.Group("Kerb").At(side * (Half + 2), 0, (near + far) / 2)
                .Zone(new(4, 2, far - near), new(0, 1, 0)).With<Railing>();
        var rows = (int)MathF.Round((far - near) / Row);
        var step = (far - near) / rows;
        foreach (var land in All)
            land.In(root).Sculpt("Way", way =>
            {
                for (var row = 0; row < rows; row++)
                {
                    var z = near + (row + .5f) * step;
                    var isGap = gap != 0 && MathF.Abs(z - (near + far) / 2) < Row;
                    for (var side = -1; side <= 1; side += 2)
                        if (isGap && side == gap) land.AddHole(way, side * Half / 2, z, step);
                        else land.AddFloor(way, side, row, z, step);
                }
            }, .9f);
    }

    public static void AddSea(Place root, float near, float far, int seed)
    {
        foreach (var land in All) land.MakeSea(land.In(root), near, far, new Random(seed));
    }

    /// <summary>All that is too far away to come nearer.</summary>
    public static void AddHorizon(Place root, float z)
    {
        foreach (var land in All) land.MakeHorizon(land.In(root), z);
    }

    /// <summary>What stands behind the towers.</summary>
    public static void AddEnd(Place root)
    {
        foreach (var land in All) land.MakeEnd(land.In(root));
    }

    /// <summary>What has settled on a gate.</summary>
    /// <param name="low">Where its board begins; it ends at the upper edge.</param>
    public static void AddGateTrim(Place gate, float wide, float low, float top)
    {
        foreach (var land in All) land.DressGate(land.In(gate), wide / 2 - .3f, low, top);
    }

    /// <summary>What has settled on a tower's head.</summary>
    public static void AddTowerTrim(Place head)
    {
        foreach (var land in All) land.DressTower(land.In(head));
    }

    public Place In(Place root) => root.Group($"{land}").With<LandPart>(part => part.Land = land);

    /// <summary>One side of a row, its kerb, and what carries it.</summary>
    protected abstract void AddFloor(ToyBuilder way, int side, int row, float z, float step);

    /// <summary>Where the floor has fallen in.</summary>
    protected abstract void AddHole(ToyBuilder way, float x, float z, float step);

    protected abstract void MakeSea(Place root, float near, float far, Random dice);

    protected abstract void MakeHorizon(Place root, float z);

    protected virtual void MakeEnd(Place root) { }

    protected virtual void DressGate(Place gate, float side, float low, float top) { }

    protected virtual void DressTower(Place head) { }

    protected static float Side(Random dice, float near, float far) => (dice.Next(2) * 2 - 1) * float.Lerp(near, far, dice.NextSingle());

    /// <summary>What flows there, with waves on it.</summary>
    /// <param name="reach">So far aside there are waves.</param>
    /// <param name="turn">Of the waves; without it they lie across.</param>
    protected static void AddSurface(ToyBuilder sea, float near, float far, Random dice, ToyColor color, ToyColor crest, int waves,
        float reach = 60, float turn = 0)
    {
        sea.Box(2 * SeaHalf, .2f, far - near, 0).At(0, SeaDepth, (near + far) / 2).Light(color);
        for (var i = 0; i < waves; i++)
        {
            var x = Side(dice, 9, reach);
            var z = float.Lerp(near + 1, far - 1, dice.NextSingle());
            var wide = .8f + 1.6f * dice.NextSingle();
            sea.Ribbon(.2f, .02f, (-wide, 0, 0), (-wide / 2, 0, .25f), (0, 0, 0), (wide / 2, 0, .25f), (wide, 0, 0)).Turn(y: turn).At(x, SeaDepth + .13f, z)
                .Light(crest);
        }
    }

    /// <summary>Shapes without a shadow: far away, or flat on the water.</summary>
    protected static Place Flatly(Place root, string name, Action<ToyBuilder> recipe, float detail = .8f)
    {
        var made = root.Sculpt(name, recipe, detail);
        made.Object.Get<MeshRenderer>()!.CastsShadow = false;
        return made;
    }
}
