/*
 * Lets the player switch music, sound and shaking and choose one of three languages. A press
 * changes the setting through the game or the saved data, sends the matching event, and then
 * ReFresh redraws the ticks from the stored values. The panel keeps no copy of the settings, so
 * the ticks follow whatever those values are.
 */
using KeshPuzzlewick.Plugins.Corvid.XodaCore.ResourceManager;
using KeshPuzzlewick.Scripts.Common;
using Bus = KeshPuzzlewick.SampleFrame02.Scripts.Base.Manager.Manager.EventManager;

namespace KeshPuzzlewick.Scripts.UI;

/// <summary>Music, sounds, effects and the language.</summary>
public sealed class SettingPanel : TeaserPanel
{
    private static readonly (string Button, LanguageType Language)[] Languages =
        [("Btn_English", LanguageType.en_us), ("Btn_Spanish", LanguageType.es_es), ("Btn_Portuguese", LanguageType.pt_pt)];

    public override void InitComponents() => Collect();

    public override void Show(object? info)
    {
        ReFresh();
        Enter();
    }

    public override void ReFresh()
    {
        foreach (var (button, language) in Languages) Mark(button, ResourceLoad.CurLang == language);
        // Nonzero counts as on in all three rows: the tick is shown, and for music and sound the
        // next press passes true to StopMusic or MuteSound.
        Mark("Btn_Music", Saved.MuteMusic != 0);
        Mark("Btn_Sound", Saved.MuteSound != 0);
        Mark("Btn_Shake", Saved.Shake != 0);
    }

    public override void OnButtonClick(string name)
    {
        switch (name)
        {
            case "Btn_Music":
                Game.StopMusic(Saved.MuteMusic != 0);
                Bus.Instance.TriggerEvent(EventDefine.CHANGE_MUSIC);
                break;
            case "Btn_Sound":
                Game.MuteSound(Saved.MuteSound != 0);
                Bus.Instance.TriggerEvent(EventDefine.CHANGE_SOUND);
                break;
            case "Btn_Shake":
                // Swaps 0 and 1, and relies on the stored value being one of them.
                Saved.Shake = 1 - Saved.Shake;
                Bus.Instance.TriggerEvent(EventDefine.CHANGE_SHAKE);
                break;
            case "Btn_Close":
                Panels.Hide(UIDefine.SettingPanel);
                break;
            default:
                // Find returns an empty tuple when no button matches, so a null Button means an
                // unknown name and nothing is changed.
                if (Array.Find(Languages, known => known.Button == name) is not { Button: not null } chosen) break;
                // Switched before the event is sent, because listeners such as
                // SpokenPanel.RefreshI18n fetch their words anew when it arrives.
                ResourceLoad.CurLang = chosen.Language;
                Saved.Language = chosen.Language;
                Bus.Instance.TriggerEvent(EventDefine.CHANGE_LANGUAGE, chosen.Language);
                break;
        }

        ReFresh();
        Click();
    }

    /// <summary>
    /// Each button needs a direct child Img_Done; a missing one throws.
    /// </summary>
    private void Mark(string button, bool isOn) => Transform.FindDeep(button)!.Find("Img_Done")!.Object.SetActive(isOn);
}
