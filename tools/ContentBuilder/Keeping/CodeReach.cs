using System.Reflection;
using System.Runtime.InteropServices;

namespace ContentBuilder.Keeping;

/// <summary>What could run once some methods do.</summary>
internal sealed class CodeReach
{
    private readonly CodeReach? below;
    private readonly HashSet<CodeMember> reached = [];
    private readonly HashSet<CodeType> made = [];
    private readonly HashSet<string> called = [];
    private readonly Stack<CodeMember> waiting = [];

    /// <param name="below">Runs too, but is not counted again.</param>
    public CodeReach(CodeReach? below, IEnumerable<MemberInfo> starts)
    {
        this.below = below;
        foreach (var start in starts)
        {
            if (CodeType.Of(start as Type ?? start.DeclaringType!) is not { } type) continue;
            if (start is Type) ReachAll(type);
            else Reach(type.Member(start.Name));
            if (start is ConstructorInfo) Make(type);
        }

        while (waiting.TryPop(out var member))
        {
            foreach (var other in member.Uses) Reach(other);
            foreach (var type in member.Makes) Make(type);
            foreach (var type in member.Shows) ReachAll(type);
            foreach (var name in member.Calls) Call(name);
        }
    }

    public string Key
    {
        get
        {
            var parts = reached.Select(member => member.Key).Concat(made.Select(type => type.Key)).Order().ToArray();
            return $"{Hash128.Of(MemoryMarshal.AsBytes(parts.AsSpan()))}";
        }
    }

    /// <summary>A bit for each assembly that has a say in this.</summary>
    public int Origins => reached.Aggregate(0, (sum, member) => sum | member.Origins) | made.Aggregate(0, (sum, type) => sum | type.Origins);

    public IEnumerable<string> Names => reached.Select(member => $"{member.Type.Name}::{member.Name}");

    private void Reach(CodeMember? member)
    {
        if (member == null || below?.reached.Contains(member) == true || !reached.Add(member)) return;
        waiting.Push(member);
        Reach(member.Type.Member(".cctor"));
    }

    private void ReachAll(CodeType type)
    {
        Make(type);
        foreach (var member in type.Members) Reach(member);
    }

    /// <summary>There may be one of these, so whoever calls a method that it overrides calls it.</summary>
    private void Make(CodeType type)
    {
        if (below?.made.Contains(type) == true || !made.Add(type)) return;
        Reach(type.Member(".ctor"));
        foreach (var member in type.CalledByOthers) Reach(member);
        foreach (var name in called) Reach(type.Overriding(name));
        foreach (var name in below?.called ?? []) Reach(type.Overriding(name));
        foreach (var other in type.Needs) Make(other);
    }

    private void Call(string name)
    {
        if (below?.called.Contains(name) == true || !called.Add(name)) return;
        // Whatever is reached meanwhile waits, but types may be made.
        foreach (var type in made.ToArray()) Reach(type.Overriding(name));
        foreach (var type in below?.made ?? []) Reach(type.Overriding(name));
    }
}
