namespace BriskShuiGuanNew;

/// <summary>
/// A piece of pipe. It takes water from a neighbour, lets its own channel fill as soon as that of the neighbour is full, and keeps the water as long
/// as the neighbour has some and it touches anything at all. A piece with a single opening waters a tree.
/// </summary>
public sealed class headofrays : Openings
{
    private const int TreePlace = 2;
    private const int BehindWater = 3000, BeforeWater = 3002;

    /// <summary>Of the channel while it is dry; then that of the last water in it.</summary>
    public Color nowatercolor = Color.White;

    /// <summary>Gives the water that the tree needs.</summary>
    public waterstart? sourceofwaterforcolor;

    /// <summary>Drawn over the water while there is some.</summary>
    public List<Material> maskMaterials = [];

    private const float Shudder = 0.7f;

    private List<FlowerAnimation> flowers = [];
    private Transform? dream;
    private bool isDisgusted;

    [field: NotStored] public ShuiDao waterpath { get; private set; } = null!;
    [field: NotStored] public Color watercolor { get; private set; }
    [field: NotStored] public bool waterinthis { get; private set; }

    /// <summary>Where its water comes from: a source, or the head of another piece.</summary>
    [field: NotStored] public SceneObject? watercameinbecause { get; private set; }

    [field: NotStored] public Vector3 WaterCameInPos { get; private set; }
    [field: NotStored] public SceneObject? tree { get; private set; }
    [field: NotStored] public Color watercolorthisneeds { get; private set; }

    /// <summary>The tree is not in bloom.</summary>
    [field: NotStored] public bool sender { get; private set; } = true;

    private bool IsTree => Count == 1;

    private static checker Checker => Script.GameCore.Level.BriskShuiGuanNewLevel.Instance!.Checker!;

    /// <summary>Where its water runs, from the source to here.</summary>
    public List<Vector3> WayOfWater()
    {
        const int Longest = 60;
        var way = new List<Vector3> { Transform.Parent!.Position };
        for (var from = watercameinbecause; from != null && way.Count < Longest; from = from.Get<headofrays>() is { } head ? head.watercameinbecause : null)
            way.Insert(0, from.Transform.Position);
        return way;
    }

    public void OpenMask() => SetMask(BeforeWater);

    public void CloseMask() => SetMask(BehindWater);

    protected override void OnCreate() => flowers = [.. Transform.Parent!.Object.GetAllBelow<FlowerAnimation>()];

    protected override void OnStart()
    {
        SetOpenings([.. Transform]);
        if (IsTree)
        {
            tree = Transform.Parent![TreePlace].Object;
            dream = Transform.Parent.Find("Dream");
            Checker.nooftrees++;
            watercolorthisneeds = sourceofwaterforcolor!.startcolor;
        }

        waterpath = Transform.Parent![0][0].Get<ShuiDao>()!;
        waterpath.Color = nowatercolor;
    }

    protected override void OnUpdate()
    {
        if (Look())
        {
            TakeFromSource();
            TakeFromNeighbours();
            if (IsTree && sender && waterinthis && waterpath.Color == watercolorthisneeds && IsFed()) Bloom();
        }
        else
        {
            DryOut();
        }

        if (IsTree && !sender && !waterinthis) Wither();
        if (IsTree) Taste();
        if (watercameinbecause != null && !HasWater(watercameinbecause)) DryOut();
        if (!waterinthis)
        {
            waterpath.CloseWater();
            return;
        }

        if (!IsFed()) return;
        OpenMask();
        waterpath.OpenWater(WaterCameInPos);
        waterpath.Color = nowatercolor = watercolor;
    }

    private void TakeFromSource()
    {
        foreach (var hit in Met)
        {
            if (hit is not { } met) continue;
            var source = SourceAt(met);
            if (source == null) continue;
            Take(source.startcolor, source.Object, met);
            return;
        }
    }

    private void TakeFromNeighbours()
    {
        foreach (var hit in Met)
        {
            if (waterinthis || hit is not { } met) continue;
            var passage = TunnelAt(met);
            var other = HeadAt(met);
            if (passage != null && passage.waterinthis) Take(passage.watercolor, passage.watercameinbecause!, met);
            else if (other != null && other.waterinthis) Take(other.watercolor, other.Object, met);
        }
    }

    private void Take(Color color, SceneObject from, in RayHit at)
    {
        watercolor = color;
        waterpath.Color = color;
        waterinthis = true;
        WaterCameInPos = at.Object.Transform.Position;
        watercameinbecause = from;
    }

    private void DryOut()
    {
        waterpath.Color = nowatercolor;
        waterinthis = false;
        watercameinbecause = null;
    }

    /// <summary>Whether the water has come to the end of the piece before this one.</summary>
    private bool IsFed()
    {
        if (watercameinbecause == null) return false;
        var head = watercameinbecause.Get<headofrays>();
        return head == null || head.waterpath.bRoot || head.waterpath.GetEntirely();
    }

    /// <summary>Somebody else's water: it shudders, once.</summary>
    private void Taste()
    {
        var isWrong = waterinthis && watercolor != watercolorthisneeds && IsFed();
        if (isWrong && !isDisgusted)
        {
            tree!.Transform.ShakeTurn(new(0, 24, 0), Shudder, 8);
            AudioManager.Instance.Play("brr");
        }

        isDisgusted = isWrong;
    }

    private void Bloom()
    {
        if (dream != null) dream.Object.SetActive(false);
        sender = false;
        Checker.connectingtrees++;
        Checker.match();
        tree!.Transform[0].Get<Animator>()!.Trigger("scaleup");
        foreach (var flower in flowers) flower.Open();
        AudioManager.Instance.Play("treebloom");
    }

    private void Wither()
    {
        if (dream != null) dream.Object.SetActive(true);
        sender = true;
        Checker.connectingtrees--;
        tree!.Transform[0].Get<Animator>()!.Trigger("scaledown");
        foreach (var flower in flowers) flower.Close();
    }

    private void SetMask(int queue)
    {
        foreach (var material in maskMaterials) material.Queue = queue;
    }
}
