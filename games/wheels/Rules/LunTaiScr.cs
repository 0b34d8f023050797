namespace ZozovevaReved;

public enum WheelMode
{
    Normal,
    Water,
    Wall,
    Lava,
    Ice,
    Fly,
    SpeedUp,
    Stopped = 9,
}

/// <summary>An axle: turns its wheels, and goes as the ground below it wants.</summary>
public sealed class LunTaiScr : RacePart, IContactHooks
{
    /// <summary>What <see cref="Pltype"/> says before there are cars.</summary>
    private const int None = 99;

    private const float ToDegrees = 180 / MathF.PI;

    /// <summary>Turns in radians a second, and how fast they come.</summary>
    private const float UsualSpin = 6.4f, RushSpin = 10, Torque = 400;

    private const float Forward = 3;

    /// <summary>Seconds from the first touch of lava, and from one burn to the next.</summary>
    private const float FirstBurn = 0.3f, istimezon = 0.8f;

    /// <summary>Wheels smaller than that are slow in lava.</summary>
    private const float Deep = 0.4f, Clinging = 0.6f;

    /// <summary>Seconds without a touch after which a car that leans is turned back, and how long that takes.</summary>
    private const float fchecktime = 0.75f, Slightly = 0.5f, Fully = 1;

    /// <summary>Units a second: what any wheel makes of it, and what each grade adds.</summary>
    private static readonly (float Least, float Gain) Rowing = (0.7f, 0.5f), Climbing = (0.2f, 0.42f), Gripping = (0.5f, 0.5f);

    /// <summary>Wheels that are larger turn slower.</summary>
    private const float LargeWheel = 0.85f;

    /// <summary>Half of a wheel looks out of the water, but for that.</summary>
    public const float Draught = 0.17f;

    /// <summary>From one wheel of an axle to the other.</summary>
    private static readonly Vector3 OtherWheel = new(-1.8f, 0, 0);

    private readonly SceneObject?[] flyeff = new SceneObject?[2], rusheff = new SceneObject?[2];
    private float istime, untouched, righting, chux, speed, yzhi;
    private bool qianlun, ispaly, iskai, ispengflag;

    [NotStored] public Body3D rig = null!;

    /// <summary>The wall that it climbs.</summary>
    [NotStored] public WallScr? Wall;

    /// <summary>How fast the floor below it runs, forwards.</summary>
    [NotStored] public float Belt;

    /// <summary>Of its wheels, as large as they are.</summary>
    [NotStored] public float Radius = Rider.Hub;

    public WheelMode ttype { get; private set; }

    /// <summary>The mode of the player's axles, as a number.</summary>
    public static int Pltype => Race.changjcaozuo is { lun2: not null } car ? (int)car.lun2.ttype : None;

    /// <inheritdoc cref="Pltype"/>
    public static int AItype => Race.aicaozuo is { lun2: not null } rival ? (int)rival.lun2.ttype : None;

    /// <summary>Water, a wall or the air hold it.</summary>
    public bool IsHeld => ttype is WheelMode.Water or WheelMode.Wall or WheelMode.Fly;

    private Rider Rider => ispaly ? Race.changjcaozuo : Race.aicaozuo!;

    public void Onset(bool falg) => (chux, ispaly) = (Transform.Position.X, falg);

    /// <summary>Whether it is the front one.</summary>
    public void Onsettui(bool flga) => qianlun = flga;

    /// <summary>The grade of the wheels that it has now.</summary>
    public void SetSpeed(float sppd) => speed = sppd / 10;

    public void Stargame() => iskai = true;

    /// <summary>For good.</summary>
    public void Overgame() => ttype = WheelMode.Stopped;

    /// <summary>Into water of that height, which may change while it is there.</summary>
    public void RuShui(float yzhis)
    {
        yzhi = yzhis;
        if (!Enter(WheelMode.Water) || !qianlun) return;
        if (ispaly)
        {
            SoundManager.Ins.PlaySoundByType(SoundType.EnterWater, false, Transform);
            ShowBoth(Race.effkongzhi.GetGoWaterEff, Surface);
        }
        else
        {
            Race.aicaozuo!.StartsuperAI();
        }
    }

    public void ChuShui() => Leave(WheelMode.Water);

    public void RuWall()
    {
        if (!Enter(WheelMode.Wall)) return;
        Log.Info("如爬墙啦");
        if (qianlun && !ispaly) Race.aicaozuo!.StartsuperAI();
    }

    public void ChuWall() => Leave(WheelMode.Wall);

    public void RuJava()
    {
        if (Enter(WheelMode.Lava)) istime = istimezon - FirstBurn;
    }

    public void ChuJava() => Leave(WheelMode.Lava);

    public void RuIce()
    {
        if (!Enter(WheelMode.Ice)) return;
        Log.Info("如冰啦");
        if (qianlun && !ispaly) Race.aicaozuo!.StartsuperAI();
    }

    public void ChuIce() => Leave(WheelMode.Ice);

    /// <summary>It turns faster, with flames.</summary>
    public void SpeedUp()
    {
        if (Enter(WheelMode.SpeedUp)) Attach(rusheff, Race.effkongzhi.GetSpeedUpEff);
    }

    public void EndSpeedUp()
    {
        Leave(WheelMode.SpeedUp);
        Detach(rusheff);
    }

    public void ShowFlyEff()
    {
        if (Enter(WheelMode.Fly)) Attach(flyeff, Race.effkongzhi.GetFlyEff);
    }

    public void HidFlyeEff()
    {
        Detach(flyeff);
        if (ttype != WheelMode.Stopped) ttype = WheelMode.Normal;
    }

    /// <summary>Lava has got both wheels.</summary>
    public void ShaotaiEff() => ShowBoth(Race.effkongzhi.GetMagmaEffBomb, Transform.Position);

    /// <summary>The next touch can be seen again.</summary>
    public void FlagPeng() => ispengflag = false;

    /// <summary>Who stands on something needs no help, or he would be lifted up stairs.</summary>
    void IContactHooks.OnContactStay(Contact contact) => (untouched, righting) = (0, 0);

    void IContactHooks.OnContactEnter(Contact contact)
    {
        if (ispengflag || !iskai || (ispaly ? !Race.isgame : Race.aiover)) return;
        var effects = Race.effkongzhi;
        var tag = contact.Other.Object.Tag;
        if (tag == "tag15")
        {
            if (contact.Other.Object.Get<BoxBomb>() is { } box) box.OnPneg();
        }
        else
        {
            var effect = tag switch
            {
                "tag11" => effects.GetMagmaEff(),
                "tag12" => effects.GetWallEff(0),
                "tag13" => effects.GetIceEff(),
                _ => effects.GetGroundEff(),
            };
            effect.Transform.Position = contact.Point with { X = chux - OtherWheel.X / 2 };
        }

        ispengflag = true;
        CallLater(nameof(FlagPeng), tag is "tag11" or "tag13" or "tag15" ? 0.1f : 0.3f);
    }

    protected override void OnCreate() => rig = Get<Body3D>()!;

    protected override void OnFixedUpdate()
    {
        if (rig.IsDestroyed) return;
        rig.GravityShare = IsHeld ? 0 : 1;
        if (!iskai) return;
        if (qianlun) Right();
        var grade = speed * 10 * Rider.Strength;
        switch (ttype)
        {
            case WheelMode.Stopped:
                rig.Velocity = new(0, rig.Velocity.Y, rig.Velocity.Z * 0.92f);
                break;
            case WheelMode.Normal:
                Drive(UsualSpin * Rider.Haste);
                break;
            case WheelMode.SpeedUp:
                Drive(RushSpin * Rider.Haste);
                break;
            case WheelMode.Lava:
                Drive(UsualSpin * Rider.Haste);
                // It clings to whatever hardly looks out of it.
                if (Radius < Deep) rig.Velocity = rig.Velocity with { Z = MathF.Min(rig.Velocity.Z, Clinging) };
                Burn();
                break;
            case WheelMode.Ice:
                var slide = Gripping.Least + Gripping.Gain * grade;
                Roll(slide, 0);
                rig.Velocity = rig.Velocity with { Z = float.Lerp(rig.Velocity.Z, slide, 0.1f) };
                break;
            case WheelMode.Water:
                Swim(Rowing.Least + Rowing.Gain * grade);
                break;
            case WheelMode.Wall:
                rig.Velocity = (Wall != null ? Wall.WayFor(this) : Vector3.UnitY) * (Climbing.Least + Climbing.Gain * grade);
                rig.Spin = new(UsualSpin * ToDegrees * 0.6f, 0, 0);
                break;
        }
    }

    private Vector3 Surface => Transform.Position with { Y = yzhi };

    private bool Enter(WheelMode mode)
    {
        if (ttype == mode || ttype == WheelMode.Stopped) return false;
        // Water, ice and walls put the flames out.
        Detach(rusheff);
        ttype = mode;
        return true;
    }

    private void Leave(WheelMode mode)
    {
        if (ttype != mode) return;
        ttype = WheelMode.Normal;
        if (qianlun && !ispaly && mode is WheelMode.Water or WheelMode.Wall or WheelMode.Ice) Race.aicaozuo!.EndsuperAi();
    }

    /// <summary>A car that leans in the air comes back in time to land.</summary>
    private void Right()
    {
        var body = Rider.carrig;
        var pitch = MathF.IEEERemainder(Rider.Car.Euler.X, 360);
        untouched += Clock.FixedStep;
        if (untouched > fchecktime && !IsHeld && ttype != WheelMode.Stopped)
        {
            untouched = 0;
            righting = MathF.Abs(pitch) switch { < 10 => 0, <= 30 => Slightly, _ => Fully };
        }

        if (righting <= 0) return;
        righting -= Clock.FixedStep;
        // Once it is level it turns no further.
        body.Spin = righting > 0 ? new(-pitch / MathF.Max(righting, Clock.FixedStep), 0, 0) : default;
    }

    private void Burn()
    {
        istime += Clock.FixedStep;
        if (istime < istimezon) return;
        istime = 0;
        ShaotaiEff();
        if (!qianlun) Rider.BurntireBack();
        else Rider.BurntireFront();
        if (qianlun && ispaly) SoundManager.Ins.PlaySoundByType(SoundType.Magma, false, Transform, 0.5f);
    }

    /// <summary>Only what is missing, or the car would turn over.</summary>
    private void Drive(float spin)
    {
        if (Radius > LargeWheel) spin *= LargeWheel / Radius;
        // On a belt that runs back they are held.
        var missing = Math.Clamp((spin + Belt / Radius - rig.Spin.X / ToDegrees) / Clock.FixedStep, Belt == 0 ? 0 : -Torque, Torque);
        rig.AddTorque(new(missing * ToDegrees, 0, 0), Push.Acceleration);
        rig.AddForce(new(0, 0, Forward));
    }

    private void Swim(float pace)
    {
        Roll(pace, 1.5f);
        rig.Velocity = new(0, Math.Clamp((yzhi + Radius / 2 - Draught - Transform.Position.Y) * 5, -1.5f, 2.5f), pace);
        if (ispengflag) return;
        ispengflag = true;
        ShowBoth(Race.effkongzhi.GetWaterEff, Surface);
        CallLater(nameof(FlagPeng), 0.5f);
    }

    private void Roll(float pace, float least) => rig.Spin = new((pace / Radius + least) * ToDegrees, 0, 0);

    /// <summary>At both wheels.</summary>
    private static void ShowBoth(Func<SceneObject> get, Vector3 axle)
    {
        get().Transform.Position = axle - OtherWheel / 2;
        get().Transform.Position = axle + OtherWheel / 2;
    }

    private void Attach(SceneObject?[] effects, Func<SceneObject> get)
    {
        for (var i = 0; i < effects.Length; i++)
        {
            var effect = effects[i] = get();
            // The axle turns, the car does not.
            effect.Transform.SetParent(Rider.Car);
            effect.Transform.Position = Transform[i].Position;
        }
    }

    private static void Detach(SceneObject?[] effects)
    {
        foreach (var effect in effects)
            if (effect is { IsDestroyed: false }) effect.SetActive(false);
        // Another axle may have them next.
        Array.Clear(effects);
    }
}
