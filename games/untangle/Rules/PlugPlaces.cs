namespace ZedovaVuvavuMiniGame;

/// <summary>The row of places in which plugs can be.</summary>
public sealed class PlugPlacesManager : QuessaSingleton<PlugPlacesManager>
{
    private readonly OrderedDictionary<int, PlugPlace> _plugPlaces = [];

    /// <summary>The first one counts.</summary>
    public List<SceneObject> plugPlacePref = [];

    public SceneObject plugPlaceParents = null!;

    public IReadOnlyDictionary<int, PlugPlace> plugPlaces => _plugPlaces;

    public void Init() => RemoveAll();

    public void RemoveAll()
    {
        foreach (var place in _plugPlaces.Values) place.Object.DestroyNow();
        _plugPlaces.Clear();
    }

    public PlugPlace InstantiateNewPlugPlace(int ID, int colorID, Vector3 pos)
    {
        Log.Info("InstantiateNewPlugPlaces" + ID);
        var place = World.Instantiate(plugPlacePref[0], plugPlaceParents.Transform).Get<PlugPlace>()!;
        _plugPlaces[ID] = place;
        place.Object.SetActive(true);
        place.Init(ID, colorID);
        place.Transform.LocalPosition = pos;
        return place;
    }

    /// <summary>Another one for the editor.</summary>
    public void AddPlugPlace(int colorID)
    {
        if (_plugPlaces.Count >= GameConfig.MostPlugPlaces) return;
        InstantiateNewPlugPlace(Enumerable.Range(0, GameConfig.MostPlugPlaces).First(number => !_plugPlaces.ContainsKey(number)), colorID, default);
        RestPosition();
    }

    /// <summary>A plug that is in it moves to a free place; without one the place stays.</summary>
    public void RemovePlugPlace(int ID)
    {
        Log.Info("删除PlugPlace " + ID);
        if (!_plugPlaces.TryGetValue(ID, out var place)) return;
        if (place.curRopePlugger != null)
        {
            var rope = place.curRopePlugger.rodHost;
            var free = GetLeftOverPlugPlace();
            if (free == null)
            {
                Log.Info("不可删除");
                return;
            }

            free.Take(rope);
            rope.SetPluggedAbs();
        }

        _plugPlaces.Remove(ID);
        place.Object.Destroy();
        RestPosition();
    }

    public void RestPosition()
    {
        if (_plugPlaces.Count == 0) return;
        var row = GameConfig.PlugPlacePosInfo[_plugPlaces.Count - 1].vector3s;
        foreach (var (i, place) in _plugPlaces.OrderBy(pair => pair.Key).Select(pair => pair.Value).Index())
        {
            place.Transform.LocalPosition = row[i];
            if (place.curRopePlugger != null) place.curRopePlugger.rodHost.SetPluggedAbs();
        }
    }

    /// <summary>The first one without a plug.</summary>
    public PlugPlace? GetLeftOverPlugPlace() => _plugPlaces.Values.FirstOrDefault(place => place.curRopePlugger == null);

    public bool IsHaveSameColor(int colorID) => _plugPlaces.Values.Any(place => place.colorID == colorID);

    public PlugPlace? GetPlugPlaceByID(int ID) => _plugPlaces.Values.FirstOrDefault(place => place.ID == ID);

    /// <summary>Free places show that one may put a plug there.</summary>
    public void ShowFree(bool on)
    {
        var delay = 0f;
        foreach (var place in _plugPlaces.Values)
            if (place.curRopePlugger == null) place.Invite(on, delay += 0.04f);
    }
}

public sealed class PlugPlace : Component, IClickable
{
    /// <summary>Where a plug stands in it, and where one that was lifted hovers.</summary>
    public Transform pluggedPlace = null!, unplugPlace = null!;

    public int colorID;
    public int ID;

    /// <summary>What one sees of it. It may bounce: a plug that comes meanwhile still finds its seat where it belongs.</summary>
    public Transform look = null!;

    /// <summary>Its rim, which has the colour.</summary>
    public MeshRenderer renderer = null!;

    /// <summary>On the rim of places that belong to a rope: for those who can't tell colours.</summary>
    public SceneObject? mark;

    [NotStored] public RopePlugger? curRopePlugger;

    public void Init(int ID, int colorID)
    {
        this.ID = ID;
        this.colorID = colorID;
        UpdateMaterialColor(colorID);
    }

    public void UpdateMaterialColor(int colorID)
    {
        renderer.Values.Set("_Color", ZedovaVuvavuGame.ropeManager._materialRopeColors[colorID]);
        if (mark != null) mark.SetActive(colorID < GameConfig.MostRopes);
    }

    /// <summary>The rope's plug belongs here from now on.</summary>
    public void Take(Rope rope)
    {
        if (rope.curPlugPlace != null) rope.curPlugPlace.curRopePlugger = null;
        (rope.curPlugPlace, curRopePlugger) = (this, rope.ropePlugger);
    }

    public void SetPlugged()
    {
        Log.Info("SetPlugged");
        World.Sounds.Play("plug in");
        World.Effects.Play("dust", pluggedPlace.Position);
        look.PunchScale(new Vector3(0.1f, -0.15f, 0.1f), 0.25f, 2);
    }

    public void SetUnPlugged() => Log.Info("SetUnPlugged");

    public void OnClicked() => ZedovaVuvavuGame.instance!.OnPlugSlotClicked(this);

    public void Invite(bool on, float delay)
    {
        if (on) look.PunchScale(new(0.12f), 0.3f, 2).Delay(delay);
        renderer.ValueTo("_EmissionColor", on ? new Vector4(0.25f, 0.2f, 0, 0) : default, 0.2f);
    }
}
