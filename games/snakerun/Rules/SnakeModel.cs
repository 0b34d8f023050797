/*
 * Lays the body of a snake along the way its head has gone. ApplyMovement notes the head's places
 * in mMovePoints, oldest first, while mNodes runs the other way, from head to tail. Simulate fits
 * the node count, then the radii, then the places, then the offsets of effects, which build on the
 * fresh places. When the head doesn't lead, SimulateBackforwardPosition and SimulateEatenPosition
 * pin the tail instead and LayForwards works towards the head. Bind must come before Init, and
 * Init before the rest.
 */
using static SnakeRunner.GameDefine;

namespace SnakeRunner;

/// <summary>A piece of a body.</summary>
public sealed class SnakeNode
{
    /// <summary>On the ground, below its middle.</summary>
    public Vector3 pos;

    /// <summary>Towards the head.</summary>
    public Vector3 dir;

    public float radius;
}

/// <summary>Moves the nodes of a body aside.</summary>
public interface ISnakeNodeEffect
{
    bool IsEnable { set; }

    void Update(float dt);

    /// <param name="normalize">Where on the body, 0 at the head and 1 at the tail.</param>
    Vector3 GetNodeOffset(float length, float normalize);
}

/// <summary>The body of a snake: a chain of nodes that follows the way of its head.</summary>
[Stored]
public sealed class SnakeModel
{
    private const int MostNodes = 400;

    /// <summary>From node to node, squared; and what the head must go until that is noted.</summary>
    private const float NodeGap = SNAKE_NODE_DISTANCE * SNAKE_NODE_DISTANCE, PointGap = 0.05f;

    /// <summary>Where the head was, the oldest place first.</summary>
    private readonly List<Vector3> mMovePoints = [];

    private readonly List<SnakeNode> mNodes = [];
    /// <summary>
    /// Two lists in step, an entry in both for each bulge: the node at its middle, and the fraction
    /// of the way to the next node.
    /// </summary>
    private readonly List<int> mSwallowIndexList = [];
    private readonly List<float> mSwallowElpaseList = [];
    private readonly List<ISnakeNodeEffect> mNodeEffectList = [];
    private float[] bulges = [];
    private SnakeBehaviour mSnake = null!;
    private int mTargetNodeNum;
    private float mBodyScale = 0.1f;
    private float mChangeElpase;
    /// <summary>
    /// Place and direction of the head, which SimulatePosition gives to node 0.
    /// </summary>
    private Vector3 mRootPos, mRootDir;

    /// <summary>How thick it is from head to tail.</summary>
    public Curve mBodyRadiusCurve = Curve.Constant(1);

    /// <summary>Nodes to each side of a bulge.</summary>
    public int mSwallowEffectNum = 5;

    /// <summary>Nodes a second.</summary>
    public float mSwallowEffectSpeed = 10, mChangeSpeed = 15;

    public float mSwallowRadiusScale = 0.5f;
    public Curve mSwallowRadiusCurve = Curve.Smooth((0, 0), (0.5f, 1), (1, 0));

    /// <summary>How far it lies to both sides at first.</summary>
    public float bow;

    public List<SnakeNode> AllNodes => mNodes;

    public float Length => mNodes.Count * SNAKE_NODE_DISTANCE;

    public void Bind(SnakeBehaviour snake) => mSnake = snake;

    public void Init(int nodeNum)
    {
        mBodyScale = 0.1f;
        mNodes.Clear();
        mMovePoints.Clear();
        mSwallowIndexList.Clear();
        mSwallowElpaseList.Clear();
        // Effects are dropped too, so they have to be added after Init.
        mNodeEffectList.Clear();
        mTargetNodeNum = nodeNum;
        GenerateInitNodes(mSnake.Transform.Position);
        // Without time passing, this gives the new nodes their places and radii.
        Simulate(0);
    }

    public void Simulate(float dt)
    {
        SimulateNodeChange(dt);
        SimulateSwallowScale(dt);
        SimulatePosition();
        SimulateNodeEffect(dt);
    }

    /// <summary>
    /// Sets the goal, at most 400 nodes; SimulateNodeChange adds or removes them.
    /// </summary>
    public void UpdateNodeNum(int nodeNum) => mTargetNodeNum = Math.Min(nodeNum, MostNodes);

    /// <summary>
    /// At 15 nodes a second this allows 150000, more than any difference, so the goal is reached in
    /// one go. New nodes get their proper places in the next Simulate.
    /// </summary>
    public void ApplyNodeNumImmediatly() => SimulateNodeChange(10000);

    public void UpdateByScore(int scoreNum)
    {
        // A head that is just swelling would stay as large as it is now.
        mSnake.HeadTrans.KillTweens();
        // At 11 points the head is scaled by 1.35, and the body scale below is 0.12 instead of
        // 0.1.
        mSnake.HeadTrans.LocalScale = new(1.2f + (scoreNum - 1) * 0.015f);
        mBodyScale = (1 + (scoreNum - 1) * 0.02f) * 0.1f;
    }

    /// <summary>Something was swallowed: it goes down the body.</summary>
    public void PlaySwallowEffect()
    {
        mSwallowIndexList.Add(0);
        mSwallowElpaseList.Add(0);
    }

    public void ApplyMovement(Vector3 snakePos, Vector3 snakeDir)
    {
        mRootPos = snakePos;
        mRootDir = snakeDir;
        // PointGap is compared with a squared distance, so 0.05 means a new point about every 0.22
        // units. The root above follows the head exactly even when no point is added.
        if (mMovePoints.Count == 0 || Vector3.DistanceSquared(snakePos, mMovePoints[^1]) > PointGap) mMovePoints.Add(snakePos);
    }

    public void EnableNodeEffect(bool on)
    {
        foreach (var effect in mNodeEffectList) effect.IsEnable = on;
    }

    public void AddNodeEffect(ISnakeNodeEffect effect) => mNodeEffectList.Add(effect);

    public void ClearNodeEffect() => mNodeEffectList.Clear();

    /// <summary>Its tail is pulled to a place, and all the rest with it.</summary>
    public void SimulateBackforwardPosition(Vector3 pos)
    {
        if (mNodes.Count == 0) return;
        mMovePoints.Insert(0, pos);
        mNodes[^1].pos = pos;
        mNodes[^1].dir = Vector3.UnitZ;
        // Needs the tail's place as point 0, which was inserted above. Points are added where the
        // old path ends, so the path still reaches the head.
        LayForwards(addsPoints: true);
        // The last point may lie beyond the head; path and root must end at node 0, or the next
        // Simulate would pull the body forward again.
        mMovePoints[^1] = mNodes[0].pos;
        mRootPos = mNodes[0].pos;
        mRootDir = mNodes[0].dir;
    }

    /// <summary>It is pulled into a mouth: what lies behind a node is gone.</summary>
    public void SimulateEatenPosition(Vector3 eatenPos, Vector3 eatDir, int bodyIndex)
    {
        while (mNodes.Count > 0 && (mNodes.Count - 1 >= bodyIndex || eatenPos.Z > mNodes[^1].pos.Z)) mNodes.RemoveAt(mNodes.Count - 1);
        if (mNodes.Count == 0) return;
        // Points behind the mouth are dropped, or the chain would run back to them first. If none
        // lies ahead, FindIndex gives -1 and nothing is removed.
        mMovePoints.RemoveRange(0, Math.Max(mMovePoints.FindIndex(point => point.Z >= eatenPos.Z), 0));
        mMovePoints.Insert(0, eatenPos);
        mNodes[^1].pos = eatenPos;
        mNodes[^1].dir = eatDir;
        LayForwards(addsPoints: false);
    }

    private void GenerateInitNodes(Vector3 place)
    {
        for (var i = 0; i < mTargetNodeNum; i++)
        {
            mNodes.Add(new());
            // The wave to the side grows over the first 13 nodes, so the neck starts straight;
            // with a bow of 0 the body lies in a line. The ray starts 3 units up, and a node
            // without ground is kept but adds no point.
            var from = place + new Vector3(bow * MathF.Sin(i * 0.075f) * Math.Min(i * 0.08f, 1), 3, -SNAKE_NODE_DISTANCE * i);
            if (mSnake.World.Physics3D.Ray(from, -Vector3.UnitY, mask: MASK_GROUND) is not { } hit) continue;
            if (mMovePoints.Count == 0)
            {
                mRootPos = hit.Point;
                mRootDir = Vector3.Cross(hit.Normal, -Vector3.UnitX);
            }

            // i runs from the head back, so inserting in front keeps the oldest place first.
            mMovePoints.Insert(0, hit.Point);
        }
    }

    private void SimulateNodeChange(float dt)
    {
        if (mNodes.Count == mTargetNodeNum)
        {
            mChangeElpase = 0;
            return;
        }

        // Collects fractions of nodes: 0.1 seconds at 15 a second give 1.5, so one node changes
        // now and 0.5 is carried over.
        mChangeElpase += mChangeSpeed * dt;
        if (mChangeElpase < 1) return;
        var count = Math.Min((int)mChangeElpase, Math.Abs(mTargetNodeNum - mNodes.Count));
        mChangeElpase -= (int)mChangeElpase;
        if (mTargetNodeNum < mNodes.Count) mNodes.RemoveRange(mNodes.Count - count, count);
        else
        {
            // Growth copies the tail, so at least one node must be left.
            var tail = mNodes[^1];
            for (var i = 0; i < count; i++) mNodes.Add(new() { dir = tail.dir, pos = tail.pos - tail.dir * (i * SNAKE_NODE_DISTANCE) });
        }
    }

    private void SimulateSwallowScale(float dt)
    {
        var count = mNodes.Count;
        var wide = 2 * mSwallowEffectNum + 1;
        if (bulges.Length < count) bulges = new float[Math.Max(count, MostNodes)];
        Array.Clear(bulges);
        // Backwards, because bulges that have reached the tail are removed on the way.
        for (var i = mSwallowIndexList.Count - 1; i >= 0; i--)
        {
            for (var j = 0; j < wide; j++)
            {
                var node = mSwallowIndexList[i] - mSwallowEffectNum + j;
                // The larger bulge counts where two overlap, so they don't add up. With 5 nodes to
                // each side, the curve is read at 1/11 to 11/11.
                if (node >= 0 && node < count) bulges[node] = MathF.Max(bulges[node], mSwallowRadiusCurve.At((j + 1f) / wide) * mSwallowRadiusScale);
            }

            var gone = mSwallowElpaseList[i] + mSwallowEffectSpeed * dt;
            mSwallowElpaseList[i] = gone - (int)gone;
            if ((mSwallowIndexList[i] += (int)gone) < count) continue;
            mSwallowIndexList.RemoveAt(i);
            mSwallowElpaseList.RemoveAt(i);
        }

        for (var i = 0; i < count; i++) mNodes[i].radius = (1 + bulges[i]) * mBodyRadiusCurve.At((float)i / count) * mBodyScale;
    }

    private void SimulatePosition()
    {
        if (mNodes.Count == 0) return;
        mNodes[0].pos = mRootPos;
        mNodes[0].dir = mRootDir;
        // Skips the newest point, which is at or close to the head itself.
        var cursor = mMovePoints.Count - 2;
        for (var i = 1; i < mNodes.Count; i++)
        {
            var before = mNodes[i - 1];
            while (cursor >= 0 && Vector3.DistanceSquared(before.pos, mMovePoints[cursor]) < NodeGap) cursor--;
            // The point found is at least a node's distance away, so there is a direction to
            // normalize. Once the points run out, the body goes on straight.
            mNodes[i].dir = cursor >= 0 ? Vector3.Normalize(before.pos - mMovePoints[cursor]) : before.dir;
            mNodes[i].pos = before.pos - mNodes[i].dir * SNAKE_NODE_DISTANCE;
        }

        // Keeps the point that steered the last node; older ones are no longer reached.
        if (cursor > 0) mMovePoints.RemoveRange(0, cursor);
    }

    private void SimulateNodeEffect(float dt)
    {
        foreach (var effect in mNodeEffectList)
        {
            effect.Update(dt);
            // Offsets don't pile up, as SimulatePosition has just set the nodes anew. The share
            // stays below 1: the last of 50 nodes gets 0.98.
            for (var i = 0; i < mNodes.Count; i++) mNodes[i].pos += effect.GetNodeOffset(Length, (float)i / mNodes.Count);
        }
    }

    /// <summary>From the tail on.</summary>
    private void LayForwards(bool addsPoints)
    {
        var cursor = 1;
        for (var i = mNodes.Count - 2; i >= 0; i--)
        {
            var behind = mNodes[i + 1];
            while (cursor < mMovePoints.Count && Vector3.DistanceSquared(behind.pos, mMovePoints[cursor]) < NodeGap) cursor++;
            var isOnWay = cursor < mMovePoints.Count;
            mNodes[i].dir = isOnWay ? Vector3.Normalize(mMovePoints[cursor] - behind.pos) : behind.dir;
            mNodes[i].pos = behind.pos + mNodes[i].dir * SNAKE_NODE_DISTANCE;
            if (!isOnWay && addsPoints) mMovePoints.Add(mNodes[i].pos);
        }

        // Cuts the path beyond the point that steered the head, so it doesn't lead past the new
        // place.
        if (cursor < mMovePoints.Count - 1) mMovePoints.RemoveRange(cursor + 1, mMovePoints.Count - cursor - 1);
    }
}
