using System.Collections.Immutable;
using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.PortableExecutable;
using System.Text;

namespace ContentBuilder.Keeping;

/// <summary>A type of ours, as it was compiled.</summary>
internal sealed class CodeType
{
    private static readonly Dictionary<string, CodeType> All = Read();

    /// <summary>
    /// Those of the engine that stored files can hold. Scenes read art, and there is no other way from a name in it to the code that then runs.
    /// </summary>
    public static readonly CodeType[] Nameable = [.. typeof(Component).Assembly.GetTypes().Where(IsNameable).Select(Of).OfType<CodeType>()];

    /// <summary>What decides whether something is made anew has no part in how.</summary>
    private const string Here = $"{nameof(ContentBuilder)}.{nameof(Keeping)}.";

    private readonly TypeDefinitionHandle handle;
    private readonly Lazy<Dictionary<string, CodeMember>> members;
    private readonly Lazy<(UInt128 Key, CodeType? Base, CodeType[] Above, bool HasForeignBase, CodeType[] Needs, int Origins)> form;
    private readonly Lazy<CodeMember[]> calledByOthers;

    private CodeType(PEReader file, MetadataReader reader, TypeDefinitionHandle handle, int origin)
    {
        File = file;
        Reader = reader;
        this.handle = handle;
        Name = CodeNames.Of(reader, handle);
        Origin = origin;
        IsReaderOfNames = Name == "Engine.TypeNames";
        IsStruct = reader.GetTypeDefinition(handle).BaseType is { IsNil: false, Kind: HandleKind.TypeReference } above
            && CodeNames.Of(reader, above) == "System.ValueType";
        members = new(() => reader.GetTypeDefinition(handle).GetMethods().GroupBy(method => reader.GetString(reader.GetMethodDefinition(method).Name))
            .ToDictionary(group => group.Key, group => new CodeMember(this, group.Key, [.. group])));
        form = new(Describe);
        calledByOthers = new(() => [.. Members.Where(IsCalledByOthers)]);
    }

    public PEReader File { get; }
    public MetadataReader Reader { get; }
    public string Name { get; }

    /// <summary>The bit of its assembly.</summary>
    public int Origin { get; }

    /// <summary>That bit, and those of all that it is derived from.</summary>
    public int Origins => form.Value.Origins;

    /// <summary>There is one as soon as somebody looks at it.</summary>
    public bool IsStruct { get; }

    /// <summary>It gives types by the names under which they are stored.</summary>
    public bool IsReaderOfNames { get; }

    public bool IsClass => !IsStruct && !Attributes.HasFlag(TypeAttributes.Interface);
    public bool IsAbstract => IsClass && Attributes.HasFlag(TypeAttributes.Abstract);
    public IReadOnlyCollection<CodeMember> Members => members.Value.Values;

    /// <summary>Changes with its fields and marks, and so with the form in which it is stored.</summary>
    public UInt128 Key => form.Value.Key;

    /// <summary>Its base, and what is inside of it.</summary>
    public IReadOnlyList<CodeType> Needs => form.Value.Needs;

    /// <summary>Overrides of what libraries call.</summary>
    public IReadOnlyList<CodeMember> CalledByOthers => calledByOthers.Value;

    public static CodeType? Of(string name) => All.GetValueOrDefault(name);

    public static CodeType? Of(Type type) => Of((type.IsGenericType ? type.GetGenericTypeDefinition() : type).FullName!.Replace('+', '/'));

    private TypeAttributes Attributes => Reader.GetTypeDefinition(handle).Attributes;

    /// <summary>All methods of that name, its own or those of a base.</summary>
    public CodeMember? Member(string name) => members.Value.GetValueOrDefault(name) ?? (name[0] == '.' ? null : form.Value.Base?.Member(name));

    public CodeMember? Overriding(string name) => members.Value.GetValueOrDefault(name) is { IsVirtual: true } member ? member : null;

    /// <summary>What runs here when that is called. A contract may be kept by a base that does not know it, so there the name is enough.</summary>
    public CodeMember? Overriding(CodeMember call) =>
        Overriding(call.Name) is { } member && (!call.Type.IsClass || call.Type == this || form.Value.Above.Contains(call.Type)) ? member : null;

    private static Dictionary<string, CodeType> Read()
    {
        var types = new Dictionary<string, CodeType>();
        foreach (var (i, assembly) in Code.Assemblies.Index())
        {
            var file = new PEReader(ImmutableArray.Create(System.IO.File.ReadAllBytes(assembly)));
            var reader = file.GetMetadataReader();
            foreach (var type in reader.TypeDefinitions.Select(handle => new CodeType(file, reader, handle, 1 << i))
                .Where(type => !type.Name.StartsWith(Here, StringComparison.Ordinal))) types[type.Name] = type;
        }

        return types;
    }

    private static bool IsNameable(Type type) => type is { IsClass: true, IsAbstract: false } && !type.IsGenericTypeDefinition
        && (type.IsSubclassOf(typeof(Component)) || type.IsSubclassOf(typeof(Asset)) || type.IsDefined(typeof(StoredAttribute), true));

    private bool IsCalledByOthers(CodeMember member) =>
        member.IsVirtual && (!member.IsNew || form.Value.HasForeignBase || member.Name.Contains('.'))
            && !Array.Exists(form.Value.Above, above => above.Overriding(member.Name) is { } other && !above.CalledByOthers.Contains(other));

    private (UInt128, CodeType?, CodeType[], bool, CodeType[], int) Describe()
    {
        var type = Reader.GetTypeDefinition(handle);
        var text = new StringBuilder(Name);
        var names = new CodeNames(Reader);
        var parent = type.BaseType.IsNil ? null : Of(names.Of(type.BaseType).Types[0]);
        var above = new List<CodeType>();
        var hasForeignBase = false;
        if (parent != null) above.AddRange([parent, .. parent.form.Value.Above]);
        foreach (var contract in type.GetInterfaceImplementations())
        {
            if (Of(names.Of(Reader.GetInterfaceImplementation(contract).Interface).Types[0]) is { } known) above.AddRange([known, .. known.form.Value.Above]);
            else hasForeignBase = true;
        }

        var inside = new List<CodeType?> { parent };
        names.AddMarks(text, type.GetCustomAttributes());
        foreach (var field in type.GetFields().Select(Reader.GetFieldDefinition))
        {
            var held = field.DecodeSignature(names, null);
            text.Append('\n').Append(Reader.GetString(field.Name)).Append(' ').Append(held.Text);
            if ((field.Attributes & (FieldAttributes.Public | FieldAttributes.Static)) == FieldAttributes.Public) inside.AddRange(held.Types.Select(Of));
            if (!field.GetDefaultValue().IsNil) text.Append(Convert.ToHexString(Reader.GetBlobBytes(Reader.GetConstant(field.GetDefaultValue()).Value)));
            names.AddMarks(text, field.GetCustomAttributes());
        }

        return (CodeNames.Hash(text), parent, [.. above], hasForeignBase, [.. inside.OfType<CodeType>().Distinct()],
            above.Aggregate(Origin, (sum, other) => sum | other.Origin));
    }
}
