namespace RazoRadidEnter;

/// <summary>Lies on the floor below a fighter, however he tumbles: one sees at a glance who is against whom.</summary>
public sealed class FloorRing : Component
{
    private const float Height = 0.03f;

    private static readonly Quaternion Flat = Rotation.FromEuler(90, 0, 0);

    protected override void OnLateUpdate() => Transform.SetPose(Transform.Parent!.Position with { Y = Height }, Flat);
}
