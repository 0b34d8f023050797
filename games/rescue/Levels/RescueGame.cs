/*
 * Builds the scene that stays the same from level to level. Game makes the camera, sounds, ink
 * bar, pencil and drawing tools, then the pool with its hidden originals, and last calls AddSigns
 * for everything on the screen. Parts are made before the components that hold them, so the order
 * of the calls matters. The components get their references here by hand, some of them found by
 * object name, so names such as Hand, Photo, Frame and What must match wherever they are used.
 */
using RescueLine;

namespace Content.RescueGame;

/// <summary>What all levels share: pencil, signs, countdown, photo and the things that are lent.</summary>
public static class RescueGame
{
    private const float LineWidth = 0.3f;

    /// <summary>Dots of the screen.</summary>
    private const float Unit = 1280 / 15f;

    /// <summary>Good enough for the first level.</summary>
    private static readonly Vector2[] Arch = [new(-2.5f, -4.5f), new(-2.6f, -3.3f), new(-2.25f, -1.75f), new(-1.3f, -0.7f), new(0, -0.35f), new(1.3f, -0.7f),
        new(2.25f, -1.75f), new(2.6f, -3.3f), new(2.5f, -4.5f)];

    [Scene(GameDefine.PREFAB_GAME)]
    public static void Game(Place game)
    {
        game.With<WorldManager>(flow =>
        {
            flow.mCamera = game.FlatCamera().Part<Camera>();
            flow.mLeftWinFx = Confetti(game);
            flow.mRightWinFx = Confetti(game);
        });
        // Looks for the camera made by FlatCamera above; called earlier, it would find none.
        game.With<CameraAdapter>(adapter => adapter.mMainCamera = game.Object.GetBelow<Camera>()!);
        game.Group("Sounds").With<SoundManager>(sounds =>
        {
            sounds.mWin = game.SoundOf("win short");
            sounds.mFail = game.SoundOf("sad");
            sounds.mOneShotSource = game.Group("Effects").Part<SoundSource>();
            sounds.mBGMSource = game.Group("Music").Part<SoundSource>();
            sounds.mDrawingSource = game.Sound("pencil loop").Part<SoundSource>(source => source.Loops = true);
        });

        var bar = game.Group("Ink").Part<GoalBar>(ink => (ink.ThreeStars, ink.TwoStars) = (0.3f, 0.12f));
        var pencil = game.Put("toys/pencil").Turned(0, 0, -32).Sized(1.15f).At(0, -20, -6);
        // Blocks covers the solid layers and also those where drawing is forbidden, while Slides
        // covers the solid ones alone.
        game.Group("Drawing").With<Pen>(pen => (pen.Bar, pen.Pencil) = (bar, pencil.Object.Transform))
            .With<DrawController>(drawing => drawing.mLineWidth = LineWidth)
            .With<Pen>(pen => (pen.Blocks, pen.Slides) = (RescueSite.Solid | GameDefine.MASK_DISABLEDRAW, RescueSite.Solid));

        // The originals for the pool hang below this hidden group, so they are not seen
        // themselves.
        var lent = game.Group("Lent").Hidden();
        game.Group("Pool").With<PrefabPoolManager>(pool => (pool.RootTrans, pool.mPrefabArr) = (lent.Object.Transform,
        [
            new() { assetPath = GameDefine.PREFAB_KEY_LINE, assetObj = Line(lent).Object },
            new() { assetPath = GameDefine.FX_KEY_BOOM, assetObj = lent.Burst("explosion").Object },
            new() { assetPath = GameDefine.FX_KEY_HIT, assetObj = lent.Burst("hit").Object },
        ]));
        AddSigns(game);
    }

    private static Emitter Confetti(Place game) => game.Burst("confetti").Object.GetBelow<Emitter>(true)!;

    private static Place Line(Place lent)
    {
        // A line begins kinematic and with its collider off, so while it is being drawn it neither
        // falls nor pushes anything. Both have to be switched before it can act in the level.
        var line = lent.InkLine(LineWidth).With<Body2D>(body =>
        {
            body.Drag = 0.4f;
            body.SpinDrag = 1;
            body.Kind = BodyKind.Kinematic;
        });
        line.With<StrokeCollider2D>(shape => (shape.Surface, shape.Enabled) = (new(0.9f, 0.05f), false));
        return line.With<ColliderTypeConfig>(config => config.type = EColliderType.Line).With<LineBehaviour>();
    }

    private static void AddSigns(Place game)
    {
        var sign = game.Picture("skin/sign/cream", 195, 22, 330, 80);
        var level = sign.Label("", 10, 8, 310, 28, 19);
        var task = sign.Label("", 10, 32, 310, 38, 26);
        level.Part<Text>(text => text.Color = Look.InkSoft);
        // Lies over the whole screen, so it must let the pointer through or nobody could draw
        // below it.
        var guide = game.Room("Guide", 0, 0, 720, 1280).With<CanvasGroup>(group => group.CatchesPointer = false);
        // The middle of the screen is at 360, 640; the 350 and 630 take off half of a 20-dot
        // picture. The point (0, -0.35) is thus centred at 360 and about 670. Screen places count
        // downwards, hence the minus for Y.
        foreach (var dot in Strokes.Spread([.. Arch.Select(point => new Vector3(point, 0))], 0.38f))
            guide.Picture("skin/hint/dot", 350 + dot.X * Unit, 630 - dot.Y * Unit, 20, 20);
        guide.Picture("skin/hint/point", 300, 580, 116, 96).Named("Hand");
        // The hand takes 0.35 seconds from point to point, on the same way as the dots.
        var x = Curve.Flat([.. Arch.Select((point, i) => (i * 0.35f, point.X * Unit + 30))]);
        // Unlike the places of the dots, the animated position counts upwards, so Y keeps its sign
        // here.
        var y = Curve.Flat([.. Arch.Select((point, i) => (i * 0.35f, point.Y * Unit - 40))]);
        // Nine points put the last key at 2.8 seconds, and the clip lasts 3.55, so the hand rests
        // for 0.75 before it begins again.
        guide.With<ClipPlayer>(player => (player.Clip, player.PlaysOnStart) =
            (new Clip("guide", Arch.Length * 0.35f + 0.4f, isLoop: true).Add("Hand", "Position", x, y), false));
        var time = game.Room("Time", 260, 160, 200, 120).With<CanvasGroup>(group => group.Opacity = 0);
        var number = time.Sign("3", 0, 0, 200, 84);
        var album = game.Room("Album", 0, 0, 720, 1280);
        var win = Photo(album, "Win", 0.62f);
        var fail = Photo(album, "Fail", 1.5f);
        // The photo drops in from three times its size, dips to 0.9 and settles at 1 after 0.35
        // seconds.
        var size = Curve.Flat((0, 3), (0.25f, 0.9f), (0.35f, 1));
        // One clip moves both photos; which of them is seen depends on the opacity of its group,
        // and both begin at 0. The paths rely on the names given in Photo.
        album.With<ClipPlayer>(player => (player.Clip, player.PlaysOnStart) =
            (new Clip("photo", 0.4f).Add("Win/Photo", "Scale", size, size).Add("Fail/Photo", "Scale", size, size), false));
        game.With<InGameUI>(signs =>
        {
            signs.mLevelTxt = level.Part<Text>();
            signs.mTimeTxt = number.Part<Text>();
            signs.mDesTxt = task.Part<Text>();
            signs.mTimeGroup = time.Part<CanvasGroup>();
            signs.mGuideGroup = guide.Part<CanvasGroup>();
            signs.mGuideAni = guide.Part<ClipPlayer>();
            signs.mWinGroup = win;
            signs.mFailGroup = fail;
            signs.mOverAni = album.Part<ClipPlayer>();
            // Found by the name given in Photo, one picture for winning and one for failing.
            signs.photos = [.. album.Object.GetAllBelow<Image>(true).Where(image => image.Name == "What")];
            // In the order of RescueLevels.All, so a level's place there is also the place of its
            // tip.
            signs.tips = [.. RescueLevels.All.Select(level => level.Task)];
        });
    }

    /// <summary>What she has photographed; it fills the picture when it has come too near.</summary>
    private static CanvasGroup Photo(Place album, string name, float size)
    {
        var group = album.Room(name, 0, 0, 720, 1280).With<CanvasGroup>(group => group.Opacity = 0);
        var photo = group.Room("Photo", 40, 270, 230, 250).Turned(0, 0, 8);
        photo.Picture("skin/paper/page", 0, 0, 230, 250);
        photo.Room("Frame", 22, 22, 186, 150).With<Image>(frame => frame.Color = Color.Rgb(0x8CCB6B)).With<Mask>();
        // Centred on 115, 97, the middle of the frame. At size 1.5 the picture is 225 wide, more
        // than the frame's 186, and fills it; at 0.62 it is 93 and fits in whole.
        var shown = photo.Picture("portraits/bee", 115 - 75 * size, 97 - 75 * size, 150 * size, 150 * size);
        // Placed by the measures of the page first and then hung below the frame, whose mask cuts
        // off what sticks out.
        shown.Named("What").Object.Transform.SetParent(photo.Object.Transform.Find("Frame"));
        return group.Part<CanvasGroup>();
    }
}
