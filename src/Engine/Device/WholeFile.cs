using System.Runtime.InteropServices;
using Microsoft.Win32.SafeHandles;

namespace Engine;

/// <summary>Writes files that are always whole, however a program ends.</summary>
[NotForScripts]
public static class WholeFile
{
    /// <summary>Tells what is half written from files that belong there, such as a diary.2026-12 beside the diary.</summary>
    private const string Unfinished = ".new";

    private const int LockTries = 100, LockPause = 10;
    private const int LinuxTaken = 11, MacTaken = 35, WindowsTaken = unchecked((int)0x80070020);
    private const int InputOutput = 5, WindowsBadData = unchecked((int)0x80070017), WindowsBadDevice = unchecked((int)0x8007045D);

    private static readonly System.Collections.Concurrent.ConcurrentDictionary<string, bool> Swept = new();

    /// <summary>Within the program each waits for its turn, however slow the disk is.</summary>
    private static readonly Lock Changing = new();

    private static int count;

    /// <summary>Makes new content of what is there, while no other program does the same.</summary>
    /// <param name="make">Null leaves the file as it is.</param>
    /// <param name="backup">Where the old content stays; asked once the new one is made.</param>
    public static void Change(string path, Func<byte[]?> make, Func<string?>? backup = null)
    {
        // Scripts may hear meanwhile of what another thread finds there.
        using (Blocking.Hold(Changing))
        {
            Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
            using var turn = TakeTurn(path);
            if (make() is { } content) Write(path, content, backup?.Invoke());
        }
    }

    /// <param name="backup">Where the old content stays.</param>
    public static void Write(string path, byte[] content, string? backup = null) => Write(path, file => file.Write(content), backup);

    /// <summary>The same for content that comes piece by piece.</summary>
    /// <param name="isOneOfMany">As in an archive: to wait for the disk with each would take far longer than all the rest.</param>
    public static void Write(string path, Action<FileStream> write, string? backup = null, bool isOneOfMany = false)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        if (!isOneOfMany && Swept.TryAdd(path, true)) Sweep(path);

        // Another program may write the same file at the same moment. In archives names may be as long as disks take them.
        var own = $"{Environment.ProcessId}-{Interlocked.Increment(ref count)}{Unfinished}";
        var beside = isOneOfMany ? Path.Combine(Path.GetDirectoryName(Path.GetFullPath(path))!, own) : $"{path}.{own}";
        try
        {
            using (var file = new FileStream(beside, FileMode.CreateNew, FileAccess.Write, FileShare.None))
            {
                write(file);
                if (!isOneOfMany) Flush(file);
            }

            ForgetReadOnly(path);
            if (backup is not null && File.Exists(path))
            {
                ForgetReadOnly(backup);
                Insist(() => File.Copy(path, backup, overwrite: true));
            }

            Move(beside, path, overwrite: true);
        }
        catch
        {
            File.Delete(beside);
            throw;
        }
    }

    /// <summary>Some disks, mostly those of a network, only tell now that they are full. The framework keeps that to itself.</summary>
    private static void Flush(FileStream file)
    {
        const int full = 28, quota = 122;
        file.Flush(flushToDisk: !OperatingSystem.IsLinux());
        if (OperatingSystem.IsLinux() && Sync(file.SafeFileHandle) != 0 && Marshal.GetLastPInvokeError() is InputOutput or full or quota)
            throw new IOException($"{Marshal.GetLastPInvokeErrorMessage()} : '{file.Name}'", Marshal.GetLastPInvokeError());
    }

    [DllImport("libc", EntryPoint = "fsync", SetLastError = true)]
    private static extern int Sync(SafeFileHandle file);

    public static void Move(string from, string to, bool overwrite) => Insist(() => File.Move(from, to, overwrite));

    /// <summary>Whether it is the disk that has failed, and not somebody who holds a file.</summary>
    public static bool IsDiskDamage(Exception error) => error.HResult is InputOutput or WindowsBadData or WindowsBadDevice;

    /// <summary>Looks again where a backup, a virus scanner or the disk of a network holds something back for a moment.</summary>
    public static T Read<T>(Func<T> read, bool isPatient = true)
    {
        const int tries = 3, pause = 100;
        for (var left = isPatient ? tries : 0; ; left--)
        {
            try
            {
                return read();
            }
            catch (Exception error) when (left > 0
                && error is IOException and not (FileNotFoundException or DirectoryNotFoundException) or UnauthorizedAccessException)
            {
                Log.Warn(error.Message);
                Thread.Sleep(pause);
            }
        }
    }

    /// <summary>Windows refuses while anybody looks at one of the files, as virus scanners do at each that was just written.</summary>
    private static void Insist(Action change)
    {
        const int tries = 50, pause = 10, denied = unchecked((int)0x80070005), taken = unchecked((int)0x80070020);
        for (var left = tries; ; left--)
        {
            try
            {
                change();
                return;
            }
            catch (Exception error) when (left > 0 && OperatingSystem.IsWindows() && error.HResult is denied or taken)
            {
                Thread.Sleep(pause);
            }
        }
    }

    /// <summary>Only one program at a time reads and writes it anew. One that holds the turn for too long is not waited for.</summary>
    private static FileStream? TakeTurn(string path)
    {
        ForgetReadOnly(path + ".lock");
        for (var i = 0; i < LockTries; i++)
        {
            try
            {
                return new(path + ".lock", FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
            }
            catch (IOException error) when (error.HResult is LinuxTaken or MacTaken or WindowsTaken)
            {
                Thread.Sleep(LockPause);
            }
        }

        return null;
    }

    /// <summary>Files that come back from a disc or a backup are often marked so, and then stay as they are.</summary>
    private static void ForgetReadOnly(string path)
    {
        var file = new FileInfo(path);
        if (file is not { Exists: true, IsReadOnly: true }) return;
        try
        {
            file.IsReadOnly = false;
        }
        catch (UnauthorizedAccessException)
        {
            // It belongs to another user; in a folder of one's own it can be replaced all the same.
        }
    }

    /// <summary>Takes away what programs left that were ended while they wrote.</summary>
    private static void Sweep(string path)
    {
        var full = Path.GetFullPath(path);
        foreach (var left in Directory.GetFiles(Path.GetDirectoryName(full)!, Path.GetFileName(full) + ".*-*" + Unfinished))
            if (int.TryParse(left.AsSpan(full.Length + 1).ToString().Split('-')[0], out var writer) && !IsAtWork(writer)) File.Delete(left);
    }

    private static bool IsAtWork(int process)
    {
        try
        {
            using var found = System.Diagnostics.Process.GetProcessById(process);
            return !found.HasExited;
        }
        catch (ArgumentException)
        {
            return false;
        }
        catch (System.ComponentModel.Win32Exception)
        {
            // It belongs to the system or to another user.
            return true;
        }
    }
}
