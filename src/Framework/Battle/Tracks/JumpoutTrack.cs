using Zuz.Base;
using Zuz.Battle;

/// <summary>A second picture of the hero leaps out of the card, larger than life.</summary>
[NotPatchable]
public class JumpoutTrack : NodeTrack;

[NotPatchable]
public class JumpoutClip : NodeClip<JumpoutBehaviour>;

[Stored]
[NotPatchable]
public class JumpoutBehaviour : NodeBehaviour
{
    [Stored]
    public struct Param()
    {
        public Curve alphaCurve = Curve.Constant(1);
        public int alphaLayer = -1;
        public Curve scaleCurve = Curve.Constant(1);
        public float scaleFactor = 1;

        /// <summary>A motion, and the share of the clip after which it begins.</summary>
        public string animatorTrigger = "";

        public float animationDelay;
    }

    /// <summary>The card, and the one who has left it.</summary>
    public Param inner = new();

    public Param outter = new();
    public int jumpoutLayer = -1;

    private Card? jumperCard;

    /// <summary>The card he has left. Its place may be empty before he is back.</summary>
    private Card? realCard;

    private bool innerAnimated;
    private bool outterAnimated;
    private Vector3 pos;

    /// <summary>Of the place, which the card that stays behind changes along.</summary>
    private Vector3 size;

    private Transform? jumpout;
    private bool bDisposed;
    private bool bUseCache;

    private BattleJumpoutManager? Manager =>
        node == null || node.manager == null || node.manager.hub == null || node.manager.hub.jumpoutManager == null ? null
            : node.manager.hub.jumpoutManager;

    public override void OnGraphStart(Playable playable)
    {
        bUseCache = node != null && node.role is { res.Length: > 0 };
        if (node == null || node.card == null || Manager is not { IsDestroyed: false } manager) return;
        jumpout = manager.AllocJumpoutNode();
        // It is still as small as the last one was when he was back in his card.
        jumpout.LocalScale = Vector3.One;
        jumpout.Position = pos = node.Transform.Position;
        size = node.Leaps is [var other, ..] ? other.size : node.Transform.LocalScale;
        node.Leaps.Add(this);
        if (!bUseCache)
        {
            InitJumperCard(node.World.Instantiate(node.card.Object), manager);
            return;
        }

        GameObjectPool.GetAsyncWithCache(CachedGameObjectPool.Cached_Type_Character, node.role!.res!, "", made =>
        {
            if (made is not SceneObject actor || made == null) return;
            if (bDisposed) GameObjectPool.ReleaseWithCache(CachedGameObjectPool.Cached_Type_Character, actor);
            else InitJumperCard(actor, manager);
        });
    }

    public void InitJumperCard(SceneObject jumpActor, BattleJumpoutManager manager)
    {
        if (jumpActor == null || jumpActor.Get<Card>() is not { } card) return;
        jumperCard = card;
        jumpActor.SetActive(true);
        card.SetupTransform(manager.GetJumpBounds(node!), jumpout);
        realCard = node!.card!;
        // Nobody stands in for him: two who stood in for each other would never be told apart.
        (realCard.avatar, card.avatar) = (card, null);
        card.SetupLayer(jumpoutLayer);
        card.SetupStencil(1, 0);
        card.SetupSortingLayerName("Jumpout");
        card.SetSpriteAlpha(0, outter.alphaLayer);
    }

    public override void OnProcess(Playable playable, FrameInfo frame, EngineObject? bound)
    {
        if (jumperCard == null) return;
        var t = playable.Duration > 0 ? playable.Time / playable.Duration : 1;
        jumperCard.Transform.Parent!.Position = pos;
        if (node != null && node.card != null) ProcessCard(node.card, inner, t);
        ProcessCard(jumperCard, outter, t);
        if (node != null && node.manager != null) AdjustCard(jumperCard, node.manager.sceneBounds);
        Trigger(jumperCard, outter, t, ref outterAnimated);
        if (node != null && node.card != null) Trigger(node.card, inner, t, ref innerAnimated);
    }

    public void ProcessCard(Card card, Param param, float normalizedTime)
    {
        card.SetSpriteAlpha(param.alphaCurve.At(normalizedTime), param.alphaLayer);
        card.Transform.Parent!.LocalScale = new(param.scaleCurve.At(normalizedTime) * param.scaleFactor);
    }

    /// <summary>Pushes who has become too large back between the edges of the stage.</summary>
    public void AdjustCard(Card card, Bounds scene)
    {
        if (card.config == null || card.Transform.Parent is not { IsDestroyed: false } holder) return;
        var half = card.config.size / 2;
        var center = card.config.center;
        var low = Inside(center - half);
        var high = Inside(center + half);
        var min = Space(scene.Min);
        var max = Space(scene.Max);
        holder.LocalPosition += new Vector3(Push(low.X, high.X, min.X, max.X), Push(low.Y, high.Y, min.Y, max.Y), 0);

        Vector3 Inside(Vector2 point) => Space(card.Transform.ToWorld(new(point, 0)));
        Vector3 Space(Vector3 point) => holder.Parent is { IsDestroyed: false } above ? above.ToLocal(point) : point;
        static float Push(float low, float high, float min, float max) => high > max ? max - high : low < min ? min - low : 0;
    }

    public override void OnGraphStop(Playable playable)
    {
        bDisposed = true;
        if (node != null) node.Leaps.Remove(this);
        if (jumperCard != null)
        {
            if (bUseCache) ReleaseCardWithCache(jumperCard);
            else jumperCard.Object.DestroyNow();
            if (realCard != null) realCard.avatar = null;
            if (node != null && node.card != null && node.card == realCard)
            {
                // Whoever is called back in the middle of it is in his card again.
                ProcessCard(realCard, inner, 1);
                node.Transform.LocalScale = size;
            }
        }

        if (jumpout != null && Manager is { IsDestroyed: false } manager) manager.ReleaseJumpoutNode(jumpout);
        jumperCard = null;
        realCard = null;
        jumpout = null;
    }

    public void ReleaseCardWithCache(Card card)
    {
        card.MarkResetting(CardResetting.CardColor);
        card.MarkResetting(CardResetting.SortingLayer);
        card.Reset();
        GameObjectPool.ReleaseWithCache(CachedGameObjectPool.Cached_Type_Character, card.Object);
    }

    private static void Trigger(Card card, Param param, float t, ref bool isDone)
    {
        if (isDone || param.animatorTrigger == "" || t < param.animationDelay || card.animator == null) return;
        card.animator.Trigger(param.animatorTrigger);
        isDone = true;
    }
}
