namespace Kit;

/// <summary>One of a crowd that has foes: where two sides meet, one of each falls. Gates can make several of it.</summary>
public abstract class Fighter : CrowdMember
{
    /// <summary>What has multiplied it already. Its copies know that too.</summary>
    public List<Component> Multiplied = [];

    [field: NotStored] public bool IsAlive { get; protected set; } = true;

    /// <summary>It is gone for the others, however that looks.</summary>
    public abstract void Fall();

    /// <summary>Copies of it stand about it.</summary>
    /// <param name="by">Never again by this.</param>
    public void Multiply(int copies, Component by)
    {
        if (Multiplied.Contains(by)) return;
        Multiplied.Add(by);
        for (var i = 0; i < copies; i++) Copy();
    }

    /// <summary>One more of it, close by.</summary>
    public Fighter Copy()
    {
        var place = Transform.Position + new Vector3(World.Dice.Range(-Radius, Radius), 0, World.Dice.Range(0, Radius));
        var copy = World.Instantiate(Object, place, Transform.Rotation, Transform.Parent).Get<Fighter>()!;
        copy.Speed = Speed;
        OnCopied(copy);
        copy.Transform.Position = place;
        return copy;
    }

    protected virtual void OnCopied(Fighter copy) { }

    protected internal override void OnMeet(CrowdMember other)
    {
        if (!IsAlive || other is not Fighter { IsAlive: true } foe || foe.Side == Side) return;
        Fall();
        foe.Fall();
    }
}
