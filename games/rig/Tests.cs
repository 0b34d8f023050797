/*
 * Plays levels of the rig game in a test host and checks how they end and how their pieces behave.
 * Each test starts its own host and level, so nothing but the level count is shared. Moves are
 * made by RigPage.Put with a written step, by pointer input, or by calling game objects directly,
 * mostly within World.Use(). Time passes only when a test lets it, through Seconds, Until or the
 * stage's frames. The end of a level is read from host.Heard, whose first entry begins with
 * "Finish True" or "Finish False".
 */
using Client.Games;
using DiviveZeri.JaroHostageRig;

namespace Tests.Games;

/// <summary>
/// Tests of one xUnit collection do not run in parallel with each other, so these never overlap
/// with other tests in "client".
/// </summary>
[Collection("client")]
public class RigTests
{
    /// <summary>
    /// Taken from the page itself, so a level added there is covered by the tests that run over all
    /// levels without a change here.
    /// </summary>
    private static readonly int Count = new RigPage().Levels;

    /// <summary>
    /// One row for each level, counted from 1 as host.Play expects, not from 0.
    /// </summary>
    public static IEnumerable<TheoryDataRow<int>> Levels => Enumerable.Range(1, Count).Select(level => new TheoryDataRow<int>(level));

    /// <summary>What the page's winner does, and an idle player who sees the fuse burn down.</summary>
    [Theory]
    [MemberData(nameof(Levels))]
    public void TheRightPiecesFreeTheHostage(int level)
    {
        using var host = new TestHost(HostageRigEnter.Instance);
        var player = host.Play(level);
        // The order matters: solution is a sequence, and a later step may build on what an earlier
        // one has joined.
        foreach (var step in player.Find<SampleQuibLevel>().solution) RigPage.Put(player, step);
        // The win is not immediate: SampleQubLevel wants everybody well until its timer reaches 1,
        // so the test waits for the message instead of looking at once.
        player.Until(() => host.Heard.Count > 0, 20, "the end");
        Assert.StartsWith("Finish True", host.Heard[0]);
    }

    /// <summary>
    /// Without a single move each level must be lost by itself. The limit is wider than for a
    /// solved level, 45 against 20, because the whole fuse has to burn down.
    /// </summary>
    [Theory]
    [MemberData(nameof(Levels))]
    public void IdlePlayersLose(int level)
    {
        using var host = new TestHost(HostageRigEnter.Instance);
        var player = host.Play(level);
        player.Until(() => host.Heard.Count > 0, 45, "the end");
        Assert.StartsWith("Finish False", host.Heard[0]);
    }

    /// <summary>
    /// While one piece is held, a second pointer presses and releases on another piece. Neither may
    /// change what is dragged; only the first pointer's release ends the drag.
    /// </summary>
    [Fact]
    public void ASecondFingerTakesNothing()
    {
        using var host = new TestHost(HostageRigEnter.Instance);
        var player = host.Play(2);
        // UIInputMgr ignores a touch during the first 0.4 seconds of a level, so a press made at
        // once would take nothing.
        player.Seconds(1);
        var fingers = player.World.Input;
        var hand = player.Find<UIInputMgr>();
        var pieces = player.Find<SampleQuibLevel>().Object.GetAllBelow<Ele2_Draggable>();
        var first = player.PointOf(pieces[0].Grip);
        var second = player.PointOf(pieces[1].Grip);
        fingers.PointerDown(first);
        player.Seconds(0.1f);
        fingers.PointerDown(second, 1);
        player.Seconds(0.1f);
        fingers.PointerUp(second, 1);
        player.Seconds(0.1f);
        // Checked after the second finger has come and gone, so this covers both its press and its
        // release.
        Assert.Equal(pieces[0], hand.dragging);
        fingers.PointerUp(first);
        player.Seconds(0.1f);
        Assert.Null(hand.dragging);
    }

    /// <summary>A balloon is laid on a hat as people do it: by its middle, or by its knob.</summary>
    [Theory]
    [InlineData(1.2f)]
    [InlineData(-0.1f)]
    public void ABalloonHoldsWhereItIsLaid(float height)
    {
        using var host = new TestHost(HostageRigEnter.Instance);
        using var log = new LogProbe("Exception");
        var player = host.Play(1);
        player.Seconds(1);
        var knob = player.Find("Balloon A").Get<Ele2_Magnet>()!;
        var hat = player.Find("Spy Hat");
        // The finger ends on the hat in both cases, but the knob does not. Taken 1.2 above its
        // knob, the balloon arrives with the knob about 1.2 below the hat, and only the last check
        // in UIInputMgr.Leave, which looks from the knob towards the finger, bridges that gap. At
        // -0.1 the knob is almost under the finger.
        player.Drag(0.3f, player.PointOf(knob.Transform.Position + new Vector3(0, height, 0)), player.PointOf(hat.Position));
        player.Seconds(0.5f);
        Assert.Equal(hat.Get<Ele2_Magnet>(), knob.otherMagAbsorbed);
        // The next touch is not lost over it.
        Assert.Null(player.Find<UIInputMgr>().ped);
        Assert.Empty(log.Texts);
    }

    /// <summary>Whatever is pulled wherever: nothing flies out of the room, and chance frees nobody in most levels.</summary>
    [Fact]
    public void RandomPlayBreaksNothing()
    {
        // Levels that chance has won; they are judged together at the end, since a few such wins
        // are allowed.
        var wins = new List<int>();
        for (var level = 1; level <= Count; level++)
        {
            using var host = new TestHost(HostageRigEnter.Instance);
            var player = host.Play(level);
            // Seeded with the level number, so a level gets the same draws in each run and a
            // failure can be repeated.
            var dice = new Dice((ulong)level);
            for (var i = 0; i < 12 && host.Heard.Count == 0; i++)
            {
                // Asked for again in each round, because earlier moves can change which pieces are
                // there.
                var pieces = player.Find<SampleQuibLevel>().Object.GetAllBelow<Ele2_Draggable>();
                if (pieces.Length == 0) break;
                player.Drag(0.4f, player.PointOf(dice.Pick(pieces).Grip), player.PointOf(new Vector3(dice.Range(-4f, 4f), dice.Range(-4.5f, 5.5f), 0)));
                player.Seconds(0.4f);
                // The bounds lie outside the area that the drags aim at: targets reach 4 sideways
                // and from -4.5 to 5.5 in height, while bodies may be up to 5 sideways and between
                // -6 and 7.
                foreach (var body in player.Find<SampleQuibLevel>().Object.GetAllBelow<Body>())
                    Assert.True(MathF.Abs(body.Transform.Position.X) < 5 && body.Transform.Position.Y is > -6 and < 7,
                        $"level {level}: {body} is at {body.Transform.Position}");
            }

            // A level that has not ended after twelve drags has an empty list, fails the pattern
            // and does not count as a win.
            if (host.Heard is [var end, ..] && end.StartsWith("Finish True")) wins.Add(level);
        }

        // Whole-number division rounds down: of 14 levels, chance may win 4.
        Assert.True(wins.Count <= Count / 3, $"Chance wins {string.Join(", ", wins)}.");
    }

    /// <summary>
    /// Each row is one wrong move and the harm it must cause. Steps are written like those of a
    /// solution: a piece, then "&gt;", then the name of a place or its coordinates. "Wait&gt;20"
    /// moves no piece.
    /// </summary>
    [Theory]
    [InlineData(2, "Balloon B>Ring 1", Harm.Soaking)]
    [InlineData(3, "Rope A>-1.9,-2.6", Harm.Blow)]
    [InlineData(6, "Wait>20", Harm.Blast)]
    [InlineData(9, "Launcher>-3,-3.29", Harm.Blow)]
    public void MistakesLose(int level, string step, Harm harm)
    {
        using var host = new TestHost(HostageRigEnter.Instance);
        var player = host.Play(level);
        RigPage.Put(player, step);
        player.Until(() => host.Heard.Count > 0, 8, "the end");
        Assert.StartsWith("Finish False", host.Heard[0]);
        // The cause is checked as well as the loss, or a level lost in some other way would pass.
        Assert.Equal(harm, player.Find<Ele_Hostage>().harm);
    }

    /// <summary>
    /// Puts the hostage right onto the danger instead of playing up to it, so only the contact is
    /// tested, apart from how a level could lead there.
    /// </summary>
    [Theory]
    [InlineData(8, "Fire", Harm.Fire)]
    [InlineData(11, "Spikes", Harm.Spikes)]
    [InlineData(4, "Campfire", Harm.Fire)]
    public void NobodyTouchesWhatBurnsOrPricks(int level, string danger, Harm harm)
    {
        using var host = new TestHost(HostageRigEnter.Instance);
        var player = host.Play(level);
        var hostage = player.Find<Ele_Hostage>();
        hostage.Transform.Position = Find(player, danger).Transform.Position;
        player.Seconds(0.2f);
        Assert.Equal(harm, hostage.harm);
    }

    [Fact]
    public void SawsPrickBalloons()
    {
        using var host = new TestHost(HostageRigEnter.Instance);
        var player = host.Play(7);
        RigPage.Put(player, "Balloon A>Thief Hat");
        var thief = Find(player, "Thief").Get<Ele_Spy>()!;
        // Shows that the balloon has put him out of action first. Otherwise the wait below would
        // be fulfilled at once, without any saw.
        Assert.False(thief.isLive);
        player.Until(() => thief.isLive, 5, "the saw");
    }

    /// <summary>The saw is about to give him his guard back.</summary>
    [Fact]
    public void NobodyIsGladTooSoon()
    {
        using var host = new TestHost(HostageRigEnter.Instance);
        var player = host.Play(7);
        player.Seconds(1);
        RigPage.Put(player, "Powder>1.6,0>1.95,-3.4");
        RigPage.Put(player, "Balloon A>Thief Hat");
        var friend = player.Find<Ele_Hostage>();
        // His own condition is already met here, yet the clip must still be the scared one: being
        // well at this moment is not enough to look glad.
        Assert.True(friend.isWin);
        Assert.Equal("scared", friend.ani!.Clip!.Name);
    }

    /// <summary>Although the first balls fall short where nobody has done anything yet.</summary>
    [Fact]
    public void TheFirstBallShowsThatABoardHangsRight()
    {
        using var host = new TestHost(HostageRigEnter.Instance);
        var player = host.Play(13);
        RigPage.Put(player, "Board>Clamp 1");
        player.Until(() => player.Find<Ele_Spy>().isDie, 5, "the first ball");
    }

    /// <summary>Only while they turn: a motor alone is silent, and so is a machine on which somebody works.</summary>
    [Fact]
    public void GearsThatDriveEachOtherAreHeard()
    {
        using var host = new TestHost(HostageRigEnter.Instance);
        var player = host.Play(5);
        player.Seconds(1);
        var teeth = player.Find<GearTrain>().audioSource!;
        // The silence before the gear is placed proves that the sound comes from the joined gears
        // and not from the motor.
        Assert.False(teeth.IsPlaying);
        RigPage.Put(player, "Gear B>Axle 1");
        player.Until(() => teeth.IsPlaying, 2, "the gears");
        var spare = Find(player, "Gear A").Get<Ele2_Draggable>()!;
        // Gear A has no part in the running train; holding it is enough to silence the teeth. The
        // point is given as a function of its grip, so it can be read anew while the gear moves.
        player.Follow(() => player.PointOf(spare.Grip), () => !teeth.IsPlaying, 1);
        player.Until(() => teeth.IsPlaying, 1, "the gears, once the finger is gone");
    }

    /// <summary>A balloon that bursts drops what it carries.</summary>
    [Fact]
    public void ACageComesDownOnItsPrisonerAgain()
    {
        using var host = new TestHost(HostageRigEnter.Instance);
        var player = host.Play(2);
        RigPage.Put(player, "Balloon A>Spy Hat");
        RigPage.Put(player, "Balloon B>Ring 1");
        // The cage has to be off first, so that the harm below can only come from its fall.
        player.Until(() => !player.Find<Ele_Hostage>().isCage, 5, "freedom");
        using (player.World.Use()) Find(player, "Balloon B").Get<Ele_Balloon>()!.Die();
        player.Until(() => player.Find<Ele_Hostage>().harm == Harm.Cage, 3, "the cage");
    }

    /// <summary>
    /// The same gauge is read twice, with only the followed object and its offset changed in
    /// between. The drop from at least 0.95 to at most 0.5 therefore comes from the new point of
    /// measurement.
    /// </summary>
    [Fact]
    public void AGaugeMeasuresFromWhatItFollows()
    {
        using var host = new TestHost(HostageRigEnter.Instance);
        var player = host.Play(2);
        var gauge = player.Find<Ele3_Trigger>();
        player.Seconds(0.2f);
        Assert.InRange(gauge.value, 0.95f, 1);
        gauge.follow = player.Find<Ele_Cage>().Transform;
        gauge.followOffset = new(0, -1, 0);
        player.Seconds(0.2f);
        Assert.InRange(gauge.value, 0.35f, 0.5f);
    }

    /// <summary>
    /// The second name must leave the first clip playing: a name without effect does not stop or
    /// replace what is shown.
    /// </summary>
    [Fact]
    public void PeopleAreMovedByTheNamesOfClips()
    {
        using var host = new TestHost(HostageRigEnter.Instance);
        var player = host.Play(7);
        var thief = Find(player, "Thief").Get<Ele_Spy>()!;
        using var inside = player.World.Use();
        thief.PlayAnim("laugh");
        thief.PlayAnim("swim");
        Assert.Equal("laugh", thief.ani!.Clip!.Name);
    }

    [Fact]
    public void OneShotIsEnough()
    {
        using var host = new TestHost(HostageRigEnter.Instance);
        var player = host.Play(1);
        // Shortens the wait for the shot, so that it falls well within the 90 frames below.
        player.Find<Ele_Spy>().shootTimer = 0.1f;
        // A set, because one splash goes on over many frames: the same source found in 20 frames
        // counts once, while a second source would make the final check fail.
        var heard = new HashSet<SoundSource>();
        for (var frame = 0; frame < 90; frame++)
        {
            host.Stage.Frames();
            heard.UnionWith(player.World.FindAll<SoundSource>().Where(static source => source is { IsPlaying: true, Sound.Name: "splash" }));
        }

        Assert.Equal(Harm.Soaking, player.Find<Ele_Hostage>().harm);
        Assert.Single(heard);
    }

    /// <summary>The finger is still down, and sockets would go on glowing.</summary>
    [Fact]
    public void WhatBurstsInTheHandIsForgotten()
    {
        using var host = new TestHost(HostageRigEnter.Instance);
        var player = host.Play(2);
        player.Seconds(1);
        var balloon = Magnet(player, "Balloon A");
        var ring = Magnet(player, "Ring 1");
        player.World.Input.PointerDown(player.PointOf(balloon.Get<Ele2_Draggable>()!.Grip));
        player.Seconds(0.1f);
        // Pressing has lit the sockets that would take this balloon. Without this check, the dark
        // ring at the end would prove nothing.
        Assert.True(ring.glow!.IsActive);
        using (player.World.Use()) balloon.Get<Ele_Balloon>()!.Die();
        // Time for a fixed update, in which UIInputMgr finds the dragged object inactive and
        // leaves it, which also puts out the glow and forgets the knobs.
        player.Seconds(0.1f);
        Assert.Null(player.Find<UIInputMgr>().dragging);
        Assert.False(ring.glow.IsActive);
    }

    /// <summary>
    /// The joint must end from the socket's side too: hiding the stone frees the balloon, although
    /// nobody has split them.
    /// </summary>
    [Fact]
    public void AStoneThatIsBlownUpLetsItsBalloonGo()
    {
        using var host = new TestHost(HostageRigEnter.Instance);
        var player = host.Play(12);
        RigPage.Put(player, "Balloon A>Ring of Stone");
        var balloon = Magnet(player, "Balloon A");
        Assert.True(balloon.isAbsorbing);
        using (player.World.Use()) player.Find<Ele_Stone>().Hide();
        Assert.False(balloon.isAbsorbing);
    }

    /// <summary>A knob goes to a free socket of its kind, tells both sides, and does not go straight back.</summary>
    [Fact]
    public void MagnetsJoinSplitAndRefuse()
    {
        using var host = new TestHost(HostageRigEnter.Instance);
        var player = host.Play(2);
        var balloon = Magnet(player, "Balloon A");
        var other = Magnet(player, "Balloon B");
        var ring = Magnet(player, "Ring 1");
        // The level starts with the balloon held by its post, which is why there is a partner to
        // read here.
        var post = balloon.otherMagAbsorbed!;
        Assert.Same(balloon, post.otherMagAbsorbed);
        // The ring is free, but the balloon is still held: a knob has to be split before it can
        // join something else.
        Assert.False(balloon.AbsorbTo(ring));
        var told = new List<string>();
        balloon.onSplit += (_, _) => told.Add("knob");
        post.onSplit += (_, _) => told.Add("socket");
        using var inside = player.World.Use();
        balloon.Split(post);
        // The order is part of the rule: the knob's listeners hear of the split before the
        // socket's.
        Assert.Equal(["knob", "socket"], told);
        Assert.Null(post.otherMagAbsorbed);
        // Refused only for a while after the split; the same pair is joined again below, once 1.2
        // seconds have passed.
        Assert.False(balloon.AbsorbTo(post));
        Assert.False(balloon.AbsorbTo(other));
        // Changing the kind leaves a ring that is free but does not match.
        ring.magnetType = EMagnet.Pin;
        Assert.False(balloon.AbsorbTo(ring));
        player.Seconds(1.2f);
        // Called on the socket this time: joining works from either side.
        Assert.True(post.AbsorbTo(balloon));
        player.Seconds(0.5f);
        Assert.True(balloon.IsAttached);
        // What has burst holds nobody any more.
        other.Get<Ele_Balloon>()!.Die();
        Assert.False(other.AbsorbTo(Magnet(player, "Spy Hat")));
    }

    /// <summary>What hangs together is known, its hinges tell what they hold, and one that has to hold too much lets go.</summary>
    [Fact]
    public void HingesTellTheirLoadAndSnap()
    {
        using var host = new TestHost(HostageRigEnter.Instance);
        var player = host.Play(6);
        RigPage.Put(player, "Balloon A>Left");
        var balloon = Magnet(player, "Balloon A");
        var yoke = Magnet(player, "Yoke");
        var record = balloon.Get<ConnectInfo>()!;
        // The list holds everything joined to the piece, directly or through others, and ends with
        // the piece itself. The yoke's own list below likewise ends with the yoke.
        Assert.Equal(["Yoke", "Post of Yoke", "Balloon A"], record.GetConnectedJointUpdate.Select(static one => one.Object.Name));
        // It pulls up with 8 times its weight.
        Assert.InRange(record.MaxForce(), 70, 90);
        // Below the 70 to 90 measured above, so the hinge is overloaded without anything else
        // being changed.
        balloon.breakForce3 = 50;
        player.Seconds(1);
        Assert.False(balloon.isAbsorbing);
        // Without the balloon: a broken hinge must also be gone from the record of the side that
        // stays behind.
        Assert.Equal(["Post of Yoke", "Yoke"], yoke.Get<ConnectInfo>()!.GetConnectedJointUpdate.Select(static one => one.Object.Name));
    }

    /// <summary>The cage is too heavy for a weak hook: it strains, and gives way.</summary>
    [Fact]
    public void AWeakHookLetsGo()
    {
        using var host = new TestHost(HostageRigEnter.Instance);
        var player = host.Play(6);
        RigPage.Put(player, "Weak Hook>Ring 1");
        var hook = Magnet(player, "Weak Hook");
        Assert.Same(Magnet(player, "Ring 1"), hook.otherMagAbsorbed);
        // Strain has to be noticed before the hook gives way, so the two waits cannot change
        // places.
        player.Until(() => hook.Strain > Ele2_Magnet.Heard, 2, "its strain");
        player.Until(() => !hook.isAbsorbing, 3, "its end");
        // The weak hook must not have freed the hostage before it broke.
        Assert.True(player.Find<Ele_Hostage>().isCage);
    }

    /// <summary>Also one that had only a short way to go.</summary>
    [Fact]
    public void JoinedPiecesMoveAsOne()
    {
        using var host = new TestHost(HostageRigEnter.Instance);
        var player = host.Play(6);
        RigPage.Put(player, "Balloon B>Left");
        var balloon = Magnet(player, "Balloon B").Transform;
        var yoke = Magnet(player, "Yoke").Transform;
        // The distance kept between the two, not their places, shows whether they move together.
        var before = balloon.Position - yoke.Position;
        RigPage.Put(player, "Yoke>-1,1");
        Assert.True(Vector3.Distance(before, balloon.Position - yoke.Position) < 0.1f);
        // The first check would also pass if neither had moved, so the yoke's height is tested
        // too.
        Assert.True(yoke.Position.Y > 0);
    }

    /// <summary>Else it hangs in the air as if somebody held it.</summary>
    [Fact]
    public void APieceThatTearsOffFalls()
    {
        using var host = new TestHost(HostageRigEnter.Instance);
        var player = host.Play(6);
        RigPage.Put(player, "Balloon A>Left");
        var balloon = Magnet(player, "Balloon A");
        var yoke = Find(player, "Yoke").Get<Ele2_Draggable>()!;
        player.World.Input.PointerDown(player.PointOf(balloon.Get<Ele2_Draggable>()!.Grip));
        player.Seconds(0.1f);
        // The finger holds only the balloon; the yoke counts as dragged because it is joined to
        // it.
        Assert.True(yoke.isDragging);
        using (player.World.Use()) balloon.Split(Magnet(player, "Left"));
        // UIInputMgr.OnSplit lets go of each parted piece that is neither dragged itself nor still
        // joined to the dragged one. So the balloon stays in the hand and the yoke falls.
        Assert.Equal((true, false), (balloon.Get<Ele2_Draggable>()!.isDragging, yoke.isDragging));
    }

    /// <summary>So close to the wall there is no room for the yoke.</summary>
    [Fact]
    public void NothingIsLostBehindTheWall()
    {
        using var host = new TestHost(HostageRigEnter.Instance);
        var player = host.Play(6);
        RigPage.Put(player, "Balloon A>Left");
        // Brings the yoke, with the balloon on it, close to the wall before they are parted there.
        RigPage.Put(player, "Yoke>Post of Balloon A");
        var balloon = Magnet(player, "Balloon A");
        using (player.World.Use()) balloon.Split(Magnet(player, "Left"));
        player.Seconds(2);
        Assert.InRange(balloon.Transform.Position.Y, -5, 7);
    }

    [Fact]
    public void ARopeGoesRoundACorner()
    {
        using var host = new TestHost(HostageRigEnter.Instance);
        var player = host.Play(14);
        var rope = player.Find<Ele_Rope>();
        // One unit down, then 1.2 to the right: a path of 2.2 with a right angle in it.
        rope.tranList = [new(0, 4, 0), new(0, 3, 0), new(1.2f, 3, 0)];
        using (player.World.Use()) rope.GenerateRopeCore();
        var links = rope.ropePartList.ConvertAll(static link => link.Transform.Position);
        Assert.Equal(5, links.Count);
        // Five links give four neighbouring pairs. Each is measured in a straight line, so the
        // spacing must hold across the corner too and not just along the path.
        Assert.All(links.Zip(links.Skip(1)), pair => Assert.Equal(rope.partDistance, Vector3.Distance(pair.First, pair.Second), 0.01f));

        // A loose one as well leaves nothing behind when it is laid anew.
        rope.beginConnected = null;
        using (player.World.Use()) rope.GenerateRopeCore();
        player.Seconds(0.1f);
        // Counted with a loose rope already laid, so the next call has to replace its parts; any
        // that stayed would raise the number.
        var children = rope.Transform.ChildCount;
        using (player.World.Use()) rope.GenerateRopeCore();
        Assert.Equal(children, rope.Transform.ChildCount);
    }

    /// <summary>Its other end is still below the ledge.</summary>
    [Fact]
    public void ARodIsNotMadeOfRubber()
    {
        using var host = new TestHost(HostageRigEnter.Instance);
        var player = host.Play(4);
        RigPage.Put(player, "Rod A>Pin of Wheel");
        var rod = player.Find<Ele_Bar>();
        Assert.NotNull(rod.bar1);
        // Joining one end must bring the whole rod along. Were only that end moved, the distance
        // between the two would grow beyond this narrow range.
        Assert.InRange(Vector3.Distance(rod.begin!.Transform.Position, rod.end!.Transform.Position), 2.5f, 2.7f);
    }

    [Fact]
    public void ARodLeavesItsPinsWhenItIsLiftedInTheMiddle()
    {
        using var host = new TestHost(HostageRigEnter.Instance);
        using var log = new LogProbe("Exception");
        var player = host.Play(4);
        player.Seconds(1);
        // Rod A and Rod B are the two ends of one bar, so after both steps it is pinned on both
        // sides.
        RigPage.Put(player, "Rod A>Pin of Motor");
        RigPage.Put(player, "Rod B>Pin of Wheel");
        var rod = player.Find<Ele_Bar>();
        Assert.True(rod.bar1 != null && rod.bar2 != null);
        var middle = (rod.begin!.Transform.Position + rod.end!.Transform.Position) / 2;
        player.Drag(0.3f, player.PointOf(middle), player.PointOf(middle + new Vector3(1.5f, -2, 0)));
        // The touch in the middle makes UIInputMgr.Take call Lift on the bar, and both pins must
        // let go, not only the nearer one.
        Assert.True(rod.bar1 == null && rod.bar2 == null);
        Assert.Empty(log.Texts);
    }

    [Fact]
    public void NeighboursTurnAgainstEachOtherOrJam()
    {
        using var host = new TestHost(HostageRigEnter.Instance);
        var player = host.Play(5);
        using var inside = player.World.Use();
        Magnet(player, "Gear B").AbsorbTo(Magnet(player, "Axle 1"));
        player.Seconds(0.5f);
        string[] train = ["Motor", "Gear B", "Winch"];
        // Signs alternate from gear to gear: the motor turns at 2, its neighbour at -2, and the
        // winch at 2 again. Rounding takes away small errors of calculation.
        Assert.Equal([2, -2, 2], train.Select(name => MathF.Round(Gear(name).curSpeed, 3)));
        var winch = Gear("Winch");
        winch.rotateSelf = true;
        // The train drives the winch at 2, and now it wants -2 by itself. The two cannot both be
        // met, so the whole train stops, the motor included.
        winch.rotateSelfSpeed = -2;
        player.Seconds(0.1f);
        Assert.Equal([0, 0, 0], train.Select(name => Gear(name).curSpeed));
        Assert.True(winch.isJammed);

        Ele_Gear Gear(string name) => Find(player, name).Get<Ele_Gear>()!;
    }

    /// <summary>
    /// Searches only below the current level, by name and at any depth. A name that is not found
    /// makes the test fail here with a null reference.
    /// </summary>
    private static SceneObject Find(GamePlayer player, string name) => player.Find<SampleQuibLevel>().Transform.FindDeep(name)!.Object;

    /// <summary>
    /// For objects that carry a magnet. One without it yields null despite the "!", and the test
    /// fails only where the result is used.
    /// </summary>
    private static Ele2_Magnet Magnet(GamePlayer player, string name) => Find(player, name).Get<Ele2_Magnet>()!;
}
