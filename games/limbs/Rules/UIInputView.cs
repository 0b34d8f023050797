/*
 * Lets the player pull a limb of one fighter at another by rings on the screen. ShowUIInput brings
 * both controllers: OnShowUIInput borrows a ring per limb from a pool and enables the component,
 * and OnLateUpdate keeps rings, sight and danger marks over the moving bodies. A touch on a ring
 * swaps the rings for one draggable button, OnDrag turns its movement into an IK position, and
 * LetGo brings the rings back. HideUIInput and Restart both return the rings to the pool. A null
 * mPlayerIKCtrl means that nothing is on show.
 */
namespace LimbFight;

/// <summary>While time stands still: rings on the limbs that may be drawn, and a sight on the one who is to be hit.</summary>
[Order(50)]
public sealed class UIInputView : Component, IOneFinger, IPointerDown, IDrag, IPointerUp
{
    /// <summary>The hips are where a body begins; one aims above them.</summary>
    private static readonly Vector3 Belly = new(0, 0.25f, 0);

    public SceneObject selectablePrefab = null!, draggablePrefab = null!, targetPrefab = null!;

    /// <summary>Lies on what strikes back.</summary>
    public SceneObject? dangerPrefab;

    /// <summary>From a ring to the sight, until the first right touch.</summary>
    public GuideHand? guide;

    private readonly List<Rectangle> dangers = [];
    private List<IKButton> mSelectableIKButtonList = [];
    private Camera sceneCamera = null!;
    private Camera? uiCamera;
    private IKButton mDraggableIKButton = null!;
    private Rectangle mTargetButton = null!;
    private IPool<SceneObject> mSelectablePool = null!;
    /// <summary>
    /// Hiding clears the player's alone. The enemy's keeps its last value, so Target asks for the
    /// player's first.
    /// </summary>
    private IKController? mPlayerIKCtrl, mEnemyIKCtrl;

    /// <summary>Where rings are, and what they lie on.</summary>
    public IReadOnlyList<IKButton> Rings => mSelectableIKButtonList;

    /// <summary>The one who is to be hit.</summary>
    public IKController? Target => mPlayerIKCtrl == null ? null : mEnemyIKCtrl;

    private Rectangle Area => (Rectangle)Transform;

    /// <summary>The ring on which a point of the screen lies.</summary>
    public IKButton? FindNearestIKButton(Vector2 point)
    {
        // The first in list order wins, not the nearest: where two rings overlap, it is the limb
        // that stands earlier in avaiableIKList. Without a hit the answer is null.
        foreach (var ring in mSelectableIKButtonList)
            if (ring.button.ContainsScreenPoint(point, uiCamera)) return ring;
        return null;
    }

    /// <summary>Of the other one's limbs the nearest to a place.</summary>
    public static Vector3 FindNearestIKPos(IKController limbs, Vector3 point)
    {
        var nearest = default(Vector3);
        var least = float.MaxValue;
        // Strictly less, so of two limbs at equal distance the earlier stays. Without limbs the
        // answer is the zero vector.
        foreach (var limb in limbs.avaiableIKList)
            if (limbs.GetIKPosition(limb) is var place && Vector3.Distance(place, point) is var distance && distance < least)
            {
                nearest = place;
                least = distance;
            }

        return nearest;
    }

    void IPointerDown.OnPointerDown(PointerEvent pointer)
    {
        // A ring that is hit implies that OnShowUIInput has run since the last hiding, which is
        // what the ! on both controllers below rests on.
        if (FindNearestIKButton(pointer.Position) is not { } ring) return;
        mDraggableIKButton.ikName = ring.ikName;
        mDraggableIKButton.button.Position = ring.button.Position;
        mDraggableIKButton.button.Object.SetActive(true);
        foreach (var other in mSelectableIKButtonList) other.button.Object.SetActive(false);
        if (guide != null) guide.Object.Destroy();
        GameSigns.HideHint(World);
        World.Sounds.Play("rope stretch", 0.6f);
        mPlayerIKCtrl!.Object.Feel(Mood.Grim);
        mEnemyIKCtrl!.Object.Feel(Mood.Surprised);
    }

    void IDrag.OnDrag(PointerEvent pointer)
    {
        // An active button is the sign that the touch began on a ring; a drag that began beside
        // them moves nothing.
        if (mPlayerIKCtrl == null || mEnemyIKCtrl == null || !mDraggableIKButton.button.Object.IsActive) return;
        var name = mDraggableIKButton.ikName;
        var button = mDraggableIKButton.button;
        var limb = mPlayerIKCtrl.GetIKPosition(name);
        // Both ends of the step become local units before they are subtracted, so the button keeps
        // up with the finger at any scale.
        var way = Area.ScreenToLocal(pointer.Position, uiCamera)!.Value - Area.ScreenToLocal(pointer.Position - pointer.Movement, uiCamera)!.Value;
        // What stands on the ground cannot be drawn into it.
        button.LocalPosition += new Vector3(way.X, limb.Y > 0 || way.Y > 0 ? way.Y : 0, 0);
        var nearest = FindNearestIKPos(mEnemyIKCtrl, limb);
        // Only X and Z come from the enemy; the height is the limb's own. The limb thus moves at
        // the enemy's distance, and drawing it over him on the screen also brings it near him in
        // depth.
        var depth = Vector3.Distance(sceneCamera.Transform.Position, new(nearest.X, limb.Y, nearest.Z));
        var place = UI2World(button, depth);
        mPlayerIKCtrl.SetIKPosition(name, place with { Y = MathF.Max(place.Y, 0) });
    }

    void IPointerUp.OnPointerUp(PointerEvent pointer) => LetGo();

    protected override void OnStart()
    {
        sceneCamera = Global.sceneCamera!;
        uiCamera = Global.uiCamera;
        // Stops at the first missing prefab, before any listener is added, so ShowUIInput does not
        // reach such a view.
        if (Lacks(selectablePrefab, nameof(selectablePrefab)) || Lacks(draggablePrefab, nameof(draggablePrefab))
            || Lacks(targetPrefab, nameof(targetPrefab))) return;
        // Body is only the first value: OnPointerDown writes the touched limb before it makes the
        // button active, and OnDrag reads it only then.
        mDraggableIKButton = new(Effector.Body, Make(draggablePrefab));
        mTargetButton = Make(targetPrefab);
        mSelectablePool = PoolBuilder.Build<SceneObject, DelegatePoolPolicy<SceneObject>>(new()
        {
            onCreateFunc = () => World.Instantiate(selectablePrefab, Transform),
            onDestroyFunc = ring => ring.Destroy(),
            onSpawnFunc = ring => ring.SetActive(true),
            onUnspawnFunc = ring => ring.SetActive(false),
        });
        var events = Global.eventManager!;
        events.AddEventListener<IKController, IKController>(EventName.ShowUIInput, OnShowUIInput);
        events.AddEventListener(EventName.HideUIInput, OnHideUIInput);
        events.AddEventListener(EventName.Restart, OnHideUIInput);
    }

    protected override void OnLateUpdate()
    {
        if (mPlayerIKCtrl == null || mEnemyIKCtrl == null) return;
        // Rings hidden during a drag are moved too, so they are in their places when LetGo shows
        // them.
        foreach (var ring in mSelectableIKButtonList) ring.button.PutOver(mPlayerIKCtrl.GetIKPosition(ring.ikName), sceneCamera);
        mTargetButton.PutOver(mEnemyIKCtrl.GetIKPosition(Effector.Body) + Belly, sceneCamera);
        FollowDangers(mEnemyIKCtrl.Object);
    }

    /// <summary>Who is hidden does not hear that the finger is lifted.</summary>
    protected override void OnDisable() => LetGo();

    private void LetGo()
    {
        // Also covers a component that is disabled before OnStart has made the button, or by
        // OnHideUIInput, which clears the player first.
        if (mPlayerIKCtrl == null) return;
        mDraggableIKButton.button.Object.SetActive(false);
        foreach (var ring in mSelectableIKButtonList) ring.button.Object.SetActive(true);
    }

    private void OnShowUIInput(IKController playerIKCtrl, IKController enemyIKCtrl)
    {
        if (playerIKCtrl != mPlayerIKCtrl)
        {
            mPlayerIKCtrl = playerIKCtrl;
            mSelectableIKButtonList = [];
            foreach (var limb in playerIKCtrl.avaiableIKList)
            {
                var ring = (Rectangle)mSelectablePool.Spawn().Transform;
                ring.PutOver(playerIKCtrl.GetIKPosition(limb), sceneCamera);
                mSelectableIKButtonList.Add(new(limb, ring));
            }
        }

        if (enemyIKCtrl != mEnemyIKCtrl)
        {
            mEnemyIKCtrl = enemyIKCtrl;
            mTargetButton.PutOver(enemyIKCtrl.GetIKPosition(Effector.Body) + Belly, sceneCamera);
            mTargetButton.Object.SetActive(true);
        }

        // Only in level 1, and after rings and sight have been put in place, since Teach measures
        // the way between them.
        if (guide != null && mSelectableIKButtonList.Count > 0 && LimbFightEnter.Instance.levelId == 1) Teach(guide);
        Enabled = true;
        World.Input.PressAgain();
    }

    private void OnHideUIInput()
    {
        // Hide and Restart may come one after the other; the second finds null and returns, so no
        // ring goes back to the pool twice.
        if (mPlayerIKCtrl == null) return;
        mPlayerIKCtrl = null;
        foreach (var ring in mSelectableIKButtonList) mSelectablePool.Unspawn(ring.button.Object);
        mSelectableIKButtonList = [];
        mDraggableIKButton.button.Object.SetActive(false);
        mTargetButton.Object.SetActive(false);
        foreach (var danger in dangers) danger.Object.SetActive(false);
        if (guide != null) guide.Object.SetActive(false);
        Enabled = false;
    }

    private void Teach(GuideHand hand)
    {
        var ring = mSelectableIKButtonList[0].button;
        hand.Transform.Position = ring.Position;
        hand.Way = (mTargetButton.LocalPosition - ring.LocalPosition).AsVector2();
        hand.Object.SetActive(true);
    }

    private void FollowDangers(SceneObject enemy)
    {
        if (dangerPrefab == null) return;
        var count = 0;
        foreach (var fist in enemy.GetAllBelow<HitBox>())
        {
            // count is never above dangers.Count here, so one new mark is enough. With three marks
            // and two fists, 0 and 1 are shown and the last loop hides 2.
            if (dangers.Count == count) dangers.Add(Make(dangerPrefab));
            dangers[count].Object.SetActive(true);
            dangers[count++].PutOver(fist.Transform.Position, sceneCamera);
        }

        for (; count < dangers.Count; count++) dangers[count].Object.SetActive(false);
    }

    private Rectangle Make(SceneObject template)
    {
        var made = World.Instantiate(template, Transform);
        made.SetActive(false);
        return (Rectangle)made.Transform;
    }

    private Vector3 UI2World(Rectangle button, float depth)
    {
        // Without a UI camera the button's position is taken as a point of the screen as it is.
        // Its Z gives way to depth.
        var point = uiCamera == null ? button.Position : uiCamera.WorldToScreen(button.Position);
        return sceneCamera.ScreenToWorld(point with { Z = depth });
    }

    private bool Lacks(EngineObject? part, string name)
    {
        if (part != null) return false;
        Log.Error($"{Name} has no {name}.");
        // The assignment has the value false, so this disables the component and returns true.
        return !(Enabled = false);
    }
}

/// <summary>A ring, and the limb that it lies on.</summary>
public sealed class IKButton(Effector ikName, Rectangle button)
{
    public Effector ikName = ikName;
    public Rectangle button = button;
}
