/*
 * Measures the race each frame while it is on, and turns that into signs on the screen.
 * UIController works out how far both cars have come, hands this to the slider of UIDistance, and
 * tells UIPlayerInfo when the lead changes, so that the drivers' bubbles speak. These three put
 * themselves into Race as they are created, and find each other and both riders there. UIGuide and
 * GroundTip run on their own: one shows how to draw a wheel, the other gives advice to a player
 * who is stuck, and both give way once Drawline.ondraw is set.
 */
using Kesh.MiniGameBase;

namespace ZozovevaReved;

/// <summary>Sees how far both are, and when another one leads.</summary>
public sealed class UIController : RacePart
{
    /// <summary>Seconds from one word about it to the next.</summary>
    private const float Pause = 0.5f;

    /// <summary>
    /// The first is the player's distance to the end when the end was found, and the scale for both
    /// cars. The second counts seconds since the last announced change of lead, and only runs while
    /// there is a rival.
    /// </summary>
    private float maxDistance, SetIntrval;
    private Transform? end;

    public void CheckDistance()
    {
        var player = Race.changjcaozuo;
        var ai = Race.aicaozuo;
        var signs = Race.plinfo;
        // Looked up on the first frame of the race, not on creation, since the length is taken
        // from where the player stands at that moment.
        if (end == null)
        {
            end = ZozovevaRevedLevelEnter.Ins.parentObj.GetBelow<EndEffect>()!.effect.Transform;
            maxDistance = MathF.Abs(player.Z - end.Position.Z);
            signs.Init();
        }

        var own = Progress(player);
        var isThere = player.Z > end.Position.Z;
        if (isThere) Race.uidis.ReachEnd();
        // Goes before SetSliderAIPos, which divides by the length stored here.
        Race.uidis.SetSliderPlayerPos(maxDistance, own);
        if (ai == null) return;
        var his = Progress(ai);
        Race.uidis.SetSliderAIPos(his);
        SetIntrval += Clock.Delta;
        // Reads as (own > his) != isLead. Equal progress changes nothing, so once both are past
        // the end, where both count as maxDistance, the last leader stays.
        if (own != his && own > his != signs.isLead)
        {
            // overtake flips isLead itself, and the line below then sets the same value. A change
            // within the pause is taken over silently and does not restart the pause, so two cars
            // side by side don't chatter.
            if (SetIntrval > Pause)
            {
                signs.overtake();
                SetIntrval = 0;
            }

            signs.isLead = own > his;
        }

        // Comes after the lead is settled, so that the bubbles speak for the right place. It
        // repeats each frame past the end, but a bubble that is still busy ignores it.
        if (isThere) signs.ReachEnd();

        // With a length of 100, a car 30 short of the end has 70. The clamp gives 0 to a rival who
        // starts further back than the player did, and the first test gives the full length past
        // the end.
        float Progress(Rider rider) => rider.Z > end.Position.Z ? maxDistance : maxDistance - Math.Clamp(end.Position.Z - rider.Z, 0, maxDistance);
    }

    protected override void OnCreate() => Race.uiController = this;

    protected override void OnUpdate()
    {
        if (Race.isgame) CheckDistance();
    }
}

/// <summary>How far both are on their way, from this level to the next.</summary>
public sealed class UIDistance : RacePart
{
    public Text CurLevel = null!, NextLevel = null!;
    public Bar slider = null!;

    /// <summary>The faces of both. That of the player goes with the slider.</summary>
    public Rectangle own = null!, ai = null!;

    /// <summary>
    /// Starts at 1, so that a face placed before the player's first report does not divide by zero.
    /// </summary>
    private float maxDistance = 1;

    public void SetLevelText(int level) => (CurLevel.Content, NextLevel.Content) = ($"{level}", $"{level + 1}");

    public void SetSliderPlayerPos(float maxDistance, float playerDistance)
    {
        // At least 1, for the same division, should the player start right at the end.
        this.maxDistance = MathF.Max(maxDistance, 1);
        slider.Show(playerDistance / this.maxDistance);
        Put(own, playerDistance);
    }

    public void SetSliderAIPos(float aiDistance) => Put(ai, aiDistance);

    public void HideAi()
    {
        if (Race.aicaozuo == null) ai.Object.SetActive(false);
    }

    /// <summary>The player is there.</summary>
    public void ReachEnd() => Object.SetActive(false);

    protected override void OnCreate() => Race.uidis = this;

    protected override void OnStart()
    {
        SetLevelText(Race.leveNum);
        // Waits a moment before it looks, so a rival who is set within that time keeps his face.
        CallLater(nameof(HideAi), 0.4f);
    }

    private void Put(Rectangle face, float distance)
    {
        // Both anchors get the same share, which pins the face to one point of the bar: 30 of 120
        // puts it at a quarter of the width.
        var share = distance / maxDistance;
        face.AnchorMin = new(share, 0.5f);
        face.AnchorMax = new(share, 0.5f);
    }
}

/// <summary>What both say about it in bubbles over their cars, and who the rival is.</summary>
public sealed class UIPlayerInfo : RacePart
{
    /// <summary>Seconds for which a car may stand before its driver says something.</summary>
    private const float Patience = 5;

    private const float Still = 0.1f;

    /// <summary>Of the picture: above are the signs of the game.</summary>
    private const float Highest = 0.84f;

    /// <summary>
    /// The animator state in which a bubble shows nothing. Say speaks only in this state, so the
    /// name must match the one in the animator.
    /// </summary>
    private const string Empty = "empty";

    /// <summary>The player leads.</summary>
    [NotStored] public bool isLead;

    /// <summary>What is not said twice in a row.</summary>
    public int playerAnimId, aiAnimId;

    private Animator? PlayerEmojiAnim, AiEmojiAnim;
    private TextRenderer? AiName;
    /// <summary>
    /// Seconds for which the player's car has stood still during the race.
    /// </summary>
    private float Showtime;

    /// <summary>The race is on.</summary>
    public void Onset()
    {
        PlayerEmojiAnim = AddBubble(Race.changjcaozuo);
        AiInit();
    }

    public void AiInit()
    {
        var rival = Race.aicaozuo;
        if (rival == null) return;
        AiEmojiAnim = AddBubble(rival);
        var tag = World.Instantiate(Race.cjkongzhiqi.AiName, rival.Car);
        (AiName, var icon) = (tag.GetBelow<TextRenderer>()!, tag.GetBelow<SpriteRenderer>()!);
        AiName.Text = ZozovevaRevedLevelEnter.Getname();
        var icons = Race.cjkongzhiqi.icons;
        icon.Sprite = icons[World.Dice.Range(0, Math.Max(1, icons.Length - 1))];
        // Beside the name, however long it is.
        icon.Transform.LocalPosition = AiName.Transform.LocalPosition + new Vector3(AiName.LocalBounds.Min.X - 0.34f, 0, 0);
    }

    /// <summary>Both bubbles hang on their cars.</summary>
    public void Init()
    {
        Hang(PlayerEmojiAnim, Race.changjcaozuo);
        if (Race.aicaozuo != null) Hang(AiEmojiAnim, Race.aicaozuo);
    }

    /// <summary>Another one leads.</summary>
    public void overtake()
    {
        isLead = !isLead;
        ShowEmoji();
    }

    public void ReachEnd() => ShowEmoji();

    public void ShowEmoji()
    {
        // The player speaks only if there is no rival's bubble or it is idle. While the rival is
        // still speaking, Say turns him away too, and both stay silent.
        if (AiEmojiAnim == null || AiEmojiAnim.StateName == Empty) BikeStop();
        if (AiEmojiAnim != null) Say(AiEmojiAnim, !isLead, ref aiAnimId);
    }

    /// <summary>The player gets nowhere.</summary>
    public void BikeStop()
    {
        if (PlayerEmojiAnim != null) Say(PlayerEmojiAnim, isLead, ref playerAnimId);
    }

    protected override void OnCreate() => Race.plinfo = this;

    protected override void OnUpdate()
    {
        if (PlayerEmojiAnim == null || !Race.changjcaozuo.clear) return;
        // Any movement, or the end of the race, sets it back to 0. Speaking does not, so a driver
        // who goes on standing says the next thing as soon as his bubble is empty again.
        Showtime = Race.isgame && Race.changjcaozuo.carrig.Velocity.Length() < Still ? Showtime + Clock.Delta : 0;
        if (Showtime > Patience) BikeStop();
    }

    protected override void OnLateUpdate()
    {
        // Turning comes before Lower: it swings the bubble round its parent, and Lower has to
        // measure where it ends up.
        Face(PlayerEmojiAnim);
        Face(AiEmojiAnim);
        Face(AiName);
        var eye = World.MainCamera!;
        if (AiEmojiAnim != null) Lower(AiEmojiAnim.Transform, eye);
        if (AiName == null) return;
        // Beside somebody one sees, and clear of all other signs.
        AiName.Transform.Parent!.Object.SetActive(Race.isgame && !CountDown.IsShown && eye.WorldToView(AiName.Transform.Position).Y < Highest
            && eye.WorldToView(Race.aicaozuo!.Car.Position).X > 0);
    }

    private Animator AddBubble(Rider rider)
    {
        // The animator has to sit below the root of what is instantiated, because Hang, Lower and
        // Face move its parent, which would otherwise be the car.
        var bubble = World.Instantiate(Race.cjkongzhiqi.emoji, rider.Car).GetBelow<Animator>()!;
        // Once said is enough.
        bubble.StateEntered += state =>
        {
            // Takes the number back as soon as a remark has begun, so that the animator does not
            // start it again from the same value.
            if (state != Empty) bubble.Set("MeMeID", 0);
        };
        return bubble;
    }

    private static void Lower(Transform bubble, Camera eye)
    {
        // Undoes the shift of the last frame first, or the shifts would add up. A bubble seen at
        // height 0.9 is then moved down to 0.84, at the same depth and side, while one at 0.5
        // stays where it is.
        bubble.Parent!.LocalPosition = default;
        var seen = eye.WorldToView(bubble.Position);
        bubble.Parent.Position += eye.ViewToWorld(seen with { Y = MathF.Min(seen.Y, Highest) }) - bubble.Position;
    }

    private static void Hang(Animator? bubble, Rider rider)
    {
        if (bubble != null) bubble.Transform.Parent!.SetParent(rider.Car, keepPose: false);
    }

    private void Say(Animator bubble, bool leads, ref int last)
    {
        if (bubble.StateName != Empty) return;
        var number = World.Dice.Range(1, 5);
        // A number drawn twice running moves on by one: 3 after 3 becomes 4.
        last = number == last ? number + 1 : number;
        bubble.Set("isLead", leads ? 1f : 2);
        bubble.Set("MeMeID", last);
    }

    /// <summary>What belongs to a car that turns over still looks at the camera.</summary>
    private void Face(Component? part)
    {
        if (part == null) return;
        var eye = Race.changjcaozuo.Camera_player;
        part.Transform.Parent!.Rotation = eye.Rotation;
    }
}

/// <summary>In the first two levels a hand draws a wheel on the slate, again and again, until somebody else does.</summary>
public sealed class UIGuide : RacePart
{
    private const int LastLevel = 2, FirstText = 310180;
    private const float Fade = 1, Begin = 0.5f, Way = 5, Pause = 1, Step = 3;

    /// <summary>Round the hub, in units of the slate.</summary>
    public static readonly Vector3[] LinePoints =
    [
        new(-17, 210.5f, 0), new(-55, 210.5f, 0), new(-94, 201.5f, 0), new(-135, 188, 0), new(-169, 165, 0), new(-196, 142.5f, 0), new(-216, 102, 0),
        new(-225, 59, 0), new(-228, 22.5f, 0), new(-218.5f, -25, 0), new(-198, -68, 0), new(-175.5f, -95, 0), new(-153, -127, 0), new(-126, -152, 0),
        new(-92, -175, 0), new(-46, -191, 0), new(-8, -195, 0), new(49, -195, 0), new(96.5f, -186, 0), new(144, -172, 0), new(169, -141, 0),
        new(194, -113, 0), new(214, -75, 0), new(228, -34, 0), new(239, 38, 0), new(232, 77, 0), new(203, 115, 0), new(180, 152, 0), new(146, 183, 0),
        new(99, 210, 0), new(53, 210, 0), new(-10, 210, 0), new(-15, 210, 0),
    ];

    private static readonly Color Chalk = Color.Rgb(0xFCE24F);

    public Transform hand = null!;

    /// <summary>Of the hand.</summary>
    public SpriteRenderer picture = null!;

    public LineRenderer line = null!;
    public Text hint = null!;
    public LangToText lang = null!;

    /// <summary>In which the hint stands.</summary>
    public CanvasGroup Pill = null!;

    /// <summary>
    /// Set only while the hand is drawing; OnUpdate takes null as nothing to stop.
    /// </summary>
    private Tween? seq;

    public void GuideStart()
    {
        var way = new Spline(LinePoints, SplineKind.Straight);
        Show(0);
        // The stroke starts at 0.5 s, halfway through the fade-in, and ends at 5.5 s. Then come a
        // second of fading and a second of waiting, so a round takes 7.5 s. The line is cleared
        // once it is invisible, and the next round starts from no points.
        seq = this.Sequence().Append(this.Count(0, 1, Fade, Show)).Insert(Begin, this.Count(0, 1, Way, share =>
        {
            hand.LocalPosition = way.At(share);
            // Adds a point only after more than 3 units of way, which keeps the line from growing
            // with each frame.
            if (line.Points.Count == 0 || Vector3.Distance(line.Points[^1], hand.LocalPosition) > Step) line.Points.Add(hand.LocalPosition);
        }).Ease(Ease.Linear)).Append(this.Count(1, 0, Fade, Show)).Call(line.Points.Clear).Wait(Pause).Loop();
    }

    /// <summary>Somebody has begun to draw.</summary>
    public void Stop()
    {
        seq?.Kill();
        // Keeps OnUpdate from stopping it again on the next frame, while the drawing goes on.
        seq = null;
        // Fades from the strength it has now, as it may be caught halfway: from 0.4 it goes to 0
        // without flashing up first.
        this.Count(picture.Color.A, 0, Fade, Show);
        this.Count(1, 0, Fade, share => Pill.Opacity = share).OnDone(() => Hide());
    }

    protected override void OnStart()
    {
        if (Race.leveNum > LastLevel)
        {
            Hide();
            return;
        }

        var isFirst = ZozovevaRevedLevelEnter.Ins.levelId == 1;
        hint.Content = isFirst ? ZozovevaRevedLevelEnter.guideHint_1 : ZozovevaRevedLevelEnter.guideHint_2;
        // The first level takes text 310180, the other one 310181.
        lang.ID = FirstText + (isFirst ? 0 : 1);
        GuideStart();
    }

    protected override void OnUpdate()
    {
        if (seq is not null && Drawline.ondraw) Stop();
    }

    private void Show(float strength)
    {
        picture.Color = picture.Color with { A = strength };
        line.Look.Color = Chalk with { A = strength };
    }

    private void Hide()
    {
        Pill.Object.SetActive(false);
        Object.SetActive(false);
    }
}

/// <summary>Says what the ground wants, to whoever does not find out.</summary>
public sealed class GroundTip : RacePart
{
    /// <summary>Of the middle of a car is what holds it up.</summary>
    public const float Ahead = 1.6f;

    public Text Words = null!;
    public SceneObject Pill = null!;

    protected override void OnCreate() => Pill.SetActive(false);

    protected override void OnUpdate()
    {
        var car = Race.changjcaozuo;
        var isNeeded = Race.isgame && car.IsStuck && !Drawline.ondraw;
        // Goes on only when the pill has to appear or vanish. The words are therefore chosen once,
        // as it appears, and stay until it is hidden.
        if (Pill.IsSelfActive == isNeeded) return;
        Pill.SetActive(isNeeded);
        // Asks for the ground ahead of the car's middle, since the car is held up by what its
        // front meets and not by what it stands on.
        if (isNeeded) Words.Content = TipFor(Race.cjkongzhiqi.GroundAt(car.Z + Ahead).Kind);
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
