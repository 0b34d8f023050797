namespace RurireziVodevezod;

/// <summary>How everything flies here.</summary>
public static class Flight
{
    /// <summary>Twice of what is usual: quick arcs.</summary>
    public const float Gravity = 19.62f;

    /// <summary>How high above both ends the way goes that the first levels show.</summary>
    public const float GuideTop = 3;

    public static Vector2 At(Vector2 from, Vector2 speed, float time) => from + speed * time - new Vector2(0, Gravity * time * time / 2);

    /// <summary>The speed that leads from one place to another, over a top so high above both.</summary>
    public static Vector2 Exact(Vector2 from, Vector2 to, float above)
    {
        var top = Math.Max(from.Y, to.Y) + above;
        var (up, down) = (MathF.Sqrt(2 * (top - from.Y) / Gravity), MathF.Sqrt(2 * (top - to.Y) / Gravity));
        return new((to.X - from.X) / (up + down), Gravity * up);
    }
}

/// <summary>Stops shots: a chimney, a washing line, a balloon. It may go to and fro.</summary>
public sealed class Wall : Component
{
    /// <summary>So near to him it doesn't stop who shoots.</summary>
    public const float Own = 3;

    public Vector2 Size;

    /// <summary>It goes from where it stands to there and back.</summary>
    public Vector2 Way;

    public float Seconds = 3;

    public bool Covers(Vector2 point)
    {
        var away = Vector2.Abs(point - Transform.Position.AsVector2());
        return away.X < Size.X / 2 && away.Y < Size.Y / 2;
    }

    protected override void OnStart()
    {
        if (Way != Vector2.Zero) Transform.MoveBy(new(Way, 0), Seconds).Ease(Ease.SineInOut).PingPong();
    }
}

/// <summary>A javelin, an arrow or a bomb on its way.</summary>
public sealed class Weapon : Component
{
    /// <summary>Beyond that nobody sees it any more.</summary>
    private const float FieldEnd = 70, Deepest = -14;

    /// <summary>Looks a frame's way in so many steps.</summary>
    private const int Steps = 4;

    private const float BombSpin = -420;

    private Role from = null!;
    private Vector2 speed;
    private WeaponType weaponType;
    private bool isTarget, isFlying;

    private static RurireziVodevezodLevelEnter Duel => RurireziVodevezodLevelEnter.Ins!;

    public WeaponType GetWeaponType() => weaponType;

    /// <summary>Whose it is.</summary>
    public STATE GetState() => from.Turn;

    /// <summary>The turn ends with it.</summary>
    public bool TargetWeapon() => isTarget;

    /// <param name="isTarget">The camera follows it, and the turn ends with it.</param>
    public void Launch(Role from, Vector2 lo, bool isTarget)
    {
        (this.from, speed, this.isTarget, weaponType, isFlying) = (from, lo, isTarget, from.weaponType, true);
        Turn();
    }

    protected override void OnUpdate()
    {
        if (!isFlying) return;
        for (var step = 0; step < Steps && isFlying; step++)
        {
            var time = Clock.Delta / Steps;
            speed.Y -= Flight.Gravity * time;
            Transform.Position += new Vector3(speed * time, 0);
            Touch(Transform.Position.AsVector2());
        }

        if (isFlying) Turn();
    }

    private void Turn()
    {
        if (weaponType == WeaponType.Bomb) Transform.Rotate(new(0, 0, BombSpin * Clock.Delta));
        else Transform.LocalEuler = new(0, 0, MathF.Atan2(speed.Y, speed.X) * 180 / MathF.PI);
    }

    private void Touch(Vector2 point)
    {
        foreach (var role in new Role[] { Duel.enemy, Duel.player })
        {
            if (role == from || role.IsDown && !Duel.IsLastAttack || role.Touched(point) is not { } part) continue;
            Stop();
            Transform.SetParent(role.Figure);
            if (weaponType == WeaponType.Bomb) Burst();
            Duel.Hit(role, part, weaponType, point);
            return;
        }

        if (point.Y < Deepest || MathF.Abs(point.X) > FieldEnd)
        {
            Stop();
            Object.Destroy(1);
            if (isTarget) Duel.ShotIsOver(from, null);
            return;
        }

        if (!Duel.IsBlocked(from.Hand, point)) return;
        Stop();
        Duel.GoundEffect(new(point, -1));
        if (weaponType == WeaponType.Bomb)
        {
            Burst();
            Duel.BombForce(point);
        }
        else World.Sounds.Play("arrow ground");

        Object.Destroy(5);
        if (isTarget) Duel.ShotIsOver(from, point);
    }

    private void Burst()
    {
        World.Effects.Play("explosion", Transform.Position with { Z = -1 }, 1.3f);
        World.Sounds.Play("explosion 2");
        Object.SetActive(false);
    }

    private void Stop()
    {
        isFlying = false;
        if (Transform.Find("Trail") is { } trail) trail.Object.SetActive(false);
    }
}
