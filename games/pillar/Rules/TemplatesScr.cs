namespace PillarRace;

/// <summary>What the others make copies of.</summary>
public sealed class TemplatesScr : PillarPart
{
    public SceneObject ballobj = null!;

    /// <summary>The mark of a slot that has its knife, for each side.</summary>
    public SceneObject chacao = null!, chacaoai = null!;

    /// <summary>One for each style.</summary>
    public SceneObject[] daomo = [], daoposui = [];

    /// <summary>Where a knife hits, small and large.</summary>
    public SceneObject huaeff1 = null!, huaeff2 = null!;

    /// <summary>The colours of knives and their trails, the usual one first.</summary>
    public Material[] tuoweiArr = [];

    private readonly List<SceneObject> huohuaeff1 = [], huohuaeff2 = [];

    /// <summary>The styles of both sides are never the same.</summary>
    public int daotye1 { get; private set; }

    public int daotye2 { get; private set; }

    public SceneObject getdao() => daomo[daotye1];

    public SceneObject getdaoai() => daomo[daotye2];

    public SceneObject GetdaoSui() => World.Instantiate(daoposui[daotye1]);

    public SceneObject Geteff1() => Take(huohuaeff1, huaeff1);

    public SceneObject Geteff2() => Take(huohuaeff2, huaeff2);

    protected override void OnCreate()
    {
        Game._templates = this;
        daotye1 = World.Dice.Range(0, daomo.Length);
        daotye2 = World.Dice.Range(0, daomo.Length);
        if (daotye1 == daotye2) daotye1 = (daotye2 + 1) % daomo.Length;
    }

    private SceneObject Take(List<SceneObject> pool, SceneObject template)
    {
        var free = pool.Find(static one => !one.IsSelfActive);
        if (free == null) pool.Add(free = World.Instantiate(template, Transform));
        free.SetActive(true);
        return free;
    }
}
