namespace Zuz.Battle;

/// <summary>A blow for one target alone.</summary>
[Stored]
public class BattleActorMoveAttackCfg
{
    public int targetLayoutPos;
    public MoveAttackConfig moveAttackConfig = new();
}

/// <summary>A place on the stage: the window that a card looks out of, its bars, and where effects find it.</summary>
public class BattleActorNode : Component
{
    [Flags]
    public enum Flag
    {
        UseRayBackground = 1,
        ManualBound = 2,
    }

    [Flags]
    public enum ActorNodeResetting
    {
        HideBg = 1,
    }

    /// <summary>Sorting orders that belong to each rank.</summary>
    public const int OrderWindow = 1000;

    public Flag flags;
    [NotStored] public ActorNodeResetting resetFlag;
    public BattleActorManager? manager;

    /// <summary>The stencil's bit of its window.</summary>
    public int MaskID;

    /// <summary>The window. What hangs first below it is drawn over the card.</summary>
    public SceneObject? Mask;

    public BattleHud? Hud;

    /// <summary>The area that a picture of the whole place shows.</summary>
    public SceneObject? Frame;

    public int defaultActorMoveAttackId;
    public List<BattleActorMoveAttackCfg> actorMoveAttackCfg = [];

    /// <summary>Towards the other side.</summary>
    public Vector3 torward;

    public NodeSnapshotManager? snapshotManager;

    /// <summary>Parts of a card that are seen here, and those that the window cuts.</summary>
    public int showLayer = -1;

    public int maskedLayer = -1;

    /// <summary>What a card is fitted into, in its own space, with <see cref="Flag.ManualBound"/>.</summary>
    public Bounds bounds;

    public Transform? row;
    public Transform? area;
    public Mesh? gridMesh;
    public Mesh? edgeMesh;
    public BubbleStyle bubbleStyle;

    /// <summary>Higher ranks lie in front.</summary>
    public int order;

    /// <summary>How much of a change of size it takes part in.</summary>
    public float scaleAttenuation = 1;

    [NotStored] public int Position = -1;
    [NotStored] public Card? card;
    [NotStored] public Card? backgroundCard;
    [NotStored] public Role? role;

    /// <summary>Corners and triangles of the window on the stage.</summary>
    [NotStored] public Vector2[] vb = [];

    [NotStored] public int[] ib = [];

    /// <summary>What moves this place just now.</summary>
    internal readonly List<TransformAnimationBehaviour> Movers = [];

    /// <summary>By which skills its hero is out of his card just now.</summary>
    internal readonly List<JumpoutBehaviour> Leaps = [];

    public bool manualBound => (flags & Flag.ManualBound) != 0;

    public Bounds gridBounds => Window is { IsDestroyed: false } window ? window.Bounds : default;

    public Bounds aligmentBounds =>
        manualBound ? default(Bounds).With(Transform.ToWorld(bounds.Min)).With(Transform.ToWorld(bounds.Max)) : gridBounds;

    /// <summary>The bit as it stands in the stencil.</summary>
    public int StencilBit => 1 << (MaskID % 32);

    private MeshRenderer? Window => Mask == null ? null : Mask.Get<MeshRenderer>();

    public void AttachActor(SceneObject actor)
    {
        card = actor.GetOrAdd<Card>();
        card.FindParts();
        card.SetupTransform(aligmentBounds, Transform);
        card.SetupStencil(StencilBit, maskedLayer);
        card.SetupLayer(showLayer);
    }

    public void AutoAssignRenderOrder()
    {
        if (manager == null || card == null) return;
        card.RevertSortingOrderOffset();
        card.GetSortingOrderRange(out _, out var highest);
        card.SetupSortingOrderOffset(order * OrderWindow);
        if (Mask != null && Mask.Transform.ChildCount > 0 && Mask.Transform[0].Get<MeshRenderer>() is { } over)
            over.Order = order * OrderWindow + highest + 1;
    }

    public void ResetRenderOrder()
    {
        if (card != null) card.RevertSortingOrderOffset();
    }

    public void DettachActor()
    {
        if (card == null) return;
        card.Object.SetActive(true);
        card.Transform.LocalPosition = default;
        card.Transform.LocalScale = Vector3.One;
        card = null;
    }

    /// <summary>For patches.</summary>
    public void Clear() { }

    /// <summary>Window and bars change along.</summary>
    public void SetScale(float scale)
    {
        var size = new Vector3((scale - 1) * scaleAttenuation + 1);
        Transform.LocalScale = size;
        if (Mask != null) Mask.Transform.LocalScale = size;
        if (Hud != null) Hud.SetScale(size);
    }

    public void SetBackground(SceneObject? bg)
    {
        if (bg == null) return;
        backgroundCard = bg.GetOrAdd<Card>();
        backgroundCard.FindParts();
        bg.Transform.SetParent(Transform);
        bg.Transform.LocalPosition = default;
        backgroundCard.SetupStencil(StencilBit, -1);
    }

    public void ClearBackground()
    {
        if (backgroundCard != null) backgroundCard.SetupStencil(1, 0);
    }

    public void NotifyDead()
    {
        if (card != null) card.Object.SetActive(false);
        MarkResetting(ActorNodeResetting.HideBg);
    }

    public void NotifyRevive()
    {
        if (card != null) card.Object.SetActive(true);
    }

    /// <summary>Whether a point of the stage lies in its window.</summary>
    public bool Intersect(Vector2 pos)
    {
        for (var i = 0; i + 2 < ib.Length; i += 3)
            if (PointInTriangle(pos, vb[ib[i]], vb[ib[i + 1]], vb[ib[i + 2]])) return true;
        return false;
    }

    public bool PointInTriangle(Vector2 pt, Vector2 v1, Vector2 v2, Vector2 v3)
    {
        var d1 = sign(pt, v1, v2);
        var d2 = sign(pt, v2, v3);
        var d3 = sign(pt, v3, v1);
        return !((d1 < 0 || d2 < 0 || d3 < 0) && (d1 > 0 || d2 > 0 || d3 > 0));
    }

    public float sign(Vector2 p1, Vector2 p2, Vector2 p3) => (p1.X - p3.X) * (p2.Y - p3.Y) - (p2.X - p3.X) * (p1.Y - p3.Y);

    public void Reset()
    {
        if (card != null) card.Reset();
        resetFlag = 0;
    }

    public void MarkResetting(ActorNodeResetting resetting)
    {
        if (resetting != ActorNodeResetting.HideBg) Log.Error($"unsupported ActorNodeResetting type:{resetting}");
        resetFlag |= resetting;
    }

    protected override void OnStart()
    {
        if (Window is not { Mesh: { } shape } window) return;
        var place = window.Transform;
        vb = [.. shape.Positions.Select(corner => place.ToWorld(corner)).Select(corner => new Vector2(corner.X, corner.Y))];
        ib = [.. shape.Triangles];
    }
}

/// <summary>Shows a hero on a screen outside of battles, where he sways a little.</summary>
public class UIActorNode : BattleActorNode
{
    private const string Model = "BattleActorModel", Effect = "BattleActorEffect", Ground = "BattleActorModelBg";

    /// <summary>Degrees.</summary>
    public float maxAngleX = 2, maxAngleY = 5, maxAngleZ = 1;

    /// <summary>Of the swing, in radians a second.</summary>
    public float speed = MathF.PI / 2;

    public bool allowRotate = true;
    public List<SceneObject?> Backgrounds = [];

    public void SetMaskScale(float x, float y)
    {
        if (Mask != null) Mask.Transform.LocalScale = new(x, y, 1);
    }

    /// <summary>The whole picture, or the bare figure, which stands still.</summary>
    public void SetBackgroudActive(bool enable)
    {
        (showLayer, maskedLayer, allowRotate) = enable ? (-1, -1, true) : (World.Layers.Mask(Model, Effect), 0, false);
        if (!enable) Transform.Rotation = Quaternion.Identity;
    }

    public void SetMaskEnable(bool enable) => maskedLayer = enable ? -1 : 0;

    public void SetEffectEnable(bool enable) => showLayer = enable ? -1 : World.Layers.Mask(Model, Ground);

    /// <param name="index">Below 0 hides all of them.</param>
    public void SetBackgroundActive(int index)
    {
        for (var i = 0; i < Backgrounds.Count; i++)
            if ((index < 0 || i == index) && Backgrounds[i] is { IsDestroyed: false } shown) shown.SetActive(index >= 0);
    }

    public void AttackTrigger(bool play)
    {
        if (play) StartRoutine(PlayAnimation(), rests: true);
    }

    /// <summary>He comes in.</summary>
    public System.Collections.IEnumerator PlayAnimation()
    {
        yield return null;
        if (card != null && card.animator != null) card.animator.Trigger("chuchang");
    }

    /// <summary>For patches, like the next one.</summary>
    public void RealesTexure() { }

    protected override void OnStart() { }

    protected override void OnUpdate()
    {
        if (card != null && allowRotate)
            Transform.Rotation = Rotation.FromEuler(new Vector3(maxAngleX, maxAngleY, maxAngleZ) * (float)Math.Sin(Clock.Seconds * speed));
    }
}
