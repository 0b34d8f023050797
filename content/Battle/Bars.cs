using Zuz.Battle;

namespace Content.Battle;

/// <summary>What lies over the lower edge of a card: health, energy, level, and the signs of states above them.</summary>
internal static class Bars
{
    private const float Long = 148, BossLong = 414;

    /// <summary>The lives of a boss take turns in so many colours.</summary>
    private const int Lives = 6;

    private static readonly string[] States =
        ["guarded", "brave", "lucky", "cosy", "dented", "meek", "slow", "hot", "queasy", "dizzy", "silent", "asleep", "frozen", "hidden", "loud"];

    /// <param name="things">Gets the templates that the style speaks of.</param>
    public static BattleHudStyle Style(Widgets widgets, AssetStore art, List<EngineObject> things)
    {
        var sign = new SceneObject("State", typeof(Image));
        var image = sign.Get<Image>()!;
        image.CatchesPointer = false;
        image.Sprite = widgets.Picture("state/brave");
        image.Rectangle.Size = new(36);
        var count = widgets.PictureLabel(sign.Transform, "", 17);
        count.Rectangle.OffsetMin = new(10, -6);
        count.Alignment = TextAlignment.LowerRight;

        // It lies under the card, and breathes.
        var ready = new SceneObject("Ready");
        var glow = ready.Transform.Show(art, "card/chosen", default, 0);
        glow.Transform.LocalPosition = new(0, 0.74f, 0);
        var breath = new Clip("breath", 1.2f, isLoop: true)
            .Add("chosen", "SpriteRenderer.Color", null, null, null, Curve.Flat((0, 1), (0.6f, 0.4f), (1.2f, 1)));
        ready.Add<ClipPlayer>().Clip = breath;
        things.AddRange([sign, ready]);
        return new()
        {
            Name = "Bars", direction = BattleHudStyle.Direction.Horizontal, animatSpeed = 1.2f, bossHpAnimSpeed = 0.5f,
            hpWarningMinLimit = 0.25f, enableHpWarningBlink = true,
            buffIcons = new() { Name = "States", m_SpriteList = [.. States.Select(state => widgets.Picture("state/" + state))] },
            buffTemplate = sign, mpEffect = ready,
        };
    }

    public static BattleHud Make(Widgets widgets, Transform parent, string name, Vector2 spot, bool isOurs, float size)
    {
        var hud = Place(parent, name, spot).Object.Add<BattleHud>();
        // Skills change the size of the whole, and give it back as 1.
        var parts = hud.Transform.Make<Rectangle>("Parts");
        parts.LocalScale = new(size);
        var side = isOurs ? "player" : "enemy";
        hud.root = parts.Make<Rectangle>("Glow");
        hud.root.LocalPosition = new(0, -74, 0);
        widgets.Show(parts, "card/bars", "Plate").Rectangle.Put(8, -74, 176, 40);
        hud.hp_bg = Bar("bar/trough", 7, 16);
        hud.hp_di = Bar("bar/rest", 7, 16);
        hud.hp_bar = Bar("bar/" + (isOurs ? "ours" : "theirs"), 7, 16);
        hud.hpBlinkGraphics = [new() { showModel = BattleHud.ShowModel.Always, graphic = hud.hp_bar }];
        hud.mp_bg = Bar("bar/trough", -9, 9);
        hud.mp_bar = Bar("bar/energy", -9, 9);
        hud.sp_bar = Bar("bar/plum", 15, 5);
        hud.sp_bg = Bar("bar/trough", 15, 5);
        hud.sp_bg.Opacity = 0;
        var mark = widgets.Show(parts, $"card/level-{side}", "Level");
        mark.Rectangle.Put(-79, -74, 42, 42);
        hud.level = widgets.Label(mark.Transform, "1", 21, Color.White, TextAlignment.MiddleCenter);
        hud.level.Rectangle.Fill();
        hud.buffList = Signs(parts, new(-86, 86));
        return hud;

        Image Bar(string picture, float y, float height)
        {
            var bar = widgets.Show(parts, picture);
            bar.Rectangle.Pivot = new(0, 0.5f);
            bar.Rectangle.Put(-58, -74 + y, Long, height);
            return bar;
        }
    }

    /// <summary>At the top of the screen, in place of the two sides' bars.</summary>
    public static BattleHudBoss MakeBoss(Widgets widgets, Transform parent)
    {
        // It hangs from the top of the screen, below whatever a phone has there.
        var screen = parent.Make<Rectangle>("Screen").Fill();
        screen.Object.Add<UISafeArea>();
        var place = screen.Make<Rectangle>("Boss").Pin(0.5f, 1).Put(43, 20, 192, 188);
        // Bars above the middle of what they lie in make way for a notch themselves. Here that would be twice.
        var hud = place.Make<Rectangle>("Bars").Fill().Object.Add<BattleHudBoss>();
        var ground = widgets.Show(hud.Transform, "bar/trough", "Ground");
        ground.Rectangle.Put(0, 0, BossLong, 36);
        for (var life = 1; life <= Lives; life++) hud.bar_di.Add(Fill("bar/rest", $"Rest {life}", 18, 30));
        for (var life = 1; life <= Lives; life++) hud.bar.Add(Fill($"bar/boss-{life}", $"Life {life}", 18, 30));
        hud.mp_bar = Fill("bar/energy", "Energy", -6, 8);
        hud.layerText = widgets.PictureLabel(hud.Transform, "", 30);
        hud.layerText.Color = Color.Rgb(0xFFE97A);
        hud.layerText.Alignment = TextAlignment.MiddleRight;
        hud.layerText.Rectangle.Pin(0.5f, 0.5f).Put(BossLong / 2 - 50, 0, 84, 40);
        hud.buffList = Signs(hud.Transform, new(-BossLong / 2, -46));
        return hud;

        Image Fill(string picture, string name, float y, float height)
        {
            var bar = widgets.Show(hud.Transform, picture, name);
            bar.Rectangle.Put(0, y - 18, BossLong - 6, height);
            bar.Kind = ImageKind.Filled;
            bar.FillMethod = FillMethod.Horizontal;
            bar.FillOrigin = FillOrigin.Left;
            return bar;
        }
    }

    private static Rectangle Place(Transform parent, string name, Vector2 spot)
    {
        var place = parent.Make<Rectangle>(name);
        place.Pin(0.5f, 0.5f).Put(spot.X * 100, spot.Y * 100, 192, 188);
        return place;
    }

    /// <summary>The signs of who has no bars below his card, on a canvas that the bars look for. The number in their name is that of his place.</summary>
    public static void MakeSigns(Transform canvas, Vector2 spot, float size, int place) =>
        Signs(canvas, spot * 100 + new Vector2(-80, -52) * size).Object.Name = $"States_{place}";

    private static Rectangle Signs(Transform hud, Vector2 place)
    {
        var signs = hud.Make<RowLayout>("States");
        signs.Spacing = 2;
        signs.Alignment = TextAlignment.UpperLeft;
        var area = (Rectangle)signs.Transform;
        area.Pivot = new(0, 1);
        return area.Put(place.X, place.Y, 176, 36);
    }
}
