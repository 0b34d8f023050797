using Quib;

namespace DiviveZeri.DoreVuDidJARO;

/// <summary>
/// Two halves that meet in the middle. The front one opens at the start and falls after a loss; the other one closes behind whoever was saved, so that he
/// takes his bow before it.
/// </summary>
public sealed class Curtain : QuibMono
{
    /// <summary>Hangs on the left.</summary>
    public Transform? left;

    public Transform? right;

    /// <summary>Of one half, and where its middle is when it is closed.</summary>
    public float width = 4.7f, closed = 2.3f;

    public void Open(float seconds) => Draw(closed + width, seconds);

    public void Close(float seconds)
    {
        Draw(closed, seconds);
        World.Sounds.Play("slide", 0.7f);
    }

    /// <summary>At once.</summary>
    public void Set(bool isClosed) => Draw(isClosed ? closed : closed + width, 0);

    private void Draw(float place, float seconds)
    {
        foreach (var (half, side) in new[] { (left!, -1), (right!, 1) })
        {
            half.KillTweens();
            if (seconds > 0) half.LocalMoveXTo(side * place, seconds).Ease(Ease.SineInOut).RealTime();
            else half.LocalPosition = half.LocalPosition with { X = side * place };
        }
    }
}
