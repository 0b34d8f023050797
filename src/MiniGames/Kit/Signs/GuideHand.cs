namespace Kit;

/// <summary>On the picture of a hand: shows again and again how something is dragged, until the hint of the level goes.</summary>
public sealed class GuideHand : Component
{
    /// <summary>From where it lies.</summary>
    public Vector2 Way;

    /// <summary>Instead of the one way: a shape that is drawn, each side from where the last one ended.</summary>
    public List<Vector2> Sides = [];

    public float Seconds = 1.1f;

    /// <summary>It taps at both ends of its way, and drags nothing.</summary>
    public bool IsTapping;

    protected override void OnStart()
    {
        var hand = Get<Graphic>()!;
        hand.Opacity = 0;
        var lesson = this.Sequence().Append(hand.OpacityTo(1, 0.25f)).Append(Transform.ScaleTo(0.85f, 0.15f));
        if (IsTapping) lesson.Append(Transform.ScaleTo(1, 0.15f));
        if (Sides.Count == 0) lesson.Append(Transform.MoveBy(new(Way, 0), Seconds).Ease(Ease.SineInOut));
        foreach (var side in Sides) lesson.Append(Transform.MoveBy(new(side, 0), Seconds / Sides.Count).Ease(Ease.Linear));
        if (IsTapping) lesson.Append(Transform.ScaleTo(0.85f, 0.15f));
        lesson.Append(Transform.ScaleTo(1, 0.15f)).Append(hand.OpacityTo(0, 0.25f)).Wait(0.5f).Loop();
    }
}
