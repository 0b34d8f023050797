namespace PartsRace;

public enum CollectableType
{
    Frame = 1,
    Wheels,
    Engine,
    Body,
    WaterPropeller,
    WaterSkis,
    SnowTracks,
    SnowPlough,
}

public sealed class LevelStaticItem : Kit.LevelStaticItem
{
    public string m_lv = "";
    public int m_aiSpeed;
    public int m_aiCollectPro;
    public int m_aiAvoidPro;
    public string m_cameraColor = "";
    public string m_fogColor = "";
    public int m_difficulty;
    public int m_aiAction;

    /// <summary>The name of its template.</summary>
    public string Lv => m_lv;

    /// <summary>The rival's speed, in hundredths of the player's.</summary>
    public int AiSpeed => m_aiSpeed;

    /// <summary>In how many of a hundred cases he goes for what he sees.</summary>
    public int AiCollectPro => m_aiCollectPro;

    /// <summary>In how many he swerves.</summary>
    public int AiAvoidPro => m_aiAvoidPro;

    public string CameraColor => m_cameraColor;
    public string FogColor => m_fogColor;
    public int Difficulty => m_difficulty;

    /// <summary>0: he neither catches up nor waits.</summary>
    public int AiAction => m_aiAction;
}

public sealed class PartStaticItem : Kit.LevelStaticItem
{
    public int m_lv;
    public int m_type;
    public int m_uiSpeed;
    public int m_actualSpeed;
    public string m_model = "";
    public int m_priority;

    /// <summary>How good it is, from 1 on.</summary>
    public int Lv => m_lv;

    /// <summary>Its <see cref="CollectableType"/>.</summary>
    public int Type => m_type;

    public int UiSpeed => m_uiSpeed;
    public int ActualSpeed => m_actualSpeed;

    /// <summary>The template that flies off when it is lost.</summary>
    public string Model => m_model;

    /// <summary>What has most of it falls off first.</summary>
    public int Priority => m_priority;

    internal CollectableType Kind => (CollectableType)m_type;
}

/// <summary>Has the tables of levels and parts.</summary>
public sealed class StaticPool : StaticPool<LevelStaticItem>
{
    public TextAsset mPartObj = null!;

    public static LevelStatic<PartStaticItem> Parts => Get<LevelStatic<PartStaticItem>>();

    protected override void OnCreate()
    {
        base.OnCreate();
        Register(new LevelStatic<PartStaticItem>(mPartObj.Bytes));
    }
}

/// <summary>What a runner holds: one part of each kind, and two wheels.</summary>
public sealed class PlayerCollectableData
{
    /// <summary>The first one is the front wheel.</summary>
    public List<PartStaticItem> wheels { get; } = [];

    /// <summary>All others by their kind.</summary>
    private readonly SortedDictionary<CollectableType, PartStaticItem> slots = [];

    public PartStaticItem? frame => slots.GetValueOrDefault(CollectableType.Frame);
    public PartStaticItem? engine => slots.GetValueOrDefault(CollectableType.Engine);
    public PartStaticItem? body => slots.GetValueOrDefault(CollectableType.Body);
    public PartStaticItem? waterPropeller => slots.GetValueOrDefault(CollectableType.WaterPropeller);
    public PartStaticItem? waterSkis => slots.GetValueOrDefault(CollectableType.WaterSkis);
    public PartStaticItem? snowTracks => slots.GetValueOrDefault(CollectableType.SnowTracks);
    public PartStaticItem? snowPlough => slots.GetValueOrDefault(CollectableType.SnowPlough);

    private IEnumerable<PartStaticItem> All => wheels.Concat(slots.Values);

    /// <summary>What can fall off.</summary>
    private IEnumerable<PartStaticItem> Loose => slots.Values.Where(static part => part.Kind <= CollectableType.Body).Concat(wheels);

    /// <summary>Whether it has become the front wheel.</summary>
    public bool UpdateData(PartStaticItem part)
    {
        if (part.Kind == CollectableType.Wheels) return UpdateWheel(part);
        if (!Enum.IsDefined(part.Kind)) Log.Error($"part type:{part.Type}没有对应的数据");
        else slots[part.Kind] = part;
        return false;
    }

    /// <summary>The worse one of two makes room for a third.</summary>
    public bool UpdateWheel(PartStaticItem wheel)
    {
        if (wheels.Count < 2)
        {
            wheels.Add(wheel);
            return wheels.Count == 1;
        }

        var place = wheels[1].Lv < wheels[0].Lv ? 1 : 0;
        wheels[place] = wheel;
        return place == 0;
    }

    public int GetActualSpeed() => All.Sum(static part => part.ActualSpeed);

    public int GetUISpeed() => All.Sum(static part => part.UiSpeed);

    public bool CheckIsUpWater() => waterSkis is not null;

    public bool CheckIsHaveBody() => body is not null;

    public bool CheckIsEmpty() => wheels.Count + slots.Count == 0;

    /// <summary>Holds no more than so many, gear for water and snow apart.</summary>
    public bool CheckByCount(int count) => count >= Loose.Count();

    public List<PartStaticItem> GetByType(int kind) => kind == (int)CollectableType.Wheels ? wheels : slots.TryGetValue((CollectableType)kind, out var part)
        ? [part] : [];

    /// <summary>After a knock: most of it, at least one part. Nothing when there was none.</summary>
    public List<PartStaticItem>? OnDropParts(Dice dice)
    {
        var loose = Loose.OrderByDescending(static part => part.Priority).ToList();
        if (loose.Count == 0) return null;
        var count = dice.Range(Math.Max(1, loose.Count - 2), loose.Count + 1);
        Log.Info($"掉落个数:{count}");
        loose.RemoveRange(count, loose.Count - count);
        foreach (var part in loose)
            if (part.Kind == CollectableType.Wheels) wheels.RemoveAt(0);
            else slots.Remove(part.Kind);
        return loose;
    }

    public void OnDelWater() => Remove(CollectableType.WaterPropeller, CollectableType.WaterSkis);

    public void OnDelSnow() => Remove(CollectableType.SnowTracks, CollectableType.SnowPlough);

    public void OnReset()
    {
        wheels.Clear();
        slots.Clear();
    }

    private void Remove(params ReadOnlySpan<CollectableType> kinds)
    {
        foreach (var kind in kinds) slots.Remove(kind);
    }
}

/// <summary>The same on a runner.</summary>
public sealed class PlayerCollectable : Component
{
    public PlayerCollectableData CollectableData { get; } = new();

    public bool OnTriggerCollectable(PartStaticItem part) => CollectableData.UpdateData(part);

    public int GetActualSpeed() => CollectableData.GetActualSpeed();

    public int GetUISpeed() => CollectableData.GetUISpeed();

    public bool CheckIsUpWater() => CollectableData.CheckIsUpWater();

    public bool CheckIsHaveBody() => CollectableData.CheckIsHaveBody();

    public bool CheckIsEmpty() => CollectableData.CheckIsEmpty();

    public bool CheckByCount(int count) => CollectableData.CheckByCount(count);

    public List<PartStaticItem> GetByType(int kind) => CollectableData.GetByType(kind);

    public List<PartStaticItem>? OnDropParts() => CollectableData.OnDropParts(World.Dice);

    public void OnDelWater() => CollectableData.OnDelWater();

    public void OnDelSnow() => CollectableData.OnDelSnow();

    public void OnReset() => CollectableData.OnReset();
}

/// <summary>A part that lies on the road. It shows whether it is better than what the player has.</summary>
public sealed class Collectable : Landmark<Player>
{
    /// <summary>Its line in the table of parts.</summary>
    public int configId;

    [Stored] private string partName = "";

    private SceneObject upgrade = null!, downgrade = null!;

    /// <summary>Which body it is.</summary>
    public string PartName
    {
        get => partName;
        set => partName = value;
    }

    [field: NotStored] public PartStaticItem StaticItem { get; private set; } = null!;

    /// <param name="inventory">That of the player, whoever took something.</param>
    public void CheckParticleEffect(PlayerCollectable inventory)
    {
        var held = inventory.GetByType(StaticItem.Type);
        var isBetter = held.Count == 0 || StaticItem.Kind == CollectableType.Wheels && held.Count < 2 || held.Exists(part => part.Lv < StaticItem.Lv);
        upgrade.SetActive(isBetter);
        downgrade.SetActive(!isBetter && held.Exists(part => part.Lv > StaticItem.Lv));
    }

    protected override void OnReach(Player runner)
    {
        runner.OnTriggerCollectable(this);
        Object.SetActive(false);
    }

    protected override void OnCreate()
    {
        StaticItem = StaticPool.Parts.GetByKey(configId)!;
        upgrade = Transform.Find("Upgrade")!.Object;
        downgrade = Transform.Find("Downgrade")!.Object;
        downgrade.SetActive(false);
        EventManager.Instance.AddListener<PlayerCollectable>(EventDefine.TriggerCollectable, CheckParticleEffect);
    }
}
