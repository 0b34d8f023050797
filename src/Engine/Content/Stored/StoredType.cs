namespace Engine;

/// <summary>A type as a file knows it, and what has become of it.</summary>
internal sealed class StoredType
{
    private readonly string schema;
    private List<(string Name, StoredKind Kind)>? fields;

    public StoredType(string name, string schema)
    {
        Name = name;
        this.schema = schema;
        Type = TypeNames.Find(name);
        if (Type is null) return;
        Layout = RecordLayout.Of(Type);
        IsCurrent = Layout.Schema == schema;
        CanBeMade = !Type.IsAbstract && (Type.IsValueType || Type.GetConstructor([]) is not null);
    }

    public string Name { get; }
    public Type? Type { get; }
    public RecordLayout? Layout { get; }

    /// <summary>The file holds exactly the fields that the type has today.</summary>
    public bool IsCurrent { get; }

    public bool CanBeMade { get; }

    /// <summary>Whether the file holds any fields for it.</summary>
    public bool HasFields => schema.Length > 0;

    public List<(string Name, StoredKind Kind)> Fields => fields ??= StoredKind.ReadSchema(schema);
}
