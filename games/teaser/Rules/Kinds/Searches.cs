/*
 * Judges questions in which something is looked for, fitted or enlarged, by testing bounds,
 * positions or scales whenever a drag, scale or click callback arrives. Progress often lives in
 * the components themselves: a cleared mask mode or a renderer that is switched on means found.
 * The kinds with a single goal switch off their input before Game.PlayEndParticle, so that the end
 * is not announced again. FindLevelBehavior1 pairs two pictures by child order, FindLevelBehavior0
 * adds marks and a timed hint, and the tip components only blink and judge nothing.
 */
using KeshPuzzlewick.Scripts.Common;
using Bus = KeshPuzzlewick.SampleFrame02.Scripts.Base.Manager.Manager.EventManager;

namespace KeshPuzzlewick.Scripts.Level;

/// <summary>A lens shows what is hidden; where it is let go, it is found.</summary>
public sealed class SerachLevelBehavior0 : TitledLevel
{
    private const float UnderGlass = 0.6f;

    public SpriteRenderer Glass = null!, Find = null!;

    /// <summary>They show only where the lens is, until they are found.</summary>
    public List<SpriteRenderer> Arms = [];

    private bool isCompleted;

    protected override void OnCreate()
    {
        base.OnCreate();
        var drag = Find.Object.Add<DragBehavior>();
        drag.OnMouseUpCallBack = Jugde;
        drag.OnMouseDragCallBack = OnGlassDrag;
    }

    private void OnGlassDrag()
    {
        // Things already found are left out and keep their size. The others shrink to 0.6 under
        // the lens and go back to 1 when it leaves them.
        foreach (var arm in Arms.Where(arm => arm.Masking != Masking.None)) arm.Transform.LocalScale = new(IsUnder(arm) ? UnderGlass : 1);
    }

    private void Jugde()
    {
        if (isCompleted) return;
        foreach (var arm in Arms.Where(arm => arm.Masking != Masking.None && IsUnder(arm)))
        {
            // Without masking it shows everywhere, and it also counts as found, so neither loop
            // picks it up again.
            arm.Masking = Masking.None;
            World.Sounds.Play("coin");
            var move = arm.Get<MoveToTarget>()!;
            // The lens had shrunk it; it gets its full size back on arrival.
            move.CallBack = () => arm.Transform.LocalScale = Vector3.One;
            move.StartMove();
        }

        // Does not wait for things that still glide. An empty list counts as complete at the first
        // release.
        isCompleted = Arms.TrueForAll(arm => arm.Masking == Masking.None);
        if (isCompleted) Game.PlayEndParticle();
    }

    private bool IsUnder(SpriteRenderer arm)
    {
        var glass = Glass.Bounds;
        var thing = arm.Bounds;
        // Bounding boxes are compared, edges included, so a corner of the lens picture is enough.
        return glass.Min.X <= thing.Max.X && thing.Min.X <= glass.Max.X && glass.Min.Y <= thing.Max.Y && thing.Min.Y <= glass.Max.Y;
    }
}

/// <summary>A window in the dark has to come over somebody.</summary>
public sealed class SearchLevelBehavior1 : TitledLevel
{
    public SpriteMask Mask = null!;
    public Transform Target = null!;
    public float limit = 0.1f;

    private DragBehavior drag = null!;

    protected override void OnStart()
    {
        drag = Mask.Object.Add<DragBehavior>();
        drag.OnMouseDragCallBack = Jugde;
    }

    private void Jugde()
    {
        // Tested during the drag, so coming over the target wins without letting go. A distance of
        // exactly limit still counts, and depth is ignored.
        if (Vector2.Distance(Mask.Bounds.Center.AsVector2(), Target.Position.AsVector2()) > limit) return;
        drag.Enabled = false;
        Game.PlayEndParticle();
    }
}

/// <summary>Something has to fit into a frame that can be made larger.</summary>
public sealed class ScaleLevelBehavior : TitledLevel
{
    public DragBehavior Target = null!;
    public TouchToScale Container = null!;

    /// <summary>
    /// Moving the piece or resizing the frame can each complete the fit, so both report to the same
    /// test.
    /// </summary>
    protected override void OnStart() => (Target.OnMouseDragCallBack, Container.ScaleBack) = (Judge, Judge);

    private void Judge()
    {
        var piece = Area(Target.Get<SpriteRenderer>()!, Vector3.One);
        var frame = Area(Container.Get<SpriteRenderer>()!, Container.Transform.LocalScale);
        // The outermost corners must be those of the frame on both axes. A piece that reaches (1,
        // 1) in a frame that reaches (2, 0.5) gives a maximum of (2, 1), so it does not fit; a
        // shared edge does.
        if (Vector2.Max(piece.Max, frame.Max) != frame.Max || Vector2.Min(piece.Min, frame.Min) != frame.Min) return;
        Target.OnMouseDragCallBack = null;
        Container.ScaleBack = null;
        Target.Enabled = Container.Enabled = false;
        Game.PlayEndParticle();

        // The scale widens the size around the centre: a size of 2 at scale 1.5 reaches 1.5 to
        // each side. The piece is measured with Vector3.One, so a scale on its own Transform does
        // not count.
        static Rect Area(SpriteRenderer picture, Vector3 scale)
        {
            var bounds = picture.LocalBounds;
            var place = picture.Transform.Position.AsVector2();
            var middle = bounds.Center.AsVector2() + place;
            var half = (bounds.Size * scale / 2).AsVector2();
            return Rect.Between(middle - half, middle + half);
        }
    }
}

/// <summary>Something has to be made as large as it can be.</summary>
public sealed class ScaleLevelBehavior1 : TitledLevel
{
    public TouchToScale Target = null!;

    protected override void OnStart() => Target.ScaleBack = () =>
    {
        var now = Target.Transform.LocalScale;
        var most = Target.MaxScale;
        // Asks for exact equality, so 1.99 of 2 is not enough. Z is not compared.
        if (now.X != most.X || now.Y != most.Y) return;
        Target.ScaleBack = null;
        Target.Enabled = false;
        Game.PlayEndParticle();
    };
}

/// <summary>Two pictures that are not quite the same: a tap shows what differs. Their children belong together in order.</summary>
public class FindLevelBehavior1 : TitledLevel
{
    public Transform Item = null!, Target = null!;

    private protected readonly List<SpriteRenderer> Items = [], Targets = [];
    private int findCount;

    protected override void OnCreate()
    {
        base.OnCreate();
        // Item sets the number of pairs, so Target needs at least as many children, and each child
        // used needs a SpriteRenderer.
        for (var i = 0; i < Item.ChildCount; i++)
        {
            Items.Add(Item[i].Object.Get<SpriteRenderer>()!);
            Targets.Add(Target[i].Object.Get<SpriteRenderer>()!);
            var touch = Target[i].Object.Add<ClickBehavior>();
            touch.id = i;
            touch.CallBack = OnTargetClick;
        }
    }

    /// <summary>
    /// Runs once for each pair found, before the end is checked; a subclass adds what should be
    /// seen.
    /// </summary>
    private protected virtual void Mark(int number) { }

    private void OnTargetClick(SceneObject place)
    {
        var number = place.Get<ClickBehavior>()!.id;
        // A renderer that is on means found, which keeps a second tap from counting. The targets
        // therefore have to begin switched off.
        if (Targets[number].Enabled) return;
        Targets[number].Enabled = true;
        Mark(number);
        World.Sounds.Play("check mark");
        if (++findCount == Targets.Count) Game.PlayEndParticle();
    }
}

/// <summary>The same with a mark on both, and a hint that lets the missing ones blink.</summary>
public sealed class FindLevelBehavior0 : FindLevelBehavior1
{
    private const float HintSeconds = 3, Blink = 0.2f;

    /// <summary>
    /// Beginning at the full time means that no hint is running.
    /// </summary>
    private float timer2 = HintSeconds;

    private protected override void Mark(int number)
    {
        Show(Items[number].Transform, "Done");
        Show(Targets[number].Transform, "Done");
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Bus.Instance.AddListener(EventDefine.SHOW_HINT, ShowHint);
    }

    protected override void OnUpdate()
    {
        if (timer2 >= HintSeconds) return;
        timer2 += Clock.Delta;
        // On for 0.2 seconds, then off for 0.2: at 0.3 it is off, at 0.5 on again. The step that
        // reaches 3 seconds gives false, so no mark stays lit by the hint. Found pairs are skipped
        // below and keep theirs.
        var isOn = timer2 < HintSeconds && timer2 % (2 * Blink) < Blink;
        for (var i = 0; i < Targets.Count; i++)
            if (!Targets[i].Enabled && Targets[i].Transform.Find("Done") is { } mark) mark.Object.SetActive(isOn);
    }

    private void ShowHint()
    {
        // A hint asked for while one is running is ignored and does not lengthen it.
        if (timer2 >= HintSeconds) timer2 = 0;
    }
}

/// <summary>Lets something blink until its object is touched.</summary>
public class FindLevelTipBehavior : Component, IColliderTouch
{
    private const float Seconds = 0.8f;

    public SceneObject? tip;

    protected override void OnStart()
    {
        // Called by name so that OnTouchDown can cancel it. Without a tip the call is never made,
        // which is why Switch can use tip unchecked.
        if (tip != null) CallLater(nameof(Switch), 0, Seconds);
    }

    void IColliderTouch.OnTouchDown()
    {
        // Cancelled first, or a later Switch could show the tip again after OnPressed has hidden
        // it.
        CancelCalls(nameof(Switch));
        OnPressed();
    }

    protected virtual void OnPressed() { }

    private void Switch() => tip!.SetActive(!tip.IsSelfActive);
}

/// <summary>The same, and it is gone then.</summary>
public sealed class FindLevelTipBehavior0 : FindLevelTipBehavior
{
    protected override void OnPressed()
    {
        if (tip != null) tip.SetActive(false);
    }
}
