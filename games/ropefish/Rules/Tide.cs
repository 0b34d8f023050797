using Quib;

namespace DiviveZeri.ZoraZav.PullRope;

/// <summary>On a level: in the end the tide closes its gate, or wakes the boss where there is none. Whoever is on his way still gets through.</summary>
public sealed class Tide : QuibMono
{
    private const float Late = 0.2f, CloseSeconds = 0.5f;

    public float Seconds = 90;
    public GoalBar Bar = null!;
    public Transform? Gate;

    private float left = 1;

    /// <summary>It has closed the gate.</summary>
    [field: NotStored] public bool IsOver { get; private set; }

    protected override void OnUpdate()
    {
        var game = Root.Any<PRGameMgr>()!;
        if (!Root.running || IsOver || game.isProgressFinish || game.isEnterBoss || game.player is not { isProgressEat: false } fish) return;
        var before = left;
        Bar.Value = left = MathF.Max(0, left - Clock.Delta / Seconds);
        if (before > Late && left <= Late) Bar.Warn();
        if (left > 0 || fish.pathMove is { isMoving: true }) return;
        if (Gate == null)
        {
            game.CallBoss();
            return;
        }

        IsOver = true;
        Gate.ScaleTo(Gate.LocalScale * new Vector3(1, 0.1f, 1), CloseSeconds).Ease(Ease.BounceOut);
        World.Sounds.Play("door");
        fish.Object.Feel(Mood.Sad);
        game.Fail();
    }
}
