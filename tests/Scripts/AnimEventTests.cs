/*
 * Runs animation moments and mesh page animation on a small stage and checks what is heard or
 * shown afterwards. The clip tests hang callbacks on a state called attack, let the stage run and
 * read the shared list of heard words, which Take empties between checks. The page test looks at
 * meshes and frame indices instead, and the touch test collects what a registered handler is told
 * about overlapping balls. Groups of ActionInfoList are static, so the page test clears them
 * before and after its work.
 */
using Tests.Physics;
using Zuz.Script;

namespace Tests.Scripts;

[Collection("client")]
public sealed class AnimEventTests : IDisposable
{
    private readonly Stage stage = new();
    /// <summary>
    /// Fighters share this one clip, whose moments come round again after a second: a moment at
    /// 0.25 that is added when 0.7 seconds have passed is heard at 1.25, before those at 0.5 are
    /// heard again at 1.5.
    /// </summary>
    private readonly Clip clip = new("attack", 1, true);
    private readonly List<string> heard = [];

    public void Dispose() => stage.Dispose();

    private AnimEventListener Fighter(string name)
    {
        var made = stage.World.Create(name);
        made.Add<Animator>().Controller = new() { States = [new("attack", clip)] };
        return AnimEventListener.Get(made)!;
    }

    private string Take()
    {
        var all = string.Join(' ', heard);
        heard.Clear();
        return all;
    }

    [Fact]
    public void EachFigureHasItsOwnMomentsInASharedClip()
    {
        var first = Fighter("first");
        var second = Fighter("second");
        Assert.True(first.AddEvent("attack", 0.5f, () => heard.Add("first")));
        Assert.True(first.AddEvent("attack", 0.5f, () => heard.Add("also")));
        stage.Seconds(0.7f);
        Assert.Equal("first also", Take());
        Assert.True(second.AddEvent("attack", 0.25f, () => heard.Add("second")));
        stage.Seconds(1);
        Assert.Equal("second first also", Take());
        Assert.Same(first, AnimEventListener.Get(first.Object));
        // The clip lives on when figures come and go.
        Assert.Empty(clip.Events);

        using var log = new LogProbe("not found");
        Assert.False(first.AddEvent("dance", 0, () => { }));
        Assert.Equal(["not found animation clip #dance# on GameObject #first#"], log.Texts);
    }

    [Fact]
    public void MomentsAreRemovedByTheBeginningOfTheirTime()
    {
        var fighter = Fighter("first");
        foreach (var time in (float[])[0.5f, 0.55f, 0.6f]) fighter.AddEvent("attack", time, () => heard.Add($"{time}"));
        // Times are matched by how they begin when written out: 0.5 also takes 0.55 away, and 0.6
        // stays.
        fighter.RemoveEvent("attack", 0.5f);
        stage.Seconds(1);
        Assert.Equal("0.6", Take());
        fighter.RemoveEvent("attack");
        stage.Seconds(1);
        Assert.Equal("", Take());
    }

    /// <summary>Scripts make units ready while they are hidden.</summary>
    [Fact]
    public void AFigureCanHaveMomentsBeforeItIsSeen()
    {
        // The copy is made from an inactive object, so the listener gets its moment before the
        // figure is first activated.
        var hidden = new SceneObject("hidden", typeof(Animator));
        hidden.Get<Animator>()!.Controller = new() { States = [new("attack", clip)] };
        hidden.SetActive(false);
        var figure = stage.World.Instantiate(hidden);
        Assert.True(AnimEventListener.Get(figure)!.AddEvent("attack", 0.5f, () => heard.Add("seen")));
        figure.SetActive(true);
        stage.Seconds(0.7f);
        Assert.Equal("seen", Take());
    }

    [Fact]
    public void AGroupTurnsItsPagesTogether()
    {
        // A float stops telling neighbouring whole numbers apart at 2^24, so the loop below takes
        // the clock past that many steps before pages turn.
        var pages = Enumerable.Range(0, 5).Select(_ => (EngineObject?)new Mesh()).ToList();
        // The client has been open for three days.
        for (var frame = 0; frame <= 1 << 24; frame++) stage.World.Clock.Advance(0);
        // A page that was open before may have had the same.
        ActionInfoList.ClearGroup();
        ActionInfoList.AddGroupId(1);
        var members = Enumerable.Range(0, 3).Select(_ =>
        {
            var member = stage.World.Create<ActionInfoList>("Member");
            member.Object.Add<MeshRenderer>();
            member.playingFrames = pages;
            member.isPlayBySelf = true;
            member.perFrameTime = 0.04f;
            member.groupId = 1;
            member.enableGroupAction = true;
            return member;
        }).ToArray();
        // 0.1 seconds at 0.04 a page make two whole pages, so the members show page 2.
        stage.World.Step(0.1f);
        Assert.All(members, member => Assert.Same(pages[2], member.Get<MeshRenderer>()!.Mesh));
        // What was left of the time is dropped, and a step over the end leads to the first page.
        stage.World.Step(0.05f);
        Assert.Equal(3, members[0].frameIndex);
        stage.World.Step(0.1f);
        Assert.Equal(0, members[0].frameIndex);

        stage.World.Step(0.1f);
        // The index stands at 2 here, beyond a list cut to two pages; the next step must land on
        // page 0 and not read past the end.
        foreach (var member in members) member.playingFrames = pages[..2];
        stage.World.Step(0.05f);
        Assert.Same(pages[0], members[0].Get<MeshRenderer>()!.Mesh);
        ActionInfoList.ClearGroup();
    }

    [Fact]
    public void OnlyTouchesThatMatterAreTold()
    {
        var unit = Toy.Block(stage.World, false, Vector3.Zero, Vector3.One, true).Object;
        var list = unit.Add<ActionInfoList>();
        unit.Tag = "ours";
        list.RegisterMemberEventHandler((name, runner, target, organ, contact, collider) =>
            heard.Add($"{name} {target.Name} {(organ == null ? "plain" : organ!.componentSet[0].componentType)} {contact is null}"));
        list.isTriggerTeam = true;
        list.excludeTriggerOrganTypes = ["Wall"];
        foreach (var (name, tag, kind) in ((string, string, string?)[])[("friend", "ours", null), ("enemy", "theirs", null), ("tower", "", "Tower"),
            ("wall", "", "Wall")])
        {
            // The organ sits on the parent while the ball carries the collider, so it has to be
            // looked up above the touched object.
            var parent = stage.World.Create("parent");
            if (kind is not null) parent.Add<OrganBaseComponent>().componentSet.Add(new() { componentType = kind });
            var ball = Toy.Ball(stage.World, false, Vector3.Zero).Object;
            ball.Name = name;
            ball.Tag = tag;
            ball.Transform.SetParent(parent.Transform);
            ball.Get<Body3D>()!.Kind = BodyKind.Kinematic;
        }

        stage.Frames(3);
        // The friend shares the unit's tag and the wall's type is excluded, which leaves two.
        // Sorting makes the check independent of the order in which physics reports them.
        Assert.Equal(["OnTriggerEnter enemy plain True", "OnTriggerEnter tower Tower True"], heard.Order());
    }
}
