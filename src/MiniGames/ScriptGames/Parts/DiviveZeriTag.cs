namespace Kesh.MiniGameBase;

[Stored]
public class DiviveZeriTagObject
{
    public SceneObject? Object;
    public string Tag = "";
}

/// <summary>Tags objects of a template when it comes to life, and is gone.</summary>
public class DiviveZeriTag : Component
{
    public List<DiviveZeriTagObject> mObjects = [];

    protected override void OnCreate()
    {
        foreach (var entry in mObjects)
            if (entry.Object != null) entry.Object.Tag = entry.Tag;
        Destroy();
    }
}
