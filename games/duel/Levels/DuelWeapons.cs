/*
 * Builds the guns, the bat and the stock of bullets for a duel by hanging components on groups of
 * toys. Gun and Bat return the weapon component that sits on the new group, while Bullets sets up
 * one hidden bullet and hands it to a pool as the pattern to copy.
 */
using DiviveZeri.JaroPlatformDuel;
using Quib;

namespace Content.DuelGame;

/// <summary>What duellists hold, and what comes out of it.</summary>
internal static class DuelWeapons
{
    private const float BulletSpeed = 26;

    public static PlatformDuelWeaponBase Gun(Place hand, EWeaponType type, string toy, Action<PlatformDuelWeaponGun>? tune = null)
    {
        var weapon = hand.Group(toy).With<PlatformDuelWeaponBase>(made => made.type = type);
        var model = weapon.Put($"toys/{toy}");
        // Just ahead of the model's front, so a toy that reaches to Z 0.6 gets its muzzle at 0.65.
        var muzzle = model.Group("Muzzle").At(0, 0.2f, model.Extent().High.Z + 0.05f);
        return weapon.With<PlatformDuelWeaponGun>(gun =>
        {
            gun.meshRoot = model.Object;
            gun.muzzle = muzzle.Object.Transform;
            gun.speed = BulletSpeed;
            // Comes last, so tune can override the speed and whatever else was set above.
            tune?.Invoke(gun);
        }).Object.Get<PlatformDuelWeaponBase>()!;
    }

    public static PlatformDuelWeaponBase Bat(Place hand)
    {
        var weapon = hand.Group("bat").With<PlatformDuelWeaponBase>(made => made.type = EWeaponType.Stick);
        weapon.Put("toys/baseball bat").Turned(0, 90).Sized(1.3f);
        return weapon.With<PlatformDuelStick>(stick => (stick.ready, stick.strike) =
            (weapon.MotionOf("idle"), weapon.MotionOf("swing"))).Object.Get<PlatformDuelWeaponBase>()!;
    }

    /// <param name="ball">What flies.</param>
    public static PlatformDuelBulletPool Bullets(Place bout, string ball, float size)
    {
        var bullet = bout.Group("Bullet").Hidden();
        bullet.Object.Layer = Layer.Bullets;
        bullet.Put($"toys/{ball}").At(0, -size / 2, 0).Sized(size);
        bullet.With<SphereCollider>(ball => (ball.Radius, ball.IsTrigger) = (0.1f, true)).With<QuibFunc_OnCollideEnter>();
        bullet.With<TrailRenderer>(trail => (trail.Seconds, trail.Look.StartWidth) = (0.16f, 0.65f * size));
        // The collision component has to be on the bullet by now, because Get looks it up here.
        bullet.With<PlatformDuelBullet>(made => (made.collide, made.forctToPlayer) = (made.Get<QuibFunc_OnCollideEnter>(), 130));
        return bout.Group("Bullets").Part<PlatformDuelBulletPool>(pool => pool.bullet = bullet.Object.Get<PlatformDuelBullet>());
    }
}
