using Zuz.Common;

namespace Kesh.MiniGameBase;

/// <summary>Shows a text of the client's own table on the label of its object.</summary>
public class LangToText : Component
{
    public int ID;

    [NotStored] public Text? s_text;

    protected override void OnStart()
    {
        s_text = Get<Text>();
        var text = GameSchemeProxy.Lang.Get(ID, GameSchemeProxy.Lang.GetUseLang(), "");
        if (text == "") return;
        Log.Debug($"Lang@{ID}@{text}");
        if (s_text != null) s_text.Content = text ?? "";
        else if (Get<TextRenderer>() is { } sign) sign.Text = text ?? "";
    }
}
