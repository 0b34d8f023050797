using System.Text;

namespace Engine;

/// <summary>A file of text or of any bytes.</summary>
public sealed class TextAsset : Asset
{
    public byte[] Bytes = [];

    private string? text;

    /// <summary>For the loader.</summary>
    public TextAsset() { }

    public TextAsset(string text) => Bytes = Encoding.UTF8.GetBytes(text);

    public TextAsset(byte[] bytes) => Bytes = bytes;

    public string Text => text ??= Encoding.UTF8.GetString(Bytes.AsSpan().StartsWith(Encoding.UTF8.Preamble) ? Bytes.AsSpan(3) : Bytes);
}
