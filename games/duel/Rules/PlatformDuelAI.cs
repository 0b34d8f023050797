using System.Collections;
using Quib;

namespace DiviveZeri.JaroPlatformDuel;

/// <summary>Shoots at the player again and again, and not always well. Or stands behind a shield and waits.</summary>
public sealed class PlatformDuelAI : QuibMono
{
    /// <summary>His gun glints so long before a shot.</summary>
    private const float Warning = 0.5f;

    /// <summary>Seconds for which somebody who is alone hides behind his shield, and then comes out to shoot.</summary>
    private const float Hiding = 3.5f, Open = 1.2f;

    /// <summary>Whoever lies so long is wedged between two blocks. He struggles free, towards the open sea.</summary>
    private const float LongestFall = 4;
    private static readonly Vector3 Leap = new(0, 8, -5);

    /// <summary>How far a shot may stray, for each unit of its way.</summary>
    public float randomRange = 0.2f, randomRangeY = 0.4f;

    public bool isShield;
    public SceneObject? goShield;

    /// <summary>His target.</summary>
    [NotStored] public PlatformDuelPlayer? player;

    private PlatformDuelPlayer aiPlayer = null!;
    private float timer;
    private float fall;
    private bool hasWarned;
    private Routine? peeping;

    /// <summary>Seconds until the first shot.</summary>
    public float startTime { get; private set; } = 3;

    /// <summary>Seconds between two later ones.</summary>
    public float repeatTime { get; private set; } = 5;

    /// <summary>The first shot has been fired.</summary>
    public bool isStart { get; private set; }

    public PlatformDuelWeaponGun? Gun { get; private set; }

    private JaroPlatformDuelQuibLevel Bout => Root.Any<QuibLevelMgr>()!.curLevel!;

    public void Shoot()
    {
        if (Gun == null) return;
        var aim = Gun.GetDirection(player!.Chest);
        Gun.Shoot(Vector3.Normalize(aim + new Vector3(Stray(randomRange), Stray(randomRangeY), Stray(randomRange))));
        aiPlayer.animator!.Trigger("Shoot1");

        float Stray(float range) => World.Dice.Range(-range, range);
    }

    /// <summary>Nobody else is left to shoot: he must do it himself, and put his shield away for it.</summary>
    public void StandAlone() => peeping ??= StartRoutine(PeepOut());

    protected override void OnStart()
    {
        aiPlayer = Get<PlatformDuelPlayer>()!;
        repeatTime = Bout.aiShootTime;
        startTime = World.Dice.Range(repeatTime, 2 * repeatTime);
        if (aiPlayer.weapon!.type == EWeaponType.GunA)
        {
            Gun = aiPlayer.weapon.Get<PlatformDuelWeaponGun>()!;
            Gun.speed *= Bout.bulletSpeedMul;
        }

        Cover(isShield);
    }

    /// <summary>Even out of the water, until the shark is there.</summary>
    protected override void OnUpdate()
    {
        if (!Bout.IsPlayed) return;
        fall = aiPlayer.CanShoot || aiPlayer.isDead ? 0 : fall + Clock.Delta;
        if (fall > LongestFall)
        {
            fall = 0;
            foreach (var part in aiPlayer.ragdollRig!.Parts) part.Body.Velocity = Leap;
        }

        if (isShield || !aiPlayer.CanShoot && !aiPlayer.isDead) return;
        timer += Clock.Delta;
        var left = (isStart ? repeatTime : startTime) - timer;
        if (left < Warning && !hasWarned && Gun != null)
        {
            hasWarned = true;
            Root.Any<QuibVfxMgr>()!.PlayVfxForAWhile("glint", Warning, Gun.muzzle!.Position, parent: Gun.muzzle);
        }

        if (left > 0) return;
        Shoot();
        isStart = true;
        hasWarned = false;
        timer = 0;
    }

    private void Cover(bool isCovered)
    {
        isShield = isCovered;
        if (goShield == null) return;
        goShield.SetActive(isShield);
        aiPlayer.weapon!.Object.SetActive(!isShield);
        aiPlayer.animator!.Set("IsShield", isShield);
    }

    private IEnumerator PeepOut()
    {
        while (Bout.IsPlayed)
        {
            yield return Wait.Seconds(Hiding);
            isStart = true;
            hasWarned = false;
            timer = repeatTime - Open + Warning;
            Cover(false);
            yield return Wait.Seconds(Open);
            Cover(true);
        }
    }
}
