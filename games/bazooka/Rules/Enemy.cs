using RocketRound.Manager;

namespace RocketRound.Entities;

/// <summary>A bandit. A hard knock or a blast is too much for him.</summary>
public sealed class Enemy : Component, IContactHooks
{
    public ClipPlayer ani = null!;
    public SceneObject ragdallPrefab = null!;
    public SceneObject bloodPrefab = null!;

    /// <summary>Drops out of his hand.</summary>
    public SceneObject? weapon;

    public float maxSpeed = 10;

    public bool isDie { get; private set; }

    private static RocketRoundLevel Level => RocketRoundLevel.Instance!;

    public void OnDie()
    {
        if (isDie) return;
        isDie = true;
        World.Layers.SetTouch(Layer.Enemy, Layer.Fallen, false);
        ani.Object.SetActive(false);
        foreach (var part in Object.GetAllBelow<Collider2D>()) part.Enabled = false;
        var motion = Get<Body2D>()!.Velocity;
        Get<Body2D>()!.Kind = BodyKind.Static;
        if (weapon != null)
        {
            weapon.Layer = Layer.Fallen;
            weapon.Get<Collider2D>()!.Enabled = true;
            weapon.GetOrAdd<Body2D>().Mass = 0.1f;
        }

        ragdallPrefab = Fallen.Make(World, ragdallPrefab, bloodPrefab, Transform, motion);
        Level.SetEnemyMaterials(ragdallPrefab);
        Level.EnemyNum--;
    }

    /// <summary>A rocket comes near.</summary>
    public void Dodge(bool isNear)
    {
        if (isDie) return;
        ani.Play(isNear ? "cower" : "idle", 0.1f);
        ani.Object.Feel(isNear ? Mood.Scared : Mood.Grim);
    }

    /// <summary>There is no rocket left for him.</summary>
    public void Laugh()
    {
        if (isDie) return;
        ani.Play("laugh", 0.15f);
        ani.Object.Feel(Mood.Grin);
    }

    /// <summary>A script has taken him away, or the whole game goes: then there is no next frame.</summary>
    protected override void OnDestroy()
    {
        if (!isDie && RocketRoundLevel.Instance is { IsDestroyed: false } level) level.CallLater(() => level.EnemyNum--, 0);
    }

    void IContactHooks.OnContactEnter(Contact contact)
    {
        if (contact.Speed <= maxSpeed || isDie) return;
        Level.PlayAudio(Level.audioClips[1]);
        OnDie();
    }
}

/// <summary>Somebody who was hit: he flies through the air, and his hat beside him.</summary>
public sealed class Fallen : Component
{
    private const float Up = 5.5f, Aside = 2.2f, Spin = 190;

    /// <summary>Faces up while he flies.</summary>
    public Body2D[] Parts = [];

    /// <param name="burst">Is seen where he was hit.</param>
    public static SceneObject Make(World world, SceneObject template, SceneObject burst, Transform who, Vector3 motion = default)
    {
        var fallen = world.Instantiate(template, who);
        fallen.Transform.Position = who.Position;
        fallen.Transform.LocalScale = Vector3.One;
        fallen.SetActive(true);
        var spark = world.Instantiate(burst, fallen.Transform[0]);
        spark.Transform.LocalPosition = new(0, 0, -1);
        spark.Transform.LocalScale = Vector3.One;
        spark.SetActive(true);
        foreach (var (i, part) in fallen.Get<Fallen>()!.Parts.Index())
        {
            // Each flies another way, and yet the same shot always does the same.
            var (aside, up) = MathF.SinCos(5 * who.Position.X + 2 * i);
            part.Velocity = motion * 0.4f + new Vector3(Aside * aside, Up * (1 + 0.2f * up), 0);
            part.Spin = new(0, 0, -Spin * aside);
        }

        return fallen;
    }
}
