namespace JellyArena;

/// <summary>Shows how long nobody can eat the player: a soap bubble round his head, which flickers shortly before it bursts.</summary>
public sealed class TruceBubble : Component
{
    private const float BlinkTime = 1.5f, BlinkGap = 0.25f, SeenShare = 0.6f, Wobble = 0.03f, Haste = 4;

    public SceneObject skin = null!;

    protected override void OnLateUpdate()
    {
        var match = WorldManager.Instance!;
        if (match.Truce <= 0 || match.CurGameState == EGameState.Over)
        {
            Burst();
            return;
        }

        skin.SetActive(match.Truce > BlinkTime || match.Truce % BlinkGap < BlinkGap * SeenShare);
        var (sin, cos) = MathF.SinCos(Clock.Time * Haste);
        skin.Transform.LocalScale = Vector3.One + new Vector3(sin, cos, -sin) * Wobble;
    }

    private void Burst()
    {
        Enabled = false;
        skin.SetActive(false);
        World.Effects.Play("bubbles", skin.Transform.Position, 0.8f);
        World.Sounds.Play("pop 1");
    }
}
