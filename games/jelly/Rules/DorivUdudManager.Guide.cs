/*
 * Builds the looping hand animations for levels 1 and 2 and leaves the other levels without any.
 * OnStart calls Guide once, after the pieces have been counted, since the hand of level 2 shows
 * only while some are left. Level 2 has two sequences for one hand, and each watches the piece and
 * hands over to the other. FreezeGuide halts them in a pause, KillGuide when the level ends.
 */
namespace DorivUdud;

// Hands that show what to do in the first two levels.
public sealed partial class DorivUdudManager
{
    private const float UpsideDown = 180;

    private Sequence? showTurn;
    private Sequence? showPull;

    /// <summary>A pause leaves the hands where they are, for good.</summary>
    public void FreezeGuide()
    {
        showTurn?.Pause();
        showPull?.Pause();
    }

    private void Guide()
    {
        if (Game.levelId == 1 && guideHand != null) GuidePull(guideHand);
        if (Game.levelId == 2) GuideTurn();
    }

    private void KillGuide()
    {
        showTurn?.Kill();
        showPull?.Kill();
    }

    private void GuidePull(Transform hand)
    {
        var piece = Object.GetBelow<JellyDrag>()!;
        showPull = this.Sequence().Append(hand.ScaleTo(0.8f, 0.5f)).Append(hand.MoveYTo(-1, 1.5f));
        // The hand hides while the player drags, and returns if the piece is let go and still
        // there.
        showPull.Loop().OnUpdate(() => hand.Object.SetActive(piece.IsActive && !piece.isDrag));
    }

    /// <summary>First the hand points at the button, until the piece stands on its head; then it shows the pull.</summary>
    private void GuideTurn()
    {
        var piece = Object.GetBelow<JellyDrag>()!;
        var button = Object.GetBelow<JellyRotate>()!;
        var hand = button.Transform[0];
        var circle = button.Transform[1];

        showTurn = this.Sequence()
            .Call(() =>
            {
                hand.LocalPosition = new(0.78f, -0.88f, 0);
                hand.LocalScale = Vector3.One;
                circle.LocalScale = new(0.5f);
            })
            .Append(hand.ScaleTo(0.8f, 0.4f)).Join(circle.ScaleTo(0.7f, 0.4f));
        showPull = this.Sequence()
            .Call(() => (hand.LocalPosition, hand.LocalScale) = (new(0.94f, 0.54f, 0), Vector3.One))
            .Append(hand.ScaleTo(0.8f, 0.5f)).Append(hand.LocalMoveYTo(4.5f, 1.5f));
        // Both sequences move the same hand, so this one rests until Swap starts it.
        showPull.Pause();

        showTurn.PingPong().OnUpdate(() =>
        {
            Show(interactionObjCount > 0, true);
            if (IsTurned()) Swap(showTurn, showPull);
        });
        showPull.Loop().OnUpdate(() =>
        {
            Show(interactionObjCount > 0 && !piece.isDrag, false);
            if (button.isClick || !IsTurned()) Swap(showPull, showTurn);
        });

        // Nearly exact on purpose: 179.95 counts as turned, 170 in mid-turn does not.
        bool IsTurned() => MathF.Abs(piece.Transform.Euler.Z - UpsideDown) < 0.1f;

        void Show(bool showsHand, bool showsCircle)
        {
            hand.Object.SetActive(showsHand);
            circle.Object.SetActive(showsHand && showsCircle);
        }

        // Restart runs the first Call again, which puts the hand back to where that lesson begins.
        void Swap(Sequence from, Sequence to)
        {
            Show(false, false);
            from.Pause();
            to.Restart();
        }
    }
}
