namespace Zuz.Common;

/// <summary>Asks the scripts for texts. They set the handlers; until then nobody answers.</summary>
public static class GameSchemeProxy
{
    /// <summary>Takes the number of a text, and perhaps a language and what to say instead.</summary>
    public static Func<int, string?, string?, string?>? OnGetLang;

    public static Func<string?>? OnGetUseLang;
    public static Action<SceneObject>? OnTranslateGameObject;
    public static Action<SceneObject>? OnSetFontSize;

    [NotPatchable]
    public static class Lang
    {
        /// <param name="lang">By default the player's.</param>
        public static string? Get(int key, string? lang = null, string? defaultString = null) => OnGetLang?.Invoke(key, lang, defaultString);

        /// <summary>The code of the language to show.</summary>
        public static string? GetUseLang() => OnGetUseLang?.Invoke();
    }

    [NotPatchable]
    public static class LangUtil
    {
        public static void TranslateGameObject(SceneObject obj) => OnTranslateGameObject?.Invoke(obj);

        public static void SetFontSize(SceneObject obj) => OnSetFontSize?.Invoke(obj);
    }
}
