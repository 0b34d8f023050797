namespace Zuz.Script;

/// <summary>A method with texts that a <see cref="TaskTree"/> may call.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class TaskAttribute : Attribute;

/// <summary>
/// Lets an object do one thing after another. A task is a method of its components with its texts, such as "L move 3". It is called
/// in each frame until somebody has said how it ended; one that fails makes the tree begin anew.
/// </summary>
public class TaskTree : Component
{
    public List<string> Tasks = [];
    public bool Repeats;

    /// <summary>The task at hand; as many as there are when all is done.</summary>
    [NotStored]
    public int Step;

    /// <summary>The tree whose task was called last.</summary>
    public static TaskTree? Current { get; private set; }

    public void Succeed() => Step = Repeats && Step + 1 >= Tasks.Count ? 0 : Step + 1;

    public void Fail() => Step = 0;

    protected override void OnUpdate()
    {
        if (Step >= Tasks.Count) return;
        Current = this;
        object[] words = Tasks[Step].Split(' ');
        foreach (var part in Object.Components)
        {
            var method = part.GetType().GetMethod((string)words[0], [.. words.Skip(1).Select(_ => typeof(string))]);
            if (method is null || !method.IsDefined(typeof(TaskAttribute), true)) continue;
            method.Invoke(part, words[1..]);
            return;
        }

        Log.Warn($"{Name} has no task '{Tasks[Step]}'.", this);
        Succeed();
    }

    protected override void OnDestroy()
    {
        if (ReferenceEquals(Current, this)) Current = null;
    }
}
