/*
 * Moves the player's fish along a list of places and reports when it arrives. StartPathMove locks
 * the posts, reduces the list to a queue of corners and calls Advance; OnUpdate then swims towards
 * currentTargetPos and calls Advance again at each corner. With the queue empty, Advance levels
 * the fish and Rest puts it exactly on its goal, where it either follows a newly opened way or
 * unlocks the ropes. At the exit the game is won instead. A pause leaves queue and goal untouched,
 * and going on takes CheckOverToTarget first and then PauseMoving(true).
 */
using Quib;

namespace DiviveZeri.ZoraZav.PullRope;

/// <summary>Swims along a way from corner to corner, and comes to rest on its last place.</summary>
public sealed class PRMoveFollowPath : QuibMono
{
    private const float Speed = 1.75f;
    /// <summary>
    /// A corner counts as reached this far ahead, so the fish cuts it: bound for (2, 0), it turns
    /// towards the next corner at (1.7, 0).
    /// </summary>
    private const float CornerDistance = 0.3f;
    private const float LastDistance = 0.01f;
    private const float ExitDistance = 0.5f;
    private const float ExitSeconds = 0.5f;
    private const float LevelSeconds = 0.3f;
    private const float TurnRate = 7;
    /// <summary>
    /// Compared with a squared distance, so places are the same within 0.00001.
    /// </summary>
    private const float Same = 1e-10f;

    private readonly Queue<Vector2> pathQueue = new();
    private Vector3 currentEulrAngle;
    private Vector2 cachePos;
    private float currentDistance;
    private bool isInitMove;
    private bool isPlayPortal;
    private Tween? levelling;

    [NotStored] public bool isMoving;

    [field: NotStored] public Vector2 currentTargetPos { get; private set; }

    private PRGameMgr Game => Root.Any<PRGameMgr>()!;

    private Vector2 Place => Transform.Position.AsVector2();

    public void StartPathMove(List<Vector2> pathlist, bool isInitMove)
    {
        this.isInitMove = isInitMove;
        // Advance takes its first direction from here, and with an empty way Rest puts the fish
        // back on this spot.
        currentTargetPos = Place;
        // Must precede Advance, which can come to rest at once and unlock the posts again.
        Root.Any<MessageCenter>()!.SendMessage(PRMessageType.SwitchNode, false);
        World.Sounds.Play("fish dash", 0.6f);
        InitCurrentPath(pathlist);
        Advance();
    }

    /// <summary>Exactly onto its goal.</summary>
    public void SyncPos() => Transform.Position = new(currentTargetPos, 0);

    /// <param name="needPause">False stops it, true lets it go on.</param>
    public void PauseMoving(bool needPause)
    {
        isMoving = needPause;
        if (!needPause) return;
        cachePos = Place;
        // A meal may have carried it past its goal.
        var way = currentTargetPos - Place;
        // CheckDir looks at x first, so for a mainly upright way x is made equal. From (1, 0) to
        // (1.1, 2) it would otherwise face right instead of up.
        if (way.Length() > currentDistance) Face(MathF.Abs(way.X) > MathF.Abs(way.Y) ? Place : Place with { X = currentTargetPos.X });
    }

    /// <summary>A meal may have carried it past its next corner.</summary>
    public void CheckOverToTarget()
    {
        while (pathQueue.Count > 0 && Vector2.Distance(cachePos, currentTargetPos) < Vector2.Distance(cachePos, Place)) Advance();
    }

    public static MoveDir CheckDir(Vector2 from, Vector2 to) =>
        from.X != to.X ? from.X > to.X ? MoveDir.LEFT : MoveDir.RIGHT : from.Y > to.Y ? MoveDir.DOWN : MoveDir.UP;

    public bool CheckPathHasStartPoint(Vector2 startPos) => IsSame(startPos, Game.StartPos);

    protected override void OnUpdate()
    {
        if (!isMoving) return;
        var distance = Vector2.Distance(Place, currentTargetPos);
        var isExit = IsSame(currentTargetPos, Game.EndPos);
        if (distance <= currentDistance)
        {
            // Winning pauses the player's fish, which clears isMoving, so this is not called again
            // on the next update.
            if (isExit) Game.CallWin();
            else Advance();
            return;
        }

        // Starts the shrinking once. The last stretch takes about 0.28 seconds at this speed, less
        // than the shrinking does, so the win comes before it is over.
        if (isExit && !isPlayPortal && distance <= ExitDistance)
        {
            isPlayPortal = true;
            Transform.ScaleTo(0, ExitSeconds);
            return;
        }

        Transform.Position = Maths.Approach(Transform.Position, new(currentTargetPos, Transform.Position.Z), Speed * Clock.Delta);
        var angle = MathF.Abs(Maths.AngleBetween(Transform.Euler.Z, currentEulrAngle.Z));
        // Takes a share of the remaining angle each time, so the turn slows towards its end; below
        // two degrees it is left alone.
        if (angle >= 2) Transform.Rotation = Rotation.Blend(Transform.Rotation, Rotation.FromEuler(currentEulrAngle), TurnRate * Clock.Delta);
    }

    private static bool IsSame(Vector2 one, Vector2 other) => Vector2.DistanceSquared(one, other) < Same;

    /// <summary>Keeps the corners only. A way that leads past the start is not followed at all.</summary>
    private void InitCurrentPath(List<Vector2> list)
    {
        pathQueue.Clear();
        for (var i = 0; i < list.Count; i++)
        {
            var point = list[i];
            if (pathQueue.TryPeek(out var first) && IsSame(first, point) || IsSame(point, Place)) continue;
            // Places where the fish already is were skipped above, so a way that begins at the
            // start is kept, while one that comes back to it leaves the queue empty.
            if (CheckPathHasStartPoint(point))
            {
                pathQueue.Clear();
                return;
            }

            if (i < list.Count - 1)
            {
                var before = pathQueue.Count > 0 ? first : Place;
                var next = list[i + 1];
                if (before.X == next.X && point.X == next.X || before.Y == next.Y && point.Y == next.Y) continue;
            }

            pathQueue.Enqueue(point);
        }
    }

    /// <summary>On to the next corner, or to rest.</summary>
    private void Advance()
    {
        if (pathQueue.Count == 0)
        {
            isMoving = false;
            if (MathF.Abs(Maths.AngleBetween(Transform.Euler.Z, 0)) > 0.01f)
                levelling = Transform.TurnTo(Transform.Euler with { Z = 0 }, LevelSeconds).OnDone(Rest);
            else Rest();
            return;
        }

        var from = currentTargetPos;
        currentTargetPos = pathQueue.Dequeue();
        // Measured from the old goal and not from the fish, which may have cut the corner and
        // would then seem to swim aslant.
        Face(from);
        currentDistance = pathQueue.Count > 0 ? CornerDistance : LastDistance;
        isMoving = true;
    }

    /// <summary>Left and right at once, up and down little by little.</summary>
    private void Face(Vector2 from)
    {
        // Or that turn would end as it was begun, and the fish swim backwards.
        levelling?.Kill();
        currentEulrAngle = CheckDir(from, currentTargetPos) switch
        {
            MoveDir.UP => new(0, 0, 90),
            MoveDir.LEFT => new(0, 180, 0),
            MoveDir.DOWN => new(0, 0, -90),
            _ => Vector3.Zero,
        };
        Transform.Euler = Transform.Euler with { Y = currentEulrAngle.Y };
    }

    private void Rest()
    {
        // It may still be turning when its level is cleared away.
        if (isMoving || Game.player == null) return;
        if (isInitMove && Root.Any<PRLevelMgr>()!.currentLevelIndex == 1) Game.StartTut();
        isInitMove = false;
        // Comes before FollowRopes, which searches from the fish's position and needs it to be on
        // a node.
        SyncPos();
        // If it sets out again, the posts stay locked and the patrols paused until the next rest.
        if (Get<PRBaseFish>()!.FollowRopes()) return;
        Root.Any<MessageCenter>()!.SendMessage(PRMessageType.SwitchNode, true);
        Game.UpdateFinderState();
        foreach (var patrol in Root.Any<PRLevelMgr>()!.curLevel!.Object.GetAllBelow<PRPatrol>()) patrol.Resume();
        // Comes last, because a boss woken here locks the posts again, and unlocking them
        // afterwards would let ropes move during the duel.
        Game.CheckPlace();
    }
}
