namespace ZaviZaror;

/// <summary>Beside a panel: how it comes, whenever it is switched on, and how it goes.</summary>
public class UIShowHideBaseEffect : BaseBehaviour
{
    public float durationIn = 0.5f;
    public float durationOut = 0.3f;

    private Tween? twn;

    public virtual void CloseWithEffect(Action? callback) { }

    /// <summary>The last one ends where it is.</summary>
    protected void Play(Tween next, Action? done = null)
    {
        twn?.Kill();
        twn = next;
        SetTweenAutoDestory(next);
        if (done is not null) next.OnDone(done);
    }
}

public sealed class UIShowHideWithFade : UIShowHideBaseEffect
{
    private CanvasGroup group => Object.GetOrAdd<CanvasGroup>();

    public override void CloseWithEffect(Action? callback) => Fade(1, 0, durationOut, callback);

    protected override void OnEnable() => Fade(0, 1, durationIn);

    private void Fade(float from, float to, float seconds, Action? done = null)
    {
        group.Opacity = from;
        Play(group.OpacityTo(to, seconds), done);
    }
}

/// <summary>It flies in from somewhere, and away.</summary>
public sealed class UIShowHideWithFly : UIShowHideBaseEffect
{
    public Vector2 dirVecIn = Vector2.UnitY;
    public Vector2 dirVecOut = Vector2.UnitY;

    /// <summary>How far away that is.</summary>
    public float distance = 10;

    public override void CloseWithEffect(Action? callback) => Play(Transform.LocalMoveTo(Away(dirVecOut), durationOut), callback);

    protected override void OnEnable()
    {
        Transform.LocalPosition = Away(dirVecIn);
        Play(Transform.LocalMoveTo(Vector3.Zero, durationIn));
    }

    private Vector3 Away(Vector2 way) => way == default ? default : new(Vector2.Normalize(way) * distance, 0);
}

/// <summary>It comes out of another size, and goes back to it.</summary>
public sealed class UIShowHideWithScale : UIShowHideBaseEffect
{
    public float scale = 1.2f;

    public override void CloseWithEffect(Action? callback) => Grow(1, scale, durationOut, callback);

    protected override void OnEnable() => Grow(scale, 1, durationIn);

    private void Grow(float from, float to, float seconds, Action? done = null)
    {
        Transform.LocalScale = new(from);
        Play(Transform.ScaleTo(to, seconds), done);
    }
}
