namespace Engine;

// Between two steps the picture shows bodies on their way. Code never sees those poses: they are put in just before the picture
// and taken back right after it.
internal abstract partial class Rigid
{
    private Vector3 trueLocalPosition;
    private Quaternion trueLocalRotation;
    private int drawnVersion;

    public bool IsOnItsWay => wentByItself && MovedStep == Space.StepNumber && Body is { IsSmooth: true } && Place.Version == seenVersion;

    public Vector3 PositionAt(float share) => IsOnItsWay ? Vector3.Lerp(lastPosition, Position, share) : Position;

    public void ShowAt(float share)
    {
        (trueLocalPosition, trueLocalRotation) = (Place.LocalPosition, Place.LocalRotation);
        if (lastRotation != Rotation) Place.Rotation = Quaternion.Slerp(lastRotation, Rotation, share);
        Place.Position = Vector3.Lerp(lastPosition, Position, share);
        drawnVersion = Place.Version;
    }

    /// <summary>Puts the true pose back, unless code has written another one meanwhile.</summary>
    public void ShowTruth()
    {
        if (Place.Version != drawnVersion) return;
        if (lastRotation != Rotation) Place.LocalRotation = trueLocalRotation;
        Place.LocalPosition = trueLocalPosition;
        drawnVersion = 0;
    }

    public void FinishShowing()
    {
        if (drawnVersion == 0) Arm();
    }
}
