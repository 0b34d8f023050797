namespace Zuz.UI;

/// <summary>Gives the text beside it a font, when it is told to.</summary>
public class SetText : Component
{
    public Font? m_Font;
    public Text? m_Text;

    public void SetTextFont()
    {
        m_Text = Object.Get<Text>();
        if (m_Text != null) m_Text.Font = m_Font;
    }
}
