using Kesh.MiniGameBase;

namespace DuZhuTa;

/// <summary>Falls over the thief who has nowhere left to go.</summary>
public sealed class Cage : Component
{
    private const float Height = 900;
    private const float FallTime = 0.55f;

    /// <summary>What is seen of it.</summary>
    public Transform Bars = null!;

    public void FallOver(Transform thief)
    {
        Transform.Position = thief.Position;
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
