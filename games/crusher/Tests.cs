/*
 * Checks the crusher's rules at two scales. The small tests take a bare Stage, let Build assemble
 * a building from block positions and AddSaw a lone saw, then move the saw by hand: three frames
 * on a block, then up to y 9, out of reach. The large ones run the game through TestHost, with a
 * finger on the screen or a made-up store for the player's record. Several of these share
 * ZevireVirevavEnter.Instance, so what one sets on it may still be there for the next.
 */
using ZevireVirevav;

namespace Tests.Games;

/// <summary>
/// xUnit does not run the tests of one collection in parallel, which the shared Instance depends
/// on.
/// </summary>
[Collection("client")]
public class CrusherTests
{
    private const float Step = 4.5f * Stage.UsualFrame;

    /// <summary>Wider gaps would be seen.</summary>
    private const float JointRadius = 0.36f, SawRadius = 0.55f;

    /// <summary>
    /// The share is the broken blocks over all three. The second pass at -2 finds its block already
    /// broken and adds nothing, and the pass after the win changes neither the bar nor the count.
    /// </summary>
    [Fact]
    public void ALevelIsWonWithTheLastBlock()
    {
        using var stage = new Stage();
        var building = Build(stage.World, -2, 0, 2);
        var saw = AddSaw(stage.World);
        var wins = 0;
        building.GameSuccess += () => wins++;
        foreach (var (x, share, won) in new[] { (-2f, 1 / 3f, 0), (-2, 1 / 3f, 0), (0, 2 / 3f, 0), (2, 1, 1), (0, 1, 1) })
        {
            saw.Position = new(x, 0, 0);
            stage.Frames(3);
            saw.Position = new(0, 9, 0);
            stage.Frames(3);
            Assert.Equal((share, won), (building.gameProcessBar.Fill, wins));
        }
    }

    /// <summary>
    /// Blocks are 0.4 wide, so these make a column with one sticking out at the top. With the
    /// second gone the upper two sink by 0.4: the third lands on the first and holds the fourth,
    /// which has nothing beneath it. Falling is not breaking, so dropCount stays 1.
    /// </summary>
    [Fact]
    public void WhatHangsInTheAirComesDownInOnePieceAndStands()
    {
        using var stage = new Stage();
        var building = Build(stage.World, new Vector2(0, 0), new(0, 0.4f), new(0, 0.8f), new(0.4f, 0.8f));
        var saw = AddSaw(stage.World);
        // From the side, so that it only reaches the second block.
        saw.Position = new(-0.45f, 0.4f, 0);
        // The saw reaches to x -0.15, past the block's face at -0.2, while the nearest corners
        // above and below are 0.32 away, more than its radius of 0.3.
        stage.Frames(3);
        saw.Position = new(0, 9, 0);
        stage.Seconds(1);
        // A broken block keeps its place among the children, so the indices are still those given
        // to Build.
        var blocks = building.Transform[0];
        Assert.Equal(1, building.dropCount);
        Assert.Equal((0.4f, 0.4f), (blocks[2].Position.Y, blocks[3].Position.Y));
        Assert.False(blocks[2].Get<Breaker>()!.IsLoose);
    }

    /// <summary>
    /// The upper block is cut away from the beam at 2, and the lower one falls from 1.2 onto the
    /// steel at 0.4, so it rests at 0.8. Steel is not in breakerCount.
    /// </summary>
    [Fact]
    public void SteelHoldsWhatHangsFromItAndCatchesWhatFalls()
    {
        using var stage = new Stage();
        var building = Build(stage.World, [new(0, 1.6f), new(0, 1.2f)], steel: [new(0, 2), new(0, 0.4f), new(0.4f, 0)]);
        var saw = AddSaw(stage.World);
        var blocks = building.Transform[0];
        saw.Position = new(-0.45f, 1.6f, 0);
        stage.Frames(3);
        saw.Position = new(0, 9, 0);
        stage.Seconds(1);
        Assert.Equal((true, 0.8f), (blocks[0].Get<Breaker>()!.IsLoose, blocks[1].Position.Y));
        Assert.Equal(2, building.breakerCount);
    }

    /// <summary>
    /// The second RunDry must not report the loss again, and the last block still counts as dropped
    /// though it no longer wins.
    /// </summary>
    [Fact]
    public void WhatBreaksAfterTheFuelRanOutDoesNotWin()
    {
        using var stage = new Stage();
        var building = Build(stage.World, 0);
        var saw = AddSaw(stage.World);
        var heard = new List<string>();
        building.GameSuccess += () => heard.Add("won");
        building.GameFail += () => heard.Add("lost");
        building.RunDry();
        building.RunDry();
        saw.Position = Vector3.Zero;
        stage.Frames(3);
        Assert.Equal(1, building.dropCount);
        Assert.Equal(["lost"], heard);
    }

    /// <summary>
    /// The belt covers both blocks from the start, yet they stay put for ten frames: only a
    /// loosened block is carried, to the side its x lies on.
    /// </summary>
    [Fact]
    public void BeltsCarryLooseBlocksAwayFromTheMiddle()
    {
        using var stage = new Stage();
        var building = Build(stage.World, -1, 1);
        var saw = AddSaw(stage.World);
        var belt = stage.World.Create<BoxCollider>("Belt");
        belt.Size = new(20, 20, 2);
        belt.IsTrigger = true;
        belt.Object.Layer = NameCode.LayerL15;
        stage.Frames(10);
        var blocks = building.Transform[0];
        Assert.Equal((-1, 1), (blocks[0].Position.X, blocks[1].Position.X));
        foreach (var x in new[] { -1, 1 })
        {
            saw.Position = new(x, 0, 0);
            stage.Frames(3);
        }

        Assert.Equal(-1, blocks[0].Get<Body>()!.Velocity.X);
        Assert.Equal(1, blocks[1].Get<Body>()!.Velocity.X);
    }

    /// <summary>
    /// With repeat on, the fourth request adds one to the three at hand, and after DesAll the first
    /// three come back in the same order. With repeat off each request makes a new one: 3 + 4 = 7,
    /// then 10.
    /// </summary>
    [Theory]
    [InlineData(true, 4, 0)]
    [InlineData(false, 7, 3)]
    public void PoolsReuseWhatIsOffOrWhatIsOn(bool takesIdle, int afterFour, int more)
    {
        using var stage = new Stage();
        var pool = new Pool { template = new("Coin"), size = 3, repeat = takesIdle, parent = stage.World.Create("Pool").Transform };
        pool.Initialize(null);
        var first = Enumerable.Range(0, 4).Select(_ => pool.PreparedObject()).ToArray();
        Assert.Equal(afterFour, pool.runTimeSize);
        Assert.Equal(4, first.Distinct().Count());
        pool.DesAll();
        var next = Enumerable.Range(0, 3).Select(_ => pool.PreparedObject()).ToArray();
        Assert.Equal(takesIdle ? first[..3] : [], next.Intersect(first));
        Assert.Equal(afterFour + more, pool.runTimeSize);
    }

    /// <summary>
    /// Dragging 300 pixels one way and 10 the other moves the saw equally far, so only the
    /// direction counts. Both drags together last 60 frames and use 1 of fuel; a press without a
    /// drag uses none.
    /// </summary>
    [Fact]
    public void TheSawFollowsTheFingerAtOneSpeed()
    {
        using var game = new TestHost(ZevireVirevavEnter.Instance);
        game.Open();
        game.Deliver();
        game.Stage.Frames(5);
        var saw = game.Game.World!.Find<MoveCtrl>()!;
        var finger = new Vector2(360, 200);
        var fuel = saw.currentFuelCount;

        Assert.Equal(0, Move(finger));
        Assert.Equal(fuel, saw.currentFuelCount);
        Assert.Equal(30 * Step, Move(finger - new Vector2(300, 0)), 0.1f);
        Assert.Equal(30 * Step, Move(finger + new Vector2(10, 0)), 0.1f);
        Assert.Equal(fuel - 1, saw.currentFuelCount, 0.05f);

        game.World.Device.Worlds.PointerMove(new(0, 200));
        game.Stage.Frames();
        Assert.True(saw.canMove);
        game.Game.World.Input.CancelPointers();
        game.Stage.Frames(2);
        Assert.False(saw.canMove);
        Assert.Equal(0, Move(new(60, 1220), isPressed: false));

        // Returns the straight distance covered in 30 frames. With isPressed the finger goes down
        // at the fixed point and drags to the target; without it, it goes down on the target, so
        // there is no drag.
        float Move(Vector2 to, bool isPressed = true)
        {
            var start = saw.Transform.Position;
            game.World.Device.Worlds.PointerDown(isPressed ? finger : to);
            game.World.Device.Worlds.PointerMove(to);
            game.Stage.Frames(30);
            return Vector3.Distance(start, saw.Transform.Position);
        }
    }

    /// <summary>
    /// The gap is measured after each frame, so one that closes again is caught too. It runs from
    /// the joint's anchor to the first child of the joined body, which therefore has to stay first.
    /// </summary>
    [Fact]
    public void TheArmHoldsTogetherWhateverTheFingerDoes()
    {
        using var game = new TestHost(ZevireVirevavEnter.Instance);
        game.Open(3);
        game.Deliver();
        game.Stage.Frames(5);
        var world = game.Game.World!;
        var joints = world.FindAll<HingeJoint>().Where(joint => joint.Other != null).ToArray();
        Assert.Equal(3, joints.Length);
        var screen = game.World.Device.Worlds;
        screen.PointerDown(new(360, 200));
        foreach (var (x, y) in new[] { (0, -1), (1, 0), (0, 1), (-1, 0), (1, -1), (-1, -1), (1, 1) })
        {
            screen.PointerMove(new(360 + x * 80, 200 + y * 80));
            for (var frame = 0; frame < 60; frame++)
            {
                game.Stage.Frames();
                foreach (var joint in joints)
                    Assert.InRange(Vector3.Distance(joint.Transform.ToWorld(joint.Anchor), joint.Other!.Transform[0].Position), 0,
                        joint.Name == "Saw" ? SawRadius : JointRadius);
            }
        }
    }

    /// <summary>
    /// Playing to the end counts, not winning: RunDry loses, and level1 becomes 1 all the same. The
    /// second round loads what the first one saved, so its Prompt is gone.
    /// </summary>
    [Fact]
    public void WhoHasPlayedALevelNeedsNoHint()
    {
        var game = ZevireVirevavEnter.Instance;
        // A new player: there is nothing yet.
        string? stored = null;
        game.SetupNetAPI((_, text, done) =>
        {
            stored = text;
            done("0");
        }, (_, done) => done(stored!));
        using var host = new TestHost(game);
        foreach (var isNew in new[] { true, false })
        {
            host.Open();
            host.Deliver();
            Assert.Equal(isNew, game.World!.Find<Prompt>() != null);
            BreakerManager.Instance!.RunDry();
            Assert.Equal("""{"level1":1,"level2":0}""", stored);
        }

        host.Stage.Frames();
        game.Close();
        Assert.Equal(["Finish False 51", "Finish False 51", "Close"], host.Heard);
    }

    /// <summary>It may come from a newer game, or be whole again tomorrow.</summary>
    [Theory]
    [InlineData("[1, 0]")]
    [InlineData("null")]
    public void ARecordThatMakesNoSenseIsLeftAlone(string record)
    {
        var stored = record;
        // An instance of its own, so that these functions do not stay on the shared one.
        var game = new ZevireVirevavEnter();
        game.SetupNetAPI((_, text, _) => stored = text, (_, done) => done(stored));
        using var host = new TestHost(game);
        host.Open();
        Assert.Equal(record, stored);
    }

    /// <summary>
    /// The path leaves out its start and includes its end, with t going from 1/15 to 1. For these
    /// points x is 2t, hence 2/15 at first.
    /// </summary>
    [Fact]
    public void CurvesEndWhereTheyShould()
    {
        var path = Bezier.Bezier2Path(Vector3.Zero, new(1, 2, 0), new(2, 0, 0));
        Assert.Equal(15, path.Length);
        Assert.Equal(2 / 15f, path[0].X, 1e-5f);
        Assert.Equal(new(2, 0, 0), path[^1]);
    }

    private static BreakerManager Build(World world, params float[] places) => Build(world, [.. places.Select(x => new Vector2(x, 0))]);

    private static BreakerManager Build(World world, params Vector2[] places) => Build(world, places, []);

    /// <summary>
    /// The tests work on the copy that Instantiate returns. Blocks get only a mesh here; the
    /// Breaker and Body that the tests read are added later.
    /// </summary>
    private static BreakerManager Build(World world, Vector2[] places, Vector2[] steel)
    {
        // Two opposite corners give bounds of 0.4 each way, the spacing that the stacked blocks
        // count on.
        var cube = new Mesh { Positions = [new(-0.2f), new(0.2f)] };
        var template = new SceneObject("Building", typeof(SoundSource), typeof(BreakerManager));
        var building = template.Get<BreakerManager>()!;
        building.breakerScene = Put(places);
        building.frame = Put(steel);
        building.gameProcessBar = new SceneObject("Bar").Add<Image>();
        return world.Instantiate(building);

        SceneObject Put(Vector2[] all)
        {
            var blocks = new SceneObject("Blocks");
            foreach (var place in all)
            {
                var block = new SceneObject("Block", typeof(MeshRenderer));
                block.Get<MeshRenderer>()!.Mesh = cube;
                block.Transform.SetParent(blocks.Transform);
                block.Transform.Position = new(place, 0);
            }

            return blocks;
        }
    }

    private static Transform AddSaw(World world)
    {
        var saw = world.Create<SphereCollider>("Saw");
        saw.Radius = 0.3f;
        saw.IsTrigger = true;
        saw.Object.Tag = NameCode.tag1;
        saw.Transform.Position = new(0, 9, 0);
        return saw.Transform;
    }
}
