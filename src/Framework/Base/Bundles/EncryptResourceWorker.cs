using System.Collections.Concurrent;
using System.Diagnostics;
using System.IO.Hashing;
using Zuz.Common;

namespace Zuz.Base;

/// <summary>Reads bundle files on a thread of its own, one after another, and deciphers those that are stored so.</summary>
public class EncryptResourceWorker
{
    /// <summary>Takes the content and the bundle's name.</summary>
    public delegate byte[] DecryptorHandler(byte[] content, string assetBundleName);

    private static DecryptorHandler? ms_Decryptor;

    private readonly BlockingCollection<EncryptResourceLoader> m_QueueToLoad = [];
    private readonly World world = MainThread.Instance.World;
    private readonly Thread reader;
    private readonly int m_intBitX;
    private readonly string m_ShippedAssetsPath = BaseLoader.GetStreamAssetRelativePath() + "/";
    private readonly string m_StreamingABPath = BaseLoader.GetShippedAssetsPath();

    /// <summary>Tells the stored names of shipped files, if they have others.</summary>
    public ABPathKey? ins;

    /// <param name="bitX">Every so many bytes of a shipped file are inverted; 0 for none.</param>
    public EncryptResourceWorker(int bitX)
    {
        m_intBitX = bitX;
        reader = new(Work) { IsBackground = true, Name = "Bundle reader" };
        reader.Start();
    }

    public static DecryptorHandler? Decryptor { set => ms_Decryptor = value; }

    public void RequestLoad(EncryptResourceLoader job)
    {
        if (m_QueueToLoad.IsAddingCompleted) return;
        world.BeginWork();
        m_QueueToLoad.Add(job);
    }

    /// <summary>Waits for the file that it is at; others are dropped.</summary>
    public void Close()
    {
        m_QueueToLoad.CompleteAdding();
        while (m_QueueToLoad.TryTake(out _)) world.EndWork();
        LuaLock.Free(reader.Join);
    }

    private void Work()
    {
        foreach (var job in m_QueueToLoad.GetConsumingEnumerable())
        {
            Do(job);
            world.EndWork();
        }
    }

    private void Do(EncryptResourceLoader job)
    {
        // A job that is given up loses its path at any moment.
        var (name, path) = (job.assetBundleName, job.assetBundlePath ?? "");
        var time = Stopwatch.StartNew();
        try
        {
            var content = job.bytes is { } downloaded ? Store(downloaded, name, path) : Read(name, path);
            if (job.isEncry)
            {
                Log.Warn($"loadtextfinish2:{time.ElapsedMilliseconds} ms");
                time.Restart();
                content = (ms_Decryptor ?? throw new InvalidOperationException("There is no decryptor yet."))(content, name);
                Log.Warn($"loadtextractfinish{time.ElapsedMilliseconds} ms");
            }

            if (job.crc != 0 && Crc32.HashToUInt32(content) != job.crc)
                throw new InvalidDataException("its bytes are not those that were written");
            job.bytes = content;
            job.isDone = true;
        }
        catch (Exception error)
        {
            Log.Error($"Loading asset bundle at path[{path}] error! {error.Message}");
            job.bytes = null;
            if (job.isEncry) job.error = error.Message;
            else job.isDone = true;
        }
    }

    /// <summary>What was downloaded is kept and used only if it is the published file.</summary>
    private static byte[] Store(byte[] content, string name, string path)
    {
        AssetBundleManager.CheckPublished(content, name);
        AssetBundleManager.CheckSaveFile(path, content, name);
        return content;
    }

    private byte[] Read(string name, string path)
    {
        var isShipped = path.StartsWith(m_ShippedAssetsPath, StringComparison.Ordinal);
        if (path.StartsWith(m_StreamingABPath, StringComparison.Ordinal) && ins != null
            && ins.Get(path[m_StreamingABPath.Length..]) is { Length: > 0 } stored)
            path = m_StreamingABPath + stored;
        var content = File.ReadAllBytes(path);
        if (isShipped) ResKey.CalContent(content, content.Length, m_intBitX);
        else AssetBundleManager.CheckPublished(content, name);
        return content;
    }
}
