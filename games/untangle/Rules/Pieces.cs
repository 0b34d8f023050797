/*
 * Puts up and takes down the hanger, the padlock and the bombs of a level. Each of the two
 * managers holds one object at a time and hands it out through _curHanger or _curLocker, which
 * give null once it is destroyed. Ropes are made below the hanger's solver, and the padlock looks
 * up its rope by number, so the order is hanger, ropes, padlock. A bomb listens to its rope's
 * countdown and leaves through BoomerJump when the rope is freed, or through Explosion.
 */
namespace ZedovaVuvavuMiniGame;

/// <summary>What all ropes hang from.</summary>
public sealed class HangerManager : QuessaSingleton<HangerManager>
{
    private Hanger? hanger;

    /// <summary>By their numbers.</summary>
    public List<SceneObject> _hangerPref = [];

    public Transform hangerParents = null!;

    /// <summary>
    /// The field can still point at a hanger that was destroyed from elsewhere; this turns such a
    /// one into null.
    /// </summary>
    public Hanger? _curHanger => hanger is { IsDestroyed: false } ? hanger : null;

    public void Init() => RemoveAll();

    public void RemoveAll()
    {
        if (_curHanger != null) _curHanger.Object.DestroyNow();
        hanger = null;
    }

    /// <summary>The ropes that there are change over to it, as tangled as they are.</summary>
    public Hanger InstantiateNewHanger(int ID, Vector3 pos)
    {
        // The states are copied before anything is removed, because RemoveAll empties the
        // dictionary they are read from.
        var ropes = new Level();
        ropes._levelRope.AddRange(ZedovaVuvavuGame.ropeManager.ropes.Values.Select(LevelsManager.StateOf));
        ropes._numberOfRope = ropes._levelRope.Count;
        ZedovaVuvavuGame.ropeManager.RemoveAll();
        RemoveAll();
        Log.Info("InstantiateNewHanger" + ID);
        // ID is an index into _hangerPref. The field must be set before the ropes come back:
        // InstantiateNewRope makes none while _curHanger is null.
        hanger = World.Instantiate(_hangerPref[ID], hangerParents).Get<Hanger>()!;
        hanger.Object.SetActive(true);
        hanger.Init(ID, pos);
        ZedovaVuvavuGame.levelsManager.LoadRopes(ropes);
        // The key is a new one, too.
        var (locks, padlock) = (ZedovaVuvavuGame.lockManager, ZedovaVuvavuGame.lockManager._curLocker);
        // Has to follow LoadRopes, as the key's renderer is taken from the rope found under this
        // number. Number and position are read before the call destroys the old padlock.
        if (padlock != null) locks.InstantiateNewLocker(padlock.ID, padlock.Transform.LocalPosition);
        return hanger;
    }
}

public sealed class Hanger : Component, IClickable
{
    public int ID;

    /// <summary>Ropes hang below it.</summary>
    public SceneObject solver = null!;

    public void Init(int ID, Vector3 pos)
    {
        this.ID = ID;
        Transform.LocalPosition = pos;
    }

    public void OnClicked() { }
}

/// <summary>The padlock that shows that some ropes can't be freed yet.</summary>
public sealed class LockManager : QuessaSingleton<LockManager>
{
    private Lock? shown;

    public Lock locker = null!;

    /// <summary>For the moment when it opens.</summary>
    public SceneObject? lockerParticle;

    [NotStored] public MeshRenderer? keyRenderer;

    public Lock? _curLocker => shown is { IsDestroyed: false } ? shown : null;

    public void Init() => RemoveAll();

    public void RemoveAll() => DestroyLocker();

    public void DestroyLocker()
    {
        if (_curLocker != null) _curLocker.Object.DestroyNow();
        shown = null;
    }

    /// <summary>Its key is free.</summary>
    public void DestroyLockGameobject()
    {
        // Runs before DestroyLocker because the effect needs the padlock's position. Without a
        // particle the padlock goes silently.
        if (_curLocker != null && lockerParticle != null)
        {
            World.Instantiate(lockerParticle, _curLocker.Transform.Position).SetActive(true);
            World.Sounds.Play("unlock");
        }

        DestroyLocker();
    }

    /// <param name="ID">The rope that has the key.</param>
    /// <param name="pos">All 0 for none.</param>
    public void InstantiateNewLocker(int ID, Vector3 pos)
    {
        DestroyLocker();
        // The old padlock is already gone here, so a position of all 0 or an unknown rope leaves
        // none.
        if (pos == default || !ZedovaVuvavuGame.ropeManager.ropes.TryGetValue(ID, out var rope)) return;
        Log.Info("InstantiateNewLock");
        shown = World.Instantiate(locker.Object, Transform).Get<Lock>()!;
        shown.Object.SetActive(true);
        shown.Init(ID, pos);
        // The key belongs to the rope, not to the padlock. It is set before UpdateMaterialColor,
        // which paints both in the rope's colour.
        keyRenderer = rope.KeyRenderer;
        UpdateMaterialColor(rope.colorID);
    }

    public void UpdateMaterialColor(int colorID)
    {
        var color = ZedovaVuvavuGame.ropeManager._materialRopeColors[colorID];
        if (keyRenderer != null) keyRenderer.Values.Set("_Color", color);
        foreach (var part in _curLocker != null ? _curLocker.lockRenderers : []) part.Values.Set("_Color", color);
    }
}

public sealed class Lock : Component, IClickable
{
    /// <summary>
    /// The number of the rope that has the key.
    /// </summary>
    public int ID;
    public MeshRenderer[] lockRenderers = [];

    public void Init(int ID, Vector3 pos)
    {
        this.ID = ID;
        Transform.LocalPosition = pos;
    }

    public void OnClicked() { }
}

/// <summary>A bomb that counts the moves of its rope.</summary>
public sealed class Boomer : Component
{
    private const float BlastSeconds = 0.5f;

    public Rope rope = null!;
    public TextRenderer text = null!;
    public SceneObject? boomPartical;
    public SceneObject sparkPartical = null!;
    public Body3D rig = null!;

    /// <summary>What it hangs by.</summary>
    public SceneObject boomerRope = null!;

    public void Init(int stepCount)
    {
        text.Text = $"{stepCount}";
        sparkPartical.SetActive(true);
        // Rope.Init sets its countdown without raising the event, so the first number is written
        // above and only later changes arrive here.
        rope.OnChangeCurrentExplosionCountdown += OnRopeMove;
    }

    public void OnRopeMove(int remainStep)
    {
        text.Text = $"{remainStep}";
        text.Transform.PunchScale(new(0.4f), 0.4f, 3);
        // With 3 or 2 moves left it ticks; at 1 or 0 it warns and the whole bomb shakes, not just
        // the number.
        World.Sounds.Play(remainStep > 1 ? "count tick" : "warning");
        if (remainStep <= 1) Transform.PunchScale(new(0.15f), 0.4f, 3);
    }

    /// <summary>Its rope is free: it hops off.</summary>
    public void BoomerJump()
    {
        // HaveBoomer switches the bomb off on ropes without a countdown, so freeing those does
        // nothing here.
        if (!Object.IsActive) return;
        boomerRope.SetActive(false);
        sparkPartical.SetActive(false);
        // RopeCharm sets the position every frame and would pull the bomb back to the rope against
        // the physics.
        Get<RopeCharm>()!.Enabled = false;
        // Away from its parent it outlives the rope, which is soon removed, and falls until it is
        // destroyed after 3 seconds.
        Transform.SetParent(null);
        rig.Kind = BodyKind.Dynamic;
        rig.Velocity += new Vector3(0, 2, 2);
        Object.Destroy(3);
    }

    public void Explosion()
    {
        sparkPartical.SetActive(false);
        if (boomPartical == null) Log.Warn("No Particle");
        else
        {
            AudioManager.Play("explosion_soft");
            // The blast is an object of its own, since the bomb is switched off below; it lasts
            // BlastSeconds.
            var blast = World.Instantiate(boomPartical, Transform.Position + new Vector3(0, 0, -1));
            blast.SetActive(true);
            blast.Destroy(BlastSeconds);
        }

        Log.Info("Boomwent");
        Object.SetActive(false);
    }

    protected override void OnDestroy()
    {
        if (rope != null) rope.OnChangeCurrentExplosionCountdown -= OnRopeMove;
    }
}
