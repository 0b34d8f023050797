using Mono.Cecil;
using Mono.Cecil.Cil;
using Mono.Cecil.Rocks;

namespace PatchWeaver;

/// <summary>
/// Gives every method of a module a static slot that it looks into first: holds it a delegate, that one runs in its place.
/// Constructors run first and call theirs at the end. Overrides get a companion through which a patch can call the base method.
/// </summary>
internal sealed class Weaver(ModuleDefinition module)
{
    public const string SlotClass = "__MakeupSlots";
    private const string BasePrefix = "__Base_";
    private static readonly string[] ExcludedBy = ["NotPatchableAttribute", "NotForScriptsAttribute"];
    private const int HiddenLine = 0xfeefee;

    /// <summary>A class of their own: fields in the patched class would run its static initialisers too early.</summary>
    private readonly TypeDefinition slots = new(
        "", SlotClass, TypeAttributes.Abstract | TypeAttributes.Sealed | TypeAttributes.NotPublic | TypeAttributes.BeforeFieldInit, module.TypeSystem.Object);

    private readonly SlotTypes slotTypes = new(module);

    public void Run()
    {
        new Inheritance(module, CanPatch, CanPatch).Run();
        foreach (var type in module.GetAllTypes().Where(CanPatch).ToArray())
        {
            var counts = new Dictionary<string, int>();
            var hidden = type.Properties.Where(IsExcluded).SelectMany(property => (MethodDefinition[])[property.GetMethod, property.SetMethod]).ToHashSet();
            foreach (var method in type.Methods.ToArray())
            {
                var number = counts.GetValueOrDefault(method.Name);
                counts[method.Name] = number + 1;
                if (!hidden.Contains(method) && CanPatch(method)) Weave(method, number);
            }
        }

        module.Types.Add(slots);
    }

    private static bool CanPatch(TypeDefinition type)
    {
        for (var level = type; level is not null; level = level.DeclaringType)
            if (level.Name.Contains('<') || IsExcluded(level)) return false;
        return type is { IsInterface: false, IsEnum: false } && type.BaseType?.FullName != "System.MulticastDelegate" && !IsByRefLike(type);
    }

    private static bool CanPatch(MethodDefinition method) =>
        method.HasBody && !IsExcluded(method) && !method.Name.Contains('<') && method is not { IsConstructor: true, IsStatic: true }
            && method.Name != "Finalize"
        && !method.ReturnType.IsByReference && CanCarry(method.ReturnType) && method.Parameters.All(parameter => CanCarry(parameter.ParameterType))
        && !(IsGeneric(method) && method.Parameters.Any(parameter => parameter.ParameterType.IsByReference));

    /// <summary>What scripts do not see, they cannot replace either.</summary>
    private static bool IsExcluded(ICustomAttributeProvider part) => part.CustomAttributes.Any(attribute => ExcludedBy.Contains(attribute.AttributeType.Name));

    private static bool CanCarry(TypeReference type)
    {
        type = SlotTypes.Plain(type);
        if (type is ByReferenceType reference) type = reference.ElementType;
        return !type.IsPointer && !type.IsFunctionPointer
            && (type.IsGenericParameter || type.IsArray || type.Resolve() is not { } known || !IsByRefLike(known));
    }

    private static bool IsByRefLike(TypeDefinition type) => type.CustomAttributes.Any(attribute => attribute.AttributeType.Name == "IsByRefLikeAttribute");

    private static bool IsGeneric(MethodDefinition method) => method.HasGenericParameters || method.DeclaringType.HasGenericParameters;

    private void Weave(MethodDefinition method, int number)
    {
        var name = method.IsConstructor ? $"_c__Makeup{number}_ctor" : $"__Makeup{number}_{method.Name}";
        var slotType = IsGeneric(method) ? slotTypes.Any : slotTypes.For(method);
        var slot = new FieldDefinition(
            $"{method.DeclaringType.FullName.Replace('/', '+')}::{name}", FieldAttributes.Static | FieldAttributes.Assembly, slotType.Type);
        slots.Fields.Add(slot);

        var body = method.Body;
        body.SimplifyMacros();
        var original = body.Instructions[0];
        if (method.IsConstructor) Append(method, slot, slotType);
        else Prepend(method, slot, slotType, original);
        body.OptimizeMacros();
        // A struct has no object that its base could work on.
        if (method is { IsVirtual: true, IsNewSlot: false, IsStatic: false, DeclaringType.IsValueType: false }) AddBaseCall(method);
    }

    private void Prepend(MethodDefinition method, FieldDefinition slot, SlotType type, Instruction original)
    {
        var il = method.Body.GetILProcessor();
        var unpatched = il.Create(OpCodes.Pop);
        Instruction[] test = [il.Create(OpCodes.Ldsfld, slot), il.Create(OpCodes.Dup), il.Create(OpCodes.Brfalse, unpatched)];
        foreach (var instruction in (IEnumerable<Instruction>)[.. test, .. Invoke(il, method, type), il.Create(OpCodes.Ret), unpatched])
            il.InsertBefore(original, instruction);
        Hide(method, test[0]);
    }

    private void Append(MethodDefinition method, FieldDefinition slot, SlotType type)
    {
        var il = method.Body.GetILProcessor();
        var test = il.Create(OpCodes.Ldsfld, slot);
        foreach (var end in method.Body.Instructions.Where(instruction => instruction.OpCode == OpCodes.Ret))
        {
            end.OpCode = OpCodes.Br;
            end.Operand = test;
        }

        var unpatched = il.Create(OpCodes.Pop);
        foreach (var instruction in (IEnumerable<Instruction>)
            [test, il.Create(OpCodes.Dup), il.Create(OpCodes.Brfalse, unpatched), .. Invoke(il, method, type), il.Create(OpCodes.Ret), unpatched,
                il.Create(OpCodes.Ret)])
            il.Append(instruction);
        Hide(method, test);
    }

    /// <summary>Debuggers pass over what has no line.</summary>
    private static void Hide(MethodDefinition method, Instruction first)
    {
        var points = method.DebugInformation.SequencePoints;
        if (points.Count == 0) return;
        var hidden = new SequencePoint(first, points[0].Document) { StartLine = HiddenLine, EndLine = HiddenLine };
        if (method.IsConstructor) points.Add(hidden);
        else points.Insert(0, hidden);
    }

    private List<Instruction> Invoke(ILProcessor il, MethodDefinition method, SlotType type)
    {
        var code = new List<Instruction>();
        var arguments = method.HasThis ? method.Parameters.Prepend(method.Body.ThisParameter).ToArray() : [.. method.Parameters];
        if (!IsGeneric(method))
        {
            code.AddRange(arguments.Select(argument => il.Create(OpCodes.Ldarg, argument)));
            code.Add(il.Create(OpCodes.Callvirt, type.Invoke));
            return code;
        }

        code.Add(il.Create(OpCodes.Ldc_I4, arguments.Length));
        code.Add(il.Create(OpCodes.Newarr, module.TypeSystem.Object));
        for (var i = 0; i < arguments.Length; i++)
        {
            code.Add(il.Create(OpCodes.Dup));
            code.Add(il.Create(OpCodes.Ldc_I4, i));
            code.Add(il.Create(OpCodes.Ldarg, arguments[i]));
            var isSelf = arguments[i] == method.Body.ThisParameter;
            if (isSelf && method.DeclaringType.IsValueType) code.Add(il.Create(OpCodes.Ldobj, SlotTypes.Self(method.DeclaringType)));
            if (!isSelf || method.DeclaringType.IsValueType)
                code.Add(il.Create(OpCodes.Box, isSelf ? SlotTypes.Self(method.DeclaringType) : arguments[i].ParameterType));
            code.Add(il.Create(OpCodes.Stelem_Ref));
        }

        code.Add(il.Create(OpCodes.Callvirt, type.Invoke));
        var returns = SlotTypes.Plain(method.ReturnType);
        code.Add(returns.MetadataType == MetadataType.Void ? il.Create(OpCodes.Pop) : il.Create(OpCodes.Unbox_Any, returns));
        return code;
    }

    private void AddBaseCall(MethodDefinition method)
    {
        if (method.HasGenericParameters || FindBase(method) is not { } target) return;
        var call = new MethodDefinition(BasePrefix + method.Name, MethodAttributes.Public | MethodAttributes.HideBySig, method.ReturnType);
        var il = call.Body.GetILProcessor();
        il.Emit(OpCodes.Ldarg_0);
        foreach (var parameter in method.Parameters)
        {
            var copy = new ParameterDefinition(parameter.Name, parameter.Attributes & ~ParameterAttributes.HasDefault, parameter.ParameterType);
            call.Parameters.Add(copy);
            il.Emit(OpCodes.Ldarg, copy);
        }

        il.Emit(OpCodes.Call, target);
        il.Emit(OpCodes.Ret);
        call.Body.OptimizeMacros();
        method.DeclaringType.Methods.Add(call);
    }

    private MethodReference? FindBase(MethodDefinition method)
    {
        for (var parent = method.DeclaringType.BaseType; parent?.Resolve() is { } type; parent = parent is GenericInstanceType ? null : type.BaseType)
        {
            var found = type.Methods.FirstOrDefault(other => other.IsVirtual && other.Name == method.Name && other.Parameters.Count == method.Parameters.Count
                && other.Parameters.Zip(method.Parameters).All(pair => pair.First.ParameterType.FullName == pair.Second.ParameterType.FullName));
            if (found is null) continue;
            if (found.IsAbstract) return null;
            // A new reference: for a method of the same assembly an import gives its definition, which must stay where it is.
            var target = new MethodReference(found.Name, module.ImportReference(found.ReturnType), module.ImportReference(parent)) { HasThis = true };
            foreach (var parameter in found.Parameters) target.Parameters.Add(new(module.ImportReference(parameter.ParameterType)));
            return target;
        }

        return null;
    }
}
