using System.Collections;

namespace Zuz.UI;

/// <summary>A line that is too long for its place and glides from one end to the other.</summary>
public class FlowText : Component
{
    public enum EmoveStatus
    {
        left,
        right,
    }

    /// <summary>Units a second.</summary>
    public const float c_moveSpeed = 30;

    private static readonly Wait _wait = Wait.RealSeconds(0.8f);

    /// <summary>Seconds that it still waits.</summary>
    [NotStored]
    public float _delaytTime;

    private Text? _text;
    private Rectangle? _parent;
    private Rectangle? _tr;
    private EmoveStatus _status;
    private Routine? _flowAni;

    /// <summary>Where it stood before it began to glide.</summary>
    [Stored] private float? home;

    /// <summary>Scripts also fill pages that have not been seen yet.</summary>
    private Text? Label => _text != null ? _text : _text = Object.Get<Text>();

    private bool IsTooLong => _parent != null && _tr != null && _parent.Width < _tr.Width;

    public string text
    {
        get => Label == null ? "" : Label.Content;
        set
        {
            if (Label == null) return;
            Label.Content = value;
            // Where its length follows the text, the old one would put it beside its beginning.
            Layouts.Rebuild(Transform);
            UpdateStatus();
            if (_flowAni is null && IsActive) Begin();
        }
    }

    /// <summary>Puts a long line at its beginning.</summary>
    public void UpdateStatus()
    {
        if (!IsTooLong) return;
        _status = EmoveStatus.left;
        Put(_tr!.Width * _tr.Pivot.X - _parent!.Width * _tr.AnchorMax.X);
    }

    public IEnumerator Flow()
    {
        yield return _wait;
        UpdateStatus();
        while (Enabled && IsTooLong)
        {
            if (_delaytTime > 0)
            {
                _delaytTime -= Clock.UnscaledDelta;
                yield return null;
                continue;
            }

            _delaytTime = 0;
            var place = _tr!.AnchoredPosition.X;
            var width = _tr.Width;
            var left = place + _parent!.Width * _tr.AnchorMax.X - width * _tr.Pivot.X;
            var isThere = _status == EmoveStatus.right ? left >= 0 : left + width <= _parent.Width;
            if (isThere)
            {
                yield return _wait;
                _status = 1 - _status;
            }
            else
            {
                Put(place + (_status == EmoveStatus.right ? c_moveSpeed : -c_moveSpeed) * Clock.UnscaledDelta);
            }

            yield return null;
        }

        // One that fits again would lie where the long one was, perhaps out of sight.
        if (home is { } start) Put(start);
        home = null;
        _flowAni = null;
    }

    protected override void OnCreate()
    {
        _tr = Transform as Rectangle;
        _parent = Transform.Parent as Rectangle;
    }

    protected override void OnEnable() => Begin();

    protected override void OnParentChanged()
    {
        if (_tr == null || Transform.Parent == _parent) return;
        _parent = Transform.Parent as Rectangle;
        if (_flowAni is null && IsActive) Begin();
    }

    protected override void OnDisable()
    {
        _flowAni?.Stop();
        _flowAni = null;
    }

    private void Begin() => _flowAni = StartRoutine(Flow());

    private void Put(float x)
    {
        home ??= _tr!.AnchoredPosition.X;
        _tr!.AnchoredPosition = _tr.AnchoredPosition with { X = x };
    }
}
