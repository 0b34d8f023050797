/*
 * Turns the nodes of a snake into what is seen and touched. SnakeRenderer builds a tube mesh with
 * a ring of corners per node, and rebuilds triangles and colours when the node count or the coat
 * changes, but places and normals whenever it is dirty. SnakePhysics keeps a trigger box per node
 * and reuses it. The colliders find their snake two parents up and pass touches on to its
 * PlayerBehaviour or EnemyBehaviour, so the depth of that hierarchy must not change.
 */
using System.Runtime.InteropServices;
using static SnakeRunner.GameDefine;

namespace SnakeRunner;

/// <summary>The skin of a body: a ring of corners round each node.</summary>
[Stored]
public sealed class SnakeRenderer
{
    private const int Around = SNAKE_VERTEX_COUNT_PER_NODE;

    /// <summary>
    /// Corners on a circle of radius 1: X goes to the side and Y up, so Y alone tells belly from
    /// back.
    /// </summary>
    private static readonly Vector2[] Ring =
        [.. Enumerable.Range(0, Around).Select(i => new Vector2(MathF.Cos(i * MathF.Tau / Around), MathF.Sin(i * MathF.Tau / Around)))];

    private SnakeBehaviour mSnake = null!;
    private Mesh mMesh = null!;
    private bool mIsDirty = true;
    private SnakeCoat coat = new();
    /// <summary>
    /// Node count the triangles were built for; -1 forces a rebuild.
    /// </summary>
    private int rings = -1;

    /// <summary>Nodes from patch to patch.</summary>
    public int patches = 13;

    public void Bind(SnakeBehaviour snake)
    {
        mSnake = snake;
        mMesh = new Mesh { Name = "Snake" };
        snake.Get<MeshRenderer>()!.Mesh = mMesh;
    }

    public void SetDirty() => mIsDirty = true;

    public void Wear(SnakeCoat coat)
    {
        this.coat = coat;
        // Colours are written along with the triangles, so without this a snake of unchanged
        // length would keep its old ones.
        rings = -1;
        mIsDirty = true;
    }

    public void Update(List<SnakeNode> nodes)
    {
        if (!mIsDirty) return;
        mIsDirty = false;
        BuildMesh(nodes, nodes.Count - 1);
    }

    private void BuildMesh(List<SnakeNode> nodes, int renderIndex)
    {
        if (nodes.Count == 0) return;
        // Has to run before the vertices, as it sets the size of the lists they are written into.
        if (rings != renderIndex + 1) GenerateBodyTriangles(renderIndex + 1);
        GenerateBodyVertices(nodes, renderIndex);
        mMesh.Apply();
    }

    private void GenerateBodyVertices(List<SnakeNode> nodes, int renderIndex)
    {
        // The spans point into the lists' own storage, so nothing may be added to Positions or
        // Normals while they are in use.
        var places = CollectionsMarshal.AsSpan(mMesh.Positions);
        var normals = CollectionsMarshal.AsSpan(mMesh.Normals);
        // Nodes are in world space, but the mesh hangs on the snake's Transform, so places and
        // directions are brought into its space.
        var toLocal = mSnake.Transform.InverseMatrix;
        for (var i = 0; i <= renderIndex; i++)
        {
            var node = nodes[i];
            // A node lies on the ground; raising the middle by the radius lets the tube rest on
            // it, even where a bulge is thicker.
            var middle = Vector3.Transform(node.pos + new Vector3(0, node.radius, 0), toLocal);
            var ahead = Vector3.Normalize(Vector3.TransformNormal(node.dir, toLocal));
            // Needs a direction that isn't straight up or down, as the cross product would then be
            // zero.
            var side = Vector3.Normalize(Vector3.Cross(Vector3.UnitY, ahead));
            var up = Vector3.Cross(ahead, side);
            for (var j = 0; j < Around; j++)
            {
                var outwards = side * Ring[j].X + up * Ring[j].Y;
                places[i * Around + j] = middle + outwards * node.radius;
                normals[i * Around + j] = outwards;
            }

            if (i == renderIndex)
            {
                // One extra corner in the middle of the last ring, facing backwards, where the
                // tail is closed.
                places[^1] = middle;
                normals[^1] = -ahead;
            }
        }
    }

    private void GenerateBodyTriangles(int nodeNum)
    {
        rings = nodeNum;
        mMesh.Clear();
        // SetCount doesn't fill in useful values; GenerateBodyVertices must write the corners
        // before the mesh is applied.
        CollectionsMarshal.SetCount(mMesh.Positions, nodeNum * Around + 1);
        CollectionsMarshal.SetCount(mMesh.Normals, nodeNum * Around + 1);
        for (var i = 0; i < nodeNum; i++)
            for (var j = 0; j < Around; j++)
            {
                var isBelly = Ring[j].Y < -0.25f;
                // With patches at 13, nodes 0 to 5 of each 13 carry a patch on top and 6 to 12
                // don't; patches must not be 0. The mask clears the highest byte of the packed
                // colour.
                mMesh.Colors.Add((isBelly ? coat.Belly : Ring[j].Y > 0.45f && i % patches < patches / 2 ? coat.Patch : coat.Back).Packed & 0xFFFFFF);
                var here = Around * i;
                // The last corner joins the first again, which closes the ring.
                var k = (j + 1) % Around;
                // The last ring has none behind it, so its edges run to the extra corner; the
                // others get two triangles per side. Keep the order of the corners, as it decides
                // which way a triangle faces.
                if (i == nodeNum - 1) mMesh.AddTriangles(here + j, nodeNum * Around, here + k);
                else mMesh.AddTriangles(here + j, here + Around + k, here + k, here + j, here + Around + j, here + Around + k);
            }

        // The colour of the extra corner, so that there are as many colours as places.
        mMesh.Colors.Add(coat.Back.Packed & 0xFFFFFF);
    }
}

/// <summary>The colours of a snake.</summary>
[Stored]
public sealed class SnakeCoat
{
    public ESnakeColor Color;
    public Color Back = Engine.Color.White, Patch = Engine.Color.White, Belly = Engine.Color.White;

    /// <summary>Its head, and the same with an open mouth.</summary>
    public SceneObject Head = null!, Open = null!;
}

/// <summary>What others can feel of a body: a flat box at each node.</summary>
public sealed class SnakePhysics
{
    /// <summary>
    /// Index and node number agree. The list grows when a body is longer than before, and boxes
    /// beyond the tail are switched off, not destroyed.
    /// </summary>
    private readonly List<SnakeBodyCollider> mColliderList = [];
    private Transform mRootTrans = null!;

    public void Bind(SnakeBehaviour snake) =>
        mRootTrans = snake.Transform.Find("Colliders") is { } known ? known : snake.World.Create("Colliders", snake.Transform).Transform;

    public void Update(List<SnakeNode> nodes, int renderIndex)
    {
        for (var i = 0; i <= renderIndex; i++)
        {
            if (i == mColliderList.Count)
            {
                var made = mRootTrans.Object.World!.Create($"PartCollider{i}", mRootTrans, typeof(BoxCollider), typeof(SnakeBodyCollider));
                made.Layer = LAYER_SNAKE;
                mColliderList.Add(made.Get<SnakeBodyCollider>()!);
            }

            var box = mColliderList[i];
            if (!box.Object.IsSelfActive) box.Object.SetActive(true);
            box.UpdateInfo(i, nodes[i].radius);
            // The boxes are children of the snake and move along with its head, so their world
            // place has to be set again after the nodes are laid. An index of -1 for an empty body
            // skips this loop and switches the boxes off.
            box.Transform.Position = nodes[i].pos;
            box.Transform.Rotation = Rotation.Towards(nodes[i].dir);
        }

        for (var i = renderIndex + 1; i < mColliderList.Count; i++)
            if (mColliderList[i].Object.IsSelfActive) mColliderList[i].Object.SetActive(false);
    }
}

/// <summary>A part of a snake that touches things.</summary>
public interface ISnakeCollider
{
    Transform SnakeTrans { get; }

    /// <summary>-1 for a head.</summary>
    int BodyIndex { get; }
}

public sealed class SnakeBodyCollider : Component, ISnakeCollider, ITriggerHooks
{
    private float radius;

    public Transform SnakeTrans => Transform.Parent!.Parent!;

    public int BodyIndex { get; private set; }

    public void UpdateInfo(int index, float radius)
    {
        BodyIndex = index;
        // A new shape costs more than a moved one.
        if (MathF.Abs(radius - this.radius) < 0.1f * radius) return;
        this.radius = radius;
        var box = Get<BoxCollider>()!;
        box.Size = new(2 * radius, 2 * radius, 0.05f);
        // The node lies on the ground, so the box is raised by half its height.
        box.Offset = new(0, radius, 0);
    }

    public void OnTriggerEnter(Collider other)
    {
        // Damage counts for the player's body; the bodies of other snakes ignore it, and so does a
        // part the camera doesn't see.
        if (other.Get<Damage>() == null || SnakeTrans.Object.Get<PlayerBehaviour>() is not { IsDestroyed: false } player) return;
        if (WorldManager.Instance!.IsVisibleInCamera(Transform.Position)) player.OnTriggerBodyDamage();
    }

    protected override void OnCreate() => Get<BoxCollider>()!.IsTrigger = true;
}

/// <summary>The mouth: whatever it touches is eaten, taken or passed.</summary>
public sealed class SnakeHeadCollider : Component, ISnakeCollider, ITriggerHooks
{
    public Transform SnakeTrans => Transform.Parent!.Parent!;

    public int BodyIndex => -1;

    public void OnTriggerEnter(Collider other)
    {
        var snake = SnakeTrans.Object;
        var finish = other.Get<FinishTrigger>();
        // Without a living player on this snake, it is at most an enemy, for which the finish is
        // the one thing that matters.
        if (snake.Get<PlayerBehaviour>() is not { IsDestroyed: false } player)
        {
            if (finish != null && snake.Get<EnemyBehaviour>() is { IsDestroyed: false } runner) runner.OnTriggerFinish(finish);
            return;
        }

        // The first match wins, so one touch has one effect. The player's own body falls through,
        // as its snake has no EnemyBehaviour.
        if (other.Get<ScoreBall>() is { IsDestroyed: false } ball) player.OnTriggerBall(ball);
        else if (finish != null) player.OnTriggerFinish(finish);
        else if (other.Get<ScoreChangeDoor>() is { IsDestroyed: false } door) player.OnTriggerDoor(other, door);
        else if (other.Get<ISnakeCollider>() is { } part && part.SnakeTrans.Object.Get<EnemyBehaviour>() is { IsDestroyed: false } enemy)
            player.OnTriggerEnemy(other, enemy, part.BodyIndex);
    }
}

/// <summary>The nose: walls throw it back.</summary>
public sealed class SnakeBounusChecker : Component, ITriggerHooks
{
    public void OnTriggerEnter(Collider other)
    {
        // Other snakes aren't thrown back: the wall is passed on when the snake two parents up has
        // a living PlayerBehaviour.
        if (other.Get<IsBounce>() is { IsDestroyed: false } wall && Transform.Parent!.Parent!.Object.Get<PlayerBehaviour>() is { IsDestroyed: false } player)
            player.OnTriggerHeadBounus(other, wall);
    }
}
