using Zuz.Common;

namespace ZaziZideZad;

/// <summary>Over her head: how lovely she is, and from where on that is enough.</summary>
public sealed class HpBar : Component
{
    private const float Width = 196;

    /// <summary>What each state is called: its key among the client's texts, and a word for whoever has none.</summary>
    private static readonly (int Key, string Word)[] Names = [(310225, "蓬头垢面"), (310226, "邋里邋遢"), (310227, "亭亭玉立"), (310228, "貌美如花"), (310229, "美若天仙")];

    public Image hpBar = null!;
    public Text hpText = null!;

    /// <summary>Marks the score that wins.</summary>
    public Image tar = null!;

    public Sprite imange1 = null!;
    public Sprite imange2 = null!;
    public Sprite imange3 = null!;
    public Sprite imange4 = null!;
    public Sprite imange5 = null!;

    public Rectangle Rectangle => (Rectangle)Transform;

    public void SetupHp(float currentHp, float maxHp, int curCleanLayer)
    {
        hpBar.Fill = Math.Clamp(currentHp / maxHp, 0, 1);
        hpBar.Sprite = curCleanLayer switch { 1 => imange1, 2 => imange2, 3 => imange3, 4 => imange4, _ => imange5 };
        var (key, word) = Names[curCleanLayer - 1];
        LangToText(key, word);
    }

    public void LangToText(int ID, string des)
    {
        var text = GameSchemeProxy.Lang.Get(ID);
        hpText.Content = string.IsNullOrEmpty(text) ? des : text;
    }

    public void setTarget(float currentTar, float maxHh) => tar.Rectangle.AnchoredPosition = new(Math.Clamp(currentTar / maxHh, 0, 1) * Width - Width / 2, 0);
}
