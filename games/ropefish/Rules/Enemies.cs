/*
 * Moves two kinds of enemies along the ways that PRGameMgr.GetPathForEnemy finds for them.
 * PRPatrol takes one step of a path at a time: Move starts a tween, its end calls Check, and Check
 * asks for a new path, so ropes moved meanwhile count from the next step on. PRHurting looks along
 * its line at each update and goes to the end of its path in a single move. Init must give both
 * their places first.
 */
using System.Collections;
using Quib;

namespace DiviveZeri.ZoraZav.PullRope;

public enum PatrolPlaceType
{
    Start,
    End,
    None,
}

/// <summary>An end of the way of somebody who goes to and fro.</summary>
public sealed class PRPatrolPlace : GridPlace
{
    public Bubble.BubblePlaceHolder? PatrolFish;
    public PatrolPlaceType PatrolPlaceType = PatrolPlaceType.None;

    protected override void OnAuthored()
    {
        if (PatrolFish == null) PatrolFish = GetAbove<Bubble.BubblePlaceHolder>(true);
        base.OnAuthored();
    }
}

/// <summary>Swims to and fro between two places, and turns where ropes bar its way.</summary>
public sealed class PRPatrol : QuibMono
{
    private const float SecondsPerUnit = 2;
    private const int MostTries = 4;
    private const float Rest = 1;
    /// <summary>
    /// Compared with squared distances, so places count as one when less than 0.00001 units apart.
    /// </summary>
    private const float Same = 1e-10f;

    private Tween? t;
    private Routine? resting;
    private Vector2 target;
    private int tryTime;

    public Vector2 startPos { get; private set; }
    public Vector2 endPos { get; private set; }

    /// <summary>Where it is going.</summary>
    public PatrolPlaceType currentType { get; private set; } = PatrolPlaceType.End;

    private Vector2 Place => Transform.Position.AsVector2();

    public void Init(Vector2 start, Vector2 end)
    {
        startPos = start;
        endPos = end;
        // Until a first step is made the target is its own place, so Resume goes to Check and not
        // to some stale point.
        target = Place;
        currentType = PatrolPlaceType.End;
        StartToward();
    }

    public void StartToward()
    {
        Root.Any<PRGameMgr>()!.GetPathForEnemy(Place, endPos, out var path);
        SelectPath(ref path);
        if (path.Count > 0) Move(path[0]);
    }

    /// <summary>Without the place where it is already.</summary>
    public void SelectPath(ref List<Vector2> path)
    {
        // Move returns without a tween for the place where it already is, and then nothing would
        // call Check again.
        if (path.Count > 0 && IsAt(path[0])) path.RemoveAt(0);
    }

    public void Move(Vector2 target)
    {
        tryTime = 0;
        this.target = target;
        if (IsAt(target)) return;
        var turned = Transform.Euler;
        // Any difference in X decides for left or right; only a purely vertical step tilts it up
        // or down.
        if (target.X != Place.X) Transform.Euler = new(turned.X, target.X < Place.X ? 180 : 0, 0);
        else Transform.Euler = new(turned.X, 0, target.Y < Place.Y ? -90 : 90);
        t?.Kill();
        t = Transform.MoveTo(new(target, 0), SecondsPerUnit * Vector2.Distance(Place, target)).Ease(Ease.CubicIn).OnDone(() =>
        {
            if (Get<PRBaseFish>()!.isAlive) Check();
        });
    }

    /// <summary>On, or back; after four times without a step it rests.</summary>
    public void Check()
    {
        if (resting is { IsRunning: true }) return;
        // Each failed try swaps the goal. Arrived at the end, the first try fails and turns it
        // toward the start; if that way is open, Move sets the count back to 0. Four failures
        // leave the goal as it was and lead to the rest.
        while (tryTime < MostTries)
        {
            var goal = currentType == PatrolPlaceType.End ? endPos : startPos;
            if (!IsAt(goal) && Root.Any<PRGameMgr>()!.GetPathForEnemy(Place, goal, out var path))
            {
                SelectPath(ref path);
                if (path.Count > 0)
                {
                    Move(path[0]);
                    return;
                }
            }

            currentType = currentType == PatrolPlaceType.End ? PatrolPlaceType.Start : PatrolPlaceType.End;
            tryTime++;
        }

        resting = StartRoutine(Sleep());

        IEnumerator Sleep()
        {
            yield return Rest;
            tryTime = 0;
            // Cleared before Check, whose first line would otherwise find this routine and return.
            resting = null;
            Check();
        }
    }

    /// <summary>
    /// The target is kept, so Resume can make a new tween for the distance that is left.
    /// </summary>
    public void Pause() => t?.Kill();

    public void Resume()
    {
        // One that rests goes on by itself.
        if (resting is { IsRunning: true } || !Get<PRBaseFish>()!.isAlive) return;
        if (IsAt(target)) Check();
        else Move(target);
    }

    private bool IsAt(Vector2 place) => Vector2.DistanceSquared(Place, place) < Same;
}

/// <summary>Watches a line, and shoots along when the player crosses it.</summary>
public sealed class PRHurting : QuibMono
{
    private const float SecondsPerUnit = 2;
    private const float Rest = 2;

    /// <summary>
    /// Holds from the start of a shot until Rest after its end, and keeps DetectPlayer from
    /// starting another.
    /// </summary>
    [field: NotStored] public bool hasTarget { get; private set; }
    [field: NotStored] public Vector2 endPos { get; private set; }

    public void Init(Vector2 end) => endPos = end;

    public void DetectPlayer()
    {
        var from = Transform.Position;
        if (hasTarget || World.Physics3D.Line(from, new(endPos, 0), LayerUtils.GetFD_PullRope_PlayerMask()) is not { } seen) return;
        Root.Any<PRGameMgr>()!.GetPathForEnemy(from.AsVector2(), endPos, out var path);
        // Nowhere to go: hasTarget stays false, so the next update tries again.
        if (path.Count == 0 || Vector2.DistanceSquared(path[^1], from.AsVector2()) < 1e-10f) return;
        hasTarget = true;
        Get<PRBaseFish>()!.FlipToTarget(path[^1].X, path[^1].Y);
        // The time depends on how far the player is, not on the length of the path: with the
        // player 1 unit away and the path ending 3 units away, all 3 take 2 seconds.
        var distance = Vector2.Distance(from.AsVector2(), seen.Object.Transform.Position.AsVector2());
        Transform.MoveTo(new(path[^1], 0), SecondsPerUnit * distance).OnDone(() => CallLater(() => hasTarget = false, Rest));
    }

    protected override void OnUpdate() => DetectPlayer();
}
