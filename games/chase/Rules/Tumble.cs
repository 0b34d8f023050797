namespace CarChase;

/// <summary>Is thrown up as soon as it is switched on, turns over in the air and comes to rest after two hops.</summary>
public sealed class Tumble : Component
{
    private const float SecondHop = 0.28f;

    public float Height = 5;
    public float Seconds = 0.75f;

    /// <summary>How far it turns in all, in degrees about the axes of what it hangs on.</summary>
    public Vector3 Turns = new(0, 180, 0);

    /// <summary>It turns about the axis that points up only, and looks at us in the end.</summary>
    public bool standsUp;

    private Vector3 rest;
    private float time;
    private bool hasLanded;

    protected override void OnCreate() => rest = Transform.LocalPosition;

    protected override void OnUpdate()
    {
        time += Clock.Delta;
        var first = time / Seconds;
        var second = (time - Seconds) / (Seconds * 0.5f);
        var height = first < 1 ? Height * 4 * first * (1 - first) : second < 1 ? Height * SecondHop * 4 * second * (1 - second) : 0;
        Transform.LocalPosition = rest with { Z = rest.Z - height };
        var share = MathF.Min(1, first);
        var turned = Rotation.FromEuler(Turns * (share * (2 - share)));
        if (standsUp) Transform.Rotation = turned;
        else Transform.LocalRotation = turned;
        if (first >= 1 && !hasLanded)
        {
            hasLanded = true;
            World.Effects.Play("dust", Transform.Position, 2.5f);
        }

        if (second >= 1) Enabled = false;
    }
}
