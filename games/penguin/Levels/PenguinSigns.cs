/*
 * Lays out the signs over the sea: the area for the finger, the title, the drawing lesson and the
 * bar that shows the way to the flag. Add builds them as rooms on a screen of 720 by 1280 and then
 * gives their parts to InGameUI, which has to come last. The groups start unseen and let the
 * finger through.
 */
using PenguinTrail;

namespace Content.PenguinGame;

/// <summary>The way to the flag as a bar, and before the start a lesson.</summary>
internal static class PenguinSigns
{
    /// <summary>
    /// Higher has a twin of the same value in PenguinPage, and both must stay equal.
    /// </summary>
    private const float BarWidth = 635, Left = 42, Top = 120, Water = 1090, Higher = 90;

    public static void Add(Place game)
    {
        var hint = game.Group("Signs").Part<GameSigns>(signs => signs.Goal = "Reach the flag");
        // As large as the touch area but 90 further up. A finger 440 below the top of the one is
        // drawn 440 below the top of the other, and so appears 90 above itself.
        var paint = game.Room("Paint", 0, 160 - Higher, 720, 1120);
        var touch = game.Room("Touch", 0, 160, 720, 1120).With<TouchArea>();
        var drawing = touch.Part<DrawingFrame>(frame => (frame.touchTrans, frame.paintTrans) = (RectangleOf(touch), RectangleOf(paint)));
        var zero = game.Room("Water", 0, Water, 1, 1);

        // The sign above says it already.
        var title = Group(game, "Title").Hidden();
        var level = title.Sign("", 210, 190, 300, 48);
        var tips = Group(game, "Tips");
        // For the finger: the track appears above it.
        foreach (var (x, y) in new[] { (300, 640), (335, 690), (375, 735), (420, 765), (470, 775), (520, 765), (565, 735), (600, 695), (630, 650) })
            tips.Picture("skin/hint/dot", x, y + Higher, 24, 24).With<Image>(dot => dot.Color = Color.Rgb(0x6A5CB8));
        var lesson = Group(game, "Lesson");
        lesson.Picture("skin/hint/point", 290, 740, 116, 96)
            .With<GuideHand>(hand => (hand.Seconds, hand.Sides) = (1, [new(75, -95), new(95, -40), new(95, 40), new(65, 85)]));

        var distance = Group(game, "Distance");
        var trough = distance.Picture("skin/bar/trough", Left, Top, BarWidth, 24).Named("Bar");
        var done = trough.Picture("skin/bar/energy", 0, 0, 1, 24).Named("Done");
        var mark = trough.Room("Mark", 100, 0, 4, 24).With<Image>(line => line.Color = Color.White.Fade(0.6f));
        // 58 wide and placed at -29, so the portrait's middle is on the beginning of the bar.
        var flag = trough.Picture("portraits/rolling penguin", -29, -18, 58, 58);
        distance.Picture("skin/icon/flag", Left + BarWidth - 14, Top - 22, 42, 42);
        var from = distance.Sign("0m", Left, Top + 28, 80, 19);
        var to = distance.Sign("", Left + BarWidth - 90, Top + 28, 110, 19);
        // With the pivot on the left edge, the filled part grows to the right when it is widened;
        // with one in the middle it would grow to both sides.
        RectangleOf(done).Pivot = new(0, 0.5f);
        game.With<InGameUI>(signs =>
        {
            signs.signs = hint;
            // Names and hints are in the order of the level table, so the first entry belongs to
            // level 1.
            signs.names = [.. PenguinLevels.Rows.Select(static row => row.Name)];
            signs.hints = [.. PenguinLevels.Rows.Select(static row => row.Hint)];
            signs.Drawing = drawing;
            signs.mZeroPointTrans = RectangleOf(zero);
            signs.mTipsGroup = GroupOf(tips);
            signs.mTutorialGroup = GroupOf(lesson);
            signs.mLevelGroup = GroupOf(title);
            signs.mDistanceGroup = GroupOf(distance);
            signs.mLevelTxt = level.Part<Text>();
            signs.mStartTxt = from.Part<Text>();
            signs.mEndTxt = to.Part<Text>();
            signs.mFlagTrans = RectangleOf(flag);
            signs.mDistanceImgTrans = RectangleOf(trough);
            signs.mDistanceImgMask = RectangleOf(done);
            signs.mSepLine = RectangleOf(mark);
        });
    }

    /// <summary>
    /// Covers the whole screen, and so must not catch the pointer, or the touch area would get no
    /// finger. Opacity 0 hides it until the group is faded in.
    /// </summary>
    private static Place Group(Place game, string name) =>
        game.Room(name, 0, 0, 720, 1280).With<CanvasGroup>(group => (group.Opacity, group.CatchesPointer) = (0, false));

    private static CanvasGroup GroupOf(Place room) => room.Part<CanvasGroup>();

    /// <summary>
    /// Works for things whose transform is a Rectangle, as here with rooms and pictures; for others
    /// the cast throws.
    /// </summary>
    private static Rectangle RectangleOf(Place room) => (Rectangle)room.Object.Transform;
}
