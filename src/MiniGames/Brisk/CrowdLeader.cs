namespace Brisk;

/// <summary>A crowd with a number and an age.</summary>
public interface IAgingCrowd
{
    int Count { get; }
    float Years { get; set; }

    void AddPeople(int Num);
    void SubPeople(int Num);
}

/// <summary>Leads such a crowd along a track.</summary>
public abstract class CrowdLeader<T> : Leader<T>, IAgingCrowd where T : Fighter
{
    /// <summary>From this each member is copied; it never joins them.</summary>
    public SceneObject PlayerPrefab { get; private set; } = null!;

    public SceneObject HuaGui => Track.Object;
    public List<T> BeLedActors => Members;
    public int Count => Members.Count;
    public bool bTouched => IsTouched;

    public bool bCanMove { get => CanRun; set => CanRun = value; }

    public bool bHorizontal { get => CanSteer; set => CanSteer = value; }

    public float SpeedX { get => SteerSpeed; set => SteerSpeed = value; }

    public float SpeedZ { get => RunSpeed; set => RunSpeed = value; }

    public float StartYears;

    /// <summary>Younger than nothing they are gone.</summary>
    public abstract float Years { get; set; }

    public void AddPeople(int Num)
    {
        for (var i = 0; i < Num; i++) SpawnActor();
    }

    /// <summary>Taking all of them is a loss.</summary>
    public abstract void SubPeople(int Num);

    public abstract void SpawnActor();

    protected void Begin(SceneObject member, Transform level)
    {
        PlayerPrefab = World.Instantiate(member, level);
        PlayerPrefab.SetActive(false);
        Track = World.Create("HuaGui", level).Transform;
        Transform.SetParent(Track);
        // What gates and traps notice.
        var shape = Object.Add<CapsuleCollider>();
        shape.IsTrigger = true;
        shape.Offset = Vector3.UnitY;
    }
}
