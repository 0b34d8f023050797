using System.Collections;

namespace ZaviZaror;

public interface IUIPanelBehaviour
{
    /// <summary>For whoever waits for its end.</summary>
    object? Result { get; set; }

    void Init(object? param);

    void InitOpenCallback(Action<object?>? callback);

    void InitClosedCallback(Action<object?>? callback);

    void InitMask(SceneObject mask, bool clickDisappear);

    void SetMaskColor(Color color);

    void FadeInMask(float seconds);

    /// <summary>Ends when the panel is being closed.</summary>
    Routine WaitClose();

    void Close();
}

/// <summary>On the root of a panel. It comes and goes with the effects that lie beside it.</summary>
public class UIPanelBehaviour : BaseBehaviour, IUIPanelBehaviour
{
    private readonly PanelLife life = new();

    public virtual object? Result { get; set; }

    /// <summary>Derived panels call it first, then set themselves up.</summary>
    public virtual void Init(object? param) => life.Opened.Tell(Result);

    public virtual void InitOpenCallback(Action<object?>? callback) => life.Opened = callback;

    public virtual void InitClosedCallback(Action<object?>? callback) => life.Closed = callback;

    public virtual void InitMask(SceneObject mask, bool clickDisappear) => life.Cover(mask, clickDisappear ? Close : null);

    public virtual void SetMaskColor(Color color) => life.Paint(color);

    public virtual void FadeInMask(float seconds) => life.FadeIn(seconds);

    public virtual Routine WaitClose() => StartRoutine(life.Wait());

    public virtual void Close()
    {
        GI.UIMgr.GetAllPanelList().Remove(this);
        life.End(Object, DestaroyPanel);
    }

    /// <summary>At once, without any farewell.</summary>
    public void DestaroyPanel()
    {
        Object.Destroy();
        life.Leave(Result);
    }

    /// <summary>Whoever has destroyed it: nothing of it stays in the way.</summary>
    protected override void OnDestroy()
    {
        GI.UIMgr.GetAllPanelList().Remove(this);
        life.Uncover();
        base.OnDestroy();
    }
}

/// <summary>What panels and nodes that are panels have in common: the mask behind them, and how they go.</summary>
internal sealed class PanelLife
{
    private SceneObject? mask;
    private bool isOpen;

    public Action<object?>? Opened { get; set; }

    public Action<object?>? Closed { private get; set; }

    public void Cover(SceneObject cover, Action? close)
    {
        mask = cover;
        if (close is not null) cover.Add<Button>().Clicked.Add(close);
    }

    public void Uncover()
    {
        if (mask != null) mask.Destroy();
        mask = null;
    }

    /// <summary>Tells who waits for its end, once.</summary>
    public void Leave(object? result)
    {
        Uncover();
        var closed = Closed;
        Closed = null;
        closed.Tell(result);
    }

    public void Paint(Color color)
    {
        if (mask != null) mask.Get<Image>()!.Color = color;
    }

    public void FadeIn(float seconds)
    {
        if (mask != null) mask.GetOrAdd<UIMask>().FadeIn(seconds);
    }

    public IEnumerator Wait()
    {
        isOpen = true;
        while (isOpen) yield return null;
    }

    /// <summary>Lets its effects play, and waits for the longest. What one touches meanwhile would be spent for nothing.</summary>
    public void End(SceneObject panel, Action done)
    {
        isOpen = false;
        panel.GetOrAdd<CanvasGroup>().CatchesPointer = false;
        var effects = panel.GetAll<UIShowHideBaseEffect>();
        var longest = effects.MaxBy(effect => effect.durationOut);
        if (longest == null) done();
        foreach (var effect in effects) effect.CloseWithEffect(effect == longest ? done : null);
    }
}
