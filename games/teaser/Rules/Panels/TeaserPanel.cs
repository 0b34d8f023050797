using KeshPuzzlewick.Plugins.Corvid.XodaCore.Sdk;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Sdk.Center;
using KeshPuzzlewick.SampleFrame02.Scripts.UI.UI;
using KeshPuzzlewick.Scripts.Common;

namespace KeshPuzzlewick.Scripts.UI;

/// <summary>A panel of this game: it comes with a little bounce, its buttons click, and some of them lead past an advert.</summary>
public abstract class TeaserPanel : BasePanel
{
    private const float InSeconds = 0.28f, OutSeconds = 0.15f, FirstSize = 0.8f;
    private const int PressesToAdvert = 8;

    protected static GameMgr Game => GameMgr.Instance!;

    protected static GameDataMgr Saved => GameDataMgr.Instance;

    protected static UIManager Panels => UIManager.Instance;

    /// <summary>What comes in; all else, such as a ground, is simply there.</summary>
    protected Transform Body => Transform.Find("Body") ?? Transform;

    protected static string Word(string key) => I18nUtil.Instance.Get(key);

    protected static void Click() => Game.PlaySound(false, "Click", 0);

    protected void Collect()
    {
        FindComponent<Button>();
        FindComponent<Image>();
        FindComponent<Text>();
    }

    protected void Enter(Action? then = null)
    {
        var body = Body;
        body.KillTweens();
        body.LocalScale = new(FirstSize);
        body.ScaleTo(1, InSeconds).Ease(Ease.BackOut).OnDone(() => then?.Invoke());
    }

    protected void Exit(Action then)
    {
        var body = Body;
        body.KillTweens();
        body.ScaleTo(FirstSize, OutSeconds).OnDone(then);
    }

    /// <summary>Each eighth or so of the buttons that lead elsewhere shows an advert.</summary>
    protected static void PaceAdverts()
    {
        if (++Game.count2 + Game.World.Dice.Range(0, 3) < PressesToAdvert || Saved.Subs) return;
        Game.count2 = 0;
        ShowInterstitial(GameDataMgr.AD_In03);
    }

    protected static void ShowInterstitial(string key)
    {
        // Without adverts there is nothing to wait for.
        if (ADCenter.Instance.GetDefault() is null) return;
        Panels.OpenImmediately<AdLoadingPanel>(UIDefine.AdLoadingPanel, UILayer.top);
        Game.interstitialAdKey = key;
        AdU.PlayInterstitialAd(key, false);
    }

    protected static void ShowBanner(string key)
    {
        if (!Saved.Subs) AdU.PlayBannerAd(key, (int)Game.World.Device.ScreenSize.X, 300, false);
    }

    /// <summary>The player looks at an advert for a reward. Meanwhile nothing else can be touched.</summary>
    protected void WatchAdvert(string button, Action<Error?> done)
    {
        SetShown("Img_Ad_Load", true);
        SetUsable(button, false);
        Panels.OpenSafeImmediately<AdMaskPanel>(UIDefine.AdMaskPanel, UILayer.mid);
        ADCenter.Instance.PlayRewardAD(ADNameConst.RewardAd, false, "", error =>
        {
            SetShown("Img_Ad_Load", false);
            SetUsable(button, true);
            Panels.Hide(UIDefine.AdMaskPanel);
            // Last: what can be had once only closes its button.
            done(error);
        });
    }
}

/// <summary>Stands over everything while an advert is loaded, at most a few seconds.</summary>
public sealed class AdLoadingPanel : TeaserPanel
{
    public int TotalTime = 5;

    public override void InitComponents() => Collect();

    public override void Show(object? info) => StartRoutine(Time(), rests: false);

    public System.Collections.IEnumerator Time()
    {
        for (; TotalTime > 0; TotalTime--)
        {
            Write("Txt_Loading", Word("AdLoad") + (TotalTime % 3) switch { 2 => "..", 1 => "...", _ => "." });
            yield return Wait.Seconds(1);
        }

        Panels.Hide(UIDefine.AdLoadingPanel);
    }
}

/// <summary>Keeps fingers away while an advert runs.</summary>
public sealed class AdMaskPanel : TeaserPanel
{
    public override void InitComponents() { }
}

public sealed class AdFailPanel : TeaserPanel
{
    public override void InitComponents() => Collect();

    public override void Show(object? info)
    {
        Write("Txt_Oh", Word("AdOh"));
        Write("Txt_Fail", Word("AdFail"));
        Write("Txt_Try", Word("AdTry"));
    }
}
