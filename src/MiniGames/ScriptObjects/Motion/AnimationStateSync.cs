namespace DiviveZeri.lib_Ordwin.Helper;

public interface ISync
{
    void SyncFrom();

    void SyncTo();
}

/// <summary>Mirrors what a figure plays in plain fields, which scripts read and write more cheaply.</summary>
public class AnimationStateSync(MotionPlayer? animationState) : ISync
{
    public MotionPlayer? animationState = animationState;
    public float Speed;
    public float NormalizedTime;
    public float Time;
    public float Duration;
    public bool IsActive;
    public bool IsStopped;
    public bool IsPlaying;

    /// <summary>Where a mixture of clips stands: one value, or x and y.</summary>
    public float paraFloat1;
    public float paraFloat2;

    /// <summary>For the scripts.</summary>
    public float paraFloat3;

    public void SyncFrom()
    {
        switch (animationState)
        {
            case ClipPlayer player when player != null:
                Speed = player.Speed;
                IsActive = player.IsActive;
                IsPlaying = player.IsPlaying;
                NormalizedTime = player.Progress;
                Duration = player.Clip is var clip && clip != null ? clip.Length : 0;
                Time = player.Time;
                break;
            case Animator animator when animator != null:
                Speed = animator.Speed;
                IsActive = animator.IsActive;
                IsPlaying = animator.StateName != "" && animator.Speed != 0;
                NormalizedTime = animator.Progress;
                Duration = animator.StateLength;
                Time = animator.Progress * animator.StateLength;
                if (Mixture(animator) is var (x, y) && x != "")
                {
                    paraFloat1 = animator.Get(x);
                    paraFloat2 = y == "" ? paraFloat2 : animator.Get(y);
                }

                break;
            default: return;
        }

        IsStopped = !IsPlaying;
    }

    /// <summary>Only the speed and the mixture go back.</summary>
    public void SyncTo()
    {
        if (animationState is ClipPlayer player && player != null) player.Speed = Speed;
        if (animationState is not Animator animator || animator == null) return;
        animator.Speed = Speed;
        var (x, y) = Mixture(animator);
        if (x != "") animator.Set(x, paraFloat1);
        if (x != "" && y != "") animator.Set(y, paraFloat2);
    }

    /// <summary>The parameters by which the present state mixes its clips; empty for a plain one.</summary>
    private static (string X, string Y) Mixture(Animator animator) =>
        animator.Controller is var controller && controller != null && controller.Find(animator.StateName) is { Blend.Count: > 0 } state
            ? (state.BlendX, state.BlendY) : ("", "");
}

/// <summary>Keeps such a mirror up to date in each frame.</summary>
public class SyncParameterMono : Component
{
    public ISync? sync;
    public bool autoUpdate;
    public bool autoLateUpdate = true;

    protected override void OnUpdate()
    {
        if (autoUpdate) sync?.SyncFrom();
    }

    protected override void OnLateUpdate()
    {
        if (autoLateUpdate) sync?.SyncTo();
    }
}
