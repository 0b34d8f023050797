/*
 * Lays out the screens on a canvas of 720 by 1280 and hands them to one UIManager. Each room is
 * built with its panel component first, because the manager at the end fetches those components
 * from the finished rooms; guide, grades and goal sign begin hidden.
 */
using ZodeRivizaze;

namespace Content.FootballGame;

internal static class FootballPanels
{
    public static UIManager Make(Place game, DancePoints dance, Coinfetti confetti)
    {
        var main = game.Room("Main", 0, 0, 720, 1280);
        var home = main.SignButton("back", 20).Named("Back");
        var again = main.SignButton("retry", 620).Named("Again");
        main.LevelSign("Score a goal", out var level, "");
        main.With<CanvasGroup>().With<MainUiPanel>(panel => (panel.homeBtn, panel.resetBtn) = (home.Object.Get<Button>()!, again.Object.Get<Button>()!));

        var guide = game.Room("Guide", 0, 0, 720, 1280).Hidden();
        // A room without size in the middle of the canvas: only its position counts, as the point
        // that carries the hand.
        var pointer = guide.Room("Way", 360, 640, 0, 0);
        var hand = pointer.Picture("skin/hint/point", 0, 0, 130, 108).Part<Image>(image =>
        {
            // The hand lies over the pitch and must not swallow the stroke that it shows.
            image.CatchesPointer = false;
            // It leads with the tip of its finger.
            image.Rectangle.Pivot = new(0.1f, 0.88f);
        });

        var grades = game.Room("Grade", 210, 250, 300, 100).Hidden();
        var images = Enumerable.Range(1, 3).Select(count =>
        {
            // Pill number count holds that many stars and is centred in the room of 300: for two,
            // x = 150 - 88 - 10 = 52 and width 196, so its middle is 52 + 98 = 150. The stars are
            // its children and go with it. In the array, index 0 has one star.
            var pill = grades.Picture("skin/pill/dark", 150 - count * 44 - 10, 8, count * 88 + 20, 84).Part<Image>(image => image.CatchesPointer = false);
            for (var i = 0; i < count; i++)
                grades.Of(pill.Object).Picture("portraits/star", 10 + i * 88, -2, 88, 88).With<Image>(star => star.CatchesPointer = false);
            return pill;
        }).ToArray();
        grades.With<CanvasGroup>().With<ScoringUiPanel>(panel => panel.evaluateImages = images);

        var sign = game.Sign("Goal!", 110, 140, 500, 110).Hidden();
        return game.Group("Panels").Part<UIManager>(screen =>
        {
            screen.mainUiPanel = main.Object.Get<MainUiPanel>()!;
            screen.scoringUiPanel = grades.Object.Get<ScoringUiPanel>()!;
            screen.levelText = level;
            screen.guideUiPanel = guide.Object;
            screen.guideAnimatorRect = (Rectangle)pointer.Object.Transform;
            screen.guideHand = hand;
            screen.goalSign = sign.Object.Transform;
            screen.dancePoints = dance;
            screen.coinfetti = confetti;
        });
    }
}
