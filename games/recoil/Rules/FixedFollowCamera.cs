/*
 * Keeps the camera at the height of the gun, and lets it go sideways only while a Direction allows
 * it. A Direction clears freazeX when the centre of the gun comes in or, in one case, goes out;
 * its OnLateUpdate sets it again once the camera has reached an end. Shaking runs beside that: a
 * routine writes shake, and the camera reads it through Aside.
 */
using System.Collections;

namespace BulletTime;

/// <summary>Follows the gun, and trembles at hits. The camera hangs below it.</summary>
public sealed class FixedFollowCamera : AxisCamera<FixedFollowCamera>
{
    /// <summary>There is nothing to see above roof and below cellar.</summary>
    [NotStored] public float Lowest = float.MinValue, Highest = float.MaxValue;

    private Vector3 shake;

    public FixedFollowCamera()
    {
        freazeX = true;
        freazeZ = true;
        offset = new(0, 1, 0);
    }

    protected override Vector3 Aside => shake;

    public void SetTarget(Transform? followed) => target = followed;

    public void SetFreezeX(bool isFrozen) => freazeX = isFrozen;

    /// <param name="normalShake">Softly, for walls.</param>
    public void ShakeCam(bool normalShake) => StartRoutine(normalShake ? CameraShake(0.02f, 0.2f, 2) : CameraShake(0.04f, 0.4f, 3));

    /// <summary>
    /// Despite its name timeSeconds is the number of swings within duration. They fade towards the
    /// end: for a soft shake a swing takes 0.01, and at 0.0025 it is 1 * 0.2 * 0.875 = 0.175.
    /// </summary>
    public IEnumerator CameraShake(float duration, float magnitude, int timeSeconds)
    {
        var period = duration / timeSeconds;
        for (var time = 0f; time < duration; time += Clock.Delta)
        {
            var swing = MathF.Sin(2 * MathF.PI * (time % period) / period) * magnitude * (1 - time / duration);
            shake = new(swing, swing, 0);
            yield return null;
        }

        // Otherwise the camera would stay aside by the last swing.
        shake = default;
    }

    protected override Vector3 Goal(Transform target)
    {
        var goal = base.Goal(target);
        // Lowest must not be above Highest, or Clamp throws.
        return goal with { Y = Math.Clamp(goal.Y, Lowest, Highest) };
    }
}

/// <summary>In here the camera goes along from side to side, and stays at an end of it.</summary>
public sealed class Direction : Component, ITriggerHooks
{
    private const float Near = 0.03f;

    public bool BossFlag, HorizantalFlag;

    private float leftX, rightX;
    private bool followX, leftAbsFlag, bossVerticalFlag;

    private static FixedFollowCamera Eye => FixedFollowCamera.Ins;

    public void Reset() => followX = false;

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (!WeaponFire.IsCentre(other)) return;
        BulletTimeLevelEnter.Ins.RemoveDirction();
        var eye = Eye.Transform.Position.X;
        var gun = other.Transform.Parent!.Position.X;
        if (!BossFlag)
        {
            // The nearer end is moved out to the camera if that is already beyond it: with ends at
            // -4 and 4, a camera at -5 makes the left one -5, and one at -3 changes nothing.
            if (MathF.Abs(eye - leftX) < MathF.Abs(eye - rightX)) leftX = MathF.Min(leftX, eye);
            else rightX = MathF.Max(rightX, eye);
        }
        else if (HorizantalFlag)
        {
            leftAbsFlag = leftX < Transform.Position.X ? gun >= Transform.Position.X : gun > Transform.Position.X;
            followX = true;
        }

        Eye.freazeX = false;
    }

    void ITriggerHooks.OnTriggerExit(Collider other)
    {
        if (!WeaponFire.IsCentre(other)) return;
        if (!BossFlag) followX = true;
        else if (!HorizantalFlag)
        {
            Eye.freazeX = false;
            bossVerticalFlag = other.Transform.Parent!.Position.Y >= Transform.Position.Y;
            followX |= bossVerticalFlag;
        }
    }

    protected override void OnStart() => (leftX, rightX) = (Transform.Find("leftCenter")!.Position.X, Transform.Find("rightCenter")!.Position.X);

    protected override void OnLateUpdate()
    {
        if (!followX) return;
        var eye = Eye.Transform.Position.X;
        // With BossFlag the camera stops only within Near of leftX, and only if one of the two
        // flags is set; without it, as soon as it is past either end.
        if (BossFlag ? !(leftAbsFlag || bossVerticalFlag) || MathF.Abs(eye - leftX) > Near : eye <= rightX && eye >= leftX) return;
        followX = false;
        leftAbsFlag = false;
        bossVerticalFlag = false;
        Eye.freazeX = true;
    }
}
