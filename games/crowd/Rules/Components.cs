using BriskCrowdAges.Script.Data;
using BriskCrowdAges.Script.GameCore.Actor;
using BriskCrowdAges.Script.GameCore.Level;

namespace BriskCrowdAges.Script.GameCore.Component;

/// <summary>A part of somebody on the track.</summary>
public abstract class ComponentBase : Brisk.ActorPart<ActorBase>;

/// <summary>Holds what one sees.</summary>
public sealed class AvatarComponent : ComponentBase
{
    [field: NotStored] public SceneObject? Avatar { get; private set; }

    public void ChangeAvatar(SceneObject model)
    {
        while (Owner.render.ChildCount > 0) Owner.render[0].Object.DestroyNow();
        Avatar = World.Instantiate(model, Owner.render);
        Link();
    }

    protected override void OnCreate()
    {
        if (Owner.render.ChildCount == 0) return;
        Avatar = Owner.render[0].Object;
        Link();
    }

    private void Link()
    {
        var model = Avatar!.Get<AvatarActor>()!;
        model.Owner = Owner;
        Owner.AvatarActor = model;
    }
}

/// <summary>Plays any clip on the model.</summary>
public sealed class AnimationComponent : ComponentBase
{
    private const string Slot = "Active";

    public void PlayAnimation(Clip? clip)
    {
        if (clip == null || Owner.AvatarActor == null) return;
        var animator = Owner.AvatarActor.Animator;
        var crowd = RunLevel.Instance!.MainPlayer;
        if (Owner.ActorType == ActorType.PlayerActor && crowd != null) animator.Set("Speed", crowd.AttackSpeed);
        animator.Replace(Slot, clip);
        // Not all in step.
        animator.Play(Slot, clip.IsLoop ? World.Dice.Value : 0);
    }
}

/// <summary>Leads somebody to a target as long as the fight is on the move.</summary>
public sealed class MovementComponent : ComponentBase
{
    /// <summary>How much of the speed is felt as a pull.</summary>
    private const float Share = 1 / 60f;

    private Transform? goal;

    public float MoveSpeed = 2500;

    /// <summary>Members press to the middle of the crowd without one, and enemies walk towards it.</summary>
    public Transform? target
    {
        get => goal;
        set
        {
            goal = value;
            Follow();
        }
    }

    internal void Follow()
    {
        var crowd = RunLevel.Instance!.MainPlayer;
        var isMoving = Owner.AttackState == AttackState.MoveAttack && crowd != null;
        Owner.Target = !isMoving ? null : goal != null ? goal : crowd!.Transform;
        Owner.Pull = MoveSpeed * Share * (goal == null && Owner.ActorType == ActorType.EnemyActor ? 0.5f : 1);
        // Whoever still waits looks along its own part of the track.
        if (Owner.ActorType == ActorType.EnemyActor && Owner.bUseMovement && Owner.AttackState != AttackState.Idle)
            Owner.Transform.Euler = new(0, 180 + (crowd != null ? crowd.Transform.Euler.Y : 0), 0);
    }
}
