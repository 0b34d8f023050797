/*
 * Checks the giant game from play to rules: each level is handed to the page's own play check,
 * single rules are tested in a hosted game, and the mesh cutter is tested with no game at all. The
 * hosted tests open a level, let it run until objects have started or grown, then call the giant
 * directly or send pointer events, and read the outcome from the level's own objects.
 */
using BriskJuJiJuRen.BriskJuJiJuRen;
using Client.Games;
using Kit;

namespace Tests.Games;

/// <summary>
/// xUnit runs the tests of one collection one after another, which matters as they go through
/// static instances such as the level's.
/// </summary>
[Collection("client")]
public class GiantTests
{
    private static GamePage Page => GamePage.Games.First(page => page.Name == "giant");

    public static TheoryData<int> Levels => [.. Enumerable.Range(1, Page.Levels)];

    /// <summary>Whoever aims saves the town, whoever only watches does not.</summary>
    [Theory, MemberData(nameof(Levels))]
    public void GoodAimDecides(int level) => Page.LetAllPlay(level);

    [Fact]
    public void ArmourTakesTheHitThatBreaksIt()
    {
        using var host = new TestHost(BriskJuJiJuRenEnter.Instance);
        host.Open(3);
        host.Deliver();
        // The giant's OnStart must have run, since it sets health by a random size and armour to
        // half of that.
        host.Stage.Frames(5);
        using var _ = host.Game.World!.Use();
        var giant = host.Game.World.FindAll<TaiTanController>().Single(giant => giant.kjBV > 0);
        var zone = giant.GetBelow<TaiTanCollider>()!.Object;
        var full = giant.defultBV;
        // A copy, because the list is cleared when the plates fly off.
        var plates = giant.Plates.ToArray();
        Assert.Equal(full / 2, giant.kjBV);

        // With 960 health the armour bears 480: this hit of 384 leaves 96, and the next breaks it
        // without passing the other 288 on to the health.
        Hit(full * 0.4f);
        Assert.All(plates, plate => Assert.True(plate.IsBelow(giant.Transform)));
        Hit(full * 0.4f);
        Assert.Equal((full, true), (giant.bloodVolume, giant.kjBV < 0));
        Assert.All(plates, plate => Assert.False(plate.IsBelow(giant.Transform)));

        Hit(full);
        // Health is now exactly 0, and a giant is down only below 0.
        Assert.False(giant.IsDown);
        Hit(1);
        Assert.True(giant.IsDown);
        // Falling moves the giant out of Giants at once, so only the other one is counted.
        Assert.Equal(1, LevelEnter.Instance!.Giants.ChildCount);

        // Harm travels as the bullet's name; "R" keeps the float exact, which the hit down to 0
        // relies on.
        void Hit(float harm) => giant.OnCollider(zone,
            new SceneObject(harm.ToString("R", System.Globalization.CultureInfo.InvariantCulture)) { Tag = Tags.Bullet });
    }

    [Theory, InlineData(TaiTanController.Walking, true), InlineData(TaiTanController.Struck, false)]
    public void ABlowOnTheHeadIsMarkedWhileHeWalks(string motion, bool isMarked)
    {
        using var host = new TestHost(BriskJuJiJuRenEnter.Instance);
        var giant = host.Play().Find<TaiTanController>();
        // A giant takes five seconds to grow from almost nothing.
        host.Stage.Seconds(5);
        using var _ = giant.World.Use();
        var head = giant.Object.GetAllBelow<TaiTanCollider>().First(static zone => zone.Object.Name.EndsWith("Head")).Object;
        // Nothing of him hides it from the gun.
        var eye = LevelEnter.Instance!.gameCamera.Transform.Position;
        Assert.Same(head, giant.World.Physics3D.Ray(eye, Vector3.Normalize(head.Transform.Position - eye), triggers: false)?.Object);
        // No harm, so fifty hits never bring him down.
        var bullet = new SceneObject("0") { Tag = Tags.Bullet };
        for (var hit = 0; hit < 50; hit++)
        {
            // A marked hit changes his motion, so it is set anew each time. At a chance of 0.3,
            // fifty hits without a mark are about 1 in 50 million.
            giant.animator.Play(motion);
            giant.OnCollider(head, bullet);
        }

        Assert.Equal(isMarked, PlayingUIManage.Instance!.MinZhongIcon.IsActive);
    }

    [Fact]
    public void AThumbAimsOnWhenAnotherOneGoes()
    {
        using var host = new TestHost(BriskJuJiJuRenEnter.Instance);
        var player = host.Play(4);
        var eye = LevelEnter.Instance!.gameCamera.Transform;
        var thumbs = host.World.Device.Worlds;
        thumbs.PointerDown(new(300, 600), 1);
        thumbs.PointerDown(new(500, 300), 2);
        player.Seconds(0.1f);
        thumbs.PointerUp(new(500, 300), 2);
        player.Seconds(0.1f);
        thumbs.PointerMove(new(400, 600), 1);
        player.Seconds(0.1f);
        // 100 dots at 0.05 degrees each; had the second thumb ended the aiming, the move would be
        // ignored.
        Assert.Equal(5, eye.LocalEuler.Y, 0.5f);
    }

    /// <summary>Nothing of a solid is lost or left open, however often it is cut.</summary>
    [Fact]
    public void PiecesFillTheWhole()
    {
        var cube = new Mesh { Name = "Cube" };
        // The bits of i are x, y and z: corner 5 is (1, 0, 1).
        for (var i = 0; i < 8; i++) cube.Positions.Add(new(i & 1, i >> 1 & 1, i >> 2));
        // Two triangles a side, all wound to face outward.
        cube.Triangles.AddRange([0, 2, 1, 1, 2, 3, 4, 5, 6, 5, 7, 6, 0, 1, 4, 1, 5, 4, 2, 6, 3, 3, 6, 7, 0, 4, 2, 2, 4, 6, 1, 3, 5, 3, 7, 5]);
        Assert.Equal(1, MeshCutter.Volume(cube), 1e-5f);
        for (var seed = 1ul; seed <= 50; seed++)
        {
            // Seeded, so a failing cut can be repeated.
            var dice = new Dice(seed);
            var pieces = MeshCutter.Shatter(cube, new(dice.Value, dice.Value, dice.Value), 5, dice);
            Assert.True(pieces.Count > 5);
            Assert.Equal(1, pieces.Sum(piece => MeshCutter.Volume(piece)), 1e-4f);
            // An open mesh has another volume from each point.
            Assert.All(pieces, piece => Assert.Equal(MeshCutter.Volume(piece), MeshCutter.Volume(piece, new(5, -7, 3)), 1e-3f));
        }
    }
}
