using System.Collections;

namespace Zuz.Common;

/// <summary>Something to be touched: it swells for a moment, then tells its number.</summary>
public class SelectableObjectBase : Component
{
    private const float PulseTime = 0.2f;
    private const float PulseSize = 1.2f;

    public Action<int>? onTouch;
    public Action<int>? onTouchedDown;

    private Vector3 originScale = Vector3.One;
    private Routine? currentCoroutine;

    [field: NotStored] public int ObjectId { get; set; }

    public void OnTouched()
    {
        onTouchedDown?.Invoke(ObjectId);
        if (onTouch is null) return;
        currentCoroutine?.Stop();
        currentCoroutine = StartRoutine(ObjectTouched(PulseTime, originScale.X * PulseSize));
    }

    protected override void OnCreate() => originScale = Transform.LocalScale;

    /// <summary>Hidden in the middle of a pulse it does not stay swollen.</summary>
    protected override void OnDisable()
    {
        if (currentCoroutine is not null) Transform.LocalScale = originScale;
        currentCoroutine = null;
    }

    private IEnumerator ObjectTouched(float fTime, float scale)
    {
        Log.Info($"0SelectableObject ObjectTouched:{ObjectId}");
        for (var time = Clock.Delta; time <= fTime; time += Clock.Delta)
        {
            // There in the first half, back in the second.
            var swell = 1 - MathF.Abs(2 * time / fTime - 1);
            Transform.LocalScale = Vector3.Lerp(originScale, new(scale), swell);
            yield return null;
        }

        Transform.LocalScale = originScale;
        currentCoroutine = null;
        Log.Info($"SelectableObject ObjectTouched:{ObjectId}");
        onTouch?.Invoke(ObjectId);
    }
}
