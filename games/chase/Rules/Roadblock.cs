using Engine;

namespace CarChase;

/// <summary>
/// Stands beside the streets. The player's car bursts it, a police car that is close behind becomes a wreck in it; those that are still far away
/// know their way round.
/// </summary>
public sealed class Roadblock : Component, ITriggerHooks
{
    public SpriteRenderer picture = null!;

    /// <summary>Its place among all that there are, wherever the ground is laid.</summary>
    [field: NotStored] public (int X, int Y, int Index) Place { get; private set; }

    private static HashSet<(int X, int Y, int Index)> Burst => burst.Value;

    private static readonly PerGame<HashSet<(int X, int Y, int Index)>> burst = new(() => []);

    public void Put((int X, int Y, int Index) place, Vector3 position)
    {
        (Place, Transform.Position) = (place, position);
        Object.SetActive(!Burst.Contains(place));
    }

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (other.Object.Get<EnemyStateMachine>() is { IsClose: false }) return;
        Burst.Add(Place);
        World.Effects.Play("dust", Transform.Position, 3);
        World.Sounds.Play("snap");
        Object.SetActive(false);
    }
}
