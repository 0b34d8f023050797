namespace Kesh.Lang;

/// <summary>Fills the label on its object from the table of texts.</summary>
public class LangText : Component
{
    private static readonly PerGame<Action<LangText>?> register = new();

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
