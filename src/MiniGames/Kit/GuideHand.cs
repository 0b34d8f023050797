namespace Kit;

/// <summary>On the picture of a hand: shows again and again how something is dragged, until the hint of the level goes.</summary>
public sealed class GuideHand : Component
{
    /// <summary>From where it lies.</summary>
    public Vector2 Way;

    public float Seconds = 1.1f;

    protected override void OnStart()
    {
        var hand = Get<Graphic>()!;
        hand.Opacity = 0;
        this.Sequence()
            .Append(hand.OpacityTo(1, 0.25f))
            .Append(Transform.ScaleTo(0.85f, 0.15f))
            .Append(Transform.MoveBy(new(Way, 0), Seconds).Ease(Ease.SineInOut))
            .Append(Transform.ScaleTo(1, 0.15f))
            .Append(hand.OpacityTo(0, 0.25f))
            .Wait(0.5f)
            .Loop();
    }
}
