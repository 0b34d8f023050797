namespace Content;

/// <summary>
/// Puts a scene into the content: a public static method that fills a <see cref="Place"/>. "RedHarbour" becomes "scenes/red harbour",
/// unless another path is given.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class SceneAttribute(string? path = null) : Attribute
{
    public string? Path { get; } = path;
}
