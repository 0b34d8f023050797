/*
 * Turns a finger's drag into a rope end moving from one post to another. A drag begins on a post
 * whose rope may be taken, which shows the posts in reach; while it lasts, the end follows the
 * ground under the finger and the rope shows whether it could stay. Letting go ties the end to the
 * last post pointed at, or back to its first post if that one refuses it or the rope would cross
 * the player. Only a successful move sends RopeChange, which makes the fish look for a way. The
 * drag fields hold this state and are cleared together.
 */
using Quib;

namespace DiviveZeri.ZoraZav.PullRope;

/// <summary>Lets the player drag ends of ropes from post to post.</summary>
public sealed class PRInputMgr : QuibMonoSingleton<PRInputMgr>, IOneFinger, IPointerDown, IBeginDrag, IDrag, IEndDrag
{
    /// <summary>Ropes where they may stay, and where they may not.</summary>
    public StrokeLook defaultRope = new(), errorRope = new();

    /// <summary>
    /// Read only when a drag begins, so switching it off does not break off one that is under way.
    /// </summary>
    [NotStored] public bool CanDrag;

    private PRSingleHandle? _dragHandle;
    private PRSingleNode? _currentPointNode;
    private PRSingleNode? _dragStartNode;

    [field: NotStored] public bool isDragging { get; private set; }

    private IEnumerable<PRSingleNode> Posts => Root.Any<PRGameMgr>()!.nodeList;

    private Camera Cam => Root.mainCam!;

    public void Init() => CanDrag = true;

    public void SwitchState(bool canDrag) => CanDrag = canDrag;

    public void CacheDragCell(PRSingleHandle? handle) => _dragHandle = handle;

    public void CachePointCell(PRSingleNode? node) => _currentPointNode = node;

    public void ClearCacheData()
    {
        isDragging = false;
        _dragHandle = null;
        _currentPointNode = null;
        _dragStartNode = null;
    }

    /// <summary>Whether a rope between two posts would go through the player.</summary>
    public bool CheckPlayer(PRSingleNode node, PRSingleNode other) =>
        World.Physics3D.Line(Flat(node), Flat(other), LayerUtils.GetFD_PullRope_PlayerMask()) is not null;

    void IPointerDown.OnPointerDown(PointerEvent pointer) => pointer.UsesThreshold = false;

    void IBeginDrag.OnBeginDrag(PointerEvent pointer)
    {
        // Uses the place where the finger went down, as it may have left the post before the drag
        // is recognised.
        if (isDragging || !CanDrag || NodeAt(pointer.PressPosition) is not { } node || !node.CheckNodeCanDrag()) return;
        _dragStartNode = node;
        _dragHandle = node.MoveCurrentHandle();
        isDragging = true;
        // The other end stays tied during the drag, so each possible new rope is measured from its
        // post.
        var other = _dragHandle.otherHandle!.linkedFrontNode!;
        foreach (var post in Posts) post.ShowReach(post == node || (post.CheckHandleCanLink(_dragHandle) && !CheckPlayer(other, post)));
        Feel();
    }

    void IDrag.OnDrag(PointerEvent pointer)
    {
        if (!isDragging || _dragHandle == null) return;
        var ray = Cam.ScreenToRay(pointer.Position);
        if (World.Physics3D.Ray(ray.Origin, ray.Direction, mask: LayerUtils.GetGroundLayerMask()) is { } ground) _dragHandle.UpdateHandlePos(ground.Point);
        var node = NodeAt(pointer.Position);
        if (node == null)
        {
            _dragHandle.SwitchRope(true);
            _currentPointNode = null;
            ShowWay(null);
        }
        else if (node != _dragStartNode)
        {
            var canStay = node.CheckHandleCanLink(_dragHandle) && !CheckPlayer(_dragHandle.otherHandle!.linkedFrontNode!, node);
            // The search for a way runs only when another post is reached, not on each small
            // movement.
            if (node != _currentPointNode) ShowWay(canStay ? node : null);
            _currentPointNode = node;
            _dragHandle.SwitchRope(canStay);
        }
    }

    void IEndDrag.OnEndDrag(PointerEvent pointer)
    {
        if (!isDragging || _dragHandle == null) return;
        // Copied because ClearCacheData empties the fields before the outcome is carried out.
        var handle = _dragHandle;
        var goal = _currentPointNode;
        var start = _dragStartNode!;
        var panel = Root.Any<UIMgr>()!.PrTutPanel;
        var isTaken = goal != null && !goal.CheckHandleCanLink(handle);
        // Asked only when the post itself accepts the end, so the player is told one reason at
        // most.
        var isThroughPlayer = goal != null && !isTaken && CheckPlayer(handle.otherHandle!.linkedFrontNode!, goal);
        handle.SwitchRope(true);
        // Must come before RopeChange: that message can set the fish swimming, which locks the
        // posts, and unlocking them later would undo this.
        foreach (var post in Posts) post.SwitchNode(true);
        ShowWay(null);
        ClearCacheData();
        if (goal != null && !isTaken && !isThroughPlayer)
        {
            // Tied before the message goes out, because the fish searches with the ropes as they
            // then are.
            goal.AddHandleToNode(handle);
            Root.Any<MessageCenter>()!.SendMessage(PRMessageType.RopeChange);
            GameSigns.HideHint(World);
            Feel();
            return;
        }

        // The ropes are as before, so no RopeChange is sent. Letting go over no post also ends
        // here, without a notice.
        start.AddHandleToNode(handle);
        if (panel == null) return;
        if (isTaken) panel.DoOverlapRope();
        else if (isThroughPlayer) panel.DoCrossPlayer();
    }

    /// <summary>Where the fish would swim if the rope were tied to a post.</summary>
    private void ShowWay(PRSingleNode? post)
    {
        var game = Root.Any<PRGameMgr>()!;
        if (game.way != null) game.way.Show(post == null ? null : game.FindWay(_dragHandle!, post));
    }

    private static Vector3 Flat(PRSingleNode node) => node.Transform.Position with { Z = 0 };

    private PRSingleNode? NodeAt(Vector2 point)
    {
        var ray = Cam.ScreenToRay(point);
        // Null both when nothing is hit and when the object hit carries no post.
        return World.Physics3D.Ray(ray.Origin, ray.Direction, mask: LayerUtils.GetNodeLayerMask()) is { } hit ? hit.Object.Get<PRSingleNode>() : null;
    }

    private void Feel()
    {
        if (Root.Any<VibrationMgr>() is { } device) device.PlayPreset(HapticType.SoftImpact);
        if (Root.Any<QuibSfxMgr>() is { } sounds) sounds.PlaySfx("PullRope_Click");
    }
}
