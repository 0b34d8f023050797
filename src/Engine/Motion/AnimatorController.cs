namespace Engine;

/// <summary>
/// What a figure can do and when it changes from one to the other. The first state is the one to begin with. Figures share it;
/// an <see cref="Animator"/> runs it.
/// </summary>
public sealed class AnimatorController : Asset
{
    /// <summary>The first half of full state names, such as "Base Layer.run".</summary>
    public string Layer = "Base Layer";

    public List<AnimatorParameter> Parameters = [];
    public List<AnimatorState> States = [];

    /// <summary>These may begin in any state but the one they lead to.</summary>
    public List<AnimatorTransition> FromAnywhere = [];

    public IEnumerable<Clip> Clips =>
        States.SelectMany(state => state.Blend.Select(part => part.Clip).Append(state.Clip)).OfType<Clip>().Distinct();

    /// <summary>By its name, or by its full name.</summary>
    public AnimatorState? Find(string state) =>
        States.Find(known => known.Name == state
            || (state.StartsWith(Layer, StringComparison.Ordinal) && state == $"{Layer}.{known.Name}"));

    public AnimatorState? Find(int id) =>
        States.Find(known => Animator.IdOf(known.Name) == id || Animator.IdOf($"{Layer}.{known.Name}") == id);
}

public enum ParameterKind
{
    Bool,
    Whole,
    Number,

    /// <summary>True until a transition has used it.</summary>
    Trigger,
}

[Stored]
public record struct AnimatorParameter(string Name, ParameterKind Kind, float Value = 0);

[Stored]
public sealed class AnimatorState
{
    public string Name = "";
    public Clip? Clip;
    public float Speed = 1;

    /// <summary>A parameter that the speed is multiplied with.</summary>
    public string SpeedBy = "";

    /// <summary>Instead of one clip: several at places, mixed by how near the parameters are to each.</summary>
    public List<BlendPart> Blend = [];

    public string BlendX = "";
    public string BlendY = "";

    /// <summary>The first one whose conditions are met is taken.</summary>
    public List<AnimatorTransition> Transitions = [];

    public List<StateBehaviour> Behaviours = [];

    /// <summary>For the loader.</summary>
    public AnimatorState() { }

    public AnimatorState(string name, Clip? clip, params AnimatorTransition[] transitions)
    {
        Name = name;
        Clip = clip;
        Transitions = [.. transitions];
    }
}

[Stored]
public record struct BlendPart(Clip? Clip, float X, float Y = 0);

[Stored]
public sealed class AnimatorTransition
{
    public string To = "";

    /// <summary>How long both are mixed.</summary>
    public float Seconds = 0.15f;

    /// <summary>Only when this share of the state has passed; 1 is its end. Below 0 at any time.</summary>
    public float After = -1;

    /// <summary>All must be met.</summary>
    public List<Condition> When = [];

    /// <summary>For the loader.</summary>
    public AnimatorTransition() { }

    public AnimatorTransition(string to, params Condition[] when) => (To, When) = (to, [.. when]);

    /// <summary>When the state has come to its end.</summary>
    public static AnimatorTransition AtEnd(string to, params Condition[] when) => new(to, when) { After = 1 };
}

public enum Test
{
    IsTrue,
    IsFalse,
    Above,
    Below,
    Is,
    IsNot,
}

[Stored]
public record struct Condition(string Parameter, Test Test = Test.IsTrue, float Value = 0)
{
    internal readonly bool IsMet(float now) => Test switch
    {
        Test.IsTrue => now != 0,
        Test.IsFalse => now == 0,
        Test.Above => now > Value,
        Test.Below => now < Value,
        Test.Is => now == Value,
        _ => now != Value,
    };
}

/// <summary>Hears when a state begins and ends. Shared by all figures that share the controller.</summary>
public abstract class StateBehaviour : Asset
{
    public virtual void OnEnter(Animator animator, AnimatorState state) { }

    public virtual void OnLeave(Animator animator, AnimatorState state) { }
}
