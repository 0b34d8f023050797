/*
 * Gathers tweens and counts their endings: AddTween hooks a callback into each one's OnComplete,
 * and the callback that brings the count level with the list tells the collection's own listeners.
 * Complete and Kill only pass the call on to each tween, so starting them is left to the caller.
 */
namespace Curbline.Gourdle;

/// <summary>Several tweens that are waited for, ended or stopped together.</summary>
public sealed class TweenCaseCollection
{
    private readonly List<TweenCase> tweenCases = [];
    private int completedTweensCount;
    private Action? onCompleteCallback;

    public IReadOnlyList<TweenCase> TweenCases => tweenCases;

    public static TweenCaseCollection operator +(TweenCaseCollection collection, TweenCase tweenCase)
    {
        collection.AddTween(tweenCase);
        return collection;
    }

    public void AddTween(TweenCase tweenCase)
    {
        tweenCases.Add(tweenCase);
        tweenCase.OnComplete(() =>
        {
            if (++completedTweensCount == tweenCases.Count) onCompleteCallback.Tell();
        });
    }

    /// <summary>
    /// True for an empty collection too, though onCompleteCallback is told only from a tween's own
    /// end.
    /// </summary>
    public bool IsComplete() => tweenCases.TrueForAll(tween => tween.isCompleted);

    public void Complete()
    {
        foreach (var tween in tweenCases) tween.Complete();
    }

    public void Kill()
    {
        foreach (var tween in tweenCases) tween.Kill();
    }

    /// <summary>When the last of them has come to its end.</summary>
    public void OnComplete(Action callback) => onCompleteCallback += callback;
}
