/*
 * Carries a session from the saved values to the result panel. OnCreate claims the one instance
 * and finds the sound sources; Begin must follow once GameDataMgr is filled, and it hooks up the
 * event bus, puts the tables in place and opens the loading panel. From then on events lead:
 * START_GAME opens a level, START_LEVEL starts the clock, and PlayEndParticle raises LEVEL_PASSED,
 * which stores the progress before the routines PlayEffect and OpenResultPanel run. Restart stops
 * those routines, so whatever must survive it has to happen before they start.
 */
using System.Collections;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.ExSQLite;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Manager;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.ResourceManager;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Sdk;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Sdk.Center;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Update;
using KeshPuzzlewick.SampleFrame02.Scripts.Activity;
using KeshPuzzlewick.SampleFrame02.Scripts.Base.Manager.Manager;
using KeshPuzzlewick.SampleFrame02.Scripts.Componet;
using KeshPuzzlewick.SampleFrame02.Scripts.UI.UI;
using KeshPuzzlewick.Scripts.KESH;
using KeshPuzzlewick.Scripts.UI;
using Bus = KeshPuzzlewick.SampleFrame02.Scripts.Base.Manager.Manager.EventManager;

namespace KeshPuzzlewick.Scripts.Common;

/// <summary>
/// Leads through the game: it starts all that is needed, opens the first question, and shows what was right and wrong. Questions and panels speak to it.
/// </summary>
public sealed class GameMgr : Component, IDownloadListener
{
    /// <summary>
    /// Both in seconds, one after the other: the result panel comes about 0.5 + 2 = 2.5 seconds
    /// after the question is solved.
    /// </summary>
    private const float EndEffectAfter = 0.5f, ResultAfter = 2;
    private const float MarkSize = 1.8f, MarkSeconds = 0.5f;

    /// <summary>For whoever tries the questions out at a keyboard.</summary>
    private const int BulbsAPress = 10;

    /// <summary>Marks lie before all toys.</summary>
    private const float InFront = -5;

    /// <summary>
    /// DoDB turns each name into a path, so "level" becomes Release/DB/level.db, both in the
    /// package and in the writable place.
    /// </summary>
    private static readonly string[] Databases = ["global_config", "i18n", "level", "sign", "store"];

    /// <summary>
    /// Has to be set before OnCreate, which reads its aspect and looks below it for the two effect
    /// channels. Its own sound source plays the music.
    /// </summary>
    public Camera MainCamera = null!;

    /// <summary>How much of the world one sees from left to right.</summary>
    public float designWidth = 7.5f;

    /// <summary>
    /// While true, StartGame does nothing. The LEVELLOAD event clears it.
    /// </summary>
    [NotStored] public bool onLoadLevel;

    /// <summary>What panels count until an advert is due.</summary>
    [NotStored] public int count, count2;

    [NotStored] public string interstitialAdKey = "";

    /// <summary>The player has these already, but still sees them fly: the bar counts them as they arrive.</summary>
    [NotStored] public int flyingMoney, flyingBulbs;

    /// <summary>Called when the end effect begins and again before the result is shown.</summary>
    [NotStored] public Action? ParticleCallback;

    /// <summary>
    /// Channel 0 is Sound, and every other number is Sound2.
    /// </summary>
    private SoundSource Sound = null!, Sound2 = null!;
    /// <summary>
    /// errorX and trueAni are templates that load in the background and stay null until then.
    /// wonLevel is the level object that was solved last, kept so that it cannot be won twice.
    /// </summary>
    private SceneObject? errorX, trueAni, title, wonLevel;
    private FlyAni? fly;
    /// <summary>
    /// Tells the arrivals still owed by the flight in fly. The two are set together in PlayFlyAni.
    /// </summary>
    private Action? landAll;
    /// <summary>
    /// Clock time at the last START_LEVEL.
    /// </summary>
    private float timer;

    public static GameMgr? Instance => Only<GameMgr>.Instance;

    private static GameDataMgr Saved => GameDataMgr.Instance;

    /// <summary>Once the saved values are there.</summary>
    public void Begin()
    {
        // Listeners come first, so that nothing started below can raise an event unheard. The
        // tables, i18n among them, are put in place before I18nUtil starts.
        InitEvent();
        InitMusic();
        AnalysisCenter.Instance.OnLoginSuccess(AccountCenter.Instance.GetAccountUDID(), AccountCenter.Instance.GetAccountUDID(), Saved.LevelIndex, Saved.Money);
        DoDB();
        I18nUtil.Instance.init();
        DownloadView.EnableGM = false;
        Object.GetOrAdd<DownloadView>().SetDownloadListener(this);
        UIManager.Instance.OpenSafe<LoadingPanel>(UIDefine.LoadingPanel, UILayer.mid);
    }

    int IDownloadListener.GetLoadCount() => 0;

    bool IDownloadListener.DoLoad(int index)
    {
        if (index == 1) ADCenter.Instance.PreloadRewardAD(ADNameConst.RewardAd);
        if (index == 2) ADCenter.Instance.PreloadInterstitialAD(ADNameConst.InterstitialAd);
        return true;
    }

    void IDownloadListener.OnLoadDone() { }

    void IDownloadListener.ShowUpdateView() { }

    void IDownloadListener.UpdateProgress(int nVal, string des) { }

    void IDownloadListener.ShowTipView(string tipStr, string btnStr, string? errorStr, Action? sureCall) { }

    void IDownloadListener.ShowConfirmView(string noticeStr, Action? sureCall) { }

    /// <param name="replay">What was played last, again.</param>
    /// <param name="channel">A sound ends what its channel played before.</param>
    public void PlaySound(bool replay, string sound, int channel)
    {
        var source = channel == 0 ? Sound : Sound2;
        // A replay ignores the name and starts whatever clip the channel holds.
        if (replay) source.Play();
        else ResMgr.Instance.LoadAsync<Sound>("Audio/" + sound, clip =>
        {
            if (clip == null)
            {
                Log.Error($"not find sound: {sound}");
                return;
            }

            // The channel changes only when the clip has loaded. Of two quick requests on one
            // channel, the one that loads last is heard; a clip that is not found leaves the
            // channel as it was.
            source.Sound = clip;
            source.Play();
        });
    }

    /// <summary>Shows a tick or a cross that grows, and shrinks again as often as is wanted.</summary>
    /// <param name="TorF">A tick.</param>
    public SceneObject? PlayErrorX(bool TorF, Vector3 pos, int count, bool autoDestory, Action? callBack)
    {
        // Before the template has loaded there is no mark, but the callback is still told, so a
        // caller waiting for it can go on.
        var template = TorF ? trueAni : errorX;
        if (template == null)
        {
            callBack.Tell();
            return null;
        }

        // Only the cross has a sound, and only while Shake is 1.
        if (!TorF && Saved.Shake == 1) PlaySound(false, "Failure", 0);
        var mark = World.Instantiate(template);
        mark.SetActive(true);
        mark.Transform.Position = pos with { Z = InFront };
        var parts = mark.Add<ComponentMgr>();
        var pulse = new ScaleComp(parts) { ScaleTime = MarkSeconds, maxCount = count };
        pulse.SetFromScale(mark.Transform.LocalScale);
        pulse.SetToScale(new(MarkSize, MarkSize, 1));
        // The callback comes before the mark is destroyed, so it can still use it. Without
        // autoDestory the mark stays, and the caller has to remove it.
        pulse.SetCallBack(() =>
        {
            callBack.Tell();
            if (autoDestory) mark.Destroy();
        });
        parts.AddComponent(pulse);
        return mark;
    }

    /// <summary>Lets copies of a picture burst and fly to a place. Each arrival is told; if the flight is ended before, the rest at once.</summary>
    public void PlayFlyAni(SceneObject obj, Vector3 targetPos, int count, float speed, Action<int>? callback, Transform initParent, Transform parent)
    {
        // Ends the flight before this one while landAll still belongs to it; otherwise its missing
        // arrivals would be lost.
        RecoverFly();
        var arrived = 0;
        // The callbacks below use the local flight and not the field, so they keep to their own
        // flight when fly changes.
        var flight = fly = new(targetPos, true) { Speed = speed };
        flight.ReachBack = number =>
        {
            arrived++;
            callback.Tell(number);
        };
        // ReachBack raises arrived itself, which ends the loop. With a count of 5 and 3 arrived,
        // it is called with 3 and 4.
        landAll = () =>
        {
            while (arrived < count) flight.ReachBack(arrived);
        };
        for (var i = 0; i < count; i++)
        {
            if (Pool.Instance.Get("", obj.Name, obj, initParent) is not { } copy)
            {
                RecoverFly();
                return;
            }

            copy.Transform.Position = obj.Transform.Position;
            copy.Transform.SetParent(parent);
            flight.anis.Add(copy.Transform);
        }

        // Starts only when every copy is in the list, so a copy that cannot be had ends the flight
        // before anything moves.
        flight.Init();
        flight.Burst();
    }

    /// <summary>What was on its way counts as arrived.</summary>
    public void RecoverFly()
    {
        if (fly is not { IsOver: false } flight) return;
        // Cleared before the arrivals are told, so a callback that comes back here does not end
        // the same flight twice.
        fly = null;
        flight.Stop();
        landAll.Tell();
        foreach (var thing in flight.anis) Pool.Instance.Push(thing.Object);
    }

    /// <summary>The question is solved. Only the first time counts.</summary>
    public void PlayEndParticle()
    {
        if (LevelMgr.Instance.curLevel is not { IsDestroyed: false } level || level == wonLevel) return;
        // Set before the event, so a listener that calls this method again is turned away.
        wonLevel = level;
        // The listener in InitEvent reports the level and calls Pass, so progress is stored before
        // any effect or waiting begins.
        Bus.Instance.TriggerEvent(EventDefine.LEVEL_PASSED);
        if (level.Transform.Find("Won") is { } scene) scene.Object.SetActive(true);
        // On channel 1, so that "win", which follows on channel 0, does not cut it off.
        PlaySound(false, $"Success0{World.Dice.Range(1, 6)}", 1);
        if (Saved.Shake == 1) ParticleMgr.Instance.PlayRandomCaiDai();
        StartRoutine(PlayEffect(Saved.LevelInfo?.EndEffect ?? "", EndEffectAfter, null));
        Log.Info($"Passed Level: {Saved.LevelIndex}");
    }

    /// <summary>The question counts from now on, whatever the player does next.</summary>
    public static void Pass()
    {
        // Playing an old level again takes nothing back: with 7 passed, solving level 3 leaves 7.
        Saved.PassedIndex = Math.Max(Saved.PassedIndex, Saved.LevelIndex);
        PuzzlewickEnter.Instance.Passed?.Invoke(Saved.LevelIndex);
    }

    /// <summary>
    /// With a CallBack the routine ends after calling it, and neither ParticleCallback nor the
    /// result panel follows. An empty lName leaves out the effect but not the sound.
    /// </summary>
    public IEnumerator PlayEffect(string lName, float delay, Action? CallBack)
    {
        yield return Wait.Seconds(delay);
        if (lName != "") ParticleMgr.Instance.Play(lName, Vector3.Zero, null);
        PlaySound(false, "win", 0);
        if (CallBack is not null)
        {
            CallBack();
            yield break;
        }

        ParticleCallback.Tell();
        yield return OpenResultPanel(ResultAfter);
    }

    public IEnumerator OpenResultPanel(float delay)
    {
        yield return Wait.Seconds(Math.Max(0, delay));
        // The name is looked up again through LevelIndex, so that index must not change between
        // the start of the effect and this point, or another effect is stopped.
        ParticleMgr.Instance.Stop(Saved.LevelInfo?.EndEffect ?? "");
        HideTitle();
        ParticleCallback.Tell();
        // Dropped after its second call, so that it does not run for the next question.
        ParticleCallback = null;
        UIManager.Instance.Hide(UIDefine.GamePanel);
        UIManager.Instance.OpenSafe<ResultPanel>(UIDefine.ResultPanel, UILayer.mid);
        LevelMgr.Instance.CloseCur();
        GaussianBlur(true);
    }

    /// <summary>Behind panels the fair is out of focus.</summary>
    public void GaussianBlur(bool open)
    {
        if (MainCamera.Get<GaussianPost>() is { } blur) blur.Enabled = open;
    }

    /// <summary>
    /// The old title goes only when the new one is there, so several requests still leave one. The
    /// text is read at that moment too, from the level that is then current.
    /// </summary>
    public void ShowTitle() => UIManager.Instance.Create("Text_Title", UILayer.mid, made =>
    {
        HideTitle();
        title = made;
        if (title != null && title.GetBelow<Text>(true) is { } label) label.Content = Saved.LevelInfo?.Title ?? "";
    });

    /// <summary>
    /// The title goes back to the pool. Forgetting it here keeps it from being pushed twice.
    /// </summary>
    public void HideTitle()
    {
        if (title != null) Pool.Instance.Push(title);
        title = null;
    }

    /// <summary>
    /// Stored the other way round: muted is 0, as InitMusic reads it at the next start.
    /// </summary>
    public void StopMusic(bool mute)
    {
        MainCamera.Get<SoundSource>()!.IsMuted = mute;
        Saved.MuteMusic = mute ? 0 : 1;
    }

    public void MuteSound(bool mute)
    {
        Sound.IsMuted = Sound2.IsMuted = mute;
        Saved.MuteSound = mute ? 0 : 1;
    }

    /// <summary>Whole seconds since the question was asked.</summary>
    public int GetTimeCost() => (int)(Clock.Time - timer);

    public void StartGame()
    {
        if (onLoadLevel) return;
        StartNextLevel();
        UIManager.Instance.Hide(UIDefine.MainPanel);
        onLoadLevel = false;
    }

    /// <summary>
    /// Opens LevelIndex as it stands. Whoever wants the following level has to raise it first.
    /// </summary>
    public void StartNextLevel()
    {
        LevelMgr.Instance.Open(Saved.LevelIndex);
        UIManager.Instance.OpenSafe<GamePanel>(UIDefine.GamePanel, UILayer.mid);
    }

    /// <summary>Asks the question on the screen anew, also when it was solved a moment ago. False when there is none.</summary>
    public bool Restart()
    {
        if (LevelMgr.Instance.curLevel is not { IsDestroyed: false }) return false;
        // Otherwise a result panel still waiting from the solved question would open over the new
        // one. ParticleCallback is dropped untold for the same reason.
        StopRoutines();
        ParticleCallback = null;
        ParticleMgr.Instance.Clear();
        Sound.Stop();
        Sound2.Stop();
        Bus.Instance.TriggerEvent(EventDefine.HIDE_Hint);
        StartNextLevel();
        return true;
    }

    /// <summary>
    /// No error means bought, and an error described as QUERY_RESULT takes the subscription back.
    /// Any other error leaves everything as it was.
    /// </summary>
    public void DidPurchaseFinish(Error? error)
    {
        if (GamekeyU.ShowSubscription()) return;
        var isTakenBack = error?.Description == PurchaseConst.QUERY_RESULT;
        if (error is not null && !isTakenBack) return;
        Saved.Subs = error is null;
        if (error is null) ADCenter.Instance.RemoveBannerAD(GameDataMgr.AD_Banner01);
        var result = UIManager.Instance.GetPanel<ResultPanel>(UIDefine.ResultPanel);
        var main = UIManager.Instance.GetPanel<MainPanel>(UIDefine.MainPanel);
        if (result != null) (error is null ? (Action)result.DidPurchaseFinish : result.DidPurchaseCancel)();
        if (main != null) (error is null ? (Action)main.DidPurchaseFinish : main.DidPurchaseCancel)();
    }

    /// <summary>
    /// The waiting panel goes whether the advert loaded or failed.
    /// </summary>
    public void OnLoadInterstitialADCallback(Error? adError) => UIManager.Instance.Hide(UIDefine.AdLoadingPanel);

    protected override void OnCreate()
    {
        if (Instance != null)
        {
            Log.Warn("There is a second game manager; it does nothing.");
            return;
        }

        Only<GameMgr>.Instance = this;
        Object.Name = "GameMgr";
        GameManager.Instance.Init(GameConst.GameName, GameConst.GameFrameRate, GameConst.designWidth, GameConst.designHeight, () => { });
        // Fits the width and lets the height follow. At an aspect of 0.5, half the height is 7.5 /
        // 0.5 * 0.5 = 7.5, so 15 units are seen in height and 7.5 in width.
        MainCamera.HalfHeight = designWidth / MainCamera.Aspect * 0.5f;
        Sound = MainCamera.Transform.Find("Sound")!.Object.Get<SoundSource>()!;
        Sound2 = MainCamera.Transform.Find("Sound2")!.Object.Get<SoundSource>()!;
    }

    protected override void OnUpdate()
    {
        // In an answer that is being written it is only a space.
        if (!World.Input.DidKeyGoDown(Key.Space) || World.Find<InputField>() is { IsTyping: true }) return;
        // The setter of Bulb turns this into a change of 10 on the store, so bulbs counted in
        // another window are kept.
        Saved.Bulb += BulbsAPress;
        UIManager.Instance.ReFreshAll();
    }

    /// <summary>
    /// Nothing here takes the listeners off again, so this is to run once.
    /// </summary>
    private void InitEvent()
    {
        var bus = Bus.Instance;
        bus.AddListener(EventDefine.LEVELLOAD, () => onLoadLevel = false);
        bus.AddListener(EventDefine.START_NEXT_LEVEL, StartNextLevel);
        bus.AddListener(EventDefine.START_GAME, StartGame);
        bus.AddListener(EventDefine.RES_LOADED, () => bus.TriggerEvent(EventDefine.START_GAME));
        bus.AddListener(EventDefine.SHOW_TITLE, ShowTitle);
        bus.AddListener(EventDefine.HIDE_TITLE, HideTitle);
        // Takes away the blur that OpenResultPanel put on, and sets the clock from which both ways
        // of ending a level are timed.
        bus.AddListener(EventDefine.START_LEVEL, () =>
        {
            GaussianBlur(false);
            AnalysisCenter.Instance.OnLevelStart(Saved.LevelIndex);
            timer = Clock.Time;
        });
        bus.AddListener(EventDefine.LEVEL_PASSED, () =>
        {
            AnalysisCenter.Instance.OnLevelEnd(Saved.LevelIndex, true, GetTimeCost());
            Pass();
        });
        bus.AddListener(EventDefine.CANCEL_LEVEL, () => AnalysisCenter.Instance.OnLevelEnd(Saved.LevelIndex, false, GetTimeCost()));
        // The language sent along is not used; LevelConfig is only told that it changed.
        bus.AddListener<LanguageType>(EventDefine.CHANGE_LANGUAGE, _ => LevelConfig.Instance.ChangeLanguage());
        ResMgr.Instance.LoadAsync<SceneObject>("ErrorX", mark => errorX = mark);
        ResMgr.Instance.LoadAsync<SceneObject>("Right", mark => trueAni = mark);
    }

    private void InitMusic()
    {
        // Only applies what was saved. StopMusic and MuteSound would also write it back.
        MainCamera.Get<SoundSource>()!.IsMuted = Saved.MuteMusic == 0;
        Sound.IsMuted = Sound2.IsMuted = Saved.MuteSound == 0;
    }

    /// <summary>Puts the tables where they can be opened. Where one cannot be written, the file stays as it was, and the new one is read from memory.</summary>
    private static void DoDB()
    {
        var place = ResourceLoad.GetUpdateResPath();
        // Where earlier versions kept them.
        FileUtils.Instance.ClearFolder(Path.Combine(place, "db"));
        foreach (var name in Databases)
        {
            var file = $"Release/DB/{name}.db";
            if (ApkReader.Instance.ReadAll(Path.Combine(ResourceLoad.GetPackageResPath(), file)) is not { } bytes) continue;
            try
            {
                var target = Path.Combine(place, file);
                // Compares every byte, so a changed table replaces the old one even at the same
                // length, and an equal one is not written again.
                if (!File.Exists(target) || !File.ReadAllBytes(target).AsSpan().SequenceEqual(bytes)) ResourceLoad.SaveFile(bytes, target);
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                Log.Error($"{name} cannot be put in its place: {error.Message}");
                // Offered under the relative name, such as Release/DB/level.db. A failure to read
                // the old file ends here as well, and the other tables still get their turn.
                SQLite.Offer(file, bytes);
            }
        }
    }
}
