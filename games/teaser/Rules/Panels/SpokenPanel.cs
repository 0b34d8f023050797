using KeshPuzzlewick.Plugins.Corvid.XodaCore.ResourceManager;
using KeshPuzzlewick.SampleFrame02.Scripts.UI.UI;
using KeshPuzzlewick.Scripts.Common;
using Bus = KeshPuzzlewick.SampleFrame02.Scripts.Base.Manager.Manager.EventManager;

namespace KeshPuzzlewick.Scripts.UI;

/// <summary>A panel with texts that follow the language.</summary>
public abstract class SpokenPanel : TeaserPanel
{
    public abstract void RefreshI18n(LanguageType language);

    public override void InitComponents()
    {
        Collect();
        RefreshI18n(default);
        Bus.Instance.AddListener<LanguageType>(EventDefine.CHANGE_LANGUAGE, RefreshI18n);
    }

    /// <summary>Texts of one name, each with its number.</summary>
    protected void WriteAll(string name, Func<int, string> text)
    {
        foreach (var (number, label) in (GetUIComponents<Text>(name) ?? []).OfType<Text>().Index()) label.Content = text(number);
    }

    /// <summary>Shows a panel that may not be there yet.</summary>
    protected static void GoTo<T>(string name) where T : BasePanel => Panels.OpenSafeImmediately<T>(name, UILayer.mid);
}
