using Kit;
using Zuz.Base;

namespace Client.Games;

/// <summary>
/// Opens small games for the client: gives them their assets and records, hears how they end, shows it, and goes on from there.
/// One a world, on an object of its own.
/// </summary>
public sealed class GameHost : Component
{
    private const int RewardForStar = 20, LeastReward = 10;

    /// <summary>Seconds after which the last result no longer waits for a game that cannot be seen.</summary>
    private const float LongestCover = 3;

    /// <summary>Seconds after which a game no longer waits for a newer level, and takes the one that the program came with.</summary>
    private const float LongestUpdate = 6;

    /// <summary>Seconds until a game that begins while the player is elsewhere has something to show.</summary>
    private const float FirstLook = 0.5f;

    /// <summary>Bundles of the update service that the open game uses.</summary>
    private readonly List<string> updates = [];

    private GamePage? page;

    /// <summary>What the game on show has brought, once it is won.</summary>
    private WinText? win;

    private ResultScreen? result;

    /// <summary>The last result, which stays until the next game can be seen.</summary>
    private ResultScreen? cover;

    /// <summary>Keeps the pictures of all effects at hand: a game would stumble when it reads them at its first splash.</summary>
    private SceneObject? effect;

    private bool isResting;

    /// <summary>A newer asset has not come: others that are newer need not fit to the one that stands in for it.</summary>
    private bool isBehind;

    /// <summary>The player has left the last game.</summary>
    public event Action? Left;

    /// <summary>How the game on show ended; null as long as it goes on.</summary>
    public bool? HasWon { get; private set; }

    private Preferences Memory => World.Device.Preferences;

    public static GameHost Of(World world) => world.Find<GameHost>() ?? world.Create<GameHost>("Games");

    public void Open(string name, int level = 1) =>
        Open(Page.Find(name) as GamePage ?? throw new ArgumentException($"There is no game '{name}'."), level);

    public void Open(GamePage wanted, int level)
    {
        // What the player has won, bought and set in another window counts in this one.
        Memory.Refresh();
        // One that was still open would go on below the new one.
        if (page != wanted) Quit();
        page = wanted;
        wanted.Game.Passed = level => win = Reward(wanted, level);
        if (wanted.Game is IFTinyNet keeper) KeepRecords(keeper, $"games/{wanted.Name}/record ");
        Start(() => wanted.Game.Open(Math.Clamp(level, 1, wanted.Levels), Load, Hear));
    }

    private void Start(Action open)
    {
        CancelCalls();
        Uncover();
        result?.Rest();
        cover = result;
        result = null;
        HasWon = null;
        win = null;
        isBehind = false;
        isResting = false;
        if (cover != null) CallLater(Uncover, LongestCover);
        open();
    }

    protected override void OnCreate()
    {
        World.Device.Quitting += KeepWin;
        World.Assets.Load<SceneObject>(World, "effects/confetti", found => effect = found);
    }

    protected override void OnDestroy()
    {
        World.Device.Quitting -= KeepWin;
        // It has a world of its own, which would stay on show.
        Quit();
    }

    protected override void OnUpdate()
    {
        if (cover != null && page is { IsSeen: true }) Uncover();
        Rest();
    }

    /// <summary>Nobody shall lose while the window is out of sight.</summary>
    private void Rest()
    {
        var isAway = World.Device.IsAway;
        if (page is not { } playing || isAway == isResting) return;
        if (isAway)
        {
            // The window may also stand beside the other one: it shall not stay black there.
            if (playing.Game.State() != GAME_STATE.PLAYING || playing.Game.World is not { } game || game.Clock.Time < FirstLook) return;
            KeepWin();
            playing.Game.Pause();
        }
        else if (playing.Game.State() == GAME_STATE.PAUSE) playing.Game.Resume();

        isResting = isAway;
    }

    private void Uncover()
    {
        cover?.Close();
        cover = null;
    }

    /// <summary>From the update service, if that has a newer one.</summary>
    private void Load(string path, Action<EngineObject?> done)
    {
        var isDone = false;
        if (isBehind || !AssetLoader.IsReady || !AssetBundleManager.IsNewer(path))
        {
            World.Assets.Load(World, path, done);
            return;
        }

        updates.Add(path);
        AssetLoader.LoadAssetAsync(path, "", newer => Take(newer as EngineObject));
        CallLater(() => Take(null), LongestUpdate);

        void Take(EngineObject? newer)
        {
            if (isDone) return;
            isDone = true;
            // The loader may have given it up, too.
            isBehind |= newer == null || !AssetBundleManager.IsNewer(path);
            if (newer == null) World.Assets.Load(World, path, done);
            else done(newer);
        }
    }

    /// <summary>A game may use them after the player has left it.</summary>
    /// <param name="place">Games share their keys.</param>
    private void KeepRecords(IFTinyNet game, string place)
    {
        var memory = Memory;
        game.SetupNetAPI((key, value, done) =>
        {
            memory.Set(place + key, value);
            memory.SaveSoon();
            done("0");
        }, (key, done) => done(memory.GetText(place + key)));
    }

    private void Hear(string message, object[]? values)
    {
        // What has no values the game itself has told the log.
        if (values is not null) Log.Info($"{message} [{string.Join(", ", values.Select(value => value is bool yes ? yes ? "true" : "false" : value))}]");
        switch (message)
        {
            case "Finish":
                // Some games send a number or the same truth again before it.
                End(values?.OfType<bool>().FirstOrDefault() ?? false);
                break;
            case "Close" or "Suspend":
                Leave();
                break;
        }
    }

    private void End(bool won)
    {
        if (page is not { } ended || HasWon != null) return;
        HasWon = won;
        win = won ? win ?? Reward(ended, ended.Game.levelId) : null;
        if (won && ended.HasOwnResult)
        {
            // It is still telling its end.
            World.Post(() =>
            {
                // Somebody may have opened it again meanwhile.
                if (page == ended && HasWon != null) Quit();
            });
            return;
        }

        if (ended.Game.World is { IsClosed: false } game && ended.Farewell > 0)
        {
            ResultScreen.Fetch(World, won ? ended.Crew : [ended.Loser]);
            using (game.Use()) Finale.Play(game, ended.FindHero(game, won), won, ended.IsHeroGlad(won));
            CallLater(() => Show(ended), ended.Farewell);
        }
        else Show(ended);
    }

    private void Show(GamePage ended)
    {
        result = new(World, () =>
        {
            // Its state stays: a game that is over must not take itself for one that is only interrupted.
            if (ended.Game.World is { } game) game.IsPaused = true;
        });
        if (win is null) result.ShowLoss(ended.Loss, ended.Loser, Again, Quit);
        else
        {
            // Whoever goes on shall know that it will not count the next time.
            if (Memory.Trouble is { } trouble) win = win with { Note = StartupNote.ReasonOf(trouble) };
            result.ShowWin(win, ended.Crew, ended.Game.levelId < ended.Levels ? () => Open(ended, ended.Game.levelId + 1) : null, Again, Quit,
                ended.Game.World is { IsClosed: false } game ? ended.FindHat(game) : null);
        }
    }

    private WinText Reward(GamePage ended, int level)
    {
        CountWon(ended, level);
        var seconds = ended.Game.Played;
        var stars = Math.Clamp(ended.CountStars(seconds), 1, 3);
        var (time, isBest) = Remember(ended, level, (int)seconds);
        var place = $"games/{ended.Name}/stars {level}";
        var before = Memory.GetInt(place);
        if (stars > before) Memory.Set(place, stars);
        // Each star is paid for once.
        var coins = Math.Max(LeastReward, RewardForStar * (stars - before));
        Memory.Add("coins", coins);
        Memory.SaveSoon();
        return new(ended.Cheer, stars, coins, $"Level {level} in {time}{(isBest ? " - your best yet" : "")}");
    }

    private void CountWon(GamePage won, int level)
    {
        // The player may have gone on in another window while this game waited.
        Memory.Refresh();
        if (level > Memory.GetInt($"games/{won.Name}/won")) Memory.Set($"games/{won.Name}/won", level);
    }

    private (string Time, bool IsBest) Remember(GamePage ended, int level, int seconds)
    {
        var key = $"games/{ended.Name}/best {level}";
        var best = Memory.GetInt(key, int.MaxValue);
        if (seconds < best) Memory.Set(key, seconds);
        return ($"{seconds / 60}:{seconds % 60:00}", seconds < best && best < int.MaxValue);
    }

    /// <summary>The same level once more, as the result screen offers it. Some games take no reset once they are won.</summary>
    public void Again()
    {
        if (page is not { } same) return;
        if (HasWon == true) Open(same, same.Game.levelId);
        else Start(same.Game.Reset);
    }

    /// <summary>Leaves the open game, if there is one: the player may already have done so, by the back key in the same moment.</summary>
    public void Quit()
    {
        KeepWin();
        page?.Game.Close();
    }

    /// <summary>Whoever still sees how he has won keeps that, however he leaves.</summary>
    private void KeepWin()
    {
        if (page is { Game.IsWon: true } won) win ??= Reward(won, won.Game.levelId);
    }

    private void Leave()
    {
        if (page is null) return;
        page = null;
        CancelCalls();
        Uncover();
        result?.Close();
        result = null;
        foreach (var path in updates) AssetLoader.UnloadAssetBundle(path, false);
        updates.Clear();
        World.Assets.DropUnused();
        Left?.Invoke();
    }
}
