/*
 * Moves the crayons and the finished picture; UIManager decides when. It shows a colour on each
 * crayon, then lets it hop, sit, shrink away or jump, and a crayon that is taken reports back to
 * OnChooseColorBtnClick. Hopping, sitting and jumping begin with Rest, so that no earlier movement
 * goes on beneath the new one. CutOut plays its one scene when all pieces are coloured.
 */
namespace TracePaint;

/// <summary>Can be any of the colours; one of its children for each.</summary>
public sealed class Crayon : Grip
{
    private const float Hop = 0.35f, Wait = 0.55f;

    private float floor;

    /// <summary>Its colour, as a number in the list of all.</summary>
    [field: NotStored] public int Shown { get; private set; }

    /// <summary>
    /// The number picks a child here and a colour in UIManager.ColorList, so both must keep the
    /// same order.
    /// </summary>
    public void Show(int color)
    {
        Shown = color;
        for (var i = 0; i < Transform.ChildCount; i++) Transform[i].Object.SetActive(i == color);
    }

    public void Offer(float delay)
    {
        Rest();
        // Set at once, since Leave may have shrunk this crayon to nothing.
        Transform.LocalScale = Vector3.One;
        this.Sequence().Wait(delay).Append(Transform.MoveYTo(floor + Hop, 0.16f).Ease(Ease.QuadOut)).Append(Transform.MoveYTo(floor, 0.16f).Ease(Ease.QuadIn))
            .Wait(Wait).Loop();
    }

    public void Sit()
    {
        Rest();
        Transform.ScaleTo(0.86f, 0.2f);
    }

    /// <summary>It goes to work.</summary>
    public void Leave()
    {
        // UIManager has just let all crayons sit; without this the scaling to 0.86 would work
        // against the one to 0.
        Transform.KillTweens();
        Transform.ScaleTo(0, 0.2f);
    }

    public void Jump()
    {
        Rest();
        Transform.ScaleTo(1, 0.2f);
        Transform.MoveYTo(floor + 0.7f, 0.25f).Ease(Ease.QuadOut).PingPong().Delay(0.08f * Transform.SiblingIndex);
    }

    /// <summary>
    /// Taken before any hop, as all heights are counted from it.
    /// </summary>
    protected override void OnCreate() => floor = Transform.Position.Y;

    protected override void OnTake() => UIManager.Instance!.OnChooseColorBtnClick(this);

    private void Rest()
    {
        // The hopping sequence belongs to the component, scaling and jumping to the Transform, so
        // both are stopped. A crayon caught in mid-hop is then put back on its floor.
        this.KillTweens();
        Transform.KillTweens();
        Transform.Position = Transform.Position with { Y = floor };
    }
}

/// <summary>A finished picture: it pulls itself off its page, leaves a hole, and dances.</summary>
public sealed class CutOut : Component
{
    /// <summary>Its white edge, and what stays in the page.</summary>
    public SceneObject edge = null!, hole = null!;

    public void Loosen()
    {
        edge.SetActive(true);
        hole.SetActive(true);
        World.Sounds.Play("paper flip");
        var place = Transform.LocalPosition;
        // Turning takes 0.35 seconds and the leap 0.22, so the dance begins after 0.57, well
        // within the 1.9 that UIManager.GameOver waits before it reports success.
        this.Sequence()
            .Append(Transform.LocalTurnTo(new Vector3(0, 0, -7), 0.35f).Ease(Ease.QuadIn)).Join(Transform.ScaleTo(0.94f, 0.35f))
            .Call(() =>
            {
                World.Sounds.Play("balloon pop");
                World.Sounds.Play("applause", 0.7f);
                World.Effects.Play("confetti", Transform.Position + new Vector3(0, 0, -5), 1.6f);
            })
            .Append(Transform.LocalMoveTo(place + new Vector3(0.1f, 0.35f, 0), 0.22f).Ease(Ease.BackOut))
            .Join(Transform.ScaleTo(1.07f, 0.22f).Ease(Ease.BackOut))
            .OnDone(() =>
            {
                Transform.LocalTurnTo(new Vector3(0, 0, 9), 0.24f).Ease(Ease.SineInOut).PingPong();
                Transform.MoveBy(new(0, 0.18f, 0), 0.12f).Ease(Ease.SineOut).PingPong();
            });
    }
}
