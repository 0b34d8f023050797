/*
 * Turns handles, which are mere row numbers in one compiled file, into names that stay the same
 * when the rows move. Of gives the full text with the types that may be made; Split gives only the
 * plain home and name, for looking members up. Signatures come back through the Get methods, which
 * the decoder calls for each part of a type and which lead to Of again. Names made by the compiler
 * are replaced by numbers that belong to one instance, so an instance should serve one member,
 * while the static caches are shared by all.
 */
using System.Collections.Concurrent;
using System.Collections.Immutable;
using System.IO.Hashing;
using System.Reflection.Metadata;
using System.Runtime.InteropServices;
using System.Text;
using Content;

namespace ContentBuilder.Keeping;

/// <summary>A type in a text that means the same wherever it stands in the tables.</summary>
/// <param name="Types">The full names of it, and of those that it may make because it is closed with them.</param>
internal readonly record struct CodeName(string Text, params string[] Types);

/// <summary>Writes out what the tables of a compiled file mean.</summary>
internal sealed class CodeNames(MetadataReader reader) : ISignatureTypeProvider<CodeName, object?>
{
    /// <summary>Most is met again and again.</summary>
    private static readonly ConcurrentDictionary<(MetadataReader, EntityHandle), CodeName> Known = new();
    /// <summary>
    /// Holds plain names without helper numbers, so unlike Known it can keep each result.
    /// </summary>
    private static readonly ConcurrentDictionary<(MetadataReader, EntityHandle), (string, string)> Parts = new();

    private readonly Dictionary<string, string> helpers = [];
    /// <summary>
    /// Counts each meeting with a helper, not just the first, so that Of can tell whether a name
    /// has one in it.
    /// </summary>
    private int helpersMet;

    public static UInt128 Hash(StringBuilder text)
    {
        // Fed chunk by chunk, which spares one long string. The result depends on the characters
        // alone, not on how the builder has split them.
        var hash = new XxHash128();
        foreach (var part in text.GetChunks()) hash.Append(MemoryMarshal.AsBytes(part.Span));
        return hash.GetCurrentHashAsUInt128();
    }

    /// <summary>
    /// Takes only a definition or a reference of a type; other handles fail in the cast. Both give
    /// the same text for the same type, as the assembly is not in it. A nested type stands behind
    /// its outer one with a slash, as in "Space.Outer/Inner", where Type.FullName would have a
    /// plus.
    /// </summary>
    public static string Of(MetadataReader reader, EntityHandle handle)
    {
        var space = default(StringHandle);
        var name = default(StringHandle);
        var outer = default(EntityHandle);
        if (handle.Kind == HandleKind.TypeDefinition)
        {
            var type = reader.GetTypeDefinition((TypeDefinitionHandle)handle);
            space = type.Namespace;
            name = type.Name;
            outer = type.GetDeclaringType();
        }
        else
        {
            var type = reader.GetTypeReference((TypeReferenceHandle)handle);
            space = type.Namespace;
            name = type.Name;
            // Only a nested type has another type as its scope; for others the scope is an
            // assembly or module, and the name ends here.
            if (type.ResolutionScope.Kind == HandleKind.TypeReference) outer = type.ResolutionScope;
        }

        return !outer.IsNil ? $"{Of(reader, outer)}/{reader.GetString(name)}" : space.IsNil ? reader.GetString(name)
            : $"{reader.GetString(space)}.{reader.GetString(name)}";
    }

    public CodeName Of(EntityHandle handle)
    {
        if (Known.TryGetValue((reader, handle), out var known)) return known;
        var before = helpersMet;
        var name = Write(handle);
        // A text with a helper number means something only within this instance. In the shared
        // cache it would bring a foreign number into another member's text, and its hash would
        // depend on what was read first.
        if (helpersMet == before) Known[(reader, handle)] = name;
        return name;
    }

    private CodeName Write(EntityHandle handle)
    {
        switch (handle.Kind)
        {
            case HandleKind.TypeDefinition or HandleKind.TypeReference:
                var name = Of(reader, handle);
                // The text gets the steady name, but Types keeps the real one, by which
                // CodeType.Of finds the type. Anonymous types are written as the names of their
                // properties.
                return new(name.StartsWith("<>f__", StringComparison.Ordinal) ? Inside((TypeDefinitionHandle)handle) : Steady(name), name);
            case HandleKind.TypeSpecification:
                return reader.GetTypeSpecification((TypeSpecificationHandle)handle).DecodeSignature(this, null);
            case HandleKind.StandaloneSignature:
                return GetFunctionPointerType(reader.GetStandaloneSignature((StandaloneSignatureHandle)handle).DecodeMethodSignature(this, null));
            case HandleKind.MethodSpecification:
                var closed = reader.GetMethodSpecification((MethodSpecificationHandle)handle);
                // A generic method may make what it is closed with, be it ours or of a library,
                // hence the true.
                return GetGenericInstantiation(Of(closed.Method), closed.DecodeSignature(this, null), true);
            case HandleKind.MemberReference:
                var member = reader.GetMemberReference((MemberReferenceHandle)handle);
                var home = Of(member.Parent);
                // The first of the types is the home itself and is dropped, since using a member
                // does not make its type; those that it is closed with remain. A field has no
                // signature added.
                return new($"{home.Text}::{Steady(reader.GetString(member.Name))}{(member.GetKind() == MemberReferenceKind.Field ? "" : Write(member.DecodeMethodSignature(this, null)))}", home.Types[1..]);
            case HandleKind.MethodDefinition:
                var method = reader.GetMethodDefinition((MethodDefinitionHandle)handle);
                return new($"{Of(method.GetDeclaringType()).Text}::{Steady(reader.GetString(method.Name))}{Write(method.DecodeSignature(this, null))}");
            default:
                // Other kinds of handle would fail in this cast.
                var field = reader.GetFieldDefinition((FieldDefinitionHandle)handle);
                return new($"{Of(field.GetDeclaringType()).Text}::{Steady(reader.GetString(field.Name))}");
        }
    }

    /// <summary>
    /// A method with a number and a string that returns nothing becomes "(Int32,String) Void". With
    /// this in the text, overloads of one name can be told apart.
    /// </summary>
    public static string Write(MethodSignature<CodeName> signature) =>
        $"({string.Join(',', signature.ParameterTypes.Select(type => type.Text))}) {signature.ReturnType.Text}";

    /// <summary>The type and the name of a method or field.</summary>
    public (string Home, string Name)? Split(EntityHandle handle) => handle.Kind switch
    {
        HandleKind.MethodSpecification => Split(reader.GetMethodSpecification((MethodSpecificationHandle)handle).Method),
        HandleKind.MethodDefinition or HandleKind.FieldDefinition or HandleKind.MemberReference => Parts.GetOrAdd((reader, handle), place => Take(place.Item2)),
        _ => null,
    };

    private (string, string) Take(EntityHandle handle)
    {
        switch (handle.Kind)
        {
            case HandleKind.MethodDefinition:
                var method = reader.GetMethodDefinition((MethodDefinitionHandle)handle);
                return (Of(reader, method.GetDeclaringType()), reader.GetString(method.Name));
            case HandleKind.FieldDefinition:
                var field = reader.GetFieldDefinition((FieldDefinitionHandle)handle);
                return (Of(reader, field.GetDeclaringType()), reader.GetString(field.Name));
            default:
                var member = reader.GetMemberReference((MemberReferenceHandle)handle);
                // The parent may be a closed generic type. Its first entry is the open type under
                // its real name, without arguments, and that is what members are looked up by.
                return (Of(member.Parent).Types[0], reader.GetString(member.Name));
        }
    }

    /// <summary>
    /// Our own marks, patterns of text and names in JSON; others of libraries are for compilers. What a scene is called, and where it is written,
    /// changes nothing in it.
    /// </summary>
    public void AddMarks(StringBuilder text, CustomAttributeHandleCollection marks)
    {
        // The constructor tells of which type a mark is. Its arguments are added as raw bytes, so
        // a change in any of them changes the key.
        foreach (var mark in marks.Select(reader.GetCustomAttribute))
            if (Split(mark.Constructor) is var (home, _) && (CodeType.Of(home) != null || home.StartsWith("System.Text.", StringComparison.Ordinal))
                && home != typeof(SceneAttribute).FullName && home != typeof(ParcelsAttribute).FullName)
                text.Append(home).Append(Convert.ToHexString(reader.GetBlobBytes(mark.Value)));
    }

    public CodeName GetTypeFromDefinition(MetadataReader from, TypeDefinitionHandle handle, byte kind) => Of(handle);
    public CodeName GetTypeFromReference(MetadataReader from, TypeReferenceHandle handle, byte kind) => Of(handle);
    public CodeName GetTypeFromSpecification(MetadataReader from, object? context, TypeSpecificationHandle handle, byte kind) => Of(handle);
    /// <summary>
    /// If the generic type is ours, its arguments are added to the types. With Box ours and List
    /// from a library, Box of List of Toy gives Box and List, but not Toy: the inner List has
    /// already left it out.
    /// </summary>
    public CodeName GetGenericInstantiation(CodeName type, ImmutableArray<CodeName> arguments) =>
        GetGenericInstantiation(type, arguments, CodeType.Of(type.Types[0]) != null);
    /// <summary>
    /// Two marks stand for a parameter of the method, one for a parameter of the type. The empty
    /// name stands for no type, but has to be there, as others read the first entry without asking.
    /// </summary>
    public CodeName GetGenericMethodParameter(object? context, int index) => new($"!!{index}", "");
    public CodeName GetGenericTypeParameter(object? context, int index) => new($"!{index}", "");
    public CodeName GetPrimitiveType(PrimitiveTypeCode type) => new(type.ToString(), "");
    /// <summary>
    /// Arrays, references and pointers change the text but keep the types of their element, so what
    /// it is closed with is not lost.
    /// </summary>
    public CodeName GetSZArrayType(CodeName element) => element with { Text = element.Text + "[]" };
    public CodeName GetArrayType(CodeName element, ArrayShape shape) => element with { Text = $"{element.Text}[{shape.Rank}]" };
    public CodeName GetByReferenceType(CodeName element) => element with { Text = element.Text + "&" };
    public CodeName GetPointerType(CodeName element) => element with { Text = element.Text + "*" };
    public CodeName GetPinnedType(CodeName element) => element;
    public CodeName GetModifiedType(CodeName modifier, CodeName type, bool isRequired) => type;
    public CodeName GetFunctionPointerType(MethodSignature<CodeName> signature) => new(Write(signature), "");

    /// <summary>Collections and delegates of a library only hold what others make.</summary>
    private static CodeName GetGenericInstantiation(CodeName type, ImmutableArray<CodeName> arguments, bool makesThem) =>
        new($"{type.Text}<{string.Join(',', arguments.Select(argument => argument.Text))}>",
            makesThem ? [.. type.Types, .. arguments.SelectMany(argument => argument.Types)] : type.Types);

    /// <summary>What <c>new { ... }</c> holds: as JSON, its names are seen.</summary>
    private string Inside(TypeDefinitionHandle type) =>
        string.Join(' ', reader.GetTypeDefinition(type).GetProperties().Select(property => reader.GetString(reader.GetPropertyDefinition(property).Name)));

    /// <summary>The compiler numbers its helpers, and so their names change with every neighbour. Here they have the numbers in which they were met.</summary>
    private string Steady(string name)
    {
        // The first helper met becomes "<0>", the next "<1>", and one met again keeps its number.
        // The whole name is replaced, outer types included. Names without '<' pass unchanged and
        // are not counted.
        if (!name.Contains('<') || name.StartsWith("<PrivateImplementationDetails>", StringComparison.Ordinal)) return name;
        // Must also count helpers that are known already: their numbers too belong to this
        // instance alone, and Of must not share them.
        helpersMet++;
        return helpers.TryGetValue(name, out var known) ? known : helpers[name] = $"<{helpers.Count}>";
    }
}
