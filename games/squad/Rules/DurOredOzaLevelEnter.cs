using System.Collections;

namespace DurOredOza;

/// <summary>Runs a level: what lies on the lane, the effects, and its end.</summary>
public sealed class DurOredOzaLevelEnter : Component
{
    private const float FlyIn = 0.5f, Between = 0.14f, ResultDelay = 0.6f, AgainDelay = 1.5f;

    /// <summary>By gun: what each one shoots.</summary>
    public List<Bullet> bulletPrefabList = [];

    public SceneObject startTips = null!;

    /// <summary>Turns behind what was in a cube.</summary>
    public Transform Rays = null!;

    private readonly List<NumerCube> cubes = [];
    private readonly List<ColliderObject> things = [];
    private readonly List<Bullet> idle = [];
    private bool gameFlag = true, startTipFlag = true;

    public static DurOredOzaLevelEnter Ins => Only<DurOredOzaLevelEnter>.Instance!;

    public int levelId { get; private set; } = 1;

    public Player player { get; private set; } = null!;

    /// <summary>Still in the way.</summary>
    public IReadOnlyList<NumerCube> Cubes => cubes;

    public IReadOnlyList<ColliderObject> Things => things;

    /// <summary>Neither won nor lost.</summary>
    public bool IsOn => gameFlag;

    /// <summary>What was left of the cube that ended it.</summary>
    public int Left { get; private set; }

    public void Init(int levelId, SceneObject level)
    {
        this.levelId = levelId;
        player = Object.GetBelow<Player>()!;
        cubes.AddRange(level.GetAllBelow<NumerCube>());
        things.AddRange(level.GetAllBelow<ColliderObject>());
        TipAnimation();
    }

    /// <summary>Breathes, until somebody touches the lane.</summary>
    public void TipAnimation()
    {
        foreach (var sign in startTips.Transform) sign.ScaleTo(0.85f, 0.3f).PingPong();
    }

    public void HideStartTips()
    {
        if (!startTipFlag) return;
        startTipFlag = false;
        startTips.SetActive(false);
        GameSigns.HideHint(World);
    }

    /// <summary>A drop on its way.</summary>
    /// <param name="gun">1 to 5.</param>
    public Bullet Spawn(int gun)
    {
        var at = idle.FindLastIndex(bullet => bullet.Gun == gun);
        if (at < 0) return World.Instantiate(bulletPrefabList[gun - 1], Transform);
        var used = idle[at];
        idle.RemoveAt(at);
        return used;
    }

    public void Keep(Bullet bullet)
    {
        bullet.Object.SetActive(false);
        idle.Add(bullet);
    }

    public void Remove(NumerCube cube)
    {
        cubes.Remove(cube);
        cube.Object.Destroy();
    }

    public void Remove(ColliderObject thing)
    {
        things.Remove(thing);
        thing.Object.Destroy();
    }

    /// <summary>What was inside a cube now lies on the lane.</summary>
    public void Add(ColliderObject thing) => things.Add(thing);

    public void InitCubeAttack(Vector3 place)
    {
        World.Effects.Play("hit", place, 0.7f);
    }

    public void InitCubeBreak(Vector3 place, Color color)
    {
        World.Effects.Play("chips", place, 1.6f, color: color);
        World.Effects.Play("dust", place, 1.2f);
        World.Sounds.Play("crunch");
    }

    public void InitPass(Vector3 place, bool addFlag)
    {
        World.Effects.Play(addFlag ? "magic" : "smoke", place);
        World.Sounds.Play(addFlag ? "power up" : "debuff");
    }

    public void InitSuccessEffect(Vector3 place) => World.Effects.Play("confetti", place + new Vector3(0, 3.4f, 5));

    /// <summary>One more of the swarm.</summary>
    public Gun InitPeople() => World.Instantiate(player.Members[0], player.Transform);

    /// <summary>For a button of a level, or the end of a clip.</summary>
    public void DelayClose() => DurOredOzaEnter.Instance.Close();

    /// <summary>Once more, after a moment.</summary>
    public void ReLoadLevel() => CallLater(DurOredOzaEnter.Instance.Reset, AgainDelay);

    public void GameFail(int left)
    {
        if (!gameFlag) return;
        (gameFlag, Left) = (false, left);
        CallLater(DurOredOzaEnter.Instance.Fail, ResultDelay);
    }

    /// <summary>The doors stand open: in they fly, one after the other.</summary>
    public void GameSuccess(Vector3 place)
    {
        if (!gameFlag) return;
        gameFlag = false;
        StartRoutine(Arrive(place));
    }

    protected override void OnCreate() => Only<DurOredOzaLevelEnter>.Instance = this;

    private IEnumerator Arrive(Vector3 place)
    {
        InitSuccessEffect(place);
        var door = Castle.Ins!.Transform.Position;
        foreach (var member in player.Members)
        {
            member.Transform.JumpTo(door, 1.2f, FlyIn);
            member.Transform.ScaleTo(member.Transform.LocalScale * 0.55f, FlyIn);
            World.Sounds.Play("boing", 0.6f);
            yield return Wait.Seconds(Between);
        }

        yield return Wait.Seconds(FlyIn);
        World.Effects.Play("fireworks", door + new Vector3(0, 7, 0));
        // Above the gate they come out again, and look back at us.
        foreach (var (i, member) in player.Members.Index())
        {
            var above = door + new Vector3((i - (player.Members.Count - 1) / 2f) * 1.7f, 0, -1.4f);
            (member.Transform.Position, member.Transform.Rotation) = (above, Rotation.FromEuler(0, 180, 0));
            member.Transform.ScaleTo(1.5f, FlyIn);
            member.Transform.MoveYTo(4.2f, FlyIn).Ease(Ease.BackOut);
            member.GunParent.Object.SetActive(false);
            member.ChangeAnimator("wave", 1);
            member.Object.Feel(Mood.Grin);
        }

        yield return Wait.Seconds(FlyIn + ResultDelay);
        DurOredOzaEnter.Instance.Finish();
    }
}
