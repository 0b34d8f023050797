namespace Engine;

// All searches go depth first in the order of children, and through an object's components in the order they were added.
public sealed partial class SceneObject
{
    /// <summary>The first component of this class, base class or interface.</summary>
    public T? Get<T>() where T : class
    {
        var parts = Parts;
        var count = PartCount;
        for (var i = 0; i < count; i++)
            if (parts[i] is T found) return found;
        return null;
    }

    public Component? Get(Type type)
    {
        var parts = Parts;
        var count = PartCount;
        for (var i = 0; i < count; i++)
            if (type.IsInstanceOfType(parts[i])) return parts[i];
        return null;
    }

    /// <summary>What is there, or a new one.</summary>
    public T GetOrAdd<T>() where T : Component => Get<T>() ?? Add<T>();

    public bool TryGet<T>([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out T? found) where T : class =>
        (found = Get<T>()) is not null;

    public T[] GetAll<T>() where T : class
    {
        var found = new List<T>();
        Collect(found);
        return [.. found];
    }

    /// <summary>The first one here or below.</summary>
    public T? GetBelow<T>(bool inactive = false) where T : class
    {
        if (!inactive && !IsActiveOrTemplate) return null;
        if (Get<T>() is { } own) return own;
        foreach (var child in Transform)
            if (child.Object.GetBelow<T>(inactive) is { } found) return found;
        return null;
    }

    public T[] GetAllBelow<T>(bool inactive = false) where T : class
    {
        var found = new List<T>();
        CollectBelow(found, inactive);
        return [.. found];
    }

    /// <summary>For scripts, like all that take a type.</summary>
    public Component? GetBelow(Type type, bool inactive = false) => Array.Find(GetAllBelow<Component>(inactive), type.IsInstanceOfType);

    public Component[] GetAllBelow(Type type, bool inactive = false) => Array.FindAll(GetAllBelow<Component>(inactive), type.IsInstanceOfType);

    public Component? GetAbove(Type type, bool inactive = false) => Array.Find(GetAllAbove<Component>(inactive), type.IsInstanceOfType);

    /// <summary>Adds all found here and below to a list that the caller keeps.</summary>
    public void CollectBelow<T>(List<T> into, bool inactive = false) where T : class
    {
        if (!inactive && !IsActiveOrTemplate) return;
        Collect(into);
        foreach (var child in Transform) child.Object.CollectBelow(into, inactive);
    }

    /// <summary>The first one here or above.</summary>
    public T? GetAbove<T>(bool inactive = false) where T : class
    {
        for (var place = this; place is not null; place = place.Parent)
            if ((inactive || place.IsActiveOrTemplate) && place.Get<T>() is { } found) return found;
        return null;
    }

    public T[] GetAllAbove<T>(bool inactive = false) where T : class
    {
        var found = new List<T>();
        for (var place = this; place is not null; place = place.Parent)
            if (inactive || place.IsActiveOrTemplate) place.Collect(found);
        return [.. found];
    }

    /// <summary>Calls a method of every component here that has it, with at most one argument. Tells whether one had.</summary>
    public bool Send(string method, object? argument = null)
    {
        var heard = false;
        Tell<Component>(part =>
        {
            if (!part.Shape.HasMethod(method)) return;
            heard = true;
            part.Shape.Call(part, method, argument);
        });
        return heard;
    }

    /// <summary>The same for this object and all above it.</summary>
    public bool SendUp(string method, object? argument = null)
    {
        var heard = false;
        for (SceneObject? place = this, next; place is not null; place = next)
        {
            // Whoever hears it may end the object.
            next = place.Parent;
            heard |= place.Send(method, argument);
        }

        return heard;
    }

    /// <summary>Templates have no outcome of their switches; there the switches themselves count.</summary>
    private bool IsActiveOrTemplate => World is null ? isSelfActive : IsActive;

    private void Collect<T>(List<T> into) where T : class
    {
        foreach (var part in Components)
            if (part is T found) into.Add(found);
    }
}
