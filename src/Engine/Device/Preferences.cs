using System.Globalization;
using System.Text.Json;

namespace Engine;

/// <summary>
/// Small values that last from one start to the next, one store for the client and all games. Several programs may use the same file:
/// each writes only what it has changed itself.
/// </summary>
public sealed class Preferences
{
    private static readonly TimeSpan PauseAfterFailure = TimeSpan.FromSeconds(2);

    private readonly Lock gate = new(), saving = new();
    private readonly string? file;
    private Dictionary<string, string> values;

    /// <summary>The keys that were written or deleted since the last time; where something was only added, how much.</summary>
    private Dictionary<string, int?> changed = [];

    private bool isCleared, isWaiting;
    private TimeSpan delay;
    private Timer? saver;

    /// <param name="file">Where they are kept; without one they end with the program. If it makes no sense, the one before counts.</param>
    [NotForScripts]
    public Preferences(string? file = null)
    {
        this.file = file;
        values = Read(file) ?? Read(file + ".old") ?? [];
    }

    /// <summary>Why they cannot be written at the moment.</summary>
    [NotForScripts]
    public Exception? Trouble { get; private set; }

    public int GetInt(string key, int otherwise = 0) => ToInt(Get(key), otherwise);

    public float GetFloat(string key, float otherwise = 0) =>
        float.TryParse(Get(key), NumberStyles.Float, CultureInfo.InvariantCulture, out var value) ? value : otherwise;

    public string GetText(string key, string otherwise = "") => Get(key) ?? otherwise;

    public void Set(string key, int value) => Set(key, value.ToString(CultureInfo.InvariantCulture));

    public void Set(string key, float value) => Set(key, value.ToString("R", CultureInfo.InvariantCulture));

    public void Set(string key, string value)
    {
        lock (gate)
        {
            if (values.TryGetValue(key, out var old) && old == value) return;
            values[key] = value;
            changed[key] = null;
            Note();
        }
    }

    /// <summary>Adds to a whole number, to which other programs may add at the same time.</summary>
    public void Add(string key, int amount)
    {
        lock (gate)
        {
            values[key] = Sum(values, key, amount);
            changed[key] = changed.TryGetValue(key, out var before) ? before + amount : amount;
            Note();
        }
    }

    public bool Has(string key) => Get(key) != null;

    public void Delete(string key)
    {
        lock (gate)
        {
            if (!values.Remove(key)) return;
            changed[key] = null;
            Note();
        }
    }

    public void DeleteAll()
    {
        lock (gate)
        {
            values.Clear();
            changed.Clear();
            isCleared = true;
            Note();
        }
    }

    /// <summary>What other programs have written by now counts here, too.</summary>
    [NotForScripts]
    public void Refresh()
    {
        // Whoever is writing takes it over anyway.
        if (!saving.TryEnter()) return;
        try
        {
            if (Read(file) is { } newest) TakeOver(newest);
        }
        finally
        {
            saving.Exit();
        }
    }

    /// <summary>
    /// From now on each change is on the disk a little later, whatever ends the program. Changes wait for each other so long.
    /// </summary>
    [NotForScripts]
    public void SaveAfterChanges(TimeSpan delay)
    {
        lock (gate)
        {
            this.delay = delay;
            saver ??= new(_ => Save());
            if (changed.Count > 0 || isCleared) saver.Change(delay, Timeout.InfiniteTimeSpan);
        }
    }

    /// <summary>Writes at once, but where changes are saved by themselves, nobody waits for the disk: a game would stumble.</summary>
    [NotForScripts]
    public void SaveSoon()
    {
        lock (gate)
        {
            if (saver?.Change(TimeSpan.Zero, Timeout.InfiniteTimeSpan) == true) return;
        }

        Save();
    }

    /// <summary>Writes now. What cannot be written stays in memory, and is tried again with the next change, or when there may be room again.</summary>
    public void Save()
    {
        if (file is null) return;

        // However long the disk takes, only those wait who want to write, too. Scripts may hear meanwhile that it could not be done.
        using (Blocking.Hold(saving))
        {
            Dictionary<string, int?> taken;
            Dictionary<string, string> wanted;
            bool isAnew, isWritten = false;
            lock (gate)
            {
                isWaiting = false;
                if (changed.Count == 0 && !isCleared) return;
                taken = changed;
                wanted = new(values);
                isAnew = isCleared;
                changed = [];
                isCleared = false;
            }

            try
            {
                Dictionary<string, string>? known = null;
                var merged = wanted;
                WholeFile.Change(file, () =>
                {
                    // What nobody can read just now, such as during a backup, holds what was known here.
                    known = isAnew ? [] : Read(file);
                    merged = known ?? wanted;
                    if (known is not null) Apply(taken, wanted, merged);
                    return JsonSerializer.SerializeToUtf8Bytes(merged);
                    // One that makes no sense must not take the place of the one before.
                }, () => known is null ? null : file + ".old");
                isWritten = true;
                TakeOver(merged);
                Trouble = null;
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                if (Trouble?.HResult != error.HResult) Log.Warn($"Settings cannot be saved: {error.Message}");
                Trouble = error;
                lock (gate) saver?.Change(PauseAfterFailure, Timeout.InfiniteTimeSpan);
            }
            finally
            {
                if (!isWritten) PutBack(taken, isAnew);
            }
        }
    }

    /// <summary>Makes the same changes to other values.</summary>
    private static void Apply(Dictionary<string, int?> changes, Dictionary<string, string> values, Dictionary<string, string> target)
    {
        foreach (var (key, amount) in changes)
            if (amount is { } more) target[key] = Sum(target, key, more);
            else if (values.TryGetValue(key, out var value)) target[key] = value;
            else target.Remove(key);
    }

    /// <summary>What is in the file by now counts here, too, but for what has changed since it was written.</summary>
    private void TakeOver(Dictionary<string, string> written)
    {
        lock (gate)
        {
            if (isCleared) return;
            Apply(changed, values, written);
            values = written;
        }
    }

    /// <summary>Changes that could not be written wait with those that have come since.</summary>
    private void PutBack(Dictionary<string, int?> taken, bool isAnew)
    {
        lock (gate)
        {
            if (isCleared) return;
            isCleared = isAnew;
            foreach (var (key, amount) in taken) changed[key] = changed.TryGetValue(key, out var later) ? amount + later : amount;
        }
    }

    private static Dictionary<string, string>? Read(string? file)
    {
        if (!File.Exists(file)) return null;
        try
        {
            var read = JsonSerializer.Deserialize<Dictionary<string, string?>>(WholeFile.Read(() => File.ReadAllText(file)), JsonStyle.Fields);
            return read?.Where(pair => pair.Value is not null).ToDictionary(pair => pair.Key, pair => pair.Value!);
        }
        catch (Exception error) when (error is JsonException or IOException or UnauthorizedAccessException)
        {
            Log.Warn($"{file} cannot be read: {error.Message}");
            return null;
        }
    }

    private void Note()
    {
        if (isWaiting || saver is null) return;
        isWaiting = true;
        saver.Change(delay, Timeout.InfiniteTimeSpan);
    }

    private static int ToInt(string? value, int otherwise = 0) =>
        int.TryParse(value, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number) ? number : otherwise;

    private static string Sum(Dictionary<string, string> values, string key, int amount) =>
        (ToInt(values.GetValueOrDefault(key)) + amount).ToString(CultureInfo.InvariantCulture);

    private string? Get(string key)
    {
        lock (gate) return values.GetValueOrDefault(key);
    }
}
