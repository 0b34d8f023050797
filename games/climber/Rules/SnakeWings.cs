namespace VoduduvIdevar;

/// <summary>On a pair of wings: stays on the neck of the snake and beats, faster while it is steered.</summary>
public sealed class SnakeWings : Component
{
    private const float Beat = 32;

    private Transform left = null!, right = null!;
    private float time;

    public Snake snake = null!;

    /// <summary>From the neck.</summary>
    public Vector3 Place = new(-0.6f, 0.5f, 0);

    protected override void OnCreate() => (left, right) = (Transform.FindDeep("left wing")!, Transform.FindDeep("right wing")!);

    protected override void OnLateUpdate()
    {
        var neck = snake.spineList[0].Node;
        var next = snake.spineList[1].Node;
        Transform.Position = Vector3.Lerp(neck.Last, neck.Place, Clock.StepShare) + Place;
        var way = neck.Place - next.Place;
        Transform.Rotation = Rotation.FromEuler(0, way.Z >= 0 ? 20 : 160, 0);
        time += Clock.Delta * (snake.joystick.Value == default ? 9 : 15);
        var angle = MathF.Sin(time) * Beat;
        left.LocalEuler = new(0, 0, 24 + angle);
        right.LocalEuler = new(0, 0, -24 - angle);
    }
}
