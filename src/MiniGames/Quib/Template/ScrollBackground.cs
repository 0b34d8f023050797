namespace Quib;

/// <summary>A layer of the background that goes some of the way with the camera, and has no end.</summary>
public class ScrollBackground : QuibMono
{
    /// <summary>What share of the camera's way it goes.</summary>
    public Vector2 parallaxEffectMult;

    public bool effectX = true;
    public bool effectY = true;

    private Vector3 lastCamPos;

    protected override void OnStart() => lastCamPos = Root.mainCam!.Transform.Position;

    protected override void OnLateUpdate()
    {
        var seen = Root.mainCam!.Transform.Position;
        var way = seen - lastCamPos;
        lastCamPos = seen;
        var place = Transform.Position + new Vector3(way.X * parallaxEffectMult.X, way.Y * parallaxEffectMult.Y, 0);
        var size = Get<SpriteRenderer>()!.Sprite!.Size;
        if (effectX) place.X = Wrap(place.X, seen.X, size.X * Transform.LocalScale.X);
        if (effectY) place.Y = Wrap(place.Y, seen.Y, size.Y * Transform.LocalScale.Y);
        Transform.Position = place;
    }

    private static float Wrap(float place, float seen, float length) => MathF.Abs(seen - place) > length ? seen + (seen - place) % length : place;
}
