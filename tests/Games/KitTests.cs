/*
 * Checks shared building blocks of the games one by one: records as text, mesh cutting, sound,
 * settings, panels, cameras, touch and hints. Many checks open a Stage, build just the objects
 * they need in its World, let frames or seconds pass and then read the state left behind; records,
 * meshes, times and JSON do without one. Code that works on the current world is run inside
 * World.Use. The order of setup, waiting and asserting matters, since several checks look at a
 * moment in the middle of a movement or fade.
 */
using System.Text.Json;
using Kit;
using UI.UiExtendMini;
using ZavorUzaz;
using LevelEnter = DorivUdud.LevelEnter;

namespace Tests.Games;

public class KitTests
{
    /// <summary>
    /// The field names and their order are part of what is checked: they become the keys and the
    /// header of the text.
    /// </summary>
    private struct Row
    {
        public int id;
        public float speed;
        public string name;
    }

    [Fact]
    public void ARecordSurvivesItsText()
    {
        var text = new StringWriter();
        CsvUtil.SaveObject(new Row { id = 7, speed = 0.25f, name = "a,b" }, text);
        // One "field,value" line per field, with no line break after the last. The comma within
        // the name forces quotes, and the number keeps its point.
        Assert.Equal("id,7\nspeed,0.25\nname,\"a,b\"", text.ToString());
        var row = new Row { id = 1 };
        // The note and the line without a comma must be passed over, and the id of 1 that the row
        // already has must give way to 7.
        CsvUtil.LoadObject(new StringReader("# a note\nlonely\n" + text), ref row);
        Assert.Equal((7, 0.25f, "a,b"), (row.id, row.speed, row.name));
    }

    /// <summary>
    /// Lists and texts take turns here on purpose, so a reader that handles one kind of field
    /// before the other would have to put them back in their right places.
    /// </summary>
    public sealed class Save
    {
        public List<int> first = [], second = [];
        public string name = "", note = "";
        public List<int> third = [];
    }

    [Fact]
    public void ARecordMayHaveItsTextsAndListsInAnyOrder()
    {
        var save = new Save { first = [1, 2], second = [3], name = "ä", note = "b", third = [4] };
        var read = RecordFile.Parse<Save>(RecordFile.Format(save));
        // The zeros mark the borders between the lists: a 3 that slipped from the second list into
        // the first would otherwise give the same row of numbers.
        Assert.Equal([1, 2, 0, 3, 0, 4], [.. read.first, 0, .. read.second, 0, .. read.third]);
        Assert.Equal(("ä", "b"), (read.name, read.note));
    }

    public sealed class Purse
    {
        /// <summary>
        /// Merged by difference, not by last value: from 100, a gain of 50 in one window and a loss
        /// of 30 in the other make 120.
        /// </summary>
        [Counted] public int coins;
        public List<int> cars = [];
        public int chosen;
    }

    /// <summary>
    /// Two worlds over the same folders play two windows. Both read 100 coins and car 1 before
    /// either changes anything, so the second write starts from outdated values. It must add its
    /// own changes to those already in the file instead of replacing them.
    /// </summary>
    [Fact]
    public void ARecordHoldsWhatTwoWindowsHaveChangedInIt()
    {
        var folders = Folders.CreateTemporary();
        var file = Path.Combine(folders.Persistent, "purse");
        var (one, other) = (new World(new(folders)), new World(new(folders)));
        Purse first = new(), second;
        In(one, new() { coins = 100, cars = [1] });
        using (other.Use()) second = RecordFile.Read<Purse>(file)!;
        using (one.Use()) first = RecordFile.Read<Purse>(file)!;
        first.coins += 50;
        first.cars.Add(2);
        In(one, first);
        second.coins -= 30;
        second.cars.Add(3);
        second.chosen = 3;
        In(other, second);
        // The first purse has no new change of its own; writing it again brings the other window's
        // changes into the object itself, which is why the asserts look at it and not at the file.
        In(one, first);
        Assert.Equal((120, 3), (first.coins, first.chosen));
        Assert.Equal([1, 2, 3], first.cars);

        // The write happens inside the window's own world, as the read did, because the world in
        // use is all that tells the two windows apart.
        void In(World window, Purse purse)
        {
            using (window.Use()) Assert.True(RecordFile.Write(file, purse));
        }
    }

    [Fact]
    public void AListHasNoLineTooMany()
    {
        var text = new StringWriter();
        CsvUtil.SaveObjects([new Row { id = 1, name = "x;y" }, new Row { id = 2, name = "z" }], text);
        // The semicolon gets quotes although the comma separates the fields. A speed never set is
        // written as 0, and no line break follows the last row.
        Assert.Equal("id,speed,name\n1,0,\"x;y\"\n2,0,z", text.ToString());
    }

    /// <summary>A roof seen from the side, cut through the tip of the dent below it: its feet only touch each other there.</summary>
    [Fact]
    public void WhatHangsByACornerIsCutOff()
    {
        // The plane is y - 1 = 0, which passes exactly through the tip at (2, 1). Below it remain
        // two triangles, from x 0 to 2 and from 2 to 4, which share that single point. Parts must
        // count them as two, since a common corner is no common edge.
        var roof = FlatMeshes.Fill([new(0, 0), new(2, 1), new(4, 0), new(4, 3), new(0, 3)], 0);
        Assert.True(MeshCutter.Cut(roof, new(Vector3.UnitY, -1), out _, out var below));
        var feet = FlatMeshes.Parts(below).Select(FlatMeshes.Outline).OrderBy(outline => outline.Min(point => point.X)).ToArray();
        Assert.Equal([(0, 2), (2, 4)], feet.Select(outline => (outline.Min(point => point.X), outline.Max(point => point.X))));
    }

    /// <summary>
    /// The count asked for is the largest there is, so only a limit within the cutting can end it.
    /// The square of 4 by 4 must still fall into 10 to 40 pieces.
    /// </summary>
    [Fact]
    public void HoweverOftenAThingIsCutItHasAnEnd() => Assert.InRange(
        MeshCutter.Shatter(FlatMeshes.Fill([new(0, 0), new(4, 0), new(4, 4), new(0, 4)], 0), new(2, 2, 0), int.MaxValue, new(1)).Count, 10, 40);

    [Fact]
    public void WhatRollsIsHeardUntilItStands()
    {
        using var stage = new Stage();
        var source = stage.World.Create<SoundSource>("Ball");
        source.Sound = new() { Samples = new short[88200] };
        // Without this the source could start by itself, and the silence checked below would say
        // nothing about the hum.
        source.PlaysWhenEnabled = false;
        source.Object.Add<Hum>().FullSpeed = 3;
        stage.Frames(5);
        Assert.False(source.IsPlaying);
        for (var i = 0; i < 60; i++)
        {
            // At sixty frames a second, 0.05 a frame is a speed of 3, just FullSpeed, so the
            // volume must come close to 1.
            source.Transform.Position += new Vector3(0.05f, 0, 0);
            stage.Frames();
        }

        Assert.True(source.IsPlaying);
        Assert.InRange(source.Volume, 0.9f, 1);
        stage.Frames(90);
        Assert.False(source.IsPlaying);
    }

    /// <summary>
    /// Each item notes the old value when it is made and then sets the new one. Fog goes from 20 to
    /// 1 to 2, so the notes are 20 and 1. Restore has to go back from the newest to the oldest: the
    /// other way round fog would end at 1.
    /// </summary>
    [Fact]
    public void SettingsComeBackEvenWhenTheyWereChangedTwice()
    {
        using var stage = new Stage();
        using var _ = stage.World.Use();
        var layers = stage.World.Layers;
        var fog = 20f;
        // Starts as the opposite of what the third item brings about, so that restoring has
        // something to undo. A true in CollisionItem means that the two layers do not touch.
        layers.SetTouch(12, 14, false);
        var records = new List<IRecord>();
        for (var opening = 1; opening <= 2; opening++)
        {
            records.Add(new SettingItem<float>(() => fog, value => fog = value, opening));
            records.Add(new CollisionItem(12, 13, true));
            records.Add(new CollisionItem(12, 14, false));
        }

        // Layers 12 and 13 are asked for in reverse order, as a pair must touch or not whichever
        // is named first.
        Assert.Equal((2, false, true), (fog, layers.Touch(13, 12), layers.Touch(12, 14)));
        records.Restore();
        Assert.Equal((20, true, false), (fog, layers.Touch(13, 12), layers.Touch(12, 14)));
        Assert.Empty(records);
    }

    [Fact]
    public void ALevelPanelHasOneButtonForEachActionHoweverOftenItIsFilled()
    {
        using var stage = new Stage();
        var world = stage.World;
        var root = world.Create("Level").Transform;
        var buttons = world.Create("Buttons", root).Transform;
        var item = world.Create<Button>("Item", buttons).Object;
        world.Create<Text>("Caption", item.Transform);
        var level = world.Create<Text>("Number", root);
        var panel = root.Object.Add<LevelEnter>();
        panel.itemList = root.Object.Add<ScrollRectItem>();
        // The two lists belong together by position: each name labels the object at the same place
        // in monos.
        panel.itemList.names = ["levelName", "Btns", "Item"];
        panel.itemList.monos = [level, buttons, item];

        var done = new List<string>();
        for (var time = 1; time <= 2; time++)
        {
            // The actions run after the loop has ended. A for loop has one variable for all its
            // rounds, so without this copy each action would report 3.
            var now = time;
            panel.Init(now + 8, new Dictionary<string, Action> { ["Open"] = () => done.Add($"open {now}"), ["Close"] = () => done.Add($"close {now}") });
        }

        // The second filling passes 2 + 8, and its number replaces the 9 of the first.
        Assert.Equal("10", level.Content);
        var captions = new List<string>();
        foreach (var button in buttons)
        {
            captions.Add(button[0].Get<Text>()!.Content);
            button.Get<Button>()!.Click();
        }

        Assert.Equal(["Open", "Close"], captions);
        // Each button is clicked once and answers once, with the action of the second filling. An
        // old action left on a reused button would add "open 1" here.
        Assert.Equal(["open 2", "close 2"], done);
        // Three entries are listed, yet 0 finds nothing: places are not counted from zero, and a
        // place out of range gives null instead of an exception.
        Assert.Null(panel.itemList.Get(0));
        Assert.Null(panel.itemList.Get(4));
    }

    [Fact]
    public void ANumberStandsBesideItsPlaceInTheWorld()
    {
        using var stage = new Stage();
        var camera = stage.World.Create<Camera>("Camera");
        var canvas = stage.World.Create<Canvas>("Canvas");
        var number = stage.World.Create<Text>("Number", canvas.Transform).Rectangle;
        stage.Frames();
        // A point straight ahead falls on the middle of the picture, so nothing but the offset is
        // left to measure.
        var ahead = camera.Transform.Position + camera.Transform.Forward * 10;
        Assert.True(BattleView.SetUIScreenPositionByWorldPosition(camera, canvas, number, ahead, new(84, 26)));
        // The offset is meant for a canvas 1280 high and shrinks or grows with it: at a height of
        // 640 it would be (42, 13).
        var expected = new Vector2(84, 26) * (canvas.Rectangle.Height / 1280);
        Assert.True(Vector2.Distance(expected, number.AnchoredPosition) < 0.01f, $"{number.AnchoredPosition}");
        // A point behind the camera has no place on the screen. The call says so by false and
        // leaves the number where it was.
        Assert.False(BattleView.SetUIScreenPositionByWorldPosition(camera, canvas, number, -ahead, default));
        Assert.True(Vector2.Distance(expected, number.AnchoredPosition) < 0.01f);
    }

    /// <summary>
    /// Whole hours are dropped and parts of a second cut off, not rounded: 3725 seconds are 1 hour,
    /// 2 minutes and 5 seconds and read 02:05, and 59.9 stays 00:59.
    /// </summary>
    [Theory]
    [InlineData(3725, "02:05")]
    [InlineData(600, "10:00")]
    [InlineData(59.9f, "00:59")]
    public void TimeIsToldInMinutesAndSeconds(float time, string text) => Assert.Equal(text, DaroVova.BattleView.ToTimeFormat(time));

    [Fact]
    public void JsonValuesAreReadByTheirKind()
    {
        using var document = JsonDocument.Parse("""{ "n": 12, "text": "3.5", "yes": true }""");
        var data = document.RootElement;
        // A number can be read as text too, and a name that is absent gives the default of the
        // type.
        Assert.Equal((12, 12L, "12", 0),
            (data.GetJsonValue<int>("n"), data.GetJsonValue<long>("n"), data.GetJsonValue<string>("n"), data.GetJsonValue<int>("none")));
        // Text is parsed into the number asked for, while true read as a double falls back to 0.
        Assert.Equal((3.5f, true, 0), (data.GetJsonValue<float>("text"), data.GetJsonValue<bool>("yes"), data.GetJsonValue<double>("n")));
        // Text that does not parse is an error, unlike a missing value: "3.5" is no int.
        Assert.Throws<FormatException>(() => data.GetJsonValue<int>("text"));
    }

    [Fact]
    public void ATrailingCameraLooksAheadAndStaysInItsLimits()
    {
        using var stage = new Stage();
        var runner = stage.World.Create("Runner").Transform;
        var camera = stage.World.Create<TrailingCamera>("Camera");
        camera.Transform.Position = new(0, 5, -10);
        camera.Target = runner;
        camera.Ahead = 1;
        camera.Follows = new(1, 0, 1);
        camera.Lowest = new(-100, 0, -20);
        camera.Highest = new(30, 10, 0);
        void Run(int frames)
        {
            for (var i = 0; i < frames; i++)
            {
                // The runner climbs as well, which must not move the camera, since Follows is 0
                // for Y.
                runner.Position += new Vector3(0.1f, 0.1f, 0);
                stage.Frames();
            }
        }

        // The runner is now at x 20 and the camera 4 to 6 in front of it, still clear of its limit
        // of 30.
        Run(200);
        Assert.InRange(camera.Transform.Position.X - runner.Position.X, 4, 6);
        Assert.Equal(5, camera.Transform.Position.Y);
        // The runner reaches 40, but Highest holds the camera at 30.
        Run(200);
        Assert.Equal(30, camera.Transform.Position.X, 0.01f);
    }

    [Fact]
    public void ATrailingCameraShowsTheFarEndFirst()
    {
        using var stage = new Stage();
        var runner = stage.World.Create("Runner").Transform;
        var camera = stage.World.Create<TrailingCamera>("Camera");
        camera.Transform.Position = new(0, 5, -10);
        camera.Target = runner;
        stage.Frames(1);
        // The answer is how long the showing lasts, and the wait below relies on it.
        var seconds = camera.ShowFirst(new(0, 50, -10));
        stage.Seconds(0.3f);
        Assert.Equal(50, camera.Transform.Position.Y, 0.01f);
        // The runner moves while the camera looks elsewhere. It must come back to where the runner
        // is by then, at the old distance: x 3, not 0.
        runner.Position = new(3, 0, 0);
        stage.Seconds(seconds);
        Assert.InRange(Vector3.Distance(new(3, 5, -10), camera.Transform.Position), 0, 0.05f);
        Assert.False(camera.IsShowing);
    }

    /// <summary>Whatever the pictures a second, it is as far after a second.</summary>
    [Theory, InlineData(60), InlineData(20)]
    public void ATrailingCameraIsAsFastOnASlowMachine(int rate)
    {
        using var stage = new Stage();
        var runner = stage.World.Create("Runner").Transform;
        var camera = stage.World.Create<TrailingCamera>("Camera");
        camera.Target = runner;
        camera.Lag = 0.5f;
        stage.Frames(1);
        runner.Position = new(10, 0, 0);
        for (var i = 0; i < rate; i++) stage.World.Step(1f / rate);
        // The distance left shrinks by e to the power of -time/Lag: after 1 second with a lag of
        // 0.5, 10 * (1 - e^-2) = 8.65. A fixed share for each frame would give different places at
        // 60 and at 20 frames.
        Assert.Equal(8.65f, camera.Transform.Position.X, 0.05f);
    }

    /// <summary>
    /// Runs for both kinds of camera, as a flat one and one with perspective need different means
    /// to bring the hero nearer to the middle.
    /// </summary>
    [Theory, InlineData(true), InlineData(false)]
    public void AtTheEndTheCameraLeansTowardsTheHeroAndTimeRunsSlowlyForAMoment(bool isFlat)
    {
        using var stage = new Stage();
        var camera = stage.World.Create<Camera>("Camera");
        var hero = stage.World.Create("Hero").Transform;
        camera.IsFlat = isFlat;
        camera.HalfHeight = 5;
        camera.Transform.Position = new(0, 0, -10);
        hero.Position = new(1, 1, 0);
        var before = camera.WorldToView(hero.Position);
        using (stage.World.Use()) Finale.Play(stage.World, hero, true, true);
        stage.Frames(10);
        // Caught early, while time is slowed; two seconds later the scale must be exactly 1 again,
        // or the world would stay slow.
        Assert.InRange(stage.World.Clock.Scale, 0.1f, 0.9f);
        stage.Seconds(2);
        Assert.Equal(1, stage.World.Clock.Scale);
        var after = camera.WorldToView(hero.Position);
        // The middle of the view is 0.5. The hero starts above and to the right of it, must come
        // at least 0.03 closer on both axes, and may overshoot only as far as 0.4.
        Assert.InRange(after.X, 0.4f, before.X - 0.03f);
        Assert.InRange(after.Y, 0.4f, before.Y - 0.03f);
    }

    /// <summary>
    /// The smallest possible Grip: it goes wherever Held says, so its position shows what Grip
    /// works out.
    /// </summary>
    private sealed class Stone : Grip
    {
        protected override void OnPull() => Transform.Position = Held;
    }

    [Fact]
    public void WhatOneTakesStaysInTheHandAsItWasTaken()
    {
        using var stage = new Stage();
        stage.World.Create<Camera>("Camera").Transform.Position = new(0, 0, -10);
        var stone = stage.World.Create<SphereCollider>("Stone").Object.Add<Stone>().Transform;
        var eye = stage.World.MainCamera!;
        Vector2 On(float x) => eye.WorldToScreen(new(x, 0, 0)).AsVector2();
        // Taken 0.3 beside its middle and pulled by 1, the stone ends at 1 and not at 1.3: the
        // distance between finger and middle is kept.
        stage.Drag(On(0.3f), On(1.3f));
        Assert.Equal(1, stone.Position.X, 0.01f);
        // Nor does it leave the picture with a mouse.
        stage.Drag(On(1), new(3000, 640));
        // The pointer ends far outside a screen 720 wide, but the stone stops near the right edge.
        Assert.InRange(eye.WorldToScreen(stone.Position).X, 650, 720);
    }

    [Fact]
    public void NobodyFindsTheOneThatWasDestroyed()
    {
        using var stage = new Stage();
        using var _ = stage.World.Use();
        var stone = stage.World.Create<Stone>("Stone");
        Only<Stone>.Instance = stone;
        Assert.Same(stone, Only<Stone>.Instance);
        stone.Object.DestroyNow();
        // The static holder still had the stone a moment ago; once destroyed it must read as null,
        // so callers need no check of their own.
        Assert.Null(Only<Stone>.Instance);
    }

    /// <summary>It goes with the first right touch, and soon after any other one. When nothing right happens, it is there again.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void AHintIsThereWhenItIsNeeded(bool isRight)
    {
        using var stage = new Stage();
        var signs = stage.World.Create<GameSigns>("Signs");
        var hand = stage.World.Create("Hand");
        signs.Hint = "Tap them";
        signs.Hand = hand;
        stage.Seconds(20);
        var hint = stage.World.Find("Hint")!.Get<CanvasGroup>()!;
        Assert.Equal(1, hint.Opacity);
        stage.Press(360, 640);
        if (isRight) GameSigns.HideHint(stage.World);
        stage.Seconds(1);
        Assert.Equal((isRight ? 0 : 1, !isRight), (hint.Opacity, hand.IsActive));
        stage.Seconds(5);
        Assert.False(hand.IsActive);
        Assert.Equal(0, hint.Opacity);
        stage.Until(() => hint.Opacity == 1, 9, "the hint again");
        stage.Until(() => hint.Opacity == 0, 6, "its end");
        // Ten seconds are longer than the nine within which it had to come back above, so silence
        // here means that it stays away.
        GameSigns.HideHint(stage.World, forGood: true);
        stage.Seconds(10);
        Assert.Equal(0, hint.Opacity);
    }

    /// <summary>It may be shown late in a frame, when nothing starts any more before the picture.</summary>
    [Fact]
    public void APillFitsItsWordsFromTheFirstPictureOn()
    {
        using var stage = new Stage();
        var pill = stage.World.Create("Pill", null, typeof(Rectangle), typeof(SnugPill));
        // Switched off while the words are put in, so that switching it on is the moment at which
        // it has to measure them.
        pill.SetActive(false);
        var words = stage.World.Create("Words", pill.Transform, typeof(Text)).Get<Text>()!;
        words.Content = "Hold to pull";
        pill.SetActive(true);
        // No frame has run since SetActive, so the width must already be right: that of the words
        // and 88 more.
        Assert.Equal(words.PreferredWidth + 88, ((Rectangle)pill.Transform).Size.X, 0.01f);
    }
}
