/*
 * Puts together the scene that the wrecking levels share: ground, camera poses, onlookers, sounds,
 * pools and signs. Square makes the objects first and then fills LevelEnter with references to
 * them, and it writes the table Sites out as two texts with commas, one for rope lengths and one
 * for buildings and forces. AddSigns does the same for UIManager, with some texts left empty and
 * the hints hidden.
 */
using RopeWrecker;

namespace Content.WreckGame;

// The square itself, which is the same for all buildings.
public static partial class WreckLevels
{
    [Scene(Folder + "levelcomponents/removalandropeminigame.prefab")]
    public static void Square(Place game)
    {
        game.Ground("roofs").Named("Plane");
        var camera = game.Camera(6.2f, -18, 6.4f);
        var far = Pose(game, "Pulling", 6.4f, -19.5f, 7.4f);
        var near = Pose(game, "Near", 6, -18, 7);
        var flight = Pose(game, "Flight", 6, -6, 12);
        // Put on switched off, so it does not steer the camera until something enables it.
        camera.With<CameraFollow>(follow => (follow.Enabled, follow.TransparentMaterial) = (false, Glass()));

        // Places and shelters are seen from above: the Y of each Vector2 becomes z.
        foreach (var (toy, place, shelter, turn, size) in new[]
            { ("grandmother", new Vector2(2.45f, 0.2f), new Vector2(2.2f, -4), 205f, 0.8f), ("boy", new(1.5f, 0.7f), new(1.55f, -4.6f), 190f, 0.66f) })
            game.Put("close/" + toy).At(place.X, 0, place.Y).Turned(turn).Sized(size).Plays("idle").With<Onlooker>(made =>
                (made.cheer, made.shelter) = (game.MotionOf("cheer"), new(shelter.X, 0, shelter.Y)));

        game.Song("workshop");
        // The order is bound to the indexes used below: 0 motor, 1 hook, 2 winch, 3 collapse. A
        // new sound belongs at the end, or the others shift.
        var sounds = new[] { ("motor loop 2", true), ("hook catch", false), ("winch loop", true), ("collapse", false) }
            .Select(sound => game.Sound(sound.Item1).With<SoundSource>(source => source.Loops = sound.Item2).Object.Get<SoundSource>()!).ToArray();
        // The whole building is heard as well when it goes.
        sounds[3].Volume = 0.6f;
        var burst = game.Group("Bursts").With<VintryObjectPool>(pool => pool.Template = game.Burst("pieces").Hidden().Object);
        game.Group("Pools").With<ObjectPoolManager>();
        // Pools is looked up by name, so it must have been made by now.
        burst.Object.Transform.SetParent(game.Object.Transform.Find("Pools"));
        AddSigns(game);
        // They come with the level, which knows what they say.
        game.Group("Signs").Hidden().With<GameSigns>();
        game.With<GameManager>().With<LevelEnter>(level =>
        {
            level.gameCamera = camera.Object.Get<Camera>()!;
            level.dragCamera = far;
            level.tutorialCamera = near;
            level.moveHookCamera = flight;
            level.CarMoveAudio = sounds[0];
            level.HookDownAudio = sounds[1];
            level.RopeMoveAudio = sounds[2];
            level.BuildBreakAudio = sounds[3];
            // Invariant formatting keeps the decimal point; with a decimal comma a length of 8.5
            // would fill two columns. The seventh row gives "7,8".
            level.ropeLengthConfig = new(string.Join('\n',
                ["level,length", .. Sites.Select((site, i) => FormattableString.Invariant($"{i + 1},{site.Rope}"))]));
            // The underscore turns into a comma, so a building fills two columns: the second row,
            // "1_2" with Firm, gives "2,1,2,0.2,60,60" under the six headings.
            level.levelBuilderConfig = new(string.Join('\n', ["level,building,form,rope,ground,debris", .. Sites.Select((site, i) =>
                FormattableString.Invariant($"{i + 1},{site.Building.Replace('_', ',')},{site.Forces.Rope},{site.Forces.Ground},{site.Forces.Debris}"))]));
        });
    }

    private static Transform Pose(Place game, string name, float y, float z, float down) => game.Group(name).At(0, y, z).Turned(0, down).Object.Transform;

    private static Material Glass()
    {
        var glass = new Material("lit") { Name = "Glass", Blending = Blending.Alpha, Queue = Material.Queues.Clear };
        glass.Values.Set("_Color", new Color(1, 1, 1, 0.25f));
        return glass;
    }

    private static void AddSigns(Place game)
    {
        var signs = game.Room("Wreck signs", 0, 0, 720, 1280);
        var start = signs.Sign("", 60, 1080, 600, 44);
        // Without size and hidden, yet needed, because UIManager is given its Text below.
        var level = signs.Label("", 0, 0, 0, 0).Hidden();
        var left = signs.Sign("", 0, 0, 160, 40);
        var slide = Hint(signs, "Hold, and steer the hook");
        var hold = Hint(signs, "Hold to pull");
        var pill = signs.Picture("skin/pill/dark", 190, 118, 340, 38).Named("Progress");
        var bar = pill.Bar("energy", 0, 12, 7, 316, 24);
        // Each mark gets two stars in one spot: a faint one that is always there, and over it a
        // hidden bright one, which is returned. The bar starts at 12 and is 316 long, and 20 is
        // half a star, so a mark of 0.5 gives x = 150 and a middle at 170. Marks must have at
        // least three entries, or stars[2] throws.
        var stars = ProgressBar.Marks.Select(mark =>
        {
            pill.Picture("portraits/star", 12 + 316 * mark - 20, -2, 40, 40).With<Image>(star => star.Opacity = 0.35f);
            return pill.Picture("portraits/star", 12 + 316 * mark - 20, -2, 40, 40).Hidden().Object;
        }).ToArray();
        pill.With<ProgressBar>(made =>
        {
            made.progressBarImage = bar.Object.Get<Bar>()!;
            made.star1 = stars[0];
            made.star2 = stars[1];
            made.star3 = stars[2];
        });
        signs.With<UIManager>(made =>
        {
            made.tapToStartText = start.Object.Get<Text>()!;
            made.levelNumberText = level.Object.Get<Text>()!;
            made.overLengthText = left.Object.Get<Text>()!;
            made.HintMouseSlide = slide.Object;
            made.HintMouseDownToDrag = hold.Object;
            made.buildDestroyProgressBar = pill.Object.Get<ProgressBar>()!;
        });
    }

    /// <summary>
    /// Each hint gets the same place, so two shown at once would cover each other. The text is also
    /// the object's name.
    /// </summary>
    private static Place Hint(Place signs, string text)
    {
        var pill = signs.HintPill(150, 1176, 420).Named(text).Hidden();
        pill.Label(text, 20, 8, 380, 44, 25).With<Text>(words => words.Color = Color.White);
        return pill;
    }
}
