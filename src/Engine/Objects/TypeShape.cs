using System.Collections.Concurrent;
using System.Linq.Expressions;
using System.Reflection;

namespace Engine;

/// <summary>
/// What the engine knows of a class, found out once: how to make one, which fields are stored, which callbacks it has,
/// and its methods by name. Cloning, saving and scripts all read the same shape.
/// </summary>
[NotForScripts]
public sealed class TypeShape
{
    private const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
    private static readonly ConcurrentDictionary<Type, TypeShape> Known = new();

    private readonly ConcurrentDictionary<string, MethodInfo?> methods = new();
    private Func<object>? create;
    private Func<object, int>? sum;

    private TypeShape(Type type)
    {
        Type = type;
        Fields = [.. Bases(type).SelectMany(level => level.GetFields(Own)).Where(IsStored)];
        HasFields = Fields.Count > 0;
        HasHooks = typeof(IStoredHooks).IsAssignableFrom(type);
        Copier = new(this);
        if (!typeof(Component).IsAssignableFrom(type)) return;
        Order = type.GetCustomAttribute<OrderAttribute>()?.Number ?? 0;
        Requires = [.. type.GetCustomAttributes<RequiresAttribute>().SelectMany(attribute => attribute.Types)];
        HasCreate = Overrides("OnCreate");
        HasEnable = Overrides("OnEnable");
        HasChanged = Overrides("OnChanged");
        HasStart = Overrides("OnStart");
        HasFixedUpdate = Overrides("OnFixedUpdate");
        HasUpdate = Overrides("OnUpdate");
        HasLateUpdate = Overrides("OnLateUpdate");
        HasFrames = HasFixedUpdate || HasUpdate || HasLateUpdate;
        IsQuiet = !HasCreate && !HasEnable && !HasChanged && !HasStart && !HasFrames && !Overrides("OnDisable") && !Overrides("OnDestroy");
    }

    public Type Type { get; }

    /// <summary>Those of base classes first, each in the order in which they stand in the source.</summary>
    public IReadOnlyList<FieldInfo> Fields { get; }

    public int Order { get; }
    public Type[] Requires { get; } = [];
    public bool HasHooks { get; }

    internal bool HasCreate { get; }
    internal bool HasEnable { get; }
    internal bool HasChanged { get; }
    internal bool HasStart { get; }
    internal bool HasFixedUpdate { get; }
    internal bool HasUpdate { get; }
    internal bool HasLateUpdate { get; }
    internal bool HasFrames { get; }

    /// <summary>It only holds values: nothing of its life needs telling.</summary>
    internal bool IsQuiet { get; }

    internal bool HasFields { get; }
    internal FieldCopier Copier { get; }

    public static TypeShape Of(Type type) =>
        Known.TryGetValue(type, out var shape) ? shape : Known.GetOrAdd(type, static type => new TypeShape(type));

    /// <summary>Makes one by its constructor without arguments.</summary>
    public object Create() => (create ??= CompileConstructor())();

    /// <summary>Another number as soon as a public field has another value. Of lists only their length counts.</summary>
    internal int SumOf(object target) => (sum ??= FieldSum.Compile(this))(target);

    public bool HasMethod(string name) => Method(name) is not null;

    /// <summary>Calls a method by name, private ones included. A missing argument takes the parameter's default value.</summary>
    public object? Call(object target, string name, object? argument = null)
    {
        var method = Method(name) ?? throw new MissingMethodException(Type.Name, name);
        var parameters = method.GetParameters();
        return method.Invoke(target, BindingFlags.DoNotWrapExceptions, null,
            parameters.Length == 0 ? null : [Fit(argument, parameters[0])], null);
    }

    /// <summary>The same for a name that stands in content: only what content may call is found.</summary>
    internal MethodInfo? MethodForContent(string name) => Method(name) is { } method && !method.IsDefined(typeof(NotForContentAttribute))
        && !Type.IsDefined(typeof(NotForContentAttribute)) ? method : null;

    /// <summary>The method of that name with the fewest parameters, at most one.</summary>
    public MethodInfo? Method(string name) => methods.GetOrAdd(name, name =>
        Bases(Type).Reverse()
            .Select(level => level.GetMethods(Own).Where(method => method.Name == name && method.GetParameters().Length < 2)
                .MinBy(method => method.GetParameters().Length))
            .FirstOrDefault(method => method is not null));

    /// <summary>Whether values of this type are copied and saved with their owner.</summary>
    public static bool IsRecord(Type type) => type.IsDefined(typeof(StoredAttribute), false);

    private Func<object> CompileConstructor() =>
        Expression.Lambda<Func<object>>(Expression.Convert(Expression.New(Type), typeof(object))).Compile();

    private static object? Fit(object? argument, ParameterInfo parameter)
    {
        var type = parameter.ParameterType;
        if (argument is null)
            return parameter.HasDefaultValue ? parameter.DefaultValue : type.IsValueType ? Activator.CreateInstance(type) : null;
        if (type.IsInstanceOfType(argument)) return argument;
        return type.IsEnum ? Enum.ToObject(type, argument) : Convert.ChangeType(argument, type);
    }

    private static IEnumerable<Type> Bases(Type type)
    {
        var levels = new Stack<Type>();
        for (var level = type; level is not null && level != typeof(object) && level != typeof(ValueType); level = level.BaseType)
            levels.Push(level);
        return levels;
    }

    private static bool IsStored(FieldInfo field) =>
        field.DeclaringType != typeof(EngineObject) && field.DeclaringType != typeof(Component)
        && !field.IsDefined(typeof(NotStoredAttribute))
        // A struct is the sum of its fields, whoever may see them.
        && (field.DeclaringType!.IsValueType || (!field.IsInitOnly && (field.IsPublic || field.IsDefined(typeof(StoredAttribute)))))
        && !typeof(Delegate).IsAssignableFrom(field.FieldType) && CanStore(field.FieldType, field.IsDefined(typeof(StoredAttribute)));

    /// <param name="maps">Dictionaries are mostly caches, so they are stored only where that is asked for.</param>
    private static bool CanStore(Type type, bool maps)
    {
        if (type.IsArray) return type.GetArrayRank() == 1 && CanStore(type.GetElementType()!, maps);
        if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>)) return CanStore(type.GetGenericArguments()[0], maps);
        if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(Dictionary<,>))
            return maps && Array.TrueForAll(type.GetGenericArguments(), part => CanStore(part, maps));
        return type.IsValueType || type == typeof(string) || typeof(EngineObject).IsAssignableFrom(type) || IsRecord(type);
    }

    private bool Overrides(string callback)
    {
        for (var level = Type; level != typeof(Component); level = level.BaseType!)
            if (level.GetMethod(callback, Own, []) is { IsVirtual: true }) return true;
        return false;
    }
}
