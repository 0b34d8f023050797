using Zuz.UI;

namespace Zuz.Battle;

/// <summary>What the bars of an actor show as a battle begins.</summary>
public class BattleHudData
{
    public uint id;
    public double hp;
    public double hp_max;
    public float mp;
    public float mp_max;
    public float sp;
    public float sp_max;

    /// <summary>So many lives lie over each other in one bar.</summary>
    public int layerCount;

    public int level;
    public string faction = "";

    /// <summary>Health is counted in thousands.</summary>
    public bool isLargeHp;

    public BattleHudBossHpData bossHpData = new();
}

/// <summary>The stretches of damage that the bar of some bosses counts up.</summary>
public class BattleHudBossHpData
{
    public bool isBoss;
    public List<BossHpData> data = [];

    public void AddData(BossHpData hpData) => data.Add(hpData);

    public bool IsBoss() => isBoss && data.Count > 0;
}

public class BossHpData(double hpStart, double hpEnd)
{
    public double hpStart = hpStart;
    public double hpEnd = hpEnd;
}

public enum AreaType
{
    Area_Up,
    Area_Down,
}

/// <summary>How bars move, and what they show besides.</summary>
public class BattleHudStyle : Asset
{
    /// <summary>Which way bars grow.</summary>
    public enum Direction
    {
        Default,
        Horizontal,
        Vertical,

        /// <summary>They are filled, and keep their size.</summary>
        Fill,
    }

    public SpriteAssets? buffIcons;

    /// <summary>Whole bars a second.</summary>
    public float animatSpeed = 0.5f;

    public float fadeSpeed = 0.5f;

    /// <summary>Lives a second, but never longer than the time.</summary>
    public float bossHpAnimSpeed = 0.5f;

    public float bossHpAnimMaxTime = 1;
    public float bossMpAnimSpeed = 0.5f;
    public float bossMpAnimMaxTime = 1;
    public SceneObject? buffTemplate;

    /// <summary>While the energy is full.</summary>
    public SceneObject? mpEffect;

    public Vector3 mpEffectOffset;

    /// <summary>While little health is left.</summary>
    public SceneObject? hpWarningEffect;

    public float hpWarningMinLimit = 0.3f;
    public Vector3 hpWarningEffectOffset;
    public bool enableHpWarningBlink;
    public float spAnimateMaxLimit = 2;
    public Direction direction = Direction.Horizontal;
}
