using System.Collections;

namespace ZedovaVuvavuMiniGame;

/// <summary>A small square in 2D that goes with a particle of a rope.</summary>
public sealed class RopeCheckBoxCollider2D : Component
{
    public BoxCollider2D boxCollider2D = null!;

    [NotStored] public Rope hostRope = null!;
}

/// <summary>
/// Finds out whether a rope lies clear: when none of its squares meets one of another rope, and again a little later. Ropes that lie
/// across themselves are fine.
/// </summary>
public sealed class RopeChecker : Component
{
    private const float Tick = 0.1f, SecondLook = 0.3f, LastLook = 0.5f, Depth = 5;

    private readonly List<RopeCheckBoxCollider2D> _ropeCheckBoxCollider2DList = [];
    private readonly List<Collider> colliders = [];

    /// <summary>What the last second look found.</summary>
    private bool isFree;

    public SceneObject _box2DCheckPrefab = null!;
    public Rope hostRope = null!;

    /// <summary>Of a square; x and y count.</summary>
    public Vector3 shadownSize = new(0.1f);

    /// <summary>For a finger that takes the rope away.</summary>
    public List<CapsuleCollider> touchable = [];

    /// <summary>The rope may be freed.</summary>
    [NotStored] public bool isCheckFree;

    /// <summary>Looks at once. When all is clear it also looks again in a moment.</summary>
    public bool CheckFree()
    {
        foreach (var box in _ropeCheckBoxCollider2DList)
            if (IsTouched(box)) return false;
        StartRoutine(LookAgain());
        return true;
    }

    /// <summary>Looks once, a little later, whatever else may hold the rope.</summary>
    public void ChecIsFreeForGameOver(Action? fail, Action? succ) => StartRoutine(LookForTheEnd(fail, succ));

    public void CreateListCheckBoxCollider()
    {
        foreach (var place in hostRope.simulatedRope.Positions) CreateBoxCollider2D().Transform.Position = place with { Z = Depth };
    }

    public RopeCheckBoxCollider2D CreateBoxCollider2D()
    {
        var box = World.Instantiate(_box2DCheckPrefab, Transform).Get<RopeCheckBoxCollider2D>()!;
        box.Object.SetActive(true);
        box.hostRope = hostRope;
        box.boxCollider2D.Size = shadownSize.AsVector2();
        _ropeCheckBoxCollider2DList.Add(box);
        return box;
    }

    /// <summary>A finger finds the rope itself, and not only its plug.</summary>
    public void SetTouchable(bool on)
    {
        var places = hostRope.simulatedRope.Positions;
        for (var i = 0; i < touchable.Count; i++)
        {
            var stick = touchable[i];
            stick.Object.SetActive(on);
            stick.Transform.Position = places[(i + 1) * places.Length / (touchable.Count + 1)];
        }
    }

    protected override void OnStart() => CreateListCheckBoxCollider();

    protected override void OnEnable() => StartRoutine(Watch());

    private IEnumerator Watch()
    {
        while (true)
        {
            yield return Wait.Seconds(Tick);
            Follow();
            if (!isCheckFree || hostRope.isPluggerBusy || hostRope.isFree || hostRope.curRodState == RopeState.unplugged || !hostRope.IsSameColor()
                || hostRope.IsLocking()) continue;
            if (!CheckFree() || !isFree) continue;
            hostRope.IsFree();
            yield break;
        }
    }

    private void Follow()
    {
        var places = hostRope.simulatedRope.Positions;
        while (_ropeCheckBoxCollider2DList.Count < places.Length) CreateBoxCollider2D();
        for (var i = 0; i < places.Length; i++)
        {
            var box = _ropeCheckBoxCollider2DList[i].Transform;
            var place = places[i] with { Z = Depth };
            if (box.Position != place) box.Position = place;
        }
    }

    private bool IsTouched(RopeCheckBoxCollider2D box) => IsTouched(box, byLeaving: true);

    /// <summary>Squares are the only 2D colliders of the game.</summary>
    /// <param name="byLeaving">Ropes that are being wound in count as well.</param>
    private bool IsTouched(RopeCheckBoxCollider2D box, bool byLeaving)
    {
        if (!box.Object.IsActive) return false;
        colliders.Clear();
        var size = box.boxCollider2D.Size * box.Transform.WorldScale.AsVector2();
        World.Physics2D.OverlapAll(Probe.Box(new(size, 1)), box.Transform.Position, into: colliders);
        foreach (var other in colliders)
            if (other.Get<RopeCheckBoxCollider2D>()!.hostRope is var rope && rope != hostRope && (byLeaving || !rope.isFree)) return true;
        return false;
    }

    private IEnumerator LookAgain()
    {
        yield return Wait.Seconds(SecondLook);
        isFree = !_ropeCheckBoxCollider2DList.Exists(IsTouched);
    }

    private IEnumerator LookForTheEnd(Action? fail, Action? succ)
    {
        yield return Wait.Seconds(LastLook);
        if (!hostRope.isFree && _ropeCheckBoxCollider2DList.Exists(box => IsTouched(box, byLeaving: false))) fail?.Invoke();
        else succ?.Invoke();
    }
}
