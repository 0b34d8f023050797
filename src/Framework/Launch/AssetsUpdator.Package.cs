using System.Collections;
using System.Net;
using System.Security.Cryptography;
using System.Text.RegularExpressions;
using Zuz.Base;
using Zuz.GameUp;
using ScriptUtility = Zuz.Script.Utility;

/// <summary>
/// Fetches a newer version of the program itself, in parts that are checked if the service names their sums. It is never started from here:
/// the player gets to see where it lies.
/// </summary>
public partial class AssetsUpdator
{
    private const string PackageEnd = ".apk", Unfinished = ".new";
    private const int SuffixLength = 2;

    /// <summary>Its megabytes: progress is told in whole ones.</summary>
    private const int PartWeight = 6;

    private const float ReportPause = 0.1f, PauseAfterFailure = 2, PauseAfterDamage = 1.6f, PauseBetweenPackages = 3;

    /// <summary>Seconds without a byte after which a download is given up.</summary>
    private const double LongestStandstill = 20;

    /// <summary>The length of a part.</summary>
    public static readonly int _6M = 6 << 20;

    public string cachefullfileName = "";
    public int downloadTryTimes;

    private SceneObject? mConfirmUI;

    [GeneratedRegex(@"(?<!\d\.?)(\d{1,9}(?:\.\d{1,9})*)\.(?:apk|ipa)$")]
    private static partial Regex VersionInAddress();

    [GeneratedRegex(@"([^/\\]+\.apk)$")]
    private static partial Regex NameInAddress();

    /// <summary>Looks whether there is a newer package than this program, and fetches it.</summary>
    public IEnumerator UpdateApk(Dictionary<string, object?> serverUpdateInfo, string basePersistentPath)
    {
        shouldInstallApk = false;
        cachefullfileName = "";
        var address = serverUpdateInfo.Text("downdload_url") ?? "";
        var version = VersionInAddress().Match(address).Groups[1].Value;
        if (version == "" || !ScriptUtility.VersionIsHigher(version, World.Device.ApplicationVersion))
        {
            LogHelpBase.LogMessage("Updator:downdload_url");
            yield break;
        }

        if (enableLuaApk || !NameInAddress().IsMatch(address)) yield break;
        if (!SafeAddress.Is(address))
        {
            LogHelpBase.LogError($"Anybody could change a program on its way from {address}");
            yield break;
        }

        if (OwnFolder.Exists(basePersistentPath + "dlls")) OwnFolder.Delete(basePersistentPath + "dlls", true);
        StartDownloadApk.Tell(version);
        address = address.Replace("$CHANNEL_ID", ChannelStr);
        var steps = serverUpdateInfo.GetValueOrDefault("md5") is Dictionary<string, object?> { Count: > 0 } sums
            ? DownloadParts(address, basePersistentPath, sums) : DownloadApk(address, RaiseDownload);
        yield return Steps.Guard(steps, error =>
        {
            // Where there is no room for it, it would be fetched again and again.
            RaiseError(ErrCode.EDownloadPatch, error.Message);
            ShowGoToInstall(true);
        });
        // Half of an older one, which was on its way as the program was ended by force.
        DeletePackages(Unfinished);
        shouldInstallApk = true;
    }

    /// <summary>A whole package, tried again some times. In the end the player is asked to install it, or to try once more.</summary>
    public IEnumerator DownloadApk(string url, UpdateProgress? downloadProgress)
    {
        if (NameInAddress().Match(url) is not { Success: true } name) yield break;
        for (var path = PersistentFolder + name.Value; ; LogHelpBase.LogError($"{url} has not arrived; trying again"))
        {
            var isThere = false;
            yield return Download(url, downloadProgress, path, () => isThere = true);
            if (isThere)
            {
                cachefullfileName = path;
                break;
            }

            if (++downloadTryTimes > MaxTry)
            {
                downloadTryTimes = 0;
                RaiseError(ErrCode.EDownloadPatch, url);
                break;
            }

            yield return Wait.RealSeconds(PauseBetweenPackages);
        }

        ShowGoToInstall(true);
    }

    /// <summary>One attempt for a whole file.</summary>
    public static IEnumerator DownloadApk(string url, UpdateProgress? downloadProgress, string saveName) =>
        Download(url, downloadProgress, saveName, null);

    /// <summary>A part of a package, tried again until it has the right sum.</summary>
    /// <param name="isTail">The last part, however long it is.</param>
    public static IEnumerator DownloadApk_md5(string url, UpdateProgress? downloadProgress, string saveName, string suffix, string md5Value,
        int partIndex, bool isTail) =>
        DownloadPart(url, downloadProgress, saveName, suffix, md5Value, partIndex, isTail, null);

    /// <param name="completeCallback">Takes 0 if the file has come and 1 if not, and the number of the part.</param>
    public static IEnumerator DownloadApk_ByCoroutine(string url, UpdateProgress? downloadProgress, Action<int, int>? completeCallback,
        string saveName)
    {
        var result = 1;
        yield return Steps.Guard(Download(url, downloadProgress, saveName, () => result = 0), static _ => { });
        completeCallback?.Invoke(result, 0);
    }

    /// <inheritdoc cref="DownloadApk_ByCoroutine"/>
    public static IEnumerator DownloadApk_Md5ByCoroutine(
        string url, UpdateProgress? downloadProgress, Action<int, int>? completeCallback, string saveName, string suffix, string md5Value,
            int partIndex, bool isTail)
    {
        var result = 0;
        yield return Steps.Guard(DownloadApk_md5(url, downloadProgress, saveName, suffix, md5Value, partIndex, isTail), _ => result = 1);
        completeCallback?.Invoke(result, partIndex);
    }

    public static void DownloadApk_Async(Component owner, string url, UpdateProgress? downloadProgress, Action<int, int>? completeCallback,
        string saveName) =>
        owner.StartRoutine(DownloadApk_ByCoroutine(url, downloadProgress, completeCallback, saveName));

    public static void DownloadApk_Md5_Async(
        Component owner,
        string url,
        UpdateProgress? downloadProgress,
        Action<int, int>? completeCallback,
        string saveName,
        string suffix,
        string md5Value,
        int partIndex,
        bool isTail) =>
        owner.StartRoutine(DownloadApk_Md5ByCoroutine(url, downloadProgress, completeCallback, saveName, suffix, md5Value,
            partIndex, isTail));

    /// <param name="bytes">Is used again if it is long enough.</param>
    /// <returns>The buffer, for the next file.</returns>
    [NotForScripts]
    public static byte[] AppendFile(FileStream streamWriter, string appendFilePath, byte[]? bytes)
    {
        using var file = OwnFile.OpenRead(appendFilePath);
        var length = (int)file.Length;
        if (bytes is null || bytes.Length < length) bytes = new byte[length];
        file.ReadExactly(bytes, 0, length);
        streamWriter.Write(bytes, 0, length);
        return bytes;
    }

    public void ShowGoToInstall(bool show)
    {
        if (mConfirmUI == null) mConfirmUI = World.Find("ConfirmRoot");
        if (mConfirmUI != null && mConfirmUI.Transform.ChildCount > 1) mConfirmUI.Transform[1].Object.SetActive(show);
    }

    /// <summary>What the button of the prompt does: installs the package, or tries once more to get it.</summary>
    public void CallInstall()
    {
        LogHelpBase.LogMessage("CallInstall");
        if (InstallApk(cachefullfileName) || UpdateConfig is not { } config) return;
        ShowGoToInstall(false);
        StartRoutine(UpdateApk(config, PersistentFolder));
    }

    /// <summary>Hands a package to the system, which shows it to the player.</summary>
    public static bool InstallApk(string apkPath)
    {
        if (string.IsNullOrEmpty(apkPath)) return false;
        LogHelpBase.LogMessage("install apk:" + apkPath);
        MainThread.Instance.World.Device.Phone.Call("installApk", apkPath);
        return true;
    }

    public void SetCachedFullFileName(string fullFileName) => cachefullfileName = fullFileName;

    public void SkipUpdateJumpAppStore() => shouldInstallApk = false;

    public void ForceUpdateJumpAppStore() => Engine.Log.Warn("Force update android");

    /// <summary>Waits for a download that may take long, as long as it goes on.</summary>
    private static IEnumerator Follow(Request request, Action report)
    {
        var clock = World.Current.Clock;
        var received = 0L;
        var since = clock.RealTime;
        request.Send();
        while (!request.IsDone)
        {
            report();
            if (request.BytesReceived != received)
            {
                received = request.BytesReceived;
                since = clock.RealTime;
            }
            else if (clock.RealTime - since > LongestStandstill) request.Abort();
            yield return Wait.RealSeconds(ReportPause);
        }

        report();
    }

    private static void Report(Request request, UpdateProgress? progress)
    {
        if (request.Progress > 0) progress.Tell(listener => listener((int)(request.Progress * Percent), Percent));
    }

    private static IEnumerator Download(string url, UpdateProgress? progress, string path, Action? done)
    {
        var unfinished = path + Unfinished;
        try
        {
            FileReceiver receiver;
            using (var file = OwnFile.Create(unfinished))
            {
                receiver = new(file);
                using var request = new Request(IP.Url2IPv6(url)) { CertificateCheck = new AcceptAllCert(), Receiver = receiver };
                yield return Follow(request, () => Report(request, progress));
                if (!request.HasSucceeded && receiver.Trouble is null)
                {
                    LogHelpBase.LogError(url + request.Error);
                    yield return Wait.RealSeconds(PauseAfterFailure);
                    yield break;
                }
            }

            if (receiver.Trouble is { } trouble) throw trouble;
            DeletePackages("");
            LogHelpBase.LogMessage("Save Apk: " + path);
            OwnFile.Move(unfinished, path, true);
            done?.Invoke();
        }
        finally
        {
            // The next try begins anew, and half a package must not take the room.
            if (OwnFile.Exists(unfinished)) OwnFile.Delete(unfinished);
        }
    }

    /// <summary>Packages in the download folder, or their parts.</summary>
    private static void DeletePackages(string suffix)
    {
        foreach (var path in OwnFolder.GetFiles(PersistentFolder, $"*{PackageEnd}{suffix}"))
        {
            // Some systems let a star stand for more than asked.
            if (path.Length - path.LastIndexOf(PackageEnd, StringComparison.Ordinal) != PackageEnd.Length + suffix.Length) continue;
            LogHelpBase.LogMessage($"delete exist apk {path}");
            BgDownloadFileMgr.Drop(path);
        }
    }

    /// <param name="refused">Takes the place of further tries where the server sends everything, whichever part it is asked for.</param>
    private static IEnumerator DownloadPart(string url, UpdateProgress? downloadProgress, string saveName, string suffix, string md5Value,
        int partIndex, bool isTail, Action? refused)
    {
        var path = saveName + suffix;
        var from = (long)partIndex * _6M;
        var pause = PauseAfterDamage;
        while (true)
        {
            using var request = new Request(IP.Url2IPv6(url)) { CertificateCheck = new AcceptAllCert(), MostBytes = isTail ? null : _6M }
                .SetHeader("Range", $"bytes={from}-{(isTail ? "" : from + _6M - 1)}");
            yield return Follow(request, () => Report(request, downloadProgress));
            if (refused is not null && request.Status == (int)HttpStatusCode.OK)
            {
                refused();
                yield break;
            }

            if (!request.HasSucceeded)
            {
                LogHelpBase.LogError(url + request.Error);
                yield return Wait.RealSeconds(PauseAfterFailure);
                continue;
            }

            var sum = Convert.ToHexStringLower(MD5.HashData(request.Bytes));
            if (sum.Equals(md5Value, StringComparison.OrdinalIgnoreCase))
            {
                OwnFile.Replace(path, request.Bytes);
                yield break;
            }

            LogHelpBase.LogError($"{sum} != {md5Value}");
            yield return Wait.RealSeconds(pause);
            // Where the sum itself was published wrongly, no further copy is any better.
            pause *= 2;
        }
    }

    private IEnumerator DownloadParts(string address, string folder, Dictionary<string, object?> sums)
    {
        DeletePackages("");
        var path = folder + NameInAddress().Match(address).Value;
        var parts = sums.OrderBy(part => part.Key, StringComparer.Ordinal)
            .Select(part => (Suffix: part.Key, Sum: JsonTable.ToText(part.Value))).ToArray();
        // They end the names of files: any other file of the player could be meant.
        if (Array.Find(parts, part => part.Suffix.IndexOfAny(['/', '\\']) >= 0).Suffix is { } strange)
            throw new InvalidDataException($"A part of {address} leads elsewhere: {strange}");
        // It may have been published with one sum for all, or lie on a server that knows no parts.
        var comesWhole = parts.Length == 1;
        for (var i = 0; i < parts.Length && !comesWhole; i++)
        {
            var before = i;
            var (suffix, sum) = parts[i];
            if (OwnFile.Exists(path + suffix) && HasSums(path + suffix, sum)) LogHelpBase.LogMessage(suffix + " exist!!!");
            else yield return DownloadPart(address, (value, total) =>
                RaiseDownload((value * PartWeight / total + before * PartWeight) * Percent / (parts.Length * PartWeight), total),
                path, suffix, sum, i, i == parts.Length - 1, () => comesWhole = true);
        }

        if (comesWhole) yield return DownloadWhole(address, path, [.. parts.Select(part => part.Sum)]);
        // A package of a gigabyte takes its time.
        var joining = Loading<string>.Start(World, () =>
        {
            if (!comesWhole) Join(path, parts.Select(part => path + part.Suffix));
            DeletePackages(new('?', SuffixLength));
            return path;
        });
        yield return joining;
        cachefullfileName = joining.Result ?? "";
        if (cachefullfileName == "") RaiseError(ErrCode.EDownloadPatch, address);
        ShowGoToInstall(true);
    }

    /// <summary>A package in one go, tried again until its parts have the right sums.</summary>
    private IEnumerator DownloadWhole(string address, string path, string[] sums)
    {
        var pause = PauseAfterDamage;
        while (true)
        {
            var isThere = false;
            yield return Download(address, RaiseDownload, path, () => isThere = true);
            if (!isThere) continue;
            var check = Loading<string>.Start(World, () => HasSums(path, sums) ? path : null);
            yield return check;
            if (check.Result is not null) yield break;
            LogHelpBase.LogError($"{address} has arrived damaged");
            OwnFile.Delete(path);
            yield return Wait.RealSeconds(pause);
            pause *= 2;
        }
    }

    private static void Join(string path, IEnumerable<string> parts)
    {
        byte[]? buffer = null;
        using (var package = OwnFile.Create(path + Unfinished))
            foreach (var part in parts) buffer = AppendFile(package, part, buffer);
        OwnFile.Move(path + Unfinished, path, true);
    }

    /// <summary>Whether a file is what was published: each part of it, and with the last one all that is left, has its own sum.</summary>
    private static bool HasSums(string path, params string[] sums)
    {
        try
        {
            using var file = OwnFile.OpenRead(path);
            var part = new byte[sums.Length > 1 ? _6M : 0];
            for (var i = 0; i < sums.Length; i++)
            {
                var sum = i == sums.Length - 1 ? MD5.HashData(file) : MD5.HashData(part.AsSpan(0, file.ReadAtLeast(part, part.Length, false)));
                if (!Convert.ToHexString(sum).Equals(sums[i], StringComparison.OrdinalIgnoreCase)) return false;
            }

            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // On a damaged disk it would be in the way for ever.
            LogHelpBase.LogError(error.Message);
            return false;
        }
    }

    private sealed class FileReceiver(FileStream file) : RequestReceiver(new byte[262144])
    {
        /// <summary>Why the disk has not taken it: the next try would end in the same way.</summary>
        public IOException? Trouble { get; private set; }

        protected override bool ReceiveData(byte[] data, int dataLength)
        {
            try
            {
                file.Write(data, 0, dataLength);
            }
            catch (IOException error)
            {
                Trouble = error;
            }

            return Trouble is null;
        }
    }
}
