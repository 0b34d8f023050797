namespace zezoraridadadude.look;

/// <summary>Goes to and fro for ever: what hangs, smokes or flows.</summary>
public sealed class Sway : Component
{
    /// <summary>How far it gets from where it rests.</summary>
    public Vector3 Way, Turn;

    public float Seconds = 1.6f;

    private float time;
    private Vector3 place, turn;

    protected override void OnStart()
    {
        time = World.Dice.Value * Seconds;
        place = Transform.LocalPosition;
        turn = Transform.LocalEuler;
    }

    protected override void OnUpdate()
    {
        time += Clock.Delta;
        var swing = MathF.Sin(time * 2 * MathF.PI / Seconds);
        Transform.LocalPosition = place + Way * swing;
        Transform.LocalEuler = turn + Turn * swing;
    }
}
