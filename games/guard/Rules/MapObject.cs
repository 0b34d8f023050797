using Quib;

namespace DiviveZeri.DoreVuDidJARO;

/// <summary>A thing of a level. It stands still while one draws, and acts as soon as the line is finished.</summary>
public abstract class MapObject : QuibMono
{
    /// <summary>What holds it until then.</summary>
    public SceneObject? rope;

    protected Body2D? rigidbody { get; private set; }

    /// <summary>Attackers and bullets have one of their own.</summary>
    protected virtual int Layer => LayerUtily.MapObjectLayer;

    /// <summary>What one hears when it begins.</summary>
    protected virtual string Call => rope != null ? "rope free" : "";

    protected Player Player => Game.Player!;

    protected ShieldGameMgr Game => Root.Any<ShieldGameMgr>()!;

    protected EffectMgr EffectMgr => Root.Any<EffectMgr>()!;

    protected AudioMgr AudioMgr => Root.Any<AudioMgr>()!;

    public virtual void StartShow()
    {
        if (rigidbody != null) rigidbody.Kind = BodyKind.Dynamic;
        if (rope != null) rope.SetActive(false);
        if (Call != "") World.Sounds.Play(Call);
    }

    public virtual void SuccessGame() { }

    public virtual void FailGame() { }

    protected override void OnCreate()
    {
        Object.Layer = Layer;
        rigidbody = Get<Body2D>();
        if (rigidbody != null) rigidbody.Kind = BodyKind.Static;
    }

    /// <summary>The line is finished, and all things act.</summary>
    protected bool IsShowing() => Game.IsShowing;

    protected static bool IsPlayer(Contact contact) => contact.OtherObject.Layer == LayerUtily.PlayerLayer;

    /// <summary>To the left or right, towards the character.</summary>
    protected Vector3 WayToPlayer() => new(MathF.Sign(Player.Transform.Position.X - Transform.Position.X), 0, 0);
}

/// <summary>Something that can be pushed over and built upon.</summary>
public sealed class JointBase : MapObject;

/// <summary>Falls down. Its name says what it is, and so how it hurts.</summary>
public sealed class DropItem : MapObject, IContactHooks
{
    void IContactHooks.OnContactEnter(Contact contact)
    {
        if (!IsPlayer(contact) || !Player.Hurt(DeathType.Fall)) return;
        AudioMgr.PlaySound(AudioType.Pound);
        if (Object.Name.Contains("ciqiu")) EffectMgr.ShowBloodEffect(contact.Point);
        else if (Object.Name.Contains("dun") || Object.Name.Contains("shitou")) EffectMgr.ShowHitEffect(contact.Point);
    }
}
