namespace RediziVovi;

/// <summary>Shows the whole way first, gives up on whoever only watches, and lets the castle fall when nobody holds it any more.</summary>
public sealed class CastleShow : Component
{
    private const float Rest = 0.7f, Glide = 1.3f, Patience = 25, Slow = 0.5f, SlowTime = 0.8f, Lean = 9;

    public GrassGameController Controller = null!;
    public DTACameraFollow Eye = null!;

    /// <summary>The castle, and what falls to be a bridge.</summary>
    public Transform Keep = null!, Gate = null!;

    public SceneObject Shout = null!;

    private float idle;
    private bool isOver;

    protected override void OnStart()
    {
        var (low, high) = (Eye.ActualMinPos.Y, Eye.ActualMaxPos.Y);
        if (high <= low) return;
        Eye.Enabled = false;
        Eye.Transform.Position = new(0, high, 0);
        Eye.Transform.LocalMoveYTo(low, Glide).Ease(Ease.SineInOut).Delay(Rest).OnDone(() => Eye.Enabled = true);
    }

    protected override void OnUpdate()
    {
        if (isOver) return;
        idle = World.Input.IsHeld ? 0 : idle + Clock.Delta;
        if (idle > Patience) Controller.GiveUp();
        if (!Controller.IsGameOver) return;
        isOver = true;
        if (Controller.IsWon) Fall();
    }

    private void Fall()
    {
        Clock.Scale = Slow;
        CallLater(() => Clock.Scale = 1, SlowTime, realTime: true);
        World.Sounds.Play("crash", 0.7f);
        World.Sounds.Play("collapse", 0.6f);
        var place = Keep.Position;
        World.Effects.Play("dust", place + new Vector3(-60, 20, -300), 130);
        World.Effects.Play("dust", place + new Vector3(60, 20, -300), 130);
        World.Effects.Play("stars", place + new Vector3(0, 100, -300), 110);
        Gate.SpinBy(new(-100, 0, 0), 0.5f).Ease(Ease.BounceOut);
        Keep.SpinBy(new(0, 0, Lean), 0.6f).Ease(Ease.BackOut);
        Keep.PunchScale(new(6, -10, 6), 0.5f, 4);
        foreach (var soldier in Controller.GetAllSodier()) soldier.figure.Cheer();
        Shout.SetActive(true);
        Shout.Transform.PunchScale(new(0.3f), 0.5f);
        CallLater(() => World.Effects.Play("confetti", place + new Vector3(0, 200, -400), 100), 0.3f);
    }
}
