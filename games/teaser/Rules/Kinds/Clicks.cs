/*
 * Asks the questions that are answered by tapping, by pressing a button or by writing. TitledLevel
 * raises the event that shows the title on creation and the one that hides it on destruction, and
 * the levels build on it. The tapping levels hang their handlers on the ClickBehavior items in
 * OnStart; a tap then passes the isStopped gate and goes to the right or the wrong ending. A wrong
 * answer closes the gate and gives Judge.Wrong a callback that opens it again, while a right one
 * leaves it closed. A tick made by Judge.Right is kept in a field, so that OnDestroy can remove it
 * before the base class runs.
 */
using KeshPuzzlewick.Scripts.Common;
using Bus = KeshPuzzlewick.SampleFrame02.Scripts.Base.Manager.Manager.EventManager;

namespace KeshPuzzlewick.Scripts.Level;

/// <summary>A question whose text stands over it while it is there.</summary>
public abstract class TitledLevel : Component
{
    protected static GameMgr Game => GameMgr.Instance!;

    /// <summary>Some levels show it by themselves.</summary>
    protected virtual bool HasTitle => true;

    protected override void OnCreate()
    {
        // HasTitle is read here already, so a level that derives it from useTitle needs that field
        // set before OnCreate.
        if (HasTitle) Bus.Instance.TriggerEvent(EventDefine.SHOW_TITLE);
    }

    protected override void OnDestroy()
    {
        // The same question may have begun anew, with its text, before the old one was gone.
        if (LevelMgr.Existing?.curLevel is { IsDestroyed: false } next && next != Object) return;
        // HasTitle has to give the same answer as at creation, or showing and hiding no longer
        // pair up. Without a living event manager there is nobody to tell.
        if (HasTitle) Bus.Existing?.TriggerEvent(EventDefine.HIDE_TITLE);
    }

    /// <summary>
    /// A child that is not there is passed over in silence, so scenes may leave it out.
    /// </summary>
    protected static void Show(Transform parent, string child)
    {
        if (parent.Find(child) is { } part) part.Object.SetActive(true);
    }
}

/// <summary>One thing is the right one to tap, the others are not.</summary>
public class ClickLevelBehavior0 : TitledLevel
{
    public ClickBehavior MainItem = null!;
    public List<ClickBehavior> OtherItems = [];

    /// <summary>A tick grows before the end.</summary>
    public bool useAni;

    /// <summary>The question stands on the right thing itself.</summary>
    public bool useTitle;

    /// <summary>
    /// One gate for right and wrong taps. After a right tap nothing lowers it again.
    /// </summary>
    private bool isStopped;
    /// <summary>
    /// Filled only when useAni is set; otherwise it stays null and is given to Judge.Remove as
    /// null.
    /// </summary>
    private SceneObject? tempT;

    protected override bool HasTitle => !useTitle;

    public void OnMainItemClick(SceneObject obj)
    {
        if (isStopped) return;
        // Closed before anything is played, so a second tap in the meantime changes nothing.
        isStopped = true;
        // With useAni the tick takes the place of Solve, so what a subclass adds in Solve does not
        // happen either.
        if (useAni) tempT = Judge.Right(MainItem.Transform.Position);
        else Solve(obj.Transform);
    }

    public void OnOtherItemClick(SceneObject obj)
    {
        if (isStopped) return;
        isStopped = true;
        Judge.Wrong(this, obj, () => isStopped = false);
    }

    /// <summary>
    /// The step a subclass extends. It gets the tapped thing, and the end is played last, so an
    /// override changes the scene first and calls the base afterwards.
    /// </summary>
    protected virtual void Solve(Transform item)
    {
        Show(item, "Done");
        Game.PlayEndParticle();
    }

    protected override void OnStart()
    {
        // With useTitle the title event is not raised, and the text goes onto the thing itself.
        // Without level data it becomes empty.
        if (useTitle && MainItem.Transform.Find("Text") is { } place && place.Object.GetBelow<TextRenderer>(true) is { } text)
            text.Text = GameDataMgr.Instance.LevelInfo?.Title ?? "";
        MainItem.CallBack = OnMainItemClick;
        foreach (var (number, other) in OtherItems.Index())
        {
            // Numbers follow the order of the list, from 0.
            other.id = number;
            other.CallBack = OnOtherItemClick;
        }
    }

    protected override void OnDestroy()
    {
        Judge.Remove(tempT);
        base.OnDestroy();
    }
}

/// <summary>The same, and the scene changes: somebody gets across.</summary>
public sealed class ClickLevelBehavior3 : ClickLevelBehavior0
{
    /// <summary>Where the walker and the stick are to be in the end.</summary>
    public Vector3 RabbitPlace = new(0, -2, 0), StickPlace = new(1.5f, -3, 0);

    /// <summary>
    /// The children are looked up one by one and each may be missing. The base call comes last, so
    /// the walker is across before the end is played.
    /// </summary>
    protected override void Solve(Transform item)
    {
        Show(item, "MovingRabbit");
        if (item.Find("MovingRabbit") is { } walker) walker.SetPose(RabbitPlace, Quaternion.Identity);
        if (item.Find("StaticRabbit") is { } sitter) sitter.Object.SetActive(false);
        if (item.Find("Stick") is { } stick) stick.SetPose(StickPlace, Quaternion.Identity);
        base.Solve(item);
    }
}

/// <summary>Several things have to be tapped, each once.</summary>
public sealed class ClickLevelBehavior1 : TitledLevel
{
    public List<ClickBehavior> RightItem = [], ErrorItem = [];
    public bool useAni, useTitle;

    /// <summary>What stands on the right things, with their numbers.</summary>
    public string TextKey = "Lv80_Desire";

    /// <summary>
    /// How many right things have been found. A wrong tap does not set it back.
    /// </summary>
    private int RightItemNum;
    private bool isStopped;

    protected override bool HasTitle => !useTitle;

    public void OnRightItemClick(SceneObject obj)
    {
        // The hidden "Done" child is also the memory of the thing: once it is active, further taps
        // do not count. A right thing without that child can't be counted, so the level could not
        // be finished.
        if (isStopped || useAni || obj.Transform.Find("Done") is not { Object.IsSelfActive: false } mark) return;
        mark.Object.SetActive(true);
        Joke.Of(obj);
        // With three right things the first two taps make 1 and 2 and return; the third makes 3
        // and goes on to the end.
        if (++RightItemNum < RightItem.Count) return;
        isStopped = true;
        Game.PlayEndParticle();
    }

    public void OnOtherItemClick(SceneObject obj)
    {
        if (isStopped) return;
        isStopped = true;
        // Marks already shown stay, so after the callback the player goes on from where he was.
        Judge.Wrong(this, obj, () => isStopped = false);
    }

    protected override void OnStart()
    {
        foreach (var (number, item) in RightItem.Index())
        {
            item.id = number;
            item.CallBack = OnRightItemClick;
            // Keys count from 1 and the list from 0, so the first thing gets "Lv80_Desire1". The
            // child is called "text" here, in small letters, and the renderer sits on it directly.
            if (item.Transform.Find("text") is { } place && place.Object.Get<TextRenderer>() is { } text)
                text.Text = I18nUtil.Instance.Get($"{TextKey}{number + 1}");
        }

        foreach (var (number, item) in ErrorItem.Index())
        {
            item.id = number;
            item.CallBack = OnOtherItemClick;
        }
    }
}

/// <summary>A tap lets something glide away, or over something else.</summary>
public sealed class ClickLevelBehavior2 : TitledLevel
{
    public ClickBehavior MainItem = null!;
    public bool useTitle;

    /// <summary>Things that only answer.</summary>
    public List<ClickBehavior> Others = [];

    private bool isStopped;

    protected override bool HasTitle => !useTitle;

    public void OnMainItemClick(SceneObject obj)
    {
        if (isStopped) return;
        isStopped = true;
        // "Paper" may be missing, but where it exists it must carry a MoveToTarget. The end is
        // played right after the start; nothing here waits for the glide.
        if (Transform.FindDeep("Paper") is { } paper) paper.Object.Get<MoveToTarget>()!.StartMove();
        Game.PlayEndParticle();
    }

    protected override void OnStart()
    {
        if (useTitle && MainItem.Transform.Find("Text") is { } place && place.Object.GetBelow<TextRenderer>(true) is { } text)
            text.Text = GameDataMgr.Instance.LevelInfo?.Title ?? "";
        MainItem.CallBack = OnMainItemClick;
        // These share the gate with MainItem: while a wrong answer is being shown, the right thing
        // can't be tapped either.
        foreach (var other in Others)
            other.CallBack = thing =>
            {
                if (isStopped) return;
                isStopped = true;
                Judge.Wrong(this, thing, () => isStopped = false);
            };
    }
}

/// <summary>Several answers on buttons.</summary>
public sealed class ButtonsLevelBehavior0 : TitledLevel
{
    /// <summary>The number of the right one.</summary>
    public int MatchIndex;

    public List<Button> buttons = [];

    private SceneObject? tempT;

    /// <summary>
    /// The id is the place in buttons, counted from 0 like MatchIndex, and has to lie within the
    /// list.
    /// </summary>
    public void OnButtonClick(int id)
    {
        // All buttons go off before the verdict. After a right answer they stay off; after a wrong
        // one the callback turns them on.
        SetUsable(false);
        if (id == MatchIndex) tempT = Judge.Right(buttons[id].Transform.Position);
        else Judge.Wrong(this, buttons[id].Object, () => SetUsable(true));
    }

    protected override void OnDestroy()
    {
        Judge.Remove(tempT);
        base.OnDestroy();
    }

    private void SetUsable(bool isUsable) => buttons.ForEach(button => button.IsInteractive = isUsable);
}

/// <summary>The answer has to be written.</summary>
public sealed class InputLevelBehavior : TitledLevel
{
    public InputField inputField = null!;
    public Button Btn_Submit = null!;

    /// <summary>All that count as right.</summary>
    public List<string> Answer = [];

    private SceneObject? TorF;

    public void Submit()
    {
        // With no answers listed nothing could be right, so the button stays usable and nothing is
        // judged.
        if (Answer.Count == 0) return;
        Btn_Submit.IsInteractive = false;
        // Only blanks around the text are dropped; the rest must match exactly, capitals too. "
        // Cat " fits "Cat" but not "cat", and an entry with blanks at its own ends can't be met.
        if (Answer.Contains(inputField.Content.Trim()))
        {
            TorF = Judge.Right(Btn_Submit.Transform.Position);
            return;
        }

        // The button stays off until the callback runs, so the same text can't be sent twice. Then
        // the field is emptied for the next try.
        Judge.Wrong(this, Btn_Submit.Object, () =>
        {
            Btn_Submit.IsInteractive = true;
            inputField.Content = "";
        }, 0);
    }

    protected override void OnDestroy()
    {
        Judge.Remove(TorF);
        base.OnDestroy();
    }
}
