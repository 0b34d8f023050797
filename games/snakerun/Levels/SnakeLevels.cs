/*
 * Defines the snake levels as data and builds both the levels and the scene they are played in.
 * Each row of Roads holds names, numbers and a function that chains calls on a SnakeTrack; All
 * turns each row into a parcel whose function calls Lay. Lay then dresses the land, lets the row
 * lay its track, adds the pillars, and hands prices and the way to the level's components. Game
 * sets up what is common to the levels: camera, sounds, the pool of snakes and bursts, and the
 * signs. A row's place in Roads is its level number, which decides its prefab name and its land.
 */
namespace Content.SnakeGame;

using Kit;
using SnakeRunner;
using static SnakeRunner.GameDefine;

/// <summary>Ten roads through one night: a garden, a canyon with old columns, and the jungle before the morning.</summary>
public static class SnakeLevels
{
    /// <summary>
    /// The garden's Dark of 0 leaves its sky untouched, and its empty list makes Border set
    /// lanterns. The other lists have seven entries, an odd number, while the side changes with
    /// each thing: the first cactus of the canyon stands on the left, and the same entry comes
    /// again on the right. With an even number each entry would keep to one side for good.
    /// </summary>
    private static readonly SnakeLand
        Garden = new("night garden", "night", 0, []),
        Canyon = new("canyon", "desert", 0.42f, ["cactus", "broken column", "boulder", "obelisk", "cactus", "column", "rock"])
        {
            Stones = (0xD9C0A8, 0xE8D3BC),
        },
        Jungle = new("jungle", "sneaking", 0.75f, ["palm", "bluebell", "berry bush", "palm", "stones", "broken column", "palm"])
        {
            Sky = 0x6F66C0, Horizon = 0xFFC4B0, Stones = (0xB9C4A6, 0xCDD6B8),
        };

    /// <summary>Where each level lies.</summary>
    private static SnakeLand LandOf(int level) => level <= 4 ? Garden : level <= 7 ? Canyon : Jungle;

    /// <param name="Price">Of all pillars together.</param>
    /// <param name="Start">Points at the start.</param>
    private sealed record Road(string Name, string Hint, int Price, int[] Pillars, float End, Action<SnakeTrack> Lay, int Start = 3);

    /// <summary>
    /// The order of calls in a row matters, since Go and Berries also write down the way of the
    /// guide: they must follow the road from its start to its end. End must be the z where the
    /// row's last Road stops, because the pillars' road is joined on there. When changing numbers,
    /// add up the points along the way: First Crawl gives 3 at the start, 20 berries and a gate of
    /// 10, so 33 against a price of 20. The Diet starts with 15 because its first gate takes 9,
    /// more than the usual 3 could pay; 6 remain, and two gates of 15 bring 36 against 31.
    /// </summary>
    private static readonly Road[] Roads =
    [
        new("First Crawl", "Hold to crawl, slide aside", 20, [1, 1], 46, track => track.Road(-6, 46)
            .Berries(5, 0, 6, 1.6f, 12).Berries(5, 1.6f, 14, -1.6f, 21).Berries(5, -1.6f, 23, 1.2f, 29).Berries(5, 1, 31, 0, 36).Gate(10, 0, 41).Go(0, 41)),
        new("Left or Right", "Read the gates", 24, [1, 1, 1], 58, track => track.Road(-6, 58)
            .Berries(6, 0, 6, -1.2f, 13).Gate(8, 1.25f, 20).Gate(-6, -1.25f, 20).Go(1.25f, 19).Go(1.25f, 21)
            .Berries(6, 1, 26, -1, 34).Gate(-6, 1.25f, 44).Gate(12, -1.25f, 44).Go(-1.25f, 42).Go(-1.25f, 45)),
        new("Small Fry", "Only smaller ones taste good", 32, [1, 1], 66, track => track.Road(-6, 66)
            .Rival(2, 1.5f, 11, isLazy: true).Go(1.5f, 7).Go(1.5f, 12).Rival(4, -1.6f, 19, isLazy: true).Go(-1.6f, 15).Go(-1.6f, 20)
            .Rival(9, 0.2f, 30, isLazy: true).Go(0.2f, 25).Go(0.2f, 31)
            .Berries(6, 1.8f, 35, -1.6f, 42).Rival(16, -0.4f, 54, isLazy: true).Go(-0.4f, 48).Go(-0.4f, 55)),
        new("Bumpers", "Round the corner", 22, [1, 1, 1], 66, track => track.Road(-6, 66)
            .Wall(-1, 10, 3).Go(1.7f, 8).Go(1.7f, 11).Berries(6, -1.2f, 13, -1.2f, 17).Wall(1, 21, 3).Go(-1.7f, 19).Go(-1.7f, 22).Berries(6, 1.2f, 24, 1.2f, 28)
            .Wall(-1, 32, 3).Go(1.7f, 30).Go(1.7f, 33).Berries(6, -1.2f, 35, -1.2f, 39).Wall(1, 43, 3).Go(-1.7f, 41).Go(-1.7f, 44)
            .Berries(6, 1.2f, 46, 1.2f, 50)),
        new("Mind Your Tail", "Your tail cuts corners", 23, [1, 2], 64, track => track.Road(-6, 64)
            .Berries(5, 0, 5, 0, 11).Gate(15, 0, 16).Go(-1.9f, 20).Thorns(0, 23).Thorns(1.2f, 23).Thorns(2.2f, 23).Go(-1.9f, 27).Go(1.9f, 31).Thorns(0, 35)
            .Thorns(-1.2f, 35).Thorns(-2.2f, 35).Go(1.9f, 39)
            .Go(-1.9f, 43).Thorns(0, 46).Thorns(1.2f, 46).Thorns(2.2f, 46).Go(-1.9f, 50).Berries(5, 0, 54, 0, 59)),
        new("The Planks", "Slowly over the planks", 20, [1, 1], 56, track => track.Water(8, 44).Road(-6, 8)
            .Road(8, 17, -1.4f, 1.8f).Road(17, 26, 0, 1.8f).Road(26, 35, 1.4f, 1.8f).Road(35, 44, 0, 1.8f).Road(44, 56)
            .Go(-1.4f, 6).Berries(5, -1.4f, 9, -1.4f, 14).Go(-0.7f, 16.6f).Berries(5, 0, 18.5f, 0, 23).Go(0.7f, 25.6f).Berries(5, 1.4f, 27.5f, 1.4f, 32)
            .Go(0.7f, 34.6f).Berries(5, 0, 36.5f, 0, 42)),
        new("Hunting Season", "After them!", 45, [1, 1, 1], 92, track => track.Road(-6, 92)
            .Berries(5, 0, 5, 1, 11).Rival(6, 1, 22).Wall(1, 32, 2.4f).Go(1, 16).Go(1, 29.5f).Go(-1.4f, 31).Go(-1.4f, 35).Berries(5, -1.2f, 37, -1.2f, 42)
            .Rival(12, -1.2f, 52).Wall(-1.2f, 62, 2.4f).Go(-1.2f, 48).Go(-1.2f, 59.5f).Go(1.3f, 61).Go(1.3f, 66).Rival(24, 1.2f, 74).Wall(1.2f, 84, 2.4f)
            .Go(1.2f, 81.5f).Go(-1.4f, 83).Go(-1.4f, 87)),
        new("The Diet", "Look behind the red gate", 31, [1, 1], 74, track => track.Road(-6, 13)
            .Road(13, 47, -1.25f, 2.5f).Road(13, 47, 1.25f, 2.5f).Road(47, 74)
            .Gate(-9, 1.25f, 13).Go(1.25f, 10).Saw(-2.2f, 19).Saw(2.2f, 26).Saw(-2.2f, 33).Gate(15, 1.25f, 39).Gate(15, 1.25f, 45).Go(1.25f, 46)
            .Go(0, 50).Saw(2.2f, 54).Saw(-2.2f, 61).Saw(2.2f, 68), 15),
        new("Big Brother", "Leave the big one alone", 38, [1, 1, 1], 66, track => track.Road(-6, 66)
            .Rival(40, -1.9f, 20, 60, isLazy: true).Berries(6, 1.9f, 8, 2.1f, 14).Go(2.2f, 22).Berries(6, 1.6f, 26, -1.6f, 33).Berries(6, -1.6f, 35, 1, 41)
            .Gate(8, 0, 46)
            .Rival(7, -1, 50, isLazy: true).Rival(7, 1, 56, isLazy: true).Go(-1, 49).Go(-1, 52).Go(1, 55).Go(1, 58)),
        new("Four Pillars", "Waste nothing", 52, [1, 1, 2, 4], 96, track => track.Road(-6, 96)
            .Berries(6, 0, 5, 1.6f, 11).Gate(8, -1.25f, 17).Gate(-8, 1.25f, 17).Go(-1.25f, 16).Go(-1.25f, 19).Wall(-1, 25, 3).Go(1.7f, 23).Go(1.7f, 26)
            .Berries(6, -1.2f, 29, -1.2f, 34)
            .Rival(9, 1.2f, 40, isLazy: true).Go(1.2f, 37).Go(1.2f, 42).Thorns(0, 48).Thorns(-1.2f, 48).Thorns(-2.2f, 48).Go(1.9f, 45).Go(1.9f, 52)
            .Berries(6, 1.4f, 55, -1.4f, 62)
            .Rival(14, 0, 70, isLazy: true).Go(0, 66).Go(0, 72).Gate(10, 1.25f, 82).Gate(-9, -1.25f, 82).Go(1.25f, 80).Go(1.25f, 84)),
    ];

    /// <summary>
    /// The index begins at 0 and the level number at 1, so the first row becomes level 1. Moving or
    /// inserting a row renames the prefabs behind it, and may carry a level into another land: the
    /// fifth row is the first in the canyon.
    /// </summary>
    [Parcels]
    public static IEnumerable<Parcel> All() =>
        Roads.Select((road, i) => Parcel.Of(string.Format(PREFAB_LEVEL_FORMAT, i + 1), level => Lay(level, i + 1, road)));

    [Scene(PREFAB_GAME)]
    public static void Game(Place game)
    {
        game.Group("Sky").With<CircleFogBehaviour>().Put("toys/moon").At(-8.6f, 5, 42).Turned(180).Sized(2.4f);
        game.Camera(4.05f, -9.5f, 15.18f).With<CameraFollow>().With<CameraAdapter>().With<Camera>(camera => camera.FieldOfView = 44);
        game.Group("Sounds").With<SoundManager>(sounds =>
        {
            sounds.mWin = game.SoundOf("crowd cheer");
            sounds.mFail = game.SoundOf("oh");
            sounds.mEatBall = game.SoundOf("munch");
            sounds.mHit = game.SoundOf("boing");
            sounds.mEatSnake = game.SoundOf("gulp");
            sounds.mPositiveDoor = game.SoundOf("gate");
            sounds.mNegativeDoor = game.SoundOf("gate down");
            sounds.mFire = game.SoundOf("confetti");
            sounds.mStar = game.SoundOf("star 2");
            // This needs an object with a SoundSource on it, not just a sound as in the lines
            // above.
            sounds.mOneShotSource = game.Sound("munch").Object.Get<SoundSource>()!;
        });
        SnakeToys.Lend(game);
        AddSigns(game);
        // Added last, so that the sounds, the pool and the signs are already in the scene when it
        // comes.
        game.With<WorldManager>();
    }

    private static void AddSigns(Place game)
    {
        var signs = game.Room("Snake signs", 0, 0, 720, 1280);
        var bar = signs.Picture("skin/pill/dark", 190, 118, 340, 38).Named("Points");
        var trough = bar.Room("Trough", 12, 7, 316, 24);
        var fill = trough.Picture("skin/bar/energy", 0, 0, 316, 24).Named("Fill");
        var icon = trough.Picture("portraits/road snake head", 0, -18, 60, 60).Named("Head");
        // With the pivot in the middle of the left edge, a fill that gets wider or narrower does
        // so at its right end only, and the head is placed by its left edge too. The -12 is half
        // the trough's height of 24, which centres both in it.
        foreach (var part in new[] { fill, icon })
        {
            var place = (Rectangle)part.Object.Transform;
            place.Pivot = new(0, 0.5f);
            place.AnchoredPosition = new(0, -12);
        }

        var guide = signs.Room("Guide", 0, 0, 720, 1280).With<CanvasGroup>();
        guide.Picture("skin/hint/touch", 270, 1020, 120, 120);
        // The offsets are 90, -180 and 90 and add up to 0, so taken one after another they lead
        // back to where the hand began. Keep that sum when changing them.
        guide.Picture("skin/hint/point", 326, 1076, 116, 96).With<GuideHand>(hand => hand.Sides = [new(90, 0), new(-180, 0), new(90, 0)]);
        // Empty, hidden and without size: it gives mLevelTxt a Text to hold, while the name of the
        // level is handed to level.Signs in Lay.
        var level = signs.Label("", 0, 0, 0, 0).Hidden();
        signs.With<InGameUI>(made =>
        {
            made.mLevelTxt = level.Object.Get<Text>()!;
            made.mGuide1Group = guide.Object.Get<CanvasGroup>()!;
            made.mScoreProTrans = (Rectangle)trough.Object.Transform;
            made.mScoreMaskTrans = (Rectangle)fill.Object.Transform;
            made.mScoreSnakeTrans = (Rectangle)icon.Object.Transform;
        });
    }

    /// <summary>
    /// Called by the parcel of a level, with number counted from 1. The land comes first and is
    /// also given to the track, which takes the colours of its stones and its border from there.
    /// The row's own pieces come before the pillars, since both add to the same way.
    /// </summary>
    private static void Lay(Place level, int number, Road road)
    {
        var land = LandOf(number);
        land.Build(level);
        var track = new SnakeTrack(level, land);
        road.Lay(track);
        track.Pillars(road.End, road.Pillars);
        level.With<LevelBehaviour>(made => (made.mTargetScoreVal, made.mInitSnakeScoreVal) = (road.Price, road.Start));
        // Read only after Pillars, which adds the last points at and behind the finish line;
        // copied earlier, the way would end before it.
        level.With<Guide>(guide => guide.way.AddRange(track.Way));
        // The last text joins number and name, such as "5 · Mind Your Tail".
        level.Signs("Wind round the pillars", road.Hint, $"{number} · {road.Name}");
    }
}
