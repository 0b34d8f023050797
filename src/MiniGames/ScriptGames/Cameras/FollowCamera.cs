/*
 * Keeps its object at the target's local position plus offsetPos, which comes from a distance and
 * a rotation. watchWait and watchRun choose a view, either at once or as a swing that tweenTo sets
 * up and OnLateUpdate plays while there is a target. upCamera places the object as if the target
 * stood at the origin, so offsetPos has to be read from it before the target's position is added.
 */
using Engine.Lua;

namespace Kesh.MiniGameBase;

/// <summary>Follows its target at a fixed offset, and swings between a view for waiting and one for running.</summary>
[BareName]
public class FollowCamera : Component
{
    private const float SwingTime = 0.5f;

    public Vector3 runOffset, runRot, waitOffset, waitRot;
    public Material? snowMat;
    public SceneObject? target;

    private Vector3 offsetPos;
    /// <summary>
    /// The distance and rot of the last view reached stay fixed during a swing, because Swing
    /// blends from them by the whole share gone.
    /// </summary>
    private float distance, dstDistance;
    private Quaternion rot = Quaternion.Identity, dstRot = Quaternion.Identity;
    private bool _isTween;
    private float _tweenTime, _startTime;

    /// <summary>Stands so far behind the origin, looking at it.</summary>
    public void upCamera(float distance, Quaternion rot)
    {
        Transform.LocalRotation = rot;
        Transform.LocalPosition = -Vector3.Transform(new(0, 0, distance), rot);
    }

    public void watchWait(bool now) => Watch(waitOffset, waitRot, now);

    public void watchRun(bool now) => Watch(runOffset, runRot, now);

    public void tweenTo(float distance, Quaternion rot, float time)
    {
        dstDistance = distance;
        dstRot = rot;
        _tweenTime = time;
        _startTime = Clock.Time;
        _isTween = true;
    }

    protected override void OnCreate() => VizezIdud.SnowMgr.snowMatSrc = snowMat;

    protected override void OnLateUpdate()
    {
        if (target == null) return;
        if (_isTween) Swing();
        Transform.LocalPosition = target.Transform.LocalPosition + offsetPos;
    }

    private void Watch(Vector3 offset, Vector3 euler, bool now)
    {
        // Only the length of the offset counts, the direction comes from the angles: (0, 3, 4)
        // gives a distance of 5.
        var length = offset.Length();
        var turn = Rotation.FromEuler(euler);
        if (!now)
        {
            tweenTo(length, turn, SwingTime);
            return;
        }

        // A swing still under way would overwrite this view at the next late update.
        _isTween = false;
        distance = length;
        rot = turn;
        upCamera(length, turn);
        offsetPos = Transform.LocalPosition;
        if (target != null) Transform.LocalPosition = target.Transform.LocalPosition + offsetPos;
    }

    private void Swing()
    {
        // A time of zero or less ends the swing at once instead of dividing by it. With 0.5
        // seconds, 0.2 after the start give a share of 0.4, so from 10 to 20 the distance is 14.
        var share = _tweenTime <= 0 ? 1 : Math.Min(1, (Clock.Time - _startTime) / _tweenTime);
        upCamera(distance + share * (dstDistance - distance), Quaternion.Lerp(rot, dstRot, share));
        offsetPos = Transform.LocalPosition;
        if (share < 1) return;
        _isTween = false;
        distance = dstDistance;
        rot = dstRot;
    }
}
