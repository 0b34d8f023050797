/*
 * Moves a figure from point to point and keeps the marks of which points are taken.
 */
namespace DuZhuTa;

/// <summary>A figure on the board.</summary>
public abstract class BaseController : Component
{
    private const float MoveTime = 0.5f;

    /// <summary>Where it stands.</summary>
    public MovePoint NowPoint = null!;

    /// <summary>None for things.</summary>
    public Animator? _animator;

    public virtual void move(MovePoint point)
    {
        Transform.MoveTo(point.Transform.Position, MoveTime);
        // The board changes at once, while the figure still glides. Freeing the old point first
        // leaves it taken if both are the same.
        NowPoint.isEnpty = true;
        NowPoint = point;
        point.isEnpty = false;
    }

    protected void Show(string mood, bool isOn = true)
    {
        if (_animator != null) _animator.Set(mood, isOn);
    }

    protected override void OnCreate() => NowPoint.isEnpty = false;
}
