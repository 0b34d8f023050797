/*
 * Builds the game scene in which the levels are played. Game sets up camera, sounds, effect pool
 * and signs, and calls AddFlyer for the handle with the jointed acrobat and AddDrawing for the
 * pen, the stop marks and the pale ghost. The methods share only constants and the Parts table;
 * they work on the Place they are given and link components by setting their public fields. Within
 * AddFlyer the order counts: the acrobat must be placed and sized before the grips are measured
 * against his hands.
 */
using PathGlider;

namespace Content.GliderGame;

/// <summary>What all levels share: the handle, the acrobat with his ten bodies, the pencil and the signs.</summary>
public static class GliderGame
{
    /// <summary>
    /// Size scales both the acrobat and his pale ghost, so the ghost shows his true reach only
    /// while they share it.
    /// </summary>
    private const float Size = 1.35f, LineWidth = 0.26f;

    /// <summary>
    /// Frozen for the handle and for each part of the acrobat: they slide in X and Y and turn about
    /// Z alone, which keeps the flight in one plane.
    /// </summary>
    private const Axes Flat = Axes.MoveZ | Axes.TurnX | Axes.TurnY;

    /// <summary>Each hangs from the one before: its weight, how far it bends, and its shape: radius, length and middle.</summary>
    private static readonly (string Part, string? From, float Mass, float Bend, float Radius, float Length, float Middle)[] Parts =
    [
        ("body", null, 3, 0, 0.27f, 0.75f, 0.25f), ("head", "body", 0.4f, 25, 0.5f, 1, 0.5f),
        ("left arm", "body", 0.4f, 70, 0.1f, 0.5f, -0.25f), ("right arm", "body", 0.4f, 70, 0.1f, 0.5f, -0.25f),
        ("left forearm", "left arm", 0.4f, 70, 0.1f, 0.4f, -0.2f), ("right forearm", "right arm", 0.4f, 70, 0.1f, 0.4f, -0.2f),
        ("left leg", "body", 0.5f, 60, 0.12f, 0.5f, -0.2f), ("right leg", "body", 0.5f, 60, 0.12f, 0.5f, -0.2f),
        ("left shin", "left leg", 0.4f, 60, 0.13f, 0.6f, -0.25f), ("right shin", "right leg", 0.4f, 60, 0.13f, 0.6f, -0.25f),
    ];

    [Scene(GameDefine.PREFAB_GAME)]
    public static void Game(Place game)
    {
        var camera = game.FlatCamera();
        game.With<CameraAdapter>(adapter => adapter.mMainCamera = camera.Part<Camera>());
        game.Group("World");
        AddFlyer(game);
        AddDrawing(game);
        game.Group("Sounds").With<SoundManager>(sounds =>
        {
            sounds.mVictory = game.SoundOf("applause");
            sounds.mDamage = game.SoundOf("hurt");
            sounds.mDead = game.SoundOf("crowd gasp");
            sounds.mOneShotSource = game.Group("Effects").Part<SoundSource>();
            sounds.mBGMSource = game.Group("Music").Part<SoundSource>();
        });
        game.Song("circus");
        var lent = game.Group("Lent").Hidden();
        // The pool gets one template per effect key, kept under the hidden Lent group. Two keys
        // may use the same burst, as smoke does here.
        game.Group("Pool").With<PrefabPoolManager>(pool => (pool.RootTrans, pool.mPrefabArr) = (lent.Object.Transform,
        [
            .. new[]
            {
                (GameDefine.PREFAB_KEY_FX_BLOOD, "stars"), (GameDefine.PREFAB_KEY_FX_SMOKE, "smoke"), (GameDefine.PREFAB_KEY_FX_FIRE, "explosion"),
                (GameDefine.PREFAB_KEY_FX_DROPWATER, "splash"), (GameDefine.PREFAB_KEY_FX_DROPVENOM, "bubbles"), (GameDefine.PREFAB_KEY_FX_DROPMAGMA, "smoke"),
            }.Select(effect => new PrefabPool.PrefabItem { assetPath = effect.Item1, assetObj = lent.Burst(effect.Item2).Sized(1.5f).Object }),
        ]));

        var sign = game.Picture("skin/sign/cream", 195, 22, 330, 80);
        var level = sign.Label("", 10, 8, 310, 28, 19).With<Text>(text => text.Color = Look.InkSoft);
        sign.Label("Land in the cake", 10, 32, 310, 38, 26);
        var party = game.Group("Party").Hidden();
        foreach (var side in new[] { -1, 1 }) party.Burst("confetti").At(side * 2.6f, 1, -6);
        game.With<InGameUI>(signs => (signs.mLevelTxt, signs.mVictoryFx) = (level.Part<Text>(), party.Object)).With<WorldManager>();
    }

    private static void AddFlyer(Place game)
    {
        var flyer = game.Group("Flyer");
        var handle = flyer.Group("Handle").With<Body3D>(body => (body.Kind, body.Frozen) = (BodyKind.Kinematic, Flat)).With<HandleBehaviour>();
        handle.Object.Layer = GameDefine.LAYER_HANDLE;
        var toy = handle.Put("toys/flying handle").Turned(180).Sized(Size * 0.95f);
        // One full turn of the rotor in a quarter of a second, looped. It waits for
        // PlayerController, which plays it when the flight begins and stops it for drawing and on
        // reset.
        toy.With<ClipPlayer>(player => (player.Clip, player.PlaysOnStart) =
            (new Clip("fly", 0.25f, isLoop: true).Add("figure/rotor", "Turn", null, Curve.Linear((0, 0), (0.25f, 360)), null), false));

        var role = flyer.Put("toys/acrobat").At(0, 0, -0.1f).Turned(180).Sized(Size);
        var all = role.Object.GetAllBelow<Transform>(true);
        var bodies = new Dictionary<string, Place>();
        foreach (var (name, from, mass, bend, radius, length, middle) in Parts)
        {
            // The names in Parts must match those in the toy, for First throws on a missing one. A
            // part must also stand after the one it hangs from, since its joint looks that one up
            // in bodies.
            var part = bodies[name] = game.Of(all.First(place => place.Object.Name == name).Object);
            part.Object.Layer = GameDefine.LAYER_ROLE;
            part.With<Body3D>(body =>
            {
                body.Mass = mass;
                body.Frozen = Flat;
                body.SpinDrag = 2.5f;
                body.CanSleep = false;
                body.GravityShare = 1.6f;
            });
            part.With<CapsuleCollider>(shape =>
            {
                shape.Radius = radius;
                // A capsule cannot be shorter than its two round ends: the head with radius 0.5
                // needs a height of 1, just what the table gives.
                shape.Height = MathF.Max(length, 2 * radius);
                shape.Offset = new(0, middle, 0);
            });
            // The body hangs from nothing and gets no joint, so its bend of 0 is not read. The
            // others bend evenly both ways, the head from -25 to 25 degrees.
            if (from != null) part.With<HingeJoint>(joint => (joint.Other, joint.Limits) = (bodies[from].Part<Body3D>(), new(-bend, bend)));
        }

        foreach (var side in new[] { "left", "right" })
        {
            var hand = bodies[$"{side} forearm"];
            // A point 0.46 below the forearm's origin is carried through world space into the
            // handle's own space, so each grip holds where that hand already is.
            var place = handle.Object.Transform.ToLocal(hand.Object.Transform.ToWorld(new(0, -0.46f, 0)));
            // The grips sit below the handle because HandleBehaviour gathers the joints found
            // there. Letting go therefore frees only the hands, while the joints between his parts
            // hold.
            handle.Group($"{side} grip").With<HingeJoint>(grip => (grip.Other, grip.Anchor) = (hand.Part<Body3D>(), place));
        }

        role.With<RoleBehaviour>();
        flyer.With<PlayerController>(player => (player.mHandle, player.mRole) = (handle.Part<HandleBehaviour>(), role.Part<RoleBehaviour>()));
    }

    private static void AddDrawing(Place game)
    {
        var drawing = game.Group("Drawing");
        var line = drawing.InkLine(LineWidth);
        var pencil = game.Put("toys/pencil").Turned(0, 0, -32).Sized(1.25f).At(0, -20, -5);
        var sound = drawing.Sound("pencil loop").Part<SoundSource>(loop => loop.Loops = true);
        drawing.With<Pen>(pen =>
        {
            pen.Line = line.Object;
            pen.Pencil = pencil.Object.Transform;
            pen.Sound = sound;
            pen.Width = LineWidth;
            pen.LeastStep = 0.15f;
        });
        // Its scale is more than looks: DrawController reads this 0.7 as the pen's Return.
        var marker = drawing.Flat("skin/stage/alert", 30).Sized(0.7f).Hidden();
        var wrong = drawing.Group("Wrong").Hidden().With<LineRenderer>(stroke =>
        {
            stroke.IsInWorld = false;
            stroke.Order = 19;
            stroke.Look.Color = Color.Rgb(0xE8473F).Fade(0.4f);
            stroke.Look.Width = 0.12f;
        });
        drawing.With<DrawController>(draw => (draw.mInvalidLine, draw.mInvalidCircleObj) = (wrong.Part<LineRenderer>(), marker.Object));
        var ghost = game.Group("Ghost");
        var pale = ghost.Put("toys/acrobat").Turned(180).Sized(Size).Hidden();
        ghost.With<Ghost>(shadow => (shadow.pen, shadow.figure) = (drawing.Part<Pen>(), pale.Object));
    }
}
