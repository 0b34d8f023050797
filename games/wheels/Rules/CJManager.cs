namespace ZozovevaReved;

public enum GroundKind
{
    Flat,
    Stairs,
    Lava,
    Water,
    Wall,
    Fly,
    Ice,
    Crates,
    Trampoline,
    Belt,
}

/// <summary>What a stretch of the race is made of.</summary>
[Stored]
public sealed class Ground
{
    public GroundKind Kind;

    /// <summary>Where it begins.</summary>
    public float Z;
}

/// <summary>Has what all parts of a race need, tells the axles of water and ice, and gives the crown to whoever leads.</summary>
public sealed class CJManager : RacePart
{
    private const float Lead = 0.3f;

    public Material Material = null!;

    /// <summary>A piece of a wheel: a bar one long, and the joint that takes its place where the line bends.</summary>
    public SceneObject Tire_Cube = null!;

    /// <summary>What each wheel has besides.</summary>
    public Mesh Joint = null!, Spoke = null!, HubLook = null!;

    public Drawline Slate = null!;

    /// <summary>For whoever leads.</summary>
    public SceneObject wangguan = null!;

    /// <summary>What players show of themselves.</summary>
    public Sprite[] icons = [];

    /// <summary>Over a driver, and the name of the rival.</summary>
    public SceneObject emoji = null!, AiName = null!;

    [NotStored] public SceneObject endmode = null!, playmode = null!, aimode = null!;

    /// <summary>1 when the player has won, 2 when the rival has.</summary>
    [NotStored] public int gametype;

    /// <summary>They enter themselves.</summary>
    [NotStored] public List<ShuimianScr> shuilist = [];

    /// <inheritdoc cref="shuilist"/>
    [NotStored] public List<IceScr> icelist = [];

    [NotStored] public Ground[] Grounds = [];

    /// <summary>In which water each axle is: the player's front and back one, and those of the rival.</summary>
    private readonly ShuimianScr?[] swims = new ShuimianScr?[4];

    private bool iswanguang = true;

    public Ground GroundAt(float z)
    {
        var found = Grounds[0];
        foreach (var ground in Grounds)
            if (ground.Z <= z) found = ground;
        return found;
    }

    public void Star() => Crown(true);

    /// <summary>It is decided.</summary>
    public void Over(bool flag) => Crown(flag);

    /// <summary>For slow machines.</summary>
    public void HideYing() => World.Drawing.Surroundings.HasShadows = false;

    protected override void OnCreate() => Race.cjkongzhiqi = this;

    protected override void OnUpdate()
    {
        if (Race.isgame)
        {
            var player = Race.changjcaozuo;
            Swim(0, player.lun1, static water => water.Wanjia1RuShui(), static water => water.Wanjia1ChuShui());
            Swim(1, player.lun2, static water => water.Wanjia2RuShui(), static water => water.Wanjia2ChuShui());
            Slide(player.lun1, static ice => ice.Wanjia1RuShui());
            Slide(player.lun2, static ice => ice.Wanjia2RuShui());
        }

        var rival = Race.aicaozuo;
        if (Race.aiover || !CountDown.CountOver || rival == null) return;
        var lead = Race.changjcaozuo.Z - rival.Z;
        if (gametype == 0 && (iswanguang ? lead < -Lead : lead > Lead)) Crown(!iswanguang);
        Swim(2, rival.lun1, static water => water.AI1RuShui(), static water => water.AI1ChuShui());
        Swim(3, rival.lun2, static water => water.AI2RuShui(), static water => water.AI2ChuShui());
        Slide(rival.lun1, static ice => ice.AI1RuShui());
        Slide(rival.lun2, static ice => ice.AI2RuShui());
    }

    /// <summary>An axle stays in the water into which it has come, until it is past its end.</summary>
    private void Swim(int number, LunTaiScr axle, Func<ShuimianScr, bool> enters, Func<ShuimianScr, bool> leaves)
    {
        var water = swims[number];
        if (water != null)
        {
            if (leaves(water))
            {
                swims[number] = null;
                axle.ChuShui();
            }
            else
            {
                axle.RuShui(water.LineFor(axle));
            }

            return;
        }

        foreach (var other in shuilist)
        {
            if (!enters(other)) continue;
            swims[number] = other;
            axle.RuShui(other.LineFor(axle));
            return;
        }
    }

    private void Slide(LunTaiScr axle, Func<IceScr, bool> isOn)
    {
        foreach (var ice in icelist)
        {
            if (!isOn(ice)) continue;
            axle.RuIce();
            return;
        }

        axle.ChuIce();
    }

    private void Crown(bool isPlayer)
    {
        iswanguang = isPlayer || Race.aicaozuo == null;
        Rider rider = iswanguang ? Race.changjcaozuo : Race.aicaozuo!;
        Rider? other = iswanguang ? Race.aicaozuo : Race.changjcaozuo;
        if (other != null) other.mankongzhi.OnHideWangGuan();
        rider.mankongzhi.OnsetWangGuan();
    }
}

/// <summary>A driver: wears the crown while he leads, and wonders when he does not get on.</summary>
public sealed class ManNode : RacePart
{
    private const float HopSeconds = 0.35f, HopHeight = 0.8f;

    /// <summary>On top of it the crown sits.</summary>
    public Transform head = null!;

    /// <summary>Over his head.</summary>
    public SceneObject Question = null!;

    /// <summary>What he looks like when nothing happens.</summary>
    public Mood Usual;

    /// <summary>How the crown turns, in degrees a frame.</summary>
    public Vector3 speed = new(0, 2, 0);

    private bool isflag;

    /// <summary>It hops over to him.</summary>
    public void OnsetWangGuan()
    {
        if (isflag) return;
        isflag = true;
        SoundManager.Ins.PlaySoundByType(SoundType.ChangeCrown, false, Transform, 0.6f);
        Object.Feel(Mood.Grin);
        var crown = Race.cjkongzhiqi.wangguan.Transform;
        var isNew = !Race.cjkongzhiqi.wangguan.IsSelfActive;
        crown.Object.SetActive(true);
        crown.SetParent(head);
        crown.KillTweens();
        crown.LocalRotation = Quaternion.Identity;
        if (isNew)
        {
            crown.LocalPosition = default;
            return;
        }

        var from = crown.LocalPosition;
        this.Count(0, 1, HopSeconds, share =>
            crown.LocalPosition = Vector3.Lerp(from, default, share) + new Vector3(0, 4 * HopHeight * share * (1 - share), 0)).Ease(Ease.Linear);
    }

    public void OnHideWangGuan()
    {
        if (!isflag) return;
        isflag = false;
        this.KillTweens();
        Object.Feel(Usual);
    }

    public void Ask(bool wonders)
    {
        if (Question.IsSelfActive == wonders) return;
        Question.SetActive(wonders);
        Object.Feel(wonders ? Mood.Scared : isflag ? Mood.Grin : Mood.Smile);
    }

    protected override void OnCreate() => Question.SetActive(false);

    protected override void OnUpdate()
    {
        if (isflag) Race.cjkongzhiqi.wangguan.Transform.Rotate(speed * 60 * Clock.Delta);
    }
}
