using System.Collections;
using Kesh.MiniGameBase;
using Quib;

namespace DiviveZeri.ZoraZav;

/// <summary>Leads one of the games of the reef: sets its level up, and decides how it ends.</summary>
public abstract class ZoraZavGameMgr : QuibMonoSingleton<ZoraZavGameMgr>
{
    private const float WinPause = 4;
    private const float FailPause = 2;

    [NotStored] public UIMgr? uiMgr;
    [NotStored] public GameSetting? GameSetting;

    /// <summary>Won or lost; nothing changes that any more.</summary>
    [NotStored] public bool isProgressFinish;

    /// <summary>What a level makes while it is played belongs below it.</summary>
    [NotStored] public Transform? unitParent;

    [NotStored] public bool isStart;
    [NotStored] public bool isTutProgress;

    /// <summary>By how much all fish are stronger.</summary>
    [NotStored] public float fightMg;

    /// <summary>The fish that the player steers.</summary>
    public virtual ReefFish? Hero => null;

    public virtual void PauseGame() { }

    public virtual void ResumeGame() { }

    public virtual void Init()
    {
        isProgressFinish = false;
        var level = Root.Any<FishLevelMgr>()!.curLevel!;
        level.Object.SetActive(true);
        var messages = Root.GetOrMake<MessageCenter>();
        messages.RegisterListener(GameMessageType.StartBattle, StartGame);
        messages.RegisterListener(GameMessageType.UnitDie, CheckGame);
        fightMg = 2;
        GameSetting = Root.Any<ConfigMgr>() is { } tables ? tables.GameSetting : null;
        unitParent = World.Create("UnitParent").Transform;
        unitParent.SetParent(level.Transform);
        uiMgr = Root.Any<UIMgr>();
        if (uiMgr != null) uiMgr.Init();
        UpdateUI();
    }

    public virtual void StartGame(Message msg) => isStart = true;

    public virtual void UpdateUI() { }

    /// <summary>Somebody was eaten.</summary>
    public virtual void CheckGame(Message msg) { }

    /// <summary>Before the level is built anew.</summary>
    public virtual void ClearCache() { }

    public virtual void Win()
    {
        if (isProgressFinish) return;
        isProgressFinish = true;
        if (Root.mainCam is var camera && camera != null && Root.Any<QuibVfxMgr>() is { } effects)
        {
            var place = camera.ScreenToWorld(new(World.Device.ScreenSize * new Vector2(0.1f, 0.4f), 0)) with { Z = 1 };
            effects.PlayVfxForAWhile("Vfx_Confetti", 3, place, Quaternion.Identity,
                new(Root.Any<FishLevelMgr>()!.GameType == ZoraZavGameType.PullRope ? 1 : 2));
        }

        GameEntry.Of(World)?.IsWon = true;
        Finish("Bubble_Game_Win", MiniVibration.PresetType.Success, WinPause, flow => flow.FireWinRun());
        if (Root.Any<CameraMgr>() is { } cameras) cameras.SetPlayerFollow(null);
    }

    public virtual void Fail()
    {
        if (isProgressFinish) return;
        isProgressFinish = true;
        Finish("Bubble_Game_Fail", MiniVibration.PresetType.Failure, FailPause, flow => flow.FireFailRun());
    }

    protected void PlaySfx(string sound)
    {
        if (Root.Any<QuibSfxMgr>() is { } sounds) sounds.PlaySfx(sound);
    }

    protected void Shake(HapticType how)
    {
        if (Root.Any<VibrationMgr>() is { } device) device.PlayPreset(how);
    }

    private void Finish(string sound, MiniVibration.PresetType haptic, float pause, Action<ProgressMgr> tell)
    {
        PlaySfx(sound);
        MiniVibration.PlayPreset(haptic);
        // Its own routines may be stopped by what follows; those of the flow are not.
        if (Root.Any<ProgressMgr>() is { } flow) flow.endCore = flow.StartRoutine(Later(flow), rests: true);

        IEnumerator Later(ProgressMgr flow)
        {
            yield return pause;
            flow.endCore = null;
            tell(flow);
        }
    }
}
