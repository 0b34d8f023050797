namespace RazoRadidEnter;

/// <summary>The coins of the player, and how he comes by them: whoever he beats leaves some.</summary>
public sealed class CurrencyMgr : Manager<CurrencyMgr>
{
    /// <summary>For one help before a fight. Who has less pays with a star.</summary>
    public const int HelpPrice = 200;

    private const int Reward = 50, BossReward = 250;
    private const string SavedAs = "CURRENT_NAME";

    private readonly HashSet<EnemyItemView> paid = [];
    private BigNumber m_currentGold = new(0);
    private bool owesCoins;

    public BigNumber CurrentGold => m_currentGold;

    /// <summary>In this fight.</summary>
    public int Earned { get; private set; }

    /// <summary>Where the last coins came from.</summary>
    public Vector3 Source { get; private set; }

    /// <summary>A help was taken without coins.</summary>
    public bool OwesStar { get; private set; }

    public bool CanPayHelp => IsCanMinusGold(new(HelpPrice));

    public void Init()
    {
        m_currentGold = new(SavedAs, 0);
        Hear(SendType.EnemyDeath, OnEnemyDeath);
        Hear(SendType.BeforeBattleBonus, _ => (OwesStar, owesCoins) = (!CanPayHelp, CanPayHelp));
        // Whoever leaves before the bell has had no help.
        Hear(SendType.GameBattleStart, _ =>
        {
            if (owesCoins) MinusGold(new(HelpPrice));
        });
        GoldChange();
    }

    public void AddGold(BigNumber addGold)
    {
        if (!addGold.IsBiggerAndNotEquals(new(0))) return;
        CountAnew();
        m_currentGold.Add(addGold);
        GoldChange();
    }

    public bool IsCanMinusGold(BigNumber minusGold) => m_currentGold.IsBiggerThan(minusGold);

    /// <summary>False when there is not enough.</summary>
    public bool MinusGold(BigNumber minusGold)
    {
        CountAnew();
        if (!IsCanMinusGold(minusGold)) return false;
        m_currentGold.Minus(minusGold);
        GoldChange();
        return true;
    }

    public void GoldChange() => Send.SendMsg(SendType.GoldChange);

    /// <summary>The player may have earned or spent some in another window.</summary>
    private void CountAnew()
    {
        World.Current.Device.Preferences.Refresh();
        m_currentGold = new(SavedAs, 0);
    }

    private void OnEnemyDeath(object[] values)
    {
        foreach (var enemy in EnemyMgr.Instance.EnemyItemViewList)
        {
            if (enemy.State != RoleState.Die || !paid.Add(enemy)) continue;
            var reward = enemy is EnemyBossItemView ? BossReward : Reward;
            Source = enemy.BodyTR.Position;
            Earned += reward;
            AddGold(new(reward));
        }
    }
}
