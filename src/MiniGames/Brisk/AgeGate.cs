namespace Brisk;

/// <summary>A gate with a number, which changes how many a crowd are, or how old.</summary>
public abstract class AgeGate<TCrowd, TKind> : Gate<TCrowd> where TCrowd : Component, IAgingCrowd where TKind : struct, Enum
{
    /// <summary>What is counted, and how many of it make a year.</summary>
    private static readonly (string Unit, float InAYear)[] Units = [("人", 0), ("天", 365), ("周", 52), ("月", 12), ("年", 1)];

    public TKind DoorType;
    public int DeltaNum = 1;
    public TextRenderer text = null!;

    public override bool IsGood => Sum.IsGood;

    public bool CountsPeople => Unit == 0;

    protected abstract GateSum Sum { get; }

    /// <summary>People, days, weeks, months, years.</summary>
    protected abstract int Unit { get; }

    /// <summary>By which word people are counted.</summary>
    protected virtual string PeopleWord => Units[0].Unit;

    protected string UnitWord => Brisk.Units.Say(World, CountsPeople ? PeopleWord : Units[Unit].Unit);

    public void Init(TKind inDoorType, int Num) => (DoorType, DeltaNum) = (inDoorType, Num);

    /// <summary>What a crowd gains by it.</summary>
    public (float People, float Years) Gain(IAgingCrowd crowd) => CountsPeople ? (Sum.Of(crowd.Count), 0) : (0, Sum.Of(crowd.Years) / Units[Unit].InAYear);

    protected override void OnTake(TCrowd crowd)
    {
        var (people, years) = Gain(crowd);
        if (!CountsPeople) crowd.Years += years;
        else if (people > 0) crowd.AddPeople((int)people);
        else crowd.SubPeople((int)-people);
    }
}
