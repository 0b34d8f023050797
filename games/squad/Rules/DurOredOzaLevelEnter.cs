using System.Collections;

namespace DurOredOza;

/// <summary>Runs a level: what lies on the lane, the effects, and its end.</summary>
public sealed class DurOredOzaLevelEnter : ComponentSingleton<DurOredOzaLevelEnter>
{
    private const float FlyIn = 0.5f, Between = 0.14f, ResultDelay = 0.6f, AgainDelay = 1.5f, SlowFor = 0.6f, Slowness = 0.3f;

    private static readonly Color Bad = Color.Rgb(0xE8473F);

    /// <summary>Holds the level, and all that flies and bursts in it.</summary>
    public SceneObject parentObj = null!;

    /// <summary>What carries the camera.</summary>
    public Transform cameras = null!;

    /// <summary>What is strewn beside the lane: one of these pictures, another one each time.</summary>
    public MeshRenderer bg = null!;

    public List<Sprite> bgTextureList = [];

    /// <summary>For a gate, for a cube that breaks or is hit, and for the castle.</summary>
    public SceneObject passEffect = null!, cubeBreakEffect = null!, cubeAttackEffect = null!, successEffect = null!;

    /// <summary>By gun: what each one shoots.</summary>
    public List<Bullet> bulletPrefabList = [];

    public SceneObject startTips = null!;

    /// <summary>Turns behind what was in a cube.</summary>
    public Transform Rays = null!;

    /// <summary>What a win is worth.</summary>
    public Image[] Marks = [];

    private StarMark[] marks = [];
    private readonly List<NumerCube> cubes = [];
    private readonly List<ColliderObject> things = [];
    private readonly List<Bullet> idle = [];
    private Dictionary<string, Action> btnNames = [];
    private bool gameFlag = true, startTipFlag = true;
    private float stuckAt;

    public static DurOredOzaLevelEnter Ins => Instance!;

    public int levelId { get; private set; } = 1;

    public Player player { get; private set; } = null!;

    /// <summary>Still in the way.</summary>
    public IReadOnlyList<NumerCube> Cubes => cubes;

    public IReadOnlyList<ColliderObject> Things => things;

    /// <summary>For a win: one, and those that were found on the lane.</summary>
    public int Stars { get; private set; } = 1;

    /// <summary>Neither won nor lost.</summary>
    public bool IsOn => gameFlag;

    /// <summary>
    /// What was left of the cube that stopped them: of two side by side, the one that was nearer to breaking. Nothing if it was a roller.
    /// </summary>
    [field: NotStored] public int Left { get; private set; }

    /// <summary>How many drops of their gun that would have taken.</summary>
    public int DropsLeft => (Left - 1) / LevelData.bulletAttackArr[player.gunType - 1] + 1;

    public void Init(int levelId, Dictionary<string, Action> btnNames, SceneObject levelPrefab)
    {
        this.levelId = levelId;
        this.btnNames = btnNames;
        player = Object.GetBelow<Player>()!;
        LoadLevel(levelPrefab);
        TipAnimation();
        bg.Values.Set("_MainTex", World.Dice.Pick(bgTextureList).Texture);
    }

    public void LoadLevel(SceneObject levelPrefab)
    {
        var level = World.Instantiate(levelPrefab, parentObj.Transform);
        level.Transform.LocalScale = Vector3.One;
        level.Transform.LocalPosition = Vector3.Zero;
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
        if (at < 0) return World.Instantiate(bulletPrefabList[gun - 1], parentObj.Transform);
        var used = idle[at];
        idle.RemoveAt(at);
        return used;
    }

    public void Keep(Bullet bullet)
    {
        bullet.Object.SetActive(false);
        idle.Add(bullet);
    }

    public void Take(LaneStar star)
    {
        Stars++;
        ShowStars();
        World.Sounds.Play($"star {Stars}");
        World.Effects.Play("burst", star.Transform.Position, 0.8f);
        star.Object.Destroy();
    }

    public void Remove(NumerCube cube)
    {
        Leave(cube);
        cube.Object.Destroy();
    }

    public void Remove(ColliderObject thing)
    {
        Leave(thing);
        thing.Object.Destroy();
    }

    /// <summary>One of them has run into it.</summary>
    public void Stick(NumerCube cube)
    {
        var z = cube.Transform.Position.Z;
        Left = z == stuckAt ? Math.Min(Left, cube.number) : cube.number;
        stuckAt = z;
    }

    /// <summary>One of them was rolled over.</summary>
    public void Roll() => (Left, stuckAt) = (0, 0);

    /// <summary>Rays behind what was in a cube, and a moment to see it. It may be taken before that is over.</summary>
    public void Shine(Vector3 place)
    {
        Rays.Position = place;
        Rays.Object.SetActive(true);
        World.Clock.Scale = Slowness;
        CallLater(() =>
        {
            World.Clock.Scale = 1;
            Rays.Object.SetActive(false);
        }, SlowFor * Slowness);
    }

    /// <summary>On the lane, from the level or from a script, and not hidden.</summary>
    public void Enter(NumerCube cube) => cubes.Add(cube);

    /// <inheritdoc cref="Enter(NumerCube)"/>
    public void Enter(ColliderObject thing) => things.Add(thing);

    public void Leave(NumerCube cube) => cubes.Remove(cube);

    public void Leave(ColliderObject thing) => things.Remove(thing);

    public void InitCubeAttack(float x, float y, float z)
    {
        World.Effects.Play(cubeAttackEffect, new(x, y, z), 0.7f, parentObj.Transform);
        World.Sounds.Play("water drop", 0.4f);
    }

    /// <param name="color">Of what flies off; its own without one.</param>
    public void InitCubeBreak(float x, float y, float z, Color? color = null)
    {
        var place = new Vector3(x, y, z);
        var chips = World.Effects.Play(cubeBreakEffect, place, 1.6f, parentObj.Transform, color);
        World.Effects.Play("dust", place, 1.2f);
        SoundManager.Ins.PlaySoundByType(SoundType.Break, trans: chips!.Transform);
    }

    /// <param name="addFlag">It was a good one.</param>
    public void InitPass(float x, float y, float z, bool addFlag)
    {
        var shine = World.Effects.Play(passEffect, new(x, y, z), parent: parentObj.Transform, color: addFlag ? null : Bad);
        SoundManager.Ins.PlaySoundByType(addFlag ? SoundType.Add : SoundType.Reduce, trans: shine!.Transform);
    }

    public void InitSuccessEffect(float x, float y, float z) =>
        World.Effects.Play(successEffect, new(x, y + 3.4f, z + 5), parent: parentObj.Transform);

    /// <summary>One more of the swarm.</summary>
    public Gun InitPeople() => World.Instantiate(player.Members[0], player.Transform);

    /// <summary>For a button of a level, or the end of a clip.</summary>
    public void DelayClose() => btnNames["Close"]();

    /// <summary>Once more, after a moment. It can wait for an event.</summary>
    public object? ReLoadLevel(object[] array)
    {
        CallLater(btnNames["Open"], AgainDelay);
        return null;
    }

    public void GameFail()
    {
        if (!IsLast()) return;
        SoundManager.Ins.PlaySoundByType(SoundType.Fail);
        CallLater(btnNames["Fail"], ResultDelay);
        Log.Info("游戏失败***");
    }

    /// <summary>The doors stand open: in they fly, one after the other.</summary>
    public void GameSuccess(float x, float y, float z)
    {
        if (!IsLast()) return;
        GameEntry.Of(World)?.IsWon = true;
        SoundManager.Ins.PlaySoundByType(SoundType.Success);
        InitSuccessEffect(x, y, z);
        StartRoutine(Arrive());
    }

    protected override void OnStart()
    {
        marks = [.. Marks.Select(static (star, i) => new StarMark(star, i + 1, isEarned: true))];
        ShowStars();
    }

    private void ShowStars()
    {
        foreach (var mark in marks) mark.Show(Stars);
    }

    /// <summary>A level ends once, and from then on nothing reaches the swarm.</summary>
    private bool IsLast()
    {
        if (!gameFlag) return false;
        gameFlag = false;
        EventMgr.DelEvent(nameof(EventEnum.DragOver));
        EventMgr.DelEvent(nameof(EventEnum.ColliderOver));
        return true;
    }

    private IEnumerator Arrive()
    {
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
            member.Transform.Position = above;
            member.Transform.Rotation = Rotation.FromEuler(0, 180, 0);
            member.Transform.ScaleTo(1.5f, FlyIn);
            member.Transform.MoveYTo(4.2f, FlyIn).Ease(Ease.BackOut);
            member.GunParent.Object.SetActive(false);
            member.ChangeAnimator("wave", 1);
            member.Object.Feel(Mood.Grin);
        }

        yield return Wait.Seconds(FlyIn + ResultDelay);
        btnNames["Finish"]();
    }
}
