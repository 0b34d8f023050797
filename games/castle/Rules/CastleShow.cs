namespace RediziVovi;

/// <summary>Shows the whole way first, gives up on whoever only watches, and lets the castle fall when nobody holds it any more.</summary>
public sealed class CastleShow : Component
{
    private const float Rest = 0.7f, Shortest = 1.3f, Longest = 2.8f, Speed = 1000, Skip = 0.25f;
    private const float Patience = 25, Slow = 0.5f, SlowTime = 0.8f, Lean = 9;

    private const float MarchReach = 420, MarchSpeed = 330, MarchGap = 0.09f;

    public GrassGameController Controller = null!;
    public DTACameraFollow Eye = null!;

    /// <summary>The castle, and what falls to be a bridge.</summary>
    public Transform Keep = null!, Gate = null!;

    public SceneObject Shout = null!;

    /// <summary>Shows how one mows, as soon as one can.</summary>
    public SceneObject? Hand;

    private float idle;
    private bool isOver;

    protected override void OnStart()
    {
        var low = Eye.ActualMinPos.Y;
        var high = Eye.ActualMaxPos.Y;
        if (high <= low) return;
        Eye.Enabled = Controller.CanMow = false;
        Eye.Transform.Position = new(0, high, 0);
        Glide(Math.Clamp((high - low) / Speed, Shortest, Longest)).Delay(Rest);
    }

    protected override void OnUpdate()
    {
        if (isOver) return;
        // Who knows the way already does not have to look at it.
        if (!Controller.CanMow && World.Input.WentDown) Glide(Skip);
        idle = World.Input.IsHeld ? 0 : idle + Clock.Delta;
        if (idle > Patience) Controller.GiveUp();
        if (!Controller.IsGameOver) return;
        isOver = true;
        if (Controller.IsWon) Fall();
    }

    /// <summary>Down to our army; then the player begins.</summary>
    private Tween Glide(float seconds)
    {
        Eye.Transform.KillTweens();
        return Eye.Transform.LocalMoveYTo(Eye.ActualMinPos.Y, seconds).Ease(Ease.SineInOut).OnDone(() =>
        {
            Eye.Enabled = Controller.CanMow = true;
            World.Input.PressAgain();
            if (Hand != null) Hand.SetActive(true);
        });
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
        March();
        // Sums are done: nothing stands in the way of the words.
        foreach (var gate in World.FindAll<GrassRaidChangeNum>()) gate.Transform.ScaleTo(0, 0.3f).Ease(Ease.BackIn);
        Shout.SetActive(true);
        Shout.Transform.PunchScale(new(0.3f), 0.5f);
        CallLater(() => World.Effects.Play("confetti", place + new Vector3(0, 200, -400), 100), 0.3f);
    }

    /// <summary>Those who stand before the gate go in, one after the other; the others cheer.</summary>
    private void March()
    {
        var door = Gate.Position.AsVector2();
        var next = 0.35f;
        foreach (var soldier in Controller.GetAllSodier().OrderByDescending(one => one.Transform.Position.Y))
        {
            soldier.figure.Cheer();
            var body = soldier.Get<Body2D>()!;
            var far = Vector2.Distance(soldier.Transform.Position.AsVector2(), door);
            if (far > MarchReach) continue;
            soldier.Enabled = false;
            body.Kind = BodyKind.Kinematic;
            body.Velocity = default;
            var way = soldier.Transform.MoveTo(new(door, soldier.Transform.Position.Z), far / MarchSpeed).Ease(Ease.Linear).Delay(next);
            way.OnDone(() => soldier.Transform.ScaleTo(0, 0.1f));
            next += MarchGap;
        }
    }
}
