/*
 * Moves a snake while input has no say, in coroutines that run over several frames and place head
 * and nodes themselves. IsDoingBounus, or the victim's IsBeingEaten, is raised first and makes
 * HandleInput return early until the coroutine lowers it. CoroutineBounus either drags the body
 * back by its tail or follows the path that PlanThrow writes to mBounusPosList and Find reads.
 * CoroutineEatSnake runs on the eater and shortens the other snake's model until no node is left.
 */
using System.Collections;
using static SnakeRunner.GameDefine;

namespace SnakeRunner;

// When nobody steers: thrown back by a wall, or swallowing another one.
public sealed partial class SnakeBehaviour
{
    private const float BackSeconds = 0.2f, BackSpeed = 20, ThrowSpeed = 10;
    private const int ThrowPoints = 10;

    private readonly List<Vector3> mBounusPosList = [];

    /// <param name="dir">From the wall to the snake.</param>
    public IEnumerator CoroutineBounus(Vector3 dir)
    {
        IsDoingBounus = true;
        yield return null;
        // For a dir of length one, a dot product above 0.9 means a push within about 26 degrees of
        // straight back (-Z); other pushes throw the snake aside.
        if (Vector3.Dot(dir, -Vector3.UnitZ) > 0.9f)
        {
            for (var time = Clock.Delta; time <= BackSeconds; time += Clock.Delta)
            {
                // The ray starts 2 units above the tail's next place. At 20 units a second for 0.2
                // seconds the tail goes back about 4 units; a frame without ground there moves
                // nothing.
                var tail = LastNode.pos - new Vector3(0, -2, Clock.Delta * BackSpeed);
                if (Space.Ray(tail, -Vector3.UnitY, mask: MASK_GROUND) is { } hit)
                {
                    mModel.SimulateBackforwardPosition(hit.Point);
                    // Set directly, because SetPosition could add a point to the head's path, and
                    // SimulateBackforwardPosition has already set both path and root.
                    Transform.Position = FirstNode.pos;
                    SetRotation(Rotation.Towards(FirstNode.dir));
                }

                yield return null;
            }
        }
        else
        {
            PlanThrow(dir.X < 0 ? -1 : 1);
            // The pattern doesn't match null, so the loop ends once Find has run past the last
            // point.
            for (var passed = Clock.Delta * ThrowSpeed; Find(passed) is var (target, way); passed += Clock.Delta * ThrowSpeed)
            {
                target = ClampPositionX(target, Transform.Position);
                if (Space.Ray(target + new Vector3(0, 2, 0), -Vector3.UnitY, mask: MASK_GROUND) is { } hit)
                {
                    SetPosition(hit.Point);
                    SetRotation(Rotation.Towards(Vector3.Cross(hit.Normal, -Vector3.UnitX)) * Rotation.Towards(way));
                }

                yield return null;
            }
        }

        IsDoingBounus = false;
    }

    /// <summary>What lies behind the bite is gone at once; the rest is pulled in, faster and faster.</summary>
    public IEnumerator CoroutineEatSnake(SnakeBehaviour otherSnake, int bodyIndex)
    {
        otherSnake.IsBeingEaten = true;
        yield return null;
        // Nodes from start on are cut off; a start below 1 clears the whole body in the first
        // Swallow and skips the loop.
        var start = Math.Min(bodyIndex, otherSnake.NodeNum - 1);
        Swallow();
        for (var time = 0f; start >= 1;)
        {
            time += Clock.Delta * 5;
            // time isn't set back, so the pull speeds up. A start of 30 leaves 30 nodes; with time
            // at 1.1 the next is min(30, 29) - 1 = 28, and with time at 2.1 one node more goes per
            // frame.
            if (time > 1) start = Math.Max(0, Math.Min(start, otherSnake.NodeNum - 1) - (int)time);
            Swallow();
            if (otherSnake.NodeNum > 0)
            {
                otherSnake.Transform.Position = otherSnake.FirstNode.pos;
                if (otherSnake.NodeNum > 1) otherSnake.Transform.Rotation = Rotation.Towards(otherSnake.FirstNode.dir);
                otherSnake.mRenderer.SetDirty();
                mModel.PlaySwallowEffect();
            }

            yield return null;
        }

        otherSnake.IsBeingEaten = false;

        void Swallow() => otherSnake.mModel.SimulateEatenPosition(Transform.Position + new Vector3(0, 0, 0.5f), Transform.Forward, start);
    }

    public Vector3 ClampPositionX(Vector3 newPos, Vector3 checkPos) => newPos with { X = ClampX(newPos.X, checkPos + new Vector3(0, 2, 0)) };

    private void PlanThrow(int side)
    {
        mBounusPosList.Clear();
        var place = Transform.Position;
        var sum = 0f;
        for (var k = 0; k < ThrowPoints; k++)
        {
            var t = 0.03f * k;
            // The steps in Z grow from point to point: the last one has t = 0.27 and sum = 1.08,
            // so it lies 3.28 units ahead and, at a speed of 5, 0.945 aside.
            mBounusPosList.Add(place + new Vector3(MoveSpeed * 0.7f * t * side, 0, 10 * sum * t + 5 * t * t));
            sum += t;
        }
    }

    /// <summary>Where one is after a part of the way, and which way it goes there; nothing behind its end.</summary>
    private (Vector3 Place, Vector3 Way)? Find(float passed)
    {
        for (var i = 1; i < mBounusPosList.Count; i++)
        {
            var line = mBounusPosList[i] - mBounusPosList[i - 1];
            var length = line.Length();
            // The strict comparison also skips a piece of length zero, which would otherwise be
            // divided by.
            if (passed < length) return (mBounusPosList[i - 1] + line / length * passed, line / length);
            passed -= length;
        }

        return null;
    }
}
