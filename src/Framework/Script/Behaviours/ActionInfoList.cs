/// <summary>
/// Shows meshes one after another, like the pages of a flip-book, alone or in step with a group; and tells a script whom the unit touches.
/// </summary>
public class ActionInfoList : Component, IContactHooks, ITriggerHooks
{
    [Stored]
    public struct ActionInfo
    {
        public string name;
        public List<EngineObject?> frameList;
    }

    /// <summary>How far a group has come.</summary>
    public class ActionFrameInfo
    {
        public float groupId;

        /// <summary>The frame in which a member has moved it on.</summary>
        public float frameCount;

        public int frameIndex;
        public float spaceTime;

        /// <summary>The same frame exactly: after three days a float no longer tells it from the next.</summary>
        internal int Frame;
    }

    /// <param name="otherCollision">For what began or ended to touch.</param>
    /// <param name="otherCollider">For what entered a trigger.</param>
    public delegate void MemberEventHandler(
        string eventName, SceneObject runner, SceneObject target, OrganBaseComponent? targetOrgan, Contact? otherCollision,
            Collider? otherCollider);

    public ActionInfo[] actionList = [];
    public MemberEventHandler? OnMemberEvent;
    public bool isPlayBySelf;

    /// <summary>The meshes that are played now; scripts choose them from the list.</summary>
    public List<EngineObject?>? playingFrames;

    public MeshRenderer? filter;

    /// <summary>Seconds for each frame.</summary>
    public float perFrameTime;

    public float spaceTime;
    public int frameIndex;

    public static Dictionary<int, ActionFrameInfo> staticActionInfoSet = [];
    public int groupId = -1;
    public bool enableGroupAction;

    public bool isTriggerCollide = true;

    /// <summary>Those with the same tag are friends, whose touch is not told.</summary>
    public bool isTriggerTeam;

    /// <summary>Only what carries data for scripts is told.</summary>
    public bool isTriggerCollideByHasOrganBase;

    /// <summary>Kinds of data whose carriers are not told.</summary>
    public List<string> excludeTriggerOrganTypes = [];

    public static void AddGroupId(int groupId) => staticActionInfoSet.TryAdd(groupId, new());

    public static void ClearGroup() => staticActionInfoSet.Clear();

    public void RegisterMemberEventHandler(MemberEventHandler handler) => OnMemberEvent += handler;

    public void UnRegisterMemberEventHandler(MemberEventHandler handler) => OnMemberEvent -= handler;

    public void OnMemberCollisionEnter(SceneObject runner, SceneObject target, OrganBaseComponent? targetOrgan, Contact? otherCollision,
        Collider? otherCollider) =>
        OnMemberEvent.Tell(listener => listener("OnCollisionEnter", runner, target, targetOrgan, otherCollision, otherCollider));

    public void OnMemberCollisionExit(SceneObject runner, SceneObject target, OrganBaseComponent? targetOrgan, Contact? otherCollision,
        Collider? otherCollider) =>
        OnMemberEvent.Tell(listener => listener("OnCollisionExit", runner, target, targetOrgan, otherCollision, otherCollider));

    public void OnMemberTriggerEnter(SceneObject runner, SceneObject target, OrganBaseComponent? targetOrgan, Contact? otherCollision,
        Collider? otherCollider) =>
        OnMemberEvent.Tell(listener => listener("OnTriggerEnter", runner, target, targetOrgan, otherCollision, otherCollider));

    /// <summary>Moves a time and its frame on; a step beyond the last frame leads to the first. Returns the frame from before.</summary>
    public int UpdateFrameIndex(ref float spaceTime, ref int currentFrameIndex, float perFrameTime)
    {
        var before = currentFrameIndex;
        var count = playingFrames?.Count ?? 0;
        spaceTime += Clock.Delta;
        var steps = MathF.Floor(spaceTime / perFrameTime);
        if (!(steps >= 1)) return before;
        spaceTime = 0;
        if (count > 0) currentFrameIndex = currentFrameIndex + steps < count ? currentFrameIndex + (int)steps : 0;
        return before;
    }

    public bool IsNeedTrigerCollide(string componentType) =>
        excludeTriggerOrganTypes is null || !excludeTriggerOrganTypes.Contains(componentType);

    public bool IsNeedTrigerComponent(OrganBaseComponent? component) =>
        component == null || component!.componentSet is not [{ } first, ..] || IsNeedTrigerCollide(first.componentType);

    /// <summary>For patches.</summary>
    protected override void OnStart() { }

    protected override void OnUpdate()
    {
        if (!isPlayBySelf || playingFrames is null) return;
        var before = frameIndex;
        if (enableGroupAction && staticActionInfoSet.TryGetValue(groupId, out var group))
        {
            if (group.Frame != Clock.Frame)
            {
                group.Frame = Clock.Frame;
                group.frameCount = Clock.Frame;
                UpdateFrameIndex(ref group.spaceTime, ref group.frameIndex, perFrameTime);
            }

            frameIndex = group.frameIndex;
        }
        else
        {
            UpdateFrameIndex(ref spaceTime, ref frameIndex, perFrameTime);
        }

        if (frameIndex != before) Show();
    }

    void IContactHooks.OnContactEnter(Contact contact)
    {
        if (IsToldOf(contact.Own, contact.OtherObject, out var organ))
            OnMemberCollisionEnter(Object, contact.OtherObject, organ, contact, null);
    }

    void IContactHooks.OnContactExit(Contact contact)
    {
        if (IsToldOf(contact.Own, contact.OtherObject, out var organ))
            OnMemberCollisionExit(Object, contact.OtherObject, organ, contact, null);
    }

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (IsToldOf(other, other.Object, out var organ)) OnMemberTriggerEnter(Object, other.Object, organ, null, other);
    }

    private void Show()
    {
        if (filter == null) filter = Get<MeshRenderer>();
        if (filter != null) filter!.Mesh = (uint)frameIndex < (uint)playingFrames!.Count ? playingFrames[frameIndex] as Mesh : null;
    }

    private bool IsToldOf(Collider touched, SceneObject other, out OrganBaseComponent? organ)
    {
        organ = null;
        if (touched is Collider2D || !isTriggerCollide || (isTriggerTeam && Object.Tag == other.Tag)) return false;
        organ = other.GetAbove<OrganBaseComponent>(true);
        return (!isTriggerCollideByHasOrganBase || organ != null) && IsNeedTrigerComponent(organ);
    }
}
