/*
 * Guides a beginner with signs that listen to the teach events, which other classes trigger when a
 * stake lands, the run begins or something new happens. Each component registers in OnStart and
 * hides its own object once its lesson is over. TeachLevel01 has two steps, so a planted stake
 * only switches its hand and text. TeachSign holds the shared bobbing and hiding, and its
 * subclasses choose the event that ends them.
 */
using System.Collections;

namespace DuziRuzIvadu;

/// <summary>The first lesson: drag, then press. Its hands and its text are below it.</summary>
public sealed class TeachLevel01 : Component
{
    private static readonly (string Chinese, string English) First = ("在屏幕上点击或拖动手指来放置木桩，\n防止狼吃掉羊", "Drag a fence before the bridge"),
        Second = ("点击按钮开始游戏", "Press to let them run");

    private Text text = null!;
    private SceneObject fingerDragImage = null!, fingerImage = null!;

    /// <summary>The first stake stands.</summary>
    public void AfterTouchDown()
    {
        fingerDragImage.SetActive(false);
        // Each planted stake comes here again and only sets the same state.
        fingerImage.SetActive(!GamingModel.GameRun);
        Say(Second);
    }

    /// <summary>
    /// Works from either step, also when no stake was planted.
    /// </summary>
    public void AfterClickBtnRun() => Object.SetActive(false);

    protected override void OnStart()
    {
        // The parts must be found before Say and the callbacks, which use them.
        text = Part("TextTeach").Get<Text>()!;
        fingerDragImage = Part("ImageTeach_Drag");
        fingerImage = Part("ImageTeach");
        fingerImage.SetActive(false);
        Say(First);
        TouchDownTeachEvent.Register(AfterTouchDown);
        ClickBtnTeachEvent.Register(AfterClickBtnRun);

        SceneObject Part(string name) => FindSceneObject.FindChild(Transform, name)!.Object;
    }

    /// <summary>
    /// Goes by the start of the name: "ChineseSimplified" gets the Chinese words, every other
    /// language the English ones.
    /// </summary>
    private void Say((string Chinese, string English) words) =>
        text.Content = World.Device.Language.StartsWith("Chinese", StringComparison.Ordinal) ? words.Chinese : words.English;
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
        ClickBtnTeachEvent.Register(StopPointShine);
        StartRoutine(Shine(), rests: false);
    }

    /// <summary>
    /// Lit points stay lit until the next round: four of them take 0.4 seconds, then the pause
    /// follows.
    /// </summary>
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

            // Without children this is the only wait that keeps the loop from spinning.
            yield return Wait.Seconds(Pause);
        }
    }
}

/// <summary>Points at what is new in a level, until one has seen what it does.</summary>
public abstract class TeachSign : Component
{
    /// <summary>
    /// Must register end with the event that finishes the lesson.
    /// </summary>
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
    protected override void Listen(Action end) => DropTrapTeachEvent.Register(() =>
    {
        Log.Info("Trigger teach trap");
        end();
    });
}

public sealed class TeachRaft : TeachSign
{
    protected override void Listen(Action end) => OutRaftTeachEvent.Register(end);
}

/// <summary>Where no stake holds.</summary>
public sealed class TeachStone : TeachSign
{
    /// <summary>
    /// A refused place triggers nothing, so the sign stays until a stake really lands.
    /// </summary>
    protected override void Listen(Action end) => TouchDownTeachEvent.Register(end);
}
