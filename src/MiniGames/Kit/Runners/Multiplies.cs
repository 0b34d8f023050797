namespace Kit;

/// <summary>A gate in the way of a crowd: so many come out of it for each one that goes in.</summary>
public abstract class Multiplies : CrowdTouch
{
    public int SplitNum = 1;
    public TextRenderer text = null!;

    /// <summary>Several gates with the same one multiply each member only once.</summary>
    protected virtual Component Group => this;

    /// <summary>The side that it serves.</summary>
    protected virtual int Side => 0;

    protected internal override void OnTouch(CrowdMember member)
    {
        if (member.Side == Side && member is Fighter fighter) fighter.Multiply(SplitNum - 1, Group);
    }

    protected override void OnStart() => text.Text = $"X{SplitNum}";
}
