using Quib;

namespace DiviveZeri.JaroGridWorm;

/// <summary>Knows what is in each cell, and how it was before.</summary>
public sealed class GridMgr : QuibMonoSingleton<GridMgr>
{
    private readonly Dictionary<Cell, GridMono> gridMonoDict = [];
    private List<Dici> diciList = [];

    /// <summary>All pieces of the level, in the order in which they were made; then what grew.</summary>
    public List<GridMono> allList { get; private set; } = [];

    /// <summary>How many moves can be taken back.</summary>
    public int snapshotIndex { get; private set; }

    private Worm? Worm => Root.Any<QuibLevelMgr>() is { curLevel: { } level } && level != null ? level.GetBelow<Worm>() : null;

    /// <summary>Reads the board of the level that has just been made, or begun anew.</summary>
    public void Init()
    {
        var level = Root.Any<QuibLevelMgr>()!.curLevel!;
        allList = [.. level.Object.GetAllBelow<GridMono>()];
        diciList = [.. allList.OfType<Dici>()];
        gridMonoDict.Clear();
        foreach (var piece in allList) TryAdd(piece.gridIndex, piece);
        foreach (var wall in allList.OfType<Wall>()) wall.UpdateNearbyState();
        SyncBox();
    }

    /// <summary>Enters a piece where nothing is, or only thorns or a gear, which it then covers.</summary>
    /// <param name="force">Whatever is there.</param>
    public bool TryAdd(Cell gridIndex, GridMono mono, bool force = false)
    {
        if (!force && gridMonoDict.TryGetValue(gridIndex, out var known))
        {
            if (known is not Hazard || mono is Hazard) return false;
            Log.Info($"try add ： dici被替换 : {gridIndex} : {mono.Name}-{known.Name} ");
            gridMonoDict[gridIndex] = mono;
            if (mono is WormPart && Worm is var worm && worm != null) worm.Die("Dagger woosh", 7, 10);
            return true;
        }

        gridMonoDict[gridIndex] = mono;
        mono.SyncName();
        return true;
    }

    public GridMono? At(Cell gridIndex) => gridMonoDict.GetValueOrDefault(gridIndex);

    public bool TryGet(Cell gridIndex, out GridMono? mono) => gridMonoDict.TryGetValue(gridIndex, out mono);

    /// <summary>Takes a piece out of its cell, unless another one has covered it.</summary>
    public bool Remove(GridMono mono) => At(mono.gridIndex) == mono && gridMonoDict.Remove(mono.gridIndex);

    /// <summary>Boxes that lost their hold come down, the lowest first: what stands on another falls with it.</summary>
    public void SyncBox()
    {
        foreach (var box in allList.OfType<Box>().OrderBy(box => box.gridIndex.Y)) box.Drop2();
    }

    /// <summary>Thorns that are covered no more prick again.</summary>
    public void UpdateDici()
    {
        foreach (var thorns in diciList)
            if (thorns.Object.IsSelfActive) gridMonoDict.TryAdd(thorns.gridIndex, thorns);
    }

    public void TakeSnapshot()
    {
        snapshotIndex++;
        foreach (var piece in allList) piece.TakeSnapshot(snapshotIndex);
    }

    public void RevertSnapshot()
    {
        if (snapshotIndex > 0) Revert(piece => piece.RevertSnapshot());
        snapshotIndex = Math.Max(0, snapshotIndex - 1);
        Rebuild();
        Click();
    }

    public void RevertSnapshotToIndex0()
    {
        if (snapshotIndex > 0)
        {
            Revert(piece => piece.RevertSnapshotToIndex0());
            if (Root.Any<UIMgr>() is { } signs) signs.keyListPointer = -1;
            Click();
        }

        snapshotIndex = 0;
        Rebuild();
    }

    private void Revert(Action<GridMono> back)
    {
        if (Worm is var worm && worm != null) worm.isDead = false;
        foreach (var piece in allList.ToArray()) back(piece);
    }

    private void Rebuild()
    {
        gridMonoDict.Clear();
        foreach (var piece in diciList.Concat(allList))
            if (piece.Object.IsActive && piece.IsShown) TryAdd(piece.gridIndex, piece);
    }

    private void Click()
    {
        if (Root.Any<VibrationMgr>() is { } device) device.PlayPreset(HapticType.Selection);
        if (Root.Any<QuibSfxMgr>() is { } sounds) sounds.PlaySfxForAWhile("default_ui_click", 2);
    }
}
