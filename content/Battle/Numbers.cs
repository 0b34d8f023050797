using Zuz.Battle;

namespace Content.Battle;

/// <summary>Numbers and words that pop up over cards, stay a moment, and rise.</summary>
internal static class Numbers
{
    private const float Up = 0.1f, Settled = 0.2f, Leave = 0.3f;

    /// <summary>Seconds between two blows of one skill.</summary>
    private const float Longest = 0.9f;

    public static void Fill(BattleFloatTextManager manager, Widgets widgets, AssetStore art)
    {
        var place = manager.Transform.Make<Rectangle>("FloatText");
        place.Pin(0.5f, 0.5f).Put(0, 0, 500, 120);
        var line = place.Make<RowLayout>("Tween");
        line.Alignment = TextAlignment.MiddleCenter;
        line.SetsWidth = true;
        line.SetsHeight = true;
        line.Spacing = 6;
        ((Rectangle)line.Transform).Fill();
        line.Object.Add<CanvasGroup>();
        var text = widgets.Label(line.Transform, "", 44, Color.White, TextAlignment.MiddleCenter);
        (text.Wraps, text.OutlineWidth) = (false, 0.12f * text.Size);
        // The manager turns the line of a state round.
        var sign = widgets.Show(line.Transform, "state/critical", "Icon");
        sign.Rectangle.Put(0, 60, 34, 34);
        sign.Object.Add<LayoutItem>().Preferred = new(34);

        manager.styles = new()
        {
            Name = "Numbers", styles =
            [
                Style("hit", 44, Motion(0.5f), ByHealth(0.86f, 1, 1.2f, 1.45f)),
                Style("heal", 50, Motion(0.5f)),
                Style("crit", 72, Motion(0.75f, turn: 7, sign: new(62, 3.3f, 1.3f)), ByHealth(0.86f, 0.95f, 1.05f, 1.2f), "critical"),
                // Several blows of one skill: one number for all. "count" moves it, and lets it grow from blow to blow.
                Style("sum", 50, Motion(0.5f), color: 0xFFF3DC),
                Style("crit sum", 66, Motion(0.75f), color: 0xFFC845, sign: "critical"),
                Style("count", 0, Motion(Longest, sign: new(62, 3.3f, 1.3f)), ByBlow(0.9f, 1, 1.1f, 1.25f)),
                Style("word", 34, Motion(0.5f)),
                Style("buff", 30, Motion(0.6f, hasRow: true)),
            ],
        };
        manager.identifySet = new()
        {
            Name = "Signs",
            identifyingSet = [.. art.List("skin/state/")
                .Select(path => new BattleAssetIdentifyCollection.IdentifyingInfo { name = path["skin/state/".Length..], sprite = art.Get<Sprite>(path) })],
        };
    }

    private static BattleFloatTextStyle Style(string name, int size, Clip motion, BattleFloatTextStyle.ScaleInfo[]? sizes = null, string sign = "",
        int color = 0xFFFFFF) =>
        new() { Name = name, styleName = name, fontSize = size, animation = motion, scaleInfos = sizes ?? [], identifyingName = sign,
            color = Color.Rgb(color) };

    /// <summary>Sizes for blows that take up to a tenth, a quarter and a half of all health, and for worse ones.</summary>
    private static BattleFloatTextStyle.ScaleInfo[] ByHealth(float light, float usual, float heavy, float terrible) =>
        By(BattleFloatTextStyle.PlayerProperty.HP, (0.1f, light), (0.25f, usual), (0.5f, heavy), (1, terrible));

    /// <summary>Sizes for the first blow of a skill, the next two, and all later ones.</summary>
    private static BattleFloatTextStyle.ScaleInfo[] ByBlow(params float[] sizes) =>
        By(BattleFloatTextStyle.PlayerProperty.Segment, [.. sizes.Select((size, blow) => ((float)blow, size))]);

    private static BattleFloatTextStyle.ScaleInfo[] By(BattleFloatTextStyle.PlayerProperty property, params (float Max, float Scale)[] ranges) =>
        [new() { enable = true, playerProperty = property,
            scaleRanges = [.. ranges.Select(range => new BattleFloatTextStyle.ScaleRange { max = range.Max, scale = range.Scale })] }];

    /// <param name="stay">Seconds before it rises.</param>
    /// <param name="sign">How far above it its picture stands, and how large that is.</param>
    /// <param name="hasRow">The picture stands beside the text instead.</param>
    private static Clip Motion(float stay, float turn = 0, Vector3 sign = default, bool hasRow = false)
    {
        var rise = stay;
        var end = stay + Leave;
        var size = Curve.Flat((0, 0.4f), (Up, 1.25f), (Settled, 1), (rise, 1), (end, 0.9f));
        var clip = new Clip("number", end).Add("", "Scale", size, size)
            .Add("", "Position", null, Curve.Flat((0, -14), (Up, 4), (Settled, 0), (rise, 0), (end, 60)))
            .Add("", "CanvasGroup.Opacity", Curve.Linear((0, 1), (rise, 1), (end, 0)))
            .Add("", "Turn", null, null, Curve.Constant(turn)).Add("Icon", "LayoutItem.IsIgnored", Curve.Constant(hasRow ? 0 : 1));
        if (hasRow) return clip.Add("Icon", "Scale", Curve.Constant(1), Curve.Constant(1));
        return sign == default ? clip
            : clip.Add("Icon", "Position", Curve.Constant(0), Curve.Constant(sign.X)).Add("Icon", "Scale", Curve.Constant(sign.Y), Curve.Constant(sign.Z));
    }
}
