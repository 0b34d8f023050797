using System.Reflection;
using System.Runtime.InteropServices;

namespace ContentBuilder.Keeping;

/// <summary>What could run once some methods do.</summary>
internal sealed class CodeReach
{
    private static readonly CodeType World = CodeType.Of(typeof(World))!;

    private readonly CodeReach? below;
    private readonly HashSet<CodeMember> reached = [];
    private readonly HashSet<CodeType> made = [];
    private readonly HashSet<CodeMember> called = [];

    /// <summary>What would run if there were one of these.</summary>
    private readonly Dictionary<CodeType, HashSet<CodeMember>> unmade = [];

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
            if (member.Type.IsReaderOfNames)
                foreach (var type in CodeType.Nameable) Make(type);
            foreach (var other in member.Uses) Reach(other);
            foreach (var type in member.Makes) Make(type);
            foreach (var type in member.Shows) ReachAll(type);
            foreach (var call in member.Calls) Call(call);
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
        if (member == null || below?.reached.Contains(member) == true || reached.Contains(member)) return;
        if (Missing(member) is { } type)
        {
            if (!unmade.TryGetValue(type, out var members)) unmade[type] = members = [];
            members.Add(member);
            return;
        }

        reached.Add(member);
        waiting.Push(member);
        Reach(member.Type.Member(".cctor"));
    }

    /// <summary>Of what it can't run without: nearly all of the engine needs a world, and hardly any scene makes one.</summary>
    private CodeType? Missing(CodeMember member) =>
        member.NeedsObject && !IsMade(member.Type) ? member.Type : member.NeedsWorld && !IsMade(World) ? World : null;

    private bool IsMade(CodeType type) => made.Contains(type) || below?.made.Contains(type) == true;

    private void ReachAll(CodeType type)
    {
        Make(type);
        // Nothing is just an abstract type: what it can do is found with those that are derived from it.
        foreach (var member in type.Members)
            if (!type.IsAbstract || !member.NeedsObject) Reach(member);
    }

    /// <summary>There may be one of these, so whoever calls a method that it overrides calls it.</summary>
    private void Make(CodeType type)
    {
        if (IsMade(type)) return;
        made.Add(type);
        Reach(type.Member(".ctor"));
        foreach (var member in type.CalledByOthers) Reach(member);
        foreach (var call in called) Reach(type.Overriding(call));
        foreach (var call in below?.called ?? []) Reach(type.Overriding(call));
        foreach (var other in type.Needs) Make(other);
        foreach (var member in unmade.GetValueOrDefault(type) ?? []) Reach(member);
        foreach (var member in below?.unmade.GetValueOrDefault(type) ?? []) Reach(member);
    }

    private void Call(CodeMember call)
    {
        if (below?.called.Contains(call) == true || !called.Add(call)) return;
        // Whatever is reached meanwhile waits, but types may be made.
        foreach (var type in made.ToArray()) Reach(type.Overriding(call));
        foreach (var type in below?.made ?? []) Reach(type.Overriding(call));
    }
}
