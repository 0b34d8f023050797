using System.Collections;
using Zuz.Common;

namespace Zuz.Battle;

/// <summary>Something that is told while the battle waits.</summary>
public class BattleCutscene : Component
{
    [NotStored] public BattlePlayer? player;

    private IEnumerator? told;

    public virtual void Play() { }

    public virtual bool IsPlaying() => false;

    public virtual void Stop() { }

    public virtual void CaptureInput(BattleInput input) => input.Enabled = false;

    public virtual void ReleaseInput(BattleInput input) => input.Enabled = true;

    /// <summary>Writes all texts in the player's language.</summary>
    public void LocalizeText()
    {
        GameSchemeProxy.LangUtil.TranslateGameObject(Object);
        GameSchemeProxy.LangUtil.SetFontSize(Object);
    }

    protected override void OnCreate() => LocalizeText();

    /// <summary>Its routines have ended with its object's; whoever waits for it would wait for ever.</summary>
    protected override void OnDisable()
    {
        if (!Object.IsActive) Stop();
    }

    /// <summary>It ends also when something fails on the way, or a script stops its routines: the battle waits for it.</summary>
    protected void Begin(IEnumerator story, Action end)
    {
        told = story;
        StartRoutine(Steps());

        IEnumerator Steps()
        {
            try
            {
                yield return story;
            }
            finally
            {
                // A script may have begun it anew meanwhile.
                if (told == story) end();
            }
        }
    }

    /// <summary>Tells the scripts which line is shown.</summary>
    protected static void Report(Text text)
    {
        if (text.Get<UI.LocalizationText>() is { } key) BattleEvent.OnBattleDialog.Tell(listener => listener(key.TextKey));
    }
}

/// <summary>One that goes on when the stage is tapped.</summary>
public abstract class TappedCutscene : BattleCutscene
{
    [NotStored] public bool signaled;
    [NotStored] public bool isPlaying;

    public override bool IsPlaying() => isPlaying;

    public override void CaptureInput(BattleInput input)
    {
        ReleaseInput(input);
        input.RegisterOnClickHandler(OnClick);
    }

    public override void ReleaseInput(BattleInput input) => input.DeregisterOnClickHandler(OnClick);

    public bool OnClick(Vector2 pos)
    {
        Signal();
        return true;
    }

    public void Signal() => signaled = true;

    /// <param name="reset">Takes the tap.</param>
    public bool CheckInput(bool reset)
    {
        if (!signaled) return false;
        signaled = !reset;
        return true;
    }

    /// <summary>Moves this object along a clip.</summary>
    public IEnumerator PlayAnimation(Clip anim)
    {
        for (var time = 0f; time < anim.Length; time += Clock.Delta)
        {
            anim.Sample(Object, time);
            yield return null;
        }
    }
}
