namespace Zuz.UI;

/// <summary>Tells scripts which text belongs here.</summary>
public class LocalizationText : Component
{
    public int TextKey;
}
