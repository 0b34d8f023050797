/*
 * Creates, updates and recycles the floating texts of a battle. FloatText looks up the styles,
 * shortens signed numbers, sets the scale by the weight of the blow, and binds the result to a new
 * or a running text. OnUpdate advances all entries of textList, and Take returns finished ones to
 * two pools, one for the text objects and one for their scene objects. New scene objects are
 * copies of the child named FloatText, which OnCreate finds and hides.
 */
using System.Globalization;
using System.Text.RegularExpressions;

namespace Zuz.Battle;

/// <summary>Lets numbers and words rise over actors.</summary>
public partial class BattleFloatTextManager : BattleComponent
{
    private const long Thousand = 1000, Million = 1000000, LongestWhole = 99999;

    public static Regex numberRegex = Number();
    /// <summary>
    /// Static, so that the managers count on together and their texts don't share numbers.
    /// </summary>
    public static int floatTextId;

    [NotStored] public SceneObject? template;
    public BattleFloatTextStyleCollection? styles;
    public BattleAssetIdentifyCollection? identifySet;
    public Stack<SceneObject> goPools = new();
    public Stack<BattleFloatText> textPools = new();

    /// <summary>In the order in which they came.</summary>
    public LinkedList<BattleFloatText> textList = new();

    /// <summary>
    /// Signed amounts of the text now being written; the first one decides its scale.
    /// </summary>
    public List<double> numberSet = [];

    /// <param name="style">A style for each part of the text, parted by tabs like the text and the colours.</param>
    /// <param name="space">Whom it follows.</param>
    /// <param name="revert">Kept for the scripts.</param>
    /// <returns>A number by which it can be found again.</returns>
    public int FloatText(string style, string text, Transform space, float delay, bool revert, Vector2 offset, Role? caster,
        string? colors) =>
        FloatText(style, text, space, delay, revert, offset, caster, null, null, -1, colors);

    /// <param name="floatText">The one that is to go on, or none for a new one.</param>
    public int FloatText(
        string style, string text, Transform space, float delay, bool revert, Vector2 offset, Role? caster, BattleFloatText? floatText,
        string? multiSegmentStyle, int segment, string? colors)
    {
        var looks = new List<BattleFloatTextStyle?>();
        foreach (var name in style.Split('\t')) looks.Add(Find(name));
        // Without its first style nothing is shown or changed. The caller still gets a number:
        // that of the running text, or a fresh one for which FindFloatText gives null.
        if (looks[0] == null) return floatText?.uuid ?? floatTextId++;

        var isNew = floatText is null;
        floatText ??= CreateFloatText();
        // A text that goes on keeps its scene object, its number and its place in the list.
        var go = isNew ? CreateTextGO() : floatText.root!;
        var multi = string.IsNullOrEmpty(multiSegmentStyle) ? null : Find(multiSegmentStyle);
        var parts = text.Split('\t');
        BattleAssetIdentifyCollection.IdentifyingInfo? icon = null;
        // A state may name its picture after the word: "Burn#fire" shows "Burn" with the picture
        // "fire". An unknown name shows the word alone.
        if (style.Contains("buff", StringComparison.Ordinal) && parts[0].Split('#') is [var word, .. var rest])
        {
            parts[0] = word;
            if (rest.Length > 0 && identifySet != null) icon = identifySet.GetAssetByName(rest[0]);
        }

        // FormatByUnits only appends, so amounts of the previous text must go first. Only the
        // first part is shortened and measured.
        numberSet.Clear();
        parts[0] = FormatByUnits(parts[0], ref numberSet);
        // Has to come before Bind, which copies the style's Scale.
        CalculateTextScale(looks[0]!, ref numberSet, caster, segment);
        if (multi != null) CalculateTextScale(multi, ref numberSet, caster, segment);
        floatText.Bind(looks, go, space, parts, revert, multi, colors?.Split('\t'), delay, offset, icon);
        // That of a state stands before its word, that of a style behind it.
        if (looks[0]!.identifyingName is { Length: > 0 } named)
        {
            if (identifySet != null && identifySet.GetAssetByName(named) is { } own) floatText.SetIdentifying(own);
            else Log.Error("标识图片资源中未配置:" + named);
        }

        // It is seen in this frame already, so it must be in its place.
        if (delay <= 0) floatText.Update(0, hub == null ? null : hub.battleCamera);
        if (isNew) textList.AddLast(floatText);
        return floatText.uuid;
    }

    /// <summary>
    /// Gives null once the text is over, because Unbind takes its number away.
    /// </summary>
    public BattleFloatText? FindFloatText(int uuid)
    {
        foreach (var text in textList)
            if (text.uuid == uuid) return text;
        return null;
    }

    /// <summary>
    /// Cuts rather than rounds: 99999 stays whole, 123456 becomes "123k" and 1999999 becomes "1m".
    /// </summary>
    public static string Number2UnitsFormat(long number) =>
        number > Million ? $"{number / Million}m" : number > LongestWhole ? $"{number / Thousand}k"
            : number.ToString(CultureInfo.InvariantCulture);

    /// <summary>Shortens the numbers that have a sign.</summary>
    public string FormatByUnits(string textstr, ref List<double> numbers)
    {
        // A lambda can't capture a ref parameter, so it uses this local, which points to the same
        // list.
        var found = numbers;
        return numberRegex.Replace(textstr, match =>
        {
            var digits = match.Groups[3].Value;
            if (!double.TryParse(digits, NumberStyles.Float, CultureInfo.InvariantCulture, out var value)) return match.Value;
            // The full value is kept with its sign while the text gets the short form: "-
            // 123456.7" adds -123456.7 and reads "- 123k".
            found?.Add(match.Groups[1].Value == "+" ? value : -value);
            return match.Groups[1].Value + match.Groups[2].Value + Number2UnitsFormat((long)value);
        });
    }

    /// <summary>Heavy blows are written large.</summary>
    public void CalculateTextScale(BattleFloatTextStyle style, ref List<double> numberSet, Role? caster, int segment)
    {
        // A text without a signed number leaves the style's Scale as it is.
        if (numberSet.Count == 0) return;
        foreach (var info in style.scaleInfos)
        {
            // The first entry that applies decides, and the rest are ignored. HP entries apply to
            // losses only, as a share of the caster's hp_max: -250 of 1000 gives 0.25. With no
            // caster or an hp_max of 0 the share is 1.
            if (!info.enable || info.scaleRanges.Length == 0) continue;
            double value;
            if (info.playerProperty == BattleFloatTextStyle.PlayerProperty.Segment) value = segment;
            else if (info.playerProperty != BattleFloatTextStyle.PlayerProperty.HP || numberSet[0] > 0) continue;
            else value = caster is null || caster.hudData.hp_max == 0 ? 1 : -numberSet[0] / caster.hudData.hp_max;

            // Ranges must stand in ascending order, since the first whose max reaches the value is
            // taken. With 0.1, 0.3 and 1, a value of 0.25 picks the second; a value above them all
            // gets the last.
            var fitting = Array.FindIndex(info.scaleRanges, range => range.max >= value);
            style.Scale = new(info.scaleRanges[fitting < 0 ? ^1 : fitting].scale);
            return;
        }
    }

    public BattleFloatText CreateFloatText()
    {
        if (!textPools.TryPop(out var text)) text = new();
        // A reused text gets a new number, so one kept from its former life doesn't find it.
        text.uuid = floatTextId++;
        text.pattern = template == null ? null : template.GetBelow<Text>(true);
        return text;
    }

    public SceneObject CreateTextGO()
    {
        // Copying needs the template, so OnCreate must have found it. A pooled object is set back
        // to the template's position and scale below, because its last text was moved.
        if (!goPools.TryPop(out var go)) go = World.Instantiate(template!, Transform);
        (go.Transform.LocalPosition, go.Transform.LocalScale) = (template!.Transform.LocalPosition, template.Transform.LocalScale);
        go.Transform.SetAsLast();
        return go;
    }

    /// <summary>
    /// Nothing is destroyed, only kept for reuse. Unbind the text first, or the pool holds on to
    /// its actor.
    /// </summary>
    public void DestryFloatText(BattleFloatText text) => textPools.Push(text);

    public void DestryTextGO(SceneObject go)
    {
        go.SetActive(false);
        goPools.Push(go);
    }

    /// <summary>
    /// Running texts end at once, but their objects stay in the pools.
    /// </summary>
    public override void Clear() => TakeAll();

    public override void Reset() => TakeAll();

    protected override void OnCreate()
    {
        base.OnCreate();
        if (hub != null && Get<CanvasScaler>() is { } scaler) hub.scalers.Add(scaler);
        template = Transform.Find("FloatText") is { } found ? found.Object : null;
        // The template is never shown itself; Bind switches on the copies.
        if (template != null) template.SetActive(false);
    }

    protected override void OnStart()
    {
        // Only a manager directly below a BattlePlayer with a hub makes itself known there.
        if (Transform.Parent is { IsDestroyed: false } parent && parent.Get<BattlePlayer>() is { IsDestroyed: false } player
            && player.hub != null) player.hub.textManager = this;
    }

    protected override void OnUpdate()
    {
        for (var node = textList.First; node is not null;)
        {
            var text = node.Value;
            // Read before Take, since a node that has left the list has no Next.
            var next = node.Next;
            if (text.Update(Clock.Delta, hub == null ? null : hub.battleCamera)) Take(node);
            node = next;
        }
    }

    /// <summary>
    /// The groups are sign, blanks and digits with an optional fraction. A number without a sign
    /// doesn't match, so "123456" stays as written and has no part in the scale.
    /// </summary>
    [GeneratedRegex(@"([\+-])( *)(\d+\.?\d*)")]
    private static partial Regex Number();

    private void TakeAll()
    {
        while (textList.First is { } node) Take(node);
    }

    private void Take(LinkedListNode<BattleFloatText> node)
    {
        textList.Remove(node);
        // Unbind gives up the scene object, so each goes back to its own pool.
        if (node.Value.Unbind() is { } go) DestryTextGO(go);
        DestryFloatText(node.Value);
    }

    /// <summary>
    /// Logs a missing style and gives null, which the caller must handle.
    /// </summary>
    private BattleFloatTextStyle? Find(string name)
    {
        var style = styles == null ? null : styles.GetStyleByName(name);
        if (style == null) Log.Error("Battle Float Text can not find style:" + name);
        return style;
    }
}
