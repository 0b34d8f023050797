namespace Kit;

/// <summary>A star on a bar, where it will be lost: it blinks when that is near, and pales then. Where bars grow it is earned there instead.</summary>
public sealed class StarMark(Image star, float limit, bool isEarned = false)
{
    private const float Soon = 0.06f, Pale = 0.3f;

    private bool isLeaving, isLost;

    /// <param name="value">How full the bar is, 0 to 1.</param>
    public void Show(float value)
    {
        var wasLeaving = isLeaving;
        var wasLost = isLost;
        isLeaving = !isEarned && value >= limit && value < limit + Soon;
        isLost = value < limit;
        if ((isLeaving, isLost) == (wasLeaving, wasLost)) return;
        star.Transform.KillTweens();
        star.Transform.LocalScale = Vector3.One;
        star.Opacity = isLost ? Pale : 1;
        if (isLeaving) star.Transform.ScaleTo(1.35f, 0.22f).Ease(Ease.SineInOut).PingPong();
        if (isLost != wasLost) star.Transform.PunchScale(new(0.5f), 0.3f);
    }
}
