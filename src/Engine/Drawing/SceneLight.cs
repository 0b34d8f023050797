namespace Engine;

/// <summary>Gives the world its light, sky and air as long as it is enabled: what a template brings along.</summary>
public sealed class SceneLight : Component
{
    public Surroundings Surroundings = new();

    private Surroundings? before;

    protected override void OnEnable() => (before, World.Drawing.Surroundings) = (World.Drawing.Surroundings, Surroundings);

    protected override void OnDisable()
    {
        if (World.Drawing.Surroundings == Surroundings)
        {
            World.Drawing.Surroundings = before!;
            return;
        }

        // Another light has taken over. When that goes too, this one must not come back.
        foreach (var other in World.FindAll<SceneLight>())
            if (other.before == Surroundings) other.before = before;
    }
}
