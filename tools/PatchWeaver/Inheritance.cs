using Mono.Cecil;
using Mono.Cecil.Cil;
using Mono.Cecil.Rocks;

namespace PatchWeaver;

/// <summary>
/// Gives each class methods of its own for those that it inherits within the module, so that whoever replaces one there changes this class
/// and its heirs, not all its sisters. They only call the inherited ones, for which those become virtual.
/// </summary>
internal sealed class Inheritance(ModuleDefinition module, Predicate<TypeDefinition> canPatchType, Predicate<MethodDefinition> canPatchMethod)
{
    private readonly HashSet<TypeDefinition> done = [];
    private readonly HashSet<MethodDefinition> opened = [];

    public void Run()
    {
        var methods = module.GetAllTypes().SelectMany(type => type.Methods).Where(method => method.HasBody).ToArray();
        foreach (var type in module.GetAllTypes().ToArray()) Complete(type);
        foreach (var method in methods) CallVirtually(method.Body);
    }

    private void Complete(TypeDefinition type)
    {
        if (!done.Add(type) || !canPatchType(type) || type.BaseType?.Resolve() is not { } parent || parent.Module != module || !canPatchType(parent)) return;
        Complete(parent);
        foreach (var method in parent.Methods.ToArray())
        {
            if (method.IsStatic || method.IsConstructor || method.HasGenericParameters || method.HasOverrides || !canPatchMethod(method)) continue;
            var inherited = new Inherited(type.BaseType, method);
            if (type.Methods.Any(inherited.IsHiddenBy)) continue;
            Open(method);
            type.Methods.Add(inherited.Override());
        }
    }

    private void Open(MethodDefinition method)
    {
        if (method is { IsVirtual: true, IsFinal: false }) return;
        opened.Add(method);
        if (!method.IsVirtual) method.IsNewSlot = true;
        method.IsVirtual = true;
        method.IsFinal = false;
        if (method.IsPrivate) method.IsFamilyAndAssembly = true;
    }

    /// <summary>The compiler has called them straight, since nobody could override them.</summary>
    private void CallVirtually(MethodBody body)
    {
        var straight = body.Instructions.Where(instruction => instruction.OpCode.Code is Code.Call or Code.Ldftn
            && instruction.Operand is MethodReference called && called.Resolve() is { } method && opened.Contains(method)).ToArray();
        if (straight.Length == 0) return;
        // Short jumps may become too short.
        body.SimplifyMacros();
        foreach (var instruction in straight)
        {
            if (instruction.OpCode == OpCodes.Call)
            {
                instruction.OpCode = OpCodes.Callvirt;
                continue;
            }

            // The object is asked for its method, and then becomes the delegate's target. Jumps to here need the first of both.
            body.GetILProcessor().InsertAfter(instruction, Instruction.Create(OpCodes.Ldvirtftn, (MethodReference)instruction.Operand!));
            instruction.OpCode = OpCodes.Dup;
            instruction.Operand = null;
        }

        body.OptimizeMacros();
    }
}

/// <summary>A method as a class inherits it from a parent, which may be generic.</summary>
internal sealed class Inherited(TypeReference parent, MethodDefinition method)
{
    public bool IsHiddenBy(MethodDefinition other) => other.Name == method.Name && other.Parameters.Count == method.Parameters.Count
        && other.Parameters.Zip(method.Parameters).All(pair => pair.First.ParameterType.FullName == Seen(pair.Second.ParameterType).FullName);

    public MethodDefinition Override()
    {
        var target = new MethodReference(method.Name, method.ReturnType, parent) { HasThis = true };
        var own = new MethodDefinition(method.Name, method.Attributes & ~MethodAttributes.NewSlot, Seen(method.ReturnType));
        var il = own.Body.GetILProcessor();
        il.Emit(OpCodes.Ldarg_0);
        foreach (var parameter in method.Parameters)
        {
            target.Parameters.Add(new(parameter.ParameterType));
            var copy = new ParameterDefinition(parameter.Name, parameter.Attributes, Seen(parameter.ParameterType));
            if (parameter.HasConstant) copy.Constant = parameter.Constant;
            foreach (var attribute in parameter.CustomAttributes) copy.CustomAttributes.Add(attribute);
            own.Parameters.Add(copy);
            il.Emit(OpCodes.Ldarg, copy);
        }

        il.Emit(OpCodes.Call, target);
        il.Emit(OpCodes.Ret);
        return own;
    }

    /// <summary>A type of the parent's, with what the class has put in for the parent's own parameters.</summary>
    private TypeReference Seen(TypeReference type) => type switch
    {
        GenericParameter { Type: GenericParameterType.Type } open when parent is GenericInstanceType closed => closed.GenericArguments[open.Position],
        GenericInstanceType instance => With(new GenericInstanceType(instance.ElementType), instance.GenericArguments.Select(Seen)),
        ArrayType array => new ArrayType(Seen(array.ElementType), array.Rank),
        ByReferenceType reference => new ByReferenceType(Seen(reference.ElementType)),
        _ => type,
    };

    private static GenericInstanceType With(GenericInstanceType type, IEnumerable<TypeReference> arguments)
    {
        foreach (var argument in arguments) type.GenericArguments.Add(argument);
        return type;
    }
}
