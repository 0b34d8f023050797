namespace DaroVova;

/// <summary>
/// What the opponent does in a level: how long he waits between throws, and how many of a hundred hit when he leads or lies behind by so many.
/// </summary>
public sealed class LevelStaticItem : Kit.LevelStaticItem
{
    public float m_aiShotInterval;
    public int m_aiLead4target;
    public int m_aiLead3target;
    public int m_aiLead2target;
    public int m_aiLead1target;
    public int m_aiDrawPlayer;
    public int m_aiFall1target;
    public int m_aiFall2target;
    public int m_aiFall3target;
    public int m_aiFall4target;

    public float AiShotInterval => m_aiShotInterval;
    public int AiLead4target => m_aiLead4target;
    public int AiLead3target => m_aiLead3target;
    public int AiLead2target => m_aiLead2target;
    public int AiLead1target => m_aiLead1target;
    public int AiDrawPlayer => m_aiDrawPlayer;
    public int AiFall1target => m_aiFall1target;
    public int AiFall2target => m_aiFall2target;
    public int AiFall3target => m_aiFall3target;
    public int AiFall4target => m_aiFall4target;
}

public sealed class StaticPool : StaticPool<LevelStaticItem>;
