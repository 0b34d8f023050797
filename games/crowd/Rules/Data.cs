namespace BriskCrowdAges.Script.Data;

/// <summary>The levels, from the first on.</summary>
public sealed class LevelData : Component
{
    public List<SceneObject> Levels = [];
}

public enum UIType
{
    UIMain,
    UIStart,
    UIChooseLevel,
    UIFailed,
    UIHeadBar,
    UIInscription,
    UIBlood,
}

[Stored]
public record struct UIStruct(UIType uiType, SceneObject uiObject);

/// <summary>The screens of a level.</summary>
public sealed class UIData : Asset
{
    public List<UIStruct> uiList = [];

    public SceneObject? GetUI(UIType uiType) => uiList.Find(screen => screen.uiType == uiType).uiObject;
}

/// <summary>How somebody fights.</summary>
public enum AttackType
{
    Darts,
    Missile,
    Gun,
}

public enum AttackState
{
    Idle,

    /// <summary>On the run.</summary>
    MoveAttack,
    Attack,
}

/// <param name="MaxLevel">The last year of this age; for enemies the number of their kind.</param>
[Stored]
public record struct AvatarStruct(int MaxLevel, AttackType AttackType, SceneObject ActorAvatar, SceneObject? Bullet);

/// <summary>What people look like in each age, the oldest age first, and then each kind of enemy.</summary>
public sealed class AvatarData : Asset
{
    public List<AvatarStruct> Avatars = [];

    public AvatarStruct GetAvatar(int level)
    {
        var found = Avatars.FindIndex(avatar => avatar.MaxLevel >= level);
        return Avatars[Math.Max(found, 0)];
    }
}

/// <param name="AnimationClips">One for each <see cref="AttackState"/>.</param>
[Stored]
public record struct AnimationStruct(AttackType AttackType, List<Clip> AnimationClips);

public sealed class AnimationData : Asset
{
    public List<AnimationStruct> Animations = [];
    public Clip? DeadClip;
    public Clip? HelpClip;
    public Clip? IdleClip;

    /// <summary>Shoots where it stands.</summary>
    public Clip? IdleFire;

    /// <summary>Jumps for joy.</summary>
    public Clip? CheerClip;

    /// <summary>For those who have arms: whoever waits waves.</summary>
    public Clip? GreetClip;

    public Clip? MournClip;

    /// <summary>What those do who see the fort open.</summary>
    public List<Clip> JoyClips = [];

    public Clip? GetAnimationClip(AttackType attackType, AttackState attackState)
    {
        var found = Animations.FindIndex(animation => animation.AttackType == attackType);
        return found < 0 ? null : Animations[found].AnimationClips[(int)attackState];
    }
}
