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

    [Parcels]
    public static IEnumerable<Parcel> Layouts() =>
        Track.All.Select((track, i) =>
            new Parcel($"{Home}prefab/levelcomponents/lv{i + 1}.json", _ => [new TextAsset(track.ToJson()) { Name = $"lv{i + 1}" }]));

    [Scene(Home + "prefab/levelcomponents/minigame.prefab")]
    public static void Game(Place game)
    {
        game.Group("GameCamera").At(0, 6.2f, -17.6f).Turned(0, 17).With<Camera>(eye => eye.FieldOfView = 42).With<SoundListener>()
            .With<FollowCamera>(eye => (eye.distanceUp, eye.distanceAway) = (3.5f, 11.6f));
        game.Song("toy march");
        game.Group("Tables").With<StaticPool>(pool => pool.mLevelObj = new(string.Join('\n',
        [
            "#,#,id,initial_score,win_score,suit1_score,suit2_score,suit3_score,suit4_score,suit5_score,suit1_model,suit2_model,suit3_model,suit4_model,suit5_model",
            "The level", "Points at the start, and those that are enough", "From where on she wears each suit, and which",
            .. Track.All.Select((track, i) => track.ToRow(i + 1)),
        ])));
        game.Group("Sounds").With<SoundManager>(sounds =>
        {
            sounds.mOneShotSource = sounds.Object.GetOrAdd<SoundSource>();
            (sounds.game_win, sounds.game_lose, sounds.player_dead, sounds.trigger_spring) =
                (game.SoundOf("win short"), game.SoundOf("oh"), game.SoundOf("sad"), game.SoundOf("trampoline"));
            (sounds.buff_common, sounds.buff_chumaogao, sounds.buff_clean_man, sounds.buff_locker_room) =
                (game.SoundOf("foam"), game.SoundOf("bubble pops"), game.SoundOf("giggle"), game.SoundOf("zipper"));
            (sounds.debuff_cao, sounds.debuff_dirty_man, sounds.debuff_locker_room, sounds.debuff_zhanmaotang) =
                (game.SoundOf("splash"), game.SoundOf("pig"), game.SoundOf("sad"), game.SoundOf("leaves"));
        });
        Poppy(game.Group("Player").At(0, 0, -6));
        var (bar, tips, view) = Interface(game);
        game.With<LoadManager>().With<LevelEnter>(level => (level.mHpBar, level.mHpTipMgr, level.mBattleView) = (bar, tips, view));
        game.Object.Transform.Find("Screen")!.Object.Name = "Canvas";
    }

    private static void Poppy(Place player)
    {
        player.Object.Layer = LayerDefine.LAYER_PLAYER;
        player.Group("MatchTarget").At(0, 2.7f, 2.1f);
        player.With<CapsuleCollider>(shape => (shape.Radius, shape.Height, shape.Offset, shape.Surface) = (0.4f, 1.9f, new(0, 0.95f, 0), new(0, 0)));
        player.With<Body3D>(body => (body.Kind, body.Frozen, body.CanSleep) = (BodyKind.Kinematic, Axes.Turn, false));
        var girl = player.Group("model").Group("girl");
        foreach (var (i, toy) in Poppies.Index())
        {
            var skin = girl.Put($"close/{toy}").Named($"Pifu0{i + 1}").Sized(1.05f)
                .Knows("sad", "wave", "plod", "walk", "run", "jump", "climb", "laugh", "stumble", "twirl");
            if (i > 0) skin.Hidden();
        }

        var mud = player.Group("Lumps");
        var lumps = Enumerable.Range(0, Lumps).Select(i =>
        {
            // High and low in turn, all round her.
            var (sin, cos) = MathF.SinCos(i * 2.4f);
            var (isHigh, wide) = (i % 2 == 0, i % 2 == 0 ? 0.48f : 0.44f);
            return Lump(mud, i % 3 == 2)
                .With<Clings>(lump => (lump.Bone, lump.Offset) =
                (isHigh ? "head" : "body", new(sin * wide, isHigh ? 0.3f + i * 0.05f : 0.12f + i * 0.03f, cos * wide))).Object;
        }).ToArray();
        var fallen = Lump(player, false).With<Splats>().Named("Fallen").Hidden();
        var brush = player.Put("toys/clothes brush").At(0.55f, 0.9f, 0).Turned(90, 0, 80).Sized(0.7f).With<Nod>(nod => (nod.Way, nod.Seconds) = (0.5f, 0.12f))
            .Hidden();
        player.With<PlayerMove>(move => (move.JumpForce, move.JumpSpeed_X) = (7, 400)).With<Player>(runner =>
        {
            (runner.Hairs, runner.Fx_RemoveMao, runner.Fx_Tixvdao) = (lumps, fallen.Object, brush.Object);
            (runner.Fx_BadSmell, runner.Fx_BestSkin) = (Effect("dust", 0.3f), Effect("shine", 1.2f));
            (runner.Fx_AddMan, runner.Fx_MinusMan, runner.Fx_Drool, runner.Fx_Cry, runner.Fx_Foam) =
                (Effect("hearts", 1.6f), Effect("splash", 1), Effect("stars", 1.4f), Effect("pieces", 1.2f), Effect("bubbles", 0.8f));
        });

        Emitter[] Effect(string name, float height) => [.. player.Burst(name).At(0, height, 0).Object.GetAllBelow<Emitter>(true)];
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
            (shown.Text_LV, shown.Names, shown.Text_Tip) = (level, [.. Track.All.Select(track => track.Name)], tip.Object));

        var frame = game.Room("State", 0, 0, 200, 200);
        Centre(frame);
        var bar = frame.Bar("energy", 0, 0, -70, 200, 26);
        var star = frame.Picture("skin/icon/star", 0, 0, 36, 36).Part<Image>();
        star.Rectangle.SetParent(bar.Object.Transform, keepPose: false);
        star.Rectangle.Pin(0.5f, 0.5f).Put(0, 0, 36, 36);
        var name = frame.Sign("", -60, -114, 320, 28).Object.Get<Text>()!;
        var fill = bar.Part<Bar>().Fill!;
        var shown = frame.Part<HpBar>(state =>
        {
            (state.hpBar, state.hpText, state.tar) = (fill, name, star);
            (state.imange1, state.imange2, state.imange3, state.imange4, state.imange5) =
                (Art("theirs"), Art("energy"), Art("energy"), Art("ours"), Art("good"));
        });
        frame.Hidden();

        var tips = game.Group("Tips")
            .Part<HpTipMgr>(made => (made.addHpTip, made.minusHpTip, made.add_Def, made.minus_Def) =
            (Tip("Gain", 0xB6F5C2), Tip("Loss", 0xFFB3A6), new(150, 260), new(-150, 260)));
        return (shown, tips, view);

        Sprite Art(string kind) => game.Art<Sprite>($"skin/bar/{kind}");

        HpTip Tip(string what, int color)
        {
            var pop = new Clip("AddHp", 0.7f);
            var size = Curve.Flat((0, 0.3f), (0.1f, 1.3f), (0.2f, 1), (0.55f, 1), (0.7f, 0));
            pop.Add("", "Scale", size, size);
            var drop = new Clip("RemoveHp", 0.7f) { Tracks = pop.Tracks };
            var sign = Centre(game.Sign("", 0, 0, 200, 62).Named(what));
            var words = sign.Part<Text>(text => text.Color = Color.Rgb(color));
            var player = sign.Part<ClipPlayer>(motion => (motion.Clips, motion.PlaysOnStart) = ([pop, drop], false));
            return sign.Hidden().Part<HpTip>(made => (made.text, made.mani) = (words, player));
        }
    }

    private static Place Centre(Place shown)
    {
        ((Rectangle)shown.Object.Transform).Pin(0.5f, 0.5f);
        return shown;
    }
}
