namespace Quib;

/// <summary>A first lesson. Games derive it to answer to its steps.</summary>
public class QuibTutorial : QuibMono
{
    public TutorialSo? tutorialSo;

    /// <summary>Steps that point at things of the scene; a table of steps is shared, and cannot know them.</summary>
    public List<TutorialStep> sceneSteps = [];

    /// <summary>-1 before the first one.</summary>
    public int currentStepIndex { get; private set; } = -1;

    public List<TutorialStep> tutorialSteps { get; private set; } = [];

    public TutorialStep? curStep => this[currentStepIndex];

    /// <summary>The finger, for what a lesson attaches to its steps.</summary>
    public PointerEvent? evt => Root.Any<TutorialMgr>() is { } manager ? manager.eventData : null;

    /// <summary>Null outside of the list.</summary>
    public TutorialStep? this[int index] => index >= 0 && index < tutorialSteps.Count ? tutorialSteps[index] : null;

    /// <summary>Begins anew. What derived classes attach to the steps counts for this run.</summary>
    public virtual void Init()
    {
        currentStepIndex = -1;
        var steps = tutorialSo == null ? sceneSteps : tutorialSo.tutorialSteps;
        tutorialSteps = [.. steps.Select(step => step.CopyFor(Root.Any<TutorialMgr>()))];
    }

    /// <summary>False at the end; the last step stays the current one.</summary>
    public virtual bool Next()
    {
        if (currentStepIndex + 1 >= tutorialSteps.Count) return false;
        currentStepIndex++;
        return true;
    }

    public bool Pre()
    {
        if (currentStepIndex <= 0) return false;
        currentStepIndex--;
        return true;
    }
}

/// <summary>A lesson whose steps point at buttons: a finished step presses its button.</summary>
public sealed class ButtonTutorial : QuibTutorial
{
    /// <summary>Lies on the button that is next.</summary>
    public Transform? hand;

    public override void Init()
    {
        base.Init();
        foreach (var step in tutorialSteps)
            if (step.target is var target && target != null && target.Object.Get<Button>() is { } button) step.onActionDone = button.Click;
    }

    public override bool Next()
    {
        if (!base.Next()) return false;
        if (hand != null && curStep!.target is var target && target != null) hand.Position = target.Position;
        return true;
    }
}
