/*
 * Borrows an object from the pool, plays its emitters and gives it back when the main one is over.
 * Play first ends what is still running, then Watch polls IsPlaying each frame and calls End. The
 * field made marks the loan: End releases the object and clears it, so a second End gives nothing
 * back twice.
 */
using System.Collections;
using Zuz.Base;

namespace Zuz.Battle;

/// <summary>An effect out of the pool, which gets it back when it is over.</summary>
/// <param name="hasParts">It may lie below its object instead of on it.</param>
[NotPatchable]
internal sealed class PassingEffect(PoolType pool, bool hasParts = false)
{
    private Routine? watch;
    private SceneObject? made;

    public Emitter? Particle { get; private set; }

    public double PlayedTime { get; private set; }

    /// <summary>
    /// The clock limits it too, so a looping emitter also ends: begun at 10 with a duration of 2,
    /// it is over at 12.
    /// </summary>
    public bool IsPlaying => Particle != null && Particle.IsPlaying && World.Current.Clock.Seconds - PlayedTime < Particle.Duration;

    /// <param name="begun">Before its first frame.</param>
    /// <param name="ending">Before it goes back.</param>
    public void Play(BattleComponentHub hub, SceneObject template, Transform? parent, Action<SceneObject> begun, Action ending)
    {
        End(ending);
        made = GameObjectPool.GetPrefabPoolGameObject(template, pool, parent, false);
        if (made == null) return;
        Particle = hasParts ? made.GetBelow<Emitter>(true) : made.Get<Emitter>();
        if (Particle == null)
        {
            End(ending);
            return;
        }

        made.SetActive(true);
        begun(made);
        foreach (var part in made.GetAllBelow<Emitter>()) part.Play(false);
        PlayedTime = hub.Clock.Seconds;
        watch = hub.StartRoutine(Watch(ending), rests: true);
    }

    public void Stop()
    {
        if (Particle != null) Particle.Stop();
    }

    public void End(Action ending)
    {
        watch?.Stop();
        watch = null;
        if (made == null) return;
        ending();
        if (Particle != null) Particle.Clear();
        GameObjectPool.ReleasePrefabPoolGameObject(pool, made);
        made = null;
        Particle = null;
    }

    private IEnumerator Watch(Action ending)
    {
        while (IsPlaying) yield return null;
        // Cleared first, so that End does not stop the very routine that is calling it.
        watch = null;
        End(ending);
    }
}
