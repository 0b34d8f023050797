/*
 * Checks the tree of transforms and its arithmetic: order of children, angles, poses under
 * parents, versions, odd scales and paths. Most of it needs no world, since a SceneObject made
 * with new has a working Transform; a Stage is used where objects are destroyed or looked up.
 * Computed positions and directions go through Close, while angles that were set must read back
 * exactly.
 */
namespace Tests.Objects;

public sealed class TransformTests
{
    /// <summary>
    /// Includes turns that can be written with several sets of angles: at a pitch of 90 or 270 yaw
    /// and roll act about the same axis, and (180, 0, 0) is the same turn as (0, 180, 180).
    /// </summary>
    private static readonly Vector3[] Angles =
        [new(0, 90, 0), new(0, 180, 0), new(270, 0, 0), new(90, 30, 0), new(10, 350, 20), new(0, 0, 359.5f), new(180, 0, 0)];

    /// <summary>
    /// Does 500 random steps on the children and the same steps on a plain list, and compares both
    /// after each one. The fixed seed repeats the same steps in each run.
    /// </summary>
    [Fact]
    public void ChildrenKeepTheirOrderWhoeverComesAndGoes()
    {
        using var stage = new Stage();
        var parent = stage.World.Create("parent").Transform;
        var dice = new Dice(3);
        var wanted = new List<Transform>();
        for (var step = 0; step < 500; step++)
        {
            var place = wanted.Count == 0 ? 0 : dice.Range(0, wanted.Count);
            // In the first 300 steps two of five numbers add a child and two remove one. After
            // that 4 no longer comes up, so removals outweigh additions and the list shrinks.
            switch (dice.Range(0, step < 300 ? 5 : 4))
            {
                case 0 or 4:
                    wanted.Add(stage.World.Create("child", parent).Transform);
                    break;
                case 1 when wanted.Count > 0:
                    wanted[0].Object.DestroyNow();
                    wanted.RemoveAt(0);
                    break;
                case 2 when wanted.Count > 0:
                    wanted[place].Object.DestroyNow();
                    wanted.RemoveAt(place);
                    break;
                case 3 when wanted.Count > 0:
                    var moved = wanted[place];
                    // The new index counts after the child has been taken out. With a, b, c, d and
                    // place 0 the target is 2, which gives b, c, a, d.
                    var target = wanted.Count / 2;
                    moved.SiblingIndex = target;
                    wanted.RemoveAt(place);
                    wanted.Insert(target, moved);
                    break;
            }

            Assert.Equal(wanted, Enumerable.Range(0, parent.ChildCount).Select(index => parent[index]));
            // Checks the other direction too: each child must know its own index, not only stand
            // in the right place.
            Assert.All(wanted, child => Assert.Equal(wanted.IndexOf(child), child.SiblingIndex));
        }
    }

    [Fact]
    public void AnglesReadBackAsSetAlsoBelowATurnedParent()
    {
        foreach (var angles in Angles)
        {
            var parent = new SceneObject("parent").Transform;
            var child = new SceneObject("child").Transform;
            child.Euler = angles;
            // An exact comparison. Angles worked out again from the rotation could come back as
            // another set for the same turn.
            Assert.Equal(angles, child.Euler);
            parent.Euler = new(20, 30, 40);
            child.SetParent(parent);
            // Set anew, because below a turned parent the world angles differ from the local ones
            // that result from them.
            child.Euler = angles;
            Assert.Equal(angles, child.Euler);
        }
    }

    /// <summary>
    /// Angles are read within 0 up to but not including 360, for example 725 - 720 = 5. The tiny
    /// negative one is the trap: adding 360 to it rounds to exactly 360 in a float, which must
    /// still read as 0.
    /// </summary>
    [Theory]
    [InlineData(-90, 270)]
    [InlineData(360, 0)]
    [InlineData(725, 5)]
    [InlineData(-1e-9f, 0)]
    public void AnglesAreWrapped(float set, float read)
    {
        var transform = new SceneObject("x").Transform;
        transform.LocalEuler = new(0, set, 0);
        Assert.Equal(read, transform.LocalEuler.Y);
    }

    [Fact]
    public void AnglesComputedFromATurnGiveTheSameTurn()
    {
        var dice = new Dice(5);
        for (var i = 0; i < 500; i++)
        {
            // Each tenth turn has a pitch of 90, where yaw and roll cannot be told apart. So the
            // turns are compared, not the angles.
            var turn = i % 10 == 0 ? Rotation.FromEuler(90, dice.Range(0, 360), dice.Range(0, 360)) : dice.Turn();
            Assert.True(Rotation.Angle(turn, Rotation.FromEuler(Rotation.ToEuler(turn))) < 0.2f);
        }
    }

    /// <summary>
    /// With Z forward and Y up, a yaw of 90 looks along X, a pitch of 90 looks straight down, and a
    /// roll of 90 lifts the right side up.
    /// </summary>
    [Fact]
    public void TurnsFollowTheLeftHand()
    {
        var transform = new SceneObject("x").Transform;
        transform.Euler = new(0, 90, 0);
        Close(Vector3.UnitX, transform.Forward);
        transform.Euler = new(90, 0, 0);
        Close(-Vector3.UnitY, transform.Forward);
        transform.Euler = new(0, 0, 90);
        Close(Vector3.UnitY, transform.Right);
    }

    [Fact]
    public void ParentingKeepsThePoseOrTheLocalValues()
    {
        var parent = new SceneObject("parent").Transform;
        parent.SetLocalPose(new(1, 2, 3), Rotation.FromEuler(0, 90, 0), new(2, 2, 2));
        var child = new SceneObject("child").Transform;
        child.Position = new(5, 5, 5);
        child.Parent = parent;
        Close(new(5, 5, 5), child.Position);
        // The parent is scaled by 2, so the child's local scale must have become a half to keep
        // its size in the world.
        Close(Vector3.One, child.WorldScale);
        var other = new SceneObject("other").Transform;
        other.Position = Vector3.UnitZ;
        other.SetParent(parent, keepPose: false);
        // Local (0, 0, 1) is scaled to (0, 0, 2), turned by 90 degrees to (2, 0, 0) and moved by
        // (1, 2, 3), which gives (3, 2, 3).
        Close(new(3, 2, 3), other.Position);
        // The child already hangs below this parent, so the assignment would close a ring.
        Assert.Throws<InvalidOperationException>(() => parent.Parent = child);
    }

    [Fact]
    public void AMovedAncestorMovesWhatHangsBelow()
    {
        var top = new SceneObject("top").Transform;
        var middle = new SceneObject("middle").Transform;
        var leaf = new SceneObject("leaf").Transform;
        middle.Parent = top;
        leaf.Parent = middle;
        for (var i = 1; i < 4; i++)
        {
            // Read anew in each round, because a leaf two levels down must notice each move of the
            // top, not just the first.
            var version = leaf.Version;
            top.Position = new(i, 0, 0);
            Assert.NotEqual(version, leaf.Version);
            Close(new(i, 0, 0), leaf.Position);
        }
    }

    [Fact]
    public void FlatAndMirroredThingsStayFinite()
    {
        var parent = new SceneObject("parent").Transform;
        // A scale of 0 on Y cannot be inverted. The child's height of 4 is therefore lost and
        // reads as 0, while Z comes back through the mirrored axis as -2.5 * -2 = 5.
        parent.LocalScale = new(1, 0, -2);
        var child = new SceneObject("child").Transform;
        child.SetParent(parent, false);
        child.Position = new(3, 4, 5);
        Close(new(3, 0, 5), child.Position);
        // The sum is not finite if either of the two values is not.
        Assert.True(float.IsFinite(parent.InverseMatrix.M11 + parent.InverseMatrix.M22));
    }

    [Fact]
    public void PathsAndSiblingsKeepTheirOrder()
    {
        using var stage = new Stage();
        var root = stage.World.Create("A").Transform;
        foreach (var name in (string[])["B", "C", "D"]) stage.World.Create(name, root);
        stage.World.Create("E", root[1]);
        Assert.Equal("E", root.Find("C/E/")!.Object.Name);
        Assert.Equal("E", root.FindDeep("E")!.Object.Name);
        // B, C, D becomes D, B, C, and moving B to index 2 makes it D, C, B.
        root[2].SetAsFirst();
        root[1].SiblingIndex = 2;
        Assert.Equal("DCB", string.Concat(root[0].Name, root[1].Name, root[2].Name));
        Assert.Equal("E", stage.World.Find("A/C/E")!.Name);
        // This switches off C and with it E below, which World.Find then no longer returns.
        root[1].Object.SetActive(false);
        Assert.Null(stage.World.Find("E"));
    }

    [Fact]
    public void WhatIsTurnedOnAndOnForHoursKeepsItsShape()
    {
        const int framesOfEightHours = 60 * 3600 * 8;
        var wheel = new SceneObject().Transform;
        var turn = Rotation.FromEuler(new(0, 0, 1.5f));
        // Each of the 1,728,000 products rounds a little. Without correction the length of the
        // quaternion could drift away from 1, and with it the shape of what it turns.
        for (var i = 0; i < framesOfEightHours; i++) wheel.LocalRotation *= turn;
        Assert.Equal(1, wheel.LocalRotation.Length(), 0.001f);
    }

    /// <summary>
    /// A coordinate that is NaN makes the distance NaN, and the comparison is then false, so it
    /// fails as well.
    /// </summary>
    private static void Close(Vector3 wanted, Vector3 found) =>
        Assert.True(Vector3.Distance(wanted, found) < 1e-4f, $"wanted {wanted}, found {found}");
}
