using System.Collections;

namespace BriskJuJiJuRen.BriskJuJiJuRen;

/// <summary>A balloon that rises after a while. Whoever hits it shoots harder from then on.</summary>
public sealed class HarmAddQiQiu : Component, IContactHooks
{
    private const float Top = 100, RiseSpeed = 2, GrowSeconds = 3;

    public float Size = 5;

    /// <summary>What is seen when it bursts.</summary>
    public SceneObject texiao = null!;

    protected override void OnEnable()
    {
        Transform.LocalScale = new(0.01f);
        // It may have been hidden on its way.
        Transform.LocalPosition = Transform.LocalPosition with { Y = 0 };
        StartRoutine(DelayTime());
    }

    protected override void OnDisable() => Transform.KillTweens();

    void IContactHooks.OnContactEnter(Contact contact)
    {
        if (contact.OtherObject.Tag != Tags.Bullet) return;
        var level = LevelEnter.Instance!;
        level.HarmAddNumber = World.Dice.Range(1.1f, 3);
        World.Instantiate(texiao, Transform.Position, parent: level.ObjectRoot).Destroy(2);
        World.Sounds.Play("balloon pop");
        PlayingUIManage.Instance!.ShowHarm(level.gun.Harm, level.HarmAddNumber);
        Object.SetActive(false);
    }

    public IEnumerator DelayTime()
    {
        yield return Wait.Seconds(World.Dice.Range(10, 20));
        Transform.ScaleTo(Size, GrowSeconds);
        Transform.LocalMoveYTo(Top, RiseSpeed).BySpeed();
    }
}

/// <summary>A building that bursts when a bullet or a giant meets it.</summary>
public sealed class JianZhuController : Component, IContactHooks, ITriggerHooks
{
    private const float Roof = 13, Letters = 0.08f;

    /// <summary>It still stands.</summary>
    public bool bCanShatter = true;

    /// <summary>What its owners say when it was us.</summary>
    public string complaint = "";

    void IContactHooks.OnContactEnter(Contact contact)
    {
        if (contact.OtherObject.Tag != Tags.Bullet) return;
        if (bCanShatter && complaint != "") Complain();
        Shatter(contact.Point);
    }

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (other.Object.Tag == Tags.Giant) Shatter(other.Transform.Position);
    }

    private void Complain()
    {
        var eye = LevelEnter.Instance!.gameCamera;
        // Before all that flies about, and as large on the screen whatever the sight does.
        var place = Vector3.Lerp(eye.Transform.Position, Transform.Position + Roof * Vector3.UnitY, 0.3f);
        var size = Vector3.Distance(place, eye.Transform.Position) * MathF.Tan(eye.FieldOfView * MathF.PI / 360) * Letters;
        FlyingText.Show(World, complaint, place, size, Color.Rgb(0xFFD24A), 0.9f);
    }

    private void Shatter(Vector3 point)
    {
        if (!bCanShatter) return;
        bCanShatter = false;
        World.Sounds.Play("stone break");
        Get<Breakable>()!.Break(point);
    }
}

/// <summary>Somebody of the town walks about, then runs or cowers. Giants and bullets are the end.</summary>
public sealed class PeoPleController : Component, ITriggerHooks
{
    private const int Far = 15;
    private const float RunSpeed = 3, GoneSeconds = 3, Hopping = 1.4f, HopSeconds = 0.18f;

    /// <summary>A call over the head.</summary>
    public SceneObject help = null!;

    public ClipPlayer animation = null!;

    /// <summary>Units a second.</summary>
    public float speed = 1;

    private Vector3 pos;
    private Tween? moveAnim;

    [field: NotStored] public bool isDie { get; private set; }

    /// <summary>To another place near home, again and again.</summary>
    public void move()
    {
        var goal = pos + new Vector3(World.Dice.Range(-Far, Far), 0, World.Dice.Range(-Far, Far));
        if (goal == Transform.Position) return;
        Transform.LookAt(goal);
        if (speed > 0) moveAnim = Transform.MoveTo(goal, speed).BySpeed().Ease(Ease.Linear).OnDone(move);
    }

    public void Die()
    {
        if (isDie) return;
        isDie = true;
        Stop();
        animation.Play("fall", 0.1f);
        Object.Feel(Mood.Sad);
        World.Sounds.Play("hurt");
        help.SetActive(false);
        Object.Destroy(GoneSeconds);
        Transform.SetParent(Transform.Parent!.Parent);
    }

    /// <summary>The danger is over.</summary>
    public void Cheer()
    {
        Stop();
        help.SetActive(false);
        FacePlayer();
        animation.Play("cheer", 0.2f);
        Object.Feel(Mood.Grin);
    }

    public void pointRun()
    {
        if (isDie) return;
        var runs = World.Dice.Chance(0.5f);
        if (!runs)
        {
            Stop();
            FacePlayer();
        }

        speed = runs ? RunSpeed : 0;
        animation.Play(runs ? "run" : "cower", 0.2f);
        Object.Feel(Mood.Scared);
    }

    protected override void OnStart()
    {
        pos = Transform.Position;
        move();
        pointRun();
    }

    protected override void OnLateUpdate()
    {
        help.SetActive(!isDie && LevelEnter.Instance!.Caller == this);
        help.Transform.Rotation = Quaternion.Identity;
    }

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (isDie) return;
        if (other.Object.Tag is Tags.Giant or Tags.Bullet or "" or "Untagged") Die();
        else if (moveAnim is not null)
        {
            Stop();
            move();
        }
    }

    /// <summary>A giant has fallen, and the ground shakes.</summary>
    public void Hop()
    {
        if (!isDie) animation.Transform.LocalMoveYTo(Hopping, HopSeconds).Ease(Ease.QuadOut).PingPong(2);
    }

    private void FacePlayer() => Transform.Rotation = Rotation.Towards((World.MainCamera!.Transform.Position - Transform.Position) with { Y = 0 });

    private void Stop()
    {
        Transform.KillTweens();
        moveAnim = null;
    }
}
