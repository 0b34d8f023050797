using Engine;

namespace ZozovevaReved;

/// <summary>The rival. He draws other wheels from time to time: what comes to his mind, or what is right when he has to hurry.</summary>
public sealed partial class AILogic : Rider
{
    /// <summary>How far the player must be behind for him to stop hurrying; how far for him to wait, and when that is over.</summary>
    private const float Caught = 1, Wait = 6, Near = 3.5f;

    /// <summary>So long before the end nobody is helped any more.</summary>
    private static float Sprint => IsEarly ? 10 : 14;

    /// <summary>Seconds for a look at new ground.</summary>
    private const float Glance = 0.8f;

    /// <summary>
    /// He does not always draw what is best, so he turns his wheels faster, but makes less of a good shape. In the later races he hurries more.
    /// </summary>
    private const float UsualHaste = 1.12f, LaterHaste = 1.2f, UsualStrength = 0.7f;

    /// <summary>For each unit that he is behind, and at most.</summary>
    private static (float Elastic, float Most) Pull => IsEarly ? (0.15f, 1) : (0.05f, 0.6f);

    private const int FastLevel = 8, FastGrade = 7, FlatBar = 12, SmallRing = 11, ChaseGain = 2;

    /// <summary>In the later races he knows his wheels, and needs less help to stay near.</summary>
    private static bool IsEarly => Race.leveNum <= FastLevel;

    /// <summary>How far the player must be ahead for him to hurry.</summary>
    private static float Hurry => IsEarly ? 3 : 4;

    /// <summary>Seconds from one look at the gap to the next.</summary>
    private static float Look => IsEarly ? 1 : 2;

    private Ground? last;
    private float ftime, changetime = 5, look;
    private bool firstdraw = true, fastmode;

    /// <summary>The grade of his wheels, and more while he hurries.</summary>
    public float swimPower { get; private set; }

    /// <summary>He is far behind.</summary>
    public bool Chasemode { get; private set; }

    /// <summary>He is far ahead.</summary>
    public bool Waitmode { get; private set; }

    public override float Haste => (Chasemode && !IsEarly ? LaterHaste : UsualHaste) + Gain;

    public override float Strength => UsualStrength + Gain;

    protected override Color Chalk => Color.Rgb(0xFF8FA6);

    /// <summary>He is never long out of sight.</summary>
    private float Gain => Race.changjcaozuo.reachend ? 0 : Math.Clamp((Race.changjcaozuo.Z - Z - Hurry / 2) * Pull.Elastic, 0, Pull.Most);

    public void Onset() => Onset(Race.ai, false);

    public override float GetSpeed() => swimPower;

    public override void StopMove()
    {
        Race.aiover = true;
        base.StopMove();
    }

    /// <summary>In the later races he knows what is fast in water, on ice and on walls.</summary>
    public void StartsuperAI()
    {
        if (fastmode || LevelData.Getdata().AIkNum == 0 || IsEarly) return;
        Log.Info("进入难度关卡------------------");
        fastmode = true;
        Onfastmode();
    }

    public void EndsuperAi() => fastmode = false;

    public override void BurntireFront()
    {
        base.BurntireFront();
        DrawSoon();
    }

    public override void BurntireBack()
    {
        base.BurntireBack();
        DrawSoon();
    }

    /// <summary>Any shape that is good for something.</summary>
    public void Onfastmode() => ChangeTire(static shape => shape.fspeed >= FastGrade);

    /// <summary>What his mode wants of the ground on which he is.</summary>
    public void OnchangeTire()
    {
        if (lun1.ttype == WheelMode.Stopped || !Waitmode && !Chasemode) return;
        switch (lun1.ttype)
        {
            case WheelMode.Normal when Waitmode:
                ChangeTire(FlatBar);
                break;
            case WheelMode.Lava when Chasemode && IsEarly:
                ChangeTire(0);
                break;
            case WheelMode.Normal when IsEarly && Race.changjcaozuo.Z - Z > Wait && Race.cjkongzhiqi.GroundAt(Z + 1).Kind == GroundKind.Flat:
                ChangeTire(0);
                break;
            case WheelMode.Normal:
                ChangeTire(Race.cjkongzhiqi.GroundAt(Z + 1).Kind == GroundKind.Trampoline ? SmallRing : World.Dice.Range(0, 3));
                break;
            case WheelMode.Water or WheelMode.Fly:
                ChangeTire(Waitmode ? static shape => shape.fspeed <= 4 : static shape => shape.fspeed >= 8);
                break;
            default:
                ChangeTire(Waitmode ? static shape => shape.fspeed <= 5 : static shape => shape.fspeed >= 6);
                break;
        }
    }

    /// <summary>Puts on the wheels of a row of <see cref="dataList"/>.</summary>
    public void ChangeTire(int nId)
    {
        var shape = dataList[nId];
        (swimPower, ftime, changetime) = (shape.fspeed, 0, World.Dice.Range(5f, 10));
        if (Chasemode) (swimPower, changetime) = (swimPower + ChaseGain, World.Dice.Range(3f, 5));
        ClearTires();
        Lay(shape.Point);
        Combine(FR);
        Spread();
    }

    protected override int Rest(int pieces) => pieces / 2 + 1;

    protected override void OnCreate() => Race.aicaozuo = this;

    protected override void OnUpdate()
    {
        if (Car == null || lun1.ttype == WheelMode.Stopped) return;
        base.OnUpdate();
        if (firstdraw)
        {
            if (CountDown.fSecond > 2) return;
            firstdraw = false;
            ChangeTire(World.Dice.Range(0, dataList.Length));
        }

        if (Race.changjcaozuo.reachend || Race.changjcaozuo.Z > Race.cjkongzhiqi.endmode.Transform.Position.Z - Sprint) Chasemode = Waitmode = false;
        else if (Race.isgame) OnDismode();
        ftime += Clock.Delta;
        var ground = Race.cjkongzhiqi.GroundAt(Z + 1);
        // Who is in a hurry looks where he goes.
        if (ground != last && Chasemode && IsEarly) ftime = MathF.Max(ftime, changetime - Glance);
        // Small wheels are for cloth, and for nothing else.
        if (ground != last && IsEarly && Race.changjcaozuo.Z > Z && lun1.ttype == WheelMode.Normal)
        {
            if (ground.Kind == GroundKind.Trampoline) ChangeTire(SmallRing);
            else if (last?.Kind == GroundKind.Trampoline) ChangeTire(0);
        }

        last = ground;
        if (ftime < changetime) return;
        if (Waitmode || Chasemode) OnchangeTire();
        else if (fastmode) Onfastmode();
        else ChangeTire(World.Dice.Range(0, dataList.Length));
    }

    /// <summary>Looks at the gap between the cars.</summary>
    private void OnDismode()
    {
        look -= Clock.Delta;
        if (look > 0) return;
        look = Look;
        var way = Race.changjcaozuo.Car.Position - Car.Position;
        var gap = new Vector2(way.Y - (Race.changjcaozuo.Lane - Lane), way.Z).Length();
        if (gap >= Hurry && way.Z > 0 && !Chasemode)
        {
            (Chasemode, Waitmode) = (true, false);
            OnchangeTire();
        }
        else if (gap >= Wait && way.Z < 0 && !Waitmode)
        {
            (Chasemode, Waitmode) = (false, true);
            OnchangeTire();
        }
        else if (Waitmode && (way.Z >= 0 || gap <= Near))
        {
            Waitmode = false;
            ChangeTire(World.Dice.Range(0, dataList.Length));
        }
        else if (way.Z < 0 && gap >= Caught)
        {
            Chasemode = false;
        }
    }

    private void ChangeTire(Predicate<Tires> isGood)
    {
        int number;
        do number = World.Dice.Range(0, dataList.Length);
        while (!isGood(dataList[number]));
        ChangeTire(number);
    }

    private void DrawSoon() => (ftime, changetime) = (0, World.Dice.Range(0.5f, 3));
}
