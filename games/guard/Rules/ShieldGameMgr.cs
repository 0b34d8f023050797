using System.Collections;
using Quib;

namespace DiviveZeri.DoreVuDidJARO;

/// <summary>
/// Leads a round: one draws while everything stands still; once the line is finished all things act, and whoever is alive three seconds later
/// has won.
/// </summary>
public sealed class ShieldGameMgr : QuibMonoSingleton<ShieldGameMgr>
{
    private const float SecondsToHold = 3;
    private const float SecondsToSee = 1;

    /// <summary>Its last stroke falls together with the decision.</summary>
    private const float DrumRoll = 1.15f;

    /// <summary>From a loss until the curtain falls, and how long that takes.</summary>
    private const float Exit = 1.05f, CurtainSeconds = 0.55f;

    /// <summary>Their templates, the first level first.</summary>
    public List<SaveQuibLevel> levels = [];

    /// <summary>Before all, and behind all who play.</summary>
    public Curtain? front, back;

    private Routine? checkSuccessCoroutine;
    private Routine? failing;
    private bool hasReported;

    /// <summary>Neither won nor lost yet.</summary>
    public bool IsGaming { get; private set; }

    /// <summary>The line is finished, and everything acts.</summary>
    public bool IsShowing { get; private set; }

    public bool IsSuccess { get; private set; }

    public int curLevelIndex { get; private set; }

    public SaveQuibLevel? curLevel { get; private set; }

    public Player? Player { get; private set; }

    /// <summary>The last round is over; a line may be drawn.</summary>
    public bool CanDraw => IsGaming && !IsShowing;

    private LineMgr Lines => Root.Any<LineMgr>()!;

    private TopUI Signs => Root.Any<UIMgr>()!.TopUI!;

    public void StartGame(int level)
    {
        if (level < 1 || level > levels.Count)
        {
            Log.Error($"not such level : {level}");
            Root.Any<ProgressMgr>()!.NFail();
            return;
        }

        curLevelIndex = level;
        if (curLevel == null) Build();
        else ResetGame();
        if (front == null) return;
        front.Set(isClosed: true);
        front.Open(CurtainSeconds);
    }

    /// <summary>Everything as it was before the line.</summary>
    public void ResetGame()
    {
        if (curLevel == null) return;
        checkSuccessCoroutine?.Stop();
        failing?.Stop();
        Root.Any<EffectMgr>()!.UpdateSuccessEffect(false);
        Lines.ResetGame();
        curLevel.Object.Destroy();
        // Until the end of the frame the old one must neither be found nor stand in the way.
        curLevel.Object.SetActive(false);
        Build();
        if (front != null) front.Open(CurtainSeconds);
        if (back != null) back.Set(isClosed: false);
    }

    /// <summary>The line is finished.</summary>
    public void StartShowing()
    {
        IsShowing = true;
        foreach (var thing in curLevel!.Object.GetAllBelow<MapObject>()) thing.StartShow();
        Signs.UpdateHelpState(false);
        checkSuccessCoroutine = StartRoutine(CheckSuccess());
    }

    /// <summary>The character has died.</summary>
    public void Lose()
    {
        if (!IsGaming) return;
        IsGaming = false;
        IsShowing = false;
        Signs.UpdateHelpState(false);
        checkSuccessCoroutine?.Stop();
        failing = StartRoutine(FailGame());
    }

    public void EndGuide()
    {
        if (curLevel != null) curLevel.EndGuide();
    }

    private void Build()
    {
        IsGaming = true;
        IsShowing = false;
        IsSuccess = false;
        curLevel = World.Instantiate(levels[curLevelIndex - 1], Transform);
        curLevel.Object.SetActive(true);
        Player = curLevel.GetBelow<Player>();
        Lines.ink = curLevel.ink;
        Root.Any<CameraMgr>()!.FieldOfViewAnim();
        Signs.SetLevel(curLevelIndex);
        Signs.title!.Content = curLevel.levelPrefix;
        Signs.UpdateHelpState(true);
        curLevel.StartGuide();
    }

    private IEnumerator CheckSuccess()
    {
        yield return SecondsToHold - DrumRoll;
        World.Sounds.Play("drum roll", 0.7f);
        yield return DrumRoll;
        SuccessGame();
    }

    private void SuccessGame()
    {
        IsGaming = false;
        IsShowing = false;
        IsSuccess = true;
        Signs.UpdateHelpState(false);
        Root.Any<AudioMgr>()!.PlaySound(AudioType.Win);
        Root.Any<VibrationMgr>()!.PlayPreset(HapticType.Success);
        Root.Any<EffectMgr>()!.UpdateSuccessEffect(true);
        Player!.SuccessGame();
        foreach (var thing in curLevel!.Object.GetAllBelow<MapObject>()) thing.SuccessGame();
        World.Sounds.Play("applause", 0.6f);
        if (back != null) back.Close(CurtainSeconds);
        if (hasReported) return;
        hasReported = true;
        Root.Any<ProgressMgr>()!.NWin();
    }

    private IEnumerator FailGame()
    {
        World.Sounds.Play("crowd gasp", 0.7f);
        Player!.FailGame();
        foreach (var thing in curLevel!.Object.GetAllBelow<MapObject>()) thing.FailGame();
        Root.Any<VibrationMgr>()!.PlayPreset(HapticType.Failure);
        CallLater(() =>
        {
            if (front != null && !IsGaming) front.Close(CurtainSeconds);
        }, Exit);
        yield return SecondsToSee;
        Root.Any<ProgressMgr>()!.NFail();
    }
}

public sealed class SaveQuibLevel : QuibLevel
{
    private const float Blink = 0.3f;

    /// <summary>Shows a good line until one draws: in the first level, and to those who have lost the same one again and again.</summary>
    public SceneObject? guide;

    /// <summary>A line as long as this has used up the bar.</summary>
    public float ink = 10;

    /// <summary>Lines that hold, and one that does not.</summary>
    public List<Vector2> solution = [], mistake = [];

    private Routine? blinking;

    public void StartGuide()
    {
        if (guide != null && (levelIndex == 1 || GameEntry.Of(World) is { NeedsHelp: true })) blinking = StartRoutine(Guide(), rests: false);
    }

    public void EndGuide()
    {
        blinking?.Stop();
        if (guide != null) guide.SetActive(false);
    }

    private IEnumerator Guide()
    {
        while (true)
        {
            guide!.SetActive(!guide.IsSelfActive);
            yield return Blink;
        }
    }
}
