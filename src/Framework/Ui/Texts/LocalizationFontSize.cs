namespace Zuz.UI;

/// <summary>Tells scripts how large the letters are in each language.</summary>
public class LocalizationFontSize : Component
{
    public enum LangKey
    {
        ZH = 1,
        EN,
        FA,
        IND,
        PI,
        VI,
        TH,
        PO,
        KO,
        FR,
        DE,
        MA,
    }

    public List<Script> scripts = [];

    [Stored]
    public class Script
    {
        public LangKey langKey = LangKey.EN;
        public int fontSize = 30;

        public LangKey GetLangKey() => langKey;
    }
}
