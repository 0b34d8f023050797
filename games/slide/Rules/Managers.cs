using System.Collections;
using Quib;

namespace DiviveZeri.Dezi;

public sealed class ProgressMgr : QuibFlow
{
    /// <summary>However soon one begins anew, a level is there for so long.</summary>
    private const float ShortestRun = 1;

    protected override FlowRules Rules { get; } = new()
    {
        LossSound = new("Fail", 2),
        Less = [("running", "tForceFail"), ("win", "tForceFail")],
    };

    protected override IEnumerator GoBack()
    {
        if (inGameTiemr < ShortestRun) yield return ShortestRun - inGameTiemr;
        yield return base.GoBack();
    }
}

/// <param name="fragmentIndex">The boards of a level, from the top down.</param>
public sealed record DeziLevelConfig(int[] fragmentIndex);

/// <summary>How the ball moves, and the boards of all levels.</summary>
public sealed class ConfigMgr : QuibConfig
{
    /// <summary>One table for each level, with a line for each board.</summary>
    public List<TextAsset> levelCfgTextArr = [];

    public float ballDrag1 = 0.5f;

    /// <summary>On its way into the hole.</summary>
    public float ballDrag2 = 1;

    public float ballFireForce = 200;

    /// <summary>Longer strokes shoot no harder. In shares of the screen.</summary>
    public float balMaxFire = 0.2f;

    public float ballBounceForce = 10;
    public int heartSize = 3;
    public float ballGravity = 35;
    public float holeAreaGravity = 65;
    public float holeEdgeGravity = 400;

    /// <summary>From board to board.</summary>
    public float levelPartHeight = 10;

    /// <summary>The last level.</summary>
    public int maxLevel = 48;

    public IReadOnlyList<DeziLevelConfig> levelConfigs { get; private set; } = [];

    protected override void OnStart()
    {
        base.OnStart();
        levelConfigs = [.. levelCfgTextArr.Select(Read)];
    }

    /// <summary>A level without a table has no boards; the others keep their numbers.</summary>
    private static DeziLevelConfig Read(TextAsset? table) =>
        new(table == null ? [] : [.. QuibTable.Parse(table.Text).Rows.Select(row => QuibTable.Number(row[0]))]);
}

/// <summary>Looks down on the board in play, and follows the ball from hole to start.</summary>
public sealed class CameraMgr : ThriftyCameras
{
    private const float Height = 10;
    private const float Back = 7.5f;
    private const float Down = 50;
    private const float View = 52;

    private const float BlinkTime = 0.14f;

    /// <summary>Right before the eye, and clear as long as there is something to see.</summary>
    public SpriteRenderer dark = null!;

    private Tween? t1;
    private Tween? t2;

    /// <summary>The usual look at a board.</summary>
    public IEnumerator TranToLevel(Vector3 place, float duration) => Fly(place + new Vector3(0, Height, -Back), Down, duration, Ease.SineInOut, Ease.SineInOut);

    /// <summary>Faster and faster into a hole, where it is dark, and out below: a single fall.</summary>
    public IEnumerator TranToEnd(Vector3 place, float duration)
    {
        dark.OpacityTo(1, BlinkTime).Delay(duration - BlinkTime);
        return Fly(place + new Vector3(0, Height * 0.12f, 0), 90, duration, Ease.SineIn, Ease.QuintIn);
    }

    /// <summary>Close to where the ball begins.</summary>
    public IEnumerator TranToStart(Vector3 place, float duration)
    {
        dark.OpacityTo(0, 2 * BlinkTime);
        return Fly(place + new Vector3(0, 3.5f, 0), 90, duration, Ease.SineOut, Ease.SineOut);
    }

    /// <summary>Is there at once, and opens its view.</summary>
    public void TranToLevel2(Vector3 place)
    {
        KillTween();
        mainCam!.Transform.Position = place + new Vector3(0, Height, -Back);
        mainCam.Transform.Rotation = Rotation.FromEuler(Down, 0, 0);
        Zoom(30 / Ratio, View / Ratio, 1);
    }

    private IEnumerator Fly(Vector3 to, float down, float duration, Ease way, Ease turn)
    {
        KillTween();
        t1 = mainCam!.Transform.MoveTo(to, duration).Ease(way);
        t2 = mainCam.Transform.TurnTo(new Vector3(down, 0, 0), duration).Ease(turn);
        yield return duration;
    }

    private void KillTween()
    {
        t1?.Kill();
        t2?.Kill();
    }
}

/// <summary>A place in the row of boards.</summary>
public sealed class DeziLevelPartSlotUI : QuibMono
{
    public Image? img;
}

/// <summary>The way from this level to the next with a dot for each board, and a heart over the ball for each try.</summary>
public sealed class UIMgr : QuibInterface
{
    /// <summary>The first levels explain what is new in them.</summary>
    public const int Lessons = 3;

    /// <summary>Room for a number at an end of the way.</summary>
    public const float End = 62;

    private const float LessonSeconds = 5, LessonFade = 0.25f;

    public List<DeziLevelPartSlotUI> slotUIs = [];

    /// <summary>At the ends of the way.</summary>
    public Text? thisLevelIndexText, nextLevelIndexText;

    /// <summary>On a sign that comes and goes.</summary>
    public Text? popText;

    private Tween? t;
    public List<Image> hearts = [];
    public Rectangle? heartGroup;

    /// <summary>Says something for a while, instead of what was said before.</summary>
    public void ShowInfo(string content, float duration, float fadeDuration)
    {
        popText!.Content = content;
        var sign = popText.Object.GetAbove<CanvasGroup>(true)!;
        sign.Object.SetActive(true);
        t?.Kill();
        sign.Opacity = 0;
        t = this.Sequence().Append(sign.OpacityTo(1, fadeDuration)).Wait(duration).Append(sign.OpacityTo(0, fadeDuration))
            .OnDone(() => sign.Object.SetActive(false));
    }

    /// <summary>Says what is new, and returns it.</summary>
    public string ShowLesson(int level)
    {
        var text = Root.Any<QuibLocalizeMgr>()!.GetTranslate($"tut{level}");
        ShowInfo(text, LessonSeconds, LessonFade);
        return text;
    }

    /// <param name="maxPartIndex">Of the last board.</param>
    /// <param name="curPartIndex">How many boards are behind the ball.</param>
    public void ShowUI(int thisLevelIndex, int nextLevelIndex, int maxPartIndex, int curPartIndex)
    {
        var width = End + 42 * (maxPartIndex + 1) + End;
        // On the right, where nobody looks over the wall.
        ((Rectangle)slotUIs[0].Transform.Parent!).At(700 - width, 116, width, 48);
        for (var i = 0; i < slotUIs.Count; i++)
        {
            slotUIs[i].Object.SetActive(i <= maxPartIndex);
            slotUIs[i].img!.Opacity = i < curPartIndex ? 1 : 0.35f;
            if (i == curPartIndex - 1) slotUIs[i].Transform.PunchScale(new(0.6f), 0.4f);
        }

        if (thisLevelIndexText != null) (thisLevelIndexText.Enabled, thisLevelIndexText.Content) = (thisLevelIndex >= 0, $"{thisLevelIndex}");
        if (nextLevelIndexText != null) nextLevelIndexText.Content = Root.Any<ConfigMgr>()!.maxLevel < nextLevelIndex ? "Max" : $"{nextLevelIndex}";
    }
}

/// <summary>Hears the finger that takes aim.</summary>
public sealed class DeziInputMgr : QuibTouch<DeziInputMgr>, IOneFinger;
