namespace Quib;

/// <summary>What a player has to do with a finger.</summary>
public enum TutorialActonTpe
{
    Click,

    /// <summary>Hold, and be at the place by then.</summary>
    DragBegin,

    /// <summary>Let go at the place what was held.</summary>
    DragEnd,

    DoubleClick,

    /// <summary>Hold at the place for long.</summary>
    PressBegin,

    PressEnd,

    /// <summary>Touch anywhere.</summary>
    Next,
}

/// <summary>What helps to find the place.</summary>
[Flags]
public enum ETutorialModule
{
    None = 0,
    Highlight = 1,
    Arrow = 2,
    Popup = 4,
    All = Highlight | Arrow | Popup,
}

/// <summary>One thing that a player is asked to do at a place.</summary>
[Stored]
public sealed class TutorialStep
{
    public ETutorialModule module = ETutorialModule.All;
    public string textInfo = "";
    public TutorialActonTpe actionType;

    /// <summary>The place is where this is, in the world or on the screen.</summary>
    public Transform? target;

    /// <summary>Without a target: a place in the world.</summary>
    public Vector2 position;

    /// <summary>How far from the place still counts, as a share of the screen.</summary>
    public float size = 0.05f;

    /// <summary>How dark it is around the place.</summary>
    public float power1 = 0.7f;

    /// <summary>How soft the edge of the dark is.</summary>
    public float power2 = 0.25f;

    public Action? onActionDone;
    public Action? onActionFail;

    /// <summary>Each frame, with the seconds that the finger has been down.</summary>
    public Action<float>? onActionIng;

    private TutorialMgr? manager;

    public bool hasHighlight => module.HasFlag(ETutorialModule.Highlight);

    public bool hasArrow => module.HasFlag(ETutorialModule.Arrow);

    public bool hasPopup => module.HasFlag(ETutorialModule.Popup);

    /// <summary>The second half of a gesture: whoever fails it begins with the first one again.</summary>
    public bool isSecondHalf => actionType is TutorialActonTpe.DragEnd or TutorialActonTpe.PressEnd;

    /// <summary>Finds out where its target is now.</summary>
    public void GetPosition()
    {
        if (target != null) position = new(target.Position.X, target.Position.Y);
    }

    public void Complete()
    {
        onActionDone.Tell();
        if (manager != null) manager.Next();
    }

    public void Fail()
    {
        onActionFail.Tell();
        if (isSecondHalf && manager != null) manager.Pre();
    }

    /// <summary>For one run: what is attached to it ends with the run.</summary>
    internal TutorialStep CopyFor(TutorialMgr? runner)
    {
        var copy = (TutorialStep)MemberwiseClone();
        copy.manager = runner;
        return copy;
    }
}

/// <summary>What is asked one after another.</summary>
public sealed class TutorialSo : Asset
{
    public List<TutorialStep> tutorialSteps = [];

    /// <summary>None beyond the last one.</summary>
    public TutorialStep? this[int index] => index >= 0 && index < tutorialSteps.Count ? tutorialSteps[index] : null;
}
