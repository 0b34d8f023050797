/*
 * Shows the state of a race on the screen: the word for a throw, the hints, the climb of both
 * sides and the lives left. Each part puts itself into a field of Game in OnCreate, and that is
 * how the rules reach it. Work that reads what another part may set waits for OnStart, such as the
 * look at Game.aikongzhi. After that the parts change only when their methods are called.
 */
namespace PillarRace;

/// <summary>A word for each of the four grades of a late throw, as its children.</summary>
public sealed class ComboScr : PillarPart
{
    private const float GrowSeconds = 0.3f, StaySeconds = 0.91f;

    private bool isani;

    public void ShowCombo(int dengji)
    {
        // A call while a word is up is dropped, not queued. The word holds its turn for 0.3 + 0.91
        // = 1.21 seconds.
        if (isani) return;
        isani = true;
        Show(dengji);
        Transform.LocalScale = new(0.5f);
        Transform.ScaleTo(1.3f, GrowSeconds).Ease(Ease.BackOut).OnDone(() => CallLater(() =>
        {
            isani = false;
            Show(0);
        }, StaySeconds));
    }

    protected override void OnCreate()
    {
        Game._comboscr = this;
        Show(0);
    }

    private void Show(int grade)
    {
        // Children count from 0 and grades from 1, so grade 3 shows child 2 and grade 0 hides them
        // all.
        for (var i = 0; i < Transform.ChildCount; i++) Transform[i].Object.SetActive(i + 1 == grade);
    }
}

/// <summary>What to do, until the first touch, and a tip for whoever has thrown too late.</summary>
public sealed class TishiScr : PillarPart
{
    private const int LastWithTip = 3;

    public SceneObject tishi1 = null!, tishi2 = null!, tip = null!;

    public void HideTishi()
    {
        tishi1.SetActive(false);
        tishi2.SetActive(false);
    }

    public void ShowTip() => tip.SetActive(Game.leveNum <= LastWithTip);

    public void HideTip() => tip.SetActive(false);

    protected override void OnCreate()
    {
        Game.tishi = this;
        tip.SetActive(false);
    }

    protected override void OnStart()
    {
        tishi1.GetBelow<Text>()!.Content = PillarRaceEnter.Instance.promptStr1;
        tishi2.GetBelow<Text>()!.Content = PillarRaceEnter.Instance.promptStr2;
        tishi1.SetActive(Game.leveNum == 1);
        tishi2.SetActive(Game.leveNum is 2 or 3);
    }
}

/// <summary>How far up both are.</summary>
public sealed class JingDuTiao : PillarPart
{
    private const float MoveSeconds = 0.2f;

    public Image tiao = null!;

    /// <summary>They climb along it.</summary>
    public Rectangle own = null!, rival = null!;

    /// <summary>
    /// Where own stands before it moves. Both faces are lifted from here, so equal shares give
    /// equal heights.
    /// </summary>
    private Vector2 foot;

    public void ShowJindu(float indu)
    {
        tiao.Fill = indu;
        Lift(own, indu);
    }

    public void ShowRival(float share) => Lift(rival, share);

    protected override void OnCreate()
    {
        Game.jindu = this;
        tiao.Fill = 0;
        foot = own.AnchoredPosition;
    }

    protected override void OnStart() => rival.Object.SetActive(Game.aikongzhi != null);

    private void Lift(Rectangle face, float share)
    {
        // Ends a slide still under way, so that two do not pull at the same face. A share of 0.5
        // lifts it by half the height of the bar.
        face.KillTweens();
        face.SlideTo(foot + new Vector2(0, share * tiao.Rectangle.Height), MoveSeconds);
    }
}

/// <summary>The lives that are left, one face each.</summary>
public sealed class BallNumber : PillarPart
{
    private const float Distance = 40;

    /// <summary>The rightmost one. Its first child is what a lost life lacks.</summary>
    public Image qiuimg = null!;

    /// <summary>
    /// The rightmost life comes first, so taking from the end loses the leftmost one.
    /// </summary>
    private readonly List<SceneObject> qiuzu = [];

    public bool IsOut => qiuzu.Count == 0;

    /// <summary>One may still be lost.</summary>
    public bool GetBall() => qiuzu.Count > 1;

    public void ZhaPoBall()
    {
        if (qiuzu.Count == 0) return;
        qiuzu[^1].Transform[0].Object.SetActive(false);
        qiuzu.RemoveAt(qiuzu.Count - 1);
    }

    protected override void OnCreate()
    {
        Game.zhapo = this;
        // Set in OnCreate because OnStart counts the lives by it.
        Game.qiuNum = Game.Level.AttackNum;
    }

    protected override void OnStart()
    {
        qiuzu.Add(qiuimg.Object);
        // The picture itself is the first life. For three, two copies are made, 40 and 80 to its
        // left.
        for (var i = 1; i < Game.qiuNum; i++)
        {
            var life = World.Instantiate(qiuimg.Object, qiuimg.Transform.Parent);
            life.Transform.LocalPosition = qiuimg.Transform.LocalPosition - new Vector3(Distance * i, 0, 0);
            qiuzu.Add(life);
        }
    }
}
