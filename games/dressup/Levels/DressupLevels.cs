/*
 * Builds the playable scene and, beside it, one layout parcel for each track. Game sets up the
 * camera, the song, the level table, the sounds and the runner, then lets Interface make the bar,
 * the tips and the battle view, and hands these three to LevelEnter. The position of a track in
 * Track.All, counted from 1, ties the parts together: it names the layout, is the id in the table
 * and orders the names and hints on the screen. Poppy makes the looks whose numbers match the
 * model columns of that table.
 */
using ZaziZideZad;
using static Toys.Palette;
using BattleView = ZaziZideZad.BattleView;
using LoadManager = ZaziZideZad.LoadManager;
using SoundManager = ZaziZideZad.SoundManager;
using StaticPool = ZaziZideZad.StaticPool;

namespace Content.DressupGame;

/// <summary>The root of the game: the runner, her camera, and what stands on the screen.</summary>
public static class DressupLevels
{
    private const string Home = "divivezeri/zazizidezad/";
    private const int Lumps = 10;

    /// <summary>One for each state, and two more for the last one.</summary>
    private static readonly string[] Poppies = ["muddy poppy", "shabby poppy", "tidy poppy", "smart poppy", "poppy at the ball", "poppy at the fair",
        "poppy in the garden"];

    /// <summary>
    /// ToJson stands inside the inner function, so a layout is worked out when its parcel is made
    /// and not while the list is read. The first track becomes lv1.json, holding a text named lv1.
    /// </summary>
    [Parcels]
    public static IEnumerable<Parcel> Layouts() =>
        Track.All.Select((track, i) =>
            new Parcel($"{Home}prefab/levelcomponents/lv{i + 1}.json", _ => [new TextAsset(track.ToJson()) { Name = $"lv{i + 1}" }]));

    [Scene(Home + "prefab/levelcomponents/minigame.prefab")]
    public static void Game(Place game)
    {
        // She starts at z = -6, so -17.6 puts the camera 11.6 behind her, the same as
        // distanceAway. Keep the two in step when either changes.
        game.Group("GameCamera").At(0, 6.2f, -17.6f).Turned(0, 17).With<Camera>(eye => eye.FieldOfView = 42).With<SoundListener>()
            .With<FollowCamera>(eye => (eye.distanceUp, eye.distanceAway) = (3.5f, 11.6f));
        game.Song("toy march");
        // Four heading lines come before the first track. ToRow must give as many columns as the
        // first of them names, 15 in all, for instance "Soap
        // first,,1,12,40,0,20,40,60,80,1,2,3,4,5".
        game.Group("Tables").With<StaticPool>(pool => pool.mLevelObj = new(string.Join('\n',
        [
            "#,#,id,initial_score,win_score,suit1_score,suit2_score,suit3_score,suit4_score,suit5_score,suit1_model,suit2_model,suit3_model,suit4_model,suit5_model",
            "The level", "Points at the start, and those that are enough", "From where on she wears each suit, and which",
            .. Track.All.Select((track, i) => track.ToRow(i + 1)),
        ])));
        game.Group("Sounds").With<SoundManager>(sounds =>
        {
            // The source sits on the manager's own object and is added only if there is none yet.
            sounds.mOneShotSource = sounds.Object.GetOrAdd<SoundSource>();
            sounds.game_win = game.SoundOf("win short");
            sounds.game_lose = game.SoundOf("oh");
            sounds.player_dead = game.SoundOf("sad");
            sounds.trigger_spring = game.SoundOf("trampoline");
            sounds.buff_common = game.SoundOf("foam");
            sounds.buff_chumaogao = game.SoundOf("bubble pops");
            sounds.buff_clean_man = game.SoundOf("giggle");
            sounds.buff_locker_room = game.SoundOf("zipper");
            sounds.debuff_cao = game.SoundOf("splash");
            sounds.debuff_dirty_man = game.SoundOf("pig");
            sounds.debuff_locker_room = game.SoundOf("sad");
            sounds.debuff_zhanmaotang = game.SoundOf("leaves");
        });
        // The carpet begins at z = -14 and the first row lies at z = 3, so she has 8 of carpet
        // behind her and 9 before her until that row.
        Poppy(game.Group("Player").At(0, 0, -6));
        var (bar, tips, view) = Interface(game);
        // Must follow Interface, whose three results are captured here.
        game.With<LoadManager>().With<LevelEnter>(level =>
        {
            level.mHpBar = bar;
            level.mHpTipMgr = tips;
            level.mBattleView = view;
        });
        // The child is looked up under its old name and must exist by now, as a missing one would
        // end in a null reference. Code that looks for "Screen" has to run before this.
        game.Object.Transform.Find("Screen")!.Object.Name = "Canvas";
    }

    private static void Poppy(Place player)
    {
        player.Object.Layer = LayerDefine.LAYER_PLAYER;
        player.Group("MatchTarget").At(0, 2.7f, 2.1f);
        // The offset is half the height, so the capsule stands on the ground at her feet: 0.95 -
        // 1.9 / 2 = 0.
        player.With<CapsuleCollider>(shape =>
        {
            shape.Radius = 0.4f;
            shape.Height = 1.9f;
            shape.Offset = new(0, 0.95f, 0);
            shape.Surface = new(0, 0);
        });
        // A kinematic body is moved by code and not by forces. It is kept awake even while she
        // stands still.
        player.With<Body3D>(body =>
        {
            body.Kind = BodyKind.Kinematic;
            body.Frozen = Axes.Turn;
            body.CanSleep = false;
        });
        var girl = player.Group("model").Group("girl");
        // All looks are made at once and only the first is shown. Pifu01 to Pifu07 follow the
        // order of Poppies, which must agree with the table: its fifth suit is 5, 6 or 7, that is
        // the look for the ball, the fair or the garden.
        foreach (var (i, toy) in Poppies.Index())
        {
            var skin = girl.Put($"close/{toy}").Named($"Pifu0{i + 1}").Sized(1.05f)
                .Knows("sad", "wave", "plod", "walk", "run", "jump", "climb", "laugh", "stumble", "twirl");
            if (i > 0) skin.Hidden();
        }

        var mud = player.Group("Lumps");
        // A step of 2.4 radians is about 137 degrees, so lumps that follow each other never share
        // a side. Even ones cling to the head, from 0.3 up to 0.7, odd ones to the body, from 0.15
        // up to 0.39. Numbers 2, 5 and 8 carry a leaf.
        var lumps = Enumerable.Range(0, Lumps).Select(i =>
        {
            // High and low in turn, all round her.
            var (sin, cos) = MathF.SinCos(i * 2.4f);
            var isHigh = i % 2 == 0;
            var wide = i % 2 == 0 ? 0.48f : 0.44f;
            return Lump(mud, i % 3 == 2)
                .With<Clings>(lump => (lump.Bone, lump.Offset) =
                (isHigh ? "head" : "body", new(sin * wide, isHigh ? 0.3f + i * 0.05f : 0.12f + i * 0.03f, cos * wide))).Object;
        }).ToArray();
        var fallen = Lump(player, false).With<Splats>().Named("Fallen").Hidden();
        var brush = player.Put("toys/clothes brush").At(0.55f, 0.9f, 0).Turned(90, 0, 80).Sized(0.7f).With<Nod>(nod => (nod.Way, nod.Seconds) = (0.5f, 0.12f))
            .Hidden();
        // Comes last, because the lumps, the fallen one and the brush have to exist before the
        // runner can hold them.
        player.With<PlayerMove>(move => (move.JumpForce, move.JumpSpeed_X) = (7, 400)).With<Player>(runner =>
        {
            runner.Hairs = lumps;
            runner.Fx_RemoveMao = fallen.Object;
            runner.Fx_Tixvdao = brush.Object;
            runner.Fx_BadSmell = Lasting("dust", 0.3f);
            runner.Fx_BestSkin = Lasting("shine", 1.2f);
            runner.Fx_AddMan = Effect("hearts", 1.6f);
            runner.Fx_MinusMan = Effect("splash", 1);
            runner.Fx_Drool = Effect("stars", 1.4f);
            runner.Fx_Cry = Effect("pieces", 1.2f);
            runner.Fx_Foam = Effect("bubbles", 0.8f);
        });

        // One burst may consist of several emitters, so the whole set below it is handed over as
        // an array.
        Emitter[] Effect(string name, float height) => [.. player.Burst(name).At(0, height, 0).Object.GetAllBelow<Emitter>(true)];

        // As long as she looks like that.
        Emitter[] Lasting(string name, float height)
        {
            var effect = Effect(name, height);
            // Only the emitters of this one burst are changed; each call of Effect makes a new
            // burst.
            foreach (var part in effect) part.Loops = true;
            return effect;
        }
    }

    private static Place Lump(Place place, bool isLeaf) => place.Sculpt("Lump", lump =>
    {
        if (isLeaf) lump.Ball(.07f, .2f, .04f).Turn(z: 40).Cloth(Leaf);
        lump.Ball(.13f, .1f, .12f).Plastic(0x8F6242);
        lump.Ball(.08f).At(.09f, -.04f, .02f).Plastic(0x7C5238);
    }, 1.4f);

    private static (HpBar, HpTipMgr, BattleView) Interface(Place game)
    {
        game.LevelSign("Be lovely for the ball", out var level, "");
        var tip = game.Sign("Tap to start", 60, 1096, 600, 40).With<Nod>();
        var hand = game.Picture("skin/hint/grab", 330, 1010, 116, 96).With<GuideHand>(drag => drag.Way = new(-190, 0));
        var signs = game.Group("Signs").With<GameSigns>(signs => (signs.Hints, signs.Hand) = ([.. Track.All.Select(track => track.Hint)], hand.Object));
        var view = signs.Part<BattleView>(shown =>
        {
            shown.Text_LV = level;
            shown.Names = [.. Track.All.Select(track => track.Name)];
            shown.Text_Tip = tip.Object;
        });

        var frame = game.Room("State", 0, 0, 200, 200);
        Centre(frame);
        var bar = frame.Bar("energy", 0, 0, -70, 200, 26);
        // The star is made in the frame and then moved under the bar. Its pose is not kept, so it
        // has to be pinned and placed again in relation to its new parent.
        var star = frame.Picture("skin/icon/star", 0, 0, 36, 36).Part<Image>();
        star.Rectangle.SetParent(bar.Object.Transform, keepPose: false);
        star.Rectangle.Pin(0.5f, 0.5f).Put(0, 0, 36, 36);
        var name = frame.Sign("", -60, -114, 320, 28).Object.Get<Text>()!;
        var fill = bar.Part<Bar>().Fill!;
        var shown = frame.Part<HpBar>(state =>
        {
            state.hpBar = fill;
            state.hpText = name;
            state.tar = star;
            state.imange1 = Art("theirs");
            state.imange2 = Art("energy");
            state.imange3 = Art("energy");
            state.imange4 = Art("ours");
            state.imange5 = Art("good");
        });
        // Hidden only after everything in it has been made and wired.
        frame.Hidden();

        var tips = game.Group("Tips")
            .Part<HpTipMgr>(made =>
            {
                made.addHpTip = Tip("Gain", 0xB6F5C2);
                made.minusHpTip = Tip("Loss", 0xFFB3A6);
                made.add_Def = new(150, 260);
                made.minus_Def = new(-150, 260);
            });
        return (shown, tips, view);

        Sprite Art(string kind) => game.Art<Sprite>($"skin/bar/{kind}");

        HpTip Tip(string what, int color)
        {
            var pop = new Clip("AddHp", 0.7f);
            // Springs from 0.3 up to 1.3, settles at 1, holds until 0.55 and is gone at 0.7, which
            // is also the length of the clip. A change to one needs the other.
            var size = Curve.Flat((0, 0.3f), (0.1f, 1.3f), (0.2f, 1), (0.55f, 1), (0.7f, 0));
            pop.Add("", "Scale", size, size);
            // Takes over the tracks of the first clip, so gain and loss move alike and differ only
            // in name.
            var drop = new Clip("RemoveHp", 0.7f) { Tracks = pop.Tracks };
            var sign = Centre(game.Sign("", 0, 0, 200, 62).Named(what));
            var words = sign.Part<Text>(text => text.Color = Color.Rgb(color));
            var player = sign.Part<ClipPlayer>(motion => (motion.Clips, motion.PlaysOnStart) = ([pop, drop], false));
            return sign.Hidden().Part<HpTip>(made => (made.text, made.mani) = (words, player));
        }
    }

    /// <summary>
    /// Works only for what stands on the screen: the cast fails on a place without a Rectangle. The
    /// same place is returned, so that calls can be chained.
    /// </summary>
    private static Place Centre(Place shown)
    {
        ((Rectangle)shown.Object.Transform).Pin(0.5f, 0.5f);
        return shown;
    }
}
