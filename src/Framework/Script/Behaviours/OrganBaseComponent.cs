/// <summary>Data that its author wrote for the script of an object.</summary>
[Stored]
public class OrganComponentData
{
    public const string tips = "运行参数";

    /// <summary>What kind of data it is.</summary>
    public string componentType = "Unknown";

    public string data = "";
}

/// <summary>Carries data for the script of its object, and hands on to it what clips say.</summary>
public class OrganBaseComponent : Component
{
    public List<OrganComponentData> componentSet = [];

    public Action<ClipEvent>? NotifyLuaEventHandler;

    /// <summary>For clips, which call it by name.</summary>
    public void NotifyLuaEvent(ClipEvent animationEvent) => NotifyLuaEventHandler?.Invoke(animationEvent);

    /// <summary>For patches.</summary>
    protected override void OnStart() { }
}
