namespace Engine;

/// <summary>Gives the world its light, sky and air as long as it is enabled: what a template brings along.</summary>
public sealed class SceneLight : Component
{
    public Surroundings Surroundings = new();

    private Surroundings? before;

    protected override void OnEnable() => (before, World.Drawing.Surroundings) = (World.Drawing.Surroundings, Surroundings);

    protected override void OnDisable()
    {
        // Another light may have taken over.
        if (World.Drawing.Surroundings == Surroundings) World.Drawing.Surroundings = before!;
    }
}
