namespace Zuz.Battle;

/// <summary>What a lasting state looks like on a card.</summary>
public class ParticleBuff : Component
{
    [Flags]
    public enum Effect
    {
        /// <summary>The hero stands still.</summary>
        Frozen = 1,
    }

    public enum Style
    {
        /// <summary>Cut to the window.</summary>
        Stencil,

        /// <summary>In the shape of the place.</summary>
        ReplaceMesh,

        /// <summary>Everywhere.</summary>
        StencilAlways,
    }

    public Effect effects;
    public Style style;

    /// <summary>The highest one is shown.</summary>
    public int priority;

    [NotStored] public List<Material>? materials;

    public void Apply(BattleActorNode node)
    {
        if (!Enabled) return;
        if (style == Style.ReplaceMesh)
        {
            ParticleUtility.ReplaceMeshForNode(Object, node);
        }
        else
        {
            if (materials is null) InstantiateMaterial(Object, materials = []);
            if (style == Style.Stencil) CardUtility.SetupStencil(materials, node.StencilBit);
            else CardUtility.SetupStencil(materials, 255, (int)Comparison.Always);
        }

        SetSpeed(node, 0);
    }

    public void Revert(BattleActorNode node) => SetSpeed(node, 1);

    public void Play()
    {
        if (Enabled && Get<Emitter>() is { } emitter) emitter.Play();
    }

    public void Clear()
    {
        ClearMaterial(materials);
        materials = null;
    }

    public static void InstantiateMaterial(SceneObject obj, List<Material> list)
    {
        foreach (var emitter in obj.GetAllBelow<Emitter>())
            if (emitter.OwnMaterial() is { } own) list.Add(own);
    }

    public static void ClearMaterial(List<Material>? list) => list?.Clear();

    /// <summary>For patches.</summary>
    protected override void OnStart() { }

    /// <summary>Also when a hidden stage comes back: the state goes on.</summary>
    protected override void OnEnable() => Play();

    protected override void OnDestroy() => Clear();

    private void SetSpeed(BattleActorNode node, float speed)
    {
        if ((effects & Effect.Frozen) != 0 && node.card != null && node.card.animator != null) node.card.animator.Speed = speed;
    }
}

/// <summary>Effects in the shape of the place that they are on.</summary>
public static class ParticleUtility
{
    /// <summary>Parts with these tags take the area or the rim of a place.</summary>
    private const string Grid = "Grid", Edge = "Edge";

    public static void ReplaceMeshForNode(SceneObject effect, BattleActorNode node)
    {
        foreach (var emitter in effect.GetAllBelow<Emitter>())
        {
            if (emitter.Object.Tag is not (Grid or Edge)) continue;
            emitter.Mesh = emitter.Object.Tag == Grid ? node.gridMesh : node.edgeMesh;
            // Pictures may begin at any angle; a shape fits its place at one only.
            emitter.Turn = 0;
            emitter.Enabled = emitter.Mesh != null;
        }
    }
}
