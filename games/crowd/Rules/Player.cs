using Brisk;
using BriskCrowdAges.Script.Data;
using BriskCrowdAges.Script.GameCore.Actor;
using BriskCrowdAges.Script.GameCore.Level;
using BriskCrowdAges.Script.Manager.SoundManager;
using BriskCrowdAges.Script.Other;
using Events = BriskCrowdAges.Script.Manager.EventManager.EventManager;

namespace BriskCrowdAges.Script.Player;

/// <summary>The crowd: its number, its age and what it does.</summary>
public sealed class Player : CrowdLeader<ActorBase>
{
    /// <summary>Nobody looks older.</summary>
    private const int OldestLook = 7500;

    private const float FireRest = 0.5f;

    /// <summary>Room that one of them needs, as a share of the way from the middle to the edge.</summary>
    private const float Spread = 0.47f;

    /// <summary>Nobody runs on the kerb.</summary>
    private const float Kerb = 0.5f;

    private float years;
    private AttackState attackState;

    /// <summary>How fast all of them attack.</summary>
    public float AttackSpeed = 1;

    /// <summary>Cleared while an edge of the track touches them there.</summary>
    public bool canMoveLeft = true;

    /// <inheritdoc cref="canMoveLeft"/>
    public bool canMoveRight = true;

    public float FireCold = 1;
    public Animator? FortAnimator;

    protected override float Edge => 5;

    protected override bool IsRunning => Level.IsRunning;

    private static RunLevel Level => RunLevel.Instance!;

    /// <summary>Who was left when all others were gone.</summary>
    [field: NotStored] public ActorBase? Last { get; private set; }

    /// <summary>About how far they stand from their middle.</summary>
    public float Reach => Spread * MathF.Sqrt(BeLedActors.Count);

    /// <summary>What they look like at their present age.</summary>
    public AvatarStruct Avatar => Level.AvatarData.GetAvatar((int)Math.Min(years, OldestLook));

    /// <summary>They change with it. Younger than nothing they are gone.</summary>
    public override float Years
    {
        get => years;
        set
        {
            var before = Avatar;
            years = value;
            var now = Avatar;
            if (now.MaxLevel > before.MaxLevel && Level.UpLevelAudio is var sound && sound != null) SoundManager.Instance.PlaySound(sound, sound.Seconds / 2);
            if (now != before)
                foreach (var member in BeLedActors) member.ChangeAvatar(now);
            Events.DispatchEvent("YearsChanged", value);
            if (value < 0) KillAll();
        }
    }

    public AttackState AttackState
    {
        get => attackState;
        set
        {
            attackState = value;
            foreach (var member in BeLedActors) member.ChangeState(value);
        }
    }

    /// <summary>Without a death, unless nobody would be left.</summary>
    public override void SubPeople(int Num)
    {
        if (Num >= BeLedActors.Count) KillAll();
        else if (Num > 0) Dismiss(Num);
    }

    public override void SpawnActor()
    {
        var made = World.Instantiate(PlayerPrefab, Transform);
        made.SetActive(true);
        AddActorToFormation(made.Get<ActorBase>()!);
    }

    public void AddActorToFormation(ActorBase inActors)
    {
        inActors.movementComponent.target = null;
        inActors.ActorType = ActorType.PlayerActor;
        inActors.CanFire = true;
        inActors.Transform.LocalPosition = Rings.At(BeLedActors.Count, 1);
        BeLedActors.Add(inActors);
        inActors.Object.Layer = World.Layers.Find(Static.LayerName.PlayerActor);
        inActors.ChangeAvatar(Avatar);
        inActors.ChangeState(attackState);
    }

    /// <summary>It has died.</summary>
    public void RemoveActor(ActorBase inActors)
    {
        BeLedActors.Remove(inActors);
        if (BeLedActors.Count > 0) return;
        Last = inActors;
        inActors.Mourn();
        BriskCrowdAgesEnter.Instance.Fail();
    }

    /// <summary>Out of a fort: one more of them in each half second while a finger is down.</summary>
    public void Fire()
    {
        if (!IsRunning) return;
        if (bTouched && FireCold <= 0)
        {
            SpawnActor();
            FireCold = FireRest;
            if (FortAnimator != null) FortAnimator.Play("Fire");
        }

        FireCold -= Clock.Delta;
    }

    protected override bool IsFree(float way) => way < 0 ? canMoveLeft : canMoveRight;

    protected override void OnCreate()
    {
        Begin(Level.Actor, Level.LevelRoot);
        SpawnActor();
    }

    /// <summary>The track holds them together: a great crowd gets long instead of wide.</summary>
    protected override void OnLateUpdate()
    {
        if (!IsRunning || !bHorizontal) return;
        var middle = Transform.LocalPosition.X;
        var most = RunLevel.HalfTrack - Kerb;
        foreach (var member in BeLedActors)
        {
            var place = member.Transform.LocalPosition;
            var inside = Math.Clamp(place.X, -most - middle, most - middle);
            if (inside != place.X) member.Transform.LocalPosition = place with { X = inside };
        }
    }

    private void KillAll()
    {
        foreach (var member in BeLedActors.ToArray()) member.Dead();
    }
}
