namespace Zuz.UI;

/// <summary>Sets a text whose lines do not break between words.</summary>
public class EnglishWrapText : Component
{
    private const char Space = ' ', FirmSpace = '\u00A0';

    public void SetWarpText(string temp_content)
    {
        if (Object.Get<Text>() is var text && text != null) text.Content = temp_content.Replace(Space, FirmSpace);
    }
}
