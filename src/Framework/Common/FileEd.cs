using System.Text;

namespace Zuz.Common;

/// <summary>Reads whole files, for scripts too: so only those below the client's own folders.</summary>
public class FileEd
{
    /// <summary>The read buffer grows in steps of this size.</summary>
    public static uint MIN_BUFF_SIZE = 0x100000;
    public static byte[]? fileBuff;

    /// <summary>The array can be longer than the file.</summary>
    public static byte[]? ReadAllBytes(string? path, out int size)
    {
        size = 0;
        if (!File.MayRead(path))
        {
            Log.Error($"ReadAllBytes:{path} lies outside the client's folders");
            return null;
        }

        if (!File.Exists(path)) return null;
        var content = File.ReadAllBytes(path);
        size = content.Length;
        var buffer = GetBytes(size);
        content.CopyTo(buffer, 0);
        return buffer;
    }

    public static string? ReadAllText(string? path) =>
        ReadAllBytes(path, out var size) is { } bytes ? TextOf(bytes.AsSpan(0, size)) : null;

    /// <summary>An array of at least this size that nobody else holds.</summary>
    public static byte[] GetBytes(int size)
    {
        if (fileBuff?.Length >= size) return new byte[size];
        var step = (long)MIN_BUFF_SIZE;
        var buffer = fileBuff = new byte[(size + step - 1) / step * step];
        Print($"fileBuff size:{buffer.Length}");
        return buffer;
    }

    public static void Print(string s) => Log.Info(s);

    /// <summary>Reads a file that came with the program.</summary>
    public static byte[]? LoadBytes(string path)
    {
        try
        {
            if (!File.MayRead(path)) throw new UnauthorizedAccessException($"{path} lies outside the client's folders");
            return File.Exists(path) ? File.ReadAllBytes(path) : null;
        }
        catch (Exception error)
        {
            Log.Error($"LoadBytes error:{error.Message}");
            return null;
        }
    }

    public static ABPathKey? GetABPathKey(string path)
    {
        var bytes = LoadBytes(path);
        if (bytes is null or [])
        {
            Log.Info(bytes is null ? "ABPathKey Android No GetABPathKey Null" : "ABPathKey Android No GetABPathKey (bytes.Length");
            return null;
        }

        try
        {
            var text = TextOf(bytes);
            var key = new ABPathKey();
            foreach (var line in text.Split(text.Contains("\r\n") ? "\r\n" : "\n", StringSplitOptions.RemoveEmptyEntries))
                if (line.Split('|') is [var readable, var stored]) key.Add(readable, stored);
            Log.Info("ABPathKey rk: lines: success");
            return key;
        }
        catch (ArgumentException error)
        {
            Log.Error($"ABPathKey rk:{error.Message}");
            return null;
        }
    }

    /// <summary>Replaces each byte by the XOR of all up to it and the first byte of the key.</summary>
    public static byte[] Encryptor(byte[] bs, string key, string iv)
    {
        if (bs.Length == 0) return bs;
        var sum = Encoding.UTF8.GetBytes(key)[0];
        for (var i = 0; i < bs.Length; i++) bs[i] = sum ^= bs[i];
        return bs;
    }

    /// <summary>The same sum again; it does not undo <see cref="Encryptor"/>.</summary>
    public static byte[] Decryptor(byte[] bs, string key, string iv) => Encryptor(bs, key, iv);

    /// <summary>Some editors put a mark before their texts that nobody sees.</summary>
    private static string TextOf(ReadOnlySpan<byte> bytes) => Encoding.UTF8.GetString(bytes).TrimStart('\uFEFF');
}
