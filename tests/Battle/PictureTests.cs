/*
 * Checks the pictures that NodeSnapshotManager takes of a battle node: their size, their caching,
 * and how a move attack bends, shows and hides them while a card flies. Equip gives hero 1 a
 * rectangular frame and a manager with a camera; Fly then plays a move attack from that node
 * towards hero 2 and returns the player, so that a test can stop it. The tests enter the battle
 * with Use before either helper.
 */
using Zuz.Battle;

namespace Tests.Battle;

[Collection("client")]
public sealed class PictureTests : IDisposable
{
    private readonly SmallBattle battle = new SmallBattle().Heroes(1, 2);

    public PictureTests() => Zuz.Base.Config.EnableMoveAttackBehaviour = true;

    public void Dispose() => battle.Dispose();

    /// <summary>
    /// The frame measures 2 by 3 units, so 100 texels a unit give 200 by 300. At 200 the height of
    /// 600 is cut to 512 while the width stays 400: each side is limited by itself. At 66.6 the
    /// sides of 133.2 and 199.8 are rounded up.
    /// </summary>
    [Theory]
    [InlineData(100, 512, 200, 300)]
    [InlineData(200, 512, 400, 512)]
    [InlineData(66.6f, 512, 134, 200)]
    public void APictureIsAsLargeAsItsPlaceAllows(float texels, int most, int width, int height)
    {
        using var _ = battle.Use();
        var (manager, node) = Equip(new(2, 3));
        manager.unit2pixelScale = texels;
        manager.MaxTextureSize = most;

        var shot = manager.Snapshot(node, false)!;
        Assert.Equal((width, height, true), (shot.renderTexture!.Width, shot.renderTexture.Height, shot.displayGameObject == null));

        // Asking again with true yields the cached picture, now with an object that displays it.
        Assert.Same(shot, manager.Snapshot(node, true));
        var plane = shot.displayGameObject!;
        manager.Clear();
        battle.Stage.Frames();
        Assert.True(plane.IsDestroyed && manager.GetCachedSnapshot(node.Object) is null);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(-1)]
    public void TheFlyingCardIsNarrowAheadAndWideBehind(int way)
    {
        using var _ = battle.Use();
        var (manager, node) = Equip(new(2, 2));
        node.torward = new(0, way, 0);
        var player = Fly(node, new(0, 4 * way, 0));
        battle.Seconds(0.5f);

        var shot = manager.GetCachedSnapshot(node.Object)!;
        var corners = shot.mesh!.Positions.Select(corner => shot.displayGameObject!.Transform.ToWorld(corner)).ToArray();
        // The attack is held half way to a target 4 units off, so its centre lies at 2. Half the
        // card's height, 1, times 1.5 puts the edges at 3.5 and 0.5, or at -3.5 and -0.5 the other
        // way.
        var ahead = (2 + 1.5f) * way;
        var behind = (2 - 1.5f) * way;
        foreach (var (half, y) in new[] { (0.5f, ahead), (2, behind) })
            foreach (var side in new[] { -1, 1 }) Assert.Contains(corners, corner => Vector2.Distance(new(corner.X, corner.Y), new(half * side, y)) < 0.001f);

        // The picture stays cached, so stopping has to give its mesh the unbent corners back.
        player.Stop();
        Assert.False(shot.displayGameObject!.IsActive);
        Assert.Equal(shot.vertices, shot.mesh.Positions);
    }

    [Fact]
    public void ACardThatLeavesAtOnceIsStillOnItsPicture()
    {
        using var _ = battle.Use();
        var (_, node) = Equip(new(2, 2));
        var hero = battle.Stage.World.Create("Hero", null, typeof(SpriteRenderer), typeof(Card));
        node.card = hero.Get<Card>();
        Fly(node, new(0, 4, 0));
        battle.Stage.Frames();
        // The card must still be opaque in the first frame, or it would be missing on its picture;
        // the second frame hides it.
        Assert.Equal(1, hero.Get<SpriteRenderer>()!.Color.A);
        battle.Stage.Frames();
        Assert.Equal(0, hero.Get<SpriteRenderer>()!.Color.A);
    }

    /// <summary>
    /// Constant curves keep the shape the same throughout the clip, so no test depends on the exact
    /// moment it looks.
    /// </summary>
    private TimelinePlayer Fly(BattleActorNode node, Vector3 at)
    {
        var target = battle.Player.GetRole(2, false)!.node!;
        target.Transform.Position = at;
        var track = new MoveAttackTrack { source = node, dest = [target], targetPosSet = [1] };
        var look = new MoveAttackConfig
        {
            moveCurve = Curve.Constant(0.5f), topWidthCurve = Curve.Constant(0.5f), bottomWidthCurve = Curve.Constant(2), heightCurve = Curve.Constant(1.5f),
            scaleCurve = Curve.Constant(1), innerAlphaCurve = Curve.Constant(0),
        };
        track.Add(new MoveAttackClip { template = { moveAttackConfig = look } }, 0, 1);
        var player = battle.Player.eventDirector!;
        player.Timeline = new() { Tracks = [track] };
        player.Bind(track, node.Transform);
        player.Play();
        return player;
    }

    private (NodeSnapshotManager Manager, BattleActorNode Node) Equip(Vector2 size)
    {
        var manager = battle.Stage.World.Create<NodeSnapshotManager>("Pictures");
        manager.snapshotCamera = battle.Stage.World.Create<Camera>("Picture camera");
        var node = battle.Player.GetRole(1, false)!.node!;
        var frame = battle.Stage.World.Create<MeshRenderer>("Frame", node.Transform);
        var half = size / 2;
        frame.Mesh = new()
        {
            Positions = [new(-half.X, -half.Y, 0), new(-half.X, half.Y, 0), new(half.X, half.Y, 0), new(half.X, -half.Y, 0)], Triangles = [0, 1, 2, 0, 2, 3],
        };
        node.Frame = frame.Object;
        node.snapshotManager = manager;
        return (manager, node);
    }
}
