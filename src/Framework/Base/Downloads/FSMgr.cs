namespace Zuz.Base;

/// <summary>Lends files that are open for writing, each to one user at a time.</summary>
public class FSMgr
{
    private static readonly Lock InstanceGate = new();
    private static FSMgr? instance;

    /// <summary>Nothing is logged in it: that may wait for scripts, which may be waiting for a file.</summary>
    private readonly Lock m_lockObj = new();
    private readonly Dictionary<string, FileStream> cacheDic = [];

    public static FSMgr Instance
    {
        get
        {
            lock (InstanceGate) return instance ??= new();
        }
    }

    /// <returns>Null when it is lent already or cannot be opened.</returns>
    public FileStream? Get(string? path)
    {
        if (string.IsNullOrEmpty(path)) return null;
        try
        {
            lock (m_lockObj)
                if (!cacheDic.ContainsKey(path)) return Open(path);
            GameObjectPool.PrintError("FilsStream Get mReference >= 1：" + path);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error(error.ToString());
        }

        return null;
    }

    /// <summary>Closes it; the next user opens it again.</summary>
    public void Return(string path, FileStream? stream)
    {
        FileStream? lent;
        lock (m_lockObj)
            if (cacheDic.Remove(path, out lent)) lent.Dispose();
        if (lent is null) Log.Info("Return false:" + path);
    }

    /// <summary>Whether it is open although nobody has it. Files are closed when they come back, so none is.</summary>
    public bool isOccupate(string path) => false;

    public bool IsLent(string path)
    {
        lock (m_lockObj) return cacheDic.ContainsKey(path);
    }

    public void Dispose()
    {
        lock (m_lockObj)
        {
            foreach (var stream in cacheDic.Values) stream.Dispose();
            cacheDic.Clear();
        }
    }

    public void Print()
    {
        string[] lent;
        lock (m_lockObj) lent = [.. cacheDic.Keys];
        foreach (var path in lent) Log.Error($"Fsmgr error:{path}:1");
    }

    private FileStream Open(string path)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);

        // Without a buffer of its own, what was written is in the file even if the program ends at once.
        return cacheDic[path] = File.Open(path, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.Read, buffer: 0);
    }
}
