namespace ZirezUdode;

/// <summary>What lies over a course: the lives, and a hint for who has hit something.</summary>
public sealed class LevelView : Component
{
    private const float Reading = 2, Fading = 1;

    private bool canToast = true;

    /// <summary>One for each life.</summary>
    public List<Image> lifes = [];

    public CanvasGroup toast = null!;

    /// <summary>The first ones to go are those on the left.</summary>
    public void UpdateLife(int curLife, int maxLife)
    {
        for (var i = 0; i < Math.Min(maxLife, lifes.Count); i++)
        {
            var wanted = i < maxLife - curLife ? 0.3f : 1;
            if (lifes[i].Opacity == wanted) continue;
            lifes[i].Opacity = wanted;
            if (wanted < 1) lifes[i].Transform.PunchScale(new Vector3(0.4f), 0.5f);
        }
    }

    public void Toast()
    {
        if (!canToast) return;
        canToast = false;
        toast.Object.SetActive(true);
        toast.Transform.LocalScale = new(0.5f);
        toast.Transform.ScaleTo(1, 0.3f).Ease(Ease.BackOut).OnDone(() => CallLater(OnHideToast, Reading));
    }

    public void OnClickReset()
    {
        if (GameManager.Instance!.State != GameState.End) GameManager.Instance.OnReset();
    }

    /// <summary>Whoever leaves has lost.</summary>
    public void OnClickGoBack()
    {
        if (GameManager.Instance!.State != GameState.End) ZirezUdodeEnter.Instance.Fail();
    }

    public void OnHideToast() => toast.OpacityTo(0, Fading).OnDone(() =>
    {
        toast.Object.SetActive(false);
        toast.Opacity = 1;
    });

    /// <summary>A course has come. Its first two lessons are the host's to word.</summary>
    public void Greet()
    {
        var entry = ZirezUdodeEnter.Instance;
        if (entry.levelId <= 2 && World.Find<GameSigns>() is { IsDestroyed: false } signs)
            signs.Hint = entry.levelId == 1 ? entry.promptStr1 : entry.promptStr2;
    }

    protected override void OnCreate() => toast.Object.SetActive(false);
}
