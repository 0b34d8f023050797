/*
 * Adds short calls to animators, transforms, scene objects and strings, and keeps no state of its
 * own. Searches by name walk the tree with BFSVisit or DFSVisit, then hand the place to PartOf,
 * which fetches the component and logs what is missing. SetCompEnable on a transform ends in
 * GameObjectExtension, where bodies and 3D colliders are left alone. The string methods answer bad
 * numbers with 0 instead of throwing.
 */
using System.Globalization;
using System.Text.RegularExpressions;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Pool;

namespace KeshPuzzlewick.Plugins.Corvid.XodaCore.Extension;

public static class AnimatorExtension
{
    /// <summary>A change that is under way is finished at once.</summary>
    public static void ForceCrossFade(this Engine.Animator animator, string name, float transitionDuration, int layer = 0,
        float normalizedTime = float.NegativeInfinity)
    {
        animator.Step(0);
        // Jumping to the target of the running fade lets the new one start from a whole state and
        // not from a mixture.
        if (animator.IsBlending) animator.Play(animator.NextStateName);
        // Negative infinity, the default, stands for no start given and becomes 0, as would NaN;
        // 0.5 is passed on as it is.
        animator.CrossFade(name, transitionDuration, float.IsFinite(normalizedTime) ? normalizedTime : 0);
    }
}

/// <summary>Short words for what games often do with places. Many only change one number of three.</summary>
public static class TransformExtension
{
    public static int GetGOInstanceID(this Transform t) => t.Object.Id;

    public static int GetLayer(this Transform t) => t.Object.Layer;

    public static void SetLayerRecursively(this Transform t, int layer) => t.Object.SetLayer(layer);

    /// <summary>
    /// The whole vector is read, one number replaced and all three written back: (1, 2, 3) with v =
    /// 5 becomes (5, 2, 3). The setters below work alike.
    /// </summary>
    public static void SetPositionX(this Transform t, float v) => t.Position = t.Position with { X = v };

    public static void SetPositionY(this Transform t, float v) => t.Position = t.Position with { Y = v };

    public static void SetPositionZ(this Transform t, float v) => t.Position = t.Position with { Z = v };

    public static void SetLocalPosX(this Transform t, float v) => t.LocalPosition = t.LocalPosition with { X = v };

    public static void SetLocalPosY(this Transform t, float v) => t.LocalPosition = t.LocalPosition with { Y = v };

    public static void SetLocalPosZ(this Transform t, float v) => t.LocalPosition = t.LocalPosition with { Z = v };

    public static void SetLocalPos(this Transform t, float x, float y, float z) => t.LocalPosition = new(x, y, z);

    /// <summary>
    /// Adds to the present height, so calls pile up: from Y = 2, two calls with 0.5 end at 3.
    /// </summary>
    public static void SetLocalPositionYAdd(this Transform t, float dy) => t.LocalPosition += new Vector3(0, dy, 0);

    public static void SetLocalRotX(this Transform t, float deg) => t.LocalEuler = t.LocalEuler with { X = deg };

    public static void SetLocalRotY(this Transform t, float deg) => t.LocalEuler = t.LocalEuler with { Y = deg };

    public static void SetLocalRotZ(this Transform t, float deg) => t.LocalEuler = t.LocalEuler with { Z = deg };

    public static void SetLocalRot(this Transform t, float x, float y, float z) => t.LocalEuler = new(x, y, z);

    public static void SetLocalScaleX(this Transform t, float v) => t.LocalScale = t.LocalScale with { X = v };

    public static void SetLocalScaleY(this Transform t, float v) => t.LocalScale = t.LocalScale with { Y = v };

    public static void SetLocalScaleZ(this Transform t, float v) => t.LocalScale = t.LocalScale with { Z = v };

    public static void SetLocalScale(this Transform t, float x, float y, float z) => t.LocalScale = new(x, y, z);

    public static void SetLocalScaleZero(this Transform t) => t.LocalScale = Vector3.Zero;

    /// <summary>
    /// Multiplies the present scale: (2, 3, 4) with f = 0.5 becomes (1, 3, 4). After a factor of 0
    /// no later factor brings the size back.
    /// </summary>
    public static void ZomeLocalScaleX(this Transform t, float f) => t.LocalScale *= new Vector3(f, 1, 1);

    public static void ZomeLocalScaleY(this Transform t, float f) => t.LocalScale *= new Vector3(1, f, 1);

    public static void ZomeLocalScaleZ(this Transform t, float f) => t.LocalScale *= new Vector3(1, 1, f);

    public static void ZomeLocalScale(this Transform t, float x, float y, float z) => t.LocalScale *= new Vector3(x, y, z);

    public static void ZomeLocalScale(this Transform t, float f) => t.LocalScale *= f;

    /// <summary>It stays where it is in the world; without a parent nothing changes.</summary>
    public static void SetParentAndTrans(this Transform child, Transform? parent = null)
    {
        if (parent != null) child.SetParent(parent);
    }

    public static void SetParentAndPos(this Transform t, Vector3 localPos, Transform? parent = null)
    {
        // The parent comes first, because the local position is measured from it and changing the
        // parent later would alter it. Without a parent the position applies under the present
        // one. The next two methods keep the same order.
        t.SetParentAndTrans(parent);
        t.LocalPosition = localPos;
    }

    public static void SetParentAndRot(this Transform t, Vector3 localEuler, Transform? parent = null)
    {
        t.SetParentAndTrans(parent);
        t.LocalEuler = localEuler;
    }

    public static void SetParentAndScale(this Transform t, Vector3 localScale, Transform? parent = null)
    {
        t.SetParentAndTrans(parent);
        t.LocalScale = localScale;
    }

    /// <summary>Without a parent it leaves the one it has.</summary>
    public static void SetParentAndTrans(this Transform child, Vector3 localPos, Vector3 localEuler, Vector3 localScale, Transform? parent = null)
    {
        // Done before the local values are set, since keeping its place in the world under a new
        // parent changes them.
        child.SetParent(parent);
        child.LocalPosition = localPos;
        child.LocalEuler = localEuler;
        child.LocalScale = localScale;
    }

    /// <summary>
    /// Null takes the child out of its parent, whereas SetParentAndPos would then leave it where it
    /// is.
    /// </summary>
    public static void SetParentAndReset(this Transform child, Transform? parent)
    {
        child.SetParent(parent);
        child.InitTransformLocal();
    }

    public static void InitTransformLocal(this Transform t) => t.SetLocalPose(Vector3.Zero, Quaternion.Identity, Vector3.One);

    public static void CopyWorldTo(this Transform src, Transform dest)
    {
        dest.SetPose(src.Position, src.Rotation);
        // Position and rotation are world values but the scale is the local one, so sizes also
        // depend on the scales of the parents on both sides.
        dest.LocalScale = src.LocalScale;
    }

    public static void SetActive(this Transform t, bool flag) => t.Object.SetActive(flag);

    /// <summary>
    /// Reads the object's own flag, while the searches below ask Object.IsActive.
    /// </summary>
    public static bool IsActive(this Transform t) => t.Object.IsSelfActive;

    public static T AddComponent<T>(this Transform t) where T : Component => t.Object.Add<T>();

    public static Component AddComponent(this Transform t, Type type) => t.Object.Add(type);

    public static T AddCompIfNull<T>(this Transform t) where T : Component => t.Object.GetOrAdd<T>();

    public static Component AddCompIfNull(this Transform t, Type type) => t.Object.AddCompIfNull(type);

    public static void SetCompEnable<T>(this Transform t, bool enabled) where T : Component => t.Object.SetCompEnable<T>(enabled);

    public static void SetCompEnable(this Transform t, Type type, bool enabled) => t.Object.SetCompEnable(type, enabled);

    /// <summary>
    /// Takes away at most one component per call and does nothing when there is none.
    /// </summary>
    public static void RemoveComp<T>(this Transform t) where T : Component => t.Object.Get<T>()?.Destroy();

    public static void RemoveComp(this Transform t, Type type) => t.Object.Get(type)?.Destroy();

    /// <summary>Asks level by level, until one gives another answer than the one that means nothing.</summary>
    public static TR? BFSVisit<TP, TR>(this Transform root, Func<Transform, TP, TR?> visit, TP para, TR? failReturnValue = default)
    {
        // The queue gives the order by level: for A over B and C, with D under B, it asks A, B, C,
        // D. The root is asked too.
        var waiting = new Queue<Transform>([root]);
        while (waiting.TryDequeue(out var next))
        {
            // Null and failReturnValue both mean to go on. With int answers and the default, 0
            // continues the search and 7 ends it.
            if (visit(next, para) is { } answer && !answer.Equals(failReturnValue)) return answer;
            foreach (var child in next) waiting.Enqueue(child);
        }

        return failReturnValue;
    }

    /// <summary>The same, each branch to its end before the next.</summary>
    public static TR? DFSVisit<TP, TR>(this Transform root, Func<Transform, TP, TR?> visit, TP para, TR? failReturnValue = default)
    {
        // Asked before its children, so the tree A over B and C, with D under B, is visited as A,
        // B, D, C. The calls nest as deep as the tree.
        if (visit(root, para) is { } answer && !answer.Equals(failReturnValue)) return answer;
        foreach (var child in root)
            if (child.DFSVisit(visit, para, failReturnValue) is { } found && !found.Equals(failReturnValue)) return found;
        return failReturnValue;
    }

    /// <summary>
    /// The start itself can match. The first place with the name decides: if it lacks the
    /// component, the result is null with an error logged, even when a later place of that name has
    /// one.
    /// </summary>
    public static T? FindComponent_BFS<T>(this Transform t, string childName) where T : Component => PartOf<T>(t, childName, t.BFSVisit(IfNamed, childName));

    public static T? FindComponent_DFS<T>(this Transform t, string childName) where T : Component => PartOf<T>(t, childName, t.DFSVisit(IfNamed, childName));

    /// <summary>
    /// Goes by level with the start included; when no tag matches it returns null and logs nothing.
    /// </summary>
    public static Transform? FindChild_ByTag(this Transform t, string tagName) => t.BFSVisit((place, tag) => place.Object.Tag == tag ? place : null, tagName);

    /// <param name="name">A way down from it, such as "A/B".</param>
    public static T? FindComponent<T>(this Transform t, string? name = null, bool reportError = true) where T : Component
    {
        // An empty or missing name means t itself.
        var place = string.IsNullOrEmpty(name) ? t : t.Find(name);
        // A destroyed place counts as having no component.
        if (place is { IsDestroyed: false } known && known.Object.Get<T>() is { } found) return found;
        // The message tells a path that led nowhere from a place without the component. Pass false
        // for reportError where absence is normal.
        if (reportError) Log.Error(place == null ? $"Transform is null, name = {name}" : $"Component is null, type = {typeof(T).Name}");
        return null;
    }

    /// <param name="recursive">At most one of each object, what lies deepest first; else all, from the top.</param>
    public static T[] FindComponentsInChildren<T>(this Transform t, bool recursive = true, bool includeInactive = true) where T : Component
    {
        // Unlike the walk below, this takes several components of one object.
        if (!recursive) return t.Object.GetAllBelow<T>(includeInactive);
        var found = new List<T>();
        Collect(t);
        return [.. found];

        void Collect(Transform place)
        {
            // An inactive place cuts off its whole branch, so an inactive start gives an empty
            // array.
            if (!includeInactive && !place.Object.IsActive) return;
            // Children go in before the place itself: A over B over C gives C, B, A.
            foreach (var child in place) Collect(child);
            if (place.Object.Get<T>() is { } part) found.Add(part);
        }
    }

    /// <summary>The nearest one, from here up.</summary>
    public static T? GetComponentsInParent<T>(this Transform? t) where T : Component => t == null ? null : t.Object.GetAbove<T>(true);

    /// <summary>
    /// The flag is tested on the start alone: when it is false an inactive t gives null, otherwise
    /// FindDeep decides.
    /// </summary>
    public static Transform? GetChildByName(this Transform t, string name, bool includeInactive = true) =>
        !includeInactive && !t.Object.IsActive ? null : t.FindDeep(name);

    /// <summary>
    /// Adds to the list without emptying it and leaves out the parent itself. Each child comes
    /// right before its own descendants: B, D, C when D lies under B.
    /// </summary>
    public static void GetAllChildren(this Transform? parent, List<Transform> list)
    {
        if (parent == null) return;
        foreach (var child in parent)
        {
            list.Add(child);
            child.GetAllChildren(list);
        }
    }

    /// <summary>
    /// The paths pass through a dictionary, which promises no order for its values, so do not rely
    /// on theirs. What the list already holds stays.
    /// </summary>
    public static void GetAllChildrenPath(this Transform? parent, List<string> list, string parentPath = "")
    {
        var paths = new Dictionary<Transform, string>();
        parent.GetAllChildrenWithPath(paths, parentPath);
        list.AddRange(paths.Values);
    }

    /// <summary>
    /// Paths start below the parent: child A with its own child B gives "A" and "A/B". A given
    /// parentPath is put in front as it stands, so it needs its own slash at the end.
    /// </summary>
    public static void GetAllChildrenWithPath(this Transform? parent, Dictionary<Transform, string> map, string parentPath = "")
    {
        if (parent == null) return;
        foreach (var child in parent)
        {
            // Add throws if the child is already in the map, so filling one map twice from the
            // same tree fails.
            map.Add(child, parentPath + child.Name);
            child.GetAllChildrenWithPath(map, $"{parentPath}{child.Name}/");
        }
    }

    /// <summary>
    /// True reaches emitters on inactive objects as well.
    /// </summary>
    public static void PlayAllParticle(this Transform t) => Array.ForEach(t.Object.GetAllBelow<Emitter>(true), emitter => emitter.Play());

    /// <summary>
    /// False makes the bodies dynamic whatever kind they were before; the earlier kind is not
    /// remembered.
    /// </summary>
    public static void SetAllRigidbodyKinematic(this Transform t, bool flag) =>
        Array.ForEach(t.Object.GetAllBelow<Body3D>(true), body => body.Kind = flag ? BodyKind.Kinematic : BodyKind.Dynamic);

    public static void ClearAllTrail(this Transform t) => Array.ForEach(t.Object.GetAllBelow<TrailRenderer>(true), trail => trail.Clear());

    private static Transform? IfNamed(Transform place, string name) => place.Name == name ? place : null;

    /// <summary>
    /// Shared end of both searches by name. A null place is logged as a missing child, anything
    /// else without the part as a missing component.
    /// </summary>
    private static T? PartOf<T>(Transform from, string name, Transform? place) where T : Component
    {
        if (place is { IsDestroyed: false } known && known.Object.Get<T>() is { } found) return found;
        Log.Error(place == null ? $"cann't find child transform {name} in {from.Name}" : $"Component is null, type = {typeof(T).Name}");
        return null;
    }
}

public static class GameObjectExtension
{
    public static T AddCompIfNull<T>(this SceneObject obj) where T : Component => obj.GetOrAdd<T>();

    /// <summary>
    /// Adds only when Get finds nothing, so a second call returns the component of the first.
    /// </summary>
    public static Component AddCompIfNull(this SceneObject obj, Type type) => obj.Get(type) ?? obj.Add(type);

    public static void SetCompEnable<T>(this SceneObject obj, bool enabled) where T : Component => obj.SetCompEnable(typeof(T), enabled);

    /// <summary>Only of what acts or is seen. What has a body goes on having one.</summary>
    public static void SetCompEnable(this SceneObject obj, Type type, bool enabled)
    {
        // A missing component is passed over in silence, just like a body or a 3D collider.
        if (obj.Get(type) is { } part and not (Body or Collider3D)) part.Enabled = enabled;
    }

    /// <summary>Gives it back to its pool; what has none is destroyed.</summary>
    public static void Recycle(this SceneObject obj, bool isDestroy = false)
    {
        if (isDestroy) PrefabPoolManager.Instance.Destroy(obj);
        else PrefabPoolManager.Instance.Recycle(obj);
    }
}

public static partial class StringExtension
{
    /// <summary>
    /// Digits, signs and accented letters drop out too: "Lv2_Boss" becomes "LvBoss".
    /// </summary>
    public static string GetEnglishName(this string str) => string.Concat(str.Where(char.IsAsciiLetter));

    /// <summary>"Tree (1)" is a Tree.</summary>
    public static string GetNameNoBrackets(this string str) => Brackets().Replace(str, "").Trim();

    /// <summary>
    /// Empty pieces are dropped, so a slash at the end does no harm: "a/b/" gives "b", and an empty
    /// path gives an empty text.
    /// </summary>
    public static string GetLastPartNameOfPath(this string path) => path.Split(['/', '\\'], StringSplitOptions.RemoveEmptyEntries).LastOrDefault("");

    public static bool IsNullOrEmpty(this string? val) => string.IsNullOrEmpty(val);

    /// <summary>
    /// Null, "12a" and numbers too large, such as "3000000000", give 0, so a failure looks like a
    /// real zero. ToInt64 can still read that large number.
    /// </summary>
    public static int ToInt32(this string? str) => int.TryParse(str, NumberStyles.Integer, CultureInfo.InvariantCulture, out var value) ? value : 0;

    public static long ToInt64(this string? val) => long.TryParse(val, NumberStyles.Integer, CultureInfo.InvariantCulture, out var value) ? value : 0;

    /// <summary>
    /// The decimal sign is a point whatever the device's language: "1.5" is read, "1,5" gives 0. A
    /// number too large becomes infinity, not 0.
    /// </summary>
    public static float ToFloat(this string? val) => float.TryParse(val, NumberStyles.Float, CultureInfo.InvariantCulture, out var value) ? value : 0;

    /// <summary>
    /// A match runs from an opening bracket to the last closing one before the next opening:
    /// "A(1)B(2)" becomes "AB", and "A(1)b)" becomes "A".
    /// </summary>
    [GeneratedRegex(@"\([^\(]*\)")]
    private static partial Regex Brackets();
}
