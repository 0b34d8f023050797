/*
 * Turns the progress of Pen and Painting into marks, sounds, praise and lessons, and hands the
 * player's taps back to them. A crayon that is taken starts the rubbing; a full piece comes back
 * through ShowNextColorConfirmBtn, which makes the next piece due and offers crayons again, or
 * ends in GameOver. Painting's paintstate decides which sound is meant and who gets an undo. Pen,
 * Painting and Crayon reach this component through Instance. When a level begins, LevelEnter and
 * GamePanel hook the success action into successCallBack, which GameOver starts after a delay.
 */
using static Kesh.MiniGameBase.MiniVibration;

namespace TracePaint;

/// <summary>What one sees of the work: marks at both ends of a line, crayons to choose from, praise, lessons, and the end.</summary>
public sealed class UIManager : Component
{
    /// <summary>Words that stand farther from the middle don't fit.</summary>
    private const float Widest = 1.7f;

    /// <summary>
    /// Near is the distance below which both ends of a line count as one spot. CutOutTime is the
    /// wait in seconds between GameOver and successCallBack, during which the picture comes loose
    /// and dances.
    /// </summary>
    private const float Near = 0.02f, CutOutTime = 1.9f;

    private static readonly string[] ENTips = ["Great", "Good", "Amazing", "Excellent", "Unbelievable"];

    public Painting painting = null!;
    public Pen pen = null!;

    /// <summary>All three crayons; each offers a colour.</summary>
    public SceneObject ChooseColorPanel = null!;
    public Crayon Color1btn = null!, Color2btn = null!, Color3btn = null!;

    /// <summary>Rubs, its tip where the finger is.</summary>
    public Crayon Brush = null!;

    public Button UndoBtn = null!;

    /// <summary>Makes one look at it.</summary>
    public Transform UndoMask = null!;

    /// <summary>At the start and at the end of a line.</summary>
    public Transform Cross = null!, Dot = null!;

    public Transform finger = null!;
    public SoundSource PenDraw = null!, BrushDraw = null!;
    public CutOut cutOut = null!;
    public ClipPlayer painter = null!;
    public Text goal = null!;
    public string goalOfColouring = "";

    public List<Color> ColorList = [];

    /// <summary>For each piece three of them.</summary>
    public List<Vector3> ColorIndex = [];

    /// <summary>What happens when the picture is done.</summary>
    [NotStored] public Action? successCallBack;

    private string goalOfTracing = "";
    private bool TipLeft, isUndoTaught;

    public static UIManager? Instance => Only<UIManager>.Instance;

    private Crayon[] Buttons => [Color1btn, Color2btn, Color3btn];

    /// <summary>
    /// Follows paintstate, so PlaySound and SetVolum mean the pencil while tracing and the crayon
    /// otherwise.
    /// </summary>
    private SoundSource Rubbing => painting.paintstate == PaintState.DrawLine ? PenDraw : BrushDraw;

    public void OnChooseColorBtnClick(Crayon button)
    {
        // A crayon touched while one traces or rubs is ignored.
        if (painting.paintstate != PaintState.WaitColor) return;
        painting.curColor = ColorList[button.Shown];
        Brush.Show(button.Shown);
        // Makes all three sit, the taken one too, so Leave must come after it.
        SetChooseColorScale(0);
        // Also clears Painting's mouseDown, so rubbing waits for a press that Painting itself
        // notices.
        painting.SetState(PaintState.Painting);
        ShowBrush(1);
        button.Leave();
        World.Sounds.Play("giggle", 0.6f);
        PlayPreset(PresetType.Selection);
    }

    /// <param name="scale">1: crayons hop and want to be chosen. 0: they sit.</param>
    public void SetChooseColorScale(int scale)
    {
        if (scale == 0)
        {
            if (TracePaintEnter.Instance.Teaches(static data => data.Tutorial2)) HideFinger();
            foreach (var crayon in Buttons) crayon.Sit();
            return;
        }

        // A piece can become full in the middle of a stroke. Leaving the Painting state and
        // clearing mouseDown ends Painting's loop over that stroke, so the old colour doesn't run
        // on into the next piece.
        painting.SetState(PaintState.WaitColor);
        StopSound();
        ShowBrush(0);
        InitChooseColor();
        goal.Content = goalOfColouring;
        foreach (var (i, crayon) in Buttons.Index()) crayon.Offer(0.12f * i);
    }

    public void InitChooseColor()
    {
        // Without an entry for this piece the crayons keep the colours they show.
        if (painting.PaintPieceIndex >= ColorIndex.Count) return;
        // Three places in ColorList, stored as floats: (2, 0, 5) gives the first crayon colour 2,
        // the second 0 and the third 5.
        var colors = ColorIndex[painting.PaintPieceIndex];
        Color1btn.Show((int)colors.X);
        Color2btn.Show((int)colors.Y);
        Color3btn.Show((int)colors.Z);
    }

    public void ShowBrush(int scale)
    {
        // A shrinking still under way would switch the brush off after it is shown again.
        Brush.Transform.KillTweens();
        if (scale == 0 || painting.CurImage == null)
        {
            Brush.Transform.ScaleTo(0, 0.15f).OnDone(() => Brush.Object.SetActive(false));
            return;
        }

        Brush.Object.SetActive(true);
        Brush.Transform.LocalScale = Vector3.One;
        var place = painting.CurImage.Transform.Position;
        Brush.Transform.MoveTo(place with { Z = Brush.Transform.Position.Z }, 0.25f).Ease(Ease.QuadOut);
    }

    public void MoveBrush(Vector3 to, Vector2 way)
    {
        var brush = Brush.Transform;
        // Ends the glide that ShowBrush began, which would pull the brush away from the finger.
        brush.KillTweens();
        brush.Position = to with { Z = brush.Position.Z };
        brush.LocalScale = Vector3.One;
        // The brush leans against its way, 0.6 degrees for each dot moved: 10 dots give 6, 30 dots
        // give the limit of 14.
        var lean = Math.Clamp(way.X * 0.6f, -14, 14);
        // The angle is first brought between -180 and 180, so that the brush turns the short way.
        // From 350, taken as -10, towards -6 it goes three tenths of the way, to -8.8; unwrapped,
        // it would swing round to 243.
        brush.LocalEuler = new(0, 0, float.Lerp(Maths.Repeat(brush.LocalEuler.Z + 180, 360) - 180, -lean, 0.3f));
    }

    public void UndoOprate()
    {
        World.Sounds.Play("paper flip");
        // Undoing an untouched first piece makes Painting switch to DrawLine, wake the pen and
        // call this again. The second call then reaches the pen and clears the last line, so one
        // tap leads straight back to tracing it.
        if (painting.paintstate != PaintState.DrawLine) painting.UndopaintingOperate();
        else pen.UndoLineOperate();
    }

    /// <summary>The piece is full.</summary>
    public void ShowNextColorConfirmBtn() => NextColorClick();

    public void NextColorClick()
    {
        // Praise and chime belong to the piece just filled, so they are read before Nextpaint
        // moves the index on.
        ShowTip(painting.CurImage!.Transform.Position);
        painter.Object.Feel(Mood.Grin);
        Chime(painting.PaintPieceIndex);
        PlayPreset(PresetType.Success);
        painting.Nextpaint();
        // After the last piece Nextpaint has already called GameOver, and no crayons may be
        // offered.
        if (painting.CurImage != null) SetChooseColorScale(1);
    }

    /// <summary>All pieces are done: the picture comes off its page.</summary>
    public void GameOver()
    {
        painting.CancelMask();
        painting.SetState(PaintState.WaitColor);
        StopSound();
        ShowBrush(0);
        GameEntry.Of(World)?.IsWon = true;
        UndoBtn.Object.SetActive(false);
        foreach (var crayon in Buttons) crayon.Jump();
        painter.Play("cheer");
        cutOut.Loosen();
        // Lessons are only given in the first level, so only there they are marked as learned.
        // Without a record from the host nothing is written.
        if (TracePaintEnter.Instance is { levelId: 1, originData: { } data } entry)
        {
            data.Tutorial1 = 1;
            data.Tutorial2 = 1;
            data.Tutorial3 = 1;
            data.Tutorial4 = 1;
            data.Tutorial5 = 1;
            data.Tutorial6 = 1;
            entry.Save();
        }

        this.StartDelayCall(CutOutTime, successCallBack);
    }

    public void SetCross()
    {
        Put(Cross, pen.wayPaths[pen.wayindex].At(0));
        // The end mark stays hidden until the pen is a tenth along its line and calls SetDot.
        Dot.Object.SetActive(false);
    }

    /// <summary>One sees early enough where to let go.</summary>
    public void SetDot()
    {
        // The pen calls this on every frame once it is far enough; a dot that already shows is
        // left alone.
        if (painting.paintstate != PaintState.DrawLine || Dot.Object.IsSelfActive) return;
        Put(Dot, pen.wayPaths[pen.wayindex].At(1));
        // On a closed line both marks would lie on each other, so only the dot stays.
        if (Vector3.Distance(Cross.LocalPosition, Dot.LocalPosition) < Near) Cross.Object.SetActive(false);
    }

    public void ShowCankao(bool isHidden)
    {
        if (!isHidden) return;
        Cross.Object.SetActive(false);
        Dot.Object.SetActive(false);
    }

    public void ShowFingerAt(Vector3 position)
    {
        finger.KillTweens();
        finger.Object.SetActive(true);
        finger.Position = position with { Z = finger.Position.Z };
        finger.MoveBy(new(0.3f, -0.3f, 0), 0.5f).Ease(Ease.SineInOut).PingPong();
    }

    public void HideFinger() => finger.Object.SetActive(false);

    /// <summary>A word of praise, to the left and to the right in turn.</summary>
    public void ShowTip(Vector3 position) => ShowTip(ENTips[World.Dice.Range(0, ENTips.Length)] + "!", position);

    public void ShowTip(string text, Vector3 position)
    {
        // The first word goes left. At x 1.5 a word to the right would stand at 2.3 and is held at
        // 1.7.
        TipLeft = !TipLeft;
        var place = new Vector3(Math.Clamp(position.X + (TipLeft ? -0.8f : 0.8f), -Widest, Widest), position.Y + 0.8f, -6);
        FlyingText.Show(World, text, place, 0.75f, seconds: 0.6f);
    }

    public void ShowNormalTip(string text, Vector3 position) => FlyingText.Show(World, text, position, 0.75f, Color.Rgb(0xFFC93A), 2.5f);

    public void PlaySound()
    {
        // Called on every frame of a stroke; starting anew each time would cut the sound to
        // pieces.
        if (!Rubbing.IsPlaying) Rubbing.Play();
    }

    public void StopSound()
    {
        // Both, because the state may have changed since the sound began: SetChooseColorScale sets
        // WaitColor before it calls this.
        PenDraw.Stop();
        BrushDraw.Stop();
    }

    /// <summary>Of the pencil, or of the crayon.</summary>
    public void SetVolum(float volume) => Rubbing.Volume = volume;

    /// <summary>One traces again.</summary>
    public void EnablePen()
    {
        goal.Content = goalOfTracing;
        pen.Resume();
    }

    /// <summary>The picture after this one.</summary>
    public void NextLevel() => TempLevelManager.ChhooseLevelStatic(TracePaintEnter.Instance.levelId + 1);

    /// <param name="scale">0 hides the ring round the sign for undo.</param>
    public void SetUndoMaskScale(float scale)
    {
        UndoMask.KillTweens();
        UndoMask.LocalScale = new(scale);
        if (scale > 0) UndoMask.ScaleTo(scale * 1.2f, 0.4f).Ease(Ease.SineInOut).PingPong();
    }

    public void SetUndo(bool isUseful) => UndoBtn.IsInteractive = isUseful;

    /// <summary>A line begins, or goes on.</summary>
    public void BeginLine()
    {
        painter.Object.Feel(Mood.Smile);
        PlayPreset(PresetType.Selection);
    }

    /// <summary>Let go in time.</summary>
    public void EndLine(Vector3 place, int line)
    {
        Chime(line);
        World.Effects.Play("stars", place with { Z = -5 }, 0.6f);
        // Only every second line is praised in words: indices 1, 3, 5.
        if (line % 2 == 1) ShowTip(place);
        painter.Object.Feel(Mood.Grin);
    }

    /// <summary>A spike.</summary>
    public void Squeak()
    {
        World.Sounds.Play("mouse");
        painter.Object.Feel(Mood.Surprised);
        PlayPreset(PresetType.Warning);
    }

    public void TeachUndo()
    {
        // The third line can begin again after an undo; isUndoTaught keeps the lesson from being
        // repeated then.
        if (isUndoTaught || !TracePaintEnter.Instance.Teaches(static data => data.Tutorial3)) return;
        isUndoTaught = true;
        // The button's position is taken as a point on the screen, while the finger lives in the
        // world, hence the conversion.
        var sign = World.MainCamera!.ScreenToWorld(new(UndoBtn.Transform.Position.AsVector2(), 5));
        ShowFingerAt(sign + new Vector3(-0.5f, -0.8f, 0));
        SetUndoMaskScale(1);
        this.StartDelayCall(3, () =>
        {
            HideFinger();
            SetUndoMaskScale(0);
        });
    }

    public void TeachColours()
    {
        if (TracePaintEnter.Instance.Teaches(static data => data.Tutorial1)) ShowFingerAt(Color3btn.Transform.Position + new Vector3(0.4f, 0.6f, 0));
    }

    /// <summary>
    /// Set on creation, because Pen.OnStart begins the first line and needs Instance at once.
    /// </summary>
    protected override void OnCreate() => Only<UIManager>.Instance = this;

    protected override void OnStart()
    {
        // Kept before colouring replaces the text, so that EnablePen can bring it back after an
        // undo.
        goalOfTracing = goal.Content;
        UndoBtn.Clicked.Add(() =>
        {
            HideFinger();
            SetUndoMaskScale(0);
            UndoOprate();
        });
        SetUndo(false);
        PenDraw.Volume = TracePaintEnter.SoundVolume;
        BrushDraw.Volume = TracePaintEnter.SoundVolume;
    }

    /// <summary>Up the scale.</summary>
    private void Chime(int step) => World.Sounds.Play($"combo {Math.Min(step + 1, 8)}");

    private static void Put(Transform mark, Vector3 place)
    {
        mark.LocalPosition = place;
        mark.Object.SetActive(true);
    }
}

/// <summary>The buttons of a level are those of its game.</summary>
public sealed class GamePanel : Component
{
    /// <summary>
    /// Needs a UIManager in the world and an entry "Success", which TracePaintEnter.Begin supplies.
    /// </summary>
    public void Init(int levelId, Dictionary<string, Action> btnNames) => World.Find<UIManager>()!.successCallBack += btnNames["Success"];
}

/// <summary>On the root of a level.</summary>
public sealed class LevelEnter : Component
{
    public GamePanel GamePanel = null!;
    public Text levelName = null!;
    public SoundSource music = null!;

    public void Init(int levelId, Dictionary<string, Action> btnNames)
    {
        levelName.Content = $"Level {levelId}";
        music.Volume = TracePaintEnter.bgmVolume;
        GamePanel.Init(levelId, btnNames);
    }
}

/// <summary>A hint that blinks until the first touch, for whoever does not know it yet.</summary>
public sealed class TapToStart : Component
{
    public CanvasGroup Tapto = null!;

    protected override void OnStart()
    {
        // Without a record, or with the lesson still at 0, the hint stays and blinks.
        if (TracePaintEnter.Instance.originData is { Tutorial6: 1 }) Object.SetActive(false);
        else Tapto.OpacityTo(0.1f, 0.8f).PingPong();
    }

    protected override void OnUpdate()
    {
        if (World.Input.WentDown && !World.Pointers.IsOverInterface(World.Input.Position)) Object.SetActive(false);
    }
}
