using System.Runtime.CompilerServices;

namespace Content;

/// <summary>
/// Puts a scene into the content: a static method that fills a <see cref="Place"/>. "RedHarbour" becomes "scenes/red harbour",
/// unless another path is given. One that takes nothing and returns a text or another asset puts that there.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class SceneAttribute(string? path = null, [CallerFilePath] string file = "") : Attribute
{
    public string? Path { get; } = path;

    /// <summary>Where it is written: whoever opens a single game only needs the scenes of its folder.</summary>
    public string File { get; } = file;
}
