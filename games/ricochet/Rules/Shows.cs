namespace ZoDoziruZoveravi;

public sealed class TweenPosition : PlaceOfTwo;

public sealed class FXUtils : EffectSwitch;

public sealed class FXExplosion : PushAway;

public sealed class VectorUtils : Kit.VectorUtils;

public sealed class Events : EventNames;

public sealed class EventManager : NamedHub;

public sealed class UIButton : PointerEvents;

/// <summary>On the signs of a level: the host may have words of its own for them.</summary>
public sealed class UIController : Component
{
    public void InitTip()
    {
        var game = ZoDoziruZoveraviEnter.Instance;
        var signs = Get<GameSigns>()!;
        if (game.s_levelInfo != "") signs.Level = game.s_levelInfo;
        if (game.s_commInfo != "") signs.Goal = game.s_commInfo;
        if (game.s_specialInfo != "") signs.Hint = game.s_specialInfo;
    }

    protected override void OnCreate() => InitTip();
}

/// <summary>Turns for ever.</summary>
public sealed class FXSpin : Component
{
    public enum spaceEnum
    {
        Local,
        World,
    }

    /// <summary>Degrees in a second.</summary>
    public Vector3 rotateVector;

    public spaceEnum rotateSpace;

    protected override void OnUpdate() => Transform.Rotate(rotateVector * Clock.Delta, inWorld: rotateSpace == spaceEnum.World);
}

/// <summary>Leaves its remains behind when it goes, as it does when a weapon touches it.</summary>
public sealed class FXDieControl : Component, IContactHooks
{
    public SceneObject deadFxTemplate = null!;

    void IContactHooks.OnContactEnter(Contact contact)
    {
        if (contact.OtherObject.Layer == World.Layers.Find("Weapon")) Die();
    }

    public void Die()
    {
        var remains = World.Instantiate(deadFxTemplate, Transform.Position, Transform.Rotation);
        remains.Transform.LocalScale = Transform.LocalScale;
        remains.SetActive(true);
        Object.Destroy();
    }
}
