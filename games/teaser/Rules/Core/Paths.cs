/*
 * Decides which copy of a resource the game uses and remembers version, level and language between
 * runs. ResourceLoad.InitResourceLoad comes first: it drops outdated downloads, registers the
 * search folders and restores the language. FileUtils then looks for a name in those folders,
 * downloads before the package, and falls back to ApkReader for what was shipped among the assets.
 * The saved AppInfo is cached in ResourceLoad, and the paths that were found are cached in
 * FileUtils, so code that changes files on disk must purge the latter.
 */
using System.Text.Json;
using System.Text.Json.Serialization;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Utils;

namespace KeshPuzzlewick.Plugins.Corvid.XodaCore.ResourceManager;

/// <summary>
/// The names matter beyond the code: GetLanguageMark returns them as text, such as "en_us".
/// </summary>
public enum LanguageType
{
    None,
    zh_cn,
    en_us,
    es_es,
    pt_pt,
    ja_jp,
    zh_tw,
    hi_in,
}

public static class PathConst
{
    public const string AB_DIR_WITH_ASSETS = "Assets/DiviveZeri/Puzzlewick/Resource/Resources", APP_INFO_FILE_NAME = "appinfo.json",
        ASSET_INFO_FILE_NAME = "assetinfo.json", GAME_CONFIG_FILE_NAME = "gameconfig.json", AB_DIR_NAME = "ResAssetbundle";
}

/// <summary>What the installed resources belong to.</summary>
public sealed class AppInfo
{
    public string appVersion = "1.0";
    public string? assetTotalHash;
    public int curLevel;
    public LanguageType curLanguage = LanguageType.zh_cn;
    public string updateNotice = "";
    /// <summary>
    /// False unless the file says otherwise. CheckUnusedUpdate then discards the download even if
    /// its version fits.
    /// </summary>
    public bool isReleaseOk;
    public long assetFileSize = 2097152;

    /// <summary>
    /// Notice, release mark and file size keep their own values.
    /// </summary>
    public void CopyFrom(AppInfo other)
    {
        appVersion = other.appVersion;
        assetTotalHash = other.assetTotalHash;
        curLevel = other.curLevel;
        curLanguage = other.curLanguage;
    }
}

/// <summary>Where resources lie, and in which language the game speaks.</summary>
public static partial class ResourceLoad
{
    /// <summary>
    /// The level taken when no app info can be read. It is above the basic range of
    /// CheckIsInBasicLevel.
    /// </summary>
    private const int FirstLevel = 10;

    /// <summary>Servers may write numbers as texts.</summary>
    internal static readonly JsonSerializerOptions Style = new(JsonStyle.Fields) { NumberHandling = JsonNumberHandling.AllowReadingFromString };

    private static readonly PerGame<State> Own = new(() => new());

    private sealed class State
    {
        public LanguageType Language = LanguageType.zh_cn;
        /// <summary>
        /// Empty until CurLang is set for the first time, which InitResourceLoad does.
        /// </summary>
        public string Mark = "";
        public bool UsesBundles;
        public AppInfo? Local;
    }

    public static LanguageType CurLang
    {
        get => Own.Value.Language;
        set
        {
            Own.Value.Language = value;
            Own.Value.Mark = $"{value}";
            var known = GetLocalAppInfo();
            // Language and mark are already set at this point. Only the file is spared, so
            // restoring the saved language at the start writes nothing.
            if (known.curLanguage == value) return;
            known.curLanguage = value;
            SaveLocalAppInfo(known);
        }
    }

    /// <summary>Whether resources come from bundles of the game's own.</summary>
    public static bool EnableAssetBundle
    {
        get => Own.Value.UsesBundles;
        set => Own.Value.UsesBundles = value;
    }

    public static string GetLanguageMark() => Own.Value.Mark;

    public static string GetPackageResPath() => Path.Combine(PathUtil.AppContentPath, "divivezeri/puzzlewick/pkg");

    public static string GetUpdateResPath() => Path.Combine(PathUtil.DataPath, "update");

    public static string GetLocalDataPath() => Path.Combine(PathUtil.DataPath, "local");

    /// <summary>There is no further archive.</summary>
    public static string? GetObbResPath() => null;

    public static void MakePath() => Directory.CreateDirectory(GetUpdateResPath());

    public static void InitResourceLoad()
    {
        // Must come before anything is looked up, or files of an outdated download could still be
        // found and cached.
        CheckUnusedUpdate();
        AssetBundleManager.AddFullPath(PathConst.AB_DIR_WITH_ASSETS + "/?");
        // The downloads go to the front and the package to the end, so a downloaded file hides the
        // shipped one of the same name.
        FileUtils.Instance.AddSearchPath(GetUpdateResPath());
        FileUtils.Instance.AddSearchPath(GetPackageResPath(), false);
        // Passes through the setter for the sake of the mark, which the stored language alone
        // would not fill in.
        CurLang = GetLocalAppInfo().curLanguage;
    }

    /// <summary>
    /// Read once and then shared: callers receive the cached object itself, so a change to it is
    /// seen everywhere before it is saved. A missing or unreadable file gives the defaults.
    /// </summary>
    public static AppInfo GetLocalAppInfo() => Own.Value.Local ??=
        Read<AppInfo>(FileUtils.Instance.GetDataFromFile(PathConst.APP_INFO_FILE_NAME)) ?? new() { curLevel = FirstLevel };

    public static bool SaveLocalAppInfo(AppInfo appInfo)
    {
        try
        {
            SaveJson(appInfo, Path.Combine(GetUpdateResPath(), PathConst.APP_INFO_FILE_NAME));
            // A lookup may have cached the package's copy of this file, which the one just written
            // now hides.
            FileUtils.Instance.PurgeCachedEntries();
            Own.Value.Local = appInfo;
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warn($"save config error {error.Message}");
            // The caller may have changed the cached object already. Dropping it makes the next
            // read return to what is on disk.
            ClearLocalAppInfo();
            return false;
        }
    }

    public static void ClearLocalAppInfo() => Own.Value.Local = null;

    public static int GetResourceLevel() => GetLocalAppInfo().curLevel;

    public static bool CheckIsInBasicLevel() => GetResourceLevel() < 2;

    public static bool UpdateResourceLevel(int newLv)
    {
        // Changes the shared object and then saves it. On false the new level is not kept, since a
        // failed save empties the cache.
        var known = GetLocalAppInfo();
        known.curLevel = newLv;
        return SaveLocalAppInfo(known);
    }

    /// <summary>
    /// Passes the runtime type, because the parameter is declared only as object.
    /// </summary>
    public static void SaveJson(object obj, string path) => SaveFile(JsonSerializer.SerializeToUtf8Bytes(obj, obj.GetType(), Style), path);

    /// <summary>The old file stays until the new one is whole.</summary>
    public static void SaveFile(byte[] data, string path) => File.Replace(path, data);

    internal static T? Read<T>(byte[]? json) where T : class
    {
        // Null stands for three cases: no bytes, broken JSON, which is also logged, and a text
        // that is just the word null.
        if (json is null) return null;
        try
        {
            // Many editors begin a text with a byte order mark.
            return JsonSerializer.Deserialize<T>(json is [0xEF, 0xBB, 0xBF, ..] ? json[3..] : json, Style);
        }
        catch (JsonException error)
        {
            Log.Warn($"A {typeof(T).Name} cannot be read: {error.Message}");
            return null;
        }
    }

    /// <summary>Downloads for an older program are of no use to this one.</summary>
    private static void CheckUnusedUpdate()
    {
        var files = FileUtils.Instance;
        // Without a readable shipped info there is nothing to compare with, so the downloads stay.
        // The path lies in the package, which leads GetDataFromFile on to ApkReader.
        if (Read<AppInfo>(files.GetDataFromFile(Path.Combine(GetPackageResPath(), PathConst.APP_INFO_FILE_NAME))) is not { } shipped) return;
        var place = Path.Combine(GetUpdateResPath(), PathConst.APP_INFO_FILE_NAME);
        var kept = FileUtils.ReadFile(place);
        // What cannot be read today may be of use tomorrow.
        if (kept is null && File.Exists(place)) return;
        // A file that was read but holds no valid JSON gives null here and goes on to the
        // clearing, as does a first start without any file.
        if (Read<AppInfo>(kept) is { } updated)
        {
            // Both conditions are needed: a download marked 1.0 under a program marked 1.1 is
            // cleared, and so is one of the same version whose release mark is false.
            if (updated.appVersion == shipped.appVersion && updated.isReleaseOk) return;
            // The player's choice of language is the one thing carried over.
            shipped.curLanguage = updated.curLanguage;
        }

        Log.Info("删除更新目录");
        files.ClearFolder(GetUpdateResPath());
        // Comes after the clearing, which would otherwise delete this file too. At the next start
        // the versions then agree.
        SaveLocalAppInfo(shipped);
    }
}

/// <summary>Finds files in several folders, the first one first.</summary>
public sealed class FileUtils
{
    private static readonly PerGame<FileUtils> One = new(() => new());

    /// <summary>
    /// Maps a name as asked, with forward slashes, to the file found for it.
    /// </summary>
    private readonly Dictionary<string, string> m_cachedEntries = [];

    public static FileUtils Instance => One.Value;

    private static string Home => World.Current.Device.Folders.Persistent;

    public List<string> SearchPathArray { get; } = [];

    /// <summary>
    /// The order of the list is the order of the search, and a new front folder goes before earlier
    /// ones. Names already cached keep their place until PurgeCachedEntries.
    /// </summary>
    public void AddSearchPath(string path, bool front = true) => SearchPathArray.Insert(front ? 0 : SearchPathArray.Count, path);

    /// <summary>Empty when there is no such file, and for what already is a whole path.</summary>
    public string FullPathForFilename(string? path)
    {
        if (path is null) return "";
        path = path.Replace('\\', '/');
        // The file is checked again because it may have been deleted since. A missing one is
        // searched for anew.
        if (m_cachedEntries.TryGetValue(path, out var known) && File.Exists(known)) return known;
        // Such paths are not looked up in the folders. For GetDataFromFile this means that only
        // the shipped assets are asked, so read a whole path on disk with ReadFile instead.
        if (Path.IsPathRooted(path) || path.Contains(PathUtil.AppContentPath, StringComparison.Ordinal)) return "";
        var found = SearchPathArray.Select(folder => Path.Combine(folder, path)).FirstOrDefault(file => File.Exists(file));
        return found is null ? "" : m_cachedEntries[path] = found;
    }

    public bool IsFileExit(string fileName) => FullPathForFilename(fileName) != "";

    public bool IsDirectoryExit(string dirPath) => Directory.Exists(dirPath);

    /// <summary>Null when there is none. Also knows what was shipped.</summary>
    public byte[]? GetDataFromFile(string path) => ReadFile(FullPathForFilename(path)) ?? ApkReader.Instance.ReadAll(path);

    /// <summary>Null also for one that the disk does not give today.</summary>
    internal static byte[]? ReadFile(string path)
    {
        try
        {
            // A caller that must tell a missing file from an unreadable one has to ask File.Exists
            // as well, as CheckUnusedUpdate does.
            return File.Exists(path) ? File.ReadAllBytes(path) : null;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warn($"{path} cannot be read: {error.Message}");
            return null;
        }
    }

    public void PurgeCachedEntries() => m_cachedEntries.Clear();

    /// <summary>The folder itself stays.</summary>
    public void ClearFolder(string dirPath)
    {
        if (!Directory.Exists(dirPath)) return;
        try
        {
            // The first failure ends the clearing, so some entries may remain.
            foreach (var folder in Directory.GetDirectories(dirPath)) Directory.Delete(folder, true);
            foreach (var file in Directory.GetFiles(dirPath)) File.Delete(file);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warn($"{dirPath}  delete error  :{error.Message}");
        }

        // Runs after a failure too, since part of the files may be gone by then.
        PurgeCachedEntries();
    }

    /// <summary>From the player's files, or from what was shipped, to the player's files.</summary>
    public void Copy(string? srcPath, string? destPath)
    {
        // The cases go from bad arguments to the copy itself. A source among the player's files
        // must exist; another one is taken from disk if it is there and otherwise from the shipped
        // assets. If neither has it, nothing is written.
        if (srcPath is null || destPath is null) Log.Error("Source path or destination path can not null when copy");
        else if (srcPath == destPath) Log.Error($"Source path and destination path can not same when copy : {srcPath}");
        else if (srcPath.StartsWith(Home, StringComparison.Ordinal) && !File.Exists(srcPath))
            Log.Error($"Source file not exists persistentDataPath : {srcPath}");
        else if ((File.Exists(srcPath) ? File.ReadAllBytes(srcPath) : ApkReader.Instance.ReadAll(srcPath)) is { } bytes) Keep(bytes, destPath);
    }

    /// <summary>Among the player's files, wherever else the path may begin.</summary>
    internal static void Keep(byte[] bytes, string path) =>
        File.Replace(path.Contains(Home, StringComparison.Ordinal) ? path : Path.Combine(Home, path), bytes);
}

/// <summary>Reads the files that came with the game: they lie among its assets.</summary>
public sealed class ApkReader
{
    private static readonly PerGame<ApkReader> One = new(() => new());

    /// <summary>
    /// Keyed by the text exactly as it was given, so two spellings of one path have two entries.
    /// </summary>
    private readonly Dictionary<string, string> m_pathCache = [];

    public static ApkReader Instance => One.Value;

    public static string AssetsPath => "assets";

    /// <summary>"assets/" and the way below it.</summary>
    public string PathTransform(string pathOrName)
    {
        if (m_pathCache.TryGetValue(pathOrName, out var known)) return known;
        var path = pathOrName.Replace('\\', '/');
        var start = path.IndexOf(PathUtil.AppContentPath, StringComparison.Ordinal);
        // Cuts away everything up to the end of the content path. Without that part the whole path
        // stays: "pkg\a.json" becomes "assets/pkg/a.json".
        return m_pathCache[pathOrName] = $"{AssetsPath}/{(start < 0 ? path : path[(start + PathUtil.AppContentPath.Length)..])}";
    }

    public bool Contains(string pathOrName) => World.Current.Assets.Has(Key(pathOrName));

    /// <summary>
    /// A read-only stream over bytes already in memory. The caller disposes of it.
    /// </summary>
    public Stream? GetInputStream(string pathOrName) => ReadAll(pathOrName) is { } bytes ? new MemoryStream(bytes, false) : null;

    public byte[]? ReadAll(string pathOrName) => Contains(pathOrName) ? World.Current.Assets.Find<TextAsset>(Key(pathOrName))?.Bytes : null;

    public bool CopyFile(string srcName, string dest)
    {
        if (ReadAll(srcName) is not { } bytes) return false;
        FileUtils.Keep(bytes, dest);
        return true;
    }

    public bool CopyDirectory(string subPath, string dest)
    {
        if (subPath == "") return false;
        // The closing slash keeps "pkg" from also meaning "pkg2", and its length cuts the names:
        // "pkg/ui/a.json" leaves "ui/a.json" below dest.
        var start = Key(subPath).TrimEnd('/') + "/";
        var inside = World.Current.Assets.List(start);
        foreach (var file in inside) CopyFile(file, Path.Combine(dest, file[start.Length..]));
        // Tells whether anything lay there, not whether each copy succeeded.
        return inside.Count > 0;
    }

    /// <summary>
    /// Assets are asked for in lower case and without the leading "assets/", which is 6 + 1 signs
    /// long: "Pkg/A.json" becomes "pkg/a.json".
    /// </summary>
    private string Key(string pathOrName) => PathTransform(pathOrName)[(AssetsPath.Length + 1)..].ToLowerInvariant();
}

/// <summary>A second archive beside the program. There is none.</summary>
public sealed class ObbReader
{
    /// <summary>
    /// Answers false or null to all questions, in line with GetObbResPath, so callers can ask it
    /// without a special case.
    /// </summary>
    public static ObbReader Instance { get; } = new();

    public string? ObbPath => null;

    public bool Contains(string pathOrName) => false;

    public byte[]? ReadAll(string pathOrName) => null;
}
