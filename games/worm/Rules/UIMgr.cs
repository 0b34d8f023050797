using System.Collections;
using Quib;

namespace DiviveZeri.JaroGridWorm;

public enum EUIKey
{
    Back,
    Up,
    Down,
    Left,
    Right,
    Nothing,
}

/// <summary>A key that has to be pressed next, and what is said about it.</summary>
[Stored]
public record struct EUIKeyAndTutKey(EUIKey key, string tutKey = "");

/// <summary>The keys of the game. A level can ask for some in order; then only the next one works.</summary>
public sealed class UIMgr : QuibInterface
{
    private const float LeastPause = 0.4f, SinkTime = 0.3f;

    public Button? up;
    public Button? down;
    public Button? left;
    public Button? right;
    public Button? back;

    /// <summary>Stands on something that is hidden without a hint.</summary>
    public Text? tutText;

    public List<EUIKeyAndTutKey> keyList = [];

    /// <summary>Which of them is next; -1 before the first one.</summary>
    public int keyListPointer = -1;

    /// <summary>Seconds until the next key can be pressed.</summary>
    public float highlightBtnDelay = 0.25f;

    private float nextTimer;
    private Button? curBtnHighlighted;
    private Tween? pulse;

    /// <summary>There are keys to come.</summary>
    public bool IsTeaching => keyListPointer >= 0 && keyListPointer < keyList.Count - 1;

    private IEnumerable<Button> Keys => new[] { back, up, down, left, right }.OfType<Button>();

    private Worm? Worm => Root.Any<QuibLevelMgr>() is { curLevel: { } level } && level != null ? level.GetBelow<Worm>() : null;

    protected override bool UsesUiCamera(Canvas canvas) => true;

    public override IEnumerator OnGameLoaded()
    {
        ShowKeys(true);
        SetAllNormal();
        yield return null;
        keyListPointer = -1;
        NextKey();
    }

    public override void OnGameEndRun(bool isWin)
    {
        ShowKeys(false);
        ShowTut("");
    }

    /// <summary>Asks for the next key.</summary>
    public void NextKey()
    {
        nextTimer = Clock.Time;
        keyListPointer++;
        if (keyListPointer >= keyList.Count)
        {
            ShowTut("");
            return;
        }

        var (key, hint) = keyList[keyListPointer];
        if (ButtonOf(key) is { } next) Highlight(next);
        ShowTut(hint);
    }

    /// <summary>Only this one works from now on.</summary>
    public void Highlight(Button? btn)
    {
        StopCo();
        curBtnHighlighted = btn;
        foreach (var key in Keys) key.IsInteractive = false;
        if (btn == null) return;
        pulse = btn.Transform.ScaleTo(1.12f, 0.4f).Ease(Ease.SineInOut).PingPong();
        btn.CallLater(() => btn.IsInteractive = true, highlightBtnDelay);
    }

    public void SetAllNormal()
    {
        StopCo();
        curBtnHighlighted = null;
        foreach (var key in Keys) key.IsInteractive = true;
    }

    /// <summary>Whether a press may act; the right one leads on to the next key. One that comes too soon was not meant for it.</summary>
    public bool NotHighlight(Cell dir, bool isBack)
    {
        var isRight = curBtnHighlighted == null || curBtnHighlighted == (isBack ? back : ButtonOf(dir));
        if (!isRight || Clock.Time - nextTimer < LeastPause) return false;
        if (keyListPointer + 1 < keyList.Count) NextKey();
        else
        {
            if (curBtnHighlighted != null) SetAllNormal();
            ShowTut("");
        }

        return true;
    }

    public void ShowTut(string key)
    {
        if (tutText == null) return;
        tutText.Transform.Parent!.Object.SetActive(key != "");
        if (key != "") QuibLocalizer.Say(tutText, key);
    }

    protected override void OnStart()
    {
        base.OnStart();
        foreach (var dir in Cell.Sides)
            if (ButtonOf(dir) is { } button) button.Clicked.Add(() => Press(dir));
        if (back != null) back.Clicked.Add(TakeBack);
    }

    protected override void OnUpdate()
    {
        var input = World.Input;
        if (input.DidKeyGoDown(Key.Up)) Press(Cell.Up);
        if (input.DidKeyGoDown(Key.Down)) Press(Cell.Down);
        if (input.DidKeyGoDown(Key.Left)) Press(Cell.Left);
        if (input.DidKeyGoDown(Key.Right)) Press(Cell.Right);
        if (input.DidKeyGoDown(Key.Erase)) TakeBack();
    }

    private void Press(Cell dir)
    {
        if (NotHighlight(dir, false) && Root.Any<QuibFlow>() is { state: "running" or "gamePre" } && Worm is var worm && worm != null) worm.Move(dir);
    }

    private void TakeBack()
    {
        if (!NotHighlight(default, true) || Worm is var worm && worm == null) return;
        worm.TakeBack();
    }

    private Button? ButtonOf(Cell dir) => dir == Cell.Up ? up : dir == Cell.Down ? down : dir == Cell.Left ? left : dir == Cell.Right ? right : null;

    private Button? ButtonOf(EUIKey key) => key switch
    {
        EUIKey.Back => back,
        EUIKey.Up => up,
        EUIKey.Down => down,
        EUIKey.Left => left,
        EUIKey.Right => right,
        _ => null,
    };

    private void StopCo()
    {
        pulse?.Kill();
        foreach (var key in Keys)
        {
            key.CancelCalls();
            key.Transform.LocalScale = Vector3.One;
        }
    }

    /// <summary>Nobody needs them any more: they sink away.</summary>
    public void PutAway()
    {
        foreach (var key in Keys) key.Transform.ScaleTo(0, SinkTime).Ease(Ease.QuadIn);
    }

    private void ShowKeys(bool on)
    {
        foreach (var key in Keys)
        {
            key.Transform.LocalScale = Vector3.One;
            key.Object.SetActive(on);
        }
    }
}
