/*
 * Takes effects from Pool, puts them on the top layer of the panels and lists the running ones by
 * name. When an effect ends, its AutoRecover pushes it back to Pool and calls Remove, while Clear
 * returns whatever is still listed at once. Init loads the camera for effects in the background,
 * so particleCamera is null until that has come.
 */
using KeshPuzzlewick.SampleFrame02.Scripts.Base.Manager.Manager;
using KeshPuzzlewick.SampleFrame02.Scripts.UI.UI;

namespace KeshPuzzlewick.Scripts.Common;

/// <summary>Plays effects by name, over everything, and keeps those that are over for the next time.</summary>
public sealed class ParticleMgr : BaseManager<ParticleMgr>
{
    public const string Directory = "Particle/";

    private static readonly string[] Confetti = ["PS_PenCaidai1", "PS_PenCaidai2", ParticleDefine.CaiDai];

    /// <summary>
    /// Keyed by the name given to Play, but Remove searches by the Name of the emitter, so both
    /// must agree for an ended effect to leave its list.
    /// </summary>
    private readonly Dictionary<string, List<Emitter>> particles = [];

    /// <summary>Tells where points of the screen lie for effects.</summary>
    public Camera? particleCamera { get; private set; }

    /// <summary>
    /// Drops the lists without returning their effects to Pool; Clear is the one that returns them.
    /// </summary>
    public void Init()
    {
        particles.Clear();
        ResMgr.Instance.LoadAsync<SceneObject>(Directory + "ParticleCamera", template =>
        {
            if (template != null) particleCamera = World.Current.Instantiate(template).Get<Camera>();
        });
    }

    /// <param name="callBack">Gets the effect when it is there.</param>
    public void Play(string name, Action<Emitter>? callBack) => Pool.Instance.Get(Directory, name, true, UIManager.Instance.GetLayer(UILayer.top), made =>
    {
        // Without an object or an Emitter on it, callBack is not called.
        if (made == null || made.Get<Emitter>() is not { } particle) return;
        // An object from the pool may still carry this component from its last use; a second one
        // would push it back twice.
        made.GetOrAdd<AutoRecover>();
        if (!particles.TryGetValue(name, out var playing)) particles[name] = playing = [];
        playing.Add(particle);
        callBack?.Invoke(particle);
    });

    /// <param name="pos">In the world of the questions.</param>
    public void Play(string name, Vector3 pos, Action<Emitter>? callBack) => Play(name, particle =>
    {
        // Effects lie among the panels, so the world point is turned into screen coordinates. The
        // restart follows the move, so that the effect begins at its new place.
        var seen = World.Current.MainCamera!.WorldToScreen(pos);
        particle.Transform.Position = new(seen.X, seen.Y, 0);
        particle.Restart();
        callBack?.Invoke(particle);
    });

    /// <summary>
    /// Stopped effects stay listed until they end or Clear is called. A name that was never played
    /// does nothing.
    /// </summary>
    public void Stop(string name)
    {
        foreach (var particle in particles.GetValueOrDefault(name) ?? [])
            if (!particle.IsDestroyed) particle.Stop();
    }

    /// <summary>Nothing is left in the air.</summary>
    public void Clear()
    {
        foreach (var playing in particles.Values)
            foreach (var particle in playing)
            {
                if (particle == null) continue;
                particle.Clear();
                Pool.Instance.Push(particle.Object);
            }

        particles.Clear();
    }

    /// <summary>It is over.</summary>
    public void Remove(Emitter particle) => particles.GetValueOrDefault(particle.Name)?.Remove(particle);

    /// <summary>
    /// Picks one confetti for the middle of the width at 0.8 of the height, (540, 1536) on a screen
    /// of 1080 by 1920. The point is turned into the world because Play expects one there and turns
    /// it back.
    /// </summary>
    public void PlayRandomCaiDai()
    {
        var world = World.Current;
        Play(world.Dice.Pick(Confetti), world.MainCamera!.ScreenToWorld(new(world.Device.ScreenSize * new Vector2(0.5f, 0.8f), 0)), null);
    }
}
