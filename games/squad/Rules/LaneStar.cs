namespace DurOredOza;

/// <summary>Floats beside the straight way. Whoever steers there has it, and a win is worth one star more.</summary>
public sealed class LaneStar : Component
{
    private const float Wide = 1, Deep = 0.6f;

    protected override void OnStart() => Transform.ScaleTo(Transform.LocalScale * 1.15f, 0.4f).Ease(Ease.SineInOut).PingPong();

    protected override void OnUpdate()
    {
        var level = DurOredOzaLevelEnter.Ins;
        if (!level.IsOn) return;
        foreach (var member in level.player.Members)
        {
            var away = member.Transform.Position - Transform.Position;
            if (MathF.Abs(away.X) > Wide || MathF.Abs(away.Z) > Deep) continue;
            level.Take(this);
            return;
        }
    }
}
