using ZevireVirevav;

namespace Content.CrusherGame;

/// <summary>What lies on the screen of the arm crusher: goal, progress, fuel, the joystick, and the first hints.</summary>
internal sealed class CrusherPanel
{
    /// <summary>A round way, as ends and handles of four curves.</summary>
    private static readonly Vector2[] Loop = [new(0, 1), new(1, 1), new(1, 0), new(1, -1), new(0, -1), new(-1, -1), new(-1, 0), new(-1, 1), new(0, 1)];

    /// <param name="hint">For levels that do not show the first hints.</param>
    public CrusherPanel(Place level, string goal, string hint)
    {
        level.Signs("", hint);
        var screen = level.Group("Screen").With<Canvas>().With<CanvasScaler>().With<CanvasRaycaster>().With<GamePanel>();
        Panel = screen.Object.Get<GamePanel>()!;

        screen.Picture("skin/sign/cream", 175, 22, 370, 80).Label(goal, 10, 32, 350, 38, 26);
        Small(screen.Label("Level", 175, 30, 190, 30, 19).Named("Level"), TextAlignment.MiddleRight);
        Panel.levelNumText = Small(screen.Label("1", 373, 30, 100, 30, 19), TextAlignment.MiddleLeft);

        Progress = Fill(screen.Bar("good", 0, 175, 114, 370, 26));
        var fuel = screen.Bar("energy", 1, -136, 420, 360, 34).Turned(0, 0, 90);
        Fuel = Fill(fuel);
        screen.Picture("portraits/fuel can", 12, 622, 66, 66);
        // Where a win will lose a star.
        Stars = [.. new[] { GamePanel.TwoStars, GamePanel.ThreeStars }.Select(share => screen.Picture("portraits/star", 24, 617 - 360 * share - 20, 40, 40)
            .Part<Image>())];

        Ring = screen.Picture("skin/hint/touch", 0, 0, 170, 170).Part<Image>(ring => ring.Color = Color.Rgb(0x7A58D1));
        Knob = screen.Picture("skin/toggle/knob", 0, 0, 70, 70).Object.Get<Image>()!;
        AddTips(screen);
    }

    public GamePanel Panel { get; }
    public Image Progress { get; }
    public Image Fuel { get; }
    public List<Image> Stars { get; }
    public Image Ring { get; }
    public Image Knob { get; }

    private static Text Small(Place label, TextAlignment alignment)
    {
        var text = label.Object.Get<Text>()!;
        text.Color = Look.InkSoft;
        text.Alignment = alignment;
        return text;
    }

    /// <summary>The game moves the fill by itself.</summary>
    private static Image Fill(Place bar)
    {
        var parts = bar.Object.Get<Bar>()!;
        parts.Rest!.Object.DestroyNow();
        parts.Gloss!.Fill = 1;
        var fill = parts.Fill!;
        parts.DestroyNow();
        return fill;
    }

    private void AddTips(Place screen)
    {
        var tips = screen.Group("Tips").With<Rectangle>();
        ((Rectangle)tips.Object.Transform).At(60, 1000, 600, 270);
        // The tip of the finger is the upper left corner of the hand.
        foreach (var place in Loop) tips.Group("Way").At(place.X * 45 + 58, place.Y * 45 + 12, 0);
        tips.Picture("skin/hint/touch", 230, 5, 140, 140);
        var hint = tips.HintPill(40, 206, 520);
        hint.Label("", 60, 0, 440, 60).With<Text>(text =>
        {
            text.Color = Color.White;
            text.LeastSize = 17;
            text.Wraps = false;
        });
        tips.Picture("skin/hint/point", 240, 60, 116, 96).With<Prompt>();
        Panel.tips = tips.Object;
        Panel.tips1 = hint.Object.GetBelow<Text>();
    }
}
