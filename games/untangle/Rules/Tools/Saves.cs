/*
 * Keeps data in files, in two ways. A Serializable record is opened through FileManager, changed
 * in place and written back whole by Save, under a path that Preferences builds from its type.
 * FileUtilities is for callers that name their own paths: text passes through ToBytes or ToText,
 * which use encryption only when there is a password, and LoadFile and SaveFile move the bytes.
 */
using System.Text;
using System.Text.Json;

namespace ZedovaVuvavuMiniGame;

/// <summary>How the files of the game are called.</summary>
public sealed class Preferences : ScriptableSingleton<Preferences>
{
    public string _savefileDirectory = "/DiviveZeri/ZedovaVuvavu/Game/Saves";
    public string _savefileExtensions = ".quessa";

    public static string savefileDirectory => Given._savefileDirectory;

    public static string savefileExtensions => Given._savefileExtensions;

    public static string GetPath(string directory) => World.Current.Device.Folders.Persistent;

    /// <summary>
    /// With the usual extension, VibrationSettingData is kept in (VibrationSettingData).quessa.
    /// Renaming a record's class therefore leaves its old file unread, and two types with the same
    /// simple name would share a file.
    /// </summary>
    public static string GetSaveFilePath<T>() => Path.Combine(GetPath(savefileDirectory), $"({typeof(T).Name}){savefileExtensions}");
}

/// <summary>A small record that is kept in a file of its own, as JSON.</summary>
public abstract class Serializable<T> where T : Serializable<T>, new()
{
    private static readonly PerGame<T> Opened = new(FileManager.Open<T>);

    public static T instance => Opened.Value;

    public static void Save() => FileManager.Save(instance);
}

/// <summary>Reads and writes such records.</summary>
public static class FileManager
{
    /// <summary>
    /// A copy, so the shared options stay as they are. A null in a member declared as not nullable
    /// now throws while reading, instead of giving a half-filled record.
    /// </summary>
    private static readonly JsonSerializerOptions Style = new(JsonStyle.Fields) { RespectNullableAnnotations = true };

    /// <summary>A new one is written at once; so is one in place of a file that makes no sense.</summary>
    public static T Open<T>() where T : class, new()
    {
        var path = Preferences.GetSaveFilePath<T>();
        var found = SaveFile.Read(path, bytes => JsonSerializer.Deserialize<T>(new TextAsset(bytes).Text, Style));
        if (found is null) Save(found = new());
        Log.Info($"{StringColor.Color("Opened Path: ", new Color(0, 1, 1))}: {path}");
        return found;
    }

    public static void Save<T>(T file)
    {
        var path = Preferences.GetSaveFilePath<T>();
        if (SaveFile.Write(path, JsonSerializer.SerializeToUtf8Bytes(file, Style)))
            Log.Info($"{StringColor.Color("Saved Path: ", new Color(0, 1, 0))}: {path}");
    }
}

/// <summary>Files below the folder of the player, with or without a password.</summary>
public static class FileUtilities
{
    /// <summary>
    /// Joined as text, because Path.Combine would drop the folder when the relative path starts
    /// with a separator.
    /// </summary>
    public static string GetWritablePath(string relativeFilePath) => World.Current.Device.Folders.Persistent + Path.DirectorySeparatorChar + relativeFilePath;

    public static byte[]? LoadFile(string? filePath, bool isAbsolutePath = false) =>
        IsFileExist(filePath, isAbsolutePath) ? File.ReadAllBytes(Whole(filePath!, isAbsolutePath)) : null;

    public static bool IsFileExist(string? filePath, bool isAbsolutePath = false) => !string.IsNullOrEmpty(filePath)
        && File.Exists(Whole(filePath, isAbsolutePath));

    /// <summary>Returns where it is; null for no path.</summary>
    public static string? SaveFile(byte[] bytes, string? filePath, bool isAbsolutePath = false)
    {
        // An empty path stops here, since Whole would turn it into the folder itself.
        if (string.IsNullOrEmpty(filePath)) return null;
        var path = Whole(filePath, isAbsolutePath);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.Replace(path, bytes);
        return path;
    }

    public static void DeleteFile(string? filePath, bool isAbsolutePath = false)
    {
        if (IsFileExist(filePath, isAbsolutePath)) File.Delete(Whole(filePath!, isAbsolutePath));
    }

    public static string? LoadFileWithPassword(string? filePath, string? password, bool isAbsolutePath = false) =>
        LoadFile(filePath, isAbsolutePath) is { } bytes ? ToText(bytes, password) : null;

    /// <summary>
    /// When encryption fails ToBytes gives null, so nothing is written and an older file stays.
    /// </summary>
    public static string? SaveFileWithPassword(string content, string? filePath, string? password, bool isAbsolutePath = false) =>
        ToBytes(content, password) is { } bytes ? SaveFile(bytes, filePath, isAbsolutePath) : null;

    public static void SerializeObjectToFile<T>(T data, string fileName, string? password, bool isAbsoluteFilePath = false)
    {
        if (data is not null) SaveFileWithPassword(JsonSerializer.Serialize(data, JsonStyle.Fields), fileName, password, isAbsoluteFilePath);
    }

    public static T? DeserializeObjectFromFile<T>(string fileName, string? password, bool isAbsolutePath = false)
    {
        if (LoadFile(fileName, isAbsolutePath) is not { } bytes)
        {
            Log.Info(fileName + " not exist, returning null");
            return default;
        }

        // Text that failed to decrypt is null, and empty text has nothing to parse; both end in
        // default, which for a value type such as int is 0, not null.
        if (ToText(bytes, password) is { Length: > 0 } text) return DeserializeObjectFromText<T>(text);
        Log.Warn("Can't decrypt file " + fileName);
        return default;
    }

    public static T? DeserializeObjectFromText<T>(string? text)
    {
        // Broken JSON isn't caught: the JsonException goes on to the caller.
        if (!string.IsNullOrEmpty(text)) return JsonSerializer.Deserialize<T>(text, JsonStyle.Fields);
        Log.Warn("Trying to de-serialize object from empty text T_T, wtf man?");
        return default;
    }

    /// <summary>Without what no file may be called.</summary>
    public static string SanitizeFileName(string fileName)
    {
        var wrong = Path.GetInvalidFileNameChars();
        var end = fileName.TrimEnd('.');
        // Wrong characters before trailing dots go too, because one underscore at the end stands
        // for the whole tail: a/. becomes a_, not a__. A run inside also gives a single
        // underscore, so a//b. becomes a_b_.
        var body = end.Length < fileName.Length ? end.TrimEnd(wrong) : end;
        var made = new StringBuilder();
        for (var i = 0; i < body.Length; i++)
            if (!wrong.Contains(body[i])) made.Append(body[i]);
            else if (i == 0 || !wrong.Contains(body[i - 1])) made.Append('_');
        if (body.Length < fileName.Length) made.Append('_');
        return StripVietnameseAccent(made.ToString());
    }

    public static string StripVietnameseAccent(string str) => str.StripVietnameseAccent();

    private static string Whole(string path, bool isAbsolute) => isAbsolute ? path : GetWritablePath(path);

    /// <summary>
    /// Plain text is UTF-8, but Encrypt works on UTF-16, and seals it. So a file has to be read
    /// with the password it was written with, or with none if it had none.
    /// </summary>
    private static byte[]? ToBytes(string content, string? password) =>
        string.IsNullOrEmpty(password) ? Encoding.UTF8.GetBytes(content) : EncryptionHelper.Encrypt(content, password);

    private static string? ToText(byte[] bytes, string? password) =>
        string.IsNullOrEmpty(password) ? Encoding.UTF8.GetString(bytes) : EncryptionHelper.Decrypt(bytes, password);
}
