/*
 * Small games, managers and templates that the tests for the Quib classes share. Trial.EntryOf
 * builds a template with one child for each manager type, and WithLevels adds level templates and
 * enters them in the level manager; a test copies the result into its world. The Settings fields
 * are read while an object is being constructed, so a test has to set them before it builds the
 * template. They are kept per thread.
 */
using System.Collections;
using Quib;

namespace Tests.QuibCore;

/// <summary>A game of the family with nothing of its own.</summary>
public sealed class TrialGame : QuibRoot<TrialGame>
{
    /// <summary>For the next one that is made.</summary>
    [ThreadStatic]
    public static QuibCopy? Settings;

    public override QuibCopy Copy { get; } = Settings ?? new("Trial");
}

public sealed class OtherGame : QuibRoot<OtherGame>
{
    public override QuibCopy Copy { get; } = new("Other") { HearsOnce = true };
}

public sealed class TrialLevel : QuibLevel
{
    public override IEnumerator InitLevel()
    {
        // The new name lets a test see that InitLevel ran, and for which index.
        Object.Name = $"Level {Root.levelIndex}";
        yield return null;
    }
}

public sealed class QuibLevelMgr : QuibLevels<TrialLevel>;

public sealed class ProgressMgr : QuibFlow
{
    [ThreadStatic]
    public static FlowRules? Settings;

    protected override FlowRules Rules { get; } = Settings ?? new();
}

/// <summary>A manager that needs some frames.</summary>
public sealed class SlowMgr : QuibMonoSingleton<SlowMgr>
{
    public int Frames = 3;

    public override bool needAysncInit => true;

    protected override void OnUpdate()
    {
        // The counter passes zero just once and then goes negative, so a test that takes the
        // readiness back isn't overruled by a later update.
        if (--Frames == 0) SetAysncInitBool(true);
    }
}

internal static class Trial
{
    /// <summary>The template of a game with these managers.</summary>
    public static SceneObject EntryOf<T>(params ReadOnlySpan<Type> managers) where T : QuibRoot
    {
        var entry = new SceneObject("Entry", typeof(T), typeof(QuibGameEntry), typeof(QuibGameEntryGenFromPrefab));
        // The children keep the order of the types, so Transform[0] belongs to the first manager;
        // tests rely on this.
        foreach (var type in managers) new SceneObject(type.Name, type).Transform.SetParent(entry.Transform, false);
        return entry;
    }

    /// <summary>With a level of each number.</summary>
    public static SceneObject WithLevels(this SceneObject entry, params ReadOnlySpan<int> numbers)
    {
        foreach (var number in numbers)
        {
            var level = new SceneObject($"Template {number}", typeof(TrialLevel));
            level.Transform.SetParent(entry.Transform, false);
            // This needs a QuibLevelMgr among the managers given to EntryOf; without it there is
            // nothing to enter the level in.
            entry.GetBelow<QuibLevelMgr>(true)!.levelParts[number] = level.Get<TrialLevel>()!;
        }

        return entry;
    }
}
