/*
 * The screens before and after a level. MenuMain slides its panels in, follows level and step
 * changes through the events of BrenloGameUtilities, and starts the game once its closing fade has
 * ended. MenuWellDone shows the result and leads on to the next level. Each keeps its background
 * fade in one routine, so a new fade replaces the one before.
 */
namespace ZedovaVuvavuMiniGame;

/// <summary>Shows the level and its steps before it begins.</summary>
public sealed class MenuMain : MenuAbs<MenuMain>
{
    private const float Seconds = 0.5f;

    /// <summary>
    /// Replacing this fade also drops what it would have done at its end, which is how Close calls
    /// off a start.
    /// </summary>
    private Routine? _bgCorou;

    public Text _currentLevelText = null!, _currentNumberOfStepsText = null!;
    public List<MenuComponent> _menuComponents = [];
    public Image _bg = null!;

    /// <summary>Nobody has to press anything.</summary>
    public bool StartsByItself;

    /// <summary>The level begins in a moment.</summary>
    public bool IsStarting { get; private set; }

    public override void Open()
    {
        // The base isn't called, so components is left as it is.
        Show();
        if (StartsByItself) PlayGame();
    }

    public void Show()
    {
        isOpened = true;
        Fade(() => _bg.Object.SetActive(true), null);
        foreach (var panel in _menuComponents) panel.Open(Seconds);
    }

    public override void Close()
    {
        isOpened = false;
        // PlayGame may be waiting for its fade. The fade begun below takes its place, so StartGame
        // isn't reached and the flag has to be cleared here.
        IsStarting = false;
        Fade(null, () => _bg.Object.SetActive(false));
        foreach (var panel in _menuComponents) panel.Close(Seconds);
    }

    public void PlayGame()
    {
        isOpened = false;
        IsStarting = true;
        // The game starts only when the fade is through, about half a second later. A second call
        // in that time begins the fade anew, and StartGame still runs once.
        Fade(null, () =>
        {
            _bg.Object.SetActive(false);
            IsStarting = false;
            ZedovaVuvavuGame.instance!.StartGame();
        });
        foreach (var panel in _menuComponents) panel.Close(Seconds);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        // Puts the panels at their closed places, so that the first Open has somewhere to slide in
        // from.
        foreach (var panel in _menuComponents) panel.SetAsClosed();
        BrenloGameUtilities.OnChangeCurrentLevel += ShowLevel;
        BrenloGameUtilities.OnChangeCurrentNumberOfSteps += ShowSteps;
    }

    /// <summary>
    /// The events are static and would keep a destroyed menu alive and call it.
    /// </summary>
    protected override void OnDestroy()
    {
        BrenloGameUtilities.OnChangeCurrentLevel -= ShowLevel;
        BrenloGameUtilities.OnChangeCurrentNumberOfSteps -= ShowSteps;
    }

    private void Fade(Action? onStart, Action? onDone) => ColorLerp(ref _bgCorou, _bg, _bg.Color, _bg.Color.Fade(0), Seconds, onStart, onDone);

    private void ShowLevel(int level) => _currentLevelText.Content = $"{level}";

    private void ShowSteps(int steps)
    {
        _currentNumberOfStepsText.Content = $"{steps}";
        _currentNumberOfStepsText.Transform.PunchScale(new(0.3f), 0.3f, 2);
    }
}

/// <summary>A banner for the end of a level, with a way to the next one. The client's own result screen usually stands in for it.</summary>
public sealed class MenuWellDone : MenuAbs<MenuWellDone>
{
    private Routine? _bgCorou;

    public List<MenuComponent> _menuComponents = [];
    public Image _bg = null!;
    public Text bannerWellDoneText = null!;
    /// <summary>
    /// A duration in seconds, not a speed: a greater value makes the menu slower.
    /// </summary>
    public float _menuSpeed = 0.5f;

    public void ShowWin(bool isWin) => bannerWellDoneText.Content = isWin ? "Win" : "Lose";

    public override void Open()
    {
        isOpened = true;
        // Comes before the panels are told to open, because MenuComponent starts no slide on an
        // inactive object.
        components.SetActive(true);
        ColorLerp(ref _bgCorou, _bg, _bg.Color, _bg.Color.Fade(0.5f), _menuSpeed, () => _bg.Object.SetActive(true), null);
        foreach (var panel in _menuComponents) panel.Open(_menuSpeed);
    }

    public override void Close()
    {
        if (!isOpened) return;
        isOpened = false;
        ColorLerp(ref _bgCorou, _bg, _bg.Color, _bg.Color.Fade(0), _menuSpeed, null, () => _bg.Object.SetActive(false));
        foreach (var panel in _menuComponents) panel.Close(_menuSpeed);
        components.SetActive(false);
    }

    public void GetReward()
    {
        ZedovaVuvavuGame.instance!.LoadNextLevel();
        Close();
    }
}
