namespace DurOredOza;

/// <summary>One of the swarm, with what it carries.</summary>
public sealed class Gun : Component
{
    private const float Aside = 15;

    /// <summary>Holds the five guns. Each has a "Mouth".</summary>
    public Transform GunParent = null!;

    public Transform Human = null!;

    private Transform? currentGun;
    private int type = 1;

    /// <summary>Out of step with the others, or five look like one.</summary>
    public void ChangeAnimator(string animName, float speed)
    {
        var player = Human.Object.GetBelow<ClipPlayer>(true)!;
        player.Play(animName);
        player.Speed = speed;
        player.Time = World.Dice.Range(0, 0.6f);
    }

    public void ChangeGun(int type)
    {
        this.type = type;
        for (var i = 0; i < GunParent.ChildCount; i++) GunParent[i].Object.SetActive(i == type - 1);
        if (currentGun != null && currentGun != GunParent[type - 1]) GunParent[type - 1].PunchScale(new(0.8f), 0.5f);
        currentGun = GunParent[type - 1];
    }

    public void Shoot(float shotSpeed, float shotDistance, int bulletCount)
    {
        if (bulletCount == 1) SingleShoot(shotSpeed, shotDistance, 0);
        else if (bulletCount == 3)
            for (var i = -1; i <= 1; i++) SingleShoot(shotSpeed, shotDistance, i * Aside);
    }

    public void SingleShoot(float shotSpeed, float shotDistance, float dir)
    {
        var bullet = DurOredOzaLevelEnter.Ins.Spawn(type);
        bullet.Transform.Position = currentGun!.Find("Mouth")!.Position;
        bullet.Shot(shotSpeed, shotDistance, dir, LevelData.bulletAttackArr[type - 1]);
    }

    /// <summary>Up to the wings in sugar: it waves, and stays behind.</summary>
    public void Stick()
    {
        Transform.SetParent(DurOredOzaLevelEnter.Ins.Transform);
        Transform.Position += new Vector3(0, -0.3f, -0.4f);
        GunParent.Object.SetActive(false);
        ChangeAnimator("wave", 1);
    }
}

/// <summary>A drop of honey. It is used again when it has landed.</summary>
public sealed class Bullet : Component
{
    /// <summary>1 to 5: whose it is.</summary>
    public int Gun = 1;

    private Vector3 way;
    private float left;
    private int atk = 1;

    /// <summary>What it takes off a cube.</summary>
    public int GetAttack() => atk;

    public void Shot(float shotSpeed, float distance, float dir, int atk)
    {
        this.atk = atk;
        left = distance;
        Transform.LocalEuler = new(0, dir, 0);
        way = Transform.Forward * shotSpeed;
        Object.SetActive(true);
    }

    protected override void OnUpdate()
    {
        var step = way * Clock.Delta;
        Transform.Position += step;
        left -= step.Length();
        var level = DurOredOzaLevelEnter.Ins;
        var place = Transform.Position;
        for (var i = 0; i < level.Cubes.Count; i++)
        {
            if (!level.Cubes[i].Covers(place)) continue;
            var cube = level.Cubes[i];
            level.InitCubeAttack(place.X, place.Y, cube.Transform.Position.Z - 1.2f);
            level.Keep(this);
            cube.Attacked(atk);
            return;
        }

        if (left <= 0) level.Keep(this);
    }
}
