namespace ZedovaVuvavuMiniGame;

/// <summary>The ropes of a level. They hang in a row, in the order of their numbers.</summary>
public sealed class RopeManager : QuessaSingleton<RopeManager>
{
    private readonly OrderedDictionary<int, Rope> _ropes = [];

    /// <summary>The first one counts.</summary>
    public List<SceneObject> ropePref = [];

    /// <summary>Of ropes, plug places and padlocks.</summary>
    public Color[] _materialRopeColors = [];

    public IReadOnlyDictionary<int, Rope> ropes => _ropes;

    public void Init() => RemoveAll();

    public void RemoveAll()
    {
        foreach (var rope in _ropes.Values) rope.Object.DestroyNow();
        _ropes.Clear();
    }

    public Rope GetRope(int ID) => _ropes[ID];

    public int GetRopeColorID(int ID) => _ropes[ID].colorID;

    /// <summary>Null where there is nothing that it could hang from.</summary>
    public Rope? InstantiateNewRope(int ID, ActorState? actorState, int colorID, RopeLock? ropeLock, int explosionCountdown, PlugPlace plugPlace, Vector3 pos)
    {
        var hanger = ZedovaVuvavuGame.hangerManager._curHanger;
        if (hanger == null)
        {
            Log.Info("没有杆子 无位置可放");
            return null;
        }

        Log.Info("IDIDIDIDID" + ID);
        if (_ropes.TryGetValue(ID, out var old)) old.Object.DestroyNow();
        var rope = World.Instantiate(ropePref[0], hanger.solver.Transform).Get<Rope>()!;
        _ropes[ID] = rope;
        rope.Reset();
        rope.Object.SetActive(true);
        rope.Init(ID, actorState, colorID, ropeLock, explosionCountdown, plugPlace, pos);
        RestPosition();
        rope.Hang();
        return rope;
    }

    /// <summary>Another one for the editor, in the first free place.</summary>
    public void AddRope(int colorID, RopeLock? ropeLock, int explosionCountdown)
    {
        var ID = Enumerable.Range(0, GameConfig.MostRopes + 1).First(number => !_ropes.ContainsKey(number));
        var place = ZedovaVuvavuGame.plugPlacesManager.GetLeftOverPlugPlace();
        if (place == null)
        {
            Log.Info("不可添加 无位置可放");
            return;
        }

        InstantiateNewRope(ID, null, colorID, ropeLock, explosionCountdown, place, new(ID * 0.4f - 0.75f, 0, 2.11f));
    }

    public void RestPosition()
    {
        if (_ropes.Count is 0 or > GameConfig.MostRopes) return;
        var row = GameConfig.RopePosInfo[_ropes.Count - 1].vector3s;
        foreach (var (i, rope) in _ropes.OrderBy(pair => pair.Key).Select(pair => pair.Value).Index()) rope.Transform.LocalPosition = row[i];
        foreach (var rope in _ropes.Values) rope.SetPluggedAbs();
    }

    /// <param name="LockIndexs">Ropes that can't be freed before the key is.</param>
    /// <param name="keyIndex">The rope that has it.</param>
    public void SetLocks(List<int> LockIndexs, int keyIndex)
    {
        foreach (var index in LockIndexs) _ropes[index].SetLocked(null);
        _ropes[keyIndex].SetLocked(LockIndexs);
    }

    public void ClearLocks()
    {
        foreach (var rope in _ropes.Values)
        {
            rope.SetUnLocked();
            rope.Key.SetActive(false);
        }

        ZedovaVuvavuGame.lockManager.Init();
    }

    public void RemoveRope(int ID)
    {
        if (!_ropes.Remove(ID, out var rope)) return;
        if (rope.curPlugPlace != null && rope.curPlugPlace.curRopePlugger == rope.ropePlugger) rope.curPlugPlace.curRopePlugger = null;
        rope.Object.Destroy();
    }

    /// <summary>A finger can find the ropes themselves, to take one away.</summary>
    public void DeleteRopeStatus() => SetTouchable(true);

    public void RestDeleteRopeStatus() => SetTouchable(false);

    private void SetTouchable(bool on)
    {
        foreach (var rope in _ropes.Values) rope.ropeChecker.SetTouchable(on);
    }
}
