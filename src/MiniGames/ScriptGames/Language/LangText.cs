namespace Kesh.Lang;

/// <summary>Fills the label on its object from the table of texts.</summary>
public class LangText : Component
{
    /// <summary>The labels of a level are there before its script can call <see cref="LanguageMgr.Init"/>.</summary>
    private static readonly PerGame<Action<LangText>?> register = new(() => LanguageMgr.Register);

    public static Action<LangText>? regist_action
    {
        get => register.Value;
        set => register.Value = value;
    }

    public string key = "";

    public bool IsValid() => Get<Text>() is not null || Get<TextRenderer>() is not null;

    protected override void OnCreate()
    {
        if (IsValid()) regist_action?.Invoke(this);
        else Log.Error($"{this} has no label to fill.", this);
    }
}
