namespace ZaziZideZad;

/// <summary>A piece of the track that goes back to its place when the level begins again.</summary>
public class BaseProp : Component
{
    [field: NotStored] public Vector3 InitPosition { get; private set; }
    [field: NotStored] public Vector3 InitRotation { get; private set; }
    [field: NotStored] public Vector3 InitScale { get; private set; }
    [field: NotStored] public int Init_Int1 { get; private set; }
    [field: NotStored] public float Init_Float1 { get; private set; }

    public virtual void FirstInit(Vector3 position, Vector3 rotation, Vector3 scale, int int1, float float1)
    {
        InitPosition = position;
        InitRotation = rotation;
        InitScale = scale;
        Init_Int1 = int1;
        Init_Float1 = float1;
    }

    public virtual void ReSet()
    {
        Transform.Position = InitPosition;
        Transform.Euler = InitRotation;
        Transform.LocalScale = InitScale;
    }
}

/// <summary>Something on the track that the runner enters.</summary>
public abstract class PlayerTrigger : BaseProp, ITriggerHooks
{
    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (other.Object.Layer == LayerDefine.LAYER_PLAYER && other.GetAbove<Player>() is { IsDestroyed: false } player) OnMeet(player);
    }

    protected abstract void OnMeet(Player player);
}

/// <summary>Of a thing that is used up by whoever takes it.</summary>
public abstract class Taken : PlayerTrigger
{
    public override void ReSet()
    {
        base.ReSet();
        Object.SetActive(true);
    }

    protected sealed override void OnMeet(Player player)
    {
        OnTaken(player);
        Object.SetActive(false);
    }

    protected abstract void OnTaken(Player player);
}

/// <summary>Burrs, and mud.</summary>
public sealed class Mao : Taken
{
    public int MinusHp = -10;

    /// <summary>What is seen of it when she steps into it.</summary>
    public string Effect = "leaves";

    protected override void OnTaken(Player player)
    {
        player.OnAddHp(MinusHp, -1);
        SoundManager.Instance!.PlayDebuff_cao();
        World.Effects.Play(Effect, Transform.Position + new Vector3(0, 0.4f, 0));
    }

    /// <summary>It does not turn with a disc that carries it.</summary>
    protected override void OnUpdate()
    {
        if (Transform.Euler != InitRotation) Transform.Euler = InitRotation;
    }
}

/// <summary>Soap.</summary>
public sealed class Tuomaogao : Taken
{
    public int addHp = 10;

    protected override void OnTaken(Player player)
    {
        player.OnAddHp(addHp, -1);
        SoundManager.Instance!.PlayBuff_chumaogao();
        World.Effects.Play("bubbles", Transform.Position);
    }
}

/// <summary>A brush that goes over her clothes by itself.</summary>
public sealed class Diandongdao : Taken
{
    public int addHp = 10;

    protected override void OnTaken(Player player) => player.OnAddHp_Diandongdao(addHp);
}

public enum ManType
{
    Stand,
    Move,
}

/// <summary>Somebody who makes her clean or dirty. He stands there, or walks to and fro.</summary>
public sealed class ManBuff : PlayerTrigger
{
    private const float TurnTime = 1, RoomFor = 2.4f;

    public ClipPlayer mAni = null!;
    public float MoveSpeed = 1;
    public int ChangeHp = -10;

    /// <summary>What he does when he meets her.</summary>
    public string Greeting = "wave";

    private Sequence? mMoveQ;

    [field: NotStored] public ManType mType { get; private set; }

    /// <summary>How far he walks to his right.</summary>
    [field: NotStored] public float MoveDef { get; private set; }

    public override void ReSet()
    {
        base.ReSet();
        Get<CapsuleCollider>()!.Enabled = true;
        mType = (ManType)Init_Int1;
        MoveDef = Init_Float1;
        Stop();
        if (mType == ManType.Move) Move();
        else mAni.Play("idle");
    }

    public void Move()
    {
        var from = Transform.Position;
        var to = Transform.Position + Transform.Right * MoveDef;
        var seconds = MathF.Abs(MoveDef / MoveSpeed);
        Face(to);
        mAni.Play("walk");
        mMoveQ = this.Sequence();
        mMoveQ.Append(Transform.MoveTo(to, seconds).Ease(Ease.Linear)).Append(Transform.SpinBy(new(0, -180, 0), TurnTime))
            .Append(Transform.MoveTo(from, seconds).Ease(Ease.Linear)).Append(Transform.SpinBy(new(0, -180, 0), TurnTime)).Loop();
    }

    protected override void OnMeet(Player player)
    {
        player.OnHitMan(ChangeHp, this);
        Stop();
        Face(player.Transform.Position);
        mAni.Play(Greeting);
        Get<CapsuleCollider>()!.Enabled = false;
        // Then he makes room for the camera.
        var way = player.Transform.Right;
        if (Vector3.Dot(Transform.Position - player.Transform.Position, way) < 0) way = -way;
        Transform.MoveTo(Transform.Position + way * RoomFor, 0.8f).Delay(0.5f);
    }

    private void Stop()
    {
        mMoveQ?.Kill();
        Transform.KillTweens();
    }

    private void Face(Vector3 place)
    {
        var way = place - Transform.Position;
        if (way.X != 0 || way.Z != 0) Transform.Euler = new(0, MathF.Atan2(way.X, way.Z) * 180 / MathF.PI, 0);
    }
}

/// <summary>A booth with a curtain. Nobody knows what one wears when one comes out.</summary>
public sealed class HuanYi : PlayerTrigger
{
    public int addRate = 50;
    public int minusRate = 50;
    public int addHp = 10;
    public int minusHp = -10;
    public ClipPlayer Curtain = null!;

    /// <summary>Over the booth, until she is in it: then it would hang before the eye.</summary>
    public SceneObject Question = null!;

    public override void ReSet()
    {
        base.ReSet();
        Get<BoxCollider>()!.Enabled = true;
        Question.SetActive(true);
        Curtain.Play("New State");
    }

    public void HuanYiComplete() { }

    protected override void OnMeet(Player player)
    {
        Get<BoxCollider>()!.Enabled = false;
        Question.SetActive(false);
        player.OnAddHp_Huanyi(World.Dice.Range(0, addRate + minusRate) < minusRate ? minusHp : addHp, this);
        Curtain.Play("Take001");
        World.Sounds.Play("drum roll", 0.6f);
    }
}

/// <summary>A bath with brushes to run through.</summary>
public sealed class FoamDoor : PlayerTrigger
{
    public int addHp = 10;

    /// <summary>It works once in each run.</summary>
    public override void ReSet()
    {
        base.ReSet();
        Transform.Find("collider")!.Object.SetActive(true);
    }

    public Vector3 getFoamPos() => Transform.Find("StartPos")!.Position;

    public void FoamComplete() { }

    protected override void OnMeet(Player player)
    {
        player.OnAddHp_FoamDoor(addHp, this);
        Transform.Find("collider")!.Object.SetActive(false);
    }
}

/// <summary>A disc that turns with what stands on it.</summary>
public sealed class YuanPan : BaseProp
{
    /// <summary>Degrees a second.</summary>
    public float speed = 10;

    public Transform rotateObj = null!;

    private Vector3 rote;

    private IEnumerable<BaseProp> Load => Enumerable.Range(0, rotateObj.ChildCount).Select(i => rotateObj[i].Get<BaseProp>()!).Where(prop => prop != null);

    public override void FirstInit(Vector3 position, Vector3 rotation, Vector3 scale, int int1, float float1)
    {
        base.FirstInit(position, rotation, scale, int1, float1);
        foreach (var prop in Load)
        {
            prop.FirstInit(prop.Transform.Position, prop.Transform.Euler, prop.Transform.LocalScale, int1, float1);
            prop.ReSet();
        }
    }

    /// <summary>The disc itself turns on.</summary>
    public override void ReSet()
    {
        foreach (var prop in Load) prop.ReSet();
    }

    protected override void OnUpdate()
    {
        rote.Y += speed * Clock.Delta;
        rotateObj.Euler = rote;
    }
}
