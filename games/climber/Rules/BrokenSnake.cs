using System.Runtime.InteropServices;

namespace VoduduvIdevar;

/// <summary>What a blade has cut off. It rolls over and lies still.</summary>
public sealed class BrokenSnake : Component
{
    private readonly SoftChain chain = new();

    public SoftTube bodyRenderer = null!;

    /// <summary>The parts are its children, after the first.</summary>
    public Transform root = null!;

    public Curve bodyRadiusCurve = Curve.Constant(1);
    public float bodyRadius = 0.35f;

    private bool isInit;

    public void InitSnakeBody(float distance)
    {
        chain.Distance = distance;
        for (var i = 1; i < root.ChildCount; i++)
            if (root[i].Object.Get<SnakeBody>() is { } part) chain.Nodes.Add(part.Node);
        foreach (var (i, node) in chain.Nodes.Index()) node.Velocity += new Vector3(0, 3.5f, i % 2 == 0 ? 1 : -1);
        // What is left of the parts is seen, and touches nothing any more.
        while (root.ChildCount > 1) root[1].Object.DestroyNow();
        isInit = chain.Nodes.Count > 0;
        if (chain.Nodes.Count == 1)
            chain.Nodes.Add(new() { Place = chain.Nodes[0].Place + new Vector3(0, 0, 0.3f), Last = chain.Nodes[0].Place, Radius = chain.Nodes[0].Radius });
    }

    protected override void OnFixedUpdate()
    {
        if (isInit) chain.Step(World, Clock.FixedStep);
    }

    protected override void OnLateUpdate()
    {
        if (!isInit) return;
        bodyRenderer.Anchors.Clear();
        foreach (var node in chain.Nodes) bodyRenderer.Anchors.Add(Vector3.Lerp(node.Last, node.Place, Clock.StepShare));
        var count = bodyRenderer.RingCount;
        CollectionsMarshal.SetCount(bodyRenderer.Radii, count);
        for (var i = 0; i < count; i++) bodyRenderer.Radii[i] = bodyRadiusCurve.At(i / (float)count) * bodyRadius;
    }
}
