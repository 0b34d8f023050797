/*
 * Sets up a level and holds the layer and tag tables that its rules compare against. Begin
 * arranges the layers before handing over to the base class, and OnEnd passes a loss on to
 * GameManager.
 */
namespace VedivavAzo;

/// <summary>A boy of rubber climbs by his hands and feet, up to his hat.</summary>
public sealed class VedivavAzoEnter : GameEntry<VedivavAzoEnter>
{
    private string prompt1 = "拖动四肢进行移动", prompt2 = "按住机关控制延长手";

    /// <summary>
    /// An empty text is ignored and the former one stays.
    /// </summary>
    public string promptStr1 { get => prompt1; set => prompt1 = value is "" ? prompt1 : value; }

    public string promptStr2 { get => prompt2; set => prompt2 = value is "" ? prompt2 : value; }

    protected override string[] AssetsOf(int level) => [$"divivezeri/vedivavazo/prefab/levelcomponents/level{level}.prefab"];

    protected override SceneObject Begin(World world, EngineObject[] assets)
    {
        LayerManager.Arrange(world.Layers);
        return base.Begin(world, assets);
    }

    protected override void OnEnd(bool won)
    {
        // Only a loss is passed on, as FinishPoint reports success itself; the manager may be
        // missing or destroyed by then.
        if (!won && GameManager.Instance is { IsDestroyed: false } game) game.GameFailed();
    }
}

/// <summary>Who touches whom.</summary>
public static class LayerManager
{
    public const int HeadAndBody = 12, Limb = 13, Boundary = 14, Prop = 15;

    /// <summary>What a hand feels round itself, what it hangs on, and what keeps him in the picture.</summary>
    public const int Feeler = 16, Rope = 17, Edge = 18;

    private const int Walls = 0;

    /// <summary>
    /// The lower number must stand first, because Arrange asks in that order only; a pair written
    /// the other way round would never match.
    /// </summary>
    private static readonly HashSet<(int, int)> Pairs =
    [
        (Walls, HeadAndBody), (Walls, Limb), (Walls, Prop), (Limb, Boundary), (Boundary, Prop), (Prop, Prop), (Boundary, Feeler), (Prop, Feeler),
        (HeadAndBody, Edge), (Limb, Edge),
    ];

    /// <summary>
    /// Sets each pair among 12 to 18, and each of these with 0. What is not listed is switched off:
    /// limbs pass through each other, while props collide.
    /// </summary>
    public static void Arrange(Layers layers)
    {
        for (var one = HeadAndBody; one <= Edge; one++)
        {
            layers.SetTouch(Walls, one, Pairs.Contains((Walls, one)));
            for (var other = one; other <= Edge; other++) layers.SetTouch(one, other, Pairs.Contains((one, other)));
        }
    }
}

public static class TagManager
{
    public const string Head = "tag2", BreakWood = "tag3", Gun = "tag4", Enemy = "tag6", Bubble = "tag7", Key = "tag8", Zhuanzi = "tag9", MoveWood = "tag10";
}
