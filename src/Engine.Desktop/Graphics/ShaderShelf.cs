using System.Globalization;
using System.Text.RegularExpressions;
using Silk.NET.OpenGL;

namespace Engine.Desktop.Graphics;

/// <summary>How shadows end, if there are any.</summary>
internal enum ShadowEdges
{
    None,

    /// <summary>Softer than a dot of their map: one look into it is enough.</summary>
    Sharp,
    Soft,
}

/// <summary>Compiles shader files when they are first needed, a variant for each set of keywords.</summary>
internal sealed partial class ShaderShelf(GL gl)
{
    /// <summary>Stands in for all that fail.</summary>
    private const string Broken = "broken";

    /// <summary>Lines of the common part count from here, so that messages tell which file they mean.</summary>
    private const int CommonLines = 10_000;

    /// <summary>Each copy of a material asks with a list of its own.</summary>
    private const int MostFound = 4096;

    private readonly Dictionary<(string Shader, string Keywords), ShaderProgram> made = [];
    private readonly Dictionary<(string Shader, List<string> Keywords, bool Flat, ShadowEdges Shadows, bool Deep, bool Picture), ShaderProgram>
        found = [];
    private readonly Dictionary<string, string> texts = [];

    private static string Folder { get; } = Path.Combine(AppContext.BaseDirectory, "Shaders");

    /// <param name="isDeep">
    /// A flat camera sees all places from the same side and, without fog, equally well: that spares a battle a fifteenth of the work.
    /// </param>
    /// <param name="hasPicture">Most toys are only painted: looking into an empty picture for each of their pixels is a sixth of the
    /// work.</param>
    public ShaderProgram Find(Material material, bool isFlat, ShadowEdges shadows, bool isDeep, bool hasPicture)
    {
        // Materials replace their list of keywords when it changes, so the list itself is a quick key.
        var key = (material.Shader, material.Keywords, isFlat, shadows, isDeep, hasPicture);
        if (found.TryGetValue(key, out var program)) return program;
        var keywords = new List<string>(material.Keywords);
        if (isFlat) keywords.Add("FLAT");
        if (shadows != ShadowEdges.None) keywords.Add("SHADOWS");
        if (shadows == ShadowEdges.Soft) keywords.Add("SOFT");
        if (isDeep) keywords.Add("DEEP");
        if (hasPicture) keywords.Add("PICTURE");
        if (found.Count == MostFound) found.Clear();
        return found[key] = Find(material.Shader, [.. keywords]);
    }

    public ShaderProgram Find(string shader, params string[] keywords)
    {
        // What a shader never mentions makes no variant.
        var text = TextOf(shader);
        keywords = [.. keywords.Where(keyword => keyword == "FLAT" || text.Contains(keyword, StringComparison.Ordinal))];
        var key = (shader, string.Join(' ', keywords));
        if (made.TryGetValue(key, out var program)) return program;
        try
        {
            program = new(gl, Link(shader, keywords));
        }
        catch (ShaderException error) when (shader != Broken)
        {
            Log.Error(error.Message);
            program = Find(Broken, keywords.Contains("FLAT") ? ["FLAT"] : []);
        }

        return made[key] = program;
    }

    private string TextOf(string shader)
    {
        if (texts.TryGetValue(shader, out var text)) return text;
        var file = Path.Combine(Folder, shader + ".glsl");
        // Scripts and bundles name them, too: any file of the player could be meant, or on Windows another machine.
        var isOurs = !Path.IsPathRooted(shader) && !shader.Contains('.');
        return texts[shader] = isOurs && File.Exists(file) ? File.ReadAllText(file) : "";
    }

    private uint Link(string shader, string[] keywords)
    {
        var file = Path.Combine(Folder, shader + ".glsl");
        var text = TextOf(shader);
        if (text == "") throw new ShaderException($"There is no shader '{shader}': {file} is missing.");
        var program = gl.CreateProgram();
        uint[] halves = [Compile(ShaderType.VertexShader, file, text, keywords), Compile(ShaderType.FragmentShader, file, text, keywords)];
        foreach (var half in halves) gl.AttachShader(program, half);
        gl.LinkProgram(program);
        foreach (var half in halves) gl.DeleteShader(half);
        gl.GetProgram(program, ProgramPropertyARB.LinkStatus, out var isGood);
        return isGood != 0 ? program : throw new ShaderException($"{file}: {gl.GetProgramInfoLog(program).Trim()}");
    }

    private uint Compile(ShaderType type, string file, string text, string[] keywords)
    {
        var isVertex = type == ShaderType.VertexShader;
        var shader = gl.CreateShader(type);
        gl.ShaderSource(shader, $"""
            #version 330 core
            #define {(isVertex ? "VERTEX" : "FRAGMENT")}
            #define varying {(isVertex ? "out" : "in")}
            {string.Concat(keywords.Select(keyword => $"#define {keyword}\n"))}
            #line {CommonLines + 1}
            {TextOf("common")}
            #line 1
            {text}
            """);
        gl.CompileShader(shader);
        gl.GetShader(shader, ShaderParameterName.CompileStatus, out var isGood);
        if (isGood != 0) return shader;

        var message = gl.GetShaderInfoLog(shader).Trim();
        // Drivers write "0:14(3)", "0(14)" or "ERROR: 0:14" for line 14.
        var line = PlaceOfError().Match(message) is { Success: true } place
            ? int.Parse(place.Groups[1].Value, CultureInfo.InvariantCulture) : 0;
        var (where, number) = line > CommonLines ? (Path.Combine(Folder, "common.glsl"), line - CommonLines) : (file, line);
        throw new ShaderException($"{where}:{number}: {message}");
    }

    [GeneratedRegex(@"\b\d+[:(](\d+)")]
    private static partial Regex PlaceOfError();

    private sealed class ShaderException(string message) : Exception(message);
}
