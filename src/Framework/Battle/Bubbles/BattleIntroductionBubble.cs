/*
 * Shows the sheet that presents a hero and leads it from one state to the next. OnCreate finds the
 * parts below BubbleFrame and stores the first sizes of the frames. A manager then enters itself
 * in manager and calls SetData, which writes the texts and enters a state; taps go on through
 * SwitchState until the talking state asks the manager to take the sheet away. The sheet is used
 * again out of a pool, so Reset has to bring back sizes, place and state before it is released.
 */
using System.Collections;
using Zuz.Base;

namespace Zuz.Battle;

/// <summary>Introduces a hero. With each tap it goes on: who he is, what he says, and away.</summary>
public class BattleIntroductionBubble : Component
{
    public enum BubbleState
    {
        STATE_UNKNOWN,
        STATE_INTRADUCTION,
        STATE_TALKING,
        STATE_TIPS_CLICK,
    }

    /// <summary>How a frame was laid out.</summary>
    public class BubbleInfo
    {
        public Vector2 sizeDelta;
        public Vector3 localPosition;
    }

    /// <summary>A grade's text and colour.</summary>
    public struct BubbleStarInfo(int langKey, Color color)
    {
        public int langKey = langKey;
        public Color color = color;
    }

    public static Dictionary<string, Color> bubbleColor = new()
    {
        ["white"] = Rgb(225, 223, 246), ["red"] = Rgb(255, 100, 100), ["yellow"] = Rgb(255, 220, 44),
        ["purple"] = Rgb(243, 141, 255), ["blue"] = Rgb(91, 180, 255), ["green"] = Rgb(111, 238, 101),
    };

    [NotStored] public BattleTalkingBubbleManager? manager;
    public BubbleStyle style;

    /// <summary>Of a text that fits as it was laid out.</summary>
    public float defaultHeight = 30.667f;

    [NotStored] public Rectangle? bubbleFrame, textFrame1, textFrame2, stars, superStar;
    [NotStored] public Text? info1, _info1, info2, _info2, heroName, words, tipsWord;
    [NotStored] public Image? camp;

    public Dictionary<int, BubbleStarInfo> starDesc = new()
    {
        [1] = Star(60110, "green"), [2] = Star(60042, "blue"), [3] = Star(60043, "blue"), [4] = Star(60044, "purple"),
        [5] = Star(60112, "purple"),
        [6] = Star(60045, "yellow"), [7] = Star(60046, "yellow"), [8] = Star(60047, "red"), [9] = Star(60048, "red"),
        [10] = Star(60049, "white"),
        [11] = Star(60055, "white"), [12] = Star(60056, "white"), [13] = Star(60057, "white"), [14] = Star(60058, "white"),
        [15] = Star(60059, "white"),
    };

    /// <summary>
    /// Filled once by InitBubbleDefaultInfo. Grow adds to these sizes and not to the present ones,
    /// so growing twice does not add up.
    /// </summary>
    public Dictionary<Rectangle, BubbleInfo> defaultBubbleInfo = [];
    [NotStored] public BubbleState curState;

    /// <summary>
    /// A plain quotient without limits: 3 of 2 gives 1.5, and a max of 0 gives infinity or NaN, not
    /// an exception.
    /// </summary>
    public static float Clamp1(float value, float max) => value / max;

    /// <summary>
    /// Needs manager to be set before: the camp sign and the font size of the introductions are
    /// reached through it. Without it the sign is emptied and the font size stays as it was. The
    /// state comes last, when the texts that are to be measured are written.
    /// </summary>
    public void SetData(BattleBubbleData data, int state, string tip)
    {
        SetName(data.heroName);
        SetStar(data.starLv);
        SetCamp(manager == null || manager.collection == null ? null : manager.collection.GetSpriteByCampID(data.campID));
        SetIntroduction1(data.info1);
        SetIntroduction2(data.info2);
        SetWords(data.words);
        SetTipWords(tip);
        SwitchState(state);
    }

    public void SetName(string name) => Write(name, heroName);

    public void SetStar(int starLv)
    {
        // Without a language or with a grade that is not in the table, text and colour stay as
        // they are.
        if (UtilityTool.GetLanguage is not { } language || !starDesc.TryGetValue(starLv, out var grade)) return;
        if (stars != null && stars.Get<Text>() is { } text)
        {
            text.Color = grade.color;
            text.Content = language(grade.langKey);
        }
    }

    public void SetCamp(Sprite? sprite)
    {
        if (camp != null) camp.Sprite = sprite;
    }

    public void SetIntroduction1(string text) => WriteIntroduction(text, info1, _info1);

    public void SetIntroduction2(string text) => WriteIntroduction(text, info2, _info2);

    public void SetWords(string text) => Write(text, words);

    public void SetTipWords(string text) => Write(text, tipsWord);

    public void SwitchState(int state)
    {
        // Entering the present state again does nothing, so the size routine is not started twice.
        // Reset goes back to STATE_UNKNOWN for this reason: otherwise a sheet from the pool could
        // ignore its first state.
        if ((BubbleState)state == curState) return;
        curState = (BubbleState)state;
        // Other numbers are kept as the state but change nothing that can be seen.
        if (curState is not (BubbleState.STATE_INTRADUCTION or BubbleState.STATE_TALKING or BubbleState.STATE_TIPS_CLICK)) return;
        foreach (var part in new Component?[] { textFrame1, textFrame2, camp, stars, heroName })
            Show(part, curState == BubbleState.STATE_INTRADUCTION);
        Show(words, curState == BubbleState.STATE_TALKING);
        Show(tipsWord, curState == BubbleState.STATE_TIPS_CLICK);
        if (curState == BubbleState.STATE_INTRADUCTION) StartRoutine(DetermineFrameSize(0), rests: true);
        else Show(superStar, false);
    }

    /// <summary>
    /// The tap order is tips, introduction, talking, gone. The last step goes through the manager,
    /// which calls Reset here and gives the object back to the pool; in STATE_UNKNOWN a tap does
    /// nothing.
    /// </summary>
    public void SwitchState()
    {
        if (curState is BubbleState.STATE_INTRADUCTION) SwitchState((int)BubbleState.STATE_TALKING);
        else if (curState == BubbleState.STATE_TIPS_CLICK) SwitchState((int)BubbleState.STATE_INTRADUCTION);
        else if (curState == BubbleState.STATE_TALKING && manager != null) manager.DestroyBattleIntroductionBubble();
    }

    public void onClick() => SwitchState();

    public void Reset()
    {
        foreach (var frame in new[] { bubbleFrame, textFrame1, textFrame2 })
            if (frame != null && defaultBubbleInfo.TryGetValue(frame, out var info)) frame.SizeDelta = info.sizeDelta;
        // Only the second text frame is ever moved, by DetermineFrameSize, so only its place has
        // to be restored.
        if (textFrame2 != null && defaultBubbleInfo.TryGetValue(textFrame2, out var second))
            textFrame2.LocalPosition = second.localPosition;
        Show(superStar, true);
        manager = null;
        curState = BubbleState.STATE_UNKNOWN;
    }

    /// <summary>Makes room for long texts, once they are laid out.</summary>
    public IEnumerator DetermineFrameSize(float wait)
    {
        // The texts were written in this frame; their heights are read one frame later.
        yield return null;
        var first = Surplus(info1);
        var second = Surplus(info2);
        if (first == 0 && second == 0) yield break;
        // With texts 50.667 and 40.667 high, the surplus is 20 and 10: the bubble grows by 30, the
        // first frame by 20, the second by 10.
        Grow(bubbleFrame, first + second);
        Grow(textFrame1, first);
        Grow(textFrame2, second);
        // The second frame makes way for the growth of the first only: by 20 in the example,
        // upwards in the bottom styles and downwards in the others.
        var isBelow = (style & (BubbleStyle.BottomLeft | BubbleStyle.BottomRight)) != 0;
        if (textFrame2 != null && defaultBubbleInfo.TryGetValue(textFrame2, out var info))
            textFrame2.LocalPosition = info.localPosition + new Vector3(0, isBelow ? first : -first, 0);

        // A text below the default height counts as 0, so frames grow but never shrink below their
        // stored size.
        float Surplus(Text? text) => text == null ? 0 : MathF.Max(text.Rectangle.Height - defaultHeight, 0);
    }

    public void InitBubbleDefaultInfo()
    {
        // Only the first call records; later the frames may already have grown, and that would
        // become the default.
        if (defaultBubbleInfo.Count > 0) return;
        foreach (var frame in new[] { bubbleFrame, textFrame1, textFrame2 })
            if (frame != null) defaultBubbleInfo[frame] = new() { sizeDelta = frame.SizeDelta, localPosition = frame.LocalPosition };
    }

    protected override void OnCreate()
    {
        // This comes first, because Part searches below it: without a BubbleFrame all other parts
        // stay null, and the methods here pass over them.
        bubbleFrame = Transform.Find("BubbleFrame") as Rectangle;
        textFrame1 = Part<Rectangle>("TextFrame1/");
        textFrame2 = Part<Rectangle>("TextFrame2/");
        info1 = Part<Text>("TextFrame1/Text");
        _info1 = Part<Text>("TextFrame1/Text/Text");
        info2 = Part<Text>("TextFrame2/Text");
        _info2 = Part<Text>("TextFrame2/Text/Text");
        camp = Part<Image>("Camp");
        heroName = Part<Text>("Name");
        stars = Part<Rectangle>("Star");
        words = Part<Text>("Words");
        tipsWord = Part<Text>("TipsWord");
        superStar = Part<Rectangle>("superStar");
        InitBubbleDefaultInfo();
    }

    private static Color Rgb(int red, int green, int blue) => new(red / 255f, green / 255f, blue / 255f);

    /// <summary>
    /// The colour name must be a key of bubbleColor; a wrong one throws as soon as a bubble is
    /// constructed.
    /// </summary>
    private static BubbleStarInfo Star(int key, string color) => new(key, bubbleColor[color]);

    private static void Show(Component? part, bool on)
    {
        if (part != null) part.Object.SetActive(on);
    }

    private static void Write(string content, params Text?[] texts)
    {
        foreach (var text in texts)
            if (text != null) text.Content = content;
    }

    private void WriteIntroduction(string content, Text? text, Text? second)
    {
        Write(content, text, second);
        // Both copies of the text get the player's font size, so that they keep covering each
        // other; without a player the size is left alone.
        if (manager == null || manager.hub == null || manager.hub.player == null) return;
        foreach (var sized in new[] { text, second })
            if (sized != null) sized.Size = manager.hub.player.fontSize;
    }

    private void Grow(Rectangle? frame, float by)
    {
        if (frame != null && defaultBubbleInfo.TryGetValue(frame, out var info)) frame.SizeDelta = info.sizeDelta + new Vector2(0, by);
    }

    private T? Part<T>(string path) where T : Component =>
        bubbleFrame == null || bubbleFrame.Find(path) is not { } found ? null : found.Get<T>();
}
