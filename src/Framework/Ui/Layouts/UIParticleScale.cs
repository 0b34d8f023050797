/// <summary>Makes the effects below it smaller on very narrow screens.</summary>
public class UIParticleScale : Component
{
    private const float UsualShape = 9 / 16f;

    [Stored]
    public class ScaleData
    {
        public Transform? transform;
        public Vector3 beginScale = Vector3.One;
    }

    /// <summary>A copy takes them over: its effects are small already.</summary>
    public List<ScaleData> scaleDatas = [];

    protected override void OnCreate()
    {
        foreach (var effect in Object.GetAllBelow<Emitter>(true))
        {
            var place = effect.Transform;
            if (!scaleDatas.Exists(data => data.transform == place)) scaleDatas.Add(new() { transform = place, beginScale = place.LocalScale });
        }
    }

    protected override void OnStart()
    {
        var size = World.Device.ScreenSize;
        var share = MathF.Min(1, size.X / size.Y / UsualShape);
        foreach (var data in scaleDatas)
            if (data.transform != null) data.transform.LocalScale = data.beginScale * share;
    }
}
