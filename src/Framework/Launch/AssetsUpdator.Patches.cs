using System.Collections;
using System.Text.Json;
using System.Text.RegularExpressions;
using Zuz.Base;
using Zuz.GameUp;
using ScriptUtility = Zuz.Script.Utility;

/// <summary>Brings the downloaded files from one version to another by archives that hold only what has changed.</summary>
public partial class AssetsUpdator
{
    private const int Percent = 100;

    /// <summary>Archives that wait for the worker. It is also the lock that guards them.</summary>
    private readonly Queue<ZipData> m_QueueToUnpack = new();

    private Thread? m_ThreadUnpack;
    private volatile bool isUnpackingOver;

    /// <summary>An archive, and what to do when it is unpacked.</summary>
    public record ZipData(byte[] Data, Action callBack);

    /// <param name="patchUrl">Where the description of a version is; "$platform" and "$version" are filled in.</param>
    /// <param name="minVersion">The version that is there already.</param>
    public IEnumerator HandlePatchsFromServer(string patchUrl, long minVersion, long maxVersion)
    {
        // After the start it is the bundle manager who keeps the list.
        hashPersistent ??= AssetBundleManager.hashPersistent;
        var isIncomplete = false;
        var names = new HashSet<string>();
        var patches = new SortedDictionary<long, Dictionary<string, object?>>();
        IsUpdateDll.Tell(true);
        for (var version = maxVersion; version > minVersion; version--)
        {
            CurrStatus = Status.RequestingPatchInfo;
            var address = GetUrlByPlatform(patchUrl, version)!;
            using var request = DownloadFromServer(address);
            yield return request;
            var (patch, error) = request.error is { } failure ? (null, failure) : ReadPatch(request.text);
            if (!SafeAddress.Is(address))
            {
                patch = null;
                error = " can be changed by anybody on its way";
            }

            if (patch is null)
            {
                isIncomplete = true;
                RaiseError(ErrCode.ERequestPatchList, address + error);
                continue;
            }

            // An older version only counts if it has files that no newer one replaces.
            var before = names.Count;
            names.UnionWith(((Dictionary<string, object?>)patch["list"]!).Keys);
            if (names.Count > before || patches.Count == 0) patches[version] = patch;
        }

        var total = Percent;
        foreach (var (version, patch) in patches)
        {
            total = patch.ContainsKey("total_size") ? (int)patch.Number("total_size", 0) : Percent;
            var list = hashCheck.Parse(JsonTable.ToText(patch)) ?? new();
            var addresses = patch.Texts("patch_list") ?? [];
            for (var i = 0; i < addresses.Length; i++)
            {
                byte[]? archive = null;
                yield return DownloadPatch(GetUrlByPlatform(addresses[i], version)!, total, bytes => archive = bytes);
                if (archive is null) yield break;
                totalZip++;
                var isLast = i == addresses.Length - 1;
                UnpackResToPersistentDataPath(archive, () =>
                {
                    if (isLast && !TakeOver(list)) isIncomplete = true;
                    Interlocked.Increment(ref unpackedZip);
                });
            }

            // The next version overwrites files of this one.
            yield return Wait.Until(() => Volatile.Read(ref unpackedZip) >= totalZip);
        }

        RaiseProgress(total, total);
        CurrStatus = Status.WaitingForExtraction;
        LogHelpBase.LogMessage("Updator:PatchZipFinish");
        if (isIncomplete)
        {
            RaiseError(ErrCode.EDownloadPatch, $"The update to version {maxVersion} is not complete.");
            yield break;
        }

        World.Device.Phone.Call("toastMessage", I18NManager.GetText("reboot_app"));
        World.Device.Phone.Call("reboot");
        yield return OnUpdateCompleted();
    }

    /// <summary>Leaves an archive to the worker, which is started if there is none.</summary>
    public void UnpackResToPersistentDataPath(byte[] data, Action callBack)
    {
        lock (m_QueueToUnpack)
        {
            m_QueueToUnpack.Enqueue(new(data, callBack));
            Monitor.Pulse(m_QueueToUnpack);
        }

        if (m_ThreadUnpack is not null) return;
        m_ThreadUnpack = new(StartUnpackToPersistent) { IsBackground = true, Name = "Unpack updates" };
        m_ThreadUnpack.Start(PersistentFolder);
    }

    /// <summary>What the worker does.</summary>
    /// <param name="param">The folder for the files.</param>
    [NotForScripts]
    public void StartUnpackToPersistent(object? param)
    {
        while (NextArchive() is { } archive)
        {
            try
            {
                using var zip = ScriptUtility.OpenZip(new MemoryStream(archive.Data));
                ScriptUtility.DecompressFile(zip, "update", param as string ?? PersistentFolder);
            }
            catch (Exception error)
            {
                LogHelpBase.LogError($"An archive of the update cannot be read: {error.Message}");
            }

            try
            {
                archive.callBack();
            }
            catch (Exception error)
            {
                // The next ones wait for this worker as well.
                LogHelpBase.LogError(error);
            }
        }
    }

    /// <summary>Waits for the archive that the worker is at; others are dropped.</summary>
    private void EndUnpacking()
    {
        lock (m_QueueToUnpack)
        {
            isUnpackingOver = true;
            Monitor.PulseAll(m_QueueToUnpack);
        }

        if (m_ThreadUnpack is { } thread) LuaLock.Free(thread.Join);
    }

    private ZipData? NextArchive()
    {
        lock (m_QueueToUnpack)
        {
            while (m_QueueToUnpack.Count == 0 && !isUnpackingOver) Monitor.Wait(m_QueueToUnpack);
            return isUnpackingOver ? null : m_QueueToUnpack.Dequeue();
        }
    }

    private static (Dictionary<string, object?>? Patch, string Error) ReadPatch(string text)
    {
        try
        {
            var patch = JsonTable.Parse(text);
            return patch.GetValueOrDefault("list") is Dictionary<string, object?> ? (patch, "") : (null, " names no files");
        }
        catch (JsonException error)
        {
            return (null, error.Message);
        }
    }

    /// <summary>Notes the files that are what the list says; false when one is not.</summary>
    private bool TakeOver(hashCheck list)
    {
        var isWhole = true;
        foreach (var name in list.list?.Keys.ToArray() ?? [])
        {
            if (BundlePath.Below(PersistentFolder, name) is { } path && OwnFile.Exists(path) && CrcOf(path) == list.GetCheckSum(name))
            {
                hashPersistent?.Update(name, list.Entry(name));
                continue;
            }

            isWhole = false;
            LogHelpBase.LogError($"{name} is not the published file.");
        }

        return isWhole;
    }

    /// <summary>-1, which no file has, for one that cannot be read.</summary>
    private static long CrcOf(string path)
    {
        try
        {
            using var file = OwnFile.OpenRead(path);
            return FileSum.Of(file);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            LogHelpBase.LogError(error.Message);
            return -1;
        }
    }

    [GeneratedRegex(@"(\d+/[^/]*)\.zip$")]
    private static partial Regex NameOfArchive();

    private IEnumerator DownloadPatch(string address, int total, Action<byte[]> take)
    {
        if (!SafeAddress.Is(address))
        {
            RaiseError(ErrCode.EDownloadPatch, $"Anybody could change an archive on its way from {address}");
            yield break;
        }

        StartDownloadApk.Tell(NameOfArchive().Match(address).Groups[1].Value);
        CurrStatus = Status.DownloadingPatch;
        for (var retries = DOWNLOAD_RETRY_TIMES; ; retries--)
        {
            LogHelpBase.LogMessage($"Downloading patch from [{address}]");
            RaiseProgress(0, total);
            using var request = new Request(UrlStr(address), World) { CertificateCheck = new AcceptAllCert() };
            yield return Follow(request, () =>
            {
                if (total != Percent) RaiseProgress((int)request.BytesReceived, total);
                else if (request.Progress > 0) RaiseProgress((int)(request.Progress * Percent), Percent);
            });
            if (request.HasSucceeded)
            {
                LogHelpBase.LogMessage($"Download url[{address}] success!");
                take(request.Bytes);
                yield break;
            }

            if (retries == 0)
            {
                RaiseError(ErrCode.EDownloadPatch, $"Retry download path from [{address}] failed");
                yield break;
            }

            LogHelpBase.LogMessage($"Retry downloading patch from [{address}]");
            yield return Wait.RealSeconds(DOWNLOAD_RETRY_INTERVAL);
        }
    }
}
