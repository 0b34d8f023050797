using Kesh.MiniGameBase;

namespace DuZhuTa;

/// <summary>Falls over the thief who has nowhere left to go.</summary>
public sealed class Cage : Component
{
    private const float Height = 900;
    private const float FallTime = 0.55f;
    private static readonly Color Red = Color.Rgb(0xFF5A4D), Blue = Color.Rgb(0x4DA3FF);

    /// <summary>What is seen of it.</summary>
    public Transform Bars = null!;

    /// <summary>Lights up red and blue in turn.</summary>
    public Image Siren = null!;

    protected override void OnUpdate() => Siren.Color = (Clock.Time % 0.5f < 0.25f ? Red : Blue).Fade(Siren.Opacity);

    public void FallOver(Transform place)
    {
        Transform.Position = place.Position;
        World.Sounds.Play("siren loop", 0.5f);
        Object.SetActive(true);
        var ground = Bars.LocalPosition.Y;
        Bars.LocalPosition += new Vector3(0, Height, 0);
        Bars.LocalMoveYTo(ground, FallTime).Ease(Ease.QuadIn).OnDone(() =>
        {
            Bars.PunchScale(new(0, -0.2f * Bars.LocalScale.Y, 0), 0.35f);
            World.Sounds.Play("gate down");
            MiniVibration.PlayPreset(MiniVibration.PresetType.HeavyImpact);
        });
    }
}
