using System.Collections;

namespace Zuz.Script;

/// <summary>Moves its object to a point, perhaps in a leap.</summary>
public class SimpleMove : Component
{
    /// <summary>How high above its start it is after so many seconds; without it, it goes straight.</summary>
    public Curve? heightCurve;

    public Routine? _moveCoroutine;

    private Way? way;

    private sealed record Way(Vector3 From, Vector3 To, double Start, float Seconds, Action? Done);

    /// <param name="fTime">Real seconds.</param>
    /// <param name="callBack">Called on arrival; a later move leaves it out.</param>
    public void MoveTo(Vector3 pos, float fTime, Action? callBack)
    {
        _moveCoroutine?.Stop();
        _moveCoroutine = StartRoutine(Move(pos, fTime, callBack));
    }

    public IEnumerator Move(Vector3 pos, float fTime, Action? callBack) =>
        Go(way = new(Transform.Position, pos, Clock.RealTime, fTime, callBack));

    /// <summary>Goes on when it was hidden on its way, which ended its routine.</summary>
    protected override void OnEnable()
    {
        if (way is not null && _moveCoroutine is { IsDone: true }) _moveCoroutine = StartRoutine(Go(way));
    }

    private IEnumerator Go(Way present)
    {
        while (true)
        {
            var elapsed = (float)(Clock.RealTime - present.Start);
            var place = Maths.Blend(present.From, present.To, present.Seconds > 0 ? elapsed / present.Seconds : 1);
            if (heightCurve is { Count: > 0 }) place.Y = present.From.Y + heightCurve.At(elapsed);
            Transform.Position = place;
            if (elapsed >= present.Seconds) break;
            yield return null;
        }

        way = null;
        present.Done?.Invoke();
    }
}
