namespace CarChase;

/// <summary>Makes much of every crash that can be seen: time slows down, stars burst, the camera leans there, and one more flies to the counter.</summary>
public sealed class CrashShow : SingletonBehaviour<CrashShow>
{
    private const float Slowest = 0.3f, SlowSeconds = 0.32f;
    private const float Sight = 18;

    public GamePanel panel = null!;

    private float slow;

    /// <param name="counts">The player has done it, and was not hit himself.</param>
    public void Show(Vector3 place, bool counts)
    {
        if (counts) panel.CountUp(place);
        var player = GameManager.Instance!.playerController.Transform.Position;
        if (Vector3.Distance(place, player) > Sight) return;
        World.Effects.Play("burst", place with { Z = -4 }, 3.4f);
        if (!counts) return;
        if (World.Clock.Scale is 1 or Slowest)
        {
            World.Clock.Scale = Slowest;
            slow = SlowSeconds;
        }

        World.Effects.Play("stars", place with { Z = -4 }, 2.6f);
        CarCamFollow.Instance!.LeanTo(place);
    }

    protected override void OnUpdate()
    {
        if (slow <= 0) return;
        slow -= Clock.UnscaledDelta;
        if (slow <= 0 && World.Clock.Scale == Slowest) World.Clock.Scale = 1;
    }
}
