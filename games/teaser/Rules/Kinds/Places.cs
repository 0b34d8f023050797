/*
 * Judges questions in which things are put into place: cards moved through a stack, pieces dragged
 * to targets, weights laid on scales. In the dragging kinds a DragBehavior reports a piece's index
 * on release and a MoveToTarget carries the piece on; progress is judged on arrival, not on
 * release. Lists that belong together, such as pieces and their targets or items and their
 * weights, are matched by that index, so their order must agree. HomingLevel holds the shared
 * set-up, the overlap test and the sending, and its subclasses decide in Jugde what a release
 * means.
 */
using KeshPuzzlewick.SampleFrame02.Scripts.Base.Manager.Manager;
using KeshPuzzlewick.SampleFrame02.Scripts.UI.UI;

namespace KeshPuzzlewick.Scripts.Level;

/// <summary>A stack of cards. A tap puts the top one below; a button asks whether the one on top is right.</summary>
public sealed class MatchLevelBehavior0 : TitledLevel, IColliderTouch
{
    private const float MoveSeconds = 0.35f;

    public List<SpriteRenderer> Cards = [];
    public int TopIndex, MatchIndex;
    public float LoadTime = 1;

    /// <summary>A card flies there and back.</summary>
    public Vector3 Aside = new(2.6f, 0.5f, 0);

    private SceneObject? HeartLoading;
    private Image? Handle;
    private float timer;
    /// <summary>
    /// isPassed is false only while the timer runs. isMoving locks the stack while a card flies or
    /// a wrong answer is being played.
    /// </summary>
    private bool isPassed = true, isMoving;

    public void Match()
    {
        // A timer of 1 or more means that the verdict is out. A wrong one sets it back to 0, a
        // right one leaves it, and the stack stays locked.
        if (isMoving || !isPassed || timer >= 1) return;
        isPassed = false;
        if (HeartLoading != null) HeartLoading.SetActive(true);
    }

    /// <summary>The card that was on top is the last one now.</summary>
    public void SubSortOrder()
    {
        // TopIndex has already moved on, so the card before it is meant; adding Count keeps the
        // index from going negative. With 3 cards and a TopIndex of 0 it is card 2.
        Layer(Cards[(TopIndex + Cards.Count - 1) % Cards.Count], 1);
        isMoving = false;
    }

    void IColliderTouch.OnTouchDown()
    {
        if (isMoving || !isPassed || timer >= 1) return;
        isMoving = true;
        var card = Cards[TopIndex].Transform;
        TopIndex = (TopIndex + 1) % Cards.Count;
        // All rise by one to free order 1 for the card that goes below. Three cards begin as 3, 2,
        // 1, become 4, 3, 2, and after SubSortOrder stand at 1, 3, 2.
        foreach (var other in Cards) Layer(other, other.Order + 1);
        World.Sounds.Play("card throw");
        var place = card.LocalPosition;
        card.LocalMoveTo(place + Aside, MoveSeconds / 2).Ease(Ease.QuadOut).OnDone(() =>
        {
            SubSortOrder();
            // SubSortOrder has just opened the lock, but the card still has to fly back.
            isMoving = true;
            card.LocalMoveTo(place, MoveSeconds / 2).Ease(Ease.QuadIn).OnDone(() => isMoving = false);
        });
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        for (var i = 0; i < Cards.Count; i++) Layer(Cards[i], Cards.Count - i);
        UIManager.Instance.Create("HeartLoading", UILayer.top, made =>
        {
            if (made == null) return;
            // The panel may arrive after the question has gone. OnDestroy has run by then and
            // cannot remove it, so it is destroyed here.
            if (IsDestroyed)
            {
                UIManager.Instance.Destory(made);
                return;
            }

            HeartLoading = made;
            made.SetActive(false);
            Handle = made.Transform.Find("Handle")!.Object.Get<Image>();
        });
    }

    protected override void OnUpdate()
    {
        if (isPassed) return;
        // LoadTime is the number of seconds to fill: at 2, a step of 0.5 seconds adds 0.25. The
        // card on top cannot change meanwhile, as a tap is refused while isPassed is false.
        timer += Clock.Delta / LoadTime;
        if (Handle != null) Handle.Fill = timer;
        if (timer < 1) return;
        isPassed = true;
        if (TopIndex == MatchIndex)
        {
            ShowHeart();
            Game.PlayEndParticle();
            Game.ParticleCallback = OpenResultPanel;
            return;
        }

        // The callback sets back both isMoving and the timer; until then neither a tap nor Match
        // gets through.
        isMoving = true;
        if (HeartLoading != null) HeartLoading.SetActive(false);
        Judge.Wrong(this, Cards[TopIndex].Object, () => (isMoving, timer) = (false, 0));
    }

    protected override void OnDestroy()
    {
        OpenResultPanel();
        base.OnDestroy();
    }

    private void OpenResultPanel()
    {
        // Reached from the particle callback and from OnDestroy; clearing the field makes the
        // second call do nothing. Existing is asked and checked because the manager may already be
        // gone when the question is torn down.
        if (HeartLoading != null && UIManager.Existing is { } panels) panels.Destory(HeartLoading);
        HeartLoading = null;
    }

    private void ShowHeart() => ResMgr.Instance.LoadAsync<Texture>("Texture/Heart", picture =>
    {
        // The texture arrives later, so the panel is looked at again: it may have been destroyed
        // in between.
        if (picture != null && HeartLoading != null && HeartLoading.Transform.Find("Heart") is { } heart) heart.Object.Get<Image>()!.Sprite = new(picture);
    });

    /// <summary>All that is on the card lies just before it.</summary>
    private static void Layer(SpriteRenderer card, int order)
    {
        foreach (var part in card.Object.GetAllBelow<SpriteRenderer>(true)) part.Order = order;
        // Depth follows the order: order 1 lies at Z -0.3, order 3 at -0.9.
        card.Transform.LocalPosition = card.Transform.LocalPosition with { Z = -order * 0.3f };
    }
}

/// <summary>Pieces that come one after another, each to its own place.</summary>
public sealed class DragLevelBehavior4 : TitledLevel
{
    /// <summary>How many are enough; -1 asks for all.</summary>
    public int matchTotalNum = -1;

    public List<DragBehavior> DragBehaviors = [];
    public List<Transform> TargetPoses = [];

    /// <summary>Where pieces move when they are joined, or the whole group in the end.</summary>
    public List<Vector3> CompletePoses = [];

    public bool useNewPoses = true, TotalMove;

    /// <summary>For each piece: whether it goes back when it was let go elsewhere, and whether one still sees it in its place.</summary>
    public List<bool> IsReturn = [], IsDisplayOnMacth = [];

    public float MergeSpeed = 0.5f, PassedTime = 0.5f, Precision = 0.1f;
    public SceneObject? ResultObject;

    private int matchCount;

    public void Judge(int id)
    {
        if (id >= TargetPoses.Count) return;
        var piece = DragBehaviors[id];
        var move = piece.Get<MoveToTarget>()!;
        if (Vector2.Distance(piece.Transform.Position.AsVector2(), TargetPoses[id].Position.AsVector2()) > Precision)
        {
            Joke.Of(piece.Object);
            // A missing entry counts as false, so such a piece stays where it was let go.
            // IsDisplayOnMacth is read the other way round: a missing entry there leaves the piece
            // visible.
            if (IsReturn.ElementAtOrDefault(id)) move.Return();
            return;
        }

        move.StartMove();
        // From here on the piece cannot be picked up again, so its arrival is not counted twice.
        piece.Enabled = false;
        if (piece.Get<BoxCollider2D>() is { } touch) touch.Enabled = false;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        foreach (var (number, piece) in DragBehaviors.Index())
        {
            piece.id = number;
            piece.OnMouseUpCallBack_Int = Judge;
            var move = piece.Object.Add<MoveToTarget>();
            move.Target = TargetPoses[number];
            move.Speed = MergeSpeed;
            // Off at first, so that a piece does not set out before it was let go near its target.
            move.Enabled = false;
            move.CallBack = () => OnTarget(number);
        }
    }

    private void OnTarget(int number)
    {
        var piece = DragBehaviors[number].Transform;
        // The target hangs on the piece from now on and goes along if that moves to its place in
        // CompletePoses.
        TargetPoses[number].SetParent(piece);
        piece.Object.SetActive(number >= IsDisplayOnMacth.Count || IsDisplayOnMacth[number]);
        if (useNewPoses && CompletePoses.Count == DragBehaviors.Count) piece.MoveTo(CompletePoses[number], PassedTime);
        // The next piece is chosen by the number of arrivals: the first one switches on piece 1,
        // the second one piece 2.
        if (++matchCount < DragBehaviors.Count) DragBehaviors[matchCount].Object.SetActive(true);
        // The count is at least 1 here, so a matchTotalNum of -1 never fits and only the full
        // number goes on. If 2 of 3 are asked for, the second arrival is enough.
        if (matchCount != DragBehaviors.Count && matchCount != matchTotalNum) return;
        if (TotalMove && CompletePoses.Count > 0 && DragBehaviors[0].Transform.Parent is { IsDestroyed: false } group)
            group.MoveTo(CompletePoses[0], PassedTime);
        if (ResultObject != null) ResultObject.SetActive(true);
        Game.PlayEndParticle();
    }
}

/// <summary>Things that glide back to where they were.</summary>
public abstract class HomingLevel : TitledLevel
{
    public List<SpriteRenderer> Targets = [], Items = [];
    public float ItemSpeed = 2;

    /// <summary>One for each thing, where it began.</summary>
    private protected readonly List<Transform> tempPoses = [];

    public abstract void Jugde(int id);

    protected override void OnCreate()
    {
        base.OnCreate();
        foreach (var (number, item) in Items.Index())
        {
            // An object of its own keeps the starting place, because the mover is given a
            // Transform and that of the item changes with each drag.
            var home = World.Create($"Home {number + 1}", Transform).Transform;
            home.Position = item.Transform.Position;
            tempPoses.Add(home);
            var move = item.Object.Add<MoveToTarget>();
            move.Target = home;
            move.Speed = ItemSpeed;
            move.Enabled = false;
            var drag = item.Object.Add<DragBehavior>();
            (drag.id, drag.OnMouseUpCallBack_Int) = (number, Jugde);
        }
    }

    private protected static bool Meet(SpriteRenderer a, SpriteRenderer b)
    {
        var one = a.Bounds;
        var other = b.Bounds;
        // Boxes that only share an edge meet as well: 0 to 2 and 2 to 3 overlap in X. Depth is not
        // compared.
        return one.Min.X <= other.Max.X && other.Min.X <= one.Max.X && one.Min.Y <= other.Max.Y && other.Min.Y <= one.Max.Y;
    }

    private protected void Send(int id, Transform place, Action? then)
    {
        var move = Items[id].Get<MoveToTarget>()!;
        move.Target = place;
        // The same mover serves each trip, so a null here also clears the callback of an earlier
        // one.
        move.CallBack = then;
        move.StartMove();
    }
}

/// <summary>Each thing has a home.</summary>
public sealed class MatchLevelBehavior1 : HomingLevel
{
    public List<Transform> ItemPoses = [];

    private int matchCount;

    public override void Jugde(int id)
    {
        if (!Meet(Items[id], Targets[id]))
        {
            // Only a wrong target earns the joke; an item let go over empty ground just goes home.
            if (Targets.Exists(other => other != Targets[id] && Meet(Items[id], other))) Joke.Of(Items[id].Object);
            Send(id, tempPoses[id], null);
            return;
        }

        Items[id].Get<DragBehavior>()!.Enabled = false;
        if (Items[id].Get<BoxCollider2D>() is { } touch) touch.Enabled = false;
        Send(id, ItemPoses[id], AddMatchCount);
    }

    private void AddMatchCount()
    {
        World.Sounds.Play("check mark");
        if (++matchCount == Targets.Count) Game.PlayEndParticle();
    }
}

/// <summary>Scales: something has to lie on them, and both sides must weigh nothing.</summary>
public sealed class EquationLevelBehavior1 : HomingLevel
{
    /// <summary>
    /// Picked by comparing left with right and adding 1: 2 against 5 gives -1 and so LeftWin, equal
    /// sides give Balance.
    /// </summary>
    private static readonly string[] Poses = ["LeftWin", "Balance", "LeftLose"];

    public List<int> ItemWeight = [];

    public override void Jugde(int id)
    {
        // An item let go beside both pans stays there and nothing is weighed. Otherwise the scales
        // are read when it has arrived.
        if (Targets.Find(pan => Meet(Items[id], pan)) is { } pan) Send(id, pan.Transform, () => Check(id));
    }

    private void Check(int id)
    {
        // Both sums are taken before the items are laid out anew, so the layout cannot change the
        // verdict. An empty side weighs 0, and so do a 3 and a -3 together.
        var left = Weigh(0);
        var right = Weigh(1);
        var pose = Poses[left.CompareTo(right) + 1];
        foreach (var name in Poses) Transform.Find(name)!.Object.SetActive(name == pose);
        var onLeft = 0;
        var onRight = 0;
        foreach (var item in Items)
        {
            var isLeft = Meet(item, Targets[0]);
            if (!isLeft && !Meet(item, Targets[1])) continue;
            // Those that share a pan lie side by side.
            var place = Transform.Find($"{pose}/{(isLeft ? "Pos1" : "Pos2")}")!.Position;
            var number = isLeft ? onLeft++ : onRight++;
            // Places go outwards from the middle, left and right in turn: numbers 0, 1, 2 and 3
            // lie at 0, -0.45, 0.45 and -0.9. The integer division gives 1 and 2 the same
            // distance.
            item.Transform.Position = place + new Vector3((number + 1) / 2 * (number % 2 == 0 ? 0.45f : -0.45f), 0, 0);
        }

        // Balance alone is not enough: 2 against 2 shows the Balance pose and still earns the
        // joke.
        if (left == 0 && right == 0) Game.PlayEndParticle();
        else Joke.Of(Items[id].Object);

        int Weigh(int side) => Items.Index().Where(item => Meet(item.Item, Targets[side])).Sum(item => ItemWeight[item.Index]);
    }
}
