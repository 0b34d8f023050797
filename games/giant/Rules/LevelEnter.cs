using System.Collections;
using Brisk;

namespace BriskJuJiJuRen.BriskJuJiJuRen;

/// <summary>What touches what, by the tags of its objects.</summary>
public static class Tags
{
    public const string Giant = "tag1", Bullet = "tag2", Building = "tag3", Person = "Person", Ground = "Ground";
}

/// <summary>The root of a level: it hands out the weapon, lets a balloon wait, and sees who is left.</summary>
public sealed class LevelEnter : BriskLevel<LevelEnter>
{
    private const float WideView = 80, EndSeconds = 3, CallSeconds = 1.5f;
    private const int LastFixedLevel = 8, HeavyWeaponEvery = 4;

    private double nextCall;

    public Camera gameCamera = null!;
    public PlayingUIManage UIManage = null!;

    /// <summary>Those who come. Whoever falls leaves it.</summary>
    public Transform Giants = null!;

    /// <summary>The same for those who are to be saved.</summary>
    public Transform XiaoRen = null!;

    /// <summary>The balloons, one of which rises.</summary>
    public Transform HarmAddQiQiu = null!;

    /// <summary>What hangs before the camera; one is taken.</summary>
    public Transform WuQi = null!;

    /// <summary>For bullets and effects.</summary>
    public Transform ObjectRoot = null!;

    public SoundSource Music = null!;

    /// <summary>Each shot does so many times its harm.</summary>
    [NotStored] public float HarmAddNumber = 1;

    [field: NotStored] public int LevelId { get; private set; } = 1;

    [field: NotStored] public GunController gun { get; private set; } = null!;

    /// <summary>It is decided.</summary>
    [field: NotStored] public bool BeEnd { get; private set; }

    /// <summary>Whoever is nearest to a giant calls for help, and nobody else.</summary>
    [field: NotStored] public PeoPleController? Caller { get; private set; }

    public void Init(int levelId) => LevelId = levelId;

    /// <summary>The place of the weapon for a level: later ones are a surprise, seldom the first.</summary>
    public static int ChooseWeapon(int level, int count, Dice dice) =>
        level <= LastFixedLevel ? level % HeavyWeaponEvery == 0 ? 2 : 1
        : dice.Range(0, 10) == 9 ? 0 : dice.Range(1, count);

    protected override void OnStart()
    {
        gameCamera.FieldOfView = WideView;
        foreach (var weapon in WuQi) weapon.Object.SetActive(false);
        var chosen = WuQi[ChooseWeapon(LevelId, WuQi.ChildCount, World.Dice)];
        gun = chosen.Object.Get<GunController>()!;
        chosen.Object.SetActive(true);
        HarmAddQiQiu[World.Dice.Range(0, HarmAddQiQiu.ChildCount)].Object.SetActive(true);
    }

    protected override void OnUpdate()
    {
        if (BeEnd) return;
        FindCaller();
        if (Giants.ChildCount == 0) StartRoutine(End(true));
        else if (XiaoRen.ChildCount == 0) StartRoutine(End(false));
    }

    private void FindCaller()
    {
        if (Clock.Time < nextCall) return;
        nextCall = Clock.Time + CallSeconds;
        var giants = Giants.Object.GetAllBelow<TaiTanController>();
        Caller = giants.Length == 0 ? null : XiaoRen.Object.GetAllBelow<PeoPleController>()
            .MinBy(person => giants.Min(giant => Vector3.DistanceSquared(giant.Transform.Position, person.Transform.Position)));
    }

    private IEnumerator End(bool isWon)
    {
        BeEnd = true;
        if (isWon) GameEntry.Of(World)?.IsWon = true;
        Caller = null;
        WuQi.Object.SetActive(false);
        UIManage.OnCloseAim();
        Music.Stop();
        foreach (var person in XiaoRen) person.Object.Get<PeoPleController>()!.Cheer();
        yield return Wait.Seconds(EndSeconds);
        if (isWon) BriskJuJiJuRenEnter.Instance.Finish();
        else BriskJuJiJuRenEnter.Instance.Fail();
    }
}
