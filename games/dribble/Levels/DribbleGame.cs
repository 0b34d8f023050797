/*
 * Builds the scene that stays the same from pitch to pitch. Game first makes hidden models for the
 * pool to copy, then the camera and the sounds, and hands each manager the parts it works with.
 * AddStick and AddSigns follow with the touch control and the two animated lessons. Parts are made
 * before whatever refers to them, so the order of the steps matters.
 */
using PitchDribble;

namespace Content.DribbleGame;

/// <summary>What all pitches share: camera, stick, signs, sounds and the things that are lent.</summary>
public static class DribbleGame
{
    [Scene(GameDefine.PREFAB_GAME)]
    public static void Game(Place game)
    {
        // The models stay hidden below this group; the pool holds them as assetObj, each under the
        // key by which it is asked for.
        var lent = game.Group("Lent").Hidden();
        game.Group("Pool").With<PrefabPoolManager>(pool => (pool.RootTrans, pool.mPrefabArr) = (lent.Object.Transform,
        [
            new() { assetPath = GameDefine.PREFAB_KEY_DEFAULT_BALL, assetObj = Look(lent).Object },
            new() { assetPath = GameDefine.PREFAB_KEY_BALL_KICK_FX, assetObj = lent.Burst("hit").Sized(2).Object },
            new() { assetPath = GameDefine.PREFAB_KEY_GOAL_FX, assetObj = lent.Burst("confetti").Sized(2.4f).Object },
        ]));
        var eye = game.Group("Camera").At(0, 9.2f, -18.25f).Turned(0, 18).With<Camera>(camera => camera.FieldOfView = 39).With<SoundListener>()
            .With<CameraFollow>();
        // A step of its own, because the adapter needs the finished camera, which can only be
        // fetched once the chain above has added it.
        eye.With<CameraAdapter>(adapter => adapter.mMainCamera = eye.Object.Get<Camera>()!);
        var song = game.Song("pirates").Object.Get<SoundSource>()!;
        game.Group("Sounds").With<SoundManager>(sounds =>
        {
            sounds.mOneShotSource = game.Group("Effects").Part<SoundSource>();
            sounds.mBGMSource = song;
            sounds.mStart = game.SoundOf("level start");
            sounds.mBounce = game.SoundOf("bounce 1");
            sounds.mTackle = game.SoundOf("slide");
            sounds.mGoal = game.SoundOf("goal net");
            sounds.mVictory = game.SoundOf("crowd cheer");
            sounds.mFail = game.SoundOf("crowd groan");
            sounds.mStep = game.SoundOf("step wood");
        });
        AddStick(game);
        AddSigns(game);
        game.With<WorldManager>();
    }

    private static Place Look(Place lent)
    {
        // Scales 0.52 in the toy up to 1.2, the radius of the ball's collider in DribbleLevels;
        // that makes about 2.31. Change both together, or the ball will seem to float or sink.
        const float size = 1.2f / 0.52f;
        var ball = lent.Group("Look").With<SkinBehaviour>();
        var toy = ball.Put("toys/brave ball").Sized(size);
        return ball.With<BallFace>(face => (face.Round, face.Face) = (toy.Object.Transform.Find("ball")!, toy.Object.Transform.Find("face")!));
    }

    private static void AddStick(Place game)
    {
        var area = game.Touch<Joystick>(stick => (stick.mMoveRadius, stick.mRingRadius) = (110, 120));
        var ring = area.Picture("skin/stick/ring", 252, 900, 216, 216).Hidden();
        // (216 - 100) / 2 = 58 puts the knob in the middle of its ring.
        var knob = ring.Picture("skin/stick/knob", 58, 58, 100, 100);
        // The pictures must let the finger through to the area below them, which carries the
        // Joystick.
        foreach (var part in new[] { ring, knob }) part.With<Image>(image => image.CatchesPointer = false);
        area.With<Joystick>(stick => (stick.Ring, stick.Knob) = ((Rectangle)ring.Object.Transform, (Rectangle)knob.Object.Transform));
    }

    private static void AddSigns(Place game)
    {
        game.LevelSign("Into the goal", out var level, "");
        // Keys are pairs of a time and a distance from the hand's first place, one list for x and
        // one for y. The flick below rests until 0.5 s and then covers 210 within 0.16 s.
        var first = Lesson("Steer", [(0, 0), (0.9f, 70), (1.5f, 20)], [(0, 0), (0.9f, 110), (1.5f, 150)], 1.9f);
        var second = Lesson("Flick", [(0, 0), (1, 0)], [(0, 0), (0.5f, 0), (0.66f, 210), (1, 210)], 1.4f);
        game.With<InGameUI>(signs =>
        {
            signs.mLevelTxt = level;
            signs.mGuide1Group = first.Part<CanvasGroup>();
            signs.mGuide1Ani = first.Part<ClipPlayer>();
            signs.mGuide2Group = second.Part<CanvasGroup>();
            signs.mGuide2Ani = second.Part<ClipPlayer>();
        });

        Place Lesson(string name, (float, float)[] x, (float, float)[] y, float seconds)
        {
            // A lesson begins invisible and stopped, and never takes a touch from the stick.
            var lesson = game.Room(name, 0, 0, 720, 1280).With<CanvasGroup>(group => (group.Opacity, group.CatchesPointer) = (0, false));
            lesson.Picture("skin/hint/touch", 440, 950, 130, 130);
            // The curves set the position itself, not a shift, so the resting place is read here
            // and added to each key.
            var hand = lesson.Picture("skin/hint/point", 500, 1010, 130, 108).Named("Hand").Object.Transform.LocalPosition;
            return lesson.With<ClipPlayer>(player => (player.Clip, player.PlaysOnStart) = (new Clip(name, seconds, isLoop: true)
                .Add("Hand", "Position", Curve.Flat([.. x.Select(key => (key.Item1, hand.X + key.Item2))]),
                    Curve.Flat([.. y.Select(key => (key.Item1, hand.Y + key.Item2))])), false));
        }
    }
}
