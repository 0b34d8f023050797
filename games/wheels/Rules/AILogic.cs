namespace ZozovevaReved;

/// <summary>The rival. He draws other wheels from time to time: what comes to his mind, or what is right when he has to hurry.</summary>
public sealed partial class AILogic : Rider
{
    /// <summary>How far the player must be ahead for him to hurry, and behind to end that; how far behind for him to wait, and when that is over.</summary>
    private const float Hurry = 2, Caught = 1, Wait = 4, Near = 2;

    /// <summary>The share of the race after which nobody is helped any more.</summary>
    private const float Open = 2 / 3f;

    /// <summary>How far before him he sees what comes.</summary>
    private const float Ahead = 2.4f;

    /// <summary>Seconds from one look at the gap to the next, and for one at new ground.</summary>
    private const float Look = 0.5f, Glance = 0.6f;

    /// <summary>He does not always draw what is best, so he turns his wheels faster, but makes less of a good shape.</summary>
    private const float UsualHaste = 1.08f, UsualStrength = 0.7f;

    /// <summary>
    /// He is drawn to a place behind the player: for each unit, and at most. In the last third nobody helps him any more, and whoever goes on to draw
    /// what the ground wants gets away from him.
    /// </summary>
    private const float Elastic = 0.25f, Most = 1.2f, Least = -0.35f;

    /// <summary>Up to this race he also waits in the last third.</summary>
    private const int LastGentle = 5;

    private const int FastLevel = 8, FastGrade = 7, ChaseGain = 2;

    /// <summary>Rows of <see cref="dataList"/>.</summary>
    private const int Circle = 0, Box = 1, SmallRing = 11, FlatBar = 12;

    private Ground? last;
    private float ftime, changetime = 5, look;
    private bool firstdraw = true, fastmode;

    /// <summary>The grade of his wheels, and more while he hurries.</summary>
    public float swimPower { get; private set; }

    /// <summary>He is far behind.</summary>
    public bool Chasemode { get; private set; }

    /// <summary>He is far ahead.</summary>
    public bool Waitmode { get; private set; }

    public override float Haste => UsualHaste + Gain;

    public override float Strength => UsualStrength + Gain;

    protected override Color Chalk => Color.Rgb(0xFF8FA6);

    /// <summary>Before the last third.</summary>
    private static bool IsOpen => !Race.changjcaozuo.reachend && Race.changjcaozuo.Z < Race.cjkongzhiqi.endmode.Transform.Position.Z * Open;

    /// <summary>How far behind the player he is drawn to.</summary>
    private static float Behind => IsOpen ? 1 : 2.5f;

    /// <summary>He is never long out of sight.</summary>
    private float Gain => Math.Clamp((Race.changjcaozuo.Z - Z - Behind) * Elastic, IsOpen || Race.leveNum <= LastGentle ? Least : 0, IsOpen ? Most : 0);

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
        if (fastmode || LevelData.Getdata().AIkNum == 0 || Race.leveNum <= FastLevel) return;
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
        if (lun1.ttype == WheelMode.Stopped) return;
        if (Chasemode) ChangeTire(BestFor(Race.cjkongzhiqi.GroundAt(Z + Ahead).Kind));
        else if (Waitmode) Dawdle();
    }

    /// <summary>Puts on the wheels of a row of <see cref="dataList"/>.</summary>
    public void ChangeTire(int nId)
    {
        var shape = dataList[nId];
        swimPower = shape.fspeed;
        ftime = 0;
        changetime = World.Dice.Range(5f, 10);
        if (Chasemode)
        {
            swimPower += ChaseGain;
            changetime = World.Dice.Range(3f, 5);
        }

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

        if (Race.changjcaozuo.reachend) Chasemode = Waitmode = false;
        else if (Race.isgame) OnDismode();
        ftime += Clock.Delta;
        var ground = Race.cjkongzhiqi.GroundAt(Z + Ahead);
        if (ground != last)
        {
            // Who is in a hurry looks where he goes.
            if (Chasemode) ftime = MathF.Max(ftime, changetime - Glance);
            // Cloth is for small wheels, and small wheels are for cloth.
            if (ground.Kind == GroundKind.Trampoline || last?.Kind == GroundKind.Trampoline) ChangeTire(BestFor(ground.Kind));
            last = ground;
        }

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
            Chasemode = true;
            Waitmode = false;
            OnchangeTire();
        }
        else if (gap >= Wait && way.Z < 0 && !Waitmode && IsOpen)
        {
            Chasemode = false;
            Waitmode = true;
            OnchangeTire();
        }
        else if (Waitmode && (way.Z >= 0 || gap <= Near || !IsOpen))
        {
            Waitmode = false;
            ChangeTire(World.Dice.Range(0, dataList.Length));
        }
        else if (way.Z < 0 && gap >= Caught)
        {
            Chasemode = false;
        }
    }

    /// <summary>What the signs before it show, or near to it.</summary>
    private static int BestFor(GroundKind kind) => kind switch
    {
        GroundKind.Stairs or GroundKind.Crates => Box,
        GroundKind.Water or GroundKind.Wall or GroundKind.Fly or GroundKind.Ice => FlatBar,
        GroundKind.Trampoline => SmallRing,
        _ => Circle,
    };

    /// <summary>Draws what is of little use here.</summary>
    private void Dawdle()
    {
        if (lun1.ttype == WheelMode.Normal) ChangeTire(FlatBar);
        else ChangeTire(static shape => shape.fspeed <= 4);
    }

    private void ChangeTire(Predicate<Tires> isGood)
    {
        int number;
        do number = World.Dice.Range(0, dataList.Length);
        while (!isGood(dataList[number]));
        ChangeTire(number);
    }

    private void DrawSoon() => (ftime, changetime) = (0, Chasemode ? Glance / 2 : World.Dice.Range(0.5f, 3));
}
