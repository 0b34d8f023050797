/// <summary>A mask that lets touches through where it is, and stops them everywhere else.</summary>
public class HoleMask : Mask
{
    public override bool Accepts(Vector2 screenPoint, Camera? camera) => IsRaycastLocationValid(screenPoint, camera);

    public bool IsRaycastLocationValid(Vector2 sp, Camera? eventCamera) => !IsActive || !Rectangle.ContainsScreenPoint(sp, eventCamera);
}
