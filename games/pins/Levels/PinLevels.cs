/*
 * Builds the whole scene of the pins game from the plans in PinPlans.All. Entry first sets up
 * sounds, camera, tables and signs, then the two coins that the levels copy, and last one hidden
 * template for each plan. A plan is used twice: its target becomes a row of the level table, and
 * its Build fills the template. Levels count from 1 in the table, in levelIndex and in levelParts,
 * while the array counts from 0, so these three must stay in step.
 */
using DiviveZeri.JaroPinPuzzle;
using DiviveZeri.JaroPinPuzzle.Build;
using DiviveZeri.JaroPinPuzzle.Level;
using DiviveZeri.JaroPinPuzzle.QuibG;
using Quib;

namespace Content.PinsGame;

public static class PinLevels
{
    private const string Texts = """
        What is said when it ends.
        key,CN,EN
        loseInfo1,时间到！,Time is up!
        loseInfo2,金币不够了！,Too few coins left!
        loseInfo3,轰！,Boom!
        1.pull,拉出来！,Pull it out!
        """;

    /// <summary>Each for so many levels in turn: where the machine stands, and the colour of its felt.</summary>
    private static readonly (string Backdrop, Color Felt)[] Places =
        [("playroom", Color.Rgb(0x5B8FF0)), ("candy fair", Color.Rgb(0x8A6CE0)), ("night garden", Color.Rgb(0x3FA69A)), ("space camp", Color.Rgb(0x6F7BEA))];

    [Scene("divivezeri/jaropinpuzzle/entry.prefab")]
    public static void Entry(Place game)
    {
        // The four names from BallActivate-001 to BallActivate-004 share one sound.
        game.Root<QuibGame>(Texts)
            .Hears(("Coins2", "coin cup 1"), ("Coins3", "coin cup 2"), ("Coins4", "coin cup 3"), ("Coins5", "coin cup 4"), ("Coins6", "coin"),
                ("BallDestroy", "pop 1"))
            .Hears([.. Enumerable.Range(1, 4).Select(number => ($"BallActivate-00{number}", "wheel tick"))]);
        game.Group("Flow").With<ProgressMgr>();
        game.Song("puzzle");
        var camera = game.FlatCamera(10).Object;
        // It goes along on a long way down.
        var places = Places.Select(place => game.Backdrop(place.Backdrop).Sized(1.36f).Hidden().Object).ToList();
        foreach (var place in places) place.Transform.SetParent(camera.Transform);
        // CameraMgr gets the backdrops in the order of Places. The felt below is picked from the
        // same array, so a change of order moves both together.
        game.Group("Cameras").With<CameraMgr>(cameras => (cameras.mainCam, cameras.places) = (camera.Get<Camera>(), places));
        // A remark, the names of the columns, then a row for each plan: the first is "1,30", the
        // second "2,42".
        game.Group("Tables").With<ConfigMgr>(tables => tables.levelCfgText = new(string.Join('\n',
            ["How many coins must get into the cups.", "levelIndex,targetCoin", .. PinPlans.All.Select((plan, index) => $"{index + 1},{plan.Target}")])));
        AddSigns(game);
        game.Teaches<Tutorial_level1>(new TutorialStep { textInfo = "pull", size = 0.1f, power1 = 0.3f });

        var pieces = game.Group("Pieces").Hidden();
        // Made before the levels, because each PinSite is given both coins.
        var coin = Coin(pieces, "Coin", 0.2f);
        var small = Coin(pieces, "Small coin", 0.14f);
        game.Group("Kinds of coins").With<SplineSetTemplateMgr>(kinds => kinds.coinList = [coin, small]);
        var levels = game.Group("Levels");
        levels.With<JaroPinPuzzleLevelMgr>(manager =>
        {
            for (var i = 0; i < PinPlans.All.Length; i++)
            {
                var place = levels.Group($"Template {i + 1}").Hidden();
                var plan = PinPlans.All[i];
                // A fresh variable in each pass. The loop has only one i, so a function that ran
                // later would see its last value.
                var number = i + 1;
                var site = new PinSite(place, coin, small);
                plan.Build(site);
                // Edge and Machine come after Build, when the plan has made its own calls on the
                // site, such as Tall.
                site.Edge();
                // Whole-number division, so neighbouring levels share a place. The index must stay
                // below the length of Places: more plans may need another place.
                site.Machine(Places[i / CameraMgr.LevelsInAPlace].Felt);
                place.With<YuanbaoQuibLevel>(level =>
                {
                    level.levelIndex = number;
                    level.solution = Steps(plan.Way);
                    level.mistake = Steps(plan.Mistake);
                });
                place.With<GameSigns>(signs => (signs.Goal, signs.Level) = ("Feed the pig", $"{number} · {plan.Name}"));
                manager.levelParts[number] = place.Object.Get<YuanbaoQuibLevel>()!;
            }
        });

        // "Pin A 3|Pin B 4" becomes two steps. An empty text, like the mistake of Jackpot, becomes
        // an empty list and not a list with one empty step.
        static List<string> Steps(string way) => [.. way.Split('|', StringSplitOptions.RemoveEmptyEntries)];
    }

    private static YuanbaoLevel_Coin Coin(Place pieces, string name, float radius)
    {
        var coin = pieces.Group(name).Hidden();
        coin.Object.Layer = Layer.Coin;
        // The disc and the collider take the same radius, so that coins touch where they seem to.
        var look = coin.Disc("coin", radius, 2).Object.Get<SpriteRenderer>()!;
        return coin.With<CircleCollider2D>(disc => disc.Radius = radius).With<Body2D>(body => (body.Mass, body.Drag) = (0.2f, 0.1f))
            .Part<YuanbaoLevel_Coin>(made =>
            {
                made.rb = coin.Object.Get<Body2D>();
                made.look = look;
                // The awake look is the sprite the disc was just given, so it follows any change
                // to that disc.
                made.awake = look.Sprite;
                made.asleep = pieces.SpriteOf("portraits/dozing coin");
            });
    }

    private static void AddSigns(Place game)
    {
        // Fills the screen and is handed to UIMgr below as worldCanvasUI3DParent.
        var handles = game.Room("Handles", 0, 0, 720, 1280).With<Canvas>();
        ((Rectangle)handles.Object.Transform).Fill();
        var clock = game.Picture("skin/pill/dark", 300, 112, 120, 46);
        clock.Picture("skin/icon/clock", 14, 8, 28, 28).With<Image>(sign => sign.Color = Color.White);
        var timer = clock.Label("30", 26, 0, 90, 44, 26).Object.Get<Text>();
        var sign = game.Picture("skin/sign/cream", 130, 420, 460, 110);
        // Made empty inside the sign, which is then hidden. UIMgr is given the text only, not the
        // sign.
        var reason = sign.Label("", 0, 0, 460, 100, 36).Object.Get<Text>();
        sign.Hidden();
        game.Group("Interface").With<UIMgr>(signs =>
        {
            signs.loseTimerText = timer;
            signs.failText = reason;
            signs.worldCanvasUI3DParent = (Rectangle)handles.Object.Transform;
        });
    }
}
