namespace ZaziZideZad;

/// <summary>The points of a level: at the start, to win, and from which on the hero wears each of his suits.</summary>
public sealed class LevelStaticItem : Kit.LevelStaticItem
{
    public int m_initialScore;
    public int m_winScore;
    public int m_suit1Score;
    public int m_suit2Score;
    public int m_suit3Score;
    public int m_suit4Score;
    public int m_suit5Score;
    public int m_suit1Model;
    public int m_suit2Model;
    public int m_suit3Model;
    public int m_suit4Model;
    public int m_suit5Model;

    public int InitialScore => m_initialScore;
    public int WinScore => m_winScore;
    public int Suit1Score => m_suit1Score;
    public int Suit2Score => m_suit2Score;
    public int Suit3Score => m_suit3Score;
    public int Suit4Score => m_suit4Score;
    public int Suit5Score => m_suit5Score;
    public int Suit1Model => m_suit1Model;
    public int Suit2Model => m_suit2Model;
    public int Suit3Model => m_suit3Model;
    public int Suit4Model => m_suit4Model;
    public int Suit5Model => m_suit5Model;
}

public sealed class StaticPool : StaticPool<LevelStaticItem>;
