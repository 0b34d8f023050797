namespace LimbFight;

/// <summary>Keeps how far each limb of somebody is drawn away from where the film wants it.</summary>
public sealed class IKController : Component
{
    public RubberBody ik = null!;

    /// <summary>Of the hero: what may be drawn. Of others: what is aimed at.</summary>
    public List<Effector> avaiableIKList = [];

    /// <summary>For levels that set it: a rubber body is posed anew in every frame.</summary>
    public float delayFixTransforms = 0.1f;

    private readonly List<IKNode> mIKNodeList = [];

    /// <summary>Draws a limb to a place.</summary>
    public void SetIKPosition(Effector effector, Vector3 position)
    {
        if (Find(effector) is { } node) node.offset = position - ik.PlaceOf(effector);
    }

    public Vector3 GetIKPosition(Effector effector) => Find(effector)?.position ?? default;

    /// <summary>Lets all limbs glide back.</summary>
    public void Recover(float delta)
    {
        foreach (var node in mIKNodeList) node.offset = Vector3.Lerp(node.offset, default, Math.Clamp(delta, 0, 1));
    }

    protected override void OnStart()
    {
        if (ik == null) ik = Get<RubberBody>()!;
        if (ik == null)
        {
            Log.Error($"{Name} has no {nameof(RubberBody)}.");
            Enabled = false;
            return;
        }

        ik.BeforeSolve += OnIKModifyOffset;
        ik.AfterSolve += OnPostUpdate;
        foreach (var effector in avaiableIKList) mIKNodeList.Add(new(effector));
    }

    protected override void OnDestroy()
    {
        if (ik == null) return;
        ik.BeforeSolve -= OnIKModifyOffset;
        ik.AfterSolve -= OnPostUpdate;
    }

    private void OnIKModifyOffset()
    {
        foreach (var node in mIKNodeList) ik.Draw(node.ikName, node.offset);
    }

    private void OnPostUpdate()
    {
        foreach (var node in mIKNodeList) node.position = ik.BoneOf(node.ikName).Position;
    }

    private IKNode? Find(Effector effector)
    {
        foreach (var node in mIKNodeList)
            if (node.ikName == effector) return node;
        return null;
    }

    private sealed class IKNode(Effector name)
    {
        public readonly Effector ikName = name;
        public Vector3 position, offset;
    }
}
