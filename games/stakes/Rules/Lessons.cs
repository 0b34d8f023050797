using System.Collections;

namespace DuziRuzIvadu;

/// <summary>The first lesson: drag, then press.</summary>
public sealed class TeachLevel01 : Component
{
    public SceneObject DragHand = null!, PressHand = null!;

    public void AfterTouchDown()
    {
        DragHand.SetActive(false);
        PressHand.SetActive(!GamingModel.GameRun);
    }

    public void AfterClickBtnRun()
    {
        DragHand.SetActive(false);
        PressHand.SetActive(false);
    }

    protected override void OnStart()
    {
        TouchDownTeachEvent.Register(AfterTouchDown);
        ClickBtnTeachEvent.Register(AfterClickBtnRun);
    }
}

/// <summary>Its children light up one after the other, again and again: that is where a fence goes.</summary>
public sealed class TeachPointDirection : Component
{
    private const float ShineInterval = 0.1f, Pause = 1;

    /// <summary>The first stake stands.</summary>
    public void StopPointShine() => Object.SetActive(false);

    protected override void OnStart()
    {
        TouchDownTeachEvent.Register(StopPointShine);
        StartRoutine(Shine());
    }

    private IEnumerator Shine()
    {
        while (true)
        {
            foreach (var point in Transform) point.Object.SetActive(false);
            for (var i = 0; i < Transform.ChildCount; i++)
            {
                Transform[i].Object.SetActive(true);
                yield return Wait.Seconds(ShineInterval);
            }

            yield return Wait.Seconds(Pause);
        }
    }
}

/// <summary>Points at what is new in a level, until one has seen what it does.</summary>
public abstract class TeachSign : Component
{
    protected abstract void Listen(Action end);

    protected override void OnStart()
    {
        Transform.MoveBy(new(0, 0.25f, 0), 0.4f).Ease(Ease.SineInOut).PingPong();
        Listen(() => Object.SetActive(false));
    }
}

public sealed class TeachSheepStack : TeachSign
{
    protected override void Listen(Action end) => TeachSheepToStack.Register(end);
}

public sealed class TeachTrap : TeachSign
{
    protected override void Listen(Action end) => DropTrapTeachEvent.Register(end);
}

public sealed class TeachRaft : TeachSign
{
    protected override void Listen(Action end) => OutRaftTeachEvent.Register(end);
}

/// <summary>Where no stake holds.</summary>
public sealed class TeachStone : TeachSign
{
    protected override void Listen(Action end) => TouchDownTeachEvent.Register(end);
}
