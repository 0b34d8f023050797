namespace VedivavAzo;

/// <summary>On the picture of a hand: shows the first lessons where they are to be done, until the hint goes.</summary>
[Order(500)]
public sealed class FingerGuide : Component
{
    private const float Seconds = 1.5f, Pause = 0.5f, Fade = 0.25f;

    /// <summary>From a hand to where it could hold on.</summary>
    public Vector3 Way = new(1.3f, 0, 0);

    /// <summary>What one of them is to hold down; without it he is shown how to move.</summary>
    public Transform? extendTrans;

    private Canvas canvas = null!;
    private Graphic finger = null!;

    /// <summary>Drags a limb, over and over.</summary>
    public void FingerMove(Transform start)
    {
        this.KillTweens();
        finger.Opacity = 0;
        this.Sequence().Append(this.Count(0, 1, Fade, share => Show(0, share))).Append(this.Count(0, 1, Seconds, share => Show(share, 1)))
            .Append(this.Count(1, 0, Fade, share => Show(1, share))).Wait(Pause).Loop();

        void Show(float share, float opacity)
        {
            var goal = extendTrans != null ? extendTrans.Position : start.Position + Way;
            ((Rectangle)Transform).AnchoredPosition = canvas.WorldToCanvas(Vector3.Lerp(start.Position, goal, share));
            finger.Opacity = opacity;
        }
    }

    /// <summary>Brings a free hand to what makes a machine longer.</summary>
    public void ExtendTip(Transform extend)
    {
        extendTrans = extend;
        FingerMove(FreeLimb());
    }

    protected override void OnStart()
    {
        canvas = Object.GetAbove<Canvas>()!;
        finger = Get<Graphic>()!;
        if (extendTrans != null) ExtendTip(extendTrans);
        else FingerMove(FreeLimb());
    }

    private static Transform FreeLimb() => PlayerCtrl.Instance!.limbs.MinBy(static limb => limb.IsHolding)!.Transform;
}
