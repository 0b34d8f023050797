namespace GenericObjectPool;

/// <summary>An object of a pool with all that moves on it, so that it can begin anew.</summary>
public class GameObjectInfo(SceneObject gameObject)
{
    public SceneObject gameObject = gameObject;
    public Emitter[] particleSystemSet = gameObject.GetAllBelow<Emitter>();
    public Animator[] animtors = gameObject.GetAllBelow<Animator>();
    public ClipPlayer[] animations = gameObject.GetAllBelow<ClipPlayer>();

    /// <summary>Waits in its pool.</summary>
    internal bool IsIdle;

    /// <summary>Begins all effects and motions anew, or clears what effects have left.</summary>
    public void SetActive(bool bActive)
    {
        if (!bActive)
        {
            foreach (var emitter in particleSystemSet) emitter.Clear(below: false);
            return;
        }

        foreach (var animator in animtors) animator.Object.SetActive(true);
        foreach (var emitter in particleSystemSet)
        {
            emitter.Stop(below: false);
            emitter.Object.SetActive(true);
        }

        foreach (var player in animations)
        {
            player.Rewind();
            player.Object.SetActive(true);
        }

        foreach (var emitter in particleSystemSet) emitter.Simulate(0, below: false);
        foreach (var animator in animtors)
            if (animator.Object.IsActive && animator.StateName != "") animator.Play(animator.StateName);
        foreach (var player in animations) player.Play();
    }
}
