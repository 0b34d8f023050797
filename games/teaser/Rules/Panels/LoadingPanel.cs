/*
 * Fills the bar in stages and hands over to the game when the first question is there. The
 * pictures load together, the last of them starts the sounds, and the last sound waits for the
 * tables of levels and texts. Then ResultPanel and LevelPanel load in turn, the first question is
 * preloaded, and its LEVELLOAD event leads to LoadComplete. completeCount runs on through the
 * stages, and the bar glides towards its share of total.
 */
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Sdk.Center;
using KeshPuzzlewick.SampleFrame02.Scripts.Base.Manager.Manager;
using KeshPuzzlewick.SampleFrame02.Scripts.UI.UI;
using KeshPuzzlewick.Scripts.CSharp.Data.Static;
using KeshPuzzlewick.Scripts.Common;
using Bus = KeshPuzzlewick.SampleFrame02.Scripts.Base.Manager.Manager.EventManager;
using StaticPool = KeshPuzzlewick.Plugins.Corvid.XodaCore.ExSQLite.StaticPool;

namespace KeshPuzzlewick.Scripts.UI;

/// <summary>Loads pictures, then sounds, the panels that come without waiting, and the first question, and lets the game begin.</summary>
public sealed class LoadingPanel : TeaserPanel
{
    private static readonly string[] resTexture =
    [
        "img_q_02", "img_q_03", "Tex_Blue", "Tex_Gray", "Tex_Yellow", "Heart", "Img_Pow", "help05", "help17", "help22", "help25", "help40", "help41", "help42",
        "help43",
        "help44", "help50", "help53", "SignInSleep", "SignInAwake",
    ];

    private static readonly string[] resSound = ["Click", "Coins", "Endlihua", "Failure", "Success01", "Success02", "Success03", "Success04", "Success05",
        "Tips", "win"];

    /// <summary>
    /// 20 pictures, 11 sounds and 1 for the tables and panels that follow: 32.
    /// </summary>
    private static readonly int total = resTexture.Length + resSound.Length + 1;

    private int completeCount;
    private Slider process = null!;
    private Vector3 initPos, targetPos;

    /// <summary>0 to 1. The bar follows.</summary>
    public float realProcess { get; private set; }

    public override void InitComponents()
    {
        FindComponent<Slider>();
        Collect();
        process = GetUIComponent<Slider>("Process")!;
        initPos = GetUIComponent<Image>("Img_Icon")!.Transform.LocalPosition;
        targetPos = Transform.FindDeep("IconTarget")!.LocalPosition;
    }

    public override void Show(object? info)
    {
        AnalysisCenter.Instance.OnFirstEnterLoading();
        foreach (var name in resTexture) Pool.Instance.LoadResAsync<Texture>("Texture/", name, OnTexCompleted);
    }

    public override void Hide(object? info) => AnalysisCenter.Instance.OnFirstEnterMain();

    protected override void OnUpdate()
    {
        base.OnUpdate();
        process.Value = Maths.Blend(process.Value, realProcess, Clock.Share(6));
        Write("Txt_Precent", $"{MathF.Round(process.Value * 100)}%");
        GetUIComponent<Image>("Img_Icon")!.Transform.LocalPosition = Vector3.Lerp(initPos, targetPos, process.Value);
    }

    private void OnTexCompleted()
    {
        // Single pictures do not move the bar. The 20th sets realProcess to 20/32 = 0.625 and
        // starts the sounds.
        if (++completeCount < resTexture.Length) return;
        realProcess = completeCount / (float)total;
        foreach (var name in resSound) Pool.Instance.LoadResAsync<Sound>("Audio/", name, OnSoundCompleted);
    }

    /// <summary>The tables of levels and texts are needed from here on.</summary>
    private void OnSoundCompleted()
    {
        realProcess = ++completeCount / (float)total;
        // The last sound makes 31 of 32, about 0.97. The missing step is added when both panels
        // are loaded.
        if (completeCount < total - 1) return;
        StaticPool.Get<LevelStatic>().WhenLoaded(() => StaticPool.Get<I18nStatic>().WhenLoaded(() =>
        {
            LevelConfig.Instance.Init();
            Panels.LoadAsync<ResultPanel>(UIDefine.ResultPanel, UILayer.mid, _ => Panels.LoadAsync<LevelPanel>(UIDefine.LevelPanel, UILayer.mid, _ =>
            {
                completeCount = total;
                realProcess = 1;
                PreloadQuestion();
            }));
        }));
    }

    /// <summary>Nobody shall see an empty stage.</summary>
    private void PreloadQuestion()
    {
        // Added before PreloadFirst is called, so that a question which is ready at once is not
        // missed.
        Bus.Instance.AddListener(EventDefine.LEVELLOAD, LoadComplete);
        LevelMgr.Instance.Init();
        LevelMgr.Instance.PreloadFirst();
    }

    private void LoadComplete()
    {
        // Taken off first, or a later LEVELLOAD would set everything up again and raise RES_LOADED
        // a second time.
        Bus.Instance.RemoveListener(EventDefine.LEVELLOAD, LoadComplete);
        Panels.Init();
        ParticleMgr.Instance.Init();
        Bus.Instance.TriggerEvent(EventDefine.RES_LOADED);
        Panels.Close(UIDefine.LoadingPanel);
    }
}
