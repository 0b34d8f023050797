namespace RazoRadidEnter;

/// <summary>Shows an arrow at the edge for each opponent who is out of sight, with his face.</summary>
public sealed class DirProxy : Component
{
    private const float Margin = 50;

    private readonly List<DirItemView> itemProxyList = [];
    private Transform transListParent = null!;
    private SceneObject dir = null!;
    private float wide, heigh;

    /// <summary>How far from the middle the edge of a room of some half size lies in a direction; 0 is up.</summary>
    public static float DistanceAt(float angle, float wide, float heigh)
    {
        var (sin, cos) = MathF.SinCos(angle * MathF.PI / 180);
        return MathF.Min(wide / MathF.Max(MathF.Abs(sin), 1e-6f), heigh / MathF.Max(MathF.Abs(cos), 1e-6f));
    }

    protected override void OnCreate()
    {
        transListParent = Transform;
        dir = Transform.Find("dir")!.Object;
        dir.SetActive(false);
    }

    protected override void OnEnable()
    {
        Send.RegisterMsg(SendType.ShowNearEnemy, OnShowNearEnemy);
        Send.RegisterMsg(SendType.HideNearEnemy, OnHideNearEnemy);
    }

    protected override void OnDisable()
    {
        Send.UnregisterMsg(SendType.ShowNearEnemy, OnShowNearEnemy);
        Send.UnregisterMsg(SendType.HideNearEnemy, OnHideNearEnemy);
    }

    private void OnShowNearEnemy(object[] values) => ShowDir((List<float>)values[0], values is [_, List<string> names] ? names : []);

    private void OnHideNearEnemy(object[] values) => ClearData(0);

    private void ShowDir(List<float> angles, List<string> names)
    {
        wide = ((Rectangle)Transform).Width / 2 - Margin;
        heigh = ((Rectangle)Transform).Height / 2 - Margin;
        for (var i = 0; i < angles.Count; i++)
        {
            if (i == itemProxyList.Count) itemProxyList.Add(new(World.Instantiate(dir, transListParent)));
            itemProxyList[i].SetData(i < names.Count ? names[i] : "");
            SetPos(itemProxyList[i], angles[i]);
        }

        ClearData(angles.Count);
    }

    private void SetPos(DirItemView arrow, float angle) => arrow.Point(angle, DistanceAt(angle, wide, heigh));

    private void ClearData(int from)
    {
        for (var i = from; i < itemProxyList.Count; i++) itemProxyList[i].ClearData();
    }
}

/// <summary>One arrow: it turns about the middle of the screen, and what it shows lies at the edge.</summary>
public sealed class DirItemView
{
    private readonly SceneObject itemGo;
    private readonly Rectangle dirRT, iconRT;
    private readonly Image imgFace;
    private string shown = "";

    public DirItemView(SceneObject item)
    {
        itemGo = item;
        dirRT = (Rectangle)item.Transform;
        iconRT = (Rectangle)dirRT.Find("imgArrow")!;
        imgFace = Util.GetChildControl<Image>(item, "imgArrow/face/imgFace")!;
    }

    /// <param name="name">Whom it points to.</param>
    public void SetData(string name)
    {
        if (!itemGo.IsSelfActive) itemGo.SetActive(true);
        if (shown == name) return;
        shown = name;
        ToolMgr.Instance.SetSprite(imgFace, name.Replace("(Clone)", ""), "Avatar");
    }

    /// <summary>The face stays upright.</summary>
    internal void Point(float angle, float distance)
    {
        Util.SetRotZ(itemGo, angle);
        iconRT.AnchoredPosition = iconRT.AnchoredPosition with { Y = distance };
        Util.SetRotZ(imgFace.Object.Parent!, -angle);
    }

    public void ClearData()
    {
        if (itemGo.IsSelfActive) itemGo.SetActive(false);
    }
}
