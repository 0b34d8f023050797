namespace DiviveZeri.Doderezorar;

/// <summary>The moves that a level allows, and its colours, written without "#".</summary>
public sealed class LevelStaticItem : Kit.LevelStaticItem
{
    public int m_step;
    public string m_playerColor = "";
    public string m_wallColor = "";
    public string m_bgBaseColor = "";
    public string m_bgSpeColor = "";

    public int Step => m_step;
    public string PlayerColor => m_playerColor;
    public string WallColor => m_wallColor;
    public string BgBaseColor => m_bgBaseColor;
    public string BgSpeColor => m_bgSpeColor;
}

public sealed class StaticPool : StaticPool<LevelStaticItem>;
