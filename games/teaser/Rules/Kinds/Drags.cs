/*
 * Runs the questions in which things are dragged to places. TargetLevel listens on the event bus
 * for arrivals and departures and passes them to OnTarget and OnTargetLeave, which the levels
 * override; DragLevelBehavior3 takes a callback from its own controller instead. Where places can
 * be taken, a list of the free ones is given to the TargetControllers and changed in place as
 * things come and go. JudgedDrop adds a waiting time between the drop and the verdict: OnTarget
 * starts the timer, OnUpdate runs it and asks IsRight, and then Celebrate or TakeBack follows.
 */
using KeshPuzzlewick.SampleFrame02.Scripts.Base.Manager.Manager;
using KeshPuzzlewick.SampleFrame02.Scripts.Componet;
using KeshPuzzlewick.SampleFrame02.Scripts.UI.UI;
using KeshPuzzlewick.Scripts.Common;
using KeshPuzzlewick.Scripts.UI;
using Bus = KeshPuzzlewick.SampleFrame02.Scripts.Base.Manager.Manager.EventManager;
using Info = KeshPuzzlewick.Scripts.TargetController.TargetInfo;

namespace KeshPuzzlewick.Scripts.Level;

/// <summary>A question about things that are dragged to places: it hears when one arrives and when it leaves again.</summary>
public abstract class TargetLevel : TitledLevel
{
    /// <summary>
    /// An override has to call this, otherwise the level hears no arrivals and its title is not
    /// shown.
    /// </summary>
    protected override void OnCreate()
    {
        base.OnCreate();
        Bus.Instance.AddListener<Info>(EventDefine.ONTARGET, OnTarget);
        Bus.Instance.AddListener<Info>(EventDefine.RESTART_TARGET_MOVE, OnTargetLeave);
    }

    protected virtual void OnTarget(Info info) { }

    protected virtual void OnTargetLeave(Info info) { }
}

/// <summary>When something has come to its place, somebody else sets out.</summary>
public sealed class DragLevelBehavior0 : TargetLevel
{
    private const float Near = 0.1f;

    public Transform blank = null!, moveTargetOfBlank = null!;
    public float Speed = 1;

    /// <summary>
    /// Raised by an arrival; OnUpdate does nothing until then.
    /// </summary>
    private bool moveBlank;

    protected override void OnTarget(Info info) => moveBlank = true;

    protected override void OnUpdate()
    {
        if (!moveBlank) return;
        var way = moveTargetOfBlank.Position - blank.Position;
        // The way is at least 0.1 long here, so it can be normalized. Below that blank counts as
        // arrived and may rest a little short of the target.
        if (way.Length() >= Near)
        {
            // The step is cut to the way that is left, so a slow frame can't carry blank past the
            // target. At Speed 1 a frame of 0.02 seconds moves it by 0.02.
            blank.Position += Vector3.Normalize(way) * Math.Min(Speed * Clock.Delta, way.Length());
            return;
        }

        // Lowered first, so the end is played once for an arrival and not in the following frames
        // too.
        moveBlank = false;
        Game.PlayEndParticle();
    }
}

/// <summary>Something has to come to its place. Until then two things throb.</summary>
public sealed class DragLevelBehavior1 : TargetLevel
{
    private const float Smallest = 0.6f, PulseSeconds = 0.5f;

    public SceneObject? bg_k, find;

    /// <summary>How small they become, as a share.</summary>
    public float Least = Smallest;

    private ScaleComp? sc, sc2;

    protected override void OnCreate()
    {
        base.OnCreate();
        sc = Pulse(bg_k);
        sc2 = Pulse(find);
    }

    protected override void OnTarget(Info info)
    {
        sc?.Stop();
        sc2?.Stop();
        Game.PlayEndParticle();
    }

    /// <summary>
    /// Gives null for a missing thing, which the callers keep and later skip when they stop the
    /// pulses. Least is read here, so it must be set before OnCreate.
    /// </summary>
    private ScaleComp? Pulse(SceneObject? thing)
    {
        if (thing == null) return null;
        var parts = thing.Add<ComponentMgr>();
        var pulse = new ScaleComp(parts) { isLoop = true, ScaleTime = PulseSeconds };
        pulse.SetFromScale(thing.Transform.LocalScale);
        // Depth keeps its scale: with Least 0.6 a thing of (2, 2, 1) shrinks to (1.2, 1.2, 1).
        pulse.SetToScale(thing.Transform.LocalScale * new Vector3(Least, Least, 1));
        parts.AddComponent(pulse);
        return pulse;
    }
}

/// <summary>One thing in its place changes the whole room.</summary>
public sealed class DragLevelBehavior3 : TitledLevel
{
    public TargetController targetController = null!;
    public SceneObject? On, Off;
    public SpriteRenderer Room = null!;

    protected override void OnCreate()
    {
        base.OnCreate();
        targetController.OnTargetBack = OnTarget;
    }

    private void OnTarget()
    {
        // Switched off before the loading starts, since the picture comes later and the answer
        // already stands.
        targetController.Enabled = false;
        ResMgr.Instance.LoadAsync<Texture>("Texture/On_Room", picture =>
        {
            // The question may be gone by the time the picture arrives.
            if (IsDestroyed) return;
            // Without a picture or a living old sprite the room keeps its look, but the level
            // still ends. The new density keeps the width in the scene: if the old one is 1000
            // wide at 100 per unit, a picture 2000 wide gets 200 per unit, and both measure 10
            // units.
            if (picture != null && Room.Sprite is { IsDestroyed: false } before)
                Room.Sprite = new(picture, null, null, before.PixelsPerUnit * picture.Width / before.Area.Width);
            if (On != null) On.SetActive(true);
            if (Off != null) Off.SetActive(false);
            Game.PlayEndParticle();
        });
    }
}

/// <summary>Each thing has a place of its own.</summary>
public sealed class EquationLevelBehavior0 : TargetLevel
{
    /// <summary>
    /// The thing at a number in items belongs to the place with the same number here, so there must
    /// be at least as many places as things.
    /// </summary>
    public List<Transform> poses = [];
    public List<SceneObject> items = [];

    /// <summary>Shown when all is right.</summary>
    public SceneObject? LocalCanvas;

    public float Speed = 6;

    /// <summary>
    /// The places still free. The same list goes to all controllers.
    /// </summary>
    private List<Transform> tempPoses = [];

    protected override void OnCreate()
    {
        base.OnCreate();
        // A copy, because places are taken out of it while poses must stay whole for the
        // comparison.
        tempPoses = [.. poses];
        foreach (var (number, item) in items.Index())
        {
            var drag = item.Add<TargetController>();
            drag.targetPoses = tempPoses;
            drag.moveSpeed = Speed;
            drag.Info.id = number;
        }
    }

    protected override void OnTarget(Info info)
    {
        tempPoses.Remove(info.targetPos!);
        var placed = items.ConvertAll(item => item.Get<TargetController>()!);
        // Since placed keeps the order of items, the index also finds the right place. Two things
        // that have swapped places both fail. If there are more places than things, the free list
        // does not run empty, and the wrong verdict below is not reached.
        if (placed.Index().All(item => item.Item.Info.targetPos == poses[item.Index]))
        {
            placed.ForEach(item => item.Enabled = false);
            Passed();
        }
        // All sit, but not as they should: somebody says why.
        else if (tempPoses.Count == 0) Judge.Wrong(this, Object, null);
    }

    protected override void OnTargetLeave(Info info)
    {
        // Checked before adding, so a place does not stand in the free list twice.
        if (info.targetPos is { IsDestroyed: false } left && !tempPoses.Contains(left)) tempPoses.Add(left);
        // Forgotten, so a thing that has been picked up no longer counts as lying in its old
        // place.
        info.targetPos = null;
    }

    private void Passed()
    {
        if (LocalCanvas != null) LocalCanvas.SetActive(true);
        Game.PlayEndParticle();
    }
}

/// <summary>One of several things goes to the one place; a moment later one sees whether it was the right one. The others go home again.</summary>
public abstract class JudgedDrop : TargetLevel
{
    public Transform TargetPos = null!;
    /// <summary>
    /// One home for each of Things, in the same order.
    /// </summary>
    public List<Transform> ResetPos = [];

    /// <summary>Where the cross appears.</summary>
    public SceneObject? False;

    public float FragSpeed = 2, LoadTime = 2;

    /// <summary>
    /// Holds TargetPos while it is free and is empty while something lies there or the question is
    /// solved.
    /// </summary>
    private readonly List<Transform> tempPoses = [];
    private SceneObject? SandLoading;
    private Image? Handle;
    private Info? mInfo;
    /// <summary>
    /// The share of the waiting time that has passed, from 0 to 1.
    /// </summary>
    private float timer;
    /// <summary>
    /// isPaused means that no verdict is pending. isPassed is final and turns later arrivals,
    /// departures and homecomings into nothing.
    /// </summary>
    private bool isPaused = true, isPassed;

    /// <summary>
    /// A thing's place in this list is its id everywhere in the class, so the list must be filled
    /// before OnCreate and keep its order.
    /// </summary>
    protected abstract List<SceneObject> Things { get; }

    /// <summary>Whether what lies there is right.</summary>
    protected abstract bool IsRight(int id);

    /// <summary>How the right answer is shown.</summary>
    protected abstract void Celebrate();

    protected override void OnCreate()
    {
        base.OnCreate();
        tempPoses.Add(TargetPos);
        foreach (var (number, thing) in Things.Index())
        {
            var drag = thing.Add<TargetController>();
            drag.Info.id = number;
            drag.targetPoses = tempPoses;
            drag.moveSpeed = FragSpeed;
            drag.NotTargetBack = info => SendHome(info.id);
            // From here on only this thing can be used; the others come back when a MoveToTarget
            // reports that it is home.
            drag.TryToTargetBack = info => SetUsable(other => other == info.id);
            var home = thing.Add<MoveToTarget>();
            home.Target = ResetPos[number];
            home.Speed = FragSpeed;
            home.Enabled = false;
            home.CallBack = () => SetUsable(_ => true);
        }

        UIManager.Instance.Create("SandLoading", UILayer.top, made =>
        {
            if (made == null) return;
            // The panel may be delivered after the question has gone. Nobody would then remove it
            // later, so it is removed at once.
            if (IsDestroyed)
            {
                UIManager.Instance.Destory(made);
                return;
            }

            SandLoading = made;
            Handle = made.Transform.Find("Handle")!.Object.Get<Image>();
            // Worked out once from the world place, so the panel does not follow if the camera or
            // the target moves.
            var place = World.MainCamera!.WorldToScreen(TargetPos.Position);
            made.Transform.Position = new(place.X, place.Y, 0);
            made.SetActive(false);
        });
    }

    protected override void OnTarget(Info info)
    {
        if (isPassed) return;
        tempPoses.Remove(info.targetPos!);
        // The thing is held fast and the game panel is locked until the verdict. After a right
        // answer both stay so until the level is destroyed.
        Things[info.id].Get<TargetController>()!.Enabled = false;
        isPaused = false;
        mInfo = info;
        timer = 0;
        GamePanel.Use(false);
        if (SandLoading != null) SandLoading.SetActive(true);
    }

    protected override void OnTargetLeave(Info info)
    {
        if (!isPassed && !tempPoses.Contains(TargetPos)) tempPoses.Add(TargetPos);
    }

    protected override void OnUpdate()
    {
        if (isPaused) return;
        // Adds shares, not seconds: with LoadTime 2 a frame of 0.02 seconds adds 0.01, and the
        // verdict falls after about two seconds.
        timer += Clock.Delta / LoadTime;
        if (Handle != null) Handle.Fill = timer;
        if (timer < 1) return;
        // Set before judging, so one drop gets one verdict.
        isPaused = true;
        if (SandLoading != null) SandLoading.SetActive(false);
        isPassed = IsRight(mInfo!.id);
        if (isPassed)
        {
            tempPoses.Clear();
            Celebrate();
        }
        else
        {
            // The joke tells how long it lasts, and the cross waits for that time. TakeBack is
            // handed on to run after the cross.
            var seconds = Joke.Of(Things[mInfo.id]);
            CallLater(() => Game.PlayErrorX(false, (False != null ? False.Transform : TargetPos).Position, 1, true, TakeBack), seconds);
        }
    }

    protected override void OnDestroy()
    {
        if (SandLoading != null && UIManager.Existing is { } panels) panels.Destory(SandLoading);
        // The level may be left while the panel is still locked, so it is unlocked here in any
        // case.
        GamePanel.Use(true);
        base.OnDestroy();
    }

    /// <summary>
    /// Frees the place itself instead of waiting for a departure event, because the thing was not
    /// dragged away by the player.
    /// </summary>
    private void TakeBack()
    {
        SendHome(mInfo!.id);
        OnTargetLeave(mInfo);
        GamePanel.Use(true);
    }

    private void SendHome(int id) => Things[id].Get<MoveToTarget>()!.StartMove();

    /// <summary>
    /// Does nothing once the question is solved, so a thing that gets home late can't make the
    /// others movable again.
    /// </summary>
    private void SetUsable(Func<int, bool> isUsable)
    {
        if (isPassed) return;
        foreach (var (number, thing) in Things.Index()) thing.Get<TargetController>()!.Enabled = isUsable(number);
    }
}

/// <summary>Only one of several things is right.</summary>
public sealed class DragLevelBehavior2 : JudgedDrop
{
    public List<SceneObject> Flags = [];
    public int PassIndex;

    /// <summary>Where the tick appears.</summary>
    public SceneObject? True;

    private SceneObject? tempT;

    protected override List<SceneObject> Things => Flags;

    protected override bool IsRight(int id) => id == PassIndex;

    /// <summary>
    /// Without a place of its own the tick appears on the target.
    /// </summary>
    protected override void Celebrate() => tempT = Judge.Right((True != null ? True.Transform : TargetPos).Position);

    protected override void OnDestroy()
    {
        Judge.Remove(tempT);
        base.OnDestroy();
    }
}

/// <summary>When it lies there, the phone has to be shaken, or the mouse.</summary>
public sealed class ShakeLevelBehavior1 : JudgedDrop
{
    private const float Stroke = 40;
    private const int Strokes = 3;

    public List<SceneObject> Items = [];

    /// <summary>In units of the earth's pull.</summary>
    public float strength = 1.5f;

    /// <summary>Those whose shaking is of use; by default all.</summary>
    public List<int> RightItems = [];

    /// <summary>
    /// strongest is the greatest pull on one axis since the drop; edge is the farthest point the
    /// pointer has reached in its present direction.
    /// </summary>
    private float strongest, edge;
    private int side, strokes;

    protected override List<SceneObject> Things => Items;

    /// <summary>
    /// Shaking alone is not enough: if RightItems is filled, the thing must be in it too. The pull
    /// has to be greater than strength, not equal.
    /// </summary>
    protected override bool IsRight(int id) => strongest > strength && (RightItems.Count == 0 || RightItems.Contains(id));

    protected override void Celebrate() => Game.PlayEndParticle();

    protected override void OnTarget(Info info)
    {
        // Reset before the base starts the timer, so shaking on the way to the target is not
        // counted.
        strongest = 0;
        edge = World.Input.Position.X;
        side = 1;
        strokes = 0;
        base.OnTarget(info);
    }

    /// <summary>Whoever shakes while the sand runs has done what was asked.</summary>
    protected override void OnUpdate()
    {
        var now = World.Input.Acceleration;
        // Compares single axes, not the length of the whole pull: (0.9, 1.2, 0.3) gives 1.2 and
        // stays below 1.5.
        strongest = Math.Max(strongest, Math.Max(MathF.Abs(now.X), Math.Max(MathF.Abs(now.Y), MathF.Abs(now.Z))));
        var x = World.Input.Position.X;
        // Going on in the same direction only moves the edge. With side 1 and the edge at 180, a
        // pointer back at 130 is 50 away, more than 40, so it counts as a stroke and the direction
        // turns; at 150 nothing would happen yet.
        if ((x - edge) * side >= 0) edge = x;
        else if (MathF.Abs(x - edge) > Stroke)
        {
            edge = x;
            side = -side;
            strokes++;
        }

        // Three strokes beat any finite strength. This stands before the base call, so a verdict
        // in the same frame already sees it.
        if (strokes >= Strokes) strongest = float.PositiveInfinity;
        base.OnUpdate();
    }
}
