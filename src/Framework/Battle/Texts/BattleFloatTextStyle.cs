namespace Zuz.Battle;

/// <summary>How a number or a word over an actor looks and moves.</summary>
public class BattleFloatTextStyle : Asset
{
    /// <summary>What the size of a text can follow.</summary>
    public enum PlayerProperty
    {
        Unknown,

        /// <summary>The share of the target's health that it lost.</summary>
        HP,

        /// <summary>How many blows there were before.</summary>
        Segment,
    }

    public enum AnimationDuration
    {
        /// <summary>It goes with the end of its motion.</summary>
        Animation,

        /// <summary>It stays longer; with -1 for good.</summary>
        FixedTime,
    }

    [Stored]
    public class ScaleInfo
    {
        public PlayerProperty playerProperty;
        public bool enable;

        /// <summary>By rising limits; the last one also holds above its own.</summary>
        public ScaleRange[] scaleRanges = [];
    }

    [Stored]
    public struct ScaleRange()
    {
        public float max = 1;
        public float scale = 1;
    }

    [Stored]
    public class AnimationInfo
    {
        public AnimationDuration durationType;
        public float duration = 1;
    }

    public string styleName = "";
    public Font? font;
    public Color color = Color.White;

    /// <summary>Moves the text; times are in seconds.</summary>
    public Clip? animation;

    /// <summary>0 keeps the size of the template.</summary>
    public int fontSize;

    public LetterStyle fontStyle;
    public ScaleInfo[] scaleInfos = [];

    /// <summary>Stays as the last text has set it.</summary>
    public Vector3 scale = Vector3.One;

    /// <summary>A picture that always stands beside it.</summary>
    public string identifyingName = "";

    public AnimationInfo animationInfo = new();

    public Vector3 Scale
    {
        get => scale;
        set => scale = value;
    }
}

/// <summary>The styles that reports can name.</summary>
public class BattleFloatTextStyleCollection : Asset, IStoredHooks
{
    public List<BattleFloatTextStyle?> styles = [];
    public Dictionary<string, BattleFloatTextStyle> stylesmap = [];

    public BattleFloatTextStyle? GetStyleByName(string name) => stylesmap.GetValueOrDefault(name);

    void IStoredHooks.OnBeforeStore() { }

    void IStoredHooks.OnAfterLoad()
    {
        stylesmap = [];
        foreach (var style in styles)
            if (style != null) stylesmap[style.styleName] = style;
    }
}
