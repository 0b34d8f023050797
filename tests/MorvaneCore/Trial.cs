using Morvane;
using SceneObject = Morvane.SceneObject;

namespace Tests.MorvaneCore;

public sealed class TrialScene : BaseScene;

/// <summary>A world with a scene of the framework, which is stepped by hand. Frames may be long.</summary>
internal sealed class Trial : IDisposable
{
    public Trial()
    {
        World.Clock.LongestFrame = 10;
        using (World.Use())
        {
            SceneController.Instance.AttachScene(typeof(TrialScene));
            Scene.SceneRoutine = World.Create<SceneRoutineRunner>("Routines");
        }
    }

    public World World { get; } = new();

    public IBaseScene Scene => SceneController.Instance.CurScene!;

    /// <summary>What the things of a test have noted.</summary>
    public List<string> Notes { get; } = [];

    public World.Scope Use() => World.Use();

    public void Frames(int count = 1, float seconds = 0.25f)
    {
        for (; count > 0; count--)
        {
            World.Step(seconds);
            Scene.Update();
        }
    }

    public string Take()
    {
        var all = string.Join(' ', Notes);
        Notes.Clear();
        return all;
    }

    public void Dispose() => World.Close();
}

/// <summary>Notes what happens to it.</summary>
internal class Probe(Trial trial, string name) : SceneObject, IUpdate
{
    public Action? Then;

    public void Update()
    {
        trial.Notes.Add(name);
        Then?.Invoke();
    }

    protected override void OnDestroy()
    {
        trial.Notes.Add("-" + name);
        Destroy();
    }
}
