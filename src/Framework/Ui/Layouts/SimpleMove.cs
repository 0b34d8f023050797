using System.Collections;

namespace Zuz.Script;

/// <summary>Moves its object to a point, perhaps in a leap.</summary>
public class SimpleMove : Component
{
    /// <summary>How high above its start it is after so many seconds; without it, it goes straight.</summary>
    public Curve? heightCurve;

    public Routine? _moveCoroutine;

    /// <param name="fTime">Real seconds.</param>
    /// <param name="callBack">Called on arrival; a later move leaves it out.</param>
    public void MoveTo(Vector3 pos, float fTime, Action? callBack)
    {
        _moveCoroutine?.Stop();
        _moveCoroutine = StartRoutine(Move(pos, fTime, callBack), rests: true);
    }

    public IEnumerator Move(Vector3 pos, float fTime, Action? callBack)
    {
        var start = Clock.RealTime;
        var from = Transform.Position;
        while (true)
        {
            var elapsed = (float)(Clock.RealTime - start);
            var place = Maths.Blend(from, pos, fTime > 0 ? elapsed / fTime : 1);
            if (heightCurve is { Count: > 0 }) place.Y = from.Y + heightCurve.At(elapsed);
            Transform.Position = place;
            if (elapsed >= fTime) break;
            yield return null;
        }

        callBack?.Invoke();
    }
}
