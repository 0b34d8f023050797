/*
 * Tests the parts of a battle that can be seen on the stage: the choice of layout, talking
 * bubbles, hero nodes, floating numbers, pictures taken by cameras and the veil that dims the
 * ground. xUnit makes a new instance of the class for every case, so each has its own SmallBattle,
 * which Dispose ends. Tests enter the battle's world with Use() before they make objects in it,
 * and let time pass by asking the stage for frames. SmallBattle switches the dim and move effects
 * off in static settings, so a test that needs one switches it on after the battle is made.
 */
using Zuz.Battle;

namespace Tests.Battle;

/// <summary>
/// Tests of one collection do not run side by side. They share static state such as Config and
/// BattleEvent, which parallel battles would change under each other.
/// </summary>
[Collection("client")]
public sealed class StageTests : IDisposable
{
    private readonly SmallBattle battle = new();

    public void Dispose() => battle.Dispose();

    /// <summary>
    /// A mark is a place, six for each side. In the third row the first side has two taken among
    /// its first three places and one among the rest, which F2B1 matches, and the other side has
    /// two, which S2 matches. In the second row the same first side gets F3B3, because the other
    /// side is full and no other listed name has room for six there.
    /// </summary>
    [Theory]
    [InlineData("111000 111000", "a_S3_S3_x")]
    [InlineData("110100 111111", "a_F3B3_F3B3_x")]
    [InlineData("110100 110000", "a_F2B1_S2_x")]
    [InlineData("111111 000000", "a_F3B3_F3B3_x")]
    public void AStageLeavesFewPlacesEmpty(string taken, string expected)
    {
        using var _ = battle.Use();
        // The last name does not follow the pattern of the others. It must be passed over without
        // an exception, and without making the choice fall back to the default.
        var stages = new BattleLayoutDirectory { directory = "stages", names = ["a_S3_S3_x", "a_F3B3_F3B3_x", "a_F2B1_S2_x", "not readable"],
            defaultName = "usual" };
        // The space is there for the reader; without it the twelve marks become twelve flags.
        bool[] layout = [.. taken.Where(mark => mark != ' ').Select(mark => mark == '1')];

        Assert.Equal($"stages/{expected}.prefab", stages.SelectBattleLayout(layout, new(1)));
        // With no names to choose from, the default comes back as it is written, without ".prefab"
        // added.
        Assert.Equal("usual", new BattleLayoutDirectory { defaultName = "usual" }.SelectBattleLayout(layout, new(1)));
    }

    /// <summary>
    /// The three names differ in their first letter alone, so no fit can prefer one and the dice
    /// must choose. With twenty fair draws, one of the three would be missing about once in a
    /// thousand seeds; seed 5 is fixed, so the result does not vary from run to run.
    /// </summary>
    [Fact]
    public void AmongEqualStagesTheSeedDecides()
    {
        using var _ = battle.Use();
        var stages = new BattleLayoutDirectory { names = ["a_S3_S3_x", "b_S3_S3_x", "c_S3_S3_x"] };
        var layout = new bool[12];
        string[] Choose(int seed)
        {
            // One set of dice serves the twenty draws. Made anew for each draw, it would start
            // from the same seed and name the same stage every time.
            var dice = new BattleRandom(seed);
            return [.. Enumerable.Range(0, 20).Select(_ => stages.SelectBattleLayout(layout, dice))];
        }

        Assert.Equal(Choose(5), Choose(5));
        Assert.Equal(3, Choose(5).Distinct().Count());
    }

    /// <summary>
    /// The bubble must grow around words that are long enough to wrap badly. The test never assigns
    /// bubble.text, so the bubble has to find the Text below it by itself.
    /// </summary>
    [Fact]
    public void ABubbleHasRoomForLongWords()
    {
        var template = new SceneObject("Bubble", typeof(Rectangle), typeof(Image), typeof(BattleTalkingBubble));
        var inner = new SceneObject("Text", typeof(Rectangle), typeof(Text));
        inner.Transform.SetParent(template.Transform);
        ((Rectangle)inner.Transform).Fill(10, 10, 10, 10);
        BattleTalkingBubble bubble;
        using (battle.Use())
        {
            bubble = battle.Stage.World.Instantiate(template).Get<BattleTalkingBubble>()!;
            bubble.manager = battle.Stage.World.Create<BattleTalkingBubbleManager>("Bubbles");
            // The curve stays at 1 for its whole length of 5, so fading has no part in the few
            // frames of this test.
            bubble.manager.style = new() { alpha = Curve.Linear((0, 1), (5, 1)) };
            bubble.Show("Misunderstandings misunderstand misunderstandings misunderstand misunderstandings.");
        }

        // Sizes are read after some frames and not straight after Show, so that the layout has had
        // its turn.
        battle.Stage.Frames(3);
        // The lower limit catches a text without height, which would fit into a bubble of whatever
        // size. The 0.01 allows for rounding.
        Assert.InRange(bubble.text!.PreferredHeight, 1, bubble.text.Rectangle.Height + 0.01f);
    }

    /// <summary>
    /// The size that the bubble works out for its words must agree with what the text itself
    /// measures. A spacing of 1.5 catches a calculation that counts lines but forgets the space
    /// between them.
    /// </summary>
    [Theory]
    [InlineData(1)]
    [InlineData(1.5f)]
    public void ABubbleKnowsHowHighItsLinesAre(float spacing)
    {
        // Thirty-five characters without a space, so lines have to break between characters and
        // not at words.
        const string words = "从来没人往下看从来没人往下看从来没人往下看从来没人往下看从来没人往下看";
        using var _ = battle.Use();
        var bubble = battle.Stage.World.Create<BattleTalkingBubble>("Bubble");
        var text = bubble.text = battle.Stage.World.Create<Text>("Text");
        text.LineSpacing = spacing;
        // The width decides where lines break, so it has to be set before measuring. The height of
        // 20 is just a start and must not show up in the result.
        text.Rectangle.Size = new(bubble.maxWidth, 20);
        // The words reach the text through this call alone, which is why PreferredHeight is read
        // after it.
        var size = bubble.DeterminSize(words);
        Assert.Equal(text.PreferredHeight, size.Y, 0.1f);
        // Two heights that are both wrong could still agree, so the result must also be that of at
        // least two lines.
        Assert.InRange(size.Y, 2 * text.Size, 20 * text.Size);
    }

    /// <summary>
    /// In nodeMap the index is a place and the value a node, with -1 for none. Node 1 already
    /// stands at the taken place 1 and stays. Node 0 stands at place 0, which is empty, and must
    /// move to place 2, which is taken but has no node.
    /// </summary>
    [Fact]
    public void ANodeMovesToWhereSomebodyStands()
    {
        using var _ = battle.Use();
        var template = new SceneObject("Nodes", typeof(BattleActorManager), typeof(BattleLayoutDescriptor));
        var manager = template.Get<BattleActorManager>()!;
        for (var i = 0; i < 2; i++)
        {
            var node = new SceneObject($"Node {i}", typeof(BattleActorNode));
            node.Transform.SetParent(template.Transform);
            manager.nodeList.Add(node.Get<BattleActorNode>());
        }

        // The front row has nodes for its first two places, but the second and third are taken.
        template.Get<BattleLayoutDescriptor>()!.nodeMap = [0, 1, -1, -1, -1, -1, -1, -1, -1, -1, -1, -1];
        // From here on manager belongs to the copy in the world. The template has to be complete
        // before this, as nodes added to it later would not be in the copy.
        manager = battle.Stage.World.Instantiate(template).Get<BattleActorManager>()!;
        manager.RemapNodePosition([false, true, true, .. new bool[9]]);

        Assert.Equal([1, 2], manager.nodes.Keys.Order());
        // The node must be filed under its new place and also know that place itself.
        Assert.Equal((manager.nodeList[0], 2), (manager.nodes[2], manager.nodes[2].Position));
    }

    /// <summary>
    /// The hero is attached while the page is still inactive, and the result is read right after
    /// the page is switched on, with no frame between. A window of 2 by 2 around a hero of size 1
    /// gives a scale of 2, and the hero's material must carry the window's stencil bit.
    /// </summary>
    [Fact]
    public void AHeroIsFittedIntoAWindowBeforeItsPageIsSeen()
    {
        using var _ = battle.Use();
        var page = battle.Stage.World.Create("Page");
        page.SetActive(false);
        var window = battle.Stage.World.Create<UIActorNode>("Window", page.Transform);
        window.flags = BattleActorNode.Flag.ManualBound;
        window.bounds = Bounds.Around(default, new(2, 2, 0));
        var hero = battle.Stage.World.Create("Hero", page.Transform, typeof(SpriteRenderer), typeof(CardConfig));
        hero.Get<CardConfig>()!.size = Vector2.One;
        window.AttachActor(hero);
        page.SetActive(true);
        Assert.Equal((2, window.StencilBit), (hero.Transform.LocalScale.X, hero.Get<SpriteRenderer>()!.Material!.Stencil.Reference));
    }

    /// <summary>
    /// Shortening starts at 100000, keeps the sign and the space after it, and cuts instead of
    /// rounding: 2500000 becomes 2m. A million is still written as 1000k. A number that follows a
    /// word stays as it is.
    /// </summary>
    [Theory]
    [InlineData("-99999", "-99999")]
    [InlineData("-100000", "-100k")]
    [InlineData("+1000000", "+1000k")]
    [InlineData("- 2500000", "- 2m")]
    [InlineData("Level 120000", "Level 120000")]
    public void LongNumbersAreShortened(string text, string expected)
    {
        using var _ = battle.Use();
        var texts = battle.Stage.World.Create<BattleFloatTextManager>("Texts");
        List<double> numbers = [];

        Assert.Equal(expected, texts.FormatByUnits(text, ref numbers));
    }

    /// <summary>
    /// Three digits are a short form of six. Since FFF and an unknown word both end as white, the
    /// count of logged errors is what tells them apart.
    /// </summary>
    [Theory]
    [InlineData("FF0000", 0xFF0000, 0)]
    [InlineData("FFF", 0xFFFFFF, 0)]
    [InlineData("scarlet", 0xFFFFFF, 1)]
    public void AColourThatThereIsNotIsToldAndWhite(string written, int color, int errors)
    {
        using var log = new LogProbe("is no colour");
        Assert.Equal((Color.Rgb(color), errors), (new BattleFloatText().HexToColor(written), log.Texts.Count));
    }

    /// <summary>
    /// The clip moves the position and has no curve for the scale, so the 1.5 of the style must
    /// survive the updates.
    /// </summary>
    [Fact]
    public void ANumberKeepsItsSizeWhenItsMotionHasNone()
    {
        using var _ = battle.Use();
        var world = battle.Stage.World;
        var number = world.Create("Number", null, typeof(Rectangle));
        // Bind is given the number and not this child, so it has to find the moved part below it.
        var moved = world.Create("Tween", number.Transform, typeof(Rectangle)).Transform;
        world.Create("Text", moved, typeof(Text));
        var rises = new Clip("rises", 1).Add("", "Position", null, Curve.Linear((0, 0), (1, 60)));
        var text = new BattleFloatText();
        text.Bind([new() { animation = rises, scale = new(1.5f) }], number, world.Create("Hero").Transform, ["-5"], false, null, null, 0, default, null);
        // No manager owns this text, so the test has to drive its updates by hand.
        for (var i = 0; i < 30; i++) text.Update(Stage.UsualFrame, null);
        Assert.Equal(1.5f, moved.LocalScale.X);
    }

    /// <summary>The picture of a state stands before its word, that which a style always has behind it.</summary>
    [Theory]
    [InlineData("buff", "Poison#drop", true)]
    [InlineData("crit", "-5", false)]
    public void APictureStandsBesideItsText(string style, string words, bool isFirst)
    {
        // Both cases lead to the picture "drop": the first names it after the "#" in the words,
        // the second gets it from its style. In the template the text comes before the icon, so
        // the row has to be reversed for the picture to stand first.
        using var _ = battle.Use();
        var world = battle.Stage.World;
        var template = new SceneObject("Texts", typeof(BattleFloatTextManager));
        var line = Below(Below(template, "FloatText", typeof(Rectangle)), "Tween", typeof(RowLayout));
        Below(line, "Text", typeof(Text));
        Below(line, "Icon", typeof(Image));
        var texts = world.Instantiate(template).Get<BattleFloatTextManager>()!;
        texts.styles = new() { stylesmap = { ["buff"] = new(), ["crit"] = new() { identifyingName = "drop" } } };
        texts.identifySet = new() { identifyingMap = { ["drop"] = new() } };

        texts.FloatText(style, words, world.Create("Hero").Transform, 0, false, default, null, null);
        var row = texts.textList.First!.Value.animated!;
        Assert.Equal((isFirst, true), (row.Get<RowLayout>()!.IsReversed, row.GetBelow<Image>(true)!.Enabled));

        // Gives back the new child, so that calls can be nested to build a chain of objects.
        static SceneObject Below(SceneObject parent, string name, Type kind)
        {
            var made = new SceneObject(name, kind);
            made.Transform.SetParent(parent.Transform, false);
            return made;
        }
    }

    /// <summary>
    /// Both cards ask for a picture before a frame has been drawn. With a single target the second
    /// would take the place of the first, so there must be a camera for each picture, in the order
    /// of asking.
    /// </summary>
    [Fact]
    public void TwoCardsThatFlyAtTheSameTimeHaveAPictureEach()
    {
        using var _ = battle.Use();
        Zuz.Base.Config.EnableMoveAttackBehaviour = true;
        var world = battle.Stage.World;
        var drawing = battle.Stage.World.Drawing;
        var pictures = world.Create<NodeSnapshotManager>("Pictures");
        pictures.snapshotCamera = world.Create<Camera>("Camera", pictures.Transform);
        pictures.snapshotCamera.Enabled = false;
        var plane = new Mesh { Positions = [new(0, 0, 0), new(0, 1, 0), new(1, 1, 0), new(1, 0, 0)], Triangles = [0, 1, 2, 0, 2, 3] };
        plane.Apply();
        // The collection expression runs the query at once, so both snapshots are ordered before
        // the cameras are looked at.
        Texture?[] wanted = [.. battle.Heroes(1, 2).Player.roles.Values.Select(role =>
        {
            var frame = world.Create<MeshRenderer>("Frame", role.node!.Transform);
            frame.Mesh = plane;
            role.node.Frame = frame.Object;
            return pictures.Snapshot(role.node, false)!.renderTexture;
        })];
        Assert.Equal(wanted, drawing.Ordered.Select(camera => camera.Target));

        // Once the cameras have been listed and a frame has passed, those made just for the
        // pictures must be gone and the manager's own must be left.
        foreach (var camera in drawing.Ordered) drawing.List(camera, new());
        battle.Stage.Frames();
        Assert.Equal([pictures.snapshotCamera], world.FindAll<Camera>(true));
    }

    /// <summary>
    /// Pictures ordered from one camera wait in line: its target is the first, then the second,
    /// then null, which is the screen.
    /// </summary>
    [Fact]
    public void ACameraThatTakesTwoPicturesShowsTheScreenAgain()
    {
        using var _ = battle.Use();
        var world = battle.Stage.World;
        var tool = new RenderObjectTool();
        var camera = world.Create<Camera>("Camera");
        RenderTexture?[] pictures = [.. new[] { "first", "second" }.Select(name => tool.RenderToTexture(null, name, 8, 8, camera))];
        List<Texture?> taken = [];
        for (var i = 0; i < 3; i++)
        {
            // The target is noted before the camera is listed, as drawing moves it on to the next.
            taken.Add(camera.Target);
            world.Drawing.List(camera, new());
            battle.Stage.Frames();
        }

        Assert.Equal([.. pictures, null], taken);
        // Asked twice for the same name before it is drawn, the camera must point at the later
        // texture, here the one of 32 by 32.
        tool.RenderToTexture(null, "first", 16, 16, camera);
        Assert.Same(tool.RenderToTexture(null, "first", 32, 32, camera), camera.Target);
    }

    /// <summary>
    /// The cameras lose their targets at ClearBattle, so the textures cannot be asked afterwards
    /// whether they were freed. Streams are hung on them instead: a disposed MemoryStream answers
    /// false to CanRead.
    /// </summary>
    [Fact]
    public void AStageThatWaitsForItsNextFightKeepsNoPictureOfTheGround()
    {
        using var _ = battle.Use();
        var world = battle.Stage.World;
        var hub = battle.Player.hub!;
        var ground = world.Create<BattleGroundPicture>("Ground", hub.Transform);
        hub.battleCamera = world.Create<Camera>("Camera");
        ground.shown = world.Create<SpriteRenderer>("Picture");
        ground.eyes = [world.Create<Camera>("Land"), world.Create<Camera>("Floor")];
        hub.NotifyBattleBegin();
        Assert.All(ground.eyes, eye => Assert.NotNull(eye.Target));
        MemoryStream[] onCard = [new(), new()];
        ground.eyes[0].Target!.Shown = onCard[0];
        ground.shown.Sprite!.Texture!.Shown = onCard[1];
        battle.Player.ClearBattle();
        Assert.All(ground.eyes, eye => Assert.Null(eye.Target));
        Assert.All(onCard, place => Assert.False(place.CanRead));
    }

    /// <summary>
    /// The veil darkens evenly to 0.75. After 11 of 12 frames that makes about 0.69, which lies
    /// within the range below, and the twelfth frame must reach the end exactly.
    /// </summary>
    [Fact]
    public void TheVeilFallsInTwelveFramesAndStaysWhileAnybodyIsLit()
    {
        using var _ = battle.Use();
        Zuz.Base.Config.EnableDimEffect = true;
        var player = battle.Heroes(1, 2).Player;
        player.dimPlaneRenderer!.SetBattlePlayer(player);
        var veil = player.Transform.Find("DimPlane")!.Get<SpriteRenderer>()!;
        EpisodeDim Light(uint id) =>
            new() { player = player, dimRenderer = player.dimPlaneRenderer, operation = EpisodeDim.Operation.Light, targetIdList = [id] };
        var first = Light(1);
        var second = Light(2);

        first.Play(false);
        battle.Stage.Frames(11);
        Assert.InRange(veil.Color.A, 0.6f, 0.74f);
        battle.Stage.Frames();
        Assert.Equal(0.75f, veil.Color.A);

        // One light ends and the other begins with no frame between. The veil must not brighten
        // meanwhile, and only hero 2 may remain in the set of those lit.
        first.Stop();
        second.Play(false);
        battle.Stage.Frames(30);
        Assert.Equal((0.75f, true), (veil.Color.A, veil.Enabled));
        Assert.Equal([2u], player.lightTargetsSet);
        second.Stop();
        battle.Stage.Frames(14);
        Assert.False(veil.Enabled);

        first.Play(false);
        battle.Stage.Frames(30);
        // With the hub inactive the veil cannot fade over time, so Stop has to remove it at once;
        // no frame passes before the check.
        player.hub!.Object.SetActive(false);
        first.Stop();
        Assert.False(veil.Enabled);

        // Hidden while it goes, it goes on when it is back.
        player.hub.Object.SetActive(true);
        first.Play(false);
        battle.Stage.Frames(30);
        first.Stop();
        // Five frames into the fade the player goes off and on again, and the fade must still come
        // to its end.
        battle.Stage.Frames(5);
        player.Object.SetActive(false);
        player.Object.SetActive(true);
        battle.Stage.Frames(14);
        Assert.False(veil.Enabled);
    }

    /// <summary>The last skill ends together with its fight, and the veil takes a while to go.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(5)]
    public void TheNextOpponentsDoNotComeInTheDark(int frames)
    {
        using var _ = battle.Use();
        Zuz.Base.Config.EnableDimEffect = true;
        var player = battle.Heroes(1, 2).Player;
        battle.Skill(1, 0.5f, null);
        // The light starts with the skill and has to be added before Play.
        player.episodes[0].AppendDimEpisode(new EpisodeDim
            { player = player, dimRenderer = player.dimPlaneRenderer, operation = EpisodeDim.Operation.Light, targetIdList = [1] }, 0);
        player.Play();
        battle.Stage.Until(() => battle.Seen[^1] == "BattleEnd", 2, "the end");
        // With 0 frames the field is cleared just as the fight ends, with 5 while the veil is
        // still on its way out.
        battle.Stage.Frames(frames);
        player.ClearBattleRightPals();
        battle.Stage.Frames(20);
        Assert.Equal(0, player.Transform.Find("DimPlane")!.Get<SpriteRenderer>()!.Color.A);
    }
}
