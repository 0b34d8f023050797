/*
 * Checks that Preferences keeps its values through damaged files, write protection, other
 * programs, held files and disks that take nothing. Each test has a folder of its own, and several
 * Preferences on one path play several programs. A new object reads the file, so it serves as
 * proof of what is on the disk; Save merges the changes made since then into what others have
 * written. Holding the .lock file open stands for a program that does not give way, and log
 * listeners let a test step in at the moment of trouble.
 */
using System.Diagnostics;
using Engine.Lua;

namespace Tests.Launch;

public sealed class PreferencesTests : IDisposable
{
    private readonly DirectoryInfo folder = Directory.CreateTempSubdirectory();

    /// <summary>
    /// Nothing creates this file beforehand, so Preferences starts empty unless a test writes it.
    /// </summary>
    private string Place => Path.Combine(folder.FullName, "preferences.json");

    public void Dispose() => folder.Delete(true);

    /// <summary>
    /// The last case is valid JSON, but its value is a number and not a text, which counts as
    /// damage too: 5 must not be taken.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("{\"coins\":\"7")]
    [InlineData("[1, 2]")]
    [InlineData("{\"coins\":5}")]
    public void ADamagedFileGivesWayToTheOneBefore(string damaged)
    {
        var first = new Preferences(Place);
        first.Set("coins", 7);
        first.Save();
        // The second save makes the first one the file before. After the damage, coins is
        // therefore 7 and level falls back to 0.
        first.Set("level", 2);
        first.Save();
        File.WriteAllText(Place, damaged);
        var second = new Preferences(Place);
        Assert.Equal((7, 0), (second.GetInt("coins"), second.GetInt("level")));
        second.Set("level", 3);
        second.Save();
        var third = new Preferences(Place);
        Assert.Equal((7, 3), (third.GetInt("coins"), third.GetInt("level")));
        // Damaged once more: saving over a damaged file must not have put the damage in the place
        // of the good older file, or coins would be lost now.
        File.WriteAllText(Place, damaged);
        Assert.Equal(7, new Preferences(Place).GetInt("coins"));
    }

    /// <summary>Many editors put a mark before the text.</summary>
    [Fact]
    public void AFileThatSomebodyEditedIsReadAsWell()
    {
        // Encoding.UTF8 makes WriteAllText put the byte order mark in front.
        File.WriteAllText(Place, "{\"coins\":\"7\"}", System.Text.Encoding.UTF8);
        Assert.Equal(7, new Preferences(Place).GetInt("coins"));
    }

    [Fact]
    public void FilesMarkedAsReadOnlyAreWrittenAllTheSame()
    {
        var own = new Preferences(Place);
        own.Set("coins", 1);
        own.Save();
        // The second round also finds the older file write-protected, which exists only once a
        // save has replaced something.
        for (var coins = 2; coins <= 3; coins++)
        {
            foreach (var file in folder.GetFiles()) file.IsReadOnly = true;
            own.Set("coins", coins);
            own.Save();
            Assert.Equal(coins, new Preferences(Place).GetInt("coins"));
            Assert.All(folder.GetFiles(), file => Assert.False(file.IsReadOnly));
        }
    }

    [Fact]
    public void TwoProgramsLoseNothingOfEachOthers()
    {
        var old = new Preferences(Place);
        old.Set("coins", 1);
        old.Set("hat", "red");
        old.Save();
        var one = new Preferences(Place);
        var two = new Preferences(Place);
        one.Set("coins", 50);
        one.Delete("hat");
        one.Save();
        // Two has not seen what one wrote. Its save must add music only, and take over both the 50
        // and the missing hat instead of writing back 1 and "red".
        two.Set("music", 0);
        two.Save();
        Assert.Equal((50, false), (two.GetInt("coins"), two.Has("hat")));
        // Each turn adds 10 to what the file holds at that time: 50, 60, 70, 80. If the sums known
        // in memory were written, the turn of two would end at 60 again and the last at 70.
        foreach (var program in (Preferences[])[one, two, one])
        {
            program.Add("coins", 5);
            program.Add("coins", 5);
            program.Save();
        }

        var later = new Preferences(Place);
        // With 1 as fallback, the 0 shows that music was really stored.
        Assert.Equal((80, false, 0), (later.GetInt("coins"), later.Has("hat"), later.GetInt("music", 1)));
    }

    /// <summary>Backups do so. What was known here took the place of what the other had won.</summary>
    [Fact]
    public void AFileThatIsHeldForAMomentStillHoldsWhatOthersWrote()
    {
        var one = new Preferences(Place);
        var two = new Preferences(Place);
        two.Set("coins", 50);
        two.Save();
        // One has read nothing of the 50 coins, so it has to read the file before it writes.
        one.Set("music", 0);
        // The file stays shut until Preferences logs its path. The listener then lets go of it,
        // and the save must try again rather than treat the file as empty.
        using (var holder = File.Open(Place, FileMode.Open, FileAccess.ReadWrite, FileShare.None))
        using (Log.Listen(entry =>
        {
            if (entry.Text.Contains(Place)) holder.Dispose();
        })) one.Save();
        Assert.Equal(50, new Preferences(Place).GetInt("coins"));
    }

    [Fact]
    public void ManyWriteAtTheSameMoment()
    {
        // One of a program that was ended while it wrote, and one that somebody keeps.
        File.WriteAllText($"{Place}.{int.MaxValue}-1.new", "");
        // Unlike the one above it does not end in .new, so it must survive the clearing away.
        File.WriteAllText($"{Place}.{int.MaxValue}-12", "");
        // Eight writers save twenty times each under a key of their own, so a single lost merge
        // would leave some key below 19.
        Parallel.For(0, 8, number =>
        {
            var own = new Preferences(Place);
            for (var i = 0; i < 20; i++)
            {
                own.Set($"{number}", i);
                own.Save();
            }
        });
        var all = new Preferences(Place);
        Assert.All(Enumerable.Range(0, 8), number => Assert.Equal(19, all.GetInt($"{number}")));
        Assert.Equal(["preferences.json", $"preferences.json.{int.MaxValue}-12", "preferences.json.lock", "preferences.json.old"],
            folder.GetFiles().Select(file => file.Name).Order());
    }

    [Fact]
    public void AChangeIsOnTheDiskWithoutAnyEnd()
    {
        var own = new Preferences(Place);
        own.SaveAfterChanges(TimeSpan.FromMilliseconds(1));
        own.Set("coins", 7);
        // Each probe reads the file anew, and Save has not been called yet, so only the saving
        // after changes can have written the 7.
        Assert.True(SpinWait.SpinUntil(() => new Preferences(Place).GetInt("coins") == 7, TimeSpan.FromSeconds(60)));
        // The last write may still be on its way.
        own.Save();
    }

    [Fact]
    public void WhoeverSavesSoonWaitsOnlyWhereNobodyElseWrites()
    {
        var own = new Preferences(Place);
        own.Set("coins", 7);
        own.SaveSoon();
        // Nobody holds the lock, so the value is on the disk as soon as SaveSoon returns.
        Assert.Equal(7, new Preferences(Place).GetInt("coins"));

        // An hour is far beyond the test, so the later write can only come from SaveSoon.
        own.SaveAfterChanges(TimeSpan.FromHours(1));
        // Another program that does not give way holds up the writing alone.
        using (File.Open(Place + ".lock", FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None))
        {
            own.Set("coins", 8);
            own.SaveSoon();
            // SaveSoon has come back although the lock is still held, and the file is unchanged.
            Assert.Equal(7, new Preferences(Place).GetInt("coins"));
        }

        // Once the lock is free, the waiting write finishes without another call.
        Assert.True(SpinWait.SpinUntil(() => new Preferences(Place).GetInt("coins") == 8, TimeSpan.FromSeconds(60)));
        own.Save();
    }

    [Fact]
    public void NobodyWaitsForTheDiskAndNothingIsLostMeanwhile()
    {
        var own = new Preferences(Place);
        own.Set("coins", 1);
        own.Set("hat", "red");
        var changes = 0;
        var last = TimeSpan.Zero;
        var longest = TimeSpan.Zero;
        // The save runs on a thread of its own, so that this one can go on changing values for as
        // long as it lasts.
        var saving = new Thread(own.Save);
        var watch = Stopwatch.StartNew();

        // Another program that does not give way makes the writing last a second.
        using (File.Open(Place + ".lock", FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None))
            for (saving.Start(); saving.IsAlive; changes++)
            {
                own.Add("coins", 1);
                own.Delete("hat");
                (last, longest) = (watch.Elapsed, TimeSpan.FromTicks(Math.Max(longest.Ticks, (watch.Elapsed - last).Ticks)));
            }

        // If a change had to wait for the writing, one round would last nearly the whole time. The
        // longest may take half of it at most.
        Assert.InRange(longest, TimeSpan.Zero, last / 2);
        own.Save();
        // Every round added one: after 1000 rounds both the object and the file must say 1001, and
        // the hat must be gone.
        foreach (var settings in (Preferences[])[own, new(Place)])
            Assert.Equal((1 + changes, false), (settings.GetInt("coins"), settings.Has("hat")));
    }

    /// <summary>Scripts of other threads wait for the end of a frame, in which games want files, too.</summary>
    [Fact]
    public void ScriptsThatHearOfADamagedFileHoldUpNobody()
    {
        using var lua = new LuaRuntime();
        using var isHeard = new AutoResetEvent(false);
        var hasRun = false;
        var own = new Preferences(Place);
        own.Set("coins", 1);
        File.WriteAllText(Place, "{");
        // The listener runs within the saving thread and keeps it there until the script has run.
        // The script in turn waits for the lock that this thread holds.
        using (Log.Listen(entry =>
        {
            if (!entry.Text.StartsWith(Place)) return;
            isHeard.Set();
            var script = new Thread(() => lua.Run("heard = true"));
            script.Start();
            hasRun = script.Join(10_000);
        }))
        using (LuaLock.KeepOthersOut())
        {
            new Thread(own.Save).Start();
            isHeard.WaitOne();
            // Must get through while the saving thread is still held in its listener. If it waited
            // for that thread, the script lock would stay taken until Join gave up and hasRun
            // would be false.
            WholeFile.Change(Place + "2", () => []);
        }

        Assert.True(hasRun);
    }

    [Fact]
    public void WhatCannotBeWrittenStaysInMemory()
    {
        var folder = Path.Combine(Place, "below");
        // An ordinary file now lies where a folder would be needed, so nothing can be created
        // below it.
        File.WriteAllText(Place, "");
        var own = new Preferences(Path.Combine(folder, "settings.json"));
        own.Set("coins", 7);
        own.Save();
        Assert.NotNull(own.Trouble);
        Assert.Equal(7, own.GetInt("coins"));

        // It is written as soon as that is possible, also when nothing changes any more.
        own.SaveAfterChanges(TimeSpan.FromHours(1));
        own.Save();
        // Clears the way. No value changes and Save is not called again, so the earlier failed
        // save must be retried by itself.
        File.Delete(Place);
        Assert.True(SpinWait.SpinUntil(() => new Preferences(Path.Combine(folder, "settings.json")).GetInt("coins") == 7, TimeSpan.FromSeconds(60)));
    }

    /// <summary>Disks of a network now and then fail for a moment.</summary>
    [Fact]
    public void WhatFailsAtTheEndIsTriedOnceMore()
    {
        File.WriteAllText(Place, "");
        // The device's data folder is the path of a file, so its settings cannot be written at
        // first.
        var device = new Device(new Folders(AppContext.BaseDirectory, Place));
        device.Preferences.Set("coins", 7);
        using (Log.Listen(entry =>
        {
            if (entry.Text.StartsWith("Settings cannot be saved")) File.Delete(Place);
        })) device.RaiseQuitting();
        // The listener removed the obstacle during the first failure, so the value can only come
        // from a second attempt within RaiseQuitting.
        Assert.Equal(7, new Preferences(Path.Combine(Place, "preferences.json")).GetInt("coins"));
    }
}
