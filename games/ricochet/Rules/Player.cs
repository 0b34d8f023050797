namespace ZoDoziruZoveravi;

/// <summary>Aims with a finger and shoots when it is lifted. A ray that comes back hits her as well.</summary>
public sealed class Player : Mortal, IContactHooks
{
    private const float Sight = 50, aimRadius = 0.95f, Shoulder = 1.6f, LimpDelay = 0.03f;

    /// <summary>How far she bends with her aim, of its height above the horizon.</summary>
    private const float Bend = 0.25f, MostBend = 18, RestOfAim = 8, Reach = 2.5f, Aside = 1.7f;

    private static readonly Color Ray = Color.Rgb(0x7DF0FF);

    public Bullet bulletTemplate = null!;

    /// <summary>Shows a ray that is left: it fills while she cannot shoot, and its rim is lit when she can.</summary>
    public BulletIcon bulletIconTemplate = null!;

    public Transform bulletIconTrans = null!;

    public Transform playerRoot = null!;

    /// <summary>Points her gun at whatever she aims at.</summary>
    public AimSolver aimIk = null!;

    public LineRenderer shootRay = null!;

    /// <summary>Where the line ends.</summary>
    public SpriteRenderer spot = null!;

    /// <summary>Seconds from one ray to the next.</summary>
    public float shootCD = 3;

    public Sound playerDie = null!, gunFire = null!;

    private readonly List<BulletIcon> bulletIconList = [];
    private Transform body = null!;
    private int bulletCount, bulletReflectCount;
    private float shootTimer;
    private bool isGuided;
    private StruckObject? aimPerson;
    private bool isGameOver;

    public bool isAim { get; private set; }

    /// <summary>She can shoot.</summary>
    public bool IsReady => bulletCount > 0 && shootTimer <= 0 && !isDead && !isGameOver;

    public Vector2 AimStart => new(Transform.Position.X, Transform.Position.Y + Shoulder);

    public void StartGame()
    {
        (bulletCount, bulletReflectCount) = Level.Numbers;
        body = playerRoot.FindDeep("body")!;
        for (var i = 0; i < bulletCount; i++)
        {
            var icon = World.Instantiate(bulletIconTemplate, bulletIconTrans);
            icon.Object.SetActive(true);
            icon.Place(i, bulletCount);
            bulletIconList.Add(icon);
        }

        Aim(AimStart + new Vector2(3, 1));
        Show(false);
    }

    /// <summary>A ray, a blast or somebody who flies against her.</summary>
    public void TakeHit(Vector2 hitPos, Vector3 force)
    {
        if (isDead || isGameOver) return;
        isDead = true;
        Show(false);
        playerRoot.Object.Feel(Mood.Surprised);
        aimIk.Enabled = false;
        Object.Tag = "";
        World.Sounds.Play(playerDie);
        World.Effects.Play("smoke", new(hitPos, -1.5f));
        ApplyDeadForce(force, new(hitPos, 0));
        CallLater(ActivateRagdoll, LimpDelay);
        Level.Game_Fail();
    }

    public void GameOver()
    {
        isGameOver = true;
        Show(false);
        Object.Layer = LevelGameController.cantDetectLayer;
    }

    /// <summary>Where the way from a middle to a point leaves the circle of her arm.</summary>
    public static Vector2 intersection(Vector2 centre, Vector2 point) => centre + Way(centre, point) * aimRadius;

    /// <summary>Somebody shows how it goes: she aims there, and does not shoot.</summary>
    public void NoviceGuideAim(float x, float y)
    {
        Aim(new(x, y));
        Show(true);
        isGuided = true;
    }

    void IContactHooks.OnContactEnter(Contact contact)
    {
        if (!contact.Other.Object.Tag.Equals(LevelGameController.wallTag, StringComparison.Ordinal) && Knock(contact) >= collideMaxVel)
            TakeHit(contact.Point.AsVector2(), AwayFrom(contact));
    }

    protected override void OnUpdate()
    {
        shootTimer -= Clock.Delta;
        foreach (var icon in bulletIconList) icon.Show(1 - shootTimer / shootCD);
        var input = World.Input;
        if (isGuided && input.WentDown)
        {
            isGuided = false;
            Show(false);
        }

        if (bulletCount == 0 || isDead || isGameOver) return;
        // A finger may be too early: its line comes as soon as she can shoot.
        if (input.WentDown) isAim = !World.Pointers.IsOverInterface(input.Position);
        if (!isAim) return;
        var finger = World.MainCamera!.ScreenToRay(input.Position);
        var place = finger.Origin - finger.Direction * (finger.Origin.Z / finger.Direction.Z);
        Aim(new(place.X, place.Y));
        Show(IsReady);
        if (input.IsHeld) return;
        isAim = false;
        Show(false);
        if (IsReady && input.WentUp && !input.WasTaken) Shoot(Way(AimStart, new(place.X, place.Y)));
    }

    /// <summary>Never inside herself.</summary>
    private static Vector2 Way(Vector2 from, Vector2 at) => Vector2.Distance(at, from) > 0.05f ? Vector2.Normalize(at - from) : Vector2.UnitX;

    private void Aim(Vector2 at)
    {
        var way = Way(AimStart, at);
        var side = way.X >= 0 ? 1 : -1;
        playerRoot.LocalEuler = new(0, 180 - side * 62, 0);
        body.LocalEuler = new(Math.Clamp(-(MathF.Asin(way.Y) * 180 / MathF.PI - RestOfAim) * Bend, -MostBend, MostBend), 0, 0);
        // Steep aims go past her face, not through it.
        aimIk.Target = new(AimStart + way * Reach, -Aside * Math.Max(0, way.Y));
        var from = intersection(AimStart, at);
        var hit = World.Physics2D.Ray(new(AimStart, 0), new(way, 0), Sight, (1 << LevelGameController.canDetectLayer) | 1);
        var end = hit is { } met ? met.Point.AsVector2() : AimStart + way * Sight;
        shootRay.Points = [new(from, -1), new(end, -1)];
        spot.Transform.Position = new(end, -2);
        Frighten(IsReady && hit is { } seen ? StruckObject.Of(seen.Collider.Object) : null, end);
    }

    private void Frighten(StruckObject? next, Vector2 place)
    {
        if (next is not { IsPerson: true }) next = null;
        if (next == aimPerson) return;
        if (aimPerson != null) aimPerson.TakeAimed(place, false);
        aimPerson = next;
        if (next != null) next.TakeAimed(place, true);
    }

    private void Shoot(Vector2 way)
    {
        GameSigns.HideHint(World);
        Frighten(null, default);
        shootTimer = shootCD;
        var muzzle = AimStart + way * aimRadius;
        World.Effects.Play("muzzle", new(muzzle, -2), 0.8f);
        World.Sounds.Play(gunFire, 0.7f);
        playerRoot.Punch(new(-way.X * 0.12f, -way.Y * 0.05f, 0), 0.2f, 5);
        var bullet = World.Instantiate(bulletTemplate, new Vector3(muzzle, 0));
        bulletCount--;
        bulletIconList[^1].Spend();
        bulletIconList.RemoveAt(bulletIconList.Count - 1);
        bullet.Object.SetActive(true);
        bullet.Fly(way, bulletReflectCount, isLast: bulletCount == 0);
    }

    private void Show(bool isOn)
    {
        shootRay.Object.SetActive(isOn);
        spot.Object.SetActive(isOn);
        shootRay.Look.Color = Ray.Fade(0.7f);
    }
}
