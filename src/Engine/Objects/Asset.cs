namespace Engine;

/// <summary>
/// Something that scene objects share instead of copying it: a mesh, a sound, a table of values.
/// References to it stay as they are when a tree is cloned.
/// </summary>
public abstract class Asset : EngineObject
{
    public override string Name { get; set; } = "";

    /// <summary>An own copy of it, with its stored fields.</summary>
    public virtual Asset Copy()
    {
        var shape = TypeShape.Of(GetType());
        var copy = (Asset)shape.Create();
        if (shape.HasHooks) ((IStoredHooks)this).OnBeforeStore();
        shape.Copier.Copy(this, copy);
        copy.Name = Name + "(Clone)";
        if (shape.HasHooks) ((IStoredHooks)copy).OnAfterLoad();
        return copy;
    }
}
