namespace CarChase;

/// <summary>
/// Stands beside the streets. The player's car bursts it, a police car that is close behind becomes a wreck in it; those that are still far away
/// know their way round. Ice carries the player's car, and only police cars that follow it there break through.
/// </summary>
public sealed class Roadblock : Component, ITriggerHooks
{
    /// <summary>What flies away when it bursts.</summary>
    public Loose? thing;

    /// <summary>It is never used up.</summary>
    public bool isIce;

    /// <summary>What they leave in it.</summary>
    public SceneObject? hole;

    /// <summary>Police cars that are farther from the player know their way round; with ice, all do while he is farther from it.</summary>
    public float reach = 16;

    public string effect = "dust";
    public string sound = "snap";

    /// <summary>Its place among all that there are, wherever the ground is laid.</summary>
    [field: NotStored] public (int X, int Y, int Index) Place { get; private set; }

    private static HashSet<(int X, int Y, int Index)> Burst => burst.Value;

    private static readonly PerGame<HashSet<(int X, int Y, int Index)>> burst = new(() => []);

    public void Put((int X, int Y, int Index) place, Vector3 position)
    {
        Place = place;
        Transform.Position = position;
        Object.SetActive(!Burst.Contains(place));
    }

    public bool Stops(EnemyStateMachine car) =>
        isIce ? Vector3.Distance(Transform.Position, GameManager.Instance!.playerController.Transform.Position) <= reach
            : !car.TransitionByDistanceExceed(reach);

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        var car = other.Object.Get<EnemyStateMachine>();
        if (car != null && !Stops(car)) return;
        if (isIce)
        {
            if (car != null) Break(other.Transform.Position);
            return;
        }

        Burst.Add(Place);
        World.Effects.Play(effect, Transform.Position with { Z = -1 }, 3);
        World.Sounds.Play(sound);
        if (thing != null) World.Instantiate(thing, thing.Transform.Position, thing.Transform.Rotation, Transform.Parent).Hit(other.Transform);
        Object.SetActive(false);
    }

    private void Break(Vector3 place)
    {
        // Away from the shore.
        place = Maths.Blend(place, Transform.Position, 0.35f);
        World.Effects.Play(effect, place with { Z = -1 }, 4);
        World.Sounds.Play(sound);
        if (hole != null) World.Instantiate(hole, place with { Z = hole.Transform.Position.Z }, parent: Transform.Parent).SetActive(true);
    }
}
