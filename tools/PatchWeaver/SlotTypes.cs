using Mono.Cecil;

namespace PatchWeaver;

/// <summary>The delegate type of a slot and how to call it.</summary>
internal sealed record SlotType(TypeReference Type, MethodReference Invoke);

/// <summary>
/// Finds a delegate type for each signature: Func and Action, or one of our own for each pattern of by-reference parameters.
/// </summary>
internal sealed class SlotTypes(ModuleDefinition module)
{
    private const int MostFuncArguments = 16;

    private readonly Dictionary<string, TypeDefinition> made = [];

    /// <summary>Takes all arguments as a list: generic members share one slot among their types.</summary>
    public SlotType Any { get; } = Close(
        Core(module, "Func`2", 2), [new ArrayType(module.TypeSystem.Object), module.TypeSystem.Object], true, ["", ""], module);

    public SlotType For(MethodDefinition method)
    {
        var types = new List<TypeReference>();
        var kinds = new List<string>();
        if (method.HasThis)
        {
            types.Add(method.DeclaringType);
            kinds.Add(method.DeclaringType.IsValueType ? "In" : "");
        }

        foreach (var parameter in method.Parameters)
        {
            var type = Plain(parameter.ParameterType);
            kinds.Add(type is not ByReferenceType ? "" : parameter.IsOut ? "Out" : parameter.IsIn ? "In" : "Ref");
            types.Add(type is ByReferenceType reference ? Plain(reference.ElementType) : type);
        }

        var returns = Plain(method.ReturnType);
        var hasResult = returns.MetadataType != MetadataType.Void && !method.IsConstructor;
        if (hasResult)
        {
            types.Add(returns);
            kinds.Add("");
        }

        var isSimple = kinds.TrueForAll(kind => kind == "") && types.Count - (hasResult ? 1 : 0) <= MostFuncArguments;
        var open = isSimple ? Core(module, (hasResult ? "Func" : "Action") + (types.Count == 0 ? "" : $"`{types.Count}"), types.Count) : Make(kinds, hasResult);
        return Close(open, types, hasResult, kinds, module);
    }

    /// <summary>Without the marks that some compilers leave on a type.</summary>
    public static TypeReference Plain(TypeReference type) => type is IModifierType modified ? Plain(modified.ElementType) : type;

    /// <summary>A type as it names itself inside its own code.</summary>
    public static TypeReference Self(TypeDefinition type)
    {
        if (!type.HasGenericParameters) return type;
        var self = new GenericInstanceType(type);
        foreach (var parameter in type.GenericParameters) self.GenericArguments.Add(parameter);
        return self;
    }

    private static TypeReference Core(ModuleDefinition module, string name, int arguments)
    {
        var type = new TypeReference("System", name, module, module.TypeSystem.CoreLibrary);
        for (var i = 0; i < arguments; i++) type.GenericParameters.Add(new GenericParameter(type));
        return type;
    }

    private static SlotType Close(TypeReference open, IReadOnlyList<TypeReference> types, bool hasResult, IReadOnlyList<string> kinds, ModuleDefinition module)
    {
        var closed = open;
        if (types.Count > 0)
        {
            var instance = new GenericInstanceType(open);
            foreach (var type in types) instance.GenericArguments.Add(type);
            closed = instance;
        }

        var invoke = new MethodReference("Invoke", hasResult ? open.GenericParameters[^1] : module.TypeSystem.Void, closed) { HasThis = true };
        for (var i = 0; i < types.Count - (hasResult ? 1 : 0); i++)
            invoke.Parameters.Add(new(kinds[i] == "" ? open.GenericParameters[i] : new ByReferenceType(open.GenericParameters[i])));
        return new(closed, invoke);
    }

    private TypeDefinition Make(List<string> kinds, bool hasResult)
    {
        var name = $"__Makeup{string.Concat(kinds.Select(kind => kind == "" ? "Value" : kind))}{(hasResult ? "Func" : "Action")}`{kinds.Count}";
        if (made.TryGetValue(name, out var known)) return known;
        var core = module.TypeSystem.CoreLibrary;
        var type = new TypeDefinition("", name, TypeAttributes.Sealed | TypeAttributes.NotPublic,
            new TypeReference("System", "MulticastDelegate", module, core));
        foreach (var _ in kinds) type.GenericParameters.Add(new GenericParameter(type));

        const MethodAttributes shared = MethodAttributes.Public | MethodAttributes.HideBySig;
        var constructor = new MethodDefinition(
            ".ctor", shared | MethodAttributes.SpecialName | MethodAttributes.RTSpecialName,
                module.TypeSystem.Void) { ImplAttributes = MethodImplAttributes.Runtime };
        constructor.Parameters.Add(new(module.TypeSystem.Object));
        constructor.Parameters.Add(new(module.TypeSystem.IntPtr));
        type.Methods.Add(constructor);

        var invoke = new MethodDefinition(
            "Invoke", shared | MethodAttributes.Virtual | MethodAttributes.NewSlot, hasResult ? type.GenericParameters[^1] : module.TypeSystem.Void)
            { ImplAttributes = MethodImplAttributes.Runtime };
        for (var i = 0; i < kinds.Count - (hasResult ? 1 : 0); i++)
        {
            var parameter = type.GenericParameters[i];
            var attributes = kinds[i] switch { "Out" => ParameterAttributes.Out, "In" => ParameterAttributes.In, _ => ParameterAttributes.None };
            invoke.Parameters.Add(new($"value{i}", attributes, kinds[i] == "" ? parameter : new ByReferenceType(parameter)));
        }

        type.Methods.Add(invoke);
        module.Types.Add(type);
        return made[name] = type;
    }
}
