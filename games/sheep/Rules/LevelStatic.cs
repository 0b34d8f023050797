namespace DuvevorIzozozOV;

/// <summary>The template of a level and the number of its obstacles.</summary>
public sealed class LevelStaticItem : Kit.LevelStaticItem
{
    public string m_preferbName = "";
    public int m_obstacle;

    public string PreferbName => m_preferbName;
    public int Obstacle => m_obstacle;
}

public sealed class StaticPool : StaticPool<LevelStaticItem>;
