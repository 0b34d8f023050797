using Engine;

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

/// <summary>Has what all parts of a race need, and tells the axles on what they go.</summary>
public sealed class CJManager : RacePart
{
    private const float Lead = 0.3f;

    public Material Material = null!;
    public Surface Rubber = null!;

    /// <summary>What wheels are made of.</summary>
    public Mesh Bar = null!, Joint = null!, Spoke = null!, HubLook = null!;

    /// <summary>On which the car stands before it has wheels.</summary>
    public SceneObject Crates = null!;

    public CountDown Count = null!;
    public Drawline Slate = null!;

    /// <summary>Who has come in as which: in the player's half of the picture, and in the rival's.</summary>
    public Text[] Banners = [];

    /// <summary>For whoever leads.</summary>
    public SceneObject wangguan = null!;

    /// <summary>Of both lanes.</summary>
    public Vector3 Start, RivalStart;

    [NotStored] public SceneObject endmode = null!, playmode = null!, aimode = null!;

    /// <summary>1 when the player has won, 2 when the rival has.</summary>
    [NotStored] public int gametype;

    private bool iswanguang = true;

    public List<Zone> Zones { get; } = [];

    [NotStored] public Ground[] Grounds = [];

    public Ground GroundAt(float z)
    {
        var found = Grounds[0];
        foreach (var ground in Grounds)
            if (ground.Z <= z) found = ground;
        return found;
    }

    public void Star() => Crown(true);

    /// <summary>It is decided.</summary>
    public void Over(bool flag)
    {
        gametype = flag ? 1 : 2;
        Crown(flag);
    }

    protected override void OnCreate() => Race.cjkongzhiqi = this;

    protected override void OnStart()
    {
        Race.changjcaozuo.Onset(playmode, Start);
        Race.aicaozuo.Onset(aimode, RivalStart);
    }

    protected override void OnUpdate()
    {
        if (!Race.isgame && gametype == 0) return;
        Tell(Race.changjcaozuo);
        Tell(Race.aicaozuo);
        var lead = Race.changjcaozuo.Z - Race.aicaozuo.Z;
        if (gametype == 0 && (iswanguang ? lead < -Lead : lead > Lead)) Crown(!iswanguang);
    }

    private void Tell(Rider rider)
    {
        rider.lun1.Enter(ZoneAt(rider.lun1));
        rider.lun2.Enter(ZoneAt(rider.lun2));
    }

    private Zone? ZoneAt(LunTaiScr axle)
    {
        var z = axle.Transform.Position.Z;
        foreach (var zone in Zones)
            if (zone.GetZainei(z)) return zone;
        return null;
    }

    private void Crown(bool isPlayer)
    {
        iswanguang = isPlayer;
        Rider rider = isPlayer ? Race.changjcaozuo : Race.aicaozuo, other = isPlayer ? Race.aicaozuo : Race.changjcaozuo;
        other.mankongzhi.OnHideWangGuan();
        rider.mankongzhi.OnsetWangGuan(wangguan);
    }
}

/// <summary>A driver: wears the crown while he leads, and wonders when he does not get on.</summary>
public sealed class ManNode : RacePart
{
    private const float HopSeconds = 0.35f;

    public Transform head = null!;

    /// <summary>Over his head.</summary>
    public SceneObject Question = null!;

    /// <summary>What he looks like when nothing happens.</summary>
    public Mood Usual;

    public void OnsetWangGuan(SceneObject crown)
    {
        var place = crown.Transform;
        var isNew = !crown.IsSelfActive;
        crown.SetActive(true);
        place.SetParent(head);
        place.KillTweens();
        place.LocalRotation = Quaternion.Identity;
        if (isNew) place.LocalPosition = default;
        else place.LocalMoveTo(Vector3.Zero, HopSeconds);
        World.Sounds.Play("crown");
        Object.Feel(Mood.Grin);
    }

    public void OnHideWangGuan() => Object.Feel(Usual);

    public void Ask(bool wonders)
    {
        if (Question.IsSelfActive == wonders) return;
        Question.SetActive(wonders);
        Object.Feel(wonders ? Mood.Scared : Mood.Smile);
    }

    protected override void OnCreate() => Question.SetActive(false);
}

/// <summary>At the end of both lanes: sees who is first.</summary>
public sealed class ReachEnd : RacePart
{
    /// <summary>Past the ribbon.</summary>
    private const float Stop = 1.5f;

    public SceneObject Burst = null!;

    public void PlayWin() => Show(0, "First!");

    public void PlayFloss() => Show(0, "Second");

    public void AIWin() => Show(1, "First!");

    public void AIFloss() => Show(1, "Second");

    /// <summary>It is decided.</summary>
    public void EngOver(bool iswin)
    {
        Race.cjkongzhiqi.Over(iswin);
        Race.cjkongzhiqi.Slate.stopdraw = true;
        Burst.SetActive(iswin);
        World.Sounds.Play(iswin ? "crowd cheer" : "sad");
        Race.changjcaozuo.FinishCamera(iswin);
    }

    protected override void OnCreate()
    {
        Race.EndKongzhi = this;
        Burst.SetActive(false);
    }

    protected override void OnUpdate()
    {
        var scene = Race.cjkongzhiqi;
        var (end, own, his) = (Transform.Position.Z, Race.changjcaozuo.Z, Race.aicaozuo.Z);
        var isFirstLevel = Race.leveNum == 1;
        // Level with each other they are both first, and nobody loses his first race.
        if (scene.gametype == 0 && (own > end || his > end && !isFirstLevel)) EngOver(own >= his || isFirstLevel);
        if (scene.gametype == 1)
        {
            if (own > end) PlayWin();
            if (his > end) AIFloss();
        }
        else if (scene.gametype == 2)
        {
            if (own > end) PlayFloss();
            if (his > end) AIWin();
        }

        if (own > end + Stop) Race.changjcaozuo.StopMove();
        if (his > end + Stop) Race.aicaozuo.StopMove();
    }

    private static void Show(int lane, string place)
    {
        var banner = Race.cjkongzhiqi.Banners[lane];
        if (banner.Object.IsSelfActive) return;
        banner.Content = place;
        banner.Object.SetActive(true);
        banner.Transform.LocalScale = new(0.3f);
        banner.Transform.ScaleTo(1, 0.4f).Ease(Ease.BackOut);
    }
}

/// <summary>Short effects where wheels meet the ground.</summary>
public sealed class EffControl : RacePart
{
    public void Show(string effect, Vector3 place) => World.Effects.Play(effect, place);

    protected override void OnCreate() => Race.effkongzhi = this;
}

/// <summary>How far both are on their way.</summary>
public sealed class UIDistance : RacePart
{
    public Image slider = null!;
    public Rectangle own = null!, ai = null!;

    /// <summary>From the start to the end.</summary>
    public float maxDistance = 1;

    private Vector2 ownFoot, aiFoot;

    public void SetSliderPlayerPos(float maxDistance, float playerDistance)
    {
        this.maxDistance = maxDistance;
        slider.Fill = Show(own, ownFoot, playerDistance);
    }

    public void SetSliderAIPos(float aiDistance) => Show(ai, aiFoot, aiDistance);

    protected override void OnCreate() => Race.uidis = this;

    protected override void OnUpdate()
    {
        if (Race.changjcaozuo.Car == null) return;
        SetSliderPlayerPos(maxDistance, Race.changjcaozuo.Z);
        SetSliderAIPos(Race.aicaozuo.Z);
    }

    protected override void OnStart() => (ownFoot, aiFoot) = (own.AnchoredPosition, ai.AnchoredPosition);

    private float Show(Rectangle face, Vector2 foot, float distance)
    {
        var share = Math.Clamp(distance / maxDistance, 0, 1);
        face.AnchoredPosition = foot + new Vector2(share * slider.Rectangle.Width, 0);
        return share;
    }
}

/// <summary>The rival's name goes along before him.</summary>
public sealed class UIPlayerInfo : RacePart
{
    private static readonly Vector3 Place = new(0, 0.5f, 2.5f);

    public Text AiName = null!;

    /// <summary>The race is on.</summary>
    public void Onset()
    {
        AiName.Content = ZozovevaRevedLevelEnter.Getname();
        AiName.Object.SetActive(true);
    }

    protected override void OnCreate()
    {
        Race.plinfo = this;
        AiName.Object.SetActive(false);
    }

    protected override void OnLateUpdate()
    {
        if (AiName.Object.IsSelfActive) AiName.Rectangle.PutOver(Race.aicaozuo.Car.Position + Place);
    }
}

/// <summary>Says what the ground wants, to whoever does not find out.</summary>
public sealed class UIGuide : RacePart
{
    public Text hint = null!;
    public SceneObject Pill = null!;

    protected override void OnCreate() => Pill.SetActive(false);

    protected override void OnUpdate()
    {
        var car = Race.changjcaozuo;
        var isNeeded = Race.isgame && car.IsStuck && !Race.cjkongzhiqi.Slate.ondraw;
        if (Pill.IsSelfActive == isNeeded) return;
        Pill.SetActive(isNeeded);
        if (isNeeded) hint.Content = TipFor(Race.cjkongzhiqi.GroundAt(car.Z + 1).Kind);
    }

    public static string TipFor(GroundKind kind) => kind switch
    {
        GroundKind.Stairs or GroundKind.Crates => "Teeth get a grip",
        GroundKind.Water => "Draw long paddles",
        GroundKind.Wall => "Draw a long hook",
        GroundKind.Fly => "Draw a propeller",
        GroundKind.Ice => "Draw something long",
        GroundKind.Lava => "Draw new wheels",
        GroundKind.Trampoline => "Small wheels jump higher",
        _ => "Draw something round",
    };
}

/// <summary>On a level: says how long it is, and of what it is made.</summary>
public sealed class ChanEnd : RacePart
{
    public Ground[] Grounds = [];

    /// <summary>Of the end.</summary>
    public Vector3 Place;

    public void Onset()
    {
        Race.cjkongzhiqi.Grounds = Grounds;
        Race.cjkongzhiqi.endmode.Transform.Position = Place;
    }

    protected override void OnCreate() => Race.endscr = this;
}
