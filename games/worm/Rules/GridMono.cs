using Quib;

namespace DiviveZeri.JaroGridWorm;

/// <summary>How a piece was before a move.</summary>
public readonly record struct Snapshot(int index, bool isActive, Cell gridIndex);

/// <summary>A piece on the board. It is in its cell at once; what one sees of it glides after.</summary>
public abstract class GridMono : QuibMono
{
    protected const float StepTime = 0.1f;

    /// <summary>What one sees.</summary>
    public Transform? rotator;

    private readonly List<Snapshot> snapshotList = [];
    private GridMgr? board;

    public Cell gridIndex
    {
        get => Cell.At(Transform.Position);
        set => Transform.Position = new(value, Transform.Position.Z);
    }

    public GridMgr gridMgr
    {
        get
        {
            if (board == null) board = Root.Manager<GridMgr>()!;
            return board;
        }
    }

    /// <summary>It stays as it is, whatever happens.</summary>
    protected virtual bool IsFixed => false;

    public virtual bool IsShown
    {
        get => Object.IsSelfActive;
        set => Object.SetActive(value);
    }

    public new void SyncName() => Object.Name = $"{GetType().Name}-{gridIndex}";

    public void TakeSnapshot(int index)
    {
        if (!IsFixed) snapshotList.Add(new(index, IsShown, gridIndex));
    }

    /// <summary>One move back. What came with that move goes.</summary>
    public void RevertSnapshot()
    {
        if (IsFixed) return;
        if (snapshotList.Count == 0) Vanish();
        else Restore(snapshotList.Count - 1);
    }

    /// <summary>Back to how the level began.</summary>
    public void RevertSnapshotToIndex0()
    {
        if (IsFixed || gridMgr.snapshotIndex == 0) return;
        if (snapshotList is [{ index: 1 }, ..]) Restore(0);
        else Vanish();
    }

    public void RenderMoveTo(Cell cell, float duration = StepTime, float delay = 0, Ease ease = Ease.QuadOut)
    {
        var seen = rotator == null ? default : rotator.Position;
        gridIndex = cell;
        if (rotator == null) return;
        rotator.KillTweens();
        if (!Object.IsActive)
        {
            rotator.LocalPosition = Vector3.Zero;
            return;
        }

        rotator.Position = seen;
        rotator.LocalMoveTo(Vector3.Zero, duration).Delay(delay).Ease(ease);
    }

    /// <summary>Whatever it was about to do, it is not any more.</summary>
    public virtual void KillCo() => StopRoutines();

    /// <summary>It came with a move that was taken back.</summary>
    protected virtual void Vanish()
    {
        KillCo();
        Log.Info($"{Object.Name} was never there");
        gridMgr.allList.Remove(this);
        // It lives on to the end of the frame, and the board may be read before.
        Object.SetActive(false);
        Object.Destroy();
    }

    private void Restore(int place)
    {
        KillCo();
        var before = snapshotList[place];
        snapshotList.RemoveRange(place, snapshotList.Count - place);
        IsShown = before.isActive;
        RenderMoveTo(before.gridIndex);
        SyncName();
    }
}
