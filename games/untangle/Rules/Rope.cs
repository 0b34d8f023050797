using System.Collections;

namespace ZedovaVuvavuMiniGame;

public enum RopeState
{
    plugged,

    /// <summary>In the air.</summary>
    unplugged,
}

/// <summary>A rope with its plug, and whatever hangs on it.</summary>
public sealed partial class Rope : Component
{
    private const float MoveSeconds = 0.25f;

    private static readonly Vector4 Lit = new(0.22f, 0.18f, 0.06f, 0);

    private PlugPlace? _curPlugPlace;
    private Routine? _ropePluggerCorou;
    private int explosionCountdown = -1;

    public ParticleRope simulatedRope = null!;
    public RopePlugger ropePlugger = null!;
    public RopeChecker ropeChecker = null!;
    public RopeLengthController ropeLengthController = null!;

    /// <summary>Play when the rope is freed.</summary>
    public SceneObject? tangleParticleEffectKnut, tangleParticleEffectPlugger;

    /// <summary>Where it comes out of its nut.</summary>
    public MeshRenderer knut = null!;

    public NutController nut = null!;
    public MeshRenderer nutMeshRenderer = null!;

    /// <summary>On the nut while the rope is locked.</summary>
    public SceneObject locked = null!;

    public MeshRenderer pluggerRenderer0 = null!, pluggerRenderer1 = null!;
    public RopeTube ropeRenderer = null!;
    public MeshRenderer boomerRenderer = null!;

    /// <summary>Has the colour of the padlock.</summary>
    public MeshRenderer KeyRenderer = null!;

    public SceneObject Key = null!;
    public Boomer boomer = null!;

    [NotStored] public int colorID;
    [NotStored] public int ID;
    [NotStored] public RopeLock? ropeLock;

    /// <summary>Where its particles were when it was made.</summary>
    [NotStored] public ActorState? actorState;

    /// <summary>Hears how many moves are left until the bomb goes off.</summary>
    public event Action<int>? OnChangeCurrentExplosionCountdown;

    public PlugPlace? curPlugPlace
    {
        get => _curPlugPlace is { IsDestroyed: false } place ? place : null;
        set => _curPlugPlace = value;
    }

    public RopeState curRodState { get; private set; } = RopeState.unplugged;

    /// <summary>Its plug is on its way.</summary>
    public bool isPluggerBusy { get; private set; }

    public bool isFree { get; private set; }

    public Boomer _boomer => boomer;

    public int ExplosionCountdownCurrent
    {
        get => explosionCountdown;
        set
        {
            explosionCountdown = value;
            OnChangeCurrentExplosionCountdown.Tell(value);
        }
    }

    public void Init(int ID, ActorState? actorState, int colorID, RopeLock? ropeLock, int explosionCountdown, PlugPlace plugPlace, Vector3 pos)
    {
        this.ID = ID;
        this.actorState = actorState;
        this.colorID = colorID;
        this.ropeLock = ropeLock;
        this.explosionCountdown = explosionCountdown;
        HaveBoomer();
        Transform.LocalPosition = pos;
        Key.SetActive(ropeLock?.indexs is { Count: > 0 });
        locked.SetActive(IsLocking());
        plugPlace.Take(this);
        UpdateMaterialColor(colorID);
    }

    public void Reset()
    {
        _curPlugPlace = null;
        isPluggerBusy = false;
        curRodState = RopeState.unplugged;
        isFree = false;
    }

    /// <summary>Lays it straight down to its plug.</summary>
    public void Hang()
    {
        var end = simulatedRope.Ties[^1];
        simulatedRope.Way = [default, simulatedRope.Transform.ToLocal(end.To!.ToWorld(end.At))];
        simulatedRope.Lay();
    }

    public void HaveBoomer()
    {
        boomer.Object.SetActive(explosionCountdown >= 1);
        if (explosionCountdown >= 1) boomer.Init(explosionCountdown);
    }

    public void UpdateMaterialColor(int colorID)
    {
        var color = ZedovaVuvavuGame.ropeManager._materialRopeColors[colorID];
        foreach (var painted in new Renderer[] { ropeRenderer, boomerRenderer, knut, nutMeshRenderer, pluggerRenderer0, pluggerRenderer1 })
            painted.Values.Set("_Color", color);
    }

    public void SetPluggedAbs()
    {
        _ropePluggerCorou?.Stop();
        ropePlugger.StandStill();
        isPluggerBusy = false;
        curRodState = RopeState.plugged;
        ropePlugger.Transform.Position = curPlugPlace!.pluggedPlace.Position;
        ZedovaVuvavuGame.instance!.Forget(ropePlugger);
    }

    public void SetPlugged()
    {
        Shine(false);
        Move(curPlugPlace!.pluggedPlace, RopeState.plugged, () => { }, curPlugPlace.SetPlugged);
    }

    public void SetUnPlugged()
    {
        Shine(true);
        World.Sounds.Play("plug out");
        Move(curPlugPlace!.unplugPlace, RopeState.unplugged, curPlugPlace.SetUnPlugged, () => { });
    }

    public IEnumerator LerpTo(Transform tarTF, Vector3 tarPos, float inTime, Action? onStart, Action? onDone)
    {
        onStart.Tell();
        var start = tarTF.Position;
        for (var t = 0f; t < 1; t += Clock.Delta / inTime)
        {
            tarTF.Position = Vector3.Lerp(start, tarPos, Math.Clamp(t, 0, 1));
            yield return null;
        }

        tarTF.Position = tarPos;
        onDone?.Invoke();
    }

    /// <summary>It hangs in a place of its own colour, or there is none.</summary>
    public bool IsSameColor() => !ZedovaVuvavuGame.plugPlacesManager.IsHaveSameColor(colorID) || (curPlugPlace != null && curPlugPlace.colorID == colorID);

    public bool IsLocking() => ropeLock is { isLocking: true };

    /// <param name="key">The ropes that it unlocks; without any it is itself locked.</param>
    public void SetLocked(List<int>? key)
    {
        ropeLock ??= new();
        ropeLock.isLocking = key is null;
        ropeLock.indexs = key;
        Key.SetActive(key is not null);
        locked.SetActive(key is null);
    }

    /// <summary>It has no lock any more, and no key either.</summary>
    public void SetUnLocked()
    {
        if (ropeLock is not null) ropeLock.indexs = null;
        Open();
    }

    /// <summary>Somebody's key has freed it; its own key still waits for its turn.</summary>
    public void Open()
    {
        if (ropeLock is not null) ropeLock.isLocking = false;
        locked.SetActive(false);
    }

    /// <summary>Its particles say that it lies clear.</summary>
    public void IsFree() => ZedovaVuvavuGame.instance!.IsFree(this);

    public void OnNextLevel() => ShowEnds(true);

    public void ResetRopeLength()
    {
        Object.SetActive(true);
        ropeLengthController.ResetLength();
    }

    /// <summary>Lights it up from end to end.</summary>
    public void Shine(bool on)
    {
        foreach (var painted in new Renderer[] { ropeRenderer, pluggerRenderer0, pluggerRenderer1 })
            painted.ValueTo("_EmissionColor", on ? Lit : default, 0.15f);
    }

    protected override void OnStart() => World.Sounds.Play("creak", 0.4f);

    private void Move(Transform to, RopeState state, Action onStart, Action onDone)
    {
        _ropePluggerCorou?.Stop();
        ropePlugger.StandStill();
        _ropePluggerCorou = StartRoutine(LerpTo(ropePlugger.Transform, to.Position, MoveSeconds, () =>
        {
            isPluggerBusy = true;
            curRodState = state;
            onStart();
        }, () =>
        {
            isPluggerBusy = false;
            onDone();
        }));
    }

    private void ShowEnds(bool on)
    {
        knut.Enabled = on;
        ropePlugger.Object.SetActive(on);
    }
}
